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

/// Keeps the live cameras and renderers, and decides what is drawn in which order.
class RenderWorld : public zevrin::Singleton<RenderWorld> {
public:
    void Add(Renderer* renderer);
    void Remove(Renderer* renderer);
    void Add(Camera* camera);
    void Remove(Camera* camera);

    /// In drawing order: the camera with the lowest depth comes first.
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
        uint32_t index;  ///< into `visible`
    };

    void CollectVisible(const Camera& camera, const Rect& screen);
    void SortBy(uint64_t SortKey::*part);

    std::vector<Camera*> cameras;
    LiveList<Renderer> renderers;
    uint32_t nextSequence = 0;
    std::vector<Visible> visible;
    std::vector<SortKey> order;
    std::vector<SortKey> sorted;
};

}  // namespace engine
