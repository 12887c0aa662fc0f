#include "gameCore/login/EntryRequest.h"

#include "engine/scene/Scene.h"
#include "gameCore/login/LoadLoginScene.h"
#include "gameCore/login/LoginScene.h"

namespace tyrsk {
namespace {

void GiveUpEntry() {
    if (LoginScene* login = Scene::FindComponent<LoginScene>()) {
        login->ShowMainView();
    } else {
        LoadLoginScene();
    }
}

}  // namespace

void AwaitEntry() {
    Waitting::AcrossServers(kWaitEntry, {nullptr, GiveUpEntry});
}

}  // namespace tyrsk
