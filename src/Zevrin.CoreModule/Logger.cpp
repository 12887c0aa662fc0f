#include "Zevrin.CoreModule/Logger.h"

#include <atomic>
#include <memory>
#include <mutex>

#include "Zevrin.CoreModule/TypeName.h"
#include "Zevrin.CoreModule/Utils.h"

namespace zevrin {
namespace {

constexpr size_t kLevelCount = static_cast<size_t>(LogLevel::Fatal) + 1;

struct Outputs {
    std::shared_ptr<const Logger::Handler> handler;
    Logger::Observer observer = nullptr;
};

class Level {
public:
    bool IsEnabled() const { return mEnabled.load(std::memory_order_relaxed); }

    /// Returns a copy, so that handlers run without the lock. They may then log or replace handlers themselves.
    Outputs Snapshot() {
        std::lock_guard lock(mMutex);
        return mOutputs;
    }

    template <class Member>
    void Set(Member Outputs::*member, Member value) {
        std::lock_guard lock(mMutex);
        std::swap(mOutputs.*member, value);
        mEnabled = mOutputs.handler || mOutputs.observer;
    }

private:
    std::mutex mMutex;
    Outputs mOutputs;
    std::atomic<bool> mEnabled = false;
};

Level& LevelOf(LogLevel level) {
    // Never destroyed, because static objects may still log while the process exits.
    static auto* levels = new std::array<Level, kLevelCount>;
    return (*levels)[static_cast<size_t>(level)];
}

void LogException(LogLevel level, const std::exception& e) {
    if (!Logger::IsEnabled(level)) return;
    const Outputs outputs = LevelOf(level).Snapshot();
    const std::string summary = ShortTypeName(typeid(e)) + ": " + e.what();
    if (outputs.observer) outputs.observer(level, summary);
    if (!outputs.handler) return;
    const std::string trace = Utils::GetCurrentStackTrace();
    (*outputs.handler)(summary + '\n' + trace);
    (*outputs.handler)(trace);
}

}  // namespace

void Logger::SetHandler(LogLevel level, Handler handler) {
    LevelOf(level).Set(&Outputs::handler, handler ? std::make_shared<const Handler>(std::move(handler)) : nullptr);
}

void Logger::SetTraceHandler(Handler handler) {
    SetHandler(LogLevel::Trace, std::move(handler));
}

void Logger::SetDebugHandler(Handler handler) {
    SetHandler(LogLevel::Debug, std::move(handler));
}

void Logger::SetWarnHandler(Handler handler) {
    SetHandler(LogLevel::Warn, std::move(handler));
}

void Logger::SetErrorHandler(Handler handler) {
    SetHandler(LogLevel::Error, std::move(handler));
}

void Logger::SetFatalHandler(Handler handler) {
    SetHandler(LogLevel::Fatal, std::move(handler));
}

void Logger::SetObserver(Observer observer, LogLevel lowest) {
    for (size_t i = 0; i < kLevelCount; ++i) {
        const auto level = static_cast<LogLevel>(i);
        LevelOf(level).Set(&Outputs::observer, level >= lowest ? observer : nullptr);
    }
}

bool Logger::IsEnabled(LogLevel level) {
    return LevelOf(level).IsEnabled();
}

void Logger::Error(const std::exception& e) {
    LogException(LogLevel::Error, e);
}

void Logger::Fatal(const std::exception& e) {
    LogException(LogLevel::Fatal, e);
}

void Logger::Log(LogLevel level, std::string_view str, FormatArgs args) {
    if (!IsEnabled(level)) return;
    const std::string text = args.empty() ? std::string(str) : VFormat(str, args);
    const Outputs outputs = LevelOf(level).Snapshot();
    if (outputs.observer) outputs.observer(level, text);
    if (outputs.handler) (*outputs.handler)(text);
}

}  // namespace zevrin
