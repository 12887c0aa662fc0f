#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Tasks.h"
#include "gameBase/Prelude.h"

namespace engine {
class Label;
}

namespace tyrsk {

/// Shows a role's name in the label on its node, alone or in a sentence. Unlike a PooledNameLabel, it stays empty until
/// the name is known.
class RoleNameLabel : public Component {
public:
    using Wording = std::function<std::string(const std::string& name)>;

    /// The time between two checks for a name that has not arrived.
    static constexpr float kRetrySeconds = 0.2f;

    /// `roleId` 0 clears the label.
    void Show(int32_t roleId, Wording wording = {});
    void ShowText(const std::string& text);
    Label& Text() const;

private:
    TaskHandle retry;
};

}  // namespace tyrsk
