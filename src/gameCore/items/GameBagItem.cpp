#include "engine/scene/Declare.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/StallRegion.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameCore/items/GameBagView.h"
#include "gameCore/items/GameItemPopupBox.h"
#include "gameCore/items/ItemCell.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/GameViewManager.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk {

namespace {

bool IsUsableByPlayer(const config::ItemTmpl& tmpl) {
    return tmpl.canUseType == Constants::BagItemAllUseType || tmpl.canUseType == Constants::BagItemRoleUseType ||
           tmpl.canUseType == Constants::BagItemPlayerUseType;
}

int32_t MenuFor(const GameItemGrid& slot) {
    using Menu = GameItemPopupBox;
    int32_t flags = Menu::kMenuFlagDisplay | Menu::kMenuFlagDrop;
    if (slot.item()->n16Num > 1) flags |= Menu::kMenuFlagSplit;
    if (!slot.tmpl()) return flags;
    if (slot.equipSpec()) flags |= Menu::kMenuFlagEquip;
    if (!slot.equipSpec() && IsUsableByPlayer(*slot.tmpl())) flags |= Menu::kMenuFlagUse;
    if (PlayerSetting::Instance().HaveDevour(slot.tmpl()->id)) flags |= Menu::kMenuFlagDecompose;
    return flags;
}

bool WillBeRecycled(const GameItemGrid& slot) {
    const PlayerSetting& settings = PlayerSetting::Instance();
    return slot.tmpl() && settings.ExistRecycleType(slot.tmpl()->recovery) &&
           (!slot.IsExcellentEquip() || settings.enabledExcellentEquipRecycle);
}

}  // namespace

/// A cell of the bag. The bag window stores the selection, so that a change of tab keeps it.
class GameBagItem : public ItemCell {
public:
    void RefreshUI() override {
        ItemCell::RefreshUI();
        const Slot slot = Grid();
        const bool filled = slot && !slot->IsEmpty();
        if (stallLock) stallLock->SetActive(filled && Cache<StallRegion>().FindStallGrid(slot->item()->n64_serial));
        if (recycleShow) recycleShow->SetActive(filled && WillBeRecycled(*slot));
        ItemCell::ShowSelect(IsSelected());
    }

    void RefreshShowEquipPromotion(const GameItemGrid& slot) {
        if (equipPromotionShow)
            equipPromotionShow->SetActive(Cache<ItemRegion>().GetEquipPromotionPosType(slot) != Constants::EEP_None);
    }

private:
    DECLARED(GameBagItem);

    bool IsSelected() const { return Enclosing<GameBagView>()->selectItem() == Grid(); }
    void ShowSelect(bool) override { ItemCell::ShowSelect(IsSelected()); }

    void OnClicked(const Slot& slot, bool isDoubleClick) override {
        Enclosing<GameBagView>()->SetSelectItem(slot);
        if (slot->IsEmpty()) return;
        if (isDoubleClick)
            OnDoubleClick(slot);
        else
            ShowItemPopup(slot);
    }

    static void OnDoubleClick(const Slot& slot) {
        HideItemTooltips();  // the first click has opened them
        if (!GameUI::Instance()->viewManager->SendViewEvent(kBagItemDoubleClicked, slot)) slot->RequestUse();
    }

    void ShowItemPopup(const Slot& slot) {
        const auto ui = GameUI::Instance();
        ui->itemPopupBox->ShowItem(slot, nullptr, Frame(), MenuFor(*slot), slot);
        if (const Slot worn = slot->equipSpec() ? Cache<ItemRegion>().GetCompareEquip(*slot) : nullptr)
            ui->itemCompareBox->ShowItem(worn, nullptr, Frame(), 0, worn);
    }

    Ref<Node> stallLock, recycleShow, equipPromotionShow;
};

COMPONENT(GameBagItem, ItemCell) {
    OPTIONAL(stallLock, recycleShow, equipPromotionShow);
}

}  // namespace tyrsk
