#include "sandbox/Socket.h"

#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>

namespace sandbox {

using asio::ip::tcp;

struct Socket::Impl {
    size_t Checked(size_t moved) {
        if (error && error != asio::error::would_block) stream.close(error);
        return moved;
    }

    tcp::socket stream;
    asio::error_code error{};
};

Socket::Socket(std::unique_ptr<Impl> impl) : impl(std::move(impl)) {}
Socket::~Socket() = default;

bool Socket::IsOpen() const {
    return impl->stream.is_open();
}

int Socket::PeerPort() const {
    asio::error_code error;
    return impl->stream.remote_endpoint(error).port();
}

size_t Socket::Read(zevrin::Segment target) {
    return impl->Checked(impl->stream.read_some(asio::buffer(target.data(), target.size()), impl->error));
}

size_t Socket::Write(zevrin::ConstSegment bytes) {
    return impl->Checked(impl->stream.write_some(asio::buffer(bytes.data(), bytes.size()), impl->error));
}

void Socket::Close() {
    impl->stream.close(impl->error);
}

void Socket::Reset() {
    impl->stream.set_option(asio::socket_base::linger(true, 0), impl->error);
    Close();
}

struct Listener::Impl {
    asio::io_context context;
    /// The last argument keeps other programs from listening on the same port, which Windows would allow.
    tcp::acceptor acceptor{context, {asio::ip::address_v4::loopback(), 0}, false};
};

Listener::Listener() : impl(std::make_unique<Impl>()) {
    impl->acceptor.non_blocking(true);
}

Listener::~Listener() = default;

int Listener::Port() const {
    return impl->acceptor.local_endpoint().port();
}

std::unique_ptr<Socket> Listener::Accept() {
    asio::error_code error;
    tcp::socket stream = impl->acceptor.accept(error);
    if (error) return nullptr;
    stream.non_blocking(true, error);
    stream.set_option(tcp::no_delay(true), error);
    return std::make_unique<Socket>(std::make_unique<Socket::Impl>(Socket::Impl{std::move(stream)}));
}

}  // namespace sandbox
