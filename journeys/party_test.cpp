// A party is looked at, put in order and stored; then a quest starts with it.
#include "engine/view/text_input.h"
#include "game/battle/data/battle_setup_info.h"
#include "game/cards/equip_graph_list_menu.h"
#include "game/cards/equip_graph_list_view_item.h"
#include "game/common/signed_in.h"
#include "game/common/tutorial_flag.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/party/party_organization_list_view_drop_object.h"
#include "game/party/party_organization_root_component.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/ui/common/user_name_entry_component.h"
#include "game/userdata/user_game.h"
#include "journeys/whole_client.h"

namespace journeys {
using Root = game::PartyOrganizationRootComponent;
using Scene = game::MeridelSceneManager;

struct Parties : WholeClient {
    void enter(const game::Ref<game::Record>& data) {
        enterHub();
        waitForWindow<game::UserNameEntryComponent>();
        game::CommonUI::Instance()->CloseUserNameEntry();
        auto player = game::UserGameMaster::getSelfUserGame();
        player->name = "小燈";
        game::TutorialFlag::SetProgress(game::TutorialFlag::Progress::_3);
        Scene::transitionScene(game::SceneList::Type::PartyOrganization, Scene::FadeType::BLACK, data);
        waitFor("PartyOrganizationScene");
        runUntil([] { return !Scene::isBusy(); }, "the end of the change");
        frames(60);
    }
    static game::PartyListMenu& list() { return *world().find<game::PartyListMenu>(); }
    static std::vector<int32_t> members() {
        std::vector<int32_t> ids;
        auto deck = game::DataManager::getMasterData<game::UserDeckMaster>().getDeck(game::userId(), 1);
        for (auto& servant : deck->GetUserServantList()) ids.push_back(servant ? servant->svtId : 0);
        return ids;
    }
};

TEST_F(Parties, AreChangedAndStored) {
    enter(nullptr);
    show("party-1-list");
    list().OnClickSwap();
    waitForWindow<game::PartyOrganizationMenu>();
    auto before = members();
    auto& menu = *world().find<game::PartyOrganizationMenu>();
    menu.OnClickItem(game::PartyOrganizationMenu::ListResult::SELECT_SERVANT, 0);
    waitForWindow<game::PartyServantSelectMenu>();
    show("party-2-servants");
    auto& picker = *world().find<game::PartyServantListViewManager>();
    for (auto cell : picker.ObjectList()) { // the second member comes to the first place
        auto row = cell->GetItem<game::PartyServantListViewItem>();
        if (row->PartyIndex() == 1) {
            cell->OnClick();
            break;
        }
    }
    frames(30);
    show("party-3-order");
    menu.OnClickCancel(); // asks first
    waitForWindow<game::PartyOrganizationConfirmDeck2Menu>();
    show("party-4-question");
    world().find<game::PartyOrganizationConfirmDeck2Menu>()->OnClickCancel();
    frames(60);
    menu.OnClickDecide();
    runUntil([&] { return members() != before; }, "the stored party");
    std::swap(before[0], before[1]);
    EXPECT_EQ(members(), before);
    frames(60);
    EXPECT_TRUE(list().GetItem(0));
    list().OnClickRemove();
    waitForWindow<game::PartyOrganizationRemoveSelectMenu>();
    show("party-5-removal");
    world().find<game::PartyOrganizationRemoveSelectMenu>()->OnChangeName();
    waitForWindow<game::DeckNameInputMenu>();
    auto& input = *world().find<game::DeckNameInputMenu>();
    input.nameInput->value("晨星");
    input.OnChangeInput();
    show("party-6-name");
    input.OnClickDecide();
    auto& decks = game::DataManager::getMasterData<game::UserDeckMaster>();
    runUntil([&] { return decks.getDeck(game::userId(), 1)->name == "晨星"; }, "the new name");

    frames(60); // the next party is still empty
    list().OnClickDeckCopy();
    waitForWindow<game::DeckSelectMenu>();
    show("party-8-copy");
    for (auto cell : world().find<game::DeckListViewManager>()->ObjectList()) {
        if (cell->Index() == 1) {
            cell->OnClick();
            break;
        }
    }
    waitForWindow<game::PartyOrganizationConfirmCopyMenu>();
    show("party-9-copy");
    world().find<game::PartyOrganizationConfirmCopyMenu>()->OnClickDecide();
    runUntil([&] { return bool(decks.getDeck(game::userId(), 2)->GetUserServant(0)); }, "the copied party");
    EXPECT_NE(decks.getDeck(game::userId(), 2)->name, "晨星");
}

TEST_F(Parties, MembersAreDraggedOntoEachOther) {
    enter(nullptr);
    list().OnClickSwap();
    waitForWindow<game::PartyOrganizationMenu>();
    auto& party = *world().find<game::PartyOrganizationMenu>()->GetItem();
    auto first = party.GetMember(0)->SvtId(), second = party.GetMember(1)->SvtId();
    Finger finger;
    finger.press({-395, 20}); // the middle of the first place
    finger.move({-245, 20}, 6);
    finger.lift();
    frames(60);
    EXPECT_EQ(party.GetMember(0)->SvtId(), second);
    EXPECT_EQ(party.GetMember(1)->SvtId(), first);
    show("party-7-dragged");
}

TEST_F(Parties, StartAQuest) {
    auto quest = game::make<game::BattleSetupInfo>();
    quest->warId = 100;
    quest->questId = 1000001;
    quest->questPhase = 1;
    enter(quest);
    game::DataManager::updateJsonData(
        json::parse(R"({"replaced":{"mstViewQuestInfo":[{"questId":1000001,"dropItemNum":2,"dropSvtNum":1}]}})"));
    list().OnClickQuestInfo();
    waitForWindow<game::PartyOrganizationQuestInfoMenu>();
    show("party-q-information");
    world().find<game::PartyOrganizationQuestInfoMenu>()->questInfoWindow->OnClickClose();
    frames(60);
    show("party-6-quest");
    list().OnClickStart();
    waitFor("BattleScriptScene");
}

TEST_F(Parties, WearWhatIsPicked) {
    enter(nullptr);
    list().OnClickSwap();
    waitForWindow<game::PartyOrganizationMenu>();
    auto& menu = *world().find<game::PartyOrganizationMenu>();
    menu.OnClickItem(game::PartyOrganizationMenu::ListResult::SELECT_EQUIP, 0);
    waitForWindow<game::EquipGraphListMenu>();
    show("party-equipment");
    auto& picker = *world().find<game::EquipGraphListViewManager>();
    ASSERT_FALSE(picker.ObjectList().empty());
    auto row = picker.ObjectList()[0]->GetItem<game::EquipGraphListViewItem>();
    auto picked = row->UserServant() ? row->UserServant()->id : 0;
    picker.ObjectList()[0]->OnClick();
    frames(30);
    world().find<game::EquipGraphListMenu>()->OnClickDecide();
    frames(60);
    auto left = world().find<game::EquipGraphListMenu>();
    EXPECT_FALSE(left && left->gameObject().isShown());
    EXPECT_EQ(menu.GetItem()->GetMember(0)->EquipUserSvtId(), picked);
}

TEST_F(Parties, AreNotChosenAgainAfterAMessage) {
    auto quest = game::make<game::BattleSetupInfo>();
    quest->warId = 100;
    quest->questId = 1000001;
    quest->questPhase = 1;
    enterHub();
    waitForWindow<game::UserNameEntryComponent>();
    game::CommonUI::Instance()->CloseUserNameEntry();
    game::TerminalPramsManager::IsDispOnly = true; // the hub has shown it
    game::TerminalPramsManager::MessageDispType = game::TerminalPramsManager::MessageType::WINDOW_BEFORE;
    Scene::transitionScene(game::SceneList::Type::PartyOrganization, Scene::FadeType::BLACK, quest);
    waitFor("BattleScriptScene");
}
}
