#include "support/core/Ports.h"

#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>

namespace support {

bool IsPortOpen(const char* address, uint16_t port) {
    asio::io_context context;
    asio::ip::tcp::socket peer(context);
    asio::error_code refused;
    peer.connect({asio::ip::make_address(address), port}, refused);
    return !refused;
}

}  // namespace support
