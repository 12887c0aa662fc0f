#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace engine {
struct SkeletonData;
}

namespace tyrsk {

/// Holds the two role figures for windows that need one at once. Dress it with ApplyAppearance (GameAvatarSkin.h).
class UIResMgr : public Component {
public:
    /// Null while GameUI is not up.
    static UIResMgr* Instantce();

    /// Null for a number that is no sex.
    std::shared_ptr<const SkeletonData> GetRoleSkeletonAssets(int sex) const;

    std::vector<std::shared_ptr<const SkeletonData>> roleSkeletonAssets;

private:
    void OnCreate() override;
};

}  // namespace tyrsk
