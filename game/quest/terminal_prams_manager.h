#pragma once
// Where the player stands in the hub, and what the last battle brought back. Every scene reads and writes it.
//
// It outlives the scenes. Some of it is kept on the device, by the keys below, when one of the save operations is
// called; the rest begins anew with the game. The results of a battle are kept as one record until the hub has shown
// them, so that a game that ends in between shows them at its next start.
#include "game/common/kinds/kind.h"
#include "game/common/per_player.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/quest/quest_release.h"
#include "game/masterdata/tables/quest/quest_side_tables.h"
#include "game/quest/battle_outcome.h"
#include <optional>

namespace game {
struct BattleSetupInfo;
struct EventDailyPoint;
struct ServantSkillEntity;
struct ServantTreasureDvcEntity;
struct TalkScriptInfo;
struct UserSuperBossEntity;

class TerminalPramsManager {
public:
    enum class eDispState : int32_t { None, Top, Map, Vorsa, Story, Hero, MAX }; // what the hub shows
    enum class enSceneStatus : int32_t { enNone, enInitialize, enResume, enResumeFromScript, enMAX };
    enum class eSpecifiedScene : int32_t { None, EventReward }; // opens after a quest's phase
    using MessageType = QuestMessageEntity::QuestMessageDisplayType;
    static constexpr int32_t EVENT_POINT_EFFECT_STATE_SUB = -1, EVENT_POINT_EFFECT_STATE_NONE = 0,
                             EVENT_POINT_EFFECT_STATE_ADD = 1;

    // ---- the place
    static inline eDispState& DispState = perPlayer<eDispState>(eDispState::None);
    static inline int32_t &WarId = perPlayer<int32_t>(), &SpotId = perPlayer<int32_t>(),
                          &QuestId = perPlayer<int32_t>();
    static inline int32_t& PhaseCnt = perPlayer<int32_t>(); // phases of the quest that were cleared when it was chosen
    static inline int64_t& EndTime = perPlayer<int64_t>();  // when the quest closes
    static inline int32_t& SummonType = perPlayer<int32_t>();
    static float ZoomSize(); // of the map
    static void ZoomSize(float size) { mZoomSize = size; }

    // ---- what was chosen last
    static inline int32_t &LastPlayedQuestId = perPlayer<int32_t>(), &LastPlayedFreeQuestSpotId = perPlayer<int32_t>(),
                          &LastSelectQuestIndex = perPlayer<int32_t>();
    static void SetLastPlayedQuest(int32_t questId); // and saves
    static void SetFolderLastClickedIdx(int32_t warId, int32_t idx);
    static int32_t GetFolderLastClickedIdx(int32_t warId);

    // ---- returning by itself
    static inline bool& IsAutoResume =
        perPlayer<bool>(); // the next start of the hub goes back to the place, in a hurry
    static inline bool &IsAutoShortcut = perPlayer<bool>(), &IsMapReturnFolder = perPlayer<bool>(),
                       &IsAutoFolder = perPlayer<bool>();
    static inline bool& IsAutoNoSe = perPlayer<bool>(); // swallows the next sound of a button
    static inline bool &IsTopLastIdxNextBoardRequest = perPlayer<bool>(), &IsDoneShortcut = perPlayer<bool>();
    static bool IsAutoOpenMasterMission() { return mIsAutoOpenMasterMission; }
    static void IsAutoOpenMasterMission(bool is) { mIsAutoOpenMasterMission = IsAutoResume = is; }
    static bool IsAuto() { return IsAutoResume || IsAutoShortcut; }
    static bool IsAutoForTimeProgressEvents();
    static void AutoOff() { IsAutoResume = IsAutoShortcut = mIsAutoOpenMasterMission = false; }
    static void SetAutoResumeByQuestId(int32_t questId); // nothing for a quest that isn't on the map
    static float GetAutoIntpTime();                      // two frames
    static float GetIntpTime_AutoResume(float time);     // how long something moves, unless in a hurry
    static void PlaySE_Decide();
    static void PlaySE_Cancel();

    // ---- shown once in a run
    static inline bool &IsDispDone_AutoWebView = perPlayer<bool>(), &IsDispDone_UIStandFigure = perPlayer<bool>(),
                       &IsDispUIStandFigure = perPlayer<bool>();
    static void mfSetSceneStatus(enSceneStatus status) { meSceneStatus = status; }
    static enSceneStatus mfGetSceneStatus() { return meSceneStatus; }

    // ---- after a battle
    static inline bool &IsWarClear = perPlayer<bool>(), &IsQuestClear = perPlayer<bool>(),
                       &IsPhaseClear = perPlayer<bool>();
    static inline bool& isQuestRewardSetted = perPlayer<bool>(); // what follows is newer than the kept record
    static inline Ref<QuestClearHeroineInfo>& mQuestClearHeroineInfo = perPlayer<Ref<QuestClearHeroineInfo>>();
    static inline List<Ref<ServantSkillEntity>>& mQuestClearReward_Skill = perPlayer<List<Ref<ServantSkillEntity>>>();
    static inline List<Ref<ServantTreasureDvcEntity>>& mQuestClearReward_Treasure =
        perPlayer<List<Ref<ServantTreasureDvcEntity>>>();
    static inline List<Ref<QuestRewardInfo>>&mQuestRewardInfos = perPlayer<List<Ref<QuestRewardInfo>>>(),
                  &mQuestPhaseRewardInfos = perPlayer<List<Ref<QuestRewardInfo>>>();
    static inline List<Ref<WarClearReward>>& warClearReward = perPlayer<List<Ref<WarClearReward>>>();
    static inline List<Ref<CostumeReleaseAnnounce>>&questClearCostumeRelease =
                      perPlayer<List<Ref<CostumeReleaseAnnounce>>>(),
                  &questClearCostumeGet = perPlayer<List<Ref<CostumeReleaseAnnounce>>>();
    static inline List<Ref<QuestRewardInfo>>&resultBoostItemRewardInfo = perPlayer<List<Ref<QuestRewardInfo>>>(),
                  &resultEventBoardGameTokenRewardInfo = perPlayer<List<Ref<QuestRewardInfo>>>();
    static inline Ref<EventTowerReward>& eventTowerReward = perPlayer<Ref<EventTowerReward>>();
    static inline List<Ref<QuestRewardInfo>>& resultEventTowerRewardInfo = perPlayer<List<Ref<QuestRewardInfo>>>();
    static inline List<Ref<UserSuperBossEntity>>& oldSuperBoss = perPlayer<List<Ref<UserSuperBossEntity>>>();
    static inline int32_t &clearLastBattleRaidId = perPlayer<int32_t>(-1),
                          &clearBattleRaidId = perPlayer<int32_t>(-1); // days of bosses
    static inline int32_t& joinGroupId = perPlayer<int32_t>(-1);
    static inline EventPointVsResultAction::GROUP_WIN& eventPointWinType =
        perPlayer<EventPointVsResultAction::GROUP_WIN>(EventPointVsResultAction::GROUP_WIN::NONE);
    static inline Ref<EventPointWinReward>& eventPointWinReward = perPlayer<Ref<EventPointWinReward>>();
    static inline Ref<EventRaceBoostInfo>& eventRaceBoost = perPlayer<Ref<EventRaceBoostInfo>>();
    static inline int32_t& oldQuestIdForHeaderEvent = perPlayer<int32_t>();
    static inline List<Ref<EventConquestInfo>>& eventConquestInfos = perPlayer<List<Ref<EventConquestInfo>>>();
    static inline bool& eventConquestInfoDisp = perPlayer<bool>();
    static inline int32_t& EventActivityPointEffectState = perPlayer<int32_t>(EVENT_POINT_EFFECT_STATE_NONE);
    static inline Ref<SpecifiedSceneInfo>& SpecifiedChangeSceneInfo = perPlayer<Ref<SpecifiedSceneInfo>>();
    // Takes the reply that ended a battle, once its rows are in the tables. Only the first record counts.
    static void ReceiveQuestEndResultInfo(const List<Ref<QuestEndResult>>& result, bool isWin);
    static bool ReceiveQuestEndReply(const std::string& reply, bool isWin); // the same; false: it tells nothing
    static constexpr const char* AFTER_ACTION_QUEST_KEY =
        "afterActionBk";               // "quest,phases,True,False": what was cleared
    static int32_t BeforeClearQuest(); // the quest whose changes the map still has to show

    // ---- messages and stories over the map
    static inline bool& IsDispOnly = perPlayer<bool>(); // the map only shows something, and can't be touched
    static inline MessageType& MessageDispType = perPlayer<MessageType>(MessageType::NONE);
    static inline std::string& QuestWindowMessage = perPlayer<std::string>();
    static inline Ref<BattleSetupInfo>& BattleSetupKeep =
        perPlayer<Ref<BattleSetupInfo>>(); // goes on once the message was read
    static inline bool &IsPlayScriptWithMap = perPlayer<bool>(), &IsScriptDisp = perPlayer<bool>();
    static inline int32_t &QuestMessageScriptQuestId = perPlayer<int32_t>(),
                          &QuestMessageScriptQuestPhase = perPlayer<int32_t>();
    static inline Ref<game::TalkScriptInfo>& TalkScriptInfo = perPlayer<Ref<game::TalkScriptInfo>>();
    static inline bool& IsPlayEventBoardGameArrivalEffectAuto = perPlayer<bool>();

    // ---- events
    static inline Ref<TimeStatusRecord>& timeStatusRecord = perPlayer<Ref<TimeStatusRecord>>();
    static inline int32_t &TimeStatusEventId = perPlayer<int32_t>(), &TimeStatusLoopCount = perPlayer<int32_t>();
    static inline Ref<EventDailyPoint>& eventDailyPoint = perPlayer<Ref<EventDailyPoint>>();
    static inline int32_t &EventDailyPointItem = perPlayer<int32_t>(), &EventDailyPointEventId = perPlayer<int32_t>();
    static inline int64_t& BeforeTimeEventDailyPoint = perPlayer<int64_t>();
    static inline int32_t &BeforeEventActivityPoint = perPlayer<int32_t>(),
                          &BeforeEventActivityPointGauge = perPlayer<int32_t>();
    static inline Ref<game::EventRaidDefeatedEffectInfo>& EventRaidDefeatedEffectInfo =
        perPlayer<Ref<game::EventRaidDefeatedEffectInfo>>();
    static inline int32_t& EventBoardGameSquareIndex = perPlayer<int32_t>();
    static inline bool &IsEventBoardGameDiceBtnActive = perPlayer<bool>(),
                       &IsPlayEventBoardGameDiceBtnActiveEffect = perPlayer<bool>();
    static inline std::vector<std::string>& eventScriptMessages = perPlayer<std::vector<std::string>>();
    static inline bool &IsEventMapLoading = perPlayer<bool>(), &IsjumbleRaidHomeTopRequest = perPlayer<bool>();
    static bool IsCheckHomeExpirationDateEventMap() { return isCheckHomeExpirationDateEventMap; }
    static void IsCheckHomeExpirationDateEventMap(bool is) { isCheckHomeExpirationDateEventMap = is; }

    // ---- others
    static inline std::string& mTerminalWarStartedIds =
        perPlayer<std::string>(); // a line for each war whose opening was told
    static bool IsWarStartedId(int32_t warId);
    static void SetWarStartedId(int32_t warId); // and saves
    static inline std::optional<Dict<int32_t, int32_t>>& QuestRandomGroupList =
        perPlayer<std::optional<Dict<int32_t, int32_t>>>(); // quests drawn, by their group
    static inline std::string& NoticeLastModified = perPlayer<std::string>();
    static bool IsInvisibleConnectAndLoad() { return isInvisibleConnectAndLoad; }
    static void IsInvisibleConnectAndLoad(bool is) { isInvisibleConnectAndLoad = is; }
    static inline std::string& lastPlayBgmName = perPlayer<std::string>();
    static inline int32_t& lastPlayQuestConsumeAp = perPlayer<int32_t>();
    static constexpr bool Debug_IsQuestReleaseAll = false, Debug_IsWarStartActionSkip = false, Debug_IsSpeedUp = false,
                          Debug_IsDummyErrorSelect = false, Debug_IsBuildInfoDisp = false;

    // ---- keeping it
    static void Save_SaveData();
    static void Load_SaveData(); // what was never saved stays as it is
    static void InitLoad() { InitParameter(); }
    static void DeleteContinueData(); // also what was kept, but for the last choices in lists
    static void InitParameter();
    static void InitMessageWindowData();
    static void ResetResumeScriptWithMap();
    static void ForgetBrokenOff(); // what a new start has interrupted: the kept records say what is still to come
    static void EventStatusSave_SaveData();
    static void EventDailyPointSave_SaveData();
    static void PlayQuestSave_SaveData();
    static void TerminalTransitionInfoSave_SaveData(const Ref<TerminalTransitionInfo>& info);
    static Ref<TerminalTransitionInfo> Load_TerminalTransitionInfoData(); // nothing without a mission
    static void TerminalEventActivityPointInfoSave_SaveData();
    static bool CheckEventActivityPointSaveData(); // whether there is any
    static void TerminalEventConquestInfosSave_SaveData();
    static void TerminalEventConquestInfoDispSave_SaveData();
    static void LastPlayBgmNameSave_SaveData();
    static void LastPlayQuestConsumeApSave_SaveData();

    static void SaveClearDatas();
    static void LoadClearDatas(); // a damaged record is deleted
    static void DeleteClearDatas();

    static void LoadEventRaidDefeatedEffectInfo();
    static void UpdateEventRaidDefeatedEffectInfo(int32_t eventId, int32_t day);
    static bool IsPlayedEventRaidDefeatedEffect(int32_t eventId, int32_t day);
    static void SaveEventRaidDefeatedEffectInfo();
    static void DeleteEventRaidDefeatedEffectInfo();
    static void ForgetEvent(int32_t eventId, int32_t warId); // it begins anew
    static void LoadQuestRandomGroupList();
    static void SaveQuestRandomGroupList();
    static void DeleteQuestRandomGroupList();

    static constexpr const char *SAVEKEY_TerminalDispState = "TerminalDispState",
                                *SAVEKEY_TerminalWarId = "TerminalWarId", *SAVEKEY_TerminalSpotId = "TerminalSpotId",
                                *SAVEKEY_TerminalQuestId = "TerminalQuestId",
                                *SAVEKEY_TerminalLastPlayedQuestId = "TerminalLastPlayedQuestId",
                                *SAVEKEY_TerminalPhaseCnt = "TerminalPhaseCnt",
                                *SAVEKEY_TerminalEndTime = "TerminalEndTime",
                                *SAVEKEY_TerminalIsDoneShortcut = "TerminalIsDoneShortcut",
                                *SAVEKEY_TerminalWarStartedIds = "TerminalWarStartedIds",
                                *SAVEKEY_Debug_IsQuestReleaseAll = "Debug_IsQuestReleaseAll",
                                *SAVEKEY_Debug_IsDummyErrorSelect = "Debug_IsDummyErrorSelect",
                                *SAVEKEY_Debug_IsBuildInfoDisp = "Debug_IsBuildInfoDisp",
                                *SAVEKEY_TerminalTimeStatusEventId = "TerminalTimeStatusEventId",
                                *SAVEKEY_TerminalTimeStatusLoopCount = "TerminalTimeStatusLoopCount",
                                *SAVEKEY_TerminalEventDailyPointEventId = "TerminalEventDailyPointEventId",
                                *SAVEKEY_TerminalBeforeTimeEventDailyPoint = "TerminalTimeStatusEventDailyPoint",
                                *SAVEKEY_TerminalTransitionInfoMissionId = "TerminalTransitionInfoMissionId",
                                *SAVEKEY_TerminalTransitionInfoVoiceAssetName = "TerminalTransitionInfoVoiceAssetName",
                                *SAVEKEY_TerminalBeforeEventActivityPoint = "TerminalBeforeEventActivityPoint",
                                *SAVEKEY_TerminalBeforeEventActivityPointGauge =
                                    "TerminalBeforeEventActivityPointGauge",
                                *SAVEKEY_TerminalConquestInfos = "SAVEKEY_TerminalConquestInfos",
                                *SAVEKEY_TerminalConquestInfoDisp = "SAVEKEY_TerminalConquestInfoDisp",
                                *SAVEKEY_LastPlayBgmName = "SAVEKEY_LastPlayBgmName",
                                *SAVEKEY_LastPlayQuestConsumeType = "SAVEKEY_LastPlayQuestConsumeType",
                                *SAVEKEY_TerminalLastSelectQuestIndex = "SAVEKEY_TerminalLastSelectQuestIndex",
                                *SAVEKEY_TerminalLastPlayedFreeQuestSpotId = "TerminalLastPlayedFreeQuestSpotId",
                                *SAVEKEY_EventRaidDefeatedEffectInfo = "SAVEKEY_EventRaidDefeatedEffectInfo",
                                *SAVEKEY_QuestRandomGroupList = "SAVEKEY_QuestRandomGroupList";

private:
    static inline float& mZoomSize = perPlayer<float>();
    static inline std::optional<Dict<int32_t, int32_t>>& folderLastIdxs =
        perPlayer<std::optional<Dict<int32_t, int32_t>>>(); // by war
    static inline bool &mIsAutoOpenMasterMission = perPlayer<bool>(), &isInvisibleConnectAndLoad = perPlayer<bool>();
    static inline bool& isCheckHomeExpirationDateEventMap = perPlayer<bool>(true);
    static inline enSceneStatus& meSceneStatus = perPlayer<enSceneStatus>(enSceneStatus::enNone);
};
}
