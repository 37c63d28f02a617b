#include "journeys/words_watch.h"
#include "engine/core/world.h"
#include "engine/view/affine.h"
#include "engine/view/camera.h"
#include "engine/view/canvas.h"
#include "engine/view/panel.h"
#include "engine/view/screen.h"
#include "engine/view/scroll_view.h"
#include "journeys/marked_texts.h"
#include <cfloat>
#include <gtest/gtest.h>

namespace journeys {
namespace {
constexpr double Pause = 0.06; // between two looks
constexpr float Step = 2;      // units between the points at which letters are looked at
constexpr float Opaque = 0.6f; // hides what lies behind
constexpr float Overlap = 30;  // square units: less is an accent that touches the line above
constexpr float Readable = 11; // units; a label that is small by itself is meant so

struct Box { // on the screen, in units from its middle
    Vec2 min{INFINITY}, max{-INFINITY};
    void include(Vec2 p) {
        min = glm::min(min, p);
        max = glm::max(max, p);
    }
    bool isEmpty() const { return min.x >= max.x || min.y >= max.y; }
    bool has(Vec2 p) const { return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y; }
    bool contains(const Box& o) const { return has(o.min) && has(o.max); }
    float size() const { return (max.x - min.x) * (max.y - min.y); }
    Box cut(const Box& by) const { return {glm::max(min, by.min), glm::min(max, by.max)}; }
};
struct Quad {
    Box box;
    Area uv;
    float alpha;
    Texture* texture;
};
struct Seen {
    Widget* widget;
    Label* label; // or it is a picture
    const Camera* camera;
    std::pair<float, int32_t> order;
    Box clip, box;
    std::vector<Quad> quads; // letters or parts of the picture, once somebody asks for them
    const std::vector<Quad>& drawn();
    bool isDrawnAt(Vec2 p) {
        return std::ranges::any_of(drawn(), [p](auto& q) { return q.box.has(p); });
    }
    float alphaAt(Vec2 p);
};

// Textures are decoded once in a process, as long as they stay what they are.
float alphaOf(Texture& texture, Vec2 uv) {
    static std::map<std::pair<Texture*, std::string>, std::pair<uint32_t, Pixels>> known;
    if (dynamic_cast<RenderTexture*>(&texture)) return 1; // a story's picture
    auto& [version, pixels] = known[{&texture, texture.name()}];
    if (std::exchange(version, texture.version()) != texture.version()) pixels = texture.pixels();
    if (pixels.rgba.empty()) return 0;
    uv -= glm::floor(uv);
    auto x = size_t(uv.x * float(pixels.width)), y = size_t(uv.y * float(pixels.height));
    return float(pixels.rgba[(y * size_t(pixels.width) + x) * 4 + 3]) / 255;
}
float Seen::alphaAt(Vec2 p) {
    float clear = 1;
    for (auto& q : drawn()) {
        if (!q.box.has(p)) continue;
        auto part = (p - q.box.min) / (q.box.max - q.box.min);
        Vec2 uv(std::lerp(q.uv.left, q.uv.right, part.x), std::lerp(q.uv.bottom, q.uv.top, part.y));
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
    float top = box.top - (box.height() - text.height) * (1 - label.pivotOffset().y);
    return {box.left + first.x, top - text.height + text.size / 10, box.left + last.x + text.size,
            top - text.size / 10};
}
Seen seen(Widget& widget) {
    auto& o = widget.gameObject();
    auto& camera = Camera::of(o.layer());
    Seen s{&widget, dynamic_cast<Label*>(&widget), &camera, {orderOf(camera), widget.renderQueue()}, design(), {}, {}};
    if (camera.target()) return s;
    auto place = Affine::of(o);
    auto area = s.label ? printed(*s.label) : widget.area();
    for (float x : {area.left, area.right})
        for (float y : {area.bottom, area.top}) s.box.include(onScreen(camera, place.point({x, y, 0})));
    if (s.box.cut(s.clip).isEmpty()) return s;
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
    for (size_t i = hasEffect ? g.vertices.size() / 8 * 4 : 0; i + 3 < g.vertices.size(); i += 4) { // letters come last
        auto &low = g.vertices[i], &high = g.vertices[i + 2];
        Quad q{{}, {low.uv.x, low.uv.y, high.uv.x, high.uv.y}, float(low.colour.a) / 255, widget->texture()};
        for (auto& change : g.textures)
            if (change.from <= i) q.texture = change.texture;
        for (auto corner : {low.place, high.place}) q.box.include(onScreen(*camera, place.point(corner)));
        quads.push_back(q);
    }
    if (quads.empty()) quads.push_back({}); // it was asked
    return quads;
}
bool isBelow(const Label& label, const char* part) { return label.gameObject().path().find(part) != std::string::npos; }
// Numbers fly up from whoever is hit, and are gone in a moment.
bool isPassing(const Label& label) { return isBelow(label, "/Battle/Pop/"); }
// The finger moves lists and maps.
bool isMoved(const Label& label) {
    return label.gameObject().getAbove<ScrollView>() || isBelow(label, "/Map/dispRoot/");
}
// A story's picture hides the screen below it, and no widget draws it.
bool isStory(const Label& label) { return isBelow(label, "/Icons/Script/"); }
std::string quoted(const Label& label) { return "\"" + withoutMarks(label.text()) + "\""; }
}

void WordsWatch::tell(const Label& label, const std::string& fault) {
    if (told.insert(label.gameObject().path()).second)
        ADD_FAILURE() << label.gameObject().path() << ": " << quoted(label) << fault;
}
void WordsWatch::judge(const std::set<const Label*>& fresh) {
    Canvas::shared().order();
    std::vector<Seen> words, pictures;
    for (auto& [label, rest] : resting)
        if (rest.isStill && !isPassing(*label))
            if (auto s = seen(*label); !s.box.cut(s.clip).isEmpty()) words.push_back(std::move(s));
    std::ranges::sort(words, {}, &Seen::order);
    auto isClear = [&](const Seen& s, Vec2 p) { // nothing opaque lies in front
        if (pictures.empty()) pictures = seenPictures();
        float clear = 1;
        for (auto& front : pictures)
            if (front.order > s.order && front.box.has(p) && front.clip.has(p)) clear *= 1 - front.alphaAt(p);
        return clear > 1 - Opaque;
    };
    auto count = [](const Box& where, auto isCounted) { // in square units
        float sum = 0;
        for (float y = where.min.y + Step / 2; y < where.max.y; y += Step)
            for (float x = where.min.x + Step / 2; x < where.max.x; x += Step)
                if (isCounted(Vec2(x, y))) sum += Step * Step;
        return sum;
    };
    auto isSeen = [&](Seen& s) {
        float whole = count(s.box, [&](Vec2 p) { return s.isDrawnAt(p); });
        return count(s.box, [&](Vec2 p) { return s.isDrawnAt(p) && s.clip.has(p) && isClear(s, p); }) > whole / 10;
    };
    for (auto& s : words) {
        if (!fresh.contains(s.label)) continue;
        if (!design().contains(s.box) && !isMoved(*s.label) && isSeen(s)) {
            auto isBeyond = [&](Vec2 p) { return s.isDrawnAt(p) && !design().has(p); };
            if (count(s.box, isBeyond) >= Overlap) tell(*s.label, " reaches beyond the screen");
        }
        if (!s.label->layout().fits && isSeen(s)) tell(*s.label, " is cut");
        float size = s.label->printedFontSize();
        bool isMarked = s.label->text().find("[url=!") != std::string::npos; // longer than the game's own
        if (size < float(s.label->fontSize()) && size < Readable && !isMarked && isSeen(s))
            tell(*s.label, " is shrunk to " + std::to_string(int32_t(size)) + " units");
    }
    for (size_t i = 0; i < words.size(); ++i) {
        for (size_t k = i + 1; k < words.size(); ++k) {
            auto &behind = words[i], &front = words[k];
            if (!fresh.contains(behind.label) && !fresh.contains(front.label)) continue;
            auto both = behind.box.cut(behind.clip).cut(front.box).cut(front.clip);
            if (both.isEmpty() || isStory(*front.label) != isStory(*behind.label)) continue;
            auto isOver = [&](Vec2 p) { return behind.isDrawnAt(p) && front.isDrawnAt(p) && isClear(behind, p); };
            if (both.size() >= Overlap && count(both, isOver) >= Overlap)
                tell(*front.label, " lies over " + quoted(*behind.label) + " of " + behind.label->gameObject().path());
        }
    }
}
void WordsWatch::look() {
    if (world().clock.realTime < next) return;
    next = world().clock.realTime + Pause;
    std::map<Label*, Rest> now;
    std::set<const Label*> fresh; // have just come to rest
    for (auto root : world().roots()) {
        for (auto label : root->allBelow<Label>(false)) {
            if (label->text().empty() || label->finalAlpha() < 0.95f) continue; // it comes or goes
            auto before = resting.find(label);
            Rest rest{label->worldCenter(), label->text().size()}; // clocks go on
            rest.isStill = before != resting.end() && before->second.isLike(rest);
            if (rest.isStill && judged.emplace(label, rest.length).second) fresh.insert(label);
            now[label] = rest;
        }
    }
    resting = std::move(now);
    if (!fresh.empty()) judge(fresh);
}
}
