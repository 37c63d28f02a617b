/*
 * Builds the records and bodies of replies and takes them apart again. A body is JSON in Base64 in
 * percent-encoding, and unpackReply undoes these layers in turn. In a signed reply the cache is
 * enciphered text and the signature covers that text, so isSigned works without deciphering; a
 * caller who wants the check makes it before openCache, which does not look at signatures.
 */
#include "game/net/wire/reply.h"
#include "game/net/wire/crypt_data.h"
#include "game/net/wire/digest.h"
#include "game/net/wire/form.h"

namespace game::wire {
using engine::Value;

Value successRecord(std::string_view name, Value success, std::string_view nextUserKey) {
    return Value::dictionary(
        {{"resCode", code::Success}, {"nid", name}, {"usk", nextUserKey}, {"success", std::move(success)}});
}
Value failRecord(std::string_view name, std::string_view action, std::string_view title, std::string_view detail) {
    auto fail = Value::dictionary({{"action", action}, {"title", title}, {"detail", detail}});
    return Value::dictionary({{"resCode", code::Refused}, {"nid", name}, {"fail", std::move(fail)}});
}

static std::string pack(std::vector<Value::Member> members) {
    std::string json;
    engine::json::write(json, Value::dictionary(std::move(members)));
    // Base64 may hold "+", "/" and "=", which have meanings of their own in forms, hence the
    // second encoding.
    return percentEncode(toBase64(json));
}
std::string packReply(const Value& response, const Value& cache) {
    return pack({{"response", response}, {"cache", cache}});
}
std::string packSignedReply(const Value& response, const Value& cache, std::string_view secretKey) {
    std::string json;
    engine::json::write(json, cache);
    auto sealed = CryptData::Encrypt(json);
    // The very text that goes into "cache" is signed; enciphering again or signing the JSON would
    // not match what isSigned compares.
    return pack({{"response", response}, {"cache", sealed}, {"sign", sign(sealed, secretKey)}});
}

std::optional<Reply> unpackReply(std::string_view body) {
    // A body without percent signs passes through unchanged, so bare Base64 is read as well.
    auto text = fromBase64(percentDecode(body));
    auto whole = text ? engine::json::parse(*text) : Value();
    if (!whole.isDictionary()) return {};
    Reply reply;
    if (auto response = whole.find("response")) reply.response = *response;
    // A missing response leaves the default value, which is refused here. A missing cache is
    // accepted and fails only in openCache.
    if (!reply.response.isArray()) return {};
    if (auto cache = whole.find("cache")) reply.cache = *cache;
    // A "sign" that is not text is passed over, and the reply then counts as unsigned.
    if (auto sign = whole.find("sign"); sign && sign->isText()) reply.sign = sign->asText();
    return reply;
}

bool isSigned(const Reply& reply, std::string_view secretKey) {
    return reply.sign && reply.cache.isText() && isSameSecret(*reply.sign, sign(reply.cache.asText(), secretKey));
}

Value openCache(const Value& cache) {
    // Decrypt and the Encrypt of packSignedReply both use the default for compression; a change to
    // one side needs the other.
    auto opened = cache.isText() ? engine::json::parse(CryptData::Decrypt(cache.asText())) : cache;
    if (!opened.isDictionary()) throw std::runtime_error("the reply's cache is no dictionary");
    return opened;
}
}
