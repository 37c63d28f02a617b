/*
 * Offers the supports for one quest as a list, and turns touches on tabs, buttons and rows into a
 * new arrangement of it or into one result for the screen. CreateList fills two lists: one with a
 * row for each player, whose class follows the tab, and one with a row for each player and class;
 * rows of lent servants stand in both. showClass picks the list that is shown, and SortItem must
 * follow to put it in order. prepare can show the tabs before there are rows, and DestroyList
 * stores the class and lets the offer go. The class and the last quest are static, so they outlast
 * a manager.
 */
#include "game/friends/follower_select_item_list_view_manager.h"
#include "engine/device/preferences.h"
#include "engine/scene/resources.h"
#include "engine/view/sprite.h"
#include "game/battle/battle_data.h"
#include "game/battle/data/battle_setup_info.h"
#include "game/cards/servant_bonus_filter_select_menu.h"
#include "game/common/option_manager.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_filter.h"
#include "game/masterdata/tables/quest/npc_follower.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/quest/quest_restriction_info.h"
#include "game/masterdata/tables/servant/servant_class.h"
#include "game/net/requests/follower_list_request.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/list/class_button_control.h"
#include "game/ui/list/ui_touch_press.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/friends.h"

namespace game {
FIELDS(FollowerSelectItemListViewManager, classButtonControl, sortExplanationSprite, bonusFilterSprite,
       refreshButtonSprite, bonusFilterKindButton, bonusFilterKindLabel, refreshRemainLabel)
CALLABLE(FollowerSelectItemListViewManager, OnClickRefresh, OnClickSortKind, OnClickSortAscendingOrder,
         OnClickBonusFilterKind, OnClickClassCompatibility, OnClickListView)

using SortKind = ListViewSort::SortKind;
using Filter = ListViewSort::FilterKind;
using engine::Preferences;
// Decides which list a tab reads: a mixed tab the one with a row for each class, another tab the
// one with a single row for each player.
static bool isMixed(int32_t tab) { return ClassButtonControlComponent::IsMixSupportGroupType(tab); }

// ---- the class that a quest opens with
int32_t FollowerSelectItemListViewManager::classFor(int32_t questId, int32_t questPhase) const {
    // The tab changes by itself only if the option is on and the quest or its phase differs from
    // the last one. Coming back to the same phase leaves the tab as the player set it.
    auto lastId = lastSelectedQuestId, lastPhase = lastSelectedQuestPhase;
    // Both are -1 until CreateList has run once, so the saved battle counts only before the first
    // list.
    if (lastId < 0 && lastPhase < 0) { // the game was closed in its battle
        lastId = BattleData::getSavedQuestId();
        lastPhase = BattleData::getSavedQuestPhase();
    }
    auto kept = followerClassId;
    if (!OptionManager::GetAdvantageClassAuto() || (questId == lastId && questPhase == lastPhase)) return kept;
    auto phase = table<QuestPhaseMaster>().getEntityFromId(questId, questPhase);
    if (!phase) return kept;
    auto good = phase->GetAdvantageClassId();
    // With -1 from the phase, the first entry of classIds decides alone: for 3 and 5 it is the row
    // of class 3 that names the tab. If that row isn't found, the kept tab stays.
    if (good == -1 && !phase->classIds.isEmpty()) {
        auto enemy = table<ServantClassMaster>().getEntityFromId(phase->classIds[0]);
        good = enemy ? enemy->autoSelSupportType : kept;
    }
    // Also catches a -1 that is left over when classIds is empty, so the cursor isn't sent to a
    // class that can't be chosen.
    return ServantClassEntity::IsValidClassOnSellectSupport(good) ? good : kept;
}
// The offer made here holds just the quest and the event setup, and CreateList replaces it. The
// last quest isn't noted here, so that both calls of classFor compare with the same earlier quest.
void FollowerSelectItemListViewManager::prepare(const BattleSetupInfo& setup) {
    // Read from the preferences only while the shared value is still negative. It must come before
    // classFor, which falls back on it.
    if (followerClassId < 0) followerClassId = int32_t(Preferences::plain().getInt(CLASS_ID_SAVE_KEY));
    sort = ListViewSort::kept(SORT_SAVE_KEY, SortKind::LOGIN_ACCESS, false);
    offer = make<FollowerOffer>();
    offer->questId = setup.TargetQuestId();
    offer->questPhase = setup.questPhase;
    offer->setupInfo = setup.eventUpValSetupInfo;
    followerClassId = classFor(offer->questId, offer->questPhase);
    // Needed before showTabs, which shows or hides the filter button by isBonusFilterEnable.
    SetBonusFilterFlag();
    showTabs();
    SetSortButtonImage();
}
void FollowerSelectItemListViewManager::showTabs() {
    // While this is set, OnChangeClass returns at once. A call that init or setCursor sets off
    // then plays no sound and sorts nothing, at a time when there may be no rows.
    isSettingTab = true;
    classButtonControl->init([this](int32_t classPos) { OnChangeClass(classPos); }, offer->questId, offer->questPhase);
    classButtonControl->setCursor(followerClassId);
    isSettingTab = false;
    showBonusFilter();
}
void FollowerSelectItemListViewManager::DestroyList() {
    ListViewManager::DestroyList();
    // Leaves the lists absent, not just empty, which is what makes showClass stop early.
    mixItemList = originalItemList = {};
    if (!offer) return; // it never was prepared, or was left before
    offer = nullptr;
    // Nothing is written if the stored class is already the one shown. A class that classFor chose
    // is stored just like one that was tapped.
    if (Preferences::plain().getInt(CLASS_ID_SAVE_KEY) == followerClassId) return;
    Preferences::plain().setInt(CLASS_ID_SAVE_KEY, followerClassId);
    Preferences::plain().save();
}
// Removes the stored value only. followerClassId stays in memory, and a later DestroyList can
// store it again.
void FollowerSelectItemListViewManager::DeleteContinueData() { Preferences::plain().remove(CLASS_ID_SAVE_KEY); }

// ---- rows
void FollowerSelectItemListViewManager::addPlayer(const Ref<FollowerInfo>& player, bool isPickedUp) {
    // The rows made below share this one FollowerInfo, so a single call before they are made
    // serves them together.
    player->ChangeLimitCountBySpoilerProtection();
    auto add = [&](List<Ref<ListViewItem>>& list, Item::Place place) {
        // The index is the row's place in the list that it joins, so each list counts for itself.
        list.add(make<Item>(int32_t(list.size()), offer, player, place));
    };
    add(originalItemList, {.classId = 0, .isPickedUp = isPickedUp});
    // mixedOrder falls from SupportDeckMemberMax to 1 and so never meets the 0 of the other tabs.
    // Were the maximum 9, place 0 would get 9 and place 8 would get 1.
    for (int32_t i = 0; i < BalanceConfig::SupportDeckMemberMax; ++i)
        add(mixItemList, {i, BalanceConfig::SupportDeckMemberMax - i, isPickedUp, false});
}
void FollowerSelectItemListViewManager::CreateList(Ref<FollowerOffer> newOffer) {
    offer = std::move(newOffer);
    // Must stand before the next two lines. Once they have noted this quest as the last one,
    // classFor would take it for a return and give back the kept tab.
    followerClassId = classFor(offer->questId, offer->questPhase);
    lastSelectedQuestId = offer->questId;
    lastSelectedQuestPhase = offer->questPhase;
    // Comes before showTabs, so that the filter button is drawn from the filters as they are after
    // the reset.
    resetBonusFilters();
    SetBonusFilterFlag();
    showTabs();
    ListViewManager::CreateList(0);
    // An empty list differs from an absent one: showClass works only with a list that exists, even
    // if no row gets into it.
    mixItemList = List<Ref<ListViewItem>>::empty();
    originalItemList = List<Ref<ListViewItem>>::empty();

    // If there is no phase, neither lent servants nor players are added, and the list stays empty.
    auto phase = table<QuestPhaseMaster>().getEntityFromId(offer->questId, offer->questPhase);
    auto quest = table<QuestMaster>().getEntityFromId(offer->questId);
    if (phase) {
        auto& lent = table<NpcFollowerMaster>();
        for (auto& npc : lent.GetQuestFollowerList(offer->questId, offer->questPhase)) {
            auto row = lent.getEntityFromId(npc->userId, offer->questId, offer->questPhase);
            Item::Place place{.classId = followerClassId, .isRecommended = row && row->IsRecommendedFollower()};
            // One row object goes into both lists under one index. That index fits both, because
            // this loop runs first and the lists grow in step.
            auto item = make<Item>(int32_t(originalItemList.size()), offer, npc, place);
            originalItemList.add(item);
            mixItemList.add(item);
        }
    }
    // A phase with isNpcOnly offers just the lent servants from above.
    if (phase && !phase->isNpcOnly) {
        // These players come before the others and don't count towards SupportListMax.
        if (auto picked = table<PickupUserFollowerMaster>().getEntityFromId(userId())) {
            for (auto& player : orEmpty(picked->followerInfo)) addPlayer(player, true);
        }
        bool isForFollowed = quest && quest->HasFlag(QuestEntity::Flag::ENABLE_FOLLOW_QUEST, offer->questPhase);
        auto offered = table<UserFollowerMaster>().getEntityFromId(userId());
        int32_t count = 0;
        for (auto& player : orEmpty(offered ? offered->followerInfo : List<Ref<FollowerInfo>>())) {
            bool isFollowed = Follower::Type(player->type) == Follower::Type::FOLLOW;
            // A followed player needs both the quest's flag for this phase and an entry in
            // UserFollowMaster. He is passed over before the count, so he takes up no place.
            if (isFollowed && !(isForFollowed && table<UserFollowMaster>().IsFollowUser(player->userId))) continue;
            // Counts players, not rows. With a limit of 30 the 31st ends the loop, while the mixed
            // list gets SupportDeckMemberMax rows for each who came in.
            if (++count > BalanceConfig::SupportListMax) break;
            addPlayer(player, false);
        }
    }
    emptyMessageLabel->text(text("SERVANT_SORT_FILTER_RESULT_EMPTY"));
    showClass(followerClassId);
    SortItem();
}
void FollowerSelectItemListViewManager::ModifyList(int32_t friendPointUpVal, int32_t friendPointUpMaxVal) {
    if (!offer) return;
    // The rows hold this same offer, so they see the new points without being made anew. The order
    // isn't touched; refresh only draws the cells again.
    offer->friendPointUpVal = friendPointUpVal;
    offer->friendPointUpMaxVal = friendPointUpMaxVal;
    for (auto& item : orEmpty(itemList)) static_cast<Item&>(*item).ModifyUniqueSvtRestriction();
    refresh();
}
Ref<FollowerSelectItemListViewItem> FollowerSelectItemListViewManager::GetItem(int32_t index) const {
    return ListViewManager::GetItem(index).as<Item>();
}
void FollowerSelectItemListViewManager::refresh() {
    for (auto cell : ObjectList()) static_cast<FollowerSelectItemListViewObject*>(cell)->show();
}
void FollowerSelectItemListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    // The base call goes first, since show() asks the cell for its row and draws nothing if there
    // is none.
    ListViewManager::SetObjectItem(obj, item);
    obj.SetInput(true);
    static_cast<FollowerSelectItemListViewObject&>(obj).show();
}
// The callback is taken by value, so it lives in the coroutine's frame until the wait is over.
static Task after(float time, std::function<void()> then) {
    co_await seconds(time);
    then();
}
void FollowerSelectItemListViewManager::slideIn(std::function<void()> end) {
    for (auto cell : ObjectList()) static_cast<FollowerSelectItemListViewObject*>(cell)->slideIn();
    // The 0.1 is the Delay in the cell's own slideIn, so the two must change together. end is
    // called once for the whole list, even if it has no cells.
    constexpr float Whole = 0.1f + ListViewObject::BASE_MOVE_TIME;
    run(after(Whole, std::move(end)));
}

// ---- what the player does
void FollowerSelectItemListViewManager::tell(ResultKind kind, int32_t index) {
    if (!IsInput() || !onResult) return;
    // Closed before the call, so a second touch meanwhile is dropped, and so that the screen can
    // open input again from within onResult without this undoing it.
    IsInput(false);
    onResult(kind, index);
}
void FollowerSelectItemListViewManager::OnClickListView(ListViewObject* cell) {
    auto press = cell->get<UITouchPress>();
    // A long press has already told its own result through the cell, so the click that ends it
    // must not choose the row as well.
    if (!press || !press->wasLongPress()) static_cast<FollowerSelectItemListViewObject*>(cell)->OnClickSelect();
}
void FollowerSelectItemListViewManager::OnClickRefresh() { tell(ResultKind::REFRESH, -1); }

// ---- class tabs
void FollowerSelectItemListViewManager::showClass(int32_t classPos) {
    followerClassId = classPos;
    if (!originalItemList) return;
    itemList = isMixed(classPos) ? mixItemList : originalItemList;
    for (auto& item : itemList) {
        auto& row = static_cast<Item&>(*item);
        // Rows of the mixed list keep the class they were made for. Lent rows stand in both lists,
        // so on a mixed tab they stay with the class they were given last.
        if (!isMixed(classPos)) row.showClass(classPos);
    }
}
void FollowerSelectItemListViewManager::OnChangeClass(int32_t classPos) {
    if (isSettingTab) return;
    if (!IsInput()) { // the cursor goes back to what is shown
        isSettingTab = true;
        classButtonControl->setCursor(followerClassId);
        isSettingTab = false;
        return;
    }
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    SortClass(classPos);
}
void FollowerSelectItemListViewManager::SortClass(int32_t classPos) {
    // The scroll position is worth keeping only if the new tab has the same rows in the same
    // order. Level, HP and ATK differ from class to class, and so can the outcome of a restriction
    // or a bonus filter. This must be worked out before showClass overwrites followerClassId.
    bool isSameOrder = isMixed(classPos) == isMixed(followerClassId) && sort->Kind() == SortKind::LOGIN_ACCESS &&
                       !offer->hasRestriction() && (!offer->isBonusFilterEnable || sort->CheckFilterDefaultAll());
    Vec3 place{};
    Vec2 offset{};
    bool isKept = isSameOrder && GetScrollView(place, offset);
    showClass(classPos);
    SortItem();
    if (isKept) SetScrollView(place, offset);
}
// For a change that doesn't come from a tap: it plays no sound and doesn't ask IsInput. The flag
// keeps the cursor from sorting, so SortClass runs once, from here.
bool FollowerSelectItemListViewManager::ChangeClass(int32_t classPos) {
    isSettingTab = true;
    classButtonControl->setCursor(classPos);
    isSettingTab = false;
    SortClass(classPos);
    return sort->Kind() != SortKind::LOGIN_ACCESS;
}
void FollowerSelectItemListViewManager::OnClickClassCompatibility() {
    if (!IsInput()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    CommonUI::Instance()->OpenClassCompatibilityMenu(offer->questId, offer->questPhase,
                                                     [] { CommonUI::Instance()->CloseClassCompatibilityMenu(); });
}

// ---- order and filters
void FollowerSelectItemListViewManager::OnClickSortKind() {
    if (!IsInput()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto kind = sort->Kind();
    // Goes round from level to HP, ATK, login and back to level. Any other kind also leads to
    // level.
    sort->SetKind(kind == SortKind::LEVEL ? SortKind::HP
                  : kind == SortKind::HP  ? SortKind::ATK
                  : kind == SortKind::ATK ? SortKind::LOGIN_ACCESS
                                          : SortKind::LEVEL);
    SortItem();
}
void FollowerSelectItemListViewManager::OnClickSortAscendingOrder() {
    if (!IsInput()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    sort->SetAscendingOrder(!sort->IsAscendingOrder());
    SortItem();
}
void FollowerSelectItemListViewManager::SetSortButtonImage() {
    sortKindLabel->text(sort->GetSortKindButtonText());
    sort->showOrder(sortExplanationSprite, sortOrderSprite);
}
void FollowerSelectItemListViewManager::resetBonusFilters() { // in an event that they weren't chosen for
    auto eventId = offer->setupInfo ? offer->setupInfo->EventId() : 0;
    // Commas around both the saved ids and the wanted one let only whole ids match: in ",12,345,"
    // the search finds ",12," but not ",34,".
    auto chosenFor =
        "," + Preferences::plain().getText(ServantBonusFilterSelectMenu::SAVE_KEY_BONUS_FILTER_EVENT_ID) + ",";
    if (eventId <= 0 || chosenFor.find("," + std::to_string(eventId) + ",") != std::string::npos) return;
    // Only the filters change here, not the saved ids. Until the event is among those, each new
    // list for it starts from these settings.
    sort->SetFilters({Filter::BONUS_SERVANT, Filter::BONUS_EQUIP, Filter::BONUS_NONE}, false);
    sort->SetFilters({Filter::BONUS_EQUIP_ALL, Filter::BONUS_INDIVIDUAL}, true);
}
void FollowerSelectItemListViewManager::SetBonusFilterFlag() {
    auto eventId = offer->setupInfo ? offer->setupInfo->EventId() : 0;
    auto row = eventId > 0 ? table<EventFilterMaster>().getEntityFromId(eventId) : nullptr;
    // No row for the event means that nothing is hidden. Without an event this flag is false,
    // while the two below stay true.
    offer->isBonusFilterEnable = eventId > 0 && !(row && row->IsSupportFilterNoDisp());
    offer->isServantBonusFilterEnable = !row || !row->IsSupportServantFilterNoDisp();
    offer->isServantEquipBonusFilterEnable = !row || !row->IsSupportServantEquipFilterNoDisp();
}
void FollowerSelectItemListViewManager::showBonusFilter() {
    bonusFilterKindButton->gameObject().isActive(offer->isBonusFilterEnable);
    bonusFilterKindLabel->text(text("SERVANT_SORT_BONUS_FILTER_BUTTON_TITLE"));
    bonusFilterSprite->spriteName(sort->CheckFilterDefaultAll() ? "btn_sefilter" : "btn_sefilter_on");
}
void FollowerSelectItemListViewManager::OnClickBonusFilterKind() {
    if (!IsInput()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    CommonUI::Instance()->OpenServantBonusFilterSelectMenu(
        ServantBonusFilterSelectMenu::Kind::SUPPORT, offer->isServantBonusFilterEnable,
        offer->isServantEquipBonusFilterEnable, sort, whileAlive([this](bool isDecide) {
            // Only a decision sorts the rows and redraws the button; the menu is closed either
            // way.
            if (isDecide) {
                SortItem();
                showBonusFilter();
            }
            CommonUI::Instance()->CloseServantBonusFilterSelectMenu();
        }));
}

// ---- the button for a new list rests for a while
void FollowerSelectItemListViewManager::lateUpdate() {
    ListViewManager::lateUpdate();
    auto remain = FollowerListRequest::getRefreshRemain();
    constexpr float Dark = 77 / 255.0f;
    // Stands before the early return, so it runs on each frame of the wait and not just when the
    // number changes.
    if (remain) tintTo(refreshButtonSprite->gameObject(), {Dark, Dark, Dark, 1}, 0); // a tap would light it up
    // refreshRemain starts at -1, so the first frame gets past this even with nothing left to wait
    // for, and empties the label.
    if (remain == refreshRemain) return;
    refreshRemain = remain;
    if (!remain) refreshButtonSprite->colour(Colour(1));
    refreshRemainLabel->text(remain ? std::to_string(remain) : "");
}
}
