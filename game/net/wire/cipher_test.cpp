/*
 * Checks the ciphers, digests, packers and Base64 in two ways: against known results, and by
 * taking back what the matching function made. Known results catch a mistake that both directions
 * share, which a round trip would not show. Refusals are tested as well, since some functions
 * throw and others give nullopt. Some tests change the settings, the battle save's key or a file
 * under CLIENT_DATA, so the order of steps inside them matters.
 */
#include "engine/core/message_pack.h"
#include "game/common/settings.h"
#include "game/net/wire/compression.h"
#include "game/net/wire/crc32.h"
#include "game/net/wire/crypt_data.h"
#include "game/net/wire/did_avi_zerev_evoz.h"
#include "game/net/wire/digest.h"
#include <fstream>
#include <gtest/gtest.h>
#include <random>

using namespace game;
using namespace game::wire;

// Reads two hex digits at a time, so "2b7e" gives the bytes 0x2b and 0x7e. The text needs an even
// number of digits.
static std::string bytes(std::string_view hexText) {
    std::string result;
    for (size_t i = 0; i < hexText.size(); i += 2)
        result += char(std::stoi(std::string(hexText.substr(i, 2)), nullptr, 16));
    return result;
}

// From the test vectors published with the cipher: blocks and keys of 256 bits.
TEST(Rijndael, PublishedVector) {
    Rijndael cipher(bytes("2b7e151628aed2a6abf7158809cf4f3c762e7160f38b4da56a784d9045190cfe"));
    auto plain = bytes("3243f6a8885a308d313198a2e03707344a4093822299f31d0082efa98ec4e6c8");
    std::string block(32, '\0');
    cipher.encipherBlock(plain.data(), block.data());
    EXPECT_EQ(hex(block), "a49406115dfb30a40418aafa4869b7c6a886ff31602a7dd19c889dc64f7e4e7a");
    // Source and target are the same buffer here, so deciphering in place is tested too.
    cipher.decipherBlock(block.data(), block.data());
    EXPECT_EQ(block, plain);
}

TEST(Rijndael, DeciphersPiecesOfAnySizeLikeTheWhole) {
    // A fixed seed gives the same bytes in each run, so a failure can be repeated.
    std::mt19937 random(1);
    auto key = sha256("key"), vector = sha256("vector");
    // The lengths lie on, just below and just above the block of 32 bytes, where padding and
    // leftovers change.
    for (size_t length : {0, 1, 31, 32, 33, 64, 1000}) {
        std::string plain(length, '\0');
        for (auto& c : plain) c = char(random());
        auto sealed = encipher(plain, key, vector);
        // Pieces of 31 or 33 bytes shift against the block border by one byte each time, so the
        // stream has to carry partial blocks from one write to the next.
        for (size_t piece : {1, 31, 32, 33, 5000}) {
            // The stream must append to the target and leave what already stands there.
            std::string result = "before";
            DecipherStream stream(result, key, vector);
            for (size_t i = 0; i < sealed.size(); i += piece) stream.write(std::string_view(sealed).substr(i, piece));
            stream.finish();
            EXPECT_EQ(result, "before" + plain) << length << " in pieces of " << piece;
        }
    }
}

TEST(Rijndael, DamagedBytesFail) {
    // A wrong key, a length that is no longer whole blocks and no bytes at all must each throw.
    // Even an empty text is sealed to something, so "" is never a valid input.
    auto key = sha256("key"), vector = sha256("vector");
    auto sealed = encipher("text", key, vector);
    EXPECT_THROW(decipher(sealed, sha256("other"), vector), std::runtime_error);
    EXPECT_THROW(decipher(sealed.substr(1), key, vector), std::runtime_error);
    EXPECT_THROW(decipher("", key, vector), std::runtime_error);
}

TEST(Digest, KnownSums) {
    EXPECT_EQ(hex(md5("abc")), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(hex(sha1("abc")), "a9993e364706816aba3e25717850c26c9cd0d89d");
    EXPECT_EQ(hex(sha256("abc")), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    EXPECT_EQ(hex(hmacSha256("what do ya want for nothing?", "Jefe")),
              "5bdcc146bf60754e6a042426089575c75a003f089d2739839dec58b964ec3843");
    EXPECT_EQ(Crc32::Compute("123456789"), 0xcbf43926u);
    // The sum of "12345" is handed on as the start for "6789" and must equal the sum over all nine
    // digits at once.
    EXPECT_EQ(Crc32::Compute("6789", Crc32::Compute("12345")), 0xcbf43926u);
    // A length beyond the nine bytes is cut to them; in the next line a length of 0 gives 0 and
    // ignores the start value 7.
    EXPECT_EQ(Crc32::Compute("123456789", 100, 0), 0xcbf43926u);
    EXPECT_EQ(Crc32::Compute("123456789", 0, 7), 0u);
}

TEST(Digest, Base64) {
    // Lengths 0 to 4 cover each case of padding: "f" needs two signs, "fo" one, "foo" none, and
    // "foob" begins a second group.
    for (auto [plain, text] :
         {std::pair{"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"foob", "Zm9vYg=="}}) {
        EXPECT_EQ(toBase64(plain), text);
        EXPECT_EQ(fromBase64(text), plain);
    }
    EXPECT_EQ(fromBase64("Zm9v\r\nYg=="), "foob");
    // Padding that is missing, too long or misplaced, and signs outside the alphabet. The answer
    // is nullopt, which differs from the empty text that "" decodes to.
    for (auto wrong : {"Z", "Zg", "Zg=", "Zg===", "Zm9v=", "Z=g=", "Zm9%", "{\"a\":1}"})
        EXPECT_FALSE(fromBase64(wrong)) << wrong;
}

TEST(Compression, TakesBackWhatItPackedAndRefusesTheRest) {
    std::string text;
    // Makes over 400,000 digits, several times the 64 KiB that the unpackers hand out at once. The
    // largest product, 49999 * 7919 = 395942081, still fits an int.
    for (int i = 0; i < 50000; ++i) text += std::to_string(i * 7919);
    EXPECT_EQ(bunzip2(bzip2(text)), text);
    EXPECT_EQ(gunzip(gzip(text)), text);
    // An empty text packs to a few bytes and comes back empty, whereas empty input to the
    // unpackers is refused below.
    EXPECT_EQ(bunzip2(bzip2("")), "");
    EXPECT_EQ(gunzip(gzip("")), "");
    for (auto unpack : {bunzip2, gunzip}) {
        EXPECT_THROW(unpack(""), std::runtime_error);
        EXPECT_THROW(unpack("no such thing"), std::runtime_error);
    }
    EXPECT_THROW(bunzip2(bzip2(text).substr(0, 20000)), std::runtime_error);
    EXPECT_THROW(gunzip(gzip(text).substr(0, 20000)), std::runtime_error);
}

TEST(Compression, AFileIsReplacedByItsUnpackedOneOrStays) {
    // CLIENT_DATA must be set and name a writable directory; getenv gives null otherwise, which
    // std::string does not accept.
    std::filesystem::path packed = std::string(std::getenv("CLIENT_DATA")) + "/data.bin";
    std::string text(300000, 'a');
    // The temporary stream closes at the end of the statement, so the file is complete before it
    // is unpacked.
    auto store = [&](const std::string& content) { std::ofstream(packed, std::ios::binary) << content; };
    store(bzip2(text));
    auto unpacked = MdcStr::DeCompressZip(packed);
    std::ifstream file(unpacked, std::ios::binary);
    EXPECT_EQ(std::string(std::istreambuf_iterator<char>(file), {}), text);
    EXPECT_FALSE(exists(packed));
    remove(unpacked);
    store(bzip2(text).substr(0, 30));
    EXPECT_THROW(MdcStr::DeCompressZip(packed), std::runtime_error);
    store(bzip2(text));
    // The text has 300000 bytes and the limit is 200000, so it fails although the packed file
    // itself is whole.
    EXPECT_THROW(MdcStr::DeCompressZip(packed, 200000), std::runtime_error) << "few bytes may unpack to a full disk";
    EXPECT_TRUE(exists(packed));
}

TEST(TripleDes, PublishedVector) {
    auto key = bytes("0123456789abcdef23456789abcdef01456789abcdef0123");
    // The 24 characters are exactly three blocks of 8 bytes; only the first is compared with the
    // known result.
    auto sealed = encipherTripleDes("The qufck brown fox jump", key, std::string(8, '\0'));
    EXPECT_EQ(hex(sealed.substr(0, 8)), "a826fd8ce53b855f");
    EXPECT_EQ(decipherTripleDes(sealed, key, std::string(8, '\0')), "The qufck brown fox jump");
}

TEST(Ciphers, EachTakesBackItsOwnAndNoOther) {
    using D = DidAviZerevEvoz;
    // Characters of several bytes, quotes and a line break show that the bytes come back
    // unchanged.
    std::string text = "夥伴 \"one\"\n";
    for (bool compress : {false, true}) {
        EXPECT_EQ(D::NggioCoid6(D::KbgKwhj3(text, compress), compress), text);
        EXPECT_EQ(D::MouseGame2(D::CatGame2(text, compress), compress), text);
        EXPECT_EQ(CryptData::Decrypt(CryptData::Encrypt(text, compress), compress), text);
    }
    std::string packed;
    engine::messagePack::write(packed, engine::Value::dictionary({{"text", text}}));
    EXPECT_EQ(D::MouseGame2MsgPack(D::CatGame2(packed, true), true)["text"].asText(), text);
    auto key = sha256("key"), vector = sha256("vector");
    // Both calls leave the dictionary's values packed: outer["text"] is itself MessagePack and has
    // to be read a second time.
    for (auto& outer : {D::MouseGame2Unpacker(D::CatGame2(packed, true), true),
                        D::MouseHomeMaster(encipher(packed, key, vector), key, vector, false)})
        EXPECT_EQ(engine::messagePack::read(outer["text"].asText()).asText(), text);
    EXPECT_EQ(D::MouseGame3(D::CatGame3(text)), text);
    EXPECT_EQ(D::MouseGame3(D::CatGame3(text, "own"), "own"), text);
    // Zero bytes at the end belong to the text and must not be taken for padding.
    EXPECT_EQ(D::MouseGame3(D::CatGame3(text + std::string(3, '\0'))), text);
    EXPECT_EQ(D::MouseGame8(D::CatGame8(text)), text);
    // MouseGame8 also opens what CatGame3 sealed with its default key, but not what was sealed
    // with "own", as tested below.
    EXPECT_EQ(D::MouseGame8(D::CatGame3(text)), text);
    EXPECT_EQ(D::MouseGame3("no such text"), std::nullopt);
    EXPECT_EQ(D::MouseGame8(D::CatGame3(text, "own")), std::nullopt);
    EXPECT_THROW(D::NggioCoid6(CryptData::Encrypt(text), true), std::runtime_error);
    EXPECT_THROW(D::NggioCoid6("no such text", true), std::runtime_error);
    EXPECT_EQ(D::GetAssetbundleKey("nobody's"), std::nullopt);
}

TEST(Ciphers, BundlesWithoutAKeyOfTheirOwnAreScrambled) {
    // One even and one odd length, because Descramble works on pairs and the last byte may have no
    // partner.
    for (std::string bundle : {"bundle", "bundles"}) {
        for (std::string key : {"", "own"}) {
            std::string plain;
            auto stream = DidAviZerevEvoz::MouseGame4Stream(plain, key);
            stream.write(DidAviZerevEvoz::CatGame4(bundle, key));
            stream.finish();
            // With a key the stream alone gives the bundle back; without one its result is still
            // scrambled until Descramble has run.
            EXPECT_EQ(plain == bundle, !key.empty());
            if (key.empty()) DidAviZerevEvoz::Descramble(plain);
            EXPECT_EQ(plain, bundle);
        }
    }
    settings::set("net.bundleMask1", 1);
    settings::set("net.bundleMask2", 2);
    // The pair is swapped and masked: 'd' xor 1 is 'e', 'a' xor 2 is 'c'. The 'x' has no partner
    // and stays.
    std::string pairs = "adx";
    DidAviZerevEvoz::Descramble(pairs);
    EXPECT_EQ(pairs, "ecx");
}

TEST(Ciphers, BattleSaveFollowsTheKeyText) {
    using D = DidAviZerevEvoz;
    // Must be sealed before SixHomeBuilding below, which changes the key for the calls that
    // follow.
    auto before = *D::CatGame6("save");
    EXPECT_EQ(D::MouseGame6(before), "save");
    EXPECT_EQ(D::CatGame6({}), std::nullopt);
    D::SixHomeBuilding("0123456789abcdef0123456789abcdefa short vector");
    auto after = *D::CatGame6("save");
    EXPECT_NE(after, before);
    EXPECT_EQ(D::MouseGame6ForMsgPack(after), "save");
    // The first 32 characters of the key text are the key and the rest is the vector, filled up
    // with zeros: 14 + 18 = 32 bytes.
    auto byHand = encipher("save", "0123456789abcdef0123456789abcdef", "a short vector" + std::string(18, '\0'));
    EXPECT_EQ(after, toBase64(byHand));
}
