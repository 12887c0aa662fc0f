#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Keeps secrets between runs. They are encrypted in the user's configuration folder, and their key is in the data
/// folder. Only that user can read the two files. A copy of the configuration folder alone therefore reveals no
/// secrets. A store that is damaged or has lost its key counts as empty. Changes are saved in the background
/// (SaveQueue). If that fails, a warning is logged.
///
/// The secrets belong together, like a name and its password. So the secrets of two clients are never mixed: each
/// client loads all secrets once, and then uses this copy. Set writes the whole copy to the files. Remove does so only
/// if no other client has changed the files since.
class CredentialStore {
public:
    /// Returns an empty text when there is no such secret.
    static std::string Get(std::string_view name);
    static void Set(std::string_view name, std::string_view secret);
    static void Remove(std::string_view name);
};

}  // namespace engine
