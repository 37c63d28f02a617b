// How somebody grew, shown large: every kind of it ends once, watched to its end or tapped away.
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/servant/servant_change.h"
#include "game/reward/combine_result_effect_component.h"
#include "game/reward/skill_up_result_window_component.h"
#include "game/userdata/user_servant.h"
#include "journeys/whole_client.h"

namespace journeys {
using game::CommonUI;
using Kind = game::CombineResultEffectComponent::Kind;

// Opens result screens of CommonUI and counts how often each one calls back. kinds() pairs a name
// with a function that opens one screen, and the first test goes through that table twice, tapping
// now and then or on every frame. The second test drives the costume screen alone, click by click.
// Both enter the hub before they ask owned() for a servant, whose row the old states are copied
// from.
struct Growth : WholeClient {
    using Open = std::function<void(CommonUI& ui, Ref<game::UserServantEntity> who, CommonUI::Answer tell)>;
    Growth() {
        // The constructor runs before a test's body, so the row is in the sample before enterHub()
        // is called. Its svtId 101000 is the one that hidden_device passes on.
        server.look([](server::World& world) { // a device of his waits to be revealed
            auto red = json::parse(R"({"id":14,"svtId":101000,"lv":1,"exp":0,"skillLv1":1,"treasureDeviceLv1":1})");
            for (auto& [name, rows] : world.sample("start").members()) {
                if (name == "userSvt") rows.items().push_back(red);
            }
        });
    }
    // Gives the first row with this svtId in list order. It throws instead of returning null, so
    // callers dereference the result unchecked.
    static Ref<game::UserServantEntity> owned(int32_t svtId) {
        for (auto& row : game::table<game::UserServantMaster>().getList()) {
            if (row->svtId == svtId) return row;
        }
        throw std::runtime_error("he hasn't " + std::to_string(svtId));
    }
    static std::vector<std::pair<const char*, Open>> kinds() {
        // Changes a copy, never who itself: the test hands the same who to every entry, in both
        // rounds.
        auto before = [](auto& who, auto change) {
            auto row = make<game::UserServantEntity>(*who);
            change(*row);
            return row;
        };
        // The table's functions are called after kinds() has returned, so they hold before, step
        // and equip by copy; a reference to these locals would dangle.
        auto step = [=](auto& who) { return before(who, [](auto& row) { row.limitCount = 0; }); };
        auto equip = [] { return owned(9400010); };
        return {
            {"level",
             [=](auto& ui, auto who, auto tell) {
                 auto old = before(who, [](auto& row) {
                     row.lv = 1;
                     row.exp = 0;
                     row.hp /= 2;
                     row.atk /= 2;
                 });
                 ui.OpenServantCombineResult(Kind::SVT_COMBINE, 2, old, 1, tell);
             }},
            {"level_silent",
             [](auto& ui, auto who, auto tell) {
                 ui.OpenServantCombineResult(Kind::SVT_COMBINE, 1, who, who, -1, "", false, 3, tell);
             }},
            {"equipment",
             [=](auto& ui, auto, auto tell) {
                 ui.OpenServantEqCombineResult(Kind::SVTEQ_COMBINE, 3, 1234, 500, equip(), 1, tell);
             }},
            {"ascension",
             [=](auto& ui, auto who, auto tell) { ui.OpenLimitUpCombineResult(Kind::LIMITUP, step(who), 0, tell); }},
            {"ascension_again",
             [=](auto& ui, auto who, auto tell) {
                 auto old = before(who, [](auto& row) { row.id = 0, row.limitCount = 3; });
                 ui.OpenLimitUpCombineResult(Kind::MATERIAL_LIMIT_UP, old, tell);
             }},
            {"skill",
             [](auto& ui, auto who, auto tell) {
                 ui.OpenSkillCombineResult(Kind::SKILL_LEVELUP, who, who->getSkillIdList()[0], 4, tell);
             }},
            {"skill_open",
             [](auto& ui, auto who, auto tell) {
                 ui.OpenSkillCombineResult(Kind::SKILLOPEN, who, who->getSkillIdList()[0], 1, tell);
             }},
            {"skill_of_a_stranger",
             [](auto& ui, auto who, auto tell) {
                 // Needs a servant with at least two skills, since neither index is checked.
                 auto skills = who->getSkillIdList();
                 ui.OpenSkillCombineResult(Kind::SKILL_RANKUP_DUMMY, who, skills[0], 1, tell, skills[1], 1);
             }},
            {"device",
             [](auto& ui, auto who, auto tell) {
                 // Starts empty and is filled by the call through a reference. Its id is then read
                 // unchecked, so who must have a device.
                 Ref<game::TreasureDvcInfo> device;
                 who->getTreasureDeviceInfo(device);
                 ui.OpenNobleCombineResult(Kind::TREASUREDVC_LEVELUP, who, device->id, 2, tell, 0, 1);
             }},
            {"device_open",
             [](auto& ui, auto who, auto tell) {
                 Ref<game::TreasureDvcInfo> device;
                 who->getTreasureDeviceInfo(device);
                 ui.OpenNobleCombineResult(Kind::TREASUREDVCOPEN, who, device->id, 1, tell);
             }},
            {"bond", [](auto& ui, auto who, auto tell) { ui.OpenFriendshipUp(who, 0, tell); }},
            {"power", [](auto& ui, auto, auto tell) { ui.OpenPowerUp(tell); }},
            {"costume",
             [](auto& ui, auto, auto tell) { ui.OpenCostumeCombineResult(owned(800100), 11, "祭典和服", tell); }},
            {"level_cap",
             [=](auto& ui, auto who, auto tell) {
                 // Even when the count of who is 0, the copy at -1 lies one below it.
                 ui.OpenLvExceedCombineResult(before(who, [](auto& row) { row.exceedCount = -1; }), tell);
             }},
            {"bond_cap", [](auto& ui, auto who, auto tell) { ui.OpenFriendshipExceedCombineResult(who, tell); }},
            {"command_card", [](auto& ui, auto who, auto tell) { ui.OpenCommandCardExceedResult(who, 0, 0, tell); }},
            {"name",
             [](auto& ui, auto, auto tell) {
                 auto hidden = game::table<game::ServantChangeMaster>().GetEntityList(101200)[0];
                 ui.OpenNameRevealResult(hidden, nullptr, tell);
             }},
            {"hidden_device", [](auto& ui, auto, auto tell) { ui.OpenSecretTreasureDeviceForSvtGet(101000, tell); }},
        };
    }
};

TEST_F(Growth, EveryKindEndsOnceHoweverItIsWatched) {
    enterHub();
    readNotices();
    auto& ui = *CommonUI::Instance();
    auto who = owned(100100);
    for (bool isImpatient : {false, true}) {
        for (auto& [name, open] : kinds()) {
            int32_t ends = 0;
            open(ui, who, [&](bool) { ++ends; });
            if (!isImpatient) {
                frames(100);
                show(std::string("growth_") + name);
            }
            for (int32_t i = 0; i < 400 && !ends; ++i) {
                // The patient round taps at frames 0, 60, 120 and so on up to 360, seven taps at
                // most; in the impatient one i % 1 is 0 on every frame. The component is fetched
                // anew each time, and while there is none the frame just passes.
                if (auto shown = ui.combineResEffectComp.get(); shown && i % (isImpatient ? 1 : 60) == 0)
                    shown->clickNext();
                frames(1);
            }
            EXPECT_EQ(ends, 1) << name;
            ui.CloseCombineResult();
            frames(30);
            // Closing must not answer a second time, nor may anything late. ends is gone after
            // this, and the callback holds it by reference.
            EXPECT_EQ(ends, 1) << name;
        }
    }
}
TEST_F(Growth, ADeviceWaitsUntilTheNewCostumeHasBeenSeen) {
    enterHub();
    readNotices();
    auto& ui = *CommonUI::Instance();
    // A copy, because the next line raises a level in it, which must not reach the player's own
    // row.
    auto old = make<game::UserServantEntity>(*owned(800100));
    ++old->treasureDeviceLv1;
    bool isOver = false;
    ui.OpenCostumeCombineResult(old, 11, "祭典和服", [&](bool) { isOver = true; });
    auto& result = *ui.combineResEffectComp;
    auto& words = result.skillResultInfoWindow->gameObject();
    // Clicks once per check until touchInfo is shown, and then no more, as the left side of ||
    // settles it. One further click is what opens the words, and they have to be still hidden
    // below.
    runUntil([&] { return result.touchInfo->isShown() || (result.clickNext(), false); }, "the costume");
    frames(30);
    EXPECT_FALSE(words.isShown());
    result.clickNext();
    EXPECT_TRUE(words.isShown());
    // The click before opened the words at once; this one leads on to the end, which may take some
    // frames.
    result.clickNext();
    runUntil([&] { return isOver; }, "the end");
    ui.CloseCombineResult();
}
}
