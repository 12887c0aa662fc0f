#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/Logger.h"

namespace zevrin {

/// Records the log messages of all threads while it exists.
///
/// Each error that is logged during a test makes the test fail, unless a capture claims the error:
///
///     LogCapture log;
///     pool.Put(nullptr);
///     EXPECT_TRUE(log.TakeError("put null!"));
///
/// An exception that is passed to `Logger::Error` is recorded as one error with the text "Kind: message".
class LogCapture {
public:
    LogCapture();
    ~LogCapture();
    LogCapture(const LogCapture&) = delete;
    LogCapture& operator=(const LogCapture&) = delete;

    /// Claims all errors that contain `fragment` and are logged while the capture exists, even before this call. The
    /// test fails if there are none.
    void ExpectError(std::string_view fragment);
    /// Like ExpectError, but the test does not fail if there are none.
    void AllowError(std::string_view fragment);

    /// Claims the oldest unclaimed error that contains `fragment`. Returns false if there is none.
    bool TakeError(std::string_view fragment);
    /// Claims and returns all unclaimed errors.
    std::vector<std::string> TakeErrors();

    /// Returns all recorded messages of one level. Does not claim errors.
    std::vector<std::string> Messages(LogLevel level) const;
    std::vector<std::string> Errors() const { return Messages(LogLevel::Error); }
    std::vector<std::string> Warnings() const { return Messages(LogLevel::Warn); }
    /// Returns how many messages of this level contain `fragment`.
    int Count(LogLevel level, std::string_view fragment = {}) const;

private:
    /// The index of the first log entry that belongs to this capture.
    size_t mFirst;
    std::vector<std::string> mExpected;
    std::vector<std::string> mAllowed;
};

}  // namespace zevrin
