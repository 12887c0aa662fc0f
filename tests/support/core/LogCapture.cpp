#include "support/core/LogCapture.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <mutex>
#include <span>
#include <utility>

namespace zevrin {
namespace {

struct Entry {
    LogLevel level;
    std::string text;
    bool claimed = false;

    bool IsError() const { return level >= LogLevel::Error; }
    bool IsOpenError() const { return IsError() && !claimed; }
    bool Contains(std::string_view fragment) const { return text.find(fragment) != std::string::npos; }
};

/// The log of the running test.
struct TestLog {
    std::mutex mutex;
    std::vector<Entry> entries;
    int captures = 0;

    std::span<Entry> From(size_t first) { return std::span(entries).subspan(std::min(first, entries.size())); }
};

TestLog& Log() {
    static auto* log = new TestLog;
    return *log;
}

void Record(LogLevel level, const std::string& text) {
    std::lock_guard lock(Log().mutex);
    Log().entries.push_back({level, text});
}

/// Records only errors, unless there is a capture. Then records all levels.
void Observe() {
    Logger::SetObserver(Record, Log().captures > 0 ? LogLevel::Trace : LogLevel::Error);
}

bool ClaimAll(std::span<Entry> entries, std::string_view fragment) {
    bool found = false;
    for (Entry& entry : entries) {
        if (entry.IsError() && entry.Contains(fragment)) found = entry.claimed = true;
    }
    return found;
}

class UnclaimedErrorListener : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { Observe(); }

    // Runs before the result is printed, because the listeners are notified of a test's end in reverse order.
    void OnTestEnd(const testing::TestInfo&) override {
        std::unique_lock lock(Log().mutex);
        const std::vector<Entry> entries = std::exchange(Log().entries, {});
        lock.unlock();
        for (const Entry& entry : entries) {
            if (entry.IsOpenError()) ADD_FAILURE() << "Unexpected error in the log: " << entry.text;
        }
    }
};

[[maybe_unused]] const bool kRegistered = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new UnclaimedErrorListener);
    return true;
}();

}  // namespace

LogCapture::LogCapture() {
    std::lock_guard lock(Log().mutex);
    mFirst = Log().entries.size();
    ++Log().captures;
    Observe();
}

LogCapture::~LogCapture() {
    std::lock_guard lock(Log().mutex);
    for (const std::string& fragment : mAllowed) ClaimAll(Log().From(mFirst), fragment);
    for (const std::string& fragment : mExpected) {
        if (!ClaimAll(Log().From(mFirst), fragment)) ADD_FAILURE() << "No error was logged containing: " << fragment;
    }
    --Log().captures;
    Observe();
}

void LogCapture::ExpectError(std::string_view fragment) {
    mExpected.emplace_back(fragment);
}

void LogCapture::AllowError(std::string_view fragment) {
    mAllowed.emplace_back(fragment);
}

bool LogCapture::TakeError(std::string_view fragment) {
    std::lock_guard lock(Log().mutex);
    for (Entry& entry : Log().From(mFirst)) {
        if (!entry.IsOpenError() || !entry.Contains(fragment)) continue;
        entry.claimed = true;
        return true;
    }
    return false;
}

std::vector<std::string> LogCapture::TakeErrors() {
    std::lock_guard lock(Log().mutex);
    std::vector<std::string> texts;
    for (Entry& entry : Log().From(mFirst)) {
        if (!entry.IsOpenError()) continue;
        entry.claimed = true;
        texts.push_back(entry.text);
    }
    return texts;
}

std::vector<std::string> LogCapture::Messages(LogLevel level) const {
    std::lock_guard lock(Log().mutex);
    std::vector<std::string> texts;
    for (const Entry& entry : Log().From(mFirst)) {
        if (entry.level == level) texts.push_back(entry.text);
    }
    return texts;
}

int LogCapture::Count(LogLevel level, std::string_view fragment) const {
    std::lock_guard lock(Log().mutex);
    return static_cast<int>(std::ranges::count_if(
        Log().From(mFirst), [&](const Entry& entry) { return entry.level == level && entry.Contains(fragment); }));
}

}  // namespace zevrin
