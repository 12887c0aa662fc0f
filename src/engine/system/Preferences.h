#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace engine {

/// Small values that last between runs, in the user's configuration folder. Every change is saved at once, and alone: a
/// client sees what it found at its start and what it has changed since, and leaves the changes of the user's other
/// clients as they are. A save that fails is a warning, and the value holds for this run.
class Preferences {
public:
    static bool Has(std::string_view key);
    static std::string GetString(std::string_view key, std::string_view fallback = {});
    static int GetInt(std::string_view key, int fallback = 0);
    static void SetString(std::string_view key, std::string_view value);
    static void SetInt(std::string_view key, int value);
    /// For a value that holds several things, of which another client may have changed others: `change` makes the new
    /// text from the old, and is also given the one that is stored now.
    static void Change(std::string_view key, const std::function<std::string(const std::string& old)>& change);
};

}  // namespace engine
