#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace engine {
struct SkeletonData;
}

namespace tyrsk {

/// Holds the male and the female role figure for windows that must show one immediately. Add the face and hair with
/// ApplyAppearance (GameAvatarSkin.h).
class UIResMgr : public Component {
public:
    /// Null while there is no GameUI.
    static UIResMgr* Instantce();

    /// Null when `sex` is not a valid value.
    std::shared_ptr<const SkeletonData> GetRoleSkeletonAssets(int sex) const;

    std::vector<std::shared_ptr<const SkeletonData>> roleSkeletonAssets;

private:
    void OnCreate() override;
};

}  // namespace tyrsk
