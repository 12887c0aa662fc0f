#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// A character trait. Loaded only by the hot-fix module.
struct CharacterTmpl {
    int32_t id = 0;
    std::string name;
    std::string characteDescribe;
    int32_t attrValueId = 0;
    std::vector<int32_t> skillSpeedId;
    int32_t skillSpeedValue = 0;
    int32_t talentPoints = 0;
    int32_t exclusiveId = 0;

    static constexpr const char* CONFIG_FILES[] = {"CharacterTmpl"};
    static KeyedTable<CharacterTmpl>& configs();
    static const CharacterTmpl* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
