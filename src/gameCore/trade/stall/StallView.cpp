#include "gameCore/trade/stall/StallView.h"

#include "Zevrin.CoreModule/Events.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "engine/text/RichText.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/ScrollItemsView.h"
#include "gameBase/UIKit/TabView.h"
#include "gameBase/net/ServerTime.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/StallRegion.h"
#include "gameCore/data/stall/GameStallDetailDataCache.h"
#include "gameCore/items/ItemContainerView.h"
#include "gameCore/trade/BuyConfirmView.h"
#include "gameCore/trade/stall/StallDialogs.h"
#include "gameCore/trade/stall/StallParts.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/dialogs/AskToConfirm.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameCore/world/scene/texts/SceneStallInfo.h"
#include "gameProtocal/tyrsk/ItemContainers.h"

namespace tyrsk {
namespace {

/// Returns whether the player's stall is open. If it closed while a dialog was open, shows a tip.
bool CheckOwnStall() {
    if (!Cache<StallRegion>().StallData()) routes::TipKey("E_Stall_7");
    return Cache<StallRegion>().StallData() != nullptr;
}

void UpItem(const GameItemGrid& item, int32_t priceType, int32_t price) {
    if (!CheckOwnStall()) return;
    if (Cache<StallRegion>().FindStallGrid(item.item()->n64_serial)) return routes::TipKey("E_Client_206");
    const GameStallGrid* empty = Cache<StallRegion>().FindEmptyStallGrid();
    if (!empty) return routes::TipKey("E_Client_207");
    GameStallGrid offer = *empty;  // a copy, because the slot itself changes only when the server agrees
    offer.Init(item, priceType, price);
    RequestOfStall<NET_G2C_REQUEST_NEW_STALL_UP_RESULT>(NET_C2G_REQUEST_NEW_STALL_UP{StallRecordOf(offer)});
}

void DownItem(GameStallGrid& slot) {
    if (!CheckOwnStall()) return;
    RequestOfStall<NET_G2C_REQUEST_NEW_STALL_DOWN_RESULT>(NET_C2G_REQUEST_NEW_STALL_DOWN{slot.WireIndex()});
}

}  // namespace

COMPONENT(StallView, GameView) {
    FIELD(tittle, otherDesc, textItemCount, textPetCount, tabs, stallItemListView, stallPetListView, endStall);
    HANDLER(OnEndStallClick);
}

void StallView::Show(int32_t roleId) {
    GameUI::Open("StallView", std::to_string(roleId));
}

ON(StallSignClicked) {
    StallView::Show(event.ownerId);
}

void StallView::OnCreate() {
    Cache<StallRegion>().AddStallListener(this);
}

bool StallView::OnBeforeOpen(const Any& param) {
    const auto* idText = ParamAs<std::string>(param);
    const auto roleId = idText ? TryParseInt(*idText) : std::nullopt;
    if (roleId) SetStallData(*roleId);
    return roleId.has_value();
}

void StallView::SetStallData(int32_t roleId) {
    if (!Shows(roleId)) tabs->SetSelectedIndex(0);
    isOwn = roleId == Cache<RoleRegion>().playerRoleId();
    endStall->SetActive(isOwn);
    otherDesc->SetText("");
    if (isOwn) {
        StallData = Cache<StallRegion>().StallData();
        tittle->SetText("我的摊位");
    } else {
        RequestStallData(roleId);
    }
    RefreshAllStallItems();
    if (!isOwn) ExpectStallItems();
}

void StallView::ExpectStallItems() {
    for (const auto& [list, count] : {std::pair(stallItemListView, textItemCount), {stallPetListView, textPetCount}}) {
        list->ExpectItems();
        if (list->ItemsCount() == 0) count->SetText("");
    }
}

void StallView::RequestStallData(int32_t roleId) {
    if (!Shows(roleId)) {
        StallData = std::make_shared<GameStallData>(GameStallGrid::ContainerType::stalling, false);
        StallData->SetRoleId(roleId);
    }
    ShowOwnersTitle();
    NetManager::Send(NET_C2G_REQUEST_NEW_STALL_LOOK_OTHER{roleId});
}

void StallView::ShowOwnersTitle() {
    const std::string* title = DataPool::Instance().RequestStallName(StallData->roleId());
    const std::string* owner = DataPool::Instance().TryGetRoleName(StallData->roleId());
    tittle->SetText(AsWritten(title ? *title : Format("{0}的摊位", owner ? *owner : "")));
}

bool StallView::Shows(int32_t roleId) const {
    return StallData && StallData->roleId() == roleId;
}

void StallView::RefreshAllStallItems() {
    stallItemListView->SetItems(SlotsOnOffer(StallData, GameStallGrid::GridType::item));
    stallPetListView->SetItems(SlotsOnOffer(StallData, GameStallGrid::GridType::pet));
    textItemCount->SetText(Format("({0})", stallItemListView->ItemsCount()));
    textPetCount->SetText(Format("({0})", stallPetListView->ItemsCount()));
}

// The player's own stall

void StallView::OnStallListChanged() {
    if (!isOwn) return;
    StallData = Cache<StallRegion>().StallData();
    RefreshAllStallItems();
}

bool StallView::OnViewEvent(const std::string& eventType, const Any& param) {
    if (eventType != kBagItemDoubleClicked || !isOwn) return false;
    if (StallData) {
        ShowItemAddOrRemove(param.AsOr<std::shared_ptr<GameItemGrid>>(), StallData, {nullptr, &UpItem},
                            {nullptr, &DownItem});
    }
    return true;
}

void StallView::OnEndStallClick() {
    const auto onResult = [view = Ref(this)](int32_t code) {
        if (routes::Refused("E_Stall", code)) return;
        Cache<StallRegion>().ClearAllStallGrids();
        if (view) view->Close();
    };
    RequestOfStall<NET_G2C_REQUEST_NEW_STALL_END_RESULT>(NET_C2G_REQUEST_NEW_STALL_END{}, onResult);
}

void StallView::OnStallStateChanged() {
    // The server's answer opens this window, and may arrive before the new state of the stall. The window must then
    // stay open.
    if (isOwn && Cache<StallRegion>().IsPlayerRoleInStalling()) return OnStallListChanged();
    Close();
}

// Another player's stall

void StallView::OnStallNamed(int32_t roleId) {
    if (!isOwn && Shows(roleId)) ShowOwnersTitle();
}

void StallView::OnRemoteUpdate(const NET_G2C_NEW_STALL_UPDATE_ITEM& data) {
    using Update = NET_G2C_NEW_STALL_UPDATE_ITEM;
    if (!Shows(data.dwRoleID)) return;
    if (data.state == Update::E_NEWSTALL_LOOK_OTHER && data.dwOfflineTime != 0) {
        const DateTime since = ServerTime::ConvertToLocalTime(data.dwOfflineTime);
        otherDesc->SetText(
            Format(StringConfig::GetValue("E_Client_410"), since.Month(), since.Day(), since.Hour(), since.Minute()));
    }
    if (data.state == Update::E_NEWSTALL_START || data.state == Update::E_NEWSTALL_LOOK_OTHER) {
        StallData->Init(data.data);
        return RefreshAllStallItems();
    }
    for (const tagNewStallData& entry : data.data) {
        GameStallGrid* slot = StallData->GetStallGrid(entry.byIndex);
        if (!slot) continue;
        if (data.state == Update::E_NEWSTALL_ITEMUP) slot->Init(entry);
        if (data.state == Update::E_NEWSTALL_ITEMDOWN) slot->Clear();
        if (data.state == Update::E_NEWSTALL_BUY && slot->itemOrPetId == entry.n64Serial)
            slot->itemNum = entry.n16Count;
    }
    RefreshAllStallItems();
}

void StallView::UpdateItemDetailDataCache(const NET_G2C_ROLE_UPDATE_CONTYPE_ITEM& data) {
    GameStallDetailDataCache::Instance().UpdateItemDetailDataCache(data);
    if (!Shows(data.dwRoleID)) return;
    StallData->RefreshAllItemsStrengthenLevel();
    stallItemListView->RebindItemsControl();
}

void StallView::UpdatePetDetailDataCache(const NET_G2C_NEW_STALL_PET_LIST& data) {
    GameStallDetailDataCache::Instance().UpdatePetDetailDataCache(data);
    if (!Shows(data.dwRoleID)) return;
    StallData->RefreshAllPetsLevel();
    stallPetListView->RebindItemsControl();
}

void StallView::ShowBuyItem(const GameStallGrid& slot) {
    if (!slot.tmpl) return;
    const auto buy = [this, offer = StallRecordOf(slot)](int64_t, int32_t, int32_t count) { Buy(offer, count); };
    BuyConfirmView::Open(slot.itemOrPetId, slot.tmpl->id, static_cast<uint8_t>(slot.priceType), slot.price, 1,
                         slot.itemNum, false, {this, buy}, slot.itemStrengthenLevel);
}

void StallView::ShowBuyPet(const GameStallGrid& slot) {
    if (!slot.petTmpl) return;
    AskToConfirm(Format("你确定要花费{0}{1}购买[{2}]吗?", slot.price, Constants::ECCT_COIN_NAME[slot.priceType],
                        slot.petTmpl->name),
                 this, [this, offer = StallRecordOf(slot)] { Buy(offer, 1); });
}

void StallView::Buy(const tagNewStallData& offer, int32_t count) {
    if (count == 0) return Tip::Show("未选择数量");
    const GameStallGrid* slot = !StallData ? nullptr
                                : offer.byIndex < GameStallGrid::kFirstPetIndex
                                    ? StallData->FindItemGrid(offer.n64Serial)
                                    : StallData->FindPetGrid(offer.n64Serial);
    if (!slot || slot->price != offer.n32YuanBao || slot->priceType != offer.nCurrencyType)
        return routes::TipKey("TradeGoodsGone");
    RequestOfStall<NET_G2C_REQUEST_NEW_STALL_BUY_RESULT>(
        NET_C2G_REQUEST_NEW_STALL_BUY{.dwStallRoleID = StallData->roleId(),
                                      .byIndex = slot->WireIndex(),
                                      .n64Serial = offer.n64Serial,
                                      .n16Count = count,
                                      .n32YuanBao = offer.n32YuanBao});
}

// Rows

class StallItem : public StallItemRow {
    DECLARED(StallItem);

    void OnItemSourceChanged() override {
        StallItemRow::OnItemSourceChanged();
        downButton->SetActive(Slot()->stallData.IsPlayerSelfStallData);
        buyButton->SetActive(!Slot()->stallData.IsPlayerSelfStallData);
    }
    void OnDownClicked() { StallItemDelistingView::Show(Slot(), {nullptr, &DownItem}); }
    void OnBuyClicked() { Enclosing<StallView>()->ShowBuyItem(*Slot()); }

    Ref<Node> downButton, buyButton;
};

COMPONENT(StallItem, StallItemRow) {
    FIELD(downButton, buyButton);
    HANDLER(OnDownClicked, OnBuyClicked);
}

class StallPet : public StallPetRow {
    DECLARED(StallPet);

    GameStallGrid& Slot() const { return *ItemSource().As<StallSlot>(); }
    bool IsOwn() const { return Slot().stallData.IsPlayerSelfStallData; }

    std::shared_ptr<BaseRoleSync> Record() const {
        if (Slot().IsEmpty()) return nullptr;
        if (IsOwn()) return Cache<RoleRegion>().GetRoleData(Slot().PetId());
        const auto detail = GameStallDetailDataCache::Instance().GetPetDetailData(Slot().PetId());
        return detail ? std::shared_ptr<BaseRoleSync>(detail, &detail->baseRole) : nullptr;
    }

    void OnItemSourceChanged() override {
        const auto record = Record();
        ShowPet(Slot().petTmpl, record ? record->dwTypeId : 0, Slot().petLevel, &Slot());
        downButton->SetActive(IsOwn());
        buyButton->SetActive(!IsOwn());
    }

    void OnClicked() {
        const auto record = Record();
        if (!record) return MessageBox::Show("获取宠物数据失败!");
        GameUI::Open(IsOwn() ? "RoleInfoView" : "OtherRoleView", record);
    }

    void OnDownClicked() { DownItem(Slot()); }

    void OnBuyClicked() { Enclosing<StallView>()->ShowBuyPet(Slot()); }

    Ref<Node> downButton, buyButton;
};

COMPONENT(StallPet, StallPetRow) {
    FIELD(downButton, buyButton);
    HANDLER(OnClicked, OnDownClicked, OnBuyClicked);
}

}  // namespace tyrsk
