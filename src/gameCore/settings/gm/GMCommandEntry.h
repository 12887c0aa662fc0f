#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace tyrsk {

/// The tabs of the GM panel, in order.
enum class GMCommandType : int32_t { Item, Monster, State, Teleport, Buff, Skill, More };

/// The item of a row in the GM panel: a table record, an attribute or a command.
struct GMCommandEntry {
    /// Returns the tab's entries that match `search`. A number matches ids that contain it, and any other text matches
    /// captions. Buffs are searched by id only. The tab of commands always shows all entries.
    static std::vector<GMCommandEntry> List(GMCommandType type, std::string_view search);

    GMCommandType type = GMCommandType::Item;
    int32_t id = 0;
    std::string ItemName;
    /// An attribute's Chinese name, or a command's description. Otherwise the same as ItemName.
    std::string caption = ItemName;
    int32_t icon = 0;

    std::pair<int32_t, std::string> Identity() const { return {id, ItemName}; }
};

}  // namespace tyrsk
