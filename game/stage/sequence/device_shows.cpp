#include "game/stage/sequence/device_shows.h"
#include "engine/scene/resources.h"
#include "engine/view/camera.h"
#include "engine/view/sprite.h"
#include "game/battle/battle_action_data.h"
#include "game/sound/sound_manager.h"
#include "game/stage/actors/actor_death.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/director/battle_cut_ins.h"
#include "game/stage/director/battle_hits.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/director/battle_voices.h"
#include "game/stage/sequence/battle_sequence_manager.h"
#include "game/stage/sequence/device_overlay.h"

namespace game {
FIELDS(USVDRActorBattleActionEvent, startValue, countValue, actionType, isRandomDamagePosition, isNoDamageMotion,
       damageNumberOffset, popupOffset, effectId, criticalEffectId, functionIndex, attachNodeName)
FIELDS(USVDRPlayStandardCutInEvent)
FIELDS(USVDRFadeEvent, fadeCurve, fadeColour)
FIELDS(USVDRSetCameraEvent, camPosition)
FIELDS(USVDRShakeCameraEvent, verticalShakeSize, horizontalShakeSize)
FIELDS(USVDRCreateEffectEvent, effectName, target, offsetPosition, offsetRotation)
FIELDS(USVDRPlayAudioEvent, soundId)

// ---- what the record does
void USVDRActorBattleActionEvent::fire() {
    auto owner = actor();
    auto record = owner ? owner->get<ActorMotions>()->ActionData() : nullptr;
    if (!record) return;
    auto& hits = *performance()->get<BattleHits>();
    auto object = &owner->gameObject();
    if (actionType == ActionType::Damage) {
        int32_t most = 0;
        for (auto& damage : record->getDamageList(functionIndex)) most = std::max(most, damage->getAttackCount());
        if (startValue >= most) return;
        return hits.ShowDamage(object, {.nomalEffectId = effectId,
                                        .criticalEffectId = criticalEffectId,
                                        .attachNodename = attachNodeName,
                                        .functionIndex = functionIndex,
                                        .startValue = startValue,
                                        .countValue = std::min(countValue, most - startValue),
                                        .isRandomDamage = isRandomDamagePosition,
                                        .damageNumberPosition = damageNumberOffset,
                                        .isNoDamageMotion = isNoDamageMotion,
                                        .isTreasureDevice = true});
    }
    if (actionType == ActionType::DamageVoice) return performance()->get<BattleVoices>()->callNpDamageVoice();
    if (actionType == ActionType::SilentDead) return hits.slientDead(object);
    if (actionType == ActionType::SelfDead) return notBuilt("BattlePerformance.SelfDeadInUltimar");
    bool isHeal = actionType == ActionType::Heal;
    BattleHits::Entries entries{.kind = isHeal ? BattleHits::Kind::HEALS : BattleHits::Kind::BUFFS,
                                .functionIndex = functionIndex,
                                .isTreasureDevice = true};
    if (!isHeal) {
        entries.buffOffset = damageNumberOffset;
        entries.popupOffset = popupOffset;
        if (effectId > 0) entries.overwriteEffectIds = {effectId};
    }
    hits.ShowAll(object, entries);
    entries.isCommandAfter = true;
    hits.ShowAll(object, entries);
}

// ---- over the battlefield
void USVDRPlayStandardCutInEvent::fire() {
    if (performance()) performance()->get<BattleCutIns>()->beginDeviceCutIn();
}
void USVDRPlayStandardCutInEvent::end() {
    if (performance()) performance()->get<BattleCutIns>()->endDeviceCutIn();
}
void USVDRFadeEvent::apply(float value) {
    auto overlay = player() ? player()->overlay() : nullptr;
    if (overlay) overlay->fader->colour({fadeColour.r, fadeColour.g, fadeColour.b, value});
}
void USVDRPlayAudioEvent::fire() { SoundManager::playSe("Battle", soundId); }

// ---- the view
void USVDRSetCameraEvent::fire() {
    static constexpr std::array EVENTS{"UNIT_PLAYER", "UNIT_ENEMY", "NOBLE_PLAYER", "NOBLE_ENEMY", "RESET_CAMERA_BAT"};
    if (!performance()) return;
    auto at = size_t(camPosition);
    if (actor()->IsEnemy() && at < 4) at ^= 1; // its own side is the other one
    performance()->sendCameraEvent(EVENTS[at]);
}
void USVDRShakeCameraEvent::place(Vec3 offset) {
    auto camera = performance() ? performance()->actorcamera() : nullptr;
    if (!camera) return;
    camera->gameObject().localPosition(camera->gameObject().localPosition() - offset_ + offset);
    offset_ = offset;
}
void USVDRShakeCameraEvent::process(float time) {
    constexpr float SIZE = 0.01f, FAST = 61, FASTER = 83; // in turn it points everywhere
    float left = length > 0 ? 1 - std::min(time / length, 1.0f) : 0;
    place(Vec3(horizontalShakeSize * std::sin(time * FAST), verticalShakeSize * std::cos(time * FASTER), 0) * SIZE *
          left);
}
void USVDRShakeCameraEvent::end() { place({}); }

// ---- effects
void USVDRCreateEffectEvent::fire() {
    if (!performance()) return;
    auto own = actor()->getActorEffect(effectName);
    auto seed = own ? own : Resources::object("Battle/Effect/" + effectName);
    for (auto struck : targets(target)) {
        auto effect = createObject(seed, performance()->root_field);
        if (!effect) return;
        effect->layerOfAll(layerOf("Battle2D"));
        auto offset = offsetPosition;
        if (actor()->IsEnemy()) offset.x = -offset.x;
        effect->position(struck->position() + offset);
        effect->localRotation(glm::quat(glm::radians(offsetRotation)));
        effect->isActive(true);
        made_.emplace_back(effect);
    }
}
void USVDRCreateEffectEvent::end() {
    for (auto& effect : std::exchange(made_, {})) destroy(effect.get());
}
}
