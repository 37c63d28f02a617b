#include "game/stage/director/battle_hits.h"
#include "game/battle/battle_logic.h"
#include "game/common/format_text.h"
#include "game/common/helpers/transform_helper.h"
#include "game/effect/effect_component.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"
#include "game/stage/actors/actor_auras.h"
#include "game/stage/actors/actor_looks.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/director/battle_drops.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/director/battle_pop_ups.h"
#include "game/stage/director/battle_records.h"
#include "game/stage/effects/battle_effect_utility.h"

namespace game {
FIELDS(BattleHits)

using When = BattleActionData::ACTTYPE;
using Buff = BattleActionData::BuffData;
using Heal = BattleActionData::HealData;
static constexpr double HIT_INTERVAL = 0.1;

// ---- damage
static int32_t lastHitOf(const BattleActionData& record, int32_t functionIndex) {
    int32_t hits = 0;
    for (auto& damage : record.getDamageList(functionIndex)) hits = std::max(hits, damage->getAttackCount());
    return hits - 1;
}
static int32_t blowsInOne(const BattleActionData& record, int32_t functionIndex) {
    int32_t most = 1;
    for (auto& damage : record.getDamageList(functionIndex)) most = std::max(most, damage->multiatk);
    return most;
}
void BattleHits::ShowDamage(GameObject* actObj, const Damage& asked) {
    auto record = perf().recordOf(actObj);
    if (!record) return;
    auto damage = asked;
    int32_t multiple = blowsInOne(*record, damage.functionIndex);
    damage.startValue *= multiple;
    damage.countValue = std::max(damage.countValue, 1) * multiple;
    bool isFirst = damage.startValue == 0;
    if (isFirst) showSideEffects(*record, When::ATTACK_BEFORE);
    if (isFirst) ShowAll(actObj, {.record = record});
    if (auto sound = BattleEffectUtility::getEffectSeName(damage.nomalEffectId); !sound.empty())
        SoundManager::playSe("Battle", sound);
    showHits(*record, damage, damage.startValue, true);
    if (damage.countValue > 1)
        run(showFurtherHits(record, damage));
    else if (damage.startValue >= lastHitOf(*record, damage.functionIndex))
        ShowAll(actObj, {.record = record, .isCommandAfter = true}), showSideEffects(*record, When::ATTACK);
    if (isFirst) showSideEffects(*record, When::DAMAGE);
}
Task BattleHits::showFurtherHits(Ref<BattleActionData> record, Damage damage) {
    ++multiHitWaitingCount;
    double interval = HIT_INTERVAL / blowsInOne(*record, damage.functionIndex);
    int32_t hit = damage.startValue;
    for (int32_t left = damage.countValue - 1; left > 0; --left) {
        co_await seconds(interval);
        showHits(*record, damage, ++hit, false);
    }
    if (hit >= lastHitOf(*record, damage.functionIndex)) {
        ShowAll(nullptr, {.record = record, .isCommandAfter = true});
        showSideEffects(*record, When::ATTACK);
    }
    --multiHitWaitingCount;
}
void BattleHits::showHits(BattleActionData& record, const Damage& damage, int32_t hit, bool isFirst) {
    auto attacker = perf().getServantGameObject(record.actorId);
    for (auto& entry : record.getDamageList(damage.functionIndex)) {
        if (hit >= entry->getAttackCount() || hit < entry->shownHits) continue;
        if (auto target = perf().getServantActor(entry->targetId)) {
            room<BattlePopUps>().popDamageObject(*target, *entry, hit);
            bool isHurt = !entry->getInvincible() && !entry->getAvoidance() && !damage.isNoDamageMotion;
            if (isHurt) target->get<ActorMotions>()->sendDamageEvent();
            if (isFirst) placeEffects(attacker, *entry, damage);
            for (int32_t star = data().isPlayerID(record.actorId) ? entry->getCriticalPointCount(hit) : 0; star > 0;
                 --star)
                room<BattleDrops>().dropCriticalPoint(*target);
        }
        perf().showHit(record, *entry, hit);
    }
}
static int32_t chosen(const std::vector<int32_t>& bySlot, int32_t slot, int32_t otherwise) {
    return slot >= 0 && size_t(slot) < bySlot.size() ? bySlot[size_t(slot)] : otherwise;
}
void BattleHits::placeEffects(GameObject* actObj, const Hit& hit, const Damage& damage) {
    auto target = perf().getServantActor(hit.targetId);
    if (!target || !target->get<ActorLooks>()->IsVisible()) return;
    auto& node = getNodeFromLvName(target, damage.attachNodename, -1, false);
    auto place = [&](GameObject* effect) {
        if (!effect) return;
        effect->parent(perf().root_field);
        effect->layerOfAll(layerOf("Battle2D"));
        effect->position(node.position());
        effect->isActive(true);
    };
    int32_t slot = data().getServantIndex(target->IsEnemy(), hit.targetId);
    int32_t id = hit.critical ? chosen(damage.changeMultipleCriticalEffectId, slot, damage.criticalEffectId)
                              : chosen(damage.changeMultipleEffectId, slot, damage.nomalEffectId);
    place(BattleEffectUtility::getEffectObject(id, actObj, false));
    if (hit.sphit && !damage.isTreasureDevice && hit.sphitEffectId > 0)
        place(BattleEffectUtility::getEffectObject(hit.sphitEffectId, actObj, true));
}
Task BattleHits::showAllHits(Ref<BattleActionData> record) {
    auto actor = Ptr<GameObject>(perf().getServantGameObject(record->actorId));
    int32_t last = lastHitOf(*record, -1);
    if (last < 0) ShowAll(actor, {.record = record}), ShowAll(actor, {.record = record, .isCommandAfter = true});
    for (int32_t hit = 0; hit <= last; ++hit) {
        ShowDamage(actor, {.nomalEffectId = 5,
                           .criticalEffectId = 5,
                           .attachNodename = "en_body",
                           .startValue = hit,
                           .isTreasureDevice = true});
        co_await seconds(HIT_INTERVAL);
    }
    co_await seconds(0.4);
}

// ---- heals and buffs
void BattleHits::showSideEffects(BattleActionData& record, When when) {
    for (auto& effect : record.getSideEffectList(when)) {
        for (auto& entry : effect->GetExecOrderArray(-1))
            schedule(&record, entry, BattlePerformance::SHOW_ACTIVATESIDEEFFECT_INTERVAL);
    }
}
void BattleHits::ShowAll(GameObject* actObj, const Entries& entries) {
    auto record = entries.record ? entries.record : perf().recordOf(actObj);
    if (!record) return;
    for (auto& entry : record->GetExecOrderArray(entries.functionIndex)) {
        auto buff = entry.as<Buff>();
        auto heal = entry.as<Heal>();
        bool isAfter = buff ? buff->isCommandAfter : heal && heal->isCommandAfter;
        if (isAfter == entries.isCommandAfter && (buff || entries.withHeals)) schedule(record, entry, entries.interval);
    }
}
// The next free moment of its target. What isn't seen takes effect at once.
void BattleHits::schedule(const Ref<BattleActionData>& record, const Ref<BattleActionData::BaseData>& entry,
                          float interval) {
    auto buff = entry.as<Buff>();
    auto heal = entry.as<Heal>();
    if ((buff && buff->isShown) || (heal && heal->isShown)) return;
    auto target = data().getServantData(buff ? buff->targetId : heal ? heal->targetId : -1);
    bool isSeen =
        buff ? !buff->isHideEffect && buff->popLabel && !buff->popLabel->empty() : heal && heal->CheckExecHeal();
    if (!target || !isSeen) return showEntry(*record, entry);
    float now = float(world().clock.time);
    float delay = std::max(target->nextPossibleTimePopEffect - now, 0.0f);
    if (int32_t own = buff ? buff->popDelay : heal->popDelay; delay == 0 && own != 0) delay = float(own) / 1000;
    target->nextPossibleTimePopEffect = now + delay + interval;
    if (delay > 0)
        run(showLater(record, entry, delay));
    else
        showEntry(*record, entry);
}
Task BattleHits::showLater(Ref<BattleActionData> record, Ref<BattleActionData::BaseData> entry, double delay) {
    co_await seconds(delay);
    showEntry(*record, entry);
}
void BattleHits::showEntry(BattleActionData& record, const Ref<BattleActionData::BaseData>& entry) {
    auto buff = entry.as<Buff>();
    auto heal = entry.as<Heal>();
    auto actor = perf().getServantActor(buff ? buff->targetId : heal ? heal->targetId : -1);
    bool isShown = buff ? buff->isShown : !heal || heal->isShown;
    if (actor && !isShown && actor->get<ActorLooks>()->IsVisible()) {
        if (buff && !buff->isHideEffect) {
            room<BattlePopUps>().popBuffLabel(*actor, *buff);
            for (int32_t id : buff->statusEffectId == -1 ? orEmpty(buff->effectList) : Ids::empty()) {
                auto effect = BattleEffectUtility::loadEffectToNode(&actor->gameObject(), id, &actor->gameObject(),
                                                                    actor->getActorSvtId(), actor->getLimitCount());
                if (!effect) continue;
                if (auto first = effect->get<EffectComponent>())
                    first->SetBattleActor(actor->gameObject(), buff->popIcon);
                effect->layerOfAll(layerOf("Battle2D"));
                effect->isActive(true);
            }
        }
        if (heal && heal->CheckExecHeal()) room<BattlePopUps>().popHealObject(*actor, heal->healPoint);
    }
    if (buff) perf().showBuff(record, *buff);
    if (heal) perf().showHeal(record, *heal);
    if (actor && buff && (buff->auraEffectId > 0 || buff->isShowBuffAuraUpdate))
        actor->get<ActorAuras>()->setAddAura(actor->BattleSvtData());
    perf().updateStatus();
}

// ---- the end of a motion
void BattleHits::finishMotion(BattleActorControl& actor) {
    if (!isMultiHit() || run(endWhenSeen(&actor)) == 0) actor.get<ActorMotions>()->endFinishMotion();
}
Task BattleHits::endWhenSeen(Ptr<BattleActorControl> actor) {
    co_await until([this] { return !isMultiHit(); });
    actor ? actor->get<ActorMotions>()->endFinishMotion() : perf().endActionData();
}
}
