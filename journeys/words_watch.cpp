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
constexpr int32_t Still = 3;   // looks after which words rest
constexpr float Step = 2;      // units between the points at which letters are looked at
constexpr float Opaque = 0.6f; // hides what lies behind
constexpr float Overlap = 30;  // square units: less is an accent that touches the line above
constexpr float Readable = 9;  // units; a label that is small by itself is meant so

struct Box { // on the screen, in units from its middle
    Vec2 min{INFINITY}, max{-INFINITY};
    void include(Vec2 p) {
        min = glm::min(min, p);
        max = glm::max(max, p);
    }
    bool isEmpty() const { return min.x >= max.x || min.y >= max.y; }
    bool has(Vec2 p) const { return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y; }
    Box cut(const Box& by) const { return {glm::max(min, by.min), glm::min(max, by.max)}; }
};
struct Quad {
    Box box;
    Area uv;
    float alpha;
    Texture* texture;
};
struct Seen {
    const Widget* widget;
    const Label* label; // or it is a picture
    std::pair<float, int32_t> order;
    Box clip, box;
    std::vector<Quad> quads;
    bool hasLetterAt(Vec2 p) const {
        return clip.has(p) && std::ranges::any_of(quads, [p](auto& q) { return q.box.has(p); });
    }
    float alphaAt(Vec2 p) const;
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
float Seen::alphaAt(Vec2 p) const {
    float clear = 1;
    for (auto& q : quads) {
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
Seen seen(Widget& widget) {
    auto& o = widget.gameObject();
    auto& camera = Camera::of(o.layer());
    auto label = dynamic_cast<Label*>(&widget);
    Seen s{&widget, label, {orderOf(camera), widget.renderQueue()}, design(), {}, {}};
    for (auto above = &o; above; above = above->parent()) {
        auto panel = above->get<Panel>();
        if (!panel || !panel->isCutting()) continue;
        Box region;
        for (auto corner : panel->worldCorners()) region.include(onScreen(camera, corner));
        s.clip = s.clip.cut(region);
    }
    if (s.clip.isEmpty() || camera.target()) return s;
    auto place = Affine::of(o);
    Geometry g;
    g.colour = widget.colour();
    g.colour.a = widget.finalAlpha();
    g.scale = {glm::length(place.x), glm::length(place.y)};
    widget.fill(g);
    if (widget.afterFill) widget.afterFill(widget, g);
    bool hasEffect = label && label->effect() != Label::Effect::None && label->effectColour().a > 0;
    for (size_t i = hasEffect ? g.vertices.size() / 8 * 4 : 0; i + 3 < g.vertices.size(); i += 4) { // letters come last
        auto &low = g.vertices[i], &high = g.vertices[i + 2];
        Quad q{{}, {low.uv.x, low.uv.y, high.uv.x, high.uv.y}, float(low.colour.a) / 255, widget.texture()};
        for (auto& change : g.textures)
            if (change.from <= i) q.texture = change.texture;
        for (auto corner : {low.place, high.place}) q.box.include(onScreen(camera, place.point(corner)));
        s.box.include(q.box.min);
        s.box.include(q.box.max);
        s.quads.push_back(q);
    }
    return s;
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

void WordsWatch::tell(const Label& label, const std::string& fault) const {
    if (told.insert(label.gameObject().path()).second)
        ADD_FAILURE() << label.gameObject().path() << ": " << quoted(label) << fault;
}
void WordsWatch::judge() const {
    Canvas::shared().fill(); // gives each widget its place in the picture
    std::vector<Seen> all;
    for (auto root : world().roots())
        for (auto widget : root->allBelow<Widget>(false))
            if (widget->isVisible())
                if (auto s = seen(*widget); !s.box.cut(s.clip).isEmpty()) all.push_back(std::move(s));
    std::ranges::sort(all, {}, &Seen::order);
    std::vector<std::pair<const Seen*, std::vector<Vec2>>> words; // and where they are seen
    for (auto& s : all) {
        auto rest = resting.find(s.label);
        if (rest == resting.end() || rest->second.looks < Still || isPassing(*s.label)) continue;
        size_t count = 0, beyond = 0;
        std::vector<Vec2> points;
        for (float y = s.box.min.y + Step / 2; y < s.box.max.y; y += Step) {
            for (float x = s.box.min.x + Step / 2; x < s.box.max.x; x += Step) {
                Vec2 p(x, y);
                if (std::ranges::none_of(s.quads, [p](auto& q) { return q.box.has(p); })) continue;
                ++count;
                beyond += !design().has(p);
                float clear = s.clip.has(p) ? 1.0f : 0.0f;
                for (auto front = &s + 1; front < all.data() + all.size() && clear > 1 - Opaque; ++front)
                    if (!front->label && front->box.has(p) && front->clip.has(p)) clear *= 1 - front->alphaAt(p);
                if (clear > 1 - Opaque) points.push_back(p);
            }
        }
        if (points.size() * 10 < count) continue; // nobody sees them
        if (beyond * 20 > count && !isMoved(*s.label)) tell(*s.label, " reaches beyond the screen");
        float size = s.label->printedFontSize();
        bool isMarked = s.label->text().find("[url=!") != std::string::npos; // longer than the game's own
        if (size < float(s.label->fontSize()) && size < Readable && !isMarked)
            tell(*s.label, " is shrunk to " + std::to_string(int32_t(size)) + " units");
        words.emplace_back(&s, std::move(points));
    }
    for (size_t i = 0; i < words.size(); ++i) {
        for (size_t k = i + 1; k < words.size(); ++k) {
            auto &behind = *words[i].first, &front = *words[k].first;
            if (behind.box.cut(front.box).isEmpty()) continue;
            auto both = std::ranges::count_if(words[i].second, [&](Vec2 p) { return front.hasLetterAt(p); });
            if (float(both) * Step * Step >= Overlap && isStory(*front.label) == isStory(*behind.label))
                tell(*front.label, " lies over " + quoted(*behind.label) + " of " + behind.label->gameObject().path());
        }
    }
}
void WordsWatch::look() {
    if (world().clock.realTime < next) return;
    next = world().clock.realTime + Pause;
    std::map<const Label*, Rest> now;
    bool isNew = false;
    for (auto root : world().roots()) {
        for (auto label : root->allBelow<Label>(false)) {
            if (label->text().empty() || label->finalAlpha() < 0.95f) continue; // it comes or goes
            auto before = resting.find(label);
            Rest rest{label->worldCenter(), label->text().size(), 0}; // clocks go on
            if (before != resting.end() && before->second.isLike(rest)) rest.looks = before->second.looks + 1;
            if (rest.looks >= Still) isNew |= judged.emplace(label, rest.length).second;
            now[label] = rest;
        }
    }
    resting = std::move(now);
    if (isNew) judge();
}
}
