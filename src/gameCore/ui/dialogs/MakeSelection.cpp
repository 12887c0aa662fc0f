#include "gameCore/ui/dialogs/MakeSelection.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "gameCore/ui/AppGUI.h"

namespace tyrsk {

void MakeSelection::Show(std::string content, std::vector<std::string> selectionDesc, SelectionEvent selectionEvent) {
    AppGUI::Instance()->MakeSelectionView()->Show(
        {std::move(content), std::move(selectionDesc), std::move(selectionEvent)});
}

COMPONENT(MakeSelectionItem, Component) {
    FIELD(textDesc);
    HANDLER(OnClickBtnThis);
}

void MakeSelectionItem::Init(int index, std::string_view desc, Callback<int> clickEvent) {
    this->index = index;
    this->clickEvent = std::move(clickEvent);
    textDesc->SetText(desc);
}

COMPONENT(MakeSelectionView, Component) {
    FIELD(textContent, root);
    HANDLER(OnClickBtnClose);
}

void MakeSelectionView::Show(SelectionData request) {
    stacks.push_back(std::move(request));
    if (!currentData) ShowNext();
}

void MakeSelectionView::ClearAll() {
    stacks.clear();
    ShowNext();
}

void MakeSelectionView::OnClickItem(int index) {
    if (!currentData) return;
    const MakeSelection::SelectionEvent selectionEvent = currentData->selectionEvent;
    ShowNext();
    selectionEvent(index);
}

void MakeSelectionView::OnClickBtnClose() {
    ShowNext();
}

void MakeSelectionView::ShowNext() {
    currentData.reset();
    if (!stacks.empty()) {
        currentData = std::move(stacks.front());
        stacks.pop_front();
    }
    RefreshUI();
}

void MakeSelectionView::RefreshUI() {
    SetActive(currentData.has_value());
    if (!currentData) return;
    textContent->SetText(currentData->content);
    LoadItems();
    if (auto* scroll = root->FindInParents<ScrollView>()) scroll->SetNormalizedPosition({0, 1});
}

void MakeSelectionView::LoadItems() {
    while (root->ChildCount() > 1) root->Child(root->ChildCount() - 1)->Destroy();
    const Callback<int> onClick(this, [this](int index) { OnClickItem(index); });
    int index = 0;
    for (const std::string& desc : currentData->selectionDescs) {
        root->Child(0)->Clone(root.Get())->Require<MakeSelectionItem>()->Init(index++, desc, onClick);
    }
}

}  // namespace tyrsk
