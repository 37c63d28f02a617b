/*
 * Moves a widget's colour and one further number over time. Begin() starts a tween on an object,
 * takes the present value as its start and the given one as its end; apply() for the colour then
 * writes the mix through target(), which finds the UITweenRenderer on the same object and
 * remembers the result. Where there is none, reading gives a fixed value and writing does nothing.
 */
#include "game/figure/tween_renderer.h"

namespace game {
FIELDS(UITweenRenderer)
FIELDS(TweenRendererColor, from, to)
FIELDS(TweenRenderVolume, from, to)

void UITweenRenderer::SetAlpha(float alpha) {
    auto c = colour();
    SetTweenColor({c.r, c.g, c.b, alpha});
}
void UITweenRenderer::MoveAlpha(float duration, float alpha, GameObject* callbackObject,
                                const std::string& callbackFunc) {
    if (duration > 0) {
        auto c = colour();
        auto& tween = TweenRendererColor::Begin(gameObject(), duration, {c.r, c.g, c.b, alpha});
        tween.receiver = callbackObject;
        // Written even without a callback object, so that a move which takes over an earlier one
        // does not tell that one's receiver.
        tween.message = callbackObject ? callbackFunc : "";
        return;
    }
    // A tween still under way would overwrite the alpha set below at its next step.
    if (auto running = get<TweenRendererColor>()) running->isEnabled(false);
    SetAlpha(alpha);
    if (callbackObject) callbackObject->send(callbackFunc);
}
void UITweenRenderer::SetLayer(int32_t layer) {
    if (gameObject().layer() != layer) gameObject().layerOfAll(layer);
}
int32_t UITweenRenderer::GetRenderingCompareFunction(int32_t maskInteraction) {
    constexpr int32_t Disabled = 0, LessEqual = 4, Greater = 5;
    return maskInteraction == 1 ? LessEqual : maskInteraction == 2 ? Greater : Disabled;
}

// ---- tweens
template<class Self, class Value> void RendererTween<Self, Value>::Cache() {
    // Needed when the widget is added after the first use, since target() also remembers that it
    // found none.
    mCached = false;
    target();
}
template<class Self, class Value> UITweenRenderer* RendererTween<Self, Value>::target() const {
    if (!mCached) {
        mCached = true;
        mTweenRenderer = this->gameObject().template get<UITweenRenderer>();
    }
    return mTweenRenderer;
}
// The template's bodies stand in this file, so a further kind of tween needs its own line here or
// it won't link.
template class RendererTween<TweenRendererColor, Colour>;
template class RendererTween<TweenRenderVolume, float>;

TweenRendererColor& TweenRendererColor::Begin(GameObject& object, float duration, Colour target) {
    auto& tween = start<TweenRendererColor>(object, duration);
    tween.from = tween.value();
    tween.to = target;
    if (duration <= 0) {
        // The end colour is set now, and the tween switched off so that it takes no further steps.
        tween.sample(1);
        tween.isEnabled(false);
    }
    return tween;
}
Colour TweenRendererColor::value() const {
    auto renderer = target();
    return renderer ? renderer->GetTweenColor() : Colour(0, 0, 0, 1);
}
void TweenRendererColor::value(Colour c) {
    if (auto renderer = target()) renderer->SetTweenColor(c);
}
// A factor of 1.2 counts as 1 and one of -0.1 as 0, so a curve that overshoots still stops at the
// ends.
void TweenRendererColor::apply(float factor) { value(glm::mix(from, to, std::clamp(factor, 0.0f, 1.0f))); }

TweenRenderVolume& TweenRenderVolume::Begin(GameObject& object, float duration, float target) {
    auto& tween = start<TweenRenderVolume>(object, duration);
    tween.from = tween.value();
    tween.to = target;
    return tween;
}
float TweenRenderVolume::value() const {
    auto renderer = target();
    return renderer ? renderer->GetTweenVolume() : 0;
}
void TweenRenderVolume::value(float v) {
    if (auto renderer = target()) renderer->SetTweenVolume(v);
}
}
