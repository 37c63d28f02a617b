/*
 * Draws a scrolling list of missions and answers its taps. Binding a row to a cell calls show();
 * after that the cell's update() renews the time and the gift in turn when they change. The filter
 * button turns a stored value into sort flags and sorts anew. Once a reward is taken,
 * showReceived() updates that row, setNextMissionInfo() scrolls to a mission and rechecks its
 * lock, and endLeading() has to close the sequence, since it refreshes the other rows and restores
 * the filter.
 */
#include "game/mission/mission_list_view_manager.h"
#include "engine/core/answer.h"
#include "engine/scene/motion.h"
#include "engine/scene/resources.h"
#include "engine/view/bars.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/signed_in.h"
#include "game/common/wrap_control_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/masterdata/tables/event/event_reward.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/sound/sound_manager.h"
#include "game/stage/effects/loaded_entry.h"
#include "game/status/flavor_text_list.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/gift_detail.h"
#include "game/ui/parts/item_icon.h"
#include "game/ui/parts/item_num_disp_control.h"
#include "game/userdata/event_reward_save_data.h"

namespace game {
FIELDS(MissionListViewObject, baseSprite, itemIcon, miniIcon, missionCondLb, missionProgressLb, resTimeLb,
       closedMessageLabel, timeOverLb, iconLabel, rewardBackSprite, expBar, newIcon, receiveIcon, rewardAchiveInfo,
       completedImg, timeOverInfo, lockImgInfo)
FIELDS(MissionListViewManager, filterBtnTxt)
CALLABLE(MissionListViewManager, OnClickFilterList, OnClickListView)

using Status = MissionInfoMaker::ProgStatus;

// ---- a mission's cell
void MissionListViewObject::wake() {
    // show() and showLock() overwrite this look as the cell passes from row to row, so the initial
    // values are kept here to start from.
    baseAtlas = baseSprite->atlas();
    baseSpriteName = baseSprite->spriteName();
    condColour = missionCondLb->colour();
    condFontSize = missionCondLb->fontSize();
    condDepth = missionCondLb->depth();
    miniIcon->SetDepth(5); // on the corner of the other
    ListViewObject::wake();
}
Ref<GiftEntity> MissionListViewObject::shownGift() const {
    return row() ? giftShownNow(row()->GiftEntityList()) : nullptr;
}
void MissionListViewObject::showReward() {
    // Remembered so that update() notices when another gift's turn comes. A hidden reward goes
    // before a gift, and a gift before a reward set.
    shownGift_ = shownGift();
    if (row()->IsHideReward())
        itemIcon->SetItemImage(ImageItem::Id::QUESTION_MARK);
    else if (shownGift_)
        ItemNumDispControl::showGift(*itemIcon, *shownGift_);
    else if (auto set = row()->rewardSet())
        itemIcon->SetItemImage(ImageItem::Id(set->iconId));
    else
        itemIcon->Clear();
}
void MissionListViewObject::show() {
    if (!row()) return;
    auto& item = *row();
    // Must come before the status is read: it may recheck a mission that has just ended and so
    // change it.
    showTime();
    auto status = item.CurrentStatus();
    AtlasManager::SetMissionBoardSprite(baseSprite, baseAtlas, baseSpriteName, item.boardGroup());
    WrapControlText::textAdjust(missionCondLb, item.CondMsg(), condFontSize);
    if (iconLabel) iconLabel->text(std::to_string(item.mission().dispNo));
    missionProgressLb->text(item.progressText());
    expBar->value(item.progress());
    showReward();
    auto mini = item.MiniIconGiftEntity();
    miniIcon->gameObject().isActive(mini && !item.isLocked());
    if (mini) miniIcon->SetGift(Gift::Type(mini->type), mini->objectId, mini->num);

    newIcon->isActive(item.IsNew());
    receiveIcon->isActive(status == Status::CLEAR);
    completedImg->isActive(status == Status::CLEAR || status == Status::ACHIVE);
    rewardAchiveInfo->isActive(status == Status::ACHIVE);
    showLock();
}
void MissionListViewObject::showLock() { // some missions can be read through it
    constexpr int32_t AboveLock = 10;
    const Colour Shaded(112 / 255.f, 112 / 255.f, 112 / 255.f, 1);
    auto& item = *row();
    bool isShown = item.isLocked() && item.isRunning();
    lockImgInfo->isActive(isShown);
    closedMessageLabel->text(item.ClosedMessage());
    bool isReadable =
        isShown && item.missionConditionHasFlag(EventMissionConditionEntity::Flag::UNLOCK_COND_TEXT_COLOR_CHANGE);
    // Lifted 10 above the closed message, the text can be read over the lock. The other branch
    // matters too: it restores the values from wake() when a row without the flag follows.
    missionCondLb->depth(isReadable ? closedMessageLabel->depth() + AboveLock : condDepth);
    missionCondLb->colour(isReadable ? Shaded : condColour);
}
void MissionListViewObject::showTime() {
    shownTime = serverTime();
    auto& item = *row();
    if (!item.isRunning() && item.CurrentStatus() == Status::PROGRESS) item.checkMissionCond(); // it has just ended
    auto status = item.CurrentStatus();
    // A cleared mission stays open after its running time, as its reward still waits. After the
    // end PROGRESS thus shows the time-over notice, CLEAR the time left for the reward, and ACHIVE
    // neither.
    bool isOpen = item.isRunning() || status == Status::CLEAR;
    timeOverInfo->isActive(!isOpen && status != Status::ACHIVE);
    timeOverLb->text(text("MISSION_PERIOD_END"));
    bool isShown = isOpen && status != Status::ACHIVE;
    resTimeLb->gameObject().isActive(isShown);
    if (isShown)
        resTimeLb->text(text(status == Status::CLEAR ? "TIME_REST_ACHIVE" : "TIME_REST_QUEST") + " " + item.restTime());
}
void MissionListViewObject::update() {
    ListViewObject::update();
    if (!row()) return;
    if (shownTime != serverTime()) {
        bool wasOver = timeOverInfo->isActive();
        showTime();
        if (timeOverInfo->isActive() != wasOver) show(); // with its time go its locks and marks
    }
    // The icon is set again only when the turn passes to another gift. The question mark of a
    // hidden reward keeps an alpha of 1.
    if (row()->GiftEntityList() && row()->GiftEntityList().size() > 1 && shownGift() != shownGift_) showReward();
    itemIcon->SetAlpha(row()->IsHideReward() ? 1 : giftAlphaNow(row()->GiftEntityList()));
}
void MissionListViewObject::slideIn(float delay) {
    constexpr float Distance = 1000;
    dispObject->localPosition({Distance, 0, 0});
    Motion::moveTo(*dispObject, {{"position", Vec3(0)},
                                 {"islocal", true},
                                 {"time", BASE_MOVE_TIME},
                                 {"delay", delay},
                                 {"easetype", "easeInOutQuad"}});
}

// ---- the filter
int32_t& MissionListViewManager::keptFilter() const { return EventRewardSaveData::FilterId; }
MissionListViewManager::FilterStatus MissionListViewManager::filterStatus() const {
    for (auto& filter : filters()) {
        if (filter.kept == keptFilter()) return filter.status;
    }
    // A stored value that matches no filter counts as INIT, as does a list without filters, and
    // setList() then lets the five kinds through.
    return FilterStatus::INIT;
}
void MissionListViewManager::setList() {
    using Kind = ListViewSort::FilterKind;
    // Indexed by FilterStatus, so the order must follow the enum.
    constexpr const char* Words[] = {"btn_txt_all", "btn_txt_receipt", "btn_txt_progress", "btn_txt_notopen",
                                     "btn_txt_completed"};
    auto status = filterStatus();
    filterBtnTxt->spriteName(Words[size_t(status)]);
    filterBtnTxt->makePixelPerfect();
    bool isAll = status == FilterStatus::INIT;
    // PROGRESS lists cleared missions as well; MISSION_END passes under INIT only.
    sort->SetFilter(Kind::MISSION_CLEAR, isAll || status == FilterStatus::CLEAR || status == FilterStatus::PROGRESS);
    sort->SetFilter(Kind::MISSION_PROGRESS, isAll || status == FilterStatus::PROGRESS);
    sort->SetFilter(Kind::MISSION_NOSTART, isAll || status == FilterStatus::NOTOPEN);
    sort->SetFilter(Kind::MISSION_COMPLETE, isAll || status == FilterStatus::ACHIVE);
    sort->SetFilter(Kind::MISSION_END, isAll);
    SortItem();
}
void MissionListViewManager::OnClickFilterList() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto all = filters();
    auto now = std::ranges::find(all, filterStatus(), &Filter::status);
    // ++now runs only if the current filter was found, and leaves now on the following one. Of
    // three filters, the third leads back to the first.
    keptFilter() = now == all.end() || ++now == all.end() ? all.front().kept : now->kept;
    saveFilter();
    setList();
}

// ---- rows
void MissionListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    static_cast<MissionListViewObject&>(obj).show();
}
void MissionListViewManager::slideIn(float delay) {
    constexpr float Between = 0.04f;
    for (auto cell : ObjectList()) {
        // A skipped cell uses up no delay: from 0.2 the moving ones start at 0.2, 0.24, 0.28 and
        // so on.
        if (!ClippingItem(cell)) continue;
        static_cast<MissionListViewObject*>(cell)->slideIn(delay);
        delay += Between;
    }
}
void MissionListViewManager::RefrashListDisp() {
    for (auto& item : itemList) static_cast<MissionListViewItem&>(*item).checkMissionCond();
    for (auto cell : ObjectList()) static_cast<MissionListViewObject*>(cell)->show();
}
void MissionListViewManager::showReceived(int32_t missionId, bool isOver) {
    for (auto& item : itemList) {
        auto& row = static_cast<MissionListViewItem&>(*item);
        if (row.MissionId() == missionId) isOver ? row.ModifyItem() : row.checkMissionCond();
    }
    // The other rows are not rechecked yet; endLeading() does that. Once the mission's time is
    // over this refresh is left out, since it would recheck the received row as well.
    isBehind = !isOver;
    for (auto cell : ObjectList()) static_cast<MissionListViewObject*>(cell)->show();
}
void MissionListViewManager::OnClickListView(ListViewObject* cell) {
    auto item = cell ? cell->GetItem<MissionListViewItem>() : nullptr;
    if (!item) return;
    if (item->CurrentStatus() == Status::CLEAR) {
        SoundManager::playSystemSe(SystemSeKind::DECIDE2);
        takenDispNo = item->mission().dispNo;
        if (onReceive) onReceive(Ref<EventMissionEntity>(&item->mission()));
    } else if (!item->IsShowRewardInfo() || item->IsHideReward()) {
        SoundManager::playSystemSe(SystemSeKind::WARNING);
    } else {
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
        auto set = item->rewardSet();
        // Asked anew, not taken from the cell's stored gift, so the dialog fits the moment of the
        // tap.
        if (auto gift = static_cast<MissionListViewObject*>(cell)->shownGift())
            openGiftDetail(*gift, true);
        else if (set)
            CommonUI::Instance()->OpenItemDetailDialog(set->name, set->detail,
                                                       [](bool) { CommonUI::Instance()->CloseItemDetailDialog(); });
    }
}

// ---- the next mission
void MissionListViewManager::setNextMissionInfo(int32_t missionId, bool isOnWay, Callback end) {
    run(leadTo(missionId, isOnWay, std::move(end)), "lead");
}
// Glides to the row, waits, rechecks it, shows an effect if it opened and waits again. A mission
// that is not in the list skips this, but `end` still runs.
Task MissionListViewManager::leadTo(int32_t missionId, bool isOnWay, Callback end) {
    constexpr float openItemTime = 0.5f;
    const float endEffectTime = isOnWay ? 0.5f : 1.5f;
    LoadedEntry effects;
    effects.load("Effect/EventMission");
    for (auto& item : itemList) {
        auto& row = static_cast<MissionListViewItem&>(*item);
        if (row.MissionId() != missionId) continue;
        if (filterStatus() != FilterStatus::INIT) {
            // saveFilter() is not called, so the change is only lent. On a second lead the status
            // is already INIT and filterBefore keeps the player's own choice. setList() has to
            // come before Index() is read, because it sorts the rows anew.
            filterBefore = std::exchange(keptFilter(), filters().front().kept);
            setList();
        }
        co_await glideTo(item->Index());
        co_await seconds(openItemTime);
        // Read before the recheck, so the effect marks only a mission that opens at this moment.
        bool wasLocked = row.isLocked();
        row.checkMissionCond();
        if (auto cell = static_cast<MissionListViewObject*>(row.ViewObject())) {
            cell->show();
            auto own = effects.object("ef_mission_extric01");
            if (wasLocked && !row.isLocked())
                createObject(own ? own : Resources::object("Effect/MissionOpened"), &cell->gameObject());
        }
        co_await seconds(endEffectTime);
        break;
    }
    if (end) end();
}
Task MissionListViewManager::glideTo(int32_t index) {
    constexpr float Near = 2000; // units: what lies further away takes longer
    Vec3 from, to;
    Vec2 window, there;
    if (!GetScrollView(from, window)) co_return;
    // Finds the target position by jumping there, reading it and jumping back, with no frame in
    // between.
    SetTopItem(index);
    GetScrollView(to, there);
    SetScrollView(from, window);
    auto way = to.y - from.y;
    // A way of 5000 units takes 2.5 seconds, one of 500 is raised to 1, and one of 10000 is held
    // at 3.
    float duration = way == 0 ? 0 : std::clamp(way / Near, 1.0f, 3.0f);
    for (float time = 0; time < duration;) {
        co_await nextFrame();
        time = std::min(time + float(world().clock.delta), duration);
        Vec3 moved{0, ServantStatusFlavorTextListViewManager::DoMoveEaseInOut(time, duration, 0, way), 0};
        // The window shifts against the content by the same amount, so it stays in place while the
        // rows pass through it.
        SetScrollView(from + moved, window - Vec2(moved));
    }
    SetTopItem(index);
}
void MissionListViewManager::endLeading() { // back to about where he was
    if (std::exchange(isBehind, false)) RefrashListDisp();
    if (!filterBefore) return;
    keptFilter() = *std::exchange(filterBefore, {});
    setList();
    auto distance = [this](auto& item) {
        return std::abs(static_cast<MissionListViewItem&>(*item).mission().dispNo - takenDispNo);
    };
    auto rows = orEmpty(itemSortList);
    // If number 12 was taken and 3, 10 and 15 pass the filter, the distances are 9, 2 and 3, so
    // the list goes to 10. Without rows it does not scroll.
    auto nearest = std::ranges::min_element(rows, {}, distance);
    if (nearest != rows.end()) SetTopItem((*nearest)->Index());
}
}
