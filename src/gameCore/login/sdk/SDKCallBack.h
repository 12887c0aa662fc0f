#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Where the device side of the platform SDK answers: it calls the declared handlers of the node "SDKCallBack" by name,
/// on the main thread. Whoever sets a callback last has it; an answer without one is dropped.
class SDKCallBack : public Component {
public:
    /// Made on first use, and kept across scenes.
    static SDKCallBack& Instance();

    /// Splits "userid:ID,token:TOKEN", whose values are letters, digits and underscores. Any other text gives false and
    /// empties both.
    static bool ParseLoginInfo(std::string_view loginInfo, std::string& userId, std::string& token);

    void OnSDKLoginSuccess(const std::string& loginInfo) { loginSuccessCallback(loginInfo); }
    void OnSDKLoginFailed(const std::string& error) { loginFailedCallback(error); }
    void OnSDKLogout(const std::string& error);
    void OnSDKAntiAddictionCallback(int32_t code, const std::string& errorMsg) {
        antiAddictionCallback(code, errorMsg);
    }
    void OnPasteboardCB(const std::string& content) { OnPasteboardCallback(content); }

    // The device side calls these too, and must find them.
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
