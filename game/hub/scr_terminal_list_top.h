#pragma once
// The hub's list: chapters and events, the quests of a place, and folders of them. Its order of steps is a graph on the
// same object, which calls operations here by name and hears events.
//
// Before the list appears, what the last quest earned is shown; when it is there, the hub's notices. A tap on a board
// or quest first takes the list away; its event is sent when that has ended.
//
// terminal_list_boards.cpp decides what the lists hold, terminal_list_folders.cpp has folders and the times of events,
// terminal_list_taps.cpp the boards and the way back, terminal_quest_choice.cpp what stands before a quest's start, and
// terminal_quest_start.cpp the start.
#include "game/hub/quest_clear_chain.h"
#include "game/masterdata/tables/quest/quest_side_tables.h"
#include "game/quest/map_control.h"

namespace engine {
class StateMachine;
}
namespace game {
class CostumeOpenConfirmDialog;
class ListViewObject;
class MapCamera;
class QuestAfterActionDialog;
class QuestBoardListViewManager;
class ScrPlayerStatus;
class ScrTerminalMap;
class ScrollConfirmDialog;
class StandFigureSlideComponent;
class TerminalSceneComponent;
class UICommonButton;
struct BattleSetupInfo;
struct EventDetailEntity;
struct QuestMessageEntity;
struct QuestPhaseEntity;
struct WarAddEntity;

class ScrTerminalListTop : public QuestClearChain {
public:
    static constexpr bool onePerScene = true;
    using QuestInfo = MapControl::QuestInfo;
    using AreaBoardInfo = MapControl::AreaBoardInfo;
    using Quests = MapControl::Nodes<QuestInfo>;
    using MessageType = QuestMessageMaster::DisplayType;
    enum class enPrevList : int32_t { TOPMENU, HEROBALLAD, STORY }; // from which list a chapter was chosen
    static constexpr int32_t VOTE_QUEST_CONFIRM_MESSAGE_WIDTH = 700;
    static constexpr const char* NOTICE_LAST_MODIFIED_KEY = "NoticeLastModified";

    // What a war holds for the lists: a folder's quests, and the boards of the folders in it.
    struct VorsaFolderInfo : Record {
        int32_t warId = 0, mapId = 0, parentId = 0;
        int32_t badgeCount = 0; // quests that are open and not cleared
        bool isNew = false;     // one of them was never played
        Quests questInfoList;
        VorsaFolderInfo(int32_t warId, int32_t mapId, int32_t parentId)
            : warId(warId),
              mapId(mapId),
              parentId(parentId) {}
        void AddQuestInfo(const Ref<QuestInfo>& questInfo);
    };
    using Folder = Ref<VorsaFolderInfo>;

    // ---- the graph; without one events are lost and values are 0
    StateMachine* mfGetMyFsmP();
    std::string stateName(); // of its present state
    bool isInState(std::string_view name) { return stateName().find(name) != std::string::npos; }
    void mfCallFsmEvent(const std::string& eventName) override;
    void mfSetFsmValueInt(const std::string& keyName, int32_t value);
    int32_t mfGetFsmValueInt(const std::string& keyName);
    void mfSetFsmValueStr(const std::string& keyName, const std::string& value) override;

    // ---- called by it
    void mcbfCheckSceneStatus(); // how the hub begins: anew, or where the player was
    void cbfInit_List();         // EVENT_INIT
    void mcbfAreaInit();         // shows what the last quest earned, then the hub: evGO_EVENT
    void mcbfAreaWait();         // the list of chapters
    void mcbfVorsaGateInit();
    void mcbfVorsaGateWait();
    void mcbfSpotSelectWait() {}
    void cbfCapter_Create();
    void mcbfCapterInit();
    void mcbfCapterWait() {}
    void cbfCapter_Select(int32_t iPrevList);
    void cbfEvent_Map() { SelectedQuest(); }
    void cbfEvent_VorsaGate() { SelectedQuest(); }
    void PlayOpeningMovie();
    void ResetLists(); // the present one, anew
    void OnClickHelp();
    void cbfTitleInfoBtnBack_Click(bool menuFrameOut);
    void LeavePlace(const std::string& eventName); // closes the chosen place here and on the map

    // ---- the start
    void StartScene() override;
    void StartSceneFadeIn();

    // ---- what the lists hold: first the stories, then the folders, then the areas
    void InitStoryQuestInfoList();
    void InitVorsaFolderInfoList();
    void InitAreaQuestInfoList();
    static Quests questsAt(int32_t warId, int32_t spotId); // that a place and those joined to it show
    void UpdateList() { InitVorsaFolderInfoList(); }
    const Quests& areaQuests() const { return areaQuestInfoList; }
    const std::vector<Folder>& folders() const { return vorsaFolderInfoList; }
    Folder GetVorsaFolderInfoByWarID(int32_t warId) const; // these three give nothing for none
    static Ref<AreaBoardInfo> FindAreaBoardInfoByWarId(const Quests& list, int32_t warId);
    Ref<AreaBoardInfo> GetAreaBoardInfoFromFolder(int32_t warId) const; // also of boards in folders

    // ---- taps
    bool Click_Area(const Ref<AreaBoardInfo>& board, int32_t listIndex, bool isResume); // true: the list changes
    void Click_Shortcut(int32_t warId, int32_t questId);
    void Click_Quest(const Ref<QuestInfo>& questInfo, int32_t listIndex);
    void CheckQuestPlayable(Ref<QuestInfo> questInfo); // ends in a window, or in the quest's start
    void SelectedQuest();                              // starts the quest that the hub has chosen
    void ResumeQuestScriptWithMap(int32_t phaseCnt, const Ref<QuestPhaseEntity>& phase);
    void RefreshTerminalScene();

    // ---- asked and told by the hub's other parts
    bool isShowingFolder() const { return showingFolderWar != nullptr; }
    std::string GetShowingFolderBGM() const; // of the shown folder's map, if there is one
    void SetQuestClickAct(Callback act) { mQuestClickAct = std::move(act); } // as the next quest begins, once
    ListViewObject* GetFocusQuest() const;                                   // the first row
    QuestBoardListViewManager* GetQuestBoardListViewManager() const { return mQuestBoardListViewManager; }
    void ShowingInfoAllOff();
    void InfoSettedUp(int32_t itemIndex);
    bool IsListSliding() const;
    void ReleaseAsset();
    int32_t GetPrioredParentId() const; // of the map's war
    void SetTopLastIndexNextBoard();
    int32_t GetTopLastIndexNextBoard() const; // where the story goes on
    void OnEventActionPlay(Callback callback);
    void StartEventUiAnimation(int32_t type, Callback callback);
    void RequestChangeTerminalListBG(int32_t warId);
    static void DeleteContinueData();

    Wired<TerminalSceneComponent> mTerminalScene;
    Wired<ScrTerminalMap> mTerminalMap;
    Wired<ScrPlayerStatus> mPlayerStatus;
    Wired<StandFigureSlideComponent> mTerminalServant;
    Wired<QuestBoardListViewManager> mQuestBoardListViewManager;
    Wired<MapCamera> mapCamera;
    Wired<GameObject> mActionBgColl; // swallows touches
    Ptr<UICommonButton> helpButton;
    Ptr<ScrollConfirmDialog> scrollConfirmDialog, questOpenConfirmDialog;
    Ptr<CostumeOpenConfirmDialog> costumeOpenConfirmDialog;
    Ptr<QuestAfterActionDialog> questAfterDialog;
    void start() override;
    COMPONENT(ScrTerminalListTop)

private:
    // scr_terminal_list_top.cpp
    void StartWindowMessage();
    void StartSceneFadeIn_End();
    void ResetTerminalParams();
    void SetFocusVorsaGateQuest();
    bool IsResume(bool& isReturn, Ref<AreaBoardInfo> board);
    bool resumeBoard(); // true: a list is on its way in
    void showNews(Callback next);
    Task openNews(Callback next);
    void mcbfAreaWaitNext();
    void StartFavoriteTutorial();
    void StartQuestBoardListIn_Area();
    void SlideIn_TerminalServant();
    void frameIn();
    void createAreaList();

    // terminal_list_boards.cpp
    void AddQuestToVorsaFolderInfo(int32_t warId, const Ref<QuestInfo>& questInfo);
    std::vector<Ref<WarEntity>> GetSubFolders(int32_t parentId) const;
    Quests MakeBoardInfo(const std::vector<Ref<WarEntity>>& folders) const;
    Ref<AreaBoardInfo> makeBoard(const WarEntity& war, int64_t now, int64_t& endTime, bool& isEnded) const;
    Ref<AreaBoardInfo> makeStoryBoard(const WarEntity& war) const;
    Ref<AreaBoardInfo> makeFolderBoard(const WarEntity& war) const;
    // Adds up the folders of a war; true when there are some and all are cleared.
    bool addFolders(int32_t warId, AreaBoardInfo& board, bool countsBadges) const;

    // terminal_list_folders.cpp
    void VorsaGateInitAfter();
    void CheckVorsaFolderTutorials(int32_t warId);
    bool IsPlayEventWar(int32_t warId, const Ref<EventEntity>& eventEnt);
    void tellEventEnded(const Ref<EventEntity>& event, const Ref<EventDetailEntity>& detail);
    static std::string GetEventWarTimeStr(int64_t time);
    void LoadEventAsset(Callback onCompleteLoadAsset);
    Ref<EventDetailEntity> checkAssetLoad() const;
    void enableHelp(bool isEnable);
    void openInfoByItself(const Quests& list, size_t index);

    // terminal_list_taps.cpp
    enum class Opened { REFUSED, NOTHING, EVENT }; // EVENT: the folder belongs to an event
    void clickBanner(const AreaBoardInfo& board);
    bool openStories(const AreaBoardInfo& board, bool isResume, std::string& eventName);
    Opened openFolder(const Ref<AreaBoardInfo>& board, bool isResume, std::string& eventName);
    bool openChapter(const Ref<AreaBoardInfo>& board, bool isResume, std::string& eventName);
    void goToFolder(int32_t warId, std::string& eventName);
    void refuse(const Ref<WarEntity>& war, const std::string& messageKey);
    void leaveFolder();
    void leaveFolderToTop(bool wasBackground);
    void leaveFolderToParent(bool wasBackground, int32_t parentId);
    void leaveMap(bool menuFrameOut);
    void leaveSpot();
    void frameOutForMap();
    void setInfomationWebViewInfo(const std::string& title, const std::string& url);
    void openWebView(const std::string& title, const std::string& path, const std::string& dynamicPath,
                     const std::string& url);
    void OpenNotificationDialog_QuestNone(const std::string& messageKey, Callback endAction = {});
    void CheckOnSpotTutorial(int32_t spotId);
    void ResetTopListIfWarEventEnds(int32_t warId);
    void CheckFolderBGChangeEffect();
    bool hasEarthPoint(int32_t warId) const;

    // terminal_quest_choice.cpp
    using Messages = std::vector<Ref<QuestMessageEntity>>;
    static bool IsQuestValid(QuestInfo& questInfo);
    void OpenQuestTimeOverNoticeDialog(Callback callback);
    void EndRecoverUserGameRecover(int32_t result, const Ref<QuestInfo>& questInfo);
    bool isStorageFull();
    bool isCostMissing(const Ref<QuestInfo>& questInfo, int32_t cost);
    void OpenConfirmDialogList(Messages questMessages, Callback allDecideCallback);
    void CheckQuestStartDialog(Ref<QuestInfo> questInfo);
    void confirmWithoutBattle(const Ref<QuestInfo>& questInfo);
    void confirmVote(const std::string& questName);
    static std::string GetQuestConfirmDialogString(QuestInfo& questInfo);

    // terminal_quest_start.cpp
    Task downloadMovieQuest(std::string folder, Callback callback);
    void StartQuest(int32_t phaseCnt, const Ref<QuestPhaseEntity>& phase);
    // The quest that really starts; 0 when a condition isn't met and the player is told so.
    int32_t prepareQuest(int32_t questId, int32_t phaseCnt, const Ref<QuestPhaseEntity>& phase);
    void StartQuestBeforeAction(Callback callback);
    void SetBattleSetupInfo(int32_t warId, int32_t questId, int32_t phase, bool isScriptBeforePartySelect,
                            int32_t selectedBranch);
    void StartFollower();
    void StartQuestBeforeFollower();
    void StartNoneBattleQuest(int32_t warId, int32_t questId, int32_t phase);
    void StartNotMeetsCondition(int32_t warId, int32_t questId, int32_t phase);
    void StartWindowMessage(int32_t questId, int32_t questPhase, MessageType displayType, Callback endAction,
                            bool isNoBattle);
    void StartWindowMessageScript(const std::string& questMessage, Callback endAction);
    void tellBeforeSupport(int32_t warId, int32_t questId, int32_t phaseCnt);
    void endWindowOnly(int32_t questId, int32_t phaseCnt);
    void RequestBattleSecnario(int32_t questId, int32_t phaseCnt);
    void EndRequestBattleScenario(const std::string& jsonstr);
    void showScenarioResult();
    void IsAllTouchEnable(bool isEnable);

    Ptr<StateMachine> mTargetFsm;
    Quests areaQuestInfoList, mapQuestInfoList, storyQuestInfoList;
    std::vector<Folder> vorsaFolderInfoList;
    int32_t questStoryPlayableCount = 0;
    Folder showingFolderWar;
    int32_t topLastIdx = 0;              // the row that the list of areas comes back to
    bool mIsFadedBuffer = false;         // the list was faded out, so the next one fades in
    bool mIsRecreatedQuestBoard = false; // the list of areas is new already
    Ref<WarAddEntity> mFolderBgchanges;  // to be shown when the folder is there
    bool ClearCheckForBGChanges = false;
    Callback mQuestClickAct;
    Ref<BattleSetupInfo> mBattleSetupinfo;
    List<int32_t> mSelectableQuests;
    int32_t originQuestId = 0;   // as chosen, before its phase took another quest
    bool isPlayedScript = false; // over the map, for the quest that starts now
};
}
