#include "gameCore/ui/AppGUI.h"

#include "Zevrin.CoreModule/Logger.h"
#include "engine/scene/Declare.h"
#include "gameBase/UIKit/FPSInfo.h"
#include "gameBase/tools/SceneInstance.h"
#include "gameCore/ui/DefaultLoadingView.h"
#include "gameCore/ui/DescView.h"
#include "gameCore/ui/FadeLoadingView.h"
#include "gameCore/ui/ScreenFade.h"
#include "gameCore/ui/dialogs/MakeSelection.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameCore/ui/dialogs/MessageInputBox.h"
#include "gameCore/ui/dialogs/Waitting.h"
#include "gameCore/ui/tips/Tip.h"

namespace tyrsk {

COMPONENT(AppGUI, Component) {}

Ref<AppGUI> AppGUI::Instance() {
    return SceneInstance<AppGUI>::Get();
}

void AppGUI::OnCreate() {
    if (Instance()) {
        Logger::Error("{0} is Singleton!", "AppGUI");
        GetNode()->Destroy();
        return;
    }
    SceneInstance<AppGUI>::Set(this);
    GetNode()->KeepAcrossScenes();
}

template <class T>
T* AppGUI::Service(Ref<T>& cache) {
    if (!cache) cache = GetNode()->FindInChildren<T>(Inactive::Include);
    return cache.Get();
}

DefaultLoadingView* AppGUI::DefaultLoadingView() {
    return Service(defaultLoadingView);
}

FadeLoadingView* AppGUI::FadeLoadingView() {
    return Service(fadeLoadingView);
}

ScreenFade* AppGUI::ScreenFadeView() {
    return Service(screenFadeView);
}

DescView* AppGUI::DescView() {
    return Service(descView);
}

MessageBoxView* AppGUI::MessageBoxView() {
    return Service(messageBoxView);
}

MakeSelectionView* AppGUI::MakeSelectionView() {
    return Service(makeSelectionView);
}

MessageInputBoxView* AppGUI::MessageInputBoxView() {
    return Service(messageInputBoxView);
}

WaitingView* AppGUI::WaitingView() {
    return Service(waitingView);
}

TippingView* AppGUI::TippingView() {
    return Service(tippingView);
}

void AppGUI::SetFPSInfoShown(bool shown) {
    if (FPSInfo* info = Service(fpsInfo)) info->SetActive(shown);
}

}  // namespace tyrsk
