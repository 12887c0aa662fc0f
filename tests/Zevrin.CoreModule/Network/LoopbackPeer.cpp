#include "LoopbackPeer.h"

#include <array>
#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/write.hpp>
#include <chrono>

#include "Zevrin.CoreModule/Network/Framing.h"

namespace zevrin::nettest {
namespace {

using asio::ip::tcp;

constexpr std::chrono::seconds kPatience(30);
constexpr int kWindow = 16 << 10;

}  // namespace

struct LoopbackPeer::Sockets {
    /// Returns a handler that stores the result of an operation.
    auto StoreResult() {
        result = asio::error::timed_out;
        return [this](asio::error_code error, size_t bytes = 0) { result = error, receivedCount = bytes; };
    }
    /// Waits until the operation has ended.
    void Await() {
        context.restart();
        context.run_for(kPatience);
        const bool hasClientLeft = result == asio::error::eof || result == asio::error::connection_reset;
        if (result && !hasClientLeft) throw std::system_error(result, "loopback peer");
    }

    asio::io_context context;
    asio::error_code result;
    std::array<uint8_t, kWindow> received;
    size_t receivedCount = 0;
    tcp::acceptor listener{context, tcp::v4()};
    tcp::socket peer{context};
    tcp::socket backlogFiller{context};
};

LoopbackPeer::LoopbackPeer() : mSockets(std::make_unique<Sockets>()) {
    mSockets->listener.bind({asio::ip::address_v4::loopback(), 0});
}

LoopbackPeer::~LoopbackPeer() = default;

std::string LoopbackPeer::Address() const {
    return "127.0.0.1:" + std::to_string(mSockets->listener.local_endpoint().port());
}

void LoopbackPeer::Listen() {
    mSockets->listener.set_option(asio::socket_base::receive_buffer_size(kWindow));
    mSockets->listener.listen();
}

void LoopbackPeer::Stall() {
    mSockets->listener.listen(0);
    mSockets->backlogFiller.connect(mSockets->listener.local_endpoint());
}

void LoopbackPeer::Accept() {
    mReceived.Clear();
    mSockets->peer.close();
    mSockets->listener.async_accept(mSockets->peer, mSockets->StoreResult());
    mSockets->Await();
    mSockets->peer.set_option(tcp::no_delay(true));
}

void LoopbackPeer::Send(ConstSegment bytes) {
    asio::write(mSockets->peer, asio::buffer(bytes.data(), bytes.size()));
}

PacketPtr LoopbackPeer::Receive() {
    while (true) {
        if (PacketPtr packet = ReadFrame(mReceived)) return packet;
        mSockets->peer.async_read_some(asio::buffer(mSockets->received), mSockets->StoreResult());
        mSockets->Await();
        if (mSockets->result) return nullptr;
        mReceived.DiscardReadBytes();
        mReceived.Write({mSockets->received.data(), mSockets->receivedCount});
    }
}

void LoopbackPeer::Close() {
    mSockets->peer.close();
}

void LoopbackPeer::Abort() {
    mSockets->peer.set_option(asio::socket_base::linger(true, 0));
    Close();
}

}  // namespace zevrin::nettest
