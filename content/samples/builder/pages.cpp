#include "content/samples/builder/pages.h"
#include "content/samples/builder/svg.h"
#include "game/common/format_text.h"
#include <algorithm>
#include <map>
#include <sstream>
#include <stdexcept>
#include <vector>

namespace samples {
using game::formatText;
using std::string;

namespace {
// What screens are made of, in their own units of 1024 x 576 from the upper left.
struct Piece {
    char kind; // c: a card, p: a person, r: a row, w: a window, b: a button, g: a golden one, t: a tab, m: a map's
               // place, e: an enemy, s: a sign
    int32_t x, y, w, h, times = 1, stepX = 0, stepY = 0;
};
const std::map<string, std::vector<Piece>> Screens{
    {"party", {{'c', 44, 110, 140, 370, 6, 158}, {'b', 60, 500, 150, 54, 3, 166}, {'g', 800, 496, 200, 62}}},
    {"list",
     {{'t', 40, 86, 120, 40, 3, 130},
      {'c', 40, 144, 108, 128, 6, 120},
      {'c', 40, 290, 108, 128, 6, 120},
      {'c', 40, 436, 108, 120, 6, 120},
      {'w', 776, 90, 224, 466}}},
    {"status",
     {{'c', 50, 100, 250, 440},
      {'r', 340, 100, 640, 70},
      {'s', 340, 190, 90, 90, 3, 110},
      {'r', 340, 300, 640, 70, 3, 0, 84}}},
    {"battle",
     {{'e', 130, 130, 80, 190, 3, 90},
      {'p', 620, 130, 80, 190, 3, 90},
      {'r', 10, 14, 150, 70, 3, 160},
      {'w', 10, 400, 230, 150, 3, 244},
      {'s', 30, 490, 48, 48, 3, 58},
      {'g', 760, 470, 250, 80},
      {'s', 740, 360, 60, 50, 4, 70}}},
    {"cards", {{'e', 130, 60, 80, 170, 3, 90}, {'c', 30, 300, 180, 250, 5, 196}}},
    {"summon", {{'w', 130, 110, 764, 280}, {'p', 420, 140, 120, 240, 3, 140}, {'g', 390, 420, 244, 76}}},
    {"shop", {{'p', 90, 100, 260, 460}, {'r', 430, 100, 560, 100, 4, 0, 114}}},
    {"combine",
     {{'c', 30, 100, 230, 440},
      {'w', 300, 100, 690, 180},
      {'c', 320, 116, 110, 148, 5, 124},
      {'r', 300, 300, 460, 60, 3, 0, 72},
      {'g', 800, 470, 190, 70}}},
    {"gifts", {{'t', 60, 90, 150, 40, 3, 164}, {'r', 60, 146, 900, 86, 4, 0, 98}, {'g', 770, 84, 190, 50}}},
    {"missions", {{'p', 60, 100, 250, 460}, {'t', 400, 90, 136, 44, 4, 148}, {'r', 400, 150, 590, 92, 4, 0, 104}}},
    {"map",
     {{'m', 180, 330, 110, 110},
      {'m', 430, 190, 110, 110},
      {'m', 700, 300, 110, 110},
      {'w', 0, 510, 540, 60},
      {'b', 890, 510, 120, 56}}},
    {"quests", {{'m', 180, 230, 190, 190}, {'r', 530, 92, 470, 130, 3, 0, 146}}},
    {"room", {{'p', 360, 90, 280, 480}, {'b', 30, 100, 230, 60, 6, 0, 72}}},
};

string draw(const Piece& piece) {
    string all;
    for (int32_t i = 0; i < piece.times; ++i) {
        auto x = piece.x + i * piece.stepX, y = piece.y + i * piece.stepY, w = piece.w, h = piece.h, middle = x + w / 2;
        auto plate = [&](const char* fill, const char* rim) {
            all += box(x, y, w, h, 10, formatText("fill='{0}' stroke='{1}' stroke-width='4'", fill, rim));
        };
        auto somebody = [&](const char* hair, const char* cloth) { // head and body
            auto r = std::min(w / 3, h / 5);
            all += formatText("<path d='M{0} {1}V{2}Q{3} {4} {5} {2}V{1}z' fill='{6}'/><circle cx='{3}' cy='{7}' "
                              "r='{8}' fill='{9}'/><circle cx='{3}' cy='{10}' r='{11}' fill='#f6d4b8'/>",
                              x + w / 8, y + h, y + r * 3, middle, y + r, x + w * 7 / 8, cloth, y + r, r, hair,
                              y + r + r / 4, r * 3 / 4);
        };
        auto lines = [&](int32_t from) {
            all += formatText("<path d='M{0} {1}h{2}M{0} {3}h{4}' stroke='#cfd8f6' stroke-width='9' "
                              "stroke-linecap='round' stroke-opacity='.7'/>",
                              x + from, y + h * 3 / 8, (w - from) * 5 / 9, y + h * 5 / 8, (w - from) * 3 / 9);
        };
        switch (piece.kind) {
        case 'c':
            plate("#3c2f6c", "#f0cd86");
            x += w / 6, y += h / 8, w = w * 2 / 3, h = h * 7 / 8 - 4;
            somebody(i % 2 ? "#35303c" : "#c4703c", i % 2 ? "#3f7f6a" : "#47719c");
            break;
        case 'p': somebody(i % 2 ? "#35303c" : "#c4703c", i % 2 ? "#3f7f6a" : "#47719c"); break;
        case 'e': somebody("#2f2b48", "#4a3a6c"); break;
        case 'r':
            plate("#26336e", "#7f96dc");
            all += box(x + 12, y + 10, h - 20, h - 20, 8, "fill='#0b1030' stroke='#f0cd86' stroke-width='3'");
            lines(h + 12);
            break;
        case 'w': plate("#1b2553", "#7f96dc"); break;
        case 'b': plate("#4a64b4", "#aebff0"); break;
        case 'g': plate("#e09a34", "#ffe2a0"); break;
        case 't': plate(i ? "#26336e" : "#4a64b4", "#7f96dc"); break;
        case 's': plate("#2f8f6a", "#bff0d8"); break;
        default:
            all += formatText("<ellipse cx='{0}' cy='{1}' rx='{2}' ry='{3}' fill='#e0b565'/><path d='M{4} {1}l{2} "
                              "-{5}l{2} {5}z' fill='#e8dcc0' stroke='#2a2038' stroke-width='5'/>",
                              middle, y + h * 7 / 8, w / 2, h / 8, x, h * 3 / 4);
        }
    }
    return all;
}
string screen(std::istringstream& words, int32_t middle) {
    string name;
    int32_t x = 0, y = 0, w = 0, h = 0;
    words >> name >> x >> y >> w >> h;
    auto found = Screens.find(name);
    if (found == Screens.end()) throw std::runtime_error("a page shows no screen called " + name);
    auto all = box(0, 0, 1024, 576, 18, "fill='#141c40'") +
               (name == "map" || name == "quests" ? box(0, 0, 1024, 576, 18, "fill='#7c94a8'") : "") +
               (name == "battle" || name == "cards" ? "" : box(0, 0, 1024, 70, 14, "fill='#2a3878'"));
    for (auto& piece : found->second) all += draw(piece);
    if (w > 0)
        all += box(x - 10, y - 10, w + 20, h + 20, 26,
                   "fill='#ffe27a' fill-opacity='.16' stroke='#ffd24a' stroke-width='13'");
    all += box(0, 0, 1024, 576, 18, "fill='none' stroke='#e0b565' stroke-width='6'");
    constexpr int32_t Width = 484, Top = 86;
    return shown(all, middle - Width / 2, Top, Width, Width * 576 / 1024, -4, -4, 1032, 584);
}
}

string pageAsSvg(const string& page) {
    std::istringstream lines(page);
    int32_t width = 1024, height = 576;
    string line, word, shapes;
    std::getline(lines, line);
    if (std::istringstream size(line); line.starts_with("size ")) {
        size >> word >> width >> height;
        std::getline(lines, line);
    }
    auto text = [&](const string& what, int32_t x, int32_t y, const string& style) {
        shapes += formatText("<text x='{0}' y='{1}' {2}>{3}</text>", x, y, style, escaped(what));
    };
    auto title = line;
    std::vector<string> words;
    bool isShown = false;
    while (std::getline(lines, line)) {
        std::istringstream form(line);
        if (line.starts_with("screen ") && form >> word) {
            shapes += screen(form, width / 2);
            isShown = true;
        } else {
            words.push_back(line);
        }
    }
    string letters = "font-family='Noto Sans CJK TC' fill='#fff6df' ";
    text(title, width / 2, isShown ? 66 : 110,
         "text-anchor='middle' font-family='Noto Serif CJK TC' font-weight='bold' font-size='38' fill='#ffd98a'");
    if (isShown) { // the words stand below it, in the middle
        int32_t y = 400;
        for (auto& each : words) {
            if (each.empty()) continue;
            text(each.starts_with("・") ? each.substr(3) : each, width / 2, y,
                 letters + "text-anchor='middle' font-size='23'");
            y += 36;
        }
    } else {
        int32_t y = 196;
        shapes += formatText("<path d='M{0} 140h520' stroke='#e0b565' stroke-opacity='.7' stroke-width='2'/>",
                             width / 2 - 260);
        for (auto& each : words) {
            text(each, width / 2 - 260, y, letters + "font-size='26'");
            y += each.empty() ? 22 : 46;
        }
    }
    return svg(width, height,
               fade("night", "#1b2653", "#2f3f78") + box(0, 0, width, height, 0, "fill='url(#night)'") + shapes);
}
}
