// A player without a plan: he taps, drags, types and presses the back key wherever he gets, on every screen that
// stands. No error is logged, nothing hangs, and from everywhere a way leads back to the hub.
//
// A new screen is one line here: its name, and the way to it from the hub. The walks are the same each time, and one
// that fails tells its last steps. WALK_SEED=2 takes others, WALK_STEPS=500 longer ones.
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/world.h"
#include "engine/scene/graph.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/terminal_scene_component.h"
#include "game/scenes/meridel_scene_manager.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"
#include "server/player.h"
#include <random>

namespace journeys {
struct Screen {
    const char* name;
    void (*enter)(Journey&);
};
static const Screen screens[] = {
    {"Hub", [](Journey&) {}},
    {"Map", [](Journey& player) { Hub(player).chooseBoard(100); }},
    {"Trials", [](Journey& player) { Hub(player).chooseBoard(9999); }},
    {"Supports", [](Journey& player) { Hub(player).enterFirstQuest(), player.waitForScene("FollowerScene"); }},
    {"QuestParty", [](Journey& player) { Hub(player).enterFirstQuest(), Hub(player).chooseSupport(); }},
    {"Story", [](Journey& player) { Hub(player).startFirstQuest(); }},
    {"Troupe",
     [](Journey& player) {
         Hub(player).chooseBoard(9999), Hub(player).chooseBoard(93), Hub(player).chooseQuest(93000002);
         player.tap("開始"), player.see("messageManager/touchPress");
     }},
    {"Battle",
     [](Journey& player) {
         if (Hub(player).startFirstQuest()) player.skipStory(), Fighter{player};
     }},
    {"Menu", [](Journey& player) { player.tap("menuButton"); }},
    {"Presents", [](Journey& player) { player.tap("PlayerStatus/gift"), player.see("UserPresentListViewObject"); }},
    {"Missions", [](Journey& player) { player.tap("PlayerStatus/mission"), player.see("MissionListViewObject"); }},
    {"Formation", [](Journey& player) { player.tap("menuButton"), player.tap("編隊"); }},
    {"Cards",
     [](Journey& player) {
         player.tap("menuButton"), player.tap("編隊"), player.tap("svtListBtn");
         player.waitForScene("ServantListScene");
     }},
    {"Shop", [](Journey& player) { player.tap("menuButton"), player.tap("商店"), player.waitForScene("ShopScene"); }},
    {"Festival", [](Journey& player) { Hub(player).chooseEvent(0); }},
    {"Towers", [](Journey& player) { Hub(player).chooseEvent(1); }},
    {"Summons",
     [](Journey& player) { player.tap("menuButton"), player.tap("召喚"), player.waitForScene("SummonScene"); }},
    {"Strengthening",
     [](Journey& player) {
         player.tap("menuButton"), player.tap("強化");
         player.waitForScene("CombineScene");
     }},
    {"Outfits",
     [](Journey& player) {
         Hub(player).enterFirstQuest(), Hub(player).chooseSupport(), player.tap("裝束"),
             player.waitForScene("MasterFormationScene");
     }},
    {"Storage",
     [](Journey& player) {
         player.tap("menuButton"), player.tap("編隊"), player.tap("保管庫"), player.waitForScene("WarehouseScene");
     }},
    {"SupportDecks",
     [](Journey& player) {
         player.tap("menuButton"), player.tap("編隊"), player.tap("支援編成"),
             player.waitForScene("SupportSelectScene");
     }},
    {"Sales",
     [](Journey& player) {
         player.tap("menuButton"), player.tap("商店"), player.waitForScene("ShopScene"), player.tap("夥伴道別");
     }},
    {"Friends",
     [](Journey& player) {
         player.tap("menuButton"), player.tap("menuList/buttonList6"), player.waitForScene("FriendScene");
     }},
    {"Room",
     [](Journey& player) { player.tap("menuButton"), player.tap("個人室"), player.waitForScene("MyRoomScene"); }},
    {"Archive",
     [](Journey& player) {
         player.tap("menuButton"), player.tap("個人室"), player.waitForScene("MyRoomScene");
         player.tap("資料室"), player.see("主線劇情");
     }},
    {"Music",
     [](Journey& player) {
         player.tap("menuButton"), player.tap("個人室"), player.waitForScene("MyRoomScene");
         player.tap("音樂播放"), player.see("SoundPlayerListViewObject");
     }},
    {"Stones",
     [](Journey& player) {
         player.tap("menuButton"), player.tap("商店"), player.waitForScene("ShopScene"), player.tap("購買星晶石");
     }},
    {"Recovery", [](Journey& player) { player.tap("PlayerStatus/mApRecoverBtnSp"); }},
    {"Desk",
     [](Journey& player) {
         game::MeridelSceneManager::transitionScene(game::SceneList::Type::DebugTest);
         player.waitForScene("DebugTestScene");
     }},
    {"Title", [](Journey& player) { player.restart(), player.wait(3); }},
};

struct RandomPlayer : Journey, testing::WithParamInterface<Screen> {
    std::mt19937 dice{uint32_t(std::hash<std::string>()(GetParam().name)) + setting("WALK_SEED", 1)};
    std::vector<std::string> steps;
    std::string errors;
    double fitted = 0, lastLook = 0; // when the hub's list and map last fitted, and were looked at
    int32_t listener = log::listen([this](log::Level level, const std::string& line) {
        if (level == log::Level::Error) errors += line + "\n";
    });
    ~RandomPlayer() override { log::unlisten(listener); }

    static uint32_t setting(const char* name, uint32_t usual) {
        auto value = std::getenv(name);
        return value ? uint32_t(std::atoi(value)) : usual;
    }
    uint32_t roll(uint32_t sides) { return uint32_t(dice() % sides); }
    Vec2 somewhere() { return {float(roll(1024)) - 512, float(roll(576)) - 288}; }
    // While the hub's list waits for the player, its map must stand where that makes sense; on its way it may differ.
    void checkHub() {
        static const std::map<std::string, std::string> fitting{{"AREA WAIT", "World State Roring"},
                                                                {"VORSAGATE WAIT", "World State Roring"},
                                                                {"SPOT SELECT WAIT", "Map Touch Enable"},
                                                                {"SPOT SELECT WAIT AGAIN", "Map Touch Enable"},
                                                                {"CAPTER WAIT", "Map Touch Disable"}};
        auto hub = game::TerminalSceneComponent::Instance();
        auto now = world().clock.realTime;
        auto map = hub ? hub->TerminalMap()->mfGetMyFsmP()->state() : "",
             list = hub ? hub->TerminalList()->stateName() : "";
        auto fits = fitting.find(list);
        bool isSeen = hub && hub->gameObject().isShown() && now - lastLook < 5;
        if (!isSeen || fits == fitting.end() || fits->second.find(map) != std::string::npos) fitted = now;
        lastLook = now;
        if (isSeen) steps.back() += "  [" + map + ", " + list + "]";
        if (now > fitted + 5) fail("the list is in " + list + " while the map is in " + map);
    }
    std::string lately() override {
        std::string told = "\nhis last steps:";
        for (size_t i = steps.size() > setting("WALK_TOLD", 20) ? steps.size() - setting("WALK_TOLD", 20) : 0;
             i < steps.size(); ++i)
            told += "\n  " + steps[i];
        return told;
    }

    void step() {
        auto what = roll(20);
        if (what < 13) {
            auto all = touchable();
            if (all.empty()) return wait(0.2);
            auto& chosen = *all[roll(uint32_t(all.size()))];
            steps.push_back("taps " + chosen.path());
            auto place = placeOf(chosen);
            for (uint32_t taps = roll(6) ? 1 : 2; taps; --taps) tapAt(place);
        } else if (what < 16) {
            auto from = somewhere(), to = somewhere();
            steps.push_back("drags from " + std::to_string(int(from.x)) + "," + std::to_string(int(from.y)) + " to " +
                            std::to_string(int(to.x)) + "," + std::to_string(int(to.y)));
            drag(from, to, 0.05 + roll(5) * 0.1);
        } else if (what < 17) {
            steps.emplace_back("types");
            type(roll(2) ? "晨星" : "Ab1");
        } else {
            steps.emplace_back("presses back");
            pressBack();
        }
        wait(roll(4) * 0.2);
        checkHub();
        if (!errors.empty()) fail("an error was logged: " + errors);
    }
};

INSTANTIATE_TEST_SUITE_P(Everywhere, RandomPlayer, testing::ValuesIn(screens),
                         [](auto& test) { return std::string(test.param.name); });
TEST_P(RandomPlayer, AlwaysFindsBackToTheHub) {
    seedRandom(1);
    enterHub();
    become([](server::Player& player) { // as after some weeks
        auto add = [&](const char* table, const char* column, int64_t kind, int64_t lv) {
            player.add(table, server::Row::of({{column, kind},
                                               {"lv", lv},
                                               {"exp", 0},
                                               {"limitCount", lv % 4},
                                               {"hp", 1000 + lv},
                                               {"atk", 900 + lv},
                                               {"createdAt", 1}}));
        };
        for (int64_t i = 0; i < 60; ++i) {
            add("userSvt", "svtId", 100100 + i % 12 * 100, 1 + i);
            add("userSvt", "svtId", 9400010 + i % 4 * 10, 1 + i % 20);
            add("userCommandCode", "commandCodeId", 8400010 + i % 3 * 10, 1);
        }
        player.put("userItem", server::Row::of({{"itemId", 8001}, {"num", 300}})); // from the festival
        player.put("userQuest", server::Row::of({{"questId", 1000010}, {"questPhase", 1}, {"clearNum", 1}}));
    });
    for (uint32_t visit = 0; visit < 3; ++visit) {
        steps.push_back(std::string("-- to ") + GetParam().name);
        GetParam().enter(*this);
        lastLook = 0; // the way there took its time
        for (uint32_t i = 0, count = setting("WALK_STEPS", 40); i < count; ++i) step();
        steps.emplace_back("-- back to the hub");
        returnToHub();
        if (!errors.empty()) fail("an error was logged: " + errors);
    }
}
}
