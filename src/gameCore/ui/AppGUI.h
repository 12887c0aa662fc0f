#pragma once

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

class DefaultLoadingView;
class DescView;
class FadeLoadingView;
class FPSInfo;
class GameItemPopupBox;
class MakeSelectionView;
class MessageBoxView;
class MessageInputBoxView;
class ScreenFade;
class TippingView;
class WaitingView;

/// The root of the interface that all scenes except the updater's have, such as loading screens and message boxes.
/// Created once at start-up from the layout "ui/appgui", and kept until the client quits.
class AppGUI : public Component {
public:
    /// Empty until the layout "ui/appgui" is instantiated.
    static Ref<AppGUI> Instance();

    // Except for ItemPopupBox, each getter returns the first component of its type below the root, or null when the
    // layout has none.

    tyrsk::DefaultLoadingView* DefaultLoadingView();
    tyrsk::FadeLoadingView* FadeLoadingView();
    tyrsk::FadeLoadingView* TransitionView() { return FadeLoadingView(); }
    tyrsk::MessageBoxView* MessageBoxView();
    tyrsk::MakeSelectionView* MakeSelectionView();
    tyrsk::MessageInputBoxView* MessageInputBoxView();
    ScreenFade* ScreenFadeView();
    tyrsk::WaitingView* WaitingView();
    tyrsk::TippingView* TippingView();
    tyrsk::DescView* DescView();
    GameItemPopupBox* ItemPopupBox() { return itemPopupBox.Get(); }
    /// Called by the item tooltip when it is created, because this layer cannot include its class.
    void SetItemPopupBox(Ref<GameItemPopupBox> box) { itemPopupBox = std::move(box); }

    void ShowFPSInfo() { SetFPSInfoShown(true); }
    void HideFPSInfo() { SetFPSInfoShown(false); }

private:
    void OnCreate() override;
    void OnStart() override { HideFPSInfo(); }
    void SetFPSInfoShown(bool shown);
    template <class T>
    T* Service(Ref<T>& cache);

    Ref<tyrsk::DefaultLoadingView> defaultLoadingView;
    Ref<tyrsk::FadeLoadingView> fadeLoadingView;
    Ref<tyrsk::MessageBoxView> messageBoxView;
    Ref<tyrsk::MakeSelectionView> makeSelectionView;
    Ref<tyrsk::MessageInputBoxView> messageInputBoxView;
    Ref<ScreenFade> screenFadeView;
    Ref<tyrsk::WaitingView> waitingView;
    Ref<tyrsk::TippingView> tippingView;
    Ref<FPSInfo> fpsInfo;
    Ref<tyrsk::DescView> descView;
    Ref<GameItemPopupBox> itemPopupBox;
};

}  // namespace tyrsk
