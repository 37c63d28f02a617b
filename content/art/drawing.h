#pragma once
// A picture of an atlas as SVG text, and the shapes that most of them share.
#include <cstdarg>
#include <cstdio>
#include <map>
#include <string>
#include <vector>

struct Drawing {
    std::string name;             // several, with blanks between them, share one picture
    int width, height;            // units
    int left, right, top, bottom; // borders that keep their size
    std::string body;
};
std::vector<Drawing> cardDrawings(); // frames, signs and marks of cards and lists
std::vector<Drawing> statusDrawings();
std::vector<Drawing> boardDrawings(); // for the hub's boards
std::vector<Drawing> partyDrawings(); // places of a party, its numbers and masks
std::vector<Drawing> missionDrawings(); // boards of missions, and the signs of their kinds
std::map<std::string, std::vector<Drawing>> iconAtlases(const std::string& folder); // by path

inline std::string text(const char* form, ...) {
    char out[900];
    va_list arguments;
    va_start(arguments, form);
    std::vsnprintf(out, sizeof out, form, arguments);
    va_end(arguments);
    return out;
}
inline std::string plate(double x, double y, double w, double h, double corner, const std::string& fill,
                         const std::string& more = "") {
    return text("<rect x='%g' y='%g' width='%g' height='%g' rx='%g' fill='%s' %s/>", x, y, w, h, corner, fill.c_str(),
                more.c_str());
}
inline std::string word(const std::string& letters, double x, double y, double size, const std::string& colour,
                        const std::string& more = "") {
    return text("<text x='%g' y='%g' font-family='Noto Sans CJK TC' font-weight='bold' font-size='%g' "
                "text-anchor='middle' fill='%s' %s>%s</text>",
                x, y, size, colour.c_str(), more.c_str(), letters.c_str());
}
inline std::string sign(const std::string& letters, const std::string& colour, int width = 48, double size = 14) {
    return plate(1, 1, width - 2, 20, 5, "#0a0f2a", "fill-opacity='.7'") +
           word(letters, width / 2.0, 11 + size * 0.36, size, colour);
}
