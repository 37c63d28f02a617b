// The map of a war from its loading on, with a data server: what is built, kept and let go, and an event's board game.
#include "engine/core/test_log.h"
#include "engine/device/preferences.h"
#include "engine/scene/graph.h"
#include "engine/scene/layout.h"
#include "game/assets/test_storage.h"
#include "game/hub/event_board_game.h"
#include "game/hub/map_camera.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/src_spot_base_prefab.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/balance_config.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/test_player.h"

using namespace game;

namespace {
// War 7 has two maps and plays a board game of three squares on the first. Places 11 and 12 lie there, 21 on the other.
struct WarMapTest : StorageTest {
    ScrTerminalMap* map = nullptr;
    // `more` goes in just before the closing brace, so it must be empty or begin with a comma. The
    // quest is open from second 1 to 1900000000, which spans the server time of 1700000000 that
    // the fixture sets.
    static std::string quest(int32_t id, int32_t spot, const std::string& more = "") {
        return R"({"id":)" + std::to_string(id) + R"(,"type":1,"afterClear":3,"noticeAt":1,"openedAt":1,)" +
               R"("closedAt":1900000000,"spotId":)" + std::to_string(spot) + more + "}";
    }
    static std::string spot(int32_t id, int32_t mapId, int32_t x) {
        return R"({"id":)" + std::to_string(id) + R"(,"warId":7,"mapId":)" + std::to_string(mapId) + R"(,"x":)" +
               std::to_string(x) + R"(,"y":300,"imageId":1,"dispCondType1":1,"dispCondType2":1,"activeCondType":1})";
    }
    WarMapTest() {
        NetworkManager::SetAuth("100", "", "");
        NetworkManager::setServerTime(1'700'000'000);
        // Quests 1, 2 and 3 all hang on square 3 of the board, and the player has cleared only
        // quest 2. The player's event value is 3 as well: that is the square where the server has
        // the piece.
        TestPlayer::rows(
            R"("mstWar":[{"id":7,"flag":2,"eventId":70,"priority":1}],
               "mstMap":[{"id":71,"warId":7,"mapImageId":3,"mapImageW":2000,"mapImageH":1000},
                         {"id":72,"warId":7,"mapImageId":4,"mapImageW":1000,"mapImageH":1000}],
               "mstSpot":[)" +
            spot(11, 71, 200) + "," + spot(12, 71, 1500) + "," + spot(21, 72, 500) + R"(],"mstQuest":[)" +
            quest(1, 11, R"(,"priority":1)") + "," + quest(2, 11, R"(,"priority":9)") + "," +
            quest(3, 12, R"(,"flag":549755813888)") + "," + quest(4, 21) +
            R"(],"mstSpotRoad":[{"id":5,"mapId":71,"srcSpotId":11,"dstSpotId":12,"dispCondType":1,"dispCondType2":1,
                                 "activeCondType":1}],
               "mstMapButton":[{"id":1,"priority":1,"targetMapId":72,"imageId":1}],
               "mstMapCond":[{"id":1,"mapId":71,"priority":1,"changeType":1,"targetId":1}],
               "mstEvent":[{"id":70,"openType":1,"startedAt":1,"endedAt":1900000000,"finishedAt":1900000000}],
               "mstEventDetail":[{"eventId":70,"flag":137438953472,"eventGaugeType":1}],
               "mstEventBoardGameCell":[{"eventId":70,"cellId":1,"cellType":3},{"eventId":70,"cellId":2,"cellType":2},
                                        {"eventId":70,"cellId":3,"cellType":3}],
               "mstQuestRelease":[{"questId":1,"type":116,"targetId":70,"value":3},
                                  {"questId":2,"type":116,"targetId":70,"value":3},
                                  {"questId":3,"type":116,"targetId":70,"value":3}],
               "mstEventBoardGameTokenReward":[{"eventId":70,"questId":2,"giftId":5}],
               "mstGift":[{"id":5,"type":13,"objectId":1},{"id":5,"type":13,"objectId":2}],
               "userQuest":[{"userId":100,"questId":2,"clearNum":1,"challengeNum":1,"questPhase":1}],
               "userEvent":[{"userId":100,"eventId":70,"value":3}])");
        BalanceConfig::EventBoardGameMapIdList = List<int32_t>({71});
        TerminalPramsManager::WarId = 7;
        // One square behind the 3 in userEvent, so that the piece has a step left to walk.
        TerminalPramsManager::EventBoardGameSquareIndex = 2;
        // The tree is reached through one shared instance; without this, what an earlier test
        // built could still be in it.
        QuestTree::Delete();
        std::string board = "Board\n";
        // Gives square_01 at x 100 up to square_03 at x 300. The deeper indentation makes the
        // marker and the two tokens children of their square, where the tests look them up by
        // name.
        for (int32_t square = 1; square <= 3; ++square) {
            auto name = "square_0" + std::to_string(square);
            board += "  " + name + " " + std::to_string(square * 100) + ",0\n    clear_marker Sprite\n" +
                     "    token_01 Sprite\n    token_02 Sprite\n";
        }
        publish("Terminal/QuestMap/Capter0007",
                bundleOf({{"MapGimmickEffect_QuistelBoard.template.txt", board},
                          {"MapGimmickEffect_QuistelPiece.template.txt", "Piece\n"},
                          {"MapEffect_0071_01.template.txt", "Snow MapEffectComponent isCameraFollow=true\n"}}));
        publish("Terminal/QuestMap/Capter0007_0072", bundleOf({{"note.txt", "nothing"}}));
        setUp();
        // A small state machine in place of the full one: a state names the method it calls and,
        // before the ">", the event that leads on. From Out it passes Load and Marks to Ready. A
        // change of map leads back to Marks, so the places of the new map are made the same way as
        // the first ones.
        auto& terminal = world().addRoot(&buildTree(readLayout(R"(TerminalSceneComponent
  List ScrTerminalListTop
  Map ScrTerminalMap StateMachine
    graph
      Out:   GO_NEXT > Load
      Load:  smfMap2d_LoadStart; evTexLoad_Finish > Marks
      Marks: smfMap2d_SpotMarkCreate; evMap2D_Mark_Create_Finish > Ready
      Ready: evChange_Map > Change
      Change: smfSetMapChange; evTexLoad_Finish > Marks
)",
                                                               "TerminalScene"),
                                                    "TerminalScene"));
        map = terminal.get<TerminalSceneComponent>()->TerminalMap();
        map->InitMapCamera();
        bool isBuilt = false;
        // The tree is built over several frames and reports through the callback, so the fixture
        // waits here and a test starts with a finished tree.
        map->run(QuestTree::Instance().Init([&] { isBuilt = true; }));
        runUntil([&] { return isBuilt; });
    }
    void open() {
        map->mcbfWhiteOut_ToMap();
        runUntil([&] { return map->mfGetMyFsmP()->state() == "Ready"; });
    }
    static engine::Preferences& kept() { return engine::Preferences::plain(); }
};
}

TEST_F(WarMapTest, ShowsItsPlacesAndKeepsWhereThePlayerStands) {
    TerminalPramsManager::eventRaceBoost = make<EventRaceBoostInfo>(); // of another war's race, which is over
    open();
    EXPECT_EQ(map->mfGetMapEnt()->id, 71);
    // The data measure from the top left corner, the scene from the middle of the map with y
    // pointing up. On a map of 2000 by 1000 the place at (200, 300) therefore lies at (-800, 200).
    EXPECT_EQ(map->GetSpotGameObject(11)->localPosition(), Vec3(200 - 1000, 500 - 300, 0));
    EXPECT_TRUE(map->rootRoadP->child("Spot_Line_05"));
    EXPECT_EQ(map->rootEffectP->children().size(), 1u);
    EXPECT_EQ(kept().getInt("TerminalPlayerMap7"), 71);
    EXPECT_FALSE(map->GetSpotGameObject(21));

    map->smfSpotBtn_Click(map->GetSpotGameObject(12));
    // The key names war 7 and map 71, so the place is remembered for each map on its own.
    EXPECT_EQ(kept().getInt("TerminalPlayerIcon7_71"), 12);
    ASSERT_TRUE(map->GetSpotGameObject(12)->child("Spot_Player"));
    EXPECT_TRUE(map->GetSpotGameObject(12)->child("Spot_Player")->isActive());

    EXPECT_FALSE(map->RequestMapChange(71, -1, -1)); // it is there
    map->mapButtonGrid->CreateMapButtons(map->mfGetWarInfo(), QuestTree::Instance().mfGetMapInfoByMapID(71), {}, map);
    map->mapButtonGrid->FrameIn();
    auto button = map->mapButtonGrid->gameObject().getBelow<MapButtonPrefab>();
    ASSERT_TRUE(button);
    // The button slides in, so the click waits until it is shown and has nearly reached x 0.
    runUntil([&] { return button->gameObject().isShown() && button->gameObject().localPosition().x < 1; });
    // The windows are needed from here on, because the change of map hides behind the fade of
    // CommonUI.
    world().addRoot(&buildTree(readLayout("CommonUI like=CommonUI/CommonUI\n", "Windows"), "Windows"));
    button->gameObject().send("OnClick");
    // Stops as soon as the old place is gone, which is the moment when the mask must already cover
    // the screen.
    runUntil([&] { return !map->GetSpotGameObject(12); });
    EXPECT_TRUE(CommonUI::Instance()->maskFadeIsOnTop()) << "nobody sees how a map is taken down";
    runUntil([&] { return map->mfGetMapEnt()->id == 72 && map->GetSpotGameObject(21); });
    EXPECT_TRUE(AssetManager::getAssetStorage("Terminal/QuestMap/Capter0007_0072"));

    map->ReleaseMap(true);
    world().frame(0.1);
    EXPECT_TRUE(map->rootSpotP->children().empty());
    EXPECT_FALSE(map->GetAssetData());
    takeLog();
}

TEST_F(WarMapTest, ThePieceWalksRoundTheBoardToWhereTheServerPutIt) {
    open();
    auto& game = *map->boardGame;
    // Of the three quests on square 3, quest 3 is the one to repeat and drops out. That leaves 1
    // and 2, of which only 2 is cleared: 1 of 2.
    auto count = game.GetBoardGameSquareClearCountAndMaxCount(3); // a quest to repeat doesn't count
    EXPECT_EQ(std::pair(count.clear, count.max), std::pair(1, 2));
    auto square = game.GetEventBoardSquareObject(3);
    EXPECT_EQ(square->child("clear_marker")->get<Sprite>()->spriteName(), "clear_marker_01");
    // Quest 2 rewards gift 5, whose two rows stand for the two tokens. A token already earned is
    // dimmed to half its brightness.
    EXPECT_EQ(square->child("token_01")->get<Sprite>()->colour().r, 0.5f); // both tokens of the cleared quest
    EXPECT_EQ(square->child("token_02")->get<Sprite>()->colour().r, 0.5f);

    // The piece is taken by its index, as the second child after the board, so this depends on the
    // order in which the two are added.
    auto piece = map->rootEventObjP->children()[1];
    EXPECT_EQ(piece->position(), game.GetEventBoardSquarePos(2));
    game.PlayBoardGamePieceEffect();
    runUntil([&] { return TerminalPramsManager::EventBoardGameSquareIndex == 3; });
    EXPECT_EQ(piece->position(), game.GetEventBoardSquarePos(3));

    // The server names a square and not a number of steps: 1 after 3 means that the piece goes on
    // round the board to the first square.
    TestPlayer::rows(R"("userEvent":[{"userId":100,"eventId":70,"value":1}])"); // past the last square
    game.PlayBoardGamePieceEffect();
    runUntil([&] { return TerminalPramsManager::EventBoardGameSquareIndex == 1; });
    EXPECT_EQ(piece->position(), game.GetEventBoardSquarePos(1));

    // Both ends choose the clip: 10, 6 and 16 all lead to 11, but with the clips 1, 3 and 4. The
    // squares may lie beyond the three of this board, since the method is given nothing but the
    // two ids.
    struct {
        int32_t from, to;
        const char* clip;
    } clips[] = {{1, 2, "1"}, {10, 11, "1"}, {12, 13, "2"}, {6, 11, "3"}, {16, 11, "4"}};
    for (auto& each : clips)
        EXPECT_TRUE(EventBoardGame::GetBoardGamePieceAnimationNameBySquareId(each.from, each.to).ends_with(each.clip));
    takeLog();
}
