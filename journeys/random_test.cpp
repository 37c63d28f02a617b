// A player without a plan: he taps, drags, types and presses the back key wherever he gets, on every screen that
// stands. No error is logged, nothing hangs, and from everywhere a way leads back to the hub.
//
// A new screen is one line here: its name, and the way to it from the hub. The walks are the same each time, and one
// that fails tells its last steps. WALK_SEED=2 takes others, WALK_STEPS=500 longer ones; WALK_DAY=365 begins a year
// later.
#include "engine/core/asked.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/test_log.h"
#include "engine/core/world.h"
#include "engine/device/web_request.h"
#include "engine/scene/graph.h"
#include "engine/view/graphics.h"
#include "engine/view/screen.h"
#include "engine/view/test_look.h"
#include "engine/view/window.h"
#include "game/assets/asset_manager.h"
#include "game/boot/management_manager.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/terminal_scene_component.h"
#include "game/mission/mission_notify_manager.h"
#include "game/net/network_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/story/script_manager.h"
#include "journeys/distorter.h"
#include "journeys/everyday.h"
#include "journeys/taps.h"
#include <random>

namespace journeys {
// Place and the player name each other: the table holds functions that take him, and he takes a
// row of the table as his test parameter. So one of the two must be declared before it is known.
struct RandomPlayer;
struct Place {
    const char* name;
    // A plain function pointer, so the lambdas in the table can't capture anything; whatever they
    // need comes through the player. Each starts from the hub.
    void (*enter)(RandomPlayer&);
};
// One walk is a row of calls to step(): it rolls what he does, notes it, does it, lets some frames
// pass and then looks for trouble. All his choices come from the same dice, so one more roll
// anywhere changes everything that follows it.
struct RandomPlayer : Everyday, testing::WithParamInterface<Place> {
    // The name is part of the seed, so every screen has a walk of its own, and renaming a screen
    // changes its walk. The sum wraps around, which does no harm to a seed.
    std::mt19937 dice{uint32_t(std::hash<std::string>()(GetParam().name)) + setting("WALK_SEED", 1)};
    std::vector<std::string> steps;
    std::string errors;
    double fitted = 0, lastLook = 0;       // when the hub's list and map last fitted, and were looked at
    uint32_t heldFrames = 0, slowness = 0; // for which a request has been on its way; after which its time stands still
    int64_t days = 0;
    bool areRepliesOdd = false;           // then errors are logged, and what he sees needn't agree
    // It starts below any count of requests, so the first trouble isn't held back.
    int32_t troubledAt = -1;              // the request before the last trouble
    std::map<std::string, int32_t> known; // what he has touched, and how often
    // The listener holds this object's address and writes into errors. So errors is declared
    // before it, and the destructor has to take the listener away again.
    int32_t listener = log::listen([this](log::Level level, const std::string& line) {
        if (level == log::Level::Error) errors += line + "\n";
    });
    RandomPlayer() {
        fingers = 3;
        areAllSoundsThere = false;                                          // he is gone before they have come
        if (std::string_view(GetParam().name) == "Desk") onAsked = nullptr; // its tools try what might be there
        // The server's offset is always set as a whole, never added to. Days keeps the sum, so
        // that a later sleep or night counts on from here.
        days = setting("WALK_DAY", 0);
        server.clockOffset(86400 * days);
    }
    ~RandomPlayer() override { log::unlisten(listener); }

    // A variable that is set but isn't a number counts as 0, also an empty one; only one that is
    // missing gives the usual value.
    static uint32_t setting(const char* name, uint32_t usual) {
        auto value = std::getenv(name);
        return value ? uint32_t(std::atoi(value)) : usual;
    }
    // Gives 0 to sides - 1. Sides must not be 0, for it divides.
    uint32_t roll(uint32_t sides) { return uint32_t(dice() % sides); }
    std::string one(std::initializer_list<const char*> names) { return names.begin()[roll(uint32_t(names.size()))]; }
    // In units from the middle of a screen of 1024 by 576: -512 to 511 across, -288 to 287 up and
    // down. The braces fix that x is rolled before y; as arguments in round brackets the order
    // would be the compiler's choice.
    Vec2 somewhere() { return {float(roll(1024)) - 512, float(roll(576)) - 288}; }
    // While the hub's list waits for the player, its map must stand where that makes sense; on its way it may differ.
    void checkHub() {
        // For each state of the list, a piece of text that the map's state must contain. States
        // that aren't named here ask nothing of the map.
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
        // If he last looked five seconds ago or more, nobody knows what was in between, so this
        // counts as a first look.
        bool isSeen = hub && hub->gameObject().isShown() && now - lastLook < 5;
        // Fitted moves along whenever all is well or nothing can be said. Only a misfit at look
        // after look grows old: last fitted at 100.0, still wrong at 104.9 passes, at 105.1 it
        // fails.
        if (!isSeen || !canTouch("QuestBoardListViewObject") || fits == fitting.end() ||
            fits->second.find(map) != std::string::npos)
            fitted = now;
        lastLook = now;
        // This writes to the last step, so a step must have been noted before the first check; the
        // tests push their "-- to" line for that. When a step did nothing worth a note, the states
        // land on the one before.
        if (isSeen) steps.back() += "  [" + map + ", " + list + "]";
        if (now > fitted + 5) fail("the list is in " + list + " while the map is in " + map);
    }
    std::string lately() override {
        std::string told = "\nhis last steps:";
        // With 50 steps and 20 to be told, it begins at 30. The sizes have no sign, so with fewer
        // steps than that the difference would wrap to a huge number; hence the question first.
        for (size_t i = steps.size() > setting("WALK_TOLD", 20) ? steps.size() - setting("WALK_TOLD", 20) : 0;
             i < steps.size(); ++i)
            told += "\n  " + steps[i];
        if (game::NetworkManager::CommunicationIsBusy()) told += "\na request is on its way";
        if (game::AssetManager::LoadIsBusy()) told += "\nsomething is loaded";
        if (game::ScriptManager::IsTelling()) told += "\na story is told";
        if (game::MeridelSceneManager::isBusy()) told += "\nthe scene changes";
        return told;
    }

    // The game's time goes on while a slow server thinks, and so does the finger.
    void frame() override {
        // Counts the frames in a row for which the clock is held, and begins again at 0 once it
        // isn't.
        heldFrames = world().clock.isHeld() ? heldFrames + 1 : 0;
        // With a slowness of 0 this holds in each frame. With 20 it is false while nothing is held
        // and for the first 19 held frames, and true from the twentieth on.
        world().isStepped = heldFrames >= slowness;
        Journey::frame();
        // Put back at once, so that whoever asks between two frames finds the usual value.
        world().isStepped = true;
    }
    void frames(uint32_t count) {
        while (count--) frame();
    }
    void restMouse() { // what it lies on is brighter
        // Just inside the right edge, which is at 512 units on a screen of 1024. The comma keeps
        // the wait under the condition too.
        if (isMouse) Input::hover(pixels({510, 0})), wait(0.5);
    }
    void note(std::string what) {
        // Printed as it happens, with the game's time, and before the next line moves the text
        // away.
        if (std::getenv("WALK_TRACE")) std::printf("%.2f %s\n", world().clock.realTime, what.c_str());
        steps.push_back(std::move(what));
    }

    // ---- the finger, faster than any request
    static Vec2 pixels(Vec2 units) {
        // The middle of the screen is the origin, and the height sets the scale for both
        // directions, so units stay square on a wider screen. If the screen is 576 units high,
        // {100, 0} lands on pixel 612, 288 of a window of 1024x576.
        return Vec2(Screen::width(), Screen::height()) / 2.0f + units * (float(Screen::height()) / Screen::unitsHigh());
    }
    // All fingers come down before the first frame and go up after the last, so the game sees them
    // together. At least one frame must lie between, or the press and the lift would reach it at
    // once.
    void poke(std::vector<Vec2> places, uint32_t length = 1) { // with a finger each
        for (size_t i = 0; i < places.size(); ++i) Input::press(int32_t(i) + 1, pixels(places[i]));
        frames(length);
        for (size_t i = 0; i < places.size(); ++i) Input::lift(int32_t(i) + 1, pixels(places[i]));
    }
    void pull(Vec2 from, Vec2 to, uint32_t length) {
        Input::press(1, pixels(from));
        // A length of 4 moves the finger to a quarter, a half, three quarters and the end, with a
        // frame before each move. The last move and the lift thus fall into the same frame.
        for (uint32_t i = 1; i <= length; ++i) {
            frame();
            Input::move(1, pixels(glm::mix(from, to, float(i) / float(length))));
        }
        Input::lift(1, pixels(to));
    }
    GameObject* something() { // mostly what he knows least
        auto all = touchable();
        if (all.empty()) return nullptr;
        auto chosen = all[roll(uint32_t(all.size()))];
        // Two times out of three he takes what he has touched least; otherwise the first roll
        // stands, so that he also comes back to things. With equal counts the rolled one stays.
        if (roll(3))
            for (auto other : all)
                if (known[other->path()] < known[chosen->path()]) chosen = other;
        // Counted by path, so things that share a path share their count, and it goes up also when
        // the thing is only the second of a pair.
        ++known[chosen->path()];
        return chosen;
    }
    void touch() {
        // No frame runs between the two picks, so when the first finds nothing to touch, the
        // second doesn't either, and one question is enough for both.
        auto one = something(), other = something();
        if (!one) return frames(5);
        // The places are read before any finger comes down. After the first tap and a frame either
        // object may be gone, so from then on only the places are used.
        auto at = placeOf(*one), there = placeOf(*other);
        // Of twelve rolls two tap twice, two tap at once, and one each taps in turn, drags, holds
        // or presses back; the four that remain are simple taps.
        switch (roll(12)) {
        case 0:
        case 1:
            note("taps twice " + one->path());
            poke({at});
            frames(1 + roll(3));
            return poke({at});
        case 2:
        case 3: note("taps at once " + one->path() + " and " + other->path()); return poke({at, there});
        case 4:
            note("taps one after the other " + one->path() + " and " + other->path());
            poke({at});
            frame();
            return poke({there});
        case 5: note("drags " + one->path() + " to " + other->path()); return pull(at, there, 1 + roll(12));
        case 6: note("holds " + one->path()); return poke({at}, 10 + roll(60));
        case 7:
            note("taps and presses back " + one->path());
            // The back key may come in the same frame as the press, for poke() runs a frame only
            // after the finger is down. The one at the end always comes, at once or a frame later.
            if (roll(2)) Input::key(Key::Escape);
            poke({at});
            if (roll(2)) frame();
            return Input::key(Key::Escape);
        default: note("taps " + one->path()); return poke({at}, 1 + roll(3));
        }
    }

    // What the hub offers, but for banners that come and go.
    std::set<std::string> hub() {
        // A set, so neither the order nor several things with one path make a difference when two
        // hubs are compared.
        std::set<std::string> found;
        for (auto o : touchable())
            if (auto path = o->path(); path.find("(Clone)") == path.npos) found.insert(path);
        return found;
    }

    void expectHub(const std::set<std::string>& home) {
        // Everything that differs is gathered first, in both directions, so that one failure tells
        // it all.
        std::string told;
        auto now = hub();
        for (auto& path : now)
            if (!home.contains(path)) told += "\nnew: " + path;
        for (auto& path : home)
            if (!now.contains(path)) told += "\nmissing: " + path;
        // No path would show this: a screen that stopped the notices and left without letting them
        // go on again.
        if (game::MissionNotifyManager::Instance().IsPause()) told += "\nmissions are told no more";
        if (!told.empty()) fail("the hub isn't as it was" + told);
    }

    // ---- what happens to him
    void beCalled() {
        note("is called");
        // The call takes the finger off the screen, so no press is left that nobody will ever
        // lift.
        Input::releaseAll();
        world().appFocus(false);
        world().appPause(true);
        // This may be no frame at all; then the game is gone and back within one.
        frames(roll(3));
        world().appPause(false);
        world().appFocus(true);
    }
    void turn() {
        if (graphics().isOpen()) return; // pictures keep the shape of their window
        // Two sizes of 16:9, a long phone of 20:9 and a 4:3 screen. The roll below must match
        // their number, and it may pick the size that he has already.
        static constexpr std::pair<int32_t, int32_t> sizes[] = {{1024, 576}, {640, 360}, {2400, 1080}, {1024, 768}};
        auto [wide, high] = sizes[roll(4)];
        note("turns the screen to " + std::to_string(wide) + "x" + std::to_string(high));
        engine::Screen::size(wide, high);
    }
    void haveTrouble() {
        if (server.requests() == troubledAt) return; // what is to go wrong hasn't yet
        troubledAt = server.requests();
        // The kinds that stand here more than once come more often: "stay" in three of sixteen
        // rolls, "retry" in two.
        static constexpr const char* refusals[] = {"stay",  "stay",         "retry",       "refresh_terminal",
                                                   "stay",  "return_title", "login_again", "invalid_battle",
                                                   "retry", "reload_cache", "data_update"};
        // Rolls 0 to 10 are the eleven refusals, 11 to 15 the faults 1 to 5: a roll of 13 gives 13
        // - 11 + 1 = 3. Whoever adds a refusal must raise the 16 as well, or the last fault never
        // comes.
        auto kind = roll(16);
        if (kind < std::size(refusals)) {
            note(std::string("will be refused: ") + refusals[kind]);
            server.refuseNext(refusals[kind], "", "refused");
        } else {
            note("will lose a reply, kind " + std::to_string(kind - std::size(refusals) + 1));
            server.failNext(server::SampleServer::Fault(kind - std::size(refusals) + 1));
        }
    }

    void step() {
        // Of 40 rolls three drag, one types, three press back, one is a call, two bring trouble,
        // and one each a lost download, a turn and the wheel. 13 is a night's sleep only once in
        // eight times; otherwise it is a touch like everything above it.
        auto what = roll(40);
        if (what < 3) {
            auto from = somewhere(), to = somewhere();
            note("drags from " + std::to_string(int(from.x)) + "," + std::to_string(int(from.y)) + " to " +
                 std::to_string(int(to.x)) + "," + std::to_string(int(to.y)));
            pull(from, to, 1 + roll(20));
        } else if (what == 3) {
            note("types");
            type(roll(2) ? "晨星" : "Ab1");
        } else if (what < 7) {
            note("presses back");
            Input::key(Key::Escape);
            if (roll(2)) {
                frames(1 + roll(10));
                note("and again");
                Input::key(Key::Escape);
            }
        } else if (what == 7) {
            beCalled();
        } else if (what < 10) {
            haveTrouble();
        } else if (what == 10) {
            note("will lose a download");
            server.failDownloads(server::SampleServer::Fault::LostReply);
        } else if (what == 11) {
            turn();
        } else if (what == 13 && !roll(8)) {
            note("sleeps for a day");
            server.clockOffset(86400 * ++days);
        } else if (what == 12) {
            note("turns the wheel");
            Input::scroll(roll(2) ? 1 : -1);
        } else {
            touch();
        }
        auto patience = roll(10);
        // Four times in ten he waits three frames at most, three times up to 11 and three times up
        // to 39. So he mostly acts while something is still opening, but now and then sees it come
        // to rest.
        frames(patience < 4 ? patience : patience < 7 ? roll(12) : roll(40));
        // Nothing is judged while the replies are odd, and what was logged is dropped, so that it
        // isn't held against a later step.
        if (areRepliesOdd) return errors.clear();
        checkHub();
        if (!errors.empty()) fail("an error was logged: " + errors);
        // What a player sees when a text went wrong: the words of an error window, the name of a
        // .NET type, or a placeholder that was never filled.
        for (auto wrong : {"表示エラー", "畫面無法開啟", "System.", "{0}"})
            if (sees(wrong)) fail(std::string("nobody should read: ") + wrong);
    }
};

// The name is more than a label: it ends the name of the test, seeds the dice and is compared in
// growOld(), leadsOn() and the constructor. So it must be unique, made of letters and digits, and
// changed everywhere at once.
static const Place places[] = {
    {"Hub", [](RandomPlayer&) {}},
    {"Map", [](RandomPlayer& player) { Hub(player).chooseBoard(100); }},
    {"Trials", [](RandomPlayer& player) { Hub(player).chooseBoard(9999); }},
    {"Supports", [](RandomPlayer& player) { Hub(player).enterFirstQuest(), player.waitForScene("FollowerScene"); }},
    {"QuestParty", [](RandomPlayer& player) { Hub(player).enterFirstQuest(), Hub(player).chooseSupport(); }},
    {"Story", [](RandomPlayer& player) { Hub(player).startFirstQuest(); }},
    {"Troupe",
     [](RandomPlayer& player) {
         Hub(player).chooseBoard(9999), Hub(player).chooseBoard(93), Hub(player).chooseQuest(93000002);
         player.tap("開始"), player.see("messageManager/touchPress");
     }},
    {"Battle",
     [](RandomPlayer& player) {
         if (Hub(player).startFirstQuest()) player.skipStory(), Fighter{player};
     }},
    {"Menu", [](RandomPlayer& player) { player.tap("menuButton"); }},
    {"Presents", [](RandomPlayer& player) { player.tap("PlayerStatus/gift"), player.see("presentHistoryButton"); }},
    {"Missions",
     [](RandomPlayer& player) { player.tap("PlayerStatus/mission"), player.see("missionListViewManager"); }},
    {"Formation", [](RandomPlayer& player) { player.tap("menuButton"), player.tap("編隊"); }},
    {"Cards",
     [](RandomPlayer& player) {
         player.tap("menuButton"), player.tap("編隊"), player.tap("svtListBtn");
         player.waitForScene("ServantListScene");
     }},
    {"Shop",
     [](RandomPlayer& player) { player.tap("menuButton"), player.tap("商店"), player.waitForScene("ShopScene"); }},
    {"Festival", [](RandomPlayer& player) { Hub(player).chooseEvent(0); }},
    {"Towers", [](RandomPlayer& player) { Hub(player).chooseEvent(1); }},
    {"Summons",
     [](RandomPlayer& player) { player.tap("menuButton"), player.tap("召喚"), player.waitForScene("SummonScene"); }},
    {"Strengthening",
     [](RandomPlayer& player) {
         player.tap("menuButton"), player.tap("強化");
         player.waitForScene("CombineScene");
     }},
    {"Outfits",
     [](RandomPlayer& player) {
         Hub(player).enterFirstQuest(), Hub(player).chooseSupport(), player.tap("裝束"),
             player.waitForScene("MasterFormationScene");
     }},
    {"Storage",
     [](RandomPlayer& player) {
         player.tap("menuButton"), player.tap("編隊"), player.tap("保管庫"), player.waitForScene("WarehouseScene");
     }},
    {"SupportDecks",
     [](RandomPlayer& player) {
         player.tap("menuButton"), player.tap("編隊"), player.tap("支援編成"),
             player.waitForScene("SupportSelectScene");
     }},
    {"Sales",
     [](RandomPlayer& player) {
         player.tap("menuButton"), player.tap("商店"), player.waitForScene("ShopScene"), player.tap("出售夥伴與裝備");
     }},
    {"Friends",
     [](RandomPlayer& player) {
         player.tap("menuButton"), player.tap("menuList/buttonList6"), player.waitForScene("FriendScene");
     }},
    {"Room",
     [](RandomPlayer& player) { player.tap("menuButton"), player.tap("個人室"), player.waitForScene("MyRoomScene"); }},
    {"Archive",
     [](RandomPlayer& player) {
         player.tap("menuButton"), player.tap("個人室"), player.waitForScene("MyRoomScene");
         player.tap("資料室"), player.see("主線劇情");
     }},
    {"Music",
     [](RandomPlayer& player) {
         player.tap("menuButton"), player.tap("個人室"), player.waitForScene("MyRoomScene");
         player.tap("音樂播放"), player.see("SoundPlayerListViewObject");
     }},
    {"Stones",
     [](RandomPlayer& player) {
         player.tap("menuButton"), player.tap("商店"), player.waitForScene("ShopScene"), player.tap("購買火種");
     }},
    {"Recovery", [](RandomPlayer& player) { player.tap("PlayerStatus/mApRecoverBtnSp"); }},
    {"Workshops", [](RandomPlayer& player) { Hub(player).chooseBoard(104); }},
    {"Race", [](RandomPlayer& player) { Hub(player).chooseBoard(103); }},
    {"Board", [](RandomPlayer& player) { Hub(player).chooseBoard(102); }},
    {"Box",
     [](RandomPlayer& player) {
         Hub(player).chooseEvent(0);
         player.readHelps();
         player.chooseTab("tabs2");
     }},
    {"Growth",
     [](RandomPlayer& player) {
         player.openMenu();
         // Rolled anew with each entry, so the visits of one walk may open different panels, and
         // the same ones again with the same seed.
         player.openPanel(player.one({"夥伴強化", "技能強化", "等級突破", "明度提升", "羈絆突破", "奧義強化",
                                      "裝備強化", "裝上刻印", "指令卡強化", "開放服裝"}));
         player.readHelps();
         if (player.tapIfOpen("baseTouch")) player.wait(1), player.tapIfOpen("servantFaceIcon");
     }},
    {"RoomPages",
     [](RandomPlayer& player) {
         player.enterRoom();
         player.tap(player.one({"entry2", "entry3", "entry4", "entry5", "entry6", "entry7", "entry8", "entry9"}));
     }},
    {"Desk",
     [](RandomPlayer& player) {
         // Goes there through the scene manager instead of by taps.
         game::MeridelSceneManager::transitionScene(game::SceneList::Type::DebugTest);
         player.waitForScene("DebugTestScene");
     }},
    {"Title", [](RandomPlayer& player) { player.restart(), player.wait(3); }},
};

INSTANTIATE_TEST_SUITE_P(Everywhere, RandomPlayer, testing::ValuesIn(places),
                         [](auto& test) { return std::string(test.param.name); });
// What he owns after some weeks. With WALK_SEED=2 he is as rich as can be, with 3 he has nothing left.
static void growOld(server::Player& player, std::string_view place) {
    // The three tables get the same kind of row and differ only in the column that says what it
    // is.
    auto add = [&](const char* table, const char* column, int64_t kind, int64_t lv) {
        player.add(table, server::Row::of({{column, kind},
                                           {"lv", lv},
                                           {"exp", 0},
                                           {"limitCount", lv % 4},
                                           {"hp", 1000 + lv},
                                           {"atk", 900 + lv},
                                           {"createdAt", 1}}));
    };
    // Gives 60 rows to each of the three sorts: twelve kinds of the first, five of each, four of
    // the second and three of the third. With i = 13 they are 100200 and 9400020, both at level
    // 14, and 8400020; the first has 14 % 4 = 2 as its limitCount.
    for (int64_t i = 0; i < 60; ++i) {
        add("userSvt", "svtId", 100100 + i % 12 * 100, 1 + i);
        add("userSvt", "svtId", 9400010 + i % 4 * 10, 1 + i % 20);
        add("userCommandCode", "commandCodeId", 8400010 + i % 3 * 10, 1);
    }
    haveWon(player, {1000010});
    player.put("userItem", server::Row::of({{"itemId", 8001}, {"num", 300}})); // from the festival
    // The remainder decides, so 4 is an ordinary player again, 5 a rich one and 6 a poor one. The
    // seed also feeds the dice, so each wealth comes with other walks.
    if (RandomPlayer::setting("WALK_SEED", 1) % 3 == 1) return;
    bool isRich = RandomPlayer::setting("WALK_SEED", 1) % 3 == 2;
    auto user = player.edit("userGame");
    for (auto column : {"qp", "mana", "rarePri"}) user.set(column, isRich ? 999999999 : 0);
    for (auto column : {"freeStone", "stone"}) user.set(column, isRich ? 999999 : 0);
    static const std::set<std::string_view> takesCards{"Summons", "Presents", "Shop", "Festival", "Box"};
    // The loop above has added just 60 of each, so he has reached these numbers before he starts.
    // They are set only for the screens named here.
    if (isRich && takesCards.contains(place)) user.set("svtKeep", 60), user.set("svtEquipKeep", 60);
    // The poor one gets rows that say 0, which isn't the same as having no row.
    for (auto item : {201, 202, 203, 302, 303, 304, 305, 1000, 7999, 8001})
        player.put("userItem", server::Row::of({{"itemId", item}, {"num", isRich ? 999999999 : 0}}));
}

TEST_P(RandomPlayer, AlwaysFindsBackToTheHub) {
    // The game's own chance is fixed apart from the dice; a walk is the same again only if both
    // are.
    seedRandom(1);
    enterHub();
    become([](server::Player& player) { growOld(player, GetParam().name); });
    wait(1);
    // Taken after he has grown old, for what he owns changes what the hub offers. Every visit is
    // measured against this one.
    auto home = hub();
    // The first visit has a server that answers at once; the second and third have delays of 3 and
    // 6 milliseconds, and a slowness of 20 and 40 frames.
    for (uint32_t visit = 0; visit < 3; ++visit) {
        steps.push_back(std::string("-- to ") + GetParam().name);
        GetParam().enter(*this);
        // The 0 also makes checkHub() begin anew, so that a misfit from the visit before isn't
        // counted on.
        lastLook = 0; // the way there took its time
        slowness = visit * 20;
        server.delay(std::chrono::milliseconds(visit * 3));
        for (uint32_t i = 0, count = setting("WALK_STEPS", 40); i < count && !Window::isClosing(); ++i) step();
        showNow(std::string(GetParam().name) + std::to_string(visit));
        frames(20);                      // until he has lifted his finger, and a window that ends the game has closed
        if (Window::isClosing()) return; // he ended the game
        // The way back is walked in the usual time again; the next visit sets its own slowness.
        slowness = 0;
        server.calmDown();
        steps.emplace_back("-- back to the hub");
        returnToHub();
        wait(2); // what he tapped last may only open now
        returnToHub();
        wait(2); // news of missions wait a little longer than a window stands
        expectHub(home);
        expectNothingMissed("back from a visit");
        // Each step has looked at the errors already; this finds those that were logged on the way
        // back.
        if (!errors.empty()) fail("an error was logged: " + errors);
    }
}

// The phone lies there for a night, whatever stands on it. A new day has begun when he takes it up again.
TEST_P(RandomPlayer, FindsHisWayAfterANight) {
    constexpr int64_t Night = 16 * 3600;
    seedRandom(1);
    enterHub();
    GetParam().enter(*this);
    wait(1);
    // The time passes while the game is paused, so it finds the night gone when it wakes. The
    // server gets a whole offset and the device's date moves on from where it is; both must go the
    // same 16 hours, or they would disagree about the day.
    world().appPause(true);
    server.clockOffset(86400 * days + Night);
    world().clock.date(world().clock.date() + Night);
    world().appPause(false);
    for (uint32_t i = 0; i < 5 && !Window::isClosing(); ++i) touch(), frames(20);
    frames(20);
    if (Window::isClosing()) return; // he ended the game
    steps.emplace_back("-- back to the hub");
    returnToHub();
    if (!errors.empty()) fail("an error was logged: " + errors);
}

// The server answers with what nobody expects, whatever he does there. He always finds something that he can do, and
// with the next start all is well again. WALK_SEED=2 makes other mistakes.
TEST_P(RandomPlayer, LivesThroughOddReplies) {
    seedRandom(1);
    enterHub();
    GetParam().enter(*this);
    // Only now, so the way to the screen is still walked with plain replies.
    areRepliesOdd = true;
    WebRequest::lateness = 0; // how long he waits for nonsense tells nothing
    auto distort = [&](std::function<void(Value&)> distorter) {
        // The 0 after the comma is there because look() hands a value back. A nullptr becomes an
        // empty function and so takes the distorter out again.
        server.look([&](server::World& world) { return world.distort = distorter, 0; });
    };
    // The screen is entered only once, before the loop. Each round ends in the hub, so the second
    // to the fourth begin there.
    for (uint32_t visit = 0; visit < 4 && !Window::isClosing(); ++visit) {
        // The mistakes come from his dice too, so a seed brings back the same ones.
        distort(Distorter::make(dice()));
        for (uint32_t i = 0, count = setting("WALK_STEPS", 25); i < count && !Window::isClosing(); ++i) step();
        frames(20);
        server.calmDown();
        distort(nullptr);
        if (Window::isClosing()) break; // he ended the game
        steps.emplace_back("-- back to the hub");
        returnToHub();
        wait(1);
        returnToHub();
    }
    steps.emplace_back("-- starts anew");
    takeLog();
    // What the odd replies have caused is forgotten here, so the last check judges only the new
    // start.
    errors.clear();
    // If he ended the game, errors stay forgiven and the test is over. Otherwise the strict rules
    // hold again from the restart on.
    areRepliesOdd = Window::isClosing();
    if (areRepliesOdd) return;
    restart();
    returnToHub();
    wait(1);
    if (!errors.empty()) fail("an error was logged: " + errors);
}

// Whatever a tap opens looks the same when it is opened again: no button has lost its word or its grey, no text stayed
// small. Everything that can be touched is tried, so this holds also windows that nobody has thought of.
struct Opener {
    RandomPlayer& player;
    // The paths that could be touched when he had just entered. Finding the same list in the same
    // order is how open() knows that he is back.
    std::vector<std::string> places;
    std::string scene;
    std::set<std::string> home; // what stands there already goes its own way

    static bool leadsOn() { // each tap does, on some screens
        // For these the tests return at once and pass without having looked at anything. The names
        // must be those of the table.
        static const std::set<std::string_view> all{"Story", "Troupe", "Battle", "Title", "Desk"};
        return all.contains(RandomPlayer::GetParam().name);
    }
    // The lines of Taps::everything() begin with a path and ": ", and this cuts off what follows,
    // so "menu/button: grey" gives "menu/button". A line without it stays whole.
    static std::string placeOf(const std::string& line) { return line.substr(0, line.find(": ")); }
    // Goes by the hub, so it works from wherever a tap has led him.
    void enter() {
        player.returnToHub();
        player.wait(1);
        RandomPlayer::GetParam().enter(player);
        player.wait(1);
    }
    std::vector<std::string> paths() {
        std::vector<std::string> found;
        for (auto o : player.touchable()) {
            auto path = o->path();
            // Notices come and go by themselves; with them the list would never be the same twice.
            bool changes = path.find("Notify") != path.npos || path.find("masterMissionAlert") != path.npos;
            if (!changes && std::ranges::find(found, path) == found.end()) found.push_back(path);
        }
        return found;
    }
    void begin() {
        enter(), enter(); // what is told only once has been
        places = paths();
        scene = game::MeridelSceneManager::getNowSceneName();
        home.clear();
        for (auto& line : Taps::everything()) home.insert(placeOf(line));
    }
    Look look() { // without what moves, blinks or counts
        player.restMouse();
        // Looks three times, at the start, after 0.3 and after 1.1 seconds, and keeps only lines
        // that were there each time. A clock that goes from 10 to 9 loses its line.
        auto first = Taps::everything();
        for (double time : {0.3, 0.8}) { // in all longer than a second, which clocks show
            player.wait(time);
            std::erase_if(first, [now = Taps::everything()](auto& line) { return !now.contains(line); });
        }
        return first;
    }
    Look open(const std::string& path) { // and goes back; nothing when it isn't there or leads away
        player.note("opens " + path);
        auto all = player.touchable();
        auto found = std::ranges::find(all, path, [](auto o) { return o->path(); });
        Look now;
        if (found != all.end()) {
            player.tap(**found);
            player.wait(1.5);
            // If the tap led to another scene the look stays empty, and the callers take that as
            // nothing to compare.
            if (game::MeridelSceneManager::getNowSceneName() == scene) now = look();
            std::erase_if(now, [&](auto& line) { return home.contains(placeOf(line)); });
        }
        // He looks before he presses: after a tap that opened nothing, a press on the back key
        // would leave the screen itself. When five presses don't bring him back he enters again
        // from the hub.
        for (int32_t tries = 0; tries < 5; ++tries) {
            if (game::MeridelSceneManager::getNowSceneName() == scene && paths() == places) return now;
            player.pressBack();
            player.wait(1);
        }
        enter();
        return now;
    }
};
TEST_P(RandomPlayer, SeesTheSameASecondTime) {
    if (Opener::leadsOn()) return;
    seedRandom(1);
    enterHub();
    become([](server::Player& player) { growOld(player, GetParam().name); });
    Opener opener{*this};
    opener.begin();
    std::string told;
    for (auto& path : opener.places) {
        auto first = opener.open(path);
        // Nothing was opened, or it led away, so there is no need for a second try.
        if (first.empty()) continue;
        if (auto changes = restyled(first, opener.open(path)); !changes.empty()) told += "\n" + path + changes;
    }
    EXPECT_EQ(told, "");
}

// Whatever looks as if it could be tapped answers with something that is seen, also in the windows that it opens, and
// nothing lies over what takes a tap.
struct Tapper : Opener {
    // Filled by watch() before the first tap and then left out of every comparison, or a blinking
    // light would pass for an answer.
    std::set<std::string> restless; // what changes by itself
    std::string told;

    void watch(double seconds) {
        auto before = Taps::everything();
        for (double end = world().clock.realTime + seconds; world().clock.realTime < end;) {
            player.frames(6);
            // Only new lines count. A text that changes gives a new line at its old place, while
            // something that just vanishes is noticed when it comes back.
            auto now = Taps::everything();
            for (auto& line : now)
                if (!before.contains(line)) restless.insert(placeOf(line));
            before = std::move(now);
        }
    }
    Look resting() {
        auto look = Taps::everything();
        std::erase_if(look, [&](auto& line) { return restless.contains(placeOf(line)); });
        return look;
    }
    bool isThere() { return scene == game::MeridelSceneManager::getNowSceneName(); }
    std::vector<std::string> inviting() {
        std::vector<std::string> found;
        for (auto o : player.touchable())
            if (auto path = o->path(); Taps::isInviting(*o) && std::ranges::find(found, path) == found.end())
                found.push_back(path);
        return found;
    }
    void tap(const std::string& path) {
        auto all = player.touchable();
        auto object = std::ranges::find(all, path, [](auto o) { return o->path(); });
        if (object == all.end()) return;
        player.note("taps " + path);
        // All this must be asked before the tap, which may take the object away.
        auto before = resting();
        auto requests = player.server.requests();
        bool mayBeDead = Taps::mayBeDead(path) || Taps::isRefused(**object);
        player.tapAt(Journey::placeOf(**object));
        player.wait(1);
        // Any of three things is an answer: another scene, a request to the server, or something
        // at rest that looks different after a second.
        if (isThere() && requests == player.server.requests() && before == resting() && !mayBeDead)
            told += "\nnothing follows a tap on " + path;
    }
    void goTo(const std::vector<std::string>& wanted) {
        for (int32_t tries = 0; tries < 4; ++tries) {
            if (isThere() && inviting() == wanted) return;
            player.pressBack();
            player.wait(1);
        }
        // Asked once more, for nobody has looked since the last press.
        if (!isThere() || inviting() != wanted) enter();
    }
    void tapAll() {
        enter(), enter(); // what is told only once has been
        scene = game::MeridelSceneManager::getNowSceneName();
        // Must come before the first tap, while whatever changes does so by itself.
        watch(5);
        auto all = inviting();
        told += Taps::covered();
        for (auto& path : all) {
            goTo(all);
            tap(path);
            auto opened = inviting();
            // He has left the scene, or no window has opened, so there is nothing further to try
            // behind this path.
            if (!isThere() || opened == all) continue;
            told += Taps::covered();
            for (auto& next : opened) {
                // What stood there before gets its turn in the outer loop.
                if (std::ranges::find(all, next) != all.end()) continue;
                // The tap before may have closed the window or opened another, so it is opened
                // again by the same path. He goes no deeper than this: what opens from a window is
                // not searched in turn.
                if (!isThere() || inviting() != opened) goTo(all), tap(path);
                tap(next);
            }
        }
    }
};
TEST_P(RandomPlayer, GetsAnAnswerToEachTap) {
    if (Opener::leadsOn()) return;
    seedRandom(1);
    enterHub();
    become([](server::Player& player) { growOld(player, GetParam().name); });
    // The inner braces fill the Opener, the base; the rest starts empty.
    Tapper tapper{{*this}};
    tapper.tapAll();
    EXPECT_EQ(tapper.told, "");
}

// The next day he has nearly nothing left. What he opens then looks as if it had never shown more.
TEST_P(RandomPlayer, SeesNothingOfWhatHeHad) {
    if (Opener::leadsOn()) return;
    seedRandom(1);
    enterHub();
    become([](server::Player& player) { growOld(player, GetParam().name); });
    Opener opener{*this};
    // Only the game's own copy of his things is replaced; the server still has them all. The list
    // of places is made anew afterwards, for with less to show there may be fewer.
    auto loseAll = [&] {
        returnToHub();
        game::DataManager::updateJsonData(server.look([](server::World& world) {
            auto owned = world.players().front()->wholeCache()["replaced"]["userSvt"].items();
            auto none = Value::array({});
            // Needs three cards at least, which growOld() has seen to.
            std::vector<Value> few(owned.begin(), owned.begin() + 3); // his party
            return Value::dictionary({{"replaced", Value::dictionary({{"userSvt", Value::array(few)},
                                                                      {"userItem", none},
                                                                      {"userPresentBox", none},
                                                                      {"userCommandCode", none},
                                                                      {"userSvtStorage", none}})}});
        }));
        opener.begin();
    };
    opener.begin();
    // The looks are thrown away. This is only to let every window show his wealth once, so that
    // something could be left over from it.
    for (auto& path : opener.places) opener.open(path);
    loseAll();
    std::map<std::string, Look> later;
    for (auto& path : opener.places) later[path] = opener.open(path);
    become([](server::Player&) {}); // all is made anew
    // This time nothing is opened before the loss, so what the loop below sees is how the windows
    // look when they have never shown more.
    opener.begin();
    loseAll();
    std::string told;
    // A path that wasn't there the first time has an empty look in later.
    for (auto& path : opener.places)
        if (auto changes = restyled(opener.open(path), later[path]); !changes.empty()) told += "\n" + path + changes;
    EXPECT_EQ(told, "");
}
}
