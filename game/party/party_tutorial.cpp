// New players are led through their first party, and later to the button that starts a quest.
#include "game/battle/data/battle_setup_info.h"
#include "game/common/signed_in.h"
#include "game/common/tutorial_flag.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/party/party_organization_root_component.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_game.h"

namespace game {

// Picks the point at which the guide starts. It is INIT, also when deck or player is not found,
// unless the player's deck 1 already meets the conditions for a start. Then the choosing is
// skipped, and the next openTabOfGuide points at the back button.
void PartyOrganizationRootComponent::startOrganizationGuide() {
    tutorialMode = TutorialMode::ORGANIZATION_GUIDE;
    tutorialState = TutorialState::INIT;
    auto deck = table<UserDeckMaster>().getDeck(userId(), 1);
    auto player = UserGameMaster::getSelfUserGame();
    if (!deck || !player) return;
    // This item is made just for the check: the deck at position 0, with the player's costMax as
    // its limit.
    auto first = PartyListViewItem::ofDeck(Kind::SELECT_PARTY, 0, player->costMax, *deck, {});
    if (first->GetStartDeckCondition() != Condition::OK) return;
    tutorialState = TutorialState::SELECT_CHANGE_DECIDE; // it is done already
    TutorialFlag::SetProgress(TutorialFlag::Progress::_3);
}
// Takes the guide one step on when the tab opens. True means that the guide has set up the list or
// a dialog itself; false means that no step of it belongs here.
bool PartyOrganizationRootComponent::openTabOfGuide() {
    if (tutorialState == TutorialState::SELECT_CHANGE_DECIDE) {
        tutorialState = TutorialState::SELECT_RETURN;
        listenToList(PartyListMenu::TutorialMode::NONE);
        pointAtBackButton();
        return true;
    }
    if (tutorialState != TutorialState::INIT) return false;
    if (tutorialMode == TutorialMode::ORGANIZATION_GUIDE) {
        tutorialState = TutorialState::SELECT_PARTY;
        listenToList(PartyListMenu::TutorialMode::ORGANIZATION_GUIDE_DECK_EMPTY_SELECT);
        return true;
    }
    // Left are the modes that lead to the start of a quest; they differ in their words. The state
    // moves to SELECT_START when the dialog is closed, not before.
    auto key = tutorialMode == TutorialMode::NPC ? "TUTORIAL_MESSAGE_FOLLOWER_ORGANIZATION2"
                                                 : "TUTORIAL_MESSAGE_FOLLOWER_ORGANIZATION1";
    CommonUI::Instance()->OpenTutorialNotificationDialog(
        text(key), TutorialFlag::Id(-1), whileAlive([this] { EndTutorialFollowerGuideNotification1(); }));
    return true;
}
void PartyOrganizationRootComponent::EndTutorialFollowerGuideNotification1() {
    tutorialState = TutorialState::SELECT_START;
    listenToList(PartyListMenu::TutorialMode::FOLLOWER_GUIDE_START_SELECT);
}
void PartyOrganizationRootComponent::pointAtBackButton() {
    if (tutorialMaskBase) tutorialMaskBase->isActive(true);
    // The flag moves the arrow but not the area, which spans x from -510 to -418 and y from 225 to
    // 285. The fixed place (-430, 250) lies inside it.
    auto place = ConstantMaster::isFlag20200805() ? CommonUI::GetTutorialBackArrowPos() : Vec2(-430, 250);
    CommonUI::Instance()->OpenTutorialArrowMark(place, 180.f, Rect(-510, 225, 92, 60));
}
void PartyOrganizationRootComponent::pointAtDecideButton() {
    tutorialState = TutorialState::SELECT_CHANGE_DECIDE;
    // Both states change before the servant menu starts to close. The header and the swap screen's
    // input follow once it is gone, so nothing can be tapped during the movement.
    state = State::INPUT_ORGANIZATION_SWAP;
    partyServantSelectMenu->Close(whileAlive([this] {
        showHeaderAgain(true);
        listenToSwap(Swap::Mode::ORGANIZATION_GUIDE_DECIDE_SELECT);
    }));
}
void PartyOrganizationRootComponent::EndOpenOrganizationChangeServant() {
    using Guide = PartyServantSelectMenu::TutorialMode;
    // Going on from SELECT_PARTY alone makes this happen once: when the screen opens again later,
    // the state has moved and no words appear.
    if (tutorialState != TutorialState::SELECT_PARTY) return;
    tutorialState = TutorialState::SELECT_SERVANT;
    if (tutorialMode != TutorialMode::ORGANIZATION_GUIDE) return;
    CommonUI::Instance()->OpenTutorialNotificationDialog(
        text("TUTORIAL_MESSAGE_PARTY_ORGANIZATION3"), TutorialFlag::Id(-1), whileAlive([this] {
            // The state is read when the dialog closes, not when it opens. FIRST_SELECT lets the
            // servant menu take input and point at the newest servant.
            openServantSelect(state == State::INPUT_ORGANIZATION_SWAP_SERVANT_SELECT,
                              Guide::ORGANIZATION_GUIDE_FIRST_SELECT);
        }));
}
}
