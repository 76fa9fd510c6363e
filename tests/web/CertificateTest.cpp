/*
 * Starts a TLS server on this machine with a certificate signed by its own key, and checks that
 * WebRequest refuses it. The test makes key and certificate, a thread accepts one connection, and
 * the request runs against it on the main thread. Dates and host name are right, so that the
 * missing trust is what remains to complain about.
 */
#include "engine/web/OwnServers.h"
#include "engine/web/WebRequest.h"

#include <gtest/gtest.h>

#include <arpa/inet.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

using namespace engine;

// Anybody can make a certificate for themselves.
TEST(CertificateTest, RefusesAServerThatVouchesForItself) {
    EVP_PKEY* key = EVP_EC_gen("P-256");
    X509* certificate = X509_new();
    // Valid from an hour ago until an hour from now, so the date can't be the reason for the
    // refusal.
    X509_gmtime_adj(X509_getm_notBefore(certificate), -3600);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
    X509_set_pubkey(certificate, key);
    X509_NAME* name = X509_get_subject_name(certificate);
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC,
                               reinterpret_cast<const unsigned char*>("localhost"), -1, -1, 0);
    // Issuer and subject are the same, and the key signs itself: no authority stands behind it.
    X509_set_issuer_name(certificate, name);
    ASSERT_GT(X509_sign(certificate, key, EVP_sha256()), 0);
    SSL_CTX* context = SSL_CTX_new(TLS_server_method());
    ASSERT_EQ(SSL_CTX_use_certificate(context, certificate), 1);
    ASSERT_EQ(SSL_CTX_use_PrivateKey(context, key), 1);

    int listener = ::socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    ASSERT_EQ(::bind(listener, reinterpret_cast<sockaddr*>(&address), size), 0);
    ASSERT_EQ(::listen(listener, 1), 0);
    ::getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
    int accepted = 0;
    std::thread server([&] {
        int connection = ::accept(listener, nullptr, nullptr);
        SSL* ssl = SSL_new(context);
        SSL_set_fd(ssl, connection);
        accepted = SSL_accept(ssl);
        SSL_free(ssl);
        ::close(connection);
    });

    std::string web = "https://localhost:" + std::to_string(ntohs(address.sin_port)) + "/";
    // Without this the loopback address would be refused before connecting, and the thread would
    // wait in accept forever.
    OwnServers::Add(web);
    auto request = WebRequest::Get(web);
    request->timeout = 20;
    request->SendAndWait();
    // Must come before `accepted` is read, which the thread writes. SSL_accept gives 1 only for a
    // finished handshake.
    server.join();
    EXPECT_EQ(request->Error(), "SSL peer certificate or SSH remote key was not OK");
    EXPECT_LE(accepted, 0);

    ::close(listener);
    SSL_CTX_free(context);
    X509_free(certificate);
    EVP_PKEY_free(key);
}
