/*
 * Turns a record of a reply into a ResponseData and reads typed fields out of it. read() takes the
 * codes, decrypts and parses the success part where it is marked so, and adds the details of a
 * failure. text() and number() both go through find(), so they share its rule for missing values.
 */
#include "game/net/response_data.h"
#include "engine/core/log.h"
#include "game/battle/battle_data.h"
#include "game/masterdata/script.h"
#include "game/net/wire/crypt_data.h"
#include "game/net/wire/reply.h"

namespace game {
using engine::Value;

bool ResponseData::isError() const {
    return resCode != wire::code::Success && resCode != wire::code::SuccessToo && resCode != wire::code::BattleIsGone;
}
// More than a question: if the battle is gone, its save data are deleted, though this code doesn't
// count as an error.
bool ResponseData::checkError() const {
    if (resCode == wire::code::BattleIsGone) BattleData::deleteSaveData();
    return isError();
}

const Value* ResponseData::find(std::string_view key) const {
    // The success part may be something other than a dictionary; then no key is found.
    auto value = success.isDictionary() ? success.find(key) : nullptr;
    return value && *value ? value : nullptr;
}
std::string ResponseData::text(std::string_view key, const std::string& fallback) const {
    auto value = find(key);
    if (!value) return fallback;
    // Arrays and dictionaries come back as JSON text, plain values as their own text.
    if (!value->isArray() && !value->isDictionary()) return value->text();
    std::string json;
    engine::json::write(json, *value);
    return json;
}
int64_t ResponseData::number(std::string_view key, int64_t fallback) const {
    auto value = find(key);
    if (!value) return fallback;
    if (value->kind() == Value::Int) return value->asInt();
    auto digits = text(key);
    int64_t number = 0;
    auto end = digits.data() + digits.size();
    // The whole text must be a number: "42" gives 42, while "42a" and "4.5" give the fallback.
    return std::from_chars(digits.data(), end, number).ptr == end ? number : fallback;
}

static engine::Ref<ResponseFailData> readFail(const Value& record) {
    auto fail = engine::make<ResponseFailData>();
    fail->all = record;
    fail->action = script::text(record, "action").value_or("");
    fail->title = script::text(record, "title").value_or("");
    fail->detail = script::text(record, "detail").value_or("");
    if (auto domains = record.find("domains"); domains && domains->isArray()) {
        for (auto& domain : domains->items()) {
            // Entries that aren't text are left out.
            if (domain.isText()) fail->domains.add(domain.asText());
        }
    }
    return fail;
}

engine::Ref<ResponseData> ResponseData::read(const Value& record) {
    auto data = engine::make<ResponseData>();
    data->resCode = script::text(record, "resCode").value_or("");
    data->nid = script::text(record, "nid").value_or("");
    data->usk = script::text(record, "usk").value_or("");
    auto encrypt = script::text(record, "isEncrypt").value_or("");
    data->isEncrypt = encrypt == "1" || encrypt == "True";
    // Only a dictionary can hold the two parts below; other records end here.
    if (!record.isDictionary()) return data;
    if (auto success = record.find("success")) data->success = *success;
    // The parsed JSON takes the place of the encrypted text, so the readers above needn't know
    // about encryption.
    if (data->isEncrypt && data->success.isText())
        data->success = engine::json::parse(CryptData::Decrypt(data->success.asText()));
    if (auto fail = record.find("fail"); fail && fail->isDictionary()) data->fail = readFail(*fail);
    return data;
}
}
