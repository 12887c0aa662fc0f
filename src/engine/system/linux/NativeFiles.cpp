#include "engine/system/NativeFiles.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>

namespace engine {

std::string NativeFiles::Absolute(const std::string& path) {
    return std::filesystem::absolute(path).lexically_normal();
}

Files::Stream NativeFiles::Open(const std::string& path, const char* mode) {
    return {std::fopen(path.c_str(), (std::string(mode) + "e").c_str()), std::fclose};
}

Files::Stream NativeFiles::Create(const std::string& path, Files::Access access) {
    const mode_t permissions = access == Files::Access::OwnerOnly ? 0600 : 0666;
    const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, permissions);
    return {file < 0 ? nullptr : fdopen(file, "wb"), std::fclose};
}

bool NativeFiles::Flush(std::FILE* file) {
    return fdatasync(fileno(file)) == 0;
}

std::error_code NativeFiles::Rename(const std::string& from, const std::string& to) {
    std::error_code error;
    std::filesystem::rename(from, to, error);
    return error;
}

std::error_code NativeFiles::Remove(const std::string& path) {
    std::error_code error;
    std::filesystem::remove_all(path, error);
    return error;
}

bool NativeFiles::IsFull(const std::error_code& error) {
    const int code = error.value();
    return code == ENOSPC || code == EDQUOT || code == EFBIG;
}

}  // namespace engine
