/*
 * Keeps the player's place in the hub, such as war, spot, quest and phase, in static fields and
 * stores it in the device's preferences, so that the hub can return there. Callers change the
 * fields and then call a saving method; each writes its own group of keys and then saves the
 * preferences. Load_SaveData() reads most groups back, with the present fields as defaults. Boss
 * defeats and quests drawn by chance have lists of their own, which must be loaded before they are
 * used. InitParameter() resets fields only, while DeleteContinueData() removes stored keys as
 * well.
 */
#include "game/quest/terminal_prams_manager.h"
#include "engine/core/log.h"
#include "engine/device/preferences.h"
#include "engine/view/window.h"
#include "game/battle/data/battle_setup_info.h"
#include "game/header/title_info_control.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/map/war.h"
#include "game/quest/quest_tree.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/story/talk_script_info.h"
#include <algorithm>
#include <charconv>

namespace game {
static engine::Preferences& preferences() { return engine::Preferences::plain(); }

// ---- the place
float TerminalPramsManager::ZoomSize() {
    constexpr float byDefault = 1;
    // Zero or less counts as not set. The default is written into the field too, so later readers
    // find 1 there.
    if (mZoomSize <= 0) mZoomSize = byDefault;
    return mZoomSize;
}
void TerminalPramsManager::SetLastPlayedQuest(int32_t questId) {
    LastPlayedQuestId = questId;
    // Only quests with this flag move the remembered free quest spot; after any other quest the
    // earlier spot stays.
    if (QuestMaster::HasFlag(questId, QuestEntity::Flag::DISPLAY_LOOPMARK))
        LastPlayedFreeQuestSpotId = QuestMaster::GetSpotId(questId);
    PlayQuestSave_SaveData();
}
// Keeps one index for each war, but only in memory. The latest one also goes into
// LastSelectQuestIndex, which PlayQuestSave_SaveData() stores; nothing is saved here.
void TerminalPramsManager::SetFolderLastClickedIdx(int32_t warId, int32_t idx) {
    if (!folderLastIdxs) folderLastIdxs.emplace();
    folderLastIdxs->set(warId, idx);
    LastSelectQuestIndex = idx;
}
int32_t TerminalPramsManager::GetFolderLastClickedIdx(int32_t warId) {
    auto idx = folderLastIdxs ? folderLastIdxs->find(warId) : nullptr;
    // A war that was never clicked gives 0, the same answer as for its first entry.
    return idx ? *idx : 0;
}

// ---- returning by itself
bool TerminalPramsManager::IsAutoForTimeProgressEvents() {
    if (!IsAutoResume || WarId <= 0) return false;
    auto war = table<WarMaster>().getEntityFromId(WarId);
    // Goes from the war to its event. A missing row on the way means that the answer is no.
    auto detail = war ? table<EventDetailMaster>().getEntityFromId(war->eventId) : nullptr;
    return detail && detail->IsTimeProgressEvent();
}
// Points the saved place at a quest so that the hub opens there by itself. It needs a tree that
// holds the quest; for an unknown one it returns before changing anything.
void TerminalPramsManager::SetAutoResumeByQuestId(int32_t questId) {
    auto quest = QuestTree::Instance().GetQuestInfo(questId);
    if (!quest) return;
    WarId = quest->GetWarID();
    SpotId = quest->GetSpotID();
    QuestId = quest->GetQuestID();
    PhaseCnt = quest->GetQuestPhase();
    EndTime = quest->GetEndTime();
    auto war = QuestTree::Instance().mfGetWarEntityByWarID(WarId);
    // Without a war row the hub opens at the top. A folder war opens as Vorsa and any other on its
    // map.
    DispState = !war ? eDispState::Top : war->IsFolder() ? eDispState::Vorsa : eDispState::Map;
    // The hub need not exist yet. The fields are set either way, and only a living hub is told to
    // change its background and close the banner.
    if (auto hub = TerminalSceneComponent::Instance()) {
        hub->TerminalList()->RequestChangeTerminalListBG(WarId);
        hub->TitleInfo()->CloseEventBannerWindow();
    }
    IsAutoResume = true;
    // Stores the place just set. IsAutoResume is not among the saved values, so it lasts only
    // while the program runs.
    Save_SaveData();
}
// The length of two frames: at 60 frames a second this is 2 / 60, about 0.033 seconds.
float TerminalPramsManager::GetAutoIntpTime() { return 2.0f / float(engine::Window::frameRate()); }
float TerminalPramsManager::GetIntpTime_AutoResume(float time) {
    // While resuming, the given time is replaced by the two frames, unless the map is returning to
    // its folder.
    return IsAutoResume && !IsMapReturnFolder ? GetAutoIntpTime() : time;
}
static void playSe(SeManager::SystemSeKind kind) {
    // IsAutoNoSe silences a single sound. The exchange stands first so that the flag is used up
    // even when IsAuto() would have kept the sound silent anyway.
    if (!std::exchange(TerminalPramsManager::IsAutoNoSe, false) && !TerminalPramsManager::IsAuto())
        SoundManager::playSystemSe(kind);
}
void TerminalPramsManager::PlaySE_Decide() { playSe(SeManager::SystemSeKind::DECIDE); }
void TerminalPramsManager::PlaySE_Cancel() { playSe(SeManager::SystemSeKind::CANCEL); }

int32_t TerminalPramsManager::BeforeClearQuest() {
    // The hub is asked only while its scene is the current one; in other scenes the answer comes
    // from QuestId alone.
    auto hub =
        MeridelSceneManager::checkNowScene(SceneList::Type::Terminal) ? TerminalSceneComponent::Instance() : nullptr;
    auto shown = hub ? hub->TerminalMap()->BeforeClearQuestIdForAction : 0;
    // A quest named by the map goes first. Zero or less means that it names none.
    return shown > 0 ? shown : QuestId;
}

// ---- openings that were told
bool TerminalPramsManager::IsWarStartedId(int32_t warId) {
    // The ids are stored one to a line and compared as whole lines, so war 10 is not found in a
    // line with 101. Lines that end in a carriage return are read as well.
    return std::ranges::any_of(script::split(mTerminalWarStartedIds, '\n'), [=](std::string line) {
        if (line.ends_with('\r')) line.pop_back();
        return line == std::to_string(warId);
    });
}
// Adds an id only when it is missing, so the text does not grow with repeated calls, and saves at
// once.
void TerminalPramsManager::SetWarStartedId(int32_t warId) {
    if (IsWarStartedId(warId)) return;
    mTerminalWarStartedIds += std::to_string(warId) + "\n";
    Save_SaveData();
}

// ---- single values on the device
static void save(const char* key, const std::string& text) { preferences().setText(key, text); }
// Numbers, flags and enum values all go in as 64-bit integers; the matching load() turns them back
// into the field's type.
template<class Number> static void save(const char* key, Number value) { preferences().setInt(key, int64_t(value)); }

// The field's present value is the default in each load(), so a missing key leaves the field as it
// was.
static void load(const char* key, std::string& text) { text = preferences().getText(key, text); }
template<class Number> static void load(const char* key, Number& value) {
    value = Number(preferences().getInt(key, int64_t(value)));
}
// Chosen over the template for flags; any number other than 0 is read as true.
static void load(const char* key, bool& is) { is = preferences().getInt(key, is) != 0; }

static void saveEventStatus() {
    save(TerminalPramsManager::SAVEKEY_TerminalTimeStatusEventId, TerminalPramsManager::TimeStatusEventId);
    save(TerminalPramsManager::SAVEKEY_TerminalTimeStatusLoopCount, TerminalPramsManager::TimeStatusLoopCount);
}
// The point is written as decimal text and not as a number, so Load_SaveData() has to parse it.
static void saveDailyPoint() {
    save(TerminalPramsManager::SAVEKEY_TerminalEventDailyPointEventId, TerminalPramsManager::EventDailyPointEventId);
    save(TerminalPramsManager::SAVEKEY_TerminalBeforeTimeEventDailyPoint,
         std::to_string(TerminalPramsManager::BeforeTimeEventDailyPoint));
}
static void saveActivityPoint() {
    save(TerminalPramsManager::SAVEKEY_TerminalBeforeEventActivityPoint,
         TerminalPramsManager::BeforeEventActivityPoint);
    save(TerminalPramsManager::SAVEKEY_TerminalBeforeEventActivityPointGauge,
         TerminalPramsManager::BeforeEventActivityPointGauge);
}

// Writes the place in the hub, the wars already told and the event values, and saves the
// preferences once at the end. The last played quest, the chosen index, conquest results, music
// and AP use have saving methods of their own and are not written here.
void TerminalPramsManager::Save_SaveData() {
    save(SAVEKEY_TerminalDispState, DispState);
    save(SAVEKEY_TerminalWarId, WarId);
    save(SAVEKEY_TerminalSpotId, SpotId);
    save(SAVEKEY_TerminalQuestId, QuestId);
    save(SAVEKEY_TerminalPhaseCnt, PhaseCnt);
    save(SAVEKEY_TerminalEndTime, EndTime);
    save(SAVEKEY_TerminalIsDoneShortcut, IsDoneShortcut);
    save(SAVEKEY_TerminalWarStartedIds, mTerminalWarStartedIds);
    saveEventStatus();
    saveDailyPoint();
    saveActivityPoint();
    preferences().save();
}

// Fills the fields from the device. Since missing keys change nothing, whatever the fields held
// before shows through for them. The transition info is read separately by
// Load_TerminalTransitionInfoData().
void TerminalPramsManager::Load_SaveData() {
    load(SAVEKEY_TerminalDispState, DispState);
    load(SAVEKEY_TerminalWarId, WarId);
    load(SAVEKEY_TerminalSpotId, SpotId);
    load(SAVEKEY_TerminalQuestId, QuestId);
    load(SAVEKEY_TerminalLastPlayedQuestId, LastPlayedQuestId);
    load(SAVEKEY_TerminalPhaseCnt, PhaseCnt);
    load(SAVEKEY_TerminalEndTime, EndTime);
    load(SAVEKEY_TerminalIsDoneShortcut, IsDoneShortcut);
    load(SAVEKEY_TerminalWarStartedIds, mTerminalWarStartedIds);
    load(SAVEKEY_TerminalTimeStatusEventId, TimeStatusEventId);
    load(SAVEKEY_TerminalTimeStatusLoopCount, TimeStatusLoopCount);
    load(SAVEKEY_TerminalEventDailyPointEventId, EventDailyPointEventId);
    if (preferences().has(SAVEKEY_TerminalBeforeTimeEventDailyPoint)) {
        auto text = preferences().getText(SAVEKEY_TerminalBeforeTimeEventDailyPoint);
        // Set to 0 first because from_chars leaves the number alone when it cannot read the text.
        // Damaged text therefore gives 0, while a missing key keeps the old value.
        BeforeTimeEventDailyPoint = 0;
        std::from_chars(text.data(), text.data() + text.size(), BeforeTimeEventDailyPoint);
    }
    load(SAVEKEY_TerminalBeforeEventActivityPoint, BeforeEventActivityPoint);
    load(SAVEKEY_TerminalBeforeEventActivityPointGauge, BeforeEventActivityPointGauge);
    if (preferences().has(SAVEKEY_TerminalLastSelectQuestIndex)) {
        load(SAVEKEY_TerminalLastSelectQuestIndex, LastSelectQuestIndex);
        // Files the index under WarId, so the war must have been loaded before this step.
        SetFolderLastClickedIdx(WarId, LastSelectQuestIndex);
    }
    if (auto infos = preferences().getText(SAVEKEY_TerminalConquestInfos); !infos.empty()) {
        // Damaged text costs only this list. The error is caught here so that the values after it
        // are still loaded, and the list keeps what it held.
        try {
            eventConquestInfos = JsonManager::DeserializeArray<EventConquestInfo>(infos);
        } catch (const std::exception& damaged) {
            engine::log::warn(std::string("what an event's conquest brought is lost: ") + damaged.what());
        }
    }
    load(SAVEKEY_TerminalConquestInfoDisp, eventConquestInfoDisp);
    load(SAVEKEY_LastPlayBgmName, lastPlayBgmName);
    load(SAVEKEY_LastPlayQuestConsumeType, lastPlayQuestConsumeAp);
    load(SAVEKEY_TerminalLastPlayedFreeQuestSpotId, LastPlayedFreeQuestSpotId);
}

// Writes just the two event status keys, for callers that have changed nothing else.
void TerminalPramsManager::EventStatusSave_SaveData() {
    saveEventStatus();
    preferences().save();
}
void TerminalPramsManager::EventDailyPointSave_SaveData() {
    saveDailyPoint();
    preferences().save();
}
// Save_SaveData() leaves these three out, so a change to any of them is stored only through here.
void TerminalPramsManager::PlayQuestSave_SaveData() {
    save(SAVEKEY_TerminalLastPlayedQuestId, LastPlayedQuestId);
    save(SAVEKEY_TerminalLastSelectQuestIndex, LastSelectQuestIndex);
    save(SAVEKEY_TerminalLastPlayedFreeQuestSpotId, LastPlayedFreeQuestSpotId);
    preferences().save();
}
void TerminalPramsManager::TerminalEventActivityPointInfoSave_SaveData() {
    saveActivityPoint();
    preferences().save();
}
// Tells a stored 0 from nothing stored, which the loaded fields cannot show. Both keys must be
// there.
bool TerminalPramsManager::CheckEventActivityPointSaveData() {
    return preferences().has(SAVEKEY_TerminalBeforeEventActivityPoint) &&
           preferences().has(SAVEKEY_TerminalBeforeEventActivityPointGauge);
}
void TerminalPramsManager::TerminalEventConquestInfosSave_SaveData() {
    // A list that was never set is written as an empty one. The call below adds the display flag
    // and saves the preferences for both.
    save(SAVEKEY_TerminalConquestInfos, JsonManager::toJson(orEmpty(eventConquestInfos)));
    TerminalEventConquestInfoDispSave_SaveData();
}
void TerminalPramsManager::TerminalEventConquestInfoDispSave_SaveData() {
    save(SAVEKEY_TerminalConquestInfoDisp, eventConquestInfoDisp);
    preferences().save();
}
void TerminalPramsManager::LastPlayBgmNameSave_SaveData() {
    save(SAVEKEY_LastPlayBgmName, lastPlayBgmName);
    preferences().save();
}
void TerminalPramsManager::LastPlayQuestConsumeApSave_SaveData() {
    save(SAVEKEY_LastPlayQuestConsumeType, lastPlayQuestConsumeAp);
    preferences().save();
}

void TerminalPramsManager::TerminalTransitionInfoSave_SaveData(const Ref<TerminalTransitionInfo>& info) {
    // Without an info nothing is written, and the one stored earlier stays.
    if (!info) return;
    save(SAVEKEY_TerminalTransitionInfoMissionId, info->missionId);
    save(SAVEKEY_TerminalTransitionInfoVoiceAssetName, info->voiceAssetName);
    preferences().save();
}
Ref<TerminalTransitionInfo> TerminalPramsManager::Load_TerminalTransitionInfoData() {
    auto info = make<TerminalTransitionInfo>();
    load(SAVEKEY_TerminalTransitionInfoMissionId, info->missionId);
    load(SAVEKEY_TerminalTransitionInfoVoiceAssetName, info->voiceAssetName);
    // Only a mission id above 0 makes an info; a stored voice name alone gives null. Saving an
    // info with mission 0 therefore has the effect of clearing it.
    return info->missionId > 0 ? info : nullptr;
}

// ---- beginning anew
void TerminalPramsManager::InitMessageWindowData() {
    IsDispOnly = false;
    QuestWindowMessage.clear();
    MessageDispType = MessageType::NONE;
    // Lets go of the battle setup that was kept for the window.
    BattleSetupKeep = nullptr;
}
void TerminalPramsManager::ResetResumeScriptWithMap() {
    // -1 marks that no script waits to be resumed.
    QuestMessageScriptQuestId = QuestMessageScriptQuestPhase = -1;
    TalkScriptInfo = nullptr;
    IsPlayScriptWithMap = false;
}
// Drops what an interrupted step left behind: a waiting script, an open message and the marks for
// effects. The place in the hub and all stored keys stay, unlike in DeleteContinueData().
void TerminalPramsManager::ForgetBrokenOff() {
    ResetResumeScriptWithMap();
    InitMessageWindowData();
    IsScriptDisp = isQuestRewardSetted = IsWarClear = false;
    isInvisibleConnectAndLoad = IsPlayEventBoardGameArrivalEffectAuto = false;
    EventBoardGameSquareIndex = 0; // a throw may have led on unseen
}
// Works on memory alone. The stored keys remain, and the next Load_SaveData() would bring their
// values back.
void TerminalPramsManager::InitParameter() {
    WarId = SpotId = QuestId = PhaseCnt = 0;
    EndTime = 0;
    LastPlayedQuestId = LastSelectQuestIndex = LastPlayedFreeQuestSpotId = 0;
    IsDoneShortcut = false;
    mTerminalWarStartedIds.clear();
    TimeStatusEventId = TimeStatusLoopCount = 0;
    timeStatusRecord = nullptr;
    EventDailyPointEventId = 0;
    BeforeTimeEventDailyPoint = 0;
    BeforeEventActivityPoint = BeforeEventActivityPointGauge = 0;
    lastPlayBgmName.clear();
    lastPlayQuestConsumeAp = 0;
    SpecifiedChangeSceneInfo = nullptr;
    EventBoardGameSquareIndex = 0;
    IsEventBoardGameDiceBtnActive = IsPlayEventBoardGameDiceBtnActiveEffect = false;
    InitMessageWindowData();
    ResetResumeScriptWithMap();
    IsTopLastIdxNextBoardRequest = false;
}
void TerminalPramsManager::DeleteContinueData() {
    // The keys are listed one by one, so a new key survives this call until it is added here.
    for (auto key : {SAVEKEY_TerminalDispState,
                     SAVEKEY_TerminalWarId,
                     SAVEKEY_TerminalSpotId,
                     SAVEKEY_TerminalQuestId,
                     SAVEKEY_TerminalLastPlayedQuestId,
                     SAVEKEY_TerminalPhaseCnt,
                     SAVEKEY_TerminalEndTime,
                     SAVEKEY_TerminalIsDoneShortcut,
                     SAVEKEY_TerminalWarStartedIds,
                     SAVEKEY_Debug_IsQuestReleaseAll,
                     SAVEKEY_Debug_IsDummyErrorSelect,
                     SAVEKEY_Debug_IsBuildInfoDisp,
                     SAVEKEY_TerminalTimeStatusEventId,
                     SAVEKEY_TerminalTimeStatusLoopCount,
                     SAVEKEY_TerminalEventDailyPointEventId,
                     SAVEKEY_TerminalBeforeTimeEventDailyPoint,
                     SAVEKEY_TerminalTransitionInfoMissionId,
                     SAVEKEY_TerminalTransitionInfoVoiceAssetName,
                     SAVEKEY_TerminalBeforeEventActivityPoint,
                     SAVEKEY_TerminalBeforeEventActivityPointGauge,
                     SAVEKEY_TerminalConquestInfos,
                     SAVEKEY_TerminalConquestInfoDisp,
                     SAVEKEY_LastPlayBgmName,
                     SAVEKEY_LastPlayQuestConsumeType})
        preferences().remove(key);
    // The fields must go along with the keys, or the next Save_SaveData() would write the old
    // values back.
    InitParameter();
    DeleteClearDatas();
    // This list and the one below have their own key and their own copy in memory; each call
    // removes both.
    DeleteEventRaidDefeatedEffectInfo();
    DeleteQuestRandomGroupList();
}

// ---- defeats of bosses that were shown
void TerminalPramsManager::LoadEventRaidDefeatedEffectInfo() {
    // Reads the device once and then keeps the list. The methods below that update, ask and save
    // use it without a check, so this has to run before them.
    if (EventRaidDefeatedEffectInfo) return;
    // The type is written with its namespace because the member of the same name hides it here.
    EventRaidDefeatedEffectInfo =
        make<game::EventRaidDefeatedEffectInfo>(preferences().getText(SAVEKEY_EventRaidDefeatedEffectInfo));
}
void TerminalPramsManager::UpdateEventRaidDefeatedEffectInfo(int32_t eventId, int32_t day) {
    auto& days = EventRaidDefeatedEffectInfo->playedEffectList.at(eventId);
    // A day is entered once, however often its effect plays. Nothing is stored until
    // SaveEventRaidDefeatedEffectInfo() is called.
    if (std::ranges::find(days, day) == days.end()) days.push_back(day);
}
bool TerminalPramsManager::IsPlayedEventRaidDefeatedEffect(int32_t eventId, int32_t day) {
    // An event without an entry gives null and counts as not played; asking does not add one.
    auto days = EventRaidDefeatedEffectInfo->playedEffectList.find(eventId);
    return days && std::ranges::find(*days, day) != days->end();
}
void TerminalPramsManager::SaveEventRaidDefeatedEffectInfo() {
    save(SAVEKEY_EventRaidDefeatedEffectInfo, EventRaidDefeatedEffectInfo->ConvertToStringData());
    preferences().save();
}
void TerminalPramsManager::DeleteEventRaidDefeatedEffectInfo() {
    // With the pointer null again, the list has to be loaded once more before its next use.
    EventRaidDefeatedEffectInfo = nullptr;
    preferences().remove(SAVEKEY_EventRaidDefeatedEffectInfo);
}
// Removes the traces of one event and its war, so that the opening and the defeats can be shown
// again should they return.
void TerminalPramsManager::ForgetEvent(int32_t eventId, int32_t warId) {
    // The list may not have been read yet in this run, and the next line uses it without a check.
    LoadEventRaidDefeatedEffectInfo();
    EventRaidDefeatedEffectInfo->playedEffectList.remove(eventId);
    SaveEventRaidDefeatedEffectInfo();
    std::string others;
    // Builds the text again without this war, comparing whole lines: from 7 and 12, forgetting 7
    // leaves 12 alone.
    for (auto& line : script::split(mTerminalWarStartedIds, '\n'))
        if (!line.empty() && line != std::to_string(warId)) others += line + "\n";
    mTerminalWarStartedIds = others;
    // The status may belong to another event by now, and then it must stay.
    if (TimeStatusEventId == eventId) TimeStatusEventId = TimeStatusLoopCount = 0;
    Save_SaveData();
}

// ---- quests drawn by chance, as "5:101,7:203"
void TerminalPramsManager::LoadQuestRandomGroupList() {
    if (QuestRandomGroupList) return;
    // Created before the text is read, so that an empty store also counts as loaded and is not
    // read again.
    QuestRandomGroupList.emplace();
    for (auto& entry : script::split(preferences().getText(SAVEKEY_QuestRandomGroupList), ',')) {
        auto parts = script::split(entry, ':');
        if (parts.size() < 2) continue;
        auto group = script::readNumber(parts[0]), quest = script::readNumber(parts[1]);
        // Takes an entry only when both numbers can be read and are above 0: "5:0,7:203" gives
        // just group 7 with quest 203. An entry without a colon was already passed over, so a
        // damaged one does not cost the others.
        if (group.value_or(0) > 0 && quest.value_or(0) > 0) QuestRandomGroupList->set(*group, *quest);
    }
}
// Writes the whole list in the form that LoadQuestRandomGroupList() reads, and needs the list to
// exist. An empty list is stored as empty text.
void TerminalPramsManager::SaveQuestRandomGroupList() {
    std::string text;
    for (auto& [group, quest] : *QuestRandomGroupList)
        text += (text.empty() ? "" : ",") + std::to_string(group) + ":" + std::to_string(quest);
    save(SAVEKEY_QuestRandomGroupList, text);
    preferences().save();
}
void TerminalPramsManager::DeleteQuestRandomGroupList() {
    // Without a list the next load reads the device again; as the key is removed too, it finds no
    // entries.
    QuestRandomGroupList.reset();
    preferences().remove(SAVEKEY_QuestRandomGroupList);
}
}
