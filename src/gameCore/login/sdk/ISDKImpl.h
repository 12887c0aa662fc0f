#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "gameBase/Prelude.h"

namespace tyrsk {

/// The functions of the distribution channel's SDK that the client calls on the main thread. Their results arrive
/// through SDKCallBack. An operation that an implementation does not override does nothing.
class ISDKImpl {
public:
    virtual ~ISDKImpl() = default;

    virtual int32_t GetChannelId() = 0;
    virtual std::string GetChannelName() = 0;
    virtual int32_t GetAppId() = 0;
    /// The device's unique identifier.
    virtual std::string GetUDID();
    /// Whether the player logs in through the SDK and not through the account panels.
    virtual bool IsUseSDKLogin() { return false; }
    virtual void OnGameUpdateFinished() {}
    virtual void DoLogin() {}
    virtual void DoLogout() {}
    virtual void Pay(const std::string& productId, const std::string& goodsName, int64_t goodsPrice,
                     const std::string& orderId, const std::string& userId, const std::string& attach) = 0;

    virtual void ReportBI(const std::string& name, const std::string& jsonData) {}
    virtual void ReportCreateRole(int64_t roleCreateTime, int32_t roleId, int32_t roleLevel,
                                  const std::string& roleName, int32_t serverId, const std::string& serverName) {}
    virtual void ReportEnterGame(int64_t roleCreateTime, int32_t roleId, int32_t roleLevel, const std::string& roleName,
                                 int32_t serverId, const std::string& serverName) {}
    virtual void ReportRoleLevelUp(int32_t roleLevel) {}
    virtual void ShowCustomerService(bool bShow) {}

    /// Returns a path for the update of the engine code. The last part of the path is the name of the package to
    /// download, and the parent folder is the place for the unpacked files. Returns nothing when this build cannot
    /// update its engine code.
    virtual std::optional<std::string> GetEngineCodeUpdateFilePath(const std::string& engineCodeVersion) {
        return std::nullopt;
    }
    /// The name of a file in the folder of an unpacked package. It says that the package is complete, and need not be
    /// downloaded again.
    static constexpr char kCompleteFile[] = "update.complete";
    /// Installs the unpacked package, which must have passed its signature check. Throws FileInUseError while another
    /// program uses a file. A later call, or the next start of the client, then continues.
    virtual void OnEngineCodeUpdateFinished(const std::string& engineCodeVersion) {}
    /// Ends the application, and starts it again where that is possible. Throws IOError if it cannot start again.
    virtual void RestartApp() = 0;

    // No channel offers the following functions yet. They return the values for an adult without limits, and no
    // advertisements.

    virtual int32_t GetAntiAddictionState() { return 1; }
    virtual int32_t GetAntiAddictionUserAgeLimit() { return 18; }
    virtual int32_t GetAntiAddictionRemainingTime() { return -1; }
    virtual std::string GetAccessNational() { return "zh_CN"; }
    virtual void StartAntiAddiction(const std::string& userid) {}
    virtual void OnAntiAddictionEnterGame() {}
    virtual void OnAntiAddictionExit() {}
    virtual bool IsSupportAdVideo() { return false; }
    virtual int32_t IsAdVideoLoaded(int32_t videoPos) { return 0; }
    virtual void LoadAdVideo(int32_t videoPos, int32_t isExpress, int32_t callbackParam) {}
    virtual void ShowAdVideo(int32_t callbackParam) {}
    virtual void OnPrivacySuccess() {}
    virtual void CheckGameUpdateApk() {}
};

}  // namespace tyrsk
