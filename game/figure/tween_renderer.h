#pragma once
// What figures, cards and story pictures have in common: a widget whose colour, and one further number, tweens can
// move. The number is what a picture's shader makes of it, such as how far a wipe has come.
//
//     TweenRendererColor::Begin(picture.gameObject(), 0.5f, {1, 1, 1, 0});
//
// A tween on an object without such a widget changes nothing.
#include "engine/scene/tween.h"
#include "engine/view/widget.h"

namespace game {
using namespace engine;

class UITweenRenderer : public Widget {
public:
    float volume = 0;
    virtual void SetTweenColor(Colour c) { colour(c); }
    virtual Colour GetTweenColor() const { return colour(); }
    virtual void SetTweenVolume(float v) { volume = v; }
    virtual float GetTweenVolume() const { return volume; }

    void SetAlpha(float alpha);
    // A later move takes the place of one under way, whose end is then not told. Without time to take, the end is told
    // before this returns.
    virtual void MoveAlpha(float duration, float alpha, GameObject* callbackObject = nullptr,
                           const std::string& callbackFunc = {});
    void SetLayer(int32_t layer); // also of everything below, unless it has that layer already

    // The stencil comparison for how masks cut it: 0 not at all, 1 it shows inside them, 2 outside.
    static int32_t GetRenderingCompareFunction(int32_t maskInteraction);
    COMPONENT(UITweenRenderer)
};

template<class Self, class Value> class RendererTween : public ValueTween<Self, Value> {
public:
    void Cache(); // looks for the renderer; done by itself at the first use
    void SetStartToCurrentValue() { this->from = this->value(); }
    void SetEndToCurrentValue() { this->to = this->value(); }
    void SetCurrentValueToStart() { this->value(this->from); }
    void SetCurrentValueToEnd() { this->value(this->to); }

protected:
    UITweenRenderer* target() const;

private:
    mutable bool mCached = false;
    mutable Ptr<UITweenRenderer> mTweenRenderer;
};

class TweenRendererColor : public RendererTween<TweenRendererColor, Colour> {
public:
    TweenRendererColor() { from = to = Colour(1); }
    // From the present colour. Without time to take, the colour is there when this returns.
    static TweenRendererColor& Begin(GameObject& object, float duration, Colour target);
    Colour value() const override;
    void value(Colour c) override;
    Colour color() const { return value(); }
    void color(Colour c) { value(c); }
    COMPONENT(TweenRendererColor)

protected:
    void apply(float factor) override; // never beyond its ends
};

class TweenRenderVolume : public RendererTween<TweenRenderVolume, float> {
public:
    TweenRenderVolume() { from = to = 1; }
    static TweenRenderVolume& Begin(GameObject& object, float duration, float target); // moves from the next step on
    float value() const override;
    void value(float v) override;
    float volume() const { return value(); }
    void volume(float v) { value(v); }
    COMPONENT(TweenRenderVolume)
};
}
