/*
 * Takes the public key out of a DER certificate and looks for its SHA-256 among the pinned ones,
 * so a renewed certificate with the same key still matches.
 */
#include "game/net/certificate.h"
#include "game/common/settings.h"
#include "game/net/wire/digest.h"
#include <openssl/x509.h>

namespace game {
bool CustomCertificateHandler::ValidateCertificate(std::string_view certificate) const {
    auto bytes = reinterpret_cast<const unsigned char*>(certificate.data());
    std::unique_ptr<X509, void (*)(X509*)> read(d2i_X509(nullptr, &bytes, long(certificate.size())), X509_free);
    if (!read) return false;
    unsigned char* key = nullptr;
    // OpenSSL allocates the buffer because `key` is null; it has to be freed here.
    int length = i2d_X509_PUBKEY(X509_get_X509_PUBKEY(read.get()), &key);
    if (length <= 0) return false;
    auto digest = wire::hex(wire::sha256({reinterpret_cast<char*>(key), size_t(length)}));
    OPENSSL_free(key);
    // Without pinned keys nothing matches.
    return std::ranges::any_of(settings::value("net.pinnedKeys").items(),
                               [&](auto& pinned) { return pinned.asText() == digest; });
}
}
