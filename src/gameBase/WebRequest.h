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

/// An HTTP POST of a form, with optional repetition, for routines to wait on:
///
///     WebRequest::Result result;
///     co_await WebRequest::Post(result, url, {{"name", name}});
class WebRequest {
public:
    struct Result {
        std::string GetText() const { return {data.begin(), data.end()}; }

        int64_t code = 0;     ///< the HTTP status; 0 when no answer came
        std::string message;  ///< the name of the HttpResult
        std::vector<uint8_t> data;
    };

    struct LoopArgs {
        uint16_t Count = 0;  ///< repetitions after the first attempt; 0 for no limit
        uint16_t MsDelay = 0;
        std::function<bool(const Result&)> AbortUntil;  ///< true ends the repetition
    };

    static Routine Post(Result& result, std::string url, HttpFields form, HttpFields headers = {},
                        std::optional<LoopArgs> loopArgs = std::nullopt);
    /// Leaves the last attempt's outcome in `result`. An attempt that throws ends the loop.
    static Routine Loop(Result& result, std::function<Routine(Result&)> request, std::optional<LoopArgs> loopArgs);
};

}  // namespace tyrsk
