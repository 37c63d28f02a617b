// Chapters, events, folders and banners on the hub's boards, and the finger that pushes the banners aside.
#include "engine/scene/tween.h"
#include "engine/view/grid.h"
#include "engine/view/scroll_view.h"
#include "game/assets/atlas_manager.h"
#include "game/common/format_text.h"
#include "game/common/signed_in.h"
#include "game/common/ui/notice_number_component.h"
#include "game/common/ui/scroll_arrow_component.h"
#include "game/common/ui/touch.h"
#include "game/header/event_info_counters.h"
#include "game/hub/quest_board_list_view_item_draw.h"
#include "game/hub/quest_board_list_view_manager.h"
#include "game/hub/terminal_banner_component.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_add.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/system/banner.h"
#include "game/masterdata/tables/system/banner_add.h"
#include "game/quest/quest_tree.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/web_view_manager.h"
#include "game/userdata/user_quest.h"
#include <algorithm>

namespace game {
using Flag = WarEntity::Flag;
using Type = QuestBoardListViewItemDraw::enQBoardL1Type;
using Status = QuestBoardListViewItemDraw::enStatus;
static QuestTree& tree() { return QuestTree::Instance(); }

// Facts about one row, gathered once by areaOf so that picture, marks and badge are decided from
// the same answers. With no war id on the board, the war stays empty and the flags false.
struct QuestBoardListViewItemDraw::Area {
    Ref<AreaBoardInfo> board;
    Ref<WarEntity> war; // nothing for banners and the chapter that is still to come
    // isClosed is read from the war's node in the quest tree, so it stays false for a war without
    // a node; isInTree tells that case apart from a war that is open.
    bool isInTree = false, isClosed = false, isInterlude = false;
    bool isPurchased = false; // a war of the shop
    bool isEventActive = false;
    // Without a war this answers false, so callers needn't test for one first.
    bool hasFlag(Flag flag) const { return war && war->HasFlag(flag); }
    bool isClear(std::initializer_list<Status> statuses) const { return isOneOf(board->status, statuses); }
};

// A war of the shop counts as bought as soon as one of its quests has a user record with
// PURCHASED_RARE_PRI. A war without quests gives false, since any_of finds nothing in an empty
// list.
static bool isPurchasedWar(const WarEntity& war) {
    if (!war.IsShop()) return false;
    return std::ranges::any_of(tree().GetQuestInfoByWarId(war.id), [](auto& quest) {
        auto played = table<UserQuestMaster>().getEntityFromId(userId(), quest->GetQuestID());
        return played && played->HasStatus(UserQuestEntity::StatusFlag::PURCHASED_RARE_PRI);
    });
}
static bool HasNewQuestInWar(int32_t warId) {
    return std::ranges::any_of(tree().GetQuestInfoByWarId(warId), [](auto& quest) { return quest->IsNew(); });
}
// Builds the sprite name from the first id that applies: an overwrite, then the notice banner,
// then the event's own banner. With bannerId 9400, noticeBannerId 9401 and no overwrite, an
// inactive event's name ends in 9401 and an active one's in 9400.
static std::string GetEventAddBannerSpriteName(const EventEntity& event, bool isActiveEventWar) {
    using Change = EventAddEntity::OverwriteType;
    // Overwrites are looked up by kind, so one entered for the running event doesn't change the
    // picture of its notice.
    auto kind = isActiveEventWar ? Change::BANNER : Change::NOTICE_BANNER;
    auto changed = table<EventAddMaster>().getOverwriteEventAddEntity(event.id, int32_t(kind));
    bool hasNotice = !isActiveEventWar && event.noticeBannerId > 0; // else the card keeps its picture until it goes
    auto id = changed ? changed->overwriteId : hasNotice ? event.noticeBannerId : event.bannerId;
    return QuestBoardListViewItemDraw::EVENT_WAR_SPNAME_PREFIX + std::to_string(id);
}

QuestBoardListViewItemDraw::Area QuestBoardListViewItemDraw::areaOf(Item& item) const {
    Area area;
    area.board = item.quest_info->AreaBoardInfo();
    auto warId = area.board->warId;
    if (warId <= 0) return area;
    area.war = table<WarMaster>().getEntityFromId(warId);
    if (auto node = tree().mfGetWarInfoByWarID(warId)) {
        area.isInTree = true;
        area.isClosed = node->IsClosedWar();
    }
    area.isInterlude = area.war && area.war->IsMainInterlude();
    area.isPurchased = area.war && isPurchasedWar(*area.war);
    // An event war of the interlude also has to be bought before it counts as active; for other
    // event wars the tree's answer is enough.
    area.isEventActive =
        area.board->eventEnt && tree().IsActiveEventWar(warId) && (!area.isInterlude || area.isPurchased);
    return area;
}
// Switches off what a quest row shows, for a row that draws an area instead. It has to run before
// drawPicture, which turns mTitleObj on again when a picture is missing.
void QuestBoardListViewItemDraw::hideQuestParts() {
    for (auto object : {&mLabelObj, &mTitleObj, &mRewardObj, &mPhaseObj, &mChallengeObj}) (*object)->isActive(false);
    mOptionObj->isActive(true);
    mOptionInfoLb->gameObject().isActive(false);
    placeInfo(Pivot::Center, -40); // below the name on the picture
    // The parent is switched off, not just the label, so what else hangs beneath it disappears
    // too.
    mOptionRestrinctionLb->gameObject().parent()->isActive(false);
    mCostObj->gameObject().isActive(false);
}
// The status marks are switched on here but not off, so one that is already on stays on. The Next
// mark is written both ways from isNext.
void QuestBoardListViewItemDraw::drawAreaMarks(const Area& area) {
    auto status = area.board->status;
    bool isQuietEvent = area.board->eventEnt && !area.isEventActive;
    // An event that isn't running gets no New mark from its status; its other statuses are still
    // shown.
    if (status != Status::enNone && !(status == Status::enNew && isQuietEvent)) mark(status).isActive(true);
    bool isFolder = area.board->questBoardType != Type::enCapter;
    // For a bought war outside the chapters the quests themselves are searched, so New can appear
    // even when the board's status doesn't say so.
    if (isFolder && area.isPurchased && HasNewQuestInWar(area.board->warId)) mark(Status::enNew).isActive(true);
    SetNewIcon(NEW_POS_AREA, NEW_W_AREA, NEW_H_AREA);
    if (area.isInterlude && area.isClosed) mark(Status::enClear).isActive(true);

    bool isLeft = area.hasFlag(Flag::IS_WAR_ICON_LEFT);
    auto clear = CLEAR_POS_AREA;
    // The place is mirrored about zero: an x of 200 becomes -200 when the war's icon is on the
    // left.
    if (isLeft) clear.x = -clear.x;
    mark(Status::enClear).localPosition(clear);

    auto& next = mNextSp->gameObject();
    next.isActive(area.board->isNext);
    auto x = isLeft ? NEXT_POS_X_AREA_L : NEXT_POS_X_AREA_R;
    next.localPosition({x, next.localPosition().y, 0});
    // The tween keeps an x of its own at both ends. Left unchanged, it would carry the mark back
    // to the old side while it plays.
    if (auto tween = next.get<PositionTween>()) tween->from.x = tween->to.x = x;
}
// The number component is made on first use and kept. If making it fails the pointer stays empty,
// no number is set, and the next call tries again.
void QuestBoardListViewItemDraw::SetBadge(int32_t number) {
    mNoticeNumberRoot->isActive(true);
    if (!mNoticeNumber) {
        if (auto made = createObject(&noticeNumberPrefab.seed(*this), mNoticeNumberRoot))
            mNoticeNumber = made->get<NoticeNumberComponent>();
    }
    if (mNoticeNumber) mNoticeNumber->SetNumber(number);
}

// One whose picture isn't there has a plain plate that tells its name.
void QuestBoardListViewItemDraw::drawPicture(const Area& area, const std::string& picture, bool isGrey) {
    if (!AtlasManager::SetBanner(mcBaseP, picture)) {
        // The plate's sprite name is looked up in the sprite's atlas, so the atlas has to be set
        // along with it.
        mcBaseP->atlas(mTerminalAtlas);
        mcBaseP->spriteName(msQBoardL3Names[size_t(QuestEntity::enType::FRIENDSHIP)]);
        mTitleObj->isActive(true);
        mTitleLevelRoot->isActive(false);
        mTitleShortcutLb->gameObject().isActive(false);
        mTitleNameLb->text(area.war ? area.war->GetPrioredName() : "");
        EventInfoCondenseLabel::condense(*mTitleNameLb, TITLE_LABEL_BASE_WIDTH);
    }
    // Comes after both ways of choosing the sprite, because the size is taken from the one now
    // set.
    mcBaseP->makePixelPerfect();
    mcBaseP->colour(isGrey ? Colour(0.5f, 0.5f, 0.5f, 1) : Colour(1));
    mTitleNameLb->colour(mcBaseP->colour());
}

// The picture is redrawn just for enVorsaGate and enStory. For other types the quest parts and the
// picture are left as they were, while marks, badge and texts are still brought up to date.
void QuestBoardListViewItemDraw::SetItemOfFolder(Item& item) {
    auto area = areaOf(item);
    auto& board = *area.board;
    if (board.questBoardType == Type::enVorsaGate || board.questBoardType == Type::enStory) {
        hideQuestParts();
        bool isGrey = area.isClosed;
        // A closed war is grey in any case. Without an active event, a cleared interlude war with
        // the scenario or event flag is greyed too. MainInterludeWarId is tested when that first
        // condition fails, and there enComplete counts as well as enClear.
        if (area.isInterlude && !area.isEventActive &&
            (area.hasFlag(Flag::MAIN_SCENARIO) || area.hasFlag(Flag::IS_EVENT)))
            isGrey = isGrey || area.isClear({Status::enClear});
        else if (!area.isEventActive && board.warId == BalanceConfig::MainInterludeWarId)
            isGrey = isGrey || area.isClear({Status::enClear, Status::enComplete});
        // Remains the choice when the war has no node in the tree or no entity.
        std::string picture = QBOARD_CAP_CLOSED;
        if (area.isInTree && area.war) {
            auto id = area.war->GetPrioredBannerId();
            // The scenario flag is tested before the event, so a war with both takes the
            // scenario's picture. A greyed event is passed on as active, which gives it the banner
            // and not the notice picture.
            if (area.war->HasFlag(Flag::MAIN_SCENARIO))
                picture = formatText(msQBoardL1Names[1], id);
            else if (board.eventEnt)
                picture = GetEventAddBannerSpriteName(*board.eventEnt, area.isEventActive || isGrey);
            else
                picture = formatText(msQBoardL1Names[2], id);
        }
        drawPicture(area, picture, isGrey);
    }
    mRarePrismSp->gameObject().isActive(area.isPurchased && !(area.isInterlude && area.isClosed));

    if (area.hasFlag(Flag::MAIN_SCENARIO) || area.hasFlag(Flag::IS_EVENT)) {
        drawAreaMarks(area);
    } else {
        // Wars with neither flag have New and Clear written both on and off here. Clear is
        // reserved for MainInterludeWarId.
        mark(Status::enNew).isActive(board.status == Status::enNew);
        SetNewIcon(NEW_POS_AREA, NEW_W_AREA, NEW_H_AREA);
        mark(Status::enClear)
            .isActive(board.warId == BalanceConfig::MainInterludeWarId &&
                      area.isClear({Status::enClear, Status::enComplete}));
        auto clear = CLEAR_POS_AREA;
        if (area.hasFlag(Flag::IS_WAR_ICON_LEFT)) clear.x = -clear.x;
        mark(Status::enClear).localPosition(clear);
    }
    // An event that is neither active nor bought passes 0: with 5 quests on its board the badge
    // still gets 0.
    SetBadge(board.eventEnt && !area.isEventActive && !area.isPurchased ? 0 : board.questCount);
    CreateInfoTextList(item, this->board() ? this->board()->ListCreatedTime() : serverTime());
    if (area.isInterlude) ResetInfoTextList();
    showText();
}

// Draws one of three things: a set of banners, an event chapter or another war. Picture and badge
// are skipped for banners, while marks and texts are shared by all three.
void QuestBoardListViewItemDraw::SetItemOfArea(Item& item) {
    auto area = areaOf(item);
    auto& board = *area.board;
    hideQuestParts();
    bool isBanner = board.questBoardType == Type::enBanner;
    mcBaseP->gameObject().isActive(!isBanner);
    bool isEventChapter = board.eventEnt && board.questBoardType == Type::enCapter;
    // This reaches into drawAreaMarks as well: a row of another type that carries an event then
    // counts as quiet and gets no New mark from its status.
    if (!isEventChapter) area.isEventActive = false;
    if (isBanner) {
        SetupBanner(item);
    } else {
        bool isGrey = area.isClosed;
        std::string picture = QBOARD_CAP_CLOSED;
        if (isEventChapter) {
            if (!area.isEventActive && area.isInterlude) isGrey = isGrey || area.isClear({Status::enClear});
            picture = GetEventAddBannerSpriteName(*board.eventEnt, isGrey || area.isEventActive);
        } else if (area.war) {
            // The names begin with the type of value 1, hence the minus one: a type of value 2
            // takes entry 1.
            picture = formatText(msQBoardL1Names[size_t(board.questBoardType) - 1], area.war->GetPrioredBannerId());
            drawBlackMark(item, *area.war);
        }
        drawPicture(area, picture, isGrey);
        SetBadge(isEventChapter && !area.isEventActive ? 0 : board.questCount);
    }
    drawAreaMarks(area);
    CreateInfoTextList(item, this->board() ? this->board()->ListCreatedTime() : serverTime());
    mRarePrismSp->gameObject().isActive(area.isPurchased && !(area.isInterlude && area.isClosed));
    if (area.isInterlude) ResetInfoTextList();
    showText();
}
// The effect is made once and then kept; later draws just switch the space around it on or off. If
// making it fails, the next draw tries again.
void QuestBoardListViewItemDraw::drawBlackMark(Item& item, const WarEntity& war) {
    bool hasMark = war.IsBlackMarkWithClear() && item.blackMarkPrefab && CondType::IsQuestClear(war.lastQuestId);
    blackMarkSpace->isActive(hasMark);
    if (!hasMark || blackMarkEffect) return;
    blackMarkEffect = createObject(item.blackMarkPrefab, blackMarkSpace);
    if (blackMarkEffect) blackMarkEffect->localPosition({});
}

// ---- banners
bool QuestBoardListViewItemDraw::IsBanners(const Item& item) const {
    auto board = item.quest_info ? item.quest_info->AreaBoardInfo() : nullptr;
    return board && board->questBoardType == Type::enBanner && mBannerCount > 1;
}
void QuestBoardListViewItemDraw::SetupBanner(Item& item) {
    constexpr auto EventBanner = int32_t(BannerAddEntity::DispType::EVENT_BANNER);
    auto& board = *item.quest_info->AreaBoardInfo();
    auto& banners = board.bannerEntList;
    mBannerRoot->isActive(true);
    // The smaller number wins: 7 banner rows and 5 components show 5 banners. A missing list
    // counts as 0.
    mBannerCount = int32_t(std::min(banners ? banners.size() : 0, mTerminalBanners.size()));
    for (int32_t i = 0; i < int32_t(mTerminalBanners.size()); ++i) {
        auto& banner = mTerminalBanners[size_t(i)];
        banner.gameObject().isActive(i < mBannerCount);
        if (i >= mBannerCount) continue;
        auto& row = *banners[size_t(i)];
        // The table answers -1 when there is no overwrite, and the row's own id is used.
        auto changed = table<BannerAddMaster>().getOverwriteBannerId(row.bannerId, EventBanner);
        banner.Setup(i, changed == -1 ? row.bannerId : changed, mBannerCount);
        banner.StartLoadAndDisp();
    }
    ResetBannerAutoMoveTime();
    board.bannerFocusIndex = 0;
    // Makes MoveBanner treat its first free frame as the end of a hold, so the waiting time starts
    // there.
    mIsEnableBannerAutoMoveOld = false;
    bool areMany = mBannerCount > 1;
    mBannerArrowObj->isActive(areMany);
    mBannerPointGrid->gameObject().isActive(areMany);
    if (areMany) SetDispBannerArrows(false, true);
    for (int32_t i = 0; i < int32_t(mBannerPointSps.size()); ++i)
        mBannerPointSps[size_t(i)].gameObject().isActive(i < mBannerCount);
    // Runs after the points are switched on and off, so that the grid lays out the current set.
    mBannerPointGrid->reposition();
    UpdateDispBannerPoint(0);
}
void QuestBoardListViewItemDraw::SetDispBannerArrows(bool isDisp, bool isForce) {
    for (size_t i = 0; i < mBannerArrows.size(); ++i) mBannerArrows[i].SetDisp(isDisp, isForce);
}
void QuestBoardListViewItemDraw::ResetBannerAutoMoveTime() {
    mBannerAutoMoveTimeOld = world().clock.realTime;
    mBannerAutoMoveTimeInterval = TerminalBannerComponent::BANNER_AUTO_MOVE_TIME_START;
}
void QuestBoardListViewItemDraw::UpdateDispBannerPoint(int32_t index) {
    for (int32_t i = 0; i < int32_t(mBannerPointSps.size()); ++i)
        mBannerPointSps[size_t(i)].spriteName(i == index ? BANNER_POINT_SPNAME_ON : BANNER_POINT_SPNAME_OFF);
}
void QuestBoardListViewItemDraw::LateUpdateItem(Item* item, DispMode dispMode, Manager*) {
    if (item && dispMode != DispMode::INVISIBLE && item->quest_info) MoveBanner(*item);
}
// Lets the banners push on by themselves and follows the one in focus. If the start wait were 5
// seconds and the interval 3, banners released at 100 would be pushed at about 105 and then 108.
void QuestBoardListViewItemDraw::MoveBanner(Item& item) {
    if (!IsBanners(item)) return;
    auto ui = CommonUI::Instance();
    bool isHeld = mIsPressed || WebViewManager::IsBusy() ||
                  (ui && (ui->IsActive_UserPresentBoxWindow() || ui->IsActive_MasterMission()));
    auto now = world().clock.realTime;
    // Restarting on the first free frame keeps time spent under a finger or behind a window from
    // counting. It has to precede isDue, or a long hold would end in an immediate push.
    if (!isHeld && !mIsEnableBannerAutoMoveOld) ResetBannerAutoMoveTime();
    bool isDue = !isHeld && now - mBannerAutoMoveTimeOld >= mBannerAutoMoveTimeInterval;
    mIsEnableBannerAutoMoveOld = !isHeld;
    if (isDue) {
        mBannerAutoMoveTimeOld = now;
        mBannerAutoMoveTimeInterval = TerminalBannerComponent::BANNER_AUTO_MOVE_TIME_INTERVAL;
    }
    auto& focus = item.quest_info->AreaBoardInfo()->bannerFocusIndex;
    auto before = focus;
    for (int32_t i = 0; i < mBannerCount; ++i) {
        auto& banner = mTerminalBanners[size_t(i)];
        if (isDue) banner.StartAutoMoveL();
        // Called while held too; a hold just stops the automatic push above.
        banner.Move(*this);
        if (banner.IsFocus()) focus = banner.Idx();
    }
    if (focus != before) UpdateDispBannerPoint(focus);
}

// ---- the finger
void QuestBoardListViewItemDraw::OnPressItem(Item* item, DispMode dispMode, Manager* manager) {
    if (!item || dispMode == DispMode::INVISIBLE || !item->quest_info) return;
    // Set before the test for springing back, so even a press that can't begin a drag holds up the
    // automatic push.
    mIsPressed = true;
    auto view = manager ? manager->GetScrollView() : nullptr;
    if (view && view->panel()) { // beyond its ends the list springs back first
        auto bounds = view->bounds();
        // Leaving here keeps mIsPressedForDragX unset, and without it OnDragStartItem and
        // UpdateTouch do nothing.
        if (std::abs(view->panel()->constrainOffset(Vec2(bounds.min), Vec2(bounds.max)).y) > 1) return;
    }
    // All three begin at the same point, so the first difference isn't measured from an earlier
    // touch.
    mPressPos = mTouchPosNow = mTouchPosOld = CTouch::getScreenPosition(CTouch::GetTouchPos());
    mIsPressedForDragX = true;
    if (!IsBanners(*item)) return;
    for (int32_t i = 0; i < mBannerCount; ++i) mTerminalBanners[size_t(i)].OnPress();
    SetDispBannerArrows(true, false);
}
void QuestBoardListViewItemDraw::OnDragStartItem(Item* item, DispMode, Manager* manager) {
    if (!item || !item->quest_info || !mIsPressedForDragX || !IsBanners(*item)) return;
    auto way = glm::abs(mPressPos - CTouch::getScreenPosition(CTouch::GetTouchPos()));
    // Pressed at (300, 200) and now at (280, 210), the finger went 20 across and 10 along, so the
    // banners take the drag. Equal ways leave it to the list.
    mIsEnableDragX = way.x > way.y;
    // The list is held still while the banners are dragged; OnPullItem enables it again.
    if (manager && manager->GetScrollView()) manager->GetScrollView()->isEnabled(!mIsEnableDragX);
    SetDispBannerArrows(mIsEnableDragX, false);
}
void QuestBoardListViewItemDraw::UpdateTouch() {
    if (!mIsPressedForDragX) return;
    // The previous position moves to Old as the new one arrives: from x 300 to 280 the difference
    // is -20, and the difference before it is kept in mTouchPosDifOld.
    mTouchPosOld = std::exchange(mTouchPosNow, CTouch::getScreenPosition());
    if (mIsEnableDragX) mTouchPosDifOld = std::exchange(mTouchPosDif, mTouchPosNow.x - mTouchPosOld.x);
}
void QuestBoardListViewItemDraw::OnPullItem(Item* item, DispMode dispMode, Manager* manager) {
    if (!item || dispMode == DispMode::INVISIBLE || !item->quest_info) return;
    if (IsBanners(*item)) {
        // The banners are told before the fields below are cleared, since they receive this row
        // and the last movement is still in it.
        for (int32_t i = 0; i < mBannerCount; ++i) mTerminalBanners[size_t(i)].OnPull(*this);
        ResetBannerAutoMoveTime();
        SetDispBannerArrows(false, false);
    }
    mIsPressed = mIsPressedForDragX = mIsEnableDragX = false;
    mTouchPosDif = mTouchPosDifOld = 0;
    // Stands outside the test for banners, so the list is enabled again whatever the row holds by
    // now.
    if (manager && manager->GetScrollView()) manager->GetScrollView()->isEnabled(true);
}
}
