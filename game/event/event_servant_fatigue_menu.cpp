/*
 * Lists the player's servants for one place of the resting house and exchanges who rests there.
 * Open() stores the place, fills the list and slides it in; choose() works out who goes in and who
 * comes out, and change() asks, sends the request and reports the outcome through tell(). The rows
 * hold a reference to the menu's own place, so it has to be set before the list is built and must
 * outlive them. RestingPlace turns resting times into those of the place and back.
 */
#include "game/event/event_servant_fatigue_menu.h"
#include "engine/core/answer.h"
#include "engine/view/label.h"
#include "game/common/signed_in.h"
#include "game/common/tutorial_flag.h"
#include "game/event/fatigue_recovery_confirmation_dialog.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/net/reply.h"
#include "game/net/requests/servant_recovery_sync_request.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_event_servant_fatigue.h"

namespace game {
FIELDS(EventServantFatigueListViewObject, individualityText)
FIELDS(EventServantFatigueListViewManager)
FIELDS(EventServantFatigueMenu, servantFatigueListViewManager, confirmation)

using Row = EventServantFatigueListViewItem;

// ---- how fast one rests
bool RestingPlace::isFitting(const UserServantEntity& servant) const {
    // A place with targetIndividuality 0 suits nobody, so its individualityRate is then never
    // used.
    auto kind = table<ServantMaster>().getEntityFromId(servant.svtId);
    return kind && row->targetIndividuality &&
           kind->IsIndividuality(servant.limitCount, servant.dispLimitCount, row->targetIndividuality);
}
static int64_t speed(const RestingPlace& place, const UserServantEntity& servant) { // in thousandths
    // 1000 is the usual speed. The lower bound of 1 keeps timeInside() from dividing by zero when
    // a rate is 0.
    return std::max(place.isFitting(servant) ? place.row->individualityRate : place.row->recoveryRate, 1);
}
int64_t RestingPlace::timeInside(const UserServantEntity& servant, int64_t seconds) const {
    // At a rate of 2000 a rest of 3600 seconds takes 1800. Fractions are cut off, so the way there
    // and back can lose a second: at 1500, 100 becomes 66, and timeOutside() makes 99 of it.
    return seconds * 1000 / speed(*this, servant);
}
int64_t RestingPlace::timeOutside(const UserServantEntity& servant, int64_t seconds) const {
    return seconds * speed(*this, servant) / 1000;
}

// ---- a servant
Row::EventServantFatigueListViewItem(int32_t index, const Ref<UserServantEntity>& servant, const RestingPlace& place)
    : CardListViewItem(index, servant),
      place(place) {
    // Fatigue belongs to the kind of servant, by svtId, while resting here is asked of the owned
    // one, by id. Two copies therefore share the fatigue, and the second is marked as resting
    // elsewhere. An end already past leaves fatigueTime at -1.
    auto& tired = table<UserEventServantFatigueMaster>();
    int64_t end = -1;
    bool isKindResting = false;
    if (tired.GetFatigueInfo(end, isKindResting, place.row->eventId, servant->svtId) && end > serverTime())
        fatigueTime = end;
    isResting = tired.IsRecoverUserServant(place.row->eventId, servant->id);
    isElsewhere = isKindResting && !IsBase();
    hasLeft = Servant()->checkIsHeroineSvt() && TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_SVT_LEAVE);
}
// Asked anew at each call, so a servant whose time runs out while the list is open stops being
// tired without a new list.
bool Row::isTired() const { return fatigueTime - serverTime() >= 1; }
CardNotice Row::Notice() const {
    using Kind = CardNotice::Kind;
    // The first reason that applies wins, from the lasting to the passing. A tired servant gets
    // his remaining time shown, which does not bar him: IsCanNotSelect() decides that.
    if (hasLeft) return {Kind::REFUSED, text("SELECT_CANNOT")};
    if (isElsewhere && !isResting) return {Kind::REFUSED, text("SERVANT_RECOVER_CAN_NOT_SELECT")};
    if (isTired())
        return {Kind::RESTING, text("SELECT_NO_SORTIE_TITLE"), fatigueTime, isResting,
                "SERVANT_SELECT_NO_SORTIE_FATIGURE"};
    if (isResting)
        return {Kind::REFUSED, (IsBase() ? "" : text("SERVANT_RECOVER_CAN_NOT_SELECT") + "\n") +
                                   text("SERVANT_ALREADY_RECOVER_NOT_SELECT")};
    return {};
}
// Here an event's name stands for those who tire there, not for those who bring more.
bool Row::hasWantedBonus(const ListViewSort& sort) {
    bool isEvent = sort.IsBonusKind() && sort.BonusKind2() == ListViewSort::BonusFilterKind::EVENT;
    return isEvent ? table<EventServantFatigueMaster>().isEntityExistsFromId(sort.BonusKind2Id(), SvtId())
                   : CardListViewItem::hasWantedBonus(sort);
}
// Tired ones come first, of them those for whom the place is made.
void Row::setGroup(const ListViewSort& sort) {
    constexpr int64_t Group = 10;
    // Tired and fitting gives 20, tired 10, rested and fitting -10, rested -20. One who has left
    // loses 30 more, which puts him below the tired ones in any case.
    if (sort.IsSmartSort())
        sortValue0 = (fatigueTime > 0 ? Group : -2 * Group) + (isFitting() ? Group : 0) - (hasLeft ? 3 * Group : 0);
    // In the smart sort the choice goes to the second value, so it orders servants within a group;
    // otherwise it makes the first group itself.
    if (IsDispChoice() && sort.IsChoiceSort()) (sort.IsSmartSort() ? sortValue0B : sortValue0) = Group;
}
CardListViewItem::Key Row::keyOf(ListViewSort& sort) {
    if (sort.Kind() != ListViewSort::SortKind::RECOVERY_FATIGUE) return CardListViewItem::keyOf(sort);
    // Servants without fatigue all share the key -1, so level, priority and collection key settle
    // their order.
    sortValue1B = Level();
    sortValue2 = priority;
    sortValue2B = collectionKey();
    return {fatigueTime, levelLabel()};
}
void EventServantFatigueListViewObject::show() {
    CardListViewObject::show();
    // The row may be null, and then the mark is hidden. The cast holds because CreateList() adds
    // no other kind of row.
    bool isFitting = row() && static_cast<Row*>(row())->isFitting();
    individualityText->text(text("SERVANT_RECOVERY_FATIGUE_LIST_INDIVIDUALITY"));
    individualityText->gameObject().isActive(isFitting);
}
void EventServantFatigueListViewManager::CreateList(const RestingPlace& place) {
    begin({.saveKey = "EventServantFatigueList",
           .filterMenu = ServantFilterSelectMenu::Kind::SERVANT,
           .sortMenu = ServantSortSelectMenu::Kind::SERVANT_RECOVERY_FATIGUE,
           .events = make<EventUpValSetupInfo>(List<int32_t>{place.row->eventId}, true)});
    for (auto& servant : table<UserServantMaster>().getOrganizationList())
        add<EventServantFatigueListViewItem>(servant, place);
    finish();
}

// ---- the menu
void EventServantFatigueMenu::Open(RestingPlace itsPlace, Done itsDone) {
    done = std::move(itsDone);
    if (!begin()) return;
    // Into the member before CreateList(), since the rows would otherwise refer to an argument
    // that ends with this call.
    place = std::move(itsPlace);
    servantFatigueListViewManager->CreateList(place);
    slideIn(*servantFatigueListViewManager, TitleInfoControl::TitleKind::SERVANT_FATIGUE_LIST);
}
void EventServantFatigueMenu::tell(bool isChanged) {
    // Emptied before it is called, so that it hears of one outcome at most and may itself open the
    // menu again with a new one.
    if (auto once = std::exchange(done, nullptr)) once(isChanged);
}
void EventServantFatigueMenu::choose(CardListViewItem& row) {
    if (row.IsCanNotSelect()) return SoundManager::playSystemSe(SystemSeKind::WARNING);
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    takeTaps(false);
    // A tap on the one who rests here takes him out. With servant 7 in the place, tapping 7 sends
    // 0 in and 7 out; tapping 9 sends 9 in and 7 out.
    auto resting = table<UserServantMaster>().getEntityFromId(place.userSvtId);
    run(change(row.IsBase() ? nullptr : row.UserServant(), resting), "change");
}
Task EventServantFatigueMenu::change(Ref<UserServantEntity> in, Ref<UserServantEntity> out) {
    bool isDecided = co_await answer<bool>([&](auto tell) { confirmation->OpenDecideDlg(place, in, out, tell); });
    co_await answer<Told>([&](auto tell) { confirmation->Close(tell); });
    // A refusal leaves the menu open for another choice, and done hears nothing yet.
    if (!isDecided) {
        takeTaps(true);
        co_return;
    }
    bool isDone(co_await replyTo<ServantRecoverySyncRequest>(place.row->eventId, place.row->idx, in ? in->id : 0,
                                                             out ? out->id : 0));
    // Taps stay off from here on. A request that failed ends the menu as well, with isChanged
    // false.
    finish([this, isDone] { tell(isDone); });
}
void EventServantFatigueMenu::showStatusOf(const CardListViewItem& row) {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    takeTaps(false);
    // Taps come back only once the dialog has closed. Both callbacks are bound to the menu's life,
    // as the dialog belongs to CommonUI and may outlast it.
    std::function<void(bool)> ended = whileAlive([this](bool isModify) {
        if (isModify) cards->ModifyList();
        CommonUI::Instance()->CloseServantStatusDialog(whileAlive([this] { takeTaps(true); }));
    });
    CommonUI::Instance()->OpenServantStatusDialog(ServantStatusDialog::Kind::NORMAL, row.UserServant(), ended);
}
}
