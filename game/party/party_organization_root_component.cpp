/*
 * Leads the player through choosing and editing a party, from the formation hub or right before a
 * quest. The data given to beginStartUp decides which of the two it is. Methods such as
 * SelectQuest build the rows and open the list in an INIT state; OnMoveEnd turns that into an
 * INPUT state and tells the state machine with END_ACTION. OnSelectPartyList then answers taps,
 * often by setting menuMode and sending the next event. These steps share state, menuMode and the
 * chosen party, so they have to be set before the message or callback that reads them.
 */
#include "game/party/party_organization_root_component.h"
#include "engine/core/log.h"
#include "engine/view/sprite.h"
#include "game/assets/asset_manager.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/battle/data/battle_setup_info.h"
#include "game/common/kinds/follower.h"
#include "game/common/signed_in.h"
#include "game/common/tutorial_flag.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_campaign.h"
#include "game/masterdata/tables/event/event_equip_skill_release.h"
#include "game/masterdata/tables/event/event_quest.h"
#include "game/masterdata/tables/quest/npc_follower.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/party/boost_item_menu.h"
#include "game/party/party_organization_event_point_menu.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/bgm_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/asset_textures.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/friends.h"
#include "game/userdata/random_limit_count_manager.h"
#include "game/userdata/user_game.h"

namespace game {
using Back = TitleInfoControl::BackKind;
using Title = TitleInfoControl::TitleKind;
using Message = QuestMessageEntity::QuestMessageDisplayType;
FIELDS(PartyOrganizationRootComponent, partyListMenu, partyOrganizationChangeMenu, partyOrganizationMenu,
       partyServantSelectMenu, operationConfirmMenu, operationConfirmDeckMenu, operationConfirmDeck2Menu,
       partyOrganizationConfirmSupportMenu, partyOrganizationConfirmMyServantMenu, partyOrganizationConfirmCostumeMenu,
       partyOrganizationConfirmCopyMenu, operationCommandCardMenu, partyOrganizationRemoveSelectMenu,
       partyOrganizationRestrictionHelpDialog, partyOrganizationEventPointMenu, boostItemMenu, deckNameInputMenu,
       deckSelectMenu, questInfoMenu, titleInfo, backSkinSprite, tutorialMaskBase)
CALLABLE(PartyOrganizationRootComponent, Init, Quit, CheckTabKind, SelectQuest, BackQuest, BackToTab,
         SelectSupportOnlyQuest, BackSupportOnlyQuest, SelectParty, BackParty, SelectOrganizationChange,
         BackOrganizationChange, SelectOrganizationSwap, BackOrganizationSwap, ConfirmPartyOrganizationChangeCancel,
         ConfirmPartyOrganizationChangeDecide, ConfirmPartyOrganizationChangeRemove, ConfirmPartyOrganizationSwapCancel,
         ConfirmPartyOrganizationSwapDecide, ConfirmPartyOrganizationSwapRemove, RequestOrganizationSelect,
         RequestOrganizationChange, RequestOrganizationSwap, InputDeckName, RequestDeckName, CopyDeck, RequestDeckCopy,
         InputBoostItem, StartScriptAction, ShowInfomation, ShowEventPoint, BackScene, FollowerScene,
         MasterFormationScene, OnClickBack)

// ---- life
void PartyOrganizationRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    // Set here and not in beginStartUp, so that restart() leaves them alone. Otherwise the help on
    // the quest's restrictions would come up again after a visit to another scene.
    isFirstChange = isSaveDeck = true;
    isAutoClose = false;
    state = State::INIT;
    selectPartyNum = selectPartyMemberNum = -1;
    changePartyMode = Change::Mode::NONE;
    titleInfo->gameObject().isActive(true);
    if (auto button = titleInfo->gameObject().find("backBtnBgSprite"))
        button->ensure<UICommonButton>().onClick.add(this, "OnClickBack");
    MeridelSceneManager::endInitialize(this);
}
void PartyOrganizationRootComponent::beginStartUp(const Ref<Record>& data) {
    // Whether this is null chooses between editing and a quest below, and later code tests it for
    // the same purpose.
    battleSetupInfo = data.as<BattleSetupInfo>();
    masterFormationInfo = nullptr;
    setupInfo = setupInfo2 = nullptr;
    questRestrictionInfo = nullptr;
    followerInfo = nullptr;
    followerClassId = friendPointCampaignVal = 0;
    friendPointCampaignEntityList = {};
    selectPartyNum = selectPartyMemberNum = -1;
    changePartyMode = Change::Mode::NONE;
    tutorialMode = TutorialMode::NONE;
    tutorialState = TutorialState::NONE;
    activeDeckId = 0;
    if (!battleSetupInfo)
        startForEditing(data);
    else if (!startForQuest())
        return sendMessage("SKIP_SETUP");
    // The steps are nested because the base class's start has to wait for the back skin and then
    // for the atlas.
    showBackSkin(backSkinSprite, whileAlive([this] {
                     AtlasManager::LoadOutGameAtlas(whileAlive([this] { SceneRootComponent::beginStartUp(); }));
                 }));
}
void PartyOrganizationRootComponent::setHeader(Back back, Title title) { titleInfo->setTitleInfo(myFSM, back, title); }

// ---- before a quest
void PartyOrganizationRootComponent::chooseMode() {
    auto& rules = questRestrictionInfo;
    mainMenuMode = MenuMode::QUEST_START;
    if (!rules) return;
    // The first rule that holds wins. A quest that is support only and also limits the number of
    // servants becomes SUPPORT_ONLY_QUEST_START. If no rule matches, QUEST_START stays.
    if (rules->IsSupportOnly())
        mainMenuMode = MenuMode::SUPPORT_ONLY_QUEST_START;
    else if (rules->IsNoSupportBattle())
        mainMenuMode = MenuMode::NO_SUPPORT_QUEST_START;
    else if (rules->IsFixedMyServantSingleRestriction())
        mainMenuMode = MenuMode::SINGLE_MEMBER_QUEST_START;
    else if (rules->IsNpcOnlyBattle())
        mainMenuMode = MenuMode::FIX_SUPPORT_ONLY_QUEST_START;
    else if (rules->IsNpcMulitpleBattle())
        mainMenuMode = MenuMode::FIX_SUPPORT_QUEST_START;
    else if (rules->IsServantNum())
        mainMenuMode = rules->IsFixedMyServantPosition() ? MenuMode::NUM_AND_POSITION_RESTRICTION_QUEST_START
                                                         : MenuMode::NUM_RESTRICTION_QUEST_START;
}
bool PartyOrganizationRootComponent::startForQuest() { // false: no party is to be chosen
    auto& setup = *battleSetupInfo;
    setupInfo = setupInfo2 = setup.eventUpValSetupInfo;
    questRestrictionInfo = setup.questRestrictionInfo;
    chooseMode();
    menuMode = mainMenuMode;
    // Converted by number, so the quest modes in MenuMode and Kind must keep equal values.
    menuKind = Kind(int32_t(mainMenuMode));
    // The deck from the last visit matters just for a plain quest, where saved parties may be
    // listed. buildSavedParties turns the id into a row.
    if (mainMenuMode == MenuMode::QUEST_START && setup.deckId > 0) activeDeckId = setup.deckId;
    bool isForced = questRestrictionInfo && questRestrictionInfo->IsSupportOnly() &&
                    questRestrictionInfo->IsSupportOnlyForceBattle();
    bool isTold = TerminalPramsManager::IsDispOnly && TerminalPramsManager::MessageDispType == Message::WINDOW_BEFORE;
    // The mode fields are already set at this point, but nothing has been switched on that would
    // need undoing.
    if (isTold || isForced) return false;
    if (!TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_END)) {
        // Before this step of the tutorial is done, the quest starts without a choice of party.
        // After it, and until the tutorial ends, the list is shown with the guide for friends.
        if (!TutorialFlag::IsProgressDone(TutorialFlag::Progress::_3)) return false;
        tutorialMode = TutorialMode::FRIEND;
        tutorialState = TutorialState::INIT;
    }
    // A switch outside this object, turned on after the early returns above. beginFinish turns it
    // off again.
    RandomLimitCountManager::EnableRandomLimitCount(true);
    selectPartyNum = 0;
    findSupport();
    findFriendPointCampaigns();
    setHeader(Back::BACK, Title::BATTLE_SETUP_CONFIRM);
    partyListMenu->SetStartButton(setup.isScriptBeforePartySelect);
    return true;
}
void PartyOrganizationRootComponent::findSupport() {
    auto& setup = *battleSetupInfo;
    // With an id of 0 or less, followerInfo stays null and followerClassId stays 0 as beginStartUp
    // left them.
    if (setup.followerId <= 0) return;
    followerClassId = setup.followerClassId;
    // The quest's own NPCs are asked first, then the followers on offer, then the picked ones. A
    // later table is looked into just while nothing has been found.
    followerInfo = table<NpcFollowerMaster>().GetFollower(setup.TargetQuestId(), setup.questPhase, setup.followerId);
    bool isKnownPlayer = Follower::Type::FRIEND == setup.followerType || Follower::Type::FOLLOW == setup.followerType;
    // Friends and followed players are looked up with their own type, and other types are replaced
    // by -1.
    auto type = isKnownPlayer ? setup.followerType : -1;
    if (auto offers = followerInfo ? nullptr : table<UserFollowerMaster>().getEntityFromId(userId()))
        followerInfo = offers->getFollowerInfo(setup.followerId, type);
    if (auto picked = followerInfo ? nullptr : table<PickupUserFollowerMaster>().getEntityFromId(userId()))
        followerInfo = picked->getFollowerInfo(setup.followerId, type);
}
bool PartyOrganizationRootComponent::IsGetFriendPoint() const {
    auto& rules = questRestrictionInfo;
    // An NPC battle without followers on its list gives no points. One that has some goes on to
    // the tests below.
    if (battleSetupInfo && rules && rules->IsNpcOnlyBattle() &&
        table<NpcFollowerMaster>()
            .GetQuestFollowerList(battleSetupInfo->TargetQuestId(), battleSetupInfo->questPhase)
            .empty())
        return false;
    if (!rules) return true;
    bool isWithoutPlayers = rules->IsNoSupportBattle() || rules->IsFixedMyServantSingleRestriction() ||
                            (rules->IsSupportOnly() && rules->IsSupportOnlyForceBattle());
    // Support only is no obstacle by itself; it counts against the points together with the forced
    // battle. Several NPCs, or NPCs alone, rule them out as well.
    return !isWithoutPlayers && !rules->IsNpcMulitipleOrOnly();
}
void PartyOrganizationRootComponent::findFriendPointCampaigns() {
    if (!IsGetFriendPoint()) return;
    // Needs battleSetupInfo, so this may be called for a quest and not for plain editing.
    auto running = table<EventQuestMaster>().GetEnabledEventCampaignForQuest(battleSetupInfo->TargetQuestId(),
                                                                             battleSetupInfo->questPhase, 0);
    friendPointCampaignEntityList =
        table<EventCampaignMaster>().getData(int32_t(CombineAdjustTarget::TYPE::QUEST_FP), running);
    for (auto& campaign : orEmpty(friendPointCampaignEntityList)) {
        // The highest value counts, not the sum, and campaigns with targets are left out. Values
        // 20 and 50 without targets and 80 with one give 50. The 80 stays in the list that
        // questOfRows passes to the rows.
        if (campaign->targetIds.isEmpty()) friendPointCampaignVal = std::max(friendPointCampaignVal, campaign->value);
    }
}

// ---- from the formation hub
void PartyOrganizationRootComponent::startForEditing(const Ref<Record>& data) {
    mainMenuMode = menuMode = MenuMode::SELECT_PARTY;
    menuKind = Kind::SELECT_PARTY;
    auto player = UserGameMaster::getSelfUserGame();
    activeDeckId = player ? player->activeDeckId : 0;
    auto jump = data.as<SceneJumpInfo>();
    // A jump that names a deck overrides the player's active one; its UserId field carries the
    // deck's id here. A jump with another name leaves the active deck selected.
    if (jump && jump->Name == "DeckId") activeDeckId = jump->UserId;
    // There are three cases: after the tutorial the events' bonuses are collected, before its
    // third step the guide starts, and in between neither happens, which leaves setupInfo2 null.
    if (TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_END))
        setupInfo2 = make<EventUpValSetupInfo>(table<EventMaster>().GetEventValUpEventIdList(false), false);
    else if (!TutorialFlag::IsProgressDone(TutorialFlag::Progress::_3))
        startOrganizationGuide();
    selectPartyNum = 0;
    SoundManager::playBgm(BgmManager::GetMainBgmName());
    setHeader(Back::CLOSE, Title::PARTY_ORGANIZATION);
}

void PartyOrganizationRootComponent::beginFinish() {
    partyListMenu->Init();
    partyOrganizationChangeMenu->Init();
    partyOrganizationMenu->Init();
    partyServantSelectMenu->Init();
    for (auto dialog : std::initializer_list<QuestionDialog*>{
             operationConfirmMenu, operationConfirmDeckMenu, operationConfirmDeck2Menu,
             partyOrganizationConfirmSupportMenu, partyOrganizationConfirmMyServantMenu,
             partyOrganizationConfirmCostumeMenu, partyOrganizationConfirmCopyMenu, operationCommandCardMenu,
             partyOrganizationRemoveSelectMenu, partyOrganizationRestrictionHelpDialog, partyOrganizationEventPointMenu,
             boostItemMenu})
        dialog->Init();
    deckNameInputMenu->Init();
    deckSelectMenu->Init();
    questInfoMenu->Init();
    // Undoes what startForQuest switched on, so the setting doesn't reach into other scenes.
    RandomLimitCountManager::EnableRandomLimitCount(false);
    releaseBackSkin(backSkinSprite);
    state = State::INIT;
    // SelectQuest and SelectParty build rows just when this list is empty. Clearing it makes the
    // next start read the stored parties again.
    baseDeckItemList.clear();
    followerInfo = nullptr;
    basePartyItem = partyItem = nullptr;
    // An empty list loads nothing and releases what was held.
    SetCacheAssetNameList({});
}
void PartyOrganizationRootComponent::beginResume() {
    // Coming back from the master formation, the change is applied to what is already here. If
    // that fails, or another scene was on top, everything is built anew.
    if (state != State::MASTER_FORMATION_SCENE || !applyMasterEquip()) restart();
}
void PartyOrganizationRootComponent::restart() {
    // A reference of its own is needed: beginStartUp takes data by reference and clears
    // masterFormationInfo before reading data again. Passing the member itself would lose it
    // halfway.
    Ref<Record> data = battleSetupInfo;
    if (!data) data = masterFormationInfo;
    beginFinish();
    beginStartUp(data);
    resumeMainMenuBar();
}
void PartyOrganizationRootComponent::SetCacheAssetNameList(const List<std::string>& list) {
    auto names = [](const List<std::string>& all) {
        return AssetManager::Names(orEmpty(all).begin(), orEmpty(all).end());
    };
    // The new names are loaded before the old ones are released, so an asset on both lists isn't
    // let go in between.
    if (list) AssetManager::loadAssetStorage(names(list), Callback());
    auto before = std::exchange(cacheAssetNameList, list);
    if (before) AssetManager::releaseAssetStorage(names(before));
}

// ---- tabs
void PartyOrganizationRootComponent::Init() {
    // Does nothing in a later state, so a repeated call can't throw the player out of a menu.
    if (state == State::INIT) state = State::INIT_TOP;
}
bool PartyOrganizationRootComponent::CheckTabKind() {
    // The event goes out as text, so the state machine must know the name letter for letter. The
    // default covers the quest modes other than support only.
    switch (menuMode) {
    case MenuMode::SUPPORT_ONLY_QUEST_START: sendMessage("MENU_SUPPORT_ONLY_QUEST_START"); break;
    case MenuMode::SELECT_PARTY: sendMessage("MENU_PARTY_SELECT"); break;
    case MenuMode::ORGANIZATION_CHANGE: sendMessage("MENU_PARTY_OGRANIZATION_CHANGE"); break;
    case MenuMode::ORGANIZATION_SWAP: sendMessage("MENU_PARTY_OGRANIZATION_SWAP"); break;
    default: sendMessage("MENU_QUEST_START");
    }
    return true;
}
PartyListViewItem::Quest PartyOrganizationRootComponent::questOfRows() const {
    return {followerInfo, followerClassId, bonuses(), questRestrictionInfo, friendPointCampaignEntityList};
}
static int32_t costMax() {
    auto player = UserGameMaster::getSelfUserGame();
    return player ? player->costMax : 0;
}
void PartyOrganizationRootComponent::buildSavedParties() {
    // Turns the -1 for no choice into the first row.
    selectPartyNum = std::max(selectPartyNum, 0);
    auto quest = questOfRows();
    for (auto& deck : table<UserDeckMaster>().getDeckList(userId())) {
        if (!deck) continue;
        // Counted by rows and not by decks, because null decks are skipped. With deck 11, a null
        // and deck 14, and activeDeckId 14, deck 14 becomes row 1 and selectPartyNum is 1.
        auto index = int32_t(baseDeckItemList.size());
        if (activeDeckId > 0 && deck->id == activeDeckId) selectPartyNum = index;
        baseDeckItemList.push_back(PartyListViewItem::ofDeck(menuKind, index, costMax(), *deck, quest));
    }
    // A number from a longer list falls back to the first row: 5 with three rows becomes 0.
    if (selectPartyNum >= int32_t(baseDeckItemList.size())) selectPartyNum = 0;
    // The id is used up here. A later build goes by selectPartyNum, so the player's newer choice
    // isn't overruled by the old deck.
    activeDeckId = 0;
}
bool PartyOrganizationRootComponent::buildEventParty() {
    auto& setup = *battleSetupInfo;
    auto stored = table<UserEventDeckMaster>().getDeckList(userId(), setup.eventId, setup.questId, setup.questPhase);
    auto deck = stored.empty() ? nullptr : stored[0];
    // The rules can be read without a test: chooseMode sets this mode just when there are some,
    // and the comparison on the left is made first.
    bool isOnlyNpcs =
        mainMenuMode == MenuMode::FIX_SUPPORT_ONLY_QUEST_START && !questRestrictionInfo->IsNpcEditablePos();
    // If the quest sets the whole party and no place can be edited, a stored deck is ignored and a
    // new one is made.
    bool isNew = !deck || isOnlyNpcs;
    if (isNew) deck = make<UserEventDeckEntity>(userId(), setup.eventId, 1, setup.userEquipId);
    bool isModified = false;
    auto quest = questOfRows();
    Party row;
    // The builders for own servants, limited numbers and NPCs report through isModified whether
    // they changed the deck. An ordinary event deck takes no such argument, so it stays false.
    switch (menuKind) {
    case Kind::NO_SUPPORT_QUEST_START:
    case Kind::SINGLE_MEMBER_QUEST_START:
        row = PartyListViewItem::ofOwnServants(isModified, menuKind, 0, costMax(), *deck, quest, isFirstChange);
        break;
    case Kind::NUM_RESTRICTION_QUEST_START:
    case Kind::NUM_AND_POSITION_RESTRICTION_QUEST_START:
        row = PartyListViewItem::ofLimitedNumber(isModified, menuKind, 0, costMax(), *deck, quest);
        break;
    case Kind::FIX_SUPPORT_ONLY_QUEST_START:
    case Kind::FIX_SUPPORT_QUEST_START:
        row = PartyListViewItem::ofNpcs(isModified, menuKind, 0, costMax(), *deck, quest, isNew);
        break;
    default: row = PartyListViewItem::ofEventDeck(menuKind, 0, costMax(), *deck, quest);
    }
    // An event party is the one row of its list, which is why the choice below goes back to 0.
    baseDeckItemList = {row};
    selectPartyNum = 0;
    activeDeckId = 0;
    return isModified;
}

// Whoever was looked at may look different now, in all parties that have him.
void PartyOrganizationRootComponent::modifyParties() {
    for (auto& party : baseDeckItemList) party->Modify();
}
void PartyOrganizationRootComponent::openList(State next) {
    // Set before the list opens, because OnMoveEnd decides by state what has been reached.
    state = next;
    modifyParties();
    // Read before opening and kept by value. If a fade covers the screen, it has to be lifted
    // first, and OnMoveEnd runs after that.
    auto covered = CommonUI::Instance()->maskFadeIsDisp();
    // No callback for taps is passed here. The list just moves in, and listenToList opens it again
    // with one when the move is over.
    partyListMenu->Open(menuKind, PartyListMenu::TutorialMode::NONE, baseDeckItemList, selectPartyNum,
                        next == State::INIT_SELECT_PARTY ? setupInfo2 : setupInfo, questRestrictionInfo, nullptr,
                        whileAlive([this, covered] {
                            if (!covered) return OnMoveEnd();
                            CommonUI::Instance()->maskFadein(EDIT_SCENE_FADE_TIME, whileAlive([this] { OnMoveEnd(); }));
                        }),
                        friendPointCampaignVal);
}
void PartyOrganizationRootComponent::listenToList(PartyListMenu::TutorialMode mode) {
    partyListMenu->Open(
        menuKind, mode, baseDeckItemList, selectPartyNum, bonuses(), questRestrictionInfo,
        [this](ListResult result, int32_t n, int32_t m) { OnSelectPartyList(result, n, m); }, nullptr,
        friendPointCampaignVal);
}
void PartyOrganizationRootComponent::closeList(State next) {
    // Set before closing, since OnMoveEnd looks at it when the list is gone.
    state = next;
    partyListMenu->Close(whileAlive([this] { OnMoveEnd(); }));
}
void PartyOrganizationRootComponent::BackToTab() {
    // Goes back one level at a time: an open change or swap menu is left first, and the list
    // closes when neither is open.
    if (partyOrganizationChangeMenu->IsOpen()) return BackOrganizationChange();
    if (partyOrganizationMenu->IsOpen()) return BackOrganizationSwap();
    closeList(State::QUIT_QUEST_START);
}
void PartyOrganizationRootComponent::SelectQuest() {
    setHeader(Back::BACK, Title::BATTLE_SETUP_CONFIRM);
    bool isModified = false;
    // Rows that exist are kept, so edits survive the way back from a submenu and nothing is stored
    // again.
    if (baseDeckItemList.empty()) {
        if (mainMenuMode == MenuMode::QUEST_START && !IsEventDeck())
            buildSavedParties();
        else
            isModified = buildEventParty();
    }
    if (isModified && isSaveDeck) { // what the quest made of the party is stored first
        // Storing ends in a second call of this method. The flag is false by then, so a party that
        // comes out modified once more is shown and not stored in an endless loop.
        isSaveDeck = false;
        return saveEventParty(*baseDeckItemList[0], [this](const std::string&) { SelectQuest(); });
    }
    // Ready again for the next time the quest modifies a party.
    isSaveDeck = true;
    openList(State::INIT_QUEST_START);
}
void PartyOrganizationRootComponent::SelectSupportOnlyQuest() {
    setHeader(Back::BACK, Title::BATTLE_SETUP_CONFIRM);
    // Built on each visit, unlike the other lists, from the player's equip and the support; no
    // stored deck goes into it.
    baseDeckItemList = {PartyListViewItem::ofSupportOnly(0, costMax(), battleSetupInfo->userEquipId, questOfRows())};
    activeDeckId = 0;
    selectPartyNum = 0;
    openList(State::INIT_SUPPORT_ONLY_QUEST_START);
}
void PartyOrganizationRootComponent::SelectParty() {
    setHeader(Back::CLOSE, Title::PARTY_ORGANIZATION);
    if (baseDeckItemList.empty()) buildSavedParties();
    openList(State::INIT_SELECT_PARTY);
}
void PartyOrganizationRootComponent::BackParty() {
    // Relies on the order of MenuMode: modes below SELECT_PARTY fade to black before the list
    // closes. openList then finds the mask up and fades in again.
    if (menuMode >= MenuMode::SELECT_PARTY) return closeList(State::QUIT_SELECT_PARTY);
    CommonUI::Instance()->maskFadeout(MaskFade::Kind::BLACK, EDIT_SCENE_FADE_TIME,
                                      whileAlive([this] { closeList(State::QUIT_SELECT_PARTY); }));
}

void PartyOrganizationRootComponent::OnMoveEnd() {
    using Loader = ServantAssetLoadManager;
    switch (state) {
    case State::INIT_QUEST_START: {
        // While a tutorial mode is set, menuMode is left as it is.
        if (tutorialMode == TutorialMode::NONE) menuMode = mainMenuMode;
        state = State::INPUT_QUEST_START;
        // The assets taken in advance for this move are released now that it is over.
        SetCacheAssetNameList({});
        if (tutorialState == TutorialState::INIT)
            EndTutorialFollowerGuideNotification1();
        else
            listenToList(PartyListMenu::TutorialMode::NONE);
        auto loader = Loader::Instance(); // who plays the quest again knows its rules, and starts it at once
        // Both must hold: the scene was entered by a retry, and the retry button was what led
        // here.
        bool isAgain =
            loader && loader->IsRetryTransition() && loader->retryStatus() == Loader::RetryStatus::RetryButtonPressed;
        // The exchange stands first so that the flag is cleared even without rules or on a retry.
        // The help therefore comes up on the first arrival at most.
        if (std::exchange(isFirstChange, false) && questRestrictionInfo && !isAgain) {
            partyListMenu->SetSelectItemEnable(false);
            restrictionHelpList = questRestrictionInfo->GetDialogList();
            restrictionHelpCount = 0;
            OpenRestrictionHelpDialog();
        }
        sendMessage("END_ACTION");
        // Acts as a tap on start for the remembered party. It needs the INPUT state set above, or
        // it would be ignored, and END_ACTION goes first so that the move is finished before the
        // start sends its own events.
        if (isAgain) OnSelectPartyList(ListResult::START, selectPartyNum, selectPartyMemberNum);
        return;
    }
    case State::INIT_SUPPORT_ONLY_QUEST_START:
        menuMode = MenuMode::SUPPORT_ONLY_QUEST_START;
        state = State::INPUT_SUPPORT_ONLY_QUEST_START;
        listenToList(PartyListMenu::TutorialMode::NONE);
        SetCacheAssetNameList({});
        return sendMessage("END_ACTION");
    case State::INIT_SELECT_PARTY:
        menuMode = MenuMode::SELECT_PARTY;
        state = State::INPUT_SELECT_PARTY;
        // If the guide opens the list itself, it must not be opened a second time here.
        if (!openTabOfGuide()) listenToList(PartyListMenu::TutorialMode::NONE);
        SetCacheAssetNameList({});
        return sendMessage("END_ACTION");
    case State::QUIT_QUEST_START:
    case State::QUIT_SUPPORT_ONLY_QUEST_START:
    case State::QUIT_SELECT_PARTY:
    case State::QUIT_ORGANIZATION_CHANGE:
    case State::QUIT_ORGANIZATION_SWAP: state = State::INIT_TOP; return sendMessage("END_ACTION");
    default: return;
    }
}

// ---- what the player wants of the list
void PartyOrganizationRootComponent::refuse() {
    SoundManager::playSystemSe(SystemSeKind::WARNING);
    RecoverInputShowMenu();
}
void PartyOrganizationRootComponent::center() { partyListMenu->SetCenterItem(selectPartyNum, false); }
void PartyOrganizationRootComponent::RecoverInputShowMenu() {
    // OnSelectPartyList may have stored a negative number; the list is opened with a real row.
    selectPartyNum = std::max(selectPartyNum, 0);
    // The menu is picked by state, so state must be back at its INPUT value before this is called.
    // In other states nothing happens.
    if (isOneOf(state, {State::INPUT_QUEST_START, State::INPUT_SUPPORT_ONLY_QUEST_START, State::INPUT_SELECT_PARTY}))
        listenToList(PartyListMenu::TutorialMode::NONE);
    else if (state == State::INPUT_ORGANIZATION_CHANGE)
        listenToChange(Change::Mode::NONE, -1);
    else if (state == State::INPUT_ORGANIZATION_SWAP)
        listenToSwap();
}
void PartyOrganizationRootComponent::OnSelectPartyList(ListResult result, int32_t n, int32_t m) {
    // Results that arrive after the state has moved on are dropped, before they can overwrite the
    // chosen party.
    if (!isOneOf(state, {State::INPUT_QUEST_START, State::INPUT_SUPPORT_ONLY_QUEST_START, State::INPUT_SELECT_PARTY}))
        return;
    selectPartyNum = n;
    changePartyMode = Change::Mode::NONE;
    selectPartyMemberNum = m;
    basePartyItem = n < 0 ? nullptr : partyListMenu->GetItem(n);
    // Work goes on with the clone, while basePartyItem refers to the row itself for comparison.
    partyItem = basePartyItem ? basePartyItem->Clone() : nullptr;
    // The choice is stored above, but nothing is sent and the list isn't opened for input again.
    if (result == ListResult::CANCEL) return;
    bool isLocked = isOneOf(menuKind, {Kind::SUPPORT_ONLY_QUEST_START, Kind::SINGLE_MEMBER_QUEST_START});
    bool isChanging = isOneOf(result, {ListResult::CHANGE, ListResult::SWAP, ListResult::REMOVE, ListResult::DECK_NAME,
                                       ListResult::DECK_COPY, ListResult::EDIT, ListResult::DETAIL_SERVANT});
    bool needsParty = result != ListResult::CHANGE && result != ListResult::MODIFY_STATUS;
    // SWAP is refused in a support-only quest, and also with n = -1, since there is no party then.
    // MODIFY_STATUS with -1 goes through, as it works on the whole list.
    if ((isLocked && isChanging) || (needsParty && !partyItem)) return refuse();

    auto go = [this](MenuMode next, const char* event) {
        // Must precede the event, because CheckTabKind reads menuMode to choose its message.
        menuMode = next;
        sendMessage(event);
    };
    switch (result) {
    case ListResult::DECIDE: {
        auto condition = partyItem->GetDeckCondition();
        // An incomplete party, or one above the cost, may still be picked here. Conditions that
        // aren't named are refused.
        if (!isOneOf(condition, {Condition::OK, Condition::EMPTY_DECK_MEMBER, Condition::LEADER_ONLY_DECK_MEMBER,
                                 Condition::SHORTAGE_DECK_MEMBER, Condition::LEAVE_SERVANT, Condition::COST_OVER}))
            return refuse();
        center();
        if (menuKind == Kind::SELECT_PARTY) return sendMessage("CLICK_DECIDE");
        // Holds the party's assets during the move; OnMoveEnd lets go of them on arrival.
        SetCacheAssetNameList(partyItem->GetAssetNameList());
        return go(mainMenuMode, "CLICK_QUEST");
    }
    case ListResult::CHANGE:
        center();
        partyOrganizationChangeMenu->Init();
        return go(MenuMode::ORGANIZATION_CHANGE, "CLICK_CHANGE");
    case ListResult::SWAP:
        center();
        // Puts the menu back to INIT, so its next Open takes the new rules and bonuses and doesn't
        // pass for a return.
        partyOrganizationMenu->Init();
        return go(MenuMode::ORGANIZATION_SWAP, "CLICK_SWAP");
    case ListResult::REMOVE:
        changePartyMode = Change::Mode::SELECT_SERVANT;
        partyListMenu->ForceSetCenterItem(selectPartyNum);
        return chooseRemoval(partyItem, true);
    case ListResult::DECK_NAME: center(); return sendMessage("CLICK_DECK_NAME");
    case ListResult::DECK_COPY: center(); return sendMessage("CLICK_DECK_COPY");
    case ListResult::EDIT:
        center();
        SetCacheAssetNameList(partyItem->GetAssetNameList());
        // menuMode changes and menuKind doesn't. That is how OnClickBack knows later that there is
        // a quest to go back to.
        return go(MenuMode::SELECT_PARTY, "CLICK_EDIT");
    case ListResult::START: center(); return checkStart();
    case ListResult::MASTER_FORMATION: return sendMessage("CLICK_MASTER_FORMATION");
    case ListResult::MASTER_LIMIT_FORMATION: {
        Ref<EventEquipSkillReleaseEntity> lent;
        if (questRestrictionInfo)
            table<EventEquipSkillReleaseMaster>().tryGetOpenEventEquipSkillReleaseEntity(questRestrictionInfo->eventId,
                                                                                         lent);
        // Refused when no equip is lent for the event, or when the lent one is forced and leaves
        // no choice.
        if (!lent || lent->isForceOverwrite()) return refuse();
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
        partyListMenu->UpdateEventLimitEquip(selectPartyNum);
        partyListMenu->SetEventLimitEquipSetting(); // he may go back once more before he sets out
        return RecoverInputShowMenu();
    }
    case ListResult::INFOMATION: center(); return sendMessage("CLICK_INFOMATION");
    case ListResult::EVENT_POINT: center(); return sendMessage("CLICK_EVENT_POINT");
    case ListResult::COMMAND_CARDS:
        center();
        return operationCommandCardMenu->Open(
            PartyOrganizationCommandCardMenu::Kind::NORMAL, partyItem, whileAlive([this](int32_t) {
                operationCommandCardMenu->Close(whileAlive([this] { RecoverInputShowMenu(); }));
            }));
    case ListResult::MODIFY_STATUS: modifyParties(); return RecoverInputShowMenu();
    case ListResult::DETAIL_SERVANT:
        // The support has no entry to the change menu this way. The member is used untested, so m
        // must be a real place.
        if (partyItem->GetMember(m)->IsFollower()) return refuse();
        center();
        changePartyMode = Change::Mode::DETAIL_SERVANT;
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
        partyOrganizationChangeMenu->Init();
        return go(MenuMode::ORGANIZATION_CHANGE, "CLICK_CHANGE");
    case ListResult::QUEST_INFORMATION: center(); return ShowQuestInformation();
    default: return tapMember(result, m);
    }
}

// ---- a tap on a member
bool PartyOrganizationRootComponent::isRefused(ListResult result, const PartyOrganizationListViewItem& member) const {
    bool isEquip = result == ListResult::CHANGE_EQUIP;
    switch (menuKind) {
    // Just the support may be tapped here, and not for its equipment.
    case Kind::SUPPORT_ONLY_QUEST_START: return isEquip || !member.IsFollower();
    case Kind::SINGLE_MEMBER_QUEST_START: return member.IsFixedMyServantSingle();
    case Kind::NUM_RESTRICTION_QUEST_START:
    // Equipment may still be changed on a barred place: CHANGE_EQUIP there gives false, while a
    // tap for the servant gives true.
    case Kind::NUM_AND_POSITION_RESTRICTION_QUEST_START: return !isEquip && member.IsServantNumRestriction();
    case Kind::FIX_SUPPORT_QUEST_START:
        return member.IsFixMultipleNpc() || member.IsFixMultipleNpcRestriction() || member.IsServantNumRestriction();
    case Kind::FIX_SUPPORT_ONLY_QUEST_START: return true;
    case Kind::SELECT_PARTY: return member.IsFollower();
    default: return false;
    }
}
void PartyOrganizationRootComponent::tapMember(ListResult result, int32_t m) {
    auto& member = *partyItem->GetMember(m);
    if (isRefused(result, member)) return refuse();
    center();
    // Asking for equipment on a place without a servant of the player leads to the choice of a
    // servant.
    bool isForEquip = result == ListResult::CHANGE_EQUIP && member.UserServant();
    changePartyMode = isForEquip ? Change::Mode::SELECT_EQUIP : Change::Mode::SELECT_SERVANT;
    // The support is chosen elsewhere, so it gets an event of its own; the player's places go on
    // to the change menu.
    if (!member.IsFollower()) return SendPlayMarkerEventForChange();
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    sendMessage("CLICK_FOLLOWER");
}

// ---- windows over the menu
bool PartyOrganizationRootComponent::showOverlay(State overlay, const std::function<void()>& open) {
    // Without a party nothing opens, but the state machine still gets MENU_CANCEL, so it doesn't
    // wait for a window.
    if (!partyItem) {
        RecoverInputShowMenu();
        sendMessage("MENU_CANCEL");
        return false;
    }
    // Saved before open() runs, because open() may end the overlay at once, as
    // ShowQuestInformation does when there is nothing to show.
    showBackupState = state;
    state = overlay;
    open();
    return true;
}
void PartyOrganizationRootComponent::endOverlay() {
    // First the state, then the input: RecoverInputShowMenu finds the menu by state and would do
    // nothing while it still names the overlay.
    state = showBackupState;
    RecoverInputShowMenu();
    sendMessage("MENU_CANCEL");
}
bool PartyOrganizationRootComponent::ShowInfomation() {
    return showOverlay(State::INPUT_INFOMATION, [this] {
        CommonUI::Instance()->OpenClassCompatibilityMenu(whileAlive(
            [this] { CommonUI::Instance()->CloseClassCompatibilityMenu(whileAlive([this] { endOverlay(); })); }));
    });
}
bool PartyOrganizationRootComponent::ShowEventPoint() {
    return showOverlay(State::INPUT_EVENT_POINT, [this] {
        partyOrganizationEventPointMenu->Open(*partyItem, whileAlive([this] {
            partyOrganizationEventPointMenu->Close();
            endOverlay();
        }));
    });
}
void PartyOrganizationRootComponent::ShowQuestInformation() {
    showOverlay(State::QUEST_INFORMATION, [this] {
        auto ended = whileAlive([this](bool) { questInfoMenu->Close(whileAlive([this] { endOverlay(); })); });
        // Without a quest, or with nothing to tell about it, no window will ever call back, so the
        // overlay ends right here.
        if (!battleSetupInfo || !questInfoMenu->Open(battleSetupInfo->questId, ended)) endOverlay();
    });
}

// ---- leaving
bool PartyOrganizationRootComponent::IsNotSelectSupportAfterScript() const {
    auto rules = battleSetupInfo ? battleSetupInfo->questRestrictionInfo : nullptr;
    // True when a script ran before the party choice and the rules set the support or a single
    // servant. OnClickBack then asks before leaving, and SceneBack sets IsAutoResume.
    return rules && battleSetupInfo->isScriptBeforePartySelect &&
           (rules->IsNpcMulitipleOrOnly() || rules->IsFixedMyServantSingleRestriction());
}
void PartyOrganizationRootComponent::OnClickBack() {
    auto back = [this](const char* event) {
        SoundManager::playSystemSe(SystemSeKind::CANCEL);
        sendMessage(event);
    };
    switch (state) {
    case State::INPUT_QUEST_START:
    case State::INPUT_SUPPORT_ONLY_QUEST_START: {
        if (!IsNotSelectSupportAfterScript()) return back("CLICK_BACK");
        // The text depends on what was spent: 0 gives the one for no AP, 10 the other.
        auto message = TerminalPramsManager::lastPlayQuestConsumeAp < 1
                           ? "FOLLOWER_SELECT_BACK_TO_QUEST_NO_AP_CONSUME_AP0"
                           : "FOLLOWER_SELECT_BACK_TO_QUEST_NO_AP_CONSUME";
        constexpr int32_t FontSize = 27;
        return CommonUI::Instance()->OpenConfirmDialog(text("FOLLOWER_SELECT_BACK_TITLE"), text(message),
                                                       text("COMMON_CONFIRM_YES"), text("COMMON_CONFIRM_NO"),
                                                       whileAlive([this](bool isDecide) {
                                                           CommonUI::Instance()->CloseConfirmDialog();
                                                           if (isDecide)
                                                               sendMessage("CLICK_BACK");
                                                           else
                                                               RecoverInputShowMenu();
                                                       }),
                                                       {.fontSize = FontSize});
    }
    case State::INPUT_SELECT_PARTY:
        // In the guide the arrow has to close and the mask has to go before the event is sent.
        if (tutorialState == TutorialState::SELECT_RETURN) {
            SoundManager::playSystemSe(SystemSeKind::CANCEL);
            return CommonUI::Instance()->CloseTutorialArrowMark(whileAlive([this] {
                if (tutorialMaskBase) tutorialMaskBase->isActive(false);
                sendMessage("CLICK_BACK");
            }));
        }
        if (menuKind == Kind::SELECT_PARTY) return back("CLICK_BACK");
        // A quest is waiting behind the editing, so menuMode returns to the quest's mode before
        // the event goes out.
        menuMode = mainMenuMode;
        return back("CLICK_BACK_QUEST");
    // Goes the same way as the menu's own cancel button, including its test for locked input.
    case State::INPUT_ORGANIZATION_CHANGE: return partyOrganizationChangeMenu->OnClickCancel();
    case State::INPUT_ORGANIZATION_SWAP: return partyOrganizationMenu->OnClickCancel();
    case State::INPUT_ORGANIZATION_CHANGE_SERVANT_SELECT:
    case State::INPUT_ORGANIZATION_SWAP_SERVANT_SELECT:
        SoundManager::playSystemSe(SystemSeKind::CANCEL);
        // Passing nullptr ends the selection without a servant.
        return endServantSelect(state == State::INPUT_ORGANIZATION_SWAP_SERVANT_SELECT, nullptr);
    default: return;
    }
}
bool PartyOrganizationRootComponent::SceneBack(bool isSetChildFollower) {
    state = State::QUIT_SCENE;
    // Has to come before the exchange below, since the test reads battleSetupInfo.
    if (IsNotSelectSupportAfterScript()) TerminalPramsManager::IsAutoResume = true;
    // The member is emptied, and the local reference keeps the setup to be handed to the scene
    // below.
    auto setup = std::exchange(battleSetupInfo, nullptr);
    // With no scene to return to, Formation is tried first, and Terminal just when that transition
    // is turned down.
    if (!MeridelSceneManager::IsStackScene())
        return MeridelSceneManager::transitionScene(SceneList::Type::Formation, MeridelSceneManager::FadeType::BLACK) ||
               MeridelSceneManager::transitionScene(SceneList::Type::Terminal, MeridelSceneManager::FadeType::BLACK);
    if (setup) {
        auto row = partyListMenu->GetCenterItem();
        // Remembers the row in the middle, so startForQuest can select that deck on the next
        // visit. Rows without a stored deck leave the old id.
        if (mainMenuMode == MenuMode::QUEST_START && row && row->DeckId() > 0) setup->deckId = row->DeckId();
        setup->isChildFollower = isSetChildFollower;
    }
    return MeridelSceneManager::popScene(MeridelSceneManager::FadeType::BLACK, setup);
}
bool PartyOrganizationRootComponent::MasterFormationScene() {
    // beginResume recognises the return by this state. The old one is kept for endOverlay in case
    // the scene can't be opened.
    showBackupState = std::exchange(state, State::MASTER_FORMATION_SCENE);
    if (partyItem) {
        if (mainMenuMode == MenuMode::QUEST_START && battleSetupInfo) battleSetupInfo->deckId = partyItem->DeckId();
        // A support-only party has no stored deck, so the equip's id is handed over and no deck
        // id. Otherwise the name tells whether the deck belongs to an event.
        if (mainMenuMode == MenuMode::SUPPORT_ONLY_QUEST_START)
            masterFormationInfo = make<SceneJumpInfo>("UserEquipId", partyItem->UserEquipId());
        else
            masterFormationInfo = make<SceneJumpInfo>(usesEventParty() ? "EventDeckId" : "DeckId", partyItem->DeckId(),
                                                      partyItem->DeckNum(), partyItem->UserEquipId());
    }
    if (MeridelSceneManager::pushScene(SceneList::Type::MasterFormation, MeridelSceneManager::FadeType::BLACK,
                                       masterFormationInfo))
        return true;
    // The scene wasn't pushed, so the former state and its input come back.
    endOverlay();
    return false;
}
}
