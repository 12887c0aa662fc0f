#pragma once

#include <exception>
#include <string_view>
#include <typeinfo>

namespace zevrin {

void LogEscapedException(std::string_view where, const std::exception& error);
void LogEscapedException(const std::type_info& where, const std::exception& error);

/// Runs a callback. An exception that it throws is logged and not passed on. `where` is a text or a type, for the log.
template <class Where, class F>
void Guarded(const Where& where, F&& callback) {
    try {
        callback();
    } catch (const std::exception& error) {
        LogEscapedException(where, error);
    }
}

}  // namespace zevrin
