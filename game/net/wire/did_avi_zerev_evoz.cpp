/*
 * Enciphers and deciphers several families of data, each with its own setting for the key. The
 * first family goes through the Triple-DES road of sealText and openText; the others use the
 * cipher with blocks of 32 bytes, whose key and vector are mostly hashed from one key text.
 * Compression comes before enciphering and is undone after deciphering, so the flag must be the
 * same on both sides. Only the battle save key is kept between calls: SixHomeBuilding replaces it,
 * and CatGame6 and the readers of battle saves use whichever is there.
 */
#include "game/net/wire/did_avi_zerev_evoz.h"
#include "game/common/settings.h"
#include "game/net/wire/compression.h"
#include "game/net/wire/crypt_data.h"
#include "game/net/wire/digest.h"
#include "game/net/wire/master_data_unpakcer.h"

namespace game {
using namespace wire;
using Text = DidAviZerevEvoz::Text;

namespace {
struct Key {
    std::string key, vector;
};
// SHA-256 gives 32 bytes whatever the length of the text, just what the cipher demands of key and
// vector. The suffix makes the two differ although both come from one text.
Key keyOf(std::string_view text) { return {sha256(text), sha256(std::string(text) + ":iv")}; }
Key keyOr(std::string_view text, const char* setting) { return keyOf(text.empty() ? settings::text(setting) : text); }

// Longer text is cut and shorter text is filled up with zero bytes: 8 bytes get 24 zeros behind
// them.
std::string fitted(std::string_view text) { // to the cipher's 32 bytes
    std::string bytes(text.substr(0, Rijndael::BlockSize));
    bytes.resize(Rijndael::BlockSize);
    return bytes;
}
// Only a runtime_error, the sign of bad data, becomes nothing. The invalid_argument for a key or
// vector of the wrong length is no runtime_error and still reaches the caller.
template<class Open> Text orNothing(Open open) {
    try {
        return open();
    } catch (const std::runtime_error&) {
        return {};
    }
}
std::string fromText(std::string_view text) {
    auto bytes = fromBase64(text);
    if (!bytes) throw std::runtime_error("enciphered text is no Base64");
    return std::move(*bytes);
}
}

std::string DidAviZerevEvoz::KbgKwhj3(std::string_view text, bool compress) {
    return sealText(text, compress, settings::text("net.fileKey"), settings::text("net.fileVector"));
}
std::string DidAviZerevEvoz::NggioCoid6(std::string_view text, bool compress) {
    return openText(text, compress, settings::text("net.fileKey"), settings::text("net.fileVector"));
}

std::string DidAviZerevEvoz::CatGame2(std::string_view bytes, bool compress) {
    auto [key, vector] = keyOf(settings::text("net.packetKey"));
    // The vector travels in front in the clear, so 10 bytes without compression become 64: 32 of
    // vector and one filled block.
    return vector + (compress ? encipher(gzip(bytes), key, vector) : encipher(bytes, key, vector));
}
static std::string opened(std::string_view bytes, std::string_view key, std::string_view vector, bool isCompressed) {
    auto plain = decipher(bytes, key, vector);
    return isCompressed ? gunzip(plain) : plain;
}
std::string DidAviZerevEvoz::MouseGame2(std::string_view bytes, bool compress) {
    if (bytes.size() < Rijndael::BlockSize) throw std::runtime_error("the packet is too short");
    // Only the key is derived here; the vector is taken from the packet itself. A packet of
    // exactly 32 bytes passes the check above but fails in the cipher, which needs at least one
    // block.
    auto key = keyOf(settings::text("net.packetKey")).key;
    return opened(bytes.substr(Rijndael::BlockSize), key, bytes.substr(0, Rijndael::BlockSize), compress);
}

engine::Value DidAviZerevEvoz::MouseGame2MsgPack(std::string_view bytes, bool compress) {
    return engine::messagePack::read(MouseGame2(bytes, compress));
}
engine::Value DidAviZerevEvoz::MouseGame2Unpacker(std::string_view data, bool isCompress) {
    return MasterDataUnpakcer::Unpack(MouseGame2(data, isCompress));
}
engine::Value DidAviZerevEvoz::MouseHomeMaster(std::string_view data, std::string_view home, std::string_view info,
                                               bool isCompress) {
    return MasterDataUnpakcer::Unpack(opened(data, home, info, isCompress));
}

std::string DidAviZerevEvoz::CatGame3(std::string_view text, std::string_view key) {
    auto [cipherKey, vector] = keyOr(key, "net.listKey");
    return toBase64(encipher(text, cipherKey, vector));
}
Text DidAviZerevEvoz::MouseGame3(std::string_view text, std::string_view key) {
    auto known = keyOr(key, "net.listKey");
    return orNothing([&] {
        auto plain = decipher(fromText(text), known.key, known.vector);
        // Zero bytes at the end are dropped. When there is nothing else, find_last_not_of gives
        // npos, and npos + 1 wraps to 0, which leaves an empty text.
        plain.resize(plain.find_last_not_of('\0') + 1);
        return plain;
    });
}

// Each byte of a pair takes the other's place and is masked; the same step undoes it when the masks change places.
static void swapPairs(std::string& bytes, char first, char second) {
    // With masks 0x10 and 0x20 the pair 01 02 becomes 12 21; a second pass with 0x20 and 0x10
    // gives 01 02 again.
    for (size_t i = 0; i + 1 < bytes.size(); i += 2) {
        char old = bytes[i];
        bytes[i] = char(bytes[i + 1] ^ first);
        bytes[i + 1] = char(old ^ second);
    }
}
static std::pair<char, char> masks() {
    return {char(settings::number("net.bundleMask1")), char(settings::number("net.bundleMask2"))};
}
void DidAviZerevEvoz::Descramble(std::string& bytes) {
    auto [first, second] = masks();
    swapPairs(bytes, first, second);
}
std::string DidAviZerevEvoz::CatGame4(std::string_view bytes, std::string_view key) {
    auto [cipherKey, vector] = keyOr(key, "net.bundleKey");
    // Only the built-in key goes with scrambling, so a reader with a key of its own must not call
    // Descramble.
    if (!key.empty()) return encipher(bytes, cipherKey, vector);
    auto [first, second] = masks();
    std::string scrambled(bytes);
    // The masks are handed over in the opposite order to Descramble, which makes this step its
    // inverse.
    swapPairs(scrambled, second, first);
    return encipher(scrambled, cipherKey, vector);
}
// In a chain the enciphered block before a position serves as the vector there, so a start at byte
// 64 needs bytes 32 to 63 as `before`. The stream writes into `output` itself, which must outlive
// it.
DecipherStream DidAviZerevEvoz::MouseGame4Stream(std::string& output, std::string_view key, std::string_view before) {
    auto [cipherKey, vector] = keyOr(key, "net.bundleKey");
    return {output, cipherKey, before.empty() ? vector : before};
}

static Key& battleSaveKey() {
    // The setting is read once, at the first use, and serves until SixHomeBuilding brings another
    // key. What was enciphered before that change no longer opens after it.
    static Key key = keyOf(settings::text("net.battleSaveKey"));
    return key;
}
void DidAviZerevEvoz::SixHomeBuilding(std::string_view text) {
    size_t characters = 0, end = 0;
    // Characters are counted in UTF-8, where bytes of the form 10xxxxxx continue a character. The
    // loop runs on over those after the 32nd, so that no character is split: 32 characters of
    // three bytes end at 96, of which fitted keeps the first 32 bytes. Of 40 ASCII letters, 8 are
    // left for the vector.
    while (end < text.size() && (characters < 32 || (text[end] & 0xc0) == 0x80)) {
        if ((text[end++] & 0xc0) != 0x80) ++characters;
    }
    battleSaveKey() = {fitted(text.substr(0, end)), fitted(text.substr(end))};
}
Text DidAviZerevEvoz::CatGame6(const Text& bytes) {
    if (!bytes) return {};
    auto& [key, vector] = battleSaveKey();
    return toBase64(encipher(*bytes, key, vector));
}
std::string DidAviZerevEvoz::MouseGame6ForMsgPack(std::string_view text) {
    auto& [key, vector] = battleSaveKey();
    return decipher(fromText(text), key, vector);
}
std::string DidAviZerevEvoz::MouseGame6(std::string_view text) { return MouseGame6ForMsgPack(text); }

std::string DidAviZerevEvoz::CatGame8(std::string_view text) {
    auto [key, vector] = keyOf(settings::text("net.localListKey"));
    return toBase64(encipher(gzip(text), key, vector));
}
Text DidAviZerevEvoz::MouseGame8(std::string_view text) {
    auto known = keyOf(settings::text("net.localListKey"));
    // A runtime_error from any of the three steps leads to the second try, which uses the key of
    // the lists and no compression.
    auto plain = orNothing([&] { return gunzip(decipher(fromText(text), known.key, known.vector)); });
    return plain ? plain : MouseGame3(text);
}

Text DidAviZerevEvoz::GetAssetbundleKey(std::string_view keyType) {
    // The first entry with this id wins if there are several.
    for (auto& entry : settings::value("net.assetBundleKeys").items()) {
        if (entry["id"].asText() == keyType) return entry["decryptKey"].asText();
    }
    return {};
}
}
