#pragma once
// What a request looks like on its way: a form whose fields are sorted, percent-encoded and signed.
//
// "authCode" signs the other fields with the secret key that both ends got at the login. It also names the request: one
// that is sent again is the very same form, and the server answers it with what it answered before.
#include <map>
#include <string>
#include <string_view>

namespace game::wire {
using Fields = std::map<std::string, std::string, std::less<>>; // sorted by their bytes

inline constexpr std::string_view AuthCode = "authCode";

std::string percentEncode(std::string_view text);
std::string percentDecode(std::string_view text); // "+" stays, so that Base64 survives

std::string writeForm(const Fields& fields);
Fields readForm(std::string_view form);

std::string sign(std::string_view text, std::string_view secretKey); // lower-case hex
std::string signForm(const Fields& fields, std::string_view secretKey);
// Whether the fields carry the right "authCode".
bool isSigned(Fields fields, std::string_view secretKey);

// The query of a game-server action: it tells the server who asks for what before it reads the form.
std::string actionPath(int32_t serverId, int64_t userId, std::string_view actionKey);
}
