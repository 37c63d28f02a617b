/*
 * Carries a card from its place to the whole screen and back, with step telling what is allowed.
 * Open starts the first move, and each move holds step at Moving until its callback sets the next:
 * Framed, then Bare after a tap, and at last Closed. Taps count in Framed and Bare alone. What is
 * seen of the card, kept in shownMiddle, shownSize and baseScale, bounds the drags.
 */
#include "game/status/enlarged_chara_graph.h"
#include "engine/scene/tween.h"
#include "engine/view/collider.h"
#include "engine/view/input.h"
#include "engine/view/label.h"
#include "engine/view/pointer.h"
#include "engine/view/screen.h"
#include "engine/view/sprite.h"
#include "engine/view/texture_widget.h"
#include "game/figure/chara_graph_texture.h"
#include "game/sound/sound_manager.h"
#include "game/ui/list/drag_drop_item.h"

namespace game {
FIELDS(EnlargedCharaGraph, dragBackSprite, dragObject, backMask)

static constexpr float Width = 1024, Turned = 90; // of the screen, and of the card on it
static constexpr Vec2 Edge{4, 4};                 // of a picture, which is made to lie below the frame

void EnlargedCharaGraph::Open(GameObject& from, const std::function<UICharaGraphTexture*(GameObject&)>& make) {
    if (IsOpen()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    place = &from;
    dragObject->isActive(true);
    dragObject->position(from.position());
    dragObject->localScale(from.localScale());
    dragObject->localEulerAngles({});
    card = make(*dragObject);
    from.isActive(false);
    dragBackSprite->gameObject().isActive(true);
    dragBackSprite->alpha(0);
    shownMiddle = {};
    shownSize = CardSize;
    // The card lies on its side, so its height runs along the screen's width: 1024 / 871 is about
    // 1.18.
    baseScale = Width / CardSize.y;
    moveTo({}, baseScale, Turned, 1, [this] {
        step = Step::Framed;
        takeTouches();
    });
}
void EnlargedCharaGraph::moveTo(Vec3 position, float scale, float degrees, float alpha, std::function<void()> then) {
    step = Step::Moving;
    dragBackSprite->get<Collider>()->isEnabled(true); // on its way, too, it lies over all that could be tapped
    AlphaTween::begin(dragBackSprite->gameObject(), MAXIM_IN_SPEED, alpha);
    RotationTween::begin(*dragObject, MAXIM_OUT_SPEED, {0, 0, degrees});
    ScaleTween::begin(*dragObject, MAXIM_OUT_SPEED, Vec3(scale));
    // The position tween alone reports the end; the others are given the same 0.2, so they end
    // with it.
    PositionTween::begin(*dragObject, MAXIM_OUT_SPEED, position).onFinished.set(whileAlive(std::move(then)));
}
void EnlargedCharaGraph::takeTouches() {
    oldTouchCount = 0;
    auto calls =
        backMask->DragStartMultiTouch(whileAlive([this] { tapped(); }), whileAlive([this] { OnDragUpdate(); }));
    releaseTouches = [this, calls] { backMask->DragEndMultiTouch(calls); };
}
void EnlargedCharaGraph::showFrame(bool isShown) { // with the numbers on it
    if (!card) return;
    isShown ? card->ExecuteSpriteFadein(MAXIM_IN_SPEED) : card->ExecuteSpriteFadeout(MAXIM_IN_SPEED);
    for (auto label : {card->attackLabel, card->hpLabel})
        if (label) AlphaTween::begin(label->gameObject(), MAXIM_IN_SPEED, isShown);
}
void EnlargedCharaGraph::tapped() {
    if (step != Step::Framed && step != Step::Bare) return;
    bool isBackKey = Input::wentDown(engine::Key::Escape); // which presses the card, too
    if (step == Step::Bare || isBackKey) return goBack();
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    showFrame(false);
    if (card && card->bodyTexture) { // a servant's picture is shorter than his card
        shownMiddle = Vec2(dragObject->toLocal(card->bodyTexture->gameObject().position()));
        shownSize = card->bodyTexture->size() - Edge;
        // A picture 804 high counts as 800 and gives 1024 / 800 = 1.28, more than the whole card's
        // 1.18.
        baseScale = Width / shownSize.y;
    }
    float scale = std::max(dragObject->localScale().x, baseScale);
    moveTo(Vec3(kept(Vec2(dragObject->localPosition()), scale), 0), scale, Turned, 1, [this] { step = Step::Bare; });
}
void EnlargedCharaGraph::goBack() {
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    // Emptied as it is called, so that one opening is released once. It is set by then, since
    // Framed comes together with takeTouches.
    std::exchange(releaseTouches, nullptr)();
    showFrame(true);
    auto back = place ? gameObject().toLocal(place->position()) : Vec3();
    moveTo(back, place ? place->localScale().x : 1, 0, 0, [this] {
        if (place) place->isActive(true);
        if (card) destroy(&card->gameObject());
        dragObject->isActive(false);
        dragBackSprite->gameObject().isActive(false);
        step = Step::Closed;
    });
}

Vec2 EnlargedCharaGraph::onPanel(Vec2 pixels) const {
    return Vec2(gameObject().toLocal(Pointer::worldPoint(pixels, gameObject())));
}
// It never leaves a gap that it could fill, and stands in the middle where it is smaller than the screen.
Vec2 EnlargedCharaGraph::kept(Vec2 position, float scale) const {
    auto low = onPanel({}), high = onPanel(Vec2(Screen::width(), Screen::height()));
    // Half of what hangs over on each axis, and 0 where nothing does. At scale 2 the card is 871 *
    // 2 = 1742 wide, so on a panel of 1024 it may go 359 either way.
    auto room = glm::max((Vec2(shownSize.y, shownSize.x) * scale - (high - low)) * 0.5f, Vec2(0));
    // A quarter turn takes (x, y) to (-y, x); subtracting that puts the middle of the picture, not
    // of the card, in the middle of the screen.
    auto middle = (low + high) * 0.5f - Vec2(-shownMiddle.y, shownMiddle.x) * scale; // it lies on its side
    return glm::clamp(position, middle - room, middle + room);
}
// One finger moves the card, two also enlarge it; what lies under them stays there.
void EnlargedCharaGraph::OnDragUpdate() {
    // Forgetting the fingers makes the first touch after a move start afresh instead of jumping.
    if (step == Step::Moving) return void(oldTouchCount = 0);
    auto& touches = Input::touches();
    size_t count = touches.size() > 2 ? 0 : touches.size();
    Vec2 at{};
    float spread = 0;
    if (count) {
        auto first = onPanel(touches.front().position), last = onPanel(touches.back().position);
        at = (first + last) * 0.5f;
        spread = glm::distance(first, last);
    }
    // A finger more or less shifts the middle between them, so such a frame takes the new middle
    // as its start.
    bool isGoingOn = count && count == oldTouchCount;
    Vec2 before = isGoingOn ? oldTouchPosition : at;
    float now = dragObject->localScale().x, next = now;
    if (count == 2 && isGoingOn && oldSpread > 0)
        next = now * spread / oldSpread;
    else if (count < 2)
        next = now + WheelStep * Input::wheel();
    next = std::clamp(next, baseScale, MaximZoom * baseScale);
    oldTouchCount = count;
    oldTouchPosition = at;
    oldSpread = spread;

    Vec2 position(dragObject->localPosition());
    // Scales about the point between the fingers: with that point resting at 100, the card at 40
    // and the scale doubled, it goes to 100 + (40 - 100) * 2 = -20.
    if (count) position = at + (position - before) * (next / now);
    dragObject->localScale(Vec3(next));
    dragObject->localPosition(Vec3(kept(position, next), 0));
}
}
