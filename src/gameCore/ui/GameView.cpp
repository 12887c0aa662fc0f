#include "gameCore/ui/GameView.h"

#include "Zevrin.CoreModule/Events.h"
#include "Zevrin.CoreModule/Guarded.h"
#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/TypeName.h"
#include "engine/render/Screen.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Box.h"
#include "engine/ui/BoxGroup.h"
#include "gameCore/ui/CloseKeys.h"
#include "gameCore/ui/GameAudioManager.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/GameViewManager.h"
#include "gameCore/ui/tips/PointerTips.h"

namespace tyrsk {
namespace {

constexpr float kScaleOutSize = 4;

/// Runs `open`. If it throws an exception, logs it and closes the view, which may be half filled.
template <class F>
void OpenOrClose(GameView& view, F&& open) {
    bool failed = true;
    Guarded(view.GetNode()->Name(), [&] {
        open();
        failed = false;
    });
    if (failed) view.BeforeGameSceneChangedClose();
}

}  // namespace

ENUM_NAMES(GameViewAnimate, None, RollHIn, RollHOut, RollVIn, RollVOut, ScaleIn, ScaleOut)

COMPONENT(GameView, Redrawable) {
    FIELD(openAudio, closeAudio, zDepthSize, animateType, animateEase, enableUseEcsape, closesWithMap,
          closesWithServer);
    HANDLER(Close, OpenAnotherView, OpenConfirmBox);
}

Box* GameView::Trans() const {
    return Box::Of(GetNode());
}

bool GameView::IsOpened() const {
    return GetNode()->IsActive();
}

void GameView::Open(const Any& param) {
    OpenOrClose(*this, [&] {
        const bool moved = SetTop();
        if (!BeginOpen(param)) return;
        if (moved) RefreshZPosition();
        FinishOpen();
    });
}

void GameView::OpenAfterABLoaded(const Any& param) {
    OpenOrClose(*this, [&] {
        if (!BeginOpen(param)) return SetActive(false);  // the view is not visible yet: it needs no closing animation
        SetTop();
        RefreshZPosition();
        FinishOpen();
    });
}

bool GameView::BeginOpen(const Any& param) {
    GiveKeysTo(GetNode());  // first, because OnBeforeOpen may open other views, which must get the keys after this one
    const bool accepted = OnBeforeOpen(param);
    if (accepted || !closing) DoViewAnimate(accepted, animateType);
    return accepted;
}

void GameView::LogWrongParam(const Any& param, const std::type_info& wanted) const {
    Logger::Warn("{0} takes a {1}, not a {2}", GetNode()->Name(), ShortTypeName(wanted), ShortTypeName(param.Type()));
}

void GameView::FinishOpen() {
    if (!openAudio.empty()) GameAudioManager::Instance().PlayUIAudio(openAudio);
    OnOpend();
}

void GameView::Close() {
    if (!IsOpened() || closing) return;
    DoViewAnimate(false, animateType);
    if (!closeAudio.empty()) GameAudioManager::Instance().PlayUIAudio(closeAudio);
    FinishClose();
    Raise(WindowClosed{});
}

void GameView::BeforeGameSceneChangedClose() {
    const bool wasOpen = IsOpened() && !closing;
    SetActive(false);
    if (wasOpen) FinishClose();
}

void GameView::FinishClose() {
    Guarded(GetNode()->Name(), [this] { OnClosed(); });
}

void GameView::SetActive(bool active) {
    StopAnimation();
    GetNode()->SetActive(active);
}

bool GameView::SetTop() {
    const int place = GetNode()->SiblingIndex();
    GetNode()->SetAsLastSibling();
    return GetNode()->SiblingIndex() != place;
}

void GameView::RefreshZPosition() {
    if (auto ui = GameUI::Instance()) ui->viewManager->RefreshAllViewsZPosition();
}

bool GameView::SortZPosition(int32_t cz, int32_t& zds) {
    zds = zDepthSize;
    const Vec3 position = GetNode()->LocalPosition();
    if (position.z == float(cz)) return false;
    GetNode()->SetLocalPosition({position.x, position.y, float(cz)});
    return true;
}

void GameView::OpenAnotherView(const std::string& viewNameAndParam) {
    GameUI::Open(viewNameAndParam);
}

void GameView::OpenConfirmBox(const std::string& confirmBoxName) {
    if (auto ui = GameUI::Instance()) ui->OpenConfirmBox(confirmBoxName);
}

bool GameView::DoViewAnimate(bool open, GameViewAnimate type) {
    switch (type) {
        case GameViewAnimate::None: SetActive(open); break;
        case GameViewAnimate::RollHIn: RollHIn(open); break;
        case GameViewAnimate::RollHOut: RollHOut(open); break;
        case GameViewAnimate::RollVIn: RollVIn(open); break;
        case GameViewAnimate::RollVOut: RollVOut(open); break;
        case GameViewAnimate::ScaleIn: ScaleIn(open); break;
        case GameViewAnimate::ScaleOut: ScaleOut(open); break;
    }
    return true;
}

void GameView::RollHIn(bool bOpen) {
    Roll(bOpen, {Screen::Width(), 0});
}

void GameView::RollHOut(bool bOpen) {
    Roll(bOpen, {-Screen::Width(), 0});
}

void GameView::RollVIn(bool bOpen) {
    Roll(bOpen, {0, -Screen::Height()});
}

void GameView::RollVOut(bool bOpen) {
    Roll(bOpen, {0, Screen::Height()});
}

void GameView::ScaleIn(bool bOpen) {
    Zoom(bOpen, 0);
}

void GameView::ScaleOut(bool bOpen) {
    Zoom(bOpen, kScaleOutSize);
}

void GameView::Roll(bool open, Vec2 entry) {
    StopAnimation();
    moving = Moving::Position;
    // Keep the current z: GameViewManager may change the view's depth during the animation.
    const auto place = [node = GetNode(), entry](float share) {
        node->SetLocalPosition(Vec3(entry * share, node->LocalPosition().z));
    };
    const float from = open ? 1 : 0;
    place(from);
    Play(open, Tween::Value(this, from, from - 1, kAnimateSeconds, place));
}

void GameView::Zoom(bool open, float hiddenScale) {
    StopAnimation();
    moving = Moving::Scale;
    // Fade too, or the scrim would be visible as it shrinks to a dark spot.
    const auto zoom = [node = GetNode(), group = Group()](float scale) {
        node->SetLocalScale(scale);
        group->alpha = scale;
    };
    const float from = open ? hiddenScale : 1;
    zoom(from);
    Play(open, Tween::Value(this, from, open ? 1 : hiddenScale, kAnimateSeconds, zoom));
}

void GameView::Play(bool open, Tween& tween) {
    animation = tween.SetEase(animateEase).OnComplete([this, open] {
        StopAnimation();
        if (!open) GetNode()->SetActive(false);
    });
    closing = !open && IsOpened();
    if (closing) {
        Group()->takesPointer = false;  // clicks on a closing window reach the window below
        ReturnKeys(GetNode());
    }
    if (open) GetNode()->SetActive(true);  // last, because an OnEnable may close the view again
}

void GameView::StopAnimation() {
    animation.Stop();
    if (moving == Moving::Position) GetNode()->SetLocalPosition({0, 0, GetNode()->LocalPosition().z});
    if (moving == Moving::Scale) GetNode()->SetLocalScale(1);
    moving = Moving::Nothing;
    closing = false;
    Group()->alpha = 1;
    Group()->takesPointer = true;
}

BoxGroup* GameView::Group() const {
    return GetNode()->GetOrAdd<BoxGroup>();
}

}  // namespace tyrsk
