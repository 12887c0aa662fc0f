#pragma once

#include <cstdint>
#include <string>

namespace engine {

/// Prevents the user's other clients from changing a file or folder while this one changes it. After taking the lock,
/// read the content again before changing it. Where locks are not supported, as on some network drives, taking one
/// always succeeds.
class FileLock {
public:
    FileLock() = default;
    /// Waits until no other client has the lock, however long that takes. Use this only for changes that take a moment.
    explicit FileLock(const std::string& path);
    ~FileLock() { Release(); }
    FileLock(const FileLock&) = delete;
    FileLock& operator=(const FileLock&) = delete;

    /// Returns false when another client has the lock, or has just replaced the file. May create an empty file if
    /// `path` does not exist.
    bool TryTake(const std::string& path);
    void Release();

private:
    intptr_t handle = -1;
};

}  // namespace engine
