#pragma once

#include <exception>
#include <string_view>

namespace engine {

void LogEscapedException(std::string_view where, const std::exception& error);

/// Runs a callback. An exception that it throws is logged and not passed on.
template <class F>
void Guarded(std::string_view where, F&& callback) {
    try {
        callback();
    } catch (const std::exception& error) {
        LogEscapedException(where, error);
    }
}

}  // namespace engine
