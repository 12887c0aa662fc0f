#include <gtest/gtest.h>

#include "../HttpsServer.h"
#include "engine/system/Http.h"

#include <wincrypt.h>

namespace engine {
namespace {

TEST(Http, TrustsTheCertificatesThatWindowsTrusts) {
    const HttpsServer server;
    uint8_t* bytes = nullptr;
    const int size = i2d_X509(server.Certificate(), &bytes);
    const HCERTSTORE trusted = CertOpenSystemStoreW(0, L"ROOT");
    const CERT_CONTEXT* added = nullptr;
    ASSERT_TRUE(
        CertAddEncodedCertificateToStore(trusted, X509_ASN_ENCODING, bytes, size, CERT_STORE_ADD_ALWAYS, &added));
    CertControlStore(trusted, 0, CERT_STORE_CTRL_COMMIT, nullptr);
    OPENSSL_free(bytes);

    HttpRequest request({.url = server.Url()});
    while (!request.IsDone()) HttpClient::Instance().WaitForActivity(5);
    EXPECT_EQ(request.Result(), HttpResult::Success) << request.ErrorText();
    CertDeleteCertificateFromStore(added);
    CertCloseStore(trusted, 0);
}

}  // namespace
}  // namespace engine
