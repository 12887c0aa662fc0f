#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// Help pages.
struct HelpTmpl {
    int32_t id = 0;  // tab index the page belongs to
    std::string strategyName;
    std::string childName;  // page title in the tab's list
    std::string describe;   // page text
    int32_t iconType = 0;
    std::vector<int32_t> iconId;  // item icons shown with the page

    static constexpr const char* CONFIG_FILES[] = {"HelpTmpl"};
    static ListTable<HelpTmpl>& configs();
};

}  // namespace config
