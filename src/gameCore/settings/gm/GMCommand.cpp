/*
 * Runs the game masters' panel, from choosing a tab to sending a command line. `type` and
 * `lastInput` decide what RefreshPanel lists, so handlers set them before they refresh. Row
 * actions go through the Combine methods, which format a line for SendCommand. That method shows
 * the line in the panel and passes it to AppConsole. The search button filters the list or runs
 * the text, depending on `btnSearchState`.
 */
#include "gameCore/settings/gm/GMCommand.h"

#include <algorithm>

#include "Zevrin.CoreModule/Format.h"
#include "engine/input/Input.h"
#include "engine/scene/Declare.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "gameBase/UIKit/ScrollItemsView.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/GAMECFG.h"
#include "gameCore/data/ActorAttrType.h"
#include "gameCore/login/LoginDataCache.h"
#include "gameCore/settings/AppConsole.h"
#include "gameCore/ui/tips/Tip.h"

namespace tyrsk {

COMPONENT(GMCommand, Component) {
    FIELD(operateTypeToggleGroup, inputField, btnSearch, targetName, commandName);
    FIELD(itempanel, statepanel, morepanel, itemGridView, stateGridView, moreCmdGridView);
    HANDLER(OnEndEdit, OnSelectIndexChanged, OnButtonSerachClick, OnButtonClearClick, OnButtonCopyClick);
}

bool GMCommand::IsGameMaster() {
    const LoginResponse* account = LoginDataCache::Instance().GetLoginedData();
    // Without a logged-in account, the answer is no.
    return account && std::ranges::count(GAMECFG::Instance().GMAccountList, account->userId) != 0;
}

void GMCommand::OnCreate() {
    int32_t index = 0;
    for (Toggle* toggle : operateTypeToggleGroup->Toggles()) {
        // The toggles must stand in the order of GMCommandType, because the position becomes the
        // tab. The third toggle has index 2 and opens State. Each listener captures its own copy
        // of the tab.
        toggle->onChange.Add(this, [this, tab = GMCommandType(index++)](bool isOn) {
            // A toggle that is switched off also reports a change, which must not select its tab.
            if (isOn) OnOperateTypeChanged(tab);
        });
    }
}

// The account is checked each time the panel is enabled, because Show(true) itself does not check
// it.
void GMCommand::OnEnable() {
    if (IsGameMaster()) {
        RefreshPanel();
    } else {
        Show(false);
    }
}

// State and Teleport share one list and More has its own. Item, Monster, Buff and Skill share the
// third.
ScrollItemsView* GMCommand::CurrentList() const {
    if (type == GMCommandType::More) return moreCmdGridView.Get();
    return (type == GMCommandType::State || type == GMCommandType::Teleport ? stateGridView : itemGridView).Get();
}

void GMCommand::RefreshPanel() {
    ScrollItemsView* list = CurrentList();
    itempanel->SetActive(list == itemGridView.Get());
    statepanel->SetActive(list == stateGridView.Get());
    morepanel->SetActive(list == moreCmdGridView.Get());
    list->SetItems(GMCommandEntry::List(type, lastInput));
    list->SetSelectedIndex(0);
}

void GMCommand::OnEndEdit(const std::string& value) {
    // Ending an edit without a change keeps the list and its selection as they are.
    if (value == lastInput) return;
    lastInput = value;
    RefreshPanel();
}

void GMCommand::OnOperateTypeChanged(GMCommandType tab) {
    type = tab;
    targetName->SetText("");
    commandName->SetText("");
    // Empties the search and refills the list, so `type` must already be the new tab.
    OnButtonClearClick();
    CurrentList()->SetScrollPosition({0, 1});
}

void GMCommand::OnSelectIndexChanged() {
    const auto* entry = CurrentList()->SelectedItem<GMCommandEntry>();
    // With nothing selected, as in an empty list, the name is cleared.
    targetName->SetText(entry ? entry->ItemName : "");
}

void GMCommand::OnButtonSerachClick() {
    // Taken straight from the field, so the click does not depend on OnEndEdit having run.
    lastInput = inputField->Text();
    if (btnSearchState == SearchState::Run) {
        AppConsole::Instance().SendCommand(lastInput);
    } else {
        RefreshPanel();
    }
    UpdateSearchButtonContent();
}

void GMCommand::OnButtonClearClick() {
    SetSearchContent("");
    RefreshPanel();
}

void GMCommand::OnButtonCopyClick() {
    Input::SetClipboard(commandName->Text());
}

// The field is set silently, so `lastInput` and the button are updated by hand. The list is not
// refreshed, so copying a command leaves its row in view.
void GMCommand::SetSearchContent(const std::string& content) {
    inputField->SetTextSilently(content);
    lastInput = content;
    UpdateSearchButtonContent();
}

void GMCommand::UpdateSearchButtonContent() {
    // The space is part of the test, so "/gm" alone still counts as a search.
    const bool run = lastInput.starts_with("/gm ");
    btnSearchState = run ? SearchState::Run : SearchState::Search;
    btnSearch->SetText(run ? "运行" : "搜索");
}

void GMCommand::SendCommand(const std::string& str) {
    commandName->SetText(str);
    // The console also accepts lines that it cannot send, so this checks the connection.
    if (AppConsole::Instance().SendCommand(str) && NetManager::IsConnected()) Tip::Show("发送成功!");
}

void GMCommand::CombineItemCMD(int32_t id, int32_t count) {
    SendCommand(Format("/gm item {0} {1}", id, count));
}

void GMCommand::CombineMonsterCMD(std::string_view operate, int32_t id) {
    SendCommand(Format("/gm {0} {1}", operate, id));
}

void GMCommand::CombineBuffCMD(int32_t id) {
    SendCommand(Format("/gm addbuff {0}", id));
}

// Speed and experience have commands of their own, and other attributes go through "att" with
// their id. `num` enters the line as it was typed.
void GMCommand::CombineStateCMD(int32_t id, const std::string& num) {
    switch (ActorAttrType(id)) {
        case ActorAttrType::Speed_XZ: return SendCommand(Format("/gm speed {0}", num));
        case ActorAttrType::Exp: return SendCommand(Format("/gm fill {0}", num));
        default: return SendCommand(Format("/gm att {0} {1}", id, num));
    }
}

// `coor` holds both coordinates in one string, so scene 3 with "10 20" gives "/gm goto 3 10 20".
// It may be empty, and then the line names just the scene.
void GMCommand::CombineTelportCMD(int32_t scene, const std::string& coor) {
    SendCommand(Format("/gm goto {0} {1}", scene, coor));
}

void GMCommand::CombineSkillCMD(int32_t id) {
    SendCommand(Format("/gm addskill {0}", id));
}

}  // namespace tyrsk
