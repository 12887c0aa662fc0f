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

/// Blocks the interface and shows a waiting sign while at least one condition is pending. Each condition has a name,
/// its key. Works in every scene except the updater's.
class Waitting {
public:
    Waitting() = delete;

    /// After this time without an answer, a text says so and the player can give up.
    static constexpr float kSilenceSeconds = 20;

    /// Adds a condition that ends after `timeOut` seconds of real time, if End does not end it earlier.
    static void Start(std::string_view key, float timeOut);
    /// Ends every condition with this key.
    static void End(std::string_view key);

    /// Waits for a server's answer, without a time limit. After kSilenceSeconds the player can give up. The wait also
    /// ends when the owner of `onGiveUp` is destroyed, and when the player leaves the server. Replaces an earlier
    /// condition with the same key.
    static void ForAnswer(std::string_view key, Callback<> onGiveUp);
    /// Like ForAnswer, but leaving the server does not end the wait.
    static void AcrossServers(std::string_view key, Callback<> onGiveUp);
    /// Shows `words` as the reason for a wait that began with ForAnswer or AcrossServers, for example the place in the
    /// login queue. From then on the player can give up.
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
        /// Set only for ForAnswer and AcrossServers, whose conditions do not end at `endTimeOut`.
        std::optional<Callback<>> onGiveUp = {};
        bool outlastsServer = true;
        std::string words = {};
    };

    void OnCreate() override;
    void OnUpdate() override;
    void OnEnable() override;
    void Erase(std::string_view key);
    void ApplyWaitingShow();
    /// Returns the first condition that the player can give up now, or conditions.end().
    std::vector<Condition>::iterator FindCancellable();
    void GiveUp();

    Ref<Node> spinner;
    Ref<Label> words;
    Ref<Node> btnGiveUp;
    Ref<BoxGroup> look;
    double shownSince = 0;
    std::vector<Condition> conditions;
};

}  // namespace tyrsk
