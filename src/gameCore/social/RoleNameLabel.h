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

/// Shows a role's name in the label on its node. Unlike a PooledNameLabel it stays empty until the name is known, and
/// can set it in a sentence.
class RoleNameLabel : public Component {
public:
    using Wording = std::function<std::string(const std::string& name)>;

    /// How often something that has not arrived is looked for again.
    static constexpr float kRetrySeconds = 0.2f;

    /// The id 0 shows nothing.
    void Show(int32_t roleId, Wording wording = {});
    void ShowText(const std::string& text);
    Label& Text() const;

private:
    TaskHandle retry;
};

}  // namespace tyrsk
