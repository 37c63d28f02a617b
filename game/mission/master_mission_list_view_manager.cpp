#include "game/mission/master_mission_list_view_manager.h"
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
#include "game/net/network_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/gift_detail.h"
#include "game/ui/parts/item_icon.h"
#include "game/userdata/event_reward_save_data.h"

namespace game {
FIELDS(MasterMissionListViewObject, baseSprite, itemIcon, miniIcon, missionCondLb, missionProgressLb, resTimeLb,
       closedMessageLabel, expBar, newIcon, receiveIcon, rewardAchiveInfo, completedImg, timeOverInfo, lockImgInfo)
FIELDS(MasterMissionListViewManager, filterBtnTxt)
CALLABLE(MasterMissionListViewManager, OnClickFilterList, OnClickListView)

using Status = MissionInfoMaker::ProgStatus;

// ---- the order: rewards that wait come first
bool MasterMissionListViewItem::SetSortValue(ListViewSort& sort) {
    isTermination = isTerminationSpace = false;
    if (!isListedBy(sort)) return false;
    int64_t priority = mission().priority;
    sortValue2 = -MissionId();
    if (tab == Tab::EXTRA) {
        sortValue0 = progStatus == Status::CLEAR      ? 3
                     : progStatus == Status::PROGRESS ? 2
                     : progStatus == Status::ACHIVE   ? 1
                                                      : 0;
        sortValue1 = progStatus == Status::PROGRESS || isLocked() ? priority : -priority;
        return true;
    }
    sortValue0 = progStatus == Status::CLEAR ? 2 : progStatus == Status::PROGRESS || isLocked() ? 1 : 0;
    sortValue1 = priority;
    if (sort.Kind() == ListViewSort::SortKind::CREATE) {
        sortValue1 = mission().startedAt;
        sortValue2 = -priority;
    }
    return true;
}

// ---- a row's cell
void MasterMissionListViewObject::wake() {
    baseAtlas = baseSprite->atlas();
    baseSpriteName = baseSprite->spriteName();
    ListViewObject::wake();
}
Ref<GiftEntity> MasterMissionListViewObject::shownGift() const {
    auto gifts = row() ? row()->GiftEntityList() : List<Ref<GiftEntity>>();
    if (!gifts || gifts.isEmpty()) return nullptr;
    auto step = size_t(world().clock.realTime / ALPHA_ANIMATION_INTERVAL); // all rows change together
    return gifts[step % gifts.size()];
}
void MasterMissionListViewObject::showReward() {
    shownGift_ = shownGift();
    if (shownGift_)
        itemIcon->SetGift(Gift::Type(shownGift_->type), shownGift_->objectId,
                          shownGift_->num > 1 ? shownGift_->num : -1);
    else if (auto set = row()->rewardSet())
        itemIcon->SetItemImage(ImageItem::Id(set->iconId));
    else
        itemIcon->Clear();
}
void MasterMissionListViewObject::show() {
    if (!row()) return;
    auto& item = *row();
    auto status = item.CurrentStatus();
    AtlasManager::SetMissionBoardSprite(baseSprite, baseAtlas, baseSpriteName, item.mission().bannerGroup);
    WrapControlText::textAdjust(missionCondLb, item.CondMsg(), missionCondLb->fontSize());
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
    lockImgInfo->isActive(item.isLocked());
    closedMessageLabel->text(item.ClosedMessage());
    showTime();
}
void MasterMissionListViewObject::showTime() {
    using Tab = MasterMissionListViewItem::Tab;
    shownTime = serverTime();
    auto& item = *row();
    auto& mission = item.mission();
    auto status = item.CurrentStatus();
    bool isCleared = status == Status::CLEAR;
    auto end = item.tab == Tab::LIMITED ? mission.closedAt : mission.endedAt;
    bool isRunning = shownTime >= mission.startedAt && shownTime < end;
    bool isLasting = item.tab == Tab::DAILY || item.tab == Tab::EXTRA;
    timeOverInfo->isActive(!isLasting && !isRunning && !isCleared && status != Status::ACHIVE);
    bool isShown = status != Status::ACHIVE && (isLasting || isRunning || isCleared);
    resTimeLb->gameObject().isActive(isShown);
    if (!isShown) return;
    auto time = item.tab == Tab::DAILY ? LocalizationManager::GetRestTime(NetworkManager::getNextDayTime(0))
                : item.tab == Tab::EXTRA
                    ? text("NO_TIME_INFO")
                    : LocalizationManager::GetRestTime(isCleared ? mission.closedAt : mission.endedAt);
    resTimeLb->text(text(isCleared ? "TIME_REST_ACHIVE" : "TIME_REST_QUEST") + " " + time);
}
void MasterMissionListViewObject::update() {
    ListViewObject::update();
    if (!row()) return;
    if (shownTime != serverTime()) showTime();
    if (row()->GiftEntityList() && row()->GiftEntityList().size() > 1 && shownGift() != shownGift_) showReward();
}
void MasterMissionListViewObject::slideIn(float delay) {
    constexpr float Distance = 1000;
    dispObject->localPosition({Distance, 0, 0});
    Motion::moveTo(*dispObject, {{"position", Vec3(0)},
                                 {"islocal", true},
                                 {"time", BASE_MOVE_TIME},
                                 {"delay", delay},
                                 {"easetype", "easeInOutQuad"}});
}

// ---- the list
int32_t& MasterMissionListViewManager::keptFilter() const {
    using Kept = EventRewardSaveData;
    return listType == Tab::DAILY    ? Kept::DailyFilterId
           : listType == Tab::WEEKLY ? Kept::WeeklyFilterId
           : listType == Tab::EXTRA  ? Kept::ExtraMissionFilterId
                                     : Kept::LimitedMissionFilterId;
}
void MasterMissionListViewManager::CreateList(const std::vector<Ref<EventMissionEntity>>& missions, Tab tab) {
    ListViewManager::CreateList(int32_t(missions.size()));
    listType = tab;
    for (auto& mission : missions)
        itemList.add(make<MasterMissionListViewItem>(int32_t(itemList.size()), mission, tab));
    setList();
}
void MasterMissionListViewManager::setList() {
    using Filter = ListViewSort::FilterKind;
    using Kind = ListViewSort::SortKind;
    auto status = FilterStatus(std::clamp(keptFilter(), 0, int32_t(FilterStatus::SUM) - 1));
    constexpr const char* Words[] = {"btn_txt_all", "btn_txt_receipt", "btn_txt_progress", "btn_txt_completed"};
    filterBtnTxt->spriteName(Words[size_t(status)]);
    filterBtnTxt->makePixelPerfect();
    bool isAll = status == FilterStatus::INIT;
    sort->SetFilter(Filter::MISSION_CLEAR, status != FilterStatus::ACHIVE);
    sort->SetFilter(Filter::MISSION_PROGRESS, isAll || status == FilterStatus::PROGRESS);
    sort->SetFilter(Filter::MISSION_COMPLETE, isAll || status == FilterStatus::ACHIVE);
    for (auto other : {Filter::MISSION_NOSTART, Filter::MISSION_END}) sort->SetFilter(other, isAll);
    sort->SetKind(status == FilterStatus::CLEAR ? Kind::CREATE : Kind::ID);
    emptyMessageLabel->text(text(isAll ? "MST_MISSION_EMPTY_TXT" : "MISSION_EMPTY_TXT"));
    SortItem();
}
void MasterMissionListViewManager::OnClickFilterList() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    keptFilter() = (keptFilter() + 1) % int32_t(FilterStatus::SUM);
    EventRewardSaveData::SaveAllMissionData();
    setList();
}
void MasterMissionListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    static_cast<MasterMissionListViewObject&>(obj).show();
}
void MasterMissionListViewManager::slideIn(float delay) {
    constexpr float Between = 0.04f;
    for (auto cell : ObjectList()) {
        if (!ClippingItem(cell)) continue;
        static_cast<MasterMissionListViewObject*>(cell)->slideIn(delay);
        delay += Between;
    }
}
void MasterMissionListViewManager::RefrashListDisp() {
    for (auto& item : itemList) static_cast<MasterMissionListViewItem&>(*item).checkMissionCond();
    for (auto cell : ObjectList()) static_cast<MasterMissionListViewObject*>(cell)->show();
}
void MasterMissionListViewManager::markReceived(int32_t missionId) {
    for (auto& item : itemList) {
        auto& row = static_cast<MasterMissionListViewItem&>(*item);
        if (row.MissionId() == missionId) row.ModifyItem();
    }
    for (auto cell : ObjectList()) static_cast<MasterMissionListViewObject*>(cell)->show();
}

void MasterMissionListViewManager::OnClickListView(ListViewObject* cell) {
    auto item = cell ? cell->GetItem<MasterMissionListViewItem>() : nullptr;
    if (!item) return;
    if (item->CurrentStatus() == Status::CLEAR) {
        SoundManager::playSystemSe(SystemSeKind::DECIDE2);
        if (onReceive) onReceive(Ref<EventMissionEntity>(&item->mission()));
    } else if (!item->IsShowRewardInfo()) {
        SoundManager::playSystemSe(SystemSeKind::WARNING);
    } else {
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
        auto set = item->rewardSet();
        if (auto gift = static_cast<MasterMissionListViewObject*>(cell)->shownGift())
            openGiftDetail(*gift);
        else if (set)
            CommonUI::Instance()->OpenItemDetailDialog(set->name, set->detail,
                                                       [](bool) { CommonUI::Instance()->CloseItemDetailDialog(); });
    }
}

// ---- the next mission
void MasterMissionListViewManager::setNextMissionInfo(int32_t missionId, Callback end) {
    run(leadTo(missionId, std::move(end)), "lead");
}
Task MasterMissionListViewManager::leadTo(int32_t missionId, Callback end) {
    constexpr float openItemTime = 0.5f, endEffectTime = 1.5f;
    for (auto& item : itemList) {
        auto& row = static_cast<MasterMissionListViewItem&>(*item);
        if (row.MissionId() != missionId) continue;
        MoveTopItem(item->Index(), true);
        co_await seconds(openItemTime);
        bool isOpening = row.IsOpenMission();
        RefrashListDisp();
        if (isOpening && row.ViewObject())
            createObject(Resources::object("Effect/MissionOpened"), &row.ViewObject()->gameObject());
        co_await seconds(endEffectTime);
        break;
    }
    if (end) end();
}
}
