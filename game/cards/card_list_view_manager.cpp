/*
 * Fills the cells of a card list from their rows and runs the buttons around them. A derived list
 * calls begin(), adds its rows and then calls finish(): begin() settles the sort, which the
 * filters, the event bonus and the button labels share, and finish() puts the rows in order for
 * the first time. The buttons change that sort and have the list sorted again. A cell reads its
 * row when show() runs, so a changed row needs show() or refresh() to be seen. Taps and long
 * presses leave through onTap and onHold.
 */
#include "game/cards/card_list_view_manager.h"
#include "engine/core/world.h"
#include "engine/scene/layout.h"
#include "engine/view/sprite.h"
#include "game/assets/summon_asset_manager.h"
#include "game/common/helpers/show_part.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_bonus_filter.h"
#include "game/masterdata/tables/quest/quest_restriction_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/list/drag_select_component.h"
#include "game/ui/list/flashing_icon.h"
#include "game/ui/list/ui_touch_press.h"
#include "game/ui/parts/own_look.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/ui/parts/ui_icon_label.h"

namespace game {
FIELDS(CardListViewObject, servantFaceIcon, lockSprite, choiceSprite, useSprite, friendShipSprite, chocolateSprite,
       selectObject, partyIcon, maskSprite, maskMessageLabel, maskFatigureMessageLabel, maskFatigureMessageLabelTime,
       warningBase, warningIcon, warningMessageLabel, info3IconLabel, dragSelect)
CALLABLE(CardListViewObject, OnLongPush)
FIELDS(CardListViewManager, infoDataLabel, bonusFilterKindLabel, sortExplanationSprite, bgTxtSprite, filterButton,
       bonusFilterKindButton, scaleChangeButton)
CALLABLE(CardListViewManager, OnClickListView)

// ---- a cell
void CardListViewObject::wake() {
    ListViewObject::wake();
    if (auto press = get<UITouchPress>()) press->onLongPress.add(this, "OnLongPush");
}
void CardListViewObject::OnLongPush() {
    if (row() && manager) static_cast<CardListViewManager&>(*manager).hold(*row());
}
void CardListViewObject::show() {
    auto card = row();
    if (!card) return;
    auto label = [](const IconLabelInfo& info) { return make<IconLabelInfo>(info); };
    auto first = label(card->IconInfo1()), second = label(card->IconInfo2());
    auto third = card->IconInfo3();
    // The second label is dropped if it is of the same kind as the third, which would say it
    // twice. This must come before the face is set. A cell with no place for the third keeps the
    // second.
    if (info3IconLabel && third.Kind() == second->Kind()) second = nullptr; // it has a place of its own
    if (card->IsCommandCode())
        servantFaceIcon->Set(card->UserCommandCode(), first, second);
    else
        servantFaceIcon->Set(card->UserServant(), card->GetEquipList(), card->QuestRestriction(), first, second);
    servantFaceIcon->takeTurns();
    if (info3IconLabel) {
        info3IconLabel->gameObject().isActive(!third.IsClear());
        info3IconLabel->Set(label(third));
    }
    game::show(selectObject, card->IsBase());
    game::show(lockSprite, card->IsDispLock());
    game::show(choiceSprite, card->IsDispChoice());
    if (useSprite) useSprite->spriteName(card->IsCommandCode() ? "icon_equip_cc" : "icon_equip");
    game::show(useSprite, card->IsMarkedAsUsed() && card->Notice().kind == CardNotice::Kind::NONE);
    auto kind = card->Servant();
    game::show(friendShipSprite, kind && kind->IsFriendShipSvtEquip());
    game::show(chocolateSprite, kind && kind->IsChocolateSvtEquip());
    bool isMarking = static_cast<CardListViewManager&>(*manager).isMarking;
    // While marking, notices about choosing are dropped, since a tap only locks or marks. A row
    // whose marks are fixed keeps its notice, for instance a warning, and gets a refusal if it has
    // none.
    auto notice = !isMarking || card->IsCanNotLock() ? card->Notice() : CardNotice();
    if (isMarking && card->IsCanNotLock() && notice.kind == CardNotice::Kind::NONE)
        notice = {CardNotice::Kind::REFUSED, text("LOCKMODE_SELECTED_SERVANT")}; // it is wanted elsewhere
    showNotice(notice);
    bool isFree = isOneOf(notice.kind, {CardNotice::Kind::NONE, CardNotice::Kind::WARNING}); // no words lie there
    // REFUSED, TOLD and RESTING write across the face, so the party icon gives way to them, and
    // also to a card that is in use.
    if (partyIcon) partyIcon->Set(card->IsParty() && !card->IsUse() && isFree);
    if (dragSelect) dragSelect->Set(card->SelectNum(), card->DragSelectNum());
}

// Each label gets its words or an empty text, so nothing stays of the notice drawn before.
// isResting is kept for UpdateDisp().
void CardListViewObject::showNotice(const CardNotice& notice) {
    using Kind = CardNotice::Kind;
    isResting = notice.kind == Kind::RESTING;
    if (maskSprite) {
        auto& list = static_cast<CardListViewManager&>(*manager);
        // A row that the list dims gets the dark mask even without a notice, but not while
        // marking, when it doesn't matter what can be chosen.
        maskSprite->gameObject().isActive(isResting || notice.kind == Kind::REFUSED ||
                                          (!list.isMarking && list.isDimmed(*row())));
        maskSprite->colour(isResting ? Colour(0.04f, 0.25f, 0.55f, 1) : Colour(0, 0, 0, 0.623f));
    }
    bool isPlain = notice.kind == Kind::REFUSED || notice.kind == Kind::TOLD;
    if (maskMessageLabel) maskMessageLabel->text(isPlain ? notice.text : "");
    if (warningBase) warningBase->isActive(notice.kind == Kind::WARNING);
    if (warningIcon) warningIcon->SetFast(notice.kind == Kind::WARNING);
    if (warningMessageLabel) warningMessageLabel->text(notice.kind == Kind::WARNING ? notice.text : "");
    if (maskFatigureMessageLabel) maskFatigureMessageLabel->text(isResting ? notice.text : "");
    // The suffix picks the text for a recovering card: the default key becomes
    // "SELECT_NO_SORTIE_FATIGURE_RECOVER". If no rest time comes back, the text is filled with an
    // empty one.
    if (maskFatigureMessageLabelTime)
        maskFatigureMessageLabelTime->text(
            isResting
                ? LocalizationManager::Format(std::string(notice.timeKey) + (notice.isRecovering ? "_RECOVER" : ""),
                                              LocalizationManager::GetRestTime4(notice.until).value_or(""))
                : "");
}
// Asks both how the cell is drawn and what the row says now. Without the first, a card whose rest
// has just ended would keep its blue mask; without the second, one that starts to rest wouldn't
// get it.
void CardListViewObject::UpdateDisp() {
    auto card = row();
    if (card && (isResting || card->Notice().kind == CardNotice::Kind::RESTING)) show();
}

// ---- the list's parts
GameObject& CardListViewManager::build() {
    auto& o = ListViewManager::build();
    if (cell.source.empty()) cell.source = "Cards/Cell";
    if (!o.child("tools")) {
        auto& tools = o.addChild("tools");
        tools.isPlaced = true;
        // Half the list's size each way: a list of 980 by 400 puts the tools at 490, 200.
        tools.localPosition({o.size.x / 2, o.size.y / 2, 0});
        addParts(tools, "Cards/Tools");
    }
    return o;
}
void CardListViewManager::wake() {
    ListViewManager::wake();
    // A button that the layout leaves out is passed over. IsInput() is asked at the tap, not here,
    // because input is turned on and off while the list stands.
    auto onTap = [this](const Ptr<UICommonButton>& button, void (CardListViewManager::*act)()) {
        if (!button) return;
        button->onClick.set(whileAlive([this, act] {
            if (!IsInput()) return;
            SoundManager::playSystemSe(SystemSeKind::DECIDE);
            (this->*act)();
        }));
    };
    onTap(filterButton, &CardListViewManager::openFilters);
    onTap(sortKindButton, &CardListViewManager::openSorts);
    onTap(sortOrderButton, &CardListViewManager::turnOrder);
    onTap(bonusFilterKindButton, &CardListViewManager::nextBonus);
    onTap(scaleChangeButton, &CardListViewManager::changeScale);
}
void CardListViewManager::openFilters() {
    // The menu works on the list's own sort. It is closed in either case, but the rows are sorted
    // again only after a change.
    CommonUI::Instance()->OpenServantFilterSelectMenu(setup.filterMenu, sort, this, whileAlive([this](bool isChanged) {
                                                          if (isChanged) sortAgain();
                                                          CommonUI::Instance()->CloseServantFilterSelectMenu();
                                                      }));
}
void CardListViewManager::openSorts() {
    CommonUI::Instance()->OpenServantSortSelectMenu(setup.sortMenu, sort, setup.isChoiceReverse,
                                                    whileAlive([this](bool isChanged) {
                                                        if (isChanged) sortAgain();
                                                        CommonUI::Instance()->CloseServantSortSelectMenu();
                                                    }));
}
void CardListViewManager::turnOrder() {
    sort->SetAscendingOrder(!sort->IsAscendingOrder());
    sortAgain();
}

// ---- rows
void CardListViewManager::begin(Setup how) {
    setup = std::move(how);
    bool isPlayers = !setup.saveKey.empty();
    // With a save key the player's kept sort is used, and setup.sort counts only where none is
    // kept yet. Without a key the sort is new each time and the tools are hidden, so build() must
    // have added them before.
    sort = isPlayers ? ListViewSort::kept(setup.saveKey, setup.sort, false) : make<ListViewSort>(setup.sort, false);
    if (!isPlayers) gameObject().child("tools")->isActive(false);
    sort->ListViewKind(setup.kind);
    // Both are worked out on demand, from the rows and from setup.events, and would be stale for a
    // new list.
    copies.clear();
    ofOtherEvents.reset();
    // Needs the sort and its list kind, so it comes after both.
    alignBonus();
    BgTxtManager::show(bgTxtSprite);
    ListViewManager::CreateList(0);
}
void CardListViewManager::addRow(const std::function<Ref<Row>()>& makeRow) {
    try {
        // The row is added only once it is made, so a failed one leaves no gap: if the third of
        // four cards throws, the fourth gets index 2.
        itemList.add(makeRow());
    } catch (...) { // the master data doesn't know this card: the others are listed
        world().report(this, "a card's row", std::current_exception());
    }
}
void CardListViewManager::finish(int32_t room) {
    if (infoDataLabel) infoDataLabel->text(room < 0 ? "" : LocalizationManager::Format("SUM_INFO", ItemSum(), room));
    // With rows in the list, only the filters can leave it looking empty, so the text then speaks
    // of them.
    if (emptyMessageLabel)
        emptyMessageLabel->text(text(ItemSum() == 0 ? setup.emptyText : "SERVANT_SORT_FILTER_RESULT_EMPTY"));
    // The cells are about to be drawn for this second, so lateUpdate() can wait for the next.
    updateTime = serverTime();
    applyScale();
    sortAgain();
}
void CardListViewManager::standInMiddle() {
    auto at = gameObject().localPosition();
    // Moves right by half the width of the missing columns: with 7 columns, 3 cards and a pitch of
    // 100, x becomes 200. A full row gives 0. x is set, not added to, so a second call doesn't
    // shift it further.
    gameObject().localPosition({float(std::max(columns - ItemSum(), 0)) * pitch.x / 2, at.y, at.z});
}
void CardListViewManager::DestroyList() {
    ListViewManager::DestroyList();
    copies.clear();
}
// Updates rows and cells but doesn't sort, so cards stay where the player sees them.
void CardListViewManager::ModifyList() {
    eachRow([](Row& row) { row.Modify(); });
    refresh();
}
void CardListViewManager::refresh() {
    for (auto cell : ObjectList()) static_cast<CardListViewObject*>(cell)->show();
}
void CardListViewManager::JumpItemUserId(int64_t userSvtId) {
    eachRow([=, this](Row& row) {
        if (userSvtId > 0 && row.UserServant() && row.UserServant()->id == userSvtId) JumpItem(row.Index());
    });
}
// Counts the rows at the first question, filtered out or not, and keeps the result until begin()
// or DestroyList(). Ask only when all rows are added, or later ones are missed. Kinds 5, 5 and 8
// give 2 for 5, and 0 for 9.
int32_t CardListViewManager::GetAmountSortValue(int32_t kindId) const {
    if (copies.empty()) eachRow([this](Row& row) { ++copies[row.KindId()]; });
    auto found = copies.find(kindId);
    return found == copies.end() ? 0 : found->second;
}
void CardListViewManager::lateUpdate() {
    ListViewManager::lateUpdate();
    // Runs each frame, but goes on to the cells only when the server time has changed.
    if (ItemSum() == 0 || updateTime == serverTime()) return;
    updateTime = serverTime();
    for (auto cell : ObjectList()) static_cast<CardListViewObject*>(cell)->UpdateDisp();
}

// ---- taps
void CardListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    obj.SetInput(true); // whether a tap counts is asked when it comes: rows may be made before they may be touched
    static_cast<CardListViewObject&>(obj).show();
}
void CardListViewManager::OnClickListView(ListViewObject* cell) {
    auto press = cell->get<UITouchPress>();
    // The release after a long press may arrive as a click too; without this check one press would
    // both hold and tap.
    if (!IsInput() || (press && press->wasLongPress())) return;
    // The Ref keeps the row alive while the handler runs, even if that empties the list.
    if (Ref<Row> row = cell->GetItem<Row>(); row && onTap) onTap(*row);
}
void CardListViewManager::hold(Row& row) {
    if (Ref<Row> kept = &row; IsInput() && onHold) onHold(*kept);
}

// ---- event bonuses
void CardListViewManager::alignBonus() {
    offer = {};
    auto& events = setup.events;
    bool isEquip = setup.kind == ListViewSort::ListKind::SERVANT_EQUIP;
    // Command codes get no event bonuses, equipment gets its events only, and servants get their
    // events and the servant filters.
    if (events && setup.kind != ListViewSort::ListKind::COMMAND_CODE) {
        offer.events = isEquip ? events->ServantEquipFilterEventIdList() : events->ServantFilterEventIdList();
        if (!isEquip) offer.servantFilters = events->ServantFilterIdList();
    }
    if (isEquip && setup.finishedEvents) offer.finishedEvents = setup.finishedEvents->ServantEquipFilterEventIdList();
    // Comes before the test below, so that what a derived list adds can bring up the button by
    // itself.
    offerBonuses(offer);
    sort->SetIsBonusKind(!offer.events.isEmpty() || !offer.servantFilters.isEmpty() || !offer.campaigns.isEmpty() ||
                         !offer.finishedEvents.isEmpty() || (events && sort->IsWareHouseEquipList()));
    if (sort->IsBonusKind()) {
        // Lists for a quest's start use one set of bonus calls, others the set ending in 2.
        // nextBonus(), Bonus() and SetSortButtonImage() split the same way and must stay in step.
        if (isQuestStart())
            sort->AlignBonusKind(offer.events, offer.servantFilters, 0, {});
        else
            sort->AlignBonusKind2(offer.events, offer.servantFilters, offer.campaigns, offer.campaignServants,
                                  offer.finishedEvents);
    }
    if (bonusFilterKindButton) bonusFilterKindButton->gameObject().isActive(sort->IsBonusKind());
}
bool CardListViewManager::IsOfOtherEvents(int32_t svtId) const {
    // The optional tells "not asked yet" from "asked, and none found", so the table is searched
    // once. Without events nothing is looked up and the answer is false.
    if (!ofOtherEvents && setup.events) {
        auto ids = table<EventBonusFilterMaster>().GetOtherEventEquipIdList(setup.events->EventIdList());
        ofOtherEvents.emplace(ids.begin(), ids.end());
    }
    return ofOtherEvents && ofOtherEvents->contains(svtId);
}
void CardListViewManager::nextBonus() {
    if (isQuestStart())
        sort->IncBonusKind(offer.events, offer.servantFilters, 0, {});
    else
        sort->IncBonusKind2(offer.events, offer.servantFilters, offer.campaigns, offer.campaignServants,
                            offer.finishedEvents);
    sortAgain();
}
CardListViewManager::WantedBonus CardListViewManager::Bonus() const {
    if (!isQuestStart()) return {sort->BonusKind2(), sort->BonusKind2Id()};
    bool isEvent = sort->BonusKind() == ListViewSort::BonusFilterKind::EVENT;
    // At a quest's start the event kind stands for the first event offered: with events 7 and 9
    // the id is 7. Other kinds take the id from the sort.
    return {sort->BonusKind(), isEvent && !offer.events.isEmpty() ? offer.events[0] : sort->BonusKindId()};
}

// ---- looks
void CardListViewManager::SetSortButtonImage() {
    if (sortKindLabel) sortKindLabel->text(sort->GetSortKindButtonText());
    sort->showOrder(sortExplanationSprite, sortOrderSprite);
    auto picture = [](const Ptr<UICommonButton>& button, const std::string& name) {
        if (auto sprite = button ? button->get<Sprite>() : nullptr) sprite->spriteName(name);
    };
    picture(filterButton, sort->CheckFilterDefaultAll() ? "btn_filter" : "btn_filter_on");
    picture(scaleChangeButton, ListViewSort::GetScaleKindSpriteName(sort->GetIconScaleKind()));
    // Stays last, as it ends the method for lists without a bonus label.
    if (!bonusFilterKindLabel || !sort->IsBonusKind()) return;
    bonusFilterKindLabel->text(isQuestStart()
                                   ? sort->GetBonusKindText(offer.events, offer.servantFilters)
                                   : sort->GetBonusKind2Text(offer.events, offer.servantFilters, offer.campaigns,
                                                             offer.campaignServants, offer.finishedEvents));
}
}
