/*
 * Computes digests and signatures with OpenSSL and writes bytes as hex or Base64. The three plain
 * digests share one routine, and their results are raw bytes that callers turn into text with hex
 * or toBase64. The Base64 reader looks letters up in a table that is built at compile time from
 * the writer's alphabet, so the two cannot drift apart.
 */
#include "game/net/wire/digest.h"
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>

namespace game::wire {
static std::string digest(const EVP_MD* kind, std::string_view bytes) {
    unsigned char sum[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    if (!EVP_Digest(bytes.data(), bytes.size(), sum, &length, kind, nullptr)) throw std::runtime_error("no digest");
    return {reinterpret_cast<char*>(sum), length};
}
std::string sha256(std::string_view bytes) { return digest(EVP_sha256(), bytes); }
std::string sha1(std::string_view bytes) { return digest(EVP_sha1(), bytes); }
std::string md5(std::string_view bytes) { return digest(EVP_md5(), bytes); }

std::string hmacSha256(std::string_view bytes, std::string_view key) {
    unsigned char sum[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    auto text = reinterpret_cast<const unsigned char*>(bytes.data());
    // An empty view may hold a null pointer, which OpenSSL can take as no key given; the literal
    // makes it a key of length 0.
    if (!HMAC(EVP_sha256(), key.empty() ? "" : key.data(), int(key.size()), text, bytes.size(), sum, &length))
        throw std::runtime_error("no signature");
    return {reinterpret_cast<char*>(sum), length};
}

std::string hex(std::string_view bytes) {
    static constexpr char digits[] = "0123456789abcdef";
    std::string text;
    text.reserve(bytes.size() * 2);
    for (unsigned char byte : bytes) {
        text += digits[byte >> 4];
        text += digits[byte & 15];
    }
    return text;
}

static constexpr char letters[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
// Bytes outside the alphabet hold -1. The index must be an unsigned byte, as a negative char would
// fall outside the table.
static constexpr auto valueOf = [] {
    std::array<int8_t, 256> values{};
    values.fill(-1);
    for (int i = 0; i < 64; ++i) values[uint8_t(letters[i])] = int8_t(i);
    return values;
}();

std::string toBase64(std::string_view bytes) {
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (size_t i = 0; i < bytes.size(); i += 3) {
        size_t count = std::min<size_t>(3, bytes.size() - i);
        uint32_t group = 0;
        // Missing bytes count as zero, and `count` bytes give count + 1 letters: "M" is 0x4d, the
        // group 0x4d0000, and the text "TQ==".
        for (size_t k = 0; k < 3; ++k) group = group << 8 | (k < count ? uint8_t(bytes[i + k]) : 0);
        for (size_t k = 0; k < 4; ++k) text += k <= count ? letters[group >> (18 - 6 * k) & 63] : '=';
    }
    return text;
}

std::optional<std::string> fromBase64(std::string_view text) {
    std::string bytes;
    bytes.reserve(text.size() / 4 * 3);
    uint32_t group = 0;
    size_t digits = 0, padding = 0;
    for (unsigned char c : text) {
        if (c == '\r' || c == '\n' || c == ' ' || c == '\t') continue;
        if (c == '=') {
            ++padding;
            continue;
        }
        // Once a "=" has been seen, a further letter makes the text invalid.
        if (valueOf[c] < 0 || padding) return {};
        group = group << 6 | uint32_t(valueOf[c]);
        if (++digits % 4 == 0) {
            // The group is never cleared; older bits move up and the cast to char drops them.
            bytes += char(group >> 16);
            bytes += char(group >> 8);
            bytes += char(group);
        }
    }
    size_t rest = digits % 4;
    // A single letter left over holds 6 bits, too few for a byte. Two need "==", three need "=",
    // and none allows no padding, so text without its padding is refused.
    if (rest == 1 || padding != (4 - rest) % 4) return {};
    // Two letters hold 12 bits, of which the lowest 4 are surplus: "TQ" gives 0x4d0, and the shift
    // leaves 0x4d. Three hold 18 bits with 2 surplus.
    if (rest == 2) bytes += char(group >> 4);
    if (rest == 3) {
        bytes += char(group >> 10);
        bytes += char(group >> 2);
    }
    return bytes;
}

bool isSameSecret(std::string_view a, std::string_view b) {
    return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}
}
