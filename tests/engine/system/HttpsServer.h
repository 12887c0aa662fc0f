/*
 * Runs an HTTPS server inside the test's own process, on a port that the system picks, with a
 * self-signed certificate made afresh for each object. The constructor fills in and signs the
 * certificate, gives it with its key to the server, binds the port and returns once a thread is
 * serving, so a test can connect to Url at once. The destructor stops the server, which lets that
 * thread end.
 */
#pragma once

#include <httplib.h>
#include <openssl/x509v3.h>

#include <memory>
#include <string>
#include <thread>

#include "Zevrin.CoreModule/Buffers.h"

namespace engine {

/// A server on loopback with a certificate that only it has signed.
class HttpsServer {
public:
    HttpsServer() {
        X509_set_pubkey(certificate.get(), key.get());
        X509_gmtime_adj(X509_getm_notBefore(certificate.get()), -3600);
        X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 3600);
        X509_NAME* name = X509_get_subject_name(certificate.get());
        X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, zevrin::AsBytes("127.0.0.1").data(), -1, -1, 0);
        X509_set_issuer_name(certificate.get(), name);
        X509_set_version(certificate.get(), X509_VERSION_3);
        AddExtension(NID_basic_constraints, "critical,CA:TRUE");
        AddExtension(NID_key_usage, "digitalSignature,keyCertSign");
        AddExtension(NID_ext_key_usage, "serverAuth");
        // Signing comes after the extensions, because the signature covers everything set above.
        X509_sign(certificate.get(), key.get(), EVP_sha256());

        server = std::make_unique<httplib::SSLServer>(certificate.get(), key.get());
        server->Get("/", [](const httplib::Request&, httplib::Response&) {});
        // Binding before the thread starts makes the port known to Url without waiting for the
        // thread.
        port = server->bind_to_any_port("127.0.0.1");
        serving = std::jthread([this] { server->listen_after_bind(); });
        while (!server->is_running()) std::this_thread::yield();
    }
    ~HttpsServer() { server->stop(); }

    std::string Url() const { return "https://127.0.0.1:" + std::to_string(port); }
    X509* Certificate() const { return certificate.get(); }

private:
    void AddExtension(int id, const char* value) {
        X509_EXTENSION* extension = X509V3_EXT_conf_nid(nullptr, nullptr, id, value);
        // This adds a copy, so the extension made here still has to be freed.
        X509_add_ext(certificate.get(), extension, -1);
        X509_EXTENSION_free(extension);
    }

    // An RSA key, because Wine cannot check signatures that were made with elliptic curves.
    std::unique_ptr<EVP_PKEY, void (*)(EVP_PKEY*)> key{EVP_PKEY_Q_keygen(nullptr, nullptr, "RSA", size_t{2048}),
                                                       EVP_PKEY_free};
    std::unique_ptr<X509, void (*)(X509*)> certificate{X509_new(), X509_free};
    std::unique_ptr<httplib::SSLServer> server;
    int port = 0;
    // Declared last and so destroyed first: the thread is joined while the server it runs still
    // exists.
    std::jthread serving;
};

}  // namespace engine
