#include "engine/input/KeyCode.h"

#include <optional>
#include <utility>

#include "engine/scene/Values.h"

namespace engine {
namespace {

std::optional<KeyCode> FindKey(std::string_view name) {
    using enum KeyCode;
    // clang-format off
    static constexpr std::pair<std::string_view, KeyCode> kNames[] = {
        {"None", None}, {"Backspace", Backspace}, {"Tab", Tab}, {"Return", Return}, {"Escape", Escape},
        {"Space", Space}, {"BackQuote", BackQuote}, {"Delete", Delete}, {"Up", Up}, {"Down", Down}, {"Right", Right},
        {"Left", Left}, {"Insert", Insert}, {"Home", Home}, {"End", End}, {"PageUp", PageUp}, {"PageDown", PageDown},
        {"F1", F1}, {"F2", F2}, {"F3", F3}, {"F4", F4}, {"F5", F5}, {"F6", F6}, {"F7", F7}, {"F8", F8}, {"F9", F9},
        {"F10", F10}, {"F11", F11}, {"F12", F12}, {"Shift", Shift}, {"Control", Control}, {"Alt", Alt},
        {"Mouse0", Mouse0}, {"Mouse1", Mouse1}, {"Mouse2", Mouse2},
    };
    // clang-format on
    for (const auto& [known, key] : kNames) {
        if (known == name) return key;
    }
    if (name.size() != 1) return std::nullopt;
    if (name[0] >= '0' && name[0] <= '9') return KeyCode(name[0]);
    if (name[0] >= 'A' && name[0] <= 'Z') return KeyCode(int(A) + name[0] - 'A');
    return std::nullopt;
}

}  // namespace

void ParseValue(std::string_view name, KeyCode& value) {
    const std::optional<KeyCode> key = FindKey(name);
    if (!key) throw ValueError("'" + std::string(name) + "' is not a key");
    value = *key;
}

}  // namespace engine
