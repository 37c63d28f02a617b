#pragma once
// What a widget draws: quads in its own space, in front of each other in the order in which they were added.
#include "engine/core/object.h"
#include <vector>

namespace engine {
class Texture;

struct Tint { // a colour as pictures hold it
    uint8_t r = 255, g = 255, b = 255, a = 255;
    Tint() = default;
    Tint(uint8_t r, uint8_t g, uint8_t b, uint8_t a = 255) : r(r), g(g), b(b), a(a) {}
    explicit Tint(Colour c) : r(part(c.r)), g(part(c.g)), b(part(c.b)), a(part(c.a)) {}
    Tint premultiplied() const {
        auto by = [this](uint8_t c) { return uint8_t((c * a + 127) / 255); };
        return a == 255 ? *this : Tint(by(r), by(g), by(b), a);
    }
    Tint faded(float by) const { // of a premultiplied one
        auto part = [by](uint8_t c) { return uint8_t(float(c) * by + 0.5f); };
        return {part(r), part(g), part(b), part(a)};
    }
    bool operator==(const Tint&) const = default;

private:
    static uint8_t part(float c) { return c <= 0 ? 0 : c >= 1 ? 255 : uint8_t(c * 255 + 0.5f); }
};

struct Vertex {
    Vec3 place;
    Vec2 uv;     // place in the texture, from its lower left corner
    Tint colour; // multiplied by its alpha
};

class Geometry {
public:
    std::vector<Vertex> vertices; // four in a row are a quad
    Colour colour{1};             // the widget's own, its alpha multiplied by all that it inherits

    // Further quads show this texture instead of the widget's.
    void texture(Texture* texture) { textures.push_back({vertices.size(), texture}); }
    struct TextureChange {
        size_t from;
        Texture* texture;
    };
    std::vector<TextureChange> textures;

    // Where the widget stands on the screen, for what must meet whole pixels.
    float pixels = 1;       // per unit of the world
    Vec2 scale{1};          // the widget's own units in units of the world
    bool isUpright = false; // neither turned nor seen in perspective: whole pixels can be met
    Vec2 originInPixels{};

    void add(Vec3 place, Vec2 uv, Colour c) { vertices.push_back({place, uv, Tint(c).premultiplied()}); }
    void quad(float left, float bottom, float right, float top, float u0, float v0, float u1, float v1, Tint c) {
        vertices.push_back({{left, bottom, 0}, {u0, v0}, c});
        vertices.push_back({{right, bottom, 0}, {u1, v0}, c});
        vertices.push_back({{right, top, 0}, {u1, v1}, c});
        vertices.push_back({{left, top, 0}, {u0, v1}, c});
    }
};
}
