#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Keeps secrets between runs. They are encrypted in the user's configuration folder, and their key is in the data
/// folder. Only that user can read the two files. A copy of the configuration folder alone therefore reveals no
/// secrets. A store that is damaged or has lost its key counts as empty. If saving fails, a warning is logged.
///
/// The secrets belong together, like a name and its password. A running client therefore uses its own secrets, even
/// when another client changes the files. Setting a secret replaces all secrets in the files. Removing a secret leaves
/// the files unchanged if another client has written them.
class CredentialStore {
public:
    /// Returns an empty text when there is no such secret.
    static std::string Get(std::string_view name);
    static void Set(std::string_view name, std::string_view secret);
    static void Remove(std::string_view name);
};

}  // namespace engine
