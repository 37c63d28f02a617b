#pragma once
// The bar at the top of every menu: the back button, the screen's title, a help button, and what runs in events.
//
//     titleInfo  like=CommonUI/TitleInfo                                    in the scene's layout
//     titleInfo->setTitleInfo(myFSM, true, "", TitleInfoControl::TitleKind::SHOP);
//     titleInfo->sendEvent("CLICK_BACK");                                   in what the back button calls
//
// Whatever a layout leaves out is simply not shown. Operations that take a completion run it once, in every case.
#include "engine/view/sprite.h"
#include "game/common/base_mono_behaviour.h"
#include "game/common/tutorial_flag.h"
#include "game/header/event_info_ui_base.h"
#include "game/header/title_info_event_item.h"
#include "game/header/title_kind.h"
#include "game/masterdata/tables/event/event_item_display.h"

namespace engine {
class Collider;
class Grid;
class Label;
class StateMachine;
}
namespace game {
class AssetData;
class EventBannerWindow;
class EventInfoConquestGetComponent;
class EventInfoPointGaugeControl;
class EventInfoProductivityGrowthDialog;
class ExUITexture;
class NoticeNumberComponent;
class TitleInfoEventBulletinBoardComponent;
class TitleInfoEventDailyPoint;
class TitleInfoEventDailyPointItemComponent;
class TitleInfoEventFactory;
class TitleInfoEventLeagueVsComponent;
class TitleInfoEventLeagueVsStatusComponent;
class TitleInfoEventRaceRankComponent;
class TitleInfoEventRaceRoundComponent;
class TitleInfoEventRaidBossComponent;
class TitleInfoEventRaidBossOldComponent;
class TitleInfoEventRaidStatusComponent;
class TitleInfoEventSideItemComponent;
class TitleInfoEventTimeStatus;
class TitleInfoEventTower;
class TitleInfoEventTowerReward;
class TitleInfoEventUIComponent;
class TitleInfoSuperBossStatusComponent;
class UISkinSprite;
struct EventDetailEntity;
struct EventEntity;
struct EventPointEntity;
struct EventRaidEntity;
struct EventSuperBossEntity;
struct EventUiEntity;
struct ShopEntity;
struct UserSuperBossEntity;
struct WarEntity;

class TitleInfoControl : public BaseMonoBehaviour {
public:
    enum class BackKind : int32_t { NONE, TERMINAL, CLOSE, BACK };
    using TitleKind = game::TitleKind;
    using ScreenFlag = EventItemDisplayEntity::ScreenFlag;
    using EventDetail = Ref<EventDetailEntity>;

    static constexpr float FRAME_IN_OUT_MV_SPD_TIME = 0.25f, BACK_BTN_MV_SPD_TIME = 0.125f; // seconds
    static constexpr float BASE_Y = 240, FRAME_OUT_POS_Y = BASE_Y + 100, PARTICLE_Y = -236;
    static constexpr float BACK_BTN_SP_BASE_X = 15, BACK_BTN_SP_TERMINAL_X = 2;
    static constexpr float HEADER_ALPHA_ANIM_SPD_RATE = 0.5f; // seconds of each half of a title's change
    static constexpr const char *MAP_HEADER_BG_SPNAME_PREFIX = "map_header_bg_",
                                *MAP_HEADER_BG_DEFAULT_SPNAME = "img_titlebg_clear",
                                *HEADER_TITLE_NAME_ON_BANNER = "img_title_header_{0}";

    // ---- the frame
    Ptr<Sprite> backBtnBgSprite; // carries the button; without one, the object above the icon
    Wired<Sprite> backBtnSprite;
    Wired<GameObject> backBtn;
    Wired<Sprite> titleImg;
    Ptr<UISkinSprite> headerBgImg;
    Ptr<Collider> mDebugBtn;
    std::string particlePrefabNames; // "ef_snow,ef_stars": one for each skin of the interface
    int32_t particlePanelDepth = 115;
    Ptr<Atlas> commonAtlas, terminalAtlas;
    Ptr<GameObject> mBlockMaskPrefab, mBlockMaskParent, helpBtn;
    TitleKind nowTitleKind = TitleKind::NONE;
    Ptr<StateMachine> activeSceneFSM;

    // What a screen begins with: its state machine (or none), the back button, the title. The text isn't shown.
    void setTitleInfo(StateMachine* fsm, bool isShow, const std::string& title, TitleKind titleKind);
    void setTitleInfo(StateMachine* fsm, BackKind backKind, TitleKind titleKind);
    void changeTitleInfo(BackKind backKind, TitleKind titleKind); // as its parts change
    void changeTitleInfo(bool isBack, TitleKind titleKind, int32_t titleNameParam = 0);

    void setBackBtnSprite(bool isDispBack); // an arrow back, or the sign of the hub
    void setBackBtnSprite(BackKind backKind);
    void SetBackBtn(bool isShow);
    void setBackBtn_Terminal(bool isDispBack); // the hub's own: back, or information
    void setBackBtnEnable(bool isEnable);
    void setBackBtnColliderEnable(bool isEnable); // keeps its looks
    void SetBackBtnAct(Callback action);          // in place of the last one: scenes are begun more than once
    void sendEvent(const std::string& eventName); // with the sound of going back; nothing without a state machine

    bool FrameIn(bool isForce); // true: it is on its way
    bool FrameOut(bool isForce);
    bool IsMovingFrameInOut() const { return mIsMovingFrameInOut; }
    void SetTouchEnable(bool isEnable);
    bool IsTouchEnable() const { return !mBlockMask || !mBlockMask->isActive(); }

    void SetHelpBtn(bool isShow);
    void SetHelpBtnPos(float x, float y, float z);
    void SetHelpBtnColliderEnable(bool isEnable); // keeps its looks
    void OnClickHelpBtn();

    void setDispHeader(bool isDisp);    // with the main menu's bar
    void SetParent(GameObject* parent); // at the top of that one's screen
    void setDepth(int32_t depth);
    void setBackBtnDepth(int32_t depth);
    void setHeaderBgImg(int32_t warId); // below 1: the interface's own
    void setDispParticleObj(bool isDisp);
    void SetParticleDepth(int32_t depth);

    // ---- the title
    static std::string GetTitleImgName(TitleKind titleKind, int32_t titleNameParam); // empty: the kind has none
    static bool TryGetTerminalTitleKind(int32_t warId, TitleKind& titleKind);
    void setTitleImg(TitleKind titleKind, bool isSetDefaultDepth, int32_t titleNameParam = 0);
    void setTitleImgFromBanner(int32_t headerId, bool isMap, bool isSetDefaultDepth);
    void RequestTitleImageChange(int32_t headerId); // fades from one banner title to another
    void RecallHeaderFade();

    // ---- events: event_area.cpp
    static constexpr float BASE_EVENTITEM_POTISION_X = 145, EVENT_BTN_NOTICE_NUMBER_SCALE = 0.75f;
    static constexpr int32_t EVENT_ITEM_IMAGE_ON_NUM = 2, EVENT_ITEM_IMAGE_OFF_NUM = 4; // items of a panel
    static constexpr int32_t EVENT_BTN_NOTICE_NUMBER_X = 59, EVENT_BTN_NOTICE_NUMBER_Y = 16;
    static constexpr const char *EVENT_BTN_SPNAME = "btn_event_{0}", *TERMINAL_INFO_PATH = "Terminal/Info";
    struct EventEndTimeInfo {
        int32_t event_id = 0;
        bool is_reward = false, is_shop_closed = false;
        int64_t end_time = 0; // of its rewards or shop
        int32_t noticeNumberCount = 0;
        static bool Sort(const EventEndTimeInfo& a, const EventEndTimeInfo& b) { return a.end_time > b.end_time; }
    };
    using assetLoadFinish = std::function<void(int32_t eventId)>;
    Ptr<Sprite> mEventBgSp, mEventItemEventBtn;
    Ptr<GameObject> mEventRoot; // while it is shown, the title isn't
    Ptr<Widget> mEventAlphaAnimRoot;
    Ptr<GameObject> alphaAnimChangeBtn, defeatCntAlphaAnimChangeBtn, towerRoot, eventUIRoot;
    Template<NoticeNumberComponent> noticeNumberPrefab;
    Template<TitleInfoEventItemComponent> mTitleInfoEventItemPrefab;
    Ptr<Grid> mBossStatusGrid, mTimeStatusGrid;

    void SetActiveEventInfo(bool isActive, ScreenFlag screen, int32_t warId, int32_t warEventId,
                            Callback callback = {});
    void SetActiveEventInfo(const Ref<WarEntity>& war, ScreenFlag screen, Callback callback = {});
    void UpdateEventInfo();
    void UpdateEventMissionClearInfo();
    void UpdateEventItemInfo(); // the player's present numbers
    void SetEventRewardInfo(int32_t eventId, float logoWidth, Callback callback = {});
    void SetShopEventInfo(int32_t eventId, bool isInitRequest); // of its shop alone; `isInitRequest`: built anew
    bool isEventSetted() const { return mDoneSetEventId > 0; }
    bool IsEventShopOnly() const { return mShopEventId > 0; }
    int32_t GetActiveEventId() const; // 0: none
    const EventEndTimeInfo* GetActiveEventEndTimeInfo() const;
    void loadInfoAssetData(assetLoadFinish callback, int32_t eventId);
    GameObject* GetPrefabFromInfoAsset(const std::string& name) const;
    void releaseAssetData();
    void DestroyEventInfo();
    bool CheckActiveEventConquestMap() const;
    static int32_t GetOldHeaderId(); // -1: the map's own

    // ---- panels that take turns in one place: event_turns.cpp
    static constexpr int32_t TIME_UPDATE_ITVL_SEC = 60;
    static constexpr float EVENT_ALPHA_ANIM_SPD_RATE = 0.5f; // of what is left, each frame
    static constexpr float EVENT_ALPHA_ANIM_TIME_INTERVAL = 3;
    Ptr<Label> infoText;
    void InitEventAlphaAnim();
    bool IsEventInfoGroups() const { return mEventInfoGroups.size() > 1; }
    void SetDispEventInfoGroup(int32_t idx); // -1: the next one
    void NextDispEventInfoGroup() { SetDispEventInfoGroup(-1); }
    void SetNextEventInfoGroupIndex();
    void SetEventGroupIdx(int32_t idx); // fades there
    void OnClickEventAlphaAnimChangeBtn();
    void OnPressEventAlphaAnimChangeBtn();
    void OnReleaseEventAlphaAnimChangeBtn();
    void SetInfoTextDisp(int32_t eventId);

    // ---- the way into an event's rewards and shop: event_buttons.cpp
    void OnClickEventBtn();
    static void OnClickEventBtn(int32_t eventId);
    static void OnClickShopBtn(int32_t eventId);
    static bool IsEnableEventShopButton(const Ref<EventEntity>& event, const EventDetail& detail, int64_t nowTime);
    static bool IsEnableEventShopButton(const EventDetail& detail);
    void SetEventBtnCollider(bool isEnable);
    void CloseEventBannerWindow();

    // ---- pictures and panels that an event's tables ask for: event_ui_section.cpp
    Ptr<ExUITexture> mEventBgTexture; // behind the event area
    void SetUpEventUIDisp(int32_t eventId, bool isMap, bool isEventReward, Callback callback);
    void ReinitializeEventUI(int32_t eventId); // the first panel begins anew; so do these two mean it
    void SetEventUIValue(EventInfoUIBase::ValueType type, const EventUiValue& value, EventInfoUIBase::SetType setType);
    void StartEventUIAnimation(EventInfoUIBase::PlayType playType, Callback callback);
    void DispEventUIForSpot(int32_t spotId);
    static bool IsDispEventUIForSpot(int32_t spotId);
    static int32_t GetEventTowerBackGroundId(int32_t eventId, int32_t towerId); // 0: none
    void SetupEventBgTexture(int32_t backGroundId, Callback callback = {});
    Task StartEventBgTextureFadeOut();
    void PlayEventBgTextureFadeOut(Callback callback);
    void ClearEventBgTexture();

    // ---- raids, which all players fight: raid_section.cpp, raid_effects.cpp
    static constexpr Vec3 BOSS_GRID_DEFAULT_POS{-72, -60, 0}, BOSS_GRID_JUMBLE_POS{-72, -67, 0},
        BOSS_GRID_TOWER_POS{-26, -60, 0};
    static constexpr const char *EVENT_RAID_PATH = "EventUI/Raid",
                                *TITLE_INFO_EVENT_RAID_BOSS_PREFAB = "TitleInfoEventRaidBossPrefab",
                                *TITLE_INFO_EVENT_RAID_BOSS_STATUS = "TitleInfoEventRaidStatusPrefab",
                                *TITLE_INFO_EVENT_RAID_BOSS_STATUS_JUMBLE = "TitleInfoEventRaidStatusJumblePrefab",
                                *EVENT_RAID_BOSS_UI_PREFAB = "EventRaidBossUi",
                                *EVENT_RAID_BOSS_UI_STATUS = "EventRaidBossUiStatus",
                                *EVENT_RAID_BOSS_UI_STATUS_JUMBLE = "EventRaidBossUiStatusJumble";
    Template<TitleInfoEventRaidBossOldComponent> mTitleInfoEventRaidBossOldPrefab;
    static bool IsSingleRaid(int32_t eventId);
    static bool IsReprintLastWarRaid(int32_t eventId); // its bosses stay while the other panels take turns
    static bool IsRaidBossSpotOpen(int32_t eventId, int32_t day);
    static int32_t getSideItemKind(const EventDetail& detail); // 0: none, 1: time status, 2: buffs
    void CheckDispBossStatus(bool isCheckTutorial);
    void ForceDispRaidBoss(); // also before they were explained
    bool IsBossGridActive() const;
    void PlayEventRaidDefeatedEffect(int32_t eventId, bool isResetDamageAnimation, Callback callback);
    void CheckEventRaidBossHpAnim(Callback callback);
    bool SetJumbleRaidDamageAnimation(const Ref<EventRaidEntity>& raid, Callback onClear);
    void UpdateJumbleRaidUi();
    void CheckAllRaidBossClear(int32_t eventId);
    void SetAdditionalCallbackForEventRaidBossAnim(Callback callback);
    void ExecAdditionalCallbackforBossAnim();
    void ClearMssionNotifyPause();

    // ---- bosses that each player fights alone: super_boss_section.cpp
    static constexpr float EVENT_SUPERBOSS_OFFSET_Y = -4, EVENT_TIME_STATUS_SUPERBOSS_OFFSET_Y = 0;
    static constexpr const char *TITLE_INFO_EVENT_SUPER_BOSS_PREFAB = "TitleInfoSuperBossPrefab",
                                *TITLE_INFO_EVENT_SUPER_BOSS_STATUS = "TitleInfoSuperBossStatusPrefab",
                                *EVENT_SUPER_BOSS_UI_PREFAB = "EventSuperBossUi",
                                *EVENT_SUPER_BOSS_UI_STATUS = "EventSuperBossUiStatus";
    enum class SuperBossAnimeState : int32_t { NONE, PLAY, END, WAIT };
    SuperBossAnimeState superBossAnimeState = SuperBossAnimeState::NONE;
    static Ref<UserSuperBossEntity> GetOldSuperBoss(); // as it was before the last battle; only once
    void CheckeSetupSuperBossHpAnim();
    void CheckSuperBossHpAnim(Callback callback);
    void SetAdditionalCallbackforBossAnim(Callback callback);

    // ---- two sides that gather points, and races: versus_section.cpp
    void loadVSInfoAssetData(assetLoadFinish callback, int32_t eventId);
    void vsGaugeFrameIn(int32_t eventId);
    void vsGaugeEvent(int32_t eventId);
    void CheckEventPointGroupReward(int32_t eventId, Callback callback);
    static bool IsRaceMap();

    // ---- towers and conquests: tower_section.cpp
    static constexpr const char *EVENT_TOWER_EFFECT_PATH = "Effect/Tower",
                                *EVENT_TOWER_EFFECT_PREFAB = "bit_floor_reward";
    void SetupEventTowerEventRewardScene(int32_t eventId);
    void SetEventItemInfo(bool isDisp);
    void EventTowerOpen(Callback callback);
    void InitEventTowerDisp(const EventDetail& detail, Callback callback);
    void InitEventBgTexture(int32_t eventId);
    void EventTowerStart(const EventDetail& detail, Callback callback);
    void EventTowerRewardOpen(GameObject* parent, Callback callback);
    void EventConquestRewardOpen(GameObject* parent, Callback callback);
    void EventProductivityGrowthDialogOpen(GameObject* parent, Callback callback);

    // ---- daily points, factories, gauges and the like: side_sections.cpp
    static constexpr const char *EVENT_FACTORY_EFFECT_PATH = "Effect/EventFactory",
                                *EVENT_DAILY_POINT_EFFECT_PATH = "Effect/Dedicate";
    void EventDailyPointOpen(GameObject* parent, Callback callback);
    bool IsNeedPlayDailyPointEffect() const { return needPlayDailyPointItemEffect; }
    void UpdateDailyPointWithEffect(Callback callback);
    void SetupEventFactoryEventRewardScene(int32_t eventId);
    void ReSetupEventFactoryEventRewardScene(int32_t eventId);
    void EventFactoryLvUpEffect(const Ref<ShopEntity>& shop, int32_t buyCount, Callback callback);
    void PlayEventTimeStateAnime();
    static bool IsActiveEventTimeStatus(const EventDetail& detail);
    void loadEventInfoAssetData(Callback callback, int32_t eventId);
    void setupEventPointGaugeComponent(int32_t eventId);
    void CheckEventPointGaugeAnim(const EventDetail& detail, Callback callback = {});

    void wake() override;
    void enable() override;
    void update() override;
    void lateUpdate() override;
    void destroyed() override;
    COMPONENT(TitleInfoControl)

private:
    void InitAtlas();
    void loadSkin();
    void SetParticle();
    Sprite& backIcon(const char* spriteName, float x);
    GameObject* backBtnTouch() const; // the icon's parent
    void enableBackButton(bool isEnable);
    void SlideFrame_BackBtn(bool isFrameIn, bool isForce);
    bool SlideFrame(bool isFrameIn, bool isForce);
    void SetMapBgHeaderSp(Sprite& sprite, int32_t warId);
    static void fitHeaderBg(Sprite& sprite);
    void showTitle(); // where no event takes its place

    void SetEventInfo(Callback callback);
    void listRunningEvents(bool& isReward);
    void SetEventInfoBg(int32_t warId);
    void DispEventInfo(int32_t eventId, bool isReward, Callback callback);
    void SetupEventInfo(int32_t eventId, bool isReward, bool isMap, bool isActive, Callback callback);
    void setupEventButton(const EventDetail& detail, int32_t eventId, bool isReward);
    void buildSections(int32_t eventId, bool isMap, const Callback& callback);
    void buildItemPanels(int32_t eventId);
    using Entries = std::vector<TitleInfoEventItemComponent::Entry>;
    void SetupEventItem(int32_t eventId, const Entries& entries, int32_t titleImageId);
    void SetupEventItemOnFixed(int32_t eventId, const Entries& entries, int32_t titleImageId);
    void SetupEventItemOnLoop(int32_t eventId, const Entries& entries, int32_t titleImageId);
    void SetBullteinBoard(int32_t eventId, bool onTerminal);
    void UpdateEventAlphaAnim();
    void InfoTextUpdate();
    GameObject* alphaRoot() const {
        return mEventAlphaAnimRoot ? &mEventAlphaAnimRoot->gameObject() : mEventRoot.get();
    }
    GameObject* bossGrid() const { return mBossStatusGrid ? &mBossStatusGrid->gameObject() : mEventRoot.get(); }

    using EventUiRows = std::vector<Ref<EventUiEntity>>;
    void CreateEventUI(int32_t eventId, EventUiRows rows, bool isMap, bool isEventReward, bool isVorsa,
                       Callback callback);
    Task LoadEventUI(int32_t eventId, Ptr<GameObject> seed, EventUiRows rows, bool isMap, bool isEventReward,
                     bool isVorsa, Callback callback);
    void OnEventUICreate(TitleInfoEventUIComponent& panel, int32_t eventId);
    std::vector<TitleInfoEventUIComponent*> eventUIs() const;

    void loadEventRaidAssetData(assetLoadFinish callback, int32_t eventId, const EventDetail& detail);
    GameObject* copyEventTemplate(const char* eventName, int32_t eventId, const char* name, GameObject* parent);
    void SetupEventRaid(const EventDetail& detail);
    void SetupDayRaid(int32_t eventId);
    void SetupNormalRaid(int32_t eventId);
    void SetupJumbleRaid(int32_t eventId, int32_t raidCountMax);
    void layOutBossGrid(float cellHeight);
    void endBossAnimation(bool isGone, const Callback& callback);
    void advanceSubGroup(const Ref<EventRaidEntity>& raid, Ptr<TitleInfoEventRaidBossComponent> panel,
                         Ptr<TitleInfoEventRaidStatusComponent> row);
    void SetupSuperBoss(int32_t eventId, const EventDetail& detail);

    void SetupVsGauge(int32_t eventId);
    void SetupVsGauge_call(int32_t eventId);
    void addVsRow(const Ref<EventPointEntity>& period);
    Task MaskWait();
    void SetupRaceRank(int32_t eventId);

    void SetupEventTower(const EventDetail& detail, bool isTerminal);
    void withTower(const EventDetail& detail, bool isPlaced, Callback callback); // makes the panel when there is none
    void placeBesideTower();

    void SetupDailyPointItemDisp(const EventDetail& detail, bool isTerminal);
    void PrepareDailyPointItemEffect(int32_t receivedPoint);
    void SetupEventFactory(const EventDetail& detail, bool isTerminal);
    void EventFactoryOpen();
    void SetupEventTimeStatus(const EventDetail& detail);
    EventInfoPointGaugeControl& pointGauge();
    void SetupEventPointGaugeDisp(const EventDetail& detail, bool isActive);
    void SetupSideItemDisp(const EventDetail& detail, bool isTerminal);

    std::vector<Ptr<Atlas>> titleNameAtlas;
    Ptr<GameObject> particleObj, mBlockMask;
    int32_t headerWarId = 0;      // whose map the bar lies over
    bool isParticleShown_ = true; // also of one that is still to come
    bool mIsMovingFrameInOut = false;
    std::string requestedNewHeader;

    std::vector<Ptr<TitleInfoEventInfoComponent>> mEventInfoGroups;
    int32_t mEventInfoGroupIdx = 0;
    Ptr<TitleInfoEventInfoComponent> mEventItemInfo;
    Ptr<NoticeNumberComponent> mNoticeNumber;
    Ptr<TitleInfoEventBulletinBoardComponent> mBulletinBoard;
    Ref<AssetData> TitleInfoAssetData;
    std::vector<EventEndTimeInfo> mEventEndTimeInfs; // the latest end first
    Ptr<EventBannerWindow> mEventBannerWindow;       // made when it is first needed
    uint32_t setups_ = 0;                            // so that one that was loading when the next began builds nothing
    int32_t mBuiltEventId = 0;                       // whose panels stand there
    int32_t backBtnAct = 0;                          // its number in the button's list
    int32_t mDoneSetEventId = 0, mWarId = 0, mWarEventId = 0, mShopEventId = 0, mBossAnimIdx = -1;
    bool mIsActiveEventInfo = false;
    ScreenFlag mEvScreenKind{};

    float mEventAlphaAnimTgt = 1;
    double mEventAlphaAnimTimeOld = 0;
    bool alphaAnimForceDisp = false, alphaAnimForceNextCheck = false, mIsPauseEventAlphaAnim = false;
    uint64_t mOnReleaseEventAlphaAnimFrameCount = 0;
    Callback onChangedEventGroup;
    int64_t infoTextDispOldTime = 0;

    Ref<AssetData> EventRaidAssetData, effectAssetData, mEventTowerEffectAssetData, mEventFactoryEffectAssetData,
        mEventDailyPointEffectAssetData;
    std::vector<Ptr<TitleInfoEventRaidStatusComponent>> mRaidStatusList;
    std::vector<Ptr<TitleInfoSuperBossStatusComponent>> mSuperBossStatusList;
    List<Ref<EventSuperBossEntity>> mCurrentBossesList;
    Callback mAdditionalCallbackOnBossAnim;
    bool mIsPlayedJumbleRaidDefeatedEffect = false;

    Ptr<TitleInfoEventLeagueVsComponent> leagueVsGauge;
    std::vector<Ptr<TitleInfoEventLeagueVsStatusComponent>> leagueVsStatusList;
    Ptr<TitleInfoEventRaceRankComponent> raceRankUI;
    Ptr<TitleInfoEventRaceRoundComponent> raceRoundUI;

    Ptr<TitleInfoEventTower> mTitleInfoEventTower;
    Ptr<TitleInfoEventTowerReward> mTitleInfoEventTowerReward;
    Ptr<EventInfoConquestGetComponent> eventInfoConquestGetComponent;
    Ptr<EventInfoProductivityGrowthDialog> eventInfoProductivityGrowthDialog;
    bool mIsEventTowerOpen = false, mIsEventFactoryOpen = false, mIsEventDailyPointOpen = false;

    Ptr<TitleInfoEventDailyPointItemComponent> dailyPointItemUI;
    Ptr<TitleInfoEventDailyPoint> mTitleInfoEventDailyPoint;
    bool needPlayDailyPointItemEffect = false;
    Ptr<TitleInfoEventFactory> mTitleInfoEventFactory;
    Ptr<TitleInfoEventTimeStatus> mTitleInfoEventTimeStatus;
    Ptr<GameObject> eventPointGaugeObj;
    Ptr<EventInfoPointGaugeControl> eventPointGaugeCtl;
    Ptr<TitleInfoEventSideItemComponent> sideItemUI;
};
}
