#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/render/LiveList.h"
#include "engine/render/ScreenTransform.h"

namespace engine {

class Camera;
class Renderer;

/// The live cameras and renderers, and the culling and sorting between them.
class RenderWorld : public zevrin::Singleton<RenderWorld> {
public:
    void Add(Renderer* renderer);
    void Remove(Renderer* renderer);
    void Add(Camera* camera);
    void Remove(Camera* camera);

    /// By depth, the first to draw first.
    std::span<Camera* const> Cameras();

    /// Draws what each camera sees.
    void Draw(DrawList& list);

private:
    struct Visible {
        Renderer* renderer;
        ScreenTransform toScreen;
    };
    struct SortKey {
        uint64_t layerAndOrder;
        uint64_t depthAndSequence;
        uint32_t index;  ///< into visible_
    };

    void CollectVisible(const Camera& camera, const Rect& screen);
    void SortBy(uint64_t SortKey::*part);

    std::vector<Camera*> cameras_;
    LiveList<Renderer> renderers_;
    uint32_t nextSequence_ = 0;
    std::vector<Visible> visible_;
    std::vector<SortKey> order_;
    std::vector<SortKey> sorted_;
};

}  // namespace engine
