#pragma once
// The data ciphers, by the numbers under which files, bundles and the data server know them. Operations that begin
// with "Cat" encipher, those with "Mouse" decipher; the sample server and the programs that build content use the same
// ones. Keys are settings of the family "net".
//
// Bytes are held in strings. Where nothing is given back for what does not decipher, the comment says so; elsewhere it
// is a failure that reaches the caller.
#include "engine/core/value.h"
#include "game/net/wire/rijndael.h"
#include <optional>

namespace game {
struct DidAviZerevEvoz {
    using Text = std::optional<std::string>;

    // 1: files of the login, sign-up, friend code and resumable requests.
    static std::string KbgKwhj3(std::string_view text, bool compress);
    static std::string NggioCoid6(std::string_view text, bool compress);

    // 2: packets of MessagePack; the first 32 bytes are the vector.
    static std::string CatGame2(std::string_view bytes, bool compress);
    static std::string MouseGame2(std::string_view bytes, bool compress);
    static engine::Value MouseGame2MsgPack(std::string_view bytes, bool compress);
    // The same, read by MasterDataUnpakcer; the second with a key and vector of one's own and all bytes enciphered.
    static engine::Value MouseGame2Unpacker(std::string_view data, bool isCompress);
    static engine::Value MouseHomeMaster(std::string_view data, std::string_view home, std::string_view info,
                                         bool isCompress);

    // 3: the data server's lists and the story scripts. An empty key means the built-in one. Nothing for a text that
    // does not decipher.
    static std::string CatGame3(std::string_view text, std::string_view key = {});
    static Text MouseGame3(std::string_view text, std::string_view key = {});

    // 4: bundles. An empty key means the built-in one; what it enciphered is scrambled besides, so go through
    // Descramble after finish(). CatGame4 does both. A stream may begin at any block when it is told the one before.
    static std::string CatGame4(std::string_view bytes, std::string_view key = {});
    static wire::DecipherStream MouseGame4Stream(std::string& output, std::string_view key = {},
                                                 std::string_view before = {});
    static void Descramble(std::string& bytes); // the first `bytes.size()` bytes in pairs; an odd last one stays

    // 6: the battle save. Its key comes with the master data: the first 32 characters are the key, the rest the vector.
    static void SixHomeBuilding(std::string_view text);
    static Text CatGame6(const Text& bytes); // nothing for nothing
    static std::string MouseGame6ForMsgPack(std::string_view text);
    static std::string MouseGame6(std::string_view text);

    // 8: the device's own lists, compressed. Also reads what 3 enciphered; nothing when neither fits.
    static std::string CatGame8(std::string_view text);
    static Text MouseGame8(std::string_view text);

    // The key text of a bundle's key type; nothing for an unknown type.
    static Text GetAssetbundleKey(std::string_view keyType);
};
}
