/*
 * Plays clips written as layout text and compares, frame by frame, the places of objects and the
 * marks that were called. The expected places rest on frames of 0.1 s. The tests cover wrap modes,
 * stepping by hand, playing backwards, and copies that share a clip.
 */
#include "engine/scene/clip_player.h"
#include "engine/scene/test_parts.h"
#include "engine/view/label.h"

using namespace engine;

// Sits on the player's object, where marks are sent, and notes each call with say() so that a test
// can compare the order through took().
struct Effect : Component {
    void PlaySe(const std::string& name) { say(name); }
    void At(int32_t n) { say(std::to_string(n)); }
    void Next() { get<ClipPlayer>()->play("swing"); }
    COMPONENT(Effect)
};
FIELDS(Effect)
CALLABLE(Effect, PlaySe, At, Next)

struct Clips : CleanWorld {
    GameObject& open(const std::string& text) { return world().addRoot(&buildTree(readLayout(text, "clips"), "top")); }
    // Runs one frame before each reading, so it also moves the clips on; rounding hides the small
    // errors of summed frame times.
    static std::string places(GameObject& o, int32_t count) {
        std::string all;
        while (count--) {
            frames(1);
            all += std::to_string(std::lround(o.localPosition().x)) + " ";
        }
        return all;
    }
};

TEST_F(Clips, MoveWhatLiesBelowAndCallAtTheirMarks) {
    auto& top = open("Effect clip=in\n"
                     "  Window Label \"?\" 5,7\n"
                     "    lamp 1,1\n"
                     "clips\n"
                     "  in 0.4\n"
                     "    Window position 0 0,1 0.4 40,1\n"
                     "    Window alpha 0.2 0 0.4 1\n"
                     "    Window Label.text 0 \"3\" 0.2 \"2\"\n"
                     "    Window/lamp active 0 false 0.3 true\n"
                     "    Window/gone x 0 0 1 1\n"
                     "    0 At 0\n"
                     "    0.2 PlaySe \"ba19\"\n"
                     "    0.4 At 4\n"
                     "  swing 0.2 PingPong\n"
                     "    Window x 0 0 0.2 20\n"
                     "    0 At 0\n"
                     "    0.1 At 1\n"
                     "  odd\n"
                     "    Window x 0\n");
    // The broken track is reported with its line, and the other clips still play. The track for
    // Window/gone finds no object and is left out without a word.
    EXPECT_EQ(takeLog(), "clips:19: not pairs of a time and a value\n");
    auto& player = *top.get<ClipPlayer>();
    auto& window = *top.child("Window");
    auto& label = *window.get<Label>();
    EXPECT_TRUE(player.isPlaying("in")); // by itself
    EXPECT_EQ(window.localPosition(), Vec3(0, 1, 0));
    EXPECT_EQ(places(window, 2), "10 20 ");
    // At 0.2 the text is "2" and the alpha 0, joined here to one string. The mark at 0.2 isn't due
    // yet, since a step leaves out its end.
    EXPECT_EQ(label.text() + std::to_string(label.alpha()), "20.000000");
    EXPECT_FALSE(window.child("lamp")->isActive());
    EXPECT_EQ(took(), "0 ");
    EXPECT_EQ(player.state("in")->part(), 0.5f);
    EXPECT_EQ(places(window, 3), "30 40 40 ");
    EXPECT_EQ(took(), "ba19 4 ");
    EXPECT_TRUE(window.child("lamp")->isActive());
    EXPECT_FALSE(player.isPlaying());
    EXPECT_EQ(player.state("in")->time, 0);

    EXPECT_FALSE(player.play("out"));
    EXPECT_TRUE(player.play("swing"));
    EXPECT_EQ(places(window, 10), "10 20 10 0 10 20 10 0 10 20 ");
    // A round there and back takes 0.4 s: the mark at 0.1 comes twice in it, the one at 0 once.
    EXPECT_EQ(took(), "0 1 1 0 1 1 0 1 ");
    player.stop();
    EXPECT_EQ(places(window, 2), "20 20 ");
}

TEST_F(Clips, AreSteppedByHandBackwardsAndForEver) {
    auto& top =
        open("Effect clip=walk\nclips\n  walk 0.4 Loop\n    . x 0 0 0.4 40\n    0.4 At 4\n    0 At 0\n    0.1 At 1\n");
    auto& player = *top.get<ClipPlayer>();
    EXPECT_EQ(places(top, 6), "10 20 30 40 10 20 ");
    // The fifth step starts at 0.4, where the mark at the end and the one at 0 of the next round
    // meet; the end goes first.
    EXPECT_EQ(took(), "0 1 4 0 1 ");
    auto& walk = *player.state("walk");
    walk.speed = 0; // whoever steps it sets its time
    walk.time = 0.1f;
    EXPECT_EQ(places(top, 2), "10 10 ");
    EXPECT_TRUE(player.isPlaying());
    walk.part(0.5f);
    player.sample();
    EXPECT_EQ(top.localPosition().x, 20);
    EXPECT_EQ(took(), "");

    player.stop();
    walk.speed = -1;
    walk.wrapMode = WrapMode::Once;
    player.play();
    EXPECT_EQ(places(top, 5), "30 20 10 0 0 ");
    // Backwards the clip starts at 0.4, and its last step reaches just below 0, so the mark at 0
    // counts as well.
    EXPECT_EQ(took(), "4 1 0 ");
    EXPECT_FALSE(player.isPlaying());

    walk.speed = 2;
    walk.wrapMode = WrapMode::ClampForever;
    player.play();
    EXPECT_EQ(places(top, 4), "20 40 40 40 ");
    // The clip is held at its end for further frames, yet the mark there is called once.
    EXPECT_EQ(took(), "0 1 4 ");
    EXPECT_TRUE(player.isPlaying());
}

TEST_F(Clips, AreSharedByCopiesAndWrittenBack) {
    std::string text =
        "Effect\n  Window clip=in 5,7\n    clips\n      in Loop\n        . x 0 5 0.4 45\n        0.1 At 1\n";
    auto& top = open(text);
    EXPECT_EQ(writeLayout(top), text);
    auto& copied = copy(top, nullptr);
    auto& player = *copied.child("Window")->get<ClipPlayer>();
    EXPECT_EQ(player.clip(), top.child("Window")->get<ClipPlayer>()->clip());
    EXPECT_TRUE(player.isPlaying("in"));
    // The clip has to outlive the original and the release of unused assets, because the copy's
    // player still uses it.
    destroyNow(&top);
    releaseUnusedAssets();
    EXPECT_EQ(places(*copied.child("Window"), 2), "15 25 ");
}
