#pragma once

#include <functional>
#include <memory>
#include <string>

namespace support {

/// A loopback server that answers each request with whatever bytes its script gives, well-formed or not.
class ScriptedHttpServer {
public:
    struct Answer {
        std::string bytes;
        bool holdOpen = false;  ///< go silent instead of closing
    };
    /// Gets the whole request, head and body. Runs on the server's thread.
    using Script = std::function<Answer(const std::string& request)>;

    static Answer Reply(int status, const std::string& body);

    explicit ScriptedHttpServer(Script script);
    ~ScriptedHttpServer();

    /// "http://127.0.0.1:PORT"
    std::string Url() const;

private:
    struct State;
    std::unique_ptr<State> state;
};

}  // namespace support
