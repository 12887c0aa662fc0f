#pragma once

#include <memory>
#include <string>
#include <vector>

#include "sandbox/Rules.h"

namespace sandbox {

class Sandbox;

/// Raised for a PUT request to the account address. The rule for this action writes the reply:
///
///     ON(AccountRequest) {
///         if (event.action == 'Z') event.reply = R"({"errorCode":0})";
///     }
struct AccountRequest {
    char action;
    /// The version of the client's program.
    std::string version;
    /// The checksum of the client's first configuration pack; empty if the client sent none.
    std::string checksum;
    /// The bytes after the header.
    ConstSegment body;
    /// If it stays empty, the answer is "400 Bad Request".
    std::string& reply;
};

/// A fault that a test can cause in the web server's answers.
struct WebFault {
    enum Kind {
        Status,   ///< answer with `status`
        Replace,  ///< answer with `body`
        Cut,      ///< announce the full length, send half and disconnect
        Stall,    ///< send half, and the rest only after Heal
        Endless,  ///< send without end, until the client disconnects
    };

    Kind kind;
    std::string body{};
    int status = 500;
    /// The number of requests that get this fault; negative for all requests.
    int times = -1;
};

/// The update server and the account server, on one free loopback port. Its own threads serve the files. Account
/// requests wait for Update, so that their rules run on the same thread as all others.
class WebServer {
public:
    static constexpr char kAccountPath[] = "/account";

    /// `content` is the packer's output folder. Serves the files below its folders "sandbox" and "server". If both have
    /// a file, serves the one in "sandbox".
    WebServer(Sandbox& sandbox, std::string content);
    ~WebServer();

    /// Answers the account requests that have arrived.
    void Update();

    /// "http://127.0.0.1:PORT"
    std::string Url() const;
    /// Returns the text of an "appConfig.json" that connects a client to this server.
    std::string ClientConfig() const;

    // For tests

    /// From now on, serves `content` for all paths that end in `pathEnd`, even if such a file exists.
    void Offer(std::string pathEnd, std::string content);
    /// Applies the fault to requests whose path ends in `pathEnd`. If several faults match, the latest one is used.
    void Inject(std::string pathEnd, WebFault fault);
    /// Removes all faults. Stalled answers then continue.
    void Heal();
    /// Returns the paths that were requested since the last call, oldest first.
    std::vector<std::string> TakeRequests();

private:
    class Impl;
    Sandbox& sandbox;
    std::unique_ptr<Impl> impl;
};

}  // namespace sandbox
