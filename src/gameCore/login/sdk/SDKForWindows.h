#pragma once

#include "gameCore/login/sdk/ISDKImpl.h"

namespace tyrsk {

/// The desktop: no SDK login and no payment. Updates of the engine code are installed into the current directory.
class SDKForWindows : public ISDKImpl {
public:
    SDKForWindows();

    int32_t GetChannelId() override { return 1103; }
    std::string GetChannelName() override { return {}; }
    int32_t GetAppId() override { return 80; }
    void Pay(const std::string& productId, const std::string& goodsName, int64_t goodsPrice, const std::string& orderId,
             const std::string& userId, const std::string& attach) override;

    /// On Windows, the next two functions throw ArgumentError unless the version is digits with dots, because it
    /// becomes a part of a folder's name.
    std::optional<std::string> GetEngineCodeUpdateFilePath(const std::string& engineCodeVersion) override;
    void OnEngineCodeUpdateFinished(const std::string& engineCodeVersion) override;
    void RestartApp() override;

    /// Finishes an interrupted installation, and then restarts the program. Returns false if no installation was
    /// interrupted, or if it cannot be finished yet. Throws IOError if the new program cannot start. Also removes
    /// unfinished downloads.
    static bool FinishInstallation();

private:
    static std::optional<std::string> TryGetExeFileName();
    /// Installs the update in `folder`. Returns false if nothing has changed, because only remains of the update are
    /// there, and are in use.
    bool Install(const std::string& folder);
    static void UpdateFile(const std::string& sourceFileName, const std::string& destFileName);

    std::optional<std::string> exeFileName;
};

}  // namespace tyrsk
