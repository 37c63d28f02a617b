/*
 * Shows a picture on the story's stage and changes, moves, turns, shakes and decorates it. build
 * nests one object for each sort of movement, so that they add up instead of overwriting one
 * another, and puts two renderers inside; it has to run before the rest. A change of image swaps
 * the renderers' roles through mainIndex, waits for the new image, blends it in and finishes in
 * EndChange, which tells the waiting caller. Figures differ in how they load, and blend through a
 * third renderer.
 */
#include "game/story/ui_script_chara.h"
#include "engine/core/random.h"
#include "engine/scene/tween.h"
#include "game/effect/common_effect_manager.h"
#include "game/effect/figure_effects.h"

namespace game {
// OnShake and EndChange are also called by name, from callLater and at the end of MoveAlpha, so a
// new name has to be changed in those strings too.
FIELDS(UIScriptChara)
CALLABLE(UIScriptChara, OnShake, EndChange)
FIELDS(UIScriptFigure)
FIELDS(UIScriptEquip)
FIELDS(UIScriptImage)
FIELDS(UIScriptVerticalImage)
FIELDS(UIScriptHorizontalImage)

GameObject& UIScriptChara::build() {
    // node steps one level inward with each call. After the fifth, inside is baseShake, so the
    // pictures and effect anchors hang below it and follow all the movements.
    auto inside = &gameObject();
    auto node = [&](const char* name) { return inside = &inside->childOrNew(name); };
    baseDepth = node("baseDepth");
    baseScale = node("baseScale");
    baseRoll2 = node("baseRoll2");
    baseRoll1 = node("baseRoll1");
    baseShake = node("baseShake");
    for (size_t i = 0; i < 2; ++i) renderers[i] = &makeRenderer(inside->childOrNew("picture" + std::to_string(i)));
    // The anchors take their place from main(), so the renderers must exist by now.
    auto anchor = [&](const char* name, float z) {
        auto object = &inside->childOrNew(name);
        object->localPosition(Vec3(main().GetCenterOffset(), z));
        return object;
    };
    baseEffectBack = anchor("baseEffectBack", 2);
    baseCutEffect = &inside->childOrNew("baseCutEffect");
    baseSpecialEffect = anchor("baseSpecialEffect", -2);
    baseShadowEffect = anchor("baseShadowEffect", -3);
    baseEffect = anchor("baseEffect", -4);
    return gameObject();
}

// ---- images
void UIScriptChara::SetCharacter(Text imageName, Face::Type faceType, Callback callback) {
    main().SetFilter(filterName, filterColor);
    auto whenLoaded = whileAlive([this, callback] {
        main().SetDispOffset();
        callback();
    });
    // When load refuses, nothing will arrive later, so the caller is told here.
    if (!load(main(), imageName, faceType, whenLoaded)) callback();
}
void UIScriptChara::ChangeCharacter(Text kind, float speed, Text imageName, Face::Type faceType, Callback callback) {
    // A blink left running would reach its own EndChange and cut the new change short.
    stop("blink");
    if (isImageAwaited) { // it takes the place of the image that nobody has seen yet
        // The earlier caller is told now, because its image will not be shown any more.
        callOnce(changeCallback);
    } else {
        // A change still under way is brought to its end first, so that main() holds a finished
        // image when it becomes the old one.
        EndChange();
        mainIndex = 1 - mainIndex;
    }
    changeCallback = std::move(callback);
    changeKind = kind == "fade"        ? ChangeKind::FADE
                 : kind == "blink"     ? ChangeKind::BLINK
                 : kind == "crossFade" ? ChangeKind::CROSS_FADE
                                       : ChangeKind::NORMAL;
    main().SetActive(true);
    // The new image stays invisible until it has loaded, a little apart in depth from the old one.
    main().SetAlpha(0);
    main().SetDepth(0.1f);
    main().SetShadow(isShadow);
    main().SetTalkMask(back().isTalkMask);
    main().SetFilter(filterName, filterColor);
    back().SetDepth(0);
    // This is set before load, so that an image which is ready at once also passes the test in
    // whenLoaded.
    isImageAwaited = true;
    // The number tells a late image from the one wanted now: if request 4 loads after request 5
    // was made, changeNumber is 5 and nothing happens.
    auto whenLoaded = whileAlive([this, speed, number = ++changeNumber] {
        if (number == changeNumber && isImageAwaited) UpdateChange(speed);
    });
    if (load(main(), imageName, faceType, whenLoaded)) return;
    mainIndex = 1 - mainIndex; // there is no such image: the old one stays
    finishChange();
}
void UIScriptChara::UpdateChange(float speed) {
    isImageAwaited = false;
    main().SetDispOffset();
    // Without a duration or a kind of blending, the new image is put in place at once.
    if (speed <= 0 || changeKind == ChangeKind::NORMAL) return EndChange();
    if (changeKind == ChangeKind::CROSS_FADE) return crossFade(speed);
    // If run gives false, a blink falls through to the plain fade below, which still leads to
    // EndChange.
    if (changeKind == ChangeKind::BLINK && run(blink(speed), "blink")) return;
    back().MoveAlpha(speed, 0);
    main().MoveAlpha(speed, 1, &gameObject(), "EndChange");
}
// Behind the new image the old one stays whole, so that nothing shines through.
void UIScriptChara::crossFade(float speed) { main().MoveAlpha(speed, 1, &gameObject(), "EndChange"); }
void UIScriptChara::SetOverlap(float a) {
    main().SetAlpha(a);
    back().SetAlpha(1 - a);
}
// The old image shows for shorter and shorter, then the new one for longer and longer.
Task UIScriptChara::blink(float speed) {
    // Below ten seconds the longest hold grows with the duration: for 5 the range is 1, and the
    // first hold is 0.5 * 1 = 0.5. From ten on the range is 2, which gives a first hold of 1.
    auto range = speed < 10 ? speed / 5 : 2;
    for (float total = 0; total < speed;) {
        auto part = total / speed;
        auto hold = std::min(std::abs(part - 0.5f) * range, 1.0f);
        SetOverlap(0);
        // In the first half the old image gets the hold and the new one a bare UNIT_SPEED; in the
        // second half it is the other way round.
        co_await seconds(part <= 0.5f ? hold + UNIT_SPEED : UNIT_SPEED);
        SetOverlap(1);
        co_await seconds(part <= 0.5f ? UNIT_SPEED : hold + UNIT_SPEED);
        // Around the middle hold falls to 0, and the two UNIT_SPEED parts keep the loop moving on.
        total += hold + 2 * UNIT_SPEED;
    }
    EndChange();
}
void UIScriptChara::EndChange() {
    // An end that comes once the change is over finds NONE and does nothing.
    if (changeKind == ChangeKind::NONE) return;
    if (changeKind == ChangeKind::CROSS_FADE) endCrossFade();
    main().MoveAlpha(0, 1);
    back().MoveAlpha(0, 0);
    back().ReleaseCharacter();
    changeDisplay(true);
    // This comes last, since the callback may ask for the next change and needs to find this one
    // complete.
    finishChange();
}
// The state is cleared before the callback runs; otherwise a change begun inside it would be taken
// for the old one.
void UIScriptChara::finishChange() {
    isImageAwaited = false;
    changeKind = ChangeKind::NONE;
    callOnce(changeCallback);
}

// ---- looks
void UIScriptChara::SetFilter(Text name, Colour colour) {
    // Name and colour are kept because images loaded later get them again in SetCharacter and
    // ChangeCharacter.
    filterName = name;
    filterColor = colour;
    main().SetFilter(name, colour);
}
void UIScriptChara::SetAlpha(float a) {
    main().SetAlpha(a);
    changeDisplay(a > 0);
}
void UIScriptChara::MoveAlpha(float duration, float a) {
    main().MoveAlpha(duration, a);
    // The target counts, not the present alpha: a fade in is taken as seen from its start, a fade
    // out as unseen.
    changeDisplay(a > 0);
}
void UIScriptChara::MoveAlphaSpeed(float speed, float a) {
    main().MoveAlphaSpeed(speed, a);
    changeDisplay(a > 0);
}
bool UIScriptChara::IsBusyMoveAlpha() const { return main().IsBusyMoveAlpha(); }

// ---- the shadow, with the mist around it as soon as it can be seen
void UIScriptChara::SetShadow(bool on, bool isSkip) {
    // exchange gives the former value, so asking for the present state again does nothing.
    if (std::exchange(isShadow, on) == on) return;
    for (auto& each : renderers) each->SetShadow(on);
    RecoverShadowEffect(isSkip);
}
void UIScriptChara::changeDisplay(bool isSeen) {
    isDisp = isSeen;
    RecoverShadowEffect(false);
}
void UIScriptChara::RecoverShadowEffect(bool isSkip) {
    if (!isShadow) return StopShadowEffect(isSkip);
    // isDisp is tested first, so an unseen picture does not mark the mist as started. Once marked,
    // it is not created a second time.
    if (!isDisp || std::exchange(isShadowEffect, true)) return;
    CommonEffectManager::Create(baseShadowEffect, "Talk/bit_talk_11");
}
void UIScriptChara::StopShadowEffect(bool isSkip) {
    // Only a mist that was started is stopped, and the mark is cleared so that it can start again.
    if (std::exchange(isShadowEffect, false)) CommonEffectManager::Stop(baseShadowEffect, {}, isSkip);
}

// ---- cut-ins
static std::vector<CharaCutEffectComponent*> cutsOf(GameObject* anchor) {
    std::vector<CharaCutEffectComponent*> found;
    for (auto effect : ProgramEffectManager::Get(anchor)) {
        // The anchor may hold effects of other kinds, which the cast leaves out.
        if (auto cut = dynamic_cast<CharaCutEffectComponent*>(effect)) found.push_back(cut);
    }
    return found;
}
void UIScriptChara::ResumeCutin(bool isSkip) {
    if (auto cuts = cutsOf(baseCutEffect); !cuts.empty()) cuts[0]->Resume(isSkip);
}
void UIScriptChara::SetCutout(float time, bool isSkip) {
    if (auto cuts = cutsOf(baseCutEffect); !cuts.empty()) cuts[0]->CutoutStart(time, isSkip);
}
bool UIScriptChara::IsCut() const {
    return std::ranges::any_of(cutsOf(baseCutEffect), [](auto cut) { return cut->IsBusyCut(); });
}
bool UIScriptChara::IsCutStart() const { return ProgramEffectManager::IsStart(baseCutEffect); }

// ---- depth
void UIScriptChara::SetDepth(int32_t d) {
    auto place = baseDepth->localPosition();
    // Depth 3 puts the picture at z = -30. Steps of 10 leave room for the effect anchors, which
    // span from 2 to -4 around it.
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
Callback UIScriptChara::endOf(bool& flag) {
    // The flag is held by reference until the movement ends, so it has to be a field of this
    // object and not a local.
    return whileAlive([&flag] { flag = false; });
}
void UIScriptChara::SetBasePosition(Vec3 v) {
    basePosition = v;
    gameObject().localPosition(v);
}
void UIScriptChara::MovePosition(float duration, Vec3 v) {
    // With no duration isMove is false from the start, so nobody waits for such a move.
    isMove = duration > 0;
    PositionTween::begin(gameObject(), duration, v).onFinished.set(endOf(isMove));
}
void UIScriptChara::MoveReturnPosition(float duration) { MovePosition(duration, basePosition); }
void UIScriptChara::MoveReturnPosition(float duration, Vec3 v) {
    // The present place becomes the base, and the way back leads there. A duration of 1 spends 0.5
    // on the way to v and 0.5 on the return; one of 0 stores the base but moves nothing.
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
    // An attack without a duration takes half a second.
    MovePosition(duration > 0 ? duration : 0.5f, v);
    // The ease is set afterwards, on the tween that MovePosition has just begun.
    gameObject().get<PositionTween>()->ease = Ease::InSine;
}
void UIScriptChara::SetRoll(float rollZ, Vec3 centerOffset) {
    // A turn still running would overwrite the angle set below. As it is switched off before its
    // end, isRoll is cleared by hand.
    if (auto turn = baseRoll1->get<RotationTween>()) turn->isEnabled(false);
    isRoll = false;
    baseRoll1->localEulerAngles({0, 0, rollZ});
    baseRoll1->localPosition(-centerOffset);
    baseRoll2->localPosition(centerOffset);
}
// The angle is brought into the range from 0 up to 360: -90 becomes 270, and 450 becomes 90.
// StartRollEx passes its angle on unchanged, so there 720 stays 720.
void UIScriptChara::StartRoll(float duration, float rollZ) { turnTo(duration, rollZ - 360 * std::floor(rollZ / 360)); }
void UIScriptChara::StartRollEx(float duration, float rollZ, Vec3 centerOffset) {
    baseRoll1->localPosition(-centerOffset);
    baseRoll2->localPosition(centerOffset);
    turnTo(duration, rollZ);
}
void UIScriptChara::turnTo(float duration, float rollZ) {
    isRoll = duration > 0;
    turn(*baseRoll1, duration, rollZ).onFinished.set(endOf(isRoll));
}
RotationTween& UIScriptChara::turn(GameObject& object, float duration, float rollZ) {
    // The present angle is read before the tween begins, and then given to it as the start:
    // 359.995 counts as 0, while 350 stays 350.
    auto present = object.localEulerAngles().z;
    auto& turn = RotationTween::begin(object, duration, {0, 0, rollZ});
    turn.from = {0, 0, present > 359.99f ? 0 : present}; // whole turns end a hair short
    return turn;
}
void UIScriptChara::Shake(float duration, float cycle, float x, float y) {
    shaking.begin(duration, cycle, x, y);
    OnShake();
}
void UIScriptChara::OnShake() {
    // A call still pending from an earlier shake would run beside the new one and make the picture
    // jump too often.
    cancelCalls("OnShake");
    // When step reports the end, it has already put baseShake back to its own place, and no
    // further call is planned.
    if (shaking.step(*baseShake)) callLater("OnShake", shaking.shakeCycle);
}

// ---- characters
bool UIScriptFigure::load(PictureRender& renderer, Text imageName, Face::Type faceType, Callback callback) {
    using Names = UIStandFigureRender;
    // The image name holds the servant's id, limit count and form together. The cast relies on
    // this class's renderers being UIStandFigureM.
    return static_cast<UIStandFigureM&>(renderer).SetCharacter(Names::GetServantId(imageName),
                                                               Names::GetImageLimitCount(imageName), faceType,
                                                               Names::GetImageForm(imageName), std::move(callback));
}
GameObject& UIScriptFigure::build() {
    // The base class makes baseShake, under which the third renderer is placed.
    UIScriptChara::build();
    crossFadeStandFigure = &baseShake->childOrNew("crossFade").ensure<UIStandFigureM>();
    crossFadeStandFigure->SetDepth(0.1f);
    return gameObject();
}
void UIScriptFigure::SetFace(Face::Type type, float fadeTime) {
    static_cast<UIStandFigureM&>(main()).SetFace(type, fadeTime);
}
void UIScriptFigure::crossFade(float speed) {
    crossFadeStandFigure->SetCrossFadeCharactar(static_cast<UIStandFigureM&>(main()),
                                                static_cast<UIStandFigureM&>(back()));
    // Both single figures are hidden while the joint one fades in from 0; shown as well, they
    // would appear beside it.
    main().SetActive(false);
    back().SetActive(false);
    crossFadeStandFigure->SetAlpha(0);
    crossFadeStandFigure->MoveAlpha(speed, 1, &gameObject(), "EndChange");
}
void UIScriptFigure::endCrossFade() {
    crossFadeStandFigure->ReleaseCharacter();
    // Only the new figure is shown again; the other is switched on by ChangeCharacter when its
    // turn comes.
    main().SetActive(true);
}
void UIScriptFigure::SetSpecialEffect(const SpecialEffect& wanted) {
    auto object = ProgramEffectManager::CreateCharaEffect(baseSpecialEffect, wanted.name, wanted.pos, wanted.time,
                                                          wanted.colour, wanted.range, wanted.isSkip, wanted.isPause);
    if (!object) return;
    auto& figure = static_cast<UIStandFigureM&>(main());
    // A flash returns before the mist is stopped, so the shadow keeps it; the effects below end it
    // first.
    if (auto flash = object->get<CharaFlashEffectComponent>()) return flash->FlashStart(figure);
    StopShadowEffect(wanted.isSkip);
    if (auto wipe = object->get<CharaWipeEffectComponent>()) wipe->WipeStart(figure);
    if (auto erasure = object->get<CharaErasureEffectComponent>()) erasure->ErasureStart(figure);
    if (auto appearance = object->get<CharaAppearanceEffectComponent>()) appearance->AppearanceStart(figure);
}

// ---- images
void UIScriptImage::SetCutin(Text wipeName, float time, float mgd, bool isSkip, bool isPause) {
    auto object =
        ProgramEffectManager::CreateCharaEffect(baseCutEffect, "cut", {}, time, Colour(1), 0, isSkip, isPause);
    // This component is what cutsOf finds later, when the cut-in is resumed, cut out or asked
    // whether it is busy.
    if (object) object->ensure<CharaCutEffectComponent>().CutinStart(static_cast<UIImageM&>(main()), wipeName, mgd);
}
}
