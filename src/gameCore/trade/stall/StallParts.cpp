#include "gameCore/trade/stall/StallParts.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameConfigs/tables/HeroQualification.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameConfigs/tables/RoleLevelUp.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/stall/GameStallDetailDataCache.h"
#include "gameCore/items/GameItemPopupBox.h"
#include "gameCore/trade/Goods.h"
#include "gameCore/ui/GameUI.h"

namespace tyrsk {

ON(NewEntry) {
    Runtime::Current().Remove<GameStallDetailDataCache>();
}

std::vector<StallSlot> SlotsOnOffer(const std::shared_ptr<GameStallData>& stall, GameStallGrid::GridType row) {
    std::vector<StallSlot> slots;
    if (!stall) return slots;
    for (GameStallGrid& slot : row == GameStallGrid::GridType::item ? stall->itemGrids : stall->petGrids) {
        if ((slot.tmpl || slot.petTmpl) && slot.itemNum != 0) slots.emplace_back(stall, &slot);
    }
    return slots;
}

tagNewStallData StallRecordOf(const GameStallGrid& slot) {
    return {.byIndex = slot.WireIndex(),
            .dwItemID = slot.tmpl ? slot.tmpl->id : slot.petTmpl->id,
            .n64Serial = slot.itemOrPetId,
            .n16Count = static_cast<int16_t>(slot.itemNum),
            .n32YuanBao = slot.price,
            .nCurrencyType = static_cast<uint8_t>(slot.priceType)};
}

COMPONENT(StallItemRow, ScrollItemsViewItem) {
    FIELD(textNum, itemName, itemIcon, priceType, price, itemNum);
    HANDLER(OnClicked);
}

void StallItemRow::OnItemSourceChanged() {
    const StallSlot slot = Slot();
    textNum->SetText(std::to_string(ItemIndex() + 1));
    ShowGoods(*itemName, *itemIcon, slot->tmpl, slot->quality, slot->itemStrengthenLevel);
    priceType->SetState(slot->priceType);
    price->SetText(std::to_string(slot->price));
    itemNum->SetText(std::to_string(slot->itemNum));
}

void StallItemRow::OnClicked() {
    const auto detail = GameStallDetailDataCache::Instance().GetItemDetailData(Slot()->itemOrPetId);
    if (!detail) return routes::TipKey("E_Client_202");
    GameUI::Instance()->itemPopupBox->ShowItem(detail, nullptr, Box::Of(GetNode()));
}

COMPONENT(StallPetRow, ScrollItemsViewItem) {
    FIELD(petName, petIcon, petLevel, qualityState, priceType, price);
}

void StallPetRow::ShowPet(const config::MonsterTmpl* tmpl, int32_t kind, int32_t level, const GameStallGrid* offer) {
    const auto* hero = config::HeroQualification::Find(kind);
    const auto* rank = config::RoleLevelUp::Find(level);
    petName->SetText(tmpl ? tmpl->name : "");
    petIcon->SetIconId(tmpl ? tmpl->icon : IconImage::kDefaultIcon);
    petLevel->SetText(rank ? rank->monsterLvDes : "");
    qualityState->SetState(hero ? hero->quality : 0);
    priceType->GetNode()->Parent()->SetActive(offer != nullptr);
    if (!offer) return;
    priceType->SetState(offer->priceType);
    price->SetText(std::to_string(offer->price));
}

}  // namespace tyrsk
