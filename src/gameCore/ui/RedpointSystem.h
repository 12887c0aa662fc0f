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

/// The open red-dot keys and the badges that show them. Keys form a tree by their dots: opening "RoleView.Equip" also
/// lights "RoleView".
class RedpointSystem {
public:
    /// Whether `key` is `nodeKey` or one of its descendants.
    static bool MatchKey(std::string_view nodeKey, std::string_view key);

    /// An empty key is ignored.
    void Register(const std::string& key, Redpoint* rp);
    /// Returns whether the badge was listed under that key.
    bool Unregister(const std::string& key, Redpoint* rp);

    void EnableRedpoint(const std::string& key);
    void DisableRedpoint(const std::string& key);
    /// The key or one of its descendants is open.
    bool IsRedpointOpen(std::string_view key) const;
    void RefreshRedpoints();

private:
    using Badges = std::vector<Ref<Redpoint>>;
    static void ShowAll(Badges& badges, bool lit);

    std::map<std::string, Badges, std::less<>> redPoints;
    std::set<std::string, std::less<>> openedKeys;
};

}  // namespace tyrsk
