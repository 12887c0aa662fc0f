#pragma once

#include <cstdint>
#include <string_view>

#include "engine/render/Bounds.h"
#include "engine/render/ScreenTransform.h"
#include "engine/scene/Component.h"

namespace engine {

/// The layers from back to front.
enum class SortingLayer : uint8_t { Default, Ground, Decoration, Unit, Player, Scnui, Sky };

/// Base class of everything that cameras draw while it is live. Renderers are drawn by sorting layer, then by sorting
/// order, then from the farthest to the nearest, then in the order in which they became live. Overrides of OnEnable or
/// OnDisable must call the base version.
class Renderer : public Component {
public:
    SortingLayer GetSortingLayer() const { return sortingLayer; }
    void SetSortingLayer(SortingLayer layer) { sortingLayer = layer; }
    /// "Default", "ground", "decoration", "unit", "player", "scnui" or "Sky". Any other name sets "Default".
    std::string_view SortingLayerName() const;
    void SetSortingLayerName(std::string_view name);
    int32_t SortingOrder() const { return sortingOrder; }
    void SetSortingOrder(int32_t order) { sortingOrder = order; }

    /// Returns a box around everything that Draw would draw, in the node's own space. Cameras call this in every frame,
    /// even when the renderer is off screen.
    virtual Bounds LocalBounds() const = 0;
    /// A camera calls this only when the bounds overlap the screen. Must not add, remove, enable or disable anything.
    virtual void Draw(DrawList& list, const ScreenTransform& toScreen) = 0;
    /// May be called shortly before Draw. Renderers that appear in crowds can prefetch data that is stored outside them
    /// (Prefetch.h).
    virtual void PrefetchForDraw() const {}

    /// Bytes that a frame typically reads from a renderer, for Prefetch.
    static constexpr size_t kTypicalBytes = 256;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    DECLARED(Renderer);
    friend class RenderWorld;
    template <class>
    friend class LiveList;

    uint32_t sequence = 0;
    int32_t liveSlot = -1;
    int32_t sortingOrder = 0;
    SortingLayer sortingLayer = SortingLayer::Default;
};

}  // namespace engine
