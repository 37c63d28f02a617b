// What the markup of story texts means, for whoever draws, measures or logs them.
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_class.h"
#include "game/story/script_message_label.h"
#include "game/story/script_numbers.h"

namespace game {
// ---- tags
std::optional<size_t> ScriptMessageLabel::GetBraceIndex(std::string_view text, size_t start) {
    // level counts the brackets opened since start, so start has to lie behind the opening one:
    // "[a[b]c]" from 1 gives 6, from 0 nothing, as the last bracket then closes the first.
    int32_t level = 0;
    for (size_t i = start; i < text.size(); ++i) {
        if (text[i] == '[') ++level;
        if (text[i] == ']' && level-- == 0) return i;
    }
    return {};
}
std::string ScriptMessageLabel::GetCommandName(std::string_view text, size_t start) {
    text = text.substr(std::min(start, text.size()));
    return std::string(text.substr(0, text.find_first_of(" :[]")));
}
std::vector<std::string> ScriptMessageLabel::AnalysTagParam(std::string_view text, size_t start) {
    std::vector<std::string> params;
    std::string param;
    int32_t level = 0;
    bool isQuoted = false;
    for (size_t i = start; i < text.size(); ++i) {
        char c = text[i];
        if (c == '"') isQuoted = !isQuoted;
        if (!isQuoted) {
            if (c == '[') ++level;
            // Outside quotes, a closing bracket at level 0 ends the tag, and colons in nested tags
            // part nothing: a:[b:c]:d] gives a, [b:c] and d.
            if (c == ']' && level-- == 0) break;
            if (c == ':' && level == 0) {
                params.push_back(std::exchange(param, {}));
                continue;
            }
        }
        param += c;
    }
    // An empty piece between colons is kept, an empty last one is not: a::b gives three, a: gives
    // one.
    if (!param.empty()) params.push_back(param);
    return params;
}
std::string ScriptMessageLabel::GetTagSplitString(std::string_view text, size_t start, int32_t index) {
    auto params = AnalysTagParam(text, start);
    return index >= 1 && size_t(index) <= params.size() ? params[size_t(index) - 1] : "";
}
bool ScriptMessageLabel::RefectColorTag(std::string& colorTag, std::string& tag, const std::string& enforceColor) {
    auto inside = std::string_view(tag).substr(1, tag.size() < 2 ? 0 : tag.size() - 2);
    bool isEnd = tag == "[-]";
    if (!isEnd && !LocalizationManager::IsColorCode(inside)) return false;
    if (!enforceColor.empty()) tag = enforceColor;
    // Without an enforced colour "[-]" empties the current colour but stays in tag; with one, even
    // the end tag turns into that colour.
    colorTag = isEnd && enforceColor.empty() ? "" : tag;
    return true;
}
std::string ScriptMessageLabel::GetTagFairingString(std::string_view text) {
    // open stacks the places of brackets still waiting, so a closing one pairs with the nearest
    // before it. In "[[a]" the second pairs and the first turns wide.
    std::vector<size_t> open;
    std::vector<bool> isPaired(text.size());
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '[') open.push_back(i);
        if (text[i] != ']' || open.empty()) continue;
        isPaired[i] = isPaired[open.back()] = true;
        open.pop_back();
    }
    std::string fair;
    for (size_t i = 0; i < text.size(); ++i) {
        if (isPaired[i] || (text[i] != '[' && text[i] != ']'))
            fair += text[i];
        else
            fair += text[i] == '[' ? "［" : "］";
    }
    return fair;
}

// ---- what is seen
ScriptMessageLabel::Shown ScriptMessageLabel::GetTextByLen(std::string_view text, int32_t length) {
    // at is how far the text is read, shown how far it is returned. For a given length, tags move
    // at alone and the next letter pulls shown over them: "a[r]b" cut to 1 is "a", cut to 2 is
    // whole. A negative length never equals count, so all is read.
    size_t at = 0, shown = 0;
    int32_t count = 0;
    while (at < text.size() && count != length) {
        if (text[at] == '[') {
            auto close = GetBraceIndex(text, at + 1);
            auto end = close ? *close + 1 : text.size();
            if (at == 0 && text.starts_with("[#")) { // it stands alone
                // Ruby at the head comes back whole, unless 0 letters are asked for. Its length is
                // that of the base before the colon: "[#ab:xyz]" counts 2.
                auto base = text.substr(2, std::min(text.find(':'), end - 1) - 2);
                return {std::string(text.substr(0, end)), StrlenByDisp(base)};
            }
            if (at == 0 && text.starts_with(LINE_ORDER))
                return {std::string(text.substr(0, end)), intOf(text.substr(std::string_view(LINE_ORDER).size()))};
            if (!close) { // a bracket like any letter
                ++count;
                shown = ++at;
                continue;
            }
            at = end;
            if (length < 0) shown = at;
            continue;
        }
        // UTF-8 bytes after the first of a letter have the top bits 10, so a letter of three bytes
        // counts once and is never cut.
        do ++at;
        while (at < text.size() && (text[at] & 0xC0) == 0x80); // the rest of the letter
        ++count;
        shown = at;
    }
    return {std::string(text.substr(0, shown)), count};
}

// ---- names of sizes and places
static constexpr std::pair<std::string_view, int32_t> fontSizes[] = {
    {"-", 29}, {"small", 24}, {"medium", 29}, {"large", 48}, {"x-large", 64}};
int32_t ScriptMessageLabel::GetFontSize(std::string_view sizeName, int32_t defaultSize) {
    // Without a positive default, "-" is looked up in the table and an empty name takes its first
    // entry; both give 29.
    if ((sizeName.empty() || sizeName == "-") && defaultSize > 0) return defaultSize;
    for (auto& [name, size] : fontSizes) {
        if (name == sizeName) return size;
    }
    return sizeName.empty() ? fontSizes[0].second : defaultSize;
}
std::string ScriptMessageLabel::GetFontSizeString(int32_t size) {
    for (auto& [name, known] : fontSizes) {
        // Two names share 29 and the first wins, so 29 comes back as "-", not "medium".
        if (known == size) return std::string(name);
    }
    return "-";
}
ScriptMessageLabel::VerticalAlign ScriptMessageLabel::GetVerticalAlignFromString(std::string_view name) {
    return name == "center" ? VerticalAlign::Center : name == "bottom" ? VerticalAlign::Bottom : VerticalAlign::Top;
}

// ---- speakers
ScriptMessageLabel::TalkName ScriptMessageLabel::GetTalkName(std::string_view talkName) {
    const auto separator = text("SCRIPT_ACTION_CODE_CLASS_SPLIT");
    std::vector<std::string_view> parts;
    while (!talkName.empty()) {
        // Without a separator the whole text is one piece. Empty pieces are skipped, which lets
        // the loop below read part[0].
        auto end = separator.empty() ? talkName.size() : std::min(talkName.find(separator), talkName.size());
        if (end) parts.push_back(talkName.substr(0, end));
        talkName.remove_prefix(std::min(end + separator.size(), talkName.size()));
    }
    TalkName speaker;
    if (parts.empty()) return speaker;
    speaker.charaName = parts.back();
    parts.pop_back();
    for (auto part : parts) {
        // The last piece was the name. Those before it may come in either order: a capital letter
        // marks the figure, the rest is read as a class id, and an id without a row changes
        // nothing.
        if (part[0] >= 'A' && part[0] <= 'Z') {
            speaker.charaIndex = ConvertCharaIndex(part);
        } else if (auto row = table<ServantClassMaster>().getEntityFromId(ConvertInteger(part))) {
            speaker.imageName = formatText("icon_class_{0:D3}", row->id);
            speaker.className = row->name + "：";
        }
    }
    return speaker;
}
int32_t ScriptMessageLabel::ConvertInteger(std::string_view digits) {
    static constexpr std::string_view wideDigits = "０１２３４５６７８９", wideMinus = "－";
    int64_t value = 0;
    bool isNegative = false;
    for (size_t at = 0; at < digits.size();) {
        // Anything beyond ASCII is taken three bytes at a time, the UTF-8 length of the wide
        // digits and the wide minus.
        auto letter = digits.substr(at, uint8_t(digits[at]) < 0x80 ? 1 : 3);
        at += letter.size();
        if (letter == "-" || letter == wideMinus) {
            if (std::exchange(isNegative, true)) return 0;
            continue;
        }
        // A match counts only at a multiple of three, where a digit begins; its place divided by
        // three is its value, so a hit at 15 is 5.
        auto wide = wideDigits.find(letter);
        bool isPlain = letter[0] >= '0' && letter[0] <= '9',
             isWide = letter.size() == 3 && wide != letter.npos && wide % 3 == 0;
        if (!isPlain && !isWide) return 0;
        value = value * 10 + (isPlain ? letter[0] - '0' : int64_t(wide / 3));
    }
    return int32_t(isNegative ? -value : value);
}
int32_t ScriptMessageLabel::ConvertCharaIndex(std::string_view letters) {
    uint32_t index = 0;
    for (char c : letters) {
        if (c < 'A' || c > 'Z') return -1;
        // Letters are digits to the base 256 with A as 0: B gives 1, BA gives 256, and AB gives 1
        // like B.
        index = index * 256 + uint32_t(c - 'A');
    }
    return int32_t(index);
}
std::string ScriptMessageLabel::GetServantChangeName(const std::vector<std::string>& param) {
    auto id = param.empty() ? std::nullopt : script::readNumber(param[0]);
    auto servant = id ? table<ServantMaster>().getEntityFromId(*id) : nullptr;
    if (!servant) return LocalizationManager::GetUnknownName();
    return param.size() < 3 ? servant->getName() : param[servant->IsNameTrue() ? 2 : 1];
}
}
