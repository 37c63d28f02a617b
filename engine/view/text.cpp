/*
 * Lays out text with FreeType and HarfBuzz and keeps the drawn letters in one picture. layOutText
 * takes the markup out, has chooseSize break the text into lines at a size that suits the style,
 * then gives the remaining glyphs their place, colour and link. shape caches each paragraph's
 * glyphs for a size of 1, so trying another size only scales them. GlyphAtlas draws a glyph when
 * its image is asked for and the picture doesn't hold it. Fonts, cache, lines and changes are
 * shared by all calls without a lock, so one layout must end before the next begins.
 */
#include "engine/view/text.h"
#include "engine/core/content.h"
#include "engine/core/log.h"
#include "engine/device/files.h"
#include "engine/view/font.h"
#include <algorithm>
#include <cmath>
#include <cstring>
#include <filesystem>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <hb-ot.h>
#include <list>
#include <optional>

namespace engine {
namespace {
// A font's letters are read from its file one by one. Mapped into memory, each would bring its neighbours along: 16 MB.
struct FontFile {
    files::Reader file;
    FT_StreamRec stream{};

    explicit FontFile(const std::filesystem::path& path) : file(path) {
        stream.size = file.size();
        // The callback finds its reader through this pointer, so a FontFile must stay where it was
        // built; the list in Fonts sees to that.
        stream.descriptor.pointer = this;
        stream.read = [](FT_Stream stream, unsigned long at, uint8_t* to, unsigned long count) {
            auto bytes = static_cast<FontFile*>(stream->descriptor.pointer)->file.read(at, count);
            std::ranges::copy(bytes, to);
            return count ? bytes.size() : at > stream->size; // without a count it is asked whether it could go there
        };
    }
};

// unit turns the font's own measures into parts of the size: at 1000 units to the em, an advance
// of 500 becomes 0.5, or 10 at size 20. setSize is the pixel size last given to the face, so that
// draw sets it only when it changes.
struct OpenFont {
    FT_Face face = nullptr;
    hb_font_t* shaper = nullptr;
    float unit = 1; // of the font, for a size of 1
    float setSize = 0;
};

// The three faces that labels choose from, those that only lend letters, then the ones that came as files.
struct Fonts {
    static constexpr int32_t faces = 3;
    std::list<FontFile> opened;
    int32_t own = 0;                           // how many the program brings
    std::unordered_map<size_t, int32_t> added; // by their files' contents
    FT_Library library = nullptr;
    hb_buffer_t* buffer = hb_buffer_create();
    hb_language_t chinese = hb_language_from_string("zh-TW", -1), japanese = hb_language_from_string("ja", -1);
    std::vector<OpenFont> all;

    Fonts() {
        FT_Init_FreeType(&library);
        constexpr int32_t traditionalChinese =
            3; // the collection's face with Taiwan's forms; it holds the Japanese too
        // These three are kept even when they fail to open, because a FontFace below 3 is an index
        // into the list. The lending fonts after them may be left out.
        for (auto name : {"NotoSansCJK-Regular.ttc", "NotoSansCJK-Bold.ttc", "NotoSerifCJK-Bold.ttc"})
            all.push_back(open(name, traditionalChinese));
        for (auto name : {"DejaVuSans.ttf", "NotoSansSymbols2-Regular.ttf", "NotoEmoji-Regular.ttf"}) {
            if (auto font = open(name, 0); font.face) all.push_back(font);
        }
        if (!all[0].face) log::error("no fonts: install the packages that the README names");
        own = int32_t(all.size());
    }
    // Added fonts stand after the program's own, so a FontFace of 3 or more is moved past those:
    // with own at 6, face 4 is entry 7. A negative, unknown or unopened face gives entry 0, which
    // may itself have no face, so shape asks again.
    int32_t numberOf(FontFace face) const {
        auto number = int32_t(face) < faces ? std::max(int32_t(face), 0) : int32_t(face) - faces + own;
        return size_t(number) < all.size() && all[size_t(number)].face ? number : 0;
    }
    std::list<std::string> files; // of the downloaded ones, which are read as long as the game runs
    std::optional<FontFace> add(std::string bytes) {
        constexpr size_t most = 100; // a glyph's font is a small number
        auto [known, isNew] = added.try_emplace(std::hash<std::string>()(bytes), int32_t(all.size()));
        if (isNew) {
            // Neither FreeType nor the read-only blob copies these bytes. The list keeps each
            // string in place while others are added, so pointers into it hold.
            auto& kept = files.emplace_back(std::move(bytes));
            auto data = reinterpret_cast<const FT_Byte*>(kept.data());
            OpenFont font;
            if (all.size() >= most || FT_New_Memory_Face(library, data, FT_Long(kept.size()), 0, &font.face) ||
                !FT_IS_SCALABLE(font.face)) {
                if (font.face) FT_Done_Face(font.face);
                files.pop_back();
                added.erase(known);
                return {};
            }
            prepare(font, hb_blob_create(kept.data(), uint32_t(kept.size()), HB_MEMORY_MODE_READONLY, nullptr, nullptr),
                    0);
            all.push_back(font);
        }
        return FontFace(known->second - own + faces);
    }
    static std::filesystem::path find(const char* name) {
        if (auto own = contentPath(std::string("fonts/") + name); !own.empty()) return own;
        for (auto folder : {"/usr/share/fonts/opentype/noto/", "/usr/share/fonts/truetype/noto/",
                            "/usr/share/fonts/truetype/dejavu/"}) {
            auto path = std::filesystem::path(folder) / name;
            if (std::error_code ignored; std::filesystem::exists(path, ignored)) return path;
        }
        return {};
    }
    OpenFont open(const char* name, int32_t index) {
        OpenFont font;
        auto path = find(name);
        if (path.empty()) return {};
        FT_Open_Args from{.flags = FT_OPEN_STREAM, .stream = &opened.emplace_back(path).stream};
        if (FT_Open_Face(library, &from, index, &font.face)) return {};
        // Both libraries must open the same face of the file, since FreeType draws by the glyph
        // numbers that HarfBuzz gives.
        prepare(font, hb_blob_create_from_file(path.c_str()), index); // mapped, not read
        return font;
    }
    static void prepare(OpenFont& font, hb_blob_t* blob, int32_t index) {
        auto face = hb_face_create(blob, uint32_t(index));
        font.shaper = hb_font_create(face);
        font.unit = 1.0f / float(font.face->units_per_EM);
        hb_font_set_scale(font.shaper, font.face->units_per_EM, font.face->units_per_EM);
        hb_face_destroy(face);
        hb_blob_destroy(blob);
    }
};
Fonts& fonts() {
    static auto& f = *new Fonts; // for the whole run
    return f;
}

// The fonts' own measures (1.16 and 1.45) leave half a line of air.
constexpr float ascent = 0.92f, lineHeight = 1.22f;

struct ShapedGlyph {
    uint32_t glyph, at;    // at: its first byte in the text
    float advance, dx, dy; // for a size of 1
    int8_t font;
};
using Shaped = std::vector<ShapedGlyph>;

struct Hash {
    using is_transparent = void;
    size_t operator()(std::string_view s) const { return std::hash<std::string_view>()(s); }
};
// The key is a character for the face, then the paragraph. Entries stay in place while others are
// added, so the references from shape and the pointers in lines hold until the map is cleared.
std::unordered_map<std::string, Shaped, Hash, std::equal_to<>> shapedTexts;

// One kana makes the whole paragraph Japanese. In UTF-8 kana begin with E3 81, E3 82 or E3 83, and
// the dot is E3 83 BB, hence the limit on the third byte.
bool isKana(std::string_view text) { // without the middle dot, which Chinese names use too
    for (size_t i = 0; i + 2 < text.size(); ++i) {
        auto a = uint8_t(text[i]), b = uint8_t(text[i + 1]), c = uint8_t(text[i + 2]);
        if (a == 0xE3 && (b == 0x81 || b == 0x82 || (b == 0x83 && c < 0xBB))) return true;
    }
    return false;
}

bool mayBreak(std::string_view text, size_t at);

// Appends the glyphs for the bytes from first up to last. HarfBuzz gets the whole text along with
// that range, so at counts from the text's start and not the piece's.
void shapeWith(int32_t number, std::string_view text, size_t first, size_t last, bool isJapanese, Shaped& out) {
    // Shaping takes the square of the time when a letter bears thousands of marks, so a long text is shaped in pieces.
    constexpr size_t longest = 2048;
    while (last - first > longest) {
        auto startsCharacter = [&](size_t i) { return (text[i] & 0xC0) != 0x80; };
        // The cut is sought backwards from 2048 bytes, at a place where a line may break. If there
        // is none, seam stops at 1024 and moves on by at most three bytes to a character's start.
        // No piece exceeds the limit, so the call for it doesn't split again.
        size_t seam = first + longest, earliest = first + longest / 2;
        while (seam > earliest && !(startsCharacter(seam) && mayBreak(text, seam))) --seam;
        for (int32_t i = 0; i < 3 && !startsCharacter(seam); ++i) ++seam; // of more bytes no character consists
        shapeWith(number, text, first, seam, isJapanese, out);
        first = seam;
    }
    auto& f = fonts();
    auto& font = f.all[size_t(number)];
    // Clearing also forgets direction, script and language, so they are set for each run. Left to
    // right, glyphs come in the order of their bytes, on which the search for lacking letters and
    // the colour changes rely.
    hb_buffer_clear_contents(f.buffer);
    hb_buffer_add_utf8(f.buffer, text.data(), int(text.size()), uint32_t(first), int(last - first));
    hb_buffer_set_direction(f.buffer, HB_DIRECTION_LTR);
    hb_buffer_set_script(f.buffer, HB_SCRIPT_HAN);
    hb_buffer_set_language(f.buffer, isJapanese ? f.japanese : f.chinese);
    hb_shape(font.shaper, f.buffer, nullptr, 0);
    uint32_t count;
    auto info = hb_buffer_get_glyph_infos(f.buffer, &count);
    auto place = hb_buffer_get_glyph_positions(f.buffer, &count);
    for (uint32_t i = 0; i < count; ++i) {
        out.push_back({info[i].codepoint, info[i].cluster, float(place[i].x_advance) * font.unit,
                       float(place[i].x_offset) * font.unit, float(place[i].y_offset) * font.unit, int8_t(number)});
    }
}

// A closing bracket's right half is empty. Before another mark it would look like a space, so it gives way.
void closeGaps(std::string_view text, Shaped& glyphs) {
    static constexpr std::string_view brackets = "」』】）》〉", marks = "。，、；：！？」』】）》〉";
    auto isOneOf = [&](std::string_view some, const ShapedGlyph& glyph) { // all of them are three bytes long
        return some.find(text.substr(glyph.at, 3)) != some.npos;
    };
    // Works on the finished list, where a bracket and a mark from different fonts are neighbours
    // too. In 」。 the bracket's advance of 1 becomes 0.5; one that is narrow already, at 0.9 or
    // less, is left alone.
    for (size_t i = 0; i + 1 < glyphs.size(); ++i) {
        bool isFullWidth = glyphs[i].advance > 0.9f;
        if (isFullWidth && isOneOf(brackets, glyphs[i]) && isOneOf(marks, glyphs[i + 1])) glyphs[i].advance -= 0.5f;
    }
}

const Shaped& shape(FontFace face, std::string_view text) {
    static std::string key;
    key.assign(1, char('0' + int(face)));
    key += text;
    if (auto known = shapedTexts.find(key); known != shapedTexts.end()) return known->second;
    Shaped result;
    auto& f = fonts();
    auto number = f.numberOf(face);
    if (!f.all[size_t(number)].face) return shapedTexts.emplace(key, std::move(result)).first->second;
    bool isJapanese = isKana(text);
    shapeWith(number, text, 0, text.size(), isJapanese, result);
    for (size_t i = 0; i < result.size(); ++i) { // letters that this font lacks come from the others
        if (result[i].glyph) continue;
        size_t end = i;
        while (end < result.size() && !result[end].glyph) ++end;
        // Glyph 0 marks a letter that the font lacks, and a run of them is replaced as a whole. If
        // glyphs 2 and 3 are missing, at bytes 6 and 9, and glyph 4 begins at 12, bytes 6 to 12
        // are shaped with the program's other fonts in turn until one has them all; otherwise the
        // zeros stay. The lent run may differ in length, so end is counted anew.
        size_t first = result[i].at, last = end < result.size() ? result[end].at : text.size();
        for (int32_t other = 0; other < f.own; ++other) {
            if (other == number || !f.all[size_t(other)].face) continue;
            Shaped lent;
            shapeWith(other, text, first, last, isJapanese, lent);
            if (std::ranges::any_of(lent, [](auto& g) { return !g.glyph; })) continue;
            result.erase(result.begin() + long(i), result.begin() + long(end));
            result.insert(result.begin() + long(i), lent.begin(), lent.end());
            end = i + lent.size();
            break;
        }
        i = end;
    }
    closeGaps(text, result);
    return shapedTexts.emplace(key, std::move(result)).first->second;
}

// ---- markup
struct Mark {
    enum What { None, OpenColour, CloseColour, OpenLink, CloseLink } what = None;
    size_t length = 0;
    Colour colour{};
    std::string_view address;
};
Mark markAt(std::string_view text, size_t at) {
    auto rest = text.substr(at);
    if (rest.starts_with("[-]")) return {Mark::CloseColour, 3};
    if (rest.starts_with("[/url]")) return {Mark::CloseLink, 6};
    size_t end = rest.find(']');
    if (end == rest.npos) return {};
    if (rest.starts_with("[url=")) return {Mark::OpenLink, end + 1, {}, rest.substr(5, end - 5)};
    // A bracket at 7 or 9 leaves six or eight characters, which must all be hex digits. Six get
    // full alpha: [ff8000] becomes ff8000ff, which is red 1, green about 0.5, blue 0 and alpha 1.
    if (end != 7 && end != 9) return {};
    uint32_t value = 0;
    auto [stop, error] = std::from_chars(rest.data() + 1, rest.data() + end, value, 16);
    if (error != std::errc() || stop != rest.data() + end) return {};
    if (end == 7) value = value << 8 | 255;
    auto part = [&](int32_t shift) { return float(value >> shift & 255) / 255; };
    return {Mark::OpenColour, end + 1, Colour(part(24), part(16), part(8), part(0))};
}

// May a line end before the character at `at`? Words of letters hold together, closing marks never start a line, and
// opening ones never end it.
bool mayBreak(std::string_view text, size_t at) {
    if (at == 0 || at >= text.size()) return false;
    auto startsCharacter = [&](size_t i) { return (text[i] & 0xC0) != 0x80; };
    size_t last = at - 1, end = at + 1; // of the character before, and of the one at `at`
    while (last > 0 && !startsCharacter(last)) --last;
    while (end < text.size() && !startsCharacter(end)) ++end;
    auto before = text.substr(last, at - last), after = text.substr(at, end - at);
    // Asked first, so after a space even a closing mark may start a line.
    if (before == " ") return true;
    static constexpr std::string_view opening = "([{（「『【《〈〔［｛“‘";
    static constexpr std::string_view closing =
        ".,!?:;)]}%、。，．！？：；）」』】》〉〕］｝”’…‥·・‧％‰°℃×～〜々ーッャュョァィゥェォっゃゅょぁぃぅぇぉ";
    if (opening.find(before) != opening.npos || closing.find(after) != closing.npos) return false;
    bool isInDash = before == "—" && after == before; // which is two letters long
    if (isInDash) return false;
    auto isLetter = [](std::string_view c) { return uint8_t(c[0]) < 0xE2 || c == "’"; }; // of an alphabet
    // One of the two must be outside the alphabets: a line may end between 中 and 文 or 中 and a, but
    // not between a and b. By its first byte a space counts as a letter, so no line ends between a
    // word and the space after it.
    return !isLetter(before) || !isLetter(after);
}

struct Change { // of colour or link, at a place in the text without markup
    size_t at;
    int16_t colour, link;
};
// Holds the glyphs from first up to, but not including, last. Their at counts from the paragraph,
// so start is added to get a place in the whole text.
struct Line {
    const Shaped* glyphs;
    size_t first, last, start; // start: where the paragraph begins in the text
    float width;
};
std::vector<Line> lines;
std::vector<Change> changes;
std::string plainText;

// Takes the markup out of the text; what remains is shaped as one, so that kerning sees no seams.
std::string_view readMarkup(std::string_view text, TextLayout& out, std::vector<std::string>& addresses) {
    // changes is only added to here, so callers clear it first. The result is a view of plainText
    // and holds until the next call.
    plainText.clear();
    std::vector<int16_t> open{0};
    int16_t link = -1;
    auto next = [](auto& known) { return int16_t(std::min<size_t>(known.size(), INT16_MAX)); }; // the rest look alike
    for (size_t i = 0; i < text.size();) {
        auto mark = text[i] == '[' ? markAt(text, i) : Mark();
        if (!mark.what) {
            plainText += text[i++];
            continue;
        }
        if (mark.what == Mark::OpenColour) {
            open.push_back(next(out.colours));
            out.colours.push_back(mark.colour);
        } else if (mark.what == Mark::CloseColour) {
            // The bottom colour stays, so one [-] too many does nothing. Links don't nest: a new
            // one replaces the last, and -1 stands for none.
            if (open.size() > 1) open.pop_back();
        } else if (mark.what == Mark::OpenLink) {
            link = next(addresses);
            addresses.emplace_back(mark.address);
        } else {
            link = -1;
        }
        // Places count without markup: ab[ff0000]c[-]d leaves abcd, with changes at 2 and 3.
        changes.push_back({plainText.size(), open.back(), link});
        i += mark.length;
    }
    return plainText;
}

void breakLines(std::string_view text, const TextStyle& style, float size, TextLayout& out) {
    lines.clear();
    bool wraps = style.width > 0 && style.overflow != Overflow::Free && style.maxLines != 1;
    // Going up to and including the text's size gives an empty text one line, and a text that ends
    // in a line break an empty last one. So lines is never empty, which the height below relies
    // on.
    for (size_t start = 0; start <= text.size();) {
        size_t end = std::min(text.find('\n', start), text.size());
        auto part = text.substr(start, end - start);
        auto& glyphs = shape(style.face, part);
        size_t first = 0, chance = 0;
        float width = 0, widthAtChance = 0;
        for (size_t i = 0; i < glyphs.size(); ++i) {
            float advance = glyphs[i].advance * size + style.spacing;
            if (wraps && i > first && mayBreak(part, glyphs[i].at)) {
                chance = i;
                widthAtChance = width;
            }
            // The line ends at the last chance, and what came after it moves down. With advances
            // of 10 and a width of 45, ab cd overflows at d with 40 behind it: the first line
            // takes 30, up to c, and the next goes on with 10. A space never causes a break but
            // may hang over the edge. Without a chance the word is cut before the glyph that
            // overflows, though never before a line's first.
            if (wraps && width + advance > style.width + 0.01f && i > first && part[glyphs[i].at] != ' ') {
                if (chance <= first) {
                    chance = i;
                    widthAtChance = width;
                }
                lines.push_back({&glyphs, first, chance, start, widthAtChance});
                width -= widthAtChance;
                first = chance;
            }
            width += advance;
        }
        lines.push_back({&glyphs, first, glyphs.size(), start, width});
        start = end + 1;
    }
    out.width = 0;
    for (auto& line : lines) out.width = std::max(out.width, line.width - style.spacing);
    out.lineHeight = size * lineHeight + style.lineSpacing;
    // The last line has no lineSpacing below it: three lines of size 20 with a lineSpacing of 4
    // take 2 * 28.4 + 24.4 = 81.2.
    out.height = float(lines.size() - 1) * out.lineHeight + size * lineHeight;
}

float chooseSize(std::string_view text, const TextStyle& style, TextLayout& out) {
    float size = std::max(style.size, 1.0f);
    breakLines(text, style, size, out);
    auto fits = [&] {
        return (style.width <= 0 || out.width <= style.width + 0.5f) &&
               (style.height <= 0 || out.height <= style.height + 0.5f) &&
               (style.maxLines <= 0 || int32_t(lines.size()) <= style.maxLines);
    };
    if (style.overflow == Overflow::Shrink) {
        // A line of 150 at size 30, for a width of 100, jumps to size 20. Spacing doesn't shrink
        // with the size, so the loop below may have to take off more, step by step.
        if (!fits() && lines.size() == 1 && style.width > 0 && out.width > style.width) {
            size = std::max(1.0f, std::floor(size * style.width / out.width)); // one line: it follows from the width
            breakLines(text, style, size, out);
        }
        while (!fits() && size > 1) breakLines(text, style, --size, out);
    }
    out.fits = style.overflow == Overflow::Free || (style.overflow == Overflow::Grow && style.maxLines <= 0) || fits();
    size_t most = lines.size();
    // Keeps whole lines, and at least one. The last needs no lineSpacing, so that is added before
    // dividing: a height of 60 at size 20 without lineSpacing gives 60 / 24.4 + 0.05, about 2.5,
    // so two lines.
    if (style.overflow == Overflow::Cut && style.height > 0)
        most = std::max<size_t>(1, size_t((style.height + style.lineSpacing) / out.lineHeight + 0.05f));
    if (style.maxLines > 0) most = std::min(most, size_t(style.maxLines));
    if (lines.size() > most) {
        lines.resize(most);
        out.height = float(most - 1) * out.lineHeight + size * lineHeight;
    }
    return size;
}
}

TextLayout layOutText(std::string_view text, const TextStyle& style) {
    if (shapedTexts.size() > 4096) shapedTexts.clear(); // never further down: lines point into it
    TextLayout out;
    std::vector<std::string> addresses;
    changes.clear();
    if (style.hasMarkup && text.find('[') != text.npos) text = readMarkup(text, out, addresses);
    float size = out.size = chooseSize(text, style, out);
    out.lines = int32_t(lines.size());

    size_t next = 0;
    int16_t colour = 0, link = -1;
    // The first baseline, with half of the line's air above it: 0.92 + 0.11 of the size, or 20.6
    // at size 20. y grows downwards and HarfBuzz's offsets upwards, so dy is subtracted.
    float y = size * (ascent + (lineHeight - 1) / 2);
    for (auto& line : lines) {
        float box = style.width > 0 && style.overflow != Overflow::Free ? style.width : out.width;
        float free = box - (line.width - style.spacing);
        float x = style.align == Align::Center ? free / 2 : style.align == Align::Right ? free : 0;
        out.lineStarts.push_back(line.start + (line.first < line.glyphs->size() ? (*line.glyphs)[line.first].at : 0));
        // Reset for each line, so a link that runs over a line's end gets a rectangle on both.
        int16_t lastLink = -1;
        for (size_t i = line.first; i < line.last; ++i) {
            auto& glyph = (*line.glyphs)[i];
            // next only moves forward, as glyphs and changes both follow the order of the text. Of
            // several marks at one place the last counts, and a mark inside a ligature takes
            // effect from the next glyph.
            for (; next < changes.size() && changes[next].at <= line.start + glyph.at; ++next) {
                colour = changes[next].colour;
                link = changes[next].link;
            }
            out.glyphs.push_back({glyph.glyph, x + glyph.dx * size, y - glyph.dy * size, colour, glyph.font});
            float end = x + glyph.advance * size;
            if (link >= 0) {
                if (link != lastLink)
                    out.links.push_back(
                        {addresses[size_t(link)], x, y - size * ascent, end, y + size * (lineHeight - ascent)});
                else
                    out.links.back().right = end;
            }
            lastLink = link;
            x = end + style.spacing;
        }
        y += out.lineHeight;
    }
    return out;
}

std::string withoutMarkup(std::string_view text) {
    TextLayout unused;
    std::vector<std::string> addresses;
    changes.clear();
    return std::string(readMarkup(text, unused, addresses));
}

std::string wrapText(std::string_view text, const TextStyle& style) {
    auto layout = layOutText(text, style);
    std::string out;
    // plain counts bytes without markup, as lineStarts does, and line begins at 1 because the
    // first line needs no break. If the second line starts at 3, [ff0000]ab cd gets its break
    // before c.
    size_t plain = 0, line = 1;
    for (size_t i = 0; i < text.size();) {
        auto mark = style.hasMarkup && text[i] == '[' ? markAt(text, i) : Mark();
        if (mark.what) {
            out += text.substr(i, mark.length);
            i += mark.length;
            continue;
        }
        if (line < layout.lineStarts.size() && plain == layout.lineStarts[line]) {
            if (!out.empty() && out.back() != '\n') out += '\n';
            ++line;
        }
        out += text[i++];
        ++plain;
    }
    return out;
}

// ---- pictures of letters

GlyphAtlas& glyphAtlas() {
    static GlyphAtlas atlas;
    return atlas;
}
// Must come before the frame's letters are asked for: startAgain compares with this number to tell
// whether the picture was already emptied in the same frame.
void GlyphAtlas::beginFrame() { fillingAtFrameStart_ = filling_; }

const GlyphImage& GlyphAtlas::image(int32_t font, uint32_t glyph, float pixels, int32_t quarter, int32_t outline) {
    uint64_t key =
        glyph | uint64_t(font) << 20 | uint64_t(quarter) << 24 | uint64_t(outline) << 26 | uint64_t(pixels * 4) << 40;
    auto& image = images_[key];
    // Entries outlive the emptying of the picture; an older filling tells that the place is no
    // longer theirs.
    if (image.filling != filling_) draw(image, font, glyph, pixels, quarter, outline);
    return image;
}

// Ends the validity of all places given out before, even earlier in the same frame, by counting
// filling_ up. All rows then count as changed, since the whole picture was wiped.
void GlyphAtlas::startAgain() {
    // Emptied once already for this frame: it needs more than there is room for.
    if (filling_ != fillingAtFrameStart_ && size_ < 8192) size_ *= 2;
    pixels_.assign(size_t(size_) * size_t(size_), 0);
    x_ = y_ = 1;
    shelf_ = 0;
    ++filling_;
    changedFirst_ = 0;
    changedLast_ = size_;
}

// An outline is the letter's own image, widened by a round brush: forty times faster than stroking the curves.
static void widen(std::vector<uint8_t>& image, int32_t& width, int32_t& height, int32_t& left, int32_t& top,
                  float radius) {
    int32_t reach = int32_t(std::ceil(radius)), wide = width + 2 * reach, high = height + 2 * reach;
    std::vector<uint8_t> result(size_t(wide) * size_t(high));
    for (int32_t dy = -reach; dy <= reach; ++dy) {
        for (int32_t dx = -reach; dx <= reach; ++dx) {
            // The brush is full inside and fades over one pixel at its rim. For a radius of 1.5, a
            // distance of 1 weighs 256, a diagonal step about 150, and a distance of 2 nothing.
            auto weight = int32_t(256 * std::clamp(radius + 0.5f - std::sqrt(float(dx * dx + dy * dy)), 0.0f, 1.0f));
            if (!weight) continue;
            for (int32_t y = 0; y < height; ++y) {
                auto from = &image[size_t(y * width)];
                auto to = &result[size_t((y + reach + dy) * wide + reach + dx)];
                for (int32_t x = 0; x < width; ++x) to[x] = std::max(to[x], uint8_t(from[x] * weight >> 8));
            }
        }
    }
    image.swap(result);
    width = wide;
    height = high;
    left -= reach;
    top += reach;
}

void GlyphAtlas::draw(GlyphImage& image, int32_t number, uint32_t glyph, float pixels, int32_t quarter,
                      int32_t outline) {
    if (pixels_.empty()) pixels_.resize(size_t(size_) * size_t(size_));
    auto& font = fonts().all[size_t(number)];
    if (font.setSize != pixels) {
        FT_Set_Char_Size(font.face, 0, FT_F26Dot6(pixels * 64), 72, 72);
        font.setSize = pixels;
    }
    // Set before anything can fail, so a letter without a picture stays an empty image and isn't
    // tried again until the next filling.
    image = {};
    image.filling = filling_;
    auto slot = font.face->glyph;
    if (FT_Load_Glyph(font.face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return;
    // FreeType counts 64 units to a pixel, so a quarter of 1 moves the outline by 16, before
    // rendering, and the grey edges follow.
    FT_Outline_Translate(&slot->outline, quarter * 16, 0);
    if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) || !slot->bitmap.width || !slot->bitmap.rows) return;
    auto width = int32_t(slot->bitmap.width), height = int32_t(slot->bitmap.rows);
    int32_t left = slot->bitmap_left, top = slot->bitmap_top;
    static std::vector<uint8_t> letter;
    letter.resize(size_t(width) * size_t(height));
    for (int32_t row = 0; row < height; ++row)
        std::memcpy(&letter[size_t(row * width)], slot->bitmap.buffer + row * slot->bitmap.pitch, size_t(width));
    if (outline) widen(letter, width, height, left, top, float(outline) / 4);

    // Letters stand in shelves, from left to right with a pixel between them. A full shelf is
    // followed by one below its tallest letter.
    if (x_ + width + 1 > size_) {
        x_ = 1;
        y_ += shelf_ + 1;
        shelf_ = 0;
    }
    if (y_ + height + 1 > size_) startAgain(); // older images are drawn anew when asked for
    if (width + 2 > size_ || height + 2 > size_) return;
    for (int32_t row = 0; row < height; ++row)
        std::memcpy(&pixels_[size_t((y_ + row) * size_ + x_)], &letter[size_t(row * width)], size_t(width));
    // filling_ is read only now, as startAgain may have raised it since the image was reset above.
    image = {uint16_t(x_), uint16_t(y_), uint16_t(width), uint16_t(height), int16_t(left), int16_t(top), filling_};
    changedFirst_ = changedLast_ ? std::min(changedFirst_, y_) : y_;
    changedLast_ = std::max(changedLast_, y_ + height);
    x_ += width + 1;
    shelf_ = std::max(shelf_, height);
}

// The range runs from first up to, but not including, last, and 0 to 0 means no change. Asking
// resets it, so each change is reported once.
GlyphAtlas::Rows GlyphAtlas::takeChangedRows() {
    Rows rows{changedFirst_, changedLast_};
    changedFirst_ = changedLast_ = 0;
    return rows;
}

// ---- fonts from files
ASSET_TYPE(Font, Asset)
void openFonts() { fonts(); }
// Gives an empty pointer when the bytes are no scalable font or there are too many fonts. The same
// bytes loaded twice make two assets that share one face.
Ptr<Font> Font::fromFile(std::string bytes, std::string name) {
    auto face = fonts().add(std::move(bytes));
    if (!face) return {};
    auto font = new Font;
    font->name(std::move(name));
    font->face_ = *face;
    return font;
}
}
