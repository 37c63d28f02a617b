/*
 * Cuts the drawing of a figure into parts, packs them on one sheet and writes the texts that put
 * them together again. The constructor reads where to cut and the motion marks; cut() then asks
 * its caller for the drawing of a part at a stage and may be called for one figure after another,
 * as it changes nothing in the tailor. Within cut() the order matters: parts become pieces and
 * groups, pieces get their places on the sheet, and only then can the lines that name those places
 * be written.
 */
#include "content/samples/builder/fighters.h"
#include "content/samples/builder/json_source.h"
#include "game/common/format_text.h"
#include <algorithm>
#include <map>
#include <sstream>

namespace samples {
using game::formatText;
using std::string;

namespace {
constexpr double Scale = 0.55;                                    // pixels of the sheet for one of the board
constexpr int32_t UnitOnBoard = 490, Middle = 500, Ground = 1270; // a person is 2.4 units high
constexpr int32_t SheetWidth = 1024, Gap = 4;

// Three decimals at most and no trailing zeros: 490 * 0.55 is written as "269.5".
string number(double n) {
    std::ostringstream out;
    out << std::round(n * 1000) / 1000;
    return out.str();
}
// Rounded up, so that a part doesn't lose its last row of pixels: 101 on the board becomes 56
// rather than 55.
int32_t scaled(int32_t onBoard) { return int32_t(std::ceil(onBoard * Scale)); }

struct Piece { // of the sheet
    string drawing;
    int32_t x, y, width, height; // on the board
    int32_t atX = 0, atY = 0;    // on the sheet
};
}

FighterTailor::FighterTailor(const std::filesystem::path& sources) {
    std::istringstream parts(readFile(sources / "parts.txt"));
    for (string line; std::getline(parts, line);) {
        if (line.empty() || line[0] == '#') continue;
        Part part;
        std::istringstream words(line);
        char comma;
        words >> part.name >> part.x >> comma >> part.y >> part.width >> comma >> part.height >> part.right >> comma >>
            part.down >> part.nearness;
        // The rest of the line keeps its leading blank, which later separates the bones from the
        // nearness in the cut text. If a number before it couldn't be read, nothing arrives here
        // and the check below throws.
        std::getline(words, part.bones);
        // Whatever stands behind the word goes with it, so it has to be the last one of its line.
        if (auto word = part.bones.find(" mirrored"); word != string::npos) {
            part.isMirrored = true;
            part.bones.erase(word);
        }
        if (part.bones.empty()) throw std::runtime_error("parts.txt: something is missing in: " + line);
        parts_.push_back(part);
    }
    std::istringstream marks(readFile(sources / "motion_marks.txt"));
    for (string line; std::getline(marks, line);) {
        if (!line.empty() && line[0] != '#') marks_.push_back(line);
    }
}

Fighter FighterTailor::cut(int32_t stages, const string& bones, const Draw& draw, const string& size) const {
    std::vector<Piece> pieces;
    struct Group {
        string levels, nearness;
    };
    // Sorted by name, which also settles the order of the lines in the model.
    std::map<string, Group> groups; // by what the model calls them
    struct Use {
        const Part* part;
        size_t piece;
        string group;
    };
    std::vector<Use> uses;
    for (auto& part : parts_) {
        // With three stages and a cape that appears at the second and then stays the same, this
        // holds "" for "_1" and the cape for "_2_3". Two versions mean that the part gets a group
        // of its own, shown at "_2_3"; a single one belongs to the body.
        std::map<string, string> versions; // the stages by how the part looks then
        for (int32_t stage = 0; stage < stages; ++stage) {
            auto drawing = draw(part.name, stage);
            // Flips the part within its own frame: with x 100 and width 60 the shift is 260, so
            // the left edge at 100 lands at 160 and the right one at 100.
            if (part.isMirrored && !drawing.empty())
                drawing = formatText("<g transform='translate({0}) scale(-1 1)'>", 2 * part.x + part.width) + drawing +
                          "</g>";
            versions[drawing] += "_" + std::to_string(stage + 1);
        }
        int32_t version = 0;
        for (auto& [drawing, levels] : versions) {
            if (drawing.empty()) continue;
            // Parts with the same drawing at the same spot share one piece of the sheet, though
            // each use keeps its own bones and shift.
            auto isSame = [&](auto& p) { return p.drawing == drawing && p.x == part.x && p.y == part.y; };
            auto known = std::ranges::find_if(pieces, isSame);
            if (known == pieces.end())
                known = pieces.insert(pieces.end(), {drawing, part.x, part.y, part.width, part.height});
            string group = "body";
            // The first version goes by the part's name, the next by the name with a 2. They come
            // sorted by their drawing's text, so the 2 needn't be the later stage.
            if (versions.size() > 1) group = part.name + (version++ ? std::to_string(version) : "");
            groups[group] = {levels, versions.size() > 1 ? part.nearness : "0"};
            // An index and not a pointer, because `pieces` still grows and may move.
            uses.push_back({&part, size_t(known - pieces.begin()), group});
        }
    }

    // On shelves, the highest first.
    std::vector<Piece*> order;
    for (auto& piece : pieces) order.push_back(&piece);
    // The first piece on a shelf is its highest, so the sheet's height so far is where the next
    // shelf can begin.
    std::ranges::stable_sort(order, std::greater(), &Piece::height);
    Fighter out{SheetWidth, 0, "", "unit " + number(UnitOnBoard * Scale) + "\n", "chr like=" + bones + "\n", ""};
    int32_t x = 0, shelf = 0;
    for (auto piece : order) {
        auto width = scaled(piece->width) + Gap, height = scaled(piece->height) + Gap;
        if (x + width > SheetWidth) {
            x = 0;
            shelf = out.height;
        }
        piece->atX = x;
        piece->atY = shelf;
        x += width;
        out.height = std::max(out.height, shelf + height);
        // The view box is the part's frame on the board, so the drawing keeps its board
        // coordinates and what lies outside the frame is cut off.
        out.sheet += formatText("<svg x='{0}' y='{1}' width='{2}' height='{3}' viewBox='{4} {5} {6} {7}'>", piece->atX,
                                piece->atY, scaled(piece->width), scaled(piece->height), piece->x, piece->y,
                                piece->width, piece->height) +
                     piece->drawing + "</svg>";
    }
    for (auto& [part, index, group] : uses) {
        auto& piece = pieces[index];
        // From pixels down the board to units up from the ground: a part whose lower edge is at
        // 1270 gets bottom 0, and a left edge at 255 gives (255 - 500) / 490 = -0.5.
        double left = part->x + part->right - Middle, bottom = Ground - (part->y + part->down + part->height);
        out.cut +=
            formatText("{0} {1},{2} {3}x{4} ", group, piece.atX, piece.atY, scaled(piece.width), scaled(piece.height)) +
            number(left / UnitOnBoard) + "," + number(bottom / UnitOnBoard) + " " + part->nearness + part->bones +
            (size.empty() ? "" : " size=" + size) + "\n";
    }
    for (auto& [name, group] : groups) {
        // Subtracted from 0 rather than negated, since a negated 0 would be written as "-0".
        out.model += "  " + name + "_level" + group.levels + " " + number(0 - std::stod(group.nearness)) +
                     ",0 CutOutFigure picture=parts cut=cut show=" + name + "\n";
    }
    for (int32_t stage = 1; stage <= stages; ++stage) out.marks += marksOf(stage);
    return out;
}
string FighterTailor::marksOf(int32_t stage) const {
    string lines;
    for (auto& line : marks_) lines += std::to_string(stage) + "," + line + "\n";
    return lines;
}
}
