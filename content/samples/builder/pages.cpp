/*
 * Lays out a page of help as SVG. pageAsSvg takes the optional lines for the size and for "small"
 * from the front, in that order, then the title. Of the rest it draws screens at once and keeps
 * the words until it knows whether a screen stands above them, as that decides their place and
 * size. All shapes gather in one string, which goes on top of the background.
 */
#include "content/samples/builder/pages.h"
#include "content/samples/builder/svg.h"
#include "engine/core/content.h"
#include "game/common/format_text.h"
#include <glib.h>
#include <memory>
#include <sstream>
#include <stdexcept>
#include <vector>

namespace samples {
using game::formatText;
using std::string;

namespace {
// Expects the stream behind the word "screen". Numbers that are left out stay 0, and without a
// width there is no ring. The PNG goes into the SVG as base64, so the page needs no file beside
// it.
string screen(std::istringstream& words, int32_t middle) {
    string name;
    int32_t x = 0, y = 0, w = 0, h = 0;
    words >> name >> x >> y >> w >> h;
    auto picture = engine::readContent("samples/screens/" + name + ".png");
    if (picture.empty()) throw std::runtime_error("a page shows no screen called " + name);
    std::unique_ptr<char, decltype(&g_free)> code(
        g_base64_encode(reinterpret_cast<const guchar*>(picture.data()), picture.size()), g_free);
    auto all = formatText("<image width='1024' height='576' href='data:image/png;base64,{0}'/>", code.get());
    if (w > 0)
        all += box(x - 8, y - 8, w + 16, h + 16, 22,
                   "fill='#ffe27a' fill-opacity='.1' stroke='#0a0e26' stroke-opacity='.6' stroke-width='17'") +
               box(x - 8, y - 8, w + 16, h + 16, 22, "fill='none' stroke='#ffd24a' stroke-width='10'");
    all += box(0, 0, 1024, 576, 0, "fill='none' stroke='#e0b565' stroke-width='6'");
    constexpr int32_t Width = 484, Top = 86;
    // The view begins at -4 and is 8 larger each way, or the frame would lose the outer half of
    // its stroke. The height is 484 * 576 / 1024 = 272, so the screen ends at 358, above the words
    // that begin at 400.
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
    bool isSmall = line == "small";
    if (isSmall) std::getline(lines, line);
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
            // The bullet has three bytes in UTF-8. Centred lines drop it and end with a full stop
            // instead.
            text(each.starts_with("・") ? each.substr(3) + "。" : each, width / 2, y,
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
    // At the usual width 1024 * .86 is 881, which leaves 72 on the left and 71 on the right. The
    // background is added afterwards and keeps its full size.
    if (isSmall) shapes = "<g transform='translate(72 56) scale(.86)'>" + shapes + "</g>";
    return svg(width, height,
               fade("night", "#1b2653", "#2f3f78") + box(0, 0, width, height, 0, "fill='url(#night)'") + shapes);
}
}
