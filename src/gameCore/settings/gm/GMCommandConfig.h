#pragma once

#include <span>
#include <string_view>

namespace tyrsk {

/// The commands that the game server accepts after "/gm ".
struct GMCommandConfig {
    struct GMCommandData {
        std::string_view Command;
        int ParameterCount = 0;
        std::string_view Description = {};
    };

    static std::span<const GMCommandData> GMCommandDatas();
};

}  // namespace tyrsk
