/*
 * Cuts a text into letters with their widths, then joins them again with line breaks where the
 * language allows them. wrapText() does this once at a given size; textAdjust() measures once at
 * the largest size and breaks again for each smaller one until the label says that the text fits.
 * The letters only point into the text, which has to outlive them.
 */
#include "game/common/wrap_control_text.h"
#include "engine/core/log.h"
#include "engine/view/label.h"
#include "game/masterdata/localization_manager.h"

namespace game {
using engine::Label;

namespace {
struct Letter {
    std::string_view text; // with the markup before it
    std::string_view sign; // the character alone
    float width = 0;       // at the largest size
};

// 0 unless the text begins with markup. A bracket that the engine doesn't strip is an ordinary
// character and gets a width.
size_t markupLength(std::string_view text) {
    if (text.empty() || text[0] != '[') return 0;
    auto end = text.find(']');
    if (end == text.npos) return 0;
    auto whole = text.substr(0, end + 1);
    return engine::withoutMarkup(whole).empty() ? whole.size() : 0;
}

std::vector<Letter> lettersOf(const Label& label, std::string_view text, int32_t fontSize) {
    std::vector<Letter> letters;
    for (size_t i = 0; i < text.size();) {
        size_t start = i;
        while (size_t length = label.hasMarkup() ? markupLength(text.substr(i)) : 0) i += length;
        if (i == text.size()) {
            // Markup at the very end has no letter after it, so the last letter's view is
            // stretched over it; both lie side by side in the same text.
            if (!letters.empty()) letters.back().text = {letters.back().text.data(), text.data() + i};
            break;
        }
        // Takes in the UTF-8 bytes that continue a character, so that one such as "五", of three
        // bytes, is never split.
        size_t end = i + 1;
        while (end < text.size() && (text[end] & 0xC0) == 0x80) ++end;
        auto sign = text.substr(i, end - i);
        letters.push_back({text.substr(start, end - start), sign, sign == "\n" ? 0 : label.textWidth(sign, fontSize)});
        i = end;
    }
    return letters;
}

struct Rules {
    // Fetched once per text; textAdjust() uses the same rules for all sizes.
    std::string top = LocalizationManager::GetKinsokuTopString(), last = LocalizationManager::GetKinsokuLastString(),
                separators = LocalizationManager::GetKinsokuSeparationString();

    // Only single-byte letters and digits form words. The cast matters: isalnum() is undefined for
    // negative values.
    static bool isWord(std::string_view sign) { return sign.size() == 1 && std::isalnum(uint8_t(sign[0])); }
    static bool isIn(const std::string& set, std::string_view sign) { return set.find(sign) != set.npos; }
    bool mayBreak(std::string_view before, std::string_view after) const {
        // These bans come first: not even a separator allows a break against them.
        if (isIn(top, after) || isIn(last, before)) return false;
        return isIn(separators, before) || !isWord(before) || !isWord(after);
    }
};

// `scale` turns the letters' widths into those at another size.
std::string breakLines(const std::vector<Letter>& letters, const Rules& rules, float space, float scale) {
    std::string out;
    size_t first = 0, chance = 0; // where the line begins, and where it may end
    float width = 0, widthAtChance = 0;
    auto write = [&](size_t from, size_t to) {
        for (size_t i = from; i < to; ++i) out += letters[i].text;
    };
    for (size_t i = 0; i < letters.size(); ++i) {
        auto& letter = letters[i];
        if (letter.sign == "\n") {
            // The letter brings its own "\n" along, so none is added, and the next line starts
            // without width.
            write(first, i + 1);
            first = chance = i + 1;
            width = widthAtChance = 0;
            continue;
        }
        // Remembers the latest allowed break and the width before it, to go back to when the line
        // turns out too long.
        if (i > first && rules.mayBreak(letters[i - 1].sign, letter.sign)) {
            chance = i;
            widthAtChance = width;
        }
        float own = letter.width * scale;
        // A line keeps at least one letter, however wide, so no empty lines arise. A space may
        // stick out at the end rather than begin the next line.
        if (i > first && width + own > space && letter.sign != " ") {
            if (chance <= first) { // one long word: it breaks where the line is full
                chance = i;
                widthAtChance = width;
            }
            write(first, chance);
            out += '\n';
            // What stands after the break is already on the new line. With 20 per letter and room
            // for 100, "一二三四五。" overflows at the full stop, which may not begin a line; the break
            // goes back to before "五", and 100 - 80 leaves its 20.
            width -= widthAtChance;
            first = chance;
        }
        width += own;
    }
    write(first, letters.size());
    return out;
}
float spaceOf(const Label& label) {
    auto width = label.gameObject().size.x;
    // A label without a width sets no limit: only the text's own "\n" ends a line.
    return width > 0 ? width : 1e9f;
}
}

std::string WrapControlText::wrapText(const Label& label, const std::string& text, int32_t fontSize) {
    if (fontSize <= 0) fontSize = label.fontSize();
    return breakLines(lettersOf(label, text, fontSize), Rules(), spaceOf(label), 1);
}

void WrapControlText::textAdjust(Label* label, const std::string& text, int32_t maxSize) {
    if (!label) return;
    if (text.empty()) return label->text({});
    auto letters = lettersOf(*label, text, maxSize);
    Rules rules;
    for (int32_t size = maxSize; size > 0; --size) {
        // Widths are scaled, not measured again: at size 15 of 30 each counts half. The breaks are
        // found anew because more letters fit into a line.
        auto wrapped = breakLines(letters, rules, spaceOf(*label), float(size) / float(maxSize));
        if (label->fits(wrapped, size)) return label->text(wrapped, size);
    }
    engine::log::warn("WrapControlText textAdjust error: " + text);
    // Reached when no size fits, and also when maxSize is 0 or less, as the loop then never runs.
    label->text(text);
}
void WrapControlText::textBBCodeAdjust(Label* label, const std::string& text, int32_t maxSize) {
    // Needs no way of its own: lettersOf() already gives markup no width if the label uses it.
    textAdjust(label, text, maxSize);
}
float WrapControlText::getFontWidth(const Label* label, const std::string& text, int32_t fontSize) {
    return label && !text.empty() ? label->textWidth(text, fontSize) : 0;
}
}
