#include "game/assets/sealed_file.h"
#include "game/net/wire/crc32.h"
#include "game/net/wire/did_avi_zerev_evoz.h"

namespace game {
uint32_t SealedFile::crc() const {
    constexpr size_t Piece = 256 << 10;
    uint32_t crc = 0;
    for (uint64_t at = 0; at < size(); at += Piece) crc = Crc32::Compute(file_.read(at, Piece), crc);
    return crc;
}

// Each block is chained to the one before it. The stream keeps its last block back until it knows that none follows, so
// it gets one more.
std::string SealedFile::read(uint64_t at, size_t length) const {
    constexpr uint64_t Block = wire::Rijndael::BlockSize;
    if (at >= size()) return {};
    auto first = at / Block * Block, from = first ? first - Block : 0;
    auto to = std::min((at + length + Block - 1) / Block * Block + Block, size());
    auto sealed = file_.read(from, size_t(to - from));
    if (sealed.size() != to - from) return {};
    std::string_view blocks = sealed;
    std::string plain;
    try {
        auto stream = DidAviZerevEvoz::MouseGame4Stream(plain, key_, blocks.substr(0, first - from));
        stream.write(blocks.substr(first - from));
        if (to == size()) stream.finish();
    } catch (const std::runtime_error&) {
        return {};
    }
    if (key_.empty()) DidAviZerevEvoz::Descramble(plain);
    if (plain.size() <= at - first) return {};
    return plain.substr(at - first, length);
}
}
