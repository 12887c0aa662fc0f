#include "gameCore/boot/EngineCodeFileUpdater.h"

#include <algorithm>
#include <filesystem>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "engine/scene/Node.h"
#include "engine/scene/Routine.h"
#include "engine/system/Crypto.h"
#include "engine/system/Files.h"
#include "gameConfigs/AppConfig.h"
#include "gameConfigs/ConfigFileUnpack.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/boot/PackKind.h"
#include "gameCore/login/sdk/SDKImpl.h"

namespace tyrsk {
namespace {

/// On every platform, so backslashes and drive letters are refused too.
bool StaysInsideFolder(const std::string& entryName) {
    const std::filesystem::path path(entryName);
    const bool hasOddCharacter = entryName.find_first_of(std::string_view("\\:\0", 3)) != std::string::npos;
    return !path.empty() && path.is_relative() && !hasOddCharacter && std::ranges::count(path, "..") == 0;
}

}  // namespace

EngineCodeFileUpdater* EngineCodeFileUpdater::StartNew(const std::string& engineCodeVersion) {
    auto* updater = Node::Create("EngineCodeFileUpdater")->Add<EngineCodeFileUpdater>();
    updater->Init(engineCodeVersion);
    return updater;
}

void EngineCodeFileUpdater::Init(const std::string& engineCodeVersion) {
    const std::filesystem::path path = SDKImpl::Instance().GetEngineCodeUpdateFilePath(engineCodeVersion).value();
    if (path.parent_path().relative_path().empty()) throw ArgumentError("no folder for engine code: " + path.string());
    const std::string remoteEngineCodeFileName = path.filename();
    engineCodeFileSaveDirectory = path.parent_path();
    downloadEngineCodeFileUrl =
        Format("{0}{1}/{2}.bin", AppConfig::Instance().UpdateConfigURL, engineCodeVersion, remoteEngineCodeFileName);
    ClearEngineCodeFileSaveDirectory();
}

void EngineCodeFileUpdater::ClearEngineCodeFileSaveDirectory() {
    try {
        Files::Remove(engineCodeFileSaveDirectory);
        Files::CreateFolder(engineCodeFileSaveDirectory);
    } catch (const IOError& error) {
        if (!Error) Error = error.what();
    }
}

void EngineCodeFileUpdater::StartDownloadFile() {
    if (!downloadingProgress && !Error) StartRoutine(Download());
}

Routine EngineCodeFileUpdater::Download() {
    HttpRequest& request = downloadingProgress.emplace(HttpOptions{.url = downloadEngineCodeFileUrl});
    while (!request.IsDone()) co_await NextFrame();
    if (!request.Succeeded()) {
        Error = request.ErrorText();
    } else if (!Crypto::OpenSigned(AppConfig::Instance().UpdateSignPublicKey, request.Data())) {
        Error = StringConfig::GetValue("Update_BadSignature");
    } else {
        Save(request.Data());
    }
    downloadingProgress.reset();
}

void EngineCodeFileUpdater::Save(const std::vector<uint8_t>& package) {
    try {
        const ConfigFileUnpack pack(package, "engine code");
        if (IsConfiguration(pack)) {
            Error = StringConfig::GetValue("Update_WrongPack");
            return;
        }
        for (const std::string& name : pack.GetFileList()) {
            if (!StaysInsideFolder(name)) throw InvalidDataError("the engine code has an unsafe file name: " + name);
        }
        for (const std::string& name : pack.GetFileList()) {
            const auto content = pack.TryGetFileBytes(name);
            if (content) Files::WriteAllBytes(engineCodeFileSaveDirectory + "/" + name, *content);
        }
        IsFinished = true;
    } catch (const zevrin::Error& error) {
        Logger::Error(error);
        Error = error.what();
    }
}

}  // namespace tyrsk
