#pragma once

#include <array>
#include <exception>
#include <functional>
#include <string>
#include <string_view>

#include "Zevrin.CoreModule/Format.h"

namespace zevrin {

enum class LogLevel { Trace, Debug, Warn, Error, Fatal };

/// The process-wide log. It writes nowhere by itself: a level is off, and formats nothing, until it has a handler.
///
/// Callable from any thread; a handler runs on the thread that logs. A text without arguments is emitted as written,
/// braces included; with arguments it is a `Format`.
class Logger {
public:
    using Handler = std::function<void(const std::string&)>;
    using Observer = void (*)(LogLevel level, const std::string& text);

    /// An empty handler switches the level off.
    static void SetHandler(LogLevel level, Handler handler);
    static void SetTraceHandler(Handler handler);
    static void SetDebugHandler(Handler handler);
    static void SetWarnHandler(Handler handler);
    static void SetErrorHandler(Handler handler);
    static void SetFatalHandler(Handler handler);

    /// Shows every message from `lowest` upwards to `observer`, whichever handlers come and go. Null removes it.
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

    /// The handler gets two texts: kind, message and the stack that caught the error, then that stack alone.
    /// The observer gets one, the kind and message.
    static void Error(const std::exception& e);
    static void Fatal(const std::exception& e);

    static void Log(LogLevel level, std::string_view str, FormatArgs args);
};

}  // namespace zevrin
