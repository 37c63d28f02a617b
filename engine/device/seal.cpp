/*
 * Encrypts and authenticates byte strings with one key per installation. close() puts out nonce,
 * tag and cipher text in that order, and open() cuts them apart at the same places, so the two
 * must change together. Both take the key from key(), which reads, repairs or makes it at the
 * first use and keeps it for the rest of the process.
 */
#include "engine/device/seal.h"
#include "engine/device/files.h"
#include <memory>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <stdexcept>

namespace engine::seal {
static constexpr size_t KeySize = 32, NonceSize = 12, TagSize = 16;
static auto* bytesOf(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
static auto* bytesOf(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

static std::string randomBytes(size_t count) {
    std::string bytes(count, '\0');
    if (RAND_bytes(bytesOf(bytes), int(count)) != 1) throw std::runtime_error("no random numbers on this device");
    return bytes;
}
// Gives 64 bytes: the 32 of the key, then their SHA-256, by which key() tells a whole file from a
// damaged one.
static std::string withDigest(const std::string& key) {
    std::string digest(32, '\0');
    EVP_Digest(key.data(), key.size(), bytesOf(digest), nullptr, EVP_sha256(), nullptr);
    return key + digest;
}
// Without the key nothing that was sealed opens again, so it lies there twice, and a damaged one is noticed.
static const std::string& key() {
    static const std::string own = [] {
        auto file = files::dataFolder() / "device.key", copy = files::dataFolder() / "device.key.copy";
        auto first = files::read(file).value_or(""), second = files::read(copy).value_or("");
        auto isWhole = [](const std::string& stored) {
            return stored.size() > KeySize && stored == withDigest(stored.substr(0, KeySize));
        };
        // A whole copy is used whatever the first file holds. Otherwise a whole first file serves,
        // then, if there is no copy, a bare key of 32 bytes, and failing these a new random one.
        if (!isWhole(second)) { // an older installation has one, and no digest
            bool isOlder = second.empty() && first.size() == KeySize;
            second = isWhole(first) ? first : withDigest(isOlder ? first : randomBytes(KeySize));
            files::write(copy, second);
        }
        // By now second is whole, so a first file that differs is brought into line with it.
        if (first != second) files::write(file, second);
        return second.substr(0, KeySize);
    }();
    return own;
}

using Context = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

std::string close(std::string_view bytes) {
    // GCM must not meet the same nonce twice under one key, so each call draws a new one.
    auto nonce = randomBytes(NonceSize);
    std::string cipher(bytes.size(), '\0'), tag(TagSize, '\0');
    Context context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    int length = 0;
    bool isSound = EVP_EncryptInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, bytesOf(key()), bytesOf(nonce)) &&
                   EVP_EncryptUpdate(context.get(), bytesOf(cipher), &length, bytesOf(bytes), int(bytes.size())) &&
                   EVP_EncryptFinal_ex(context.get(), bytesOf(cipher) + length, &length) &&
                   EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_GET_TAG, TagSize, tag.data());
    if (!isSound) throw std::runtime_error("a file could not be sealed");
    // GCM adds no padding: 100 bytes become 12 + 16 + 100 = 128.
    return nonce + tag + cipher;
}

std::optional<std::string> open(std::string_view sealed) {
    if (sealed.size() < NonceSize + TagSize) return std::nullopt;
    std::string tag(sealed.substr(NonceSize, TagSize));
    auto cipher = sealed.substr(NonceSize + TagSize);
    std::string bytes(cipher.size(), '\0');
    Context context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    int length = 0;
    // The nonce is read from the first 12 bytes of sealed. The last call checks the tag, so what
    // was decrypted before it counts for nothing until it succeeds.
    bool isSound = EVP_DecryptInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, bytesOf(key()), bytesOf(sealed)) &&
                   EVP_DecryptUpdate(context.get(), bytesOf(bytes), &length, bytesOf(cipher), int(cipher.size())) &&
                   EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_SET_TAG, TagSize, tag.data()) &&
                   EVP_DecryptFinal_ex(context.get(), bytesOf(bytes) + length, &length) == 1;
    return isSound ? std::optional(bytes) : std::nullopt;
}
}
