#include "gameCore/ui/GameConfirmBoxManager.h"

#include <algorithm>
#include <utility>

#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "gameCore/ui/GameConfirmBox.h"
#include "gameCore/ui/LoadByName.h"

namespace tyrsk {
namespace {

bool IsOpen(const Ref<GameConfirmBox>& box) {
    return box && box->GetNode()->IsActive();
}

void SetUpAndOpen(GameConfirmBox* box, const GameConfirmBoxManager::BeforeOpend& beforeOpend) {
    if (!beforeOpend || beforeOpend(box)) box->Open();
}

}  // namespace

COMPONENT(GameConfirmBoxManager, TouchIntercept) {}

void GameConfirmBoxManager::OnCreate() {
    TouchIntercept::OnCreate();
    RefreshBoxList();
}

void GameConfirmBoxManager::RefreshBoxList() {
    boxList.clear();
    for (Node* child : GetNode()->Children()) {
        if (GameConfirmBox* box = child->Get<GameConfirmBox>()) boxList.emplace_back(box);
    }
}

GameConfirmBox* GameConfirmBoxManager::GetConfirmBox(std::string_view cbName) const {
    for (const auto& box : boxList) {
        if (box && EqualsIgnoreCase(box->GetNode()->Name(), cbName)) return box.Get();
    }
    return nullptr;
}

void GameConfirmBoxManager::OpenConfirmBox(const std::string& confirmBoxName, BeforeOpend confirmBoxBeforeOpend) {
    if (GameConfirmBox* box = GetConfirmBox(confirmBoxName)) return SetUpAndOpen(box, confirmBoxBeforeOpend);
    LoadLayoutByName(confirmBoxName, this,
                     [this, beforeOpend = std::move(confirmBoxBeforeOpend)](const LayoutTemplate& layout) {
                         OnBoxLoaded(layout, beforeOpend);
                     });
}

void GameConfirmBoxManager::OnBoxLoaded(const LayoutTemplate& layout, const BeforeOpend& confirmBoxBeforeOpend) {
    if (GetConfirmBox(layout.Name())) return;
    GameConfirmBox* box = InstantiateRootOf<GameConfirmBox>(layout, GetNode(), "GameConfirmBox");
    if (!box) return;
    box->SetActive(false);  // otherwise a box whose set-up returns false would appear together with the next box
    RefreshBoxList();
    box->GetNode()->Wake();
    SetUpAndOpen(box, confirmBoxBeforeOpend);
}

void GameConfirmBoxManager::CloseAll() {
    for (const auto& box : std::vector(boxList)) {
        if (box) box->Close();
    }
}

void GameConfirmBoxManager::TryDeactive() {
    if (!IsAnyBoxOpen()) SetActive(false);
}

bool GameConfirmBoxManager::IsAnyBoxOpen() const {
    return std::ranges::any_of(boxList, IsOpen);
}

void GameConfirmBoxManager::OnPointerClick(const PointerEvent& event) {
    // Every click that no control handles arrives here. The click is beside the boxes if it hits this node, or the dark
    // layer that dims the map: the node "scrim", which belongs to the layout of a box.
    const bool outside = event.hit && (event.hit == GetNode() || event.hit->Name() == "scrim");
    if (!outside) return;
    const auto closable =
        std::ranges::find_if(boxList, [](const auto& box) { return IsOpen(box) && box->closeOnClickOutArea; });
    if (closable != boxList.end()) (*closable)->Close();
}

}  // namespace tyrsk
