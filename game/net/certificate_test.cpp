/*
 * Builds a self-signed certificate in memory and checks it before and after its key is pinned,
 * then once more cut short.
 */
#include "game/common/settings.h"
#include "game/net/certificate.h"
#include "game/net/wire/digest.h"
#include <gtest/gtest.h>
#include <openssl/evp.h>
#include <openssl/x509.h>

using namespace game;

TEST(CustomCertificateHandler, AcceptsOnlyPinnedKeys) {
    auto key = EVP_EC_gen("P-256");
    auto certificate = X509_new();
    X509_set_pubkey(certificate, key);
    X509_gmtime_adj(X509_getm_notBefore(certificate), 0);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 60);
    X509_sign(certificate, key, EVP_sha256());
    // Both i2d functions allocate the buffer themselves when given a null pointer, so one helper
    // copies the bytes and frees it.
    auto written = [](auto write, auto thing) {
        unsigned char* bytes = nullptr;
        int length = write(thing, &bytes);
        std::string text(reinterpret_cast<char*>(bytes), size_t(length));
        OPENSSL_free(bytes);
        return text;
    };
    // i2d_PUBKEY encodes the key just as it stands inside the certificate, so both digests agree.
    auto whole = written(i2d_X509, certificate), publicKey = written(i2d_PUBKEY, key);
    X509_free(certificate);
    EVP_PKEY_free(key);

    CustomCertificateHandler handler;
    EXPECT_FALSE(handler.ValidateCertificate(whole));
    settings::set("net.pinnedKeys", engine::Value::array({wire::hex(wire::sha256(publicKey))}));
    EXPECT_TRUE(handler.ValidateCertificate(whole));
    EXPECT_FALSE(handler.ValidateCertificate(whole.substr(0, 50)));
}
