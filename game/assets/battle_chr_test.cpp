/*
 * Tests the stages and clip events of character models on small models built in the test's own
 * world. A listener on a child object writes down what reaches it, so the second test covers the
 * way from text to target.
 */
#include "engine/scene/clip_player.h"
#include "engine/scene/test_parts.h"
#include "engine/view/renderer.h"
#include "game/assets/battle_chr_manager.h"

using namespace game;

struct Listener : Component {
    void OnAnimEvent(const std::string& event) { say(event); }
    COMPONENT(Listener)
};
FIELDS(Listener)
CALLABLE(Listener, OnAnimEvent)

struct Models : CleanWorld {
    GameObject& model = world().addRoot(new GameObject("chr"));
};

TEST_F(Models, ShowOneStageOfTheirLooks) {
    struct {
        const char* name;
        bool at1, at3;
    } parts[] = {{"body_level1_2", true, false},
                 {"arm_level3", false, true},
                 {"head", true, true},
                 {"hat_levelx", false, false}};
    // The parts are added in table order, because the check below finds them by index.
    for (auto& part : parts) model.addChild(part.name).add<MeshRenderer>();
    for (int32_t level : {1, 3}) {
        BattleChrManager::SetEvolutionLevel(&model, level);
        for (size_t i = 0; i < std::size(parts); ++i)
            EXPECT_EQ(model.children()[i]->get<MeshRenderer>()->isEnabled(), level == 1 ? parts[i].at1 : parts[i].at3)
                << parts[i].name << level;
    }
}

// Only the first line counts. The others are a comment, another stage, a line with five fields and
// an unknown clip; the group with frame "x" is skipped.
TEST_F(Models, PassTheEventsOfTheirClipsOn) {
    auto clip = Clip::read(textLines("wait 1"), "test")[0];
    auto& player = model.add<ClipPlayer>();
    player.addClip(clip);
    BattleChrManager::AttachAnimationEvents(
        &model,
        ",1,wait,15,HIT,2,x,A,B,\r\n#,1,wait,3,NO,1,\n,2,wait,3,NO,1,\n,1,wait,3,NO\n"
        ",1,jump,3,NO,1,",
        "", 1);
    model.get<BattleChrControl>()->setTarget(&model.addChild("ear").add<Listener>().gameObject());
    player.play("wait");
    // Five frames make 0.45 seconds, just short of the event at 15 / 30 = 0.5; the next three pass
    // it.
    for (int32_t i = 0; i < 5; ++i) world().frame(0.09);
    EXPECT_EQ(took(), "");
    for (int32_t i = 0; i < 3; ++i) world().frame(0.09);
    EXPECT_EQ(took(), "HIT:2 ");
}
