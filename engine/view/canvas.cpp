/*
 * Turns the tree of game objects into a picture of passes, calls, vertices and indices, and finds
 * the colliders under a point. gather() flattens the tree into nodes_ and parts_, and walk() goes
 * down them to fill items_ with draw order, placement, alpha and innermost region. For each
 * camera, addPass() sorts what it sees into sorted_, lets shapes ask for places between widgets,
 * and appends geometry to picture_, with widgets cut by their panels' regions. Items, regions and
 * sorted entries are tied by index, so they hold only until the next gather(), which hits() calls
 * too. Adding indices needs an open call, and startCall() an open pass.
 */
#include "engine/view/canvas.h"
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/view/camera.h"
#include "engine/view/collider.h"
#include "engine/view/debug_overlay.h"
#include "engine/view/label.h"
#include "engine/view/panel.h"
#include "engine/view/renderer.h"
#include "engine/view/screen.h"
#include <algorithm>

namespace engine {
Canvas& Canvas::shared() {
    static auto canvas = new Canvas; // outlives everything that is drawn
    return *canvas;
}

// Signed numbers in the order of unsigned ones.
static uint64_t upper(int32_t n) { return uint64_t(uint32_t(n) ^ 0x80000000u) << 32; }
// Flipping the top bit turns -1, 0 and 1 into 0x7FFFFFFF, 0x80000000 and 0x80000001, which compare
// rightly as unsigned. upper() fills the high half and lower() the low one, so both can be joined
// with |.
static uint64_t lower(int32_t n) { return uint32_t(n) ^ 0x80000000u; }
static constexpr int32_t FirstQueue = 3000; // of a widget; what lies behind all widgets has less
// The low half stays 0, whereas a panel has lower(depth) there, which is 0 only for INT32_MIN. So
// at an equal sorting order shapes in space lie behind the panels, and placeAsked() knows them by
// that empty half.
static uint64_t behindAllPanels(int32_t sortingOrder) { return upper(sortingOrder); }

// ---- from the scenes to a list of what is seen

void Canvas::gather(bool forTouch) {
    // exchange() hands back the version of the last listing and stores the present one, so the
    // tree is listed again only after a change. Nodes and parts hold bare pointers and leave out
    // what is inactive or disabled, so the version has to change whenever any of that does.
    if (std::exchange(listedVersion_, GameObject::treeVersion()) != GameObject::treeVersion()) {
        nodes_.clear();
        parts_.clear();
        for (auto root : world().roots()) list(*root);
    }
    // Made anew on each call, because places, alphas and depths can change while the tree's
    // version stays the same.
    items_.clear();
    clips_.clear();
    panels_ = 0;
    isForTouch_ = forTouch;
    Around around;
    // What lies in no panel sorts like a panel of order 0 and depth 0. Its widget half of 0 puts
    // it behind real panels of the same order and depth, since openPanel() counts from 1.
    around.panel = upper(0) | lower(0);
    around.widget = 0;
    // `end` leads past everything below a root, so this loop meets only the roots; walk() does the
    // rest.
    for (size_t i = 0; i < nodes_.size(); i = nodes_[i].end) walk(nodes_[i], {}, around);
}

// Writes the objects parent first, each followed by all that is below it, so that a subtree is one
// unbroken range of nodes_.
void Canvas::list(GameObject& o) {
    if (!o.isActive()) return;
    auto number = nodes_.size(), firstPart = parts_.size();
    Node node{.object = &o, .firstPart = uint32_t(firstPart)};
    // Two rounds over the components: first all but the labels, then the labels. Equal depths are
    // settled by place in the list, so texts end up in front of pictures.
    for (bool isForTexts : {false, true}) {
        for (auto c : o.components()) {
            auto& type = c->classType();
            auto kind = uint8_t(type.viewPart & ~view_part::Camera);
            if (!kind || !c->isEnabled()) continue;
            // Taken before the label test, so the first enabled widget in component order becomes
            // the main one, even if it is a label.
            if (kind == view_part::Widget && !node.main) node.main = static_cast<Widget*>(c);
            if (type.is(Label::type_) != isForTexts) continue;
            parts_.push_back({c, kind});
            node.kinds |= kind;
        }
    }
    node.partCount = uint32_t(parts_.size() - firstPart);
    nodes_.push_back(node);
    for (auto child : o.children()) list(*child);
    // Reached by index, since the children may have made nodes_ grow and move.
    nodes_[number].end = uint32_t(nodes_.size());
    // A node without parts and with nothing listed below it is dropped again. As children drop out
    // first, a whole branch of empty objects vanishes from the bottom up; an empty object above
    // something seen stays, because its placement counts.
    if (nodes_.size() == number + 1 && !node.kinds) nodes_.pop_back();
}

// The returned reference holds only until the next item is added, as items_ may move then.
Canvas::Item& Canvas::addItem(What what, Component& part, const GameObject& o, const Affine& world,
                              const Around& around, int32_t depth) {
    // The index in items_ comes last in the order and settles ties: of two widgets with the same
    // panel and depth, the later one in the tree lies in front.
    DrawOrder order{around.panel, around.widget | lower(depth), 0, uint32_t(items_.size())};
    return items_.emplace_back(Item{order, &part, world, around.alpha, around.clip, o.layer(), what, false});
}

// A frame begins with empty caches, since the processor slept before it: what comes next is fetched on the way.
static void fetch(const void* from, size_t bytes) {
    for (size_t i = 0; i < bytes; i += 64) __builtin_prefetch(static_cast<const char*>(from) + i);
}

// `around` is a copy, so what this object changes reaches those below it but not its siblings. The
// order of steps matters: a panel must be open before the widgets on its own object, widgets set
// the depth that renderers take, and colliders look at the items that the objects below have
// added.
void Canvas::walk(const Node& node, const Affine& parent, Around around) {
    // Only a hint to the processor; it changes no result.
    if (auto next = &node + 3; next < nodes_.data() + nodes_.size()) {
        fetch(next->object, 128);
        if (next->main) fetch(next->main, 128);
    }
    auto world = Affine::below(parent, *node.object);
    if (node.kinds & view_part::Panel) {
        for (auto& part : partsOf(node)) {
            if (part.kind == view_part::Panel) openPanel(static_cast<Panel&>(*part.component), world, around);
        }
    }
    bool isSeen = node.main && addWidgets(node, world, around);
    // Taken after the object's own widgets, so that the items from here on are its renderers and
    // whatever comes from below.
    size_t first = items_.size();
    if (node.kinds & view_part::Renderer && !isForTouch_) addRenderers(node, world, around);
    auto end = nodes_.data() + node.end;
    for (auto below = &node + 1; below < end; below = nodes_.data() + below->end) walk(*below, world, around);
    // With a widget on the object, its colliders count only if at least one of its widgets passed
    // the alpha and region tests.
    if (node.kinds & view_part::Collider && isForTouch_ && (!node.main || isSeen))
        addColliders(node, world, around, first);
}

// Several widgets on one object share its alpha.
bool Canvas::addWidgets(const Node& node, const Affine& world, Around& around) {
    // Written into the caller's `around`, so the objects below inherit the alpha and the depth
    // even when nothing is added here.
    around.alpha *= node.main->alpha();
    around.depth = node.main->depth();
    if (around.alpha <= 0) return false;
    bool isSeen = false;
    for (auto& part : partsOf(node)) {
        if (part.kind != view_part::Widget) continue;
        auto& widget = static_cast<Widget&>(*part.component);
        if (isOutside(widget, world, around.clip)) continue;
        auto& item = addItem(What::Widget, widget, *node.object, world, around, widget.depth());
        // The main widget's alpha is already in around.alpha. With 0.5 for the main one and 0.8
        // for a second, the second is drawn with 0.4.
        if (&widget != node.main) item.alpha *= widget.alpha();
        isSeen = true;
    }
    return isSeen;
}

void Canvas::addRenderers(const Node& node, const Affine& world, const Around& around) {
    for (auto& part : partsOf(node)) {
        if (part.kind != view_part::Renderer) continue;
        auto& renderer = static_cast<Renderer&>(*part.component);
        // A shape takes the depth of the nearest widget at or above it and, coming later in the
        // list, lies in front of that widget. One without a widget on its object may ask for
        // INT32_MAX instead, in front of the whole panel's widgets.
        bool isOnTop = !node.main && renderer.isInFrontOfItsPanel();
        auto& item = addItem(What::Renderer, renderer, *node.object, world, around, isOnTop ? INT32_MAX : around.depth);
        item.isOnWidget = node.main;
        // A sorting order of its own replaces only the upper half; the panel's depth stays in the
        // lower one. An order of 0 counts as none, and the panel's remains.
        if (renderer.sortingOrder())
            item.order.panel = upper(renderer.sortingOrder()) | (item.order.panel & UINT32_MAX);
    }
}

// A collider lies where its widget lies; without one, where the hindmost widget below it does.
void Canvas::addColliders(const Node& node, const Affine& world, const Around& around, size_t first) {
    DrawOrder order{around.panel, around.widget | lower(node.main ? node.main->depth() : 0), 0, uint32_t(first)};
    const DrawOrder* hindmost = nullptr;
    // Skipped when the object has a widget. The items from `first` on include colliders from
    // below, hence the test for widgets.
    for (size_t i = first; i < items_.size() && !node.main; ++i) {
        if (items_[i].what == What::Widget && (!hindmost || items_[i].order < *hindmost)) hindmost = &items_[i].order;
    }
    // Copied now, because `hindmost` points into items_, which may move when the colliders are
    // added.
    if (hindmost) order = *hindmost;
    // What has pictures, of which none can be seen in its panel, takes no touches, even where it reaches in itself.
    auto below = std::span(&node, nodes_.data() + node.end).subspan(1);
    // No hindmost widget can mean two things: the widgets below were all left out, or there are
    // none. Only in the first case, and only inside a region, is the collider dropped; one with no
    // widgets below it still takes touches.
    if (around.clip >= 0 && !node.main && !hindmost && std::ranges::any_of(below, &Node::main)) return;
    for (auto& part : partsOf(node)) {
        if (part.kind == view_part::Collider)
            addItem(What::Collider, *part.component, *node.object, world, around, 0).order = order;
    }
}

// ---- panels and their regions

void Canvas::openPanel(Panel& panel, const Affine& world, Around& around) {
    around.panel = upper(panel.sortingOrder()) | lower(panel.depth());
    // The running number keeps panels with equal order and depth apart: all widgets of the first
    // are drawn before those of the second, whatever their depths.
    around.widget = uint64_t(++panels_) << 32;
    // Until a widget sets a depth, shapes in this panel lie in front of its widgets.
    around.depth = INT32_MAX;
    around.alpha *= panel.alpha();
    // The region of a panel further up stays in force, since around.clip is left as it was.
    if (!panel.isCutting()) return;
    auto r = panel.drawCallClipRange();
    bool isMask = panel.clipping() == Panel::Clipping::TextureMask;
    Clip clip{&panel, world.inverse(), {r.x, r.y}, {r.z, r.w}, isMask ? Vec2() : panel.clipSoftness(),
              isMask, around.clip,     {},         {}};
    // Softness of at most half the region keeps the inner, unfaded part from getting a negative
    // size, on which the cutting in cut() relies.
    clip.soft = glm::clamp(clip.soft, Vec2(0), clip.half);
    clip.worldMin = Vec2(INFINITY);
    clip.worldMax = Vec2(-INFINITY);
    for (auto corner : panel.localCorners()) {
        auto p = Vec2(world.point(corner));
        clip.worldMin = glm::min(clip.worldMin, p);
        clip.worldMax = glm::max(clip.worldMax, p);
    }
    // The fade reaches half strength at half the softness: with a softness of 20 at scale 1, the
    // box shrinks by 10 on each side.
    if (isForTouch_) { // where less than half is left of a picture, nobody sees it
        auto faded = (glm::abs(Vec2(world.x)) * clip.soft.x + glm::abs(Vec2(world.y)) * clip.soft.y) / 2.0f;
        clip.worldMin += faded;
        clip.worldMax -= faded;
    }
    // The box is narrowed to the one around it, so isOutside() needs to look at the innermost
    // region only. The exact shape of the outer regions is followed through `outer` when drawing.
    if (around.clip >= 0) {
        clip.worldMin = glm::max(clip.worldMin, clips_[size_t(around.clip)].worldMin);
        clip.worldMax = glm::min(clip.worldMax, clips_[size_t(around.clip)].worldMax);
    }
    around.clip = int32_t(clips_.size());
    clips_.push_back(clip);
}

bool Canvas::isOutside(const Widget& widget, const Affine& world, int32_t clip) const {
    if (clip < 0) return false;
    auto& c = clips_[size_t(clip)];
    auto a = widget.area();
    auto middle = Vec2(world.flat(a.center().x, a.center().y));
    auto reach = (glm::abs(Vec2(world.x)) * a.width() + glm::abs(Vec2(world.y)) * a.height()) / 2.0f;
    return glm::any(glm::greaterThan(middle - reach, c.worldMax)) ||
           glm::any(glm::lessThan(middle + reach, c.worldMin));
}

namespace {
// Cutting a convex polygon by a line adds at most one corner. Corners beyond Most are dropped, so
// the arrays can't overflow.
struct Polygon { // convex; `at` is in the panel's space
    static constexpr size_t Most = 20;
    Vertex corners[Most];
    Vec2 at[Most];
    size_t count = 0;
    void add(const Vertex& corner, Vec2 place) {
        if (count == Most) return;
        corners[count] = corner;
        at[count++] = place;
    }
};

// The 0.5 rounds to the nearest value: a quarter of the way from 10 to 20 is 12.5 and becomes 13.
Vertex between(const Vertex& a, const Vertex& b, float part) {
    auto mix = [part](uint8_t x, uint8_t y) { return uint8_t(float(x) + (float(y) - float(x)) * part + 0.5f); };
    return {glm::mix(a.place, b.place, part),
            glm::mix(a.uv, b.uv, part),
            {mix(a.colour.r, b.colour.r), mix(a.colour.g, b.colour.g), mix(a.colour.b, b.colour.b),
             mix(a.colour.a, b.colour.a)}};
}

// The part of a polygon on one side of a line across an axis.
Polygon half(const Polygon& whole, int32_t axis, float line, bool isAbove) {
    Polygon out;
    float sign = isAbove ? 1 : -1;
    for (size_t i = 0; i < whole.count; ++i) {
        size_t next = (i + 1) % whole.count;
        // The sign turns the distances so that the side to keep is positive for either direction.
        float here = (whole.at[i][axis] - line) * sign, there = (whole.at[next][axis] - line) * sign;
        if (here >= 0) out.add(whole.corners[i], whole.at[i]);
        // A corner exactly on the line was already added above and makes no crossing, so it isn't
        // added twice.
        if ((here > 0 && there < 0) || (here < 0 && there > 0)) {
            // With distances of 30 and -10 the crossing lies at 30 / 40 = 0.75 of the edge.
            float part = here / (here - there);
            out.add(between(whole.corners[i], whole.corners[next], part), glm::mix(whole.at[i], whole.at[next], part));
        }
    }
    // A polygon that only touches the line leaves one or two corners, which enclose nothing.
    if (out.count < 3) out.count = 0;
    return out;
}
}

// Cuts a polygon, given in world space, by one region and hands the pieces to the region around
// it, until none is left and addPolygon() takes them.
void Canvas::cut(const Vertex* polygon, size_t count, int32_t number) {
    if (number < 0) return addPolygon(polygon, count);
    auto& clip = clips_[size_t(number)];
    Polygon whole;
    Vec2 min(INFINITY), max(-INFINITY);
    for (size_t i = 0; i < count; ++i) {
        auto& corner = polygon[i];
        auto at = Vec2(clip.toPanel.point(corner.place)) - clip.center;
        min = glm::min(min, at);
        max = glm::max(max, at);
        whole.add(corner, at);
    }
    auto inner = clip.half - clip.soft;
    // Entirely in the unfaded part: passed on whole, without new corners.
    if (glm::all(glm::greaterThanEqual(min, -inner)) && glm::all(glm::lessThanEqual(max, inner)))
        return cut(polygon, count, clip.outer);

    // Soft edges become fading colours: the shape is cut where the fading begins.
    Polygon columns[3], pieces[9];
    size_t columnCount = 0, pieceCount = 0;
    // Cuts along one axis into up to three strips: fading in, full, fading out. With half 100 and
    // softness 20 the lines lie at -100, -80, 80 and 100. A hard edge gives a single strip. Three
    // columns of three strips each fill the nine pieces at most.
    auto split = [&](const Polygon& from, int32_t axis, Polygon* out, size_t& count) {
        auto inside = half(half(from, axis, -clip.half[axis], true), axis, clip.half[axis], false);
        if (!inside.count) return;
        if (clip.soft[axis] <= 0) {
            out[count++] = inside;
            return;
        }
        auto low = half(inside, axis, -inner[axis], false), rest = half(inside, axis, -inner[axis], true);
        auto high = half(rest, axis, inner[axis], true), middle = half(rest, axis, inner[axis], false);
        for (auto part : {&low, &middle, &high}) {
            if (part->count) out[count++] = *part;
        }
    };
    split(whole, 0, columns, columnCount);
    for (size_t i = 0; i < columnCount; ++i) split(columns[i], 1, pieces, pieceCount);
    for (size_t i = 0; i < pieceCount; ++i) {
        for (size_t k = 0; k < pieces[i].count; ++k) {
            auto& corner = pieces[i].corners[k];
            float clear = 1;
            // The fades of both axes multiply. With half 100 and softness 20, a corner at (90, 95)
            // gets 0.5 * 0.25 = 0.125. A hard axis is left out, which also avoids dividing by
            // zero.
            for (int32_t axis = 0; axis < 2; ++axis) {
                if (clip.soft[axis] > 0)
                    clear *=
                        std::clamp((clip.half[axis] - std::abs(pieces[i].at[k][axis])) / clip.soft[axis], 0.0f, 1.0f);
            }
            if (clear < 1) corner.colour = corner.colour.faded(clear);
        }
        // The faded colours go along, so fading in the outer region comes on top of this one.
        cut(pieces[i].corners, pieces[i].count, clip.outer);
    }
}

// Spreads a fan from the first corner, which is right only for convex shapes. Five corners give 3
// triangles and 9 indices. At least three corners are needed, as count - 2 is unsigned and would
// wrap below two.
void Canvas::addPolygon(const Vertex* polygon, size_t count) {
    auto first = uint32_t(picture_.vertices.size());
    picture_.vertices.insert(picture_.vertices.end(), polygon, polygon + count);
    for (uint32_t i = 2; i < count; ++i) {
        for (uint32_t corner : {0u, i - 1, i}) picture_.indices.push_back(first + corner);
    }
    picture_.calls.back().indexCount += uint32_t(count - 2) * 3;
}

// The short way for quads that no region touches. The regions are tried from the inside out; at
// the first one where a corner leaves the unfaded part, cut() takes over from there, since the
// regions further in already hold the quad whole.
void Canvas::addQuad(const Vertex* corners, int32_t number) {
    for (int32_t n = number; n >= 0; n = clips_[size_t(n)].outer) {
        auto& clip = clips_[size_t(n)];
        auto inner = clip.half - clip.soft;
        for (size_t i = 0; i < 4; ++i) {
            auto at = glm::abs(Vec2(clip.toPanel.point(corners[i].place)) - clip.center);
            if (at.x <= inner.x && at.y <= inner.y) continue;
            return cut(corners, 4, n);
        }
    }
    auto first = uint32_t(picture_.vertices.size());
    picture_.vertices.insert(picture_.vertices.end(), corners, corners + 4);
    uint32_t indices[] = {first, first + 1, first + 2, first, first + 2, first + 3};
    picture_.indices.insert(picture_.indices.end(), indices, indices + 6);
    picture_.calls.back().indexCount += 6;
}

// ---- from the list to vertices

void Canvas::startCall(Texture* texture, Material* material, int32_t object, uint32_t mask) {
    auto& calls = picture_.calls;
    // Only calls of the present pass may be continued or removed; an earlier pass has counted its
    // own already.
    if (calls.size() > picture_.passes.back().firstCall) {
        auto& last = calls.back();
        // Same state: the open call simply grows. A call is one unbroken run of indices, so only
        // the last one can.
        if (last.texture == texture && last.material == material && last.object == object && last.mask == mask) return;
        // A call that got no indices, for instance because its quads were cut away, gives up its
        // place.
        if (!last.indexCount) calls.pop_back();
    }
    uint32_t textures = 0; // with each picture that has come all is drawn anew
    eachPicture(texture, material, [&](auto& shown) { textures += shown.version(); });
    auto firstIndex = uint32_t(picture_.indices.size());
    calls.push_back({texture, material, textures, material ? material->version() : 0, firstIndex, 0, object, mask});
}

void Canvas::addWidget(Item& item, const CameraPass& pass, float pixelsPerUnit) {
    auto& widget = static_cast<Widget&>(*item.part);
    auto& g = geometry_;
    g.vertices.clear();
    g.textures.clear();
    g.colour = widget.colour();
    // item.alpha already holds the alphas of the panels and widgets above, so it replaces the
    // colour's own.
    g.colour.a = item.alpha;
    auto& w = item.world;
    g.scale = {glm::length(w.x), glm::length(w.y)};
    // Upright means neither turned nor mirrored, under a camera for which a unit has a fixed size
    // in pixels. Only then is the origin in pixels worked out: 0 across a view 800 wide becomes
    // 400.
    g.isUpright = pixelsPerUnit > 0 && w.x.x > 0 && w.x.y == 0 && w.x.z == 0 && w.y.x == 0 && w.y.y > 0 && w.y.z == 0;
    g.pixels = pixelsPerUnit > 0 ? pixelsPerUnit : 1;
    if (g.isUpright) {
        auto place = pass.toScreen * glm::vec4(w.origin, 1);
        g.originInPixels = {(place.x + 1) / 2 * float(pass.width), (place.y + 1) / 2 * float(pass.height)};
    }
    widget.fill(g);
    if (widget.afterFill) widget.afterFill(widget, g);
    if (g.vertices.size() < 4) return;

    // A widget's own material wins. Otherwise the nearest panel with a mask lends one, kept per
    // region number across frames; its values are set anew each time, as the same number may
    // belong to another panel after the next gather().
    Material* material = widget.material();
    for (int32_t n = item.clip; n >= 0 && !material; n = clips_[size_t(n)].outer) {
        if (!clips_[size_t(n)].isMask) continue;
        auto& panel = *clips_[size_t(n)].panel;
        static const Ptr<Shader> shader = Shader::find("Unlit/Transparent Colored (TextureClip)");
        size_t number = size_t(n);
        if (maskMaterials_.size() <= number) maskMaterials_.resize(number + 1);
        if (!maskMaterials_[number]) maskMaterials_[number] = Material::create(shader);
        material = maskMaterials_[number];
        auto r = panel.drawCallClipRange();
        material->texture("_ClipTex", panel.clipTexture());
        // Offset and scale that take the region to -1..1: with center 50 and half 100 they are
        // -0.5 and 0.01, so 150 becomes 1.
        material->vector("_ClipRange0", {-r.x / r.z, -r.y / r.w, 1 / r.z, 1 / r.w});
        auto turn = panel.clipTextureRotateInfo();
        material->vector("_ClipRotateInfo", {-turn.x / r.z, -turn.y / r.w, turn.z, 0});
        material->matrix("_PanelSpaceMatrix", clips_[number].toPanel.matrix());
    }

    addGeometry(w, item.clip, widget.texture(), material);
}
void Canvas::addGeometry(const Affine& world, int32_t clip, Texture* texture, Material* material) {
    auto& g = geometry_;
    startCall(texture, material);
    size_t change = 0;
    // Four vertices make a quad; a rest of fewer than four is ignored.
    for (size_t i = 0; i + 3 < g.vertices.size(); i += 4) {
        // `from` is a vertex index and has to rise through the list, for `change` never goes back.
        // Changes with no quad between them leave no calls behind.
        for (; change < g.textures.size() && g.textures[change].from <= i; ++change)
            startCall(g.textures[change].texture, material);
        // Moved to world space in place, so a filled geometry can go through here only once.
        for (size_t k = i; k < i + 4; ++k) g.vertices[k].place = world.point(g.vertices[k].place);
        addQuad(&g.vertices[i], clip);
    }
}

void Canvas::addOverlay() {
    CameraPass pass{};
    std::memset(static_cast<void*>(&pass), 0, sizeof pass);
    pass.width = Screen::width();
    pass.height = Screen::height();
    pass.firstCall = uint32_t(picture_.calls.size());
    pass.toScreen = Matrix(1);
    // Takes pixels to -1..1: in a width of 800, x = 400 becomes 400 * 2 / 800 - 1 = 0.
    pass.toScreen[0][0] = 2 / float(pass.width);
    pass.toScreen[1][1] = 2 / float(pass.height);
    pass.toScreen[3] = {-1, -1, 0, 1};
    picture_.passes.push_back(pass);
    // Drops the colour, scale and texture changes that the last widget left.
    geometry_ = {};
    geometry_.isUpright = true;
    DebugOverlay::fill(geometry_);
    addGeometry({}, -1, nullptr, nullptr);
    picture_.passes.back().callCount = uint32_t(picture_.calls.size()) - pass.firstCall;
}

void Canvas::addRenderer(Item& item, Camera& camera) {
    static const Property PanelSpace("_PanelSpaceMatrix"), ClipHeight("_ClipSharpnessY"), Stencil("_StencilComp");
    auto& renderer = static_cast<Renderer&>(*item.part);
    for (size_t i = 0; i < renderer.beforeDraw.size(); ++i) renderer.beforeDraw[i](camera);
    // Shared between calls, hence emptied first.
    static Triangles shape;
    shape.vertices.clear();
    shape.indices.clear();
    shape.parts.clear();
    renderer.shape(shape, camera);
    if (shape.parts.empty()) shape.begin(0);
    // A shape's indices count from its own first vertex and are shifted by this. Unlike widgets,
    // shapes are not cut by the regions here.
    auto firstVertex = uint32_t(picture_.vertices.size());
    picture_.vertices.insert(picture_.vertices.end(), shape.vertices.begin(), shape.vertices.end());
    for (size_t i = 0; i < shape.parts.size(); ++i) {
        // A part ends where the next begins, the last one with the indices.
        size_t from = shape.parts[i].firstIndex,
               to = i + 1 < shape.parts.size() ? shape.parts[i + 1].firstIndex : shape.indices.size();
        if (to <= from) continue;
        auto material = renderer.sharedMaterial(size_t(shape.parts[i].material));
        if (!material) material = renderer.sharedMaterial();
        auto texture = material && material->mainTexture() ? material->mainTexture() : renderer.standardTexture();
        auto shader = material ? material->shader() : nullptr;
        int32_t object = -1;
        // Each such part gets its own matrix and thus its own call. The others keep -1, so
        // neighbours with equal state can share one.
        if (shader && (shader->has(PanelSpace) || shader->has(ClipHeight))) {
            object = int32_t(picture_.objects.size());
            picture_.objects.push_back(item.world.inverse().matrix());
        }
        if (shader && shader->usesDepth()) picture_.passes.back().usesDepth = true;
        if (renderer.mask() != Renderer::Mask::None || (shader && shader->has(Stencil)))
            picture_.passes.back().usesDepth = true;
        startCall(texture, material, object, uint32_t(renderer.mask()));
        for (size_t k = from; k < to; ++k) picture_.indices.push_back(firstVertex + shape.indices[k]);
        picture_.calls.back().indexCount += uint32_t(to - from);
    }
}

CameraPass Canvas::beginPass(Camera& camera, const Matrix& toCamera) {
    auto target = camera.target();
    auto view = camera.viewport();
    float wide = float(target ? target->width() : Screen::width()),
          high = float(target ? target->height() : Screen::height());
    CameraPass pass{};
    std::memset(static_cast<void*>(&pass), 0, sizeof pass); // compared as bytes
    pass.target = target;
    pass.left = int32_t(view.x * wide);
    pass.bottom = int32_t(view.y * high);
    pass.width = camera.pixelWidth();
    pass.height = camera.pixelHeight();
    pass.clear = uint32_t(camera.clear());
    pass.background = Tint(camera.background());
    pass.firstCall = uint32_t(picture_.calls.size());
    pass.isMirrored = camera.isMirrored();
    pass.toScreen = camera.projection() * toCamera;
    // Asked before the pass is added, or it would find itself.
    bool isFirst = !target && std::ranges::none_of(picture_.passes, [](auto& p) { return !p.target; });
    if (isFirst && camera.clear() != Camera::Clear::Colour) { // what the last frame left is not to be relied on
        pass.clear = uint32_t(Camera::Clear::Colour);
        pass.background = Tint(0, 0, 0);
    }
    // Callbacks and effects can change the result even when the passes and calls are the same as
    // before.
    if (!camera.afterDraw.empty() || !camera.effects.empty()) {
        pass.camera = &camera;
        pass.usesDepth = !camera.effects.empty();
        picture_.isAlwaysDrawn = true;
    }
    picture_.passes.push_back(pass);
    return pass;
}

void Canvas::sortSeen(const Camera& camera, const Matrix& toCamera) {
    sorted_.clear();
    for (uint32_t i = 0; i < items_.size(); ++i) {
        auto& item = items_[i];
        if (!camera.draws(item.layer)) continue;
        // A copy, since each camera may rearrange it and the item's own order must stay for the
        // next one.
        auto& seen = sorted_.emplace_back(Seen{item.order, i}).order;
        bool isShape = item.what == What::Renderer && !item.isOnWidget;
        if (!isShape && !camera.isByDistance()) continue;
        float distance = (toCamera * glm::vec4(item.world.origin, 1)).z;
        // In thousandths of a unit, turned round so that nearer is larger: 5 gives 2147478647 and
        // 10 gives 2147473647, which sorts further back.
        auto nearness = uint32_t(INT32_MAX - int32_t(std::clamp(distance * 1000, -1e9f, 1e9f)));
        if (camera.isByDistance()) {
            // Distance takes the place of the panel's number, while the panel's sorting order and
            // depth still come first and the widget's depth decides among equals.
            seen.widget = uint64_t(nearness) << 32 | (item.order.widget & UINT32_MAX);
            continue;
        }
        seen.nearness = nearness;
        // In a panel, or under a straight camera, nearness only decides between shapes of equal
        // panel and depth.
        if (camera.isStraight() || item.order.widget >> 32) continue;
        // Shapes in space: by their material's queue, then by distance.
        auto& renderer = static_cast<Renderer&>(*item.part);
        auto material = renderer.sharedMaterial();
        auto shader = material ? material->shader() : nullptr;
        // Opaque shapes come before blended ones unless the material names a queue.
        int32_t usual = shader && shader->blend() == Blend::Opaque ? 2000 : 3000;
        seen.panel = behindAllPanels(renderer.sortingOrder());
        seen.widget = uint64_t(material && material->renderQueue() >= 0 ? material->renderQueue() : usual);
    }
    std::ranges::sort(sorted_, {}, &Seen::order);
}

// Widgets are numbered as they come. A shape in a panel may ask for a place right in front of one of them.
void Canvas::placeAsked() {
    asking_.clear();
    auto asks = [this](const Seen& seen) {
        auto& item = items_[seen.item];
        // Shapes on a widget stay with it, and those sorted by queue in sortSeen() have an empty
        // lower half and need no second placing.
        if (item.what != What::Renderer || item.isOnWidget || !(seen.order.panel & UINT32_MAX)) return false;
        auto material = static_cast<Renderer*>(item.part)->sharedMaterial();
        if (!material || material->renderQueue() < 0) return false;
        asking_.emplace_back(material->renderQueue(), seen.item);
        return true;
    };
    // The shapes that ask are taken out first, so the numbers below count only what stays.
    std::erase_if(sorted_, asks);
    for (size_t i = 0; i < sorted_.size(); ++i) {
        auto& item = items_[sorted_[i].item];
        // The number is the place in the list, counting shapes too: a widget at index 2 gets 3002.
        // Each further camera that draws the widget overwrites it.
        if (item.what == What::Widget) static_cast<Widget*>(item.part)->renderQueue_ = FirstQueue + int32_t(i);
    }
    // Highest queue first, so that inserting one doesn't shift the places still to come. Among
    // equal queues the later item goes in first and ends up in front.
    std::ranges::sort(asking_, std::greater());
    for (auto [queue, item] : asking_) {
        // Queue 3002 gives place 3, right in front of the widget numbered 3002. Numbers below the
        // range go to the very back, those above it to the front.
        auto place = std::clamp(queue - FirstQueue + 1, 0, int32_t(sorted_.size()));
        sorted_.insert(sorted_.begin() + place, Seen{items_[item].order, item});
    }
}

void Canvas::addPass(Camera& camera) {
    // Run before the camera's matrix is read, so a callback may still move the camera.
    for (size_t i = 0; i < camera.beforeDraw.size(); ++i) camera.beforeDraw[i](camera);
    auto toCamera = camera.worldToCamera();
    auto pass = beginPass(camera, toCamera);
    sortSeen(camera, toCamera);
    placeAsked();

    float pixelsPerUnit = 0;
    bool looksAhead = toCamera[0] == glm::vec4(1, 0, 0, 0) && toCamera[1] == glm::vec4(0, 1, 0, 0);
    // With a height of 720 and a seen half of 5, a unit is 72 pixels. It goes back to 0, meaning
    // no fixed size, when the view is turned or mirrored.
    if (camera.isStraight()) pixelsPerUnit = float(pass.height) / (2 * camera.seenHalf());
    if (!looksAhead || camera.isMirrored()) pixelsPerUnit = 0;
    for (size_t i = 0; i < sorted_.size(); ++i) {
        auto& item = items_[sorted_[i].item];
        if (i + 3 < sorted_.size()) fetch(items_[sorted_[i + 3].item].part, 320);
        // One part that throws is logged and the rest of the picture still comes.
        try {
            if (item.what == What::Widget)
                addWidget(item, pass, pixelsPerUnit);
            else
                addRenderer(item, camera);
        } catch (const std::exception& e) {
            log::error(item.part->gameObject().path() + ": " + item.part->classType().name +
                       " can't be drawn: " + e.what());
        }
    }
    auto& done = picture_.passes.back();
    // The last call has no successor in startCall() to remove it when empty.
    if (picture_.calls.size() > done.firstCall && !picture_.calls.back().indexCount) picture_.calls.pop_back();
    done.callCount = uint32_t(picture_.calls.size()) - done.firstCall;
}

void Canvas::fill() {
    auto& letters = glyphAtlas();
    letters.beginFrame();
    for (int32_t tries = 0; tries < 5; ++tries) { // again when the letters' atlas was emptied on the way
        auto filling = letters.filling();
        gather(false);
        picture_.clear();
        cameras_ = Camera::all();
        for (auto camera : cameras_) addPass(*camera);
        for (auto camera : Camera::standards()) {
            if (camera->layers()) addPass(*camera);
        }
        if (DebugOverlay::isSeen()) addOverlay();
        // Otherwise quads filled earlier in this try point at letters that are gone from the
        // atlas. After five tries the last picture stands as it is.
        if (filling == letters.filling()) return;
    }
}
// Sorts for the cameras without running their callbacks or filling vertices; placeAsked() leaves
// the numbers on the widgets.
void Canvas::order() {
    gather(false);
    auto place = [this](Camera& camera) {
        sortSeen(camera, camera.worldToCamera());
        placeAsked();
    };
    for (auto camera : Camera::all()) place(*camera);
    for (auto camera : Camera::standards()) place(*camera);
}
void Canvas::draw() {
    fill();
    graphics().draw(picture_);
}
void Canvas::drawNow(Camera& one) {
    if (!graphics().isOpen()) return;
    gather(false);
    // The frame's picture is set aside, so that this pass starts from an empty one, and put back
    // afterwards. The items are not: they stay as gathered here.
    auto frame = std::exchange(picture_, {});
    addPass(one);
    graphics().drawPasses(picture_);
    picture_ = std::move(frame);
    graphics().redraw();
}

// ---- touches

const std::vector<Canvas::Hit>& Canvas::hits(const Camera& camera, Vec2 pixels) {
    // Replaces the items and regions of the last drawing with those for touches; picture_ is left
    // alone.
    gather(true);
    auto& found = hits_;
    found.clear();
    auto ray = camera.rayAt(pixels);
    for (auto& item : items_) {
        if (item.what != What::Collider || !camera.draws(item.layer)) continue;
        auto& collider = static_cast<Collider&>(*item.part);
        auto distance = collider.hit(ray, item.world);
        if (!distance) continue;
        bool isCutOff = false;
        // The point has to lie within each region up to the outermost. The full size counts here,
        // soft edges included.
        for (int32_t n = item.clip; n >= 0 && !isCutOff; n = clips_[size_t(n)].outer) {
            auto& clip = clips_[size_t(n)];
            auto at = glm::abs(Vec2(clip.toPanel.point(ray.point(*distance))) - clip.center);
            isCutOff = at.x > clip.half.x || at.y > clip.half.y;
        }
        if (!isCutOff) found.push_back({&collider, item.order, *distance});
    }
    bool isByDistance = !camera.isStraight();
    // Colliders can share an order when objects without widgets take it from the same widget
    // below. Being stable, the sort keeps them as walk() added them, the inner object before the
    // outer.
    std::ranges::stable_sort(
        found, [&](auto& a, auto& b) { return isByDistance ? a.distance < b.distance : b.order < a.order; });
    return found;
}
}
