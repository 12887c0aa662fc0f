#include "gameCore/items/ItemTooltipBox.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/BoxGroup.h"
#include "engine/ui/HitTest.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerRouter.h"
#include "engine/ui/ScrollView.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameConfigs/Constants.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/SkillIds.h"
#include "gameCore/data/guild/GuildMgr.h"
#include "gameCore/items/GameItemPopupBox.h"
#include "gameCore/items/GameItemSplitView.h"
#include "gameCore/items/ItemCommands.h"
#include "gameCore/trade/market/TradingView.h"
#include "gameCore/ui/CloseKeys.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/PopupPlacement.h"
#include "gameCore/world/entity/companion/FaBaoSetView.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk {

namespace {

constexpr float kHideAfterPressSeconds = 0.15f;
constexpr int32_t kMenuBits = 32;

}  // namespace

COMPONENT(ItemTooltipBox, Component) {
    FIELD(popupPanel, itemPropScrollRect, itemName, itemPropDesc, itemOnly, minHeight, maxHeight);
    OPTIONAL(itemScore, cornerText, itemLevel, itemSprite, itemDurabilityDesc, itemSrcPlayerDesc, itemSrcJobDesc,
             itemIntroduction, itemIcon, itemCategoryShow, menuPanel, spiritRow);
    HANDLER(OnMenuClicked);
}

// Placing

ItemTooltipBox::Placement::Placement(const Box* src) : Placement(src->ScreenRect().Center()) {
    sp = PointBeside(*src, pivot);
}

ItemTooltipBox::Placement::Placement(Vec2 sp) : sp(sp), pivot(PivotTowardsMiddle(sp)) {}

void ItemTooltipBox::Show(const Placement& where, int32_t menuFlags, const Any& context) {
    CancelDelayHide();
    shownFrame = Time::FrameCount();
    SetActive(true);
    AddEscapeKey(GetNode(), [this] {
        Hide();
        HideItemTooltips();  // also closes the other box
    });
    GiveKeysTo(GetNode());
    InitMenusShow(menuFlags, context);
    PlacePopup(*popupPanel, where.sp, where.pivot);
    popupPanel->SetAnchoredPosition(popupPanel->AnchoredPosition() - Vec2(Shift() * popupPanel->Width(), 0));
    SetupPopupPanelBounds();
}

void ItemTooltipBox::SetupPopupPanelBounds() {
    Box* scrolled = itemPropScrollRect->GetBox();
    scrolled->SetHeight(Box::kFit);
    popupPanel->SetHeight(Box::kFit);
    popupPanel->LayOutNow();
    boxNeedHeight = popupPanel->Height();
    boxRealHeight = std::clamp(boxNeedHeight, minHeight, maxHeight);
    scrolled->SetHeight(std::max(0.0f, scrolled->Height() + boxRealHeight - boxNeedHeight));
    FitPopupVertically(*popupPanel, boxRealHeight);
    itemPropScrollRect->SetNormalizedPositionSilently({0, 1});
}

// Hiding

void ItemTooltipBox::Hide() {
    CancelDelayHide();
    SetActive(false);
    ClearMenusInfo();
}

bool ItemTooltipBox::IsPointerClose(Vec2 screenPoint) const {
    Node* hit = HitTest(screenPoint);
    if (!hit) return false;
    // A press on text that can scroll keeps the box open, because it may begin a scroll.
    if (hit == itemPropScrollRect->GetNode()) return boxNeedHeight <= boxRealHeight;
    return hit->FindInParents<ItemTooltipBox>() != this;
}

bool ItemTooltipBox::WasPressedElsewhere() const {
    const bool mouseDown =
        Input::GetMouseButtonDown(MouseButton::Left) || Input::GetMouseButtonDown(MouseButton::Right);
    return (mouseDown && IsPointerClose(Input::MousePosition())) ||
           std::ranges::any_of(Input::Touches(), [this](const Touch& touch) {
               return touch.phase == Touch::Phase::Began && IsPointerClose(touch.position);
           });
}

void ItemTooltipBox::OnUpdate() {
    if (menuPanel && !PointerRouter::Instance().IsNew(menuPanel->GetNode())) MenuLook().alpha = 1;

    // Presses are handled before OnUpdate, so the press that opened the box may still be reported in this frame.
    if (shownFrame != Time::FrameCount() && WasPressedElsewhere()) {
        DelayHide(kHideAfterPressSeconds);
    } else if (hideDelayTime > 0 && (hideDelayTime -= Time::Delta()) <= 0) {
        Hide();
    }
}

// The menu

void ItemTooltipBox::InitMenusShow(int32_t flag, const Any& context) {
    menuShowFlag = flag;
    menuContext = context;
    menuItem = HeldItem(context.AsOr<Slot>());
    if (!menuPanel) return;

    RefreshMenuPanel();
    menuPanel->SetActive(flag != 0);
    MenuLook().alpha = 0;
    PointerRouter::Instance().MarkNew(menuPanel->GetNode());
}

void ItemTooltipBox::RefreshMenuPanel() {
    if (!menuPanel) return;
    auto flags = static_cast<uint32_t>(menuShowFlag);
    for (Node* button : menuPanel->GetNode()->Children()) {
        button->SetActive(flags & 1);
        flags >>= 1;
    }
}

BoxGroup& ItemTooltipBox::MenuLook() const {
    return *menuPanel->GetNode()->GetOrAdd<BoxGroup>();
}

void ItemTooltipBox::ClearMenusInfo() {
    menuShowFlag = 0;
    menuContext = {};
    menuItem = {};
}

void ItemTooltipBox::OnMenuClicked(int32_t menuIndex) {
    const std::optional<Action> action = ActionOf(menuIndex & (kMenuBits - 1));
    if (const auto* book = menuContext.TryAs<GuildBook>(); book && action == Action::Learn)
        GuildMgr::LearnGuildSkill(FirstLayerOf(book->skillID));
    const Slot slot = menuItem.Find();
    Hide();
    if (action && slot) Run(*action, slot);
}

void ItemTooltipBox::Run(Action action, const Slot& slot) {
    switch (action) {
        case Action::PutToWare: return slot->RequestPutToWare();
        case Action::PutToBag: return slot->RequestPutToBag();
        case Action::Use: return slot->RequestUse();
        case Action::Equip:
            if (slot->container == Constants::EICT_Bag) slot->EquipOnRoleOrPet();
            return;
        case Action::Unequip: return slot->RequestUnequip();
        case Action::Display: return ItemCommands::LinkInChat(slot);
        case Action::Sell: return ItemCommands::Sell(slot);
        case Action::Shelf: return TradingView::Show(slot);
        case Action::Decompose: return ItemCommands::Decompose(slot);
        case Action::Gem: return GameUI::Open("EquipView", std::to_string(slot->item()->n64_serial));
        case Action::Split: return GameItemSplitView::Show(slot);
        case Action::Drop: return ItemCommands::Drop(slot);
        case Action::Learn: return;
        case Action::SetFaBao: return FaBaoSetView::Show(slot);
    }
}

}  // namespace tyrsk
