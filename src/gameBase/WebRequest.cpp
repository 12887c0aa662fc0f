#include "gameBase/WebRequest.h"

namespace tyrsk {

static Routine PostOnce(WebRequest::Result& result, HttpOptions options) {
    HttpRequest request(std::move(options));
    while (!request.IsDone()) co_await NextFrame();
    result = {request.StatusCode(), std::string(ToString(request.Result())), request.Data()};
}

Routine WebRequest::Post(Result& result, std::string url, HttpFields form, HttpFields headers,
                         std::optional<LoopArgs> loopArgs) {
    const std::string body = EncodeForm(form);
    const HttpOptions options{.url = std::move(url),
                              .method = HttpMethod::Post,
                              .body = {body.begin(), body.end()},
                              .headers = std::move(headers)};
    return Loop(
        result, [options](Result& attempt) { return PostOnce(attempt, options); }, std::move(loopArgs));
}

Routine WebRequest::Loop(Result& result, std::function<Routine(Result&)> request, std::optional<LoopArgs> loopArgs) {
    for (int repetitions = 0;; ++repetitions) {
        co_await request(result);
        if (!loopArgs || (loopArgs->AbortUntil && loopArgs->AbortUntil(result))) co_return;
        if (loopArgs->Count != 0 && repetitions >= loopArgs->Count) co_return;
        co_await Seconds(static_cast<float>(loopArgs->MsDelay) / 1000);
    }
}

}  // namespace tyrsk
