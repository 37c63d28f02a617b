// Goes through the screens as a player with thousands of things does, in the world of make_large_world, and prints for
// each the worst frame, outside and during loading, the median, the mean and the sum of all, as processor time of the
// main thread without what OpenGL's own calls take, and the memory of the client:
//
//     ninja -C build make_large_world measure_screens
//     build/make_large_world build /tmp/large && LARGE_WORLD=/tmp/large build/measure_screens
//
// Without LARGE_WORLD it measures the sample world. WITHOUT_DRAWING=1 opens no window.
#include "engine/core/world.h"
#include "engine/view/canvas.h"
#include "engine/view/graphics.h"
#include "engine/view/texture.h"
#include "game/boot/management_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/net/network_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_servant.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"
#include <fstream>

namespace journeys {
static const bool isSeen = !setenv("JOURNEY_FRAMES", "60", 0) && !std::getenv("WITHOUT_DRAWING") &&
                           !setenv("SDL_VIDEODRIVER", "offscreen", 0) && !setenv("JOURNEY_PICTURES", "/tmp", 0);

static double processorTime() { // of this thread, in milliseconds
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}
static int64_t memory() { // in MB
    std::ifstream status("/proc/self/status");
    for (std::string word; status >> word;) {
        int64_t kilobytes = 0;
        if (word == "VmRSS:" && status >> kilobytes) return kilobytes / 1000;
    }
    return 0;
}
static server::Options largeWorld() {
    auto folder = std::getenv("LARGE_WORLD");
    return {.data = folder ? folder : ""};
}

struct Measured : Journey {
    double worst = 0, worstLoading = 0, sum = 0;
    std::vector<double> times;
    int64_t server = 0; // its memory, since it runs in this process

    Measured() : Journey(largeWorld()) {
        bool isLarge = std::getenv("LARGE_WORLD");
        Journey::server.look([&](server::World& world) {
            auto& start = world.sample("start");
            int64_t id = 1000;
            auto add = [&](int64_t kind) {
                start["userSvt"].items().push_back(Value::dictionary({{"id", ++id},
                                                                      {"svtId", kind},
                                                                      {"lv", 1 + id % 50},
                                                                      {"skillLv1", 1},
                                                                      {"skillLv2", 1},
                                                                      {"skillLv3", 1}}));
            };
            for (int64_t copy = 0; isLarge && copy < 2000; ++copy) {
                add(100100 + copy % 12 * 100 + copy % 41 * 10'000);
                add(9400010 + copy % 4 * 10 + copy % 41 * 10'000);
            }
        });
        server = memory();
        if (isSeen) world().draw = [] { Canvas::shared().draw(); };
        std::printf("%-24s %12s %12s %10s %10s %10s %8s\n", "", "worst frame", "loading", "median", "mean", "all",
                    "memory");
    }
    void frame() override {
        auto start = processorTime() - graphics().secondsInside() * 1e3;
        Journey::frame();
        if (isSeen) graphics().show();
        auto time = processorTime() - graphics().secondsInside() * 1e3 - start;
        auto ui = game::CommonUI::Instance();
        bool isLoading = game::MeridelSceneManager::isBusy() || !ui || ui->IsBusyLoad();
        auto& most = isLoading ? worstLoading : worst;
        most = std::max(most, time);
        sum += time;
        times.push_back(time);
    }
    template<class Act> void measure(const char* screen, Act act) {
        worst = worstLoading = sum = 0;
        times.clear();
        act();
        if (times.empty()) wait(1);
        std::ranges::nth_element(times, times.begin() + long(times.size() / 2));
        std::printf("%-24s %9.1f ms %9.1f ms %7.2f ms %7.2f ms %7.0f ms %5ld MB\n", screen, worst, worstLoading,
                    times[times.size() / 2], sum / double(times.size()), sum, long(memory() - server));
    }
    void awaitTitle() { // for as long as it takes
        while (!canTouch("TitleScene/tapArea")) {
            tapIfOpen("ConnectMark/touchInfoBase");
            wait(0.1);
        }
    }
    void signIn() {
        tap("TitleScene/tapArea");
        tap("TripleButtonDlgComponent/rightBtn");
        enterName();
        readNews();
    }
    void lookThrough() {
        for (int32_t i = 0; i < 12; ++i) drag({0, -180}, {0, 200}, 0.15);
    }
};

TEST_F(Measured, Screens) {
    measure("start to the title", [&] {
        open();
        awaitTitle();
    });
    measure("sign-in", [&] { signIn(); });
    measure("hub", [&] { lookThrough(); });
    measure("hub at rest", [&] { wait(5); });
    measure("formation", [&] {
        tap("menuButton");
        tap("buttonList2");
        waitForScene("FormationScene");
    });
    measure("servants", [&] {
        tap("svtListBtn");
        waitForScene("ServantListScene");
    });
    measure("servants, looked through", [&] { lookThrough(); });
    measure("archive", [&] {
        returnToHub();
        tap("menuButton");
        tap("個人室");
        waitForScene("MyRoomScene");
        tap("資料室");
        see("夥伴圖鑑");
    });
    measure("collection", [&] {
        tap("夥伴圖鑑");
        see("MaterialCollectionServantListViewObject");
        wait(1);
    });
    measure("collection, looked through", [&] { lookThrough(); });
    measure("a new start", [&] {
        game::ManagementManager::reboot();
        awaitTitle();
    });
}

// The archive of somebody who has played thousands of quests. It may take 100 ms in all, and 16 ms of a frame.
TEST_F(Measured, Archive) {
    constexpr size_t Played = 6000;
    open();
    awaitTitle();
    signIn();
    auto quests = game::table<game::QuestMaster>().getEntitys();
    Journey::server.look([&](server::World& world) {
        auto& player = *world.players().front();
        for (size_t i = 0; i < std::min(Played, quests.size()); ++i)
            player.put("userQuest", server::Row::of({{"questId", quests[i]->id}, {"questPhase", 1}, {"clearNum", 1}}));
        player.takeChanges();
    });
    restart();
    awaitTitle();
    tap("TitleScene/tapArea");
    readNews();
    std::printf("%zu quests\n", quests.size());
    tap("menuButton");
    tap("個人室");
    waitForScene("MyRoomScene");
    wait(2);
    measure("the room at rest", [&] { wait(1); });
    for (auto page : {"更換最愛", "持有道具", "音樂播放", "遊戲設定"}) {
        measure(page, [&] {
            tap(page);
            wait(1);
            lookThrough();
        });
        pressBack();
        see("返回標題");
        wait(1);
    }
    for (auto visit : {"archive", "archive, again"}) {
        measure(visit, [&] {
            tap("資料室");
            see("主線劇情");
            wait(0.5);
        });
        measure("stories", [&] {
            tap("主線劇情");
            see("第一部 雪與星");
            wait(0.5);
        });
        measure("a part's", [&] {
            tap("第一部 雪與星");
            wait(1);
            tap("雪與星的旅途"); // its chapter
            wait(1);
            lookThrough();
        });
        show("measured-archive");
        for (int32_t i = 0; i < 4; ++i) {
            pressBack();
            wait(1);
        }
    }
}

// With 2,000 servants a list may take 10 ms to open, and a frame of it 1 ms while it is looked through or picked from.
TEST_F(Measured, Strengthening) {
    enterHub();
    become([](server::Player& player) { // room for all of them, and for those who come
        for (auto keep : {"svtKeep", "svtEquipKeep"}) player.edit("userGame").set(keep, 9000);
        player.edit("userGame").set("qp", 900'000'000);
        for (int64_t i = 0; i < 200; ++i)
            player.add("userSvt", server::Row::of({{"svtId", i % 2 ? 9700100 : 9700200}, {"lv", 1}, {"createdAt", 1}}));
    });
    measure("strengthening", [&] {
        tap("menuButton");
        tap("強化");
        waitForScene("CombineScene");
    });
    tap("夥伴強化");
    measure("whom to strengthen", [&] {
        tap("選擇夥伴");
        see("CombineServantListMenu/servantFaceIcon");
        wait(0.5);
    });
    measure("looked through", [&] { lookThrough(); });
    tap("CombineServantListMenu/servantFaceIcon");
    measure("material", [&] {
        tap("selectMaterialSvtBtn");
        see("CombineServantListMenu/servantFaceIcon");
        wait(0.5);
    });
    measure("picked by dragging", [&] { drag({-380, 90}, {300, -150}, 2, 1.2); });
    measure("material, looked through", [&] { lookThrough(); });
}

// Ten draws may take 20 ms, from the request until all is in the tables.
TEST_F(Measured, Summons) {
    enterHub();
    become([](server::Player& player) {
        for (auto keep : {"svtKeep", "svtEquipKeep"}) player.edit("userGame").set(keep, 9000);
    });
    tap("menuButton");
    tap("召喚");
    waitForScene("SummonScene");
    measure("ten draws", [&] {
        using Clock = std::chrono::steady_clock;
        tap("召喚10次");
        see("decideButton");
        auto owned = [] { return game::table<game::UserServantMaster>().getEntitys().size(); };
        auto before = owned();
        tap("decideButton");
        while (!game::NetworkManager::CommunicationIsBusy() && owned() == before) frame();
        auto asked = Clock::now();
        while (owned() == before) frame();
        std::printf("in the tables after %.1f ms\n",
                    std::chrono::duration<double, std::milli>(Clock::now() - asked).count());
    });
}

// Plays with everything that figures, effects and cameras do. A frame may cost 1 ms without drawing.
TEST_F(Measured, Stories) {
    enterHub();
    Hub hub(*this);
    hub.chooseBoard(9999);
    hub.chooseBoard(93);
    for (int32_t act = 1; act <= 5; ++act) {
        hub.chooseQuest(93000000 + act);
        tap("開始");
        see("messageManager/touchPress");
        measure(("act " + std::to_string(act)).c_str(), [&] {
            waitUntil(
                [&] {
                    if (canTouch("messageManager/touchPress")) tapAt({0, -200});
                    return !sees("messageManager/touchPress") && canTouch("QuestBoardListViewObject");
                },
                "the end", Line::current(), 180);
        });
    }
}

// Six fight, with all panels, numbers and effects. A frame may cost 0.5 ms without drawing and 1 ms with it.
TEST_F(Measured, Battle) {
    enterHub();
    Hub hub(*this);
    hub.chooseBoard(9999);
    hub.chooseBoard(1002);
    hub.chooseQuest(1003009);
    hub.chooseSupport();
    std::unique_ptr<Fighter> fighter;
    measure("a battle begins", [&] {
        tap("partyStartButton");
        fighter = std::make_unique<Fighter>(*this);
    });
    measure("his turn", [&] { wait(5); });
    measure("a skill", [&] { fighter->useSkill(1, 1); });
    fighter->openCards();
    for (int32_t card : {1, 2, 3}) fighter->choose(card);
    measure("attacks", [&] { fighter->awaitTurn(); });
    fighter->openCards();
    for (int32_t device : {6, 7, 8}) fighter->choose(device);
    measure("treasure devices", [&] {
        for (int32_t film = 0; film < 3; ++film) {
            see("way/skip");
            waitUntil([&] { return !sees("way/skip"); }, "its end");
        }
    });
    measure("the enemies' turn", [&] { fighter->awaitTurn(); });
}
}
