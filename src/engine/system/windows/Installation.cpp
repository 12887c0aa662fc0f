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

void Rename(const std::string& from, const std::string& to) {
    const std::error_code error = NativeFiles::Rename(Files::Resolve(from), Files::Resolve(to));
    if (error) throw zevrin::IOError("cannot rename " + from + ": " + error.message());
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
