#include "engine/script/DebugService.h"

#include <gtest/gtest.h>

#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/write.hpp>

#include "engine/script/Interpreter.h"
#include "support/core/Ports.h"

namespace engine {

using asio::ip::tcp;

TEST(DebugServiceTest, ShowsValuesOnLoopbackOnly) {
    Interpreter interpreter;
    interpreter.Run("m", "shop = {open = true, gold = 12}");
    DebugService service(interpreter, 0);
    EXPECT_FALSE(support::IsPortOpen("127.0.0.2", service.Port())) << "it listens on every address";

    asio::io_context context;
    tcp::socket peer(context);
    peer.connect({asio::ip::address_v4::loopback(), service.Port()});
    asio::write(peer, asio::buffer(std::string_view("shop.gold = 0\r\nshop\r\n")));
    peer.non_blocking(true);
    char answer[100] = {};
    asio::error_code error;
    for (int i = 0; i < 100'000 && peer.read_some(asio::buffer(answer), error) == 0; ++i) service.Poll();
    EXPECT_STREQ(answer, "nil\n\ngold = 12\nopen = true\n\n");
}

}  // namespace engine
