#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Receives the results of the platform SDK. The device's code calls the declared handlers of the node "SDKCallBack" by
/// name, on the main thread. Setting a callback replaces the earlier one. A result without a callback is ignored.
class SDKCallBack : public Component {
public:
    /// Created on first use, and kept when the scene changes.
    static SDKCallBack& Instance();

    /// Splits "userid:ID,token:TOKEN", whose values are letters, digits and underscores. For any other text, returns
    /// false and empties `userId` and `token`.
    static bool ParseLoginInfo(std::string_view loginInfo, std::string& userId, std::string& token);

    void OnSDKLoginSuccess(const std::string& loginInfo) { loginSuccessCallback(loginInfo); }
    void OnSDKLoginFailed(const std::string& error) { loginFailedCallback(error); }
    void OnSDKLogout(const std::string& error);
    void OnSDKAntiAddictionCallback(int32_t code, const std::string& errorMsg) {
        antiAddictionCallback(code, errorMsg);
    }
    void OnPasteboardCB(const std::string& content) { OnPasteboardCallback(content); }

    // The device's code also calls these handlers, so they must exist.
    void Initialize() {}
    void OnSDKSwitchAccountSuccess(const std::string& loginInfo) {}
    void OnPaySuccess(const std::string& payInfo) {}
    void OnPayFailed(const std::string& payInfo) {}
    void OnPayCancel(const std::string& payInfo) {}

    Callback<const std::string&> loginSuccessCallback;
    Callback<const std::string&> loginFailedCallback;
    Callback<const std::string&> logoutCallback;
    Callback<const std::string&> OnPasteboardCallback;
    Callback<int32_t, const std::string&> antiAddictionCallback;

private:
    void OnCreate() override;
};

}  // namespace tyrsk
