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
    ConnectionError,      ///< no whole answer: refused, cut off, timed out, or an untrusted certificate
    ProtocolError,        ///< an answer with a status other than 2xx
    DataProcessingError,  ///< the answer was too large, or is not what it should be
    StorageError,         ///< the answer could not be written to its file
};

/// The enumerator's name.
std::string_view ToString(HttpResult result);

using HttpFields = std::vector<std::pair<std::string, std::string>>;

struct HttpOptions {
    /// The `maxBytes` for packages that are kept in memory.
    static constexpr int64_t kFileBytes = 256 << 20;

    std::string url;
    HttpMethod method = HttpMethod::Get;
    std::vector<uint8_t> body;
    HttpFields headers;
    /// For the whole exchange, in seconds of real time; 0 for none.
    float timeout = 0;
    /// The request fails after this long without a byte, or with no more than a trickle.
    float stallTimeout = 30;
    /// When set, the answer goes to this file instead of memory. A request that does not succeed removes the file.
    std::string downloadPath;
    /// A longer answer fails the request.
    int64_t maxBytes = 4 << 20;
};

/// One exchange over http or https, with certificates checked. It never blocks: it advances whenever some request is
/// asked IsDone, so poll it once a frame. Destroying it aborts it.
class HttpRequest {
public:
    explicit HttpRequest(HttpOptions options);
    ~HttpRequest();

    bool IsDone();
    HttpResult Result() const;
    bool Succeeded() const { return Result() == HttpResult::Success; }
    /// 0 when no answer came.
    int StatusCode() const;
    /// Empty unless the request failed.
    const std::string& ErrorText() const;

    const std::vector<uint8_t>& Data() const;
    std::string Text() const;

    int64_t DownloadedBytes() const;
    /// 0 to 1; 0 while the size is unknown.
    float Progress() const;

private:
    friend class HttpClient;
    struct Transfer;
    std::unique_ptr<Transfer> transfer;
};

/// The connections that a client's requests share.
class HttpClient : public zevrin::Singleton<HttpClient> {
public:
    HttpClient();
    ~HttpClient();

    int PendingCount() const { return static_cast<int>(pending.size()); }
    /// Sleeps until a pending request has news or the time is up: for a loop that runs frames faster than real time.
    void WaitForActivity(int milliseconds);

    /// Multiplies every time-out, so that a test need not sit through them.
    float timeoutScale = 1;

private:
    friend class HttpRequest;
    void Advance();

    void* multi;
    std::vector<HttpRequest::Transfer*> pending;
};

/// "a=1&b=x%20y", the body of a form.
std::string EncodeForm(const HttpFields& form);

}  // namespace engine
