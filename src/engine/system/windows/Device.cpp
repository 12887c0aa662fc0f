#include "engine/system/Device.h"

#include <windows.h>

#include <system_error>

#include "Zevrin.CoreModule/Errors.h"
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
        const std::error_code error(static_cast<int>(GetLastError()), std::system_category());
        throw zevrin::IOError("无法启动 " + path + "：" + error.message());
    }
    CloseHandle(process.hThread);
    CloseHandle(process.hProcess);
}

}  // namespace engine
