#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "gameCore/ui/LoadingView.h"

namespace engine {
class Label;
}

namespace tyrsk {

class ABUpdater;
class EngineCodeFileUpdater;
class MessageBoxView;

/// The loading task of the first scene. It prepares everything for the login scene: the server list, the configuration
/// packs, the archives and the global services. After a failure it shows a message, whose button quits.
///
/// The stages for the configuration and the initialisation each have a counter, which is also the shown progress. The
/// counter rises by one in each frame. Some of its values start a step. Other values wait until that step raises the
/// counter.
class GameUpdater : public Component, public LoadingView::LoadingTask {
public:
    enum class Status : uint8_t { unknow, checkNetwork, updateConfig, updateEngineCode, updateAB, initGame, exitGame };

    void OnTaskUpdate(LoadingView::ProgressInfo& progressInfo) override;

    /// If false, the server list comes from the built-in resource "serverlist".
    bool UseRomoteServerList = true;

private:
    DECLARED(GameUpdater);
    using ProgressInfo = LoadingView::ProgressInfo;

    void OnStart() override;
    void DoCheckNetwork(ProgressInfo& progressInfo);
    void DoUpdateEngineCode(ProgressInfo& progressInfo);
    void DoUpdateAB(ProgressInfo& progressInfo);
    void StartEngineCodeUpdate(ProgressInfo& progressInfo);
    void InstallEngineCode(ProgressInfo& progressInfo);
    void Restart();
    void StartUpdateAB();
    void QueryDownloadUpdates();

    // Defined in GameUpdaterConfig.cpp
    void DoUpdateConfig(ProgressInfo& progressInfo);
    Routine DownloadServerList();
    void UseServerList(const std::string& answer);
    Routine DownloadConfigMD5();
    Routine DownloadConfigBin();
    void LoadConfigs(int32_t set);

    // Defined in GameUpdaterInit.cpp
    void StartInitGame();
    void DoInitGame(ProgressInfo& progressInfo);
    void LoadGlobal();

    /// Runs `step`, and logs its duration when it is slow. The log names the step, or shows `counter` when `name` is
    /// empty.
    static void TimeStep(int32_t counter, std::string_view name, const std::function<void()>& step);
    /// Returns the address of this version's folder below `base`, or "" when `base` is empty.
    static std::string VersionUrl(const std::string& base);

    /// Returns the text with this key, which says that no server can be reached. If there is no appConfig.json, returns
    /// another text, because the player has probably opened the program itself and not `play`.
    static std::string UnreachableText(std::string_view key);

    void ExitWith(std::string text, std::function<void()> onOk);
    void Exit(std::string text);
    void ExitToWebSite(std::string text);

    Ref<LoadingView> mLoadingView;
    Ref<MessageBoxView> mMessageBoxView;
    Ref<Label> mEngineVersion;

    Status currentStatus = Status::unknow;
    /// Until this time, the updater repeats a failed request for the list of servers. In the seconds of
    /// Time::RealPrecise.
    double networkReady = 0;
    int32_t currentUpdateConfigProgress = 0;
    int32_t currentInitGameProgress = 0;
    std::vector<std::string> configBinMD5;
    std::vector<std::string> configBinFiles;
    std::optional<std::string> needDownloadEngineCodeVersion;
    Ref<EngineCodeFileUpdater> engineCodeUpdater;
    /// When the updater began to wait for another program that uses a file, and when it tries the installation again.
    /// In the seconds of Time::RealPrecise.
    std::optional<double> waitingSince;
    double nextInstallation = 0;
    Ref<ABUpdater> abUpdater;
};

}  // namespace tyrsk
