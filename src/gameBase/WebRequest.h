#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Routine.h"
#include "engine/system/Http.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Sends a form with an HTTP POST, and can repeat the request. Use it in routines:
///
///     WebRequest::Result result;
///     co_await WebRequest::Post(result, url, {{"name", name}});
class WebRequest {
public:
    struct Result {
        std::string GetText() const { return {data.begin(), data.end()}; }

        int64_t code = 0;     ///< the HTTP status, or 0 when there was no reply
        std::string message;  ///< the name of the HttpResult
        std::vector<uint8_t> data;
    };

    struct LoopArgs {
        uint16_t Count = 0;  ///< maximum number of repetitions after the first attempt; 0 means no limit
        uint16_t MsDelay = 0;
        std::function<bool(const Result&)> AbortUntil;  ///< returns true to stop repeating
    };

    static Routine Post(Result& result, std::string url, HttpFields form, HttpFields headers = {},
                        std::optional<LoopArgs> loopArgs = std::nullopt);
    /// Writes the result of the last attempt to `result`. An exception stops the repetitions.
    static Routine Loop(Result& result, std::function<Routine(Result&)> request, std::optional<LoopArgs> loopArgs);
};

}  // namespace tyrsk
