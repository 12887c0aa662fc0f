#pragma once

#include <memory>
#include <string>
#include <vector>

#include "sandbox/Rules.h"

namespace sandbox {

class Sandbox;

/// A PUT to the account address, raised as an event. The rule that knows the action writes the reply:
///
///     ON(AccountRequest) {
///         if (event.action == 'Z') event.reply = R"({"errorCode":0})";
///     }
struct AccountRequest {
    char action;
    /// Of the client's first configuration pack; empty when it sent none.
    std::string checksum;
    /// What follows the header.
    ConstSegment body;
    /// Left empty, the answer is "400 Bad Request".
    std::string& reply;
};

/// What a test has the web server do in place of its usual answer.
struct WebFault {
    enum Kind {
        Status,   ///< answer with `status`
        Replace,  ///< answer with `body`
        Cut,      ///< announce the whole answer, send half and hang up
        Stall,    ///< send half and go silent until Heal
        Endless,  ///< send until the client hangs up
    };

    Kind kind;
    std::string body{};
    int status = 500;
    /// How many requests it strikes; negative for all.
    int times = -1;
};

/// The update server and the account server, on one free loopback port. Files are served by threads of its own; account
/// requests wait for Update, so that their rules run where all others do.
class WebServer {
public:
    static constexpr char kAccountPath[] = "/account";

    /// Serves the files below `root`, the packer's "server" folder.
    WebServer(Sandbox& sandbox, std::string root);
    ~WebServer();

    /// Answers the account requests that have arrived.
    void Update();

    /// "http://127.0.0.1:PORT"
    std::string Url() const;
    /// The text of an "appConfig.json" that points a client here.
    std::string ClientConfig() const;

    // For tests

    /// Adds a file, or hides one: `content` is what the paths that end in `pathEnd` hold from now on.
    void Offer(std::string pathEnd, std::string content);
    /// Strikes the requests whose path ends in `pathEnd`. Of several faults the latest counts.
    void Inject(std::string pathEnd, WebFault fault);
    /// Ends all faults. Stalled answers go on.
    void Heal();
    /// The paths asked for since the last call, oldest first.
    std::vector<std::string> TakeRequests();

private:
    class Impl;
    Sandbox& sandbox;
    std::unique_ptr<Impl> impl;
};

}  // namespace sandbox
