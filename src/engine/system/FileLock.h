#pragma once

#include <string>

namespace engine {

/// Keeps the user's other clients from a file or folder while this one changes it. What is written must be read anew
/// once the lock is taken. Something that cannot be locked at all, as on some network drives, counts as free.
class FileLock {
public:
    FileLock() = default;
    /// Waits for the others, however long: for what is written at once.
    explicit FileLock(const std::string& path);
    ~FileLock() { Release(); }
    FileLock(const FileLock&) = delete;
    FileLock& operator=(const FileLock&) = delete;

    /// False while another client has it. Makes an empty file when there is nothing.
    bool TryTake(const std::string& path);
    void Release();

private:
    int file = -1;
};

}  // namespace engine
