// A festival in the header: in the hub its way in and what the player has, on its map the guardian.
#include "game/header/event_conquest.h"
#include "game/header/event_conquest_get_dialog.h"
#include "game/header/event_item_select_dlg.h"
#include "game/header/title_info_control.h"
#include "game/header/title_info_event_daily_point.h"
#include "game/header/title_info_event_factory.h"
#include "game/header/title_info_event_side_item.h"
#include "game/header/title_info_event_tower_reward.h"
#include "game/header/title_info_super_boss.h"
#include "game/hub/event_daily_point.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/tables/event/event_point_buff.h"
#include "game/masterdata/tables/map/war.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/shop/shop.h"
#include "game/mission/mission_notify_manager.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/ui/common/user_name_entry_component.h"
#include "game/ui/common/web_view_manager.h"
#include "game/userdata/user_game.h"
#include "journeys/whole_client.h"

namespace journeys {
// Brings the whole client into the hub with the event shown. The tests start with enter and work
// on the header it returns, which they get from the hub scene, so the reference should not be kept
// across a change of scene.
struct Festival : WholeClient {
    // The JSON below writes this id out as 80001, so the two have to change together.
    static constexpr int32_t EventId = 80001;
    game::TitleInfoControl& enter() {
        enterHub();
        waitForWindow<game::UserNameEntryComponent>();
        // The name is set on the record itself and the window closed by hand, with no typing. The
        // scene is then loaded again, and the header is looked up after that, not before.
        game::UserGameMaster::getSelfUserGame()->name = "小燈";
        game::CommonUI::Instance()->CloseUserNameEntry();
        game::MeridelSceneManager::transitionSceneRefresh(game::SceneList::Type::Terminal);
        // Looked up anew at each call, because the scene is being replaced meanwhile. It gives
        // null until the hub waits with its list, so the wait below tests it first.
        auto header = [] {
            auto hub = game::TerminalSceneComponent::Instance();
            return hub && hub->IsTerminalListAreaWait() ? hub->TitleInfo() : nullptr;
        };
        runUntil([&] { return header() && header()->isEventSetted(); }, "the festival");
        // Asks for three passes in a row with nothing to close. A notice or a page still open sets
        // quiet to -1, which the loop raises to 0, so three more passes of 30 frames follow.
        for (int32_t quiet = 0; quiet < 3; ++quiet) { // he reads what he is told, until nothing more comes
            // Kept in a variable, since choosing an answer may close the dialog before quiet is
            // decided.
            bool isTold = game::CommonUI::Instance()->IsActive_NotifiDialog();
            if (isTold) game::CommonUI::Instance()->SelectNotificationDialog(true);
            if (game::WebViewManager::IsBusy()) tapIn<game::WebViewManager>("view/CloseButton");
            if (isTold || game::WebViewManager::IsBusy()) quiet = -1;
            frames(30);
        }
        return *header();
    }
};

// Tables as the server changes them, in the names of the replies.
static void rows(std::string tables) {
    // Five is the length of $USER. The id put in its place is digits, so the search cannot find it
    // again and the loop ends.
    for (size_t at; (at = tables.find("$USER")) != std::string::npos;)
        tables.replace(at, 5, std::to_string(game::userId()));
    // The argument is the inside of an object: quoted table names with their rows, parted by
    // commas, with no braces around them and no comma at the end.
    game::DataManager::updateJsonData(json::parse("{\"updated\":{" + tables + "}}"));
}

TEST_F(Festival, ShowsInTheHubAndOnItsMap) {
    auto& header = enter();
    EXPECT_EQ(header.GetActiveEventId(), EventId);
    EXPECT_TRUE(header.mEventItemEventBtn->isVisible());
    frames(60);
    show("festival-hub");
    frames(200); // the next panel
    show("festival-hub-2");

    // The player has been to the square and met him.
    rows(R"("userQuest":[{"userId":$USER,"questId":1000010,"questPhase":1,"challengeNum":1}])");
    game::TerminalSceneComponent::Instance()->TerminalMap()->SetDisp(true);
    auto war = game::table<game::WarMaster>().getByEventId(EventId);
    // The panels report through a callback, so the test cannot go on when the call returns.
    // isReady is captured by reference and has to outlive the wait.
    bool isReady = false;
    header.SetActiveEventInfo(war, game::TitleInfoControl::ScreenFlag::EVENT_MAP, [&] { isReady = true; });
    runUntil([&] { return isReady; }, "the map's panels");
    auto guardian = header.gameObject().getBelow<game::TitleInfoSuperBossStatusComponent>();
    // This check stops the test, because guardian is used from here on and a null one would crash.
    ASSERT_TRUE(guardian);
    frames(90);
    EXPECT_TRUE(guardian->gameObject().isShown());
    show("festival-map");
    header.SetDispEventInfoGroup(1);                         // the player's things
    // Sent straight to the icon's object, so it does not matter where the icon stands on the
    // screen.
    guardian->GetIconSprite()->gameObject().send("OnClick"); // shows his health
    frames(20);
    EXPECT_TRUE(header.gameObject().getBelow<game::TitleInfoSuperBossComponent>()->gameObject().isShown());
    show("festival-guardian");

    // The row goes in before UpdateEventInfo, and the 170 in the expected text is this value.
    rows(R"("userEventPoint":[{"userId":$USER,"eventId":80001,"groupId":0,"value":170}])");
    header.UpdateEventInfo();
    frames(10);
    std::string told;
    for (auto row : header.gameObject()
                        .getBelow<game::TitleInfoEventSideItemComponent>()
                        ->gameObject()
                        .allBelow<game::SideItemComponent>(false))
        told += row->label->text() + " ";
    // Each label is followed by a space, hence the one at the end. The order is that in which
    // allBelow finds the rows, so moving a row breaks the test too.
    EXPECT_EQ(told, "+10% 170 280 ");
}

// Whatever an event is about has its panel there.
TEST_F(Festival, MayBeOfAnyKind) {
    // name labels the picture and the failure text, flag and gauge go into the event's detail row,
    // tables holds the rows the kind needs, and panels the class names that must be seen. flag is
    // 64 bits wide because one kind uses 4294967296, which is 2 to the 32nd. The kinds run in this
    // order in one client and nothing puts the tables back between them, so a new kind starts with
    // what those before it wrote.
    struct {
        const char* name;
        int64_t flag;
        int32_t gauge;
        const char* tables;
        std::vector<const char*> panels;
    } kinds[] = {
        {"tower",
         1 << 19,
         1,
         R"("mstQuestGroup":[{"questId":1000010,"type":8,"groupId":1},{"questId":1000010,"type":9,"groupId":1}],
            "mstEventTower":[{"eventId":80001,"towerId":1,"name":"星之塔","topFloor":10,"floorLabel":"{0}層"}],
            "userEventPoint":[{"userId":$USER,"eventId":80001,"groupId":1,"value":4}])",
         {"TitleInfoEventTower"}},
        {"versus",
         1 << 15,
         4,
         R"("mstEventPoint":[{"id":1,"eventId":80001,"name":"星火對決","group1":[1],"group2":[2],"startedAt":1,
                "endedAt":1893423600}],
            "mstQuestGroup":[{"questId":1000010,"type":3,"groupId":1}],
            "mstEventPointGroup":[{"eventId":80001,"groupId":1,"name":"星","iconId":1},
                {"eventId":80001,"groupId":2,"name":"火","iconId":2}],
            "totalEventPoint":[{"eventId":80001,"id":1,"groupId":1,"totalPoint":620},
                {"eventId":80001,"id":1,"groupId":2,"totalPoint":380}])",
         {"TitleInfoEventLeagueVsComponent", "TitleInfoEventLeagueVsStatusComponent"}},
        {"raid",
         64 | 2048,
         2,
         R"("mstQuestRelease":[{"questId":1000010,"type":27,"targetId":80001,"value":1}],
            "mstEventRaid":[{"eventId":80001,"day":1,"name":"守衛","maxHp":50000,"iconId":2,"startedAt":1,
                "endedAt":1893423600,"splitHp":[20000,35000],"splitAiMode":["警戒","憤怒","狂暴"]}],
            "totalEventRaid":[{"eventId":80001,"day":1,"totalDamage":21500}])",
         {"TitleInfoEventRaidBossComponent", "TitleInfoEventRaidStatusComponent"}},
        {"groups-raid",
         64 | 2048,
         2,
         R"("mstQuestRelease":[{"questId":1000010,"type":27,"targetId":80001,"value":3}],"mstEventRaid":[
            {"eventId":80001,"day":1,"groupIndex":1,"subGroupIndex":1,"name":"燈火守衛","maxHp":500,"iconId":2,
                "startedAt":1,"endedAt":1893423600},
            {"eventId":80001,"day":2,"groupIndex":1,"subGroupIndex":1,"name":"星光守衛","maxHp":500,"iconId":1,
                "startedAt":2,"endedAt":1893423600},
            {"eventId":80001,"day":3,"groupIndex":1,"subGroupIndex":2,"name":"夜之守衛","maxHp":500,"iconId":1,
                "startedAt":1893000000,"endedAt":1893423600}],
            "totalEventRaid":[{"eventId":80001,"day":1,"totalDamage":120},{"eventId":80001,"day":2,"totalDamage":0}])",
         {"TitleInfoEventRaidBossComponent", "TitleInfoEventRaidStatusComponent"}},
        {"factory",
         1 << 27,
         1,
         R"("mstEventFactory":[{"id":1,"eventId":80001,"shopId":401,"lv":[1,2,3],"calcValues":[100,250,400]}],
            "userShop":[{"userId":$USER,"shopId":401,"num":2}],
            "userEventPoint":[{"userId":$USER,"eventId":80001,"groupId":0,"value":12500}])",
         {"TitleInfoEventFactory", "TitleInfoEventDailyPointItemComponent"}},
        {"days",
         1 << 25,
         1,
         R"("mstEventStatus":[{"eventId":80001,"statusId":1,"status":10}],
            "userEvent":[{"userId":$USER,"eventId":80001,"value":1,"flag":1}],
            "mstConstantStr":[{"name":"TIME_STATUS_COND_QUEST_DATA",
                "value":"[{\"eventId\":80001,\"questId\":1000010}]"}])",
         {"TitleInfoEventTimeStatus", "TitleInfoEventSideItemComponent"}},
        {"buffs",
         1,
         1,
         R"("mstEventPointBuff":[{"id":1,"eventId":80001,"eventPoint":10000,"value":125},
                {"id":2,"eventId":80001,"eventPoint":20000,"value":250}])",
         {"TitleInfoEventSideItemComponent"}},
        {"elements",
         4294967296,
         1,
         R"("mstEventUi":[
                {"id":1,"priority":1,"eventId":80001,"objectType":3,"objectId":1,"x":43000,"y":33000,"dispAreaFlag":1},
                {"id":2,"priority":1,"eventId":80001,"objectType":3,"objectId":2,"x":23000,"y":33000,"dispAreaFlag":1},
                {"id":3,"priority":1,"eventId":80001,"objectType":2,"objectId":30001,"x":0,"y":33000,"dispAreaFlag":1}],
            "mstEventUiValue":[{"id":1,"type":1,"value":"8001","priority":1}],
            "mstEventConquestReward":[{"eventId":80001,"objectType":2,"objectId":8001,"objectNum":25}],
            "totalBoxGacha":[{"eventId":80001,"boxGachaId":1,"totalCount":123456}])",
         {"EventInfoConquestItemCounterControl", "EventInfoBoxGachaCounter", "TitleInfoEventUIComponent"}},
        {"gauge",
         1 << 28,
         1,
         R"("mstCommonRelease":[{"id":80001,"priority":1,"condGroup":1,"condType":1,"condId":1000010,"condNum":1}],
            "mstQuestGroup":[{"questId":1000010,"type":12,"groupId":2}],
            "userEventPoint":[{"userId":$USER,"eventId":80001,"groupId":0,"value":600}])",
         {"EventInfoPointGaugeComponent"}},
        {"days-raid",
         64 | 4096,
         5,
         R"("mstQuest":[{"id":1000010,"consumeType":2,"spotId":10010,"closedAt":1893423600}],"mstEventRaid":[
            {"eventId":80001,"day":1,"maxHp":500,"iconId":2,"startedAt":1,"endedAt":2},
            {"eventId":80001,"day":2,"maxHp":500,"iconId":2,"startedAt":2,"endedAt":3},
            {"eventId":80001,"day":3,"maxHp":50000,"iconId":1,"startedAt":3,"endedAt":1893423600}],
            "totalEventRaid":[{"eventId":80001,"day":1,"totalDamage":500},{"eventId":80001,"day":2,"totalDamage":90},
                {"eventId":80001,"day":3,"totalDamage":21500}])",
         {"TitleInfoEventRaidBossOldComponent"}},
    };
    auto& header = enter();
    // The map and the display state are set by hand, as no tap takes the player there.
    game::TerminalSceneComponent::Instance()->TerminalMap()->SetDisp(true);
    game::TerminalPramsManager::DispState = game::TerminalPramsManager::eDispState::Map;
    auto war = game::table<game::WarMaster>().getByEventId(EventId);
    // Both quests are cleared before the quest tree is built, so that the tree is built with the
    // clears in place. Several of the tables above hang on quest 1000010.
    rows(R"("userQuest":[{"userId":$USER,"questId":1000003,"questPhase":1,"clearNum":1},
            {"userId":$USER,"questId":1000010,"questPhase":1,"clearNum":1}])");
    bool isTreeNew = false;
    header.run(game::QuestTree::Instance().Init([&] { isTreeNew = true; }));
    runUntil([&] { return isTreeNew; }, "the quest tree");
    game::table<game::EventPointBuffMaster>().Clear(); // the festival's own make raids others
    for (auto& kind : kinds) {
        rows(kind.tables);
        // Written in each round, as flag and gauge differ from kind to kind. The flag goes in as a
        // decimal number: 64 | 2048 for the raid becomes 2112, with gauge type 2.
        rows(R"("mstEventDetail":[{"eventId":80001,"rewardButtonImageId":80001,"flag":)" + std::to_string(kind.flag) +
             R"(,"eventGaugeType":)" + std::to_string(kind.gauge) + "}]");
        // Declared inside the loop, so that the last kind's true cannot end this kind's wait.
        bool isReady = false;
        header.SetActiveEventInfo(war, game::TitleInfoControl::ScreenFlag::EVENT_MAP, [&] { isReady = true; });
        runUntil([&] { return isReady; }, kind.name);
        game::TerminalSceneComponent::Instance()->FadeInAndTriggerEventEffectsNext(EventId, {});
        frames(60);
        show(std::string("festival-") + kind.name);
        for (auto panel : kind.panels) {
            auto parts = header.gameObject().allBelow<Component>();
            // It is not enough that a component of the class exists: a widget below its object
            // must be visible as well. A failure is noted with the kind and the panel, and the
            // loop goes on to the others.
            EXPECT_TRUE(std::ranges::any_of(
                parts,
                [&](auto part) {
                    return part->classType().name == std::string_view(panel) &&
                           std::ranges::any_of(part->gameObject().template allBelow<Widget>(false), &Widget::isVisible);
                }))
                << kind.name << ": " << panel;
        }
    }
}

// Checks that a first purchase puts a plant on a panel that already stands, without setting the
// panel up again.
TEST_F(Festival, ANewPlantStandsAtOnce) {
    auto& header = enter();
    // There is a factory for shop 401, but the test has written no userShop row for it yet, so no
    // plant is expected.
    rows(R"("userQuest":[{"userId":$USER,"questId":1000010,"questPhase":1,"clearNum":1}],
            "mstEventFactory":[{"id":1,"eventId":80001,"shopId":401,"calcValues":[100,250,400]}])");
    bool isReady = false;
    header.SetEventRewardInfo(EventId, 100, [&] { isReady = true; });
    runUntil([&] { return isReady; }, "the header");
    header.SetupEventFactoryEventRewardScene(EventId);
    auto plant = [&] { return header.gameObject().getBelow<game::TitleInfoEventFactoryUnit>(); };
    runUntil([&] { return header.gameObject().getBelow<game::TitleInfoEventFactory>(); }, "the panel");
    // Checked once the panel is there; before that it would hold without proving anything.
    EXPECT_FALSE(plant());
    // The purchase has to be in the table before the effect is asked for.
    rows(R"("userShop":[{"userId":$USER,"shopId":401,"num":1}])");
    bool isOver = false;
    header.EventFactoryLvUpEffect(game::table<game::ShopMaster>().getEntityFromId(401), 1, [&] { isOver = true; });
    // Waits for both, since the callback alone would not show that the plant stands.
    runUntil([&] { return isOver && plant(); }, "the plant");
}

// What a battle and a new day brought, each until the player taps.
TEST_F(Festival, HandsOverItsRewards) {
    using Store = game::TerminalPramsManager;
    auto& header = enter();
    auto panel = game::TerminalSceneComponent::Instance()->TerminalList()->mActionPanel.get();
    bool isOver = false;
    auto end = [&] { isOver = true; };
    // Waits until the window takes a touch, takes its picture, taps, and waits for the end.
    // isWaiting has to test the window's state and not just that it exists, as a tap sent too
    // early could be lost.
    auto tapThrough = [&](const char* name, auto isWaiting) {
        runUntil(isWaiting, name);
        show(name);
        Input::press(1, {900, 100});
        // Frames pass between press and lift, so that the game sees the finger down before it goes
        // up.
        frames(2);
        Input::lift(1, {900, 100});
        // exchange hands back the flag and lowers it in one go, so the next window's wait starts
        // from false.
        runUntil([&] { return std::exchange(isOver, false); }, "its end");
    };

    auto reward = game::make<game::EventTowerReward>();
    reward->eventId = 80005;
    reward->towerId = 2; // which has its own letters
    reward->effectId = 1;
    reward->floor = 5;
    reward->giftId = 101;
    reward->svtId = 100100;
    reward->bgId = 10000;
    // The header gets its reward from the store and not as an argument, so this comes before the
    // opening. The store must be empty again afterwards, so that a reward is told once.
    Store::eventTowerReward = reward;
    header.EventTowerRewardOpen(panel, end);
    tapThrough("festival-floor", [] {
        auto window = world().find<game::TitleInfoEventTowerReward>();
        return window && window->state() == game::TitleInfoEventTowerReward::STATE::TOUCH_WAIT;
    });
    EXPECT_FALSE(Store::eventTowerReward);

    auto points = game::make<game::EventDailyPoint>();
    points->eventDailyPoint = 1200;
    points->eventPointBehavior =
        game::List<game::Ref<game::EventPointBehavior>>{game::make<game::EventPointBehavior>()};
    points->eventPointBehavior[0]->effectId = 1;
    Store::eventDailyPoint = points;
    // The item is stored apart from the points, and both are put in before the opening.
    Store::EventDailyPointItem = 8001;
    header.EventDailyPointOpen(panel, end);
    tapThrough("festival-points", [] {
        auto window = world().find<game::TitleInfoEventDailyPoint>();
        return window && window->state() == game::TitleInfoEventDailyPoint::STATE::TOUCH_WAIT;
    });

    game::CommonUI::Instance()->maskFadein(0.1f); // the hub does, when it goes on
    auto produced = game::make<game::EventConquestInfo>();
    produced->type = 2;
    produced->objectId = 8001;
    // With these numbers the notice tells of 30. The growth dialog, which reads the same stored
    // list, uses the layout for one item, puts 30 and the added 10 in its text and passes 10 to
    // the icon.
    produced->rewardNum = produced->getNum = produced->productNum = 30;
    produced->productAdd = 10;
    Store::eventConquestInfos = game::List<game::Ref<game::EventConquestInfo>>{produced};
    header.EventConquestRewardOpen(panel, end);
    waitForWindow<game::EventConquestGetDialog>();
    show("festival-conquest");
    // The button acts once the dialog has reached INPUT; it then calls the notice's callback,
    // which closes the dialog and fades to black.
    tapIn<game::EventConquestGetDialog>("Window/CloseButton");
    runUntil([&] { return std::exchange(isOver, false); }, "its end");
    // Closing the notice ended in a fade to black, so the screen has to be brought back before the
    // next window can be seen.
    game::CommonUI::Instance()->maskFadein(0.1f);

    header.EventProductivityGrowthDialogOpen(panel, end);
    waitForWindow<game::EventInfoProductivityGrowthDialog>();
    show("festival-growth");
    tapIn<game::EventInfoProductivityGrowthDialog>("Window/CloseButton");
    // The flag need not be lowered here, as nothing waits on it afterwards.
    runUntil([&] { return isOver; }, "its end");

    auto& items = game::table<game::ItemMaster>();
    auto choice = game::List<game::Ref<game::ItemEntity>>{items.getEntityFromId(8001), items.getEntityFromId(100)};
    game::CommonUI::Instance()->OpenEventItemSelectDialog(choice, "選擇道具", "", {}, {}, {});
    waitForWindow<game::EventItemSelectDlgComponent>();
    show("festival-items");
    game::CommonUI::Instance()->CloseEventItemListDialog();
    // The test ends only when mission notices are no longer paused, so closing the choice must not
    // leave them held up.
    runUntil([] { return !game::MissionNotifyManager::Instance().IsPause(); }, "news of missions again");
}
}
