#include "engine/system/Platform.h"

#include <winsock2.h>

#include <iphlpapi.h>

#include <cstdlib>
#include <vector>

#include "Zevrin.CoreModule/Paths.h"

namespace engine {

static std::string FolderIn(const wchar_t* variable) {
    const wchar_t* const folder = _wgetenv(variable);
    return folder ? zevrin::Paths::FromNative(folder) : ".";
}

std::string Platform::UserDataFolder() {
    return FolderIn(L"LOCALAPPDATA") + "/tyrsk";
}

std::string Platform::UserConfigFolder() {
    return FolderIn(L"APPDATA") + "/tyrsk";
}

std::vector<std::string> Platform::FontFolders() {
    // Fonts of the whole machine, and of this user.
    return {FolderIn(L"SystemRoot") + "/Fonts", FolderIn(L"LOCALAPPDATA") + "/Microsoft/Windows/Fonts"};
}

bool Platform::IsConnected() {
    constexpr ULONG kFlags = GAA_FLAG_SKIP_ANYCAST | GAA_FLAG_SKIP_MULTICAST | GAA_FLAG_SKIP_DNS_SERVER;
    std::vector<IP_ADAPTER_ADDRESSES> adapters(64);
    ULONG result = 0;
    do {
        auto size = static_cast<ULONG>(adapters.size() * sizeof adapters[0]);
        result = GetAdaptersAddresses(AF_UNSPEC, kFlags, nullptr, adapters.data(), &size);
        if (result == ERROR_BUFFER_OVERFLOW) adapters.resize(size / sizeof adapters[0] + 1);
    } while (result == ERROR_BUFFER_OVERFLOW);
    if (result == ERROR_NO_DATA) return false;
    if (result != ERROR_SUCCESS) return true;
    for (const IP_ADAPTER_ADDRESSES* entry = adapters.data(); entry; entry = entry->Next) {
        const bool isLoopback = entry->IfType == IF_TYPE_SOFTWARE_LOOPBACK;
        if (!isLoopback && entry->OperStatus == IfOperStatusUp && entry->FirstUnicastAddress) return true;
    }
    return false;
}

}  // namespace engine
