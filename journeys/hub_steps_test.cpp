// The hub as a finger finds it: chapters in folders, quests of words alone, and every way back.
#include "engine/scene/graph.h"
#include "engine/view/label.h"
#include "game/common/format_text.h"
#include "game/common/signed_in.h"
#include "game/hub/quest_board_list_view_manager.h"
#include "game/hub/quest_board_list_view_object.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/terminal_scene_component.h"
#include "game/quest/quest_check.h"
#include "game/story/script_manager.h"
#include "game/story/script_message_manager.h"
#include "game/ui/common/user_name_entry_component.h"
#include "game/ui/common/web_view_manager.h"
#include "game/userdata/user_game.h"
#include "journeys/whole_client.h"

namespace journeys {
using Boards = game::QuestBoardListViewManager;
struct HubSteps : WholeClient {
    static game::TerminalSceneComponent& hub() { return *game::TerminalSceneComponent::Instance(); }
    static game::ScrTerminalListTop& list() { return *hub().TerminalList(); }
    static game::ScrTerminalMap& map() { return *hub().TerminalMap(); }
    static bool isListOpen() {
        return game::TerminalSceneComponent::Instance() && hub().TerminalList() &&
               list().GetQuestBoardListViewManager()->GetInitMode() == Boards::InitMode::INPUT &&
               !game::CommonUI::Instance()->maskFadeIsDisp();
    }
    void enter() {
        enterHub();
        waitForWindow<game::UserNameEntryComponent>();
        game::UserGameMaster::getSelfUserGame()->name = "小燈";
        game::CommonUI::Instance()->CloseUserNameEntry();
        game::MeridelSceneManager::transitionSceneRefresh(game::SceneList::Type::Terminal);
        for (int32_t i = 0; i < 40 && !isListOpen(); ++i) {
            frames(30);
            readNotices();
            if (game::WebViewManager::IsBusy()) game::WebViewManager::Instance()->Close();
        }
        ASSERT_TRUE(isListOpen());
    }
    static void drag(float by) { // the list, by hand
        Finger finger;
        finger.press({250, by > 0 ? -130 : 130});
        finger.move({250, 0}, 10);
        finger.lift();
    }
    // Seeks the board or quest from the list's upper end on, and taps it.
    void tapRow(int32_t warId, int32_t questId) {
        runUntil(isListOpen, "a list");
        frames(20);
        for (int32_t i = 0; i < 24; ++i) {
            for (auto cell : list().GetQuestBoardListViewManager()->ObjectList()) {
                auto quest = cell->GetItem() ? cell->GetItem()->quest_info : nullptr;
                auto board = quest ? quest->AreaBoardInfo() : nullptr;
                if (!quest || (board ? board->warId != warId : quest->GetQuestID() != questId)) continue;
                if (std::abs(Finger::placeOf(cell->gameObject()).y) < 170) return Finger().tap(cell->gameObject());
            }
            drag(i < 8 ? -1 : 1);
            frames(20);
        }
        FAIL() << "no board of " << warId << " and no quest " << questId;
    }
    void tapWords(const std::string& words) { // on the uppermost button with them
        Label* found = nullptr;
        for (auto root : world().roots()) {
            for (auto label : root->allBelow<Label>(false)) {
                if (label->text() == words) found = label;
            }
        }
        ASSERT_TRUE(found) << words;
        Finger().tap(Finger::placeOf(found->gameObject()));
    }
    void tapBack() {
        frames(20);
        Finger().tap(*world().findObject("backBtnBgSprite"));
    }
    void waitForMap(const std::string& state) {
        runUntil([&] { return map().mfGetMyFsmP()->state() == state; },
                 state + " instead of " + map().mfGetMyFsmP()->state() + ", the list in " + list().stateName());
        frames(20);
    }
    void tapPlace(int32_t spotId) {
        auto place = map().GetSpotGameObject(spotId);
        ASSERT_TRUE(place && place->isShown() && place->localScale().x == 1) << spotId;
        Finger().tap(*place);
        waitForMap("Map Touch Disable");
        runUntil(isListOpen, "the place's quests");
    }
};

TEST_F(HubSteps, AChapterInAFolderOpensAgainAndAgain) {
    ASSERT_NO_FATAL_FAILURE(enter());
    show("steps-1-hub");
    ASSERT_NO_FATAL_FAILURE(tapRow(52, 0));
    runUntil([] { return list().stateName() == "VORSAGATE WAIT"; }, "the folder");
    for (int32_t visit = 0; visit < 3; ++visit) {
        show("steps-2-folder");
        ASSERT_NO_FATAL_FAILURE(tapRow(51, 0));
        ASSERT_NO_FATAL_FAILURE(waitForMap("Map Touch Enable"));
        show("steps-3-map");
        tapBack();
        ASSERT_NO_FATAL_FAILURE(waitForMap("World"));
        runUntil([] { return list().stateName() == "VORSAGATE WAIT" && isListOpen(); }, "the folder again");
    }
    tapBack();
    runUntil([] { return list().stateName() == "AREA WAIT" && isListOpen(); }, "the first list");
    show("steps-4-list");
    ASSERT_NO_FATAL_FAILURE(tapRow(100, 0));
    ASSERT_NO_FATAL_FAILURE(waitForMap("Map Touch Enable"));
}

TEST_F(HubSteps, AQuestOfWordsChangesTheMap) {
    ASSERT_NO_FATAL_FAILURE(enter());
    ASSERT_NO_FATAL_FAILURE(tapRow(52, 0));
    runUntil([] { return list().stateName() == "VORSAGATE WAIT"; }, "the folder");
    ASSERT_NO_FATAL_FAILURE(tapRow(51, 0));
    ASSERT_NO_FATAL_FAILURE(waitForMap("Map Touch Enable"));
    ASSERT_NO_FATAL_FAILURE(tapPlace(5101));
    show("words-1-place");
    ASSERT_NO_FATAL_FAILURE(tapRow(0, 5100001));
    frames(40);
    show("words-2-question");
    tapWords("開始");
    auto& story = *game::ScriptManager::Instance()->messageManager;
    auto read = [&] { runUntil([&] { return story.IsWaitTouch() && !story.IsWaitNextTouchDelay(); }, "the words"); };
    read();
    show("words-3-message");
    Finger().tap({0, -180});
    for (int32_t i = 0; i < 60 && !map().isReady(); ++i) { // what it has earned
        frames(20);
        if (i == 6) show("words-4-reward");
        Finger().tap({300, 190});
    }
    ASSERT_NO_FATAL_FAILURE(waitForMap("Map Touch Enable"));
    runUntil([] { return map().GetSpotGameObject(5102)->localScale().x == 1; }, "the steps on the map");
    frames(60);
    show("words-5-map");
    EXPECT_TRUE(game::clsQuestCheck::Instance().IsQuestClear(5100001, false));

    ASSERT_NO_FATAL_FAILURE(tapPlace(5102));
    show("words-6-next-place");
    tapBack();
    ASSERT_NO_FATAL_FAILURE(waitForMap("Map Touch Enable"));
    ASSERT_NO_FATAL_FAILURE(tapPlace(5102));
    ASSERT_NO_FATAL_FAILURE(tapRow(0, 5100002));
    frames(40);
    tapWords("開始");
    waitFor("BattleScriptScene");
    read();
    show("words-7-story");
}

// While the player chooses his party the event ends: the hub begins anew, and all its ways are open.
TEST_F(HubSteps, AnEventEndsWhileThePartyIsChosen) {
    ASSERT_NO_FATAL_FAILURE(enter());
    auto change = [](const std::string& table, const std::string& row) {
        game::DataManager::updateJsonData(json::parse("{\"replaced\":{\"" + table + "\":[" + row + "]}}"));
    };
    change("userQuest", game::formatText(R"({{"userId":{0},"questId":1000003,"clearNum":1,"questPhase":1}})",
                                         game::userId())); // the event opens with it
    game::MeridelSceneManager::transitionSceneRefresh(game::SceneList::Type::Terminal);
    runUntil([] { return !game::MeridelSceneManager::isBusy(); }, "the end of the change");
    ASSERT_NO_FATAL_FAILURE(tapRow(101, 0));
    ASSERT_NO_FATAL_FAILURE(waitForMap("Map Touch Enable"));
    show("ended-1-map");
    ASSERT_NO_FATAL_FAILURE(tapPlace(10010));
    ASSERT_NO_FATAL_FAILURE(tapRow(0, 1000010));
    waitFor("PartyOrganizationScene");
    frames(60);
    change("mstEvent", R"({"id":80001,"type":12,"name":"星之祭","startedAt":0,"endedAt":1,"finishedAt":1})");
    tapBack();
    waitFor("TerminalScene");
    runUntil([] { return list().stateName() == "AREA WAIT" && isListOpen(); }, "the first list");
    show("ended-2-hub");
    EXPECT_TRUE(map().isAway());
    ASSERT_NO_FATAL_FAILURE(tapRow(100, 0));
    ASSERT_NO_FATAL_FAILURE(waitForMap("Map Touch Enable"));
    show("ended-3-chapter");
}
}
