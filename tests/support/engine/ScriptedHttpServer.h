#pragma once

#include <functional>
#include <memory>
#include <string>

namespace support {

/// A server on loopback that answers each request with the bytes that a script returns. They need not be valid HTTP.
class ScriptedHttpServer {
public:
    struct Answer {
        std::string bytes;
        bool holdOpen = false;  ///< keep the connection open without sending more
    };
    /// Receives the whole request, with its head and body. Runs on the server's thread.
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
