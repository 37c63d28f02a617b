/*
 * Turns text into Base64 cipher text and back. Sealing runs bzip2 when asked, then the cipher,
 * then Base64; opening takes the same steps backwards, so both sides must agree on flag, key and
 * vector. Both directions of the cipher share one routine and differ in one argument. The members
 * of CryptData only add the cache key and vector, which they look up in the settings at each call.
 */
#include "game/net/wire/crypt_data.h"
#include "game/common/settings.h"
#include "game/net/wire/compression.h"
#include "game/net/wire/digest.h"
#include <openssl/evp.h>

namespace game {
namespace wire {
static std::string tripleDes(std::string_view bytes, std::string_view key, std::string_view vector,
                             bool isEnciphering) {
    // OpenSSL takes both as bare pointers without a length, so a shorter text would be read past
    // its end.
    if (key.size() != 24 || vector.size() != 8)
        throw std::invalid_argument("Triple-DES needs a key of 24 bytes and a vector of 8");
    std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    auto raw = [](std::string_view v) { return reinterpret_cast<const unsigned char*>(v.data()); };
    // Filling lengthens the text by 1 to 8 bytes, and the spare 16 leave room for it: 20 bytes
    // become 24, and 24 become 32.
    std::string result(bytes.size() + 16, '\0');
    auto to = reinterpret_cast<unsigned char*>(result.data());
    int length = 0, end = 0;
    // The last call writes the filled end block when enciphering; when deciphering it checks and
    // strips the filling, which is where a wrong key usually shows.
    if (!EVP_CipherInit_ex(context.get(), EVP_des_ede3_cbc(), nullptr, raw(key), raw(vector), isEnciphering) ||
        !EVP_CipherUpdate(context.get(), to, &length, raw(bytes), int(bytes.size())) ||
        !EVP_CipherFinal_ex(context.get(), to + length, &end))
        throw std::runtime_error("text with a wrong key or a damaged end");
    result.resize(size_t(length + end));
    return result;
}
std::string encipherTripleDes(std::string_view bytes, std::string_view key, std::string_view vector) {
    return tripleDes(bytes, key, vector, true);
}
std::string decipherTripleDes(std::string_view bytes, std::string_view key, std::string_view vector) {
    return tripleDes(bytes, key, vector, false);
}

std::string sealText(std::string_view text, bool isCompress, std::string_view key, std::string_view vector) {
    return toBase64(isCompress ? encipherTripleDes(bzip2(text), key, vector) : encipherTripleDes(text, key, vector));
}
std::string openText(std::string_view text, bool isCompress, std::string_view key, std::string_view vector) {
    auto bytes = fromBase64(text);
    if (!bytes) throw std::runtime_error("enciphered text is no Base64");
    auto plain = decipherTripleDes(*bytes, key, vector);
    return isCompress ? bunzip2(plain) : plain;
}
}

std::string CryptData::Encrypt(std::string_view text, bool isCompress) {
    return wire::sealText(text, isCompress, settings::text("net.cacheKey"), settings::text("net.cacheVector"));
}
std::string CryptData::Decrypt(std::string_view text, bool isCompress) {
    return wire::openText(text, isCompress, settings::text("net.cacheKey"), settings::text("net.cacheVector"));
}
}
