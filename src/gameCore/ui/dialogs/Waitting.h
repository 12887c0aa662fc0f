#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "gameBase/Prelude.h"

namespace engine {
class BoxGroup;
class Label;
}  // namespace engine

namespace tyrsk {

/// Blocks the interface, in any scene, for as long as any named condition is pending.
class Waitting {
public:
    Waitting() = delete;

    /// After so long without an answer the player reads that none has come yet.
    static constexpr float kSilenceSeconds = 20;

    /// The condition ends by itself after `timeOut` seconds of real time.
    static void Start(std::string_view key, float timeOut);
    /// Ends every condition of that key.
    static void End(std::string_view key);

    /// For what a server has been asked. No answer is too late, but after a silence the player may give up. The wait
    /// ends with the owner of `onGiveUp`, and when the player leaves the server. What is waited for under the same key
    /// gives way.
    static void ForAnswer(std::string_view key, Callback<> onGiveUp);
    /// Like ForAnswer, but leaving the server does not end the wait.
    static void AcrossServers(std::string_view key, Callback<> onGiveUp);
    /// What the server has said of the wait. The player reads it at once, and may give up.
    static void Explain(std::string_view key, std::string words);
    static bool IsPending(std::string_view key);
};

class WaitingView : public Component {
public:
    void Push(std::string_view key, float timeOut);
    void Await(std::string_view key, Callback<> onGiveUp, bool outlastsServer = false);
    void Explain(std::string_view key, std::string words);
    void Remove(std::string_view key);
    bool IsPending(std::string_view key) const;
    int ConditionsCount() const { return int(conditions.size()); }
    void Clear();
    void OnLeavingServer();

private:
    DECLARED(WaitingView);

    struct Condition {
        std::string conditionStr;
        double endTimeOut;
        /// Only of what a server is asked for, which outlasts its time.
        std::optional<Callback<>> onGiveUp = {};
        bool outlastsServer = true;
        std::string words = {};
    };

    void OnCreate() override;
    void OnUpdate() override;
    void OnEnable() override;
    void Erase(std::string_view key);
    void ApplyWaitingShow();
    /// What the player may give up, or the end.
    std::vector<Condition>::iterator Explained();
    void GiveUp();

    Ref<Node> spinner;
    Ref<Label> words;
    Ref<Node> btnGiveUp;
    Ref<BoxGroup> look;
    double shownSince = 0;
    std::vector<Condition> conditions;
};

}  // namespace tyrsk
