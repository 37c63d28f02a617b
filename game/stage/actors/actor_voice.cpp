/*
 * Speaks an actor's battle lines, and shows some enemy lines as text. Each request first settles
 * who is speaking, then goes to the asset loader under the actor's uniqueID, by which skipVoice
 * can stop it again. ActorMotions supplies the former identity during a shift, and gets the event
 * when a line is skipped.
 */
#include "game/stage/actors/actor_voice.h"
#include "engine/scene/graph.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/battle_voice_msg.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/panels/battle_information_component.h"
#include "game/stage/panels/battle_performance_status.h"

namespace game {
FIELDS(ActorVoice)
CALLABLE(ActorVoice, skipVoice, onTouchEvent, offTouchEvent)

using Loader = ServantAssetLoadManager;
using Line = Voice::BATTLE;

BattleActorControl& ActorVoice::actor() const { return *get<BattleActorControl>(); }
ActorVoice::Speaker ActorVoice::speaker() const {
    // During a shift the lines are still those of the former form, until endShift clears this
    // data. isNoVoice follows the same rule, so voice and silence belong to the same servant.
    if (auto& shift = get<ActorMotions>()->myShiftData())
        return {shift->svtId, shift->limit, shift->overwriteSvtVoiceId};
    return {actor().getServantId(), actor().getLimitCount(), actor().getOverwriteSvtVoiceId()};
}
bool ActorVoice::isNoVoice() const {
    if (auto& shift = get<ActorMotions>()->myShiftData()) return shift->isNoVoice;
    auto& combatant = actor().BattleSvtData();
    return combatant && combatant->IsNoVoice();
}
bool ActorVoice::checkVoice(const std::string& voiceTypeId, bool isNp) const {
    auto [svtId, limit, voiceId] = speaker();
    return Loader::checkBattleVoice(svtId, limit, voiceId, voiceTypeId, isNp);
}

// ---- speaking
void ActorVoice::play(const std::string& voiceTypeId, float volume, Callback callback, bool isNp) {
    auto [svtId, limit, voiceId] = speaker();
    Loader::playBattleVoice(svtId, limit, voiceId, voiceTypeId, volume, std::move(callback), actor().uniqueID(), isNp);
}
void ActorVoice::playVoice(const std::string& voiceTypeId, float volume, Callback callback) {
    play(voiceTypeId, volume, std::move(callback), false);
}
void ActorVoice::playVoice(Line type, float volume, Callback callback) {
    playVoice(Voice::getFileName(type), volume, std::move(callback));
    // Text comes with this overload alone: a line asked for by its file name, or for a treasure
    // device, is just heard.
    showLine(type);
}
void ActorVoice::playVoiceNp(Line type, float volume, Callback callback) {
    play(Voice::getFileName(type), volume, std::move(callback), true);
}
Loader::Player ActorVoice::playVoiceSe(const std::string& fileName, float volume) {
    auto [svtId, limit, voiceId] = speaker();
    return Loader::playBattleVoiceSe(svtId, limit, voiceId, fileName, volume);
}
// Enemies' lines at their entry, their fall and some of their devices can be read, where the quest has a text for them.
void ActorVoice::showLine(Line type) {
    int32_t line = int32_t(type);
    // Both ends of the ranges count: 230 and 238 are shown, 239 is not.
    bool isShown = (line >= int32_t(Line::EENTRY1) && line <= int32_t(Line::EENTRY2)) || (line >= 230 && line <= 238) ||
                   type == Line::START1 || type == Line::START2 || type == Line::DEAD1 || type == Line::DEAD2 ||
                   type == Line::ULTIMAR1_1;
    auto perf = actor().performance();
    // The text is looked up by quest and phase, so without a battle entity there is nothing to ask
    // with. A missing row shows nothing.
    if (!isShown || !actor().IsEnemy() || !perf || !perf->data->battle_ent) return;
    auto& battle = *perf->data;
    auto row = table<BattleVoiceMsgMaster>().getEntityFromId(actor().getServantId(), line, battle.getQuestId(),
                                                             battle.getPhase());
    if (row) perf->infoComp->showVoiceMessage(row->voiceMsg, battle.getQuestId(), battle.getPhase());
}

// ---- around it
void ActorVoice::setNpDamageVoice(bool flg) {
    // Goes to the common machine whichever one was chosen last, and is dropped if there is none
    // yet.
    if (auto common = get<ActorMotions>()->commonFsm()) common->set("Noble_Check", flg);
}
void ActorVoice::skipVoice() {
    Loader::StopVoice(actor().uniqueID());
    // Sent after the voice has stopped, so the graph can move on without waiting for the end of
    // the line.
    get<ActorMotions>()->sendEventFSM("SKIP_VOICE");
}
// The method is named by a string, which has to match the entry in CALLABLE; a touch then skips
// the line until offTouchEvent takes it back.
void ActorVoice::onTouchEvent() { actor().performance()->statusPerf->setTouchOn(*this, "skipVoice"); }
void ActorVoice::offTouchEvent() { actor().performance()->statusPerf->setTouchOff(*this, "skipVoice"); }
}
