#include "engine/system/Platform.h"

#include <ifaddrs.h>
#include <net/if.h>

#include <cstdlib>
#include <memory>

namespace engine {

static std::string UserFolder(const char* variable, const char* underHome) {
    if (const char* base = std::getenv(variable); base && base[0] == '/') return std::string(base) + "/tyrsk";
    const char* home = std::getenv("HOME");
    return std::string(home ? home : ".") + underHome + "/tyrsk";
}

std::string Platform::UserDataFolder() {
    return UserFolder("XDG_DATA_HOME", "/.local/share");
}

std::string Platform::UserConfigFolder() {
    return UserFolder("XDG_CONFIG_HOME", "/.config");
}

std::vector<std::string> Platform::FontFolders() {
    return {"/usr/share/fonts/truetype/lxgw-wenkai", "/usr/share/fonts/truetype/noto"};
}

bool Platform::IsConnected() {
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0) return true;
    const std::unique_ptr<ifaddrs, void (*)(ifaddrs*)> owner(first, freeifaddrs);
    for (const ifaddrs* entry = first; entry; entry = entry->ifa_next) {
        const int family = entry->ifa_addr ? entry->ifa_addr->sa_family : AF_UNSPEC;
        const bool connected = (entry->ifa_flags & (IFF_RUNNING | IFF_LOOPBACK)) == IFF_RUNNING;
        if (connected && (family == AF_INET || family == AF_INET6)) return true;
    }
    return false;
}

}  // namespace engine
