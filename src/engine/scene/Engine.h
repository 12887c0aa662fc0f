#pragma once

#include <array>
#include <cstdint>
#include <functional>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/scene/Event.h"

namespace engine {

/// The parts of a frame, in the order in which they run.
enum class Phase {
    Input,       ///< devices are read
    Pointers,    ///< pointer and key events reach the controls
    Loads,       ///< scene loads advance; finished loads and requests answer
    Update,      ///< OnStart of new components, every OnUpdate, then delayed calls, routines and tweens
    Animation,   ///< animators and skeletons
    Contacts,    ///< trigger enter and leave
    LateUpdate,  ///< every OnLateUpdate
    UiLayout,    ///< rows, columns and grids settle
    Draw,        ///< the frame is drawn
    EndOfFrame,  ///< afterwards, what was destroyed in the frame is freed
};

/// The frame loop. It has no clock of its own: the window's loop or a test steps it.
class Engine : public zevrin::Singleton<Engine> {
public:
    /// Runs one frame. An exception from a callback is logged and the frame goes on.
    void Step(float delta) { Step(delta, delta); }
    /// For a frame whose game time was cut short of the real time that passed.
    void Step(float delta, float realDelta);

    /// Runs `hook` in every frame for as long as `owner` lives (null: as long as the engine), after the engine's own
    /// work for that phase and after the hooks added before it.
    void AddHook(Phase phase, const Tracked* owner, std::function<void()> hook);

    /// Asks whoever steps the engine to stop.
    void Quit() { quitting_ = true; }
    /// Also true while the client is being taken down.
    bool IsQuitting() const;

private:
    friend class Time;
    static constexpr size_t kPhaseCount = size_t(Phase::EndOfFrame) + 1;

    void RunPhase(Phase phase);

    std::array<Event<>, kPhaseCount> hooks_;
    float delta_ = 0;
    float realDelta_ = 0;
    double now_ = 0;
    double real_ = 0;
    int64_t frameCount_ = 0;
    bool stepping_ = false;
    bool quitting_ = false;
};

}  // namespace engine
