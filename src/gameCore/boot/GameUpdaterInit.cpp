#include "Zevrin.CoreModule/Logger.h"
#include "engine/layout/LayoutTemplate.h"
#include "gameBase/HotFix.h"
#include "gameBase/archives/ABManager.h"
#include "gameBase/archives/SpriteAtlasMgr.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/boot/GameUpdater.h"
#include "gameCore/login/sdk/SDKImpl.h"
#include "gameCore/ui/AppGUI.h"
#include "gameCore/ui/FadeLoadingView.h"
#include "gameCore/world/entity/avatar/WACManager.h"
#include "gameCore/world/scene/SceneLoader.h"
#include "gameProtocal/__ClassList.h"

namespace tyrsk {
namespace {

constexpr char kAppGUIArchive[] = "ui/appgui";

enum GameInitProcess : uint8_t {
    LoadGlobalStart = 1,
    LoadGlobalWait = 50,
    InitConfigStart = 52,
    InitConfigWait = 58,
    InitNetManager = 60,
    InitHotFix = 65,
    StartLoadLoginScene = 92,
    InitComplete = 100,
};

std::string_view InitStepName(int32_t counter) {
    switch (counter) {
        case LoadGlobalStart: return "LoadGlobalStart";
        case InitConfigStart: return "InitConfigStart";
        case InitNetManager: return "InitNetManager";
        case InitHotFix: return "InitHotFix";
        case StartLoadLoginScene: return "StartLoadLoginScene";
        default: return {};
    }
}

void LoadHotFix() {
    if (const auto hotFix = HotFix::Current()) {
        hotFix->LoadHotFixAssembly();
    } else {
        Logger::Error("HotFix.Current is null!");
    }
}

void LoadLoginScene() {
    AppGUI::Instance()->FadeLoadingView()->StartLoadingTask(std::make_shared<ArchiveSceneLoader>("login"));
}

}  // namespace

void GameUpdater::StartInitGame() {
    currentInitGameProgress = 0;
    currentStatus = Status::initGame;
    SDKImpl::Instance().OnGameUpdateFinished();
}

void GameUpdater::DoInitGame(ProgressInfo& progressInfo) {
    int32_t& counter = currentInitGameProgress;
    const bool waits = counter == LoadGlobalWait || counter == InitConfigWait || counter == InitComplete;
    if (!waits) {
        TimeStep(counter, InitStepName(counter), [&] {
            switch (counter++) {
                case LoadGlobalStart: progressInfo.tipsInfo = StringConfig::GetValue("Update_11"); return LoadGlobal();
                case InitConfigStart: counter = InitConfigWait + 1; return __ClassList::EnsureInitialized();
                case InitNetManager: return NetManager::InitInstance();
                case InitHotFix: return LoadHotFix();
                case StartLoadLoginScene: return LoadLoginScene();
                default: return;
            }
        });
    }
    progressInfo.progressValue = counter;
}

void GameUpdater::LoadGlobal() {
    if (AppGUI::Instance()) {
        currentInitGameProgress = LoadGlobalWait + 1;
        return;
    }
    SpriteAtlasMgr::InitInstance();
    const auto onLoaded = [this](const AssetRequest* request) {
        try {
            if (const auto layout = request ? request->As<LayoutTemplate>() : nullptr) layout->Instantiate();
        } catch (const LayoutError& error) {
            Logger::Error(error);
        }
        if (!AppGUI::Instance()) return Exit(StringConfig::GetFormatValue("Update_Failed", kAppGUIArchive));
        currentInitGameProgress = LoadGlobalWait + 1;
    };
    ABManager::Instance().Load(kAppGUIArchive, "appgui", ABLoadType::ObjectTemplate, this, onLoaded);
    WACManager::Instance().LoadAllWeaponsAC();
}

}  // namespace tyrsk
