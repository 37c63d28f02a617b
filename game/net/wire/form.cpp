/*
 * Writes fields as a percent-encoded form, reads them back and signs them. The signature is taken
 * over the written form, so both ends must get the same text from the same fields; the sorted map
 * and the single way of encoding see to that. A sender signs the fields first and then adds the
 * code, and isSigned takes it out again before it computes its own.
 */
#include "game/net/wire/form.h"
#include "game/net/wire/digest.h"

namespace game::wire {
std::string percentEncode(std::string_view text) {
    static constexpr char digits[] = "0123456789ABCDEF";
    std::string encoded;
    for (unsigned char c : text) {
        bool isPlain = (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || c == '-' ||
                       c == '_' || c == '.' || c == '~';
        if (isPlain)
            encoded += char(c);
        else
            encoded.append({'%', digits[c >> 4], digits[c & 15]});
    }
    return encoded;
}

std::string percentDecode(std::string_view text) {
    std::string decoded;
    decoded.reserve(text.size());
    for (size_t i = 0; i < text.size(); ++i) {
        uint8_t byte = 0;
        auto end = text.data() + std::min(i + 3, text.size());
        // An escape counts only with two hex digits behind the sign; "%4" at the end and "%4G"
        // stay as they stand. The clamped `end` keeps the look-ahead inside the text.
        if (text[i] == '%' && end - (text.data() + i) == 3 &&
            std::from_chars(text.data() + i + 1, end, byte, 16).ptr == end) {
            decoded += char(byte);
            i += 2;
        } else {
            decoded += text[i];
        }
    }
    return decoded;
}

std::string writeForm(const Fields& fields) {
    std::string form;
    for (auto& [key, value] : fields) {
        // Even a field with empty key and value writes "=", so an empty form does mean that no
        // field came before.
        if (!form.empty()) form += '&';
        form += percentEncode(key) + "=" + percentEncode(value);
    }
    return form;
}

Fields readForm(std::string_view form) {
    Fields fields;
    while (!form.empty()) {
        auto field = form.substr(0, form.find('&'));
        form.remove_prefix(std::min(form.size(), field.size() + 1));
        // Only the first "=" divides: "b=1=2" has the value "1=2". Without one, the whole field is
        // the key and the value is empty.
        auto equals = std::min(field.find('='), field.size());
        auto value = field.substr(std::min(equals + 1, field.size()));
        // Decoding comes after the splitting, so that an escaped "&" or "=" stays part of its
        // text. Of a repeated key the last value counts.
        if (!field.empty()) fields.insert_or_assign(percentDecode(field.substr(0, equals)), percentDecode(value));
    }
    return fields;
}

std::string sign(std::string_view text, std::string_view secretKey) { return hex(hmacSha256(text, secretKey)); }
std::string signForm(const Fields& fields, std::string_view secretKey) { return sign(writeForm(fields), secretKey); }

bool isSigned(Fields fields, std::string_view secretKey) {
    // The fields are a copy, so taking the code out leaves the caller's map alone. Without a code
    // the answer is false.
    auto code = fields.extract(std::string(AuthCode));
    return !code.empty() && isSameSecret(code.mapped(), signForm(fields, secretKey));
}

std::string actionPath(int32_t serverId, int64_t userId, std::string_view actionKey) {
    return "rgkorv/60_" + std::to_string(serverId) + "/ac.php?userId=" + std::to_string(userId) +
           "&key=" + percentEncode(actionKey);
}
}
