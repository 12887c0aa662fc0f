#include "engine/system/RepeatLimit.h"

#include "Zevrin.CoreModule/Format.h"

namespace engine {

void RepeatLimit::Write(const std::string& line, Clock::time_point now) {
    const std::lock_guard lock(mutex);
    if (now - minuteBegin >= std::chrono::minutes(1)) {
        ReportLocked();
        minuteBegin = now;
    }
    if (++counts[line] <= kMostPerMinute) write(line);
}

void RepeatLimit::Report() {
    const std::lock_guard lock(mutex);
    ReportLocked();
}

void RepeatLimit::ReportLocked() {
    for (const auto& [line, count] : counts) {
        if (count > kMostPerMinute) write(zevrin::Format("{0} more times: {1}", count - kMostPerMinute, line));
    }
    counts.clear();
}

}  // namespace engine
