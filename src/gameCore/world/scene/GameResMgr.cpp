#include "gameCore/world/scene/GameResMgr.h"

#include "Zevrin.CoreModule/Format.h"
#include "engine/anim/SkeletonHolder.h"
#include "engine/assets/Archive.h"
#include "gameBase/archives/ABManager.h"

namespace tyrsk {

bool GameResMgr::LoadSkeleton(SkeletonHolder& view, const std::string& res) {
    const auto archive = ABManager::Instance().Load(Format("figures/{0}/{0}", res));
    const auto data = archive ? archive->Load<SkeletonData>(res) : nullptr;
    if (data) view.SetSkeletonData(data);
    return data != nullptr;
}

}  // namespace tyrsk
