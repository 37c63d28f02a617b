#pragma once
// What is drawn where on the screen, for those who look on in journeys. It holds for the present frame.
#include "engine/view/camera.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include <optional>
#include <vector>

namespace journeys {
using namespace engine;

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
    Box box; // around it
    Vec2 corner{};
    glm::mat2 toParts{0}; // of its width and height: it may be turned
    Area uv;
    float alpha = 0;
    Texture* texture = nullptr;
    std::optional<Vec2> partAt(Vec2 p) const { // from 0 to 1 each way
        if (!box.has(p)) return std::nullopt;
        auto part = toParts * (p - corner);
        return part == glm::clamp(part, 0.0f, 1.0f) ? std::optional(part) : std::nullopt;
    }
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
        return std::ranges::any_of(drawn(), [p](auto& q) { return q.partAt(p).has_value(); });
    }
    float alphaAt(Vec2 p);
};

Box design(); // what every screen shows
Vec2 onScreen(const Camera& camera, Vec3 place);
Seen seen(Widget& widget);         // an empty box when its picture goes elsewhere
bool isDrawn(const GameObject& o); // not a bare plate that takes touches
std::vector<Seen> seenPictures();  // no texts

// A button, and the pictures of other windows that lie in front of it. Canvas::order() tells what does.
const GameObject& windowOf(const GameObject& o);
bool isWithin(const GameObject* o, const GameObject& above);
struct Covered {
    Covered(const Collider& button, std::vector<Seen>& pictures);
    enum class Look { AtPixels, AtBoxes };             // which is quick, and sees too little of the button
    float clearAt(Vec2 p, Look look = Look::AtPixels); // 0: something opaque lies there
    float seenShare(Look look = Look::AtPixels);       // of the whole button
    Box box;                                           // of the button; empty when nothing of it is shown
    std::pair<float, int32_t> order;
    std::vector<Seen*> fronts;
};
}
