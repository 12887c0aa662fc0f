#pragma once

#include <memory>

namespace engine {

/// Lets one request trust the https servers that the operating system trusts.
class Certificates {
public:
    /// `request` is a request of libcurl.
    explicit Certificates(void* request);
    Certificates(const Certificates&) = delete;
    Certificates& operator=(const Certificates&) = delete;

    /// Call this after the request has refused a server's certificate. Returns true if the system may have to download
    /// other certificates first. It then does so on another thread. Repeat the request when IsSearching returns false.
    bool Search();
    bool IsSearching() const;

private:
    struct Answers;
    std::shared_ptr<Answers> answers;
};

}  // namespace engine
