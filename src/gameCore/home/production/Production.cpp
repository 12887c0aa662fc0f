#include "gameCore/home/production/Production.h"

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "gameBase/UIKit/Countdown.h"
#include "gameBase/net/NetManager.h"
#include "gameBase/net/ServerTime.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/BuildingInfo.h"
#include "gameConfigs/tables/Forging.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/data/regions/FormulaRegion.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/home/production/SelectProduceView.h"
#include "gameCore/home/production/WorkerPicker.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameProtocal/tyrsk/dulm/Home.h"

namespace tyrsk {
namespace {

int32_t WholeSecondsUntil(int32_t packedDate) {
    return ToInt(ServerTime::Instance().TimeLeft(packedDate).TotalSeconds());
}

float ProgressFraction(float seconds, const config::Forging& recipe) {
    return recipe.needTime > 0 ? Clamp01(seconds / static_cast<float>(recipe.needTime)) : 0;
}

/// Returns the reason why the recipe cannot be made, or an empty text.
std::string WhyNotMake(const config::Forging& recipe, const BaseRoleSync* worker) {
    if (LacksFormula(recipe)) return "尚未学习该配方，无法制作";
    if (!worker) return {};
    if (!HasProfessionFor(*worker, recipe)) return "该弟子职业等级不足，无法炼制该物品！";
    if (HasSkillFor(*worker, recipe)) return {};
    const auto* skill = config::SkillTmpl::Find(recipe.skillLimit.front());
    return Format("该弟子尚未习得技能{0}，无法炼制该物品", skill ? skill->skillName : "");
}

/// Returns false when the recipe is refused, so that the picker stays open.
bool TryStartProduction(int32_t buildId, int32_t num, const config::Forging& recipe) {
    const BuildPtr build = DataPool::Instance().TryGetBuildData(buildId);
    if (!build) return true;
    const std::string refusal = WhyNotMake(recipe, WorkerOf(*build).get());
    refusal.empty() ? RequestProduce(buildId, recipe.id, num) : Tip::Show(refusal);
    return refusal.empty();
}

}  // namespace

const std::vector<BuildPtr>& BuildsOf(BuildTypeEnum kind) {
    return DataPool::Instance().TryGetBuildsByType(static_cast<int32_t>(kind));
}

const config::BuildingInfo* FirstGradeOf(BuildTypeEnum kind) {
    return config::BuildingInfo::Find(static_cast<int32_t>(kind) * BuildUtil::kIdsPerKind + 1);
}

std::shared_ptr<BaseRoleSync> WorkerOf(const dulm::BuildData& build, size_t place) {
    const int32_t id = build.roleIds.at(place);
    return id != 0 ? Cache<RoleRegion>().GetRoleData(id) : nullptr;
}

const config::Forging* ProductOf(const dulm::BuildData& build) {
    const auto* mine = KindOf(build) == BuildTypeEnum::KuangChan ? config::BuildingInfo::Find(build.typeId) : nullptr;
    return config::Forging::Find(mine && !mine->buildingId.empty() ? mine->buildingId[0] : build.produceId);
}

std::vector<const config::Forging*> RecipesOf(const dulm::BuildData& build) {
    std::vector<const config::Forging*> recipes;
    const auto* info = config::BuildingInfo::Find(build.typeId);
    if (!info || info->buildingId.size() < 2) return recipes;
    config::Forging::configs().FindAll(
        [info](const config::Forging& row) { return row.id >= info->buildingId[0] && row.id <= info->buildingId[1]; },
        recipes);
    std::ranges::sort(recipes, {}, &config::Forging::id);
    return recipes;
}

int32_t ItemNeed::Held() const {
    return Cache<ItemRegion>().GetTotalItemNumByTmplId(Constants::EICT_Bag, tmplId);
}

std::vector<ItemNeed> ItemNeeds(std::span<const int32_t> ids, std::span<const int32_t> counts) {
    std::vector<ItemNeed> needs;
    for (size_t i = 0; i < std::min(ids.size(), counts.size()); ++i) needs.push_back({ids[i], counts[i]});
    return needs;
}

std::vector<ItemNeed> MaterialsOf(const config::Forging& recipe) {
    std::vector<ItemNeed> needs = ItemNeeds(recipe.useItem, recipe.itemNum);
    std::erase_if(needs, [](const ItemNeed& need) { return need.tmplId <= 0 || !config::ItemTmpl::Find(need.tmplId); });
    return needs;
}

bool LacksFormula(const config::Forging& recipe) {
    return recipe.recipeId > 0 && !Cache<FormulaRegion>().HaveActiveFormula(recipe.recipeId);
}

float SpeedOf(const dulm::BuildData& build) {
    return build.fSpeed > 0 ? build.fSpeed : 1;
}

WorkProgress WorkProgress::Of(const dulm::BuildData& build, const config::Forging& recipe) {
    if (build.endTime != 0) {
        const int32_t left = std::max(WholeSecondsUntil(build.endTime), 0);
        return {left, ProgressFraction(static_cast<float>(recipe.needTime) - SpeedOf(build) * static_cast<float>(left),
                                       recipe)};
    }
    const int32_t work = std::max(recipe.needTime - build.nCostTime, 0);
    return {ToInt(static_cast<float>(work) / SpeedOf(build)),
            ProgressFraction(static_cast<float>(build.nCostTime), recipe)};
}

std::string WorkProgress::Percent() const {
    return Format("{0}%", ToInt(share * 100));
}

std::string DaysAndClock(int32_t seconds) {
    return Format("{0}({1})", Countdown::SecondsToDay(seconds),
                  Countdown::GetShowTimeText(seconds, Countdown::TimeFormat::HMS));
}

void ChooseRecipe(const dulm::BuildData& build, int32_t num) {
    SelectProduceView::Show(
        {build.buildId, RecipesOf(build), build.produceId, std::bind_front(TryStartProduction, build.buildId, num)});
}

void RequestProduce(int32_t buildId, int32_t produceId, int32_t num) {
    NetManager::Send(dulm::C2S_BuildProduce{.buildId = buildId, .produceId = produceId, .num = num});
}

}  // namespace tyrsk
