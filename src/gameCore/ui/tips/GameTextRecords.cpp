#include "gameCore/ui/tips/GameTextRecords.h"

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Box.h"
#include "engine/ui/Label.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/GameViewManager.h"

namespace tyrsk {

ON(RecordNotice) {
    if (const auto ui = GameUI::Instance(); ui && ui->textRecords) ui->textRecords->Show(event.text, event.collapse);
}

COMPONENT(GameTextRecord, Component) {
    FIELD(textContent);
    OPTIONAL(textCollapse);
}

bool GameTextRecord::IsShowing() const {
    return !textContent->Text().empty();
}

void GameTextRecord::SetContent(std::string_view info) {
    textContent->SetText(info);
    collapseTimes = 0;
    if (SupportCollapse()) textCollapse->SetText("");
    SetActive(IsShowing());
}

bool GameTextRecord::TryCollapse(std::string_view info) {
    if (!SupportCollapse() || textContent->Text() != info) return false;
    ++collapseTimes;
    textCollapse->SetText(Format("x{0}", collapseTimes + 1));
    return true;
}

COMPONENT(GameTextRecords, Component) {
    FIELD(showRecordTime, maxRecordsCount);
}

void GameTextRecords::OnCreate() {
    Node* log = GetNode();
    placeInHud = log->Parent();
    while (log->ChildCount() < maxRecordsCount) log->Child(0)->Clone(log);
    for (Node* line : log->Children()) {
        tcQue.push_back(line->Require<GameTextRecord>());
        tcQue.back()->SetContent("");
    }
}

void GameTextRecords::Show(std::string_view info, bool collapse) {
    if (info.empty()) return;
    removeFirstWait = showRecordTime;
    SetActive(true);
    if (collapse && showingCount > 0 && tcQue[showingCount - 1]->TryCollapse(info)) return;
    if (showingCount == tcQue.size()) ClearOldest();
    tcQue[showingCount++]->SetContent(info);
}

void GameTextRecords::ChooseParent() {
    const auto ui = GameUI::Instance();
    Node* place = ui->viewManager->IsHasOpenedView() ? ui->notices->GetNode() : placeInHud.Get();
    if (GetNode()->Parent() == place) return;
    GetNode()->SetParent(place);
    Box::Of(GetNode())->SetAnchoredPosition({});
}

void GameTextRecords::UpdateByGameUI(float dt) {
    if (showingCount == 0) return;
    ChooseParent();
    removeFirstWait -= dt;
    if (removeFirstWait > 0) return;
    removeFirstWait = showRecordTime;
    ClearOldest();
    SetActive(showingCount > 0);
}

void GameTextRecords::ClearOldest() {
    const Ref<GameTextRecord> line = tcQue.front();
    tcQue.pop_front();
    tcQue.push_back(line);
    --showingCount;
    line->SetContent("");
    line->GetNode()->SetAsLastSibling();
}

}  // namespace tyrsk
