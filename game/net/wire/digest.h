#pragma once
// Digests, signatures and Base64. Bytes are held in strings; "hex" is always lower case.
#include <optional>
#include <string>
#include <string_view>

namespace game::wire {
std::string sha256(std::string_view bytes); // 32 bytes
std::string sha1(std::string_view bytes);   // 20 bytes
std::string md5(std::string_view bytes);    // 16 bytes
std::string hmacSha256(std::string_view bytes, std::string_view key);
std::string hex(std::string_view bytes);

std::string toBase64(std::string_view bytes);
// Nothing for text that is no Base64. Line breaks and blanks are passed over.
std::optional<std::string> fromBase64(std::string_view text);

// Compares without telling by its duration where two signatures differ.
bool isSameSecret(std::string_view a, std::string_view b);
}
