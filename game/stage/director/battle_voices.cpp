#include "game/stage/director/battle_voices.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "game/battle/battle_action_data.h"
#include "game/common/helpers/action_extensions.h"
#include "game/common/weight_rate.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/command_spell.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/sound/sound_manager.h"
#include "game/stage/actors/actor_voice.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_performance.h"

namespace game {
FIELDS(BattleVoices)

// ---- lines of actors
BattleActorControl* BattleVoices::speaker(BattleActorControl* actor, ActorGroup group, bool isAlive,
                                          bool isAnyOfGroup) const {
    bool isEnemy = actor && actor->IsEnemy();
    if (group == ActorGroup::ActorsParty) group = isEnemy ? ActorGroup::Enemies : ActorGroup::Players;
    if (group == ActorGroup::ActorsEnemy) group = isEnemy ? ActorGroup::Players : ActorGroup::Enemies;
    std::vector<BattleActorControl*> candidates;
    for (auto one : room<BattleActors>().all()) {
        bool isMeant = group == ActorGroup::All || (group == ActorGroup::Actor && one == actor) ||
                       (group == ActorGroup::Players && !one->IsEnemy()) ||
                       (group == ActorGroup::Enemies && one->IsEnemy());
        auto& combatant = one->BattleSvtData();
        if (isMeant && combatant->isEntry && (!isAlive || combatant->isAlive())) candidates.push_back(one);
    }
    if (candidates.empty()) return nullptr;
    return isAnyOfGroup ? candidates[size_t(randomRange(0, int32_t(candidates.size())))] : actor;
}
void BattleVoices::PlayActorsVoice(BattleActorControl* actor, const Request& request, Callback callback) {
    bool isLucky = request.rate > float(randomRange(0, VOICE_RATE));
    bool isSilent = actor && actor->get<ActorVoice>()->isNoVoice();
    auto who =
        isLucky && !isSilent ? speaker(actor, request.actorGroup, request.isAlive, request.enableChangeActor) : nullptr;
    if (!who) return Call(callback);
    if (!request.isNp && isAnySkillVoice()) return PlayAnySkillVoice(std::move(callback));
    auto& voice = *who->get<ActorVoice>();
    auto& record = perf().currentAction();
    bool isSkill = record && record->skillInfo && record->isSkill();
    auto said = isSkill && request.voices.size() > 1 ? voice.PrevSkillVoiceType : Voice::BATTLE::NONE;
    WeightRate<int32_t> weights;
    for (auto& [line, weight] : request.voices) {
        if (line != said && line != Voice::BATTLE::NONE && voice.checkVoice(line, request.isNp))
            weights.setWeight(weight, int32_t(line));
    }
    if (weights.getTotalWeight() < 1) return Call(callback);
    auto line = Voice::BATTLE(weights.getData(randomRange(0, weights.getTotalWeight())));
    if (isSkill) voice.PrevSkillVoiceType = line;
    request.isNp ? voice.playVoiceNp(line, request.volume, std::move(callback))
                 : voice.playVoice(line, request.volume, std::move(callback));
}
void BattleVoices::PlayActorsVoiceGroup(BattleActorControl*, ActorGroup, int32_t, Callback callback) {
    notBuilt("BattleVoices.PlayActorsVoiceGroup");
    Call(callback);
}

// ---- lines of skills
template<class Row> static bool hasVoice(const Ref<Row>& row) {
    return row && row->getVoiceAssetName() && row->getPlayVoiceNo();
}
static Ref<CommandSpellEntity> spellOf(const BattleActionData& record) {
    return table<CommandSpellMaster>().getEntityFromId(record.skillInfo->skillId());
}
static Ref<SkillLvEntity> skillOf(const BattleActionData& record) {
    return table<SkillLvMaster>().getEntityFromId(record.skillInfo->skillId(), record.skillInfo->skilllv);
}
bool BattleVoices::isAnySkillVoice() const {
    auto& record = perf().currentAction();
    if (!record || !record->skillInfo) return false;
    return record->isTypeMasterCommandSpell() ? hasVoice(spellOf(*record)) : hasVoice(skillOf(*record));
}
template<class Row> void BattleVoices::playVoiceOf(const Ref<Row>& row, Callback callback) {
    if (!hasVoice(row)) return Call(callback);
    hasFinished_ = !row->isPlayVoiceWait();
    auto said = whileAlive([this, callback] {
        hasFinished_ = true;
        Call(callback);
    });
    SoundManager::playVoice(*row->getVoiceAssetName(), *row->getPlayVoiceNo(),
                            row->IsVoiceVolume() ? row->getVoiceVolume() : SoundManager::DEFAULT_VOLUME, said);
}
void BattleVoices::PlayAnySkillVoice(Callback callback) {
    auto& record = perf().currentAction();
    if (!record || !record->skillInfo) return Call(callback);
    record->isTypeMasterCommandSpell() ? playVoiceOf(spellOf(*record), std::move(callback))
                                       : playVoiceOf(skillOf(*record), std::move(callback));
}
}
