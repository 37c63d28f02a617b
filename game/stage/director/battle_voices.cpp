/*
 * Picks who speaks and which line, by chance and weight, and passes the callback on to whatever
 * plays it. A request first narrows the actors to a speaker, then the lines to those he can say;
 * if either comes out empty, the callback runs at once. A skill or command spell whose row names a
 * voice takes the place of an actor's usual line. Two things last between calls: the flag for a
 * line that is waited for, and the ids that setDamageVoiceFlg gathers and setDamageTargetVoiceFlg
 * empties.
 */
#include "game/stage/director/battle_voices.h"
#include "engine/core/random.h"
#include "game/battle/battle_action_data.h"
#include "game/common/weight_rate.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/command_spell.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/servant/servant_treasure_dvc.h"
#include "game/masterdata/tables/servant/voice_conditions.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/sound/sound_manager.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/actors/actor_voice.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_performance.h"

namespace game {
FIELDS(BattleVoices)

// ---- lines of actors
std::vector<BattleActorControl*> BattleVoices::candidates(BattleActorControl* actor, ActorGroup group,
                                                          bool isAlive) const {
    // The relative groups are turned into sides first, as seen from the actor: for an enemy,
    // ActorsEnemy means Players. A null actor counts as one of the players.
    bool isEnemy = actor && actor->IsEnemy();
    if (group == ActorGroup::ActorsParty) group = isEnemy ? ActorGroup::Enemies : ActorGroup::Players;
    if (group == ActorGroup::ActorsEnemy) group = isEnemy ? ActorGroup::Players : ActorGroup::Enemies;
    isAlive = isAlive && group != ActorGroup::Actor; // his own last words are heard
    std::vector<BattleActorControl*> found;
    for (auto one : room<BattleActors>().all()) {
        bool isMeant = group == ActorGroup::All || (group == ActorGroup::Actor && one == actor) ||
                       (group == ActorGroup::Players && !one->IsEnemy()) ||
                       (group == ActorGroup::Enemies && one->IsEnemy());
        auto& combatant = one->BattleSvtData();
        if (isMeant && combatant->isEntry && (!isAlive || combatant->isAlive())) found.push_back(one);
    }
    return found;
}
BattleActorControl* BattleVoices::speaker(BattleActorControl* actor, ActorGroup group, bool isAlive,
                                          bool isAnyOfGroup) const {
    auto able = candidates(actor, group, isAlive);
    // This holds even when the actor is to speak himself: if nobody in the group is able, he is
    // silent too.
    if (able.empty()) return nullptr;
    return isAnyOfGroup ? able[size_t(randomRange(0, int32_t(able.size())))] : actor;
}
void BattleVoices::PlayActorsVoice(BattleActorControl* actor, const Request& request, Callback callback) {
    // The draw runs from 0 to 99, so a rate of 100 always passes, 0 never does, and 30 passes for
    // 30 of the 100 draws.
    bool isLucky = request.rate > float(randomRange(0, VOICE_RATE));
    bool isSilent = actor && actor->get<ActorVoice>()->isNoVoice();
    auto who =
        isLucky && !isSilent ? speaker(actor, request.actorGroup, request.isAlive, request.enableChangeActor) : nullptr;
    if (!who) return Call(callback);
    // The row's own voice replaces the requested lines and their weights, except for lines of
    // treasure devices.
    if (!request.isNp && isAnySkillVoice()) return PlayAnySkillVoice(std::move(callback), request.volume);
    auto& voice = *who->get<ActorVoice>();
    auto& record = perf().currentAction();
    bool isSkill = record && record->skillInfo && record->isSkill();
    // With several lines to choose from, a skill skips the one this speaker said last. A single
    // line may repeat, or he would fall silent every second time.
    auto said = isSkill && request.voices.size() > 1 ? voice.PrevSkillVoiceType : Voice::BATTLE::NONE;
    WeightRate<int32_t> weights;
    for (auto& [line, weight] : request.voices) {
        if (line != said && line != Voice::BATTLE::NONE && voice.checkVoice(line, request.isNp))
            weights.setWeight(weight, int32_t(line));
    }
    // Every line may have dropped out, for instance when the only one not said last fails
    // checkVoice.
    if (weights.getTotalWeight() < 1) return Call(callback);
    auto line = Voice::BATTLE(weights.getData(randomRange(0, weights.getTotalWeight())));
    if (isSkill) voice.PrevSkillVoiceType = line;
    request.isNp ? voice.playVoiceNp(line, request.volume, std::move(callback))
                 : voice.playVoice(line, request.volume, std::move(callback));
}
void BattleVoices::PlayActorsVoiceGroup(BattleActorControl* actor, ActorGroup group, SvtVoiceType::Type voiceType,
                                        Callback callback, float volume) {
    constexpr int32_t USUAL_WEIGHT = 10;
    auto who = speaker(actor, group, true, true);
    if (!who) return Call(callback);
    auto ids = table<VoicePlayGroupMaster>().getVoiceIDList(int32_t(voiceType));
    Ref<ServantTreasureDeviceDamageEntity> cries;
    if (voiceType == SvtVoiceType::Type::TDDAMAGE) { // the servant's own row weighs them by their numbers
        // The row gives its weights by position, so the ids must stand in the order of their
        // numbers: "V2" before "V10", which sorting as text would turn round.
        std::ranges::stable_sort(ids, {}, [](auto& id) { return id.empty() ? 0 : std::atoi(id.c_str() + 1); });
        int32_t svtId = who->getServantId();
        cries = table<ServantTreasureDeviceDamageMaster>().getEntityFromId(
            svtId, ServantAssetLoadManager::getVoicePrefix(svtId, who->getLimitCount()));
    }
    auto& voice = *who->get<ActorVoice>();
    WeightRate<std::string> weights;
    for (size_t i = 0; i < ids.size(); ++i) {
        if (!voice.checkVoice(ids[i], false) || !table<VoicePlayCondMaster>().isVoicePlay(who->getServantId(), ids[i]))
            continue;
        // The index also counts the lines left out above, so the weights of later ones do not
        // shift. Without a row every line weighs the same.
        weights.setWeight(cries ? cries->getWeight(int32_t(i)) : USUAL_WEIGHT, ids[i]);
    }
    if (!weights.checkWeight()) return Call(callback);
    voice.playVoice(weights.getData(randomRange(0, weights.getTotalWeight())), volume, std::move(callback));
}

// ---- whom a treasure device strikes
static void setCry(BattlePerformance& perf, int32_t uniqueId, bool flg) {
    if (auto actor = perf.getServantActor(uniqueId)) actor->get<ActorVoice>()->setNpDamageVoice(flg);
}
void BattleVoices::setDamageVoiceFlg(bool flg) {
    // The targets are remembered, each once, so that they can still be reached when another record
    // has become the current one.
    auto& record = perf().currentAction();
    for (int32_t id : record ? orEmpty(record->GetDamageTargets(-1)) : Ids::empty()) {
        setCry(perf(), id, flg);
        if (std::ranges::find(damageVoiceActorIdList, id) == damageVoiceActorIdList.end())
            damageVoiceActorIdList.push_back(id);
    }
}
void BattleVoices::setDamageTargetVoiceFlg(bool flg) {
    // Works on the remembered ids alone and forgets them, so a second call does nothing until more
    // are gathered.
    for (int32_t id : std::exchange(damageVoiceActorIdList, {})) setCry(perf(), id, flg);
}
void BattleVoices::callNpDamageVoice() {
    auto& record = perf().currentAction();
    auto targets = record ? orEmpty(record->GetDamageTargets(-1)) : Ids::empty();
    if (targets.isEmpty()) return;
    auto actor = perf().getServantActor(targets[size_t(randomRange(0, int32_t(targets.size())))]);
    if (!actor) return;
    static constexpr const char* OWN_CRY = "NOBLE_DAMAGE_VOICE_RANDOM";
    auto& motions = *actor->get<ActorMotions>();
    // The actor's own motion event comes first. isNoVoice is asked here because
    // PlayActorsVoiceGroup does not ask it; with the group Actor, a target who has just fallen is
    // still heard.
    if (motions.checkMotionEvent(OWN_CRY))
        motions.sendMotionEventFSM(OWN_CRY);
    else if (!actor->get<ActorVoice>()->isNoVoice())
        PlayActorsVoiceGroup(actor, ActorGroup::Actor, SvtVoiceType::Type::TDDAMAGE, {});
}

// ---- lines of skills
template<class Row> static bool hasVoice(const Ref<Row>& row) {
    // playVoiceOf dereferences both, so a row lacking either counts as having no voice.
    return row && row->getVoiceAssetName() && row->getPlayVoiceNo();
}
static Ref<CommandSpellEntity> spellOf(const BattleActionData& record) {
    return table<CommandSpellMaster>().getEntityFromId(record.skillInfo->skillId());
}
static Ref<SkillLvEntity> skillOf(const BattleActionData& record) {
    // The row depends on the level as well, so two levels of one skill can differ in voice. The
    // caller must have checked skillInfo.
    return table<SkillLvMaster>().getEntityFromId(record.skillInfo->skillId(), record.skillInfo->skilllv);
}
bool BattleVoices::isAnySkillVoice() const {
    auto& record = perf().currentAction();
    if (!record || !record->skillInfo) return false;
    return record->isTypeMasterCommandSpell() ? hasVoice(spellOf(*record)) : hasVoice(skillOf(*record));
}
Callback BattleVoices::untilSaid() {
    hasFinished_ = false;
    return whileAlive([this] { hasFinished_ = true; });
}
template<class Row> void BattleVoices::playVoiceOf(const Ref<Row>& row, Callback callback, float volume) {
    if (!hasVoice(row)) return Call(callback);
    bool isAwaited = row->isPlayVoiceWait();
    // This must come before untilSaid, which sets the flag to false; the other way round the wait
    // would be lost. Once the line is said, the flag is set before the callback runs, so whatever
    // that calls finds the line finished.
    hasFinished_ = true;
    auto said = isAwaited ? [finish = untilSaid(), callback] { finish(), Call(callback); } : Callback();
    SoundManager::playVoice(*row->getVoiceAssetName(), *row->getPlayVoiceNo(),
                            row->IsVoiceVolume() ? row->getVoiceVolume() : volume, said);
    if (!isAwaited) Call(callback);
}
void BattleVoices::PlayAnySkillVoice(Callback callback, float volume) {
    auto& record = perf().currentAction();
    if (!record || !record->skillInfo) return Call(callback);
    record->isTypeMasterCommandSpell() ? playVoiceOf(spellOf(*record), std::move(callback), volume)
                                       : playVoiceOf(skillOf(*record), std::move(callback), volume);
}
void BattleVoices::PlayAnyCommandSpellContinueVoice() {
    playVoiceOf(table<CommandSpellMaster>().getEntityFromId(ConstantMaster::getValue("GAME_OVER_COMMAND_SPELL_ID")),
                {});
}
}
