// From the hub's first list through a folder to a quest, and back.
#include "engine/core/test_log.h"
#include "engine/scene/graph.h"
#include "game/hub/quest_board_list_view_manager.h"
#include "game/hub/quest_board_list_view_object.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/terminal_scene_component.h"
#include "game/party/party_list_menu.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/ui/common/user_name_entry_component.h"
#include "game/ui/common/web_view_manager.h"
#include "game/userdata/user_game.h"
#include "journeys/whole_client.h"

namespace journeys {
using Boards = game::QuestBoardListViewManager;
// Walks the hub's list of boards down to a quest, a map or a battle and back up again, by calling
// the click handlers of the game's own objects. enter() has to come first, as it brings the hub to
// a list that takes input; then tapRow() picks a row by its quest data and isOpen() tells when the
// next list is ready. All levels are read through the same list manager, so the state names of
// list and map tell them apart. A failing helper returns only from itself, hence
// ASSERT_NO_FATAL_FAILURE around the calls.
struct HubBoards : WholeClient {
    // Looks the manager up on each call and checks nothing on the way, so isOpen() has to test the
    // hub and its list before it comes here.
    static Boards& boards() {
        return *game::TerminalSceneComponent::Instance()->TerminalList()->GetQuestBoardListViewManager();
    }
    static bool isOpen() {
        auto hub = game::TerminalSceneComponent::Instance();
        return hub && hub->TerminalList() && boards().GetInitMode() == Boards::InitMode::INPUT;
    }
    void enter() {
        enterHub();
        waitForWindow<game::UserNameEntryComponent>();
        game::UserGameMaster::getSelfUserGame()->name = "小燈";
        game::CommonUI::Instance()->CloseUserNameEntry();
        game::MeridelSceneManager::transitionSceneRefresh(game::SceneList::Type::Terminal);
        // At most 40 rounds of 30 frames, 1200 in all. Dialogs and web pages can turn up in any
        // round, so each one looks for them again before isOpen() is asked anew.
        for (int32_t i = 0; i < 40 && !isOpen(); ++i) {
            frames(30);
            if (game::CommonUI::Instance()->IsActive_NotifiDialog())
                game::CommonUI::Instance()->SelectNotificationDialog(true);
            if (game::WebViewManager::IsBusy()) game::WebViewManager::Instance()->Close();
        }
        ASSERT_TRUE(isOpen());
    }
    // Taps the board or quest of which `isMeant` is true.
    template<class F> void tapRow(F isMeant) {
        // Rows without an item or a quest are passed over, and the first match wins. The return
        // straight after the click matters: the click may change the list that the loop runs over.
        for (auto cell : boards().ObjectList()) {
            if (!cell->GetItem() || !cell->GetItem()->quest_info || !isMeant(*cell->GetItem()->quest_info)) continue;
            cell->OnClick();
            return;
        }
        FAIL() << "no such row";
    }
    // Captures warId by value, as the lambda outlives this call. Rows without area data count as
    // no match.
    static auto boardOf(int32_t warId) {
        return [=](auto& quest) { return quest.AreaBoardInfo() && quest.AreaBoardInfo()->warId == warId; };
    }
};

TEST_F(HubBoards, LeadToQuestsInFolders) {
    ASSERT_NO_FATAL_FAILURE(enter());
    show("boards");
    ASSERT_NO_FATAL_FAILURE(tapRow(boardOf(9999)));
    ASSERT_NO_FATAL_FAILURE(runUntil(isOpen, "the gate"));
    show("boards-gate");
    ASSERT_NO_FATAL_FAILURE(tapRow(boardOf(1002)));
    ASSERT_NO_FATAL_FAILURE(runUntil(isOpen, "the trials"));
    show("boards-quests");
    auto hub = game::TerminalSceneComponent::Instance();
    auto list = hub->TerminalList();
    boards().ObjectList()[0]->OnClickInfo();
    EXPECT_EQ(hub->QuestInfoShowing(), 1002001);
    show("boards-information");
    // The same click closes the window that it opened, and -1 stands for none showing.
    boards().ObjectList()[0]->OnClickInfo();
    EXPECT_EQ(hub->QuestInfoShowing(), -1);
    frames(30);
    EXPECT_TRUE(list->isInState("VORSAGATE WAIT"));
    list->cbfTitleInfoBtnBack_Click(true);
    ASSERT_NO_FATAL_FAILURE(runUntil(isOpen, "the gate again"));
    ASSERT_NO_FATAL_FAILURE(tapRow(boardOf(1002)));
    ASSERT_NO_FATAL_FAILURE(runUntil(isOpen, "the trials again"));
    hub->beginResume(); // as after another scene
    // Lets the resume begin: the state waited for below is the one the list was in before, so an
    // immediate look could find the old one.
    frames(10);
    ASSERT_NO_FATAL_FAILURE(runUntil([&] { return list->isInState("VORSAGATE WAIT"); }, "the trials once more"));
    ASSERT_NO_FATAL_FAILURE(tapRow([](auto& quest) { return quest.GetQuestID() == 1002001; }));
    EXPECT_EQ(game::TerminalPramsManager::QuestId, 1002001);
    frames(10);
    EXPECT_TRUE(list->isInState("QUEST OF FOLDER"));
    takeLog(); // whatever the next scene says
}

TEST_F(HubBoards, LeadOverTheMapToQuests) {
    ASSERT_NO_FATAL_FAILURE(enter());
    auto hub = game::TerminalSceneComponent::Instance();
    auto list = hub->TerminalList();
    ASSERT_NO_FATAL_FAILURE(tapRow(boardOf(100)));
    auto place = [&] { return hub->TerminalMap()->GetSpotGameObject(10001); };
    auto isMapOpen = [&] { return hub->TerminalMap()->mfGetMyFsmP()->state() == "Map Touch Enable"; };
    ASSERT_NO_FATAL_FAILURE(runUntil(isMapOpen, "the map"));
    EXPECT_TRUE(list->isInState("SPOT SELECT WAIT"));
    frames(60);
    place()->send("OnClick");
    ASSERT_NO_FATAL_FAILURE(runUntil(isOpen, "the place's quests"));
    show("boards-place");
    EXPECT_TRUE(list->isInState("CAPTER WAIT"));
    hub->beginResume();
    frames(5);
    ASSERT_NO_FATAL_FAILURE(
        runUntil([&] { return list->isInState("CAPTER WAIT"); },
                 "the place again instead of " + list->stateName() + hub->TerminalMap()->mfGetMyFsmP()->state()));
    EXPECT_FALSE(boards().ObjectList().empty());
    EXPECT_TRUE(hub->TerminalMap()->getDispRoot()->isActive());
    frames(30);

    // Two steps back: from the place's quests to the map, and from there to the first list, where
    // the map's root is switched off again.
    list->cbfTitleInfoBtnBack_Click(true);
    ASSERT_NO_FATAL_FAILURE(runUntil(isMapOpen, "the map again"));
    frames(30);
    list->cbfTitleInfoBtnBack_Click(true);
    ASSERT_NO_FATAL_FAILURE(runUntil(isOpen, "the first list"));
    frames(30);
    show("boards-again");
    EXPECT_FALSE(hub->TerminalMap()->getDispRoot()->isActive());
}

TEST_F(HubBoards, LeadIntoABattle) {
    ASSERT_NO_FATAL_FAILURE(enter());
    ASSERT_NO_FATAL_FAILURE(tapRow(boardOf(9999)));
    ASSERT_NO_FATAL_FAILURE(runUntil(isOpen, "the gate"));
    ASSERT_NO_FATAL_FAILURE(tapRow(boardOf(1002)));
    ASSERT_NO_FATAL_FAILURE(runUntil(isOpen, "the trials"));
    ASSERT_NO_FATAL_FAILURE(tapRow([](auto& quest) { return quest.GetQuestID() == 1002001; }));
    ASSERT_NO_FATAL_FAILURE(waitFor("PartyOrganizationScene"));
    // The scene can be there while the change to it still runs, so the start button waits for the
    // end of it.
    runUntil([] { return !game::MeridelSceneManager::isBusy(); }, "the end of the change");
    frames(60);
    show("party");
    world().find<game::PartyListMenu>()->OnClickStart();
    waitFor("BattleScene");
    frames(120);
    show("battle");
}
}
