// What the map shows, from rows.
#include "engine/scene/layout.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/quest/test_hub.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/userdata/test_player.h"
#include <gtest/gtest.h>

using namespace game;
using Quest = MapControl::QuestInfo;
using Spot = MapControl::SpotInfo;
using War = MapControl::WarInfo;

namespace {
// Gives each test the same two small wars at the same server time. A test then swaps single tables
// through rows() and calls enterHub(), which builds the tree when it is needed. Naming a master
// table again in rows() replaces its earlier rows.
struct Tree : testing::Test, TestPlayer {
    // The rows below hold this moment as plain digits: noticeAt equals it and closedAt is 500
    // seconds later. Changing it here alone would move the quests out of their time.
    static constexpr int64_t Now = 1'700'000'000;
    // War 1 has two maps: places 11 and 12 on the first, 21 on the second. War 2 has one.
    Tree() {
        DataManager::Initialize();
        NetworkManager::setServerTime(Now);
        // Condition type 1 holds without a target, while type 2 waits for the quest in its target.
        // So place 12 is grey and place 21 hidden until 101 is cleared. Quest 102 waits for 101
        // and has a closed message, 103 waits for 102 and has none, and 404 lies at a place that
        // has no row.
        rows(R"("mstWar":[{"id":1,"flag":2,"priority":1,"lastQuestId":102},{"id":2,"flag":2,"priority":5}],
                "mstMap":[{"id":10,"warId":1},{"id":20,"warId":1},{"id":30,"warId":2}],
                "mstSpot":[{"id":11,"warId":1,"mapId":10,"dispCondType1":1,"dispCondType2":1,"activeCondType":1},
                           {"id":12,"warId":1,"mapId":10,"dispCondType1":1,"dispCondType2":1,"activeCondType":2,"activeTargetId":101},
                           {"id":21,"warId":1,"mapId":20,"dispCondType1":2,"dispTargetId1":101,"dispCondType2":1,"activeCondType":1},
                           {"id":31,"warId":2,"mapId":30,"dispCondType1":1,"dispCondType2":1,"activeCondType":1}],
                "mstQuest":[)" +
             quest(101, 11) + "," + quest(102, 12, R"(,"priority":9)") + "," + quest(103, 21) + "," + quest(201, 31) +
             "," + quest(404, 999) + R"(],"mstQuestPhase":[{"questId":101,"phase":1},{"questId":101,"phase":2}],
                "mstQuestRelease":[{"questId":102,"type":1,"targetId":101,"closedMessageId":77},
                                   {"questId":103,"type":1,"targetId":102}])");
        // The tree is shared through Instance() and outlives a test, so one built from an earlier
        // test's rows has to go.
        QuestTree::Delete();
    }
    // The text in more lands inside the object and must begin with a comma. It may name a column a
    // second time, as the opening hours below do with openedAt; they count on the later value
    // being read.
    static std::string quest(int32_t id, int32_t spot, const std::string& more = "") {
        return R"({"id":)" + std::to_string(id) + R"(,"type":1,"afterClear":3,"noticeAt":1700000000,"openedAt":1,)" +
               R"("closedAt":1700000500,"spotId":)" + std::to_string(spot) + more + "}";
    }
    // Marks the quests as cleared once in phase 1. The tests name the earlier quests again with
    // each call, so the list is the whole state and not a step.
    static void cleared(std::initializer_list<int32_t> quests) {
        std::string played;
        for (auto id : quests)
            played += (played.empty() ? "" : ",") + (R"({"userId":100,"clearNum":1,"challengeNum":1,"questPhase":1,)"
                                                     R"("questId":)" +
                                                     std::to_string(id) + "}");
        rows(R"("userQuest":[)" + played + "]");
    }
    static QuestTree& tree() { return QuestTree::Instance(); }
    // Follows the result unchecked, so it is only for quests in the tree: GetQuestInfo() gives
    // null for one like 404.
    static Quest::DispType disp(int32_t questId) { return tree().GetQuestInfo(questId)->GetDispType(); }
    static Spot::DispType place(int32_t spotId) { return tree().GetSpotInfo(spotId)->GetDispType(); }
};

// Stands for the actions that follow a battle. The test merely creates one in a block, and the
// tree takes it into account until that block ends.
struct Actions : AfterBattleActions { // place 21 is still to be revealed
    void Init() override {}
    void CreateCommandBuf(bool) override {}
    bool IsActiveCommand() const override { return true; }
    // Answers for place 21 alone, so place 12, which waits for the same quest 101, is judged by
    // the present state and the test can tell the two apart.
    bool IsExistCommand(COMMAND_TYPE type, int32_t target) const override {
        return type == COMMAND_TYPE::SPOT && target == 21;
    }
    bool IsExistSpotReveal(int32_t spotId) const override { return spotId == 21; }
    // The test has gimmicks 5 and 6 under equal conditions, so only this list can make them
    // differ.
    List<int32_t> getMapGmkOffIdList() const override { return {6}; }
};
}

// Clears 101, 102 and 103 in turn and builds the tree after each step, following the quests,
// places and state of war 1 from New to Complete.
TEST_F(Tree, GrowsWithWhatThePlayerClears) {
    enterHub();
    EXPECT_EQ(disp(101), Quest::DispType::Normal);
    EXPECT_EQ(disp(102), Quest::DispType::Closed); // with its message
    EXPECT_EQ(tree().GetQuestInfo(102)->QuestReleaseClosedID(), 77);
    // Quest 103 waits for another quest as 102 does, but its release row has no closedMessageId,
    // so it is hidden instead of closed.
    EXPECT_EQ(disp(103), Quest::DispType::None);
    // Its two display conditions hold, and only the active one still waits for 101: shown, but
    // grey.
    EXPECT_EQ(place(12), Spot::DispType::Gray);
    EXPECT_EQ(place(21), Spot::DispType::None);
    EXPECT_EQ(tree().mfGetWarInfoByWarID(1)->GetStatus(), War::Status::New);
    EXPECT_TRUE(tree().IsWarNew(1));
    // Only 101 counts: 102 is closed and 103 hidden.
    EXPECT_EQ(tree().GetQuestCount(1), 1);
    EXPECT_FALSE(tree().GetQuestInfo(404)); // lies on no map
    EXPECT_EQ(tree().GetQuestInfo(101)->GetPhaseMax(), 2);
    // Quest 102 has priority 9 and the others have none, so it comes first although its row is
    // second.
    EXPECT_EQ(tree().mfGetQuestInfoListP()[0]->GetQuestID(), 102); // by priority
    // The higher priority comes first here too: 5 for war 2 against 1 for war 1.
    EXPECT_EQ(tree().GetWarInfoAll()[0]->GetWarID(), 2);

    cleared({101});
    enterHub();
    EXPECT_EQ(disp(102), Quest::DispType::Normal);
    EXPECT_EQ(place(12), Spot::DispType::Normal);
    EXPECT_EQ(place(21), Spot::DispType::Normal);
    EXPECT_EQ(tree().mfGetWarInfoByWarID(1)->GetStatus(), War::Status::Normal);
    EXPECT_FALSE(tree().GetQuestInfo(101)->IsNew());

    cleared({101, 102});
    enterHub();
    // Quest 102 is the lastQuestId of war 1, so clearing it makes the war Clear while 103 is still
    // open. Complete takes all three quests.
    EXPECT_EQ(tree().mfGetWarInfoByWarID(1)->GetStatus(), War::Status::Clear);
    EXPECT_EQ(tree().mfGetWarInfoByWarID(1)->GetNextMap()->GetMapID(), 10);
    cleared({101, 102, 103});
    enterHub();
    EXPECT_EQ(tree().mfGetWarInfoByWarID(1)->GetStatus(), War::Status::Complete);
    EXPECT_EQ(tree().GetQuestCount(1), 0);
}

// Uses the node's identity as the sign: the same node means that the tree was kept, another that
// it was built again.
TEST_F(Tree, IsBuiltAnewOnlyWhenSomethingChangedOrItsTimeHasCome) {
    enterHub();
    // Holding the old node keeps its address taken, so a new node cannot pass for it by chance.
    auto node = tree().GetQuestInfo(101);
    enterHub();
    EXPECT_EQ(tree().GetQuestInfo(101), node);
    NetworkManager::setServerTime(Now + 499); // the quests close a second later
    EXPECT_FALSE(tree().IsNeedUpdateQuestTree());
    // closedAt itself no longer belongs to the open time: at 499 seconds nothing has changed, at
    // 500 the tree is out of date.
    NetworkManager::setServerTime(Now + 500);
    EXPECT_TRUE(tree().IsNeedUpdateQuestTree());
    enterHub();
    EXPECT_NE(tree().GetQuestInfo(101), node);
    EXPECT_EQ(disp(102), Quest::DispType::None);  // its message went with it
    EXPECT_EQ(node->SpotInfo()->GetSpotID(), 11); // whoever still shows the old node can
    cleared({101});
    // The clock stands still since the last build, so it is the changed row alone that asks for a
    // new one.
    EXPECT_TRUE(tree().IsNeedUpdateQuestTree());
}

// Each case changes the state of quest 101 at a known second. The tree must stay valid one second
// before it and show the new state at that second.
TEST_F(Tree, KnowsWhenSomethingOpensOrCloses) {
    // Both the event and the date range begin at Now + 10, which is the 10 in the first two cases.
    rows(
        R"("mstEvent":[{"id":80,"type":12,"openType":1,"startedAt":1700000010,"endedAt":1700000400,"finishedAt":1700000020}],
            "mstQuestDateRange":[{"id":3,"idx":1,"openedAt":1700000010,"closedAt":1700000020}])");
    // Open for an hour and closed for an hour: since 50 minutes, and since 110.
    auto hours = [](int32_t minutes) {
        // With 59 minutes the quest opened 3540 seconds ago and has 60 left of its open hour. With
        // 119 minutes, 7140 seconds of the 7200 second round are over, so it opens again in 60.
        return R"(,"displayHours":1,"intervalHours":1,"openedAt":)" + std::to_string(Now - minutes * 60);
    };
    struct {
        std::string columns, release;
        // Seconds counted from Now.
        int64_t changesAfter;
        bool isOpenBefore, isOpenAfter;
    } cases[] = {{"", R"("type":11,"targetId":80)", 10, false, true},
                 {"", R"("type":97,"targetId":3)", 10, false, true},
                 {hours(59), R"("type":13)", 60, true, false},
                 {hours(119), R"("type":13)", 60, false, true}};
    for (auto& c : cases) {
        // The case before has moved the clock on, so it is set back before the tree is built.
        NetworkManager::setServerTime(Now);
        // Replaces both tables, so that 101 is the only quest and the case's condition the only
        // one it has.
        rows(R"("mstQuest":[)" + quest(101, 11, c.columns) + R"(],"mstQuestRelease":[{"questId":101,)" + c.release +
             "}]");
        enterHub();
        EXPECT_EQ(disp(101) == Quest::DispType::Normal, c.isOpenBefore) << c.release;
        NetworkManager::setServerTime(Now + c.changesAfter - 1);
        EXPECT_FALSE(tree().IsNeedUpdateQuestTree()) << c.release;
        NetworkManager::setServerTime(Now + c.changesAfter);
        // enterHub() keeps a tree that is still valid, so the new state below also shows that the
        // change of time was noticed.
        enterHub();
        EXPECT_EQ(disp(101) == Quest::DispType::Normal, c.isOpenAfter) << c.release;
    }
}

// Asks CheckQuestOpen() directly without building a tree, first for a quest that is not released
// and then for columns that overrule the usual answer.
TEST_F(Tree, AClosedMessageShowsWithinItsQuestsTime) {
    auto& quests = table<QuestMaster>();
    // Nothing is cleared, so 102 stays unreleased throughout. Its message shows from noticeAt,
    // which is Now, up to but not including closedAt at Now + 500; openedAt is 1 and plays no
    // part.
    for (auto [time, shown] : {std::pair(Now - 1, Quest::DispType::None),
                               {Now, Quest::DispType::Closed},
                               {Now + 499, Quest::DispType::Closed},
                               {Now + 500, Quest::DispType::None}}) {
        NetworkManager::setServerTime(time);
        EXPECT_EQ(tree().CheckQuestOpen(quests.getQuestEntity(102), nullptr, 1), shown) << time - Now;
    }
    // The clock still stands at Now + 500, where the loop above left it. So forceOperation 1 has
    // to open the quest against both its closing time and a flag that alone gives Never. The
    // second flag is above 32 bits and would be lost in a narrower column.
    struct {
        const char* columns;
        Quest::DispType shown;
    } cases[] = {{R"(,"flag":8388608)", Quest::DispType::Never},
                 {R"(,"flag":35184372088832)", Quest::DispType::Never},
                 {R"(,"forceOperation":2)", Quest::DispType::None},
                 {R"(,"flag":8388608,"forceOperation":1)", Quest::DispType::Normal}};
    for (auto& c : cases) {
        rows(R"("mstQuest":[)" + quest(101, 11, c.columns) + "]");
        // No tree is built here, so the node is made by hand and tied to its quest row before the
        // check.
        auto node = make<Quest>();
        node->SetMine(101);
        EXPECT_EQ(tree().CheckQuestOpen(quests.getQuestEntity(101), node, 1), c.shown) << c.columns;
        // The check also writes to the node it is given: only a quest that shows as Normal may be
        // touched.
        EXPECT_EQ(node->GetTouchType() == Quest::TouchType::Enable, c.shown == Quest::DispType::Normal);
    }
}

// Updates war 1 alone after rows have changed in it, and looks at what must move, what must stay
// and the order of the wars.
TEST_F(Tree, OneWarIsBuiltAnewInItsPlace) {
    enterHub();
    auto other = tree().GetQuestInfo(201);
    cleared({101});
    // Quest 201 has moved into war 1 with its next phase.
    rows(R"("mstQuestPhaseDetail":[{"questId":201,"phase":1,"spotId":11}])");
    auto update = [](int32_t warId) {
        return inHub([=](auto end) { return tree().mfBaseTreeUpdateWithOpenCheck(warId, end); });
    };
    EXPECT_GE(update(1), 0);
    EXPECT_EQ(disp(102), Quest::DispType::Normal);
    // Quests 101, 102, 103 and 201: the moved quest must not be listed twice.
    EXPECT_EQ(tree().mfGetQuestInfoListP().size(), 4u);
    EXPECT_EQ(tree().GetWarInfoAll()[0]->GetWarID(), 2);
    EXPECT_EQ(tree().mfGetMapCtrlP()->warInfoList.back()->GetWarID(), 1);
    EXPECT_NE(tree().GetQuestInfo(201), other);
    EXPECT_EQ(tree().GetQuestInfo(201)->GetWarID(), 1);
    // Quests 102 and 201 count. 101 is cleared, and 103 still waits for 102.
    EXPECT_EQ(tree().GetQuestCount(1), 2);
    EXPECT_EQ(tree().GetQuestCount(2), 0); // and left its old place
    // An update for a war that has no row must come to its end as well.
    EXPECT_GE(update(404), 0);
}

TEST_F(Tree, TheMapLooksAsBeforeUntilTheActionsHavePlayed) {
    cleared({101});
    // Both gimmicks have conditions that hold and end long after Now, so time and conditions
    // cannot hide either of them.
    rows(R"("mstMapGimmick":[{"id":5,"mapId":10,"dispCondType":1,"dispCondType2":1,"endedAt":1800000000},
                             {"id":6,"mapId":10,"dispCondType":1,"dispCondType2":1,"endedAt":1800000000}])");
    // BeforeClearQuest() falls back to this when the map names no quest, so 101 is the one whose
    // clearing is still to be shown.
    TerminalPramsManager::QuestId = 101;
    auto& manager =
        engine::world().addRoot(&engine::buildTree(engine::readLayout("MeridelSceneManager", "Init"), "Init"));
    auto& scene = engine::world().addRoot(
        &engine::buildTree(engine::readLayout("TerminalSceneComponent", "TerminalScene"), "TerminalScene"));
    scene.isActive(false);
    // BeforeClearQuest() asks the hub only while Terminal is the current scene, so the change has
    // to be over first. The 60 frames give it one second.
    ASSERT_TRUE(MeridelSceneManager::transitionScene(SceneList::Type::Terminal));
    for (int i = 0; i < 60; ++i) engine::world().frame(1.0 / 60);
    auto gimmicks = [] {
        std::vector<int32_t> shown;
        for (auto& node : tree().mfGetMapInfoByMapID(10)->GetMapGimmickList()) {
            if (node->GetDispType() == MapControl::MapGimmickInfo::DispType::Normal)
                shown.push_back(node->mapGimmickId);
        }
        return shown;
    };
    {
        Actions actions;
        enterHub();
        // IsExistCommand() holds for place 21, so CheckSpotCond() asks for the state before 101
        // was cleared.
        EXPECT_EQ(place(21), Spot::DispType::None);   // to be revealed
        EXPECT_EQ(place(12), Spot::DispType::Normal); // nothing plays there
        EXPECT_EQ(tree().GetQuestCountForMap(20), 0);
        EXPECT_EQ(gimmicks(), std::vector<int32_t>{5}); // 6 was switched off
    }
    // The end of the actions changes no row and the clock stands still. Touching a table of the
    // player makes enterHub() build again.
    rows(R"("userItem":[])");
    enterHub();
    EXPECT_EQ(place(21), Spot::DispType::Normal);
    EXPECT_TRUE(gimmicks().empty()); // none without a map that plays them
    // The world is shared by the tests. A hub left in it would be found by CheckSpotCond() in a
    // later one.
    engine::world().destroyNow(scene);
    engine::world().destroyNow(manager);
}

// All the quests lie at one place, so their number alone makes the build long.
TEST_F(Tree, BuildsLargeTablesOverSomeFrames) {
    std::string quests;
    for (int32_t id = 1; id <= 10001; ++id) quests += (id > 1 ? "," : "") + quest(id, 11);
    rows(R"("mstQuest":[)" + quests + "]");
    EXPECT_GE(enterHub(), 3); // two pauses at least, and the end is told a frame later
    EXPECT_EQ(tree().mfGetQuestInfoListP().size(), 10001u);
}

// Starts a build on an object of its own and destroys that object midway. The next build must
// begin from the start and not take the half-filled tree for a finished one.
TEST_F(Tree, ABuildThatIsBrokenOffLeavesNothingToRelyOn) {
    std::string quests;
    // Enough quests that the build does not end in its first frame and is still under way when the
    // object goes.
    for (int32_t id = 1; id <= 6000; ++id) quests += (id > 1 ? "," : "") + quest(id, 11);
    rows(R"("mstQuest":[)" + quests + "]");
    auto& hub = engine::world().addRoot(new engine::GameObject("hub"));
    hub.add<BaseMonoBehaviour>().run(tree().Init(nullptr));
    engine::world().destroyNow(hub); // the player has left
    enterHub();
    EXPECT_EQ(tree().mfGetQuestInfoListP().size(), 6000u);
}

TEST_F(Tree, QuestsThatShareTheirInformationCountOnce) {
    // Quests 1 and 2 share group 5 and count as one. Place 12 of quest 3 is grey because 101 is
    // not cleared here.
    rows(R"("mstQuest":[)" + quest(1, 11) + "," + quest(2, 11) + "," + quest(3, 12) + "," + quest(4, 31) +
         R"(],"mstQuestGroup":[{"questId":1,"type":16,"groupId":5},{"questId":2,"type":16,"groupId":5}])");
    enterHub();
    EXPECT_EQ(tree().GetQuestCount(1), 1); // quest 3 lies at a grey place
    EXPECT_EQ(tree().GetQuestCountForMap(30), 1);
}

TEST_F(Tree, ConditionsOfPlaces) {
    // One of the two quests in group 50 is cleared, which lets the cases below tell a needed count
    // of 1 from one of 2.
    cleared({101});
    rows(R"("mstQuestGroup":[{"questId":101,"type":2,"groupId":50},{"questId":102,"type":2,"groupId":50}],
            "userItem":[{"userId":100,"itemId":6,"num":3}],
            "userEventMission":[{"userId":100,"missionId":8,"missionProgressType":5},{"userId":100,"missionId":9,"missionProgressType":4}])");
    using Kind = SpotEntity::enSpotCondType;
    // The value means a phase for a quest, where 0 stands for the whole quest, a number of cleared
    // quests for a group and an amount for an item.
    struct {
        Kind kind;
        int32_t target, value;
        bool holds;
    } cases[] = {{Kind::NONE, 0, 0, true},
                 {Kind::INVALID, 0, 0, false},
                 {Kind::QUEST_CLEAR, 101, 0, true},
                 {Kind::QUEST_CLEAR, 101, 1, true}, // its first phase
                 {Kind::QUEST_CLEAR, 101, 2, false},
                 {Kind::NOT_QUEST_CLEAR, 102, 0, true},
                 {Kind::QUEST_RELEASED, 102, 0, true},
                 {Kind::QUEST_RELEASED, 103, 0, false},
                 {Kind::QUEST_GROUP_CLEAR, 50, 0, true},
                 {Kind::QUEST_GROUP_CLEAR, 50, 2, false},
                 {Kind::NOT_QUEST_GROUP_CLEAR, 50, 1, false},
                 {Kind::NOT_QUEST_GROUP_CLEAR, 50, 2, true},
                 {Kind::ITEM_GET, 6, 3, true},
                 {Kind::ITEM_GET, 6, 4, false},
                 {Kind::MISSION_ACHIEVE, 8, 0, true},
                 {Kind::MISSION_ACHIEVE, 9, 0, false},
                 {Kind::NOT_MISSION_ACHIEVE, 9, 0, true},
                 {Kind::MISSION_CLEAR_ONLY, 9, 0, true},
                 {Kind::MISSION_CLEAR_ONLY, 8, 0, false},
                 {Kind::MISSION_CLEAR, 8, 0, true},
                 {Kind(99), 0, 0, false}};
    // Place 11 has no influence on the answers: the place is only looked up among current actions,
    // and this test creates none.
    for (auto& c : cases)
        EXPECT_EQ(QuestTree::CheckSpotCond(11, int32_t(c.kind), c.target, c.value), c.holds)
            << int32_t(c.kind) << " " << c.target << " " << c.value;
}
