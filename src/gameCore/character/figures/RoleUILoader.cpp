#include "gameCore/character/figures/RoleUILoader.h"

#include <array>
#include <utility>

#include "Zevrin.CoreModule/Logger.h"
#include "engine/anim/SkeletonGraphic.h"
#include "engine/scene/Declare.h"
#include "gameBase/archives/ABManager.h"
#include "gameConfigs/tables/HeroQualification.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/ui/HeadIcon.h"
#include "gameCore/world/entity/avatar/GameAvatarSkin.h"

namespace tyrsk {
namespace {

constexpr std::array roleSexSkeletonRes{"5001", "4001"};

}  // namespace

COMPONENT(RoleUILoader, Component) {
    OPTIONAL(roleSkeleton);
}

void RoleUILoader::SetRoleData(std::shared_ptr<const BaseRoleSync> role) {
    if (role && roleSkeleton) roleSkeleton->GetNode()->SetLocalScale(FigureScale(*role));
    if (role && roleData && role->dwId == roleData->dwId) return;
    roleData = std::move(role);
    RefreshSkeleton();
}

void RoleUILoader::RefreshSkeleton() {
    if (!roleData) return ClearFigure();
    if (!IsCreatureForm(roleData->dwTypeId)) return RefreshRoleSkeleton();
    RefreshAnimalSkeleton(config::HeroQualification::Find(roleData->dwTypeId)->indexMonsterId);
}

void RoleUILoader::RefreshRoleSkeleton() {
    ClearFigure();
    if (!roleData) return;
    isRole = true;
    if (roleData->bySex >= roleSexSkeletonRes.size()) return Logger::Warn("No figure for sex {0}", roleData->bySex);
    Load(roleSexSkeletonRes[roleData->bySex]);
}

void RoleUILoader::RefreshAnimalSkeleton(int32_t monsterId) {
    ClearFigure();
    isRole = false;
    const auto* monster = config::MonsterTmpl::Find(monsterId);
    if (!monster) return Logger::Warn("No figure for monster {0}", monsterId);
    Load(std::to_string(monster->modelId));
}

/// Also makes OnLoaded ignore a load that is still running.
void RoleUILoader::ClearFigure() {
    ++latestLoad;
    loaded = false;
    if (roleSkeleton) roleSkeleton->SetSkeletonData(nullptr);
}

void RoleUILoader::Load(const std::string& figure) {
    if (!roleSkeleton) return;
    const std::string archive = Format("figures/{0}/{0}", figure);
    ABManager::Instance().Load(archive, figure, ABLoadType::Unknow, this,
                               [this, load = latestLoad, archive, figure](const AssetRequest* request) {
                                   if (load == latestLoad) OnLoaded(request, archive, figure);
                               });
}

void RoleUILoader::OnLoaded(const AssetRequest* request, const std::string& archive, const std::string& asset) {
    if (!request) return Logger::Debug("RoleUILoader load null ab={0}, asset={1}", archive, asset);
    Logger::Debug("RoleUILoader load OK ab={0}, asset={1}", archive, asset);
    if (!roleSkeleton) return;

    Skeleton& skeleton = roleSkeleton->GetSkeleton();
    if (!isRole) skeleton.startingSkin = "default";
    skeleton.SetData(request->As<SkeletonData>());
    loaded = true;
    if (isRole) ApplyAppearance(skeleton, roleData->nAppearance);
    if (!aniName.empty()) PlayAni(std::exchange(aniName, {}), loop);
}

void RoleUILoader::PlayAni(const std::string& name, bool isLoop) {
    if (loaded && roleSkeleton && roleSkeleton->GetSkeletonData()) {
        roleSkeleton->GetSkeleton().SetAnimation(name, isLoop);
        aniName.clear();
    } else {
        aniName = name;
        loop = isLoop;
    }
}

}  // namespace tyrsk
