#include "gameCore/login/sdk/SDKCallBack.h"

#include <algorithm>
#include <cctype>

#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "gameBase/tools/SceneInstance.h"
#include "gameCore/login/LoginDataCache.h"

namespace tyrsk {

COMPONENT(SDKCallBack, Component) {
    HANDLER(OnSDKLoginSuccess, OnSDKLoginFailed, OnSDKLogout, OnSDKAntiAddictionCallback, OnPasteboardCB);
    HANDLER(Initialize, OnSDKSwitchAccountSuccess, OnPaySuccess, OnPayFailed, OnPayCancel);
}

namespace {

/// Returns the word that follows `label`. Returns "" when `text` does not start with `label`, or when other characters
/// follow.
std::string_view WordAfter(std::string_view label, std::string_view text) {
    if (!EqualsIgnoreCase(text.substr(0, label.size()), label)) return {};
    text.remove_prefix(label.size());
    return std::ranges::all_of(text, [](unsigned char c) { return std::isalnum(c) || c == '_'; }) ? text : "";
}

}  // namespace

SDKCallBack& SDKCallBack::Instance() {
    if (!SceneInstance<SDKCallBack>::Get()) Node::Create("SDKCallBack")->Add<SDKCallBack>();
    return *SceneInstance<SDKCallBack>::Get();
}

void SDKCallBack::OnCreate() {
    if (SceneInstance<SDKCallBack>::Get()) {
        Logger::Error("SDKCallBack is Singleton!");
        GetNode()->Destroy();
        return;
    }
    SceneInstance<SDKCallBack>::Set(this);
    GetNode()->KeepAcrossScenes();
}

void SDKCallBack::OnSDKLogout(const std::string& error) {
    LoginDataCache::Instance().ClearLoginedData();  // even in the game, because the ticket is no longer valid
    logoutCallback(error);
}

bool SDKCallBack::ParseLoginInfo(std::string_view loginInfo, std::string& userId, std::string& token) {
    const size_t comma = std::min(loginInfo.find(','), loginInfo.size());
    const std::string_view foundId = WordAfter("userid:", loginInfo.substr(0, comma));
    const std::string_view foundToken = WordAfter(",token:", loginInfo.substr(comma));
    const bool matches = !foundId.empty() && !foundToken.empty();
    userId = matches ? foundId : "";
    token = matches ? foundToken : "";
    return matches;
}

}  // namespace tyrsk
