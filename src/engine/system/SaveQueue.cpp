#include "engine/system/SaveQueue.h"

#include <chrono>
#include <utility>

#include "Zevrin.CoreModule/Logger.h"
#include "engine/system/FileLock.h"

namespace engine {

using namespace std::chrono_literals;
using zevrin::Logger;

constexpr auto kTimeBetweenTries = 5ms;
constexpr int kMaxTriesWhileFinishing = 400;

void SaveQueue::Add(std::string path, std::function<void()> save) {
    {
        const std::lock_guard guard(mutex);
        saves.push_back({std::move(path), std::move(save)});
    }
    added.notify_one();
    if (!thread.joinable()) thread = std::jthread([this](const std::stop_token& finishing) { Work(finishing); });
}

void SaveQueue::Finish() {
    thread = {};
}

void SaveQueue::Work(const std::stop_token& finishing) {
    std::unique_lock guard(mutex);
    while (added.wait(guard, finishing, [this] { return !saves.empty(); })) {
        const Save next = std::move(saves.front());
        saves.pop_front();
        guard.unlock();
        try {
            FileLock lock;
            WaitForLock(lock, next.path, finishing);
            next.run();
        } catch (const std::exception& error) {
            Logger::Warn(error.what());
        }
        guard.lock();
    }
}

/// Another client has the lock for a moment only, unless it hangs. This client can then still end: after two seconds,
/// it saves without the lock.
void SaveQueue::WaitForLock(FileLock& lock, const std::string& path, const std::stop_token& finishing) {
    while (!lock.TryTake(path)) {
        if (finishing.stop_requested() && ++triesWhileFinishing > kMaxTriesWhileFinishing) {
            return Logger::Warn("another client does not release {0}", path);
        }
        std::this_thread::sleep_for(kTimeBetweenTries);
    }
}

}  // namespace engine
