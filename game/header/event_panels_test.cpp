// What the header's event panels show and do, each from its own template.
#include "engine/scene/resources.h"
#include "game/common/signed_in.h"
#include "game/header/event_conquest.h"
#include "game/header/event_help.h"
#include "game/header/event_info_counters.h"
#include "game/header/event_item_select_dlg.h"
#include "game/header/title_info_control.h"
#include "game/header/title_info_event_bulletin_board.h"
#include "game/header/title_info_event_factory.h"
#include "game/header/title_info_event_league_vs.h"
#include "game/header/title_info_event_race.h"
#include "game/header/title_info_event_raid_boss.h"
#include "game/header/title_info_event_raid_boss_old.h"
#include "game/header/title_info_event_raid_status.h"
#include "game/header/title_info_event_time_status.h"
#include "game/header/title_info_super_boss.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_race.h"
#include "game/masterdata/tables/event/event_side_tables.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/tables/quest/quest_release.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/shop/shop.h"
#include "game/masterdata/test_tables.h"
#include "game/ui/common/common_confirm_dialog.h"
#include "game/ui/common/test_hub.h"
#include "game/userdata/user_event.h"
#include "game/userdata/user_item.h"
#include "game/userdata/user_quest.h"

namespace game {
// Joins the hub's scene with master tables that a test fills from JSON. Rows have to be filled
// before a panel's Setup, which reads them.
struct EventPanels : HubTest, TestTables {
    // Copies the template into the scene and returns the first C below it. Each call makes a new
    // copy, so the rounds of a loop don't share a panel's state.
    template<class C> C& panel(const std::string& path) {
        auto seed = Resources::object(path);
        EXPECT_TRUE(seed) << path;
        return *copy(*seed, &scene).getBelow<C>();
    }
    // Sets how much damage the player has done to boss 1 of event 5. formatText fills only the
    // numbered places, so the braces of the JSON can stand as they are.
    void player(int64_t bossDamage) {
        fill<UserSuperBossMaster>(
            formatText(R"([{"userId":{0},"eventId":5,"superBossId":1,"damage":{1}}])", userId(), bossDamage));
    }
};

// ---- a boss of one's own
struct SuperBossPanel : EventPanels {
    // The boss has 1000 health in all, so a damage of 500 is half a bar. Its id and its event are
    // the ones that player() writes.
    SuperBossPanel() {
        fill<UserQuestMaster>(formatText(R"([{"userId":{0},"questId":7,"questPhase":1,"challengeNum":1}])", userId()));
        fill<EventSuperBossMaster>(R"([{"eventId":5,"id":1,"maxHp":1000,"splitQuestIds":[7],"splitHp":[400,800]}])");
    }
    Ref<EventSuperBossEntity> boss() { return table<EventSuperBossMaster>().getEntityFromId(5, 1); }
};

TEST_F(SuperBossPanel, LeadsFromTheHealthBeforeTheBattleToThePresentOne) {
    // 500 of 1000 leaves half of the bar and the boss standing; 1000 empties it, and only then may
    // "cleared" be heard.
    for (auto [damage, isBeaten] : {std::pair(500, false), {1000, true}}) {
        player(damage);
        auto& shown = panel<TitleInfoSuperBossComponent>("Event/SuperBoss");
        shown.Setup(boss());
        EXPECT_FLOAT_EQ(shown.hpBarSlider->value(), 1 - float(damage) / 1000);
        // The 100 is the damage from before the battle: the bar jumps back to 1 - 100 / 1000 = 0.9
        // and runs from there to the present value once started.
        shown.SetDamageAnimation(100, say("cleared"));
        EXPECT_FLOAT_EQ(shown.hpBarSlider->value(), 0.9f);
        shown.StartDamageAnimation({}, say("end"));
        frames(8);
        // The order counts too: "cleared" has to come before "end". took() also empties what was
        // heard, so the next round starts from nothing.
        EXPECT_EQ(took(), isBeaten ? Lines({"cleared", "end"}) : Lines({"end"}));
        EXPECT_FLOAT_EQ(shown.hpBarSlider->value(), 1 - float(damage) / 1000);
    }
}
TEST_F(SuperBossPanel, EndsAlsoWhileItIsHidden) { // nobody may wait for ever
    player(1000);
    auto& shown = panel<TitleInfoSuperBossComponent>("Event/SuperBoss");
    shown.Setup(boss());
    shown.SetDamageAnimation(0, {});
    // Hidden between the preparation and the start, when no animation can be seen; the end has to
    // be told all the same.
    shown.gameObject().isActive(false);
    shown.StartDamageAnimation({}, say("end"));
    frames(8);
    EXPECT_EQ(took(), Lines({"end"}));
}

// ---- a raid of seven days
TEST_F(EventPanels, AWeekOfBossesShowsWhatCameOfEachDay) {
    // Days 1 and 2 are long over, and day 3 runs for another 1000 seconds. Days 4 to 7 have no
    // rows, yet the panel has to show them.
    fill<EventRaidMaster>(formatText(R"([{"eventId":5,"day":1,"maxHp":100,"startedAt":1,"endedAt":2},
        {"eventId":5,"day":2,"maxHp":100,"startedAt":2,"endedAt":3},
        {"eventId":5,"day":3,"maxHp":100,"startedAt":3,"endedAt":{0}}])",
                                     serverTime() + 1000));
    // Of 100 health each, day 1 was beaten, day 2 missed by a single point, and day 3 stands at
    // half.
    fill<TotalEventRaidMaster>(R"([{"eventId":5,"day":1,"totalDamage":100},{"eventId":5,"day":2,"totalDamage":99},
        {"eventId":5,"day":3,"totalDamage":50}])");
    auto& week = panel<TitleInfoEventRaidBossOldComponent>("Event/RaidBossOld");
    week.Setup(5);
    std::string results;
    for (auto cell : week.gameObject().allBelow<TitleInfoEventRaidHpComponent>()) {
        auto& mark = *cell->resultSp;
        // One character per cell: a question mark without a result, a plus for the mark of
        // success, a minus for another mark.
        results += !mark.gameObject().isActive() ? '?' : mark.spriteName() == "event_raid_ok" ? '+' : '-';
    }
    EXPECT_EQ(results, "+-?????");
    // The four days to come count whole and the third half, so (4 + 0.5) / 7. The point that was
    // left on day 2 no longer counts; with it the sum would be 4.51.
    EXPECT_FLOAT_EQ(week.hpBarSlider->value(), 4.5f / 7);
}

// ---- a race
TEST_F(EventPanels, PlacesShowSomeMinutesAfterTheStartToWhoTookPart) {
    fill<EventRaceMaster>(
        R"([{"eventId":5,"termId":1,"groupIds":[1,2,3],"goalPoints":[10,10,10],"autoGoalsAts":[0,0,0]}])");
    // Quest 7 belongs both to event 5 and to group 1 of the race, so a clear of it counts as
    // taking part.
    fill<QuestGroupMaster>(R"([{"questId":7,"type":1,"groupId":5},{"questId":7,"type":5,"groupId":1}])");
    // 500 seconds after the start is too early even with a clear, and 700 seconds are no use
    // without one. Only both together show the places, so the limit lies between the two times.
    for (auto [secondsAgo, clears, isShown] : {std::tuple(500, 1, false), {700, 0, false}, {700, 1, true}}) {
        fill<EventRaceResultMaster>(
            formatText(R"([{"eventId":5,"termId":1,"groupId":1,"startedAt":{0},"endedAt":{1}}])",
                       serverTime() - secondsAgo, serverTime() + 1000));
        fill<UserQuestMaster>(
            formatText(R"([{"userId":{0},"questId":7,"questPhase":1,"clearNum":{1}}])", userId(), clears));
        auto& race = panel<TitleInfoEventRaceRankComponent>("Event/RaceRank");
        race.Setup(5, 1);
        // The first icon stands for all places, since the result has just one group.
        EXPECT_EQ(race.carIcon[0].isEnabled(), isShown) << secondsAgo << " " << clears;
    }
}

// ---- two sides
TEST_F(EventPanels, ARowTellsWhoLeadsAndByHowMuch) {
    fill<EventPointGroupMaster>(R"([{"eventId":5,"groupId":1,"iconId":11},{"eventId":5,"groupId":2,"iconId":12}])");
    // Period 1 compares the two groups with each other; period 2 has a total of 1000 to reach and
    // is measured against that.
    fill<EventPointMaster>(formatText(
        R"([{"id":1,"eventId":5,"group1":[1],"group2":[2],"endedAt":{0}},
            {"id":2,"eventId":5,"group1":[1],"group2":[2],"flag":2,"normaTotalPoint":1000,"endedAt":{0}}])",
        serverTime() + 1000));
    // In period 1 the status begins with the leader's icon id: 60 to 40 gives 11 with step 01, 30
    // to 70 gives 12 with the higher step 02, and 54 to 46 is still a balance, as is 0 to 0. In
    // period 2, 250 of 1000 is still step 01 and 251 is step 02; 950 is in step 05, and 1200,
    // beyond the total, stays there.
    struct {
        int32_t period, point1, point2;
        const char* status;
    } cases[] = {{1, 0, 0, "balance"}, {1, 54, 46, "balance"}, {1, 60, 40, "11_01"}, {1, 30, 70, "12_02"},
                 {2, 250, 0, "2_01"},  {2, 251, 0, "2_02"},    {2, 950, 0, "2_05"},  {2, 1200, 0, "2_05"}};
    for (auto& c : cases) {
        fill<TotalEventPointMaster>(formatText(
            R"([{"eventId":5,"id":{0},"groupId":1,"totalPoint":{1}},{"eventId":5,"id":{0},"groupId":2,"totalPoint":{2}}])",
            c.period, c.point1, c.point2));
        // The key here is the period's id first and the event second, unlike the boss's key above,
        // which begins with the event.
        auto period = table<EventPointMaster>().getEntityFromId(c.period, 5);
        EXPECT_EQ(TitleInfoEventLeagueVsStatusComponent::statusOf(*period, 5), c.status) << c.point1;
    }
}

// ---- days and nights
TEST(TimeStrip, GoesOnFromEachTimeOfTheDay) {
    using Strip = TitleInfoEventTimeImgListComponent;
    using State = Strip::TimeState;
    // The second number is the step at which the day changes. It falls from 4 to 1 along the round
    // DAY_TIME_SCENARIO, DAY_TIME_FREE, NIGHT_TIME_FREE, NIGHT_TIME_SCENARIO; a start at the
    // beginning of a day thus gives a whole round, not 0.
    for (auto [start, dawn] : {std::pair(State::DAY_TIME_FREE, 3),
                               {State::DAY_TIME_SCENARIO, 4},
                               {State::NIGHT_TIME_FREE, 2},
                               {State::NIGHT_TIME_SCENARIO, 1}}) {
        auto states = Strip::GetStateList(start);
        // Asserted rather than expected, because states[0] is read next and a shorter list could
        // have no such element.
        ASSERT_EQ(states.size(), 4u);
        EXPECT_EQ(states[0], start);
        EXPECT_EQ(Strip::GetStepCount(states, start), 0u);
        EXPECT_EQ(Strip::GetChangeDayStep(states), size_t(dawn));
    }
    // A value outside the known times has to give an empty list, not some default order.
    EXPECT_TRUE(Strip::GetStateList(State(7)).empty());
}

// ---- news
TEST_F(EventPanels, TheStripsWindowShowsThePresentTimeOnceItHasMovedOn) {
    using Strip = TitleInfoEventTimeImgListComponent;
    auto& shown = *panel<TitleInfoEventTimeStatus>("Event/TimeStatus").iconList;
    shown.Init(Strip::TimeState::DAY_TIME_FREE, Strip::TimeState::NIGHT_TIME_SCENARIO);
    frames(2);
    shown.SetupTimeAnime({});
    frames(10);
    // From DAY_TIME_FREE it is two steps to NIGHT_TIME_SCENARIO, by way of NIGHT_TIME_FREE, so the
    // present time is the child at index 2. After the movement it has to lie within one unit of
    // the strip's own position.
    auto now = shown.grid->gameObject().children()[2]->position() - shown.gameObject().position();
    EXPECT_LT(glm::length(now), 1) << now.x << ", " << now.y;
}

TEST_F(EventPanels, NewsNeverComeTwiceInARow) {
    auto& board = panel<TitleInfoEventBulletinBoardComponent>("Event/BulletinBoard");
    board.Init(TitleInfoEventBulletinBoardComponent::DispType::EVENT);
    // Fast enough for many lines to pass in the ten seconds, 600 frames of a sixtieth each, that
    // the loop below runs.
    board.messageScrollSpeed = 3000;
    board.SetUp(List<std::string>{"a", "b", "c"});
    std::string shown;
    Ptr<Label> last;
    for (int32_t i = 0; i < 600; ++i) {
        frames(1.0 / 60);
        auto& lines = board.scrollerPanel->gameObject().children();
        // The newest line is the last child. It is told from the one before by its label, not by
        // its text, so that a repeated text would be noted twice and found below. The base label
        // is only the pattern for the lines and doesn't count.
        auto line = lines.back()->get<Label>();
        if (line != last && line != board.baseLabel.get()) shown += line->text();
        last = line;
    }
    // Without this the next check would pass on an empty string, or on one too short to tell
    // anything.
    EXPECT_GT(shown.size(), 20u);
    EXPECT_EQ(std::ranges::adjacent_find(shown), shown.end()) << shown;
    // An empty list has to take away the lines that are still running as well.
    board.SetUp({});
    EXPECT_EQ(board.lineCount(), 0u);
}

// ---- values that templates ask for
TEST_F(EventPanels, APanelTakesOnlyTheValuesThatItsTemplateLists) {
    using Base = EventInfoUIBase;
    // Notes which setters are reached, and with what, in one string, so that the order and the
    // absence of calls show too.
    struct Listener : EventInfoBoxGachaCounter {
        std::string heard;
        void SetEventId(int32_t id) override { heard += "e" + std::to_string(id); }
        void SetTotalBoxGacha(int64_t total) override { heard += "t" + std::to_string(total); }
    } panel;
    panel.datas = "EventId:Init,TotalBoxGacha:Always";
    panel.SetValue(Base::ValueType::EventId, 5, Base::SetType::Init);
    // Always is a wildcard only in the template's list. As the moment of a call it doesn't match
    // an entry that asks for Init, so the 6 is dropped.
    panel.SetValue(Base::ValueType::EventId, 6, Base::SetType::Always);
    // The cast matters: a plain 9 would be stored as int32_t, and reading it as int64_t would
    // throw. The entry says Always, so it takes this moment too.
    panel.SetValue(Base::ValueType::TotalBoxGacha, int64_t(9), Base::SetType::BoxGachaReset);
    panel.SetValue(Base::ValueType::ConquestInfos, ConquestInfos(), Base::SetType::Init);
    EXPECT_EQ(panel.heard, "e5t9");
}

// ---- plants
TEST_F(EventPanels, APlantGrowsByALevelAndPointsComeFaster) {
    fill<EventDetailMaster>(R"([{"eventId":5}])");
    // Plant 1 has a value for each of two levels; plant 2 has none and is never bought in this
    // test.
    fill<EventFactoryMaster>(
        R"([{"id":1,"eventId":5,"shopId":40,"calcValues":[100,250]},{"id":2,"eventId":5,"shopId":41}])");
    fill<ShopMaster>(R"([{"id":40,"purchaseType":17,"targetIds":[1]},{"id":41,"purchaseType":17,"targetIds":[2]}])");
    // How often a plant's shop entry was bought is the plant's level.
    auto bought = R"([{"userId":{0},"shopId":40,"num":{1}}])";
    fill<UserShopMaster>(formatText(bought, userId(), 1));
    auto& factory = panel<TitleInfoEventFactory>("Event/Factory");
    factory.Setup(table<EventDetailMaster>().getEntityFromId(5));
    factory.Open();
    // 1000 is the base, and the first level adds 100. The second makes it 1250, not 1350: a value
    // replaces that of the level before and isn't added to it.
    EXPECT_EQ(factory.rate(), 1100);
    auto unit = factory.gameObject().getBelow<TitleInfoEventFactoryUnit>();
    EXPECT_EQ(unit->level(), 1);

    // The purchase is on record before the effect starts, as the effect leads to a level that has
    // already been bought.
    fill<UserShopMaster>(formatText(bought, userId(), 2));
    // The plant of shop 41 was never bought, so there is nothing to animate. The callback has to
    // come at once, before a frame passes, or the caller would wait for nothing.
    factory.StartLvUpEffect(table<ShopMaster>().getEntityFromId(41), 1, say("not there yet"), {});
    EXPECT_EQ(took(), Lines({"not there yet"}));
    factory.StartLvUpEffect(table<ShopMaster>().getEntityFromId(40), 1, say("end"), {});
    frames(2);
    EXPECT_EQ(took(), Lines({"end"}));
    EXPECT_EQ(unit->level(), 2);
    EXPECT_EQ(factory.rate(), 1250);
}

TEST_F(EventPanels, HoweverManyPlantsStandInOneRow) {
    fill<EventDetailMaster>(R"([{"eventId":5}])");
    std::string plants, bought;
    for (int32_t id = 1; id <= 6; ++id) {
        // Each row begins with a comma, and substr(1) below drops the first one to make a valid
        // array. Plant and shop share an id here.
        plants += formatText(R"(,{"id":{0},"eventId":5,"shopId":{0}})", id);
        bought += formatText(R"(,{"userId":{0},"shopId":{1},"num":5})", userId(), id);
    }
    fill<EventFactoryMaster>("[" + plants.substr(1) + "]");
    fill<UserShopMaster>("[" + bought.substr(1) + "]");
    auto& factory = panel<TitleInfoEventFactory>("Event/Factory");
    factory.Setup(table<EventDetailMaster>().getEntityFromId(5));
    factory.Open();
    // The right edge of a part, measured in the coordinates of the object that it is compared in.
    auto endOf = [](GameObject& part, GameObject& space) { return Bounds::ofWidgets(part, space).max.x; };
    for (auto unit : factory.gameObject().allBelow<TitleInfoEventFactoryUnit>())
        EXPECT_LT(endOf(*unit->lvBase, unit->gameObject()), factory.grid->cellWidth + 1) << "the next covers its level";
    // Likewise the total rate has to end before the right edge of the plate behind it, also with
    // six plants in the row.
    EXPECT_LT(endOf(*factory.RateBase, factory.gameObject()),
              endOf(*factory.gameObject().child("plate"), factory.gameObject()));
}

// ---- a choice of items
TEST_F(EventPanels, AnItemIsSpentOnceAndOnlyWhenThePlayerHasOne) {
    fill<ItemMaster>(R"([{"id":1,"name":"骰子","type":1},{"id":2,"name":"金骰子","type":1}])");
    // The player holds three of item 1 and has no row at all for item 2, which has to count as
    // none.
    fill<UserItemMaster>(formatText(R"([{"userId":{0},"itemId":1,"num":3}])", userId()));
    auto items = List<Ref<ItemEntity>>{table<ItemMaster>().getEntityFromId(1), table<ItemMaster>().getEntityFromId(2)};
    hub.OpenEventItemSelectDialog(
        items, "骰子", "", {},
        [&](auto& item, int32_t num) { heard.push_back(item->name + " " + std::to_string(num)); }, say("close"));
    frames();
    auto boards = world().find<EventItemSelectDlgComponent>()->gameObject().allBelow<EventItemBoardComponent>();
    ASSERT_EQ(boards.size(), 2u);
    EXPECT_TRUE(boards[0]->isSelectable());
    EXPECT_FALSE(boards[1]->isSelectable());
    // The dialog stays open after the first choice, so the second click does reach a confirmation
    // again. Its callback is used up by then, and only one line may be heard.
    for (int32_t twice = 0; twice < 2; ++twice) {
        boards[0]->OnClickItem();
        frames();
        world().find<CommonConfirmDialog>()->call("OnClickDecide");
        // The choice is told only once the confirm dialog has closed, which takes some time.
        frames(1);
    }
    // Nor is "close" heard: a choice isn't a request to close, so the test has to close the dialog
    // itself.
    EXPECT_EQ(took(), Lines({"骰子 1"}));
    hub.CloseEventItemListDialog();
    frames();
    EXPECT_FALSE(hub.IsActive_EventItemSelectDlgComp());
}
}
