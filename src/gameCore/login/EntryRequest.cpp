#include "gameCore/login/EntryRequest.h"

#include "engine/scene/Scene.h"
#include "gameCore/data/regions/MapOrderRegion.h"
#include "gameCore/login/LoadLoginScene.h"
#include "gameCore/login/LoginScene.h"

namespace tyrsk {
namespace {

void GiveUpEntry() {
    LoginScene* login = Scene::FindComponent<LoginScene>();
    // The login scene may still exist while the first map loads. LoadLoginScene also cancels this load.
    if (login && !Cache<MapOrderRegion>().GoToNewMapData()) {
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
