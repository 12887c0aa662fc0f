#include "gameCore/login/sdk/SDKForWindows.h"

#include <algorithm>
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

std::string UpdateFolder(const std::string& version) {
    if (!Version::IsDottedDigits(version)) throw ArgumentError("An engine code version must be dotted digits");
    return CurrentDirectory() + Format("/updateCache{0}", version);
}

/// The folder has this name only while it contains a complete package.
std::string InstallationFolder() {
    return CurrentDirectory() + "/updateReady";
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
    const std::string path = UpdateFolder(engineCodeVersion) + "/pc";
    Files::CreateFolder(path);
    return path;
}

void SDKForWindows::OnEngineCodeUpdateFinished(const std::string& engineCodeVersion) {
    const std::string source = UpdateFolder(engineCodeVersion);
    if (!Files::FolderExists(source)) return;
    Files::Remove(InstallationFolder());
    Files::Move(source, InstallationFolder());
    Install();
}

bool SDKForWindows::FinishInstallation() {
    Installation::RemoveUnusedFiles();
    if (!Files::FolderExists(InstallationFolder())) return false;
    try {
        SDKForWindows sdk;
        const FileLock installing(".");
        // The folder is missing if another client has just finished the installation.
        if (Files::FolderExists(InstallationFolder())) sdk.Install();
        sdk.RestartApp();
        return true;
    } catch (const std::exception& error) {
        Logger::Error(error);
        return false;
    }
}

void SDKForWindows::Install() {
    const std::string source = InstallationFolder() + "/", target = CurrentDirectory() + "/";
    std::vector<std::string> files = Files::ListBelow(source);
    // Replace the program last. If the installation is interrupted, the old program can then continue it.
    std::ranges::partition(files, [&](const std::string& file) { return target + file != exeFileName; });
    for (const std::string& file : files) UpdateFile(source + file, target + file);
    Files::Remove(source);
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
