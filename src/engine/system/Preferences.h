#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Small values that last between runs, in the user's configuration folder. Every change is saved at once and whole;
/// a save that fails is a warning, and the value holds for this run.
class Preferences {
public:
    static bool Has(std::string_view key);
    static std::string GetString(std::string_view key, std::string_view fallback = {});
    static int GetInt(std::string_view key, int fallback = 0);
    static void SetString(std::string_view key, std::string_view value);
    static void SetInt(std::string_view key, int value);
};

}  // namespace engine
