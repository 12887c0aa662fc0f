#include "engine/script/DebugService.h"

#include <array>
#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <set>

#include "engine/script/Interpreter.h"

namespace engine {
namespace {

using asio::ip::tcp;

constexpr size_t kMaxLine = 1024;

std::string Describe(const Interpreter& interpreter, std::string_view path) try {
    const ScriptValue value = interpreter.Find(path);
    if (!value.TryAs<ScriptRef>()) return value.ToString() + "\n";
    std::set<std::string> lines;
    for (const auto& [key, entry] : value.AsRef().Entries()) lines.insert(key.ToString() + " = " + entry.ToString());
    std::string text;
    for (const std::string& line : lines) text += line + "\n";
    return text;
} catch (const ScriptError& error) {
    return error.what() + std::string("\n");
}

}  // namespace

struct DebugService::Sockets {
    explicit Sockets(uint16_t port) : acceptor(context, {asio::ip::address_v4::loopback(), port}) {
        acceptor.non_blocking(true);
    }

    void Accept() {
        asio::error_code error;
        tcp::socket next = acceptor.accept(error);
        if (error) return;
        peer = std::move(next);
        peer.non_blocking(true, error);
        received.clear();
        unsent.clear();
    }

    /// Reads only when everything has been sent. Otherwise, answers would pile up for a peer that does not read them.
    void Transfer() {
        asio::error_code error;
        if (unsent.empty()) {
            std::array<char, kMaxLine> bytes;
            received.append(bytes.data(), peer.read_some(asio::buffer(bytes), error));
        } else {
            unsent.erase(0, peer.write_some(asio::buffer(unsent), error));
        }
        if ((error && error != asio::error::would_block) || received.size() > 2 * kMaxLine) peer.close(error);
    }

    asio::io_context context;
    tcp::acceptor acceptor;
    tcp::socket peer{context};
    std::string received;
    std::string unsent;
};

DebugService::DebugService(const Interpreter& interpreter, uint16_t port)
    : interpreter(interpreter), sockets(std::make_unique<Sockets>(port)) {}

DebugService::~DebugService() = default;

uint16_t DebugService::Port() const {
    return sockets->acceptor.local_endpoint().port();
}

void DebugService::Poll() {
    sockets->Accept();
    if (!sockets->peer.is_open()) return;
    sockets->Transfer();
    std::string& received = sockets->received;
    for (size_t end; (end = received.find('\n')) != std::string::npos; received.erase(0, end + 1)) {
        sockets->unsent += Describe(interpreter, received.substr(0, end)) + "\n";
    }
}

}  // namespace engine
