// Goes through the screens as a player with thousands of things does, in the world of make_large_world, and prints for
// each the worst frame, outside and during loading, the median, the mean and the sum of all, as processor time of the
// main thread without what OpenGL's own calls take, and the memory of the client:
//
//     ninja -C build make_large_world measure_screens
//     build/make_large_world build /tmp/large && LARGE_WORLD=/tmp/large build/measure_screens
//
// Without LARGE_WORLD it measures the sample world. WITHOUT_DRAWING=1 opens no window, SLOW=20 tells of each frame that
// takes more than 20 ms.
#include "engine/core/world.h"
#include "engine/device/files.h"
#include "engine/device/web_request.h"
#include "engine/sound/speaker.h"
#include "engine/view/canvas.h"
#include "engine/view/graphics.h"
#include "engine/view/texture.h"
#include "engine/view/window.h"
#include "game/boot/management_manager.h"
#include "game/common/settings.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/net/network_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_servant.h"
#include "journeys/befriender.h"
#include "journeys/combiner.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"
#include "journeys/shop.h"
#include "journeys/summoner.h"
#include <epoxy/gl.h>
#include <fcntl.h>
#include <fstream>
#include <malloc.h>
#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace journeys {
static const bool isSeen = !setenv("JOURNEY_FRAMES", "60", 0) && !std::getenv("WITHOUT_DRAWING") &&
                           !setenv("SDL_VIDEODRIVER", "offscreen", 0) && !setenv("JOURNEY_PICTURES", "/tmp", 0);

static double processorTime() { // of this thread, in milliseconds
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}
static int64_t memory(std::string_view kind = "VmRSS:") { // in MB
    std::ifstream status("/proc/self/status");
    for (std::string word; status >> word;) {
        int64_t kilobytes = 0;
        if (word == kind && status >> kilobytes) return kilobytes / 1000;
    }
    return 0;
}
static int64_t count(const std::filesystem::path& folder) {
    std::error_code ignored;
    return int64_t(std::distance(std::filesystem::directory_iterator(folder, ignored), {}));
}

// What a game that is played for years must not pile up.
struct Standing {
    std::map<std::string, int64_t> numbers{
        {"KB in use", int64_t(mallinfo2().uordblks + mallinfo2().hblkhd) / 1000},
        {"files open", count("/proc/self/fd")},
        {"threads", count("/proc/self/task")},
        {"files besides downloads", count(files::dataFolder())},
        {"bytes of preferences", int64_t(files::read(files::dataFolder() / "preferences.json").value_or("").size())},
        {"textures", 0},
        {"objects", 0}};

    Standing() {
        for (uint32_t name = 1; graphics().isOpen() && name < 20000; ++name) numbers["textures"] += glIsTexture(name);
        for (auto root : world().roots()) numbers["objects"] += countObjects(*root);
    }
    static int64_t countObjects(const GameObject& o) {
        int64_t all = 1;
        for (auto child : o.children()) all += countObjects(*child);
        return all;
    }
    void print() const {
        for (auto& [what, number] : numbers) std::printf("%ld %s, ", long(number), what.c_str());
        std::printf("\n");
    }
    void expectNoMoreThan(const Standing& before) const {
        for (auto& [what, number] : numbers) EXPECT_LE(number, before.numbers.at(what) * 1.05 + 8) << what;
    }
};

// A server of its own in another process. It ends when this one closes its pipe, or ends itself.
class OtherServer {
public:
    explicit OtherServer(const char* world) {
        std::array<int, 2> in{}, out{};
        if (pipe2(in.data(), O_CLOEXEC) || pipe2(out.data(), O_CLOEXEC)) throw std::runtime_error("no pipes");
        posix_spawn_file_actions_t files;
        posix_spawn_file_actions_init(&files);
        posix_spawn_file_actions_adddup2(&files, in[0], STDIN_FILENO);
        posix_spawn_file_actions_adddup2(&files, out[1], STDOUT_FILENO);
        auto program = std::filesystem::read_symlink("/proc/self/exe").replace_filename("server").string();
        std::vector<std::string> words{program, "--data", world ? world : ""};
        if (!world) words.resize(1);
        std::vector<char*> arguments;
        for (auto& word : words) arguments.push_back(word.data());
        arguments.push_back(nullptr);
        int failure = posix_spawn(&process_, program.c_str(), &files, nullptr, arguments.data(), environ);
        posix_spawn_file_actions_destroy(&files);
        close(in[0]);
        close(out[1]);
        stop_ = in[1];
        for (char letter; !failure && read(out[0], &letter, 1) == 1 && letter != '\n';) address += letter;
        close(out[0]);
        if (address.empty()) throw std::runtime_error(program + " doesn't start");
    }
    OtherServer(const OtherServer&) = delete;
    ~OtherServer() {
        close(stop_);
        waitpid(process_, nullptr, 0);
    }
    std::string address;

private:
    pid_t process_ = 0;
    int stop_ = -1;
};

struct Meter : Shop, Summoner {
    double worst = 0, worstLoading = 0, sum = 0;
    std::vector<double> times;
    int64_t apart = 0, most = 0; // memory that isn't the client's, and the most that it took, in MB

    Meter() {
        looksOn = false;    // which takes time
        Speaker::volume(1); // makes the mixer, as the client does before its first frame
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
        if (static auto told = std::getenv("SLOW"); told && time > std::atof(told)) std::printf("    %.1f ms\n", time);
    }
    template<class Act> void measure(const char* screen, Act act) {
        worst = worstLoading = sum = 0;
        times.clear();
        act();
        if (times.empty()) wait(1);
        std::ranges::nth_element(times, times.begin() + long(times.size() / 2));
        auto taken = memory() - apart;
        most = std::max(most, taken);
        std::printf("%-24s %9.1f ms %9.1f ms %7.2f ms %7.2f ms %7.0f ms %5ld MB\n", screen, worst, worstLoading,
                    times[times.size() / 2], sum / double(times.size()), sum, long(taken));
    }
    void awaitTitle() {
        waitUntil([&] { return canTouch("TitleScene/tapArea"); }, "the title", Line::current(), 3600);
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

// Played with a server in another process. The one that each journey has idles, in the small world, and doesn't count.
struct Measured : Meter {
    static inline const char* largeWorld = nullptr;
    static inline int64_t idling = 0;
    static void SetUpTestSuite() {
        static std::string folder = std::getenv("LARGE_WORLD") ? std::getenv("LARGE_WORLD") : "";
        largeWorld = folder.empty() ? nullptr : folder.c_str();
        mallopt(M_ARENA_MAX, 2); // as a client's window does first of all; here the servers' threads are before it
        unsetenv("LARGE_WORLD");
        auto before = memory();
        server::SampleServer idle;
        idling = memory() - before;
    }
    static void TearDownTestSuite() {
        if (largeWorld) setenv("LARGE_WORLD", largeWorld, 1);
    }
    OtherServer other{largeWorld};
    Measured() {
        apart = idling;
        game::settings::set("app.serverLists", Value::array({other.address + "/servers.json"}));
    }

    void own(const std::string& what, int64_t number) { // from the next reply on
        WebRequest order(
            {.url = other.address + "/control/own?" + what + "&number=" + std::to_string(number), .form = "-"});
        waitUntil([&] { return order.isDone(); }, "the server");
        EXPECT_TRUE(order.isSuccess()) << order.error();
    }

    // As on a player's device: in real time, with as many frames as the window has. In percent of a core, again without
    // OpenGL's own calls: the software renderer's would be the graphics chip's.
    void rest(const char* screen) {
        using Clock = std::chrono::steady_clock;
        constexpr std::chrono::seconds Length(5), Moment(1);
        wait(3); // until what moves has come to rest
        auto time = [] { return processorTime() - graphics().secondsInside() * 1e3; };
        auto start = Clock::now(), next = start, moved = start - 2 * Moment;
        auto used = time();
        int32_t pictures = 0, frames = 0;
        for (; next < start + Length; ++frames) {
            auto rate = next - moved > Moment ? Window::RestingFrameRate : Window::frameRate();
            world().frame(1.0 / rate);
            if (graphics().show()) {
                ++pictures;
                moved = next;
            }
            next += std::chrono::microseconds(1'000'000 / rate);
            std::this_thread::sleep_until(next);
        }
        double passed = std::chrono::duration<double>(Clock::now() - start).count();
        std::printf("%-24s at rest %5.2f %% of a core, %2.0f frames and %2.0f pictures a second\n", screen,
                    (time() - used) / 10 / passed, frames / passed, pictures / passed);
    }
};

// The hub may take 250 MB, and no screen more than 300, with all that OpenGL's software renderer needs.
TEST_F(Measured, Screens) {
    measure("start to the title", [&] {
        open();
        awaitTitle();
    });
    measure("sign-in", [&] { signIn(); });
    measure("hub", [&] { lookThrough(); });
    measure("hub at rest", [&] { wait(5); });
    EXPECT_LE(most, 250);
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
    EXPECT_LE(most, 300);
}

TEST_F(Measured, Hub) {
    open();
    awaitTitle();
    signIn();
    measure("hub", [&] { wait(5); });
    rest("hub");
    std::printf("%ld MB are programs and files\n", long(memory("RssFile:")));
}

// Where a player looks and does nothing, a screen may take 1 % of a core.
TEST_F(Measured, Rest) {
    open();
    awaitTitle();
    rest("title");
    signIn();
    for (auto column : {"svtKeep", "svtEquipKeep"}) own("table=userGame&column=" + std::string(column), 9000);
    restart(); // and the player hears of it
    awaitTitle();
    comeBack();
    rest("hub");
    tap("menuButton");
    rest("its menu");
    tap("編隊");
    waitForScene("FormationScene");
    rest("formation");
    tap("svtListBtn");
    waitForScene("ServantListScene");
    rest("servants");
    returnToHub();
    openShop();
    rest("shop");
    returnToHub();
    openSummons();
    rest("summons");
    returnToHub();
    tap("menuButton");
    tap("個人室");
    waitForScene("MyRoomScene");
    rest("room");
    returnToHub();
    Hub hub(*this);
    hub.chooseBoard(100);
    rest("map");
    hub.choosePlace(10001);
    hub.chooseQuest(1000001);
    waitForScene("FollowerScene");
    rest("supports");
    hub.chooseSupport();
    rest("party");
    tap("partyStartButton");
    see("messageManager/touchPress");
    rest("story");
    skipStory();
    Fighter fighter(*this);
    rest("battle");
    tap("menuBtn");
    rest("a dialog over it");
    pressBack();
    seeNoMore("RetireButton");
    fighter.openCards();
    rest("its cards");
}

// A device that has the game already: it starts, and goes on from the title.
TEST_F(Measured, WarmStart) {
    open();
    awaitTitle();
    for (int32_t i = 0; i < 3; ++i) {
        auto start = std::chrono::steady_clock::now();
        measure("warm start", [&] {
            restart();
            awaitTitle();
        });
        std::printf("took %.2f s\n", std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
}

// Years later: the same fifty times, and all that the game holds stays as much as it was.
TEST_F(Measured, Years) {
    constexpr int32_t Rounds = 50;
    open();
    awaitTitle();
    signIn();
    for (auto column : {"carryOverActPoint", "mana", "freeStone", "stone", "svtKeep", "svtEquipKeep"})
        own("table=userGame&column=" + std::string(column), 9000);
    for (auto quest : {"1000001", "1000002"}) // they open the summons that one may draw from for years
        for (auto column : {"clearNum", "questPhase"})
            own("table=userQuest&key=" + std::string(quest) + "&column=" + column, 1);
    Hub hub(*this);
    std::optional<Standing> after10;
    for (int32_t round = 1; round <= Rounds; ++round) {
        measure(("round " + std::to_string(round)).c_str(), [&] {
            tap("menuButton");
            tap("編隊");
            waitForScene("FormationScene");
            tap("svtListBtn");
            waitForScene("ServantListScene");
            drag({0, -180}, {0, 200}, 0.15);
            returnToHub();
            openSummons();
            for (int32_t page = 0; page < 9 && !sees("singlePayBtn"); ++page) { // the first one is for beginners
                tap("rightArrowBtn");
                wait(1);
            }
            tap("singlePayBtn");
            tap("decideButton");
            watchWhoCame();
            returnToHub();
            openShop();
            choose("燈油交換");
            choose(nameOf("mstSvt", 9700200));
            tap("decideButton");
            see("NotificationDialog");
            wait(0.5); // on a small screen it seems to rest before it is open
            tap("NotificationDialog/OkBtn");
            seeNoMore("NotificationDialog");
            returnToHub();
            hub.chooseTrial(1003009);
            tap("partyStartButton");
            Fighter fighter(*this);
            fighter.strikes();
            fighter.giveUp();
            returnToHub();
        });
        Standing now;
        now.print();
        if (round == 10) after10 = now;
        if (round == Rounds) now.expectNoMoreThan(*after10);
    }
}

struct Prepared : Meter {}; // with a server in this process, on which a player's past is made up

// The archive of somebody who has played thousands of quests. It may take 100 ms in all, and 16 ms of a frame.
TEST_F(Prepared, Archive) {
    constexpr size_t Played = 6000;
    open();
    awaitTitle();
    signIn();
    auto quests = game::table<game::QuestMaster>().getEntitys();
    Journey::server.look([&](server::World& world) {
        auto& player = *world.players().front();
        for (size_t i = 0; i < std::min(Played, quests.size()); ++i) haveWon(player, {quests[i]->id});
        player.takeChanges();
    });
    restart();
    awaitTitle();
    comeBack();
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
TEST_F(Prepared, Strengthening) {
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
        tap("baseTouch");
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

// Every other screen of a player who has much of everything. A standing screen may take 16 ms for a frame, a loading
// one 30 ms; what takes longer has a mark.
struct Everywhere : Prepared, Combiner, Befriender {
    void beRich() {
        become([](server::Player& player) {
            for (auto keep : {"svtKeep", "svtEquipKeep", "friendKeep"}) player.edit("userGame").set(keep, 9000);
            player.edit("userGame").set("qp", 900'000'000);
            for (int64_t item : {201, 202, 203, 1000, 7999, 8001})
                player.put("userItem", server::Row::of({{"itemId", item}, {"num", 900}}));
            haveWon(player, {1000001, 1000002, 1000010});
            auto presents = player.all("userPresentBox");
            for (int64_t i = 0; i < 400 && !presents.empty(); ++i) {
                auto present = presents[size_t(i) % presents.size()];
                present.set("presentId", 90000 + i);
                player.put("userPresentBox", present);
            }
        });
    }
    void befriendMany() {
        Journey::server.look([](server::World& world) {
            auto& me = *world.players().front();
            for (int64_t i = 0; i < 300; ++i) {
                auto& other = world.createPlayer();
                other.edit("userGame").set("name", "指揮官" + std::to_string(i));
                me.edit("tblFriend", {other.id()}).set("status", 3);
            }
        });
    }
    void visit(const std::string& screen, const std::function<void()>& enter) {
        auto mark = [this] {
            if (worst > 16 || worstLoading > 30) std::printf("    ^ too long\n");
        };
        measure(screen.c_str(), [&] {
            enter();
            wait(1);
        });
        mark();
        measure("    looked through", [&] { lookThrough(); });
        mark();
    }
    void menu(const char* entry, const char* scene) {
        returnToHub();
        tap("menuButton");
        tap(entry);
        waitForScene(scene);
    }
    void readWhatIsNew() { // each of some screens explains itself once
        wait(0.6);
        readHelp();
        while (tapIfOpen("tutorialNotificationMessage/mask")) wait(0.6);
    }
};
TEST_F(Everywhere, IsQuick) {
    enterHub();
    beRich();
    Hub hub(*this);
    visit("missions", [&] { tap("PlayerStatus/mission"), see("MissionListViewObject"), readWhatIsNew(); });
    visit("missions of a week", [&] { tap("每週"); });
    returnToHub();
    visit("presents", [&] { tap("PlayerStatus/gift"), see("UserPresentListViewObject"), readWhatIsNew(); });
    returnToHub();
    visit("an event's goods", [&] { hub.chooseEvent(0), wait(2), readWhatIsNew(); });
    for (auto tab : {"tabs2", "tabs3", "tabs4"})
        visit(std::string("an event's ") + tab, [&] { tap(std::string(tab) + "/button"), wait(1), readWhatIsNew(); });
    returnToHub();
    visit("daily quests", [&] { hub.chooseBoard(9999), hub.chooseBoard(1002); });
    visit("supports to choose from", [&] { hub.chooseQuest(1002001), waitForScene("FollowerScene"); });
    visit("supports of all classes", [&] { tap("classButton10"); });
    tap("classButton2");
    visit("a party", [&] { hub.chooseSupport(); });
    returnToHub();
    visit("a map", [&] { hub.chooseBoard(100); });
    visit("supports to lend",
          [&] { menu("編隊", "FormationScene"), tap("supportSelectBtn"), waitForScene("SupportSelectScene"); });
    visit("whom to lend", [&] { tap("supportSelectObject9/touchServant"), see("SupportServantListViewObject"); });
    visit("storage", [&] { menu("編隊", "FormationScene"), tap("保管庫"), waitForScene("WarehouseScene"); });
    befriendMany();
    visit("friends", [&] { returnToHub(), enter(), readWhatIsNew(); });
    visit("the shop", [&] { menu("商店", "ShopScene"); });
    visit("farewells", [&] {
        for (int32_t turns = 0; !canTouch("出售夥伴與裝備") && turns < 12; ++turns)
            turns < 6 ? drag({200, 60}, {200, -120}) : drag({200, -120}, {200, 60}), wait(0.3);
        tap("出售夥伴與裝備");
        see("全部取消");
    });
    visit("summons", [&] { menu("召喚", "SummonScene"); });
    for (auto panel : {"技能強化", "明度提升", "奧義強化", "指令卡強化", "裝備強化"}) {
        visit(panel, [&] { menu("強化", "CombineScene"), openPanel(panel); });
        visit(std::string(panel) + ": whom", [&] { tap("baseTouch"); });
    }
    menu("個人室", "MyRoomScene");
    for (auto page : {"音樂播放", "持有道具"}) {
        visit(page, [&] { tap(page); });
        pressBack();
        see("返回標題");
        wait(1);
    }
    tap("資料室");
    for (auto page : {"夥伴圖鑑", "服裝圖鑑"}) {
        visit(page, [&] { tap(page); });
        pressBack();
        see("主線劇情");
        wait(1);
    }
}

// Ten draws may take 20 ms, from the request until all is in the tables.
TEST_F(Prepared, Summons) {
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
TEST_F(Prepared, Stories) {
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
TEST_F(Prepared, Battle) {
    enterHub();
    Hub hub(*this);
    hub.chooseTrial(1003009);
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
