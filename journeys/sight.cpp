/*
 * Works out where widgets land on the screen, in which order, and how much shows through them.
 * seen() measures one widget into a Seen with its box, clip and order; the costlier quads are
 * built by drawn() once alphaAt() or isDrawnAt() asks. Covered picks from the list of
 * seenPictures() what other windows lay over a button, and multiplies what each lets through. It
 * keeps pointers into that list, and each Seen points to its widget, so the list must stay alive
 * and unresized, and the widgets too.
 */
#include "journeys/sight.h"
#include "engine/core/world.h"
#include "engine/view/affine.h"
#include "engine/view/collider.h"
#include "engine/view/panel.h"
#include "engine/view/screen.h"
#include <algorithm>
#include <cfloat>
#include <map>

namespace journeys {
// Textures are decoded once in a process, as long as they stay what they are.
float alphaOf(Texture& texture, Vec2 uv) {
    static std::map<std::pair<Texture*, std::string>, std::pair<uint32_t, Pixels>> known;
    if (dynamic_cast<RenderTexture*>(&texture)) return 1; // a story's picture
    auto& [version, pixels] = known[{&texture, texture.name()}];
    // exchange() stores the present version and hands back the former one, so the pixels are read
    // again only when the two differ.
    if (std::exchange(version, texture.version()) != texture.version()) pixels = texture.pixels();
    if (pixels.rgba.empty()) return 0;
    // Repeats the picture beyond its edges: 1.25 becomes 0.25, and -0.25 becomes 0.75.
    uv -= glm::floor(uv);
    auto x = size_t(uv.x * float(pixels.width)), y = size_t(uv.y * float(pixels.height));
    return float(pixels.rgba[(y * size_t(pixels.width) + x) * 4 + 3]) / 255;
}
// Overlapping quads multiply what they let through: two of alpha 0.5 leave 0.25 clear, so 0.75 is
// returned. The clip isn't looked at here; clearAt() checks it first.
float Seen::alphaAt(Vec2 p) {
    float clear = 1;
    for (auto& q : drawn()) {
        auto part = q.partAt(p);
        if (!part) continue;
        Vec2 uv(std::lerp(q.uv.left, q.uv.right, part->x), std::lerp(q.uv.bottom, q.uv.top, part->y));
        clear *= 1 - q.alpha * (q.texture ? alphaOf(*q.texture, uv) : 1);
    }
    return 1 - clear;
}

Vec2 onScreen(const Camera& camera, Vec3 place) {
    auto middle = Vec2(Screen::width(), Screen::height()) / 2.0f;
    return (Vec2(camera.worldToScreen(place)) - middle) * (Screen::unitsHigh() / float(Screen::height()));
}
Box design() {
    Vec2 half(Screen::DesignWidth / 2, Screen::DesignHeight / 2);
    return {-half, half};
}
float orderOf(const Camera& camera) { // the standard ones draw last
    auto last = Camera::standards();
    return &camera == last[1] ? INFINITY : &camera == last[0] ? FLT_MAX : camera.depth();
}
// Around the letters, which leave some of their lines free.
Area printed(const Label& label) {
    auto& text = label.layout();
    if (text.glyphs.empty()) return {};
    auto [first, last] = std::ranges::minmax(text.glyphs, {}, &PlacedGlyph::x);
    auto box = label.area();
    // The pivot shares out the height that the text leaves free: with a top of 50, a height of
    // 100, text 40 high and a pivot of 0.5, it begins at 50 - 60 * 0.5 = 20.
    float top = box.top - (box.height() - text.height) * (1 - label.pivotOffset().y);
    return {box.left + first.x, top - text.height + text.size / 10, box.left + last.x + text.size,
            top - text.size / 10};
}
Seen seen(Widget& widget) {
    auto& o = widget.gameObject();
    auto& camera = Camera::of(o.layer());
    Seen s{&widget, dynamic_cast<Label*>(&widget), &camera, {orderOf(camera), widget.renderQueue()}, design(), {}, {}};
    if (!camera.draws(o.layer())) return s; // only into a texture
    auto place = Affine::of(o);
    auto area = s.label ? printed(*s.label) : widget.area();
    for (float x : {area.left, area.right})
        for (float y : {area.bottom, area.top}) s.box.include(onScreen(camera, place.point({x, y, 0})));
    if (s.box.cut(s.clip).isEmpty()) return s;
    // Starts with the widget's own object, and each cutting panel on the way up narrows the clip
    // further. A turned panel counts with the upright box around its corners.
    for (auto above = &o; above; above = above->parent()) {
        auto panel = above->get<Panel>();
        if (!panel || !panel->isCutting()) continue;
        Box region;
        for (auto corner : panel->worldCorners()) region.include(onScreen(camera, corner));
        s.clip = s.clip.cut(region);
    }
    return s;
}
std::vector<Seen> seenPictures() {
    std::vector<Seen> all;
    for (auto root : world().roots())
        for (auto widget : root->allBelow<Widget>(false))
            if (!dynamic_cast<Label*>(widget) && widget->isVisible())
                if (auto s = seen(*widget); !s.box.cut(s.clip).isEmpty()) all.push_back(std::move(s));
    return all;
}
const std::vector<Quad>& Seen::drawn() {
    if (!quads.empty()) return quads;
    auto place = Affine::of(widget->gameObject());
    Geometry g;
    g.colour = widget->colour();
    g.colour.a = widget->finalAlpha();
    g.scale = {glm::length(place.x), glm::length(place.y)};
    widget->fill(g);
    if (widget->afterFill) widget->afterFill(*widget, g);
    bool hasEffect = label && label->effect() != Label::Effect::None && label->effectColour().a > 0;
    // With an effect, the first half of the quads is passed over: 40 vertices start at 20.
    // Dividing by 8 first keeps the start on a whole quad.
    for (size_t i = hasEffect ? g.vertices.size() / 8 * 4 : 0; i + 3 < g.vertices.size(); i += 4) { // letters come last
        auto corner = [&](size_t n) { return onScreen(*camera, place.point(g.vertices[i + n].place)); };
        auto &low = g.vertices[i], &high = g.vertices[i + 2];
        Quad q;
        q.uv = {low.uv.x, low.uv.y, high.uv.x, high.uv.y};
        q.alpha = float(low.colour.a) / 255;
        q.texture = widget->texture();
        for (auto& change : g.textures)
            if (change.from <= i) q.texture = change.texture;
        for (size_t n = 0; n < 4; ++n) q.box.include(corner(n));
        q.corner = corner(0);
        // The columns are the edges from corner 0 to 1 and to 3, and the inverse turns an offset
        // into shares of them: with edges (40, 0) and (0, 20), (10, 10) becomes (0.25, 0.5). A
        // flat quad has no inverse and is skipped.
        glm::mat2 sides(corner(1) - q.corner, corner(3) - q.corner);
        if (glm::determinant(sides) == 0) continue;
        q.toParts = glm::inverse(sides);
        quads.push_back(q);
    }
    // An empty list would have the widget filled again at each call. This quad's box is inside out
    // and holds no point, so it adds no alpha.
    if (quads.empty()) quads.push_back({}); // it was asked
    return quads;
}

const GameObject& windowOf(const GameObject& o) { // a list within it is no window of its own
    auto above = &o;
    while (above->parent()) {
        auto panel = above->get<Panel>();
        if (panel && !panel->hasClipping()) break;
        above = above->parent();
    }
    return *above;
}
bool isWithin(const GameObject* o, const GameObject& above) {
    while (o && o != &above) o = o->parent();
    return o;
}
// Any text counts for a label, but a picture is tried only at the middle of its box.
bool isDrawn(const GameObject& o) {
    for (auto widget : o.allBelow<Widget>(false)) {
        if (!widget->isVisible()) continue;
        auto s = seen(*widget);
        if (s.label ? !s.label->text().empty() : s.alphaAt(glm::mix(s.box.min, s.box.max, 0.5f)) > 0) return true;
    }
    return false;
}
Covered::Covered(const Collider& collider, std::vector<Seen>& pictures) {
    auto& o = collider.gameObject();
    auto widgets = o.allBelow<Widget>(false);
    auto first = std::ranges::find_if(widgets, [](auto w) { return w->isVisible() && w->renderQueue() >= 0; });
    if (first == widgets.end()) return;
    auto button = seen(**first);
    auto bounds = collider.bounds();
    for (auto corner : {bounds.min, bounds.max}) box.include(onScreen(*button.camera, corner));
    box = box.cut(button.clip);
    order = button.order;
    auto& window = windowOf(o);
    // A front is drawn strictly later, overlaps what is visible of the button, and belongs neither
    // to its window nor to its own children.
    for (auto& front : pictures)
        if (front.order > order && !box.cut(front.box).cut(front.clip).isEmpty() &&
            &windowOf(front.widget->gameObject()) != &window && !isWithin(&front.widget->gameObject(), o))
            fronts.push_back(&front);
}
float Covered::clearAt(Vec2 p, Look look) {
    float clear = 1;
    for (auto front : fronts)
        if (front->box.has(p) && front->clip.has(p))
            clear *= 1 - (look == Look::AtBoxes ? front->widget->finalAlpha() : front->alphaAt(p));
    return clear;
}
// Averages clearAt() over the middles of 25 equal fields: point 7 lies at (0.5, 0.3), and each
// opaque hit costs 0.04. An empty box has no fronts and gives 1, so look at box first.
float Covered::seenShare(Look look) {
    constexpr int32_t Points = 5; // each way
    float sum = 0;
    for (int32_t i = 0; i < Points * Points; ++i) {
        auto part = (Vec2(i % Points, i / Points) + 0.5f) / float(Points);
        sum += clearAt(glm::mix(box.min, box.max, part), look);
    }
    return sum / (Points * Points);
}
}
