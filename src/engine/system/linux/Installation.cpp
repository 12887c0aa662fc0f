#include "engine/system/Installation.h"

#include <cerrno>
#include <filesystem>

#include "Zevrin.CoreModule/Errors.h"
#include "engine/system/Files.h"

namespace engine {

void Installation::RequireFree(const std::string&) {}  // Linux can move files that are in use.

void Installation::Replace(const std::string& from, const std::string& to) {
    namespace fs = std::filesystem;
    const fs::path source = Files::Resolve(from), target = Files::Resolve(to), old = target.string() + ".old";
    std::error_code error;
    if (fs::exists(target, error)) {
        // An update has no file permissions, but the new program must be executable like the old one.
        fs::permissions(source, fs::status(target).permissions(), error);
        fs::remove(old, error);
        fs::create_hard_link(target, old, error);  // fails on some file systems, which then keep no old file
    }
    fs::rename(source, target, error);
    if (error) {
        errno = error.value();
        throw zevrin::IOError(Files::WhyNotWritten(to));
    }
}

void Installation::RemoveUnusedFiles() {}  // Linux can remove files that are in use.

}  // namespace engine
