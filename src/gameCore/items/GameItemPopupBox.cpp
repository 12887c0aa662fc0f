#include "gameCore/items/GameItemPopupBox.h"

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Events.h"
#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "engine/scene/Declare.h"
#include "engine/ui/HitTest.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/SceneTmpl.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/ui/AppGUI.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/PointerTips.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk {

namespace {

std::string TreasurePlace(const tagItem* item) {
    if (!item || item->dwTreasureMapId <= 0) return "";
    const auto* map = config::SceneTmpl::Find(item->dwTreasureMapId);
    return Format("{0}({1},{2})", map ? map->name : "", ToInt(item->fTreasurePosX), ToInt(item->fTreasurePosZ));
}

}  // namespace

COMPONENT(GameItemPopupBox, ItemTooltipBox) {}
COMPONENT(GameItemCompareBox, ItemTooltipBox) {}

void GameItemPopupBox::OnCreate() {
    ItemTooltipBox::OnCreate();
    if (auto* app = GetNode()->FindInParents<AppGUI>()) app->SetItemPopupBox(this);
}

void GameItemPopupBox::ShowText(std::string_view tittle, std::string_view desc, Vec2 sp, int32_t menuFlags,
                                const Any& context) {
    if (tittle.empty() && desc.empty()) return;
    FillWithText(tittle, desc);
    Show(sp, menuFlags, context);
}

bool GameItemPopupBox::IsPointerOverUIObject(Vec2 screenPoint) const {
    std::vector<Node*> hits;
    HitTestAll(screenPoint, hits);
    return std::ranges::any_of(hits, [this](Node* hit) { return hit->FindInParents<GameItemPopupBox>() == this; });
}

auto GameItemPopupBox::ActionOf(int32_t menuIndex) const -> std::optional<Action> {
    const auto action = static_cast<Action>(menuIndex);
    return action <= Action::SetFaBao ? std::optional(action) : std::nullopt;
}

std::string GameItemPopupBox::Introduction(const config::ItemTmpl& tmpl) const {
    try {
        return Format(tmpl.desc, TreasurePlace(itemGrid ? itemGrid->item().get() : nullptr), "");
    } catch (const FormatError&) {
        return tmpl.desc;  // the braces are plain text
    }
}

auto GameItemCompareBox::ActionOf(int32_t menuIndex) const -> std::optional<Action> {
    using enum Action;
    constexpr Action kMenu[] = {PutToWare, PutToBag, Use, Equip, Unequip, Display, Sell, Drop, Split};
    return menuIndex < std::ssize(kMenu) ? std::optional(kMenu[menuIndex]) : std::nullopt;
}

std::string GameItemCompareBox::Introduction(const config::ItemTmpl& tmpl) const {
    return tmpl.desc;
}

void HideItemTooltips() {
    const auto ui = GameUI::Instance();
    if (ui && ui->itemPopupBox) ui->itemPopupBox->Hide();
    if (ui && ui->itemCompareBox) ui->itemCompareBox->Hide();
}

ON(WindowClosed) {
    HideItemTooltips();
}

ON(TooltipWanted) {
    if (const auto app = AppGUI::Instance()) app->ItemPopupBox()->ShowText(event.title, event.text, event.screenPoint);
}

ON(TooltipDismissed) {
    const auto app = AppGUI::Instance();
    if (app && app->ItemPopupBox()) app->ItemPopupBox()->Hide();
}

}  // namespace tyrsk
