#pragma once

// What the windows of the buildings share: costs, rates, progress, and the choice of a product.

#include "gameCore/data/BuildUtil.h"
#include "gameCore/data/DataPool.h"

namespace config {
struct BuildingInfo;
struct Forging;
struct LifeProfessionInfo;
}  // namespace config

namespace tyrsk {

struct BaseRoleSync;
using BuildPtr = DataPool::BuildPtr;

/// For a window that does not care where buildings stand.
class BuildUpdateListener : public DataPool::IBuildDataListener {
public:
    void OnChangePosition(const BuildPtr&) override {}

protected:
    ~BuildUpdateListener() = default;
};

inline BuildTypeEnum KindOf(const dulm::BuildData& build) {
    return BuildUtil::GetBuildType(build.typeId);
}

const std::vector<BuildPtr>& BuildsOf(BuildTypeEnum kind);
/// False once the building has been removed, which closes whatever picks for it.
inline bool IsStanding(int32_t buildId) {
    return DataPool::Instance().TryGetBuildData(buildId) != nullptr;
}
/// The row of a kind's first grade.
const config::BuildingInfo* FirstGradeOf(BuildTypeEnum kind);
/// Null for an empty place, and for a worker whose record has not arrived.
std::shared_ptr<BaseRoleSync> WorkerOf(const dulm::BuildData& build, size_t place = 0);
/// What the building makes, or null. A mine's product is fixed, so its record need not name one.
const config::Forging* ProductOf(const dulm::BuildData& build);
/// Those that exist of the building's range, by id.
std::vector<const config::Forging*> RecipesOf(const dulm::BuildData& build);

struct ItemNeed {
    int32_t tmplId = 0;
    int32_t count = 0;

    int32_t Held() const;
    bool IsShort() const { return Held() < count; }

    int32_t Identity() const { return tmplId; }
};

/// Pairs two columns of a table, as far as both go.
std::vector<ItemNeed> ItemNeeds(std::span<const int32_t> ids, std::span<const int32_t> counts);
/// Without those that ItemTmpl lacks.
std::vector<ItemNeed> MaterialsOf(const config::Forging& recipe);
bool LacksFormula(const config::Forging& recipe);

/// The row of the role's grade at that index of its professions; null for -1.
const config::LifeProfessionInfo* ProfessionOf(const BaseRoleSync& role, int32_t index);

/// A worker's share in a recipe, in percent. A part for which the tables have no figure is 0.
struct WorkRates {
    float base = 0, profession = 0, person = 0;
    float efficiency = 0;

    /// Of a chance of success.
    static constexpr float kCertain = 100;

    static WorkRates Of(const BaseRoleSync& worker, const config::Forging& recipe, int32_t attrType,
                        int32_t professionIndex);
    /// In that building.
    static WorkRates Of(const BaseRoleSync& worker, const config::Forging& recipe, const dulm::BuildData& build);
};

/// How much of a recipe's time a building works off in a second.
float SpeedOf(const dulm::BuildData& build);

/// How far a building has come with one piece.
struct WorkProgress {
    /// Never negative.
    int32_t secondsLeft = 0;
    /// From 0 to 1.
    float share = 0;

    static WorkProgress Of(const dulm::BuildData& build, const config::Forging& recipe);
    /// "33%".
    std::string Percent() const;
};

/// The game's days and the real time: "3天(00:00:35)".
std::string DaysAndClock(int32_t seconds);

/// Lets the player choose one of the building's recipes, and orders `num` pieces of it.
void ChooseRecipe(const dulm::BuildData& build, int32_t num);
/// The target 0 stops the work.
void RequestProduce(int32_t buildId, int32_t produceId, int32_t num = 0);

}  // namespace tyrsk
