#pragma once

#include <cstdint>
#include <string_view>
#include <utility>

#include "Zevrin.CoreModule/Strings.h"
#include "gameConfigs/tables/QuestTmpl.h"

namespace tyrsk {

/// Returns the quest whose id is in `text`. Returns null unless the text is a 16-bit id of a quest in the table.
inline const config::QuestTmpl* FindQuestByText(std::string_view text) {
    const auto id = zevrin::TryParseInt(text);
    return id && std::in_range<int16_t>(*id) ? config::QuestTmpl::Find(*id) : nullptr;
}

}  // namespace tyrsk
