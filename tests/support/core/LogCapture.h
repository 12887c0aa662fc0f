#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/Logger.h"

namespace zevrin {

/// Records what is logged, on any thread, while it lives.
///
/// Every error that is logged during a test fails that test, unless a capture claims it:
///
///     LogCapture log;
///     pool.Put(nullptr);
///     EXPECT_TRUE(log.TakeError("put null!"));
///
/// An exception given to `Logger::Error` is one error, "Kind: message".
class LogCapture {
public:
    LogCapture();
    ~LogCapture();
    LogCapture(const LogCapture&) = delete;
    LogCapture& operator=(const LogCapture&) = delete;

    /// Claims the errors containing `fragment`, whether logged before this call or after it. The test fails if there
    /// has been none by the time the capture ends.
    void ExpectError(std::string_view fragment);
    /// The same, but there need not be any.
    void AllowError(std::string_view fragment);

    /// Claims the oldest unclaimed error containing `fragment`; false when there is none.
    bool TakeError(std::string_view fragment);
    /// Claims and returns all unclaimed errors.
    std::vector<std::string> TakeErrors();

    /// Everything recorded at one level. Looking claims nothing.
    std::vector<std::string> Messages(LogLevel level) const;
    std::vector<std::string> Errors() const { return Messages(LogLevel::Error); }
    std::vector<std::string> Warnings() const { return Messages(LogLevel::Warn); }
    /// How many messages of that level contain `fragment`.
    int Count(LogLevel level, std::string_view fragment = {}) const;

private:
    /// The first entry of the running test's log that this capture sees.
    size_t mFirst;
    std::vector<std::string> mExpected;
    std::vector<std::string> mAllowed;
};

}  // namespace zevrin
