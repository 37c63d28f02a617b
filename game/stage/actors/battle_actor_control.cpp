#include "game/stage/actors/battle_actor_control.h"
#include "engine/scene/tween.h"
#include "engine/view/widget.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/figure/flat_figure.h"
#include "game/stage/director/battle_performance.h"

namespace game {
FIELDS(BattleActorControl, figure, body, targetMark)
CALLABLE(BattleActorControl, OnClick)

static constexpr float HEAD_HEIGHT = 84, REACH = 92;

void BattleActorControl::start() {
    if (std::exchange(isPlaced_, true)) return;
    home_ = body->gameObject().localPosition();
}
void BattleActorControl::setServantData(In<BattleServantData> combatant) {
    combatant_ = combatant;
    gameObject().isActive(bool(combatant));
    if (!combatant) return;
    start();
    body->gameObject().localPosition(home_);
    body->alpha(combatant->isAlive() ? 1 : 0);
    int32_t svt = combatant->getActorSvtId(), limit = combatant->getDispLimitCount();
    if (svt == shownSvt_ && limit == shownLimit_) return;
    shownSvt_ = svt;
    shownLimit_ = limit;
    figure->SetCharacter(svt, ImageLimitCount::GetImageLimitCount(svt, limit), {});
}
bool BattleActorControl::isLoading() const { return combatant_ && figure->IsLoad(); }
Vec3 BattleActorControl::headUpPosition() const { return body->gameObject().toWorld({0, HEAD_HEIGHT, 0}); }
void BattleActorControl::setTargetMark(bool isOn) {
    if (targetMark) targetMark->isActive(isOn);
}

// ---- moves
void BattleActorControl::moveTo(Vec3 place) {
    auto& tween = PositionTween::begin(body->gameObject(), STEP_TIME, place);
    tween.ease = Ease::OutQuad;
    tween.ignoresTimeScale = false;
}
void BattleActorControl::stepTo(const BattleActorControl& target) {
    auto place = gameObject().toLocal(target.gameObject().position());
    moveTo(home_ + place + Vec3(place.x > 0 ? -REACH : REACH, 0, 0));
}
void BattleActorControl::backStep() { moveTo(home_); }
void BattleActorControl::playSpell() {
    auto& object = body->gameObject();
    object.localScale({1.12f, 1.12f, 1});
    ScaleTween::begin(object, 0.35f, {1, 1, 1}).ignoresTimeScale = false;
}
void BattleActorControl::playDamage() {
    stop("shake");
    run(shake(), "shake");
}
Task BattleActorControl::shake() {
    auto place = body->gameObject().localPosition();
    for (float way : {9.0f, -7.0f, 4.0f, 0.0f}) {
        body->gameObject().localPosition(place + Vec3(way, 0, 0));
        co_await seconds(DAMAGE_TIME / 4);
    }
}
void BattleActorControl::playDead() {
    setTargetMark(false);
    AlphaTween::begin(body->gameObject(), DEAD_TIME, 0).ignoresTimeScale = false;
}
void BattleActorControl::playEntry() {
    body->alpha(0);
    AlphaTween::begin(body->gameObject(), 0.3f, 1).ignoresTimeScale = false;
}
void BattleActorControl::OnClick() {
    if (auto perf = gameObject().getAbove<BattlePerformance>(); perf && combatant_) perf->clickTargetBody(*combatant_);
}
}
