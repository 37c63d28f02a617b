// The map of a war without a server: its camera, the looks of places and roads, and the board game.
#include "engine/device/preferences.h"
#include "engine/view/camera.h"
#include "engine/view/collider.h"
#include "game/common/ui/touch.h"
#include "game/hub/event_board_game.h"
#include "game/hub/map_camera.h"
#include "game/hub/map_gimmick_component.h"
#include "game/hub/quest_after_action.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/src_line_sprite.h"
#include "game/hub/src_spot_base_prefab.h"
#include "game/hub/stand_figure_slide_component.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/balance_config.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/ui/common/test_hub.h"
#include "game/userdata/test_player.h"

using namespace game;

namespace {
// Gives each test a terminal scene built from a three-line layout, with a map camera on a texture
// of 2048 x 1536. The members are bound in the order of their declaration: map is found through
// terminal and camera through map, so they cannot change places.
struct MapTest : HubTest, TestPlayer {
    GameObject& terminal = world().addRoot(&buildTree(readLayout(R"(TerminalSceneComponent
  List ScrTerminalListTop
  Map ScrTerminalMap
)",
                                                                 "TerminalScene"),
                                                      "TerminalScene"));
    ScrTerminalMap& map = *terminal.get<TerminalSceneComponent>()->TerminalMap();
    MapCamera& camera = *map.mapCamera;

    MapTest() {
        // ADecorationWhoseTimeIsOverGoesAndTakesNoTouch counts from this moment: its endedAt lies
        // 30 seconds later.
        NetworkManager::setServerTime(1'700'000'000);
        CTouch::init();
        CTouch::setScreenCamera(&Camera::of(0));
        camera.Init();
        camera.SetMapTexture({}, 2048, 1536);
        camera.SetEnable(true);
        takeLog();
    }
    // Touches are processed before the camera, since the zoom asks CTouch how many fingers there
    // are.
    void run(int32_t count) { // as the hub does each frame
        for (; count > 0; --count) {
            Window::step(1.0 / 60);
            CTouch::process();
            camera.Process(true);
        }
    }
};
}

TEST_F(MapTest, TheCameraKnowsHowFarItMayGo) {
    struct {
        int32_t width, height;
        // Both lie round the middle of the map. The limit is 2 inside the edge and the brake 60
        // further in: 2048 / 2 = 1024 gives 1022 and then 962.
        Rect limit, brake;
        // The side that runs out first decides. On a screen of 1024 x 576 the first map gives 2048
        // / 1024 = 2 against 1536 / 576 = 2.67, the second 1000 / 576 = 1.74 against 3000 / 1024 =
        // 2.93.
        float widest; // where the whole map fits
    } cases[] = {{2048, 1536, {-1022, -766, 2044, 1532}, {-962, -706, 1924, 1412}, 2},
                 {3000, 1000, {-1498, -498, 2996, 996}, {-1438, -438, 2876, 876}, 1000 / 576.f}};
    for (auto& each : cases) {
        camera.SetMapTexture({}, each.width, each.height);
        EXPECT_EQ(camera.MvLimitRect(), each.limit);
        EXPECT_EQ(camera.MvBrakeRect(), each.brake);
        // 9 is beyond both ranges, so SetZoomSize cuts it to the widest size and raises the flag
        // that is asked for below.
        camera.Zoom().SetZoomSize(9, true);
        EXPECT_NEAR(camera.Zoom().GetZoomSize(), each.widest, 0.001f);
        EXPECT_TRUE(camera.Zoom().IsZoomMaxFit());
    }
}

TEST_F(MapTest, AFingerDragsTheMapAndAFlickGoesOn) {
    camera.Zoom().SetZoomSize(1, true);
    run(2);
    Input::press(1, {500, 300});
    run(2);
    // Five moves of 40 take the finger 200 to the left. The map follows it, so the view goes 200
    // to the right.
    for (int32_t x = 460; x >= 300; x -= 40) {
        Input::move(1, {float(x), 300});
        run(1);
    }
    auto dragged = camera.Scrl().GetScrlPos().x;
    EXPECT_NEAR(dragged, 200, 45); // as far as the finger went, but for what it takes to be a drag
    Input::lift(1, {300, 300});
    run(3);
    // No finger is down any more, so whatever is gained here comes from the flick alone.
    EXPECT_GT(camera.Scrl().GetScrlPos().x, dragged + 20);
    run(300);
    auto view = camera.CameraRect();
    // The right edge of the view is compared, not its middle: at size 1 the view is 1024 wide, so
    // the middle may be at 962 - 512 = 450 at most.
    EXPECT_LE(view.x + view.width, camera.MvBrakeRect().x + camera.MvBrakeRect().width + 1); // it sprang back
    EXPECT_TRUE(camera.Scrl().IsStop());
}

TEST_F(MapTest, TheWheelZoomsUnlessTouchesAreOff) {
    camera.Zoom().SetZoomSize(1, true);
    // The pointer has to be inside the screen, or MouseScrollWheel passes over the wheel.
    Input::move(0, {500, 300});
    // Off comes first, so that the size is still 1 when the wheel is tried with touches on. One
    // notch then takes 0.25 from the target, which gives 0.75.
    for (bool isOn : {false, true}) {
        camera.IsTouchEnable(isOn);
        Input::scroll(1);
        run(60);
        EXPECT_NEAR(camera.Zoom().GetZoomSize(), isOn ? 0.75f : 1, 0.01f);
    }
}

TEST_F(MapTest, MovesTellTheirEndOnceAndStayOnTheMap) {
    camera.Zoom().SetZoomSize(1, true);
    // 5000 is far off the map. The end expected below is the brake's edge less half a view at size
    // 1: 962 - 512 = 450.
    camera.Scrl().StartAutoMove({5000, 0, 0}, 0.2f, Easing::TYPE::LINER, say("there"));
    // A time of 0 is raised to ZOOM_TIME_MIN, so this zoom ends in its first frame and tells it
    // before the move of 0.2 seconds does.
    camera.Zoom().StartAutoZoom(0.8f, 0, Easing::TYPE::LINER, say("near"));
    run(60);
    // Sixty frames run past both ends, so a callback that was called again would show up as a
    // further line.
    EXPECT_EQ(took(), (Lines{"near", "there"}));
    EXPECT_NEAR(camera.Zoom().GetZoomSize(), 0.8f, 0.001f);
    EXPECT_NEAR(camera.Scrl().GetScrlPos().x, 962 - 512, 1);
}

TEST_F(MapTest, PlacesChangeTheirLookAndThenTellIt) {
    using STATE = SrcSpotBasePrefab::STATE;
    using Disp = MapControl::SpotInfo::DispType;
    struct {
        Disp from;
        STATE state;
        // True where the place already has the look that is asked for, such as None with QAA_HIDE.
        // QAA_CHANGE takes its time although it ends with the look it began with.
        bool isAtOnce;
        float scale, contrast; // at the end
    } cases[] = {{Disp::None, STATE::QAA_HIDE, true, 0, 1},     {Disp::Normal, STATE::QAA_HIDE, false, 0, 1},
                 {Disp::Gray, STATE::QAA_GRAY, true, 1, 0.5f},  {Disp::Normal, STATE::QAA_GRAY, false, 1, 0.5f},
                 {Disp::None, STATE::QAA_GRAY, false, 1, 0.5f}, {Disp::Gray, STATE::QAA_DISP, false, 1, 1},
                 {Disp::None, STATE::QAA_DISP, false, 1, 1},    {Disp::Normal, STATE::QAA_DISP, true, 1, 1},
                 {Disp::Normal, STATE::QAA_CHANGE, false, 1, 1}};
    for (auto& each : cases) {
        auto object = createObject(&map.pfbBaseP.seed(map), &terminal);
        auto& spot = *object->get<SrcSpotBasePrefab>();
        spot.SetMapCtrl_SpotInfo(make<MapControl::SpotInfo>());
        spot.GetMapCtrl_SpotInfo()->SetDispType(each.from);
        // Contrast and scale are set by hand to agree with the look the case starts from: half
        // contrast for Gray, no size for None.
        spot.SetContrast(each.from == Disp::Gray ? 0.5f : 1);
        object->localScale(Vec3(each.from == Disp::None ? 0 : 1));
        spot.SetState(each.state, say("done"));
        // took() empties the record, so this check and the one after the frames together ask for
        // exactly one call, either now or at the end of the animation.
        EXPECT_EQ(took().size(), each.isAtOnce) << int(each.from) << int(each.state);
        frames(1.2);
        EXPECT_EQ(took().size(), !each.isAtOnce) << int(each.from) << int(each.state);
        EXPECT_NEAR(object->localScale().x, each.scale, 0.001f) << int(each.from) << int(each.state);
        EXPECT_NEAR(spot.GetContrast(), each.contrast, 0.001f) << int(each.from) << int(each.state);
        EXPECT_EQ(spot.GetState(), STATE::MAP_MAIN);
        destroy(object);
    }
    takeLog();
}

TEST_F(MapTest, ARoadLiesBetweenItsPlacesAndGrowsOutOfTheFirst) {
    auto object = createObject(&map.pfbLineP.seed(map), &terminal);
    auto& line = *object->get<srcLineSprite>();
    line.SetMapCtrl_SpotRoadInfo(make<MapControl::SpotRoadInfo>());
    line.mfSetITweenSize(0, 0, 0);
    // The second place is straight above the first, hence the angle of 90. The middle between
    // them, (100, 200), is where the road has to end up.
    line.mfSetPos2({100, 100}, {100, 300});
    // Until it is told to appear, the road has no height and so cannot be seen.
    EXPECT_EQ(object->localScale().y, 0);
    EXPECT_NEAR(object->localEulerAngles().z, 90, 0.01f);
    line.SetState(srcLineSprite::STATE::QAA_DISP, say("grown"));
    // Growing starts at the first place and shifts the road's own position to the middle, so that
    // its near end seems to stay where it is.
    EXPECT_EQ(object->localPosition(), Vec3(100, 100, 0));
    frames(1);
    EXPECT_EQ(took(), Lines{"grown"});
    EXPECT_EQ(object->localPosition(), Vec3(100, 200, 0));
    EXPECT_EQ(object->localScale(), Vec3(1));
    // With Normal set, the road counts as shown, and the callback has to come without a single
    // frame in between.
    line.GetMapCtrl_SpotRoadInfo()->SetDispType(MapControl::SpotRoadInfo::DispType::Normal);
    line.SetState(srcLineSprite::STATE::QAA_DISP, say("already there"));
    EXPECT_EQ(took(), Lines{"already there"});
}

TEST_F(MapTest, DecorationsFadeInAndOutAndThenTellIt) {
    // The scale is in thousandths, so 500 gives 0.5, and the time is in milliseconds: at 0.2
    // seconds the fade still runs, at 0.3 it is over.
    rows(R"("mstMapGimmick":[{"id":4,"mapId":1,"imageId":9,"scale":500,"actionAnimTime":250}])");
    auto atlas = Atlas::create({}, "Map");
    // The sprite's name is made from imageId, filled up with zeros to six digits.
    atlas->add({.name = "gimmick_000009", .width = 20, .height = 10});
    auto node = make<MapControl::MapGimmickInfo>();
    node->SetMine(4);
    auto& gimmick = terminal.addChild("Gimmick").add<MapGimmickComponent>();
    gimmick.Setup(node, &camera, {atlas}, nullptr);
    EXPECT_EQ(gimmick.mSprite->alpha(), 0);
    EXPECT_EQ(gimmick.mSprite->gameObject().localScale().x, 0.5f);

    using STATE = MapGimmickComponent::STATE;
    gimmick.SetState(STATE::DISP_ANIM, say("shown"));
    frames(0.2);
    EXPECT_TRUE(took().empty());
    frames(0.1);
    EXPECT_EQ(took(), Lines{"shown"});
    EXPECT_EQ(gimmick.mSprite->alpha(), 1);
    // Hiding starts from a decoration that counts as shown, so the node is brought to that state
    // by hand.
    node->SetDispType(MapControl::MapGimmickInfo::DispType::Normal);
    gimmick.SetState(STATE::HIDE_ANIM, say("hidden"));
    frames(0.4);
    EXPECT_EQ(took(), Lines{"hidden"});
    EXPECT_EQ(gimmick.mSprite->alpha(), 0);
    takeLog();
}

TEST_F(MapTest, ADecorationWhoseTimeIsOverGoesAndTakesNoTouch) {
    rows(R"("mstMapGimmick":[{"id":4,"mapId":1,"imageId":9,"scale":1000,"dispCondType":1,"dispCondType2":1,
        "startedAt":0,"endedAt":1700000030,"script":{"touchW":20,"touchH":10}}])");
    terminal.addChild("Steps").add<QuestAfterAction>(); // without it no decoration is open
    auto atlas = Atlas::create({}, "Map");
    atlas->add({.name = "gimmick_000009", .width = 20, .height = 10});
    auto node = make<MapControl::MapGimmickInfo>();
    node->SetMine(4);
    node->SetDispType(MapControl::MapGimmickInfo::DispType::Normal);
    auto& gimmick = terminal.addChild("Gimmick").add<MapGimmickComponent>();
    gimmick.Setup(node, &camera, {atlas}, nullptr);
    frames(1);
    EXPECT_EQ(gimmick.mSprite->alpha(), 1);
    // The clock jumps from 30 seconds before endedAt to 60 seconds after it.
    NetworkManager::setServerTime(1'700'000'090);
    frames(1);
    EXPECT_EQ(gimmick.mSprite->alpha(), 0);
    // The script's touchW and touchH give the decoration a place to be touched, and that has to go
    // together with the picture.
    EXPECT_FALSE(gimmick.get<Collider>()->isEnabled());
    EXPECT_EQ(node->GetDispType(), MapControl::MapGimmickInfo::DispType::None); // or it would go again each minute
    takeLog();
}

TEST_F(MapTest, TheServantSlidesInAndTurnsRound) {
    auto& figure = *terminal.get<TerminalSceneComponent>()->TerminalServant();
    figure.SlideIn(say("lost")); // nobody is there yet
    frames(0.2);
    EXPECT_FALSE(figure.IsMoving());
    figure.Setup(nullptr, 0, say("ready"));
    figure.SlideIn(say("in"));
    // The first slide still runs, so this call is dropped together with its callback.
    figure.SlideIn(say("ignored"));
    frames(0.05);
    // Turning round in the middle of the way in drops the callback of that slide: the record below
    // holds "out" but no "in".
    figure.SlideOut(say("out"));
    frames(2);
    EXPECT_EQ(took(), (Lines{"ready", "out"}));
    EXPECT_EQ(figure.gameObject().localPosition().x, StandFigureSlideComponent::FRAME_OUT_POS_X);
    figure.SlideIn(say("in"));
    frames(0.05);
    // Ending a slide early puts the figure where the slide was going and still tells its end.
    figure.EndSlide(); // as the way into a war begins
    EXPECT_EQ(took(), Lines{"in"});
    EXPECT_EQ(figure.gameObject().localPosition().x, StandFigureSlideComponent::FRAME_IN_POS_X);
}
