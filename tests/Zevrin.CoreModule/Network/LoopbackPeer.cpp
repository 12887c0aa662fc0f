#include "LoopbackPeer.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <system_error>

#include "Zevrin.CoreModule/Network/Framing.h"

namespace zevrin::nettest {
namespace {

constexpr timeval kPatience{.tv_sec = 30};
constexpr int kWindow = 16 << 10;

template <class Result>
Result Checked(Result result) {
    if (result < 0) throw std::system_error(errno, std::system_category(), "loopback peer");
    return result;
}

template <class Value>
void SetOption(int socket, int level, int name, const Value& value) {
    Checked(setsockopt(socket, level, name, &value, sizeof value));
}

sockaddr_in AddressOf(int socket) {
    sockaddr_in address{};
    socklen_t size = sizeof address;
    Checked(getsockname(socket, reinterpret_cast<sockaddr*>(&address), &size));
    return address;
}

}  // namespace

LoopbackPeer::LoopbackPeer() : mListener(Checked(socket(AF_INET, SOCK_STREAM, 0))) {
    const sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    Checked(bind(mListener, reinterpret_cast<const sockaddr*>(&address), sizeof address));
}

LoopbackPeer::~LoopbackPeer() {
    for (const int socket : {mPeer, mBacklogFiller, mListener}) {
        if (socket >= 0) close(socket);
    }
}

std::string LoopbackPeer::Address() const {
    return "127.0.0.1:" + std::to_string(ntohs(AddressOf(mListener).sin_port));
}

void LoopbackPeer::Listen() {
    SetOption(mListener, SOL_SOCKET, SO_RCVTIMEO, kPatience);
    SetOption(mListener, SOL_SOCKET, SO_RCVBUF, kWindow);
    Checked(listen(mListener, SOMAXCONN));
}

void LoopbackPeer::Stall() {
    Checked(listen(mListener, 0));
    mBacklogFiller = Checked(socket(AF_INET, SOCK_STREAM, 0));
    const sockaddr_in address = AddressOf(mListener);
    Checked(connect(mBacklogFiller, reinterpret_cast<const sockaddr*>(&address), sizeof address));
}

void LoopbackPeer::Accept() {
    Close();
    mReceived.Clear();
    mPeer = Checked(accept(mListener, nullptr, nullptr));
    SetOption(mPeer, SOL_SOCKET, SO_RCVTIMEO, kPatience);
    SetOption(mPeer, IPPROTO_TCP, TCP_NODELAY, 1);
}

void LoopbackPeer::Send(ConstSegment bytes) {
    while (!bytes.empty()) bytes = bytes.subspan(Checked(send(mPeer, bytes.data(), bytes.size(), MSG_NOSIGNAL)));
}

PacketPtr LoopbackPeer::Receive() {
    while (true) {
        if (PacketPtr packet = ReadFrame(mReceived)) return packet;
        std::array<uint8_t, kWindow> piece;
        const ssize_t count = recv(mPeer, piece.data(), piece.size(), 0);
        if (count == 0 || (count < 0 && errno == ECONNRESET)) return nullptr;
        mReceived.DiscardReadBytes();
        mReceived.Write({piece.data(), static_cast<size_t>(Checked(count))});
    }
}

void LoopbackPeer::Close() {
    if (mPeer >= 0) close(std::exchange(mPeer, -1));
}

void LoopbackPeer::Abort() {
    SetOption(mPeer, SOL_SOCKET, SO_LINGER, linger{.l_onoff = 1, .l_linger = 0});
    Close();
}

}  // namespace zevrin::nettest
