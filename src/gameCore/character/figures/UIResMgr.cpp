#include "gameCore/character/figures/UIResMgr.h"

#include "engine/anim/SkeletonData.h"
#include "engine/assets/AssetValue.h"
#include "engine/scene/Declare.h"
#include "gameBase/tools/SceneInstance.h"

namespace tyrsk {

COMPONENT(UIResMgr, Component) {
    FIELD(roleSkeletonAssets);
}

UIResMgr* UIResMgr::Instantce() {
    return SceneInstance<UIResMgr>::Get();
}

void UIResMgr::OnCreate() {
    if (!Instantce()) SceneInstance<UIResMgr>::Set(this);
}

std::shared_ptr<const SkeletonData> UIResMgr::GetRoleSkeletonAssets(int sex) const {
    return sex >= 0 && sex < std::ssize(roleSkeletonAssets) ? roleSkeletonAssets[sex] : nullptr;
}

}  // namespace tyrsk
