#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Secrets that last between runs. They are encrypted in the user's configuration folder under a key in the data
/// folder, and only that user can read either file: a copy of the settings alone gives nothing away.
/// A store that is damaged or has lost its key is empty; a save that fails is a warning.
///
/// They belong together, as a name and its password do. So a client keeps its own while it runs, the last to set any
/// replaces them all in the files, and removing them leaves those of another client.
class CredentialStore {
public:
    /// Empty when there is none.
    static std::string Get(std::string_view name);
    static void Set(std::string_view name, std::string_view secret);
    static void Remove(std::string_view name);
};

}  // namespace engine
