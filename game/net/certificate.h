#pragma once
// Certificates of https servers. Every web request has them checked against the system's trust store.
//
// Devices whose store is too old to know the server's authority would need the check by pinned keys besides; this
// edition runs on none of them, so nobody attaches it.
#include <string_view>

namespace game {
struct WebCertVerifyer {
    static constexpr bool IsOldAndroid() { return false; }
};
using RadiVUVAzirUzidarad = WebCertVerifyer;

// Accepts a certificate whose public key is one of those that the build names ("net.pinnedKeys", SHA-256 in hex).
struct CustomCertificateHandler {
    bool ValidateCertificate(std::string_view certificate) const; // in DER form
};
}
