#include "engine/system/FileLock.h"

#include <windows.h>

#include <filesystem>
#include <utility>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Paths.h"
#include "engine/system/Crypto.h"
#include "engine/system/Files.h"

namespace engine {

using namespace zevrin;

namespace {

/// Returns a text that identifies a folder, however its path is spelled; "" when there is no such folder.
std::string IdentityOf(const std::string& folder) {
    const HANDLE handle =
        CreateFileW(Paths::ToNative(folder).c_str(), 0, FILE_SHARE_READ | FILE_SHARE_WRITE | FILE_SHARE_DELETE, nullptr,
                    OPEN_EXISTING, FILE_FLAG_BACKUP_SEMANTICS, nullptr);
    BY_HANDLE_FILE_INFORMATION info;
    const bool isKnown = handle != INVALID_HANDLE_VALUE && GetFileInformationByHandle(handle, &info);
    if (handle != INVALID_HANDLE_VALUE) CloseHandle(handle);
    return isKnown ? Format("{0}-{1}-{2}", info.dwVolumeSerialNumber, info.nFileIndexHigh, info.nFileIndexLow) : "";
}

}  // namespace

// A lock is an event of the system with the file's name in it, which exists as long as a client has it open. The file
// itself cannot serve as a lock, because Windows could then not replace it.
bool FileLock::TryTake(const std::string& path) {
    Release();
    const std::string resolved = Files::Absolute(path);
    const bool isFolder = Files::FolderExists(resolved);
    const std::string folder = isFolder ? resolved : Paths::Parent(resolved);
    std::error_code ignored;
    std::filesystem::create_directories(Paths::ToNative(folder), ignored);
    const std::string identity = IdentityOf(folder);
    if (identity.empty()) return true;
    const std::string name = Crypto::Md5Hex(AsBytes(identity + "/" + (isFolder ? "" : Paths::Name(resolved))));
    const HANDLE event = CreateEventW(nullptr, true, false, Paths::ToNative("Global\\tyrsk-" + name).c_str());
    const DWORD error = GetLastError();
    if (!event) return error != ERROR_ACCESS_DENIED;  // which means that another user has the lock
    handle = reinterpret_cast<intptr_t>(event);
    if (error != ERROR_ALREADY_EXISTS) return true;
    Release();
    return false;
}

void FileLock::Release() {
    if (handle != -1) CloseHandle(reinterpret_cast<HANDLE>(std::exchange(handle, -1)));
}

}  // namespace engine
