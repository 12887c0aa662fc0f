#pragma once

#include "gameCore/login/sdk/ISDKImpl.h"

namespace tyrsk {

/// For a platform without the SDK of an app store. Functions that no store offers yet throw NotImplementedError.
class SDKForDefault : public ISDKImpl {
public:
    int32_t GetChannelId() override { return 1021; }
    std::string GetChannelName() override { return "1021"; }
    int32_t GetAppId() override { return 80; }
    void Pay(const std::string& productId, const std::string& goodsName, int64_t goodsPrice, const std::string& orderId,
             const std::string& userId, const std::string& attach) override;
    void RestartApp() override;

    int32_t GetAntiAddictionState() override { NotImplemented(__func__); }
    int32_t GetAntiAddictionUserAgeLimit() override { NotImplemented(__func__); }
    int32_t GetAntiAddictionRemainingTime() override { NotImplemented(__func__); }
    std::string GetAccessNational() override { NotImplemented(__func__); }
    void StartAntiAddiction(const std::string&) override { NotImplemented(__func__); }
    void OnAntiAddictionEnterGame() override { NotImplemented(__func__); }
    void OnAntiAddictionExit() override { NotImplemented(__func__); }
    bool IsSupportAdVideo() override { NotImplemented(__func__); }
    int32_t IsAdVideoLoaded(int32_t) override { NotImplemented(__func__); }
    void LoadAdVideo(int32_t, int32_t, int32_t) override { NotImplemented(__func__); }
    void ShowAdVideo(int32_t) override { NotImplemented(__func__); }
    void OnPrivacySuccess() override { NotImplemented(__func__); }
    void CheckGameUpdateApk() override { NotImplemented(__func__); }

private:
    [[noreturn]] static void NotImplemented(const char* operation);
};

}  // namespace tyrsk
