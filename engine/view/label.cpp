/*
 * Turns a label's text into coloured quads that show glyphs from a shared atlas. style() gathers
 * the settings and layout() keeps its result until the text or style changes. fill() compares
 * everything that affects the vertices with the previous time and, when nothing differs, can copy
 * stored letters instead of calling addLetters() and addText(). The measuring methods lay out
 * altered copies of the style and leave the stored layout alone.
 */
#include "engine/view/label.h"
#include "engine/view/affine.h"

namespace engine {
// Returns a reference, so a replacement must answer with a string that outlives the call; this
// default hands back the key itself.
std::function<const std::string&(const std::string&)> wordsOf = [](auto& key) -> const std::string& { return key; };

FIELDS(Label, text_, words_, fontSize_, face_, alignment_, overflow_, spacingX_, spacingY_, maxLineCount_, hasMarkup_,
       effect_, effectColour_, effectDistance_, hasGradient_, gradientTop_, gradientBottom_)

TextStyle Label::style() const {
    TextStyle style;
    auto box = isSized_ || gameObject().size != Vec2() ? gameObject().size : Vec2();
    style.face = face_;
    style.size = float(ownSize_ > 0 ? ownSize_ : fontSize_);
    style.overflow = overflow_;
    // A zero lifts the limit: Free has neither width nor height, while Grow keeps the width for
    // wrapping and leaves the height open.
    style.width = overflow_ == Overflow::Free ? 0 : box.x;
    style.height = overflow_ == Overflow::Free || overflow_ == Overflow::Grow ? 0 : box.y;
    style.spacing = float(spacingX_);
    style.lineSpacing = float(spacingY_);
    style.maxLines = maxLineCount_;
    style.hasMarkup = hasMarkup_;
    style.align = alignment_;
    // Follows the pivot: text hung on its left edge runs from the left, on its right edge from the
    // right, and anything between is centred.
    if (alignment_ == Align::Automatic) {
        float x = pivotOffset().x;
        style.align = x == 0 ? Align::Left : x == 1 ? Align::Right : Align::Center;
    }
    return style;
}
const TextLayout& Label::layout() const {
    auto style = this->style();
    auto& text = this->text();
    // isLaidOut_ is needed beside the comparison, since an empty text could otherwise match before
    // any layout was made. A new layout also resets look_, which makes fill() discard its stored
    // letters.
    if (isLaidOut_ && laidOutText_ == text && laidOutStyle_ == style) return layout_;
    laidOutText_ = text;
    laidOutStyle_ = style;
    isLaidOut_ = true;
    look_.reset();
    return layout_ = layOutText(text, style);
}
Vec2 Label::size() const {
    auto size = Widget::size();
    if (overflow_ == Overflow::Free) return printedSize();
    if (overflow_ == Overflow::Grow) size.y = printedSize().y;
    return size;
}
Vec2 Label::naturalSize() const { return printedSize(); }

float Label::textWidth(std::string_view text, int32_t fontSize) const {
    auto style = this->style();
    style.overflow = Overflow::Free;
    style.width = style.height = 0;
    if (fontSize > 0) style.size = float(fontSize);
    return layOutText(text, style).width;
}
// maxLines is cleared so that the whole text comes back wrapped; fits() leaves it in force.
std::string Label::wrap(std::string_view text, int32_t fontSize) const {
    auto style = this->style();
    style.overflow = Overflow::Grow;
    style.width = gameObject().size.x;
    style.height = 0;
    style.maxLines = 0;
    if (fontSize > 0) style.size = float(fontSize);
    return wrapText(text, style);
}
bool Label::fits(std::string_view text, int32_t fontSize) const {
    auto style = this->style();
    style.overflow = Overflow::Cut;
    style.width = gameObject().size.x;
    style.height = gameObject().size.y;
    if (fontSize > 0) style.size = float(fontSize);
    return layOutText(text, style).fits;
}

// Room left over is shared out by the pivot: a text 40 high in an area of 100 with y 0.5 starts 30
// below the top. layout() must run first, because it brings laidOutStyle_ up to date.
Vec2 Label::upperLeft() const {
    auto a = area();
    auto& layout = this->layout();
    float free = a.height() - layout.height, y = pivotOffset().y;
    auto style = laidOutStyle_;
    float x = a.left;
    if (style.width <= 0) // the text's own width is its box
        x += style.align == Align::Left ? 0 : (a.width() - layout.width) * (style.align == Align::Right ? 1 : 0.5f);
    return {x, a.top - free * (1 - y)};
}
std::string Label::linkAt(Vec3 worldPoint) const {
    auto& layout = this->layout();
    if (layout.links.empty()) return {};
    auto p = Affine::of(gameObject()).inverse().point(worldPoint);
    auto corner = upperLeft();
    // Link boxes count y downwards from the text's upper left corner, so the upward y of the
    // label's space is turned round.
    float x = p.x - corner.x, y = corner.y - p.y;
    for (auto& link : layout.links) {
        if (x >= link.left && x <= link.right && y >= link.top && y <= link.bottom) return link.address;
    }
    return {};
}

Texture* Label::texture() const { return &glyphTexture(); }
void Label::fill(Geometry& g) {
    if (text().empty()) return;
    auto& layout = this->layout();
    if (layout.glyphs.empty()) return;
    // Letters are drawn at their size on the screen. While that changes, as in a window that opens, the old ones are
    // stretched: new ones for every frame would cost too much.
    if (g.scale.y == lastScale_) settledScale_ = lastScale_;
    // With scales 0.5, 0.7, 1, 1 in successive calls, the settled scale becomes 1 at the fourth,
    // when two in a row agree.
    lastScale_ = g.scale.y;
    auto corner = upperLeft();
    // Part of the look because stored letters hold texture coordinates into the atlas, which
    // belong to one filling.
    auto filling = glyphAtlas().filling();
    Look look{g.originInPixels, corner,        g.scale,  g.pixels,     settledScale_,   g.isUpright,     hasGradient_,
              effect_,          effectColour_, g.colour, gradientTop_, gradientBottom_, effectDistance_, filling};
    bool isSame = look_ == look;
    if (!isSame) letters_.clear();
    look_ = look;
    auto before = ptrdiff_t(g.vertices.size());
    if (letters_.empty()) {
        addLetters(g, corner);
        // Letters are stored at the second equal call, not the first, so a label that changes
        // constantly is spared the copy. If adding them changed the atlas's filling, they are not
        // kept.
        if (isSame && filling == glyphAtlas().filling()) letters_.assign(g.vertices.begin() + before, g.vertices.end());
    } else {
        g.vertices.insert(g.vertices.end(), letters_.begin(), letters_.end());
    }
}
// Reads layout_ directly, so layout() must have been called before. The shade goes in first and so
// lies beneath the letters.
void Label::addLetters(Geometry& g, Vec2 corner) {
    TextEffects effects;
    effects.scale = settledScale_;
    auto faded = [&](Colour c) { return Colour(c.r, c.g, c.b, c.a * g.colour.a); };
    if (effect_ != Effect::None && effectColour_.a > 0) {
        auto shade = effects;
        shade.isOneColour = true;
        auto at = corner;
        if (effect_ == Effect::Outline) {
            float width = std::abs(effectDistance_.x) * g.pixels * settledScale_;
            // Counted in quarter pixels: a width of 1.5 gives 6. The limits stand for a quarter of
            // a pixel and 16 pixels.
            shade.outline = std::clamp(int32_t(width * 4 + 0.5f), 1, 64);
        } else {
            at += Vec2(effectDistance_.x, -effectDistance_.y);
        }
        addText(g, layout_, at, faded(effectColour_), shade);
    }
    if (hasGradient_) {
        effects.top = &gradientTop_;
        effects.bottom = &gradientBottom_;
    }
    addText(g, layout_, corner, g.colour, effects);
}

void addText(Geometry& g, const TextLayout& layout, Vec2 upperLeft, Colour colour, const TextEffects& effects) {
    auto& atlas = glyphAtlas();
    float scale = effects.scale > 0 ? effects.scale : g.scale.y;
    // The lower limit keeps the division finite when the scale is zero.
    float pixels = std::max(g.pixels * scale, 0.01f), unit = 1 / pixels;
    // Steps of a quarter keep the number of different glyph sizes small while scales vary: 20 at
    // 1.33 pixels is 26.6 and becomes 26.5.
    float size = std::clamp(std::round(layout.size * pixels * 4) / 4, 1.0f, 400.0f);
    // Pens stand on whole rows and quarter columns of pixels, when the label meets the pixels at all.
    bool isExact = g.isUpright && g.scale.x == scale && g.scale.y == scale;
    Vec2 origin = isExact ? g.originInPixels : Vec2();
    auto own = Tint(colour).premultiplied();
    auto other = own;
    int32_t otherNumber = 0;
    for (auto& glyph : layout.glyphs) {
        // Worked out in screen pixels, so that rounding meets the real grid; origin and unit lead
        // back to the label's space below.
        float x = origin.x + (upperLeft.x + glyph.x) * pixels, y = origin.y + (upperLeft.y - glyph.y) * pixels;
        if (isExact) y = std::round(y);
        float whole = std::floor(x);
        // The fraction picks one of four images drawn at quarter offsets: x 10.6 gives column 10
        // and quarter 2.
        auto& image = atlas.image(glyph.font, glyph.glyph, size, int32_t((x - whole) * 4), effects.outline);
        if (!image.width) continue;
        float step = 1.0f / float(atlas.size());
        auto tint = own;
        if (glyph.colour && !effects.isOneColour) {
            // Neighbouring glyphs often share a markup colour, so the last one converted is
            // remembered. Number 0 means the text's own colour.
            if (otherNumber != glyph.colour) {
                auto c = layout.colours[size_t(glyph.colour)];
                other = Tint(Colour(c.r, c.g, c.b, c.a * colour.a)).premultiplied();
                otherNumber = glyph.colour;
            }
            tint = other;
        }
        float left = (whole + float(image.left) - origin.x) * unit, top = (y + float(image.top) - origin.y) * unit;
        g.quad(left, top - float(image.height) * unit, left + float(image.width) * unit, top, float(image.x) * step,
               float(image.y + image.height) * step, float(image.x + image.width) * step, float(image.y) * step, tint);
        if (!effects.top) continue;
        auto multiplied = [&](const Colour& by) {
            // The tint is premultiplied, so red, green and blue take the gradient's alpha as well:
            // 200 with red 0.5 and alpha 0.5 becomes 50.
            auto part = [](uint8_t c, float by) { return uint8_t(std::clamp(float(c) * by, 0.0f, 255.0f)); };
            return Tint(part(tint.r, by.r * by.a), part(tint.g, by.g * by.a), part(tint.b, by.b * by.a),
                        part(tint.a, by.a));
        };
        // Relies on quad() having just appended four corners, the lower two first. The gradient
        // therefore spans each glyph's image, not the whole line.
        auto corners = &g.vertices[g.vertices.size() - 4];
        corners[0].colour = corners[1].colour = multiplied(*effects.bottom);
        corners[2].colour = corners[3].colour = multiplied(*effects.top);
    }
}
void drawText(Geometry& g, const TextLayout& layout, Vec2 upperLeft, Colour colour) {
    // addText() sets no texture itself, so the glyph texture has to be chosen before it adds
    // quads.
    g.texture(&glyphTexture());
    addText(g, layout, upperLeft, colour);
}
}
