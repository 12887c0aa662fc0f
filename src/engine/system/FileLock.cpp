#include "engine/system/FileLock.h"

#include <chrono>
#include <thread>

namespace engine {

FileLock::FileLock(const std::string& path) {
    while (!TryTake(path)) std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

}  // namespace engine
