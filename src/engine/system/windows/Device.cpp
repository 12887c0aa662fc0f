#include "engine/system/Device.h"

#include <windows.h>

#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Paths.h"

namespace engine {

using zevrin::Paths::ToNative;

std::string Device::MachineIdentity() {
    // The installation of Windows creates this value.
    wchar_t identity[64] = {};
    DWORD size = sizeof identity;
    RegGetValueW(HKEY_LOCAL_MACHINE, L"SOFTWARE\\Microsoft\\Cryptography", L"MachineGuid",
                 RRF_RT_REG_SZ | RRF_SUBKEY_WOW6464KEY, nullptr, identity, &size);
    return zevrin::Paths::FromNative(identity);
}

void LaunchProgram(const std::string& path) {
    std::wstring command = ToNative("\"" + path + "\"");
    STARTUPINFOW start{.cb = sizeof start};
    PROCESS_INFORMATION process{};
    if (!CreateProcessW(nullptr, command.data(), nullptr, nullptr, false, 0, nullptr, nullptr, &start, &process)) {
        return zevrin::Logger::Warn("Cannot start {0}: error {1}", path, GetLastError());
    }
    CloseHandle(process.hThread);
    CloseHandle(process.hProcess);
}

}  // namespace engine
