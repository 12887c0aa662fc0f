#include "support/engine/ScriptedHttpServer.h"

#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/write.hpp>
#include <thread>
#include <vector>

namespace support {

using asio::ip::tcp;

static std::string ReadRequest(tcp::socket& peer) {
    constexpr std::string_view kLength = "Content-Length: ";
    std::string request;
    char block[4096];
    asio::error_code ended;
    while (const size_t count = peer.read_some(asio::buffer(block), ended)) {
        request.append(block, count);
        const size_t headEnd = request.find("\r\n\r\n"), length = request.find(kLength);
        if (headEnd == request.npos) continue;
        const size_t bodyBytes = length < headEnd ? std::stoul(request.substr(length + kLength.size())) : 0;
        if (request.size() >= headEnd + 4 + bodyBytes) break;
    }
    return request;
}

struct ScriptedHttpServer::State {
    void AnswerNext() {
        listener.async_accept([this](asio::error_code failed, tcp::socket peer) {
            if (failed) return;
            const Answer answer = script(ReadRequest(peer));
            asio::error_code clientHasLeft;
            asio::write(peer, asio::buffer(answer.bytes), clientHasLeft);
            if (answer.holdOpen) held.push_back(std::move(peer));
            AnswerNext();
        });
    }

    const Script script;
    asio::io_context context;
    tcp::acceptor listener{context, {asio::ip::address_v4::loopback(), 0}, false};
    std::vector<tcp::socket> held;
    std::thread thread;
};

ScriptedHttpServer::Answer ScriptedHttpServer::Reply(int status, const std::string& body) {
    return {"HTTP/1.1 " + std::to_string(status) +
            " X\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body};
}

ScriptedHttpServer::ScriptedHttpServer(Script script) : state(new State{std::move(script)}) {
    state->AnswerNext();
    state->thread = std::thread([this] { state->context.run(); });
}

ScriptedHttpServer::~ScriptedHttpServer() {
    state->context.stop();
    state->thread.join();
}

std::string ScriptedHttpServer::Url() const {
    return "http://127.0.0.1:" + std::to_string(state->listener.local_endpoint().port());
}

}  // namespace support
