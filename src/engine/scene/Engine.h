#pragma once

#include <array>
#include <cstdint>
#include <functional>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/scene/Event.h"

namespace engine {

/// The phases of a frame, in the order in which they run.
enum class Phase {
    Input,       ///< the input devices are read
    Pointers,    ///< mouse and finger events reach the controls
    Loads,       ///< scene loads advance
    Update,      ///< OnStart of new components, every OnUpdate, then delayed calls, routines and tweens
    Animation,   ///< animators and skeletons
    Contacts,    ///< contact sensors report what begins and stops touching
    LateUpdate,  ///< every OnLateUpdate
    UiLayout,    ///< the interface is laid out
    Draw,        ///< the engine itself does nothing here; the main loop draws after the step
    EndOfFrame,  ///< afterwards, the objects destroyed in this frame are freed
};

/// Runs the frames. The main loop or a test calls Step with the time that has passed.
class Engine : public zevrin::Singleton<Engine> {
public:
    /// Runs one frame. An exception from a callback is logged, and the frame continues.
    void Step(float delta) { Step(delta, delta); }
    /// For a frame in which less game time than real time passes, such as the frame after a stall.
    void Step(float delta, float realDelta);

    /// Runs `hook` in every frame while `owner` exists (null: while the engine exists), after the engine's own work for
    /// that phase and after earlier hooks.
    void AddHook(Phase phase, const Tracked* owner, std::function<void()> hook);

    /// Requests the end of the main loop.
    void Quit() { quitting = true; }
    /// Whether Quit has been called, or the client is destroying its nodes because it ends.
    bool IsQuitting() const;

private:
    friend class Time;
    static constexpr size_t kPhaseCount = size_t(Phase::EndOfFrame) + 1;

    void RunPhase(Phase phase);

    std::array<Event<>, kPhaseCount> hooks;
    float delta = 0;
    float realDelta = 0;
    double now = 0;
    double real = 0;
    int64_t frameCount = 0;
    bool stepping = false;
    bool quitting = false;
};

}  // namespace engine
