#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "gameBase/Prelude.h"
#include "gameCore/data/servers/ServerlistData.h"

namespace tyrsk {

/// A server that the player can choose.
struct ServItemData {
    std::string name;
    int32_t id = 0;        // shared by servers that were merged
    std::string loginUrl;  // the gate, as "host:port"
    uint8_t status = 0;
    bool isNew = false;
    std::string zoneName;

    const std::string& Identity() const { return name; }
};

struct ZoneItemData {
    std::string name;
    std::string host;
    std::vector<ServItemData> servs;
};

/// The servers that this version of the client may enter, and those that the player has entered before.
class CustomServerlistData {
public:
    /// The name of the zone that contains the servers entered before.
    static constexpr char ZONE_NAME0[] = "曾经登陆";

    /// Null until a list has been read. Pointers into the list are valid until the next InitInstanceByJson.
    static const CustomServerlistData* Instance();
    /// Skips entries that cannot be read. Throws FormatError for a malformed document, and then keeps the previous
    /// list.
    static void InitInstanceByJson(std::string_view json, std::string_view versionInfo);
    static const ZoneData* FindZoneData(const ServerlistData* document, std::string_view zoneName);

    CustomServerlistData(const ServerlistData& document, std::string_view versionInfo);

    const ServItemData* GetServer(std::string_view servName) const;
    /// Also accepts ZONE_NAME0.
    std::optional<ZoneItemData> GetZone(std::string_view zoneName) const;
    /// The server that the player entered last, or else the recommended one. Null when the list has neither.
    const ServItemData* GetDefaultSelectServer() const;
    /// The newest zone first, and ZONE_NAME0 last when it has a server.
    std::vector<std::string> GetShowZoneNameList() const;
    std::optional<std::string> TryGetServerName(int32_t servId) const;

    /// The next two functions append the servers entered before that are still in the list, oldest first. They return
    /// whether there are any.
    bool GetAllLoginedServs(std::vector<ServItemData>& servs) const;
    bool GetAllLoginedServs(std::vector<std::string>& names) const;
    static void SaveLoginedServs(const std::vector<std::string>& names);
    void AddLoginedServer(const std::string& serverName) const;

    std::vector<NoticeData> noticeInfo;
    std::string recommendServer;
    std::vector<ZoneItemData> zones;
    /// Passed to the platform SDK with each payment.
    std::string aquireOrderUrl;
    /// Replaces the base address of the archives, unless it is blank.
    std::string overrideUpdateABUrl;

private:
    std::vector<const ServItemData*> RememberedServers() const;
    /// The servers with these names that are in the list.
    std::vector<const ServItemData*> GetServers(const std::string& joinedNames) const;

    std::map<int32_t, std::string> servNameCahce;
};

}  // namespace tyrsk
