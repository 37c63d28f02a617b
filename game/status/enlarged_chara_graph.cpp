#include "game/status/enlarged_chara_graph.h"
#include "engine/scene/tween.h"
#include "engine/view/input.h"
#include "engine/view/label.h"
#include "engine/view/pointer.h"
#include "engine/view/screen.h"
#include "engine/view/sprite.h"
#include "game/figure/chara_graph_texture.h"
#include "game/sound/sound_manager.h"
#include "game/ui/list/drag_drop_item.h"

namespace game {
FIELDS(EnlargedCharaGraph, dragBackSprite, dragObject, backMask)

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
    constexpr float Width = 1024, Turned = 90;
    baseScale = Width / CardSize.y;
    moveTo({}, baseScale, Turned, 1, [this] {
        step = Step::Framed;
        takeTouches();
    });
}
void EnlargedCharaGraph::moveTo(Vec3 position, float scale, float degrees, float alpha, std::function<void()> then) {
    step = Step::Moving;
    AlphaTween::begin(dragBackSprite->gameObject(), MAXIM_IN_SPEED, alpha);
    RotationTween::begin(*dragObject, MAXIM_OUT_SPEED, {0, 0, degrees});
    ScaleTween::begin(*dragObject, MAXIM_OUT_SPEED, Vec3(scale));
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
    if (step == Step::Bare) return goBack();
    if (step != Step::Framed) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    showFrame(false);
    step = Step::Bare;
}
void EnlargedCharaGraph::goBack() {
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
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
// One finger moves the card, two also enlarge it; what lies under them stays there. It never leaves a gap that it could
// fill, and stands in the middle where it is smaller than the screen.
void EnlargedCharaGraph::OnDragUpdate() {
    auto& touches = Input::touches();
    size_t count = touches.size() > 2 ? 0 : touches.size();
    Vec2 at{};
    float spread = 0;
    if (count) {
        auto first = onPanel(touches.front().position), last = onPanel(touches.back().position);
        at = (first + last) * 0.5f;
        spread = glm::distance(first, last);
    }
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
    if (count) position = at + (position - before) * (next / now);
    auto low = onPanel({}), high = onPanel(Vec2(Screen::width(), Screen::height()));
    auto room = glm::max((Vec2(CardSize.y, CardSize.x) * next - (high - low)) * 0.5f, Vec2(0));
    auto middle = (low + high) * 0.5f;
    position = glm::clamp(position, middle - room, middle + room);
    dragObject->localScale(Vec3(next));
    dragObject->localPosition(Vec3(position, 0));
}
}
