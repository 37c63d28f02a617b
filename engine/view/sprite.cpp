/*
 * Finds a named picture in an atlas and draws it into a widget's area whole, with fixed borders,
 * tiled or in part. The lookup is remembered and also sets the atlas that holds the picture, which
 * sizes and texture coordinates are then worked out from; so each method asks for the picture
 * before it touches that atlas. Drawing picks a path by form and borders, and a name that cannot
 * be found is drawn as a labelled plate instead.
 */
#include "engine/view/sprite.h"
#include "engine/core/asked.h"
#include "engine/core/log.h"
#include "engine/view/label.h"
#include <unordered_set>

namespace engine {
FIELDS(Sprite, atlas_, spriteName_, form_, flip_, fillDirection_, fillAmount_, isFillInverted_, isCenterDrawn_)

void reportMissingPicture(const std::string& name) {
    static std::unordered_set<std::string> told;
    // insert reports true only the first time, so a picture missing in every frame is logged once.
    if (told.insert(name).second) log::warn("no picture " + name);
}

const SpritePicture* Sprite::picture() const {
    // The remembered result is not part of the test, so a failed search is not repeated either
    // until the name, the atlas or the atlas version changes.
    if (soughtVersion_ == Atlas::version() && soughtIn_ == atlas_.get() && soughtName_ == spriteName_) return found_;
    soughtVersion_ = Atlas::version();
    soughtIn_ = atlas_;
    soughtName_ = spriteName_;
    // The sprite's own atlas goes first; only when it lacks the name are others asked.
    holder_ = soughtIn_ && soughtIn_->has(spriteName_) ? soughtIn_ : Atlas::holding(spriteName_);
    return found_ = asked("picture", spriteName_, holder_ ? holder_->find(spriteName_) : nullptr);
}
Texture* Sprite::texture() const {
    auto p = picture();
    return p ? holder_->texture(*p) : nullptr;
}

Vec2 Sprite::naturalSize() const {
    auto p = picture();
    if (!p) return Widget::naturalSize();
    // The size before the empty margins were cut off: 60 pixels with 2 of padding on either side,
    // at 2 pixels per unit, are 32 units.
    return Vec2(p->width + p->padLeft + p->padRight, p->height + p->padTop + p->padBottom) / holder_->pixelsPerUnit();
}
glm::vec4 Sprite::border() const {
    auto p = picture();
    // Left, bottom, right, top in x, y, z, w.
    return p ? glm::vec4(p->left, p->bottom, p->right, p->top) : glm::vec4(0);
}

// Pictures count y from the top, texture coordinates from the bottom: y 10 and height 20 in a
// texture 100 high give 0.7 to 0.9. The inset draws every edge inwards by so many texels.
static Area uvOf(const SpritePicture& p, const Texture* texture, float inset = 0) {
    if (!texture) return {};
    float perX = 1.0f / float(texture->width()), perY = 1.0f / float(texture->height());
    return {(float(p.x) + inset) * perX, 1 - (float(p.y + p.height) - inset) * perY,
            (float(p.x + p.width) - inset) * perX, 1 - (float(p.y) + inset) * perY};
}
Area Sprite::outerUv() const {
    auto p = picture();
    return p ? uvOf(*p, holder_->texture(*p)) : Area();
}
static Area flipped(Area uv, Flip flip) {
    if (flip == Flip::Horizontally || flip == Flip::Both) std::swap(uv.left, uv.right);
    if (flip == Flip::Vertically || flip == Flip::Both) std::swap(uv.bottom, uv.top);
    return uv;
}
Area Sprite::drawingUv() const { return flipped(outerUv(), flip_); }
Area Sprite::innerUv() const {
    auto uv = outerUv();
    auto p = picture();
    auto texture = this->texture();
    if (!p || !texture) return uv;
    // Borders are in units, unlike the picture's width, hence the factor: a border of 10 at 2
    // pixels per unit takes 20 texels.
    float unit = holder_->pixelsPerUnit(), perX = unit / float(texture->width()),
          perY = unit / float(texture->height());
    return {uv.left + float(p->left) * perX, uv.bottom + float(p->bottom) * perY, uv.right - float(p->right) * perX,
            uv.top - float(p->top) * perY};
}

void Sprite::fill(Geometry& g) {
    if (spriteName_.empty()) return;
    auto p = picture();
    if (!p) return fillMissing(g, spriteName_);
    auto c = Tint(g.colour).premultiplied();
    bool hasBorders = p->left || p->right || p->top || p->bottom;
    // A simple sprite whose picture has borders is drawn sliced too.
    if (form_ == Form::Sliced || (form_ == Form::Simple && hasBorders)) return fillSliced(g, c);
    if (form_ == Form::Tiled) return fillTiled(g, c);
    if (form_ == Form::Filled) return fillPart(g, c);
    auto a = area();
    // Drawn much larger than it is, a picture would fade out along its edges, into what lies beside it in the atlas.
    bool isEnlarged = std::max(a.width() / float(p->width), a.height() / float(p->height)) > 2;
    auto uv = isEnlarged ? flipped(uvOf(*p, texture(), 0.5f), flip_) : drawingUv();
    // Shrinks the area to where the trimmed picture lay in the full one; a flip swaps the margins.
    // With width 60, padding 30 left and 10 right, an area from 0 to 200 becomes 60 to 180, or 20
    // to 140 when mirrored.
    if (p->padLeft || p->padRight || p->padTop || p->padBottom) {
        float wide = float(p->width + p->padLeft + p->padRight), high = float(p->height + p->padTop + p->padBottom);
        bool isMirrored = flip_ == Flip::Horizontally || flip_ == Flip::Both;
        bool isOnHead = flip_ == Flip::Vertically || flip_ == Flip::Both;
        a = {a.left + a.width() * float(isMirrored ? p->padRight : p->padLeft) / wide,
             a.bottom + a.height() * float(isOnHead ? p->padTop : p->padBottom) / high,
             a.right - a.width() * float(isMirrored ? p->padLeft : p->padRight) / wide,
             a.top - a.height() * float(isOnHead ? p->padBottom : p->padTop) / high};
    }
    g.quad(a.left, a.bottom, a.right, a.top, uv.left, uv.bottom, uv.right, uv.top, c);
}

// A middle smaller than the picture's shows but a part of it: squeezed whole into it, it would blur over its edges.
static void keepSharp(float& from, float& to, float size, float pictureSize) {
    if (size >= pictureSize) return;
    // From 0.2 to 0.6 at half the picture's size, 0.3 to 0.5 is left.
    float middle = (from + to) / 2, part = size / pictureSize;
    from = middle + (from - middle) * part;
    to = middle + (to - middle) * part;
}

void Sprite::fillSliced(Geometry& g, Tint c) {
    auto a = area();
    auto outer = outerUv(), inner = innerUv();
    auto b = border();
    bool isMirrored = flip_ == Flip::Horizontally || flip_ == Flip::Both;
    bool isOnHead = flip_ == Flip::Vertically || flip_ == Flip::Both;
    // The borders change sides here and the texture coordinates are reversed below; one without
    // the other would put the wrong border at an edge.
    if (isMirrored) std::swap(b.x, b.z);
    if (isOnHead) std::swap(b.y, b.w);
    // A widget smaller than its borders squeezes them.
    float squeeze = std::min({1.0f, a.width() / std::max(1.0f, b.x + b.z), a.height() / std::max(1.0f, b.y + b.w)});
    float xs[] = {a.left, a.left + b.x * squeeze, a.right - b.z * squeeze, a.right};
    float ys[] = {a.bottom, a.bottom + b.y * squeeze, a.top - b.w * squeeze, a.top};
    float us[] = {outer.left, inner.left, inner.right, outer.right};
    float vs[] = {outer.bottom, inner.bottom, inner.top, outer.top};
    if (isMirrored) std::reverse(us, us + 4);
    if (isOnHead) std::reverse(vs, vs + 4);
    auto natural = naturalSize();
    // Copies, because the border cells still need the uncut values.
    float middleU[] = {us[1], us[2]}, middleV[] = {vs[1], vs[2]};
    keepSharp(middleU[0], middleU[1], xs[2] - xs[1], natural.x - b.x - b.z);
    keepSharp(middleV[0], middleV[1], ys[2] - ys[1], natural.y - b.y - b.w);
    for (int32_t row = 0; row < 3; ++row) {
        for (int32_t column = 0; column < 3; ++column) {
            if (row == 1 && column == 1 && !isCenterDrawn_) continue;
            // A missing border or a squeezed-out middle leaves cells without size.
            if (xs[column + 1] <= xs[column] || ys[row + 1] <= ys[row]) continue;
            auto u = column == 1 ? middleU : us + column, v = row == 1 ? middleV : vs + row;
            g.quad(xs[column], ys[row], xs[column + 1], ys[row + 1], u[0], v[0], u[1], v[1], c);
        }
    }
}

void Sprite::fillTiled(Geometry& g, Tint c) {
    auto p = picture();
    auto texture = this->texture();
    if (!texture) return;
    auto tile = Vec2(p->width, p->height) / holder_->pixelsPerUnit();
    auto a = area();
    if (a.width() / tile.x * a.height() / tile.y > 10000) return; // a tile of a pixel or two was not meant to be one
    auto uv = flipped(uvOf(*p, texture, 0.5f), flip_); // or its neighbours in the atlas shine through the seams
    for (float top = a.top; top > a.bottom; top -= tile.y) {
        for (float left = a.left; left < a.right; left += tile.x) {
            // The last column and row are cut, not squeezed: at width 250 the third tile of 100
            // shows its left half.
            float partX = std::min(1.0f, (a.right - left) / tile.x), partY = std::min(1.0f, (top - a.bottom) / tile.y);
            g.quad(left, top - tile.y * partY, left + tile.x * partX, top, uv.left, uv.top - uv.height() * partY,
                   uv.left + uv.width() * partX, uv.top, c);
        }
    }
}

// ---- a part of the picture
namespace {
struct Point {
    Vec2 at, uv; // at: from 0,0 to 1,1
};
// A quarter, half or whole turn: the square is cut to the swept angle, corner by corner, and drawn as a fan.
void addSector(Geometry& g, Area a, Area uv, Vec2 hub, float from, float sweep, Tint c) {
    auto rim = [&](float angle) { // where the ray from the hub leaves the square
        // Works in a unit square: the side reached first on either axis ends the ray. Directions
        // near zero are left out, since the cosine of a quarter turn comes out as a tiny negative
        // number and would end the ray at a hub on the left edge.
        Vec2 d{std::cos(angle), std::sin(angle)};
        float reach = INFINITY;
        if (std::abs(d.x) > 1e-6f) reach = std::min(reach, ((d.x > 0 ? 1 : 0) - hub.x) / d.x);
        if (std::abs(d.y) > 1e-6f) reach = std::min(reach, ((d.y > 0 ? 1 : 0) - hub.y) / d.y);
        return hub + d * std::max(reach, 0.0f);
    };
    std::vector<float> angles{from};
    for (auto corner : {Vec2(0, 0), Vec2(1, 0), Vec2(1, 1), Vec2(0, 1)}) {
        if (corner == hub) continue;
        float angle = std::atan2(corner.y - hub.y, corner.x - hub.x);
        // atan2 stays within half a turn either way, but a full circle from the top runs down to
        // -270 degrees. The upper left corner, at 135, is only met there as -225.
        for (float turned : {angle - 2 * float(M_PI), angle, angle + 2 * float(M_PI)}) {
            if (turned > std::min(from, from + sweep) && turned < std::max(from, from + sweep))
                angles.push_back(turned);
        }
    }
    angles.push_back(from + sweep);
    // A clockwise sweep has its start as the largest angle; sorting gives every triangle the same
    // winding.
    std::ranges::sort(angles);
    auto add = [&](Vec2 p) {
        g.vertices.push_back({{std::lerp(a.left, a.right, p.x), std::lerp(a.bottom, a.top, p.y), 0},
                              {std::lerp(uv.left, uv.right, p.x), std::lerp(uv.bottom, uv.top, p.y)},
                              c});
    };
    for (size_t i = 0; i + 1 < angles.size(); ++i) {
        auto first = rim(angles[i]), second = rim(angles[i + 1]);
        add(hub);
        add(first);
        add(second);
        // Repeating the last corner makes each triangle a group of four vertices.
        add(second);
    }
}
}
void Sprite::fillPart(Geometry& g, Tint c) {
    float part = fillAmount_;
    if (part <= 0) return;
    auto a = area();
    auto uv = drawingUv();
    // A right angle, not a side.
    constexpr float right = float(M_PI) / 2;
    switch (fillDirection_) {
    case Fill::Horizontal:
        // Area and texture are cut alike, so the picture is uncovered, not squeezed. A quarter of
        // a width of 100 shows 0 to 25, or 75 to 100 when inverted.
        if (isFillInverted_) {
            a.left = a.right - a.width() * part;
            uv.left = uv.right - uv.width() * part;
        } else {
            a.right = a.left + a.width() * part;
            uv.right = uv.left + uv.width() * part;
        }
        g.quad(a.left, a.bottom, a.right, a.top, uv.left, uv.bottom, uv.right, uv.top, c);
        break;
    case Fill::Vertical:
        if (isFillInverted_) {
            a.bottom = a.top - a.height() * part;
            uv.bottom = uv.top - uv.height() * part;
        } else {
            a.top = a.bottom + a.height() * part;
            uv.top = uv.bottom + uv.height() * part;
        }
        g.quad(a.left, a.bottom, a.right, a.top, uv.left, uv.bottom, uv.right, uv.top, c);
        break;
    case Fill::Radial90: // about the lower left corner, from the top
        // Half filled, this sweeps from 90 to 45 degrees, or from 0 to 45 when inverted.
        addSector(g, a, uv, {0, 0}, isFillInverted_ ? 0 : right, (isFillInverted_ ? 1 : -1) * right * part, c);
        break;
    case Fill::Radial180: // about the middle of the lower edge, from the left
        addSector(g, a, uv, {0.5f, 0}, isFillInverted_ ? 0 : 2 * right, (isFillInverted_ ? 2 : -2) * right * part, c);
        break;
    case Fill::Radial360: // about the middle, from the top, clockwise
        // A quarter covers the upper right square, from 90 down to 0 degrees; inverted, the upper
        // left.
        addSector(g, a, uv, {0.5f, 0.5f}, right, (isFillInverted_ ? 4 : -4) * right * part, c);
        break;
    }
}

void Sprite::fillMissing(Geometry& g, const std::string& name) {
    reportMissingPicture(name);
    auto a = area();
    // Both alphas follow the widget's own, so the plate fades with it.
    auto rim = Tint(Colour(0.85f, 0.88f, 0.95f, 0.5f * g.colour.a)).premultiplied();
    auto face = Tint(Colour(0.95f, 0.96f, 1, 0.35f * g.colour.a)).premultiplied();
    g.texture(nullptr);
    g.quad(a.left, a.bottom, a.right, a.top, 0, 0, 1, 1, rim);
    // The face lies over the rim, one unit in; a very small plate goes without it.
    if (a.width() > 4 && a.height() > 4) g.quad(a.left + 1, a.bottom + 1, a.right - 1, a.top - 1, 0, 0, 1, 1, face);
    TextStyle style;
    style.size = std::clamp(a.height() * 0.4f, 6.0f, 16.0f);
    style.width = a.width() - 4;
    style.maxLines = 1;
    // The name is shown as it is, even if it contains what would count as markup.
    style.hasMarkup = false;
    style.align = Align::Center;
    if (style.width < 12) return;
    auto layout = layOutText(name, style);
    drawText(g, layout, {a.left + 2, a.center().y + layout.height / 2}, Colour(0.15f, 0.18f, 0.3f, 0.8f * g.colour.a));
}
}
