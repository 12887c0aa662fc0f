#pragma once

// The server-list document as the account server sends it. The field names are its JSON keys.

#include <cstdint>
#include <string>
#include <vector>

namespace tyrsk {

struct ServData {
    std::string name;
    std::string namedest;      // the server that this one was merged into
    std::string zonenamedest;  // the zone whose gate this server uses, if not its own zone
    std::string minSupportVersion;
    std::string maxSupportVersion;
    uint8_t status = 0;
    bool isNew = false;
};

struct ZoneData {
    std::string name;
    std::string host;  // the gate, as "host:port"
    std::vector<ServData> servs;
};

struct NoticeData {
    std::string tittle;
    std::string content;  // rich text

    const std::string& Identity() const { return tittle; }
};

struct ServerlistData {
    std::string recommendServer;
    std::vector<ZoneData> zones;
    std::vector<NoticeData> noticeData;
    std::string aquireOrderUrl;
    std::string overrideUpdateABUrl;
};

}  // namespace tyrsk
