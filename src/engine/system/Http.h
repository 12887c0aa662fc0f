#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"

namespace engine {

enum class HttpMethod { Get, Put, Post };

enum class HttpResult {
    InProgress,
    Success,
    ConnectionError,      ///< no complete answer: refused, cut off or timed out
    CertificateError,     ///< the system does not trust the server's certificate
    ProtocolError,        ///< an answer with a status other than 2xx
    DataProcessingError,  ///< the answer was too large or had invalid content
    StorageError,         ///< the answer could not be written to its file
};

/// Returns the enumerator's name.
std::string_view ToString(HttpResult result);

using HttpFields = std::vector<std::pair<std::string, std::string>>;

struct HttpOptions {
    /// For `maxBytes`, when a large file is downloaded into memory.
    static constexpr int64_t kFileBytes = 256 << 20;

    std::string url;
    HttpMethod method = HttpMethod::Get;
    std::vector<uint8_t> body;
    HttpFields headers;
    /// The time limit for the whole exchange, in seconds of real time; 0 for none.
    float timeout = 0;
    /// The request fails after this many seconds in which no data arrived, or hardly any; 0 for no limit.
    float stallTimeout = 30;
    /// If set, the answer is written to this file instead of memory. The file is removed if the request fails.
    std::string downloadPath;
    /// The request fails if the answer is longer.
    int64_t maxBytes = 4 << 20;
};

/// One exchange over http or https, which checks certificates. It never blocks. Calling IsDone on a pending request
/// advances all pending requests, so call it in every frame. Destroying the request aborts it.
class HttpRequest {
public:
    explicit HttpRequest(HttpOptions options);
    ~HttpRequest();

    bool IsDone();
    HttpResult Result() const;
    bool Succeeded() const { return Result() == HttpResult::Success; }
    /// 0 when there was no answer.
    int StatusCode() const;
    /// Empty unless the request failed.
    const std::string& ErrorText() const;

    const std::vector<uint8_t>& Data() const;
    std::string Text() const;

    int64_t DownloadedBytes() const;
    /// From 0 to 1, or 0 while the size is unknown.
    float Progress() const;

private:
    friend class HttpClient;
    struct Transfer;
    std::unique_ptr<Transfer> transfer;
};

/// The connections that all HttpRequests share.
class HttpClient : public zevrin::Singleton<HttpClient> {
public:
    HttpClient();
    ~HttpClient();

    int PendingCount() const { return static_cast<int>(pending.size()); }
    /// Waits until something happens to a pending request, or the time is over. For loops that wait for a request.
    void WaitForActivity(int milliseconds);

    /// A factor for all time-outs, so that tests need not wait for them.
    float timeoutScale = 1;

private:
    friend class HttpRequest;
    void Advance();

    void* multi;
    std::vector<HttpRequest::Transfer*> pending;
};

/// Returns the body of a form, such as "a=1&b=x%20y".
std::string EncodeForm(const HttpFields& form);

}  // namespace engine
