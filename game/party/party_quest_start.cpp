// From the chosen party into the quest: its rules are explained once, the party is checked, and the battle begins.
#include "engine/core/answer.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/battle/data/battle_setup_info.h"
#include "game/common/option_manager.h"
#include "game/common/tutorial_flag.h"
#include "game/hub/quest_after_action.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_side_tables.h"
#include "game/masterdata/tables/event/event_tutorial.h"
#include "game/masterdata/tables/quest/quest_side_tables.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/net/network_manager.h"
#include "game/net/requests/tutorial_set_request.h"
#include "game/party/boost_item_menu.h"
#include "game/party/party_organization_root_component.h"
#include "game/quest/quest_check.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/story/battle_script_root_component.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/friends.h"
#include "game/userdata/random_limit_count_manager.h"
#include "game/userdata/user_account.h"

namespace game {
using Flag = TutorialFlag::Id;

// ---- explanations, when the quest's parties are seen for the first time
void PartyOrganizationRootComponent::OpenRestrictionHelpDialog() {
    // Each closed dialog calls this method again, and the index moves on before the dialog opens.
    // With two rules, index 0 is shown and the count becomes 1, then index 1 and the count becomes
    // 2; at the third call 2 >= 2 hands over to the costume check. An empty list goes there at
    // once.
    if (restrictionHelpCount >= restrictionHelpList.size()) return FirstRestrictionWarningDialog();
    auto rule = restrictionHelpList[restrictionHelpCount++];
    partyOrganizationRestrictionHelpDialog->Open(
        partyListMenu->GetItem(selectPartyNum), questRestrictionInfo->GetDialogType(rule),
        questRestrictionInfo->GetDialogMessage(rule), setupInfo, questRestrictionInfo, whileAlive([this](bool) {
            partyOrganizationRestrictionHelpDialog->Close(whileAlive([this] { OpenRestrictionHelpDialog(); }));
        }));
}
void PartyOrganizationRootComponent::FirstRestrictionWarningDialog() {
    // A negative selectPartyNum turns into a huge size_t, fails the bound and gives a null
    // partyItem, which also skips the loop below.
    partyItem = size_t(selectPartyNum) < baseDeckItemList.size() ? baseDeckItemList[size_t(selectPartyNum)] : nullptr;
    for (int32_t num = 0; partyItem && num < BalanceConfig::DeckMemberMax; ++num) {
        auto& member = partyItem->GetMember(num);
        // The first member that matches ends the method, so at most one notice opens per call; the
        // selection is then enabled by endCostumeNotice instead of the line after the loop.
        if (member->IsModifyFixCostume() && !TutorialFlag::Get(Flag::TUTORIAL_LABEL_FIX_COSTUME))
            return openCostumeNotice(member);
    }
    partyListMenu->SetSelectItemEnable(true);
}
void PartyOrganizationRootComponent::openCostumeNotice(const Ref<PartyOrganizationListViewItem>& member) {
    partyOrganizationConfirmCostumeMenu->Open(PartyOrganizationConfirmCostumeMenu::Kind::FIX_COSTUME, member,
                                              whileAlive([this] { endCostumeNotice(); }));
}
void PartyOrganizationRootComponent::endCostumeNotice() {
    // The result text is not read, so any answer closes the menu and frees the selection.
    auto end = whileAlive([this](const std::string&) {
        partyOrganizationConfirmCostumeMenu->Close();
        partyListMenu->SetSelectItemEnable(true);
    });
    if (TutorialFlag::Get(Flag::TUTORIAL_LABEL_FIX_COSTUME)) return end("ok");
    NetworkManager::getRequest<TutorialSetRequest>(end)->beginRequest(int32_t(Flag::TUTORIAL_LABEL_FIX_COSTUME));
}

// ---- why it can't start; each warning only closes
void PartyOrganizationRootComponent::warnDeck(PartyOrganizationConfirmDeckMenu::Kind kind) {
    operationConfirmDeckMenu->Open(kind, partyItem, whileAlive([this](bool) {
                                       operationConfirmDeckMenu->Close();
                                       RecoverInputShowMenu();
                                   }));
}
// Passing next makes this one link of a chain: it runs after the dialog has been told to close,
// and giving input back is then left to it. With nullptr the callback is empty and this method
// restores the input itself.
void PartyOrganizationRootComponent::warnRule(int32_t type, const std::string& message, Callback next) {
    partyOrganizationRestrictionHelpDialog->Open(partyListMenu->GetItem(selectPartyNum), type, message, setupInfo,
                                                 questRestrictionInfo, whileAlive([this, next](bool) {
                                                     partyOrganizationRestrictionHelpDialog->Close();
                                                     if (next)
                                                         next();
                                                     else
                                                         RecoverInputShowMenu();
                                                 }));
}
// Same contract as warnRule: exactly one of next and RecoverInputShowMenu runs, so the last
// warning of a chain must be given an empty next.
void PartyOrganizationRootComponent::warnServants(PartyOrganizationConfirmMyServantMenu::Kind kind, Callback next) {
    partyOrganizationConfirmMyServantMenu->Open(kind, setupInfo, questRestrictionInfo, whileAlive([this, next](bool) {
                                                    partyOrganizationConfirmMyServantMenu->Close();
                                                    if (next)
                                                        next();
                                                    else
                                                        RecoverInputShowMenu();
                                                }));
}
// Who plays the quest again is in the battle at once, unless his party can't go: then he puts it in order and starts by
// himself. He has heard the quest's story.
void PartyOrganizationRootComponent::endRetry() {
    auto loader = ServantAssetLoadManager::Instance();
    if (!battleSetupInfo || !loader || !loader->IsRetryTransition()) return;
    loader->EndRetryTransition();
    // StartScriptAction tests this flag first and then goes straight to GoForBattle, past the
    // quest message and the talk scene.
    battleSetupInfo->isScriptBeforePartySelect = true;
    partyListMenu->SetStartButton(true);
}
void PartyOrganizationRootComponent::checkStart() {
    using Deck = PartyOrganizationConfirmDeckMenu::Kind;
    using Servants = PartyOrganizationConfirmMyServantMenu::Kind;
    using Rule = Restriction::Type;
    // Only OK leaves a running retry untouched; each other condition ends it before the warning,
    // so that the player's next start takes the ordinary way through startQuest.
    auto condition = partyItem->GetStartDeckCondition();
    if (condition == Condition::OK) return startQuest();
    endRetry();
    if (condition == Condition::SAME_SAERVANT) return refuse();
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto& rules = questRestrictionInfo;
    switch (condition) {
    case Condition::LEAVE_SERVANT: return warnDeck(Deck::START_LEAVE_SERVANT);
    case Condition::FATIGURE_SERVANT: return warnDeck(Deck::FATIGURE_SERVANT);
    case Condition::COST_OVER: return warnDeck(Deck::START_COST_OVER);
    case Condition::RESTICTION_COST_OVER: return warnDeck(Deck::START_RESTRICTION_COST_OVER);
    case Condition::RESTICTION_UNIQUE_SERVANT: return warnDeck(Deck::START_RESTICTION_UNIQUE_SERVANT);
    case Condition::RESTICTION: return warnDeck(Deck::START_RESTRICTION);
    case Condition::RESTICTION_FIXED_SUPPORT_POSITION:
        return partyOrganizationConfirmSupportMenu->Open(
            PartyOrganizationConfirmSupportMenu::Kind::START_RESTICTION_FIXED_SUPPORT_POSITION, partyItem, setupInfo,
            rules, whileAlive([this](bool) {
                partyOrganizationConfirmSupportMenu->Close();
                RecoverInputShowMenu();
            }));
    case Condition::RESTICTION_FIXED_MY_SERVANT_POSITION:
        return warnServants(Servants::START_RESTICTION_FIXED_MY_SERVANT_POSITION, nullptr);
    case Condition::RESTICTION_FIXED_MY_SERVANT_SINGLE:
        return warnServants(Servants::START_RESTICTION_FIXED_MY_SERVANT_SINGLE, nullptr);
    case Condition::RESTRICTION_SERVANT_NUM:
        return warnRule(int32_t(Rule::SVT_NUM), rules->GetServantNumRestrictionDialogMessage(), nullptr);
    case Condition::RESTRICTION_MY_SERVANT_FIX_SUPPORT_QUEST:
        return warnRule(int32_t(Rule::MY_SVT_NUM), rules->GetMyServantNumRestrictionDialogMessage(), nullptr);
    // Two rules are broken at once, so two warnings follow each other and IsFirstServantNum picks
    // the order. The first one receives the second as next; the second receives nullptr and gives
    // the input back.
    case Condition::RESTRICTION_SERVANT_NUM_AND_FIXED_MY_SERVANT_POSITION: {
        auto aboutNumber = [this](Callback next) {
            warnRule(int32_t(Rule::SVT_NUM), questRestrictionInfo->GetServantNumRestrictionDialogMessage(), next);
        };
        auto aboutPlaces = [this](Callback next) {
            warnServants(Servants::START_RESTICTION_FIXED_MY_SERVANT_POSITION, next);
        };
        // The inner lambdas copy aboutPlaces and aboutNumber, because the dialog may close after
        // checkStart has returned and its locals are gone.
        if (rules->IsFirstServantNum()) return aboutNumber([aboutPlaces] { aboutPlaces(nullptr); });
        return aboutPlaces([aboutNumber] { aboutNumber(nullptr); });
    }
    default: return warnDeck(Deck::START_SHORTAGE_DECK_MEMBER);
    }
}

// A campaign may have begun or ended since he chose the quest. True: he is asked whether he goes on.
bool PartyOrganizationRootComponent::tellNewCost() {
    auto quest = clsQuestCheck::questAgain();
    auto told = battleSetupInfo->cost, now = clsQuestCheck::costOf(quest);
    // A negative stored cost counts as nothing to compare, and an equal one as no change; both let
    // the start go on.
    if (told < 0 || told == now) return false;
    // Stored before the answer, because a yes runs startQuest and so this method again. With 40
    // told and 20 now, the first pass stores 20 and asks; the second finds 20 == 20 and returns
    // false. After a no the new cost stays stored as well.
    battleSetupInfo->cost = TerminalPramsManager::lastPlayQuestConsumeAp = now;
    auto ui = CommonUI::Instance();
    auto answered = whileAlive([this, ui, quest, now](bool isYes) {
        ui->CloseConfirmDialog();
        // A yes is checked against AP once more. If it is short, input is restored and the
        // recovery list opens; nothing here starts the quest afterwards.
        if (isYes && clsQuestCheck::whyNotPlayable(quest, 0) != clsQuestCheck::Refusal::AP_SHORT) return startQuest();
        RecoverInputShowMenu();
        if (isYes) ui->OpenApRecoverItemListDialog(now, [ui](AnyKind) { ui->CloseRecoverItemListDialog(); }, true);
    });
    ui->OpenConfirmDialog("", LocalizationManager::Format("QUEST_COST_CHANGED", told, now) + text("QUEST_COST_GO_ON"),
                          text("COMMON_CONFIRM_YES"), text("COMMON_CONFIRM_NO"), answered);
    return true;
}

// ---- into the battle
void PartyOrganizationRootComponent::startQuest() {
    using Retry = ServantAssetLoadManager::RetryStatus;
    if (!battleSetupInfo) return sendMessage("CLICK_START");
    // True means a question is open; a yes calls startQuest anew, so the steps below wait for that
    // pass.
    if (tellNewCost()) return;
    auto& setup = *battleSetupInfo;
    if (mainMenuMode == MenuMode::QUEST_START && partyItem->DeckId() > 0) setup.deckId = partyItem->DeckId();
    partyListMenu->SetEventLimitEquipSetting();
    auto loader = ServantAssetLoadManager::Instance();
    if (loader && loader->IsRetryTransition()) {
        // This way sends no CLICK_START and does not pass StartScriptAction, so the random looks
        // and the outfit are written here, before GoForBattle receives the setup.
        if (loader->retryStatus() == Retry::RetryButtonPressed) {
            loader->retryStatus(Retry::SupporterListSelected);
            SetRandomLimitCountBattleSutupInfo();
            takeOutfit();
            return BattleScriptRootComponent::GoForBattle(battleSetupInfo);
        }
        loader->EndRetryTransition();
    }
    sendMessage("CLICK_START");
}
bool PartyOrganizationRootComponent::InputBoostItem() {
    if (!battleSetupInfo) {
        if (tutorialMode != TutorialMode::FRIEND) SoundManager::playSystemSe(SystemSeKind::DECIDE2);
        sendMessage("MENU_DECIDE");
        return true;
    }
    auto& setup = *battleSetupInfo;
    EventTutorialMaster::CheckTutorial(setup.eventId, EventTutorialMaster::OpenType::QUEST_START, [] {},
                                       {setup.questId, setup.questPhase});
    // Cleared before the menu opens, so that cancelling, which returns without writing itemId,
    // leaves no item chosen.
    setup.itemId = 0;
    showBackupState = std::exchange(state, State::INPUT_BOOST_ITEM);
    run(chooseBoostItem(), "boost item");
    return true;
}
bool PartyOrganizationRootComponent::IsFriendChocolateQuest() const {
    return battleSetupInfo && table<EventDetailMaster>().HasFlag(battleSetupInfo->eventId,
                                                                 EventDetailEntity::Flag::FRIEND_POINT_BOOST_ITEM);
}
bool PartyOrganizationRootComponent::IsAvailableFriendChocolate() const {
    if (!followerInfo || !battleSetupInfo || followerInfo->IsNpc()) return false;
    auto eventId = battleSetupInfo->eventId;
    auto event = table<EventDetailMaster>().getEntityFromId(eventId);
    // A missing event row does not forbid the item; only a row that is found and whose shop button
    // is off does.
    if (event && !TitleInfoControl::IsEnableEventShopButton(event)) return false;
    auto used = table<EventBoostItemUsedMaster>().GetUsedCount(eventId, followerInfo->userId);
    // No row counts as no use yet. If the limit were 3, a count of 2 would still pass and 3 would
    // not.
    return !used || used->count < BalanceConfig::MaxFriendChocolateUse;
}
Task PartyOrganizationRootComponent::chooseBoostItem() {
    using Choice = BoostItemMenu::Choice;
    using Kind = BoostItemMenu::ResultKind;
    bool isChocolate = IsFriendChocolateQuest();
    // This starting value is what remains when the loop is never entered, as for a friend
    // chocolate quest without an available item: itemId becomes 0 and MENU_DECIDE is sent without
    // asking.
    Choice choice{Kind::SELECT, nullptr};
    bool isConfirmed = false;
    for (bool isAsked = !isChocolate || IsAvailableFriendChocolate(); isAsked;) {
        // Each co_await here suspends until tell is called, so the steps read in order though they
        // span several windows. The menu is opened again on every turn of the loop.
        choice = co_await answer<Choice>([&](auto tell) { boostItemMenu->Open(setupInfo, isChocolate, tell); });
        if (choice.kind == Kind::INFOMATION) {
            SoundManager::playSystemSe(SystemSeKind::DECIDE);
            auto ui = CommonUI::Instance();
            co_await answer<Told>([&](auto tell) { ui->OpenClassCompatibilityMenu(tell); });
            co_await answer<Told>([&](auto tell) { ui->CloseClassCompatibilityMenu(tell); });
            continue;
        }
        // Cancelling waits for the menu to close, ends the overlay and sends no message; itemId
        // keeps the 0 from InputBoostItem.
        if (choice.kind == Kind::CANCEL) {
            co_await answer<Told>([&](auto tell) { boostItemMenu->Close(tell); });
            endOverlay();
            co_return;
        }
        // No item, or confirmation switched off, needs no question. isConfirmed stays false here,
        // which decides about the sound below.
        if (!choice.item || !OptionManager::GetBoostItemUseConfirm()) break;
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
        auto message = isChocolate
                           ? text("BOOST_ITEM_USE_CONFIRM_MESSAGE_FRIEND_CHOCOLATE") +
                                 LocalizationManager::Format("BOOST_ITEM_USE_CONFIRM_MESSAGE_FRIEND_CHOCOLATE_ALERT",
                                                             BalanceConfig::MaxFriendChocolateUse)
                           : LocalizationManager::Format("BOOST_ITEM_USE_CONFIRM_MESSAGE", choice.item->Item()->name,
                                                         choice.item->SkillText());
        bool isYes = co_await answer<bool>([&](auto tell) {
            operationConfirmMenu->Open(PartyOrganizationConfirmMenu::Kind::BOOST_ITEM_USE, message, tell, isChocolate);
        });
        co_await answer<Told>([&](auto tell) { operationConfirmMenu->Close(tell); });
        // Assigns and tests in one: yes leaves the loop, no goes back to the item menu, where the
        // next answer replaces choice.
        if ((isConfirmed = isYes)) break;
    }
    // IsBusy is read ahead of the Close below. After a confirmed question, or with the menu busy
    // and no item, no further sound is played; an item taken without a question does get one,
    // except in the FRIEND tutorial mode.
    bool isHeard = isConfirmed || (boostItemMenu->IsBusy() && !choice.item); // by the button that goes without one
    if (!isHeard && tutorialMode != TutorialMode::FRIEND) SoundManager::playSystemSe(SystemSeKind::DECIDE2);
    battleSetupInfo->itemId = choice.item ? choice.item->Item()->id : 0;
    if (boostItemMenu->IsBusy()) boostItemMenu->Close();
    sendMessage("MENU_DECIDE");
}

// What chance made of the members' looks goes along, so that the battle shows the same.
void PartyOrganizationRootComponent::SetRandomLimitCountBattleSutupInfo() {
    if (!partyItem) return;
    // Both start empty and are written in any case, so a party without random looks overwrites
    // what an earlier party left in the setup.
    int32_t ofSupport = 0;
    Value ofMembers = Value::dictionary();
    for (int32_t num = 0; num < BalanceConfig::DeckMemberMax; ++num) {
        auto& member = *partyItem->GetMember(num);
        // A follower never reaches the branch for own servants, even if the inner test fails. An
        // own servant with id 501 and choice 3 becomes the entry "501": 3, the id being turned
        // into text for the dictionary key.
        if (member.IsFollower()) {
            auto leader = member.ServantLeader();
            if (leader && !leader->IsNpc() && leader->IsRandomChoice())
                ofSupport = RandomLimitCountManager::GetChoiceLimitCount(leader.get());
        } else if (auto& own = member.UserServant(); own && own->IsRandomChoice() && !member.IsConvertOverwriteImage())
            ofMembers.set(std::to_string(own->id), RandomLimitCountManager::GetChoiceLimitCount(own.get()));
    }
    battleSetupInfo->followrRandomLimitCount = ofSupport;
    std::string text;
    json::write(text, ofMembers);
    battleSetupInfo->choiceRandomLimitCounts = text;
}
// Decided when nothing can change any more: the player may turn round at every window before.
void PartyOrganizationRootComponent::takeOutfit() {
    constexpr int64_t LentByTheEvent = -1, OfTheParty = 0;
    if (!partyItem) return;
    bool isSaved = mainMenuMode == MenuMode::QUEST_START && partyItem->DeckId() > 0;
    // The event's outfit goes first, whatever the party holds. Otherwise deck 3 started from
    // QUEST_START sends 0, while a party with deck id 0 and outfit 7 sends 7 itself.
    battleSetupInfo->userEquipId = partyListMenu->IsUseEventLimitEquipUserWill(selectPartyNum) ? LentByTheEvent
                                   : isSaved                                                   ? OfTheParty
                                             : partyItem->UserEquipId();
}
bool PartyOrganizationRootComponent::StartScriptAction() {
    using Scene = MeridelSceneManager;
    using Display = QuestMessageEntity::QuestMessageDisplayType;
    // Both write into battleSetupInfo and come first, because each way below hands that same
    // object on.
    SetRandomLimitCountBattleSutupInfo();
    takeOutfit();
    auto& setup = *battleSetupInfo;
    if (setup.isScriptBeforePartySelect) {
        BattleScriptRootComponent::GoForBattle(battleSetupInfo);
        return true;
    }
    // IsDispOnly is set further down when leaving for the terminal scene, so a pass that finds it
    // set does not look for the message again and goes on to the talk scene.
    if (TerminalPramsManager::IsDispOnly)
        TerminalPramsManager::InitMessageWindowData(); // the player has read it
    else {
        auto message =
            table<QuestMessageMaster>().GetValidMessage(setup.questId, setup.questPhase, Display::WINDOW_BEFORE);
        if (message || QuestAfterAction::GetBeforeAction(setup.questId, setup.questPhase)) {
            // Kept outside this component, whose scene is about to be replaced.
            TerminalPramsManager::BattleSetupKeep = battleSetupInfo;
            TerminalPramsManager::IsDispOnly = TerminalPramsManager::IsAutoResume = true;
            return Scene::transitionScene(SceneList::Type::Terminal, Scene::FadeType::BLACK);
        }
    }
    StartBattledScript();
    return true;
}
void PartyOrganizationRootComponent::StartBattledScript() {
    auto story = make<TalkScriptInfo>(battleSetupInfo, TalkType::BATTLE_BEFORE, 0, WinResult(), false);
    MeridelSceneManager::transitionScene(SceneList::Type::BattleScript, MeridelSceneManager::FadeType::BLACK, story);
}
}
