#pragma once
// What the sample pictures are put together from: SVG texts, and the shades of a colour.
#include <cmath>
#include <cstdint>
#include <string>

namespace samples {
struct Colour {
    int32_t r = 0, g = 0, b = 0;
    explicit Colour(const std::string& digits) {
        auto part = [&](size_t at) { return int32_t(std::stoul(digits.substr(at, 2), nullptr, 16)); };
        r = part(0);
        g = part(2);
        b = part(4);
    }
    std::string text() const {
        char out[8];
        std::snprintf(out, sizeof out, "#%02x%02x%02x", r, g, b);
        return out;
    }
    Colour towards(const char* other, double part) const {
        Colour to{std::string(other)}, mixed = *this;
        auto mix = [&](int32_t& from, int32_t into) { from = int32_t(std::lround(from + (into - from) * part)); };
        mix(mixed.r, to.r);
        mix(mixed.g, to.g);
        mix(mixed.b, to.b);
        return mixed;
    }
    std::string light() const { return towards("ffffff", .38).text(); }
    std::string shade() const { return towards("3a2c68", .24).text(); }
    std::string dark() const { return towards("241c44", .55).text(); }
    std::string outline() const { return towards("261c42", .68).text(); }
};

constexpr const char* Night = "#0e1330"; // what everything fades into

std::string svg(int32_t width, int32_t height, const std::string& body);
// An atlas's picture: drawn on a board, two pixels to a unit of the screen.
std::string icon(int32_t width, int32_t height, int32_t boardWidth, const std::string& body);
// The part x, y, w, h of a board, shown in a place.
std::string shown(const std::string& body, int32_t toX, int32_t toY, int32_t toW, int32_t toH, int32_t x, int32_t y,
                  int32_t w, int32_t h);
std::string box(int32_t x, int32_t y, int32_t w, int32_t h, int32_t round, const std::string& style);
// From one colour to another, to fill with by its name.
std::string fade(const std::string& name, const std::string& above, const std::string& below);
std::string escaped(const std::string& text);
// Around x.
std::string letters(const std::string& text, int32_t x, int32_t y, int32_t size, const std::string& style);
std::string stone(const Colour& colour); // a cut one, 128 wide
}
