// Finds the steps that a quest's phase brings to the map, reads them, and runs them one after another.
#include "game/hub/quest_after_action.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/world.h"
#include "engine/device/preferences.h"
#include "engine/view/collider.h"
#include "game/common/kinds/event_kinds.h"
#include "game/hub/map_camera.h"
#include "game/hub/map_gimmick_component.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/src_line_sprite.h"
#include "game/hub/src_spot_base_prefab.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/masterdata/tables/event/event_mission_action.h"
#include "game/masterdata/tables/map/map_gimmick.h"
#include "game/masterdata/tables/map/war.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_phase_detail.h"
#include "game/masterdata/tables/servant/voice_conditions.h"
#include "game/masterdata/tables/system/bgm.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include <algorithm>

namespace game {
FIELDS(QuestAfterAction, mSpotRoot, mRoadRoot, mGimmickRoot, mMapCamera)
CALLABLE(QuestAfterAction, Init, SkipToNextAction)

using Texts = List<std::string>;
static engine::Preferences& preferences() { return engine::Preferences::plain(); }
static const std::string voicePrefix = "ChrVoice_";
// Reads "12,3" as 12, and anything that does not start with a number as 0.
static int32_t firstNumber(const std::string& param) {
    return script::readNumber(script::split(param, ',')[0]).value_or(0);
}

// ---- voices
std::string QuestAfterAction::Command::GetAvailableRandomVoice(int32_t& svtId) const {
    svtId = 0;
    auto voices = script::split(param, ',');
    // A single voice is taken as it is, without asking whether it may be played.
    if (voices.size() == 1) {
        svtId = GetSvtId(param);
        return GetVoiceId(param);
    }
    auto hub = TerminalSceneComponent::Instance();
    int32_t guide = 0; // speaks the voices that name nobody
    // The guide's number is what follows the prefix: "ChrVoice_123" gives 123.
    if (hub && hub->TransitionInfo && hub->TransitionInfo->voiceAssetName.starts_with(voicePrefix))
        guide = script::readNumber(hub->TransitionInfo->voiceAssetName.substr(voicePrefix.size())).value_or(0);
    // Draws without putting back, so each voice is tried at most once. If none may be played, the
    // result is empty and svtId stays 0.
    while (!voices.empty()) {
        auto chosen = voices.begin() + engine::randomRange(0, int32_t(voices.size()));
        auto servant = GetSvtId(*chosen);
        auto voice = GetVoiceId(*chosen);
        // Erased only after both parts have been read, since the iterator is of no use afterwards.
        voices.erase(chosen);
        if (voice.empty() || !table<VoicePlayCondMaster>().isVoicePlay(servant ? servant : guide, voice)) continue;
        svtId = servant;
        return voice;
    }
    return {};
}
// A voice of SVT_VOICE_ID_SPLIT_COUNT parts has the servant's number in front. Other shapes, and
// steps that play no voice, give 0, which stands for nobody named.
int32_t QuestAfterAction::Command::GetSvtId(const std::string& voice) const {
    auto parts = script::split(voice, '_');
    if (!is(COMMAND::PLAY_VOICE) || parts.size() != SVT_VOICE_ID_SPLIT_COUNT) return 0;
    return script::readNumber(parts[0]).value_or(0);
}
// Takes the servant's part off, so that the rest has the same form as a voice that names nobody.
// Any other number of parts gives an empty text.
std::string QuestAfterAction::Command::GetVoiceId(const std::string& voice) const {
    auto parts = script::split(voice, '_');
    if (!is(COMMAND::PLAY_VOICE)) return {};
    if (parts.size() == VOICE_ID_SPLIT_COUNT) return voice;
    return parts.size() == SVT_VOICE_ID_SPLIT_COUNT ? parts[1] + "_" + parts[2] : "";
}
std::string QuestAfterAction::Command::GetBgmName() const {
    auto bgm = is(COMMAND::BGM_PLAY) ? script::readNumber(param) : std::nullopt;
    auto row = bgm ? table<BgmMaster>().getEntityFromId(*bgm) : nullptr;
    return row ? row->fileName : "";
}

void QuestAfterAction::LoadVoice(Callback endAct) {
    if (isLoadedVoice) return Call(endAct);
    // Set when loading begins, so further calls load nothing again until releaseVoice has cleared
    // it.
    isLoadedVoice = true;
    for (auto& [index, voice] : svtVoices) {
        // Voices that name nobody have no storage of their own to load here.
        if (voice.svtId != 0) loadedVoices_.push_back(voice.svtId);
    }
    loadVoices(0, std::move(endAct));
}
void QuestAfterAction::loadVoices(size_t index, Callback endAct) {
    auto ui = CommonUI::Instance();
    // Storages are loaded one at a time, each asking for the next when it is there. Past the last
    // one, or with none at all, the sign for loading is taken back and the caller is told.
    if (index >= loadedVoices_.size()) {
        if (ui) ui->SetLoadMode(ConnectMark::Mode::DEFAULT);
        return Call(endAct);
    }
    if (ui) ui->SetLoadMode(ConnectMark::Mode::LOAD);
    SoundManager::loadAudioAssetStorage(voicePrefix + std::to_string(loadedVoices_[index]),
                                        whileAlive([=, this] { loadVoices(index + 1, endAct); }),
                                        SoundManager::CueType::ALL);
}
void QuestAfterAction::releaseVoice() {
    // Walks the same list that loading used, so a servant who was loaded twice is also released
    // twice.
    for (auto servant : loadedVoices_) SoundManager::releaseAudioAssetStorage(voicePrefix + std::to_string(servant));
    loadedVoices_.clear();
    svtVoices.clear();
    isLoadedVoice = false;
}

// ---- which steps there are
Texts QuestAfterAction::GetBeforeAction(int32_t questId, int32_t phase) {
    // The additional table comes first, then the phase's own row, and last the quest itself. The
    // first that has steps wins, and the others are not mixed in.
    if (auto vals = table<QuestPhaseDetailAddMaster>().GetBeforeAction(TerminalPramsManager::QuestId,
                                                                       TerminalPramsManager::PhaseCnt + 1))
        return vals;
    if (auto vals = table<QuestPhaseDetailMaster>().GetBeforeAction(questId, phase)) return vals;
    auto quest = table<QuestMaster>().getQuestEntity(TerminalPramsManager::QuestId);
    return quest && !quest->beforeActionVals.isEmpty() ? quest->beforeActionVals : Texts();
}
Texts QuestAfterAction::GetAfterAction(int32_t questId, int32_t phase) {
    // The same three sources in the same order as in GetBeforeAction; a change to one of the two
    // usually concerns the other.
    if (auto vals = table<QuestPhaseDetailAddMaster>().GetAfterAction(TerminalPramsManager::QuestId,
                                                                      TerminalPramsManager::PhaseCnt + 1))
        return vals;
    if (auto vals = table<QuestPhaseDetailMaster>().GetAfterAction(questId, phase)) return vals;
    auto quest = table<QuestMaster>().getQuestEntity(TerminalPramsManager::QuestId);
    return quest && !quest->afterActionVals.isEmpty() ? quest->afterActionVals : Texts();
}

// A mission had sent the player to the map when the game ended.
void QuestAfterAction::LoadTerminalTransitionInfo() {
    auto hub = TerminalSceneComponent::Instance();
    // The saved note is read only if the hub has none, so that a fresh transition is not
    // overwritten by an old one.
    auto saved = hub && !hub->TransitionInfo ? TerminalPramsManager::Load_TerminalTransitionInfoData() : nullptr;
    if (!saved) return;
    auto action = table<EventMissionActionMaster>().getEntityFromIdProgressTypeAndActionType(
        saved->missionId, int32_t(MissionProgressType::Type::ACHIEVE), int32_t(ActionType::Type::TRANSITION_TERMINAL));
    auto mission = action ? table<EventMissionMaster>().getEntityFromId(saved->missionId) : nullptr;
    if (!mission) return;
    auto event = table<EventMaster>().getEntityFromId(mission->missionTargetId);
    // Once the event is over the mission leads nowhere, and the hub's note is cleared instead of
    // filled.
    if (!event || !event->IsEventPeriod(0)) return hub->ClearTransitionInfo();
    TerminalPramsManager::mfSetSceneStatus(TerminalPramsManager::enSceneStatus::enResume);
    hub->CreateTransitionInfo(*saved);
    hub->TransitionInfo->afterActionVals = action->vals;
    hub->TransitionInfo->optionId = action->optionId;
}

// "quest,phases,True,False", as it was kept when the battle ended.
void QuestAfterAction::restoreBackup() {
    // A phase cleared in this run is newer than anything that was kept, so the stored text is left
    // alone then.
    if (TerminalPramsManager::IsPhaseClear || !preferences().has(AFTER_ACTION_QUEST_KEY)) return;
    auto fields = script::split(preferences().getText(AFTER_ACTION_QUEST_KEY), ',');
    // Nothing is set from a text that is too short, rather than half of it.
    if (fields.size() < 4) return;
    auto isTrue = [](const std::string& text) { return text == "True" || text == "true"; };
    TerminalPramsManager::QuestId = script::readNumber(fields[0]).value_or(0);
    TerminalPramsManager::PhaseCnt = script::readNumber(fields[1]).value_or(0);
    TerminalPramsManager::IsQuestClear = isTrue(fields[2]);
    TerminalPramsManager::IsPhaseClear = isTrue(fields[3]);
    // The end of a war is not stored. It follows from the quest: if that was cleared and is the
    // last of a war, the war is cleared too.
    auto war = TerminalPramsManager::IsQuestClear ? table<WarMaster>().getByLastQuestId(TerminalPramsManager::QuestId)
                                                  : nullptr;
    if (!war) return;
    TerminalPramsManager::IsWarClear = true;
    TerminalPramsManager::WarId = war->id;
}

Texts QuestAfterAction::findAfterAction() {
    LoadTerminalTransitionInfo();
    auto hub = TerminalSceneComponent::Instance();
    // A mission's steps go before those of a quest. The war is set even when the mission brings no
    // steps, so that the right map opens.
    if (hub && hub->TransitionInfo && hub->TransitionInfo->missionId >= 1) {
        auto mission = table<EventMissionMaster>().getEntityFromId(hub->TransitionInfo->missionId);
        if (auto war = mission ? table<WarMaster>().getByEventId(mission->missionTargetId) : nullptr)
            TerminalPramsManager::WarId = war->id;
        if (hub->TransitionInfo->afterActionVals) return hub->TransitionInfo->afterActionVals;
    }
    // Has to come before the flags below are read, as it may set them. A war found cleared here
    // ends the search without steps.
    restoreBackup();
    if (TerminalPramsManager::IsWarClear) return {};
    Texts script;
    if (TerminalPramsManager::IsPhaseClear) {
        // PhaseCnt counts the phases that are done before this one, hence the 1 that is added to
        // find the row.
        script = table<QuestPhaseDetailAddMaster>().GetAfterAction(TerminalPramsManager::QuestId,
                                                                   TerminalPramsManager::PhaseCnt + 1);
        if (!script)
            script = table<QuestPhaseDetailMaster>().GetAfterAction(TerminalPramsManager::QuestId,
                                                                    TerminalPramsManager::PhaseCnt + 1);
    }
    // The quest's own steps come in only if the phase has none, and not while quests are released
    // for debugging.
    if (!script && TerminalPramsManager::IsQuestClear && !TerminalPramsManager::Debug_IsQuestReleaseAll) {
        if (auto quest = table<QuestMaster>().getQuestEntity(TerminalPramsManager::QuestId))
            script = quest->afterActionVals;
    }
    return script;
}

class QuestAfterAction::StateMain : public IState<QuestAfterAction> {
    void begin(QuestAfterAction& that) override {
        // The collider is on only while steps are played; Init turns it off again when they are
        // over.
        if (that.screenCollider) that.screenCollider->isEnabled(true);
    }
    void update(QuestAfterAction& that) override {
        that.UpdateAnim();
        // A step that just waits leaves a moment in real time here; 0 means that none waits. The
        // tiny addition keeps rounding from costing another frame.
        if (that.waitUntil > 0 && world().clock.realTime + 1e-6 >= that.waitUntil) {
            that.waitUntil = 0;
            that.EndAnim();
        }
    }
};

// Brings everything back to the state before any steps. It runs at the end of the steps as well as
// from outside, so the states are built only the first time.
void QuestAfterAction::Init() {
    if (!fsm) {
        fsm = std::make_unique<CStateManager<QuestAfterAction>>(*this, int32_t(STATE::SIZEOF));
        fsm->add(STATE::NONE, make<IState<QuestAfterAction>>());
        fsm->add(STATE::MAIN, make<StateMain>());
    }
    fsm->setState(STATE::NONE);
    commandBuf.clear();
    endAct_ = {};
    commandIdx = 0;
    // Callbacks handed out by ended() for earlier steps no longer match this number and do
    // nothing.
    ++steps_;
    IsAnimDoing = false;
    waitUntil = 0;
    for (auto& ids : commandTypeIds) ids.clear();
    screenCollider = get<Collider>();
    if (screenCollider) screenCollider->isEnabled(false);
    lastDispSpot = nullptr;
    invalidMapGimmickIdList.clear();
    hasFadeCommand = isRequestedStopBgm = false;
}

// Finds the steps, reads them and turns the hub towards the map. read adds to the lists of targets
// and decorations, so Init has to empty them before another set of steps is read.
void QuestAfterAction::CreateCommandBuf(bool isBeforeAction) {
    ActionMapTargetType = COMMAND_TYPE::NONE;
    ActionMapTargetId = -1;
    isSkippedNext = false;
    // Before reading, because read fills svtVoices anew and this would empty it.
    releaseVoice();
    isBefore_ = isBeforeAction;
    auto script = isBeforeAction ? GetBeforeAction(TerminalPramsManager::QuestId, TerminalPramsManager::PhaseCnt + 1)
                                 : findAfterAction();
    // The texts must make up whole steps: a list that is empty, has an odd piece left over or
    // cannot be read counts as no steps, and what was stored for continuing is dropped.
    if (!script || script.size() < COMMAND_SIZE || script.size() % COMMAND_SIZE != 0 || !read(script))
        return DeleteContinueData();
    // From here on there is something to play, so the hub has to resume on the map with no place
    // chosen.
    TerminalPramsManager::IsAutoResume = true;
    TerminalPramsManager::DispState = TerminalPramsManager::eDispState::Map;
    TerminalPramsManager::SpotId = -1;
}

bool QuestAfterAction::read(const Texts& script) {
    // Collected aside first, so that a bad number in a later step leaves the buffer as it was.
    std::vector<Command> commands;
    for (size_t i = 0; i < script.size(); i += COMMAND_SIZE) {
        auto id = script::readNumber(script[i]);
        if (!id) {
            engine::log::warn("a quest's steps on the map hold \"" + script[i] + "\" instead of a number");
            return false;
        }
        commands.push_back({*id, script[i + 1]});
    }
    commandBuf = std::move(commands);
    for (size_t i = 0; i < commandBuf.size(); ++i) {
        auto& command = commandBuf[i];
        if (command.is(COMMAND::AFTER_FADE_IN) || command.is(COMMAND::GIMMICK_DISP_WITH_FADE)) hasFadeCommand = true;
        // Stopping the music counts as a request only as the very first step; later ones are
        // played in their turn.
        if (i == 0 && command.is(COMMAND::BGM_STOP)) isRequestedStopBgm = true;
        if (command.is(COMMAND::PLAY_VOICE)) {
            int32_t servant = 0;
            auto voice = command.GetAvailableRandomVoice(servant);
            // The voice is drawn now and kept under the step's index, so that it can be loaded
            // before the step plays.
            if (!voice.empty()) svtVoices.insert_or_assign(i, VoiceInfo{servant, voice});
        }
        auto type = GetCommandType(command.id);
        if (type != COMMAND_TYPE::NONE) commandTypeIds[size_t(type)].push_back(firstNumber(command.param));
        if (ActionMapTargetId < 1) SetActionMap(command);
        if (command.is(COMMAND::SPOT_DISP)) {
            // Decorations tied to a place that is still to appear are noted here and brought in by
            // StartMapGimmick at the end.
            auto gimmicks = GetMapGimmickId(firstNumber(command.param));
            invalidMapGimmickIdList.insert(invalidMapGimmickIdList.end(), gimmicks.begin(), gimmicks.end());
        }
    }
    return true;
}

// Kinds are told by ranges of numbers, so a new COMMAND put between the two ends of a range takes
// on its kind.
QuestAfterAction::COMMAND_TYPE QuestAfterAction::GetCommandType(int32_t commandId) {
    auto isIn = [=](COMMAND first, COMMAND last) { return commandId >= int32_t(first) && commandId <= int32_t(last); };
    if (isIn(COMMAND::SPOT_HIDE, COMMAND::SPOT_CHANGE) || isIn(COMMAND::SPOT_HIDE_QUICK, COMMAND::SPOT_CHANGE_QUICK))
        return COMMAND_TYPE::SPOT;
    if (isIn(COMMAND::ROAD_HIDE, COMMAND::ROAD_DISP)) return COMMAND_TYPE::SPOT_ROAD;
    if (isIn(COMMAND::GIMMICK_HIDE, COMMAND::GIMMICK_DISP_PILE_UP)) return COMMAND_TYPE::MAP_GIMMICK;
    return isIn(COMMAND::START_MAP_CHANGE, COMMAND::START_MAP_CHANGE) ? COMMAND_TYPE::SELECT_MAP : COMMAND_TYPE::NONE;
}

// The first step that is about something on a map says which map is shown first.
void QuestAfterAction::SetActionMap(const Command& command) {
    // The first step with a kind settles the target, and later ones change nothing.
    if (ActionMapTargetType != COMMAND_TYPE::NONE) return;
    auto type = GetCommandType(command.id);
    auto id = firstNumber(command.param);
    if (command.is(COMMAND::CAM_MV_SPOT)) type = COMMAND_TYPE::SPOT;
    if (command.is(COMMAND::CAM_MV_ROAD)) type = COMMAND_TYPE::SPOT_ROAD;
    if (command.is(COMMAND::CAM_MV_GIMMICK)) type = COMMAND_TYPE::MAP_GIMMICK;
    if (command.is(COMMAND::QUEST_FOCUS)) {
        type = COMMAND_TYPE::SPOT;
        // The step names a quest, but the map knows places, so the quest's place becomes the
        // target.
        id = QuestMaster::GetSpotId(id);
    }
    if (command.is(COMMAND::PLAYER_FOCUS)) {
        type = COMMAND_TYPE::SPOT;
        auto fields = script::split(command.param, ',');
        // The place is the second field if there is one: "3,120" and "120" both give 120.
        id = script::readNumber(fields[fields.size() > 1 ? 1 : 0]).value_or(0);
    }
    ActionMapTargetType = type;
    ActionMapTargetId = type == COMMAND_TYPE::NONE ? -1 : id;
}

std::vector<int32_t> QuestAfterAction::GetMapGimmickId(int32_t spotId) {
    std::vector<int32_t> ids;
    for (auto& gimmick : table<MapGimmickMaster>().getEntitys()) {
        if (gimmick->GetRaidDispSpotIdFromScript() == spotId) ids.push_back(gimmick->id);
    }
    return ids;
}

bool QuestAfterAction::IsExistCommand(COMMAND_TYPE type, int32_t target) const {
    // The kind serves as an index below. NONE is refused too, since read collects nothing for it.
    if (type <= COMMAND_TYPE::NONE || type >= COMMAND_TYPE::SIZEOF) return false;
    auto& ids = commandTypeIds[size_t(type)];
    return std::ranges::find(ids, target) != ids.end();
}
bool QuestAfterAction::IsExistSpotReveal(int32_t spotId) const {
    // Looks through the whole buffer, so a place still counts after its step has been played,
    // until Init empties it.
    return std::ranges::any_of(commandBuf, [=](auto& command) {
        return (command.is(COMMAND::SPOT_DISP) || command.is(COMMAND::SPOT_DISP_QUICK)) &&
               script::readNumber(command.param) == spotId;
    });
}
std::string QuestAfterAction::MapObjName(COMMAND_TYPE type, int32_t id) {
    switch (type) {
    case COMMAND_TYPE::SPOT: return SrcSpotBasePrefab::GetGobjName(id);
    case COMMAND_TYPE::SPOT_ROAD: return srcLineSprite::GetGobjName(id);
    case COMMAND_TYPE::MAP_GIMMICK: return MapGimmickComponent::GetGobjName(id);
    default: return {};
    }
}
void QuestAfterAction::DeleteContinueData() { preferences().remove(AFTER_ACTION_QUEST_KEY); }
void QuestAfterAction::Forget() {
    // The stored steps go even if there is no component to reset.
    DeleteContinueData();
    if (auto actions = Instance()) actions->Init();
}

// ---- playing them
void QuestAfterAction::update() {
    if (fsm) fsm->update();
}
void QuestAfterAction::Play(Callback endAct) {
    // Without steps the caller is told at once and the state does not change.
    if (!IsActiveCommand()) return Call(endAct);
    engine::log::info("steps on the map");
    if (!endAct_) endAct_ = std::move(endAct); // after a change of map the first one still waits
    SetState(STATE::MAIN);
}

void QuestAfterAction::UpdateAnim() {
    if (IsAnimDoing || !IsActiveCommand()) return;
    // Passes over the current step once without starting it, and counts it as ended.
    if (isSkippedNext) {
        isSkippedNext = false;
        return EndAnim();
    }
    auto next = Next::Now;
    // Steps that answer Now are followed by the next one in the same frame. NextFrame ends the
    // step but leaves the rest to the next update, and Later waits until ended() or waitUntil ends
    // it.
    while (next == Next::Now && IsPlaying() && IsActiveCommand()) {
        // Set before the step starts, as a step may end while it is still starting, and ended()
        // listens only while this is true.
        IsAnimDoing = true;
        ++steps_;
        // A copy, because a step may end everything and empty the buffer while it runs, and its
        // number is still needed for the message below.
        auto command = commandBuf[commandIdx];
        try {
            next = startStep(command);
        } catch (const std::exception& failure) { // the others still run
            engine::log::error("the step " + std::to_string(command.id) + " on the map failed: " + failure.what());
            next = Next::NextFrame;
        }
        if (next != Next::Later) EndAnim();
    }
}
Callback QuestAfterAction::ended() {
    // The number of the step is kept by value. A callback of step 3 that comes when step 4 runs,
    // or one that comes twice, finds another number or nothing running and is ignored.
    return whileAlive([this, step = steps_] {
        if (step == steps_ && IsAnimDoing) EndAnim();
    });
}
void QuestAfterAction::EndAnim() {
    IsAnimDoing = false;
    if (!IsActiveCommand()) return;
    // The last step also ends the whole, and with it what was stored for continuing.
    if (++commandIdx >= commandBuf.size()) onEnd(true);
}
void QuestAfterAction::ForceEndAnim(bool deleteKey) {
    IsAnimDoing = false;
    // The index is put behind the last step, so none of the remaining ones starts. With deleteKey
    // false the stored text stays for another time.
    commandIdx = commandBuf.size();
    onEnd(deleteKey);
}
void QuestAfterAction::onEnd(bool deleteKey) {
    if (deleteKey) DeleteContinueData();
    if (auto hub = TerminalSceneComponent::Instance()) hub->ClearTransitionInfo();
    // Has to run before OnEnd, whose Init empties the list of waiting decorations.
    StartMapGimmick();
    OnEnd();
}

// What belongs to a place that has just appeared comes with it.
void QuestAfterAction::StartMapGimmick() {
    // The list is emptied as it is taken, so a second call brings nothing in twice.
    for (auto id : std::exchange(invalidMapGimmickIdList, {})) {
        auto object = mGimmickRoot ? mGimmickRoot->child(MapGimmickComponent::GetGobjName(id)) : nullptr;
        auto gimmick = object ? object->get<MapGimmickComponent>() : nullptr;
        // A decoration that is not on this map, or whose own condition does not hold, stays hidden
        // although its place has appeared.
        if (!gimmick || !QuestTree::Instance().CheckMapGimmickCond(*gimmick->GetMapCtrl_MapGimmickInfo())) continue;
        gimmick->GetMapCtrl_MapGimmickInfo()->SetDispType(MapControl::MapGimmickInfo::DispType::Normal);
        gimmick->SetDispAnim(true);
    }
}
void QuestAfterAction::OnEnd() {
    // The target is forgotten before the caller hears of the end, so that a map opened from there
    // is not chosen by steps that are over.
    ActionMapTargetType = COMMAND_TYPE::NONE;
    ActionMapTargetId = -1;
    callOnce(endAct_); // who hears it still finds the steps
    Init();
}

// ---- wars with several maps
bool QuestAfterAction::IsMapChangeable() const { // only an event's maps can be changed
    auto map = TerminalSceneComponent::Instance() ? TerminalSceneComponent::Instance()->TerminalMap() : nullptr;
    return map && map->IsMapChangeable() && table<EventMaster>().getEntityFromId(map->mfGetWarEnt()->eventId);
}
void QuestAfterAction::RequestMapChange(COMMAND_TYPE cType, int32_t cTarget) {
    // Noted for the map that comes next, which is to be the one with this target.
    ActionMapTargetType = cType;
    ActionMapTargetId = cTarget;
    IsAnimDoing = false;
    // Only the state is left, without Init: the buffer, the index and the waiting callback remain,
    // and Play goes on with them after the change. The index has not moved, so the same step comes
    // up again unless isSkippedNext is set.
    SetState(STATE::NONE);
    TerminalPramsManager::IsAutoResume = true;
    constexpr int32_t WithTheTarget = 0;
    TerminalSceneComponent::Instance()->TerminalMap()->RequestMapChange(WithTheTarget, -1, -1);
}
}
