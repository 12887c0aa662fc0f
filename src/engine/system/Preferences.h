#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace engine {

/// Small values that are kept between runs, in the user's configuration folder. Each change is saved in the background
/// (SaveQueue), and changes only its own value in the file. A client therefore keeps the changes of the user's other
/// clients, but does not see them until its next start. If saving fails, a warning is logged, and the value is valid
/// for this run only.
class Preferences {
public:
    static bool Has(std::string_view key);
    static std::string GetString(std::string_view key, std::string_view fallback = {});
    static int GetInt(std::string_view key, int fallback = 0);
    static void SetString(std::string_view key, std::string_view value);
    static void SetInt(std::string_view key, int value);
    /// For a value with several parts, of which another client may have changed some. `change` returns the new text for
    /// an old text. It is called at once with this client's text, and later, on another thread, with the text in the
    /// file. It must therefore own all data that it uses.
    static void Change(std::string_view key, std::function<std::string(const std::string& old)> change);
};

}  // namespace engine
