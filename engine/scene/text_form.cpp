/*
 * Converts between text and values in both directions. textLines() and words() cut a text into
 * lines and words, literal() guesses the type of a single word, and setField() and fieldText()
 * read and write a component's field by its Kind. The parsers for places, colours and curves
 * return false on bad input and assign their result only at the end, so a failed one leaves the
 * target as it was. What is written here should stay readable by its counterpart.
 */
#include "engine/scene/text_form.h"
#include "engine/scene/graph.h"
#include <charconv>

namespace engine {
// Splits at spaces outside quotes. A word that begins with a quote keeps that one as a mark,
// without the closing one, so that literal() can tell text from numbers: say "a b" gives say and
// "a b. An empty pair of quotes still gives a word, the mark alone.
std::vector<std::string> words(std::string_view line) {
    std::vector<std::string> out;
    for (size_t i = 0; i < line.size();) {
        if (line[i] == ' ') {
            ++i;
            continue;
        }
        std::string word;
        for (bool isQuoted = false; i < line.size() && (isQuoted || line[i] != ' '); ++i) {
            if (isQuoted && line[i] == '\\' && i + 1 < line.size()) {
                // Inside quotes, \n becomes a line break and any other character after a backslash
                // stands for itself. The index moves on in the condition, so both branches see the
                // character after the backslash.
                word += line[++i] == 'n' ? '\n' : line[i];
            } else if (line[i] == '"') {
                isQuoted = !isQuoted;
                if (isQuoted && word.empty()) word += '"';
            } else {
                word += line[i];
            }
        }
        out.push_back(std::move(word));
    }
    return out;
}
// Empty lines and those starting with # are left out but still counted, so number, from 1, matches
// the line in the source text. The indent is the count of leading spaces.
std::vector<TextLine> textLines(std::string_view text) {
    std::vector<TextLine> lines;
    for (int32_t number = 1; !text.empty(); ++number) {
        auto line = text.substr(0, text.find('\n'));
        // The last line may have no line break, and then there is no extra character to remove.
        text.remove_prefix(std::min(line.size() + 1, text.size()));
        while (!line.empty() && (line.back() == '\r' || line.back() == ' ')) line.remove_suffix(1);
        auto indent = std::min(line.find_first_not_of(' '), line.size());
        line.remove_prefix(indent);
        if (!line.empty() && line[0] != '#') lines.push_back({number, int32_t(indent), std::string(line)});
    }
    return lines;
}
std::string_view trim(std::string_view text) {
    while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
    while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
    return text;
}
// The reverse of what words() does inside quotes: quotes and backslashes get a backslash, and line
// breaks become \n, so the result stays on one line.
std::string inQuotes(std::string_view text) {
    std::string out = "\"";
    for (char c : text) {
        if (c == '"' || c == '\\') out += '\\';
        if (c == '\n')
            out += "\\n";
        else
            out += c;
    }
    return out + '"';
}
// Takes two or three numbers: "1,2" gives 1, 2, 0. A single number or a fourth one fails.
bool numbers(std::string_view text, char separator, Vec3& out) {
    Vec3 v{};
    int32_t count = 0;
    for (bool more = true; more; ++count) {
        auto cut = text.find(separator);
        more = cut != text.npos;
        // The count is tested first, so a fourth number never reaches v[3].
        if (count == 3 || !number(text.substr(0, cut), v[count])) return false;
        if (more) text.remove_prefix(cut + 1);
    }
    if (count < 2) return false;
    out = v;
    return true;
}
// Takes # and six or eight hex digits. Half the length, rounded down, is the number of channels: 7
// gives 3 and leaves alpha at 1, 9 gives 4.
bool colour(std::string_view text, Colour& out) {
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return false;
    Colour c{0, 0, 0, 1};
    for (size_t i = 0; i < text.size() / 2; ++i) {
        uint32_t part = 0;
        auto digits = text.substr(1 + i * 2, 2);
        auto result = std::from_chars(digits.data(), digits.data() + 2, part, 16);
        // from_chars() stops at the first character that is no digit and still reports success, so
        // "1g" is caught only by comparing the end.
        if (result.ec != std::errc() || result.ptr != digits.data() + 2) return false;
        c[int32_t(i)] = float(part) / 255;
    }
    out = c;
    return true;
}

// Keys are separated by / and have either two numbers, time and value, or four, with the slopes
// before and after. "0,0/1,1,0,0" gives one key of each sort. Empty text is valid and gives a
// curve without keys.
bool curve(std::string_view text, Curve& out) {
    std::vector<Curve::Key> keys;
    while (!text.empty()) {
        auto point = text.substr(0, text.find('/'));
        text.remove_prefix(std::min(point.size() + 1, text.size()));
        float part[4]{};
        size_t count = 0;
        for (bool more = true; more; ++count) {
            auto comma = point.find(',');
            more = comma != point.npos;
            if (count == 4 || !number(point.substr(0, comma), part[count])) return false;
            if (more) point.remove_prefix(comma + 1);
        }
        if (count != 2 && count != 4) return false;
        keys.push_back({part[0], part[1], part[2], part[3], count == 4});
    }
    out = Curve(std::move(keys));
    return true;
}
std::string curveText(const Curve& curve) {
    std::string out;
    for (auto& key : curve.keys()) {
        if (!out.empty()) out += '/';
        out += shortest(key.time) + ',' + shortest(key.value);
        if (key.hasSlopes) out += ',' + shortest(key.slopeBefore) + ',' + shortest(key.slopeAfter);
    }
    return out;
}

// The order of the attempts decides the type: "3" is whole, "3.5" a fraction, "1,2" a place and
// "#ff0000" a colour. Whatever fits nothing stays a word, and a leading quote mark from words()
// keeps even "5" as text.
Arg literal(const std::string& word) {
    if (word.empty()) return word;
    if (word[0] == '"') return word.substr(1);
    if (word == "true" || word == "false") return word == "true";
    int64_t whole;
    if (number(word, whole)) return whole;
    double fraction;
    if (number(word, fraction)) return fraction;
    Vec3 place;
    if (numbers(word, ',', place)) return place;
    Colour tint;
    if (colour(word, tint)) return tint;
    return word;
}

// Picks one enumerator's name out of a compiler's signature text that lists the values in order.
// With "V = <Side::LEFT, Side::RIGHT, (Side)2>", index 1 gives RIGHT. Index 2 gives nothing,
// because a value without an enumerator is printed as a cast that starts with a bracket. The index
// must lie within the list, as the search for commas does not check for its end.
static std::string_view memberName(std::string_view all, size_t index) {
    all.remove_prefix(all.find("V = ") + 5); // "V = {Side::LEFT, …}" or "V = <Side::LEFT, …>"
    for (; index; --index) all.remove_prefix(all.find(", ") + 2);
    all = all.substr(0, all.find_first_of(",}>"));
    return all[0] == '(' ? std::string_view() : all.substr(all.rfind(':') + 1);
}
// Returns false when the text does not fit the field's kind or the kind cannot be set from text.
// Text, Template and Bound fields take the text unchecked.
bool setField(void* owner, const Field& f, std::string_view text) {
    switch (f.kind) {
    case Kind::Bool:
        if (text != "true" && text != "false") return false;
        fieldAt<bool>(owner, f) = text == "true";
        return true;
    case Kind::Int: return number(text, fieldAt<int32_t>(owner, f));
    case Kind::Long: return number(text, fieldAt<int64_t>(owner, f));
    case Kind::Float: return number(text, fieldAt<float>(owner, f));
    case Kind::Text: fieldAt<std::string>(owner, f) = text; return true;
    case Kind::Place: return numbers(text, ',', fieldAt<Vec3>(owner, f));
    case Kind::Pair: {
        Vec3 two{};
        if (!numbers(text, ',', two)) return false;
        fieldAt<glm::vec2>(owner, f) = glm::vec2(two);
        return true;
    }
    case Kind::Tint: return colour(text, fieldAt<Colour>(owner, f));
    case Kind::Curve: return curve(text, fieldAt<Curve>(owner, f));
    case Kind::Template: fieldAt<TemplateBase>(owner, f).source = text; return true;
    case Kind::Bound: fieldAt<BoundBase>(owner, f).text(text); return true;
    case Kind::Enum:
        for (int32_t i = 0; i < 128; ++i) {
            if (memberName(f.names(), size_t(i)) != text) continue;
            fieldAt<int32_t>(owner, f) = i;
            return true;
        }
        // A plain number is accepted too, so values without a name, which fieldText() writes as
        // numbers, can be read back.
        return number(text, fieldAt<int32_t>(owner, f));
    default: return false;
    }
}
std::string fieldText(const void* constOwner, const Field& f) {
    // fieldAt() is used here with a pointer that is not const; this function only reads through
    // it.
    auto owner = const_cast<void*>(constOwner);
    switch (f.kind) {
    case Kind::Bool: return fieldAt<bool>(owner, f) ? "true" : "false";
    case Kind::Int: return shortest(fieldAt<int32_t>(owner, f));
    case Kind::Long: return shortest(fieldAt<int64_t>(owner, f));
    case Kind::Float: return shortest(fieldAt<float>(owner, f));
    case Kind::Text: return fieldAt<std::string>(owner, f);
    case Kind::Place: {
        auto v = fieldAt<Vec3>(owner, f);
        // A z of 0 is left out, since numbers() fills it in again.
        return shortest(v.x) + "," + shortest(v.y) + (v.z ? "," + shortest(v.z) : "");
    }
    case Kind::Pair: {
        auto v = fieldAt<glm::vec2>(owner, f);
        return shortest(v.x) + "," + shortest(v.y);
    }
    case Kind::Tint: {
        auto c = fieldAt<Colour>(owner, f);
        std::string out = "#";
        // Alpha is written only when below 1, the value colour() assumes when it is missing.
        for (int32_t i = 0; i < (c.a < 1 ? 4 : 3); ++i) {
            // Adding a half rounds to the nearest step: 0.5 becomes 128, written as 80.
            auto part = uint32_t(std::clamp(c[i], 0.0f, 1.0f) * 255 + 0.5f);
            for (auto digit : {part / 16, part % 16}) out += "0123456789abcdef"[digit];
        }
        return out;
    }
    case Kind::Curve: return curveText(fieldAt<Curve>(owner, f));
    case Kind::Template: return fieldAt<TemplateBase>(owner, f).source;
    case Kind::Bound: return fieldAt<BoundBase>(owner, f).text();
    case Kind::Enum: {
        auto n = fieldAt<int32_t>(owner, f);
        // memberName() must not be asked beyond the 128 listed values, so others go straight to
        // the number.
        auto name = n >= 0 && n < 128 ? memberName(f.names(), size_t(n)) : std::string_view();
        return name.empty() ? shortest(n) : std::string(name);
    }
    default: return {};
    }
}
}
