// Whether quests may be played, from rows.
#include "game/masterdata/balance_config.h"
#include "game/quest/quest_check.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/userdata/test_player.h"
#include "game/userdata/user_servant.h"
#include <gtest/gtest.h>

using namespace game;
using Cond = CondType::Kind;
using Ids = clsQuestCheck::Ids;

namespace {
// Pins the server's clock to `Now`, around which the rows' times are written: 1700000000 is this
// very second and 1700000001 the next. `check` is the singleton that the tests share, so a
// judgement must leave `judging_` empty when it ends.
struct QuestCheck : testing::Test, TestPlayer {
    QuestCheck() {
        DataManager::Initialize();
        NetworkManager::setServerTime(Now);
    }
    static constexpr int64_t Now = 1'700'000'000;
    clsQuestCheck& check = clsQuestCheck::Instance();
};
}

// Asks IsQuestRelease about one row at a time, mostly with pairs on either side of a limit. A
// period includes its first second and excludes its last: quest 1 opens at `Now` and is open, 9
// closes at `Now` and is not. Group 50 holds quests 1 and 2, of which one is cleared, so
// NOT_QUEST_GROUP_CLEAR fails for 1 and holds for 2. The raid of day 1 lives with 99 damage
// against 100 and that of day 2 is dead at 100.
TEST_F(QuestCheck, RowsOnBothSidesOfTheirLimits) {
    // Quest 1 is the one that the rows hold back; 2 was cleared, 3 was reset since, 4 is in its first phase.
    rows(R"("mstQuest":[{"id":1,"openedAt":1700000000,"closedAt":1700000001,"displayHours":1,"intervalHours":1},
                        {"id":9,"openedAt":1699990000,"closedAt":1700000000}],
            "userQuest":[{"userId":100,"questId":2,"clearNum":1,"questPhase":1},
                         {"userId":100,"questId":3,"clearNum":1,"questPhase":1,"status":2},
                         {"userId":100,"questId":4,"questPhase":1}],
            "mstQuestGroup":[{"questId":1,"type":2,"groupId":50},{"questId":2,"type":2,"groupId":50},
                             {"questId":3,"type":2,"groupId":51},{"questId":1,"type":2,"groupId":52}],
            "userItem":[{"userId":100,"itemId":6,"num":3}],
            "userSvtCollection":[{"userId":100,"svtId":7,"status":2,"maxLv":80,"maxLimitCount":3,"friendshipRank":4}],
            "mstEventRaid":[{"eventId":80,"day":1,"maxHp":100},{"eventId":80,"day":2,"maxHp":100},{"eventId":80,"day":3}],
            "totalEventRaid":[{"eventId":80,"day":1,"totalDamage":99},{"eventId":80,"day":2,"totalDamage":100}])");
    struct {
        Cond kind;
        int32_t target;
        int64_t value;
        bool isHeld; // the row holds
        // With -1 the servant is judged by what the player has now. An old value takes its place:
        // level 80 holds for the stored 80, but fails when 79 is passed.
        int32_t old = -1, quest = 1;
    } cases[] = {{Cond::NONE, 0, 0, true},
                 {Cond::QUEST_CLEAR, 2, 0, true},
                 {Cond::QUEST_CLEAR, 3, 0, false},
                 {Cond::ITEM_GET, 6, 3, true},
                 {Cond::ITEM_GET, 6, 4, false},
                 {Cond::ITEM_GET, 5, 0, false}, // never owned
                 {Cond::NOT_ITEM_GET, 6, 3, false},
                 {Cond::NOT_ITEM_GET, 6, 4, true},
                 {Cond::NOT_ITEM_GET, 5, 0, true},
                 {Cond::USE_ITEM_COUNT, 6, 1, false},
                 {Cond::FORCE_FALSE, 0, 0, false},
                 {Cond::SVT_LEVEL, 7, 80, true},
                 {Cond::SVT_LEVEL, 7, 81, false},
                 {Cond::SVT_LEVEL, 7, 80, false, 79}, // as it was before
                 {Cond::SVT_LEVEL, 7, 80, true, 80},
                 {Cond::SVT_LEVEL, 7, 99, true, 1, 2}, // its quest is cleared: that's over
                 {Cond::SVT_LIMIT, 7, 3, true},
                 {Cond::SVT_LIMIT, 7, 4, false},
                 {Cond::SVT_FRIENDSHIP, 7, 4, true},
                 {Cond::SVT_FRIENDSHIP, 7, 5, false},
                 {Cond::SVT_GET, 7, 0, true, 0}, // needs no old value
                 {Cond::SVT_GET, 8, 0, false},
                 {Cond::SVT_GET, 8, 0, true, -1, 2},
                 {Cond::DATE, 0, 0, true}, // quest 1 has just opened, 9 has just closed
                 {Cond::DATE, 0, 0, false, -1, 9},
                 {Cond::DATE, 0, 0, false, -1, 404},
                 {Cond::WEEKDAY, 0, 0, true},
                 {Cond::WEEKDAY, 0, 0, false, -1, 9},
                 {Cond::NOT_QUEST_GROUP_CLEAR, 50, 1, false},
                 {Cond::NOT_QUEST_GROUP_CLEAR, 50, 2, true},
                 {Cond::NOT_QUEST_GROUP_CLEAR, 52, 1, true}, // it doesn't stand in its own way
                 {Cond::QUEST_GROUP_CLEAR, 50, 1, true},
                 {Cond::QUEST_GROUP_CLEAR, 51, 1, false},
                 {Cond::QUEST_GROUP_CLEAR_RAW, 51, 1, true},
                 {Cond::RAID_ALIVE, 80, 1, true},
                 {Cond::RAID_ALIVE, 80, 2, false},
                 {Cond::RAID_ALIVE, 80, 3, false}, // nobody knows yet
                 {Cond::RAID_DEAD, 80, 1, false},
                 {Cond::RAID_DEAD, 80, 2, true},
                 {Cond::RAID_DEAD, 80, 3, false}};
    for (auto& c : cases) {
        // The row is built by hand and never enters the release table, so the quest's other
        // conditions can't affect the result.
        QuestReleaseEntity row;
        row.questId = c.quest;
        row.type = int32_t(c.kind);
        row.targetId = c.target;
        row.value = c.value;
        EXPECT_EQ(check.IsQuestRelease(row, c.old), c.isHeld)
            << "kind " << row.type << " target " << c.target << " value " << c.value << " old " << c.old;
    }
}

// Follows the order of the checks ahead of the release rows. Quest 3 holds a running permit and is
// still refused, because closing after a clear is asked first. Quest 404 has no masterdata and
// counts as closed.
TEST_F(QuestCheck, WhatComesBeforeTheRows) {
    // Quest 1 waits for the boss's defeat, 2 has no rows, 3 closed once cleared, 4 is over, 5 and 6 wait for each
    // other.
    rows(R"("mstQuest":[{"id":1,"openedAt":1,"closedAt":1800000000},{"id":2,"openedAt":1,"closedAt":1700000001},
                        {"id":3,"openedAt":1,"closedAt":1800000000,"afterClear":1},{"id":4,"openedAt":1,"closedAt":1700000000},
                        {"id":5,"openedAt":1,"closedAt":1800000000},{"id":6,"openedAt":1,"closedAt":1800000000}],
            "mstQuestRelease":[{"questId":1,"type":92},{"questId":5,"type":50,"targetId":6},{"questId":6,"type":50,"targetId":5}],
            "userQuest":[{"userId":100,"questId":3,"clearNum":1,"expireAt":1800000000}])");
    // Judging 5 leads to 6 and from there back to 5, which is still in `judging_` and so counts as
    // closed. The chain ends in false for 5 instead of running on.
    for (auto [quest, isPlayable] : {std::pair(1, false), {2, true}, {3, false}, {4, false}, {5, false}, {404, false}})
        EXPECT_EQ(check.CheckQuestPlayableNow(quest), isPlayable) << quest;
    // Only the player's quests are given anew; the quests and release rows from above are still
    // needed for the answers below.
    rows(
        R"("userQuest":[{"userId":100,"questId":1,"expireAt":1700000001},{"userId":100,"questId":4,"expireAt":1700000000}])");
    EXPECT_TRUE(check.CheckQuestPlayableNow(1)); // a running permit overrides everything
    // The permit ends at `Now` and its last second is excluded, so it no longer counts. The
    // quest's own period, closed at the same second, then decides.
    EXPECT_FALSE(check.CheckQuestPlayableNow(4));
    rows(R"("userQuest":[{"userId":100,"questId":4,"expireAt":1893423600}])");
    // The clock moves past the permit's `expireAt`, so a plain comparison of the two would refuse
    // the quest.
    NetworkManager::setServerTime(1'900'000'000);
    EXPECT_TRUE(check.CheckQuestPlayableNow(4)); // this one has no end
    MapControl::QuestInfo node;
    node.SetMine(4);
    node.SetEndTime(1'700'000'000);
    // With a permit that has no end, the end time set on the node isn't shown either, and 0 stands
    // for none.
    EXPECT_EQ(node.shownEnd(), 0);
}

// Quest 1 has three rows with priorities 5, 9 and 10. The test checks which of them is named as
// the reason, and how a permit and a purchase change the answer in a normal war and in a shop.
TEST_F(QuestCheck, TellsWhatAQuestWaitsFor) {
    rows(R"("mstWar":[{"id":1},{"id":2,"flag":8192}],"mstQuest":[{"id":1,"openedAt":1,"closedAt":5}],
            "mstQuestGroup":[{"questId":1,"type":2,"groupId":50},{"questId":8,"type":2,"groupId":50}],
            "mstQuestRelease":[{"questId":1,"type":92,"targetId":5,"imagePriority":5},{"questId":1,"type":12,"imagePriority":9},
                               {"questId":1,"type":26,"targetId":50,"imagePriority":10}])");
    auto node = make<MapControl::QuestInfo>();
    node->SetMine(1);
    node->SetWarID(1);
    Ref<QuestReleaseEntity> reason;
    auto isOpen = [&] { return check.mfQuestReleaseCheckGetEntityByQuestID(1, reason, node); };
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(reason->type, int32_t(Cond::DATE)); // the highest that fails
    // The group row has priority 10, so it is asked before the date row fails. It holds, and on
    // the way it gives the node its group and the other quests in it, without quest 1 itself.
    EXPECT_EQ(node->GroupId(), 50);
    EXPECT_EQ(node->GetSameGroupQuestIds(), List<int32_t>{8});
    // Bought: its time no longer matters, and a permit opens it anywhere but in a shop.
    rows(R"("userQuest":[{"userId":100,"questId":1,"status":8,"expireAt":1800000000}])");
    // War 1 isn't a shop, so the permit answers before a row is read.
    EXPECT_TRUE(isOpen());
    node->SetWarID(2);
    EXPECT_FALSE(isOpen());
    // In the shop the permit is passed over and the purchase skips the date row. What remains is
    // the row with priority 5, whose target is 5.
    EXPECT_EQ(reason->targetId, 5);
}

// Quests 1 and 2 share group 7 with equal chances, while 3 belongs to no group and is therefore
// open throughout.
TEST_F(QuestCheck, OfQuestsDrawnByChanceOneIsOpenUntilItIsCleared) {
    rows(
        R"("mstQuest":[{"id":1},{"id":2},{"id":3}],"mstQuestRandomGroup":[{"questId":1,"randomGroupId":7,"probability":1},
            {"questId":2,"randomGroupId":7,"probability":1}])");
    // The draw is saved beyond a single run, so an earlier one has to go before the test starts.
    TerminalPramsManager::DeleteQuestRandomGroupList();
    auto isOpen = [&](int32_t id) {
        auto node = make<MapControl::QuestInfo>();
        node->SetMine(id);
        return check.IsValidQuestRandomGroup(node);
    };
    // The first question makes the draw, and either quest may win. `3 - first` names the one that
    // lost: 2 for 1, and 1 for 2.
    auto first = isOpen(1) ? 1 : 2, other = 3 - first;
    // Repeated because a single pass could agree by luck. If each question drew anew, the winner
    // would hardly stay the same for 20 rounds.
    for (int i = 0; i < 20; ++i) EXPECT_TRUE(isOpen(first) && !isOpen(other) && isOpen(3));
    // Drops only the list in memory. The next question has to load the saved one and find the same
    // quest there.
    TerminalPramsManager::QuestRandomGroupList.reset(); // the next start of the game
    EXPECT_TRUE(isOpen(first));
    rows(R"("userQuest":[{"userId":100,"questId":)" + std::to_string(first) + R"(,"clearNum":1}])");
    // The clear of the last draw makes this question draw again, and the cleared quest must not
    // win. The order matters little for the next line, which finds the new draw stored and
    // uncleared.
    EXPECT_TRUE(isOpen(other));
    EXPECT_FALSE(isOpen(first));
}

// Servant 7 has reached limit 3. Quests 1 to 4 ask for limits 2, 3, 3 and 4, and quest 3 differs
// from the others in type, which the filter below relies on.
TEST_F(QuestCheck, QuestsThatAServantsGrowthOpens) {
    rows(R"("mstQuest":[{"id":1,"type":3},{"id":2,"type":3},{"id":3,"type":1},{"id":4,"type":3}],
            "mstQuestRelease":[{"questId":1,"type":7,"targetId":7,"value":2},{"questId":2,"type":7,"targetId":7,"value":3},
                {"questId":3,"type":7,"targetId":7,"value":3},{"questId":4,"type":7,"targetId":7,"value":4},
                {"questId":1,"type":8,"targetId":7},{"questId":1,"type":10,"targetId":30},{"questId":2,"type":10,"targetId":30}],
            "mstSvtGroup":[{"id":30,"svtId":7}],
            "userSvtCollection":[{"userId":100,"svtId":7,"status":2,"maxLimitCount":3}])");
    using Type = QuestEntity::TypeFlag;
    // Without an old value, what is met now counts: limits 2, 3 and 3 hold, 4 doesn't.
    EXPECT_EQ(check.GetReleaseQuestIdByServantLimit(7), (Ids{1, 2, 3}));
    // Coming from limit 2, quest 1 was open before and drops out; only the two that ask for 3 are
    // new.
    EXPECT_EQ(check.GetReleaseQuestIdByServantLimit(7, 2), (Ids{2, 3}));
    EXPECT_EQ(check.GetReleaseQuestIdByServantLimit(7, 2, Type::FRIENDSHIP), Ids{2});
    // The new limit is passed in and replaces the stored 3. The step from 3 to 4 opens quest 4
    // alone, before the player's row says so.
    EXPECT_EQ(check.GetReleaseQuestIdByServantLimit(7, 3, 4, Type::ALL), Ids{4});
    // Quest 1 waits for the servant through a direct row and through group 30, yet it must be
    // listed once. Quest 2 is found through the group alone.
    EXPECT_EQ(check.GetReleaseQuestIdByServantGet(7, Type::FRIENDSHIP), (Ids{1, 2})); // each once
    // The entities keep the order of the ids, here 2 and 3, so index 1 is quest 3.
    EXPECT_EQ(check.GetReleaseQuestEntityByServantLimit(7, 2)[1]->id, 3);
    EXPECT_FALSE(check.IsQuestReleaseByServantLimit(8));
}

// A quest is listed only if all its rows hold, not just the one about the clear or the item that
// was asked for. Quest 2 waits for both.
TEST_F(QuestCheck, QuestsThatAClearOrAnItemOpens) {
    rows(R"("mstQuest":[{"id":1},{"id":2}],
            "mstQuestRelease":[{"questId":1,"type":1,"targetId":9},{"questId":2,"type":1,"targetId":9},
                               {"questId":2,"type":2,"targetId":6,"value":3}],
            "userQuest":[{"userId":100,"questId":9,"clearNum":1,"questPhase":1}],
            "userItem":[{"userId":100,"itemId":6,"num":2}])");
    EXPECT_EQ(check.mfIsQuestOpenByQuestClear(9), Ids{1}); // the other one waits for an item, too
    // Quest 2 is the only one with a row about item 6, and 2 of the 3 needed are there.
    EXPECT_EQ(check.mfIsQuestOpenByItemGet(6), Ids());
    rows(R"("userItem":[{"userId":100,"itemId":6,"num":3}])");
    EXPECT_EQ(check.mfIsQuestOpenByItemGet(6), Ids{2});

    auto node = make<MapControl::QuestInfo>();
    node->SetMine(1);
    for (int32_t phase : {1, 2, 3}) node->AddChild(1, phase);
    // Before the quest has a row of the player's, the answer is the highest phase added to the
    // node, not 0. A caller can't take it as progress without asking IsAnyPhaseClear as well.
    EXPECT_EQ(node->GetClearPhaseMax(), 3);
    EXPECT_FALSE(node->IsAnyPhaseClear());
    rows(R"("userQuest":[{"userId":100,"questId":1,"questPhase":1}])");
    // Once the player has a row, its phase decides, and phases 2 and 3 on the node no longer raise
    // the answer.
    EXPECT_EQ(node->GetClearPhaseMax(), 1);
    EXPECT_TRUE(node->IsAnyPhaseClear());
}

// whyNotPlayable gives only the first reason, so each case is set up to pass the checks that come
// before the one it is about.
TEST_F(QuestCheck, WhyAQuestCannotBePlayedAgain) {
    using Refusal = clsQuestCheck::Refusal;
    BalanceConfig::UerGameActRecoverCost = 300;
    // Quest 1 costs 20 points, 2 costs 40 QP and an item, 3 both points and the item, 4 costs raid points.
    rows(R"("mstQuest":[{"id":1,"consumeType":1,"actConsume":20},{"id":2,"consumeType":3},
                        {"id":3,"consumeType":4,"actConsume":99},{"id":4,"consumeType":2,"actConsume":1}],
            "mstQuestConsumeItem":[{"questId":2,"itemIds":[1,6],"nums":[40,2]},{"questId":3,"itemIds":[6],"nums":[3]}],
            "mstItem":[{"id":1,"type":1,"name":"QP"},{"id":6,"type":5,"name":"bone"}],
            "userItem":[{"userId":100,"itemId":6,"num":2}])");
    // `columns` is pasted into the middle of the JSON object, so it has to begin with a comma. The
    // keep sizes of 10 leave room, so that full storage isn't the reason given.
    auto player = [&](const std::string& columns) {
        rows(R"("userGame":[{"userId":100,"actMax":50,"svtKeep":10,"svtEquipKeep":10)" + columns + "}]");
    };
    // An end of 0 means that the quest stays, and a fixed cost of -1 leaves the cost from the
    // quest's own row in force.
    auto refusal = [](int32_t questId, int64_t end = 0, int32_t fixedCost = -1) {
        auto node = make<MapControl::QuestInfo>();
        node->SetMine(questId);
        node->fixedCostVal(fixedCost);
        return clsQuestCheck::whyNotPlayable(node, end);
    };
    player(R"(,"actRecoverAt":1,"qp":40)");
    EXPECT_EQ(refusal(1), Refusal::NONE);
    EXPECT_EQ(refusal(1, Now + 1), Refusal::NONE);
    // The end itself is already too late, while one second more, as in the case before, is still
    // in time.
    EXPECT_EQ(refusal(1, Now), Refusal::TIME_OVER);
    // The fixed cost of 51 exceeds the maximum of 50, so waiting or recovering up to the maximum
    // could not pay it.
    EXPECT_EQ(refusal(1, 0, 51), Refusal::AP_MAX_OVER);
    EXPECT_EQ(refusal(2), Refusal::NONE);
    EXPECT_EQ(refusal(3), Refusal::AP_SHORT); // more than ever fits, and still offered to recover
    // A fixed cost of 0 takes the points out of the question, which lets the items show: 3 are
    // needed and 2 are there.
    EXPECT_EQ(refusal(3, 0, 0), Refusal::ITEMS_SHORT);
    player(R"(,"actRecoverAt":1,"qp":39)");
    // QP are counted from the player's `qp` column, not from the item rows. 40 were just enough
    // above, and 39 are one short.
    EXPECT_EQ(refusal(2), Refusal::ITEMS_SHORT);
    player(R"(,"actRecoverAt":1800000000)");
    // The recovery time now lies far ahead instead of long past, so the 20 points aren't there.
    EXPECT_EQ(refusal(1), Refusal::AP_SHORT);
    rows(R"("userQuest":[{"userId":100,"questId":1,"expireAt":1700000001}])");
    // The end is `Now` again, which was too late without a permit. The cost is fixed at 0 because
    // this player still lacks points, which would otherwise be the next reason.
    EXPECT_EQ(refusal(1, Now, 0), Refusal::NONE); // a running permit
}

// The cost is worked out anew from the campaigns each time questAgain is called, so a change in
// the rows shows in the next call.
TEST_F(QuestCheck, ACampaignCountsAlsoWhenAQuestIsPlayedAgain) {
    rows(R"("mstQuest":[{"id":1,"consumeType":1,"actConsume":20}],"userQuest":[{"userId":100,"questId":1,"clearNum":1}],
            "mstEvent":[{"id":2,"type":7,"openType":1,"finishedAt":1800000000}],"mstEventQuest":[{"eventId":2,"questId":1}],
            "userGame":[{"userId":100,"actMax":50,"svtKeep":10,"svtEquipKeep":10,"carryOverActPoint":10}])");
    // questAgain takes the quest from here, so it must be set before the first call.
    TerminalPramsManager::QuestId = 1;
    // The event covers the quest but has no campaign row yet, so the full 20 points are asked.
    EXPECT_EQ(clsQuestCheck::costOf(check.questAgain()), 20);
    rows(R"("mstEventCampaign":[{"eventId":2,"target":12,"calcType":2,"value":500}])");
    // The campaign's 500 halves the cost, from 20 to 10.
    EXPECT_EQ(clsQuestCheck::costOf(check.questAgain()), 10);
    rows(R"("mstEventCampaign":[{"eventId":2,"target":12,"calcType":3,"value":0}])");
    EXPECT_EQ(clsQuestCheck::costOf(check.questAgain()), 0);
}

// Servant 7 opens three quests, and the story quest's row stands first in the table. The
// introduction still has to name quest 1, and the event's message moves to a different place
// depending on what else is told.
TEST_F(QuestCheck, IntroducesAServantWithWhatItOpens) {
    rows(
        R"("mstQuest":[{"id":1,"type":3,"name":"first"},{"id":2,"type":3,"name":"second"},{"id":3,"type":1,"name":"story"}],
            "mstQuestRelease":[{"questId":3,"type":8,"targetId":7},{"questId":1,"type":8,"targetId":7},
                               {"questId":2,"type":8,"targetId":7}],
            "userSvtCollection":[{"userId":100,"svtId":7,"status":2}],
            "mstEvent":[{"id":80,"type":12,"openType":1,"startedAt":1,"endedAt":1800000000,"finishedAt":1800000000}],
            "mstEventSvt":[{"eventId":80,"svtId":7,"joinMessage":"joined","getMessage":"got","startedAt":1,"endedAt":1800000000}],
            "userSvt":[{"id":5,"userId":100,"svtId":7,"status":2}])");
    auto visitor = table<UserServantMaster>().getEntityFromId(5);
    auto texts = check.introductionOf(visitor, 7, false, true, false);
    EXPECT_TRUE(texts.opensQuest);
    EXPECT_NE(texts.message.find("first"), std::string::npos); // only one is named
    // The quest takes the main message, so the event's text is told after the scene.
    EXPECT_EQ(texts.nextMessage, "joined");
    // With quests left out and the servant got from the event, the same text moves up into the
    // main message.
    EXPECT_EQ(check.introductionOf(visitor, 7, true, false, false).message, "joined");
    // Skipping the event's join leaves nothing to say, and the message is empty rather than
    // replaced by the text for getting the servant.
    EXPECT_EQ(check.introductionOf(visitor, 7, true, false, true).message, "");
    // Without a servant of the player's, no join message follows the scene, even though the
    // event's row is still running.
    EXPECT_EQ(check.introductionOf(nullptr, 7, true, true, false).nextMessage, "");
}
