/*
 * Works out a widget's size, alpha and corners from its object, pivot and ancestors at each call,
 * and holds the screen's size, from which units follow. Area comes from size and pivot, corners
 * from area, and the object's transform carries them into the world.
 */
#include "engine/view/widget.h"
#include "engine/view/affine.h"
#include "engine/view/graphics.h"
#include "engine/view/panel.h"
#include "engine/view/screen.h"

namespace engine {
FIELDS(Widget, colour_, depth_, pivot_)

void Screen::size(int32_t width, int32_t height) {
    // A width or height of 0 would end up as a divisor; an unchanged size must not raise the
    // version.
    if (width <= 0 || height <= 0 || (width == width_ && height == height_)) return;
    width_ = width;
    height_ = height;
    ++version_;
}
// 1024 x 768 gives 768 units; 2000 x 576 gives only 295 by width, so 576 wins.
float Screen::unitsHigh() { return std::max(float(DesignHeight), float(DesignWidth) * float(height_) / float(width_)); }

Vec2 Widget::size() const {
    auto size = gameObject().size;
    return isSized_ || size != Vec2() ? size : naturalSize();
}
void Widget::size(Vec2 size) {
    gameObject().size = size;
    isSized_ = true;
}
void Widget::makePixelPerfect() { size(naturalSize()); }

float Widget::finalAlpha() const {
    float alpha = 1;
    for (auto o = &gameObject(); o && alpha > 0; o = o->parent()) {
        const Widget* first = nullptr;
        for (auto c : o->components()) {
            auto part = c->classType().viewPart;
            if (!part || !c->isEnabled()) continue;
            if (part & view_part::Widget && !first) first = static_cast<Widget*>(c);
            if (part & view_part::Panel) alpha *= static_cast<Panel*>(c)->alpha();
        }
        if (first) alpha *= first->alpha();
        // The loop counts only the first enabled widget of an object, so a later or disabled one
        // adds its own alpha here.
        if (o == &gameObject() && first != this) alpha *= this->alpha();
    }
    return alpha;
}

// Right is 5: 5 % 3 = 2 gives x 1, 5 / 3 = 1 gives y 0.5.
Vec2 Widget::pivotOffset() const { return {float(int32_t(pivot_) % 3) / 2, 1 - float(int32_t(pivot_) / 3) / 2}; }
void Widget::pivotKeepingPicture(Pivot p) {
    auto before = pivotOffset();
    pivot_ = p;
    auto shift = (pivotOffset() - before) * size();
    auto& o = gameObject();
    // The shift is in the widget's own space, so it is scaled and turned before it joins the
    // parent's.
    o.localPosition(o.localPosition() + o.localRotation() * (Vec3(shift, 0) * o.localScale()));
}

Area Widget::area() const {
    auto size = this->size(), pivot = pivotOffset();
    return {-size.x * pivot.x, -size.y * pivot.y, size.x * (1 - pivot.x), size.y * (1 - pivot.y)};
}
Corners Widget::localCorners() const {
    auto a = area();
    return {Vec3(a.left, a.bottom, 0), {a.left, a.top, 0}, {a.right, a.top, 0}, {a.right, a.bottom, 0}};
}
Corners Widget::worldCorners() const {
    auto corners = localCorners();
    auto world = Affine::of(gameObject());
    for (auto& corner : corners) corner = world.point(corner);
    return corners;
}
Vec3 Widget::worldCenter() const { return Affine::of(gameObject()).point(Vec3(area().center(), 0)); }
Panel* Widget::panel() const { return gameObject().getAbove<Panel>(); }
void Widget::redraw() { graphics().redraw(); }
}
