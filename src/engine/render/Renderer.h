#pragma once

#include <cstdint>
#include <string_view>

#include "engine/render/Bounds.h"
#include "engine/render/ScreenTransform.h"
#include "engine/scene/Component.h"

namespace engine {

/// From the back to the front.
enum class SortingLayer : uint8_t { Default, Ground, Decoration, Unit, Player, Scnui, Sky };

/// Something that cameras draw while it is live: by sorting layer, then by order, then the farthest first, then in the
/// order in which they became live. A class that overrides OnEnable or OnDisable calls these too.
class Renderer : public Component {
public:
    SortingLayer GetSortingLayer() const { return sortingLayer_; }
    void SetSortingLayer(SortingLayer layer) { sortingLayer_ = layer; }
    /// "Default", "ground", "decoration", "unit", "player", "scnui" or "Sky". Any other name sets "Default".
    std::string_view SortingLayerName() const;
    void SetSortingLayerName(std::string_view name);
    int32_t SortingOrder() const { return sortingOrder_; }
    void SetSortingOrder(int32_t order) { sortingOrder_ = order; }

    /// Holds all that Draw would draw, in the node's own space. Asked in every frame, on screen or not.
    virtual Bounds LocalBounds() const = 0;
    /// Only called when the bounds reach the screen. Must not add, remove, enable or disable anything.
    virtual void Draw(DrawList& list, const ScreenTransform& toScreen) = 0;
    /// Comes a little before Draw, for a renderer of crowds to fetch what it keeps outside itself (Prefetch.h).
    virtual void PrefetchForDraw() const {}

    /// About as much as a frame reads of a skeleton or a text.
    static constexpr size_t kTypicalBytes = 256;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    DECLARED(Renderer);
    friend class RenderWorld;
    template <class>
    friend class LiveList;

    uint32_t sequence_ = 0;
    int32_t liveSlot_ = -1;
    int32_t sortingOrder_ = 0;
    SortingLayer sortingLayer_ = SortingLayer::Default;
};

}  // namespace engine
