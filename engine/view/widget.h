#pragma once
// What a player sees of a screen: pictures, texts, and everything that the game draws itself.
//
// A widget lies on its object: the object's place is the widget's pivot, its size is the object's size. When neither
// layout nor code gives one, it takes its natural size (its picture's, its text's). Its alpha multiplies down the tree;
// at 0 it neither draws nor takes touches. Of several widgets on one object the first gives its alpha to the others,
// and texts lie in front of pictures: a button may be a picture and a word.
//
// Everything may be changed at any time and shows in the same frame: nothing is kept between frames, so there is no
// call to make after a change of depth, parent or panel.
#include "engine/view/geometry.h"
#include "engine/view/view_part.h"
#include <array>

namespace engine {
class Material;
class Panel;
class Texture;
using Corners = std::array<Vec3, 4>; // bottom left, top left, top right, bottom right

enum class Pivot : int32_t { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };

struct Area {
    float left = 0, bottom = 0, right = 0, top = 0;
    float width() const { return right - left; }
    float height() const { return top - bottom; }
    Vec2 center() const { return {(left + right) / 2, (bottom + top) / 2}; }
};

class Widget : public Component {
public:
    static constexpr bool plainPart = true;
    static constexpr uint8_t viewPart = view_part::Widget;

    virtual Vec2 size() const; // in units, without scale
    void size(Vec2 size);
    int32_t width() const { return int32_t(std::lround(size().x)); }
    int32_t height() const { return int32_t(std::lround(size().y)); }
    void width(int32_t n) { size({float(n), size().y}); }
    void height(int32_t n) { size({size().x, float(n)}); }
    virtual Vec2 naturalSize() const { return {100, 40}; }
    virtual void makePixelPerfect(); // takes its natural size

    Colour colour() const { return colour_; }
    void colour(Colour c) { colour_ = c; }
    float alpha() const { return colour_.a; }
    void alpha(float a) { colour_.a = a; }
    float finalAlpha() const; // its own times that of every widget and panel above
    bool isVisible() const { return isLive() && finalAlpha() > 0; }

    int32_t depth() const { return depth_; } // within its panel; larger ones lie in front
    void depth(int32_t d) { depth_ = d; }
    Pivot pivot() const { return pivot_; }
    void pivot(Pivot p) { pivot_ = p; } // what is seen moves, the object stays
    void pivotKeepingPicture(Pivot p);  // the object moves, what is seen stays
    Vec2 pivotOffset() const;           // 0,0 is the lower left corner, 1,1 the upper right

    Area area() const; // in its own space
    Corners localCorners() const;
    Corners worldCorners() const;
    Vec3 worldCenter() const;
    Panel* panel() const; // the nearest above, or on its object

    // What is drawn: quads in the widget's own space, with the texture and the material that go with them. Without a
    // texture only the colours are drawn; without a material the plain one.
    virtual void fill(Geometry&) {}
    virtual Texture* texture() const { return nullptr; }
    virtual Material* material() const { return nullptr; }
    std::function<void(Widget&, Geometry&)> afterFill; // may change what fill() made

    // The next frame draws, even if nothing that the view can see has changed.
    static void redraw();
    int32_t renderQueue() const { return renderQueue_; } // its place in the last picture; -1 when it was not in it

    COMPONENT(Widget)

protected:
    Colour colour_{1};
    int32_t depth_ = 0;
    Pivot pivot_ = Pivot::Center;
    bool isSized_ = false; // by code: then also 0 is meant

private:
    friend class Canvas;
    int32_t renderQueue_ = -1;
};
}
