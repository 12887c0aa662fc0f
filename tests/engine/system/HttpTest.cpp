/*
 * Runs HTTP requests against local servers and checks how each one ends: its result, error text,
 * progress and the downloaded file. The scripted server sends exact bytes, including broken or
 * unfinished replies, and can hold the connection open. A real httplib server supplies the endless
 * replies. Requests advance while the test waits on the shared HttpClient, so each test loops over
 * WaitForActivity until its request is done.
 */
#include "engine/system/Http.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <httplib.h>

#include <thread>

#include "engine/system/Files.h"
#include "support/core/TestPaths.h"
#include "support/engine/HttpsServer.h"
#include "support/engine/ScriptedHttpServer.h"

namespace engine {
namespace {

using Server = support::ScriptedHttpServer;

// Has no limit of its own and relies on the request to end, if need be through its timeouts.
HttpResult Finish(HttpRequest& request) {
    while (!request.IsDone()) HttpClient::Instance().WaitForActivity(5);
    return request.Result();
}

TEST(Http, PutsItsBodyAndHeaders) {
    // Sends the whole request back as the reply, so Text() shows what went over the wire.
    Server echo([](const std::string& request) { return Server::Reply(200, request); });
    HttpRequest request(
        {.url = echo.Url() + "/login", .method = HttpMethod::Put, .body = {'a', 0, 'b'}, .headers = {{"X-Try", "2"}}});
    EXPECT_EQ(Finish(request), HttpResult::Success);
    EXPECT_THAT(request.Text(), testing::StartsWith("PUT /login "));
    EXPECT_THAT(request.Text(), testing::HasSubstr("X-Try: 2\r\n"));
    // The explicit length of 7 keeps the zero byte, at which a plain C string would end: four
    // bytes of line breaks and three of body.
    EXPECT_TRUE(request.Text().ends_with(std::string("\r\n\r\na\0b", 7)));
}

// The file may exist only after a success. A complete 404 reply must leave none, and neither may
// one that breaks off.
TEST(Http, OnlyACompleteSuccessfulReplyCreatesTheFile) {
    // Announces eight bytes but sends four. The server then either closes the connection or, with
    // the second member set to true, holds it open, so that only the stall timeout ends the
    // request.
    const std::string half = "HTTP/1.1 200 OK\r\nContent-Length: 8\r\n\r\nhalf";
    const std::pair<Server::Answer, HttpResult> cases[] = {
        {Server::Reply(200, "whole"), HttpResult::Success},
        {Server::Reply(404, "gone"), HttpResult::ProtocolError},
        {{half}, HttpResult::ConnectionError},
        {{half, true}, HttpResult::ConnectionError},
        {{"garbage"}, HttpResult::ConnectionError},
        {{"HTTP/1.1 302 X\r\nLocation: file:///etc/passwd\r\nContent-Length: 0\r\n\r\n"}, HttpResult::ConnectionError}};
    for (const auto& [answer, expected] : cases) {
        SCOPED_TRACE(answer.bytes);
        support::TempFolder folder;
        Server server([copy = answer](const std::string&) { return copy; });
        HttpRequest request(
            {.url = server.Url(), .stallTimeout = answer.holdOpen ? 0.2f : 30, .downloadPath = folder / "file"});
        EXPECT_EQ(Finish(request), expected);
        EXPECT_EQ(Files::Exists(folder / "file"), request.Succeeded());
        EXPECT_EQ(request.ErrorText().empty(), request.Succeeded());
    }
}

TEST(Http, RefusesASelfSignedCertificate) {
    const support::HttpsServer server;
    HttpRequest request({.url = server.Url()});
    EXPECT_EQ(Finish(request), HttpResult::CertificateError);
    EXPECT_THAT(request.ErrorText(), testing::HasSubstr("certificate"));
}

TEST(Http, ReportsProgressAndCanBeAborted) {
    Server server([](const std::string&) {
        return Server::Answer{"HTTP/1.1 200 OK\r\nContent-Length: 8\r\n\r\nhalf", true};
    });
    {
        HttpRequest request({.url = server.Url()});
        while (!request.IsDone() && request.DownloadedBytes() < 4) HttpClient::Instance().WaitForActivity(5);
        // Four of the eight announced bytes have arrived, and no more will come. Leaving the block
        // destroys the unfinished request, which must also take it off the client's list.
        EXPECT_EQ(request.Progress(), 0.5f);
    }
    EXPECT_EQ(HttpClient::Instance().PendingCount(), 0);

    const support::TempFolder folder;
    // The limit must hold both for replies kept in memory and for those written to a file.
    for (const std::string& path : {std::string(), folder / "file"}) {
        HttpRequest tooLarge({.url = server.Url(), .downloadPath = path, .maxBytes = 3});
        EXPECT_EQ(Finish(tooLarge), HttpResult::DataProcessingError);
        EXPECT_EQ(tooLarge.ErrorText(), "The answer is too long");
    }
    HttpRequest tooSlow({.url = server.Url(), .timeout = 0.05f});
    EXPECT_EQ(Finish(tooSlow), HttpResult::ConnectionError);
}

// One path sends 64 KiB pieces without end, the other a single byte about every 5 ms. Neither
// reply ever finishes, so the client has to end both.
TEST(Http, EndsRepliesThatAreTooSlowOrTooLong) {
    httplib::Server server;
    server.Get("/flood", [](const httplib::Request&, httplib::Response& response) {
        response.set_chunked_content_provider("text/plain", [](size_t, httplib::DataSink& sink) {
            const std::string piece(1 << 16, ' ');
            return sink.write(piece.data(), piece.size());
        });
    });
    server.Get("/", [](const httplib::Request&, httplib::Response& response) {
        response.set_chunked_content_provider("text/plain", [](size_t, httplib::DataSink& sink) {
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
            return sink.write(" ", 1);
        });
    });
    const int port = server.bind_to_any_port("127.0.0.1");
    // The thread joins when the test ends, so stop() must have been called by then or the join
    // would wait forever.
    const std::jthread serving([&] { server.listen_after_bind(); });
    while (!server.is_running()) std::this_thread::yield();

    const std::string url = "http://127.0.0.1:" + std::to_string(port);
    float& timeoutScale = HttpClient::Instance().timeoutScale;
    timeoutScale = 100;  // On a busy machine, the first byte may take longer than the limit.
    HttpRequest trickle({.url = url, .stallTimeout = 0.3f});
    while (!trickle.IsDone() && trickle.DownloadedBytes() == 0) HttpClient::Instance().WaitForActivity(5);
    // Applies the real limit again, for this request and for later tests, as the client is shared.
    // Bytes still trickle in, but too slowly to keep the request alive.
    timeoutScale = 1;
    EXPECT_EQ(Finish(trickle), HttpResult::ConnectionError);
    EXPECT_GT(trickle.DownloadedBytes(), 0);
    HttpRequest flood({.url = url + "/flood"});
    EXPECT_EQ(Finish(flood), HttpResult::DataProcessingError);
    // No maxBytes was given, so a default limit below 8 MiB must have ended the download.
    EXPECT_LT(flood.DownloadedBytes(), 8 << 20);
    server.stop();
}

}  // namespace
}  // namespace engine
