#include "support/engine/ScriptedHttpServer.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <stdexcept>
#include <thread>
#include <vector>

namespace support {

static std::string ReadRequest(int peer) {
    constexpr std::string_view kLength = "Content-Length: ";
    std::string request;
    char block[4096];
    for (ssize_t count; (count = recv(peer, block, sizeof block, 0)) > 0;) {
        request.append(block, count);
        const size_t headEnd = request.find("\r\n\r\n"), length = request.find(kLength);
        if (headEnd == request.npos) continue;
        const size_t bodyBytes = length < headEnd ? std::stoul(request.substr(length + kLength.size())) : 0;
        if (request.size() >= headEnd + 4 + bodyBytes) break;
    }
    return request;
}

struct ScriptedHttpServer::State {
    void Serve(const Script& script) const {
        std::vector<int> held;
        for (int peer; (peer = accept(listener, nullptr, nullptr)) >= 0;) {
            const Answer answer = script(ReadRequest(peer));
            send(peer, answer.bytes.data(), answer.bytes.size(), MSG_NOSIGNAL);
            answer.holdOpen ? held.push_back(peer) : void(close(peer));
        }
        for (const int peer : held) close(peer);
    }

    int listener = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    std::thread thread;
};

ScriptedHttpServer::Answer ScriptedHttpServer::Reply(int status, const std::string& body) {
    return {"HTTP/1.1 " + std::to_string(status) +
            " X\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body};
}

ScriptedHttpServer::ScriptedHttpServer(Script script) : state(std::make_unique<State>()) {
    auto* const address = reinterpret_cast<sockaddr*>(&state->address);
    socklen_t size = sizeof state->address;
    if (bind(state->listener, address, size) || listen(state->listener, SOMAXCONN) ||
        getsockname(state->listener, address, &size)) {
        throw std::runtime_error("cannot listen on loopback");
    }
    state->thread = std::thread([this, script = std::move(script)] { state->Serve(script); });
}

ScriptedHttpServer::~ScriptedHttpServer() {
    shutdown(state->listener, SHUT_RDWR);
    state->thread.join();
    close(state->listener);
}

std::string ScriptedHttpServer::Url() const {
    return "http://127.0.0.1:" + std::to_string(ntohs(state->address.sin_port));
}

}  // namespace support
