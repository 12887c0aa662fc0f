#pragma once

#include <span>
#include <vector>

#include "engine/scene/Component.h"
#include "gameCore/world/scene/areas/AreaShade.h"
#include "gameCore/world/scene/areas/RedSafeArea.h"

namespace engine {
class MeshRenderer;
}

namespace tyrsk {

/// Colours the ground outside the three newest safe circles red.
class GameRedSafeAreaShow : public Component {
public:
    /// Creates the overlay on a new root node of the current scene. With a higher display quality, the overlay is
    /// redrawn more often.
    static GameRedSafeAreaShow* Create(const Rect& sceneArea);

    /// Only the first call has an effect.
    void InitCommponent(const Rect& sceneArea);
    /// An empty list hides the overlay.
    void Show(std::span<const RedSafeArea> redSafeAreaList);

    float refreshMaterialWaitTime = 0.2f;

private:
    void OnUpdate() override;
    void Rebuild();

    Rect area;
    Ref<MeshRenderer> mesh;
    std::vector<AreaCircle> areaList;
    bool isMaterialDirty = false;
    float refreshMaterialWait = 0;
    bool hadInited = false;
};

}  // namespace tyrsk
