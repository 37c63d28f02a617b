#pragma once
// The general cipher for texts: Triple-DES in a chain (CBC, PKCS7), over bzip2 when asked. The cache of a reply and
// single success records travel in it.
//
// What was not enciphered with the same key is a failure that reaches the caller.
#include <string>
#include <string_view>

namespace game {
struct CryptData {
    static std::string Encrypt(std::string_view text, bool isCompress = true); // Base64
    static std::string Decrypt(std::string_view text, bool isCompress = true);
};

namespace wire {
std::string encipherTripleDes(std::string_view bytes, std::string_view key, std::string_view vector); // 24 and 8 bytes
std::string decipherTripleDes(std::string_view bytes, std::string_view key, std::string_view vector);

// The road of every text through that cipher, with a key of its own: bzip2 when asked, cipher, Base64.
std::string sealText(std::string_view text, bool isCompress, std::string_view key, std::string_view vector);
std::string openText(std::string_view text, bool isCompress, std::string_view key, std::string_view vector);
}
}
