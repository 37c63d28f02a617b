/*
 * Puts one list item on the screen: SetItem rejects items it cannot draw, brings the widgets back
 * to a neutral state and then hands the row to the quest, shortcut, folder or area drawing by its
 * kind. The reset has to come first, as otherwise marks and objects of the row's former item would
 * stay visible. questOf gathers the quest's row, the player's record and the flags derived from
 * them into one value for the drawing of quests. The other methods handle the new, pick-up and
 * last-played marks, and two of them depend on whether the new mark is already switched on.
 */
#include "game/hub/quest_board_list_view_item_draw.h"
#include "engine/scene/tween.h"
#include "engine/view/grid.h"
#include "game/assets/atlas_manager.h"
#include "game/common/signed_in.h"
#include "game/common/ui/notice_number_component.h"
#include "game/common/ui/scroll_arrow_component.h"
#include "game/common/ui/time_sync_alpha_switcher.h"
#include "game/hub/quest_board_list_view_manager.h"
#include "game/hub/quest_board_list_view_object.h"
#include "game/hub/terminal_banner_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/party/squeezed_text.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/ui/list/flashing_icon.h"
#include "game/ui/parts/item_icon.h"
#include "game/ui/parts/small_icons.h"
#include "game/userdata/user_quest.h"
#include <algorithm>

namespace game {
FIELDS(QuestBoardListViewItemDraw, mTerminalAtlas, mcBaseP, mStatusSp, mStatusObj, mOptionObj, mLabelObj, mTitleObj,
       mRewardObj, mPhaseObj, mChallengeObj, mChallengeLb, challengeStrSpr, mCostObj, mNewIcon, mNextSp, mPrevSp,
       mTitleNameLb, mTitleLevelLb, mTitleShortcutLb, mLabelSubSectionNumLb, mTitleLevelRoot, mLabelFaceObj,
       mTitleLevelStrSp, mTitleLevelSp, mLabelNameSp, mLabelFaceIcon, mLabelFaceMaskShortcutSp, mLabelFaceMaskQuestSp,
       mLabelChapterSp, mOptionInfoLb, mOptionRestrinctionLb, mOptionInfoFrameSp, mOptionRestrinctionSp, mRewardIcon,
       mRewardGetSP, mRewardFirstSP, mPhaseStrSp, mPhaseSp, mCostLb1, mCostLb2, mCostBg1, mCostBg2, mCostApSp,
       mCostRpSp, mCostRpPointSp, mCostConsumeBattleWinSp, mCostItemIcon1, mCostItemIcon2, mNoticeNumberRoot,
       mClassIconRoot, mNoBattleObj, mQuestInfoBtn, mQuestInfoShowing, blackMarkSpace, noticeNumberPrefab, mClassStrSp,
       mRarePrismSp, mClassIcons, mBannerRoot, mBannerArrowObj, mTerminalBanners, mBannerArrows, mBannerPointGrid,
       mBannerPointSps, mDamageRecordSp, mKnockdownRecordSp, mDamageRecordLb, mKnockdownRecordCountLb,
       mKnockdownRecordDamageLb, mKnockdownRecordPlusLb, mKnockdownRecordDamageNameLb)
using Kind = QuestBoardListViewItem::InfoKind;

// Keeps the label's width and colour as the layout gives them, before a row is drawn.
void QuestBoardListViewItemDraw::wake() {
    restrictionDefaultWidth = roomOf(*mOptionRestrinctionLb);
    restrictionColour = mOptionRestrinctionLb->colour();
}
QuestBoardListViewManager* QuestBoardListViewItemDraw::board() const {
    return mListViewObject ? mListViewObject->board() : nullptr;
}
// Zero also stands for an empty list or a missing manager, so it is no proof that an element 0
// exists.
int32_t QuestBoardListViewItemDraw::turn(size_t length) const {
    return board() && length > 0 ? board()->GetAlphaAnimCnt(int32_t(length)) : 0;
}
void QuestBoardListViewItemDraw::setInfoShowing(bool onOff) { mQuestInfoShowing->isActive(onOff); }

void QuestBoardListViewItemDraw::SetItem(Item* item, DispMode dispMode) {
    if (!item) return;
    auto node = item->quest_info;
    auto quest = node && node->GetQuestID() > 0 ? node->GetMine() : nullptr;
    auto kind = item->info_kind;
    // These kinds lead to questOf, which dereferences the quest's row; AREA and VORSA rows can do
    // without a quest.
    bool needsQuest = kind == Kind::MAP || kind == Kind::STORY || kind == Kind::HERO;
    if (!node || (needsQuest && !quest)) {
        gameObject().localScale(Vec3(0)); // the row keeps its place
        return;
    }
    // Stands after the check above, so an undrawable row shrinks even while invisible, whereas a
    // drawable one keeps its last look.
    if (dispMode == DispMode::INVISIBLE) return;
    reset(quest);
    auto area = node->AreaBoardInfo();
    bool isFolder = area && (area->questBoardType == enQBoardL1Type::enVorsaGate ||
                             area->questBoardType == enQBoardL1Type::enStory);
    switch (kind) {
    case Kind::AREA:
        if (area) isFolder ? SetItemOfFolder(*item) : SetItemOfArea(*item);
        break;
    case Kind::MAP: SetItemOfQuest(*item); break;
    case Kind::STORY:
    case Kind::HERO: SetItemOfShortcut(*item); break;
    case Kind::VORSA:
        // Board information wins over a quest. Here any type but enCapter is drawn as a folder,
        // while an AREA row does so just for enVorsaGate and enStory.
        if (area)
            area->questBoardType == enQBoardL1Type::enCapter ? SetItemOfArea(*item) : SetItemOfFolder(*item);
        else if (quest)
            SetItemOfQuest(*item);
        break;
    default: break;
    }
}
void QuestBoardListViewItemDraw::reset(const Ref<QuestEntity>& quest) {
    // Undoes the zero scale that SetItem gives an undrawable row.
    gameObject().localScale(Vec3(1));
    mCostConsumeBattleWinSp->gameObject().isActive(quest && quest->HasFlag(QuestEntity::Flag::ACT_CONSUME_BATTLE_WIN));
    mcBaseP->gameObject().isActive(true);
    mcBaseP->isEnabled(true);
    mcBaseP->colour(Colour(1));
    mStatusObj->isActive(true);
    for (size_t i = 0; i < mStatusSp.size(); ++i) mStatusSp[i].isActive(false);
    for (auto object : {&mBannerRoot, &mNoticeNumberRoot, &mClassIconRoot, &mNoBattleObj, &mQuestInfoBtn,
                        &mQuestInfoShowing, &blackMarkSpace})
        (*object)->isActive(false);
    for (auto sprite : {&mNextSp, &mPrevSp, &mRarePrismSp, &mDamageRecordSp, &mKnockdownRecordSp})
        (*sprite)->gameObject().isActive(false);
}
QuestBoardListViewItemDraw::Quest QuestBoardListViewItemDraw::questOf(Item& item, bool isPhaseDetailed) const {
    Quest quest;
    quest.node = item.quest_info;
    quest.row = quest.node->GetMine();
    // Replaced before the lookups below, so that id and flags come from the detailed row.
    if (isPhaseDetailed) quest.row = quest.row->GetPhaseDetailedEntity();
    quest.played = table<UserQuestMaster>().getEntityFromId(userId(), quest.row->id);
    quest.isClosed = quest.node->GetDispType() == QuestInfo::DispType::Closed;
    quest.isCleared = CondType::IsQuestClear(quest.row->id);
    quest.isNoBattle = quest.row->HasFlag(QuestEntity::Flag::NO_BATTLE);
    quest.isPurchased = quest.played && quest.played->HasStatus(UserQuestEntity::StatusFlag::PURCHASED_RARE_PRI);
    if (quest.isClosed) quest.colour = {0.5f, 0.5f, 0.5f, 1};
    return quest;
}

// ---- marks
static void stopTurns(GameObject& mark) {
    // Ends a blink left by SetStatusToggle; a mark that never blinked gains no component.
    if (auto turns = mark.get<TimeSyncAlphaSwitcher>()) turns->Clear();
}
void QuestBoardListViewItemDraw::SetNewIcon(Vec3 position, int32_t width, int32_t height) {
    auto& icon = mNewIcon->gameObject();
    // The new mark must be switched before this call, as it decides whether the icon shows.
    bool isShown = mark(enStatus::enNew).isActive();
    mNewIcon->Set(isShown);
    if (isShown) {
        icon.localPosition(position);
        if (auto widget = icon.get<Widget>()) widget->size({float(width), float(height)});
    }
    stopTurns(icon);
}
void QuestBoardListViewItemDraw::SetPickupIcon() { stopTurns(mark(enStatus::enPickup)); }
void QuestBoardListViewItemDraw::SetStatusToggle() {
    float since = board() ? board()->SyncReferenceTime : 0;
    // Both marks share one cycle of 2, as numbers 0 and 1, and one reference time. SetNewIcon and
    // SetPickupIcon clear the blinking, so they must run before this.
    mark(enStatus::enPickup).ensure<TimeSyncAlphaSwitcher>().SetAlphaBlink(2, 0, since);
    mNewIcon->gameObject().ensure<TimeSyncAlphaSwitcher>().SetAlphaBlink(2, 1, since);
}
void QuestBoardListViewItemDraw::SetPrevSprite(const QuestEntity& quest, Vec3 position) {
    using Type = QuestGroupMaster::Type;
    auto& groups = table<QuestGroupMaster>();
    auto group = groups.GetGroupId(quest.id, Type::SHARE_QUEST_INFO);
    auto ids = group > 0 ? groups.GetListOfQuestIdByGroupId(group, Type::SHARE_QUEST_INFO) : std::vector<int32_t>();
    // Quests of a shared group count as one: if 11, 12 and 13 form a group and 12 was played last,
    // all three qualify. Without a group the quest is compared with itself alone.
    if (ids.empty()) ids = {quest.id};
    bool isLast = std::ranges::find(ids, TerminalPramsManager::LastPlayedQuestId) != ids.end();
    // The new mark takes precedence, so its state must be settled by now.
    bool isShown = isLast && !mark(enStatus::enNew).isActive();
    mPrevSp->gameObject().isActive(isShown);
    if (!isShown) return;
    AtlasManager::SetBanner(mPrevSp, QUEST_BOARD_PREV_ICON_NAME);
    mPrevSp->gameObject().localPosition(position);
    mPrevSp->makePixelPerfect();
}
}
