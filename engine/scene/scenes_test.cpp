/*
 * Tests loading, dropping and unloading of scenes, and templates copied into them, against real
 * files. A static object writes a small content folder before the tests run and removes it when
 * the program ends. The parts below are named in those files by class, so the texts and the
 * structs have to change together.
 */
#include "engine/scene/resources.h"
#include "engine/scene/scenes.h"
#include "engine/scene/test_parts.h"
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <unistd.h>

using namespace engine;

// A content folder of the tests' own, chosen before anything is read.
static const struct ContentFolder {
    // The process id keeps test programs that run at the same time out of each other's folders.
    std::filesystem::path made = std::filesystem::temp_directory_path() / ("content-" + std::to_string(getpid()));
    ContentFolder();
    ~ContentFolder() { std::filesystem::remove_all(made); }
} folder;
ContentFolder::ContentFolder() {
    std::pair<const char*, const char*> files[] = {
        {"content/scenes/FirstScene.txt", "SceneRoot\n  shared SharedPart\n"},
        {"content/scenes/SecondScene.txt", "SceneRoot\n  shared SharedPart\n"},
        {"content/resources/sparks/spark.txt", "Spark\n  tail 1,2\n"},
        {"content/resources/sparks/flash.txt", "flash\n"},
        {"secret.txt", "no resource"}};
    for (auto& [name, text] : files) {
        std::filesystem::create_directories((made / name).parent_path());
        std::ofstream(made / name) << text;
    }
    // The variable must be set before the first content is read, which is why this runs in a
    // static constructor and not in a fixture.
    setenv("CLIENT_CONTENT", (made / "content").c_str(), 1);
}

struct SharedPart : Component {
    // One such part serves a whole scene; the template test checks that each copy finds the one of
    // its own scene.
    static constexpr bool onePerScene = true;
    COMPONENT(SharedPart)
};
struct SceneRoot : Component {
    Wired<StateMachine> myFSM;
    void Init() { say("init"); }
    COMPONENT(SceneRoot)
};
struct Spark : Component {
    Wired<SharedPart> sharedPart;
    COMPONENT(Spark)
};
FIELDS(SharedPart)
FIELDS(SceneRoot, myFSM)
CALLABLE(SceneRoot, Init)
FIELDS(Spark, sharedPart)

struct Stage : CleanWorld {};

TEST_F(Stage, ScenesLoadOverSeveralFramesAndGoAlone) {
    auto first = Scenes::load("FirstScene"), second = Scenes::load("SecondScene"), none = Scenes::load("NoScene");
    EXPECT_FALSE(first->isDone);
    // After one frame the text has only been read; building and showing take the next two.
    frames(1);
    EXPECT_EQ(Scenes::find("FirstScene"), nullptr);
    frames(2);
    ASSERT_TRUE(first->isDone && second->isDone && none->isDone);
    EXPECT_FALSE(none->root);
    EXPECT_EQ(takeLog(), "there is no scene NoScene\n");
    ASSERT_EQ(Scenes::find("FirstScene"), first->root.get());

    first->root->get<SceneRoot>()->myFSM->send("STARTUP");
    frames(1);
    EXPECT_EQ(took(), "init ");
    // The graph's "any: STARTUP > Run" also fires while the machine is already in Run, so Init is
    // called a second time.
    first->root->get<SceneRoot>()->myFSM->send("STARTUP"); // the player comes back to it
    frames(1);
    EXPECT_EQ(took(), "init ");
    first->root->isActive(false);
    Scenes::unload(*second->root);
    frames(1);
    // Both roots are Ptr, so the one of the unloaded scene has become null once the frame is over,
    // while the hidden scene stays.
    EXPECT_TRUE(first->root && !second->root);

    // Dropping after 0, 1 and 2 frames covers the states before reading, before building and
    // before showing. In the last one a finished tree has to be destroyed.
    for (int32_t steps = 0; steps < 3; ++steps) {
        auto third = Scenes::load("SecondScene");
        frames(steps);
        third->isUnwanted = true;
        frames(3);
        EXPECT_TRUE(!third->root && !Scenes::find("SecondScene")) << steps;
    }
}

TEST_F(Stage, BuiltInTemplatesShareWithTheSceneThatCopiesThem) {
    Ptr<GameObject> spark = Resources::object("sparks/spark");
    ASSERT_TRUE(spark);
    EXPECT_EQ(Resources::object("sparks/spark"), spark.get());
    // A template belongs to no scene, so its shared part stays empty until a copy is made.
    EXPECT_FALSE(spark->get<Spark>()->sharedPart);
    // Both scenes are open at once in the second round, so a copy that took just any SharedPart
    // would fail here.
    for (auto name : {"FirstScene", "SecondScene"}) {
        auto scene = Scenes::open(name);
        auto copied = createObject(spark, scene);
        EXPECT_EQ(copied->get<Spark>()->sharedPart.get(), scene->child("shared")->get<SharedPart>()) << name;
        EXPECT_EQ(copied->child("tail")->localPosition(), Vec3(1, 2, 0));
    }
    EXPECT_EQ(Resources::names("sparks"), (std::vector<std::string>{"sparks/flash", "sparks/spark"}));
    // From content/resources, "../../secret" leads to the secret.txt that was written above. It
    // does exist, so the empty result shows that paths cannot climb out of the content folder.
    for (auto missing : {"sparks/gone", "../../secret", "/etc/hostname"}) {
        EXPECT_EQ(Resources::object(missing), nullptr) << missing;
        EXPECT_EQ(Resources::text(missing), "") << missing;
    }
    Resources::object("sparks/flash");
    // The template of spark is held by the Ptr and must survive this; only after the Ptr is
    // cleared can the next call release it.
    Resources::releaseUnused();
    EXPECT_TRUE(spark);
    spark = nullptr;
    EXPECT_GE(Resources::releaseUnused(), 1u);
}
