/*
 * Keeps the effect objects that hang on an actor in step with the buffs and auras of its
 * combatant. setAddAura registers this object with the combatant, and each update then compares
 * what is carried now with two maps: lasting effects by icon, auras by effect. What is no longer
 * carried is taken out of its map and fades or is destroyed, and what is new is loaded. The list
 * of reserved icons and isPlayingUltimar decide whether a loaded lasting effect may show yet.
 * resume releases both holds once the actor has finished.
 */
#include "game/stage/actors/actor_auras.h"
#include "engine/view/particles.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/effect/bill_board.h"
#include "game/effect/effect_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/aura_effect.h"
#include "game/masterdata/tables/battle/buff.h"
#include "game/masterdata/tables/battle/effect.h"
#include "game/masterdata/tables/battle/status_effect_pos_overwrite.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/effects/battle_effect_utility.h"

namespace game {
FIELDS(ActorAuras)
CALLABLE(ActorAuras, endPigReturnEffect, updateBuffIconList, AddReservedEffectBuffIconId, ActiveReservedBuffEffect,
         ActiveRemainReservedBuffEffect)

BattleActorControl& ActorAuras::actor() const { return *get<BattleActorControl>(); }
static std::vector<ParticleSystem*> particlesOf(GameObject* effect) { // also those that a treasure device has hidden
    return effect ? effect->allBelow<ParticleSystem>() : std::vector<ParticleSystem*>();
}
static bool contains(const auto& ids, int32_t id) { return std::ranges::find(ids, id) != ids.end(); }
static bool neverShows(int32_t effectId) {
    return contains(orEmpty(table<ConstantStrMaster>().GetValueArray("HIDE_STATUS_EFFECT_IDS")), effectId);
}
void ActorAuras::endPigReturnEffect() {
    auto field = gameObject().parent();
    // The search starts at the parent, so it also finds smoke that hangs beside this actor and not
    // below it. Without a parent there is nothing to go through.
    for (auto effect : field ? field->allBelow<EffectComponent>(false) : std::vector<EffectComponent*>()) {
        if (effect->gameObject().name().find("ef_pig_return01") == std::string::npos) continue;
        for (auto system : particlesOf(&effect->gameObject())) system->isLooping = false;
    }
}
// What lives of it ends first. Nothing moves in what isn't shown, so that goes at once, and so does the rest when the
// actor is hidden meanwhile: it would begin anew with him.
void ActorAuras::end(GameObject* effect) {
    auto life = effect ? effect->get<EffectComponent>() : nullptr;
    if (!gameObject().isShown() || (life && life->deleteInstantly))
        destroy(effect);
    else
        run(fade(effect));
}
Task ActorAuras::fade(Ptr<GameObject> effect) {
    // Its destructor destroys the effect when the wait is over, and also when the task's frame is
    // dropped halfway. The task holds a Ptr of its own because the caller erases the map entry as
    // soon as end returns.
    struct Rest {
        Ptr<GameObject> effect;
        ~Rest() { destroy(effect.get()); }
    } rest{effect};
    for (auto system : particlesOf(effect)) system->stop(false);
    // The systems are gathered anew at each check. One that is hidden doesn't count, or it could
    // hold up the end, and an effect without particles is over at the first check.
    co_await until([effect] {
        return std::ranges::none_of(particlesOf(effect), [](ParticleSystem* system) {
            return system->gameObject().isShown() && system->isAlive(false);
        });
    });
}

// ---- when
void ActorAuras::setAddAura(In<BattleServantData> combatant) {
    // The same combatant again, as after a change of model, isn't registered twice. A different
    // one is first left and then joined, so that updates come from one combatant at a time.
    if (heard_ != combatant) {
        if (heard_) heard_->delParamObject(&gameObject());
        heard_ = combatant;
        heard_->addParamObject(&gameObject());
    }
    updateBuffLoopEffect();
    updateAura(combatant->getAuraIdList());
}
void ActorAuras::destroyed() {
    // Without this the combatant would still have an object on its list that no longer exists.
    if (heard_) heard_->delParamObject(&gameObject());
}
void ActorAuras::updateBuffIconList(In<BattleServantData> combatant, bool doAuraUpdate) {
    updateBuffLoopEffect();
    if (doAuraUpdate) updateAura(combatant->getAuraIdList());
}
void ActorAuras::updateBuffIcon(const BattleActionData& record) {
    for (int32_t id : record.getInfluenceIds()) {
        if (auto combatant = actor().performance()->data->getServantData(id)) combatant->updateBuff(true);
    }
}

// ---- lasting effects of buffs
void ActorAuras::updateBuffLoopEffect() {
    // Holds one icon for each buff, in the order of the list, so an icon occurs twice when two
    // buffs share it. The effects are added first, so that order finds an entry for each icon
    // here.
    std::vector<int32_t> carried;
    for (auto& buff : actor().BattleSvtData()->BuffData()->GetEffectBuffList()) {
        carried.push_back(buff->row()->iconId);
        addBuffLoopEffect(*buff->row());
    }
    std::erase_if(buffLoopEffectDict, [&](auto& entry) {
        bool isOver = !contains(carried, entry.first);
        if (isOver) end(entry.second);
        return isOver;
    });
    order(carried);
}
// What came first lies in front, so that they don't change places when one of them ends.
void ActorAuras::order(const std::vector<int32_t>& icons) {
    constexpr float FIRST = -0.05f, STEP = 0.002f;
    // Runs backwards so that an icon that occurs twice ends at its foremost place. For the icons
    // 7, 8, 7 the effect of 7 is first set to -0.046, 8 to -0.048, and then 7 again to -0.05.
    for (size_t i = icons.size(); i-- > 0;) {
        auto effect = buffLoopEffectDict[icons[i]];
        if (!effect) continue;
        float wanted = FIRST + STEP * float(i);
        // Remembers the shift already given, so that just the difference is added and repeated
        // calls don't push the effect further. A new icon starts from 0: in second place it moves
        // by -0.048, and when it comes first later, by another -0.002.
        float before = std::exchange(nearness_[icons[i]], wanted);
        effect->position(effect->position() + Vec3(0, 0, wanted - before));
    }
    std::erase_if(nearness_, [&](auto& entry) { return !contains(icons, entry.first); });
}
void ActorAuras::addBuffLoopEffect(const BuffEntity& row) {
    // The reference makes an empty entry when there is none. Buffs with the same icon share it,
    // and the first one that loads decides the effect. An effect that never shows leaves the entry
    // empty, which the other methods pass over.
    auto& effect = buffLoopEffectDict[row.iconId]; // gone with an earlier model, it is made anew
    if (effect || neverShows(row.effectId)) return;
    auto& object = gameObject();
    int32_t svt = actor().getActorSvtId(), limit = actor().getLimitCount();
    effect = BattleEffectUtility::loadEffectToNode(&object, row.effectId, &object, svt, limit);
    if (!effect) return;
    effect->localPosition({});
    // The new object hasn't been shifted yet. With the old value kept, order would see no
    // difference and leave it where it is.
    nearness_.erase(row.iconId);
    effect->eulerAngles({});
    // A row for this effect, servant and limit count replaces offset, rotation and scale, and then
    // hangs the effect on the node that it names.
    if (auto own = table<StatusEffectPosOverwriteMaster>().getEntityFromId(row.effectId, svt, limit)) {
        effect->localPosition(own->GetOffset(actor().IsEnemy()));
        effect->eulerAngles(own->GetRotation());
        effect->localScale(own->GetScale());
        effect->parent(&getNodeFromLvName(&object, own->nodeName, limit, true), true);
    }
    // Mirrors enemies in x. This has to follow the row above, whose scale would otherwise undo it:
    // 1.2 becomes -1.2.
    if (actor().IsEnemy()) effect->localScale(effect->localScale() * Vec3(-1, 1, 1));
    effect->layerOfAll(object.layer());
    if (!contains(reservedEffectBuffIconIdList, row.iconId)) ActiveReservedBuffEffect(row.iconId);
}
void ActorAuras::LoopEffectParticleSwitch(bool isPlay, bool isUltimar) {
    // Set before the return below, so that the mark is also cleared for one that died silently. It
    // is true just while the effects are hidden for a treasure device.
    isPlayingUltimar = isUltimar && !isPlay;
    if (isPlay && actor().BattleSvtData()->IsSilentDead()) return;
    for (auto& [icon, effect] : buffLoopEffectDict) {
        for (auto system : particlesOf(effect)) {
            // A plain rest stops the systems but leaves their objects active. When play resumes
            // they are activated first, since a treasure device may have hidden them.
            if (isPlay || isUltimar) system->gameObject().isActive(isPlay);
            isPlay ? system->play(false) : system->stop(false);
        }
    }
}
void ActorAuras::LoopEffectSwitchInUltimar(bool isPlay) {
    // Above 0 the switch stays with this actor. Otherwise it goes to each actor of the stage, and
    // each of them needs an ActorAuras.
    if (ConstantMaster::getValue("TREASURE_DEVICE_DISP_STATUS_EFFECT_FLAG") > 0)
        return LoopEffectParticleSwitch(isPlay, true);
    for (auto each : actor().performance()->get<BattleActors>()->all())
        each->get<ActorAuras>()->LoopEffectParticleSwitch(isPlay, true);
}
void ActorAuras::AddReservedEffectBuffIconId(int32_t iconId) {
    if (!contains(reservedEffectBuffIconIdList, iconId)) reservedEffectBuffIconIdList.push_back(iconId);
}
void ActorAuras::ActiveReservedBuffEffect(int32_t iconId) {
    // Taken off the list even when no effect is loaded yet, so that addBuffLoopEffect activates it
    // at once when it comes.
    std::erase(reservedEffectBuffIconIdList, iconId);
    auto found = buffLoopEffectDict.find(iconId);
    if (found == buffLoopEffectDict.end() || !found->second) return;
    found->second->isActive(true);
    // The effect itself becomes active but its particles stay hidden until
    // LoopEffectParticleSwitch plays them again.
    if (isPlayingUltimar) {
        for (auto system : particlesOf(found->second)) system->gameObject().isActive(false);
    }
}
void ActorAuras::ActiveRemainReservedBuffEffect() {
    // Goes through a copy, because each call erases from the list itself.
    for (int32_t icon : std::vector(reservedEffectBuffIconIdList)) ActiveReservedBuffEffect(icon);
}
void ActorAuras::resume() {
    // The reserved effects come first, so that the switch after it also reaches their particles.
    ActiveRemainReservedBuffEffect();
    LoopEffectParticleSwitch(true, false);
}

// ---- auras
void ActorAuras::updateAura(const Ids& auraIds) {
    auto& buffs = *actor().BattleSvtData()->BuffData();
    // While such a buff is carried the auras stay just as they are: none is added and none ends.
    if (auto ignoring = buffs.GetIgnoreAuraBuffIds(); !ignoring.isEmpty() && buffs.checkBuffId(ignoring)) return;
    std::map<int32_t, int32_t> carried; // the priority of each effect
    int32_t highest = 0;
    for (int32_t id : orEmpty(auraIds)) {
        auto row = table<AuraEffectMaster>().getEntityFromId(id);
        if (!row) continue;
        // Several auras may lead to one effect, which then takes the highest of their priorities.
        // A new entry starts at 0, so a priority below 0 counts as 0.
        carried[row->auraEffectId] = std::max(carried[row->auraEffectId], row->priority);
        highest = std::max(highest, row->priority);
    }
    std::erase_if(auraList, [&](auto& entry) {
        auto still = carried.find(entry.first);
        bool isOver = still == carried.end();
        if (!isOver && still->second == highest) return false;
        // An aura that is no longer carried fades, while one that is merely outranked goes at
        // once. With effect 10 at priority 1 and effect 20 at 3, 10 is destroyed and 20 shows.
        // When 20 ends it fades and 10 is loaded anew. Equals show together.
        isOver ? end(entry.second) : destroy(entry.second.get()); // a stronger one takes its place
        return true;
    });
    for (auto& [effect, priority] : carried) {
        if (priority == highest) addAura(effect);
    }
}
void ActorAuras::addAura(int32_t effectId) {
    auto& aura = auraList[effectId];
    auto model = actor().actorObject();
    // When there is no model, or loading fails below, the entry stays empty and the next update
    // tries again.
    if (aura || !model) return;
    auto row = table<EffectMaster>().getEntityFromId(effectId);
    bool isOfWeapon =
        row && BattleEffectUtility::EffectFolderType(row->folderType) == BattleEffectUtility::EffectFolderType::WEAPON;
    // An effect from the weapon folder waits until the loader is idle. The wait ends in a whole
    // updateAura with a fresh list, as the auras may have changed meanwhile. Should several waits
    // end together, the later ones find the entry filled.
    if (isOfWeapon && ServantAssetLoadManager::checkLoad()) return void(run(auraWhenLoaded()));
    aura = BattleEffectUtility::loadEffectToNode(model, effectId, &gameObject(), actor().getActorSvtId(),
                                                 actor().getLimitCount());
    if (!aura) return;
    auto board = aura->get<BillBoard>();
    // Each loaded aura has a BillBoard from here on, and the two flip methods rely on that. One
    // that came with the effect keeps its own camera.
    if (!board) {
        board = &aura->add<BillBoard>();
        board->setCamera(actor().performance()->actorcamera());
    }
    board->setFlip(true, true);
    aura->layerOfAll(gameObject().layer());
    aura->isActive(true);
}
Task ActorAuras::auraWhenLoaded() {
    co_await until([] { return !ServantAssetLoadManager::checkLoad(); });
    updateAura(actor().BattleSvtData()->getAuraIdList());
}
void ActorAuras::setAuraFlip(bool flg) {
    for (auto& [effect, aura] : auraList) {
        if (aura) aura->get<BillBoard>()->setFlip(flg, false);
    }
}
void ActorAuras::resetAuraFlip() {
    for (auto& [effect, aura] : auraList) {
        if (aura) aura->get<BillBoard>()->ResetFlip();
    }
}
}
