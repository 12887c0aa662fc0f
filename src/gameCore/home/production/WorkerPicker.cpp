#include "gameCore/home/production/WorkerPicker.h"

#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/Forging.h"
#include "gameConfigs/tables/LifeProfessionInfo.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/data/regions/ForceRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/SkillRegion.h"
#include "gameCore/data/tagSkillMsgInfoExtend.h"
#include "gameCore/home/AttrHelper.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameProtocal/tyrsk/dulm/Home.h"

namespace tyrsk {

bool HasProfessionFor(const BaseRoleSync& role, const config::Forging& recipe) {
    const auto* needed = config::LifeProfessionInfo::Find(recipe.ProfessionalLimit);
    if (!needed) return true;
    const int32_t index = needed->id / kProfessionIdsPerCategory - 1;
    return index >= 0 && index < std::ssize(role.profession) && role.profession[index].nId >= needed->id;
}

bool HasSkillFor(const BaseRoleSync& role, const config::Forging& recipe) {
    if (recipe.skillLimit.empty()) return true;
    const auto* skills = Cache<SkillRegion>().GetRoleSkillList(role.dwId);
    return skills && std::ranges::any_of(*skills, [needed = recipe.skillLimit.front()](const auto& skill) {
               const int32_t id = skill->tagSkillMsgInfo.dwID;
               return id / 10 == needed / 10 && id >= needed;
           });
}

void WorkerPicker::Show(const dulm::BuildData& build, int32_t index) {
    const auto picker = std::make_shared<WorkerPicker>(build, index);
    const BuildTypeEnum kind = KindOf(build);
    if (kind == BuildTypeEnum::DaZuo || kind == BuildTypeEnum::HongChenGe || kind == BuildTypeEnum::CangJingGe)
        return ActorListView::Show(picker);
    if (build.produceId == 0 && !ProductOf(build)) return Tip::Show("尚未选择生产目标");
    SelectActorView::Show(build, picker);
}

void WorkerPicker::Assign(int32_t buildId, int32_t roleId, int32_t index) {
    NetManager::Send(dulm::C2S_ChangeBuildRole{.buildId = buildId, .roleId = roleId, .index = index});
}

bool WorkerPicker::IsFit(const BaseRoleSync& role) const {
    const auto* recipe = ProductOf(build);
    return role.nWorkState <= 0 && !(role.dwState & Constants::ES_Dead) && (!recipe || HasProfessionFor(role, *recipe));
}

bool WorkerPicker::IsFitMember(const BaseRoleSync& role, RankType rankType) const {
    return role.nForceId == Cache<ForceRegion>().playerForceData()->id && IsFit(role) &&
           ActorRankUtil::IsOfRank(role.nLevel, rankType);
}

bool WorkerPicker::IsAvailable(const BaseRoleSync& role) const {
    const bool wouldSendPlayerAway =
        KindOf(build) == BuildTypeEnum::HongChenGe && role.dwId == Cache<RoleRegion>().playerRoleId();
    return !IsBeast(role) && role.eFightState != Constants::EHS_Fight && !wouldSendPlayerAway;
}

void WorkerPicker::GetShowActorList(ActorListView::Roles& toList, RankType rankType) {
    const auto isPresent = [&](const BaseRoleSync& role) { return role.dwId == build.roleIds.at(index); };
    for (const auto& [id, role] : Cache<RoleRegion>().RoleDatas()) {
        if (isPresent(*role) ? ActorRankUtil::IsOfRank(role->nLevel, rankType)
                             : IsFitMember(*role, rankType) && IsAvailable(*role))
            toList.push_back(role);
    }
    const int32_t attribute = AttrHelper::BuildTypeToAttrType(build.typeId);
    std::ranges::stable_sort(toList, std::greater{}, [&](const auto& role) {
        return std::tuple(isPresent(*role), AttValue(*role, attribute), role->nLevel);
    });
}

int32_t WorkerPicker::GetActorCount(RankType rankType) {
    int32_t count = 0;
    for (const auto& [id, role] : Cache<RoleRegion>().RoleDatas()) count += IsFitMember(*role, rankType);
    return count;
}

void WorkerPicker::GetSelectActorList(std::vector<int32_t>& toList) {
    if (const int32_t present = build.roleIds.at(index)) toList = {present};
}

void WorkerPicker::OnClicked(const std::shared_ptr<BaseRoleSync>& data) {
    Assign(build.buildId, data ? data->dwId : 0, index);
    GameUI::Close<ActorListView>();
}

void WorkerPicker::GetShowActorList(ActorListView::Roles& toList) {
    const auto* recipe = ProductOf(build);
    for (const auto& [id, role] : Cache<RoleRegion>().RoleDatas()) {
        if (IsFit(*role) && IsAvailable(*role) && (!recipe || HasSkillFor(*role, *recipe))) toList.push_back(role);
    }
}

}  // namespace tyrsk
