// Every way in which foreign bytes are deciphered and unpacked. The first byte chooses; the right keys seal the rest
// first where a cipher would otherwise let nothing through to the unpacker behind it.
#include "game/net/wire/compression.h"
#include "game/net/wire/crypt_data.h"
#include "game/net/wire/did_avi_zerev_evoz.h"
#include "game/net/wire/digest.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    using D = game::DidAviZerevEvoz;
    if (size == 0) return 0;
    std::string_view bytes(reinterpret_cast<const char*>(data) + 1, size - 1);
    try {
        switch (data[0] % 12) {
        case 0: D::NggioCoid6(bytes, true); break;
        case 1: D::NggioCoid6(D::KbgKwhj3(bytes, false), true); break;
        case 2: D::MouseGame2MsgPack(bytes, true); break;
        case 3: D::MouseGame2MsgPack(D::CatGame2(bytes, false), false); break;
        case 4: D::MouseGame2MsgPack(D::CatGame2(bytes, false), true); break;
        case 5: D::MouseGame3(bytes); break;
        case 6: D::MouseGame6(bytes); break;
        case 7: D::MouseGame8(bytes); break;
        case 8: game::CryptData::Decrypt(bytes); break;
        case 9: game::wire::gunzip(bytes); break;
        case 10: game::wire::fromBase64(bytes); break;
        case 11: {
            std::string plain;
            auto stream = D::MouseGame4Stream(plain);
            stream.write(bytes.substr(0, bytes.size() / 3));
            stream.write(bytes.substr(bytes.size() / 3));
            stream.finish();
            D::Descramble(plain);
        }
        }
    } catch (const std::runtime_error&) { // refused, as it should be
    }
    return 0;
}
