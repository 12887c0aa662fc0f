#include "engine/system/NativeFiles.h"

#include <io.h>
#include <windows.h>

#include <sddl.h>

#include <algorithm>
#include <cerrno>
#include <filesystem>
#include <initializer_list>
#include <memory>
#include <string_view>

#include "Zevrin.CoreModule/Paths.h"

namespace engine {

namespace fs = std::filesystem;
using zevrin::Paths::ToNative;

namespace {

constexpr int kAttempts = 100;
constexpr DWORD kPauseMilliseconds = 10;

std::error_code SystemError() {
    return {static_cast<int>(GetLastError()), std::system_category()};
}

/// Repeats `action` for about a second while it fails with one of these errors, because another program has the file
/// open. Virus scanners open each new file.
template <class Action>
std::error_code Retry(std::initializer_list<int> errors, Action action) {
    std::error_code error;
    for (int attempt = 0; attempt < kAttempts; ++attempt) {
        error = action();
        if (std::ranges::count(errors, error.value()) == 0) break;
        Sleep(kPauseMilliseconds);
    }
    return error;
}

Files::Stream OpenWith(const std::string& path, DWORD access, DWORD disposition, SECURITY_ATTRIBUTES* security,
                       const char* mode) {
    // With these flags, other clients may rename or remove the file while it is open.
    const DWORD sharing = FILE_SHARE_READ | FILE_SHARE_WRITE | FILE_SHARE_DELETE;
    HANDLE file = nullptr;
    const std::error_code error = Retry({ERROR_SHARING_VIOLATION}, [&] {
        file = CreateFileW(ToNative(path).c_str(), access, sharing, security, disposition, 0, nullptr);
        return file == INVALID_HANDLE_VALUE ? SystemError() : std::error_code();
    });
    if (error) {
        errno = error.default_error_condition().value();
        return {nullptr, std::fclose};
    }
    return {_fdopen(_open_osfhandle(reinterpret_cast<intptr_t>(file), 0), mode), std::fclose};
}

/// Returns whether a folder is only a link to another one. Folders of OneDrive have the same attribute, but are no
/// links.
bool IsLink(const fs::path& folder) {
    WIN32_FIND_DATAW found;
    const HANDLE search = FindFirstFileW(folder.c_str(), &found);
    if (search == INVALID_HANDLE_VALUE) return false;
    FindClose(search);
    return (found.dwFileAttributes & FILE_ATTRIBUTE_REPARSE_POINT) && IsReparseTagNameSurrogate(found.dwReserved0);
}

/// Removes a file, or a folder with its content. If `path` is a link, removes only the link.
/// std::filesystem::remove_all could repeat for ever if another program removes or renames a file in the folder.
std::error_code RemoveOnce(const fs::path& path) {
    std::error_code error, ignored;
    const bool isFolder = fs::is_directory(path, ignored);
    if (isFolder && !IsLink(path)) {
        const fs::directory_iterator end;
        for (fs::directory_iterator entry(path, ignored); entry != end; entry.increment(ignored)) {
            error = RemoveOnce(entry->path());
            if (error) return error;
        }
    }
    if (!(isFolder ? RemoveDirectoryW(path.c_str()) : DeleteFileW(path.c_str()))) error = SystemError();
    return error == std::errc::no_such_file_or_directory ? std::error_code() : error;
}

using Local = std::unique_ptr<void, HLOCAL (*)(HLOCAL)>;

/// Returns access rules that let only this user read and change a file; null if this fails.
Local OnlyThisUser() {
    HANDLE token = nullptr;
    if (!OpenProcessToken(GetCurrentProcess(), TOKEN_QUERY, &token)) return {nullptr, LocalFree};
    alignas(TOKEN_USER) char user[sizeof(TOKEN_USER) + SECURITY_MAX_SID_SIZE];
    DWORD size = 0;
    wchar_t* id = nullptr;
    const bool isKnown = GetTokenInformation(token, TokenUser, user, sizeof user, &size) &&
                         ConvertSidToStringSidW(reinterpret_cast<TOKEN_USER*>(user)->User.Sid, &id);
    CloseHandle(token);
    if (!isKnown) return {nullptr, LocalFree};

    const Local idOwner(id, LocalFree);
    const std::wstring rules = std::wstring(L"D:P(A;;FA;;;") + id + L")";  // protected from the folder's rules
    void* descriptor = nullptr;
    ConvertStringSecurityDescriptorToSecurityDescriptorW(rules.c_str(), SDDL_REVISION_1, &descriptor, nullptr);
    return {descriptor, LocalFree};
}

}  // namespace

std::string NativeFiles::Absolute(const std::string& path) {
    const std::wstring native = ToNative(path);
    std::wstring absolute(GetFullPathNameW(native.c_str(), 0, nullptr, nullptr), 0);
    absolute.resize(GetFullPathNameW(native.c_str(), absolute.size(), absolute.data(), nullptr));
    return zevrin::Paths::FromNative(absolute);
}

Files::Stream NativeFiles::Open(const std::string& path, const char* mode) {
    const bool isNew = mode[0] == 'w', writes = isNew || std::string_view(mode).find('+') != std::string_view::npos;
    return OpenWith(path, GENERIC_READ | (writes ? GENERIC_WRITE : 0), isNew ? CREATE_ALWAYS : OPEN_EXISTING, nullptr,
                    mode);
}

Files::Stream NativeFiles::Create(const std::string& path, Files::Access access) {
    if (access == Files::Access::Everyone) return OpenWith(path, GENERIC_WRITE, CREATE_NEW, nullptr, "wb");
    const Local rules = OnlyThisUser();
    SECURITY_ATTRIBUTES security{sizeof security, rules.get(), false};
    errno = EACCES;
    return rules ? OpenWith(path, GENERIC_WRITE, CREATE_NEW, &security, "wb") : Files::Stream(nullptr, std::fclose);
}

bool NativeFiles::Flush(std::FILE* file) {
    return _commit(_fileno(file)) == 0;
}

std::error_code NativeFiles::Rename(const std::string& from, const std::string& to) {
    return Retry({ERROR_SHARING_VIOLATION, ERROR_ACCESS_DENIED}, [&] {
        const bool done = MoveFileExW(ToNative(from).c_str(), ToNative(to).c_str(), MOVEFILE_REPLACE_EXISTING);
        return done ? std::error_code() : SystemError();
    });
}

std::error_code NativeFiles::Remove(const std::string& path) {
    return Retry({ERROR_SHARING_VIOLATION, ERROR_ACCESS_DENIED, ERROR_DIR_NOT_EMPTY},
                 [&] { return RemoveOnce(ToNative(path)); });
}

bool NativeFiles::IsFull(const std::error_code& error) {
    return error == std::errc::no_space_on_device;
}

}  // namespace engine
