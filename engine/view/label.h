#pragma once
// A text on the screen. It knows its printed size at once, in the call that sets the text, without being drawn.
//
// "[RRGGBB]" or eight digits start a colour and "[-]" ends it; "[url=address]text[/url]" makes a link. Other brackets
// are printed as they stand.
#include "engine/view/text.h"
#include "engine/view/widget.h"
#include <functional>

namespace engine {
// What a text's key stands for now; the key itself where nobody keeps texts.
extern std::function<const std::string&(const std::string& key)> wordsOf;

class Label : public Widget {
public:
    enum class Effect : int32_t { None, Shadow, Outline };

    const std::string& text() const { return text_.empty() && !words_.empty() ? wordsOf(words_) : text_; }
    // `ownSize`: for this text alone, the next one has the label's size again.
    void text(std::string text, int32_t ownSize = 0) {
        text_ = std::move(text);
        words_.clear();
        ownSize_ = ownSize;
    }
    // The key whose text it shows, always the newest, until it is given another.
    const std::string& words() const { return words_; }
    void words(std::string key) {
        text({});
        words_ = std::move(key);
    }
    int32_t fontSize() const { return fontSize_; }
    void fontSize(int32_t size) {
        fontSize_ = size;
        ownSize_ = 0;
    }
    FontFace face() const { return face_; }
    void face(FontFace f) { face_ = f; }
    Align alignment() const { return alignment_; } // Automatic follows the pivot
    void alignment(Align a) { alignment_ = a; }
    Overflow overflow() const { return overflow_; }
    void overflow(Overflow o) { overflow_ = o; }
    int32_t spacingX() const { return spacingX_; }
    void spacingX(int32_t n) { spacingX_ = n; }
    int32_t spacingY() const { return spacingY_; }
    void spacingY(int32_t n) { spacingY_ = n; }
    int32_t maxLineCount() const { return maxLineCount_; } // 0: as many as it takes
    void maxLineCount(int32_t n) { maxLineCount_ = n; }
    bool hasMarkup() const { return hasMarkup_; }
    void hasMarkup(bool on) { hasMarkup_ = on; }

    Effect effect() const { return effect_; }
    void effect(Effect e) { effect_ = e; }
    Colour effectColour() const { return effectColour_; }
    void effectColour(Colour c) { effectColour_ = c; }
    Vec2 effectDistance() const { return effectDistance_; } // an outline's width is the x part
    void effectDistance(Vec2 d) { effectDistance_ = d; }
    bool hasGradient() const { return hasGradient_; }
    void hasGradient(bool on) { hasGradient_ = on; }
    Colour gradientTop() const { return gradientTop_; } // multiplied with the letters' colour
    void gradientTop(Colour c) { gradientTop_ = c; }
    Colour gradientBottom() const { return gradientBottom_; }
    void gradientBottom(Colour c) { gradientBottom_ = c; }

    Vec2 printedSize() const { return {layout().width, layout().height}; }
    float printedFontSize() const { return layout().size; } // smaller than fontSize when the text was shrunk
    const TextLayout& layout() const;                       // good until text, style or size change

    // For those who break texts themselves: in this label's face, spacing and width, at any size.
    float textWidth(std::string_view text, int32_t fontSize = 0) const;
    std::string wrap(std::string_view text, int32_t fontSize = 0) const; // with "\n" where lines end
    bool fits(std::string_view text, int32_t fontSize = 0) const;        // wrapped, inside the label's box

    std::string linkAt(Vec3 worldPoint) const; // a link's address, or nothing

    using Widget::size;
    Vec2 size() const override; // Free and Grow follow the text
    Vec2 naturalSize() const override;
    Texture* texture() const override;
    void fill(Geometry& g) override;

    COMPONENT(Label)

private:
    TextStyle style() const;
    Vec2 upperLeft() const; // of the text, in the label's space
    void addLetters(Geometry& g, Vec2 corner);
    std::string text_, words_;
    int32_t fontSize_ = 22, ownSize_ = 0, spacingX_ = 0, spacingY_ = 0, maxLineCount_ = 0;
    FontFace face_ = FontFace::Plain;
    Align alignment_ = Align::Automatic;
    Overflow overflow_ = Overflow::Shrink;
    Effect effect_ = Effect::None;
    Colour effectColour_{0, 0, 0, 1}, gradientTop_{1}, gradientBottom_{0.7f, 0.7f, 0.7f, 1};
    Vec2 effectDistance_{1.5f, 1.5f};
    bool hasMarkup_ = true, hasGradient_ = false;

    mutable TextLayout layout_; // of the text and style below
    mutable std::string laidOutText_;
    mutable TextStyle laidOutStyle_;
    mutable bool isLaidOut_ = false;
    float settledScale_ = 1, lastScale_ = 1;

    // Where and how the letters were drawn last. While that stays the same they are copied.
    struct Look {
        Vec2 origin, corner, scale;
        float pixels, settledScale;
        bool isUpright, hasGradient;
        Effect effect;
        Colour effectColour, colour, top, bottom;
        Vec2 effectDistance;
        uint32_t filling; // of the letters' atlas
        bool operator==(const Look&) const = default;
    };
    mutable std::optional<Look> look_;
    std::vector<Vertex> letters_;
};

struct TextEffects {
    int32_t outline = 0;      // width in quarters of a pixel; 0 draws the letters themselves
    bool isOneColour = false; // markup doesn't count
    const Colour *top = nullptr, *bottom = nullptr;
    float scale = 0; // at which letters are drawn; 0: the present one
};
// Adds a text's letters to what a widget draws. Its texture must be glyphTexture().
void addText(Geometry& g, const TextLayout& layout, Vec2 upperLeft, Colour colour, const TextEffects& effects = {});
void drawText(Geometry& g, const TextLayout& layout, Vec2 upperLeft, Colour colour); // sets the texture too
Texture& glyphTexture();
}
