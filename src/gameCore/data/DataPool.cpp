#include "gameCore/data/DataPool.h"

#include <algorithm>
#include <ranges>

#include "engine/scene/Time.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/constants/ItemCodes.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/NewestRecords.h"
#include "gameProtocal/tyrsk/Chat.h"
#include "gameProtocal/tyrsk/dulm/Home.h"

namespace tyrsk {
namespace {

constexpr double kDegreeRequestSeconds = 60;
/// The pool keeps at most this many items for chat links, and at most this many pets.
constexpr size_t kLinkedRecordsKept = 1000;

bool IsNobody(int32_t id) {
    return id == 0 || id == -1;
}

int32_t DegreeLevel(int32_t points) {
    const std::vector<int32_t>& thresholds = GAMECFG::Instance().ProduceProficiencyLv;
    int32_t level = 0;
    while (level + 1 < std::ssize(thresholds) && points >= thresholds[level]) ++level;
    return level;
}

}  // namespace

void DataPool::ClearInstance() {
    DataPool& pool = Instance();
    pool.ClearRoleNameCache();
    pool.ClearGuildNameCache();
    pool.ClearStallNameCache();
    pool.ClearForceDataCache();
    pool.ClearBuildDataCache();
    pool.ClearDegreeCache();
    pool.itemCache.clear();
    pool.petCache.clear();
}

const std::string* DataPool::FindOrQueue(NameCache& cache, int32_t id) {
    const std::string* name = cache.Find(id);
    if (!name) Queue(cache, id);
    return name;
}

void DataPool::Queue(NameCache& cache, int32_t id) {
    cache.Queue(id);
    if (sender) return;
    sender = NetManager::Instance();
    if (sender) sender->onChannelUpdated.Add(this, [this] { RequestUpdatePool(); });
}

const std::string* DataPool::RequestRoleName(int32_t roleId) {
    return IsNobody(roleId) ? nullptr : FindOrQueue(roleNameCache, roleId);
}

const std::string* DataPool::RequestGuildName(int32_t guildId) {
    return IsNobody(guildId) ? nullptr : FindOrQueue(guildNameCache, guildId);
}

const std::string* DataPool::RequestStallName(int32_t roleId) {
    return FindOrQueue(stallNameCache, roleId);
}

const std::string* DataPool::RequestNextStallName(int32_t roleId) {
    Queue(stallNameCache, roleId);
    return stallNameCache.Find(roleId);
}

void DataPool::SetRoleName(int32_t roleId, const std::string& name) {
    roleNameCache.Set(roleId, name);
    roleNameListeners.Notify(&RoleNameListener::OnRoleNameUpdated, roleId, *roleNameCache.Find(roleId));
}

void DataPool::RequestUpdatePool() {
    SendRequestRoleName();
    SendRequestStallName();
    SendRequestGuildName();
}

void DataPool::SendRequestRoleName() {
    if (roleNameCache.TakeBatch(role_name_req.dwAllID)) NetManager::Send(role_name_req);
}

void DataPool::SendRequestStallName() {
    if (stallNameCache.TakeBatch(role_stall_name_req.dwStallRoleID)) NetManager::Send(role_stall_name_req);
}

void DataPool::SendRequestGuildName() {
    if (guildNameCache.TakeBatch(guild_name_req.dwGuildID)) NetManager::Send(guild_name_req);
}

void DataPool::SetExplore(const NET_S2C_InitExploreReward& explore) {
    exploreCache = explore;
    exploreListeners.Notify(&ExploreListener::OnExploreInit);
}

void DataPool::AddOrUpdateExploreInfo(std::span<const ExploreRewardSync> sInfo) {
    if (!exploreCache) return;
    std::vector<ExploreRewardSync>& cells = exploreCache->sInfo;
    for (const ExploreRewardSync& cell : sInfo) {
        const auto held = std::ranges::find_if(cells, [&](const auto& at) { return at.x == cell.x && at.y == cell.y; });
        if (held == cells.end()) {
            cells.push_back(cell);
        } else {
            *held = cell;
        }
    }
    exploreListeners.Notify(&ExploreListener::OnExploreUpdated);
}

void DataPool::RequestExplore(uint8_t x, uint8_t y, int16_t rewardType, int32_t index) {
    NetManager::Send(
        NET_C2S_SelectExplore{.x = x, .y = y, .nType = rewardType, .byIndex = static_cast<uint8_t>(index)});
}

void DataPool::AddItem(const NET_SIS_chat_item& data) {
    const auto gridOf = [this](const tagItem& item) -> GameItemGrid& {
        return KeepNewest(itemCache, kLinkedRecordsKept, item.n64_serial, GameItemGrid(Constants::EICT_Pool, -1));
    };
    for (const tagItem& item : data.byData | std::views::reverse) gridOf(item).Init(item);
    for (const tagEquip& equip : data.byEquip | std::views::reverse) gridOf(equip.sItem).Init(equip);
    for (const pet::tagPetInfo& info : data.byPet | std::views::reverse)
        KeepNewest(petCache, kLinkedRecordsKept, info.baseRole.dwId, info);
}

std::shared_ptr<GameItemGrid> DataPool::TryGet(int64_t itemId) const {
    const auto found = itemCache.find(itemId);
    return found == itemCache.end() ? nullptr : found->second;
}

std::shared_ptr<pet::tagPetInfo> DataPool::TryGetPet(int32_t petId) const {
    const auto found = petCache.find(petId);
    return found == petCache.end() ? nullptr : found->second;
}

void DataPool::RequestProduceDegreeInfo() {
    const double now = Time::RealPrecise();
    if (reqDegreeTime && now - *reqDegreeTime < kDegreeRequestSeconds) return;
    if (NetManager::Send(dulm::C2S_GetProduceInfo{})) reqDegreeTime = now;
}

void DataPool::UpdateProduceDegree(const dulm::S2C_InitProduceInfo& recv) {
    for (const dulm::ProduceSync& entry : recv.sInfo) {
        produceDegree[{entry.dwRoleId, entry.nProduceId}] = {
            .produceId = entry.nProduceId, .num = entry.nProficiency, .degreeLv = DegreeLevel(entry.nProficiency)};
    }
}

const DataPool::ProduceDegreeInfo* DataPool::GetRoleDegree(int32_t roleId, int32_t produceId) const {
    const auto found = produceDegree.find({roleId, produceId});
    return found == produceDegree.end() ? nullptr : &found->second;
}

int32_t DataPool::GetRoleDegreeLv(int32_t roleId, int32_t produceId) const {
    const ProduceDegreeInfo* degree = GetRoleDegree(roleId, produceId);
    return degree ? degree->degreeLv : 0;
}

void DataPool::ClearDegreeCache() {
    reqDegreeTime.reset();
    produceDegree.clear();
}

ON(NewEntry) {
    DataPool::ClearInstance();
}

}  // namespace tyrsk
