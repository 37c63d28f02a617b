#pragma once
// The root of the hub, where the player stands between quests: the world with its list of chapters, or a war's map.
//
// It brings the hub's parts together: title bar, player's status, top list, map, globe and the servant who stands
// there. The list and the map have their own state machines and call the root to change what is seen. The scene's own
// graph only leads through the start: is the scene new, build the quest tree, ask the server for news.
//
// A fade-in calls back when the player can go on, after everything that has to be shown before.
#include "game/common/scene_root_component.h"
#include "game/common/ui/rect.h"
#include "game/common/ui/state_manager.h"
#include "game/quest/battle_outcome.h"
#include <functional>

namespace engine {
class Atlas;
class Camera;
}
namespace game {
class AssetData;
class BaseCore;
class QuestInformationComponent;
class ScrPlayerStatus;
class ScrTerminalListTop;
class ScrTerminalMap;
class StandFigureSlideComponent;
class TitleInfoControl;
struct UserServantEntity;

class TerminalSceneComponent : public SceneRootComponent {
public:
    enum class QUIT_TYPE : int32_t { NONE, RESUME, FINISH, PAUSE };
    enum class TUTORIAL_KIND : int32_t { NONE, _1, _2, _3, _4, _5 };
    enum class STATE : int32_t { // what the opening tutorial points at
        NORMAL,
        TUTORIAL1_SPOT_ARROW,
        TUTORIAL1_QUEST_ARROW,
        TUTORIAL2_SPOT_ARROW,
        TUTORIAL2_QUEST_ARROW,
        TUTORIAL3_MENU_ARROW,
        TUTORIAL3_GACHA_ARROW,
        TUTORIAL4_SPOT_ARROW,
        TUTORIAL4_QUEST_ARROW,
        TUTORIAL5_MENU_ARROW,
        TUTORIAL5_COMBINE_ARROW,
        SIZEOF
    };
    static constexpr const char* EARTH_ASSET_NAME = "Terminal/EarthCore/{0:D2}";
    static constexpr const char* MASTER_MISSION_RESET_KEY = "masterMissionResetKey";
    static constexpr int32_t LOGIN_BONUS_WAITE_BG_PANEL_DEPTH = 201;

    static TerminalSceneComponent* Instance() { return mInstance; } // nothing while the hub isn't loaded

    // ---- life
    void wake() override;
    void update() override;
    void destroyed() override;
    void beginInitialize() override;
    void beginStartUp(const Ref<Record>& data) override; // may be a TerminalTransitionInfo
    void beginStartUp() override { beginStartUp(nullptr); }
    void beginFinish() override;
    void beginPause() override;
    void beginResume() override;
    using SceneRootComponent::beginResume;

    // ---- its parts
    TitleInfoControl* TitleInfo() const { return mTitleInfo; }
    ScrPlayerStatus* PlayerStatus() const { return mPlayerStatus; }
    ScrTerminalListTop* TerminalList() const { return mTerminalList; }
    ScrTerminalMap* TerminalMap() const { return mTerminalMap; }
    StandFigureSlideComponent* TerminalServant() const { return mTerminalServant; }
    Atlas* TerminalAtlas() const { return mTerminalAtlas; }
    BaseCore* EarthCore() const { return mEarthCore; } // nothing until the globe is loaded
    GameObject* EarthCoreObj() const { return mEarthCoreObj; }
    Camera* EarthEffectCamera() const { return mEarthEffCamera; }
    GameObject* EffectPanel() const { return mEffectPanel; }

    bool IsReq_InitEarthRotateY = false; // the next view of the world begins with the globe as it was at first
    float FirstFadeTime = 0;             // above 0: the next map comes out of white, so slowly
    bool IsWarStartAnim = false;         // the war that was chosen may tell its opening

    // ---- asked by the scene's graph, which hears the answers as events
    void mcbfCheckSceneStatus(); // EV_SCENE_STATUS_INIT or EV_SCENE_STATUS_RESUME
    void mfsmfInitTable();       // EVENTLISTUP_END
    void requestTopHome();       // REQUEST_OK or REQUEST_NG
    void RebootToNetworkError();
    void mfCallFsmEvent(const std::string& name) { sendMessage(name); }

    // ---- world and map
    void Fadein_WorldDisp(Callback end_act);
    void Fadein_WorldDisp(float fade_time, Callback end_act);
    void Fadein_MapDisp(float fade_time, Callback end_act);
    void FadeInAndTriggerEventEffects(float fadeTime, int32_t eventId, Callback callback);
    void FadeInAndTriggerEventEffectsNext(int32_t eventId, Callback callback); // what an event shows in the title bar
    void TriggerEventEffectsNext(int32_t eventId, Callback callback);
    static bool IsEnabledMapOnEvent(int32_t eventId);            // its war has a map to look at
    void SetActionBGColl(bool isEnable, Callback callback = {}); // swallows touches on list and map
    void EndAuto();
    bool IsMapTouchEnabled() const;
    bool IsTerminalListAreaWait() const; // the list of chapters waits for the player
    bool isAtRest() const;               // so does everything here, and nothing lies over it

    void playBgm(const std::string& bgmName); // the hub's own without a name
    void playBgm();                           // what it played last
    void playDefaultBgm();

    void CallAfterTopHome(Callback callback); // once the server's news are there; the last caller alone
    void CreateTransitionInfo(const TerminalTransitionInfo& info);
    void ClearTransitionInfo();                 // also the kept one
    Ref<TerminalTransitionInfo> TransitionInfo; // the mission that sent the player here

    // ---- the servant and the globe
    void SetDispStandServant(bool isDisp);
    Ref<UserServantEntity> GetNextStandServant(); // of the party, in turn; nothing when nobody is in it
    void OnCorePress();
    void OnCoreRelease();

    // ---- the opening tutorial
    bool CheckTutorial(); // true: it went on with a quest or another scene
    void PlayTutorial();
    void PlayEventTutorial();
    void PlayRaidTutorial() {}
    bool IsTutorialActive() const { return mTutorialKind != TUTORIAL_KIND::NONE; }
    void SetState(STATE state) { mFSM->setState(state); }
    STATE GetState() const { return mFSM ? STATE(mFSM->getState()) : STATE::NORMAL; }

    // ---- notices after coming back, one after the other
    void CheckRewardPopupChain(Callback afterChain, bool checkTutorialEnded);
    void CheckSpecialAscensionTutorial(Callback callback);
    void CheckTutorialOnTerminal(Callback callback);
    void CheckMasterMissionReset(Callback callback); // asks once when new weekly missions have begun

    // ---- daily points of an event
    void StartEventDailyPoint(int32_t eventId, Callback callback);
    static bool CheckEventDailyPoint(int32_t eventId); // some are due

    // ---- a war's opening
    using PlayChapterStartCallback = std::function<void(bool isPlayed)>;
    bool IsPlayChapterStart() const;
    void PlayChapterStart(PlayChapterStartCallback end_act);

    // ---- the window that tells about a quest
    void CallQuestInformation(int32_t questId, int32_t itemIndex); // of a board in the list
    bool CallQuestInfoAutoOpen(int32_t questId);
    void CallQuestInformationClose();
    void CallQuestInformationCloseAtAll(bool isPlaySe);
    int32_t QuestInfoShowing() const; // the quest; below 0: none
    bool QuestInfoBusy() const;
    void SetQuestInfoResetReady();
    void SetQuestBoardInfoOff();
    void UpdateQuestBoardList();
    void UpdateTitleEventInfo();

    // ---- parts of the layout
    Wired<TitleInfoControl> mTitleInfo;
    Wired<ScrPlayerStatus> mPlayerStatus;
    Wired<ScrTerminalListTop> mTerminalList;
    Wired<ScrTerminalMap> mTerminalMap;
    Wired<StandFigureSlideComponent> mTerminalServant;
    Wired<QuestInformationComponent> mQuestInformation;
    Ptr<Camera> mUICamera, mEarthCamera, mEarthEffCamera;
    Ptr<Atlas> mTerminalAtlas;
    Ptr<GameObject> mUiRoot, mEffectPanel;

    // Where the tutorial's arrows and words lie, and what stays bright.
    const Vec2 TUTORIAL_SPOT_ARROW_POS{-50, -82}, TUTORIAL_SPOT_MESSAGE_POS{0, 180};
    const Rect TUTORIAL_SPOT_ARROW_RECT{-88, -158, 176, 184};
    const Vec2 TUTORIAL_QUEST_ARROW_POS{-14, 116}, TUTORIAL_QUEST_MESSAGE_POS{0, -40};
    const Rect TUTORIAL_QUEST_ARROW_RECT{12, 44, 490, 146};
    const Vec2 TUTORIAL_MENU_ARROW_POS{450, -230}, TUTORIAL_MENU_ARROW_POS2{438, -230},
        TUTORIAL_MENU_MESSAGE_POS{0, 20};
    const Rect TUTORIAL_MENU_ARROW_RECT{320, -315, 200, 100};
    static constexpr float TUTORIAL_SPOT_ARROW_WAY = 90, TUTORIAL_QUEST_ARROW_WAY = 90, TUTORIAL_MENU_ARROW_WAY = 0,
                           TUTORIAL_GACHA_ARROW_WAY = 0; // degrees
    COMPONENT(TerminalSceneComponent)

private:
    // Start and end
    void SetEarthView(Callback callback);
    void showEarth(const Ref<AssetData>& asset);
    void SetupStandServant(const Ref<UserServantEntity>& usd, bool isSlideIn, Callback endAction);
    void tapStandServant();
    Ref<UserServantEntity> chooseStandServant();
    Task LoadAsync(Ref<UserServantEntity> usd, Callback callback);
    void loadInTurn(const Ref<UserServantEntity>& usd, Callback callback);
    void SendMessageStartUpAndResume();
    void quit();
    bool closeGifts(bool hasGetServant);
    void askForName(Callback callback);
    bool hasTransitionVoice() const { return TransitionInfo && !TransitionInfo->voiceAssetName.empty(); }

    // Fade-ins
    Task coFadein_WorldDisp(float fade_time, Callback end_act);
    void Fadein_MapDisp_Load(float fade_time, Callback end_act);
    void Fadein_MapDisp_Start(float fade_time, Callback end_act);
    void playActionBeforeParty();
    void showLateLoginBonus(int32_t eventId, Callback end_act);
    Task leaveBoards(Callback gone);
    void StartWindowMessage(Callback callbackFunc = {});
    void frameBars(bool isIn);
    int32_t shownEventId() const; // of the map's war

    // The server's news
    void callbackTopHome(const std::string& result);
    void endTopHome(bool isSuccess);
    void callbackEventDailyPoint(const std::string& result);
    void endEventDailyPoint();

    static inline Ptr<TerminalSceneComponent> mInstance;
    Ptr<BaseCore> mEarthCore;
    Ptr<GameObject> mEarthCoreObj;
    std::string loadEarthAssetName, mPlayBgmName;
    std::unique_ptr<CStateManager<TerminalSceneComponent>> mFSM;
    TUTORIAL_KIND mTutorialKind = TUTORIAL_KIND::NONE;
    QUIT_TYPE quitType = QUIT_TYPE::NONE;
    PlayChapterStartCallback OnResumeFromChapterStart;
    bool mIsStart_LoginBonusWhiteBg = false; // the login's presents are still to be shown, over the first map
    bool isTutorialAfter = false;            // it has just ended
    std::vector<Ref<UserServantEntity>> mStandSvtDatas;
    int32_t mStandSvtIdx = 0;
    bool isTopLoginBusy = true;
    Callback afterTopLogin, afterEventDailyPoint;
};
}
