#include "gameCore/boot/EngineCodeFileUpdater.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <future>
#include <utility>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Paths.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Node.h"
#include "engine/scene/Routine.h"
#include "engine/system/Crypto.h"
#include "engine/system/Files.h"
#include "engine/system/NativeFiles.h"
#include "gameConfigs/AppConfig.h"
#include "gameConfigs/ConfigFileUnpack.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/boot/PackKind.h"
#include "gameCore/login/sdk/SDKImpl.h"

namespace tyrsk {
namespace {

/// Whether the entry stays inside its folder on every platform. So this rejects backslashes and drive letters too.
bool StaysInsideFolder(const std::string& entryName) {
    const std::filesystem::path path = Paths::ToNative(entryName);
    const bool hasOddCharacter = entryName.find_first_of(std::string_view("\\:\0", 3)) != std::string::npos;
    return !path.empty() && path.is_relative() && !hasOddCharacter && std::ranges::count(path, "..") == 0;
}

/// Throws unless the package is signed, has this version, and has only names that stay inside its folder.
ConfigFileUnpack OpenPackage(const std::vector<uint8_t>& package, std::string_view version) {
    if (!Crypto::OpenSigned(AppConfig::Instance().UpdateSignPublicKey, package)) {
        throw InvalidDataError(StringConfig::GetValue("Update_BadSignature"));
    }
    ConfigFileUnpack pack(package, "engine code");
    if (IsConfiguration(pack)) throw InvalidDataError(StringConfig::GetValue("Update_WrongPack"));
    // Otherwise the update server could install an older program, with faults that are known since.
    if (Trim(pack.TryGetFileText(kVersionFile).value_or("")) != version) {
        throw InvalidDataError(StringConfig::GetValue("Update_OtherVersion"));
    }
    for (const std::string& name : pack.GetFileList()) {
        if (!StaysInsideFolder(name)) throw InvalidDataError("the engine code has an unsafe file name: " + name);
    }
    return pack;
}

/// Writes the file under its final name at once. A virus scanner may read each new file, and then prevents renaming it.
void WriteFile(const std::string& path, const std::vector<uint8_t>& content) {
    Files::CreateFolder(Paths::Parent(path));
    const Files::Stream file = Files::Open(path, "wb");
    const bool isWritten = file && std::fwrite(content.data(), 1, content.size(), file.get()) == content.size() &&
                           std::fflush(file.get()) == 0 && NativeFiles::Flush(file.get());
    if (!isWritten) throw IOError(Files::WhyNotWritten(path));
}

}  // namespace

EngineCodeFileUpdater* EngineCodeFileUpdater::StartNew(const std::string& engineCodeVersion) {
    auto* updater = Node::Create("EngineCodeFileUpdater")->Add<EngineCodeFileUpdater>();
    updater->Init(engineCodeVersion);
    return updater;
}

void EngineCodeFileUpdater::Init(const std::string& engineCodeVersion) {
    const std::string path = SDKImpl::Instance().GetEngineCodeUpdateFilePath(engineCodeVersion).value();
    engineCodeFileSaveDirectory = Paths::Parent(path);
    if (Paths::Name(engineCodeFileSaveDirectory).empty()) throw ArgumentError("no folder for engine code: " + path);
    const std::string remoteEngineCodeFileName = Paths::Name(path);
    version = engineCodeVersion;
    downloadEngineCodeFileUrl =
        Format("{0}{1}/{2}.bin", AppConfig::Instance().UpdateConfigURL, engineCodeVersion, remoteEngineCodeFileName);
}

void EngineCodeFileUpdater::ClearEngineCodeFileSaveDirectory() {
    try {
        Files::CreateFolder(engineCodeFileSaveDirectory);
        // Keeps the folders, because another program may have them open, such as the Explorer.
        for (const std::string& file : Files::ListBelow(engineCodeFileSaveDirectory)) {
            Files::Remove(engineCodeFileSaveDirectory + "/" + file);
        }
    } catch (const IOError& error) {
        if (!Error) Error = error.what();
    }
}

void EngineCodeFileUpdater::StartDownloadFile() {
    if (!std::exchange(hasStarted, true)) StartRoutine(Install());
}

Routine EngineCodeFileUpdater::Install() {
    try {
        bool hasWaited = false;
        for (; !installing.TryTake("."); hasWaited = true) co_await NextFrame();
        // The folder no longer exists if the other client has installed the package.
        IsFinished = (hasWaited && !Files::FolderExists(engineCodeFileSaveDirectory)) ||
                     Files::Exists(engineCodeFileSaveDirectory + "/" + ISDKImpl::kCompleteFile);
        if (!IsFinished) ClearEngineCodeFileSaveDirectory();
        if (IsFinished || Error) co_return;

        download.emplace(HttpOptions{.url = downloadEngineCodeFileUrl, .maxBytes = HttpOptions::kFileBytes});
        while (!download->IsDone()) co_await NextFrame();
        if (!download->Succeeded()) throw IOError(download->ErrorText());

        std::packaged_task<void(std::stop_token)> task(
            [this, pack = OpenPackage(download->Data(), version)](std::stop_token stop) { Unpack(pack, stop); });
        std::future<void> end = task.get_future();
        unpacking = std::jthread(std::move(task));
        do co_await NextFrame();
        while (end.wait_for(std::chrono::seconds(0)) != std::future_status::ready);
        end.get();
        IsFinished = true;
    } catch (const std::exception& error) {
        Logger::Warn("the engine code cannot be installed: {0}", error.what());
        Error = error.what();
    }
}

void EngineCodeFileUpdater::Unpack(const ConfigFileUnpack& pack, const std::stop_token& stop) {
    const std::vector<std::string>& names = pack.GetFileList();
    for (size_t i = 0; i < names.size() && !stop.stop_requested(); ++i) {
        const auto content = pack.TryGetFileBytes(names[i]);
        if (content) WriteFile(engineCodeFileSaveDirectory + "/" + names[i], *content);
        unpacked = static_cast<float>(i + 1) / static_cast<float>(names.size());
    }
}

}  // namespace tyrsk
