/*
 * Lists the player's servants for one place of a support deck and reports which one is taken or
 * removed. Each row settles on creation whether its servant stands at this place or at another,
 * and its notice, filter and sort group build on that. A tap ends in tell, which passes the choice
 * on once, while the status dialog leads back to the same list. Friend point campaigns arrive
 * through a watcher and feed the bonus label of each row.
 */
#include "game/friends/support_servant_select_menu.h"
#include "engine/view/label.h"
#include "game/friends/friend_point_campaigns.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(SupportServantListViewObject, bonusLabel)
FIELDS(SupportServantListViewManager)
FIELDS(SupportServantSelectMenu, supportServantListViewManager)

// ---- a servant
SupportServantListViewItem::SupportServantListViewItem(int32_t index, const Ref<UserServantEntity>& servant,
                                                       const SupportServantData& deck, int32_t classPos)
    : CardListViewItem(index, servant),
      classPos(classPos),
      isBase(deck.getServant(classPos) == servant->id),
      isElsewhere(!isBase && deck.isUseServant(servant->id)) {}
// The order matters: a servant who has left is refused even where he stands, but the present one
// is not refused for being an event's servant.
CardNotice SupportServantListViewItem::Notice() const {
    auto reason = UserServant()->IsLeave()       ? "SELECT_NO_SORTIE"
                  : isBase                       ? nullptr
                  : isElsewhere                  ? "SUPPORT_SELECT_USE_SUPPORT"
                  : UserServant()->IsEventJoin() ? "SELECT_SERVANT_EVENT_JOIN"
                                                 : nullptr;
    return reason ? CardNotice{CardNotice::Kind::REFUSED, text(reason)} : CardNotice();
}
bool SupportServantListViewItem::IsMatchFilter(ListViewSort& sort) {
    using Place = SupportServantData::ClassPos;
    // The place for all classes is the one that applies the player's filter; the others go by
    // class alone.
    if (Place::ALL == classPos) return CardListViewItem::IsMatchFilter(sort);
    if (Servant()->IsAllClass()) return true;
    constexpr int32_t SecondRow = 12; // the same seven classes again
    // Class 13 becomes 1 and 3 stays 3. Class 9, or 20 turned into 8, is outside 1 to 7 and
    // belongs to EXTRA.
    int32_t place = ClassId() > SecondRow ? ClassId() - SecondRow : ClassId();
    return classPos == (place >= 1 && place < int32_t(Place::EXTRA) ? place : int32_t(Place::EXTRA));
}
void SupportServantListViewItem::setGroup(const ListViewSort& sort) {
    // Gives the servant who stands here a group value above DeckMemberMax; the other rows keep
    // theirs.
    if (isBase) sortValue0 = BalanceConfig::DeckMemberMax + 1;
    CardListViewItem::setGroup(sort);
}

void SupportServantListViewObject::show() {
    CardListViewObject::show();
    auto card = row();
    // A view without a row counts as bonus 0, which hides the label.
    auto bonus = card ? static_cast<SupportServantListViewManager&>(*manager).GetFriendPointBonus(card->SvtId()) : 0;
    bonusLabel->gameObject().isActive(bonus > 0);
    // The value is in thousandths, so 1500 is shown from 1.5.
    bonusLabel->text(LocalizationManager::Format("SELECT_FP_NUM_UP", float(bonus) / 1000));
}

// ---- the list
void SupportServantListViewManager::CreateList(const SupportServantData& deck, int32_t classPos,
                                               const Ref<EventUpValSetupInfo>& events) {
    bool isForAll = SupportServantData::ClassPos::ALL == classPos;
    begin({.saveKey = "SupportServantSelectAll", // sorted alike at every place
           .filterMenu = ServantFilterSelectMenu::Kind::SERVANT,
           .sortMenu = ServantSortSelectMenu::Kind::SERVANT_NORMAL_SELECT,
           .events = events});
    // Matches IsMatchFilter: at a place for one class the filter would have no effect.
    if (filterButton) filterButton->gameObject().isActive(isForAll);
    for (auto& servant : table<UserServantMaster>().getOrganizationList())
        add<SupportServantListViewItem>(servant, deck, classPos);
    // The campaigns come by callback, so the rows are refreshed to ask for their bonus with the
    // new ones.
    gameObject().ensure<FriendPointCampaigns>().watch([this](auto& running) {
        eventFriendPoints = running;
        refresh();
    });
    finish();
}
void SupportServantListViewManager::offerBonuses(Bonuses& bonuses) {
    if (setup.events) bonuses.events = setup.events->SupportFilterEventIdList();
}
int32_t SupportServantListViewManager::GetFriendPointBonus(int32_t svtId) const {
    // The highest campaign counts and they are not added up: 500 and 1000 for one servant give
    // 1000. A campaign without targets holds for every servant.
    int32_t best = 0;
    for (auto& campaign : orEmpty(eventFriendPoints)) {
        auto& targets = campaign->targetIds;
        if (targets.isEmpty() || std::ranges::find(targets, svtId) != targets.end())
            best = std::max(best, campaign->value);
    }
    return best;
}

// ---- the menu
void SupportServantSelectMenu::Open(const SupportServantData& deck, int32_t classPos,
                                    const Ref<EventUpValSetupInfo>& events,
                                    std::function<void(const Choice&)> callback) {
    callbackFunc = std::move(callback);
    // The deck itself is not kept, so its unsaved state is noted here for the status dialog.
    isUnsaved = deck.isUpdate();
    if (!begin()) return;
    supportServantListViewManager->CreateList(deck, classPos, events);
    slideIn(*supportServantListViewManager, TitleInfoControl::TitleKind::PARTY_ORGANIZATION_SERVANT);
}
void SupportServantSelectMenu::tell(const Choice& choice) {
    // Emptied before the call, so a callback set by a new Open from inside it survives.
    if (auto once = std::exchange(callbackFunc, nullptr)) once(choice);
}
void SupportServantSelectMenu::choose(CardListViewItem& row) {
    // The servant who stands here can be tapped even when his notice refuses him, because that tap
    // removes him.
    if (!row.IsBase() && row.IsCanNotSelect()) return SoundManager::playSystemSe(SystemSeKind::WARNING);
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    takeTaps(false);
    tell({row.IsBase() ? ResultKind::REMOVE : ResultKind::DECIDE, row.UserServant()});
}
void SupportServantSelectMenu::showStatusOf(const CardListViewItem& row) {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    takeTaps(false);
    std::function<void(bool, bool, int32_t)> end = whileAlive([this](bool isModify, bool isChanged, int32_t questId) {
        // The two flags are independent: one updates the cards in the list, the other sorts them
        // anew.
        if (isModify) cards->ModifyList();
        if (isChanged) cards->sortAgain();
        CommonUI::Instance()->CloseServantStatusDialog(whileAlive([this, questId] {
            // Taps come back unless a change to the Terminal scene has begun. Without a quest id
            // no change is tried.
            if (questId < 1 || !MeridelSceneManager::transitionScene(SceneList::Type::Terminal)) takeTaps(true);
        }));
    });
    StatusDialogEnd ended = end;
    // Lets the dialog know that the deck had unsaved changes when this menu opened.
    ended.losesChanges = isUnsaved;
    CommonUI::Instance()->OpenServantStatusDialog(ServantStatusDialog::Kind::PARTY, row.UserServant(), ended);
}
}
