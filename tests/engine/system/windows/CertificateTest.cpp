/*
 * Tests how the HTTP client judges server certificates on Windows. Each test puts a root
 * certificate into the system's store, starts a local HTTPS server and runs a request until it is
 * done. Success shows that the system's trust is used, and an unsuitable usage shows that a
 * trusted root is not enough. The last test adds a server that delays an issuer's certificate, to
 * show that the client's loop is not blocked meanwhile.
 */
#include <gtest/gtest.h>

#include <atomic>

#include "engine/system/Http.h"
#include "support/engine/HttpsServer.h"
#include "support/engine/ScriptedHttpServer.h"

#include <wincrypt.h>

namespace engine {
namespace {

using support::HttpsServer;
using support::ScriptedHttpServer;
using support::TestCertificate;

/// Lets Windows trust a certificate while this object exists. Wine needs a process for each test, because it reads the
/// list of trusted certificates only once.
class TrustedRoot {
public:
    explicit TrustedRoot(const TestCertificate& root) {
        const std::string bytes = root.Encoded();
        CertAddEncodedCertificateToStore(store, X509_ASN_ENCODING, zevrin::AsBytes(bytes).data(), DWORD(bytes.size()),
                                         CERT_STORE_ADD_ALWAYS, &added);
        CertControlStore(store, 0, CERT_STORE_CTRL_COMMIT, nullptr);
    }
    ~TrustedRoot() {
        // This also frees the certificate's context, so added must not be freed or used
        // afterwards. It has to happen before the store is closed.
        CertDeleteCertificateFromStore(added);
        CertCloseStore(store, 0);
    }

private:
    const HCERTSTORE store = CertOpenSystemStoreW(0, L"ROOT");
    const CERT_CONTEXT* added = nullptr;
};

TEST(Http, TrustsTheCertificatesThatWindowsTrusts) {
    const TestCertificate certificate("127.0.0.1");
    const TrustedRoot trusted(certificate);
    const HttpsServer server(certificate);
    HttpRequest request({.url = server.Url()});
    while (!request.IsDone()) HttpClient::Instance().WaitForActivity(5);
    EXPECT_EQ(request.Result(), HttpResult::Success) << request.ErrorText();
}

TEST(Http, TrustsNoServerBecauseWindowsTrustsAnotherOne) {
    const TestCertificate root("root");
    const TrustedRoot trusted(root);
    // OpenSSL alone would accept both usages.
    const std::pair<const char*, HttpResult> cases[] = {{"serverAuth", HttpResult::Success},
                                                        {"msSGC", HttpResult::CertificateError}};
    for (const auto& [usage, result] : cases) {
        // The trusted root issues both certificates, so the usage alone decides the result.
        const HttpsServer server(TestCertificate("127.0.0.1", &root, {}, usage));
        HttpRequest request({.url = server.Url()});
        while (!request.IsDone()) HttpClient::Instance().WaitForActivity(5);
        EXPECT_EQ(request.Result(), result) << request.ErrorText();
    }
}

TEST(Http, GoesOnWhileWindowsDownloadsACertificate) {
    const TestCertificate root("root");
    const TrustedRoot trusted(root);
    const TestCertificate issuer("issuer", &root);
    // Shared between the request loop below and the download's handler, which run at the same
    // time.
    std::atomic<bool> isAsked = false, hasGoneOn = false, isLate = false;
    const ScriptedHttpServer download([&](const std::string&) {
        isAsked = true;
        // Holds the reply back until the loop has gone round after the question, for at most 500
        // times 10 ms, which is 5 seconds. If the client waited for the download inside its loop,
        // hasGoneOn would stay false for that long.
        for (int i = 0; i < 500 && !hasGoneOn; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(10));
        isLate = !hasGoneOn;
        return ScriptedHttpServer::Reply(200, issuer.Encoded());
    });
    // The certificate carries the address from which Windows can fetch its issuer.
    const HttpsServer server(TestCertificate("127.0.0.1", &issuer, download.Url() + "/issuer.cer"));

    HttpRequest request({.url = server.Url()});
    while (!request.IsDone()) {
        HttpClient::Instance().WaitForActivity(5);
        hasGoneOn = isAsked.load();
    }
    EXPECT_EQ(request.Result(), HttpResult::Success) << request.ErrorText();
    EXPECT_TRUE(hasGoneOn);
    // hasGoneOn can also become true after the reply, so isLate, which is set before it, proves
    // the order.
    EXPECT_FALSE(isLate);
}

}  // namespace
}  // namespace engine
