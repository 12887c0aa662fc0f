#pragma once

#include "gameCore/login/sdk/ISDKImpl.h"

namespace tyrsk {

/// The desktop: no SDK login, no payment, and engine code that is installed over the current directory.
class SDKForWindows : public ISDKImpl {
public:
    SDKForWindows();

    int32_t GetChannelId() override { return 1103; }
    std::string GetChannelName() override { return {}; }
    int32_t GetAppId() override { return 80; }
    void Pay(const std::string& productId, const std::string& goodsName, int64_t goodsPrice, const std::string& orderId,
             const std::string& userId, const std::string& attach) override;

    /// These two throw ArgumentError for a version that is not dotted digits, since it becomes a folder's name.
    std::optional<std::string> GetEngineCodeUpdateFilePath(const std::string& engineCodeVersion) override;
    void OnEngineCodeUpdateFinished(const std::string& engineCodeVersion) override;
    void RestartApp() override;

    /// Goes on with an installation that was broken off, and then starts the program again. False when there is none.
    static bool FinishInstallation();

private:
    static std::optional<std::string> TryGetExeFileName();
    void Install();
    /// A file that is replaced stays as "NAME.old". At no moment is there neither the old one nor the new.
    static void UpdateFile(const std::string& sourceFileName, const std::string& destFileName);

    std::optional<std::string> exeFileName;
};

}  // namespace tyrsk
