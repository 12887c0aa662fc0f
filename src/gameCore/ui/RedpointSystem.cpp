#include "gameCore/ui/RedpointSystem.h"

#include <algorithm>

#include "gameCore/ui/Redpoint.h"

namespace tyrsk {

bool RedpointSystem::MatchKey(std::string_view nodeKey, std::string_view key) {
    return key.starts_with(nodeKey) && (key.size() == nodeKey.size() || key[nodeKey.size()] == '.');
}

void RedpointSystem::Register(const std::string& key, Redpoint* rp) {
    if (key.empty()) return;
    Badges& badges = redPoints[key];
    if (std::ranges::find(badges, rp, &Ref<Redpoint>::Get) == badges.end()) badges.emplace_back(rp);
}

bool RedpointSystem::Unregister(const std::string& key, Redpoint* rp) {
    const auto listed = redPoints.find(key);
    return listed != redPoints.end() && std::erase(listed->second, Ref(rp)) > 0;
}

void RedpointSystem::EnableRedpoint(const std::string& key) {
    openedKeys.insert(key);
    for (auto& [nodeKey, badges] : redPoints) {
        if (MatchKey(nodeKey, key)) ShowAll(badges, true);
    }
}

void RedpointSystem::DisableRedpoint(const std::string& key) {
    if (openedKeys.erase(key) > 0) RefreshRedpoints();
}

bool RedpointSystem::IsRedpointOpen(std::string_view key) const {
    return openedKeys.contains(key) ||
           std::ranges::any_of(openedKeys, [key](const std::string& opened) { return MatchKey(key, opened); });
}

void RedpointSystem::RefreshRedpoints() {
    for (auto& [nodeKey, badges] : redPoints) ShowAll(badges, IsRedpointOpen(nodeKey));
}

void RedpointSystem::ShowAll(Badges& badges, bool lit) {
    std::erase_if(badges, [](const Ref<Redpoint>& badge) { return !badge; });
    for (const auto& badge : badges) badge->SetActive(lit);
}

}  // namespace tyrsk
