/*
 * Answers questions about named constants held in three tables: whole numbers, wide whole numbers
 * and texts. The numeric tables return the row's value or a fallback, and rates are that value
 * divided by 1000. Texts are parsed anew on each call: GetValue fetches the text, readNumber
 * handles one number, readNumbers a list, and the voice methods split it into groups of fields. A
 * missing name is tolerated, while a bad piece in a number list throws.
 */
#include "game/masterdata/tables/system/constant.h"
#include "engine/core/random.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include <algorithm>
#include <charconv>

namespace game {
REFLECT(ConstantEntity, name, value, createdAt, updatedAt)
TABLE(ConstantMaster, "mstConstant")
REFLECT(ConstantLongEntity, name, value, createdAt, updatedAt)
TABLE(ConstantLongMaster, "mstConstantLong")
REFLECT(ConstantStrEntity, name, value, createdAt, updatedAt)
TABLE(ConstantStrMaster, "mstConstantStr")

template<class N> static std::optional<N> readNumber(std::string_view text) {
    auto first = text.find_first_not_of(' ');
    // Blank or empty text is no number.
    if (first == text.npos) return std::nullopt;
    // For " 12 " first is 1 and the last digit sits at 2, so two characters are kept.
    text = text.substr(first, text.find_last_not_of(' ') + 1 - first);
    // from_chars does not accept a leading plus.
    if (text.starts_with('+')) text.remove_prefix(1);
    N number{};
    auto end = text.data() + text.size();
    auto [stop, error] = std::from_chars(text.data(), end, number);
    // The whole text must be used up, so 12x gives nothing, as does a number too large for N.
    return error == std::errc() && stop == end ? std::optional(number) : std::nullopt;
}
template<class N> static List<N> readNumbers(const std::optional<std::string>& text) {
    if (!text) return {};
    std::vector<N> numbers;
    for (auto& piece : script::split(*text, ',')) {
        auto number = readNumber<N>(piece);
        // An empty piece is no number either, so an empty text throws rather than giving an empty
        // list.
        if (!number) throw std::invalid_argument("not a number: " + piece);
        numbers.push_back(*number);
    }
    return List<N>(std::move(numbers));
}

// ---- whole numbers
int32_t ConstantMaster::getValue(std::string_view name) { return table<ConstantMaster>().GetValue(name); }
// Converted before dividing, so 1500 gives 1.5 and not 1.
float ConstantMaster::getRateValue(std::string_view name) { return float(getValue(name)) / 1000; }
int32_t ConstantMaster::GetValue(std::string_view name, int32_t fallback) const {
    auto row = getEntityFromKey(name);
    return row ? row->value : fallback;
}
float ConstantMaster::GetRateValue(std::string_view name, float fallback) const {
    auto row = getEntityFromKey(name);
    // The fallback is already a rate and is not divided.
    return row ? float(row->value) / 1000 : fallback;
}
int64_t ConstantLongMaster::getValue(std::string_view name) { return table<ConstantLongMaster>().GetValue(name); }
// A float holds about seven digits, so large values lose their last ones.
float ConstantLongMaster::getRateValue(std::string_view name) { return float(getValue(name)) / 1000; }
int64_t ConstantLongMaster::GetValue(std::string_view name, int64_t fallback) const {
    auto row = getEntityFromKey(name);
    return row ? row->value : fallback;
}

// ---- texts
std::optional<std::string> ConstantStrMaster::getValue(std::string_view name) {
    return table<ConstantStrMaster>().GetValue(name);
}
float ConstantStrMaster::GetValueFloat(std::string_view name, float fallback) {
    return table<ConstantStrMaster>().GetFloat(name, fallback);
}
std::optional<std::string> ConstantStrMaster::GetValue(std::string_view name) const {
    auto row = getEntityFromKey(name);
    // Keeps a missing constant apart from one whose text is empty.
    return row ? std::optional(row->value) : std::nullopt;
}
float ConstantStrMaster::GetFloat(std::string_view name, float fallback) const {
    auto text = GetValue(name);
    return text ? readNumber<float>(*text).value_or(fallback) : fallback;
}
List<int32_t> ConstantStrMaster::GetValueArray(std::string_view name) const {
    return readNumbers<int32_t>(GetValue(name));
}
List<float> ConstantStrMaster::GetValueFloatArray(std::string_view name) const {
    return readNumbers<float>(GetValue(name));
}
engine::Vec3 ConstantStrMaster::GetValueVector3(std::string_view name) const {
    auto numbers = GetValueFloatArray(name);
    // Needs at least three numbers when the constant exists; further ones are ignored.
    return numbers ? engine::Vec3(numbers[0], numbers[1], numbers[2]) : engine::Vec3(0);
}
bool ConstantStrMaster::ExistValueArray(std::string_view name, int32_t number) const {
    auto numbers = GetValueArray(name);
    return numbers && std::ranges::find(numbers, number) != numbers.end();
}

// ---- voices
ConstantStrMaster::VoiceList ConstantStrMaster::GetVoiceList(const Ref<ConstantStrEntity>& row) {
    if (!row) return {};
    std::vector<List<std::string>> groups;
    // The text a,b/c becomes a group of a and b, and a group of c alone.
    for (auto& group : script::split(row->value, '/')) groups.emplace_back(script::split(group, ','));
    return VoiceList(std::move(groups));
}
ConstantStrMaster::VoiceList ConstantStrMaster::GetCombineWelcomeVoiceList() const {
    return GetVoiceList(getEntityFromKey("COMBINE_SCENE_VOICE_WELCOME"));
}
ConstantStrMaster::VoiceList ConstantStrMaster::GetCombineReturnVoiceList() const {
    return GetVoiceList(getEntityFromKey("COMBINE_SCENE_VOICE_RETURN"));
}
std::string ConstantStrMaster::GetRandomVoice(std::string_view name) const {
    auto groups = GetVoiceList(getEntityFromKey(name));
    // For a,b/c the answer is a or c; the second field b is not drawn.
    return groups ? groups[size_t(engine::randomRange(0, int32_t(groups.size())))][0] : std::string();
}
}
