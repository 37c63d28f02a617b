/*
 * Runs the screen on which the player picks a supporting party member before a battle.
 * beginStartUp() takes the BattleSetupInfo and either skips straight to the party screen or
 * prepares the view; events to the state machine then lead to the request for the list, to Init(),
 * and to the ways out. The state field decides which input counts: rows are taken only in
 * INPUT_SHOW_FOLLOWER, which listen() sets. The choice is written into battleSetupInfo, which
 * travels to the next scene and may come back changed in beginResume().
 */
#include "game/friends/follower_root_component.h"
#include "engine/core/answer.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/battle/data/battle_setup_info.h"
#include "game/common/scene_jump_info.h"
#include "game/common/tutorial_flag.h"
#include "game/friends/follower_quest_infomation_draw.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_campaign.h"
#include "game/masterdata/tables/event/event_quest.h"
#include "game/masterdata/tables/event/event_tutorial.h"
#include "game/masterdata/tables/quest/npc_follower.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/quest/quest_restriction_info.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/net/network_manager.h"
#include "game/net/reply.h"
#include "game/net/requests/follower_list_request.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/bgm_manager.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/ask_player.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/asset_textures.h"
#include "game/userdata/friends.h"
#include "game/userdata/random_limit_count_manager.h"
#include "game/userdata/user_deck.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(FollowerRootComponent, backSkinSprite, followerQuestInfomationDraw, operationItemListViewManager,
       infomationLabel, refreshButtonBase, tutorialMaskBase2, titleInfo)
CALLABLE(FollowerRootComponent, RequestFollowerList, Init, Quit, StartBattleSetupMenu, StartSupportInfoMenu,
         ReturnQuestMenu, ReturnBattleSetupMenu, OnClickBack)

using Fade = MeridelSceneManager::FadeType;
static void say(SystemSeKind sound) { SoundManager::playSystemSe(sound); }
static void drawPicturesAnew() { // chance decides again what servants look like
    RandomLimitCountManager::EnableRandomLimitCount(false);
    RandomLimitCountManager::EnableRandomLimitCount(true);
}

// ---- the way in
void FollowerRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    // The list reports taps on its rows here; which of them count is decided by the state.
    operationItemListViewManager->onResult = [this](ResultKind kind, int32_t index) {
        OnSelectFollowerItem(kind, index);
    };
    titleInfo->SetBackBtnAct(whileAlive([this] { OnClickBack(); }));
    MeridelSceneManager::endInitialize(this);
}
// One of the three rules is enough. beginStartUp() then skips the list, and beginResume() goes
// back to the quests instead of showing one.
bool FollowerRootComponent::takesNoSupport() const {
    auto& rules = *battleSetupInfo->questRestrictionInfo;
    return rules.IsNoSupportBattle() || rules.IsFixedMyServantSingleRestriction() || rules.IsSupportOnlyForceBattle();
}
bool FollowerRootComponent::offersNothing() const { // the quest brings its own, or wants nobody else's and has none
    auto& setup = *battleSetupInfo;
    // The phase and its followers are looked up by TargetQuestId(), which need not be questId.
    auto phase = table<QuestPhaseMaster>().getEntityFromId(setup.TargetQuestId(), setup.questPhase);
    return setup.questRestrictionInfo->IsNpcMulitipleOrOnly() ||
           (phase && phase->isNpcOnly &&
            table<NpcFollowerMaster>().GetQuestFollowerList(setup.TargetQuestId(), setup.questPhase).empty());
}
// The prologue keeps whatever is playing, and so does a quest whose script ran before, as long as
// something plays. Otherwise the quest's own piece is played.
static void playMusic(const BattleSetupInfo& setup) {
    if (setup.questId == BalanceConfig::PrologueQuestId) return;
    if (setup.isScriptBeforePartySelect && !SoundManager::getBgmName().empty()) return; // that of the story
    auto quest = table<QuestMaster>().getEntityFromId(setup.questId);
    auto name = quest ? quest->GetBgmName(setup.warId).value_or("") : "";
    // Without a quest, or with a quest that names no piece, the name is empty and the main music
    // takes over.
    SoundManager::playBgm(name.empty() ? BgmManager::GetMainBgmName() : name);
}
// The beginners' tutorial comes first: until it has ended the answer is FRIEND, whatever the
// quest. After that, NPC needs both the quest and the phase from the constants to match; another
// phase of the same quest gives NONE.
FollowerRootComponent::Guide FollowerRootComponent::findGuide() const {
    if (!TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_END)) return Guide::FRIEND;
    auto& constants = table<ConstantMaster>();
    bool isForIt = constants.GetValue("TUTORIAL_SUPPORT_QUEST_ID") == battleSetupInfo->questId &&
                   constants.GetValue("TUTORIAL_SUPPORT_QUEST_PHASE") == battleSetupInfo->questPhase;
    return isForIt ? Guide::NPC : Guide::NONE;
}
void FollowerRootComponent::beginStartUp(const Ref<Record>& data) {
    battleSetupInfo = data.as<BattleSetupInfo>();
    // Set back here, so that no choice or guide from an earlier visit is carried into this one.
    selectItemNum = -1;
    isSkipped = isAfterGuide = false;
    guideMode = Guide::NONE;
    // The methods below use both without asking, so without them the only way is back.
    if (!battleSetupInfo || !battleSetupInfo->questRestrictionInfo) {
        ReturnQuestMenu();
        return;
    }
    RandomLimitCountManager::EnableRandomLimitCount(true);
    playMusic(*battleSetupInfo);
    titleInfo->setTitleInfo(myFSM, TitleInfoControl::BackKind::BACK, TitleInfoControl::TitleKind::FOLLOWER);
    titleInfo->setBackBtnEnable(true);
    operationItemListViewManager->prepare(*battleSetupInfo);
    // A negative rest time in the configuration takes the refresh button away.
    refreshButtonBase->isActive(BalanceConfig::FollowerRefreshRestTime >= 0);
    if (takesNoSupport()) return skip();
    guideMode = findGuide();
    // During the beginners' tutorial the list appears only once step _3 is done. This check needs
    // guideMode, so findGuide() has to run before it.
    if (guideMode == Guide::FRIEND && !TutorialFlag::IsProgressDone(TutorialFlag::Progress::_3)) return skip();
    if (offersNothing()) return skip();
    auto quest = table<QuestMaster>().getEntityFromId(battleSetupInfo->questId); // which may have begun by itself
    infomationLabel->text(guideMode == Guide::FRIEND ? ""
                                                     : LocalizationManager::Format("FOLLOWER_SELECT_EXPLANATION",
                                                                                   quest ? quest->getQuestName() : ""));

    // Has to come before createList(), which passes the two sums on to the rows.
    countFriendPoints();
    followerQuestInfomationDraw->SetInfomation(battleSetupInfo->questRestrictionInfo);
    showBackSkin(backSkinSprite, whileAlive([this] {
                     // The base class carries on only after the back picture and then the atlas
                     // have arrived. whileAlive ties both callbacks to the life of this component.
                     AtlasManager::LoadOutGameAtlas(whileAlive([this] { SceneRootComponent::beginStartUp(); }));
                 }));
}
void FollowerRootComponent::skip() {
    // Remembered for beginResume(): no list was made on this way, so coming back must lead on to
    // another scene.
    isSkipped = true;
    guideMode = Guide::NONE;
    StartBattleSetupMenu();
}
// Both ways end in the same event, so the state machine needs one step only. The reply's text is
// ignored, and the event is sent whatever it says.
void FollowerRootComponent::RequestFollowerList() {
    auto request = NetworkManager::getRequest<FollowerListRequest>(
        whileAlive([this](const std::string&) { sendMessage("REQUEST_OK"); })); // the list shows what there is
    if (request->checkExpirationDate()) {
        sendMessage("REQUEST_OK");
        return;
    }
    request->beginRequest(false, battleSetupInfo->questId, battleSetupInfo->questPhase);
}

// ---- the list
void FollowerRootComponent::countFriendPoints() { // that the player's own party brings
    auto& setup = *battleSetupInfo;
    auto& rules = *setup.questRestrictionInfo;
    // Cleared first, since the returns below leave without a party to count.
    friendPointUpVal = friendPointUpMaxVal = 0;
    auto deck = table<UserDeckMaster>().getEntityFromId(setup.deckId);
    if (deck) rules.SetDeckInfo(*deck);
    Ref<PartyEntity> party = deck;
    // These rules play with an event deck. If none is stored, party becomes empty and nothing is
    // counted, rather than falling back on the normal deck.
    if (rules.IsServantNum() || rules.IsNpcMulitipleOrOnly() || rules.GetUserEventDeckNum() > 0) {
        auto decks = table<UserEventDeckMaster>().getDeckList(userId(), setup.eventId, setup.questId, setup.questPhase);
        party = decks.empty() ? nullptr : decks[0];
    } else if (rules.IsSupportOnly()) {
        return;
    }
    if (!party) return;
    int32_t added = 0;
    for (int32_t i = 0; i < BalanceConfig::DeckMemberMax; ++i) {
        auto servant = party->GetUserServant(i);
        if (!servant) continue;
        auto worn = party->GetEquipList(i);
        auto value = servant->getFriendPointUpVal(worn);
        auto kind = servant->getFriendPointUpType(worn);
        // Of the first kind only the highest value counts, while those of the second add up.
        // Servants with 50 and 75 of the first and twice 10 of the second give a maximum of 75 and
        // a total of 95.
        if (kind == FuncList::TYPE::FRIEND_POINT_UP) friendPointUpMaxVal = std::max(friendPointUpMaxVal, value);
        if (kind == FuncList::TYPE::FRIEND_POINT_UP_DUPLICATE) added += value;
    }
    friendPointUpVal = friendPointUpMaxVal + added;
}
// Builds the list anew from the present setup and sums. Init(), refreshList() and a resumed NPC
// guide come through here, so what the rows need belongs into the offer.
void FollowerRootComponent::createList() {
    auto& setup = *battleSetupInfo;
    auto offer = make<FollowerOffer>();
    offer->questId = setup.TargetQuestId();
    offer->questPhase = setup.questPhase;
    offer->friendPointUpVal = friendPointUpVal;
    offer->friendPointUpMaxVal = friendPointUpMaxVal;
    offer->setupInfo = setup.eventUpValSetupInfo;
    offer->questRestrictionInfo = setup.questRestrictionInfo;
    // First the campaigns that run for this quest and phase, then of these the ones of kind
    // QUEST_FP.
    auto running = table<EventQuestMaster>().GetEnabledEventCampaignForQuest(offer->questId, offer->questPhase, 0);
    offer->friendPointCampaigns =
        table<EventCampaignMaster>().getData(int32_t(CombineAdjustTarget::TYPE::QUEST_FP), running);
    operationItemListViewManager->gameObject().isActive(true);
    operationItemListViewManager->CreateList(offer);
}
void FollowerRootComponent::Init() {
    // Quit() sets INIT again; until then a repeated event must not build a second list over the
    // one shown.
    if (state != State::INIT) return;
    // Input stays off while the list slides in and the guide speaks; listen() turns it on.
    operationItemListViewManager->IsInput(false);
    createList();
    // An index from an earlier list says nothing about the rows of this one.
    selectItemNum = -1;
    if (operationItemListViewManager->ItemSum() == 0) return sendMessage("MENU_SELECT_ITEM"); // the quest goes on alone
    state = State::INIT_SHOW_FOLLOWER;
    operationItemListViewManager->slideIn(whileAlive([this] { OnMoveEnd(); }));
}
void FollowerRootComponent::OnMoveEnd() {
    // The player may have gone back while the list was sliding; leaving has then changed the
    // state, and no guide must start.
    if (state == State::INIT_SHOW_FOLLOWER) run(guide());
}
// The two belong together: the list reports taps only with its input on, and
// OnSelectFollowerItem() drops them in other states.
void FollowerRootComponent::listen() {
    state = State::INPUT_SHOW_FOLLOWER;
    operationItemListViewManager->IsInput(true);
}
static bool canBeChosen(const FollowerSelectItemListViewItem& row) {
    return row.SvtId() > 0 && !row.IsQuestRestriction();
}
// Speaks to the player before the list takes input: first the guide, if there is one, otherwise a
// tutorial of the event, if one is due. Each co_await waits until the player or the dialog is
// done, and listen() comes last, so no row can be chosen underneath.
Task FollowerRootComponent::guide() {
    auto& ui = *CommonUI::Instance();
    auto& setup = *battleSetupInfo;
    auto& list = *operationItemListViewManager;
    bool canFollow = std::ranges::any_of(list.ObjectList(), [](auto cell) { // the first row is the one it points at
        auto row = cell->template GetItem<FollowerSelectItemListViewItem>();
        return row && row->SortIndex() == 0 && canBeChosen(*row);
    });
    // The arrow would point at a row that refuses to be chosen and leave the player stuck, so the
    // guide is dropped.
    if (guideMode == Guide::NPC && !canFollow) guideMode = Guide::NONE;
    list.scrollView->isEnabled(guideMode != Guide::NPC); // the row stays where the masks leave it open
    // isAfterGuide keeps the guide from speaking twice; beginResume() clears it when the NPC guide
    // starts over.
    if (guideMode != Guide::NONE && !isAfterGuide) {
        auto message = text(guideMode == Guide::NPC ? "TUTORIAL_MESSAGE_FOLLOWER2" : "TUTORIAL_MESSAGE_FOLLOWER1");
        co_await answer<Told>([&](auto tell) {
            ui.OpenTutorialNotificationDialog(message, TutorialFlag::Id::NULL_, [tell]() mutable { tell(); });
        });
        if (guideMode == Guide::NPC) {
            // Mask and arrow stay after the wait below; choose() takes both away.
            tutorialMaskBase2->isActive(true);
            co_await answer<Told>([&](auto tell) {
                ui.OpenTutorialArrowMark(Vec2(-20, 100), 0.0f, Rect(-500, -14, 1000, 150),
                                         [tell]() mutable { tell(); });
            });
        } else {
            // With the FRIEND guide there is no way back until a row is chosen; choose() turns the
            // button on again.
            titleInfo->setBackBtnEnable(false);
        }
        isAfterGuide = true;
    } else if (EventTutorialMoment now{setup.TargetQuestId(), setup.questPhase};
               EventTutorialMaster::IsTutorialAvailable(setup.eventId, EventTutorialMaster::OpenType::ON_SUPPORT_SELECT,
                                                        now)) {
        co_await answer<Told>([&](auto tell) {
            EventTutorialMaster::CheckTutorial(
                setup.eventId, EventTutorialMaster::OpenType::ON_SUPPORT_SELECT, [tell]() mutable { tell(); }, now);
        });
    }
    listen();
}

// ---- what the player does with a row
void FollowerRootComponent::refuse() {
    say(SystemSeKind::WARNING);
    // Also brings the state back to INPUT_SHOW_FOLLOWER when a scene could not be pushed after the
    // state had been changed.
    listen();
}
void FollowerRootComponent::OnSelectFollowerItem(ResultKind kind, int32_t index) {
    if (state != State::INPUT_SHOW_FOLLOWER) return;
    selectItemNum = index;
    // Refreshing concerns the whole list, so it comes before the check for a chosen row.
    if (kind == ResultKind::REFRESH) {
        run(refreshList());
        return;
    }
    auto item = chosen();
    if (!item) return refuse();
    bool isGuided = guideMode != Guide::NONE;
    switch (kind) {
    // An empty row, or one that the quest's rules exclude, gives the warning sound instead of a
    // choice.
    case ResultKind::NONE: return canBeChosen(*item) ? choose() : refuse();
    case ResultKind::SERVANT_STATUS: return isGuided || item->IsNpc() || item->SvtId() < 1 ? refuse() : showServant();
    case ResultKind::SUPPORT_INFO:
        // The NPC guide refuses this for all rows; without a guide only NPC rows are refused.
        if (guideMode == Guide::NPC || (!isGuided && item->IsNpc())) return refuse();
        say(SystemSeKind::DECIDE);
        return sendMessage("MENU_SHOW_SUPPORT");
    case ResultKind::SERVANT_EQUIP_STATUS: return isGuided ? refuse() : showEquip();
    // The remaining kinds are skills, counted from SERVANT_SKILL1_STATUS: that kind gives place 0,
    // the one after it place 1.
    default: return showSkill(int32_t(kind) - int32_t(ResultKind::SERVANT_SKILL1_STATUS));
    }
}
// Without the NPC guide the event goes out at once. With it, the arrow has to close first, and the
// event follows from the callback.
void FollowerRootComponent::choose() {
    say(SystemSeKind::DECIDE);
    if (guideMode != Guide::NPC) {
        titleInfo->setBackBtnEnable(true);
        return sendMessage("MENU_SELECT_ITEM");
    }
    // Keeps further taps on rows out while the arrow is closing.
    state = State::QUIT_SHOW_FOLLOWER;
    CommonUI::Instance()->CloseTutorialArrowMark(whileAlive([this] {
        tutorialMaskBase2->isActive(false);
        state = State::INPUT_SHOW_FOLLOWER;
        sendMessage("MENU_SELECT_ITEM");
    }));
}
void FollowerRootComponent::showServant() {
    say(SystemSeKind::DECIDE);
    auto& ui = *CommonUI::Instance();
    // The end of the dialog only starts its closing; the list listens again after that has
    // finished.
    std::function<void(bool)> ended =
        whileAlive([this](bool) { CommonUI::Instance()->CloseServantStatusDialog(whileAlive([this] { listen(); })); });
    ui.OpenServantStatusDialog(ServantStatusDialog::Kind::FOLLOWER, chosen()->ServantLeader(), ended);
}
void FollowerRootComponent::showEquip() {
    using Kind = ServantStatusDialog::Kind;
    auto item = chosen();
    // Equipment is looked up only if it may be seen: a leader that hides it gives nothing, and the
    // tap is refused. The same goes for a card without a valid svtId.
    auto leader = item->SvtId() > 0 ? item->ServantLeader() : nullptr;
    auto equip = leader && leader->IsHideEquip() ? nullptr : item->EquipInfo();
    if (!equip || equip->svtId < 1) return refuse();
    say(SystemSeKind::DECIDE);
    // NPC is asked first, so for such a row the follower type has no say in the kind of dialog.
    auto kind = item->IsNpc()                                    ? Kind::NPC_FOLLOWER_SERVANT_EQUIP
                : item->FollowerType() == Follower::Type::FRIEND ? Kind::FRIEND_SERVANT_EQUIP
                : item->FollowerType() == Follower::Type::FOLLOW ? Kind::FOLLOWER_SERVANT_EQUIP
                                                                 : Kind::DROP_SERVANT_EQUIP;
    std::function<void(bool)> ended = whileAlive(
        [this](bool) { CommonUI::Instance()->CloseServantEquipStatusDialog(whileAlive([this] { listen(); })); });
    CommonUI::Instance()->OpenServantEquipStatusDialog(kind, equip, ended);
}
void FollowerRootComponent::showSkill(int32_t place) {
    say(SystemSeKind::DECIDE);
    // Comes before the checks, so that each early return below leaves the list usable.
    listen();
    auto leader = chosen()->ServantLeader();
    if (!leader) return;
    auto ids = leader->getSkillIdList(), levels = leader->getSkillLevelList();
    auto at = size_t(place);
    // Ids and levels are two lists with matching places, and either may be too short. An id or
    // level below 1 marks a place without a skill.
    if (at >= ids.size() || at >= levels.size() || ids[at] < 1 || levels[at] < 1) return;
    auto skill = table<SkillMaster>().getEntityFromId(ids[at]);
    auto level = table<SkillLvMaster>().getEntityFromId(ids[at], levels[at]);
    if (!skill || !level) return;
    std::string name, detail;
    skill->getSkillMessageInfo(name, detail, levels[at]);
    auto title = name + " " + LocalizationManager::Format("MASTER_EQSKILL_LV_TXT", levels[at]);
    auto rest = LocalizationManager::Format("BATTLE_SKILLCHARGETURN", level->chargeTurn);
    auto& ui = *CommonUI::Instance();
    if (guideMode == Guide::NPC)
        ui.OpenDetailLongInfoDialogOnFade(title, rest, detail);
    else
        ui.OpenDetailLongInfoDialog(title, rest, detail);
}
// Asks before fetching a new list. Too soon after the last time it only says so; otherwise the
// confirm dialog stays open during the request and closes once the new rows are there.
Task FollowerRootComponent::refreshList() {
    auto& ui = *CommonUI::Instance();
    say(SystemSeKind::DECIDE);
    if (!FollowerListRequest::checkRefreshRate()) {
        co_await tellPlayer(text("FOLLOWER_SELECT_REFRESH_REST_TITLE"), text("FOLLOWER_SELECT_REFRESH_REST_MESSAGE"),
                            {.canMaskTouchClose = true});
        listen();
        co_return;
    }
    constexpr int32_t FontSize = 26;
    bool isWanted = co_await answer<bool>([&](auto tell) {
        ui.OpenConfirmDialog(text("FOLLOWER_SELECT_REFRESH_TITLE"), text("FOLLOWER_SELECT_REFRESH_MESSAGE"), tell,
                             {.isDecideSe = true, .fontSize = FontSize});
    });
    if (isWanted) {
        co_await replyTo<FollowerListRequest>(true, battleSetupInfo->questId, battleSetupInfo->questPhase);
        // Has to come before createList(), so that the new rows are made with the newly drawn
        // looks.
        drawPicturesAnew();
        createList();
        auto& setup = *battleSetupInfo;
        auto rows = operationItemListViewManager->ItemSum();
        // The follower already in the setup is kept if the new list still has that id. If not,
        // takeChosen(-1) clears it, so that the setup names nobody who is no longer offered.
        bool isThere = false; // who stands in the party already
        for (int32_t i = 0; i < rows && !isThere; ++i)
            isThere = operationItemListViewManager->GetItem(i)->FollowerId() == setup.followerId;
        if (!isThere) takeChosen(-1);
    }
    ui.CloseConfirmDialog();
    // Reached with either answer, so a refusal also gives the list back to the player.
    listen();
}

// ---- the ways out
void FollowerRootComponent::takeChosen(int32_t classId) { // below 0: nobody
    auto& setup = *battleSetupInfo;
    // A class of 0 or more counts only together with a chosen row. Without one, id and class
    // become 0 and the type NONE.
    auto item = classId < 0 ? nullptr : chosen();
    auto type = item ? item->FollowerType() : Follower::Type::NONE;
    setup.followerId = item ? item->FollowerId() : 0;
    setup.followerClassId = item ? classId : 0;
    // Types other than FRIEND and FOLLOW are stored as NONE; id and class are kept all the same.
    setup.followerType = type == Follower::Type::FRIEND || type == Follower::Type::FOLLOW
                             ? int32_t(type)
                             : int32_t(Follower::Type::NONE);
}
bool FollowerRootComponent::toParty() {
    state = State::BATTLE_SETUP_SCENE;
    if (MeridelSceneManager::pushScene(SceneList::Type::PartyOrganization, Fade::BLACK, battleSetupInfo)) return true;
    // The push failed and this screen is still in front, so the state has to go back to taking
    // input.
    refuse();
    return false;
}
bool FollowerRootComponent::StartBattleSetupMenu() {
    auto item = chosen();
    // Without a chosen row, as after skip(), -1 clears the follower that may still stand in the
    // setup.
    takeChosen(item ? item->SelectClassId() : -1);
    return toParty();
}
// Leaves the follower in the setup as it is, unlike StartBattleSetupMenu(), which takes the chosen
// row.
bool FollowerRootComponent::ReturnBattleSetupMenu() { return toParty(); }
bool FollowerRootComponent::StartSupportInfoMenu() {
    auto item = chosen();
    Ref<FollowerInfo> player;
    // Takes either table's record. The first one that knows the follower wins, so the pickup table
    // counts only if the user's own has no such entry.
    auto look = [&](auto&& offered) {
        if (item && offered && !player) player = offered->getFollowerInfo(item->FollowerId());
    };
    look(table<UserFollowerMaster>().getEntityFromId(userId()));
    look(table<PickupUserFollowerMaster>().getEntityFromId(userId()));
    if (player) {
        auto jump = make<SupportInfoJump>(player);
        jump->SetSetupInfo(battleSetupInfo->eventUpValSetupInfo, battleSetupInfo->questRestrictionInfo);
        state = State::SUPPORT_SHOW_SCENE;
        if (MeridelSceneManager::pushScene(SceneList::Type::SupportSelect, Fade::BLACK, jump)) return true;
    }
    // Reached when neither table knows the follower, and also when the scene could not be pushed.
    refuse();
    return false;
}
static bool isAgain() { // he came from the battle that he has just won
    auto loader = ServantAssetLoadManager::Instance();
    return loader && loader->IsRetryTransition();
}
bool FollowerRootComponent::ReturnQuestMenu() {
    // The setup is handed over to the scene below, and this screen has none from here on. It may
    // already be empty when beginStartUp() got no usable data.
    auto setup = std::exchange(battleSetupInfo, nullptr);
    state = State::QUIT_SHOW_FOLLOWER;
    // Ended here, or the next visit would still count as coming from a retry.
    if (isAgain()) ServantAssetLoadManager::Instance()->EndRetryTransition();
    if (MeridelSceneManager::IsStackScene()) {
        MeridelSceneManager::popScene(Fade::BLACK, setup);
    } else {
        // With no scene below to return to, the terminal is opened afresh and told to resume by
        // itself.
        TerminalPramsManager::IsAutoResume = true;
        MeridelSceneManager::transitionSceneRefresh(SceneList::Type::Terminal, Fade::BLACK);
    }
    return true;
}
// Leaves at once if a scene lies below or the battle is being repeated; otherwise asks first.
// During a guide, or while another scene or way out is under way, the tap does nothing.
void FollowerRootComponent::OnClickBack() {
    bool isListShown = isOneOf(state, {State::INIT_SHOW_FOLLOWER, State::INPUT_SHOW_FOLLOWER}); // or still slides in
    if (!isListShown || guideMode != Guide::NONE) return;
    auto leave = [this](const char* event) {
        // Set before the event goes out, so that a list still sliding in doesn't start the guide
        // in OnMoveEnd().
        state = State::QUIT_SHOW_FOLLOWER;
        operationItemListViewManager->IsInput(false);
        sendMessage(event);
    };
    if (MeridelSceneManager::IsStackScene() || isAgain()) {
        say(SystemSeKind::CANCEL);
        return leave(battleSetupInfo->isChildFollower ? "CLICK_BACK_BATTLE_SETUP" : "CLICK_BACK");
    }
    constexpr int32_t FontSize = 27;
    // The message depends on what the last quest cost: below 1 it is the text for nothing spent.
    bool isFree = TerminalPramsManager::lastPlayQuestConsumeAp < 1;
    CommonUI::Instance()->OpenConfirmDecideDlg(text("FOLLOWER_SELECT_BACK_TITLE"),
                                               text(isFree ? "FOLLOWER_SELECT_BACK_TO_QUEST_NO_AP_CONSUME_AP0"
                                                           : "FOLLOWER_SELECT_BACK_TO_QUEST_NO_AP_CONSUME"),
                                               text("COMMON_CONFIRM_YES"), text("COMMON_CONFIRM_NO"),
                                               whileAlive([leave](bool isDecide) {
                                                   // The dialog closes with either answer; only a yes
                                                   // leaves the screen.
                                                   CommonUI::Instance()->CloseConfirmDialog();
                                                   if (isDecide) leave("CLICK_BACK");
                                               }),
                                               {.fontSize = FontSize, .windowY = 10, .messageY = 5});
}

// ---- back from what lay on top
void FollowerRootComponent::beginResume(const Ref<Record>& data) {
    // While the FRIEND guide is active the button stays off, as guide() had left it.
    titleInfo->setBackBtnEnable(guideMode != Guide::FRIEND);
    // Comes back from the support screen. With a class picked there and a row still chosen, the
    // way leads straight on to the party; otherwise the list is shown again.
    if (state == State::SUPPORT_SHOW_SCENE) {
        auto jump = data.as<SupportInfoJump>();
        if (jump && jump->SelectClassId() >= 0 && chosen()) return resumeFromSupports(jump.get());
    } else {
        drawPicturesAnew();
        // The party screen may hand back another setup, which then replaces the one held here.
        if (auto setup = data.as<BattleSetupInfo>()) battleSetupInfo = setup;
        bool isChild = battleSetupInfo->isChildFollower;
        bool isBeginner = !TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_END);
        // In these cases the list has nothing to show the player, so this screen is only passed
        // through on the way back.
        if (isSkipped || isBeginner || takesNoSupport()) {
            if (isChild && !takesNoSupport())
                ReturnBattleSetupMenu();
            else
                ReturnQuestMenu();
            return;
        }
    }
    // The player may have changed the party meanwhile, and with it the friend points it brings.
    countFriendPoints();
    followerQuestInfomationDraw->SetInfomation(battleSetupInfo->questRestrictionInfo);
    CommonUI::Instance()->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME);
    if (guideMode == Guide::NPC) { // it begins again
        isAfterGuide = false;
        selectItemNum = -1;
        createList();
        // The list doesn't slide in this time, so OnMoveEnd() is called by hand; it starts guide()
        // only in this state.
        state = State::INIT_SHOW_FOLLOWER;
        OnMoveEnd();
    } else {
        // The rows stay and only take over the new sums, so the player finds the list as it was
        // left.
        operationItemListViewManager->ModifyList(friendPointUpVal, friendPointUpMaxVal);
        listen();
    }
    sendMessageResume();
}
void FollowerRootComponent::resumeFromSupports(const SupportInfoJump* jump) {
    auto classId = jump->SelectClassId();
    takeChosen(classId);
    auto& list = *operationItemListViewManager;
    // Puts the list on the class picked in the support screen, so that it fits when the player
    // returns. The jump to the row is needed only if the class really changed.
    if (list.GetClassId() != classId && list.ChangeClass(classId)) list.JumpItem(selectItemNum);
    toParty();
}
void FollowerRootComponent::Quit() {
    operationItemListViewManager->DestroyList();
    operationItemListViewManager->gameObject().isActive(false);
    // Lets Init() build a new list the next time.
    state = State::INIT;
}
void FollowerRootComponent::beginFinish() {
    RandomLimitCountManager::EnableRandomLimitCount(false);
    Quit();
    // Without rules the strip stops its loop, drops its pages and hides.
    followerQuestInfomationDraw->SetInfomation(nullptr);
    releaseBackSkin(backSkinSprite);
}
}
