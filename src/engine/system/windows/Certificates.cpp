#include "engine/system/Certificates.h"

#include <curl/curl.h>
#include <openssl/ssl.h>
#include <windows.h>

#include <wincrypt.h>

#include <cstdint>

namespace engine {
namespace {

const CERT_CONTEXT* AddTo(HCERTSTORE store, X509* certificate) {
    uint8_t* bytes = nullptr;
    const int size = i2d_X509(certificate, &bytes);
    const CERT_CONTEXT* added = nullptr;
    CertAddEncodedCertificateToStore(store, X509_ASN_ENCODING, bytes, size, CERT_STORE_ADD_ALWAYS, &added);
    OPENSSL_free(bytes);
    return added;
}

/// Lets OpenSSL trust the certificates that lead from the server's one to its root, if Windows trusts them.
void TrustChain(X509_STORE_CTX* server) {
    const HCERTSTORE received = CertOpenStore(CERT_STORE_PROV_MEMORY, 0, 0, 0, nullptr);
    STACK_OF(X509)* const others = X509_STORE_CTX_get0_untrusted(server);
    for (int i = 0; i < sk_X509_num(others); ++i) AddTo(received, sk_X509_value(others, i));

    char usage[] = szOID_PKIX_KP_SERVER_AUTH;
    char* usages[] = {usage};
    CERT_CHAIN_PARA wanted{.cbSize = sizeof wanted, .RequestedUsage = {USAGE_MATCH_TYPE_AND, {1, usages}}};
    const CERT_CHAIN_CONTEXT* chain = nullptr;
    CertGetCertificateChain(nullptr, AddTo(received, X509_STORE_CTX_get0_cert(server)), nullptr, received, &wanted, 0,
                            nullptr, &chain);
    if (chain && chain->TrustStatus.dwErrorStatus == CERT_TRUST_NO_ERROR) {
        for (DWORD i = 0; i < chain->rgpChain[0]->cElement; ++i) {
            const CERT_CONTEXT& trusted = *chain->rgpChain[0]->rgpElement[i]->pCertContext;
            const uint8_t* bytes = trusted.pbCertEncoded;
            X509* const certificate = d2i_X509(nullptr, &bytes, long(trusted.cbCertEncoded));
            X509_STORE_add_cert(X509_STORE_CTX_get0_store(server), certificate);
            X509_free(certificate);
        }
    }
    if (chain) CertFreeCertificateChain(chain);
    CertCloseStore(received, CERT_CLOSE_STORE_FORCE_FLAG);  // also frees the certificates
}

int Verify(X509_STORE_CTX* server, void*) {
    TrustChain(server);
    return X509_verify_cert(server);
}

CURLcode UseVerify(CURL*, void* context, void*) {
    SSL_CTX_set_cert_verify_callback(static_cast<SSL_CTX*>(context), Verify, nullptr);
    return CURLE_OK;
}

}  // namespace

// Windows downloads the certificate of a root when it first needs it. Reading its list (CURLSSLOPT_NATIVE_CA) would
// therefore miss most roots on a new computer.
void Certificates::TrustSystem(void* request) {
    curl_easy_setopt(request, CURLOPT_SSL_CTX_FUNCTION, UseVerify);
}

}  // namespace engine
