#include "gameCore/login/sdk/SDKForWindows.h"

#include <algorithm>
#include <chrono>
#include <thread>
#include <vector>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Paths.h"
#include "engine/scene/Engine.h"
#include "engine/system/Device.h"
#include "engine/system/FileLock.h"
#include "engine/system/Files.h"
#include "engine/system/Installation.h"
#include "engine/system/Platform.h"
#include "engine/system/SaveQueue.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/data/servers/Version.h"
#include "gameCore/ui/tips/Tip.h"

namespace tyrsk {

namespace {

std::string CurrentDirectory() {
    return Files::Absolute(".");
}

constexpr std::string_view kUpdateFolder = "updateCache";
/// Earlier clients rename the folder of a complete update to this name. This client renames no folder, because Windows
/// refuses to do so while another program has the folder or one of its files open.
constexpr std::string_view kEarlierFolder = "updateReady";
/// How long a starting client waits for another one that moves files.
constexpr auto kMaxWait = std::chrono::seconds(3);

std::string UpdateFolder(const std::string& version) {
    if (!Version::IsDottedDigits(version)) throw ArgumentError("An engine code version must be dotted digits");
    return Format("{0}/{1}{2}", CurrentDirectory(), kUpdateFolder, version);
}

/// Returns the folders of all updates, which may be incomplete. kEarlierFolder comes first.
std::vector<std::string> UpdateFolders() {
    std::vector<std::string> folders;
    const std::string earlier = Format("{0}/{1}", CurrentDirectory(), kEarlierFolder);
    if (Files::FolderExists(earlier)) folders.push_back(earlier);
    for (const std::string& name : Files::ListFolders(".")) {
        if (!name.starts_with(kUpdateFolder)) continue;
        const std::string version = name.substr(kUpdateFolder.size());
        if (Version::IsDottedDigits(version)) folders.push_back(UpdateFolder(version));
    }
    return folders;
}

std::string CompleteFile(const std::string& folder) {
    return folder + "/" + ISDKImpl::kCompleteFile;
}

bool IsComplete(const std::string& folder) {
    return Paths::Name(folder) == kEarlierFolder ? Files::FolderExists(folder) : Files::Exists(CompleteFile(folder));
}

/// Removes the folder of an update. If a file in it is in use, logs a warning, and a later start removes the rest.
void Remove(const std::string& folder) {
    try {
        Files::Remove(CompleteFile(folder));  // first, because the remaining files are not a complete update
        Files::Remove(folder);
    } catch (const IOError& error) {
        Logger::Warn("remains of an update: {0}", error.what());
    }
}

}  // namespace

SDKForWindows::SDKForWindows() : exeFileName(TryGetExeFileName()) {
    Logger::Debug("exeFileName = {0}", exeFileName.value_or(""));
}

std::optional<std::string> SDKForWindows::TryGetExeFileName() {
    try {
        const std::string installed = Format("{0}/{1}.exe", CurrentDirectory(), Device::Instance().productName);
        if (Platform::IsWindows() && Files::Exists(installed)) return installed;
        return Device::ProgramPath();
    } catch (const std::exception& error) {
        Logger::Error("{0}", error.what());
        return std::nullopt;
    }
}

void SDKForWindows::Pay(const std::string&, const std::string&, int64_t, const std::string&, const std::string&,
                        const std::string&) {
    Tip::Show(StringConfig::GetValue("E_Client_15"));
}

std::optional<std::string> SDKForWindows::GetEngineCodeUpdateFilePath(const std::string& engineCodeVersion) {
    if (!Platform::IsWindows()) return std::nullopt;
    const std::string folder = UpdateFolder(engineCodeVersion);
    Files::CreateFolder(folder);
    return folder + "/pc";
}

void SDKForWindows::OnEngineCodeUpdateFinished(const std::string& engineCodeVersion) {
    const std::string source = UpdateFolder(engineCodeVersion);
    if (!Files::FolderExists(source)) return;
    if (!IsComplete(source)) {
        for (const std::string& folder : UpdateFolders()) {
            if (folder != source) Remove(folder);
        }
        if (!Files::Open(CompleteFile(source), "wb")) throw IOError(Files::WhyNotWritten(CompleteFile(source)));
    }
    Install(source);
}

bool SDKForWindows::FinishInstallation() {
    Installation::RemoveUnusedFiles();
    const std::vector<std::string> folders = UpdateFolders();
    if (folders.empty()) return false;
    const auto update = std::ranges::find_if(folders, IsComplete);
    const bool isInterrupted = update != folders.end();

    FileLock installing;
    const auto end = std::chrono::steady_clock::now() + kMaxWait;
    while (!installing.TryTake(".")) {
        if (!isInterrupted || std::chrono::steady_clock::now() > end) return false;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    for (const std::string& folder : folders) {
        if (!IsComplete(folder)) Remove(folder);
    }
    if (!isInterrupted) return false;

    SDKForWindows sdk;
    try {
        // The update is gone if another client has just finished the installation.
        if (IsComplete(*update) && !sdk.Install(*update)) return false;
    } catch (const std::exception& error) {
        Logger::Error(error);
        return false;
    }
    installing.Release();
    sdk.RestartApp();
    return true;
}

bool SDKForWindows::Install(const std::string& folder) {
    const std::string source = folder + "/", target = CurrentDirectory() + "/";
    std::vector<std::string> files = Files::ListBelow(source);
    std::erase(files, kCompleteFile);
    // Wait for all files before moving the first one. The old program could not use some of the new resources.
    for (const std::string& file : files) {
        Installation::RequireFree(source + file);
        Installation::RequireFree(target + file);
    }
    // Replace the program last. If the installation is interrupted, the old program can then continue it.
    std::ranges::partition(files, [&](const std::string& file) { return target + file != exeFileName; });
    for (const std::string& file : files) UpdateFile(source + file, target + file);
    Remove(folder);
    return !files.empty() || !IsComplete(folder);
}

void SDKForWindows::UpdateFile(const std::string& sourceFileName, const std::string& destFileName) {
    Logger::Error("UpdateFile {0}->{1}", sourceFileName, destFileName);
    Files::CreateFolder(Paths::Parent(destFileName));
    Installation::Replace(sourceFileName, destFileName);
}

void SDKForWindows::RestartApp() {
    const auto& launcher = Device::Instance().launcher;
    SaveQueue::Instance().Finish();  // the new program reads the preferences while this one ends
    if (Platform::IsWindows() && exeFileName && launcher) launcher(*exeFileName);
    Engine::Instance().Quit();
}

}  // namespace tyrsk
