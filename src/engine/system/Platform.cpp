#include "engine/system/Platform.h"

#include <SDL_misc.h>
#include <ifaddrs.h>
#include <net/if.h>

#include <cstdlib>
#include <filesystem>
#include <memory>

#include "Zevrin.CoreModule/Logger.h"
#include "engine/system/Files.h"

namespace engine {

static std::string UserFolder(const char* variable, const char* underHome) {
    if (const char* base = std::getenv(variable); base && base[0] == '/') return std::string(base) + "/tyrsk";
    const char* home = std::getenv("HOME");
    return std::string(home ? home : ".") + underHome + "/tyrsk";
}

Platform::Platform()
    : dataFolder(UserFolder("XDG_DATA_HOME", "/.local/share")),
      configFolder(UserFolder("XDG_CONFIG_HOME", "/.config")),
      assetFolder(ProgramFolder() + "/../content/package") {}

std::string Platform::Name() {
    return IsAndroid() ? "Android" : IsIOS() ? "IPhonePlayer" : "WindowsPlayer";
}

std::string Platform::PersistentDataPath() {
    Files::CreateFolder(Instance().dataFolder);
    return Instance().dataFolder;
}

bool Platform::HasNetwork() {
    if (const auto given = Instance().hasNetwork) return *given;
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0) return true;  // assume that there is a network; without one, requests fail
    const std::unique_ptr<ifaddrs, void (*)(ifaddrs*)> owner(first, freeifaddrs);
    for (const ifaddrs* entry = first; entry; entry = entry->ifa_next) {
        const int family = entry->ifa_addr ? entry->ifa_addr->sa_family : AF_UNSPEC;
        const bool connected = (entry->ifa_flags & (IFF_RUNNING | IFF_LOOPBACK)) == IFF_RUNNING;
        if (connected && (family == AF_INET || family == AF_INET6)) return true;
    }
    return false;
}

void Platform::OpenUrl(const std::string& url) {
    if (!url.starts_with("http://") && !url.starts_with("https://")) {
        zevrin::Logger::Warn("not a web address: {0}", url);
    } else if (Instance().browser) {
        Instance().browser(url);
    }
}

std::string Platform::ProgramFolder() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path();
}

void OpenInDesktopBrowser(const std::string& url) {
    if (SDL_OpenURL(url.c_str()) != 0) zevrin::Logger::Warn("cannot open {0}", url);
}

}  // namespace engine
