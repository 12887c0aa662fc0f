#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace tyrsk {

/// The tabs of the GM panel, in order.
enum class GMCommandType : int32_t { Item, Monster, State, Teleport, Buff, Skill, More };

/// What a row of the GM panel stands for: a table record, an attribute or a command word.
struct GMCommandEntry {
    /// The entries of a tab whose id holds `search` if that is a number, else whose caption does. Buffs are searched by
    /// id alone, and the command words not at all.
    static std::vector<GMCommandEntry> List(GMCommandType type, std::string_view search);

    GMCommandType type = GMCommandType::Item;
    int32_t id = 0;
    std::string ItemName;
    /// An attribute's Chinese name or a command's description; otherwise the same as ItemName.
    std::string caption = ItemName;
    int32_t icon = 0;

    std::pair<int32_t, std::string> Identity() const { return {id, ItemName}; }
};

}  // namespace tyrsk
