/*
 * Builds SVG text from small pieces: svg() and icon() make whole documents, the others return
 * fragments to be joined with + and put inside. Style arguments are pasted into the tag as they
 * are, so they must be complete attributes.
 */
#include "content/samples/builder/svg.h"
#include "game/common/format_text.h"

namespace samples {
using game::formatText;
using std::string;

string svg(int32_t width, int32_t height, const string& body) {
    return formatText("<svg xmlns='http://www.w3.org/2000/svg' width='{0}' height='{1}'>{2}</svg>\n", width, height,
                      body);
}
// Drawn at twice the given size, while the body keeps to its own board. The board's height follows
// in whole numbers: 118 x 120 on a board of 128 gives 236 x 240 pixels and a height of 130.
string icon(int32_t width, int32_t height, int32_t boardWidth, const string& body) {
    return formatText(
        "<svg xmlns='http://www.w3.org/2000/svg' width='{0}' height='{1}' viewBox='0 0 {2} {3}'>{4}</svg>\n", 2 * width,
        2 * height, boardWidth, boardWidth * height / width, body);
}
// A nested svg cuts off what lies outside its view. If the proportions differ, the view is fitted
// in whole and centred, not stretched.
string shown(const string& body, int32_t toX, int32_t toY, int32_t toW, int32_t toH, int32_t x, int32_t y, int32_t w,
             int32_t h) {
    return formatText("<svg x='{0}' y='{1}' width='{2}' height='{3}' viewBox='{4} {5} {6} {7}'>", toX, toY, toW, toH, x,
                      y, w, h) +
           body + "</svg>";
}
string box(int32_t x, int32_t y, int32_t w, int32_t h, int32_t round, const string& style) {
    return formatText("<rect x='{0}' y='{1}' width='{2}' height='{3}' rx='{4}' {5}/>", x, y, w, h, round, style);
}
// Runs from top to bottom of the shape that uses it as url(#name). Names count for the whole
// picture, nested svg elements included.
string fade(const string& name, const string& above, const string& below) {
    return formatText("<linearGradient id='{0}' x2='0' y2='1'><stop stop-color='{1}'/><stop offset='1' "
                      "stop-color='{2}'/></linearGradient>",
                      name, above, below);
}
// Enough for text between tags, not for attribute values, as quotes stay.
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
string stone(const Colour& colour) {
    return fade("a", colour.light(), colour.shade()) +
           "<path d='M64 3L117 34V94L64 125L11 94V34Z' fill='url(#a)' stroke='" + colour.outline() +
           "' stroke-width='5' stroke-linejoin='round'/>";
}
}
