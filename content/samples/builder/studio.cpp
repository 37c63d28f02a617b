/*
 * Turns text sources and the rows of the tables into SVG pictures and writes them to the output
 * folder. The constructor loads what the drawings need; the drawing methods are const and only
 * build strings from it, one inside another: glyphs or figure parts make a thing or a person,
 * subject() picks between the two, and faces, cards and sheets crop the result. A picture reaches
 * the disk through addText(), which also notes its path in files_. forgetOthers() deletes by that
 * list, so it has to come after the last picture was added.
 */
#include "content/samples/builder/studio.h"
#include "content/samples/builder/drawings.h"
#include "content/samples/builder/json_source.h"
#include "content/samples/builder/tables.h"
#include "game/common/format_text.h"
#include <algorithm>
#include <iterator>
#include <sstream>

namespace samples {
namespace fs = std::filesystem;
using game::formatText;
using std::string;

// The empty braces make a default iterator, which stands for the end of the stream; a blank line
// gives no words.
static Words wordsOf(const string& line) {
    std::istringstream stream(line);
    return Words(std::istream_iterator<string>(stream), {});
}
// Skips blank lines and those whose first word begins with '#'. Callers index up to fewestWords
// without checking again, so a shorter line stops the build here, with its file and text in the
// message.
static std::vector<Words> readLines(const fs::path& file, size_t fewestWords) {
    std::istringstream text(readFile(file));
    std::vector<Words> lines;
    for (string line; std::getline(text, line);) {
        auto words = wordsOf(line);
        if (words.empty() || words[0][0] == '#') continue;
        if (words.size() < fewestWords) throw std::runtime_error(file.string() + ": something is missing in: " + line);
        lines.push_back(words);
    }
    return lines;
}

// Fills in the colours that a drawing names: {coat}, and lighter {coat+}, darker {coat-} and {coat--}.
static void dye(string& drawing, const Words& kinds, const Words& colours) {
    // colours[i] belongs to kinds[i], so colours needs at least as many entries; further ones are
    // ignored, which lets person() pass a whole look.
    for (size_t i = 0; i < kinds.size(); ++i) {
        Colour colour(colours[i]);
        for (auto& [mark, value] : {std::pair("--}", colour.outline()),
                                    {"-}", colour.shade()},
                                    {"+}", colour.light()},
                                    {"}", colour.text()}}) {
            // The closing brace is part of what is searched for, so {coat} can't match inside
            // {coat-}, and the order of the four marks doesn't matter.
            auto place = "{" + kinds[i] + mark;
            for (size_t at = 0; (at = drawing.find(place, at)) != drawing.npos;)
                drawing.replace(at, place.size(), value);
        }
    }
}

// Members are initialised in the order of their declaration, not of this list. sources_ is
// declared before tables_, so readTables() still sees the path before it is moved away; swapping
// the two declarations would break that.
Studio::Studio(fs::path tables, const fs::path& sources, fs::path output)
    : tailor(sources),
      sources_(readTables(tables)),
      tables_(std::move(tables)),
      output_(std::move(output)) {
    // Path data may contain spaces, so all words after the name are joined again.
    for (auto& line : readLines(sources / "glyphs.txt", 2)) {
        string path;
        for (size_t i = 1; i < line.size(); ++i) path += line[i] + " ";
        glyphs_[line[0]] = path;
    }
    // Three words are enough for board, notice and summon. A first word that is none of these nor
    // "person" makes the line a thing.
    for (auto& line : readLines(sources / "looks.txt", 3)) {
        bool isPerson = line[0] == "person";
        if (line[0] == "board") {
            boards[line[1]] = std::stoi(line[2]);
            continue;
        }
        if (line[0] == "notice") {
            notices[std::stoi(line[1])] = line[2];
            continue;
        }
        if (line[0] == "summon") {
            summons[std::stoi(line[1])] = Words(line.begin() + 2, line.end());
            continue;
        }
        // A person needs nine words: the kind, the number and the seven colours that person() dyes
        // with. A thing needs five: the kind, the number, a sign and two colours. Later code
        // indexes these without checking.
        if (line.size() < (isPerson ? 9 : 5)) throw std::runtime_error("looks.txt: " + line[1] + " lacks a colour");
        (isPerson ? people : things)[std::stoi(line[1])] = Words(line.begin() + 2, line.end());
    }
    phrases["Servants"] = readLines(sources / "voices.txt", 2);
    phrases["ChrVoice"] = readLines(sources / "talk.txt", 2);
    // The fourth word, the colour, may be left out.
    for (auto& line : readLines(sources / "icons.txt", 3))
        icons[line[0]][std::stoi(line[1])] = {line[2], line.size() > 3 ? line[3] : "8c94a8"};
    for (auto& row : rows("mstSvt")) kinds_[row["id"]] = row["type"];
    readParts(sources / "figure.txt");
    // Runs after looks.txt has filled things. A card is found by the thing's number, a beast by
    // the name of its sign, so things with the same sign share one drawing. The assignment yields
    // the entry in the map, which is then dyed in place with the thing's own two colours.
    for (auto& [id, words] : things) {
        auto card = sources / "cards" / (std::to_string(id) + ".svg"), beast = sources / "beasts" / (words[0] + ".svg");
        if (fs::exists(card)) paintings[id] = readFile(card);
        if (fs::exists(beast)) dye(beasts[id] = readFile(beast), {"coat", "horn"}, {words[1], words[2]});
    }
}
// A line such as "[stage0|stage1 !battle] arm" starts a part: conditions within the brackets,
// names behind them. The lines below it, up to the next bracket, are its body. They are joined
// without a space, so a tag that goes on in the next line must bring its own. Lines before the
// first bracket are dropped.
void Studio::readParts(const fs::path& file) {
    std::istringstream text(readFile(file));
    for (string line; std::getline(text, line);) {
        if (line.starts_with('['))
            parts_.push_back(
                {wordsOf(line.substr(1, line.find(']') - 1)), wordsOf(line.substr(line.find(']') + 1)), ""});
        else if (!parts_.empty())
            parts_.back().body += line;
    }
}

// ---- tables
std::vector<Studio::Row> Studio::rows(const string& table) const {
    // An unknown table gives no rows. Only whole numbers are kept; other columns read as 0 through
    // Row's operator[]. If a row has several of the name columns, the last one wins.
    std::vector<Row> rows;
    auto sources = sources_.find(table);
    if (sources == sources_.end()) return rows;
    for (auto& [file, source] : sources->second) {
        Row row;
        for (size_t i = 0; i < source.items.size(); ++i) {
            auto& value = source.items[i];
            if (value.kind == Json::Whole) row.numbers[source.names[i].text] = value.whole;
            auto& column = source.names[i].text;
            if (column == "name" || column == "overwriteStr" || column == "overwriteText") row.name = value.text;
        }
        rows.push_back(row);
    }
    return rows;
}

// Searches the row's written JSON for the line with its quotes, so that "A1" isn't found in "A10".
bool Studio::says(int32_t person, const string& line) const {
    auto voices = sources_.find("mstSvtVoice");
    if (voices == sources_.end()) return false;
    return std::ranges::any_of(voices->second, [&](auto& source) {
        auto& [file, row] = source;
        return row.number("id") == person && row.write().find('"' + line + '"') != string::npos;
    });
}
fs::path Studio::worldFile(const string& name) const { return tables_.parent_path() / "world" / name; }

// ---- files: one that stays the same keeps its time, so nothing is built from it again
void Studio::add(const string& name, const string& picture) { addText(name + ".svg", picture); }
void Studio::addText(const string& name, const string& text) {
    auto file = output_ / name;
    // Noted before the comparison, since a file that stays the same must be kept by forgetOthers()
    // too.
    files_.insert(file);
    if (fs::exists(file) && readFile(file) == text) return;
    writeFile(file, text);
}
string Studio::textOf(const string& name) const { return readFile(output_ / name); }
void Studio::addIcon(const string& name, const string& picture) {
    add(name, picture);
    auto scale = (output_ / name).parent_path() / "borders.txt";
    // Written only where it is missing, so changes made to it by hand survive; forgetOthers()
    // spares it for the same reason, unless its whole atlas goes.
    if (!fs::exists(scale)) writeFile(scale, "unit 2\n");
}
void Studio::forgetOthers() const {
    auto kept = files_;
    // An atlas is a folder, and the walk below meets it as an entry of its own. It stays if a file
    // directly in it was added.
    for (auto& file : files_) kept.insert(file.parent_path());
    // Gathered first and deleted afterwards, because the walk mustn't have its folders removed
    // under it.
    std::vector<fs::path> others;
    for (auto& entry : fs::recursive_directory_iterator(output_)) {
        auto kind = entry.path().extension();
        bool isDrawn = kind == ".svg" || kind == ".atlas" || kind == ".sound" ||
                       (kind == ".txt" && entry.path().stem() != "borders");
        if (isDrawn && !kept.contains(entry.path())) others.push_back(entry.path());
    }
    for (auto& path : others) {
        fs::remove_all(path); // an atlas goes with its folder
        // Files of an atlas that has just gone are in the list as well. Removing them again does
        // nothing, and with an error code is_empty() answers false for the missing folder instead
        // of throwing.
        std::error_code isGone;
        if (fs::is_empty(path.parent_path(), isGone)) fs::remove(path.parent_path());
    }
}

// ---- people and things, on a board of 1000 x 1300
bool Studio::isThing(int32_t id) const { return things.contains(id) || (!people.contains(id) && id > 8'000'000); }
const Words& Studio::lookOf(int32_t person) const {
    if (people.contains(person)) return people.at(person);
    auto kindOf = [&](int32_t id) { return kinds_.contains(id) ? kinds_.at(id) : 0; };
    std::vector<const Words*> alike;
    for (auto& [id, look] : people)
        if (kindOf(id) == kindOf(person)) alike.push_back(&look);
    return alike.empty() ? byNumber(people, person) : *alike[size_t(person) % alike.size()];
}
// The third word is the cloth of a person and the second colour of a thing.
Colour Studio::colourOf(int32_t id) const { return Colour(isThing(id) ? byNumber(things, id)[2] : lookOf(id)[2]); }
// The view leaves a margin of 16 around a square of 512, and visible overflow keeps wide strokes
// from being cut at its edge. The style goes into the path's tag as attributes.
string Studio::glyph(const string& name, int32_t x, int32_t y, int32_t size, const string& style) const {
    auto known = glyphs_.find(name);
    if (known == glyphs_.end()) throw std::runtime_error("glyphs.txt has no " + name);
    return formatText(
        "<svg x='{0}' y='{1}' width='{2}' height='{2}' viewBox='-16 -16 544 544' overflow='visible'><path d='{3}' "
        "{4}/></svg>",
        x, y, size, known->second, style);
}
// "a|b" holds if either word is in the look. A '!' applies to all that follows it, so alternatives
// can't be negated together.
static bool has(const std::set<string>& look, const string& condition) {
    if (condition[0] == '!') return !look.contains(condition.substr(1));
    std::istringstream choices(condition);
    for (string one; std::getline(choices, one, '|');) {
        if (look.contains(one)) return true;
    }
    return false;
}
// Parts are painted in the order of figure.txt, later ones over earlier ones. With onlyPart only
// the parts of that name are drawn, and the look gains "battle". If nothing fits, the result is
// empty, without a group around it.
string Studio::person(int32_t id, int32_t stage, int32_t face, const string& onlyPart) const {
    static const Words kinds{"hair", "skin", "cloth", "trim", "eye", "metal", "under"};
    auto& words = lookOf(id);
    std::set<string> look(words.begin() + int64_t(kinds.size()), words.end());
    look.insert("face" + std::to_string(face));
    look.insert("stage" + std::to_string(stage));
    if (!onlyPart.empty()) look.insert("battle");
    string all;
    for (auto& part : parts_) {
        if (!onlyPart.empty() && std::ranges::count(part.names, onlyPart) == 0) continue;
        if (std::ranges::all_of(part.conditions, [&](auto& c) { return has(look, c); })) all += part.body;
    }
    if (all.empty()) return all;
    dye(all, kinds, words);
    return "<g stroke-width='5' stroke-linejoin='round' stroke-linecap='round'>" + all + "</g>";
}
// The sign is drawn twice: first with a wide stroke, then filled on top, so that only the outer
// half of the stroke remains as an outline.
string Studio::thing(int32_t id) const {
    if (auto painted = beasts.find(id); painted != beasts.end()) return painted->second;
    auto& words = byNumber(things, id);
    Colour colour(words[1]);
    auto outline = "stroke='" + colour.outline() + "' stroke-width='26' stroke-linejoin='round' fill='";
    return glyph(words[0], 150, 190, 700, outline + colour.outline() + "'") +
           glyph(words[0], 150, 190, 700, "fill='" + colour.text() + "'");
}
// The top layer is 12 smaller and centred 4 lower than the one beneath, which leaves a brighter
// rim, widest above.
string Studio::beast(int32_t id) const {
    if (beasts.contains(id)) return thing(id);
    auto& words = byNumber(things, id);
    Colour colour(words[1]);
    auto outline = "stroke='" + colour.outline() + "' stroke-width='24' stroke-linejoin='round' fill='";
    return fade("b", colour.light(), colour.dark()) + glyph(words[0], 150, 190, 700, outline + colour.dark() + "'") +
           glyph(words[0], 150, 190, 700, "fill='url(#b)'") +
           glyph(words[0], 156, 200, 688, "fill='" + colour.text() + "' fill-opacity='.6'");
}
string Studio::subject(int32_t id, int32_t stage, int32_t face) const {
    return isThing(id) ? thing(id) : person(id, stage, face);
}
// Signs fill 700 from 150, 190, so the crop leaves 40 around them. For people it is a square
// around x 500, the middle of the board.
string Studio::head(int32_t id, int32_t stage, int32_t x, int32_t y, int32_t size) const {
    return isThing(id) ? shown(thing(id), x, y, size, size, 110, 150, 780, 780)
                       : shown(person(id, stage, 0), x, y, size, size, 318, 76, 364, 364);
}

// ---- signs
string Studio::lit(const string& glyphName, const string& colourDigits, int32_t x, int32_t y, int32_t size) const {
    return fade("l", "#fff", Colour(colourDigits).light()) +
           glyph(glyphName, x + 2, y + 4, size, "fill='#060818' fill-opacity='.5'") +
           glyph(glyphName, x, y, size, "fill='url(#l)'");
}
string Studio::tile(const string& glyphName, const string& colourDigits, int32_t size) const {
    return icon(size, size, 128,
                fade("a", Colour(colourDigits).text(), Night) + box(0, 0, 128, 128, 20, "fill='#0b1030'") +
                    box(4, 4, 120, 120, 17, "fill='url(#a)' stroke='#fff' stroke-opacity='.35' stroke-width='3'") +
                    lit(glyphName, colourDigits, 16, 15, 96));
}

// ---- pictures of one of them
string Studio::face(int32_t id, int32_t stage) const {
    // From a painting 510 x 872 the middle is taken: 176 are left out above and 176 below.
    if (auto painted = paintings.find(id); painted != paintings.end())
        return icon(118, 120, 128, shown(painted->second, 0, 0, 128, 130, 0, 176, 510, 520));
    // Each stage is paler: stage 3 goes .36 of the way to white.
    auto colour = colourOf(id).towards("ffffff", stage * .12);
    return icon(118, 120, 128,
                fade("a", colour.text(), Night) + box(0, 0, 128, 131, 0, "fill='url(#a)'") +
                    "<circle cx='64' cy='58' r='58' fill='#fff' fill-opacity='.18'/>" +
                    (isThing(id) ? shown(thing(id), 0, 0, 128, 130, 70, 160, 860, 874)
                                 : shown(person(id, stage, 0), 0, 0, 128, 130, 296, 112, 408, 414)));
}
string Studio::card(int32_t id, int32_t stage, int32_t height) const {
    if (auto painted = paintings.find(id); painted != paintings.end())
        return shown(painted->second, 0, 0, 510, height, 0, 0, 510, 872);
    static const Words scenery{"#26356b", "#3f5f9c", "#7a5b9c", "#b8843c"};
    auto colour = colourOf(id);
    auto sky = isThing(id) ? colour.text() : scenery[size_t(stage) % scenery.size()];
    // The stage is part of the fade's name, so cards of several stages can lie in one picture,
    // each with its own sky.
    auto back = fade("s" + std::to_string(stage), sky, colour.shade());
    back += box(0, 0, 510, height, 0, formatText("fill='url(#s{0})'", stage));
    for (int32_t i = 0; i < 26; ++i) { // stars of the same sky for everybody
        // Scattered by remainders instead of chance, so the picture is the same on each run. At
        // height 872, star 3 lies at 651 % 510 = 141 and 433 % 581 = 433.
        int32_t x = (i * 197 + 60) % 510, y = (i * 131 + 40) % (height * 2 / 3);
        back += formatText("<circle cx='{0}' cy='{1}' r='{2}' fill='#fff' fill-opacity='.5'/>", x, y, 1 + i % 3);
    }
    // T mirrors the first curve, so a hump on the left runs into a dip on the right. The farther
    // hills are drawn first and the nearer, darker ones over them.
    auto hills = [&](int32_t y, const string& fill) {
        return formatText("<path d='M0 {0} Q130 {1} 260 {0} T510 {0} V{2} H0Z' fill='{3}' fill-opacity='.6'/>", y,
                          y - 70, height, fill);
    };
    back += "<circle cx='255' cy='250' r='215' fill='#fff' fill-opacity='.14'/>" + hills(height - 170, colour.shade()) +
            hills(height - 90, colour.dark());
    return back + (isThing(id) ? shown(thing(id), 15, height / 2 - 250, 480, 480, 110, 150, 780, 780)
                               : shown(person(id, stage, 0), 0, 30, 510, 692, 130, 0, 740, 1004));
}
// A figure's face is at FaceX, FaceY; the four others below take its place.
string Studio::figureSheet(int32_t id, int32_t stage) const {
    // Places the figure as it stands on the sheet and then cuts a window of w x h from it at the
    // same scale. Board point X, Y lands at 511 + .72 (X - 500), 7 + .72 Y, so the lower end of
    // the board falls outside the 766 rows of the figure.
    auto at = [&](int32_t x, int32_t y, int32_t w, int32_t h, int32_t expression, int32_t fromX, int32_t fromY) {
        auto placed =
            "<g transform='translate(511 7) scale(.72) translate(-500 0)'>" + subject(id, stage, expression) + "</g>";
        return shown(placed, x, y, w, h, fromX, fromY, w, h);
    };
    auto sheet = at(0, 0, 1022, 766, 0, 0, 0);
    // Expressions 1 to 4 fill the bottom row, which ends at 769 + 255 = 1024. For a thing all four
    // are alike, since subject() ignores the face there.
    for (int32_t i = 0; i < 4; ++i) sheet += at(256 * i, 769, 256, 255, i + 1, FaceX, FaceY);
    return svg(1024, 1024, sheet);
}
// Three stages from firstStage on, in columns that begin at 1, 155 and 309. Both 148 / 500 and 375
// / 1267 are about .296, so the crop fills its column.
string Studio::narrowSheet(int32_t id, int32_t firstStage) const {
    string sheet;
    for (int32_t i = 0; i < 3; ++i)
        sheet += shown(subject(id, firstStage + i), 1 + 154 * i, 0, 148, 375, 250, 0, 500, 1267);
    return svg(512, 512, sheet);
}
}
