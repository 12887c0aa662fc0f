#include "gameCore/login/EntryRequest.h"

#include "engine/scene/Scene.h"
#include "gameCore/login/LoadLoginScene.h"
#include "gameCore/login/LoginScene.h"

namespace tyrsk {

void AwaitEntry() {
    Waitting::ForAnswer(kWaitEntry, {nullptr, [] {
                                         if (LoginScene* login = Scene::FindComponent<LoginScene>()) {
                                             login->ShowMainView();
                                         } else {
                                             LoadLoginScene();
                                         }
                                     }});
}

}  // namespace tyrsk
