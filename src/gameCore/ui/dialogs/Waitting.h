#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "gameBase/Prelude.h"

namespace engine {
class BoxGroup;
}

namespace tyrsk {

/// Blocks the interface, in any scene, for as long as any named condition is pending.
class Waitting {
public:
    Waitting() = delete;

    /// Without a word for so long, a server is taken to be silent.
    static constexpr float kSilenceSeconds = 20;

    /// The condition ends by itself after `timeOut` seconds of real time.
    static void Start(std::string_view key, float timeOut);
    /// Ends every condition of that key.
    static void End(std::string_view key);

    /// For what a server has been asked. Unless it answers or the owner goes, `onSilence` tells the player and leads
    /// on, after the time of a silence. What is waited for under the same key gives way.
    static void ForAnswer(std::string_view key, Callback<> onSilence);
    /// The server has said something, if not the last word: its time begins anew.
    static void Renew(std::string_view key);
    static bool IsPending(std::string_view key);
};

class WaitingView : public Component {
public:
    void Push(std::string_view key, float timeOut);
    void Await(std::string_view key, Callback<> onSilence);
    void Remove(std::string_view key);
    void Renew(std::string_view key);
    bool IsPending(std::string_view key) const;
    int ConditionsCount() const { return int(conditions.size()); }
    void Clear();

private:
    DECLARED(WaitingView);

    struct Condition {
        std::string conditionStr;
        double endTimeOut;
        Callback<> onTimeOut = {nullptr, [] {}};
    };

    void OnUpdate() override;
    void OnEnable() override;
    void Erase(std::string_view key);
    void ApplyWaitingShow() { SetActive(!conditions.empty()); }

    Ref<Node> spinner;
    Ref<BoxGroup> look;
    double shownSince = 0;
    std::vector<Condition> conditions;
};

}  // namespace tyrsk
