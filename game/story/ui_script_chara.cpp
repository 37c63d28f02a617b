#include "game/story/ui_script_chara.h"
#include "engine/core/random.h"
#include "engine/scene/tween.h"

namespace game {
FIELDS(UIScriptChara)
CALLABLE(UIScriptChara, OnShake, EndChange)
FIELDS(UIScriptFigure)
FIELDS(UIScriptEquip)
FIELDS(UIScriptImage)
FIELDS(UIScriptVerticalImage)
FIELDS(UIScriptHorizontalImage)

GameObject& UIScriptChara::build() {
    auto inside = &gameObject();
    auto node = [&](const char* name) { return inside = &inside->childOrNew(name); };
    baseDepth = node("baseDepth");
    baseScale = node("baseScale");
    baseRoll2 = node("baseRoll2");
    baseRoll1 = node("baseRoll1");
    baseShake = node("baseShake");
    baseEffectBack = &inside->childOrNew("baseEffectBack");
    for (size_t i = 0; i < 2; ++i) renderers[i] = &makeRenderer(inside->childOrNew("picture" + std::to_string(i)));
    baseEffect = &inside->childOrNew("baseEffect");
    baseSpecialEffect = &inside->childOrNew("baseSpecialEffect");
    return gameObject();
}

// ---- images
void UIScriptChara::SetCharacter(Text imageName, Face::Type faceType, Callback callback) {
    main().SetFilter(filterName, filterColor);
    auto whenLoaded = whileAlive([this, callback] {
        main().SetDispOffset();
        callback();
    });
    if (!load(main(), imageName, faceType, whenLoaded)) callback();
}
void UIScriptChara::ChangeCharacter(Text kind, float speed, Text imageName, Face::Type faceType, Callback callback) {
    changeCallback = std::move(callback);
    changeKind = kind == "fade"        ? ChangeKind::FADE
                 : kind == "blink"     ? ChangeKind::BLINK
                 : kind == "crossFade" ? ChangeKind::CROSS_FADE
                                       : ChangeKind::NORMAL;
    mainIndex = 1 - mainIndex;
    main().SetActive(true);
    main().SetAlpha(0);
    main().SetDepth(0.1f);
    main().SetShadow(isShadow);
    main().SetFilter(filterName, filterColor);
    back().SetDepth(0);
    if (!load(main(), imageName, faceType, whileAlive([this, speed] { UpdateChange(speed); }))) EndChange();
}
void UIScriptChara::UpdateChange(float speed) {
    main().SetDispOffset();
    if (changeKind == ChangeKind::BLINK && speed > 0 && run(blink(speed))) return;
    bool isFading = changeKind == ChangeKind::FADE || changeKind == ChangeKind::CROSS_FADE;
    if (!isFading || speed <= 0) return EndChange();
    // In a cross-fade the old image stays whole behind the new one, so that nothing shines through.
    if (changeKind == ChangeKind::FADE) back().MoveAlpha(speed, 0);
    main().MoveAlpha(speed, 1);
    callLater("EndChange", speed);
}
void UIScriptChara::SetOverlap(float a) {
    main().SetAlpha(a);
    back().SetAlpha(1 - a);
}
// The old image shows for shorter and shorter, then the new one for longer and longer.
Task UIScriptChara::blink(float speed) {
    auto range = speed < 10 ? speed / 5 : 2;
    for (float total = 0; total < speed;) {
        auto part = total / speed;
        auto hold = std::min(std::abs(part - 0.5f) * range, 1.0f);
        SetOverlap(0);
        co_await seconds(part <= 0.5f ? hold + UNIT_SPEED : UNIT_SPEED);
        SetOverlap(1);
        co_await seconds(part <= 0.5f ? UNIT_SPEED : hold + UNIT_SPEED);
        total += hold + 2 * UNIT_SPEED;
    }
    EndChange();
}
void UIScriptChara::EndChange() {
    if (changeKind == ChangeKind::NONE) return;
    SetOverlap(1);
    back().ReleaseCharacter();
    changeKind = ChangeKind::NONE;
    if (auto told = std::exchange(changeCallback, nullptr)) told();
}

// ---- looks
void UIScriptChara::SetFilter(Text name, Colour colour) {
    filterName = name;
    filterColor = colour;
    main().SetFilter(name, colour);
}
void UIScriptChara::SetShadow(bool on, bool) {
    isShadow = on;
    for (auto& each : renderers) each->SetShadow(on);
}
void UIScriptChara::SetAlpha(float a) { main().SetAlpha(a); }
void UIScriptChara::MoveAlpha(float duration, float a) { main().MoveAlpha(duration, a); }
void UIScriptChara::MoveAlphaSpeed(float speed, float a) { main().MoveAlphaSpeed(speed, a); }
bool UIScriptChara::IsBusyMoveAlpha() const { return main().IsBusyMoveAlpha(); }
void UIScriptChara::SetDepth(int32_t d) {
    auto place = baseDepth->localPosition();
    baseDepth->localPosition({place.x, place.y, float(-10 * d)});
    main().SetDepth(0.1f);
}
void UIScriptChara::SetMaskInteraction(int32_t kind) {
    for (auto& each : renderers) each->SetMaskInteraction(kind);
}
void UIScriptChara::SetSortingOrder(int32_t order) {
    for (auto& each : renderers) each->SetSortingOrder(order);
}

// ---- moves
UIScriptChara::Callback UIScriptChara::endOf(bool& flag) {
    return whileAlive([&flag] { flag = false; });
}
void UIScriptChara::SetBasePosition(Vec3 v) {
    basePosition = v;
    gameObject().localPosition(v);
}
void UIScriptChara::MovePosition(float duration, Vec3 v) {
    isMove = duration > 0;
    PositionTween::begin(gameObject(), duration, v).onFinished.set(endOf(isMove));
}
void UIScriptChara::MoveReturnPosition(float duration) { MovePosition(duration, basePosition); }
void UIScriptChara::MoveReturnPosition(float duration, Vec3 v) {
    basePosition = gameObject().localPosition();
    isMove = duration > 0;
    if (!isMove) return;
    PositionTween::begin(gameObject(), duration / 2, v).onFinished.set(whileAlive([this, duration] {
        MoveReturnPosition(duration / 2);
    }));
}
void UIScriptChara::MoveScale(float duration, float s) {
    isMove = duration > 0;
    ScaleTween::begin(*baseScale, duration, {s, s, 1}).onFinished.set(endOf(isMove));
}
void UIScriptChara::MoveAttack(Text, float duration, Vec3 v) {
    MovePosition(duration > 0 ? duration : 0.5f, v);
    gameObject().get<PositionTween>()->ease = Ease::InSine;
}
void UIScriptChara::SetRoll(float rollZ, Vec3 centerOffset) {
    if (auto turn = baseRoll1->get<RotationTween>()) turn->isEnabled(false);
    isRoll = false;
    baseRoll1->localEulerAngles({0, 0, rollZ});
    baseRoll1->localPosition(-centerOffset);
    baseRoll2->localPosition(centerOffset);
}
void UIScriptChara::StartRoll(float duration, float rollZ) {
    isRoll = duration > 0;
    RotationTween::begin(*baseRoll1, duration, {0, 0, rollZ}).onFinished.set(endOf(isRoll));
}
void UIScriptChara::StartRollEx(float duration, float rollZ, Vec3 centerOffset) {
    baseRoll1->localPosition(-centerOffset);
    baseRoll2->localPosition(centerOffset);
    StartRoll(duration, rollZ);
    baseRoll1->get<RotationTween>()->to.z = rollZ; // whole turns too
}
void UIScriptChara::Shake(float duration, float cycle, float x, float y) {
    shakeTime = duration > 0 ? world().clock.time + duration : 0;
    shakeCycle = cycle;
    shakeX = x;
    shakeY = y;
    OnShake();
}
void UIScriptChara::OnShake() {
    cancelCalls("OnShake");
    if (shakeCycle > 0 && (shakeTime <= 0 || world().clock.time < shakeTime)) {
        baseShake->localPosition({randomRange(-shakeX, shakeX), randomRange(-shakeY, shakeY), 0});
        return callLater("OnShake", shakeCycle);
    }
    baseShake->localPosition({});
    shakeCycle = 0;
}

// ---- characters
bool UIScriptFigure::load(PictureRender& renderer, Text imageName, Face::Type faceType, Callback callback) {
    using Names = UIStandFigureRender;
    return static_cast<UIStandFigureM&>(renderer).SetCharacter(Names::GetServantId(imageName),
                                                               Names::GetImageLimitCount(imageName), faceType,
                                                               Names::GetImageForm(imageName), std::move(callback));
}
void UIScriptFigure::SetFace(Face::Type type, float fadeTime) {
    static_cast<UIStandFigureM&>(main()).SetFace(type, fadeTime);
}
}
