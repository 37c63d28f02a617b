/*
 * Drives the scene manager through whole changes in a small world of made-up scenes and compares
 * what their roots were told, in order. The roots write a line to the shared list for every call
 * they get, and can be made to throw at one chosen line. The fixture builds that world anew for a
 * test; its helper starts a change, checks that a second one is refused meanwhile, and lets frames
 * pass until the change is over.
 */
#include "engine/core/test_log.h"
#include "engine/scene/layout.h"
#include "engine/scene/scenes.h"
#include "game/net/network_ui.h"
#include "game/scenes/meridel_scene_manager.h"
#include <gtest/gtest.h>

using namespace engine;
namespace game {
static std::vector<std::string> told;

class TestSceneRoot : public SceneRootComponent {
public:
    void beginInitialize() override {
        tell("get ready");
        // Answers within the call, as there is nothing to load. If the line above throws, this is
        // never reached, and the manager has to notice the failure without it.
        MeridelSceneManager::endInitialize(this);
    }
    void beginStartUp(const Ref<Record>& data) override { tell(data ? "start with data" : "start"); }
    void beginFinish() override { tell("finish"); }
    void beginPause() override { tell("pause"); }
    void beginResume(const Ref<Record>&) override { tell("resume"); }
    static inline std::string broken; // what throws
    void tell(const std::string& what) {
        told.push_back(gameObject().root().name() + " " + what);
        // The line is noted before the throw, so a failed step still shows in the list. An empty
        // text matches nothing, since a line has at least a space in it.
        if (told.back() == broken) throw std::runtime_error("broken");
    }
    COMPONENT(TestSceneRoot)
};
FIELDS(TestSceneRoot)

struct SceneManager : testing::Test {
    SceneManager() {
        told.clear();
        for (auto scene :
             {"ShopScene", "FormationScene", "MyRoomScene", "TerminalScene"}) // without files: handed in as loaded ones
            world().addRoot(&buildTree(readLayout("TestSceneRoot", scene), scene)).isActive(false);
        world().addRoot(&buildTree(readLayout("MeridelSceneManager", "Init"), "Init"));
    }
    // The world outlives the fixture; scenes left in it would stand beside those of the next test.
    ~SceneManager() override { world().clear(); }
    void frames() {
        // One second of game time, well over the two default fades of 0.2 seconds.
        for (int i = 0; i < 60; ++i) world().frame(1.0 / 60);
    }
    std::vector<std::string> tellsOf(const std::function<bool()>& change) {
        told.clear();
        EXPECT_TRUE(change());
        // No frame has run since the first call, so that change is still under way.
        EXPECT_FALSE(change()) << "one change at a time";
        frames();
        return told;
    }
};
using Lines = std::vector<std::string>;

TEST_F(SceneManager, TellsScenesWhatHappensToThem) {
    EXPECT_EQ(tellsOf([] { return MeridelSceneManager::transitionScene(SceneList::Type::Shop); }),
              (Lines{"ShopScene get ready", "ShopScene start"}));
    // Shop is paused, not finished, and that before Formation gets ready. An empty record is
    // enough to show that data arrives.
    EXPECT_EQ(tellsOf([] {
                  return MeridelSceneManager::pushScene(SceneList::Type::Formation, MeridelSceneManager::FadeType::NONE,
                                                        make<Record>());
              }),
              (Lines{"ShopScene pause", "FormationScene get ready", "FormationScene start with data"}));
    EXPECT_TRUE(MeridelSceneManager::checkStackScene(SceneList::Type::Shop));
    EXPECT_TRUE(MeridelSceneManager::checkNowScene(SceneList::Type::Formation));
    EXPECT_EQ(tellsOf([] { return MeridelSceneManager::popScene(); }),
              (Lines{"FormationScene finish", "ShopScene resume"}));
    EXPECT_FALSE(MeridelSceneManager::checkLoadedScene(SceneList::Type::Formation));
    EXPECT_FALSE(MeridelSceneManager::popScene()) << "nothing is left to go back to";
    EXPECT_EQ(MeridelSceneManager::getNowSceneName(), "ShopScene");
}
TEST_F(SceneManager, ATransitionEndsAllThatWaitsBelow) {
    tellsOf([] { return MeridelSceneManager::transitionScene(SceneList::Type::Shop); });
    tellsOf([] { return MeridelSceneManager::pushScene(SceneList::Type::Formation); });
    // The upper scene ends first, then the one below, and only then does the new one get ready.
    EXPECT_EQ(tellsOf([] { return MeridelSceneManager::transitionScene(SceneList::Type::MyRoom); }),
              (Lines{"FormationScene finish", "ShopScene finish", "MyRoomScene get ready", "MyRoomScene start"}));
    EXPECT_FALSE(MeridelSceneManager::IsStackScene());
}
TEST_F(SceneManager, ANewStartLeavesScreensAsEveryOtherWayDoes) {
    tellsOf([] { return MeridelSceneManager::transitionScene(SceneList::Type::Shop); });
    tellsOf([] { return MeridelSceneManager::pushScene(SceneList::Type::Formation); });
    told.clear();
    MeridelSceneManager::reboot();
    // No frames run before this, so both scenes must have been told within the call.
    EXPECT_EQ(told, (Lines{"FormationScene finish", "ShopScene finish"}));
}

// Somebody may still have waited for an answer, and goes on with a game that is no more.
TEST_F(SceneManager, NobodyLeadsOnWhileTheGameStartsAnew) {
    struct : NetworkUi {
        bool isStarting = true;
        bool isDuringStartup() override { return isStarting; }
    } ui;
    NetworkUi::use(&ui);
    EXPECT_FALSE(MeridelSceneManager::transitionScene(SceneList::Type::Terminal));
    // A change that was merely put off instead of refused would show up during these frames.
    frames();
    EXPECT_TRUE(told.empty());
    ui.isStarting = false;
    EXPECT_TRUE(MeridelSceneManager::transitionScene(SceneList::Type::Terminal));
    // The local object dies with this test, so it is taken out of use first.
    NetworkUi::use(nullptr);
}

// Whatever fails in a screen, the player stands in one that works, and can go on from there.
TEST_F(SceneManager, ABrokenScreenLeadsToTheHub) {
    using Manager = MeridelSceneManager;
    EXPECT_FALSE(Manager::transitionScene("NoScene"));
    EXPECT_FALSE(Manager::isBusy());
    // A screen that fails on its way in is given up for the hub.
    for (std::string step : {"get ready", "start"}) {
        TestSceneRoot::broken = "ShopScene " + step;
        tellsOf([] { return Manager::transitionScene(SceneList::Type::Shop); });
        EXPECT_EQ(Manager::getNowSceneName(), "TerminalScene") << step;
        world().addRoot(&buildTree(readLayout("TestSceneRoot", ""), "ShopScene")).isActive(false); // it was unloaded
    }
    // One that fails on its way out doesn't hold up the next: MyRoom is reached all the same.
    for (std::string step : {"finish", "pause"}) {
        // The loop above leaves "ShopScene start" set, which would stop Shop from coming up here.
        TestSceneRoot::broken.clear();
        tellsOf([] { return Manager::transitionScene(SceneList::Type::Shop); });
        TestSceneRoot::broken = "ShopScene " + step;
        tellsOf([=] {
            return step == "pause" ? Manager::pushScene(SceneList::Type::MyRoom)
                                   : Manager::transitionScene(SceneList::Type::MyRoom);
        });
        EXPECT_EQ(Manager::getNowSceneName(), "MyRoomScene") << step;
    }
    // The round with "pause" has to come last: it leaves Shop waiting below MyRoom, so that this
    // pop resumes it.
    TestSceneRoot::broken = "ShopScene resume";
    tellsOf([] { return Manager::popScene(); });
    EXPECT_EQ(Manager::getNowSceneName(), "TerminalScene");
    EXPECT_FALSE(Manager::isBusy());
    TestSceneRoot::broken.clear();
    takeLog();
}
}
