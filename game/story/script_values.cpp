// How scripts write their values: tokens of a command, names of assets, colours, letters of figures.
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/story/script_chara_data.h"
#include "game/story/script_manager.h"
#include "game/story/script_numbers.h"

namespace game {
// ---- tokens: value, separator, value …
namespace {
struct Token {
    std::string text;
    size_t begin; // in the command's text
};
// Blanks around "," and "=" are swallowed, so "a = 1" and "a=1" both give a, =, 1. Two blanks
// between values remain two tokens, which matters to callers that count positions.
std::vector<Token> tokensOf(std::string_view data) {
    std::vector<Token> tokens;
    std::string value;
    size_t begin = 0;
    auto last = [&](std::string_view text) { return !tokens.empty() && tokens.back().text == text; };
    auto endValue = [&] {
        if (value.empty()) return false;
        tokens.push_back({std::exchange(value, {}), begin});
        return true;
    };
    for (size_t at = 0; at < data.size();) {
        char c = data[at];
        if (c == ' ') { // none stands beside another separator
            if (endValue() || !(last("=") || last(","))) tokens.push_back({" ", at});
        } else if (c == ',' || c == '=') {
            // The blank before a separator has already been stored, so it is turned into that
            // separator.
            if (!endValue() && last(" "))
                tokens.back().text = c;
            else
                tokens.push_back({std::string(1, c), at});
        } else {
            if (value.empty()) begin = at;
            // Separators between quotes belong to the value, and the quotes stay in it until
            // ConvertNameString. If the closing quote is missing, the rest of the command is taken
            // and a quote added.
            if (c == '"') {
                auto end = data.find('"', at + 1);
                value += data.substr(at, end == data.npos ? end : end - at);
                value += '"';
                at = end == data.npos ? data.size() - 1 : end;
            } else {
                value += c;
            }
        }
        ++at;
    }
    endValue();
    return tokens;
}
}
ScriptManager::Tokens ScriptManager::AnalysParam(std::string_view data) {
    Tokens texts;
    for (auto& token : tokensOf(data)) texts.push_back(token.text);
    return texts;
}
// The index counts separators too: in "talk A on", index 2 gives "A on". The text is cut from the
// command itself, so quotes and blanks are unchanged; an index out of range gives an empty string.
std::string ScriptManager::GetAfterParam(std::string_view data, int32_t index) {
    auto tokens = tokensOf(data);
    return index >= 0 && size_t(index) < tokens.size() ? std::string(data.substr(tokens[size_t(index)].begin)) : "";
}

// ---- name=value
std::optional<std::string> ScriptManager::GetStringParameter(const Tokens& pd, size_t s, Text name) {
    // Compares only at the start of each group between blanks, so a value that equals the name
    // isn't taken for it. For y in "x=1 y=2", s goes from 0 to 4 and the result is "2". The first
    // match wins.
    while (s + 2 < pd.size()) {
        if (pd[s] == name && pd[s + 1] == "=") return ConvertNameString(pd[s + 2]);
        while (s < pd.size() && pd[s] != " ") ++s;
        ++s;
    }
    return {};
}
// A missing parameter counts as 0 and a lone "-" as -1.
int32_t ScriptManager::GetIntegerParameter(const Tokens& pd, size_t s, Text name) {
    auto text = GetStringParameter(pd, s, name).value_or("0");
    return text == "-" ? -1 : intOf(text);
}
float ScriptManager::GetFloatParameter(const Tokens& pd, size_t s, Text name) {
    auto text = GetStringParameter(pd, s, name).value_or("0");
    return text == "-" ? -1 : floatOf(text);
}
List<int32_t> ScriptManager::GetPositionParameter(const Tokens& pd, size_t s, Text name) {
    // Reads up to the next blank: "pos=1, 2" gives 1 and 2, as tokensOf drops the blank after the
    // comma. A name without numbers gives an empty list, a missing name a default List.
    for (; s + 1 < pd.size(); ++s) {
        if (pd[s] != name || pd[s + 1] != "=") continue;
        auto place = List<int32_t>::empty();
        for (s += 2; s < pd.size() && pd[s] != " "; ++s) {
            if (pd[s] != ",") place.add(intOf(pd[s]));
        }
        return place;
    }
    return {};
}

// ---- words
std::string ScriptManager::ConvertNameString(std::string_view s) {
    // Needs at least one character between the quotes; a bare pair is returned as it is.
    bool isQuoted = s.size() > 2 && s.front() == '"' && s.back() == '"';
    return std::string(isQuoted ? s.substr(1, s.size() - 2) : s);
}
// Pads the number to five digits: "12" becomes Back/back00012.
std::string ScriptManager::ConvertBackTextureName(Text s) { return formatText("Back/back{0:D5}", intOf(s)); }
std::string ScriptManager::ConvertTalkEffectName(Text s) { return s.empty() ? "" : "Talk/" + ConvertNameString(s); }
std::string ScriptManager::ConvertWipeName(Text s) { return s.empty() ? "" : "Wipe/" + ConvertNameString(s); }
// Reads capitals as digits of base 256 and stops at the first other character: "B" is 1, "BA" is
// 256, and a text without a leading capital is 0. Results beyond the slots are caught by figure().
int32_t ScriptManager::ConvertCharaIndex(std::string_view s) {
    uint32_t index = 0;
    for (char c : s) {
        if (c < 'A' || c > 'Z') break;
        index = index * 256 + uint32_t(c - 'A');
    }
    return int32_t(index);
}
// The command words give -1, for which figure() returns null. A figure's talk name goes before the
// reading as letters.
int32_t ScriptManager::ConvertCharaIndexTalk(Text s) const {
    auto name = ConvertNameString(s);
    for (auto word : {"on", "off", "depthOn", "depthOff"}) {
        if (name == word) return -1;
    }
    auto speaker = std::ranges::find_if(charaList, [&](auto& each) { return each && each->TalkName() == name; });
    return speaker != charaList.end() ? int32_t(speaker - charaList.begin()) : ConvertCharaIndex(name);
}
// Two hex digits for each part, alpha last and optional: "FF000080" gives red with alpha 128/255.
// Another length gives opaque black, and a pair that can't be read counts as 0.
Colour ScriptManager::ConvertColor(std::string_view s) {
    Colour colour(0, 0, 0, 1);
    if (s.size() != 6 && s.size() != 8) return colour;
    for (size_t i = 0; i < s.size() / 2; ++i) {
        uint32_t part = 0;
        std::from_chars(s.data() + 2 * i, s.data() + 2 * i + 2, part, 16);
        colour[int32_t(i)] = float(part) / 255;
    }
    return colour;
}
Colour ScriptManager::ConvertMovieColor(std::string_view s) {
    return s == "black" ? Colour(0, 0, 0, 1) : s == "white" ? Colour(1) : ConvertColor(s);
}
int32_t ScriptManager::ConvertEffectFlipKind(Text s) {
    auto name = ConvertNameString(s);
    return name == "H" ? 1 : name == "V" ? 2 : name == "F" ? 3 : 0;
}
// True only for "false", in upper or lower case. The parameter is unsigned char because tolower is
// undefined for negative values.
bool ScriptManager::ConvertCRIMovieScriptStop(std::string s) {
    std::ranges::transform(s, s.begin(), [](unsigned char c) { return char(std::tolower(c)); });
    return s == "false";
}
int32_t ScriptManager::GetQuestId(Text key) { return table<ConstantMaster>().GetValue(key, intOf(key)); }
// Null for a slot out of range as well as for an empty one, so callers have to check.
ScriptCharaData* ScriptManager::figure(int32_t slot) const {
    return slot >= 0 && slot < CHARA_MAX ? charaList[size_t(slot)].get() : nullptr;
}
}
