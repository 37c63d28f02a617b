// What the hub's lists hold, from rows; how the list comes and goes; and what its boards work out.
#include "engine/scene/resources.h"
#include "game/hub/costume_open_confirm_dialog.h"
#include "game/hub/quest_board_list_view_item_draw.h"
#include "game/hub/quest_board_list_view_manager.h"
#include "game/hub/quest_board_list_view_multi_limited_formation.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/scroll_confirm_dialog.h"
#include "game/quest/test_hub.h"
#include "game/ui/common/test_hub.h"
#include "game/ui/parts/asset_textures.h"
#include "game/ui/parts/quest_information_component.h"
#include "game/userdata/test_player.h"

using namespace game;
using BoardType = MapControl::AreaBoardInfo::enQBoardL1Type;

namespace {
// The scene is built once per test, and list is looked up inside terminal, so terminal has to stay
// declared before it. The clock is fixed at 1,700,000,000, and the times in the rows are chosen
// around that second.
struct HubLists : HubTest, TestPlayer {
    GameObject& terminal = world().addRoot(&buildTree(
        readLayout("TerminalSceneComponent\n  List ScrTerminalListTop\n", "TerminalScene"), "TerminalScene"));
    ScrTerminalListTop& list = *terminal.getBelow<ScrTerminalListTop>();
    HubLists() {
        NetworkManager::setServerTime(1'700'000'000);
        takeLog();
    }
    ~HubLists() override { takeLog(); }
    // Only the id and the place vary. The closing time of 1,800,000,000 lies after the fixture's
    // clock, so these quests are open.
    static std::string quest(int32_t id, int32_t spot) {
        return R"({"id":)" + std::to_string(id) +
               R"(,"type":2,"afterClear":3,"openedAt":1,"closedAt":1800000000,"spotId":)" + std::to_string(spot) + "}";
    }
    // The quest tree is dropped before the hub is entered, so that nothing worked out from earlier
    // rows gets into the lists. This lets a test lay new rows and build again, as the event cases
    // do in a loop.
    void build() {
        QuestTree::Delete();
        enterHub();
        list.InitStoryQuestInfoList();
        list.InitVorsaFolderInfoList();
        list.InitAreaQuestInfoList();
    }
    std::string areas() { // wars, in their order; an ended event's in brackets
        std::string text;
        // A space follows each id, the last one included, so the expected texts end in a space
        // too.
        for (auto& entry : list.areaQuests()) text += std::to_string(entry->AreaBoardInfo()->warId) + " ";
        return text;
    }
};
}

// War 50 lies in folder 9999 and holds quests 501 and 502. Only 501 has a player's row with a
// clear, so one of the two is left to play.
TEST_F(HubLists, FoldersHoldTheirQuestsAndCountThoseLeft) {
    rows(R"("mstWar":[{"id":9999,"flag":0,"bannerId":1,"priority":5},{"id":50,"flag":0,"bannerId":2,"parentWarId":9999},
                      {"id":60,"flag":0,"bannerId":0,"priority":9}],
            "mstMap":[{"id":50,"warId":50}],
            "mstSpot":[{"id":51,"warId":50,"mapId":50,"dispCondType1":1,"dispCondType2":1,"activeCondType":1}],
            "userQuest":[{"userId":100,"questId":501,"clearNum":1,"challengeNum":1,"questPhase":1}],
            "mstQuest":[)" +
         quest(501, 51) + "," + quest(502, 51) + "]");
    build();
    EXPECT_EQ(areas(), "9999 "); // a folder without a banner has no board, and a folder's folder lies in it
    auto gate = list.GetVorsaFolderInfoByWarID(9999), inside = list.GetVorsaFolderInfoByWarID(50);
    ASSERT_TRUE(gate && inside);
    // The folder holds the cleared quest as well, while its badge counts what is left: 2 quests
    // less 1 cleared gives 1.
    EXPECT_EQ(inside->questInfoList.size(), 2u);
    EXPECT_EQ(inside->badgeCount, 1);
    EXPECT_TRUE(inside->isNew);
    auto board = list.GetAreaBoardInfoFromFolder(50);
    ASSERT_TRUE(board);
    EXPECT_EQ(board->questBoardType, BoardType::enVorsaGate);
    // The board shows the same number as the badge, 1, and not the 2 quests that the folder holds.
    EXPECT_EQ(board->questCount, 1);
}

// The clock stands at 1,700,000,000. In the second case the notice is 600 seconds ahead, so there
// is no board yet. In the third the end equals the clock and already counts as over, which puts
// event 7 behind the folder despite its priority of 9. In the fourth the finish equals the clock
// and the board is gone. War 9999 is there throughout to show the order.
TEST_F(HubLists, EventsHaveBoardsFromTheirNoticeToTheirEnd) {
    struct {
        int64_t notice, end, finish;
        const char* areas;
    } cases[] = {{1'600'000'000, 1'800'000'000, 1'900'000'000, "7 9999 "},
                 {1'700'000'600, 1'800'000'000, 1'900'000'000, "9999 "},
                 {1'600'000'000, 1'700'000'000, 1'900'000'000, "9999 7 "}, // over: behind all others
                 {1'600'000'000, 1'650'000'000, 1'700'000'000, "9999 "}};
    for (auto& each : cases) {
        rows(R"("mstWar":[{"id":7,"flag":34,"eventId":70,"priority":9},{"id":9999,"flag":0,"bannerId":1}],
                "mstMap":[{"id":71,"warId":7}],"mstEvent":[{"id":70,"openType":1,"noticeAt":)" +
             std::to_string(each.notice) + R"(,"startedAt":1600000000,"endedAt":)" + std::to_string(each.end) +
             R"(,"finishedAt":)" + std::to_string(each.finish) + "}]");
        build();
        EXPECT_EQ(areas(), each.areas) << each.notice << " " << each.end;
    }
}

TEST_F(HubLists, TheListComesAndGoesOneWayAtATime) {
    auto& boards = *list.GetQuestBoardListViewManager();
    using Mode = QuestBoardListViewManager::InitMode;
    // A refused change returns false but still calls its callback, here before a single frame has
    // run. Code that waits for the callback is therefore not left hanging.
    EXPECT_FALSE(boards.SetMode(Mode::EXIT, say("nothing to leave")));
    EXPECT_EQ(took(), Lines{"nothing to leave"});
    EXPECT_TRUE(boards.SetMode(Mode::INTO, say("there")));
    // The second call must neither replace nor set off the first one's callback: "there" comes
    // only after the frames below, when the list has arrived.
    EXPECT_FALSE(boards.SetMode(Mode::INTO, say("on its way"))); // and told at once
    EXPECT_EQ(took(), Lines{"on its way"});
    frames(1);
    EXPECT_EQ(took(), Lines{"there"});
    // Arriving turns INTO into INPUT without another call, and leaving ends in NONE, the state
    // from which EXIT was refused above.
    EXPECT_EQ(boards.GetInitMode(), Mode::INPUT);
    EXPECT_TRUE(boards.SetMode(Mode::EXIT, say("gone")));
    frames(1);
    EXPECT_EQ(took(), Lines{"gone"});
    EXPECT_EQ(boards.GetInitMode(), Mode::NONE);
}

TEST_F(HubLists, AFolderKeepsItsPictureWhereTheNextIsMissing) {
    auto& boards = *list.GetQuestBoardListViewManager();
    boards.mFolderBg = &terminal.addChild("picture").add<ExUITexture>();
    // Number 77 has no picture here, so the change has nothing to show in place of the old one.
    boards.BGChangeEffect(77, 1, 0.5f);
    frames(1);
    // The count covers everything below the terminal, so a copy made for the change and left
    // behind would make it 2.
    EXPECT_EQ(terminal.allBelow<ExUITexture>().size(), 1u); // no copy of it stays in front
}

TEST_F(HubLists, AQuestsWindowStaysAwayOnceItsListIsLeft) {
    auto& info = world().addRoot(new GameObject("info")).add<QuestInformationComponent>();
    // Put outside first, so that its resting place can be read before anything moves and compared
    // with later.
    info.FrameOut(true);
    auto outside = info.window->localPosition();
    EXPECT_TRUE(info.FrameIn(false));
    // The way out begins while the way in has only just been started. The later call has to win,
    // and the window must also come to rest instead of being pulled both ways.
    EXPECT_FALSE(info.FrameOut(false)); // two fingers: one opens it, the other leaves the list
    frames(60);
    EXPECT_EQ(info.window->localPosition(), outside);
    EXPECT_FALSE(info.isMoving());

    info.FrameIn(false);
    frames(10);
    // Switched off in the middle of sliding in. When it is switched on again it must neither stay
    // halfway nor finish its way in, but end up outside.
    info.gameObject().isActive(false); // another screen
    info.gameObject().isActive(true);
    frames(60);
    EXPECT_EQ(info.window->localPosition(), outside);
}

TEST_F(HubTest, TwoNewCostumesAreToldOfOneAfterTheOther) {
    auto& window =
        *createObject(Resources::object("Hub/CostumeOpenConfirmDialog"), &world().addRoot(new GameObject("Hub")))
             ->getBelow<CostumeOpenConfirmDialog>();
    // The window is opened again from within its own callback, while the first closing is still
    // being told. What is left of that closing must not hide the window or drop the second
    // callback.
    window.Open([&] {
        say("first")();
        window.Open(say("second"));
    });
    for (auto told : {"first", "second"}) {
        frames();
        EXPECT_TRUE(window.gameObject().isActive()) << told;
        window.OnClickCloseButton();
        frames();
        // Exactly one line each round: the second callback must not be called along with the
        // first.
        EXPECT_EQ(took(), Lines{told});
    }
}

TEST_F(HubTest, AStyleLastsForOneQuestion) {
    auto& window = *createObject(Resources::object("Hub/ScrollConfirmDialog"), &world().addRoot(new GameObject("Hub")))
                        ->getBelow<ScrollConfirmDialog>();
    window.Open("", "one", "", {});
    // Read after the first opening, as this is the size that every later question has to start
    // from.
    auto usual = window.ScrollLabel()->fontSize();
    // A caller's change to the label, made while the window is open. The next opening has to undo
    // it, or one question's style would run on into the next.
    window.ScrollLabel()->fontSize(usual * 2);
    window.Close();
    frames();
    window.Open("", "two", "", {});
    EXPECT_EQ(window.ScrollLabel()->fontSize(), usual);
}

TEST(BoardMessages, AreSqueezedEachIntoTheirPlaceAsTheyTakeTurns) {
    auto& scene = world().addRoot(
        &buildTree(readLayout("scene\n  text Label overflow=Free\n  picture Sprite\n", "messages"), "messages"));
    auto& label = *scene.getBelow<Label>();
    std::vector<Ref<BoardInfo>> messages;
    // One character fits into the room as it is, while twelve do not and have to be narrowed.
    for (auto words : {"短", "這個關卡的限制非常非常長"}) {
        auto message = make<BoardInfo>();
        message->text = make<BoardInfo::TextInfo>();
        message->text->textString = words;
        messages.push_back(message);
    }
    constexpr int32_t Room = 100;
    auto& turns = scene.add<QuestBoardListViewMultiLimitedFormation>();
    turns.Init(label, *scene.getBelow<Sprite>(), Room, List(std::move(messages)));
    // Two messages take three turns, so the third round is the first message again. It catches a
    // scale left over from the long one, since the short one must be back at full width.
    for (bool isLong : {false, true, false}) {
        auto scale = label.gameObject().localScale().x;
        EXPECT_EQ(scale < 1, isLong) << label.text();
        // The width as drawn is the printed width times the scale. One unit is allowed for
        // rounding.
        EXPECT_LE(label.printedSize().x * scale, Room + 1);
        turns.SetNext();
    }
}
