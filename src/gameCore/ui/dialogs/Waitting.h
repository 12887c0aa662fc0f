#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Blocks the interface, in any scene, for as long as any named condition is pending.
class Waitting {
public:
    Waitting() = delete;

    /// The condition ends by itself after `timeOut` seconds of real time.
    static void Start(std::string_view key, float timeOut);
    /// Ends every condition of that key.
    static void End(std::string_view key);
};

class WaitingView : public Component {
public:
    void Push(std::string_view key, float timeOut);
    void Remove(std::string_view key);
    int ConditionsCount() const { return int(conditions.size()); }
    void Clear();

private:
    DECLARED(WaitingView);

    struct Condition {
        std::string conditionStr;
        double endTimeOut;
    };

    void OnUpdate() override;
    void ApplyWaitingShow() { SetActive(!conditions.empty()); }

    Ref<Node> spinner;
    std::vector<Condition> conditions;
};

}  // namespace tyrsk
