// Draws for real, in a window that nobody sees.
#include "engine/core/content.h"
#include "engine/core/test_log.h"
#include "engine/scene/layout.h"
#include "engine/view/canvas.h"
#include "engine/view/debug_overlay.h"
#include "engine/view/demo.h"
#include "engine/view/graphic_setting.h"
#include "engine/view/light.h"
#include "engine/view/particles.h"
#include "engine/view/test_drawing.h"
#include "engine/view/test_finger.h"
#include "engine/view/texture_stream.h"
#include "engine/view/texture_widget.h"
#include <SDL.h>
#include <gtest/gtest.h>
#include <thread>

using namespace engine;

// Counts what passes through the operator new below. Where the address sanitizer is on, that
// operator is left out, the count stays 0 and comparisons of it always hold.
static size_t allocations = 0;
#if !__has_feature(address_sanitizer) // it counts for itself
// Array new ends here too, as the standard one calls this. Memory comes from malloc, so both forms
// of delete below have to give it back with free.
void* operator new(size_t size) {
    ++allocations;
    if (auto memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }
#endif

struct Drawing : testing::Test {
    // A member, so that it is there before the constructor's body opens the window and until after
    // the destructor's has closed it.
    DrawsUnseen unseen;
    Drawing() { Window::open(256, 144, "test"); }
    // The scene is emptied while the window is still open. The screen size is shared by the whole
    // program, so it is put back for whatever runs next.
    ~Drawing() override {
        world().clear();
        Window::close();
        Screen::size(1024, 576);
    }
    GameObject& scene = world().addRoot(new GameObject("scene"));
    // Each step is a sixtieth of a second, so 60 of them stand for one second of play without
    // waiting for it.
    static void frames(int32_t n) {
        while (n--) Window::step(1.0 / 60);
    }
    static Tint pixel(const Pixels& p, int32_t x, int32_t y) { // from the lower left corner
        // Rows lie from the bottom up with four bytes a pixel: in a picture 256 wide, (20, 70)
        // begins at (70 * 256 + 20) * 4 = 71760.
        auto at = &p.rgba[size_t(y * p.width + x) * 4];
        return {at[0], at[1], at[2], at[3]};
    }
    // Takes window pixels, 256 by 144, while pictures are placed in units of 1024 by 576 around
    // the middle. Four units make a pixel: x = 256 in the layout is 128 + 64 = 192 here.
    static Tint seen(int32_t x, int32_t y) { return pixel(graphics().read(nullptr), x, y); }
    static Ptr<Texture> plain(Tint c) { return Texture::fromPixels({1, 1, {c.r, c.g, c.b, c.a}}); }
    TextureWidget& picture(GameObject& parent, Ptr<Texture> texture, Vec2 at, Vec2 size) {
        auto& o = parent.addChild("picture");
        o.localPosition(Vec3(at, 0));
        o.size = size;
        auto& widget = o.add<TextureWidget>();
        widget.mainTexture(texture);
        return widget;
    }
};
// Allows 3 of 255 for rounding, which may differ between renderers. Alpha is not compared.
static void expectNear(Tint a, Tint b, const char* what) {
    EXPECT_NEAR(a.r, b.r, 3) << what;
    EXPECT_NEAR(a.g, b.g, 3) << what;
    EXPECT_NEAR(a.b, b.b, 3) << what;
}

TEST_F(Drawing, ARestingScreenDrawsAndAllocatesNothing) {
    auto& demo =
        world().addRoot(&buildTree(readLayout(readContent("scenes/DemoScene.txt"), "DemoScene.txt"), "DemoScene"));
    // They turn in each frame, and the screen would never come to rest.
    for (auto light : demo.allBelow<DemoTwinkle>()) light->isEnabled(false);
    frames(1);
    // The bound ends the loop even if a picture never arrives.
    for (int32_t i = 0; !Texture::areAllLoaded() && i < 5000; ++i) frames(1); // the clock waits for them
    // One second, long enough for the question that DemoRoot asks at the start to open fully,
    // which takes a sixth of one.
    frames(60);
    double inside = graphics().secondsInside();
    auto before = allocations;
    frames(30);
    EXPECT_EQ(allocations, before);
    EXPECT_EQ(graphics().secondsInside(), inside);
    // A visible change has to raise the time again. Otherwise the equality above might just mean
    // that nothing is measured.
    demo.getBelow<DemoRoot>()->OnClickCancel();
    frames(1);
    EXPECT_GT(graphics().secondsInside(), inside);
}

// May be called from another thread: SDL locks its queue and copies the event, so the local one
// can go.
static void happens(uint32_t type, uint8_t what = 0) {
    SDL_Event event{.window = {.type = type, .event = what}};
    SDL_PushEvent(&event);
}
TEST_F(Drawing, AMinimizedGameStandsStillUntilItIsSeenAgain) {
    auto& shown = picture(scene, plain({255, 0, 0, 255}), {}, {1024, 576});
    frames(2);
    happens(SDL_WINDOWEVENT, SDL_WINDOWEVENT_MINIMIZED);
    frames(1);
    auto time = world().clock.time;
    auto frame = world().clock.frame;
    double inside = graphics().secondsInside();
    // Gives the window something new to draw, so that an unchanged drawing time shows that drawing
    // was held back and not merely needless.
    shown.colour({0, 0, 1, 1});
    // Window::run does not return by itself, so somebody else has to close the window while it
    // runs. The jthread is joined at the end of the test.
    std::jthread player([=] {
        std::this_thread::sleep_for(std::chrono::milliseconds(350));
        happens(SDL_WINDOWEVENT, SDL_WINDOWEVENT_CLOSE); // and he closes it there
    });
    Window::run();
    EXPECT_EQ(world().clock.time, time);
    // In 350 milliseconds a game at 60 frames a second would make 21; at most 6 are allowed here.
    EXPECT_LE(world().clock.frame, frame + 6);
    EXPECT_EQ(graphics().secondsInside(), inside);
    happens(SDL_WINDOWEVENT, SDL_WINDOWEVENT_RESTORED);
    frames(1);
    // Both had stood still, so any growth comes from the frame after the window was restored.
    EXPECT_GT(world().clock.time, time);
    EXPECT_GT(graphics().secondsInside(), inside);
}

TEST_F(Drawing, ARestingScreenMakesFewerFrames) {
    picture(scene, plain({255, 0, 0, 255}), {}, {1024, 576});
    frames(2);
    auto frame = world().clock.frame;
    std::jthread player([] {
        std::this_thread::sleep_for(std::chrono::seconds(2));
        happens(SDL_WINDOWEVENT, SDL_WINDOWEVENT_CLOSE);
    });
    Window::run();
    // Two seconds pass. The bound allows one second at the full rate before the screen counts as
    // resting, and two at the resting rate.
    EXPECT_LE(world().clock.frame, frame + Window::frameRate() + 2 * Window::RestingFrameRate);
}

TEST_F(Drawing, OfWhatNobodySeesTheOldestGoesFirst) {
    auto& stream = TextureStream::get();
    // Just the addresses matter, as keys for the stream; the number of an owner is its distance
    // from the first.
    std::array<char, 5> owners{};
    std::string gone;
    for (auto& owner : owners) {
        auto number = std::to_string(&owner - owners.data());
        // Two owners fill the budget, so from the third on there is too much.
        stream.keep(&owner, TextureStream::Budget / 2, [&gone, number] { gone += number; });
        for (int32_t i = 0; i < 3; ++i) {
            frames(1);
            stream.beginPicture();
            // Owner 0 is the oldest but seen in every picture, which makes owner 1 the oldest that
            // nobody sees.
            stream.see(&owners[0]); // although it came first
        }
    }
    EXPECT_EQ(gone, "1");
    // The stream outlives this test, while its callbacks refer to gone and its keys to owners.
    // They have to be released before those locals end.
    for (auto& owner : owners) stream.release(&owner);
}

// The other thread hands them over meanwhile. Mesa's software renderer, which runs these tests, died of it.
TEST_F(Drawing, PicturesArriveWhileOthersAreDrawn) {
    // A hundred textures of their own, overlapping, keep the drawing busy while the loader
    // delivers.
    for (int32_t i = 0; i < 100; ++i) picture(scene, plain({0, 0, uint8_t(i)}), {float(i), 0}, {90, 70});
    auto& changing = picture(scene, nullptr, {}, {1024, 576});
    auto file = writePicture({512, 256, std::vector<uint8_t>(512 * 256 * 4, 255)});
    for (int32_t i = 0; i < 80; ++i) {
        // A new picture is asked for in each frame without waiting for the last, so loading and
        // drawing overlap 80 times.
        changing.mainTexture(Texture::fromFile(file));
        frames(1);
    }
    while (!Texture::areAllLoaded()) frames(1);
    // The loop ends when the picture is loaded; one more frame makes sure that it is drawn.
    frames(1);
    expectNear(seen(128, 72), {255, 255, 255}, "the last one");
}

TEST_F(Drawing, AMaskThatComesLateIsSeenOnARestingScreen) {
    auto& masked = picture(scene, nullptr, {}, {1024, 576});
    masked.material(Material::create(Shader::find("Custom/SpriteWithMask")));
    masked.material()->mainTexture(plain({255, 0, 0}));
    // Large, so that it is still on its way after the two frames below.
    auto mask = writePicture({2048, 1024, std::vector<uint8_t>(2048 * 1024 * 4, 255)});
    masked.material()->texture("_MaskTex", Texture::fromFile(mask));
    frames(2); // asks for it
    // If the mask were already there, the rest would prove nothing, so the test stops here.
    ASSERT_FALSE(Texture::areAllLoaded());
    double inside = graphics().secondsInside();
    while (!Texture::areAllLoaded()) frames(1);
    frames(1);
    // Nobody touched the scene since the time was taken, so the arrival of the mask alone must
    // have caused the drawing.
    EXPECT_GT(graphics().secondsInside(), inside);
}

// What somebody fetches for later may be large. What is seen on a resting screen stays all the same.
TEST_F(Drawing, PicturesThatAreAskedForAheadTakeNoneFromTheScreen) {
    auto file = writePicture({2048, 2048, std::vector<uint8_t>(2048 * 2048 * 4, 255)}); // more than the budget
    auto seen = Texture::fromFile(file);
    picture(scene, seen, {}, {1024, 576});
    while (!seen->handle()) frames(1);
    // The picture has to have been drawn before the others are asked for, or it would not count as
    // seen.
    frames(2);
    std::vector<Ptr<Texture>> ahead;
    for (int32_t i = 0; i < 3; ++i) ahead.push_back(Texture::fromFile(file));
    // A texture has no handle until it has arrived. Waiting for the three at once makes their
    // memory count together against the one on the screen.
    auto isComing = [](auto& texture) { return !texture->handle(); };
    while (std::ranges::count_if(ahead, isComing)) frames(1);
    EXPECT_TRUE(seen->handle());
}

// A panel's faces and signs are there before the ground that appears with it.
TEST_F(Drawing, SmallPicturesDoNotWaitForLargeOnes) {
    auto white = [](int32_t size) { // each a file of its own
        return Texture::fromFile(writePicture({size, size, std::vector<uint8_t>(size_t(size * size) * 4, 255)}));
    };
    // The large ones cover the left half and are asked for first; the small one has the right half
    // to itself, so its pixel cannot be white because of them.
    for (int32_t i = 0; i < 4; ++i) picture(scene, white(2048), {-256, 0}, {512, 576});
    picture(scene, white(64), {256, 0}, {512, 576});
    for (int32_t i = 0; seen(192, 72).r < 250 && i < 5000; ++i) frames(1);
    // The small one is seen while something else is still loading, so it did not wait its turn.
    EXPECT_FALSE(Texture::areAllLoaded());
}

TEST_F(Drawing, WidgetsAreSeenWhereTheyStandInTheirColours) {
    picture(scene, plain({255, 0, 0}), {-256, 0}, {512, 576});
    // Alpha 128 of 255 times the widget's 0.5 is about a quarter: 255 * 0.75 = 191 of the red
    // stays and 255 * 0.25 = 64 of the green is added.
    picture(scene, plain({0, 255, 0, 128}), {0, 0}, {200, 576}).colour({1, 1, 1, 0.5f});
    frames(2);
    expectNear(seen(20, 70), {255, 0, 0}, "red");
    expectNear(seen(120, 70), {191, 64, 0}, "green over red, a quarter seen");
    expectNear(seen(240, 70), {0, 0, 0}, "nothing");
}

struct Overlaid : Component {
    bool isPressed = false;
    void update() override {
        DebugOverlay::box(0, 0, 256, 50, {1, 0, 0, 1});
        // The button is true for a single frame, so the answer is kept with |= until the test
        // looks at it.
        isPressed |= DebugOverlay::button(10, 100, 40, 30, "log");
    }
    COMPONENT(Overlaid)
};
FIELDS(Overlaid)

TEST_F(Drawing, DeveloperBoxesLieOverEverythingAndAreGoneWhenNobodyAsks) {
    picture(scene, plain({0, 0, 255}), {0, 0}, {1024, 576});
    auto& overlaid = scene.add<Overlaid>();
    frames(3);
    // The box reaches 50 pixels down, which leaves 94 and above counted from below: 130 lies in it
    // and 60 does not.
    expectNear(seen(128, 130), {255, 0, 0}, "at the top");
    expectNear(seen(128, 60), {0, 0, 255}, "below");
    // Counted from below, so 144 - 30 = 114 from the top, inside the button's 100 to 130; x = 30
    // lies in its 10 to 50.
    Input::press(0, {30, 30});
    frames(1);
    Input::lift(0, {30, 30});
    frames(2);
    EXPECT_TRUE(overlaid.isPressed);
    // A disabled component gets no update, so nobody asks for the box any more.
    overlaid.isEnabled(false);
    frames(2);
    expectNear(seen(128, 130), {0, 0, 255}, "gone");
}

TEST_F(Drawing, CamerasDrawTheirLayersIntoTextures) {
    auto target = RenderTexture::create(64, 64);
    auto& o = scene.addChild("camera");
    auto& camera = o.add<Camera>();
    camera.isStraight(true);
    // Half the height of the view: 20 units on 64 pixels, 3.2 pixels a unit. The quad, 10 wide,
    // covers the pixels from 16 to 48.
    camera.straightSize(10);
    camera.target(target);
    camera.clear(Camera::Clear::Colour);
    camera.background({0, 0, 1, 1});
    int32_t layer = layerOf("Figures");
    // Layers are bits, so this camera sees the shape's layer and no other.
    camera.layers(1u << layer);
    auto& shape = scene.addChild("shape");
    shape.layer(layer);
    shape.add<MeshFilter>().sharedMesh(Mesh::quad({10, 20}));
    auto& renderer = shape.add<MeshRenderer>();
    renderer.sharedMaterial(Material::create(Shader::find("Custom/SoftEdgeUnlitCutZ")));
    renderer.material()->colour({1, 1, 0, 1});
    picture(scene, target, {0, 0}, {576, 576});
    frames(3);
    auto drawn = target->pixels();
    expectNear(pixel(drawn, 32, 32), {255, 255, 0}, "the shape");
    expectNear(pixel(drawn, 5, 32), {0, 0, 255}, "the background");
    expectNear(seen(128, 72), {255, 255, 0}, "the texture on the screen");
    SceneLight::ambient({0.5f, 0.5f, 0.5f, 1});
    frames(2);
    expectNear(seen(128, 72), {128, 128, 0}, "in half the light");
    // The light is shared and not part of the scene, so it is put back before the fog is measured.
    SceneLight::ambient(Colour(1));
    // The shape lies at distance 1, with fog from 0 to 2 and density 0.5. Linear leaves (2 - 1) /
    // 2, or 128; exponential e^-0.5 = 0.607, or 155; squared e^-0.25 = 0.779, or 199.
    for (auto [mode, red] : {std::pair(Fog::Mode::Linear, uint8_t(128)),
                             {Fog::Mode::Exponential, 155},
                             {Fog::Mode::ExponentialSquared, 199}}) {
        SceneLight::fog({true, {0, 0, 0, 1}, 0, 2, mode, 0.5f});
        frames(2);
        expectNear(seen(128, 72), {red, red, 0}, "in fog");
    }
    SceneLight::fog({});
    auto& mask = scene.addChild("mask");
    mask.layer(layer);
    mask.localScale({10, 1000, 1});
    auto& shaped = mask.add<SpriteMask>();
    // Two pixels at two a unit are one unit wide, ten after scaling. The opaque left half spans -5
    // to 0 and the clear right half 0 to 5, so pixels 24 and 40 fall on either side.
    shaped.texture(Texture::fromPixels({2, 1, {255, 255, 255, 255, 0, 0, 0, 0}}));
    shaped.pixelsPerUnit(2);
    // Below the shape's order, because the mask has to be drawn before what it cuts.
    shaped.sortingOrder(-1);
    renderer.material()->shader(Shader::find("Custom/Sprite-ScriptActionFigureNormal"));
    renderer.material()->whole("_StencilComp", 4);
    frames(2);
    drawn = target->pixels();
    expectNear(pixel(drawn, 24, 32), {255, 255, 0}, "inside the mask");
    expectNear(pixel(drawn, 40, 32), {0, 0, 255}, "outside");
}

TEST_F(Drawing, ACameraMayPutTheNearerInFront) {
    auto& near = picture(scene, plain({255, 0, 0}), {0, 0}, {400, 400});
    near.gameObject().localPosition({0, 0, -5});
    auto& far = picture(scene, plain({0, 0, 255}), {0, 0}, {400, 400});
    // By depth the higher one is drawn later and covers the other, although it stands further
    // away. The two orders therefore give different colours.
    far.depth(9);
    auto& camera = scene.addChild("camera").add<Camera>();
    camera.isStraight(true);
    frames(3);
    expectNear(seen(128, 72), {0, 0, 255}, "by depth");
    camera.isByDistance(true);
    frames(2);
    expectNear(seen(128, 72), {255, 0, 0}, "by distance");
}

TEST_F(Drawing, EffectsSeeTheWholePictureOfTheirCamera) {
    picture(scene, plain({200, 100, 0}), {0, 0}, {1024, 576});
    auto& camera = scene.addChild("camera").add<Camera>();
    camera.isStraight(true);
    auto grey = Material::create(Shader::find("Hidden/Grayscale Effect"));
    camera.effects.push_back(
        [&](RenderTexture& source, RenderTexture* destination) { graphics().copy(&source, destination, grey); });
    int32_t after = 0;
    camera.afterDraw.push_back([&](Camera&) { ++after; });
    frames(3);
    // The usual weights for brightness give 200 * 0.299 + 100 * 0.587 = 118.5.
    expectNear(seen(100, 70), {118, 118, 118}, "grey");
    EXPECT_GE(after, 3);
}

TEST_F(Drawing, EveryShaderCompilesAndDraws) {
    auto texture = plain({255, 255, 255});
    auto& widget = picture(scene, texture, {0, 0}, {1024, 576});
    for (std::string name :
         {"Unlit/Transparent Colored", "Unlit/Color", "Custom/SpriteWithMask", "Custom/Sprite-MasterFigure",
          "Custom/CutoutDisplayProgress", "Custom/BackFlashSheder", "Custom/SoftEdgeUnlitCutZ",
          "Custom/SoftEdgeUnlitCutZ_Choco", "VDR_CH/AlphaBlendSingle", "VDR_BG_Flow/Watertemp", "Particles/Additive",
          "Hidden/Particle/MultiplyAdd1Pass(Custom)", "Custom/Sprite-ScriptActionEquipNormal2",
          "Custom/Sprite-ScriptActionRenderSepia", "VDR_Noble/GrabPassBlur", "VDR_Battle/Particle/Base",
          "VDR_Battle/Reel", "VDR_Battle/Particle/Clinging"}) {
        // Panels that clip use variants with these endings, so each name has to be found three
        // times.
        for (auto ending : {"", " (SoftClip)", " (TextureClip)"}) {
            auto shader = Shader::find(name + ending);
            // Stops the test at once, as the material below needs a shader.
            ASSERT_TRUE(shader) << name << ending;
            widget.material(Material::create(shader));
            // The frame makes the shader draw; creating the material alone would not show that it
            // works.
            frames(1);
            if (shader->name() == "Custom/SoftEdgeUnlitCutZ (SoftClip)") // nothing clips it outside a panel
                EXPECT_GT(seen(128, 72).r, 100);
        }
    }
    for (auto kind : {"Normal", "Silhouette", "CrossFade", "Cut", "Wipe", "Erasure", "ErasureReverse", "Flash"}) {
        for (auto two : {"", "2"}) {
            widget.material(
                Material::create(Shader::find(std::string("Custom/Sprite-ScriptActionFigure") + kind + two)));
            frames(1);
        }
    }
    auto effect = Material::create(Shader::find("Particles/Additive"));
    // The four are switched on together, so the variant with all of them has to compile.
    for (auto word : {"_customColor0", "_oneValue", "_twoValue0", "_threeValue0"}) effect->keyword(word, true);
    widget.material(effect);
    frames(1);
    for (auto name : {"Hidden/Copy", "Hidden/Grayscale Effect", "Hidden/Blur", "Hidden/Bloom", "Hidden/DepthOfField",
                      "Hidden/Fade", "Hidden/Saturation"}) {
        auto material = Material::create(Shader::find(name));
        auto target = RenderTexture::temporary(16, 16);
        // An effect may have several passes, and each has to be run to be tried.
        for (int32_t pass = 0; pass < material->shader()->passes(); ++pass)
            graphics().copy(texture, target, material, pass);
        RenderTexture::release(target);
    }
    // Whatever was logged on the way makes the test fail, even if the frames went through.
    EXPECT_EQ(takeLog(), "");
}

TEST_F(Drawing, ACutoutUncoversAPictureFromItsEdge) {
    auto& widget = picture(scene, plain({255, 255, 255}), {0, 0}, {1024, 576});
    auto material = Material::create(Shader::find("Custom/CutoutDisplayProgress"));
    widget.material(material);
    // Points that must show the picture and points that must not, on both sides of the middle and
    // well away from the edge, where a soft border could blur the result.
    struct {
        bool isVertical, isProportion;
        std::vector<Vec2> seen, covered;
    } const cases[] = {{false, true, {{20, 72}, {100, 72}}, {{156, 72}, {236, 72}}},
                       {false, false, {{156, 72}, {236, 72}}, {{20, 72}, {100, 72}}},
                       {true, true, {{128, 10}, {128, 50}}, {{128, 94}, {128, 134}}},
                       {true, false, {{128, 94}, {128, 134}}, {{128, 10}, {128, 50}}}};
    for (auto& c : cases) {
        material->whole("_IsVertical", c.isVertical);
        material->whole("_IsProportion", c.isProportion);
        // Turns the direction round: when set, the picture opens from the left or the bottom,
        // otherwise from the right or the top.
        material->number("_DisplayProgress", 0.5f);
        frames(1);
        for (auto at : c.seen) expectNear(seen(int32_t(at.x), int32_t(at.y)), {255, 255, 255}, "uncovered");
        for (auto at : c.covered) expectNear(seen(int32_t(at.x), int32_t(at.y)), {0, 0, 0}, "covered");
    }
}

TEST_F(Drawing, APanelIsCutToTheShapeOfATexture) {
    auto& panel = scene.addChild("panel").add<Panel>();
    panel.gameObject().size = {1024, 576};
    panel.clipping(Panel::Clipping::TextureMask);
    // Both pixels are white and differ in alpha alone, so it is alpha that cuts.
    panel.clipTexture(Texture::fromPixels({2, 1, {255, 255, 255, 255, 255, 255, 255, 0}}));
    // Without it the two pixels would blend into each other across the panel, and there would be
    // no sharp edge in the middle.
    panel.clipTexture()->filter(Texture::Filter::Point);
    picture(panel.gameObject(), plain({255, 0, 0}), {0, 0}, {1024, 576});
    frames(2);
    expectNear(seen(30, 70), {255, 0, 0}, "inside");
    expectNear(seen(220, 70), {0, 0, 0}, "cut away");
}

TEST_F(Drawing, ParticlesAreBornLiveAndDie) {
    auto& system = scene.addChild("sparks").add<ParticleSystem>();
    system.rate = 100;
    system.lifetimeLeast = system.lifetimeMost = 0.5f;
    frames(60);
    // 100 a second that live half a second make 50 at a time. The margin is for births and deaths
    // that fall on whole frames.
    EXPECT_NEAR(system.particleCount(), 50, 5);
    system.stop();
    EXPECT_TRUE(system.isAlive());
    EXPECT_FALSE(system.isEmitting());
    // 40 frames are 0.67 seconds, longer than the 0.5 that the last one born can live.
    frames(40);
    EXPECT_FALSE(system.isAlive());
    EXPECT_TRUE(system.isStopped());
    system.isLooping = false;
    system.duration = 0.2f;
    // With no rate beside the burst, the number of particles is exactly 7.
    system.burst = 7;
    system.rate = 0;
    system.play();
    frames(2);
    EXPECT_EQ(system.particleCount(), 7);
    // One second is more than the duration of 0.2 and the lifetime of 0.5 together.
    frames(60);
    EXPECT_FALSE(system.isAlive());
    // Starts the dead system anew and holds it at 0.1 seconds, when the burst is out and nobody
    // has died yet.
    system.simulate(0.1f);
    EXPECT_TRUE(system.isPaused());
    EXPECT_EQ(system.particleCount(), 7);
}

TEST_F(Drawing, AMapIsDrawnAsTheDeviceCanAfford) {
    using Resolution = ShadowSetting::Resolution;
    world().addRoot(&buildTree(readLayout("map GraphicSetting\n"
                                          "  shadowSettings1 ShadowSetting resolution=Low distanceMax=10\n"
                                          "  shadowSettings2 ShadowSetting resolution=High distanceMax=40\n",
                                          "map.txt"),
                               "map"));
    // The order matters. Medium has no setting and none came before it, so it gives 0; VeryHigh
    // has none either, but keeps the 40 of High.
    for (auto [resolution, distance] : {std::pair(Resolution::Medium, 0),
                                        {Resolution::High, 40},
                                        {Resolution::VeryHigh, 40}, // the setting before
                                        {Resolution::Low, 10}}) {
        ShadowSetting::current = resolution;
        EXPECT_EQ(GraphicSetting::Instance()->ShadowDistanceMax(), distance);
    }
    auto& option = scene.add<RenderOption>();
    option.Setting(RenderOption::Grade::Low);
    // Without a material there is nothing to change, so the low grade is not taken on.
    EXPECT_EQ(option.Setting(), RenderOption::Grade::Normal);
    option.mat = Material::create(Shader::find("Adv/Map/Ground_RIM_LM"));
    option.Setting(RenderOption::Grade::Low);
    // With a material, the low grade exchanges its shader for the simpler one.
    EXPECT_EQ(option.mat->shader()->name(), "Adv/Map/Texture_RIM_LM");
}
