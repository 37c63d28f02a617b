#include "content/samples/builder/drawings.h"
#include "content/samples/builder/fighters.h"
#include "content/samples/builder/json_source.h"
#include "content/samples/builder/tables.h"
#include "game/common/format_text.h"
#include <algorithm>
#include <iterator>
#include <map>
#include <set>
#include <sstream>

namespace samples {
namespace {
namespace fs = std::filesystem;
using game::formatText;
using std::string;
using Words = std::vector<string>;

Words wordsOf(const string& line) {
    std::istringstream stream(line);
    return Words(std::istream_iterator<string>(stream), {});
}
std::vector<Words> readLines(const fs::path& file, size_t fewestWords) {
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

// ---- colours
struct Colour {
    int32_t r = 0, g = 0, b = 0;
    explicit Colour(const string& digits) {
        auto part = [&](size_t at) { return int32_t(std::stoul(digits.substr(at, 2), nullptr, 16)); };
        r = part(0);
        g = part(2);
        b = part(4);
    }
    string text() const {
        char out[8];
        std::snprintf(out, sizeof out, "#%02x%02x%02x", r, g, b);
        return out;
    }
    Colour towards(const char* other, double part) const {
        Colour to{string(other)}, mixed = *this;
        auto mix = [&](int32_t& from, int32_t into) { from = int32_t(std::lround(from + (into - from) * part)); };
        mix(mixed.r, to.r);
        mix(mixed.g, to.g);
        mix(mixed.b, to.b);
        return mixed;
    }
    string light() const { return towards("ffffff", .38).text(); }
    string shade() const { return towards("3a2c68", .24).text(); }
    string dark() const { return towards("241c44", .55).text(); }
    string outline() const { return towards("261c42", .68).text(); }
};

// ---- what everything is drawn of
constexpr const char* Night = "#0e1330"; // what everything fades into
string svg(int32_t width, int32_t height, const string& body) {
    return formatText("<svg xmlns='http://www.w3.org/2000/svg' width='{0}' height='{1}'>{2}</svg>\n", width, height,
                      body);
}
// An atlas's picture: drawn on a board, two pixels to a unit of the screen.
string icon(int32_t width, int32_t height, int32_t boardWidth, const string& body) {
    return formatText(
        "<svg xmlns='http://www.w3.org/2000/svg' width='{0}' height='{1}' viewBox='0 0 {2} {3}'>{4}</svg>\n", 2 * width,
        2 * height, boardWidth, boardWidth * height / width, body);
}
// The part x, y, w, h of a board, shown in a place.
string shown(const string& body, int32_t toX, int32_t toY, int32_t toW, int32_t toH, int32_t x, int32_t y, int32_t w,
             int32_t h) {
    return formatText("<svg x='{0}' y='{1}' width='{2}' height='{3}' viewBox='{4} {5} {6} {7}'>", toX, toY, toW, toH, x,
                      y, w, h) +
           body + "</svg>";
}
string box(int32_t x, int32_t y, int32_t w, int32_t h, int32_t round, const string& style) {
    return formatText("<rect x='{0}' y='{1}' width='{2}' height='{3}' rx='{4}' {5}/>", x, y, w, h, round, style);
}
string fade(const string& name, const string& above, const string& below) {
    return formatText("<linearGradient id='{0}' x2='0' y2='1'><stop stop-color='{1}'/><stop offset='1' "
                      "stop-color='{2}'/></linearGradient>",
                      name, above, below);
}
string escaped(const string& text) {
    string out;
    for (char c : text) out += c == '&' ? "&amp;" : c == '<' ? "&lt;" : string(1, c);
    return out;
}
string letters(const string& text, int32_t x, int32_t y, int32_t size, const string& style) {
    return formatText("<text x='{0}' y='{1}' font-size='{2}' font-family='Noto Serif CJK TC, Noto Sans CJK TC' "
                      "font-weight='bold' text-anchor='middle' {3}>{4}</text>",
                      x, y, size, style, escaped(text));
}

class Studio {
public:
    Studio(fs::path tables, const fs::path& sources, fs::path output)
        : tables_(std::move(tables)),
          output_(std::move(output)),
          tailor_(sources) {
        for (auto& line : readLines(sources / "glyphs.txt", 2)) {
            string path;
            for (size_t i = 1; i < line.size(); ++i) path += line[i] + " ";
            glyphs_[line[0]] = path;
        }
        for (auto& line : readLines(sources / "looks.txt", 3)) {
            bool isPerson = line[0] == "person";
            if (line[0] == "board") {
                boards_[line[1]] = std::stoi(line[2]);
                continue;
            }
            if (line[0] == "notice") {
                notices_[std::stoi(line[1])] = line[2];
                continue;
            }
            if (line[0] == "summon") {
                summons_[std::stoi(line[1])] = Words(line.begin() + 2, line.end());
                continue;
            }
            if (line.size() < (isPerson ? 9 : 5)) throw std::runtime_error("looks.txt: " + line[1] + " lacks a colour");
            (isPerson ? people_ : things_)[std::stoi(line[1])] = Words(line.begin() + 2, line.end());
        }
        phrases_["Servants"] = readLines(sources / "voices.txt", 2);
        phrases_["ChrVoice"] = readLines(sources / "talk.txt", 2);
        for (auto& line : readLines(sources / "icons.txt", 3))
            icons_[line[0]][std::stoi(line[1])] = {line[2], line.size() > 3 ? line[3] : "8c94a8"};
        readParts(sources / "figure.txt");
    }

    void drawAll() {
        std::map<int32_t, string> devices;
        for (auto& row : rows("mstTreasureDevice")) devices[row["id"]] = row.name;
        std::map<int32_t, string> names; // of each servant's first one
        for (auto& row : rows("mstSvtTreasureDevice")) names.emplace(row["svtId"], devices[row["treasureDeviceId"]]);
        for (auto& [id, name] : names) drawDeviceName(id, name);
        for (auto& row : rows("mstSvt")) {
            auto type = row["type"];
            bool isCard = type == Equipment || type == ForEquipment;
            isCard ? drawEquipment(row["id"], row.name)
                   : drawServant(row["id"], row.name, type == Fighter || type == Heroine);
            if (type == Fighter || type == Heroine || type == Enemy) drawFighter(row["id"], type == Enemy ? 1 : 4);
            if (type == Fighter || type == Heroine) hum(row["id"]);
        }
        for (auto& row : rows("mstSvtLimitAdd")) {
            if (row["battleCharaId"] != row["svtId"])
                drawCostume(row["svtId"], row["limitCount"], row["battleCharaId"]);
        }
        for (auto& row : rows("mstCommandCode")) drawCommandCode(row["id"], row.name);
        for (auto& row : rows("mstEquipImage")) drawMaster(row["id"]);
        for (auto& row : rows("mstEnemyMaster")) {
            auto name = formatText("figure{0:D5}", row["id"]);
            add("bundles/EnemyMasterFigure/" + name, figureSheet(990100, 0));
            add(formatText("bundles/EnemyMasterFace/enemyMstFace{0:D5}.bundle/enemyMstFace{0:D5}", row["id"]),
                svg(256, 256, head(990100, 0, 0, 0, 256)));
        }
        drawIcons();
        drawClasses();
        drawCardLevels();
        drawEvents();
        drawSummons();
        drawBoards();
        drawStandIns();
        forgetOthers();
    }

private:
    enum : int64_t { Fighter = 1, Heroine = 2, Enemy = 4, Equipment = 6, ForEquipment = 8 };
    struct Part { // a piece of the drawing; `names` say what it belongs to when the drawing is cut up
        Words conditions, names;
        string body;
    };
    struct Icon {
        string glyph, colour;
    };
    struct Row {
        std::map<string, int64_t> numbers;
        string name;
        int32_t operator[](const string& column) const {
            auto found = numbers.find(column);
            return found == numbers.end() ? 0 : int32_t(found->second);
        }
    };

    void readParts(const fs::path& file) {
        std::istringstream text(readFile(file));
        for (string line; std::getline(text, line);) {
            if (line.starts_with('['))
                parts_.push_back(
                    {wordsOf(line.substr(1, line.find(']') - 1)), wordsOf(line.substr(line.find(']') + 1)), ""});
            else if (!parts_.empty())
                parts_.back().body += line;
        }
    }
    std::vector<Row> rows(const string& table) const {
        std::set<fs::path> files;
        for (auto& entry : fs::directory_iterator(tables_)) {
            if (entry.path().filename().string().starts_with(table + ".")) files.insert(entry.path());
        }
        std::vector<Row> rows;
        for (auto& file : files) {
            for (auto& source : readJson(file).items) {
                Row row;
                for (size_t i = 0; i < source.items.size(); ++i) {
                    auto& value = source.items[i];
                    if (value.kind == Json::Whole) row.numbers[source.names[i].text] = value.whole;
                    auto& column = source.names[i].text;
                    if (column == "name" || column == "overwriteStr" || column == "overwriteText")
                        row.name = value.text;
                }
                rows.push_back(row);
            }
        }
        return rows;
    }

    // ---- files: one that stays the same keeps its time, so nothing is built from it again
    void add(const string& name, const string& picture) { addText(name + ".svg", picture); }
    void addText(const string& name, const string& text) {
        auto file = output_ / name;
        files_.insert(file);
        if (fs::exists(file) && readFile(file) == text) return;
        writeFile(file, text);
    }
    void addIcon(const string& name, const string& picture) { // see icon()
        add(name, picture);
        auto scale = (output_ / name).parent_path() / "borders.txt";
        if (!fs::exists(scale)) writeFile(scale, "unit 2\n");
    }
    void forgetOthers() const {
        auto kept = files_;
        for (auto& file : files_) kept.insert(file.parent_path());
        std::vector<fs::path> others;
        for (auto& entry : fs::recursive_directory_iterator(output_)) {
            auto kind = entry.path().extension();
            bool isDrawn = kind == ".svg" || kind == ".atlas" || kind == ".sound" ||
                           (kind == ".txt" && entry.path().stem() != "borders");
            if (isDrawn && !kept.contains(entry.path())) others.push_back(entry.path());
        }
        for (auto& path : others) {
            fs::remove_all(path); // an atlas goes with its folder
            std::error_code isGone;
            if (fs::is_empty(path.parent_path(), isGone)) fs::remove(path.parent_path());
        }
    }

    // ---- people and things, on a board of 1000 x 1300
    template<class T> static const T& byNumber(const std::map<int32_t, T>& all, int32_t id) {
        auto found = all.find(id);
        return found != all.end() ? found->second : std::next(all.begin(), id % int64_t(all.size()))->second;
    }
    bool isThing(int32_t id) const { // without a look of their own, cards are things
        return things_.contains(id) || (!people_.contains(id) && id > 8'000'000);
    }
    Colour colourOf(int32_t id) const {
        return Colour(isThing(id) ? byNumber(things_, id)[2] : byNumber(people_, id)[2]);
    }
    string glyph(const string& name, int32_t x, int32_t y, int32_t size, const string& style) const {
        auto known = glyphs_.find(name);
        if (known == glyphs_.end()) throw std::runtime_error("glyphs.txt has no " + name);
        return formatText(
            "<svg x='{0}' y='{1}' width='{2}' height='{2}' viewBox='-16 -16 544 544' overflow='visible'><path d='{3}' "
            "{4}/></svg>",
            x, y, size, known->second, style);
    }
    static bool has(const std::set<string>& look, const string& condition) {
        if (condition[0] == '!') return !look.contains(condition.substr(1));
        std::istringstream choices(condition);
        for (string one; std::getline(choices, one, '|');) {
            if (look.contains(one)) return true;
        }
        return false;
    }
    string person(int32_t id, int32_t stage, int32_t face, const string& onlyPart = {}) const {
        static const Words kinds{"hair", "skin", "cloth", "trim", "eye", "metal", "under"};
        auto& words = byNumber(people_, id);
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
        for (size_t i = 0; i < kinds.size(); ++i) {
            Colour colour(words[i]);
            for (auto& [mark, value] : {std::pair("--}", colour.outline()),
                                        {"-}", colour.shade()},
                                        {"+}", colour.light()},
                                        {"}", colour.text()}}) {
                auto place = "{" + kinds[i] + mark;
                for (size_t at = 0; (at = all.find(place, at)) != all.npos;) all.replace(at, place.size(), value);
            }
        }
        return "<g stroke-width='5' stroke-linejoin='round' stroke-linecap='round'>" + all + "</g>";
    }
    string thing(int32_t id) const {
        auto& words = byNumber(things_, id);
        Colour colour(words[1]);
        auto outline = "stroke='" + colour.outline() + "' stroke-width='26' stroke-linejoin='round' fill='";
        return glyph(words[0], 150, 190, 700, outline + colour.outline() + "'") +
               glyph(words[0], 150, 190, 700, "fill='" + colour.text() + "'");
    }
    string beast(int32_t id) const { // the same, lit from above
        auto& words = byNumber(things_, id);
        Colour colour(words[1]);
        auto outline = "stroke='" + colour.outline() + "' stroke-width='24' stroke-linejoin='round' fill='";
        return fade("b", colour.light(), colour.dark()) +
               glyph(words[0], 150, 190, 700, outline + colour.dark() + "'") +
               glyph(words[0], 150, 190, 700, "fill='url(#b)'") +
               glyph(words[0], 156, 200, 688, "fill='" + colour.text() + "' fill-opacity='.6'");
    }
    string subject(int32_t id, int32_t stage = 0, int32_t face = 0) const {
        return isThing(id) ? thing(id) : person(id, stage, face);
    }
    string head(int32_t id, int32_t stage, int32_t x, int32_t y, int32_t size) const {
        return isThing(id) ? shown(thing(id), x, y, size, size, 110, 150, 780, 780)
                           : shown(person(id, stage, 0), x, y, size, size, 318, 76, 364, 364);
    }

    // ---- pictures of one servant
    string face(int32_t id, int32_t stage) const { // lists lay stars and words upon its lower part
        auto colour = colourOf(id).towards("ffffff", stage * .12);
        return icon(118, 120, 128,
                    fade("a", colour.text(), Night) + box(0, 0, 128, 131, 0, "fill='url(#a)'") +
                        "<circle cx='64' cy='58' r='58' fill='#fff' fill-opacity='.18'/>" +
                        (isThing(id) ? shown(thing(id), 0, 0, 128, 130, 70, 160, 860, 874)
                                     : shown(person(id, stage, 0), 0, 0, 128, 130, 296, 112, 408, 414)));
    }
    string card(int32_t id, int32_t stage, int32_t height) const {
        static const Words scenery{"#26356b", "#3f5f9c", "#7a5b9c", "#b8843c"};
        auto colour = colourOf(id);
        auto sky = isThing(id) ? colour.text() : scenery[size_t(stage) % scenery.size()];
        auto back = fade("s" + std::to_string(stage), sky, colour.shade());
        back += box(0, 0, 510, height, 0, formatText("fill='url(#s{0})'", stage));
        for (int32_t i = 0; i < 26; ++i) { // stars of the same sky for everybody
            int32_t x = (i * 197 + 60) % 510, y = (i * 131 + 40) % (height * 2 / 3);
            back += formatText("<circle cx='{0}' cy='{1}' r='{2}' fill='#fff' fill-opacity='.5'/>", x, y, 1 + i % 3);
        }
        auto hills = [&](int32_t y, const string& fill) {
            return formatText("<path d='M0 {0} Q130 {1} 260 {0} T510 {0} V{2} H0Z' fill='{3}' fill-opacity='.6'/>", y,
                              y - 70, height, fill);
        };
        back += "<circle cx='255' cy='250' r='215' fill='#fff' fill-opacity='.14'/>" +
                hills(height - 170, colour.shade()) + hills(height - 90, colour.dark());
        return back + (isThing(id) ? shown(thing(id), 15, height / 2 - 250, 480, 480, 110, 150, 780, 780)
                                   : shown(person(id, stage, 0), 0, 30, 510, 692, 130, 0, 740, 1004));
    }
    // A figure's face is at FaceX, FaceY; the four others below take its place.
    string figureSheet(int32_t id, int32_t stage) const {
        auto at = [&](int32_t x, int32_t y, int32_t w, int32_t h, int32_t expression, int32_t fromX, int32_t fromY) {
            auto placed = "<g transform='translate(511 7) scale(.72) translate(-500 0)'>" +
                          subject(id, stage, expression) + "</g>";
            return shown(placed, x, y, w, h, fromX, fromY, w, h);
        };
        auto sheet = at(0, 0, 1022, 766, 0, 0, 0);
        for (int32_t i = 0; i < 4; ++i) sheet += at(256 * i, 769, 256, 255, i + 1, FaceX, FaceY);
        return svg(1024, 1024, sheet);
    }
    string narrowSheet(int32_t id, int32_t firstStage) const {
        string sheet;
        for (int32_t i = 0; i < 3; ++i)
            sheet += shown(subject(id, firstStage + i), 1 + 154 * i, 0, 148, 375, 250, 0, 500, 1267);
        return svg(512, 512, sheet);
    }
    string nameStrip(const string& name) const {
        return letters(name, 512, 984, 84, "fill='#3c2410'"); // on a plate of gold
    }

    void drawServant(int32_t id, const string& name, bool hasStages) {
        auto number = std::to_string(id);
        for (int32_t stage = 0; stage < (hasStages ? 4 : 1); ++stage) {
            auto picture = number + std::to_string(stage);
            if (stage == 0) addIcon("resources/AtlasManager/Faces/FaceAtlas.atlas/f_" + picture, face(id, stage));
            auto part = stage ? std::to_string(stage) : ""; // an atlas for each stage, or they become too large
            for (auto atlas : {"Faces/DownloadFace.bundle/DownloadFaceAtlas",
                               "FaceBattle/DownloadFaceBattle.bundle/DownloadFaceBattleAtlas"})
                addIcon(formatText("bundles/{0}{1}.atlas/f_{2}", atlas, part, picture), face(id, stage));
            add("bundles/CharaFigure/" + picture, figureSheet(id, stage));
            auto back = "<circle cx='128' cy='138' r='112' fill='" + colourOf(id).light() + "' fill-opacity='.35'/>";
            auto bust = isThing(id)
                            ? head(id, stage, 20, 20, 216)
                            : shown(person(id, stage, 0), 14, 22, 228, 234, 277, 63, 445, 457); // inside its rim
            add(formatText("bundles/Servants/Commands/{0}.bundle/card_servant_{1}", number, stage + 1),
                svg(256, 256, back + bust));
            add(formatText("bundles/Servants/Status/{0}.bundle/status_servant_{1}", number, stage + 1),
                svg(256, 256, head(id, stage, 0, 0, 256)));
        }
        auto two = [&](int32_t stage) {
            return shown(card(id, stage, 722), 0, 0, 510, 722, 0, 0, 510, 722) +
                   shown(card(id, stage + 1, 722), 512, 0, 510, 722, 0, 0, 510, 722);
        };
        add(formatText("bundles/CharaGraph/{0}.bundle/{0}a", number), svg(1024, 1024, two(0) + nameStrip(name)));
        add(formatText("bundles/CharaGraph/{0}.bundle/{0}b", number), svg(1024, 1024, two(2) + nameStrip("？？？")));
        add(formatText("bundles/NarrowFigure/{0}.bundle/{0}", number), narrowSheet(id, 0));
        add(formatText("bundles/NarrowFigure/{0}.bundle/{0}_2", number), narrowSheet(id, 3));
    }
    string bonesOf(int32_t id) const {
        static const std::set<string> far{"bow", "staff", "lantern", "scales"};
        auto reachesFar = [&] {
            return std::ranges::any_of(byNumber(people_, id), [](auto& w) { return far.contains(w); });
        };
        return isThing(id) ? "Battle/Beast" : reachesFar() ? "Battle/Shooter" : "Battle/Figure";
    }
    samples::Fighter drawFighter(int32_t id, int32_t stages, int32_t costume = 0) {
        auto draw = [&](const string& part, int32_t stage) {
            if (isThing(id)) return part == "beast" ? beast(id) : string();
            return person(id, stage, 0, part);
        };
        bool hasSize = isThing(id) && byNumber(things_, id).size() > 3;
        auto fighter = tailor_.cut(stages, bonesOf(id), draw, hasSize ? byNumber(things_, id)[3] : "");
        auto folder = formatText("bundles/Servants/{0}.bundle/", id);
        add(folder + "parts", svg(fighter.width, fighter.height, fighter.sheet));
        addText(folder + "cut.txt", fighter.cut);
        auto body = "  body_level_{1} 0,0 CutOutFigure picture=parts cut=cut show=body\n";
        addText(folder + "chr.template.txt",
                costume ? formatText(string("chr like={0}\n") + body, bonesOf(id), costume) : fighter.model);
        addText(folder + "fbxevent.txt", costume ? tailor_.marksOf(costume) : fighter.marks);
        return fighter;
    }
    // Somebody in other clothes, with pictures of his own. His sheet is cut like his usual one, so what looks like him
    // (effects of his device and of battles with his number) may wear either.
    void drawCostume(int32_t wearer, int32_t costume, int32_t id) {
        string name;
        for (auto& row : rows("mstSvt")) {
            if (row["id"] == wearer) name = row.name;
        }
        drawServant(id, name, false);
        auto fighter = drawFighter(id, 4, costume);
        for (auto path : {"bundles/Servants/Commands/{0}.bundle/card_servant_{1}",
                          "bundles/Servants/Status/{0}.bundle/status_servant_{1}"}) {
            add(formatText(path, wearer, costume), readFile(output_ / (formatText(path, id, 1) + ".svg")));
        }
        for (auto path : {"bundles/Ultimar/{0}.bundle/", "bundles/Battle/Effect/{0}.bundle/"}) {
            auto likeness = formatText(path, wearer);
            add(likeness + "blank", svg(fighter.width, fighter.height, ""));
            addText(likeness + "cut.txt", fighter.cut);
        }
    }
    // Nobody speaks: they hum, each with a voice of his own.
    void hum(int32_t id) {
        static const Words voices{"flute bright 0.5", "strings bright 0.4", "flute bright 0.9", "strings bright 0.8"},
            notes{"C", "C#", "D", "D#", "E", "F", "F#", "G", "G#", "A", "A#", "B"};
        auto& voice = voices[size_t(id / 100) % voices.size()];
        int32_t own = 52 + id / 100 * 5 % 14; // half steps from the lowest C
        for (auto& [sheet, phrases] : phrases_) {
            for (auto& phrase : phrases) {
                string tune;
                for (size_t i = 1; i < phrase.size(); ++i) {
                    auto star = phrase[i].find('*');
                    int32_t note = own + std::stoi(phrase[i]);
                    tune += " " + notes[size_t(note % 12)] + std::to_string(note / 12) +
                            (star == string::npos ? "" : phrase[i].substr(star));
                }
                addText(formatText("bundles/Audio/{0}_{1}.cpk.bytes/{0}_{1}.acb/0_{2}.sound", sheet, id, phrase[0]),
                        voice + " step 0.08 ring 0.12:" + tune + "\nroom 0.25\nloudness 0.45\n");
            }
        }
    }
    void drawDeviceName(int32_t id, const string& name) { // two to a picture, the first one above
        auto size = std::min<int32_t>(92, 1400 / std::max<int32_t>(1, int32_t(name.size()))); // three bytes each
        auto plate = letters(name, 256, 64 + size * 3 / 8, size,
                             "fill='#ffe9a8' stroke='#3a1a06' stroke-width='10' paint-order='stroke'");
        add(formatText("bundles/Servants/Commands/{0}.bundle/card_servant_np", id),
            svg(512, 256, plate + "<g transform='translate(0 128)'>" + plate + "</g>"));
    }
    void drawEquipment(int32_t id, const string& name) {
        auto number = std::to_string(id);
        for (auto atlas : {"Faces/DownloadFace.bundle/DownloadFaceAtlas",
                           "EquipFaces/DownloadEquipFace.bundle/DownloadEquipFaceAtlas"})
            addIcon(formatText("bundles/{0}.atlas/f_{1}0", atlas, number), face(id, 0));
        for (auto atlas : {"Faces/FaceAtlas", "EquipFaces/EquipFaceAtlas"})
            addIcon(formatText("resources/AtlasManager/{0}.atlas/f_{1}0", atlas, number), face(id, 0));
        add(formatText("bundles/CharaGraph/{0}.bundle/{0}a", number),
            svg(1024, 1024, card(id, 0, 872) + nameStrip(name)));
    }
    void drawCommandCode(int32_t id, const string& name) {
        auto number = std::to_string(id);
        auto folder = string("bundles/CommandCodes/DownloadCommandCode.bundle/");
        auto sign = icon(100, 100, 128, stone(colourOf(id)) + shown(thing(id), 20, 20, 88, 88, 110, 150, 780, 780));
        addIcon(folder + "DownloadCommandCodeAtlas.atlas/c_" + number, sign);
        addIcon(folder + "DownloadCommandCodeMiniAtlas.atlas/c_" + number, sign);
        add(formatText("bundles/CommandCodes/Texture/{0}.bundle/c_{0:D7}", id), sign);
        add(formatText("bundles/CommandGraph/{0}.bundle/{0}a", number),
            svg(1024, 1024, card(id, 0, 872) + nameStrip(name)));
    }
    static string stone(const Colour& colour) {
        return fade("a", colour.light(), colour.shade()) +
               "<path d='M64 3L117 34V94L64 125L11 94V34Z' fill='url(#a)' stroke='" + colour.outline() +
               "' stroke-width='5' stroke-linejoin='round'/>";
    }
    void drawMaster(int32_t id) {
        auto name = formatText("equip{0:D5}", id);
        add("bundles/MasterFace/" + name, svg(256, 256, head(id, 0, 0, 0, 256)));
        add("bundles/MasterFigure/" + name, figureSheet(id, 0));
        add("bundles/MasterFullFigure/" + name,
            svg(1024, 1024, shown(person(id, 0, 0), 0, 0, 1022, 1022, -150, 0, 1300, 1300)));
        add("bundles/MasterFace/statusMask", svg(256, 256, "<circle cx='128' cy='128' r='126' fill='#fff'/>"));
    }

    // ---- icons
    // A sign lit from above, with its shadow.
    string lit(const string& glyphName, const string& colourDigits, int32_t x, int32_t y, int32_t size) const {
        return fade("l", "#fff", Colour(colourDigits).light()) +
               glyph(glyphName, x + 2, y + 4, size, "fill='#060818' fill-opacity='.5'") +
               glyph(glyphName, x, y, size, "fill='url(#l)'");
    }
    string tile(const string& glyphName, const string& colourDigits, int32_t size) const {
        return icon(size, size, 128,
                    fade("a", Colour(colourDigits).text(), Night) + box(0, 0, 128, 128, 20, "fill='#0b1030'") +
                        box(4, 4, 120, 120, 17, "fill='url(#a)' stroke='#fff' stroke-opacity='.35' stroke-width='3'") +
                        lit(glyphName, colourDigits, 16, 15, 96));
    }
    void drawIcons() {
        auto add = [&](const string& atlas, const string& name, const string& kind, int32_t id, int32_t size) {
            auto& icon = byNumber(icons_.at(kind), id);
            addIcon("bundles/" + atlas + ".atlas/" + name,
                    kind == "item" ? samples::icon(size, size, 128, lit(icon.glyph, icon.colour, 10, 8, 108))
                                   : tile(icon.glyph, icon.colour, size));
        };
        std::set<int64_t> images{8008, 8009, 8014, // servants, equipment and codes, where they are counted
                                 99, 8007};        // what is still hidden
        for (auto table : {"mstItem", "mstShop"}) {
            for (auto& row : rows(table)) images.insert(row["imageId"]);
        }
        for (auto image : images)
            if (image)
                add("Items/DownloadItem.bundle/DownloadItemAtlas", std::to_string(image), "item", int32_t(image), 100);
        for (auto& row : rows("mstEquip")) {
            for (auto column : {"maleImageId", "femaleImageId", "imageId"}) {
                addIcon(formatText("bundles/Items/DownloadItem.bundle/DownloadItemAtlas.atlas/masterequip{0:D5}",
                                   row[column]),
                        face(row[column], 0));
            }
        }
        for (auto& row : rows("mstEventEquipSkillRelease"))
            addIcon(formatText("bundles/Items/DownloadItem.bundle/DownloadItemAtlas.atlas/masterequip{0:D5}",
                               row["overwriteEquipIconId"]),
                    tile("hood", "a8324a", 100));
        for (auto& row : rows("mstViewEnemy")) {
            if (row["iconId"] > 0)
                addIcon(formatText("bundles/Enemys/DownloadEnemy.bundle/DownloadEnemyAtlas.atlas/{0}", row["iconId"]),
                        face(row["svtId"], 0));
        }
        for (auto& row : rows("mstSkill")) {
            auto id = row["iconId"];
            if (id < 1) continue;
            add("SkillIcons/DownloadSkillIcon.bundle/DownloadSkillIconAtlas", formatText("skill_{0:D5}", id), "skill",
                id, 48);
        }
        for (auto& row : rows("mstBuff")) {
            auto id = row["iconId"];
            if (id < 1) continue;
            add("BuffIcons/DownloadBuffIcon.bundle/DownloadBuffIconAtlas", formatText("bufficon_{0:000}", id), "buff",
                id, 28);
        }
    }

    string coin(const string& glyphName, int32_t frame) const {
        static const char* const metals[][2] = {
            {"#8ea6dd", "#2f427b"}, {"#f3c7a2", "#6b3d22"}, {"#f4f8ff", "#5a6b92"}, {"#fff1c2", "#8a6127"}};
        auto& metal = metals[frame];
        return fade("m" + std::to_string(frame), metal[0], metal[1]) +
               "<circle cx='48' cy='48' r='47' fill='#0b1030'/>" +
               formatText("<circle cx='48' cy='48' r='44' fill='url(#m{0})'/>", frame) +
               "<circle cx='48' cy='48' r='35' fill='#1b2653'/>" + lit(glyphName, "a8b8e0", 20, 19, 56);
    }
    // Who beats whom: rings of three, and those who stand outside of them.
    string classChart() const {
        std::map<int32_t, string> glyphs, names;
        for (auto& row : rows("mstClass")) {
            if (row["id"] > 100) continue;
            glyphs[row["id"]] = byNumber(icons_.at("class"), row["iconImageId"]).glyph;
            names[row["id"]] = row.name;
        }
        std::map<int32_t, std::vector<int32_t>> beats;
        for (auto& row : rows("mstClassRelation")) {
            if (row["attackRate"] > 1000) beats[row["atkClass"]].push_back(row["defClass"]);
        }
        string chart;
        auto put = [&](int32_t sort, int32_t x, int32_t y) { // by its middle
            chart += shown(coin(glyphs[sort], 3), x - 32, y - 32, 64, 64, 0, 0, 96, 96) +
                     letters(names[sort], x, y + 50, 17,
                             "fill='#fff' stroke='#0b1030' stroke-width='4' "
                             "paint-order='stroke'");
        };
        std::set<int32_t> placed;
        int32_t ring = 0, alone = 0;
        for (auto& [first, glyph] : glyphs) {
            if (placed.contains(first) || beats[first].size() > 3) continue;
            for (int32_t second : beats[first]) {
                for (int32_t third : beats[second]) {
                    bool isRing = std::ranges::count(beats[third], first) && beats[second].size() < 4 &&
                                  beats[third].size() < 4 && !placed.contains(first);
                    if (!isRing) continue;
                    int32_t x = 110 + 200 * ring++;
                    put(first, x, 50), put(second, x + 58, 160), put(third, x - 58, 160);
                    for (auto way : {"M{0} 72 l16 30", "M{1} 160 h-44", "M{2} 102 l16 -30"})
                        chart += "<path d='" + formatText(way, x + 32, x + 22, x - 48) +
                                 "' stroke='#f4d79a' stroke-width='5' stroke-linecap='round' fill='none' "
                                 "marker-end='url(#tip)'/>";
                    placed.insert({first, second, third});
                }
            }
        }
        for (auto& [sort, glyph] : glyphs) {
            if (placed.contains(sort)) continue;
            auto y = 270 + 90 * alone++;
            put(sort, 80, y);
            chart += "<text x='130' y='" + std::to_string(y + 8) +
                     "' font-family='Noto Sans CJK TC' font-size='20' fill='#fff'>" +
                     (beats[sort].empty() ? "與其他職階沒有相剋" : "對大多數職階有利，也容易受到傷害") + "</text>";
        }
        return "<defs><marker id='tip' markerWidth='4' markerHeight='4' refX='1.5' refY='2' orient='auto'>"
               "<path d='M0 0 L4 2 L0 4Z' fill='#f4d79a'/></marker></defs>" +
               chart;
    }
    void drawClasses() {
        auto atlas = string("bundles/ClassIcons/DownloadClassIcons.bundle/DownloadClassIconsAtlas.atlas/");
        auto cards = string("bundles/CharaGraphOption/CharaGraphOption.bundle/CharaGraphOption.atlas/");
        for (auto& row : rows("mstClass")) {
            auto id = row["iconImageId"];
            auto& sort = byNumber(icons_.at("class"), id);
            for (int32_t frame = 0; frame < 4; ++frame) {
                auto sign = coin(sort.glyph, frame);
                addIcon(formatText("{0}class{1}_{2}", atlas, frame, id), icon(34, 34, 96, sign));
                add(formatText("{0}class{1}_{2}", cards, frame, id), svg(96, 96, sign));
                addIcon(formatText("{0}class{1}_txt_{2}", atlas, frame, id),
                        icon(80, 20, 160,
                             letters(row.name, 80, 30, 28,
                                     "fill='#fff' stroke='#1b2148' stroke-width='5' "
                                     "paint-order='stroke'")));
            }
        }
        addIcon(atlas + "img_classchart", icon(620, 420, 620, classChart()));
        for (int32_t rarity = 0; rarity <= 5; ++rarity) {
            for (int32_t exceed = 0; exceed < 3; ++exceed) {
                string stars;
                for (int32_t i = 0; i < rarity; ++i) {
                    stars += shown("<path d='M10 1.5l2.6 5.6 6 .7-4.5 4.1 1.2 6-5.3-3-5.3 3 1.2-6L1.4 7.8l6-.7z' "
                                   "fill='" +
                                       string(exceed ? "#ff9c6a" : "#f6c95a") + "' stroke='#5a3310'/>",
                                   i * 30, 0, 34, 34, 0, 0, 20, 20);
                }
                add(formatText("{0}rarity{1}_{2}", cards, rarity, exceed),
                    svg(std::max(1, rarity) * 30 + 4, 34, stars));
            }
        }
        drawCardFrames(cards);
        drawDesignCards();
    }
    void drawCardFrames(const string& atlas) {
        static const Words metals{"5a5a68", "b97a50", "a9b8d6", "e0b565"};
        for (size_t frame = 0; frame < metals.size(); ++frame) {
            Colour metal(metals[frame]);
            auto bar = [&](int32_t w, int32_t h) {
                return svg(w, h,
                           fade("a", metal.light(), metal.shade()) +
                               box(0, 0, w, h, 4, "fill='url(#a)' stroke='" + metal.outline() + "' stroke-width='3'"));
            };
            auto name = atlas + "{0}frame" + std::to_string(frame) + "{1}";
            for (auto kind : {"", "e", "c"}) {
                add(formatText(name, kind, "T"), bar(512, 22));
                add(formatText(name, kind, "B"), bar(512, 96));
            }
            add(formatText(name, "", "L"), bar(16, 600));
            add(formatText(name, "", "R"), bar(16, 600));
        }
        for (auto word : {"atk", "hp"}) {
            string label = word == string("atk") ? "ATK" : "HP";
            add(atlas + "eframeB_" + word, svg(64, 28, letters(label, 32, 22, 22, "fill='#ffe2a0'")));
        }
    }
    // The backs of cards: two to a sheet, by the metal of the rarity.
    void drawDesignCards() {
        static const std::map<string, string> metals{
            {"n", "5a5a68"}, {"b", "b97a50"}, {"s", "a9b8d6"}, {"g", "e0b565"}};
        auto back = [&](const Colour& metal, const string& sign) {
            return fade("d", metal.shade(), metal.dark()) +
                   box(4, 4, 504, 867, 26, "fill='url(#d)' stroke='" + metal.light() + "' stroke-width='8'") +
                   box(30, 30, 452, 815, 16, "fill='none' stroke='" + metal.light() + "' stroke-width='3'") +
                   "<circle cx='256' cy='437' r='190' fill='" + metal.dark() + "' stroke='" + metal.light() +
                   "' stroke-width='6'/>" + glyph(sign, 116, 297, 280, "fill='" + metal.light() + "'");
        };
        for (auto& [key, colour] : metals) {
            Colour metal(colour);
            for (int32_t id = 1; id <= 11; id += 2) {
                auto half = [&](int32_t of) { return back(metal, byNumber(icons_.at("class"), of).glyph); };
                add(formatText("bundles/ClassCard/class_{0}_{1}", key, id),
                    svg(1024, 1024,
                        shown(half(id), 0, 0, 512, 875, 0, 0, 512, 875) +
                            shown(half(id + 1), 512, 0, 512, 875, 0, 0, 512, 875)));
            }
            add(formatText("bundles/ClassCard/class_{0}_101", key), // of cards that lie face down
                svg(1024, 1024,
                    shown(back(metal, "night-sky"), 0, 0, 512, 875, 0, 0, 512, 875) +
                        shown(back(metal, "star-formation"), 512, 0, 512, 875, 0, 0, 512, 875)));
            if (key == "n") continue;
            for (auto& [id, sign] : {std::pair(1, "rune-stone"), {101, "star-formation"}})
                add(formatText("bundles/CommandCord/cord_{0}_{1}", key, id), svg(1024, 1024, back(metal, sign)));
        }
    }
    void drawCardLevels() {
        for (auto& row : rows("mstCommandCardRankParam")) {
            auto rank = row["rank"];
            for (auto& [size, width] : {std::pair("s", 16), {"m", 24}, {"l", 36}, {"bright", 36}, {"thick", 36}}) {
                bool isBright = size == string("bright");
                Colour colour(isBright ? "ffe08a" : "d88a3c");
                addIcon(
                    formatText("bundles/CardLevel/DownloadCardLevel.bundle/DownloadCardLevelAtlas.atlas/"
                               "icon_commandcard_level_{0}_{1}",
                               rank, size),
                    icon(width, width, 128, stone(colour) + letters(std::to_string(rank), 64, 88, 68, "fill='#fff'")));
            }
        }
    }
    void drawEvents() {
        auto banner = [&](const string& name, int32_t id, int32_t width, int32_t height) {
            Colour colour(std::next(people_.begin(), id % int64_t(people_.size()))->second[2]);
            auto size = std::min(height / 2, width / int32_t(std::max<size_t>(4, name.size() / 3 + 2)));
            return svg(width, height,
                       fade("a", colour.shade(), "#1b2350") +
                           box(2, 2, width - 4, height - 4, 12, "fill='url(#a)' stroke='#f0cd86' stroke-width='4'") +
                           glyph("night-sky", width - height, 0, height, "fill='#fff' fill-opacity='.2'") +
                           letters(name, (width - height / 3) / 2, height / 2 + size / 3, size,
                                   "fill='#fff' stroke='#141a3c' stroke-width='5' paint-order='stroke'"));
        };
        string shop = "bundles/ShopBanners/DownloadShopBanner.bundle/DownloadShopBannerAtlas.atlas/shop_event_menu_";
        string atlas = "bundles/Banner/DownloadBanner.bundle/DownloadBannerAtlas.atlas/banner_";
        for (auto& row : rows("mstEvent")) {
            auto id = row["id"];
            for (auto column : {"bannerId", "noticeBannerId", "iconId"}) {
                if (row[column] < 1) continue;
                auto kind = column == string("bannerId") ? "" : column == string("iconId") ? "icon_" : "notice_";
                add(atlas + kind + std::to_string(row[column]), banner(row.name, id, 480, 144));
            }
            add(shop + std::to_string(id), banner(row.name, id, 420, 96));
            add(shop + std::to_string(id) + "r", banner(row.name, id, 420, 96));
        }
        for (auto& row : rows("mstEventDetail")) { // the way into its rewards, in the header
            auto id = row["rewardButtonImageId"];
            if (id < 1) continue;
            for (auto& event : rows("mstEvent")) {
                if (event["id"] != row["eventId"]) continue;
                string header = "bundles/Banner/DownloadBanner.bundle/DownloadBannerAtlas.atlas/";
                auto eventId = std::to_string(row["eventId"]);
                add(header + "btn_event_" + std::to_string(id), banner(event.name, id, 216, 88));
                add(header + "event_logo_" + eventId,
                    svg(400, 112,
                        glyph("night-sky", 0, 4, 104, "fill='#ffe2a0'") +
                            letters(event.name, 248, 84, std::min<int32_t>(76, 800 / int32_t(event.name.size())),
                                    "fill='#fff6df' stroke='#5c2c08' stroke-width='8' paint-order='stroke'")));
                add(header + "img_titlebg_" + eventId,
                    svg(560, 144,
                        "<linearGradient id='a'><stop stop-color='#b8783c'/><stop offset='1' stop-color='#b8783c' "
                        "stop-opacity='0'/></linearGradient>" +
                            box(0, 0, 560, 144, 0, "fill='url(#a)'")));
            }
        }
        // The lettering of its own screen, by the kind of tab.
        string rewards = "bundles/EventReward/EventRewardAtlas.bundle/EventRewardAtlas.atlas/";
        auto lettering = [&](const string& name, const string& words, int32_t size, const char* style) {
            auto width = int32_t(words.size() / 3 + 1) * size;
            addIcon(rewards + name,
                    icon(width / 2, size * 3 / 4, width, letters(words, width / 2, size * 11 / 10, size, style)));
        };
        for (auto& row : rows("mstEventRewardScene")) {
            static const std::map<int64_t, std::array<const char*, 2>> words{
                {1, {"交換所", "收集道具交換好禮"}}, {2, {"抽獎箱", "大獎每箱一個"}},
                {3, {"點數獎勵", "累積點數的獎勵"}}, {4, {"任務", "完成祭典的任務"}},
                {6, {"排行", "為隊伍加油"}},         {7, {"高塔", "每一層都有獎勵"}},
                {8, {"休息處", "讓夥伴恢復精神"}},   {9, {"棋子", "收集全部的棋子"}}};
            auto found = words.find(row["type"]);
            if (found == words.end()) continue;
            auto& [tab, type] = found->second;
            auto own = formatText("{0}_{1}", row["eventId"], row["tabImageId"]);
            lettering("btn_txt_on_" + own, tab, 44,
                      "fill='#ffe9a8' stroke='#5c2c08' stroke-width='6' paint-order='stroke'");
            lettering("btn_txt_off_" + own, tab, 40, "fill='#cfd8f6'");
            lettering(formatText("btn_disable_txt_{0}", row["tabImageId"]), tab, 40, "fill='#6c7494'");
            lettering(formatText("event_type_txt_{0}_{1}", row["eventId"], row["imageId"]), type, 44,
                      "fill='#ffe9a8' stroke='#1b2148' stroke-width='6' paint-order='stroke'");
            lettering(formatText("btn_txt_event_{0}_1", row["eventId"]), "收下禮物", 44,
                      "fill='#fff6df' stroke='#5c2c08' stroke-width='6' paint-order='stroke'");
        }
        for (auto& team : rows("mstEventPointGroup")) {
            static const std::array<std::pair<const char*, const char*>, 3> emblems{
                {{"lantern-flame", "c8783c"}, {"star-swirl", "7a5ab4"}, {"night-sky", "3c8c8c"}}};
            auto& [shape, colour] = emblems[size_t(team["iconId"] - 1) % emblems.size()];
            addIcon(rewards + formatText("event_ranking_group_{0}_{1}", team["eventId"], team["iconId"]),
                    tile(shape, colour, 64));
        }
        for (auto& [rarity, colour] : {std::pair(1, "b87c4c"), {2, "a8b4cc"}, {3, "e8b84c"}})
            addIcon(rewards + formatText("event_rewardframe_{0}", rarity),
                    icon(64, 64, 64,
                         box(2, 2, 60, 60, 10, formatText("fill='none' stroke='#{0}' stroke-width='4'", colour))));
        addIcon(rewards + "icon_event_1", tile("lantern-flame", "c8503c", 34)); // what only the festival has
        string pieces = "bundles/EventUI/Prefabs/80285.bundle/DownloadEventUIAtlas8028500.atlas/";
        addIcon(pieces + "token_enpty",
                icon(48, 48, 48, box(4, 4, 40, 40, 20, "fill='#0b1030' stroke='#4a5488' stroke-width='2'")));
        for (auto& row : rows("mstEventBoardGameToken")) {
            static constexpr std::array shapes{"star-medal", "lotus-flower",  "horse-head",
                                               "wyvern",     "chalice-drops", "polar-star"};
            auto shape = size_t(row["imageId"]) % shapes.size();
            addIcon(pieces + std::to_string(row["imageId"]),
                    tile(shapes[shape], row["tokenId"] % 2 ? "8c98b8" : "c89030", 48));
        }
        string event = "bundles/Event/DownloadEvent.bundle/DownloadEventAtlas.atlas/";
        addIcon(event + "icon_sleep", tile("night-sleep", "7c8cb8", 28));
        for (auto& [type, colour] : {std::pair(1, "3c78d8"), {2, "d8483c"}, {3, "48a858"}})
            addIcon(event + "icon_commandchange_" + std::to_string(type), tile("cycle", colour, 28));
    }

    // The banners of summons, with those who may come: the first one stands in front.
    void drawSummons() {
        for (auto& [id, look] : summons_) {
            Colour edge(look[0]), middle(look[1]), light(look[2]);
            string picture =
                formatText("<linearGradient id='sky' x2='1' y2='1'><stop stop-color='{0}'/><stop offset='.65' "
                           "stop-color='{1}'/><stop offset='1' stop-color='{0}'/></linearGradient>",
                           edge.text(), middle.text()) +
                formatText("<radialGradient id='glow'><stop stop-color='{0}' stop-opacity='.8'/><stop offset='1' "
                           "stop-color='{0}' stop-opacity='0'/></radialGradient>",
                           light.text()) +
                box(2, 2, 916, 286, 18, "fill='url(#sky)'") + "<circle cx='640' cy='145' r='230' fill='url(#glow)'/>";
            for (int32_t i = 0; i < 48; ++i)
                picture += formatText("<circle cx='{0}' cy='{1}' r='{2}' fill='{3}' fill-opacity='.6'/>",
                                      14 + (i * 197 + id * 61) % 892, 14 + (i * 83 + id * 37) % 262, 1 + i % 3 / 2.0,
                                      light.text());
            for (int32_t radius : {132, 120, 78})
                picture += formatText("<circle cx='640' cy='145' r='{0}' fill='none' stroke='{1}' stroke-opacity='.7' "
                                      "stroke-width='2'/>",
                                      radius, light.text());
            static constexpr std::array<std::pair<int32_t, int32_t>, 3> places{{{640, 282}, {490, 240}, {790, 240}}};
            for (size_t i = std::min(look.size() - 3, places.size()); i-- > 0;) {
                auto [x, size] = places[i];
                picture += shown(person(std::stoi(look[3 + i]), 0, i == 0), x - size / 2, 287 - size, size, size, 180,
                                 44, 640, 640);
            }
            picture += box(2, 2, 916, 286, 18, "fill='none' stroke='#d9b36a' stroke-width='4'");
            add(formatText("bundles/SummonBanners/DownloadSummonBanner.bundle/SummonBanner.atlas/img_summon_{0}", id),
                svg(920, 290, picture));
        }
    }

    // The hub's boards: of chapters, folders and events, and what quests lie on.
    void drawBoards() {
        string folder = "bundles/Banner/DownloadBanner.bundle/DownloadBannerAtlas.atlas/";
        string signs = "bundles/EventUI/DownloadEventUIQuests.bundle/DownloadEventUIAtlasQuests.atlas/";
        string shop = "bundles/ShopBanners/DownloadShopBanner.bundle/DownloadShopBannerAtlas.atlas/";
        string starsAndHills = "<path d='M4 120V92Q60 62 120 86T240 78T350 88T436 66V120Z' fill='#0b1030' "
                               "fill-opacity='.3'/><path d='M4 120V108Q90 84 180 104T330 98T436 100V120Z' "
                               "fill='#0b1030' fill-opacity='.35'/>";
        for (int32_t i = 0; i < 22; ++i)
            starsAndHills += formatText("<circle cx='{0}' cy='{1}' r='{2}' fill='#fff' fill-opacity='.45'/>",
                                        14 + i * 197 % 412, 10 + i * 83 % 60, 0.8 + i % 3 * 0.4);
        auto visitor = [&](const string& name) {
            auto who = boards_.find(name);
            return who == boards_.end() ? "" : shown(person(who->second, 0, 1), 290, 4, 140, 116, 260, 46, 480, 398);
        };
        auto board = [&](const string& name, const char* above, const char* below, const string& glyphName) {
            return icon(440, 124, 440,
                        fade("a", above, below) + box(2, 2, 436, 120, 14, "fill='url(#a)'") + starsAndHills +
                            glyph(glyphName, 300, -10, 150, "fill='#fff' fill-opacity='.2'") + visitor(name) +
                            box(2, 2, 436, 120, 14, "fill='none' stroke='#f0cd86' stroke-width='4'") +
                            letters(name, 180, 76, name.size() > 30 ? 28 : 36,
                                    "fill='#fff6df' stroke='#0b1030' stroke-opacity='.55' stroke-width='6' "
                                    "paint-order='stroke'"));
        };
        constexpr int32_t WithMap = 2, Event = 32, Main = 128;
        std::map<int64_t, int64_t> flags;
        for (auto& row : rows("mstWar")) {
            auto flag = row["flag"], id = row["bannerId"];
            flags[row["id"]] = flag;
            if (flag & Event) continue;
            if (flag & Main)
                add(folder + formatText("questboard_cap{0:D3}", id),
                    board(row.name, "#4a6ab8", "#1b2350", "polar-star"));
            else if (!(flag & WithMap))
                add(folder + formatText("vorsha_category_{0}", id),
                    board(row.name, "#7a5ab4", "#241a4c", "magic-swirl"));
        }
        constexpr int32_t Banner = 3;
        for (auto& row : rows("mstWarAdd")) { // what they look like for a time
            if (row["type"] != Banner) continue;
            auto id = row["overwriteId"];
            add(folder + (flags[row["warId"]] & Main ? formatText("questboard_cap{0:D3}", id)
                                                     : formatText("vorsha_category_{0}", id)),
                board(row.name, "#e0906a", "#5c3468", "sunbeams"));
        }
        for (auto& row : rows("mstEvent")) {
            for (auto column : {"bannerId", "noticeBannerId"}) {
                if (row[column] > 0)
                    add(folder + "event_war_" + std::to_string(row[column]),
                        board(row.name, "#b8783c", "#3c1c34", "night-sky"));
            }
        }
        for (auto& row : rows("mstEventAdd")) { // and what an event's becomes
            if (row["overwriteId"] > 0)
                add(folder + "event_war_" + std::to_string(row["overwriteId"]),
                    board(row.name, "#b8783c", "#1c2c54", "night-sky"));
        }
        add(folder + "questboard_cap_closed", board("敬請期待", "#4a5068", "#1c2034", "padlock"));
        drawMapTitles(folder);
        for (auto& row : rows("mstBanner"))
            add(shop + "terminal_banner_" + std::to_string(row["bannerId"]),
                board(notices_.at(row["bannerId"]), "#2c8c8c", "#15304a", "night-sky"));
        for (auto& row : rows("mstBannerAdd"))
            add(shop + "terminal_banner_" + std::to_string(row["overwriteBannerId"]),
                board("第一章完結紀念", "#b8783c", "#15304a", "sunbeams"));
        auto quest = [&](const char* above, const char* below) {
            return icon(480, 138, 480,
                        fade("a", above, below) + box(4, 6, 472, 130, 12, "fill='#05081a' fill-opacity='.5'") +
                            box(2, 2, 474, 130, 12, "fill='url(#a)' stroke='#cfd8f6' stroke-width='3'") +
                            box(8, 8, 462, 118, 8, "fill='none' stroke='#fff' stroke-opacity='.18'"));
        };
        add(folder + "img_questboard_main_0", quest("#3f5fa8", "#17204a"));
        add(folder + "img_questboard_free_0", quest("#3a7a68", "#122c38"));
        auto record = [&](const char* name, int32_t width, const char* words, int32_t middle) {
            addIcon(folder + name, icon(width, 30, 2 * width,
                                        box(0, 0, 2 * width, 60, 16, "fill='#080c22' fill-opacity='.62'") +
                                            letters(words, 2 * middle, 39, 26, "fill='#ffd98a'")));
        };
        record("img_questboard_damage", 200, "最高傷害", 38);
        record("img_questboard_knockdown", 220, "擊倒", 24);
        addIcon(
            folder + "img_quest_lasttime",
            icon(60, 22, 120, box(2, 2, 116, 40, 10, "fill='#2c6a8c'") + letters("上次", 60, 33, 28, "fill='#fff'")));
        auto round = [&](const string& text, const char* colour) {
            return svg(
                92, 92,
                formatText("<circle cx='46' cy='46' r='42' fill='{0}' stroke='#f0cd86' stroke-width='4'/>", colour) +
                    letters(text, 46, 53, 20, "fill='#fff6df'"));
        };
        add(signs + "img_questtxt_free", round("自由", "#2c6a5a"));
        add(signs + "img_questtxt_event", round("活動", "#8c4a2c"));
        std::set<int64_t> chapters;
        for (auto& row : rows("mstQuest")) chapters.insert(row["chapterId"]);
        for (auto id : chapters) {
            if (id > 0) add(signs + formatText("questboard_icon_cap{0:D2}", id), round("主線", "#2c4a8c"));
        }
    }

    // A map's name in the header, written like those of the other screens.
    void drawMapTitles(const string& folder) {
        std::map<int64_t, string> wars, ofMap, titles;
        for (auto& row : rows("mstWar")) wars[row["id"]] = row.name;
        for (auto& row : rows("mstMap")) titles[row["headerImageId"]] = ofMap[row["id"]] = wars[row["warId"]];
        constexpr int32_t Banner = 3, Header = 4;
        for (auto& row : rows("mstWarAdd")) // a war that changes has another name
            if (row["type"] == Banner) titles[row["overwriteId"]] = row.name;
        for (auto& row : rows("mstMapCond"))
            if (row["changeType"] == Header) titles.emplace(row["targetId"], ofMap[row["mapId"]]);
        for (auto& [id, name] : titles) {
            auto count = std::ranges::count_if(name, [](unsigned char byte) { return (byte & 0xC0) != 0x80; });
            auto width = int32_t(count) * 31 + 12;
            auto title =
                formatText("<text x='6' y='32' font-family='Noto Sans CJK TC' font-weight='bold' font-size='30' "
                           "fill='#fff6df' stroke='#0b1030' stroke-width='5' stroke-linejoin='round' "
                           "paint-order='stroke'>{0}</text>",
                           escaped(name));
            addIcon(folder + "img_title_header_" + std::to_string(id), icon(width, 42, width, title));
        }
    }

    // What stands in where nothing else fits.
    void drawStandIns() {
        auto builtIn = [&](const string& atlas, const string& name, const string& picture) {
            addIcon("resources/AtlasManager/" + atlas + ".atlas/" + name, picture);
        };
        auto mask = [&](const string& sign) {
            return icon(118, 120, 128,
                        fade("a", "#3a4468", Night) + box(0, 0, 128, 131, 0, "fill='url(#a)'") +
                            lit(sign, "8fa6e6", 14, 12, 100));
        };
        for (auto& [name, sign] : {std::pair("f_1000000", "help"),
                                   {"f_1000010", "hidden"},
                                   {"f_1000011", "padlock"},
                                   {"f_1000012", "broken-heart"}})
            builtIn("Faces/FaceAtlas", name, mask(sign));
        builtIn("EquipFaces/EquipFaceAtlas", "f_1000000", mask("help"));
        builtIn("Marks/MarkAtlas", "mark_new", tile("sparkles", "e0903c", 28));
        builtIn("CardLevel/CardLevelAtlas", "icon_commandcard_level_0_s", icon(16, 16, 128, stone(Colour("7a8098"))));
        builtIn("Enemys/EmenyAtlas", "0", tile("goblin-head", "7a8098", 100));
        // Figures and cards whose own ones are missing.
        add("bundles/CharaFigure/1000000", figureSheet(990100, 0));
        add("bundles/CharaGraph/100000.bundle/100000a", svg(1024, 1024, card(990100, 0, 722)));
        add("bundles/CommandGraph/1000000.bundle/1000000a", svg(1024, 1024, card(8400020, 0, 872)));
        add("bundles/NarrowFigure/100000.bundle/100000", narrowSheet(990100, 0));
    }

    fs::path tables_, output_;
    FighterTailor tailor_;
    std::map<string, string> glyphs_;
    std::map<int32_t, Words> people_, things_, summons_;
    std::map<string, int32_t> boards_;  // who stands on the board of that name
    std::map<int64_t, string> notices_; // what the hub's banners say
    std::map<string, std::map<int32_t, Icon>> icons_;
    std::vector<Part> parts_;
    std::map<string, std::vector<Words>> phrases_; // by the sheets that hold them
    std::set<fs::path> files_;
};
}

void drawPictures(const fs::path& tables, const fs::path& sources, const fs::path& output) {
    fs::create_directories(output);
    Studio(tables, sources, output).drawAll();
}
}
