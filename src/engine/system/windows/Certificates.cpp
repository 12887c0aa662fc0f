#include "engine/system/Certificates.h"

#include <curl/curl.h>
#include <openssl/ssl.h>
#include <windows.h>

#include <wincrypt.h>

#include <algorithm>
#include <chrono>
#include <cstdint>
#include <future>
#include <map>
#include <thread>
#include <utility>
#include <vector>

namespace engine {
namespace {

/// Encoded certificates. The server's one is the first.
using Chain = std::vector<std::vector<uint8_t>>;

constexpr DWORD kOnlyStored = CERT_CHAIN_CACHE_ONLY_URL_RETRIEVAL | CERT_CHAIN_DISABLE_AUTH_ROOT_AUTO_UPDATE;
/// One request may be redirected to several servers.
constexpr size_t kMaxSearches = 8;

/// Returns the certificates from the server's one to its root if Windows trusts them, otherwise nothing.
Chain FindTrusted(const Chain& received, DWORD flags) {
    const HCERTSTORE store = CertOpenStore(CERT_STORE_PROV_MEMORY, 0, 0, 0, nullptr);
    const CERT_CONTEXT* server = nullptr;
    for (const std::vector<uint8_t>& bytes : received) {
        CertAddEncodedCertificateToStore(store, X509_ASN_ENCODING, bytes.data(), DWORD(bytes.size()),
                                         CERT_STORE_ADD_ALWAYS, server ? nullptr : &server);
    }

    char usage[] = szOID_PKIX_KP_SERVER_AUTH;
    char* usages[] = {usage};
    CERT_CHAIN_PARA wanted{.cbSize = sizeof wanted, .RequestedUsage = {USAGE_MATCH_TYPE_AND, {1, usages}}};
    const CERT_CHAIN_CONTEXT* chain = nullptr;
    CertGetCertificateChain(nullptr, server, nullptr, store, &wanted, flags, nullptr, &chain);
    Chain trusted;
    // OpenSSL checks the dates, too, and then names the reason.
    if (chain && (chain->TrustStatus.dwErrorStatus & ~CERT_TRUST_IS_NOT_TIME_VALID) == CERT_TRUST_NO_ERROR) {
        for (DWORD i = 0; i < chain->rgpChain[0]->cElement; ++i) {
            const CERT_CONTEXT& certificate = *chain->rgpChain[0]->rgpElement[i]->pCertContext;
            trusted.emplace_back(certificate.pbCertEncoded, certificate.pbCertEncoded + certificate.cbCertEncoded);
        }
    }
    if (chain) CertFreeCertificateChain(chain);
    CertCloseStore(store, CERT_CLOSE_STORE_FORCE_FLAG);  // also frees the certificates
    return trusted;
}

bool IsReady(const std::shared_future<Chain>& search) {
    return search.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

Chain ReceivedFrom(X509_STORE_CTX* server) {
    Chain received;
    const auto add = [&](X509* certificate) {
        std::vector<uint8_t>& bytes = received.emplace_back(i2d_X509(certificate, nullptr));
        uint8_t* end = bytes.data();
        i2d_X509(certificate, &end);
    };
    add(X509_STORE_CTX_get0_cert(server));
    STACK_OF(X509)* const others = X509_STORE_CTX_get0_untrusted(server);
    for (int i = 0; i < sk_X509_num(others); ++i) add(sk_X509_value(others, i));
    return received;
}

}  // namespace

/// The answers of Windows about the certificates of one request. The threads that search for certificates do not use
/// this object.
struct Certificates::Answers {
    /// Lets OpenSSL trust the server's certificates, if Windows does.
    static int Verify(X509_STORE_CTX* server, void* context) {
        Answers& answers = *static_cast<Answers*>(context);
        const Chain received = ReceivedFrom(server);
        Chain trusted = FindTrusted(received, kOnlyStored);
        if (trusted.empty()) {
            const auto search = answers.searches.find(received);
            if (search == answers.searches.end()) {
                answers.refused = received;
            } else if (IsReady(search->second)) {
                trusted = search->second.get();
            }
        }
        // Do not add them to OpenSSL's store, because libcurl uses it for other servers, too.
        STACK_OF(X509)* const stack = sk_X509_new_null();
        for (const std::vector<uint8_t>& bytes : trusted) {
            const uint8_t* end = bytes.data();
            sk_X509_push(stack, d2i_X509(nullptr, &end, long(bytes.size())));
        }
        X509_STORE_CTX_set0_trusted_stack(server, stack);
        const int isVerified = X509_verify_cert(server);
        sk_X509_pop_free(stack, X509_free);
        return isVerified;
    }

    static CURLcode UseVerify(CURL*, void* context, void* owner) {
        // The connection may exist longer than the request, and OpenSSL may still call Verify then.
        static const int slot = SSL_CTX_get_ex_new_index(0, nullptr, nullptr, nullptr,
                                                         [](void*, void* kept, CRYPTO_EX_DATA*, int, long, void*) {
                                                             delete static_cast<std::shared_ptr<Answers>*>(kept);
                                                         });
        auto* const kept = new std::shared_ptr(*static_cast<std::shared_ptr<Answers>*>(owner));
        SSL_CTX_set_ex_data(static_cast<SSL_CTX*>(context), slot, kept);
        SSL_CTX_set_cert_verify_callback(static_cast<SSL_CTX*>(context), Verify, kept->get());
        return CURLE_OK;
    }

    Chain refused;  ///< the last refused certificates, unless Windows has already searched for them
    std::map<Chain, std::shared_future<Chain>> searches;
};

// Windows downloads the certificate of a root when it first needs it. Reading its list (CURLSSLOPT_NATIVE_CA) would
// therefore miss most roots on a new computer.
Certificates::Certificates(void* request) : answers(std::make_shared<Answers>()) {
    curl_easy_setopt(request, CURLOPT_SSL_CTX_DATA, &answers);
    curl_easy_setopt(request, CURLOPT_SSL_CTX_FUNCTION, Answers::UseVerify);
}

bool Certificates::Search() {
    const Chain refused = std::exchange(answers->refused, {});
    if (refused.empty() || answers->searches.size() == kMaxSearches) return false;
    std::packaged_task<Chain()> search([refused] { return FindTrusted(refused, 0); });
    answers->searches[refused] = search.get_future();
    // Nothing waits for this thread, because Windows may take 15 seconds if its own servers cannot be reached.
    std::thread(std::move(search)).detach();
    return true;
}

bool Certificates::IsSearching() const {
    return !std::ranges::all_of(answers->searches, IsReady, &std::pair<const Chain, std::shared_future<Chain>>::second);
}

}  // namespace engine
