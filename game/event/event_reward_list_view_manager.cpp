/*
 * Fills the cells of a reward list and answers taps on them. Rows are plain data in
 * EventRewardListViewItem; SetObjectItem has a cell draw its row through show, and update then
 * redraws just the gift part when several gifts take turns. The race's parts are optional and hang
 * together: without a rankingLabel the whole of showTeam is skipped.
 */
#include "game/event/event_reward_list_view_manager.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/common/wrap_control_text.h"
#include "game/event/event_reward_root_component.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/gift_detail.h"
#include "game/ui/parts/item_icon.h"
#include "game/ui/parts/item_num_disp_control.h"

namespace game {
FIELDS(EventRewardListViewObject, baseSprite, itemIcon, nameTextLabel, numTextLabel, msgTextLabel, getRewardImgObj,
       maskSprite, getSprite, getWord, rankingLabel, teamNameLabel, supportInfoLabel, rankingSprite, teamSprite,
       goalSprite, goalWord, supportWord, teamNameSprite, supportTxtSprite, goalFlagSprite, higherRewardSprite)
FIELDS(EventRewardListViewManager)

using Row = EventRewardListViewItem;

// ---- a reward
bool Row::SetSortValue(ListViewSort&) {
    isTermination = isTerminationSpace = false;
    sortValue1 = Index();
    return true;
}
void Row::describe(List<Ref<GiftEntity>> some) {
    gifts = std::move(some);
    if (gifts && !gifts.isEmpty()) gifts[0]->GetInfo(name, count);
}
void Row::describe(std::string itsName, std::string itsDetail, int32_t icon) {
    name = std::move(itsName);
    detail = std::move(itsDetail);
    iconId = icon;
}

// ---- its cell
Ref<GiftEntity> EventRewardListViewObject::shownGift() const { return row() ? giftShownNow(row()->gifts) : nullptr; }
void EventRewardListViewObject::wake() {
    // The size from the layout is kept once and handed to textAdjust at each show, so that fitting
    // one long text isn't the starting point for the next row in the same cell.
    msgFontSize = msgTextLabel->fontSize();
    ListViewObject::wake();
}
void EventRewardListViewObject::showGift() {
    shownGift_ = shownGift();
    // An icon of the row's own wins over the gift's picture; with neither, the icon is cleared,
    // because a reused cell may still carry the last row's.
    if (row()->iconId > 0)
        itemIcon->SetItemImage(ImageItem::Id(row()->iconId));
    else if (shownGift_)
        ItemNumDispControl::showGift(*itemIcon, *shownGift_);
    else
        itemIcon->Clear();
    // A single gift was named by describe already; with several, the texts must follow the one now
    // shown.
    if (shownGift_ && row()->gifts.size() > 1) shownGift_->GetInfo(row()->name, row()->count);
    nameTextLabel->text(row()->name);
    numTextLabel->text(row()->count);
}
void EventRewardListViewObject::show() {
    if (!row()) return;
    auto& item = *row();
    // Without a board of the event's own, atlas and name are both set back, since a reused cell
    // may still hold another row's board.
    if (!AtlasManager::SetEventRewardSprite(baseSprite, item.boardImage)) {
        AtlasManager::SetCommon(baseSprite);
        baseSprite->spriteName("row");
    }
    showGift();
    WrapControlText::textAdjust(msgTextLabel, item.condition, msgFontSize);
    getRewardImgObj->isActive(item.isGetReward);
    EventRewardRootComponent::letter(*getSprite, item.stampImage, *getWord);
    maskSprite->isActive(!item.isOpen);
    showTeam();
}
void EventRewardListViewObject::showTeam() {
    constexpr float CaptionGap = 2;
    if (!rankingLabel) return;
    auto& item = *row();
    auto letter = EventRewardRootComponent::letter;
    letter(*rankingSprite, item.rankImage, rankingLabel->gameObject());
    rankingLabel->text(std::to_string(item.ranking));
    EventRewardRootComponent::setRewardInfoImg(teamSprite, item.teamImage);
    letter(*teamNameSprite, item.teamNameImage, teamNameLabel->gameObject());
    teamNameLabel->text(item.teamName);
    letter(*supportTxtSprite, "event_support_txt", *supportWord);
    auto& caption = supportWord->isActive() ? *supportWord->get<Widget>() : *supportTxtSprite;
    // The points begin 2 units after whichever caption is visible: one at x 10 that is 40 wide
    // puts them at 52. This has to follow letter, which decides whether word or picture shows.
    SetLocalPositionX(*supportInfoLabel, GetLocalPositionX(caption) + caption.size().x + CaptionGap);
    supportInfoLabel->text(LocalizationManager::GetNumberFormat(item.supportPoint));
    letter(*goalFlagSprite, "event_goal_flag", *goalWord);
    goalSprite->isActive(item.isGoal);
    EventRewardRootComponent::setRewardInfoImg(higherRewardSprite, "event_ranking_reward_txt");
}
void EventRewardListViewObject::update() {
    ListViewObject::update();
    if (!row()) return;
    // shownGift_ is what the cell last drew, so icon and texts are set anew when the turn passes
    // on, not in each frame.
    if (row()->gifts && row()->gifts.size() > 1 && shownGift() != shownGift_) showGift();
    itemIcon->SetAlpha(row()->iconId > 0 ? 1 : giftAlphaNow(row()->gifts));
}

// ---- the list
EventRewardListViewItem& EventRewardListViewManager::add() {
    auto row = make<Row>(ItemSum());
    itemList.add(row);
    return *row;
}
void EventRewardListViewManager::setNextRewardInfo() {
    // With rows 0 and 1 received and 2 not yet, 2 goes to the top; if all are received, the list
    // starts at 0.
    auto next = std::ranges::find_if(itemList, [](auto& item) { return !static_cast<Row&>(*item).isGetReward; });
    SetTopItem(next == itemList.end() ? 0 : (*next)->Index());
}
void EventRewardListViewManager::ShowDetail(int32_t index) {
    auto reward = dynamic_cast<Row*>(GetItem(index).get());
    if (!reward) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    if (!reward->detail.empty())
        return CommonUI::Instance()->OpenItemDetailDialog(reward->name, reward->detail,
                                                          [](bool) { CommonUI::Instance()->CloseItemDetailDialog(); });
    if (reward->iconId > 0 || !reward->gifts || reward->gifts.isEmpty()) return; // a picture for several things
    // A row may have no cell, and then its first gift is explained; otherwise it is the one in
    // sight, so the dialog matches the picture that was tapped.
    auto cell = dynamic_cast<EventRewardListViewObject*>(reward->ViewObject());
    openGiftDetail(cell ? *cell->shownGift() : *reward->gifts[0]);
}
void EventRewardListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    static_cast<EventRewardListViewObject&>(obj).show();
}
}
