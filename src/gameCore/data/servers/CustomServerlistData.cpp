/*
 * Turns the server list document into the zones and servers that this client version can enter,
 * and remembers by name which ones the player has entered. The constructor does the filtering
 * once, and the lookups then search the result. The remembered names are kept in the preferences
 * as one joined string, oldest first, and are matched against the current list at each read, so a
 * server that has left the list is passed over. The current list sits in a shared holder, which
 * InitInstanceByJson refills.
 */
#include "gameCore/data/servers/CustomServerlistData.h"

#include <algorithm>
#include <memory>
#include <sstream>

#include "Zevrin.CoreModule/CRC32.h"
#include "Zevrin.CoreModule/DataCore/Json.h"
#include "Zevrin.CoreModule/DataCore/Reflect.h"
#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/system/Preferences.h"
#include "gameCore/data/servers/Version.h"

REFLECT(tyrsk::ServerlistData);

namespace tyrsk {

namespace {

constexpr char kLoginedServsKey[] = "loginedServs";
// A server name must not contain this character, because GetServers would split it into two names.
constexpr char kNameSeparator = '#';

struct ServerListHolder : Singleton<ServerListHolder> {
    std::unique_ptr<CustomServerlistData> list;
};

// Returns a pointer into `items`, so the vector must outlive it and stay unchanged. The first of
// several equal names wins, and an empty name finds nothing.
template <class Named>
const Named* FindNamed(const std::vector<Named>& items, std::string_view name) {
    const auto found = std::ranges::find(items, name, &Named::name);
    return name.empty() || found == items.end() ? nullptr : &*found;
}

// Both bounds are included. A bound that cannot be parsed costs only this server, because the
// exception does not reach the constructor.
bool Supports(const ServData& server, const Version& client) {
    try {
        const Version lowest = Version::Parse(server.minSupportVersion);
        const Version highest = Version::Parse(server.maxSupportVersion);
        return lowest <= client && client <= highest;
    } catch (const FormatError& error) {
        Logger::Warn("the server {0} is left out: {1}", server.name, error.what());
        return false;
    }
}

ServItemData MakeItem(const ServData& server, const ZoneData& addressZone) {
    // Servers A and B that both have C as `namedest` get the checksum of C and so share one id,
    // while each keeps its own name.
    return {.name = server.name,
            .id = CRC32::GetCRC32Unicode(IsBlank(server.namedest) ? server.name : server.namedest),
            .loginUrl = addressZone.host,
            .status = server.status,
            .isNew = server.isNew,
            .zoneName = addressZone.name};
}

}  // namespace

const CustomServerlistData* CustomServerlistData::Instance() {
    return ServerListHolder::Instance().list.get();
}

void CustomServerlistData::InitInstanceByJson(std::string_view json, std::string_view versionInfo) {
    // The new list is complete before the assignment, so an exception from the parser or the
    // constructor leaves the old one in place.
    ServerListHolder::Instance().list = std::make_unique<CustomServerlistData>(
        JsonHelper::Parse<ServerlistData>(json, UnknownKeys::Ignore, InvalidItems::Skip), versionInfo);
}

const ZoneData* CustomServerlistData::FindZoneData(const ServerlistData* document, std::string_view zoneName) {
    return document ? FindNamed(document->zones, zoneName) : nullptr;
}

CustomServerlistData::CustomServerlistData(const ServerlistData& document, std::string_view versionInfo)
    : noticeInfo(document.noticeData),
      recommendServer(document.recommendServer),
      aquireOrderUrl(document.aquireOrderUrl),
      overrideUpdateABUrl(document.overrideUpdateABUrl) {
    // Outside the try block of Supports, so a malformed client version ends the construction.
    const Version client = Version::Parse(versionInfo);
    for (const ZoneData& zone : document.zones) {
        ZoneItemData kept{zone.name, zone.host, {}};
        for (const ServData& server : zone.servs) {
            if (!Supports(server, client)) continue;
            // Searches the whole document and not `zones`, so the address zone may come later or
            // have no supported server of its own. A blank or unknown name falls back to the zone
            // that lists the server.
            const ZoneData* addressZone = FindZoneData(&document, server.zonenamedest);
            kept.servs.push_back(MakeItem(server, addressZone ? *addressZone : zone));
            // Merged servers share an id, so the last one read gives the name that
            // TryGetServerName returns.
            servNameCahce[kept.servs.back().id] = server.name;
        }
        if (!kept.servs.empty()) zones.push_back(std::move(kept));
    }
}

const ServItemData* CustomServerlistData::GetServer(std::string_view servName) const {
    for (const ZoneItemData& zone : zones) {
        if (const ServItemData* server = FindNamed(zone.servs, servName)) return server;
    }
    return nullptr;
}

std::optional<ZoneItemData> CustomServerlistData::GetZone(std::string_view zoneName) const {
    if (const ZoneItemData* zone = FindNamed(zones, zoneName)) return *zone;
    // A zone in the document with this name would have been returned above. The zone built here
    // has no host, and its server list may be empty.
    if (zoneName != ZONE_NAME0) return std::nullopt;
    ZoneItemData remembered{ZONE_NAME0, {}, {}};
    GetAllLoginedServs(remembered.servs);
    return remembered;
}

const ServItemData* CustomServerlistData::GetDefaultSelectServer() const {
    const auto remembered = RememberedServers();
    // The last name is the newest, because AddLoginedServer puts it at the end.
    return remembered.empty() ? GetServer(recommendServer) : remembered.back();
}

std::vector<std::string> CustomServerlistData::GetShowZoneNameList() const {
    std::vector<std::string> names;
    for (auto zone = zones.rbegin(); zone != zones.rend(); ++zone) names.push_back(zone->name);
    if (!RememberedServers().empty()) names.push_back(ZONE_NAME0);
    return names;
}

std::optional<std::string> CustomServerlistData::TryGetServerName(int32_t servId) const {
    const auto found = servNameCahce.find(servId);
    if (found == servNameCahce.end()) return std::nullopt;
    return found->second;
}

std::vector<const ServItemData*> CustomServerlistData::RememberedServers() const {
    return GetServers(Preferences::GetString(kLoginedServsKey));
}

std::vector<const ServItemData*> CustomServerlistData::GetServers(const std::string& joinedNames) const {
    std::vector<const ServItemData*> servers;
    std::istringstream names(joinedNames);
    for (std::string name; std::getline(names, name, kNameSeparator);) {
        // With "A#X#B" stored and X gone from the list, the result is A and B. An empty piece
        // finds no server either.
        if (const ServItemData* server = GetServer(name)) servers.push_back(server);
    }
    return servers;
}

bool CustomServerlistData::GetAllLoginedServs(std::vector<ServItemData>& servs) const {
    const auto remembered = RememberedServers();
    for (const ServItemData* server : remembered) servs.push_back(*server);
    return !remembered.empty();
}

bool CustomServerlistData::GetAllLoginedServs(std::vector<std::string>& names) const {
    const auto remembered = RememberedServers();
    for (const ServItemData* server : remembered) names.push_back(server->name);
    return !remembered.empty();
}

// Replaces whatever was stored. The names must come oldest first, since GetDefaultSelectServer
// picks the last one.
void CustomServerlistData::SaveLoginedServs(const std::vector<std::string>& names) {
    std::string joined;
    for (const std::string& name : names) {
        if (!joined.empty()) joined += kNameSeparator;
        joined += name;
    }
    Preferences::SetString(kLoginedServsKey, joined);
}

void CustomServerlistData::AddLoginedServer(const std::string& serverName) const {
    // The callback holds its own copy of the list, so it does not depend on this object still
    // existing when it runs.
    Preferences::Change(kLoginedServsKey, [list = *this, serverName](const std::string& stored) {
        std::string joined;
        for (const ServItemData* server : list.GetServers(stored)) {
            // Leaving the server out here and adding it at the end moves it to the newest place
            // without a duplicate: "A#B#C" with A becomes "B#C#A". Names that are no longer in the
            // list are dropped from the stored string.
            if (server->name != serverName) joined += server->name + kNameSeparator;
        }
        return joined + serverName;
    });
}

}  // namespace tyrsk
