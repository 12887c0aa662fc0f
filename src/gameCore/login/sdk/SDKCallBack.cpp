#include "gameCore/login/sdk/SDKCallBack.h"

#include <algorithm>
#include <cctype>

#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"

namespace tyrsk {

COMPONENT(SDKCallBack, Component) {
    HANDLER(OnSDKLoginSuccess, OnSDKLoginFailed, OnSDKLogout, OnSDKAntiAddictionCallback, OnPasteboardCB);
    HANDLER(Initialize, OnSDKSwitchAccountSuccess, OnPaySuccess, OnPayFailed, OnPayCancel);
}

namespace {

struct CallBackHolder : Singleton<CallBackHolder> {
    Ref<SDKCallBack> instance;
};

/// The word after `label`; empty when the text is anything else.
std::string_view WordAfter(std::string_view label, std::string_view text) {
    if (!EqualsIgnoreCase(text.substr(0, label.size()), label)) return {};
    text.remove_prefix(label.size());
    return std::ranges::all_of(text, [](unsigned char c) { return std::isalnum(c) || c == '_'; }) ? text : "";
}

}  // namespace

SDKCallBack& SDKCallBack::Instance() {
    const Ref<SDKCallBack>& instance = CallBackHolder::Instance().instance;
    if (!instance) Node::Create("SDKCallBack")->Add<SDKCallBack>();
    return *instance;
}

void SDKCallBack::OnCreate() {
    Ref<SDKCallBack>& instance = CallBackHolder::Instance().instance;
    if (instance) {
        Logger::Error("SDKCallBack is Singleton!");
        GetNode()->Destroy();
        return;
    }
    instance = this;
    GetNode()->KeepAcrossScenes();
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
