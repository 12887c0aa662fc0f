#include "engine/system/Installation.h"

#include <windows.h>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Paths.h"
#include "engine/system/Files.h"
#include "engine/system/NativeFiles.h"

namespace engine {
namespace {

constexpr char kUnusedFolder[] = "updateOld";

/// Throws when a call of the system has failed with this error. Windows may also deny the access to a file that another
/// program has open.
void Check(int error, const std::string& path) {
    if (error == ERROR_SHARING_VIOLATION) throw Installation::FileInUseError("其他程序正在使用文件 " + path);
    if (error == ERROR_ACCESS_DENIED) {
        throw Installation::FileInUseError("没有权限更改文件 " + path + "，请关闭其他程序，或将游戏移到其他文件夹");
    }
    if (error) throw zevrin::IOError("cannot rename " + path + ": " + std::system_category().message(error));
}

void Rename(const std::string& from, const std::string& to) {
    Check(NativeFiles::Rename(Files::Resolve(from), Files::Resolve(to)).value(), from);
}

/// Returns a path for a file that may still be in use.
std::string FreePath() {
    Files::CreateFolder(kUnusedFolder);
    for (int number = 1;; ++number) {
        const std::string path = zevrin::Format("{0}/{1}", kUnusedFolder, number);
        if (!Files::Exists(path)) return path;
    }
}

}  // namespace

void Installation::RequireFree(const std::string& path) {
    // Windows moves a file only if it can be opened like this.
    const HANDLE file =
        CreateFileW(zevrin::Paths::ToNative(Files::Resolve(path)).c_str(), DELETE,
                    FILE_SHARE_READ | FILE_SHARE_WRITE | FILE_SHARE_DELETE, nullptr, OPEN_EXISTING, 0, nullptr);
    const DWORD error = file == INVALID_HANDLE_VALUE ? GetLastError() : ERROR_SUCCESS;
    if (!error) CloseHandle(file);
    if (error != ERROR_FILE_NOT_FOUND && error != ERROR_PATH_NOT_FOUND) Check(static_cast<int>(error), path);
}

void Installation::Replace(const std::string& from, const std::string& to) {
    const std::string old = to + ".old";
    const bool replaces = Files::Exists(to);
    if (replaces) {
        // Windows can neither remove nor replace a running program, but it can rename it.
        if (Files::Exists(old)) Rename(old, FreePath());
        Rename(to, old);
    }
    try {
        Rename(from, to);
    } catch (const zevrin::IOError&) {
        if (replaces) Rename(old, to);
        throw;
    }
}

void Installation::RemoveUnusedFiles() {
    for (const std::string& name : Files::List(kUnusedFolder)) {
        DeleteFileW(zevrin::Paths::ToNative(Files::Resolve(kUnusedFolder + ("/" + name))).c_str());
    }
    RemoveDirectoryW(zevrin::Paths::ToNative(Files::Resolve(kUnusedFolder)).c_str());
}

}  // namespace engine
