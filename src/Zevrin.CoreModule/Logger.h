#pragma once

#include <array>
#include <exception>
#include <functional>
#include <string>
#include <string_view>

#include "Zevrin.CoreModule/Format.h"

namespace zevrin {

enum class LogLevel { Trace, Debug, Warn, Error, Fatal };

/// The log of the whole process. It has no output of its own: messages of a level are ignored until that level has a
/// handler or an observer.
///
/// Thread-safe. Handlers run on the thread that logs. A text without arguments is written unchanged, including braces.
/// With arguments, it is formatted by `Format`.
class Logger {
public:
    using Handler = std::function<void(const std::string&)>;
    using Observer = void (*)(LogLevel level, const std::string& text);

    /// Replaces the level's handler. An empty handler removes it.
    static void SetHandler(LogLevel level, Handler handler);
    static void SetTraceHandler(Handler handler);
    static void SetDebugHandler(Handler handler);
    static void SetWarnHandler(Handler handler);
    static void SetErrorHandler(Handler handler);
    static void SetFatalHandler(Handler handler);

    /// Passes every message of level `lowest` or above to `observer`, in addition to the handlers. Null removes the
    /// observer.
    static void SetObserver(Observer observer, LogLevel lowest);

    static bool IsEnabled(LogLevel level);

    template <class... Args>
    static void Trace(std::string_view str, const Args&... args) {
        Log(LogLevel::Trace, str, std::array<FormatArg, sizeof...(Args)>{args...});
    }
    template <class... Args>
    static void Debug(std::string_view str, const Args&... args) {
        Log(LogLevel::Debug, str, std::array<FormatArg, sizeof...(Args)>{args...});
    }
    template <class... Args>
    static void Warn(std::string_view str, const Args&... args) {
        Log(LogLevel::Warn, str, std::array<FormatArg, sizeof...(Args)>{args...});
    }
    template <class... Args>
    static void Error(std::string_view str, const Args&... args) {
        Log(LogLevel::Error, str, std::array<FormatArg, sizeof...(Args)>{args...});
    }
    template <class... Args>
    static void Fatal(std::string_view str, const Args&... args) {
        Log(LogLevel::Fatal, str, std::array<FormatArg, sizeof...(Args)>{args...});
    }

    /// Calls the handler twice: with the error's type, message and current stack trace, then with the stack trace
    /// alone. Calls the observer once, with the type and message.
    static void Error(const std::exception& e);
    static void Fatal(const std::exception& e);

    static void Log(LogLevel level, std::string_view str, FormatArgs args);
};

}  // namespace zevrin
