/*
 * Keeps building and family records and passes their changes to listeners. A building can be held
 * in three places: buildCache by id, buildsType by kind, and a plain copy in its family's
 * `builds`. IndexBuild puts one shared record into the first two and CopyIntoForce maintains the
 * third, so a change has to reach both. The buildings of another role's home stay apart in
 * otherRoleBuildCache. RequestBuildBuilding only sends a request and notes it in askedBuilds,
 * where it stays until OnBuildAnswered or ClearBuildDataCache removes it.
 */
#include <algorithm>

#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Strings.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/constants/ItemCodes.h"
#include "gameConfigs/tables/BuildingInfo.h"
#include "gameCore/data/BuildUtil.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/regions/CoinRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/TeamRegion.h"
#include "gameProtocal/tyrsk/dulm/Home.h"

namespace tyrsk {
namespace {

using config::BuildingInfo;
using dulm::BuildData;

constexpr int32_t kHunDunZhuKind = 2;
constexpr int32_t kNewBuildingsPerRow = 5;

// The integer division drops the grade, so all grades of a building share one kind and an upgrade
// stays in the same buildsType list.
int32_t KindOf(const BuildData& data) {
    return data.typeId / DataPool::kGradesPerKind;
}

/// Parses "x,z".
std::optional<std::pair<int32_t, int32_t>> ParseCell(std::string_view text) {
    const size_t comma = text.find(',');
    if (comma == text.npos) return std::nullopt;
    const auto x = TryParseInt(text.substr(0, comma));
    const auto z = TryParseInt(text.substr(comma + 1));
    if (!x || !z) return std::nullopt;
    return std::pair(*x, *z);
}

}  // namespace

// Replaces the record instead of changing it, so a pointer obtained earlier keeps the old values.
// `old` is null for a new id, and listeners then get true as the last argument.
void DataPool::IndexBuild(const BuildData& data) {
    const auto record = std::make_shared<BuildData>(data);
    const BuildPtr old = std::exchange(buildCache[data.buildId], record);

    std::vector<BuildPtr>& sameKind = buildsType[KindOf(data)];
    // Replacing in place keeps the building's position in the list, on which GetHunDunZhuBuild
    // depends because it takes the front.
    if (const auto place = std::ranges::find(sameKind, old); place != sameKind.end()) {
        *place = record;
    } else {
        // The old record was not in this list, so the building has changed its kind and must leave
        // the other list.
        if (old) std::erase(buildsType[KindOf(*old)], old);
        sameKind.push_back(record);
    }
    BuildDataListeners.Notify(&IBuildDataListener::OnUpdated, record, !old);
}

std::vector<BuildData>* DataPool::BuildsOfForce(int32_t forceId) {
    const auto force = forceCache.find(forceId);
    return force == forceCache.end() ? nullptr : &force->second->builds;
}

// Does nothing when the family is not in forceCache; the building is then held only by the two
// indexes.
void DataPool::CopyIntoForce(const BuildData& data) {
    std::vector<BuildData>* builds = BuildsOfForce(data.forceId);
    if (!builds) return;
    if (const auto place = std::ranges::find(*builds, data.buildId, &BuildData::buildId); place != builds->end()) {
        *place = data;
    } else {
        builds->push_back(data);
    }
}

void DataPool::AddOrUpdateBuildData(const BuildData& data) {
    IndexBuild(data);
    CopyIntoForce(data);
}

void DataPool::AddForceBuildData(const dulm::ForceData& data) {
    // Iterate over a copy, because a listener may change the family's list.
    for (const BuildData& build : std::vector(data.builds)) IndexBuild(build);
}

void DataPool::RemoveBuildData(int32_t id) {
    const BuildPtr record = TryGetBuildData(id);
    if (!record) return;
    if (auto* builds = BuildsOfForce(record->forceId))
        std::erase_if(*builds, [id](const BuildData& build) { return build.buildId == id; });
    // Listeners run before the erasure from buildCache, so they can still look the building up by
    // id. The local `record` keeps the object alive until the end.
    BuildDataListeners.Notify(&IBuildDataListener::OnRemoved, record);
    buildCache.erase(id);
    std::erase(buildsType[KindOf(*record)], record);
}

void DataPool::ChangeBuildPosition(int32_t buildId, float x, float z) {
    const BuildPtr record = TryGetBuildData(buildId);
    if (!record) return;
    // Changes the shared record itself, so both indexes see the new position at once; only the
    // family's copy needs a separate update.
    record->x = x;
    record->z = z;
    CopyIntoForce(*record);
    BuildDataListeners.Notify(&IBuildDataListener::OnChangePosition, record);
}

void DataPool::SetOtherRoleBuilding(std::span<const dulm::SRemoteBuild> sRemoteBuild) {
    if (Cache<TeamRegion>().IsSelefHomeLand()) return;
    int32_t position = 0;
    for (const dulm::SRemoteBuild& remote : sRemoteBuild) {
        const auto record = std::make_shared<BuildData>();
        // The id is the position in the received list, so a second call overwrites the records
        // from 0 upwards.
        record->buildId = position++;
        record->forceId = BuildUtil::kHostForceId;
        record->typeId = remote.typeId;
        record->x = remote.x;
        record->z = remote.z;
        const bool add = otherRoleBuildCache.insert_or_assign(record->buildId, record).second;
        BuildDataListeners.Notify(&IBuildDataListener::OnUpdated, record, add);
    }
    // Remove the old buildings beyond the end of the new list.
    while (const auto gone = otherRoleBuildCache.extract(position++))
        BuildDataListeners.Notify(&IBuildDataListener::OnRemoved, gone.mapped());
}

void DataPool::AddForceBuild(const BuildData& buildData) {
    std::vector<BuildData>* builds = BuildsOfForce(buildData.forceId);
    if (!builds) return;
    const auto record = std::make_shared<BuildData>(buildData);
    builds->push_back(*record);
    BuildDataListeners.Notify(&IBuildDataListener::OnUpdated, record, false);
}

DataPool::BuildPtr DataPool::TryGetBuildData(int32_t id) const {
    const BuildPtr* record = buildCache.Find(id);
    return record ? *record : nullptr;
}

DataPool::BuildPtr DataPool::GetHunDunZhuBuild() {
    const std::vector<BuildPtr>& builds = TryGetBuildsByType(kHunDunZhuKind);
    return builds.empty() ? nullptr : builds.front();
}

// `workState` serves as the building kind here, and the first building of that kind that lists the
// role wins.
DataPool::BuildPtr DataPool::GetBuildByRoleWorked(int32_t roleId, int32_t workState) {
    for (const BuildPtr& build : TryGetBuildsByType(workState)) {
        if (std::ranges::find(build->roleIds, roleId) != build->roleIds.end()) return build;
    }
    return nullptr;
}

void DataPool::ClearBuildDataCache() {
    buildCache.clear();
    for (auto& [kind, builds] : buildsType) builds.clear();  // keeps the lists, because callers may hold references
    // The noted numbers continue the counts of the lists just emptied, so they must go too.
    askedBuilds.clear();
}

void DataPool::RequestBuildBuilding(int32_t type) {
    // A value below kGradesPerKind is a kind, not a type id, and becomes the id of its grade 1.
    if (type < kGradesPerKind) type = type * kGradesPerKind + 1;
    const BuildingInfo* info = BuildingInfo::Find(type);
    if (!info) return Logger::Error("BuildingInfo has no building {0}", type);

    const int64_t silver = Cache<CoinRegion>().GetCoinNum(Constants::ECCT_BagBindSilver) +
                           Cache<CoinRegion>().GetCoinNum(Constants::ECCT_BagSilver);
    if (silver < info->costMoney) return Raise(TipNotice{"灵石不足，无法建造"});

    const auto first = ParseCell(info->initialPosition);
    if (!first) return Logger::Error("Building {0} has no valid initialPosition", type);
    auto n = static_cast<int32_t>(TryGetBuildsByType(type / kGradesPerKind).size());
    // Skips places already requested but not yet built. With 3 built and requests for numbers 3
    // and 4 waiting, n goes 3, 4, 5. If building 3 has arrived before its answer, n starts at 4
    // and the request for 3 is not counted again.
    for (const auto& asked : askedBuilds) n += asked == std::pair(type, n);
    askedBuilds.emplace_back(type, n);
    NetManager::Send(
        dulm::C2S_CreateBuild{.buildId = type,
                              .x = static_cast<float>(first->first + info->width * (n % kNewBuildingsPerRow)),
                              .z = static_cast<float>(first->second + info->height * (n / kNewBuildingsPerRow))});
}

void DataPool::OnBuildAnswered() {
    // Drops the oldest request, which relies on answers coming in the order of the requests. The
    // list may be empty after ClearBuildDataCache.
    if (!askedBuilds.empty()) askedBuilds.pop_front();
}

void DataPool::AddOrUpdateForceData(ForcePtr data) {
    forceCache[data->id] = data;
    forceDataListeners.Notify(&IForceDataListener::OnUpdated, *data);
}

// Unlike AddOrUpdateForceData, stores the family only when its id is already held, but notifies
// listeners in either case. `data` must not be null.
void DataPool::UpdateForceData(ForcePtr data) {
    if (const auto held = forceCache.find(data->id); held != forceCache.end()) held->second = data;
    forceDataListeners.Notify(&IForceDataListener::OnUpdated, *data);
}

}  // namespace tyrsk
