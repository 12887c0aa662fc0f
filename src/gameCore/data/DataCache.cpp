#include "gameCore/data/DataCache.h"

#include <algorithm>

#include "Zevrin.CoreModule/Strings.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/tables/RoleLevelUp.h"
#include "gameConfigs/tables/WorldLevel.h"
#include "gameCore/data/GameEvents.h"
#include "gameProtocal/tyrsk/Money.h"
#include "gameProtocal/tyrsk/OwnRole.h"

namespace tyrsk {

namespace {

std::optional<std::string> ExpRatioText(int32_t level, int32_t worldLevel) {
    if (worldLevel <= level) return "100";
    const auto* row = config::WorldLevel::Find(level);
    if (!row) return std::nullopt;
    return std::to_string(row->upExp);
}

std::optional<std::string> AttributeText(const BaseRoleSync& role, const std::string& key) {
    const std::optional<int32_t> index = TryParseInt(key);
    if (!index || *index < 0 || *index >= std::ssize(role.nAtt)) return std::nullopt;
    const bool isPercent = std::ranges::count(GAMECFG::Instance().showPercentAtt, *index) > 0;
    return std::to_string(role.nAtt[*index] / (isPercent ? 100 : 1));
}

}  // namespace

DataCache::DataCache() = default;
DataCache::~DataCache() = default;

void DataCache::ClearInstance() {
    Runtime::Current().Remove<DataCache>();
    Instance();
}

void DataCache::ClearData() {
    ClearArenaList();
    ClearBlackList();
    ClearBrotherList();
    ClearFoeList();
    ClearFriendList();
    ClearMentorList();
    ClearMarryCaches();
    ClearBuffList();
    ClearOtherBuffList();
    ClearCoinData();
    ClearRoleData();
    ClearItemsData();
    ClearPetData();
    ClearTeamData();
    ClearTitleData();
    ClearQuestData();
    ClearSkillData();
    ClearShopData();
    ClearPurchaseShopData();
}

std::optional<std::string> DataCache::GetValue(const std::string& key) {
    const auto player = PlayerRoleAttData();
    if (!player) return std::nullopt;
    const BaseRoleSync& role = player->baseRole;
    const auto money = PlayerMoney();
    const auto* level = config::RoleLevelUp::Find(role.nLevel);

    if (key == "prof" && Constants::ProfNames.Find(player->eClassType)) return playerProfName();
    if (key == "pkv") return std::to_string(player->iPKValue);
    if (key == "credit" && money) return std::to_string(money->n32Exploit);
    if (key == "bindyuanbao" && money) return std::to_string(money->nBagDiamond);
    if (key == "lv") return std::to_string(role.nLevel);
    if (key == "w_lv") return std::to_string(player->nWorldLevel);
    if (key == "curExp") return std::to_string(role.nCurLevelExp);
    if (key == "expRatio") return ExpRatioText(role.nLevel, player->nWorldLevel);
    if (key == "maxExp" && level) return std::to_string(level->exp);
    if (key == "roleWeight") return std::to_string(currentRoleWeight());
    if (key == "bagWeight") return std::to_string(currentBagWeight());
    if (key == "brotherhood") return std::to_string(player->nBrotherhood);
    if (key == "nBrotherFriendship") return std::to_string(player->nBrotherFriendship);
    if (key == "brotherDesc") return GetOtherBrotherDesc(player->byBrotherPos, role.bySex);
    return AttributeText(role, key);
}

template <class Region>
Region& Cache() {
    return DataCache::Instance();
}
template ArenaRegion& Cache<ArenaRegion>();
template BlackRegion& Cache<BlackRegion>();
template BreakThroughRegion& Cache<BreakThroughRegion>();
template BrotherRegion& Cache<BrotherRegion>();
template BuffRegion& Cache<BuffRegion>();
template BuyLimitRegion& Cache<BuyLimitRegion>();
template CoinRegion& Cache<CoinRegion>();
template DayCounterRegion& Cache<DayCounterRegion>();
template FetusRegion& Cache<FetusRegion>();
template FoeRegion& Cache<FoeRegion>();
template ForceRegion& Cache<ForceRegion>();
template FormulaRegion& Cache<FormulaRegion>();
template FriendRegion& Cache<FriendRegion>();
template GuildRelationRegion& Cache<GuildRelationRegion>();
template ItemRegion& Cache<ItemRegion>();
template LibraryRegion& Cache<LibraryRegion>();
template LotteryRegion& Cache<LotteryRegion>();
template MapOrderRegion& Cache<MapOrderRegion>();
template MarryRegion& Cache<MarryRegion>();
template MentorRegion& Cache<MentorRegion>();
template OtherBuffRegion& Cache<OtherBuffRegion>();
template PetRegion& Cache<PetRegion>();
template PurchaseShopRegion& Cache<PurchaseShopRegion>();
template QuestRegion& Cache<QuestRegion>();
template RewardQuestRegion& Cache<RewardQuestRegion>();
template RoleFamilyRegion& Cache<RoleFamilyRegion>();
template RolePointRegion& Cache<RolePointRegion>();
template RoleRegion& Cache<RoleRegion>();
template SkillRegion& Cache<SkillRegion>();
template SpellMatrixRegion& Cache<SpellMatrixRegion>();
template StallRegion& Cache<StallRegion>();
template TeamRegion& Cache<TeamRegion>();
template TitleRegion& Cache<TitleRegion>();
template TreasureShopRegion& Cache<TreasureShopRegion>();

void RequestInitState(int32_t eType) {
    NetManager::Send(NET_SIC_get_role_init_state{.eType = eType});
}

ON(NewEntry) {
    DataCache::ClearInstance();
}

ON(LeavingServer) {
    Cache().ClearData();
}

}  // namespace tyrsk
