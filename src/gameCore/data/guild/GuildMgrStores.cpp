// A guild's property: its warehouse, its library, its buildings and its gifts.

#include <cmath>

#include "Zevrin.CoreModule/Events.h"
#include "Zevrin.CoreModule/Logger.h"
#include "gameBase/net/NetManager.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/Route.h"
#include "gameCore/data/SkillIds.h"
#include "gameCore/data/guild/GuildMgr.h"
#include "gameCore/data/regions/ItemRegion.h"

namespace tyrsk {

using namespace guild;
using routes::RefusedAboveZero;
using routes::TipKey;

// The warehouse

void GuildMgr::SendGetGuildWareItems() {
    // Passes a constant, where the other requests pass whether their own list is empty: the
    // warehouse items are held in ItemRegion, not here.
    if (getGuildWareTime.Passes(false)) NetManager::Send(NET_C2S_GuildWare_GetItems{});
}

void GuildMgr::EmptyWare() {
    const ItemContainer* slots = Cache<ItemRegion>().GetItemsContainer(Constants::EICT_GuildWare);
    if (!slots) return;
    // Empties the slots but keeps them, so the container has the same size afterwards.
    for (const auto& slot : *slots) slot->Clear();
}

// A refused reply leaves the present items untouched, and a reply that arrives while the
// containers are absent is dropped, not stored for later.
void GuildMgr::HandlerGetGuildWareItems(const NET_S2C_GuildWare_GetItems_Ret& msg) {
    if (RefusedAboveZero("E_Guild", msg.dwErrorId)) return;
    // During a change of server, the containers do not exist.
    if (Cache<ItemRegion>().GetItemsContainer(Constants::EICT_Bag))
        Cache<ItemRegion>().UpdateGuildWareItems(msg.sItem, msg.sEquip);
}

void GuildMgr::SendGuildWareItemOp(int64_t n64Serial, uint8_t type, int16_t num) {
    NetManager::Send(NET_C2S_GuildWare_ItemOp{n64Serial, type, num});
}

// Moves no item itself; it picks the tip by the kind of operation and refreshes the views.
void GuildMgr::OnGuildWareItemOpRet(const NET_S2C_GuildWare_ItemOp_Ret& msg) {
    if (!Succeeded(msg.dwErrorId, "E_GuildWare")) return;
    TipKey(msg.nType == kDonate ? "E_Guild_1038" : "E_Guild_1039");
    UpdateGuildViewData();
}

void GuildMgr::SendGetGuildWareLog() {
    NetManager::Send(NET_C2S_GuildWare_SellList{});
}

void GuildMgr::OnGetGuildWareLog(const NET_S2C_GuildWare_SellList_Ret& msg) {
    // The reply replaces the whole log, so nothing from an earlier one remains.
    wareLogList = msg.info;
    UpdateGuildViewData();
}

void GuildMgr::SendGuildWareLimitBuyLv(uint8_t lv) const {
    // The stored level changes when OnGuildWareLimitBuyLv confirms it, not here. Until then a
    // repeated call sends the request again.
    if (lv != localGuildDesc.n16WareBuylv) NetManager::Send(NET_C2S_GuildWare_LimitBuyLv{lv});
}

void GuildMgr::OnGuildWareLimitBuyLv(const NET_S2C_GuildWare_LimitBuyLv_Ret& msg) {
    if (!Succeeded(msg.dwErrorId, "E_GuildWare")) return;
    TipKey("E_Guild_1037");
    localGuildDesc.n16WareBuylv = msg.nLv;
    UpdateGuildViewData();
}

void GuildMgr::SendGuildWareDelItems(int64_t id) {
    NetManager::Send(NET_C2S_GuildWare_DelItems{id});
}

void GuildMgr::OnGuildWareDelItems(const NET_S2C_GuildWare_DelItems_Ret& msg) {
    if (!Succeeded(msg.dwErrorId, "E_GuildWare")) return;
    TipKey("E_Guild_1040");
    UpdateGuildViewData();
}

void GuildMgr::SendGuildWareAutoDel(bool bAutoDel) const {
    // The stored flag is a number, so it is turned into a bool before the comparison: with 1
    // stored, a call with true sends nothing and a call with false sends the change.
    if (bAutoDel != (localGuildDesc.bAutoDel > 0)) NetManager::Send(NET_C2S_GuildWare_AutoDel{bAutoDel});
}

void GuildMgr::OnGuildWareAutoDel(const NET_S2C_GuildWare_AutoDel_Ret& msg) {
    if (!Succeeded(msg.dwErrorId, "E_GuildWare")) return;
    TipKey(msg.bAutoDel ? "E_Guild_1041" : "E_Guild_1042");
    localGuildDesc.bAutoDel = msg.bAutoDel;
    UpdateGuildViewData();
}

// The library

int32_t GuildMgr::GetBookContribution(int32_t id) const {
    // The id must already be a short id, as PutBook uses for its keys. The result is -1 when the
    // library lacks the book, which keeps that case apart from a book with a contribution of 0.
    const GuildBook* book = libraryBooks.Find(id);
    return book ? book->contribution : -1;
}

// The key and the stored id both go through ShortId, so skill ids with the same short id share one
// entry, and the latest contribution replaces the one before.
void GuildMgr::PutBook(int32_t skillId, int32_t contribution) {
    libraryBooks[ShortId(skillId)] = {ShortId(skillId), contribution};
}

void GuildMgr::SendGetLibrary() {
    if (getGuildLibraryTime.Passes(libraryBooks.empty())) NetManager::Send(NET_C2S_GetGuildSkillStore{});
}

void GuildMgr::UpdateGuildLibrary(const NET_S2C_UpdateGuildSkillStore& msg) {
    // The message holds the full library, so books it does not list disappear. The event comes
    // after the refill, when handlers can read the new content.
    libraryBooks.clear();
    for (const sGuildSkillStore& book : msg.sInfo) PutBook(book.dwSkillId, book.nContribution);
    UpdateGuildViewData();
    Raise(GuildLibraryChanged{});
}

void GuildMgr::SendChangeBookContribution(int32_t skillID, int32_t num) {
    // The request carries the id from FirstLayerOf, while libraryBooks is keyed by ShortId; the
    // two forms must not be mixed.
    NetManager::Send(NET_C2S_GuildChangeSkillContribution{.dwSkillId = FirstLayerOf(skillID), .nContribution = num});
}

void GuildMgr::UpdateBookContribution(const NET_S2C_GuildChangeSkillContribution& msg) {
    if (RefusedAboveZero("E_Guild", msg.nError)) return;
    Raise(TipNotice{"修改成功"});
    PutBook(msg.dwSkillId, msg.nContribution);
    UpdateGuildViewData();
}

void GuildMgr::SendCommitBook(int64_t n64ItemId) {
    NetManager::Send(NET_C2S_GuildActivateSkillStore{n64ItemId});
}

void GuildMgr::CommitBookHandler(const NET_S2C_GuildActivateSkillStore& msg) {
    if (RefusedAboveZero("E_Guild", msg.nError)) return;
    // A book already in the library keeps its contribution: if 50 is stored and the message says
    // 0, it stays 50. UpdateBookContribution is the handler that overwrites it.
    if (!HaveBook(ShortId(msg.sInfo.dwSkillId))) PutBook(msg.sInfo.dwSkillId, msg.sInfo.nContribution);
    UpdateGuildViewData();
}

void GuildMgr::LearnGuildSkill(int32_t skillID) {
    NetManager::Send(NET_C2S_LearnGuildSkillStore{skillID});
}

void GuildMgr::LearnGuildSkillHandler(const NET_S2C_LearnGuildSkillStore& msg) {
    if (RefusedAboveZero("E_Guild", msg.nError)) return;
    Raise(TipNotice{"学习成功"});
    // Learning leaves libraryBooks as it is; the event lets handlers look again at what they show.
    Raise(GuildLibraryChanged{});
}

// Buildings

void GuildMgr::PutBuild(const dulm::ZhenFaSync& build) {
    // Keyed by the building's own id, so the same call adds a new building or overwrites a known
    // one. The position keeps just X and Z, and the explicit cast is needed because braces refuse
    // an implicit narrowing to float.
    guildBuilds[build.nId] = {build.nId, build.dwTypeId, build.dwMapId, {build.fPosX, build.fPosZ}, float(build.nHP)};
}

void GuildMgr::SendGetBuid() {
    if (getBuildTime.Passes(guildBuilds.empty())) NetManager::Send(NET_C2S_GetGuildZhenFaList{});
}

void GuildMgr::InitGuildBuild(const NET_S2C_InitGuildZhenFa& msg) {
    // This message is the full list, unlike UpdateGuildBuild, which puts in one building and keeps
    // the rest.
    guildBuilds.clear();
    for (const dulm::ZhenFaSync& build : msg.sData) PutBuild(build);
    UpdateGuildViewData();
}

void GuildMgr::UpdateGuildBuild(const NET_S2C_UpdateGuildZhenFa& msg) {
    PutBuild(msg.sData);
    UpdateGuildViewData();
}

void GuildMgr::CreateGuildBuild(int32_t typeID, const Vec3& place) {
    // Fractions are cut towards zero, so x 12.9 and z -3.7 are sent as 12 and -3. The height is
    // not sent.
    NetManager::Send(
        NET_C2S_CreateGuildZhenFa{.dwTypeId = typeID, .fPosX = std::trunc(place.x), .fPosZ = std::trunc(place.z)});
}

void GuildMgr::RemoveGuildBuild(int32_t buildID) {
    NetManager::Send(NET_C2S_RemoveGuildZhenFa{buildID});
}

void GuildMgr::RemoveGuildBuildHandler(int32_t buildID) {
    // An unknown id erases nothing, and then the log line and the refresh are skipped.
    if (!guildBuilds.erase(buildID)) return;
    Logger::Debug("剩余数量:{0}", guildBuilds.size());
    UpdateGuildViewData();
}

// Gifts

void GuildMgr::SendGuildLevelUpGift(int16_t id) {
    NetManager::Send(NET_C2S_level_up_gift{id});
}

void GuildMgr::OnGuildLevelUpGiftRet(const NET_S2C_level_up_gift_res& msg) {
    if (!Succeeded(msg.nErrorCode)) return;
    // Level 1 has its own tip; a rise to level 2, for example, uses the other one.
    TipKey(msg.nLevel == 1 ? "E_Guild_1046" : "E_Guild_1047");
    giftMap[msg.nGiftID] = {msg.nGiftID, msg.nLevel};
    UpdateGuildViewData();
}

void GuildMgr::OnGuildUpdateGift(const NET_S2C_upate_guild_gift& msg) {
    // The list is complete, so gifts it leaves out are dropped, whereas a level-up reply changes a
    // single entry.
    giftMap.clear();
    for (const tagGuildGiftInfo& gift : msg.GiftList) giftMap[gift.nId] = gift;
    UpdateGuildViewData();
}

}  // namespace tyrsk
