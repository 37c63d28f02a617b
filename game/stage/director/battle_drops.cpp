#include "game/stage/director/battle_drops.h"
#include "engine/core/random.h"
#include "engine/scene/tween.h"
#include "engine/view/sprite.h"
#include "game/sound/sound_manager.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/director/battle_pop_ups.h"
#include "game/stage/panels/battle_performance_status.h"

namespace game {
FIELDS(BattleDrops)

static constexpr float FLIGHT_TIME = 0.4f; // the rules wait half a second

void BattleDrops::spring(BattleActorControl& from, Vec3 way, const char* picture, Colour colour, bool isStar) {
    auto object = createObject("Battle/PopIcon", perf().popupTr);
    auto icon = object ? object->get<Sprite>() : nullptr;
    if (!icon) return;
    icon->spriteName(picture);
    icon->colour(colour);
    auto& pops = room<BattlePopUps>();
    object->position(pops.toInterface(from.gameObject().toWorld({0, 1, 0})));
    auto rest = perf().popupTr->toLocal(pops.toInterface(from.gameObject().position() + way));
    PositionTween::begin(*object, 0.35f, rest).ease = Ease::OutBounce;
    popitemlist.push_back({object, isStar});
}
void BattleDrops::dropCriticalPoint(BattleActorControl& from) {
    spring(from, {randomRange(-0.8f, 0.8f), 0.1f, 0}, "star", {1, 0.98f, 0.92f, 1}, true);
}
void BattleDrops::dropGetItem(BattleActorControl& from, const DropInfo&, int32_t max, int32_t index) {
    float place = float(index) * 0.4f - float(max - 1) * 0.2f + randomRange(-0.1f, 0.1f);
    spring(from, {place, 0.1f, 0}, "two-coins", {1, 0.82f, 0.3f, 1}, false);
}
void BattleDrops::startMovePopObjects() {
    for (auto& [object, isStar] : std::exchange(popitemlist, {})) {
        auto& status = *perf().statusPerf;
        auto target = isStar ? status.getCollectStarPoint() : status.getCollectDropPoint();
        if (!object || !target) {
            destroy(object.get());
            continue;
        }
        auto there = perf().popupTr->toLocal(target->position());
        auto& flight = PositionTween::begin(*object, randomRange(FLIGHT_TIME / 2, FLIGHT_TIME), there);
        flight.ease = Ease::InBack;
        flight.ignoresTimeScale = false;
        flight.onFinished.set([piece = object, isStar] {
            if (isStar) SoundManager::playSe("Battle", "ba12");
            destroy(piece.get());
        });
    }
}
void BattleDrops::resetPopObject() {
    for (auto& piece : std::exchange(popitemlist, {})) destroy(piece.object.get());
}
}
