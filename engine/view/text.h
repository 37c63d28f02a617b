#pragma once
// Text for every language the game shows, laid out and measured without any drawing.
//
// A text is shaped once, in font units: its width at any size is a product, so asking for sizes and shrinking to fit
// cost next to nothing. The fonts are opened at the first text. A letter that the label's own face lacks comes from the
// next font that has it.
#include "engine/core/arg.h"
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace engine {
enum class FontFace : int32_t { Plain, Bold, Title };
enum class Align : int32_t { Automatic, Left, Center, Right };
// What happens when a text is larger than its box: smaller letters; whole lines only; no box at all; a taller box.
enum class Overflow : int32_t { Shrink, Cut, Free, Grow };

struct TextStyle {
    FontFace face = FontFace::Plain;
    float size = 20;
    Align align = Align::Left;
    Overflow overflow = Overflow::Shrink;
    float width = 0, height = 0; // the box; 0 is no limit
    float spacing = 0, lineSpacing = 0;
    int32_t maxLines = 0;
    bool hasMarkup = true; // "[RRGGBB]", "[-]" and "[url=address]text[/url]" are not shown but obeyed
    bool operator==(const TextStyle&) const = default;
};

struct PlacedGlyph {
    uint32_t glyph;
    float x, y;     // pen position from the text's upper left corner, y down
    int16_t colour; // index into TextLayout::colours; 0 is the label's own
    int8_t font;    // for GlyphAtlas::image()
};

struct TextLink {
    std::string address;
    float left, top, right, bottom; // from the text's upper left corner, y down; a link over two lines stands twice
};

struct TextLayout {
    std::vector<PlacedGlyph> glyphs;
    std::vector<Colour> colours{Colour(1)};
    std::vector<TextLink> links;
    float width = 0, height = 0; // printed size
    float size = 0;              // font size after shrinking
    float lineHeight = 0;        // from one line to the next
    int32_t lines = 0;
    bool fits = true;               // nothing was cut or sticks out
    std::vector<size_t> lineStarts; // where each line begins in the text without markup, in bytes
};

TextLayout layOutText(std::string_view text, const TextStyle& style);

// The same text with "\n" where lines end in a box of this width; markup stays.
std::string wrapText(std::string_view text, const TextStyle& style);
std::string withoutMarkup(std::string_view text);

struct GlyphImage {
    uint16_t x = 0, y = 0, width = 0, height = 0; // place in the atlas
    int16_t left = 0, top = 0;                    // from the pen position to the image, pixels, y up
    uint32_t filling = 0;                         // which filling of the atlas holds it
};

// Pictures of letters at the sizes at which they stand on the screen, drawn when a label first shows them. When the
// atlas is full it starts again, larger when one frame alone filled it; whoever draws then fills the frame anew.
class GlyphAtlas {
public:
    // `quarter` is the pen's place between two pixels, `outline` a stroke's width in quarters of a pixel, 0 for the
    // letter itself.
    const GlyphImage& image(int32_t font, uint32_t glyph, float pixels, int32_t quarter, int32_t outline);

    int32_t size() const { return size_; }
    const uint8_t* pixels() const { return pixels_.data(); }
    uint32_t filling() const { return filling_; } // grows when the atlas was emptied
    void beginFrame();
    struct Rows {
        int32_t first, last;
    };
    Rows takeChangedRows(); // since the last call; empty when first == last

private:
    void draw(GlyphImage& image, int32_t font, uint32_t glyph, float pixels, int32_t quarter, int32_t outline);
    void startAgain();
    std::unordered_map<uint64_t, GlyphImage> images_;
    std::vector<uint8_t> pixels_;
    int32_t size_ = 1024, x_ = 1, y_ = 1, shelf_ = 0, changedFirst_ = 0, changedLast_ = 0;
    uint32_t filling_ = 1, fillingAtFrameStart_ = 0;
};
GlyphAtlas& glyphAtlas();
}
