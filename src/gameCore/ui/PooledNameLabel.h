#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/Component.h"
#include "engine/scene/Math.h"
#include "engine/scene/Tasks.h"
#include "gameBase/Prelude.h"

namespace engine {
class Label;
}

namespace tyrsk {

/// Shows the name of a role, guild or stall in the label of its node. Requests the name from DataPool until it is
/// known: `<Text component="PooledNameLabel" nameType="guildName"/>`.
class PooledNameLabel : public Component {
public:
    /// A stall's id is the role id of its owner.
    enum class NameType : uint8_t { none, roleName, guildName, stallName };

    /// Shown from the first retry until the name arrives.
    static constexpr std::string_view kUnknown = "未知";

    /// Shows an empty text when `id` is 0.
    void ShowName(NameType type, int32_t id);
    void ShowName(int32_t id) { ShowName(nameType, id); }
    void ShowNormalText(std::string_view text);
    void SetColor(const Color& color);
    void RefreshNameText();

    NameType nameType = NameType::none;
    int32_t nameId = 0;

private:
    Label& ShowText() const;
    std::optional<std::string> FindName() const;

    TaskHandle retry;
    bool isLate = false;
};

}  // namespace tyrsk
