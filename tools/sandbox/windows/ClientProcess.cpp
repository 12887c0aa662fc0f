#include "sandbox/ClientProcess.h"

#include <windows.h>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Paths.h"

namespace sandbox {

using zevrin::Paths::ToNative;

ClientProcess::ClientProcess(const std::string& program, const std::string& folder) {
    // The client inherits this. Each player thus has settings and a stored account of their own.
    SetEnvironmentVariableW(L"APPDATA", ToNative(folder + "/config").c_str());
    std::wstring command = ToNative("\"" + program + "\"");
    STARTUPINFOW start{.cb = sizeof start};
    PROCESS_INFORMATION started{};
    if (!CreateProcessW(nullptr, command.data(), nullptr, nullptr, false, 0, nullptr, ToNative(folder).c_str(), &start,
                        &started)) {
        const std::string error = std::to_string(GetLastError());
        throw zevrin::IOError("无法启动 " + program + "（错误 " + error + "）。请检查杀毒软件，或重新解压游戏。");
    }
    CloseHandle(started.hThread);
    process = reinterpret_cast<intptr_t>(started.hProcess);
}

ClientProcess::~ClientProcess() {
    const auto handle = reinterpret_cast<HANDLE>(process);
    if (!ExitCode()) TerminateProcess(handle, 1);
    CloseHandle(handle);
}

std::optional<int> ClientProcess::ExitCode() {
    const auto handle = reinterpret_cast<HANDLE>(process);
    DWORD code = 0;
    if (!exitCode && WaitForSingleObject(handle, 0) == WAIT_OBJECT_0 && GetExitCodeProcess(handle, &code)) {
        exitCode = static_cast<int>(code);
    }
    return exitCode;
}

}  // namespace sandbox
