#include "gameCore/settings/AppConsole.h"

#include <algorithm>

#include "Zevrin.CoreModule/Logger.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/GAMECFG.h"
#include "gameCore/social/chat/ChatSimpleView.h"
#include "gameCore/ui/AppGUI.h"
#include "gameCore/ui/FadeLoadingView.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/LoadByName.h"
#include "gameCore/world/scene/SceneLoader.h"
#include "gameProtocal/tyrsk/Settings.h"

namespace tyrsk {
namespace {

constexpr std::string_view kWideSpace = "　";

std::string_view SkipSpace(std::string_view text) {
    while (true) {
        text.remove_prefix(std::min(text.find_first_not_of(" \t\n\v\f\r"), text.size()));
        if (!text.starts_with(kWideSpace)) return text;
        text.remove_prefix(kWideSpace.size());
    }
}

/// Splits a text that consists of a word, white space and the rest of a single line. Returns false for any other text.
bool SplitWord(std::string_view text, std::string& word, std::string& rest) {
    const size_t length = std::ranges::find_if_not(text, IsWordCharacter) - text.begin();
    std::string_view tail = SkipSpace(text.substr(length));
    if (length == 0 || length + tail.size() == text.size()) return false;
    if (tail.ends_with('\n')) tail.remove_suffix(1);
    if (tail.find('\n') != std::string_view::npos) return false;
    word = text.substr(0, length);
    rest = tail;
    return true;
}

bool CheckPlainName(std::string_view name) {
    const bool plain = IsPlainWord(name);
    if (!plain) Logger::Warn("The console takes only plain names: \"{0}\"", name);
    return plain;
}

void LoadScene(const std::string& name) {
    if (!CheckPlainName(name)) return;
    AppGUI::Instance()->FadeLoadingView()->StartLoadingTask(std::make_shared<ArchiveSceneLoader>(name));
}

void OpenUi(const std::string& nameAndParam) {
    if (nameAndParam.empty() || !CheckPlainName(nameAndParam.substr(0, nameAndParam.find(':')))) return;
    GameUI::Open(nameAndParam);
}

}  // namespace

bool AppConsole::TryParseCommand(std::string_view cmdStr, std::string& cmdType, std::string& cmdArgs) {
    cmdType.clear();
    cmdArgs.clear();
    return cmdStr.starts_with('/') && SplitWord(cmdStr.substr(1), cmdType, cmdArgs);
}

bool AppConsole::SendCommand(std::string_view cmd) {
    std::string type;
    std::string args;
    if (!TryParseCommand(cmd, type, args)) return false;
    if (type == "loadscene") {
        LoadScene(args);
    } else if (type == "openui") {
        OpenUi(args);
    } else if (type == "gm") {
        if (!args.empty()) NetManager::Send(NET_SIC_gm_command{.szCommand = args});
    } else if (type == "setcfg") {
        OnSetcfgCommand(args);
    } else {
        return false;
    }
    return true;
}

void AppConsole::OnSetcfgCommand(std::string_view cmdArgs) {
    std::string field;
    std::string value;
    if (!SplitWord(cmdArgs, field, value)) {
        ShowMessageInChatView("设置参数格式错误!");
    } else if (const auto error = GAMECFG::Instance().Set(field, value)) {
        ShowMessageInChatView("设置失败:" + *error);
    } else {
        ShowMessageInChatView("参数设置成功!");
    }
}

void AppConsole::ShowMessageInChatView(const std::string& str) {
    ChatSimpleView::Post(str, Constants::ESCC_System);
}

}  // namespace tyrsk
