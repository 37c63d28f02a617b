/*
 * Draws the list of servants for one place of a party and runs the menu round it. CreateList makes
 * a row per servant, the list object draws the row in its cell, and the tabs pass taps and long
 * presses to choose and showStatus. Both act in state INPUT alone, so state is what holds the menu
 * still while it opens, shows a status or waits for its opener. Open builds the list from INIT;
 * called again after a choice, it keeps the list, takes the new callback and lets the player tap
 * again. Close empties the list and goes back to INIT.
 */
#include "game/party/party_servant_select_menu.h"
#include "game/friends/follower_quest_infomation_draw.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/system/common_restriction.h"
#include "game/party/party_organization_confirm_item_draw.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/list/flashing_icon.h"
#include "game/ui/parts/small_icons.h"

namespace game {
FIELDS(PartyServantListViewObject, servantClassCompatibilityIcon, partyLabel)
FIELDS(PartyServantListViewManager, selectCostLabel)
FIELDS(PartyServantSelectMenu, partyServantListViewManager, markTabs, questInfomationDraw)

// ---- a servant
void PartyServantListViewObject::show() {
    CardListViewObject::show();
    auto row = GetItem<PartyServantListViewItem>();
    if (!row) return;
    // The notice decides both marks below. With WARNING the row keeps its party mark but loses the
    // class icon; with any other notice but NONE it has neither.
    auto notice = row->Notice().kind;
    bool isMarked = row->IsParty() && !row->IsBase() && // the frame tells it
                    isOneOf(notice, {CardNotice::Kind::NONE, CardNotice::Kind::WARNING});
    if (partyIcon) partyIcon->Set(isMarked);
    if (partyLabel) {
        partyLabel->gameObject().isActive(isMarked);
        // PartyIndex counts from 0 and the player from 1, so index 0 reads "1". The text is
        // written for hidden labels too, which does no harm as isMarked hides them.
        partyLabel->text(std::to_string(row->PartyIndex() + 1));
    }
    if (!servantClassCompatibilityIcon) return;
    auto enemies = enemyClassesOfParty();
    // The icon compares the servant's class with the enemies of the quest, so without enemies
    // there is nothing to show. It is cleared rather than left, since the cell may have shown
    // another row before.
    if (notice != CardNotice::Kind::NONE || !enemies) return servantClassCompatibilityIcon->Clear();
    servantClassCompatibilityIcon->SetIcon(row->ClassId(), enemies,
                                           ServantClassCompatibilityIconComponent::DispMode::LIST);
}

// ---- the list
void PartyServantListViewManager::CreateList(const Ref<PartyListViewItem>& partyItem, int32_t num, bool isTutorial,
                                             const Ref<EventUpValSetupInfo>& setupInfo,
                                             const Ref<QuestRestrictionInfo>& questRestrictionInfo) {
    using Sorts = ServantSortSelectMenu::Kind;
    bool isTiring = questRestrictionInfo && questRestrictionInfo->IsFatigure();
    begin({.saveKey = "PartyServant",
           .filterMenu = ServantFilterSelectMenu::Kind::SERVANT,
           .sortMenu = isTiring ? Sorts::SERVANT_RECOVERY_FATIGUE : Sorts::SERVANT_NORMAL_SELECT,
           .isBaseFirst = true,
           .events = setupInfo});
    // The order by recovery belongs to the sort menu chosen above for tiring quests. Elsewhere it
    // falls back to LEVEL, and this has to happen before finish.
    if (!isTiring && sort->Kind() == ListViewSort::SortKind::RECOVERY_FATIGUE)
        sort->SetKind(ListViewSort::SortKind::LEVEL); // kept from another quest
    // All rows share this one object, so it must know the party and the place before the first row
    // is made with it.
    if (questRestrictionInfo) questRestrictionInfo->SetDeckInfo(*partyItem, num);
    CommonRestrictionMaster::ClearRestrictionCacheList(); // a reply may have changed them
    for (auto& servant : table<UserServantMaster>().getOrganizationList())
        add<PartyServantListViewItem>(servant, *partyItem, num, isTutorial, questRestrictionInfo);
    showCost(*partyItem, questRestrictionInfo);
    finish();
}
// Writes cost and limit, where the limit is the lower of the party's own and the quest's. A
// restriction of 0 means none, and one that isn't below MaxCost changes nothing. With MaxCost 100,
// a restriction of 80 and a cost of 90, the limit becomes 80, the 90 takes the OVER_ colour and
// the 80 the RESTRICTION_ colour.
void PartyServantListViewManager::showCost(const PartyListViewItem& party, const Ref<QuestRestrictionInfo>& rules) {
    if (!selectCostLabel) return;
    auto colour = [](const char* name) { return text(std::string("PARTY_ORGANIZATION_COST_") + name + "COLOR"); };
    int32_t limit = party.MaxCost(), restriction = rules ? rules->GetTotalCostRestriction() : 0;
    bool isRestricted = restriction != 0 && restriction < limit;
    if (isRestricted) limit = restriction;
    auto usual = colour(isRestricted ? "RESTRICTION_" : "");
    // Each half opens its own colour and ends it with "[-]", so the colour of a cost that is too
    // high doesn't run on into the limit. A cost equal to the limit isn't over it.
    selectCostLabel->text((party.Cost() > limit ? colour("OVER_") : usual) + std::to_string(party.Cost()) + "[-]" +
                          usual + text("PARTY_ORGANIZATION_COST_SPLIT") + std::to_string(limit) + "[-]");
}
// Goes through the cells once and keeps the one with the highest OwnedId: of 12, 40 and 33 it
// returns the cell of 40. Rows that are clipped, stand in a party or can't be selected don't
// count, because the guide will accept a tap on this row alone.
PartyServantListViewObject* PartyServantListViewManager::newcomer() const {
    PartyServantListViewObject* found = nullptr;
    for (auto cell : ObjectList()) {
        auto row = cell->GetItem<Row>();
        if (!ClippingItem(row) || row->IsParty() || row->IsCanNotSelect()) continue;
        if (!found || row->OwnedId() > found->GetItem<Row>()->OwnedId())
            found = static_cast<PartyServantListViewObject*>(cell);
    }
    return found;
}

// ---- the menu
void PartyServantSelectMenu::set(State next) {
    // The tabs take input in INPUT and in no other state, so a change that has to open or shut
    // them must come through here. Init and the end of the opening write state directly and leave
    // the tabs as they are.
    state = next;
    markTabs->IsInput(state == State::INPUT);
}
void PartyServantSelectMenu::Init() {
    partyServantListViewManager->DestroyList();
    state = State::INIT;
    // The guided row is let go together with the list it came from; otherwise choose would go on
    // comparing taps with a row that is no longer shown.
    only = nullptr;
    BaseMenu::Init();
}
void PartyServantSelectMenu::Open(const Ref<PartyListViewItem>& partyItem, int32_t num, TutorialMode tutorialMode,
                                  const Ref<EventUpValSetupInfo>& setupInfo,
                                  const Ref<QuestRestrictionInfo>& questRestrictionInfo, CallbackFunc callback,
                                  Callback openCallback) {
    Settle();
    callbackFunc = std::move(callback);
    // Runs at once for a menu that is open already, else after the opening movement. In
    // ORGANIZATION_GUIDE_FIRST_DIALOG the menu gets no input here; that comes with a later Open in
    // another mode.
    auto opened = [this, tutorialMode, openCallback] {
        if (tutorialMode != TutorialMode::ORGANIZATION_GUIDE_FIRST_DIALOG) set(State::INPUT); // words come first
        if (tutorialMode == TutorialMode::ORGANIZATION_GUIDE_FIRST_SELECT) pointAtNewcomer();
        Call(openCallback);
    };
    // From here on the menu is being built. In any state but INIT the party, place, event and
    // quest that were passed are not looked at, so whoever wants another list has to Close first.
    if (state != State::INIT) return opened();
    gameObject().isActive(true);
    questInfomationDraw->SetInfomation(questRestrictionInfo);
    // Kept for showStatus, which lets the status dialog lead to a quest only from this kind of
    // party menu.
    isSceneForEditing = partyItem->GetMenuKind() == PartyListViewItem::MenuKind::SELECT_PARTY;
    bool isGuided = tutorialMode != TutorialMode::NONE; // there is one thing to tap
    markTabs->gameObject().isActive(!isGuided);
    partyServantListViewManager->gameObject().child("tools")->isActive(!isGuided);
    partyServantListViewManager->CreateList(partyItem, num, isGuided, setupInfo, questRestrictionInfo);
    // The casts hold because CreateList adds rows of this one type.
    markTabs->Open(
        *partyServantListViewManager, [this](auto& row) { choose(static_cast<Row&>(row)); },
        [this](auto& row) { showStatus(static_cast<Row&>(row)); });
    set(State::OPEN);
    BaseMenu::Open([this, opened] {
        if (state != State::OPEN) return; // it was reset on its way
        // A resting state between opening and input: opened turns it into INPUT, except when the
        // guide's words come first, and then taps stay without effect.
        state = State::SELECTED;
        opened();
    });
}
void PartyServantSelectMenu::Close(Callback callback) {
    set(State::CLOSE);
    // The list is emptied after the closing movement, so it doesn't vanish before the player's
    // eyes. Init comes before the callback, so the callback may Open the menu anew and finds it in
    // INIT.
    BaseMenu::Close([this, callback] {
        Init();
        Call(callback);
    });
}
void PartyServantSelectMenu::pointAtNewcomer() {
    auto cell = partyServantListViewManager->newcomer();
    if (!cell) return; // then he may take anybody
    only = cell->GetItem<Row>();
    auto at = Vec2(cell->gameObject().position()), size = cell->gameObject().size;
    constexpr float Cost = 10; // it hangs over the cell
    // The arrow stands at the middle of the cell's upper edge, and the area is the cell,
    // lengthened downwards. For a cell of 200 by 240 at (0, 0) the arrow is at (0, 120) and the
    // area runs from (-100, -130) with a size of 200 by 250.
    CommonUI::Instance()->OpenTutorialArrowMark(
        at + Vec2(0, size.y / 2), 0.f, Rect(at.x - size.x / 2, at.y - size.y / 2 - Cost, size.x, size.y + Cost));
}
void PartyServantSelectMenu::choose(const Row& row) {
    // While a guide points at a row, a tap on another one is dropped without a sound. The rows are
    // compared by address, so the list must not be rebuilt in between.
    if (state != State::INPUT || (only && only.get() != &row)) return;
    if (row.IsCanNotSelect()) return SoundManager::playSystemSe(SystemSeKind::WARNING);
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    set(State::SELECTED);
    // The Ref keeps the row alive until the callback has run, which with a guide is later than the
    // tap. The callback is taken out before it is called, so it runs once at most and may itself
    // call Open with the next one.
    auto tell = [this, chosen = Ref<const Row>(&row)] {
        if (auto callback = std::exchange(callbackFunc, nullptr)) callback(ResultKind::DECIDE, chosen.get());
    };
    // Without a guide the answer goes out at once; with one, the arrow has to be gone first. The
    // state stays SELECTED in both cases until the opener calls Open or Close.
    if (!std::exchange(only, nullptr)) return tell();
    CommonUI::Instance()->CloseTutorialArrowMark(whileAlive(tell));
}
void PartyServantSelectMenu::showStatus(const Row& row) {
    if (state != State::INPUT || only) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    set(State::SHOW_STATUS);
    // Runs when the status dialog is done, while it still covers the list: rows are refreshed and
    // sorted first, then the dialog closes. Input comes back last, in the callback of the closing.
    std::function<void(bool, bool, int32_t)> end = whileAlive([this](bool isModify, bool isChanged, int32_t questId) {
        if (isModify) partyServantListViewManager->ModifyList();
        if (isChanged) partyServantListViewManager->sortAgain();
        CommonUI::Instance()->CloseServantStatusDialog(whileAlive([this, questId] {
            using Scenes = MeridelSceneManager;
            if (questId > 0 && Scenes::transitionScene(SceneList::Type::Terminal, Scenes::FadeType::BLACK)) return;
            // Reached with a quest only if the change of scene was refused. The menu then stays,
            // so the mask is lifted and taps are taken again.
            if (questId > 0) CommonUI::Instance()->maskFadein(Scenes::DEFAULT_FADE_TIME);
            set(State::INPUT);
        }));
    });
    StatusDialogEnd ended = end;
    // The form with two arguments hands on quest 0, which skips the change of scene above and
    // leads straight back to INPUT.
    if (!isSceneForEditing) // before a quest there is no way to another one
        ended = [end](bool isModify, bool isChanged) { end(isModify, isChanged, 0); };
    // Set last, so that giving ended another callback above can't drop it.
    ended.losesChanges = isUnsaved;
    constexpr auto Kind = ServantStatusDialog::Kind::NORMAL;
    // Only a servant in the party has equipment and quest rules that belong to his place, so the
    // others open the plain form.
    if (row.IsParty())
        CommonUI::Instance()->OpenServantStatusDialog(Kind, row.UserServant(), row.GetEquipList(),
                                                      row.QuestRestriction(), ended);
    else
        CommonUI::Instance()->OpenServantStatusDialog(Kind, row.UserServant(), ended);
}
}
