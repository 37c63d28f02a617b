/*
 * Puts support decks on pages and keeps them up to date. CreateList makes an item for each deck
 * and watches the friend point campaigns; SetObjectItem fills a page when the list assigns it an
 * item, and Redisp fills all of them again after a change. The indicator knows which page is in
 * the middle, and the deck's name and the drop targets follow from that. Campaigns and the drag
 * flag are kept in the manager, so pages can be redrawn from them whenever needed.
 */
#include "game/friends/support_select_list_view_manager.h"
#include "game/friends/friend_point_campaigns.h"
#include "game/friends/support_servant_data.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_quest.h"
#include "game/masterdata/tables/quest/quest_restriction_info.h"

namespace game {
FIELDS(SupportSelectListViewObject, supportSelectObject, classIconSpriteList, explanationLb)
FIELDS(SupportSelectListViewManager)
FIELDS(SupportSelectListViewIndicator, selectNameLabel, turnObject)

// ---- a page
static EventCampaignMaster::Rows campaignsOf(const SupportServantData& deck, const EventCampaignMaster::Rows& running) {
    if (!deck.IsFriendInfo()) return running;
    auto& quest = deck.QuestRestriction(); // another player's servants bring points only in quests
    // Without a quest the question is asked for id 0 and phase 0.
    auto events = table<EventQuestMaster>().GetEnabledEventCampaignForQuest(quest ? quest->questId : 0,
                                                                            quest ? quest->questPhase : 0, 0);
    auto there = table<EventCampaignMaster>().getData(int32_t(CombineAdjustTarget::TYPE::QUEST_FP), events);
    // The quest's campaigns only decide whether points are shown at all; the rows handed on are
    // the running ones, not those found here.
    return there.isEmpty() ? EventCampaignMaster::Rows() : running;
}
void SupportSelectListViewObject::show(const EventCampaignMaster::Rows& campaigns) {
    auto item = GetItem<SupportSelectListViewItem>();
    // A page that has no item at the moment keeps what it shows.
    if (!item) return;
    auto& deck = item->supportServantData;
    auto here = campaignsOf(*deck, campaigns);
    // The index is also the class position in the deck, so both wired lists must be in the order
    // of the classes.
    for (size_t place = 0; place < supportSelectObject.size(); ++place) {
        supportSelectObject[place].SetItem(deck, Index(), int32_t(place), here);
        auto& shown = deck->getUserServantLeaderEntity(int32_t(place));
        auto kind = shown && shown->userSvtId != 0 ? "icon_class_on" : "icon_class_off";
        classIconSpriteList[place].spriteName(SupportServantData::GetClassIconSpriteName(kind, int32_t(place)));
    }
    UpdateExplanationLabel();
}
void SupportSelectListViewObject::UpdateExplanationLabel() {
    auto item = GetItem<SupportSelectListViewItem>();
    if (!item) return;
    auto& deck = *item->supportServantData;
    // The flag matters only for own decks; for a lent one the text depends on whether a servant
    // can be chosen from it.
    bool canDrag = static_cast<SupportSelectListViewManager&>(*manager).GetAbleToSwapDrag();
    explanationLb->text(text(deck.IsFriendInfo()
                                 ? (deck.IsSelectServant() ? "SUPPORT_FOLLOWER_HELP" : "SUPPORT_INFO_HELP")
                                 : (canDrag ? "SUPPORT_SELECT_SWAP" : "SUPPORT_SELECT_HELP")));
}
void SupportSelectListViewObject::SetDragPrefab(GameObject* dragPrefab) {
    for (size_t place = 0; place < supportSelectObject.size(); ++place) {
        supportSelectObject[place].SetManager(manager);
        supportSelectObject[place].SetDragPrefab(dragPrefab);
    }
}

// ---- all pages
void SupportSelectListViewManager::CreateList(const Decks& decks, int32_t mainDeckIdx) {
    // Campaigns may arrive after the pages are filled, or change later. Each report replaces the
    // stored rows and redraws, so pages that were filled too early catch up.
    gameObject().ensure<FriendPointCampaigns>().watch([this](auto& running) {
        eventFriendPoints = running;
        Redisp();
    });
    ListViewManager::CreateList(int32_t(decks.size()));
    for (auto& deck : decks) {
        // The index is taken before the item is added, so pages are numbered without gaps: from
        // deck, empty, deck come pages 0 and 1.
        if (deck) itemList.add(make<SupportSelectListViewItem>(ItemSum(), deck));
    }
    // Goes round only with at least three pages and no empty entry. Three decks loop; three
    // entries with one empty give two pages and do not.
    IsLoop(ItemSum() > 2 && ItemSum() == int32_t(decks.size()));
    SortItem(mainDeckIdx);
}
void SupportSelectListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem&) {
    auto& page = static_cast<SupportSelectListViewObject&>(obj);
    page.SetDragPrefab(&dropDragPrefab.seed(*this));
    page.show(eventFriendPoints);
}
void SupportSelectListViewManager::Redisp() {
    eachPage([this](auto& page) { page.show(eventFriendPoints); });
    SetActiveDragSwapGuide(ableToSwapDragObj);
    // A rename doesn't turn the page, so the name around the pages has to be written here as well.
    if (auto item = GetOpenItem()) pages()->DrawPartyInfo(*item->supportServantData);
}
SupportSelectListViewIndicator* SupportSelectListViewManager::pages() const {
    return static_cast<SupportSelectListViewIndicator*>(indicator.get());
}
Ref<SupportSelectListViewItem> SupportSelectListViewManager::GetOpenItem() const {
    return GetItem(pages()->getPageIndex()).as<SupportSelectListViewItem>();
}

// ---- dragging
void SupportSelectListViewManager::SetAbleToSwapDrag(bool flag) {
    // Must be stored before the labels are updated, because each page reads it back through
    // GetAbleToSwapDrag().
    ableToSwapDragObj = flag;
    eachPage([](auto& page) { page.UpdateExplanationLabel(); });
    SetActiveDragSwapGuide(flag);
}
void SupportSelectListViewManager::SetActiveDragSwapGuide(bool flag) {
    eachPage([flag](auto& page) {
        for (size_t place = 0; place < page.supportSelectObject.size(); ++place)
            page.supportSelectObject[place].SetActiveDragSwapGuide(flag);
    });
}
void SupportSelectListViewManager::ItemDragStart() { // the targets lie over the deck in the middle
    ListViewManager::ItemDragStart();
    isDragging = true;
    // The targets are fixed in number while pages move, so every drag ties them anew to the places
    // of the middle page, target n to place n. There may not be more targets than places. If no
    // page is in view, they keep their old ties.
    auto center = GetOpenItem();
    auto page = center ? static_cast<SupportSelectListViewObject*>(center->ViewObject()) : nullptr;
    for (size_t place = 0; page && place < dropList.size(); ++place)
        static_cast<SupportSelectUIDragDropListViewSurface&>(dropList[place]).dropObject =
            &page->supportSelectObject[place];
}

void SupportSelectListViewManager::ItemDragEnd() {
    ListViewManager::ItemDragEnd();
    isDragging = false;
}

// ---- around them
void SupportSelectListViewIndicator::DrawPartyInfo(const SupportServantData& deck) {
    selectNameLabel->text(LocalizationManager::Format("SUPPORT_SELECT_NAME", deck.deckName()));
}
void SupportSelectListViewIndicator::OnModifyCenterItem(ListViewManager& manager, ListViewItem* item, bool isTop,
                                                        bool isBottom, bool isLeft, bool isRight) {
    PageIndicator::OnModifyCenterItem(manager, item, isTop, isBottom, isLeft, isRight);
    auto deck = dynamic_cast<SupportSelectListViewItem*>(item);
    // Without a deck in the middle the old name stays and onTurn is not told.
    if (!deck) return;
    DrawPartyInfo(*deck->supportServantData);
    if (onTurn) onTurn();
}
}
