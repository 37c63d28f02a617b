/*
 * Holds one row's layout parts, the constants that place them and the state that has to last
 * between frames. The cell hands itself over through SetListViewObject, passes an item to SetItem
 * and drives the update and press callbacks; the board's manager is reached through that cell. For
 * a quest, questOf fills a Quest value that the drawing parts share, and those taking it by
 * non-const reference can add to it for the ones that follow. Banner rows rely on the touch fields
 * instead, which the banners read through the small query methods.
 */
#pragma once
// Draws a row of the hub's boards: a quest with its cost, rewards, progress and conditions; a servant's story; a folder
// or chapter with its badge; or the banners, which turn by themselves and can be pushed aside.
//
// quest_board_quest_row.cpp draws quests, quest_board_costs.cpp what they cost and bring, quest_board_texts.cpp the
// lines that take turns, quest_board_area_row.cpp chapters, folders and banners.
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/common/base_mono_behaviour.h"
#include "game/hub/quest_board_list_view_item.h"
#include "game/ui/parts/quest_board_informaion_text.h"

namespace engine {
class Atlas;
class Grid;
}
namespace game {
class ItemIconComponent;
class NoticeNumberComponent;
class QuestBoardListViewManager;
class QuestBoardListViewObject;
class ScrollArrowComponent;
class ServantClassIconComponent;
class ShiningIconComponent;
class TerminalBannerComponent;
struct GiftEntity;
struct QuestConsumeItemEntity;
struct UserQuestEntity;

class QuestBoardListViewItemDraw : public BaseMonoBehaviour {
public:
    using Item = QuestBoardListViewItem;
    using Manager = QuestBoardListViewManager;
    using QuestInfo = MapControl::QuestInfo;
    using AreaBoardInfo = MapControl::AreaBoardInfo;
    using enQBoardL1Type = AreaBoardInfo::enQBoardL1Type;
    using enStatus = AreaBoardInfo::enStatus;
    // The arrow's picture and its spacing both depend on this, so ask GetPhaseArrowSpriteName and
    // GetPhaseArrowIntervalSize with the same value.
    enum class PhaseShowType : int32_t { NORMAL, EXTRA }; // EXTRA: narrow, for many phases
    // With INVISIBLE, SetItem leaves a drawable row as it was; it treats the other two alike.
    enum class DispMode : int32_t { INVISIBLE, INVALID, VALID };

    // ---- of the list
    static constexpr int32_t POS_Y_ITVL_AREA = 135, POS_Y_ITVL_SHORTCUT = 150, POS_Y_ITVL_QUEST = 150;
    static constexpr int32_t CLIP_W_DEFAULT = 600, CLIP_W_AREA = 490, CLIP_RANGE_MARGIN = 200, SCRL_OBJ_DUMMY_NUM = 4;
    // ---- of a row
    static constexpr int32_t TITLE_LEVEL_BASE_X = 175, TITLE_LABEL_BASE_WIDTH = 256;
    // PHASE_EXTRA_MAX is also the size of mPhaseSp, so raising it calls for more sprites in the
    // layout.
    static constexpr int32_t PHASE_NORMAL_MAX = 7, PHASE_EXTRA_MAX = 9;
    // Channels are bytes divided by 255, as Colour counts from 0 to 1: 193 becomes about 0.757 and
    // 230 about 0.902.
    static constexpr Colour CAMPAIGN_COST_COLOR{1, 193 / 255.f, 60 / 255.f, 1}, OVER_COST_COLOR{230 / 255.f, 0, 0, 1};
    // The _NEXT variants lie further right and a little higher than the plain ones, by 106 and 10
    // units for the new mark and by 110 and 15 for the last-played one. That keeps them off the
    // place at NEXT_POS_X_QUEST, which is -185.
    static constexpr Vec3 NEW_POS_AREA{-194, 27, 0}, NEW_POS_SHORTCUT{-211, 47, 0}, NEW_POS_QUEST{-211, 47, 0},
        NEW_POS_QUEST_NEXT{-105, 57, 0}, CLEAR_POS_AREA{155, -47, 0}, CLEAR_POS_QUEST{-183, -55, 0},
        PREV_POS_QUEST{-220, 44, 0}, PREV_POS_QUEST_NEXT{-110, 59, 0};
    // The area size is the default one at about 0.72, so the icon keeps its proportions: 110 x
    // 0.72 is 79 and 25 x 0.72 is 18.
    static constexpr int32_t NEW_W_DEFAULT = 110, NEW_H_DEFAULT = 25, NEW_W_AREA = 79, NEW_H_AREA = 18;
    static constexpr float NEXT_POS_X_AREA_L = -130, NEXT_POS_X_AREA_R = 137, NEXT_POS_X_QUEST = -185;
    // A second cost widens the background by 76 units, and the QP form adds 6 more. The phase
    // positions below move by nearly the same, 74 and then 6, so change the two sets together.
    static constexpr int32_t COST_BG_WIDTH_SINGLE = 104, COST_BG_WIDTH_DOUBLE = 180, COST_BG_WIDTH_DOUBLE_QP = 186;
    static constexpr const char *COST_BG_ITEM = "questboard_shohi_bg_01", *COST_BG_QP = "questboard_shohi_bg_02";
    // The QP variants begin further left, the icon by 28 units and the label by 29, so the two
    // keep almost the same distance from each other.
    static constexpr float COST_2_ICON_NORMAL_POSITION_X = 101, COST_2_ICON_QP_POSITION_X = 73,
                           COST_2_LABEL_NORMAL_POSITION_X = 111, COST_2_LABEL_QP_POSITION_X = 82;
    // Horizontal scales by number of digits, which hold long numbers to nearly one width: eight
    // digits at 0.9 take the room of 7.2 unscaled ones, nine at 0.81 that of 7.29.
    static constexpr float COST_1_LABEL_DIGIT_3_SCALE_X = 0.81f, COST_2_LABEL_DIGIT_8_SCALE_X = 0.9f,
                           COST_2_LABEL_DIGIT_9_SCALE_X = 0.81f;
    // Nine narrow arrows need about the room of seven normal ones: 9 x 17 is 153 and 7 x 21 is
    // 147. The LOOF intervals are 9 units wider than the plain ones in both forms.
    static constexpr int32_t QUEST_BOARD_PHASE_INTERVAL = 21, QUEST_BOARD_PHASE_LOOF_INTERVAL = 30,
                             QUEST_BOARD_PHASE_EX_INTERVAL = 17, QUEST_BOARD_PHASE_EX_LOOF_INTERVAL = 26;
    static constexpr Vec3 CHALLENGE_OBJ_POS_SINGLE{0, 0, 0}, CHALLENGE_OBJ_POS_DOUBLE{62, 0, 0};
    static constexpr Vec3 PHASE_OBJ_POS_SINGLE{0, 0, 0}, PHASE_OBJ_POS_DOUBLE{74, 0, 0},
        PHASE_OBJ_POS_DOUBLE_QP{80, 0, 0};
    static constexpr Vec3 PHASE_STR_POS_SINGLE{71, 0, 0}, PHASE_STR_POS_DOUBLE{54, 0, 0},
        PHASE_STR_POS_DOUBLE_QP{47, 0, 0};
    // Narrowed in x alone, so the caption keeps its height beside a second cost.
    static constexpr Vec3 PHASE_STR_SCL_SINGLE{1, 1, 1}, PHASE_STR_SCL_DOUBLE{0.8f, 1, 1},
        PHASE_STR_SCL_DOUBLE_QP{0.8f, 1, 1};
    // Names ending in an underscore are prefixes that need the rest appended. CHAPTER_SP_BASE_NAME
    // is a format instead: D2 pads to two digits, so chapter 3 gives questboard_icon_cap03.
    static constexpr const char *EVENT_WAR_SPNAME_PREFIX = "event_war_", *QUEST_BOARD_SPNAME_PREFIX = "quest_board_",
                                *QUEST_BOARD_ICON_SPNAME_PREFIX = "quest_board_icon_",
                                *QUEST_BOARD_MASK_SPNAME_PREFIX = "quest_board_mask_",
                                *QUEST_BOARD_AP_SPNAME_PREFIX = "questboard_ap_",
                                *QUEST_BOARD_DAMAGE_RECODE_NAME = "img_questboard_damage",
                                *QUEST_BOARD_KNOCKDOWN_RECODE_NAME = "img_questboard_knockdown",
                                *QUEST_BOARD_PREV_ICON_NAME = "img_quest_lasttime",
                                *QBOARD_CAP_CLOSED = "questboard_cap_closed",
                                *CHAPTER_SP_BASE_NAME = "questboard_icon_cap{0:D2}",
                                *msQBoardL2Name_Story = "img_questboard_story02",
                                *msQBoardL2Name_Hero = "img_questboard_hero02";
    static constexpr int32_t QUEST_BOARD_KNOCKDOWN_DAMAGE_WIDTH = 78;
    static constexpr float QUEST_BOARD_KNOCKDOWN_DAMAGE_POSX = 48, QUEST_BOARD_KNOCKDOWN_ZERO_DAMAGE_POSX = 19;
    static constexpr float FLICK_THRESHOLD = 2; // units in a frame before the finger lifts
    static constexpr const char *BANNER_POINT_SPNAME_ON = "img_slider_on", *BANNER_POINT_SPNAME_OFF = "img_slider_off";
    // SetFaceImage takes a mask's width and its name separately, so the two must be chosen as a
    // pair: 136 for the shortcut mask, 124 for the quest masks.
    static constexpr int32_t SHORTCUT_FACE_MASK_SP_W = 136, QUEST_FACE_MASK_SP_W = 124;
    static constexpr const char *SHORTCUT_FACE_MASK_SPNAME = "img_questboard_story02mask",
                                *QUEST_STORY_FACE_MASK_SPNAME = "img_questboard_story03mask",
                                *QUEST_MAIN_FACE_MASK_SPNAME = "img_questboard_story04mask",
                                *QUEST_EVENT_FACE_MASK_SPNAME = "img_questboard_story05mask";
    // In both arrays element 0 is the old look and element 1 the present one; use the same index
    // for both, or frame and point will not match.
    static constexpr const char *RP_SPNAME_FRAME[] = {"raid_point_frame_old", "raid_point_frame"},
                                *RP_SPNAME_POINT[] = {"raid_point_old", "raid_point"};
    static constexpr int32_t RESTRICTION_DEFAULT_FONT_SIZE = 18, RESTRICTION_FONT_SPACING_DEFAULT = 0,
                             RESTRICTION_FONT_SPACING_MIN = -1;
    // D3 pads to at least three digits: 7 gives questboard_cap007, while 1234 stays whole. The
    // last two names have no placeholder, so a number makes no difference to them.
    static constexpr const char* msQBoardL1Names[] = {"img_questboard_event{0:D3}", "questboard_cap{0:D3}",
                                                      "vorsha_category_{0}", "img_questboard_story01",
                                                      "img_questboard_hero01"}; // by the board's type
    // Names ending in an underscore still need a suffix, and an empty one means that the type has
    // no picture here. Types 2 and 5 share theirs.
    static constexpr const char* msQBoardL3Names[] = {
        "", "img_questboard_main_", "img_questboard_free_", "img_questboard_story03",
        "", "img_questboard_free_", "img_questboard_hero03"}; // these two by the quest's type
    // Has the same seven places as msQBoardL3Names, so a new quest type needs an entry in both.
    // Type 6 has a board picture but no picture here.
    static constexpr const char* QuestBoardApSpNames[] = {
        "", "questboard_ap_main", "questboard_ap_free", "questboard_ap_story", "", "questboard_ap_free", ""};

    // ---- called by the cell
    void SetListViewObject(QuestBoardListViewObject* cell) { mListViewObject = cell; }
    void SetItem(Item* item, DispMode dispMode);
    void SetInput(Item*, bool /*isInput*/) {}
    void setInfoShowing(bool onOff);
    void UpdateItem(Item* item, DispMode dispMode, Manager* manager);
    void LateUpdateItem(Item* item, DispMode dispMode, Manager* manager);
    void OnChangeAlphaAnim(Item* item, DispMode dispMode, Manager* manager);
    void OnPressItem(Item* item, DispMode dispMode, Manager* manager);
    void OnPullItem(Item* item, DispMode dispMode, Manager* manager);
    void OnDragStartItem(Item* item, DispMode dispMode, Manager* manager);

    // ---- asked by the banners
    // As the finger lifts it may have stood still for a frame.
    bool IsFlickL() const { return std::min(mTouchPosDif, mTouchPosDifOld) <= -FLICK_THRESHOLD; }
    // Takes the stronger of the last two frames: 0 now and 5 before gives 5, which reaches the
    // threshold of 2, whereas IsFlickL gets 0 from the same pair and stays false.
    bool IsFlickR() const { return std::max(mTouchPosDif, mTouchPosDifOld) >= FLICK_THRESHOLD; }
    bool IsPressed() const { return mIsPressed; }                 // a finger is on it,
    bool IsPressedForDragX() const { return mIsPressedForDragX; } // and draws sideways
    bool IsEnableDragX() const { return mIsEnableDragX; }         // the strip follows the finger
    float TouchPosDif() const { return mTouchPosDif; }

    static std::string GetApSpriteFileName(int32_t bannerId);
    static std::string GetPhaseArrowSpriteName(PhaseShowType type, bool isOn, bool isLastIndex, bool isRepeatFirst,
                                               bool isRepeatLast);
    static int32_t GetPhaseArrowIntervalSize(PhaseShowType type, bool isRepeatLast);

    // ---- parts of the layout
    Ptr<Atlas> mTerminalAtlas;
    // The wired parts from here on are also listed by name in FIELDS in the .cpp, so adding,
    // renaming or removing one means changing that list too.
    Wired<Sprite> mcBaseP;
    WiredList<GameObject> mStatusSp{4}; // new, clear, complete, pick-up
    Wired<GameObject> mStatusObj, mOptionObj, mLabelObj, mTitleObj, mRewardObj, mPhaseObj, mChallengeObj;
    Wired<Label> mChallengeLb;
    Wired<Sprite> challengeStrSpr, mCostObj;
    Wired<ShiningIconComponent> mNewIcon;
    Wired<Sprite> mNextSp, mPrevSp;
    Wired<Label> mTitleNameLb, mTitleLevelLb, mTitleShortcutLb, mLabelSubSectionNumLb;
    Wired<GameObject> mTitleLevelRoot, mLabelFaceObj;
    Wired<Sprite> mTitleLevelStrSp, mTitleLevelSp, mLabelNameSp, mLabelFaceIcon, mLabelFaceMaskShortcutSp,
        mLabelFaceMaskQuestSp, mLabelChapterSp;
    Wired<Label> mOptionInfoLb, mOptionRestrinctionLb;
    Wired<Sprite> mOptionInfoFrameSp, mOptionRestrinctionSp;
    Wired<ItemIconComponent> mRewardIcon;
    Wired<Sprite> mRewardGetSP, mRewardFirstSP, mPhaseStrSp;
    WiredList<Sprite> mPhaseSp{PHASE_EXTRA_MAX};
    Wired<Label> mCostLb1, mCostLb2;
    Wired<Sprite> mCostBg1, mCostBg2, mCostApSp, mCostRpSp, mCostRpPointSp, mCostConsumeBattleWinSp;
    Wired<ItemIconComponent> mCostItemIcon1, mCostItemIcon2;
    Wired<GameObject> mNoticeNumberRoot, mClassIconRoot, mNoBattleObj, mQuestInfoBtn, mQuestInfoShowing, blackMarkSpace;
    Template<NoticeNumberComponent> noticeNumberPrefab;
    Wired<Sprite> mClassStrSp, mRarePrismSp;
    WiredList<ServantClassIconComponent> mClassIcons{4};
    Wired<GameObject> mBannerRoot, mBannerArrowObj;
    WiredList<TerminalBannerComponent> mTerminalBanners{5};
    WiredList<ScrollArrowComponent> mBannerArrows{2};
    Wired<Grid> mBannerPointGrid;
    // As many points as mTerminalBanners has banners; the two sizes belong together.
    WiredList<Sprite> mBannerPointSps{5};
    Wired<Sprite> mDamageRecordSp, mKnockdownRecordSp;
    Wired<Label> mDamageRecordLb, mKnockdownRecordCountLb, mKnockdownRecordDamageLb, mKnockdownRecordPlusLb,
        mKnockdownRecordDamageNameLb;

    void wake() override;
    COMPONENT(QuestBoardListViewItemDraw)

    // Also for other boards with quests.
    static std::string GetAdvanceNoticeText(QuestInfo& node, const QuestEntity& quest);
    static bool IsValidSupportSelection(const QuestEntity& quest, int32_t phase);
    static bool IsRewardReceived(int32_t questId); // of a cleared quest; false: it can be earned again

private:
    // What drawing a quest works out and its parts need.
    struct Quest {
        Ref<QuestInfo> node;
        // May be the phase-detailed row in place of the node's own, so drawing code should read
        // flags from here and not from node->GetMine().
        Ref<QuestEntity> row;
        Ref<UserQuestEntity> played; // nothing for a quest that was never started
        // isPurchased is true only if there is a record, so played can be used without a check
        // where it is set.
        bool isClosed = false, isCleared = false, isNoBattle = false, isPurchased = false;
        // Half grey for a closed quest, otherwise white, which leaves a picture's own colours as
        // they are.
        Colour colour{1};
        // questOf leaves the cost fields from here on at their defaults, so a part that reads them
        // has to run after the one that fills them. fixedVal starts at -1, which keeps a fixed
        // value of 0 distinguishable.
        int32_t costCalcVal = 0, fixedVal = -1; // of campaigns
        bool isDoubleCost = false, isDoubleCostQp = false;
        // The phase to play next, held at the last one: with 5 phases, 2 done gives 3, and 5 done
        // gives 5 instead of 6.
        int32_t nextPhase() const { return std::min(node->GetQuestPhase() + 1, node->GetPhaseMax()); }
    };
    // The item must have a node with a quest behind it, as neither is checked here. SetItem makes
    // sure of that before it goes on to draw a quest or shortcut.
    Quest questOf(Item& item, bool isPhaseDetailed) const;

    // quest_board_list_view_item_draw.cpp
    void reset(const Ref<QuestEntity>& quest);
    // Statuses count from 1 and the list from 0, so its order must follow enStatus. A status of 0
    // would wrap round to a huge index and must not be passed.
    GameObject& mark(enStatus status) const { return mStatusSp[size_t(status) - 1]; }
    void SetNewIcon(Vec3 position, int32_t width, int32_t height);
    void SetPickupIcon();
    void SetStatusToggle();
    void SetPrevSprite(const QuestEntity& quest, Vec3 position);

    // quest_board_quest_row.cpp
    void SetItemOfQuest(Item& item);
    void SetItemOfShortcut(Item& item);
    void drawBoard(const Quest& quest);
    void drawMarks(const Quest& quest);
    void drawLevel(const Quest& quest);
    void drawFaceAndName(const Quest& quest);
    void drawChapter(const Quest& quest);
    void drawRestriction(const Quest& quest);
    void drawClasses(const Quest& quest);
    bool SetFaceImage(const QuestEntity& quest, Sprite& mask, int32_t maskWidth, const char* maskName, Colour colour);

    // quest_board_costs.cpp
    void drawCosts(Quest& quest);
    // Hands items and the digit counts back through its references. drawCostPictures takes the
    // items, so the numbers have to be worked out before the pictures.
    void drawCostNumbers(Quest& quest, Ref<QuestConsumeItemEntity>& items, int32_t& digits1, int32_t& digits2);
    void drawCostPictures(Quest& quest, const Ref<QuestConsumeItemEntity>& items);
    void drawApPicture(const Quest& quest);
    void drawSecondItem(Quest& quest, int32_t itemId, bool hasFirstItem);
    void SetCostLabel(Label& label, const std::string& content, const Quest& quest, bool isCampaign, bool isOverCost);
    void SetCostLabelItem(Label& label, int32_t itemId, int32_t consumeNo, const Quest& quest);
    void ResetQuest(Item& item);
    void drawRewards(const Quest& quest);
    void showGift(const GiftEntity& gift);
    void drawChallenges(const Quest& quest);
    void drawPhases(const Quest& quest);
    void drawRecords(const Quest& quest);

    // quest_board_texts.cpp
    void ResetInfoTextList() { mInfoTextList.clear(); }
    void addQuestTexts(Quest& quest, bool isShortcut);
    void addCampaignTexts(Quest& quest, bool isNeverCleared);
    Ref<QuestBoardInformaionText> campaignText(Quest& quest, const Ref<EventEntity>& event, bool isNeverCleared) const;
    void CreateInfoTextList(Item& item, int64_t checkTime);
    // The order of the calls is the order of the list. ResetInfoTextList has to empty it before a
    // new item's texts come in, or those of the former item stay in front.
    void addText(Ref<QuestBoardInformaionText> text) { mInfoTextList.push_back(std::move(text)); }
    void placeInfo(Pivot pivot, float x);
    void showText();
    void ChangeNextInfoText();

    // quest_board_area_row.cpp
    struct Area;
    // Area is only declared in this header, so just code that sees its full definition can call
    // this.
    Area areaOf(Item& item) const;
    void SetItemOfFolder(Item& item);
    void SetItemOfArea(Item& item);
    void hideQuestParts();
    void drawPicture(const Area& area, const std::string& picture, bool isGrey);
    void drawAreaMarks(const Area& area);
    void drawBlackMark(Item& item, const WarEntity& war);
    void SetBadge(int32_t number);
    void SetupBanner(Item& item);
    void MoveBanner(Item& item);
    bool IsBanners(const Item& item) const;
    void SetDispBannerArrows(bool isDisp, bool isForce);
    void ResetBannerAutoMoveTime();
    void UpdateDispBannerPoint(int32_t index);
    void UpdateTouch();

    Manager* board() const;
    int32_t turn(size_t length) const; // which of so many is shown now

    // Until the cell has set this, board() is null and turn() gives 0, so the row stays at its
    // first text.
    Ptr<QuestBoardListViewObject> mListViewObject;
    // reset hides mNoticeNumberRoot and blackMarkSpace but keeps this pointer and the next, so
    // both can outlast a change of item.
    Ptr<NoticeNumberComponent> mNoticeNumber;
    Ptr<GameObject> blackMarkEffect;
    std::vector<Ref<QuestBoardInformaionText>> mInfoTextList;
    List<Ref<GiftEntity>> mRewardIconInfs; // absent unless the reward has rows
    // This width and the colour below are the label's original values from wake; a row that alters
    // the label must not write its own values back here.
    int32_t restrictionDefaultWidth = 0;
    Colour restrictionColour{1};
    int32_t mBannerCount = 0;
    bool mIsEnableBannerAutoMoveOld = false;
    double mBannerAutoMoveTimeOld = 0, mBannerAutoMoveTimeInterval = 0;
    bool mIsPressed = false, mIsPressedForDragX = false, mIsEnableDragX = false;
    Vec2 mPressPos{}, mTouchPosNow{}, mTouchPosOld{};
    // Movement in the latest frame and in the one before it. The old value has to be saved before
    // the new one is written, or a flick that ends with a still frame is lost.
    float mTouchPosDif = 0, mTouchPosDifOld = 0;
};
}
