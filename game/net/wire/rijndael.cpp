/*
 * Implements Rijndael with a key and a block of 32 bytes, where AES has blocks of 16, and chains
 * the blocks (CBC) with PKCS7 filling. Tables made once at the start join substitution and column
 * mixing, and the constructor derives one row of round keys for each direction. encipher works on
 * a whole text in place, while decipher is a DecipherStream fed once. A stream takes any number of
 * writes and then one finish(), which alone checks and removes the filling; until then the output
 * is not complete.
 */
#include "game/net/wire/rijndael.h"

namespace game::wire {
namespace {
// Doubles in the field of 256 elements: the bit that falls out at the top is folded back as 0x1b,
// so 0x80 becomes 0x1b and 0x57 becomes 0xae.
constexpr uint8_t timesX(uint8_t a) { return uint8_t(a << 1 ^ (a & 0x80 ? 0x1b : 0)); }
constexpr uint8_t multiply(uint8_t a, uint8_t b) {
    uint8_t product = 0;
    // Multiplies bit by bit, with exclusive or as the sum: 2 times 3 is 2 ^ 4 = 6.
    for (; b; b >>= 1, a = timesX(a)) {
        if (b & 1) product ^= a;
    }
    return product;
}
constexpr uint32_t column(uint8_t a, uint8_t b, uint8_t c, uint8_t d) {
    // Row 0 lies in the lowest byte, which is the order in which memcpy loads a column on a
    // little-endian machine.
    return uint32_t(a) | uint32_t(b) << 8 | uint32_t(c) << 16 | uint32_t(d) << 24;
}

// One round of a column is four look-ups: each table holds what a byte in that row adds to its column.
struct Tables {
    std::array<uint8_t, 256> substitute{}, restore{};
    std::array<std::array<uint32_t, 256>, 4> forward{}, backward{};
};
constexpr Tables makeTables() {
    Tables t;
    uint8_t p = 1, q = 1; // every p but 0 with its inverse q
    do {
        // Powers of 3 pass through all 255 values but 0 before they return to 1, so the loop fills
        // every entry except that of 0, which has no inverse and is set after it.
        p = uint8_t(p ^ timesX(p)); // times 3
        q ^= uint8_t(q << 1);       // divided by 3
        q ^= uint8_t(q << 2);
        q ^= uint8_t(q << 4);
        if (q & 0x80) q ^= 0x09;
        uint8_t mixed = q;
        for (int shift = 1; shift < 5; ++shift) mixed ^= uint8_t(q << shift | q >> (8 - shift));
        // In the last pass p and q are both 1: the rotations give 0x1f, and with 0x63 the entry is
        // 0x7c.
        t.substitute[p] = mixed ^ 0x63;
    } while (p != 1);
    t.substitute[0] = 0x63;
    for (int i = 0; i < 256; ++i) t.restore[t.substitute[i]] = uint8_t(i);
    for (int i = 0; i < 256; ++i) {
        uint8_t s = t.substitute[i], r = t.restore[i];
        t.forward[0][i] = column(timesX(s), s, s, timesX(s) ^ s);
        t.backward[0][i] = column(multiply(r, 14), multiply(r, 9), multiply(r, 13), multiply(r, 11));
        for (int row = 1; row < 4; ++row) {
            // A byte one row further down adds the same four products, moved on by one row, so a
            // rotation by 8 bits replaces the multiplications.
            t.forward[row][i] = t.forward[row - 1][i] << 8 | t.forward[row - 1][i] >> 24;
            t.backward[row][i] = t.backward[row - 1][i] << 8 | t.backward[row - 1][i] >> 24;
        }
    }
    return t;
}
const Tables tables = makeTables();

uint32_t substituteColumn(uint32_t c) {
    auto& s = tables.substitute;
    return column(s[c & 255], s[c >> 8 & 255], s[c >> 16 & 255], s[c >> 24]);
}

using State = std::array<uint32_t, 8>;
// Enciphering, row r of a column comes from the column `shift[r]` to the right; deciphering, from the left.
constexpr size_t shift[4] = {0, 1, 3, 4};
template<bool Forward> constexpr size_t source(size_t column, size_t row) {
    // Adding 8 before subtracting keeps the unsigned sum from wrapping. In row 2, enciphering
    // fills column 6 from column 1, and deciphering fills column 1 from column 6.
    return (column + (Forward ? shift[row] : 8 - shift[row])) % 8;
}

template<bool Forward> void runRounds(const char* from, char* to, const uint32_t* keys, size_t rounds) {
    auto& table = Forward ? tables.forward : tables.backward;
    auto& last = Forward ? tables.substitute : tables.restore;
    State state, next;
    // The block is loaded whole before anything is written, so `from` and `to` may be the same, as
    // encipher needs.
    std::memcpy(state.data(), from, sizeof state);
    for (size_t c = 0; c < 8; ++c) state[c] ^= keys[c];
    for (size_t round = 1; round < rounds; ++round) {
        keys += 8;
#pragma unroll
        for (size_t c = 0; c < 8; ++c) {
            next[c] = table[0][state[c] & 255] ^ table[1][state[source<Forward>(c, 1)] >> 8 & 255] ^
                      table[2][state[source<Forward>(c, 2)] >> 16 & 255] ^
                      table[3][state[source<Forward>(c, 3)] >> 24] ^ keys[c];
        }
        state = next;
    }
    keys += 8;
#pragma unroll
    for (size_t c = 0; c < 8; ++c) {
        // The last round has no column mixing, so it takes the plain substitution instead of the
        // joined tables.
        next[c] = column(last[state[c] & 255], last[state[source<Forward>(c, 1)] >> 8 & 255],
                         last[state[source<Forward>(c, 2)] >> 16 & 255], last[state[source<Forward>(c, 3)] >> 24]) ^
                  keys[c];
    }
    std::memcpy(to, next.data(), sizeof next);
}

void mixInto(char* block, const char* other) {
    for (size_t i = 0; i < Rijndael::BlockSize; ++i) block[i] ^= other[i];
}
void needBlock(std::string_view bytes, const char* what) {
    if (bytes.size() != Rijndael::BlockSize) throw std::invalid_argument(std::string(what) + " must be 32 bytes long");
}
}

Rijndael::Rijndael(std::string_view key) {
    static_assert(std::endian::native == std::endian::little);
    needBlock(key, "the cipher's key");
    std::memcpy(forward_.data(), key.data(), BlockSize);
    uint8_t constant = 1;
    // The first eight words are the key itself, and each later one builds on the word before it
    // and the word eight places back.
    for (size_t i = Columns; i < forward_.size(); ++i) {
        uint32_t word = forward_[i - 1];
        if (i % Columns == 0) {
            // At the start of each group of eight the word is rotated by one row, substituted and
            // given a round constant that doubles each time. The constant falls on row 0, the
            // lowest byte.
            word = substituteColumn(word >> 8 | word << 24) ^ constant;
            constant = timesX(constant);
        } else if (i % Columns == 4) {
            // Keys of this length get a further substitution in the middle of each group.
            word = substituteColumn(word);
        }
        forward_[i] = forward_[i - Columns] ^ word;
    }
    // Deciphering uses the same keys from last to first; all but the outer two go through the inverse column mix.
    for (size_t round = 0; round <= Rounds; ++round) {
        for (size_t c = 0; c < Columns; ++c) {
            uint32_t word = forward_[(Rounds - round) * Columns + c];
            if (round != 0 && round != Rounds) {
                // The backward tables begin with the inverse substitution. Substituting first
                // cancels it, so that only the inverse column mix remains.
                uint32_t s = substituteColumn(word);
                auto& t = tables.backward;
                word = t[0][s & 255] ^ t[1][s >> 8 & 255] ^ t[2][s >> 16 & 255] ^ t[3][s >> 24];
            }
            backward_[round * Columns + c] = word;
        }
    }
}
void Rijndael::encipherBlock(const char* from, char* to) const { runRounds<true>(from, to, forward_.data(), Rounds); }
void Rijndael::decipherBlock(const char* from, char* to) const { runRounds<false>(from, to, backward_.data(), Rounds); }

std::string encipher(std::string_view bytes, std::string_view key, std::string_view vector) {
    needBlock(vector, "the cipher's vector");
    Rijndael cipher(key);
    // The filling is 1 to 32 bytes, each holding that number: 10 bytes get 22 of value 22, and 32
    // bytes get a whole further block. So the last byte always tells how much to remove.
    size_t filling = Rijndael::BlockSize - bytes.size() % Rijndael::BlockSize;
    std::string result;
    result.reserve(bytes.size() + filling);
    result.append(bytes).append(filling, char(filling));
    const char* previous = vector.data();
    for (size_t i = 0; i < result.size(); i += Rijndael::BlockSize) {
        char* block = result.data() + i;
        mixInto(block, previous);
        cipher.encipherBlock(block, block);
        // This points into the result, which keeps its size and place during the loop. The block
        // there is already enciphered, as the chain needs.
        previous = block;
    }
    return result;
}

std::string decipher(std::string_view bytes, std::string_view key, std::string_view vector) {
    std::string result;
    DecipherStream stream(result, key, vector);
    stream.write(bytes);
    stream.finish();
    return result;
}

DecipherStream::DecipherStream(std::string& output, std::string_view key, std::string_view vector)
    : cipher_(key),
      output_(output) {
    needBlock(vector, "the cipher's vector");
    // The vector is copied, so the caller's text need not outlive the constructor.
    std::ranges::copy(vector, previous_.begin());
}

void DecipherStream::decipherBlocks(const char* from, size_t bytes) {
    size_t start = output_.size();
    // Growing may move the output, so `from` must not point into it. `bytes` must be a multiple of
    // 32.
    output_.resize(start + bytes);
    char* to = output_.data() + start;
    const char* previous = previous_.data();
    for (size_t i = 0; i < bytes; i += Rijndael::BlockSize) {
        cipher_.decipherBlock(from + i, to + i);
        mixInto(to + i, previous);
        // The chain needs the block as it was enciphered, so it is taken from the input and not
        // from the output.
        previous = from + i;
    }
    // The last enciphered block is kept for the next call, since the caller's bytes may be gone by
    // then.
    std::memmove(previous_.data(), previous, previous_.size());
}

void DecipherStream::write(std::string_view bytes) {
    constexpr size_t block = Rijndael::BlockSize;
    if (!waiting_.empty()) {
        size_t missing = std::min(block - waiting_.size(), bytes.size());
        waiting_.append(bytes.substr(0, missing));
        bytes.remove_prefix(missing);
        // A block that has just become full stays waiting when no byte follows, as it may be the
        // last one, which belongs to finish().
        if (bytes.empty()) return;
        decipherBlocks(waiting_.data(), block);
        waiting_.clear();
    }
    if (bytes.empty()) return;
    // From 64 bytes, 32 are deciphered and 32 wait; from 70, 64 are deciphered and 6 wait.
    size_t sure = (bytes.size() - 1) / block * block; // at least one byte stays back
    if (sure) decipherBlocks(bytes.data(), sure);
    waiting_.assign(bytes.substr(sure));
}

void DecipherStream::finish() {
    // Empty input fails here too, because even an empty text is enciphered to one block.
    if (waiting_.size() != Rijndael::BlockSize) throw std::runtime_error("enciphered bytes end inside a block");
    decipherBlocks(waiting_.data(), Rijndael::BlockSize);
    waiting_.clear();
    // The cast matters where char is signed, as a damaged byte could otherwise turn into a huge
    // number.
    size_t filling = uint8_t(output_.back());
    auto isFilling = [&](char c) { return uint8_t(c) == filling; };
    // The range is checked first. With at most 32, the search stays within the block just written.
    // When this throws, the deciphered bytes remain in the output, and the caller must discard
    // them.
    if (filling < 1 || filling > Rijndael::BlockSize || !std::all_of(output_.end() - filling, output_.end(), isFilling))
        throw std::runtime_error("enciphered bytes with a wrong key or a damaged end");
    output_.resize(output_.size() - filling);
}
}
