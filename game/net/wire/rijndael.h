#pragma once
// The block cipher of bundles, lists and battle saves: Rijndael with blocks and keys of 32 bytes, chained (CBC), the
// last block filled up (PKCS7). No library has this block size.
//
// Bytes that were not enciphered with the same key and vector are a failure that reaches the caller, as far as their
// end shows it; whoever needs certainty compares a checksum.
#include <array>
#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

namespace game::wire {
class Rijndael {
public:
    static constexpr size_t BlockSize = 32;
    explicit Rijndael(std::string_view key); // 32 bytes

    void encipherBlock(const char* from, char* to) const; // `from` and `to` may be the same place
    void decipherBlock(const char* from, char* to) const;

private:
    static constexpr size_t Columns = 8, Rounds = 14;
    using RoundKeys = std::array<uint32_t, Columns*(Rounds + 1)>;
    RoundKeys forward_, backward_;
};

std::string encipher(std::string_view bytes, std::string_view key, std::string_view vector);
std::string decipher(std::string_view bytes, std::string_view key, std::string_view vector);

// Deciphers what arrives in pieces of any size and appends it to `output`, which must outlive the stream. The last
// block stays back until finish().
class DecipherStream {
public:
    DecipherStream(std::string& output, std::string_view key, std::string_view vector);
    void write(std::string_view bytes);
    void finish();

private:
    void decipherBlocks(const char* from, size_t bytes);
    Rijndael cipher_;
    std::string& output_;
    std::array<char, Rijndael::BlockSize> previous_;
    std::string waiting_; // less than a block, or the one that may be the last
};
}
