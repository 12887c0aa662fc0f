#include "gameBase/WebRequest.h"

#include <gtest/gtest.h>

#include <atomic>

#include "engine/scene/Engine.h"
#include "support/engine/ScriptedHttpServer.h"

namespace tyrsk {
namespace {

using Server = support::ScriptedHttpServer;

TEST(WebRequest, RepeatsUntilTheCountIsReachedOrTheConditionIsTrue) {
    const auto accepted = [](const WebRequest::Result& result) { return result.code == 200; };
    const std::tuple<std::optional<WebRequest::LoopArgs>, int, const char*> cases[] = {
        {std::nullopt, 1, "ProtocolError"}, {{{2, 500, {}}}, 3, "ProtocolError"}, {{{0, 10, accepted}}, 5, "Success"}};
    for (const auto& [loop, expectedAttempts, expectedMessage] : cases) {
        std::atomic<int> attempts = 0;
        Server server([&](const std::string& request) {
            return Server::Reply(++attempts < 5 ? 503 : 200, request.substr(request.rfind('\n') + 1));
        });
        WebRequest::Result result;
        const TaskHandle post =
            RunRoutine(nullptr, WebRequest::Post(result, server.Url(), {{"a", "x y&"}, {"b", ""}}, {}, loop));
        while (post.IsRunning()) Engine::Instance().Step(0.1f);

        EXPECT_EQ(attempts, expectedAttempts);
        EXPECT_EQ(result.message, expectedMessage);
        EXPECT_EQ(result.GetText(), "a=x%20y%26&b=");
    }
}

}  // namespace
}  // namespace tyrsk
