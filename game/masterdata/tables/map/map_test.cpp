// What a war, a map and its places look like now: rows in force by time, condition and priority.
#include "game/masterdata/tables/map/map.h"
#include "game/masterdata/tables/map/map_cond.h"
#include "game/masterdata/tables/map/map_gimmick.h"
#include "game/masterdata/tables/map/spot.h"
#include "game/masterdata/tables/map/war.h"
#include "game/masterdata/tables/map/war_add.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/system/bgm.h"
#include "game/masterdata/test_tables.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_quest.h"
#include <gtest/gtest.h>

using namespace game;

namespace {
// Common ground for the tests: conditions on quest 7 hold, and those on quest 9 fail because the
// player has no row for it. Calling fill() again replaces the rows inside the same table object,
// so references to a table stay usable, and the tests rely on that.
struct Maps : testing::Test, TestTables {
    // The player cleared quest 7 and is in phase 2 of quest 8.
    Maps() {
        auto me = std::to_string(userId());
        fill<UserQuestMaster>(R"([{"userId":)" + me + R"(,"questId":7,"questPhase":1,"clearNum":1},
                                  {"userId":)" +
                              me + R"(,"questId":8,"questPhase":2}])");
    }
    std::string at(int64_t seconds) { return std::to_string(serverTime() + seconds); }
    // A window of 100 seconds to either side of now, so the rows are in force whenever the test
    // runs. It is spliced into a JSON object and brings no comma of its own at the end.
    std::string inForce() { return R"("startedAt":)" + at(-100) + R"(,"endedAt":)" + at(100); }
};
}

TEST_F(Maps, AWarIsWhatTheHighestChangeInForceMakesIt) {
    // The reference stays good below because only the table of changes is filled again, not the
    // one with the wars.
    auto& war = fill<WarMaster>(R"([{"id":100,"name":"old","flag":2,"bannerId":1,"coordinates":[[1,2.5]]}])").rows()[0];
    EXPECT_FALSE(war.IsFolder());
    // priority 5 is over, 4 waits for quest 9, 3 and the second 2 hold: 3 counts; equal ones: the last.
    fill<WarAddMaster>(R"([{"warId":100,"type":8,"priority":5,"overwriteStr":"over","condType":0,"endedAt":1},
        {"warId":100,"type":8,"priority":4,"overwriteStr":"waits","condType":1,"targetId":9,)" +
                       inForce() + R"(},
        {"warId":100,"type":8,"priority":3,"overwriteStr":"new","condType":1,"targetId":7,)" +
                       inForce() + R"(},
        {"warId":100,"type":8,"priority":2,"overwriteStr":"lower","condType":0,)" +
                       inForce() + R"(},
        {"warId":100,"type":6,"priority":0,"overwriteId":8320,"condType":0,)" +
                       inForce() + R"(},
        {"warId":100,"type":11,"priority":0,"overwriteStr":"[[3],[4,5]]","condType":0,)" +
                       inForce() + R"(},
        {"warId":200,"type":3,"priority":9,"overwriteId":77,"condType":0,)" +
                       inForce() + "}]");
    EXPECT_EQ(war.GetPrioredName(), "new");
    // The row of type 3 with priority 9 belongs to war 200, so it must not reach war 100, which
    // keeps its own banner.
    EXPECT_EQ(war.GetPrioredBannerId(), 1);
    // 8320 is 8192 + 128 and shares no bit with the war's own 2, so this answer and the next can
    // come only from the change.
    EXPECT_TRUE(war.IsMainScenarioFolder()); // the whole word is replaced
    EXPECT_TRUE(war.IsShop());
    // The text "[[3],[4,5]]" becomes two points of different length; index [1][1] is the 5.
    EXPECT_EQ(war.GetPrioredCoordinates()[1][1], 5);
    // With the changes gone, the war's own point must come back, so no earlier answer may be kept.
    fill<WarAddMaster>("[]");
    EXPECT_EQ(war.GetPrioredCoordinates()[0][1], 2.5f);
}

TEST_F(Maps, PointsOfWarsAsTheMasterDataWriteThem) {
    auto points = WarEntity::getValues({"[1.5, -2]", "[]", "3"});
    ASSERT_EQ(points.size(), 3u);
    EXPECT_EQ(points[0], (List<float>{1.5f, -2}));
    EXPECT_TRUE(points[1].isEmpty());
    // A bare number is read as a point with one value.
    EXPECT_EQ(points[2], List<float>{3});
    // No texts at all still give one entry, not an empty list.
    EXPECT_EQ(WarEntity::getValues(List<std::string>()).size(), 1u);
    // A text that can't be read throws instead of being skipped.
    EXPECT_THROW(WarEntity::getValues({"[1,x]"}), std::invalid_argument);

    WarEntity war;
    war.coordinatesXuyaoshiyongjsonchulidebianliang = {"[1.5,-2]"};
    // This war is built by hand rather than loaded from a table, so Init has to be called here to
    // turn its texts into points.
    war.Init();
    EXPECT_EQ(war.GetPrioredCoordinates()[0], (List<float>{1.5f, -2}));
}

TEST_F(Maps, ClearedWarsOfTheStory) {
    auto& wars =
        fill<WarMaster>(R"([{"id":1,"lastQuestId":7,"flag":128,"priority":1},{"id":2,"lastQuestId":7,"flag":32},
        {"id":3,"lastQuestId":8,"priority":5},{"id":4,"eventId":55,"priority":5}])");
    // Wars 1 and 2 both end with the cleared quest 7, but only the one with flag 128 is listed.
    // War 3 is out because quest 8 has been started, not cleared.
    EXPECT_EQ(wars.getClearWarIdList(), List<int32_t>{1});
    // War 3 isn't cleared, yet it doesn't count against the story as long as it lacks flag 128.
    // The end of this test gives it that flag and the answer turns to false.
    EXPECT_TRUE(wars.IsClearAllMainScenario());
    EXPECT_EQ(wars.getByLastQuestId(7)->id, 1);
    EXPECT_EQ(wars.getByEventId(55)->id, 4);
    EXPECT_EQ(WarMaster::getEventID(4), 55);
    // A war without a row gives -1.
    EXPECT_EQ(WarMaster::getEventID(5), -1);
    List<int32_t> ids = {4, 9, 1, 3};
    // Takes the ids it finds out of the list passed in, so only the unknown 9 remains. The wars
    // come back with the highest priority first, which puts war 1 last.
    auto found = wars.getPrioredWarEntsWithIds(ids);
    ASSERT_EQ(found.size(), 3u);
    EXPECT_EQ(found[2]->id, 1);
    EXPECT_EQ(ids, List<int32_t>{9});
    fill<WarMaster>(R"([{"id":3,"lastQuestId":8,"flag":128}])");
    EXPECT_FALSE(wars.IsClearAllMainScenario());
}

TEST_F(Maps, ABackgroundChangesAfterTheQuestThatBringsIt) {
    // Picture 10 has priority 1 and no condition. Picture 20 depends on the cleared quest 7, and
    // its priority is the parameter, so one builder covers both the case where it wins and the one
    // where it loses.
    auto table = [&](const char* changesPriority) -> WarAddMaster& {
        return fill<WarAddMaster>(R"([
            {"warId":1,"type":4,"priority":1,"overwriteId":10,"condType":0,)" +
                                  inForce() + R"(},
            {"warId":1,"type":4,"priority":)" +
                                  changesPriority + R"(,"overwriteId":20,"condType":1,"targetId":7,
             "script":{"bgChangeEffectType":2},)" +
                                  inForce() + "}]");
    };
    Ref<WarAddEntity> change;
    auto& changes = table("2");
    EXPECT_EQ(changes.GetBGImageID(change, 1, 0), 20); // later it is simply there
    EXPECT_FALSE(change);
    // Naming quest 7 as the one just finished holds back picture 20: the old picture is returned,
    // and the row that is about to replace it goes out through `change`.
    EXPECT_EQ(changes.GetBGImageID(change, 1, 7), 10); // coming back from the quest it still has to change
    ASSERT_TRUE(change);
    EXPECT_EQ(change->overwriteId, 20);
    // Now picture 20 has priority 0 against 1 and would lose even without being held back.
    // `changes` sees the new rows because the same table was filled again.
    table("0");
    EXPECT_EQ(changes.GetBGImageID(change, 1, 7), 10);
    EXPECT_FALSE(change); // what stands above it hides the change
}

TEST_F(Maps, MapsWithTheirConditions) {
    fill<BgmMaster>(R"([{"id":1,"fileName":"CALM"},{"id":2,"fileName":"STORM"}])");
    auto& map = fill<MapMaster>(R"([{"id":5,"warId":100,"bgmId":1,"headerImageId":3,
        "script":{"firstEffectType":"white","firstEffectTime":800}}])")
                    .rows()[0];
    // No change has been filled in yet, so the music comes from the map's own bgmId.
    EXPECT_EQ(map.GetPrioredBgmName(), "CALM");
    auto& conditions = fill<MapCondMaster>(R"([
        {"id":1,"mapId":5,"changeType":3,"priority":1,"targetId":2,"condType":1,"condTargetId":7},
        {"id":2,"mapId":5,"changeType":4,"priority":1,"targetId":9,"condType":46,"condTargetId":8,"condNum":2},
        {"id":3,"mapId":5,"changeType":5,"targetId":30},
        {"id":4,"mapId":5,"changeType":1,"targetId":1,"priority":1},
        {"id":5,"mapId":5,"changeType":1,"targetId":2,"priority":1},
        {"id":6,"mapId":5,"changeType":1,"targetId":2,"priority":2,"condType":1,"condTargetId":9}])");
    // Row 1 waits for quest 7, which is cleared, so music 2 replaces the map's 1.
    EXPECT_EQ(map.GetPrioredBgmName(), "STORM");
    // Row 2 asks for phase 2 of quest 8, which the player has reached. With no quest just cleared
    // it applies at once and gives 9 instead of 3.
    EXPECT_EQ(map.GetPrioredHeaderId(0, 0), 9);
    EXPECT_EQ(map.GetPrioredHeaderId(8, 2), 3); // the change after this very phase is still to play
    float x = 1, y = 2;
    EXPECT_FALSE(conditions.TryGetOnMapCameraOffset(5, x, y, 0, 0)); // only one of the two
    // The X row alone is open, but the method returns before it writes, so the old value must
    // survive.
    EXPECT_EQ(x, 1);
    // Row 4 shows button 1 and row 5 shows button 2. Row 6 has the higher priority 2 and waits for
    // quest 9, so it takes button 2 away again.
    EXPECT_EQ(conditions.GetAvailableButtons(5), List<int32_t>{1});
    auto& buttons =
        fill<MapButtonMaster>(R"([{"id":1,"priority":2,"targetMapId":6},{"id":1,"priority":1,"targetMapId":7},
                                              {"id":2,"priority":1,"targetMapId":8}])");
    auto open = buttons.GetOpenedButtons(5);
    // Two rows share id 1 and only the first is opened, although the other has the lower priority.
    // Button 2 has a row as well but isn't available.
    ASSERT_EQ(open.size(), 1u);
    EXPECT_EQ(open[0]->targetMapId, 6);

    std::string fade;
    int32_t time;
    EXPECT_TRUE(map.GetFirstFadeInfo(fade, time));
    // Joined into one text so that a single comparison covers both outputs.
    EXPECT_EQ(fade + std::to_string(time), "white800");
}

TEST_F(Maps, PlacesAndTheQuestsOnThem) {
    fill<BgmMaster>(R"([{"id":1,"fileName":"CALM"}])");
    fill<MapMaster>(R"([{"id":5,"warId":100,"bgmId":1}])");
    auto& spot = fill<SpotMaster>(R"([{"id":50,"warId":100,"mapId":5,"imageId":1,"nameOfsX":1,"nameOfsY":2,
        "joinSpotIds":[51]},{"id":52,"warId":100,"mapId":6}])")
                     .rows()[0];
    // The war is found by way of the spot and its map. Quest 7 reaches map 5; quest 8 stands on
    // spot 52, whose map 6 has no row; quest 9 names a spot that doesn't exist. The last two both
    // give 0.
    auto& quests = fill<QuestMaster>(R"([{"id":7,"spotId":50},{"id":8,"spotId":52},{"id":9,"spotId":60}])");
    EXPECT_EQ(quests.getEntityFromId(7)->GetWarId(), 100);
    EXPECT_EQ(quests.getEntityFromId(7)->GetBgmName(100), "CALM");
    EXPECT_EQ(quests.getEntityFromId(8)->GetWarId(), 0); // on no map
    EXPECT_EQ(quests.getEntityFromId(9)->GetWarId(), 0);

    // A spot counts as joined to itself, though its list names only 51.
    EXPECT_TRUE(spot.isInJoinSpot(50) && spot.isInJoinSpot(51) && !spot.isInJoinSpot(52));
    auto& changes = fill<SpotAddMaster>(R"([{"spotId":50,"overrideType":1,"priority":1,"targetId":64},
        {"spotId":50,"overrideType":4,"priority":1,"targetId":11},
        {"spotId":50,"overrideType":5,"priority":1,"targetId":12,"condType":1,"condTargetId":9}])");
    EXPECT_TRUE(spot.IsHiddenInFolder());
    int32_t x = spot.nameOfsX, y = spot.nameOfsY;
    // The offsets go in as the spot's own values and each is replaced separately. The change to 11
    // is open, but the one to 12 waits for quest 9, so y keeps its 2.
    changes.OverwriteNamePanelOffset(50, x, y);
    EXPECT_EQ(x, 11);
    EXPECT_EQ(y, 2);
    fill<SpotImageMaster>(R"([{"spotId":50,"priority":1,"imageId":8,"dispCondType":1},
                              {"spotId":50,"priority":2,"imageId":9,"dispCondType":1}])");
    // Both pictures may show, so priority 2 decides against 1.
    EXPECT_EQ(spot.GetPrioredImgId(), 9);
    auto& paths = fill<SpotPathMaster>(R"([{"spotId":50,"valueType":1,"targetId":8002,"targetValue":3}])");
    // The pair 80 and 2 finds the target 8002, which is 80 * 100 + 2. The last argument has to fit
    // too: asking for 4 where the row has 3 gives 0.
    EXPECT_EQ(paths.GetRaceSpotId(80, 2, 3), 50);
    EXPECT_EQ(paths.GetRaceSpotId(80, 2, 4), 0);
}

TEST_F(Maps, GimmicksReadTheirScript) {
    auto& gimmicks = fill<MapGimmickMaster>(R"([
        {"id":1,"mapId":5,"startedAt":10,"endedAt":20,"script":{"type":1,"info":"12/13","touchW":"40","touchH":50}},
        {"id":2,"mapId":5,"script":{"info":"12"}},{"id":3,"mapId":6}])");
    auto& onMap = gimmicks.getList(5);
    // The third gimmick stands on map 6 and must not appear in this list.
    ASSERT_EQ(onMap.size(), 2u);
    EXPECT_EQ(onMap[0]->GetEventMissionIdList(), (List<int32_t>{12, 13}));
    // The width is written as the text "40" in the script and still has to be read as a number.
    EXPECT_EQ(onMap[0]->GetTouchSize().width, 40);
    EXPECT_TRUE(onMap[0]->IsEnableTime(10) && !onMap[0]->IsEnableTime(20));
    // This script has an info text but no type, so it isn't a mission script and its 12 is
    // ignored.
    EXPECT_TRUE(onMap[1]->GetEventMissionIdList().isEmpty());
}
