#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/Lifetime.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

class Redpoint;

/// Keeps the open red-dot keys, and shows the red dots that belong to them. Dots in a key separate its levels: opening
/// "RoleView.Equip" also shows the red dots of "RoleView".
class RedpointSystem {
public:
    /// Returns whether `key` equals `nodeKey` or is below it, as "RoleView.Equip" is below "RoleView".
    static bool MatchKey(std::string_view nodeKey, std::string_view key);

    /// Ignores an empty key.
    void Register(const std::string& key, Redpoint* rp);
    /// Returns whether the red dot was registered under `key`.
    bool Unregister(const std::string& key, Redpoint* rp);

    void EnableRedpoint(const std::string& key);
    void DisableRedpoint(const std::string& key);
    /// Returns whether `key`, or a key below it, is open.
    bool IsRedpointOpen(std::string_view key) const;
    void RefreshRedpoints();

private:
    using Badges = std::vector<Ref<Redpoint>>;
    static void ShowAll(Badges& badges, bool lit);

    std::map<std::string, Badges, std::less<>> redPoints;
    std::set<std::string, std::less<>> openedKeys;
};

}  // namespace tyrsk
