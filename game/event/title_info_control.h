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
#include "game/masterdata/tables/event/event_item_display.h"

namespace engine {
class Collider;
class Grid;
class Label;
class StateMachine;
}
namespace game {
class AssetData;
class EventInfoPointGaugeControl;
class ExUITexture;
class NoticeNumberComponent;
class TitleInfoEventBulletinBoardComponent;
class TitleInfoEventInfoComponent;
class TitleInfoEventItemComponent;
class UISkinSprite;
struct EventDetailEntity;
struct EventEntity;
struct WarEntity;

class TitleInfoControl : public BaseMonoBehaviour {
public:
    enum class BackKind : int32_t { NONE, TERMINAL, CLOSE, BACK };
    enum class TitleKind : int32_t {
        NONE,
        TERMINAL,
        HEROICTALE,
        STORY,
        VORSAGATE,
        INTERLUDE,
        RANK_UP_QUEST,
        DAILY_QUEST,
        WAR100,
        WAR101,
        WAR102,
        WAR103,
        WAR104,
        WAR105,
        WAR106,
        WAR107,
        WAR11000,
        WAR12000,
        FORMATION,
        FORM_MASTER,
        PARTY_CHECK,
        FORM_SVT_LIST,
        FORM_SVT_EQUIP_LIST,
        FORM_SVT_EQUIP_SELECT,
        COMBINE,
        SERVANT_COMBINE,
        SKILL_COMBINE,
        NP_COMBINE,
        LIMIT_COMBINE,
        SVT_EQUIP_COMBINE,
        LVEXCEED_COMBINE,
        SVT_COSTUME,
        COMMANDCARD_COMBINE,
        FRIENDSHIP_EXCEED_COMBINE,
        SPECIAL_ASCENSION_COMBINE,
        COMMAND_CARD_EXCEED,
        SUMMON,
        SHOP,
        SHOP_SELL_SERVANT,
        FRIEND,
        MYROOM,
        MYROOM_MATERIAL,
        PRESENTBOX,
        MYROOM_USERITEM,
        PROFILE,
        GAMEOPTION,
        MYROOM_NOTICE,
        SERIAL_CODE,
        CONTINUE_DEVICE,
        FAVORITE_CHANGE,
        SOUND_PLAYER,
        BLACKLIST,
        MATERIAL_COSTUME,
        MYROOM_SAINTGRAF,
        MATERIAL_MAIN_QUEST,
        MATERIAL_MAIN_QUEST_PART,
        MATERIAL_EVENT_QUEST,
        MATERIAL_SERVANT,
        MATERIAL_MAIN_INTERLUDE,
        SERVANT_PROFILE,
        BATTLE_CHARACTER,
        FOLLOWER,
        BATTLE_SETUP_CONFIRM,
        ORGANIZATION,
        MASTER_ORGANIZATION,
        PARTY_ORGANIZATION,
        PARTY_ORGANIZATION_CHANGE,
        PARTY_ORGANIZATION_SWAP,
        PARTY_ORGANIZATION_SERVANT,
        EVENT_REWARD,
        EVENT_BOX_GACHA,
        EVENT_MISSION,
        EVENT_RAID,
        EVENT_SHOP,
        EVENT_RANKING,
        EVENT_TOWER,
        RECOVERY_FATIGUE,
        SERVANT_FATIGUE_LIST,
        SUPPORT_SELECT,
        FRIEND_SUPPORT_INFO,
        MASTER_MISSION,
        WAREHOUSE,
        MAIN_INTERLUDE
    };
    using Callback = std::function<void()>;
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
    void SetBackBtnAct(Callback action);          // beside those that are there
    void sendEvent(const std::string& eventName); // with the sound of going back; nothing without a state machine

    bool FrameIn(bool isForce); // true: it is on its way
    bool FrameOut(bool isForce);
    bool IsMovingFrameInOut() const { return mIsMovingFrameInOut; }
    void SetTouchEnable(bool isEnable);
    bool IsTouchEnable() const { return !mBlockMask || !mBlockMask->isActive(); }

    void SetHelpBtn(bool isShow);
    void SetHelpBtnPos(float x, float y, float z);
    void SetHelpBtnColliderEnable(bool isEnable);
    void OnClickHelpBtn();

    void setDepth(int32_t depth);
    void setBackBtnDepth(int32_t depth);
    void setHeaderBgImg(int32_t warId); // below 1: the interface's own
    void setDispHeader(bool isDisp);    // with the main menu's bar
    void SetParent(GameObject* parent);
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
    void SetShopEventInfo(int32_t eventId, bool isInitRequest);
    bool isEventSetted() const { return mDoneSetEventId > 0; }
    bool IsEventShopOnly() const { return mShopEventId > 0; }
    int32_t GetActiveEventId() const; // 0: none
    const EventEndTimeInfo* GetActiveEventEndTimeInfo() const;
    void loadInfoAssetData(assetLoadFinish callback, int32_t eventId);
    GameObject* GetPrefabFromInfoAsset(const std::string& name) const;
    void releaseAssetData();
    void DestroyEventInfo();
    void SetEventItemInfo(bool isDisp);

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

    // ---- raids
    static bool IsSingleRaid(int32_t eventId);
    static bool IsReprintLastWarRaid(int32_t eventId); // its bosses stay while the other panels take turns

    void wake() override;
    void enable() override;
    void update() override;
    void lateUpdate() override;
    void destroyed() override;
    COMPONENT(TitleInfoControl)

private:
    void InitAtlas();
    void SetParticle();
    Sprite& backIcon(const char* spriteName, float x);
    GameObject* backBtnTouch() const; // the icon's parent
    void enableBackButton(bool isEnable);
    void SlideFrame_BackBtn(bool isFrameIn, bool isForce);
    bool SlideFrame(bool isFrameIn, bool isForce);
    void SetMapBgHeaderSp(Sprite& sprite, int32_t warId);
    void showTitle(); // where no event takes its place

    void SetEventInfo(Callback callback);
    void listRunningEvents(bool& isReward);
    void SetEventInfoBg(int32_t warId);
    void DispEventInfo(int32_t eventId, bool isReward, Callback callback);
    void SetupEventInfo(int32_t eventId, bool isReward, bool isMap, bool isActive, Callback callback);
    void setupEventButton(const EventDetail& detail, int32_t eventId, bool isReward, bool isMap);
    void buildSections(int32_t eventId, bool isMap, const Callback& callback);
    void buildItemPanels(int32_t eventId);
    void SetupEventItem(int32_t eventId, const std::vector<int32_t>& ids, const std::vector<int32_t>& kinds,
                        int32_t titleImageId);
    void SetupEventItemOnFixed(int32_t eventId, const std::vector<int32_t>& ids, const std::vector<int32_t>& kinds,
                               int32_t titleImageId);
    void SetupEventItemOnLoop(int32_t eventId, const std::vector<int32_t>& ids, const std::vector<int32_t>& kinds,
                              int32_t titleImageId);
    void SetBullteinBoard(int32_t eventId, bool onTerminal);
    void UpdateEventAlphaAnim();
    void InfoTextUpdate();

    std::vector<Ptr<Atlas>> titleNameAtlas;
    Ptr<GameObject> particleObj, mBlockMask;
    bool mIsMovingFrameInOut = false;
    std::string requestedNewHeader;

    std::vector<Ptr<TitleInfoEventInfoComponent>> mEventInfoGroups;
    int32_t mEventInfoGroupIdx = 0;
    Ptr<TitleInfoEventInfoComponent> mEventItemInfo;
    Ptr<NoticeNumberComponent> mNoticeNumber;
    Ptr<TitleInfoEventBulletinBoardComponent> mBulletinBoard;
    Ref<AssetData> TitleInfoAssetData;
    std::vector<EventEndTimeInfo> mEventEndTimeInfs; // the latest end first
    int32_t mDoneSetEventId = 0, mWarId = 0, mWarEventId = 0, mShopEventId = 0, mBossAnimIdx = -1;
    bool mIsActiveEventInfo = false;
    ScreenFlag mEvScreenKind{};

    float mEventAlphaAnimTgt = 1;
    double mEventAlphaAnimTimeOld = 0;
    bool alphaAnimForceDisp = false, alphaAnimForceNextCheck = false, mIsPauseEventAlphaAnim = false;
    uint64_t mOnReleaseEventAlphaAnimFrameCount = 0;
    Callback onChangedEventGroup;
    int64_t infoTextDispOldTime = 0;
};
}
