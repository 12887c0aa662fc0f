#include "engine/system/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <memory>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Format.h"
#include "engine/system/Platform.h"

namespace engine {
namespace {

namespace fs = std::filesystem;
using namespace zevrin;

std::string Describe(const std::error_code& error, std::string_view action, const std::string& path) {
    const int code = error.value();
    const bool isFull = code == ENOSPC || code == EDQUOT || code == EFBIG;
    if (isFull) return "磁盘空间不足，无法写入 " + path;  // in the game's language, because the player can solve this
    return Format("cannot {0} {1}: {2}", action, path, error.message());
}

void Check(const std::error_code& error, std::string_view action, const std::string& path) {
    if (error) throw IOError(Describe(error, action, path));
}

std::error_code LastError() {
    return {errno ? errno : EIO, std::generic_category()};
}

template <class Container>
Container ReadAll(const std::string& path) {
    using File = std::unique_ptr<std::FILE, int (*)(std::FILE*)>;
    const File file(std::fopen(Files::Resolve(path).c_str(), "rbe"), std::fclose);
    // Use the size of the opened file, because another file may take its name at any moment.
    struct stat info {};
    if (!file || fstat(fileno(file.get()), &info) != 0) Check(LastError(), "read", path);
    Container content(static_cast<size_t>(info.st_size), 0);
    if (std::fread(content.data(), 1, content.size(), file.get()) != content.size()) Check(LastError(), "read", path);
    return content;
}

std::error_code WriteNew(const std::string& path, ConstSegment bytes, mode_t mode) {
    const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, mode);
    if (file < 0) return LastError();
    std::error_code error;
    while (!bytes.empty() && !error) {
        const ssize_t written = write(file, bytes.data(), bytes.size());
        if (written >= 0) {
            bytes = bytes.subspan(written);
        } else if (errno != EINTR) {
            error = LastError();
        }
    }
    // Without this, a power failure could leave an empty file under the new name.
    if (!error && fdatasync(file) != 0) error = LastError();
    if (close(file) != 0 && !error) error = LastError();
    return error;
}

std::error_code Flush(const std::string& path) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return LastError();
    const std::error_code error = fdatasync(file) != 0 ? LastError() : std::error_code();
    close(file);
    return error;
}

}  // namespace

std::string Files::Resolve(const std::string& path) {
    const Platform* platform = Platform::TryInstance();
    if (path.empty() || path[0] == '/' || !platform || platform->workingFolder.empty()) return path;
    return platform->workingFolder + "/" + path;
}

bool Files::Exists(const std::string& path) {
    std::error_code ignored;
    return fs::is_regular_file(Resolve(path), ignored);
}

bool Files::FolderExists(const std::string& path) {
    std::error_code ignored;
    return fs::is_directory(Resolve(path), ignored);
}

int64_t Files::Size(const std::string& path) {
    std::error_code error;
    const auto size = fs::file_size(Resolve(path), error);
    Check(error, "read", path);
    return static_cast<int64_t>(size);
}

std::vector<std::string> Files::List(const std::string& folder) {
    std::vector<std::string> names;
    std::error_code ignored;
    for (const auto& entry : fs::directory_iterator(Resolve(folder), ignored)) {
        if (entry.is_regular_file(ignored)) names.push_back(entry.path().filename());
    }
    std::ranges::sort(names);
    return names;
}

std::vector<uint8_t> Files::ReadAllBytes(const std::string& path) {
    return ReadAll<std::vector<uint8_t>>(path);
}

std::string Files::ReadAllText(const std::string& path) {
    return ReadAll<std::string>(path);
}

void Files::WriteAllBytes(const std::string& path, ConstSegment bytes, Access access) {
    static std::atomic<int> serial = 0;
    const fs::path target = Resolve(path);
    std::error_code error;
    if (target.has_parent_path()) fs::create_directories(target.parent_path(), error);
    Check(error, "write", path);

    const std::string aside = Format("{0}.{1}-{2}.tmp", target.string(), getpid(), serial++);
    unlink(aside.c_str());  // may have been left by a crashed process with the same process id
    error = WriteNew(aside, bytes, access == Access::OwnerOnly ? 0600 : 0666);
    if (!error) fs::rename(aside, target, error);
    if (error) unlink(aside.c_str());
    Check(error, "write", path);
}

void Files::WriteAllText(const std::string& path, std::string_view text, Access access) {
    WriteAllBytes(path, AsBytes(text), access);
}

std::string Files::WhyNotWritten(const std::string& path) {
    return Describe(LastError(), "write", path);
}

void Files::CreateFolder(const std::string& path) {
    std::error_code error;
    fs::create_directories(Resolve(path), error);
    Check(error, "create", path);
}

void Files::Move(const std::string& from, const std::string& to) {
    std::error_code error = Flush(Resolve(from));
    if (!error) fs::rename(Resolve(from), Resolve(to), error);
    Check(error, "move", from);
}

void Files::Remove(const std::string& path) {
    std::error_code error;
    fs::remove_all(Resolve(path), error);
    Check(error, "remove", path);
}

}  // namespace engine
