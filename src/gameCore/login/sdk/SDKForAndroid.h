#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/system/Device.h"
#include "gameCore/login/sdk/ISDKImpl.h"

namespace tyrsk {

/// Forwards each operation to the host activity. If a call fails, logs the error and returns the default result.
class SDKForAndroid : public ISDKImpl {
public:
    /// Throws when the application has no host activity.
    SDKForAndroid();

    int32_t GetChannelId() override;
    std::string GetChannelName() override;
    int32_t GetAppId() override;
    bool IsUseSDKLogin() override;
    void OnGameUpdateFinished() override;
    void DoLogin() override;
    void DoLogout() override;
    void Pay(const std::string& productId, const std::string& goodsName, int64_t goodsPrice, const std::string& orderId,
             const std::string& userId, const std::string& attach) override;
    void ReportBI(const std::string& name, const std::string& jsonData) override;
    void ReportCreateRole(int64_t roleCreateTime, int32_t roleId, int32_t roleLevel, const std::string& roleName,
                          int32_t serverId, const std::string& serverName) override;
    void ReportEnterGame(int64_t roleCreateTime, int32_t roleId, int32_t roleLevel, const std::string& roleName,
                         int32_t serverId, const std::string& serverName) override;
    void ReportRoleLevelUp(int32_t roleLevel) override;
    void ShowCustomerService(bool bShow) override;
    std::optional<std::string> GetEngineCodeUpdateFilePath(const std::string& engineCodeVersion) override;
    void RestartApp() override;

private:
    HostValue SDKCall(std::string_view method, const std::vector<HostValue>& arguments = {});
    /// Calls a method of the host. Returns nothing when the host fails, or when its result is not a T.
    template <class T>
    std::optional<T> Ask(std::string_view method);

    std::shared_ptr<HostActivity> jo;
    // Stored results, so that the host is not called each time
    int32_t channelId = 0;
    std::optional<std::string> channelName;
    std::optional<int32_t> isUseSDKLogin;
    std::optional<std::string> engineCodeUpdateSavePath;
};

}  // namespace tyrsk
