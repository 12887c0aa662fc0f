#pragma once

#include <cstdint>
#include <string>

#include "Zevrin.CoreModule/Any.h"
#include "engine/scene/Tween.h"
#include "gameCore/ui/Redrawable.h"

namespace engine {
class Box;
class BoxGroup;
}  // namespace engine

namespace tyrsk {

enum class GameViewAnimate : int32_t { None, RollHIn, RollHOut, RollVIn, RollVOut, ScaleIn, ScaleOut };

/// Each plays the opening animation of its kind, or with false the closing one.
class IViewAnimate {
public:
    virtual void RollHIn(bool bOpen) = 0;
    virtual void RollHOut(bool bOpen) = 0;
    virtual void RollVIn(bool bOpen) = 0;
    virtual void RollVOut(bool bOpen) = 0;
    virtual void ScaleIn(bool bOpen) = 0;
    virtual void ScaleOut(bool bOpen) = 0;

protected:
    ~IViewAnimate() = default;
};

/// The base of every window (docs/windows.md). GameUI opens one by name; it is made once and closing only hides it.
class GameView : public Redrawable, public IViewAnimate {
public:
    static constexpr float kAnimateSeconds = 0.3f;

    Box* Trans() const;
    /// The node's own active flag, so it still holds while the closing animation plays.
    bool IsOpened() const;
    /// Closed, but still shown by its closing animation.
    bool IsClosing() const { return closing; }

    /// Also on a view that is open or closing: the whole sequence runs again.
    void Open(const Any& param = {});
    /// For a view that has just been made.
    void OpenAfterABLoaded(const Any& param);
    /// OnClosed runs at once; the view hides when its animation ends. Nothing for a view that is closed or closing.
    void Close();
    /// Closes without animation or sound.
    void BeforeGameSceneChangedClose();
    /// Shows or hides the view at once, ending any animation, without the hooks below.
    void SetActive(bool active);

    /// Moves the view above its siblings. Returns whether it moved.
    bool SetTop();
    /// Asks for the views' depths to be worked out again.
    void RefreshZPosition();
    /// Puts the view at depth `cz` and gives its zDepthSize. Returns whether it moved.
    bool SortZPosition(int32_t cz, int32_t& zds);

    /// For the buttons of a layout: "ViewName" or "ViewName:parameter".
    void OpenAnotherView(const std::string& viewNameAndParam);
    void OpenConfirmBox(const std::string& confirmBoxName);

    bool DoViewAnimate(bool open, GameViewAnimate type);
    void RollHIn(bool bOpen) override;
    void RollHOut(bool bOpen) override;
    void RollVIn(bool bOpen) override;
    void RollVOut(bool bOpen) override;
    void ScaleIn(bool bOpen) override;
    void ScaleOut(bool bOpen) override;

    /// Asked on every opening; false refuses it.
    virtual bool OnBeforeOpen(const Any& /*param*/) { return true; }
    /// Offered to the open views from the top down, until one returns true.
    virtual bool OnViewEvent(const std::string& /*eventType*/, const Any& /*param*/) { return false; }
    virtual void OnOpend() {}
    virtual void OnClosed() {}

    /// Names of interface sounds; empty plays nothing.
    std::string openAudio;
    std::string closeAudio;
    /// The depth that the view takes up in the stack.
    int32_t zDepthSize = 0;
    GameViewAnimate animateType = GameViewAnimate::ScaleIn;
    Ease animateEase = Ease::Unset;
    /// Whether escape and the right mouse button close it.
    bool enableUseEcsape = true;
    /// False for one that has nothing to do with the map, which may also change by itself, as on an automatic quest.
    bool closesWithMap = true;

protected:
    void OnEnable() override { RefreshZPosition(); }

    /// For OnBeforeOpen: the parameter as a T. Anything else is logged with the view's name, and gives null.
    template <class T>
    const T* ParamAs(const Any& param) const {
        if (!param.Is<T>()) LogWrongParam(param, typeid(T));
        return param.TryAs<T>();
    }

private:
    void LogWrongParam(const Any& param, const std::type_info& wanted) const;
    /// Asks OnBeforeOpen and plays the animation that its answer calls for.
    bool BeginOpen(const Any& param);
    void FinishOpen();
    /// An opening comes in from `entry`; a closing leaves on the opposite side.
    void Roll(bool open, Vec2 entry);
    void Zoom(bool open, float hiddenScale);
    void Play(bool open, Tween& tween);
    /// Ends the animation and puts back what it moved.
    void StopAnimation();
    BoxGroup* Group() const;

    TaskHandle animation;
    enum class Moving : uint8_t { Nothing, Position, Scale } moving = Moving::Nothing;
    bool closing = false;
};

}  // namespace tyrsk
