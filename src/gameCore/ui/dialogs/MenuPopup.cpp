#include "gameCore/ui/dialogs/MenuPopup.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Button.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "gameCore/ui/CloseKeys.h"
#include "gameCore/ui/PopupPlacement.h"

namespace tyrsk {
namespace {

constexpr int kMostEntriesInOneColumn = 5;

}  // namespace

COMPONENT(MenuPopup, TouchIntercept) {
    FIELD(popupPanel);
}

void MenuPopup::Show(std::vector<std::string> menus, MenuCallback menuCallback, Any context, Vec2 screenPoint) {
    Show(std::move(menus), std::move(menuCallback), std::move(context), screenPoint, PivotTowardsMiddle(screenPoint));
}

void MenuPopup::Show(std::vector<std::string> menus, MenuCallback menuCallback, Any context, const Box* src) {
    const Rect area = src->ScreenRect();
    const Vec2 pivot = PivotTowardsMiddle(area.Center());
    Show(std::move(menus), std::move(menuCallback), std::move(context), area.Max() - pivot * area.Size(), pivot);
}

void MenuPopup::Show(std::vector<std::string> menus, MenuCallback menuCallback, Any context, Vec2 sp, Vec2 pivot) {
    menusName = std::move(menus);
    this->menuCallback = std::move(menuCallback);
    menuContext = std::move(context);
    SetActive(true);
    RefreshEntries();
    PlacePopup(*popupPanel, sp, pivot);
    AddCloseKeys(GetNode(), [this] { Hide(); });
    GiveKeysTo(GetNode());
}

void MenuPopup::Hide() {
    SetActive(false);
    menusName.clear();
    menuCallback = {};
    menuContext = {};
}

void MenuPopup::OnPointerClick(const PointerEvent& eventData) {
    if (!popupPanel->ContainsScreenPoint(eventData.position)) Hide();
}

void MenuPopup::RefreshEntries() {
    Node* panel = popupPanel->GetNode();
    const int count = int(menusName.size());
    panel->Require<Grid>()->SetColumns(count > kMostEntriesInOneColumn ? 2 : 1);
    while (panel->ChildCount() < count) panel->Child(0)->Clone(panel);

    for (int i = 0; i < panel->ChildCount(); ++i) {
        Node* entry = panel->Child(i);
        entry->SetActive(i < count);
        if (i >= count) continue;
        entry->FindInChildren<Label>()->SetText(menusName[i]);
        Event<>& onClick = entry->Require<Button>()->onClick;
        onClick.Clear();
        onClick.Add(this, [this, i] { OnMenuClicked(i); });
    }
}

void MenuPopup::OnMenuClicked(int index) {
    const std::string text = menusName.at(index);
    const MenuCallback callback = menuCallback;
    const Any context = menuContext;
    Hide();
    callback(index, text, context);
}

}  // namespace tyrsk
