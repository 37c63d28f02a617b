/*
 * Checks widgets, panels, layout, materials, assets and sliders on small trees built under one
 * scene object. Tests of drawing call fill() on the shared canvas by hand and then read its
 * picture or the widgets' places in it, so a change can be judged only after the next fill().
 * World, canvas and screen size are shared by the tests, which is why the fixture puts world and
 * size back at its end.
 */
#include "engine/core/test_log.h"
#include "engine/core/world.h"
#include "engine/scene/layout.h"
#include "engine/view/bars.h"
#include "engine/view/canvas.h"
#include "engine/view/grid.h"
#include "engine/view/label.h"
#include "engine/view/material.h"
#include "engine/view/panel.h"
#include "engine/view/screen.h"
#include "engine/view/sprite.h"
#include "engine/view/ui_root.h"
#include <gtest/gtest.h>

using namespace engine;

struct Widgets : testing::Test {
    GameObject& scene = world().addRoot(new GameObject("scene"));
    // One test changes the screen's size and others count on 1024 x 576, where a unit is a pixel;
    // objects left in the world would be drawn in the next test's picture.
    ~Widgets() override {
        world().clear();
        Screen::size(1024, 576);
    }
    // Puts the component on a new child object. With the size left at zero the widget counts as
    // unsized and answers with its natural size.
    template<class T> T& add(GameObject& parent, const char* name, Vec2 at = {}, Vec2 size = {}) {
        auto& o = parent.addChild(name);
        o.localPosition(Vec3(at, 0));
        o.size = size;
        return o.add<T>();
    }
};

TEST_F(Widgets, AlphaMultipliesDownTheTreeAndZeroHides) {
    auto& panel = add<Panel>(scene, "panel");
    auto& parent = add<Sprite>(panel.gameObject(), "parent", {}, {10, 10});
    auto& child = add<Sprite>(parent.gameObject(), "child", {}, {10, 10});
    panel.alpha(0.5f);
    parent.alpha(0.5f);
    // The child's own alpha is 1, so 1 * 0.5 * 0.5 = 0.25.
    EXPECT_FLOAT_EQ(child.finalAlpha(), 0.25f);
    panel.alpha(0);
    EXPECT_FALSE(child.isVisible());
    Canvas::shared().fill();
    EXPECT_EQ(Canvas::shared().widgetCount(), 0u);
}

TEST_F(Widgets, CornersFollowPivotAndPlace) {
    auto& w = add<Sprite>(scene, "w", {100, 50}, {40, 20});
    w.pivot(Pivot::TopLeft);
    auto corners = w.worldCorners(); // bottom left, top left, top right, bottom right
    // With its pivot at the top left the widget reaches 40 to the right and 20 down from (100,
    // 50), so its bottom left is (100, 30).
    EXPECT_EQ(corners[0], Vec3(100, 30, 0));
    EXPECT_EQ(corners[2], Vec3(140, 50, 0));
    w.pivotKeepingPicture(Pivot::Center);
    EXPECT_EQ(w.worldCorners(), corners);
    // The pivot offset goes from (0, 1) to (0.5, 0.5); times 40 x 20 that is a shift of (20, -10),
    // which takes (100, 50) to (120, 40).
    EXPECT_EQ(w.gameObject().localPosition(), Vec3(120, 40, 0));
}

TEST_F(Widgets, AnAtlasAnswersHonestlyAndAMissingPictureIsToldOnce) {
    auto picture = Texture::fromPixels({8, 8, {}}, "icons");
    auto atlas = Atlas::read("2\nsword 0 0 4 8 0 0 0 0\nbroken line\nshield 4 0 4 4 1 1 1 1\n", picture, "icons");
    // The broken line is passed over without losing the one after it, and the names come sorted,
    // not in the order read.
    EXPECT_EQ(atlas->names(), (std::vector<std::string>{"shield", "sword"}));
    EXPECT_FALSE(atlas->has("bow"));
    auto& sprite = add<Sprite>(scene, "sprite");
    sprite.atlas(atlas);
    sprite.spriteName("sword");
    EXPECT_EQ(sprite.size(), Vec2(2, 4)); // its natural size, in units
    // The sword takes 4 of the picture's 8 pixels in width, so its right edge lies at 4 / 8.
    // Flipping swaps left and right for drawing, which moves this value to the left.
    EXPECT_FLOAT_EQ(sprite.outerUv().right, 0.5f);
    sprite.flip(Flip::Horizontally);
    EXPECT_FLOAT_EQ(sprite.drawingUv().left, 0.5f);
    sprite.spriteName("no_such_sprite");
    EXPECT_TRUE(sprite.isMissing());
    // Takes away what was logged so far, so that the comparison below covers the three fills
    // alone: three fills, one message.
    takeLog();
    for (int32_t i = 0; i < 3; ++i) Canvas::shared().fill();
    EXPECT_EQ(takeLog(), "no picture no_such_sprite\n");
    EXPECT_GT(Canvas::shared().picture().vertices.size(), 4u); // a panel with its name
    sprite.spriteName("");
    Canvas::shared().fill();
    EXPECT_TRUE(Canvas::shared().picture().vertices.empty());
}

TEST_F(Widgets, PanelsCutWhatLiesOutsideAndFadeSoftEdges) {
    auto& panel = add<Panel>(scene, "panel", {100, 0}, {100, 100});
    panel.clipping(Panel::Clipping::SoftClip);
    // Without softness the edge is hard and the cut falls on an exact number.
    panel.clipSoftness({0, 0});
    // The panel is 100 wide around x 100 and shows 50 to 150; the widget is 40 wide around x 150
    // and spans 130 to 170.
    auto& w = add<Sprite>(panel.gameObject(), "w", {50, 0}, {40, 40}); // half of it sticks out on the right
    w.spriteName("white00");
    auto right = [] {
        // An empty picture yields minus infinity, so it can't pass for a well cut one.
        float most = -INFINITY;
        for (auto& v : Canvas::shared().picture().vertices) most = std::max(most, v.place.x);
        return most;
    };
    Canvas::shared().fill();
    EXPECT_FLOAT_EQ(right(), 150);
    // The offset moves the visible region but not the panel's children: it now shows 60 to 160,
    // while the widget still ends at 170.
    panel.clipOffset({10, 0});
    Canvas::shared().fill();
    EXPECT_FLOAT_EQ(right(), 160);
    panel.clipOffset({0, 0});
    // Turned by 45 degrees, the widget's corner would reach 150 + 28.3 = 178.3. The cut now
    // crosses slanted edges, where rounding enters, hence the tolerance.
    w.gameObject().localEulerAngles({0, 0, 45});
    Canvas::shared().fill();
    EXPECT_NEAR(right(), 150, 0.01);
    panel.clipSoftness({20, 0});
    Canvas::shared().fill();
    for (auto& v : Canvas::shared().picture().vertices) {
        // Alpha falls from 1 at x 130 to 0 at x 150, so a vertex at 140 should have 0.5. The
        // tolerance covers colours kept in whole steps of 1 / 255.
        float wanted = std::clamp((150 - v.place.x) / 20, 0.0f, 1.0f);
        EXPECT_NEAR(v.colour.a / 255.0f, wanted, 0.02) << v.place.x;
    }
    panel.clipping(Panel::Clipping::ConstrainButDontClip);
    Canvas::shared().fill();
    // The turned corner at about 178 is back, so nothing was cut.
    EXPECT_GT(right(), 170);
}

TEST_F(Widgets, PanelDepthThenWidgetDepthThenTheTreeDecideWhatLiesInFront) {
    auto& low = add<Panel>(scene, "low");
    auto& inner = add<Panel>(low.gameObject(), "inner"); // its depth decides, not its place
    auto& high = add<Panel>(scene, "high");
    low.depth(10);
    inner.depth(-100000);
    high.depth(5);
    std::vector<std::pair<Widget*, std::string>> all;
    auto sprite = [&](Panel& panel, const char* name, int32_t depth) {
        auto& w = add<Sprite>(panel.gameObject(), name, {}, {10, 10});
        w.spriteName("white00");
        w.depth(depth);
        all.emplace_back(&w, name);
    };
    sprite(low, "low 2", 2);
    sprite(low, "low 1a", 1);
    // Same panel and same depth as the one before: here the order in the tree decides.
    sprite(low, "low 1b", 1);
    // A widget's depth counts only inside its panel. Even 9000 stays behind everything else,
    // because the panel's own depth is -100000.
    sprite(inner, "inner 9", 9000);
    sprite(high, "high 3", 3);
    auto order = [&] {
        // The fill must come before the sort, since it gives the widgets the places that the sort
        // reads.
        Canvas::shared().fill();
        std::ranges::sort(all, {}, [](auto& w) { return w.first->renderQueue(); });
        std::string names;
        for (auto& [widget, name] : all) names += name + ", ";
        return names;
    };
    EXPECT_EQ(order(), "inner 9, high 3, low 1a, low 1b, low 2, ");
    high.depth(11);
    EXPECT_EQ(order(), "inner 9, low 1a, low 1b, low 2, high 3, ");
}

TEST_F(Widgets, WhatComesGoesOrChangesPlacesShowsInTheNextPicture) {
    std::string seen;
    auto sprite = [&](GameObject& parent, const char* name) -> Sprite& {
        auto& w = add<Sprite>(parent, name, {}, {10, 10});
        w.spriteName("white00");
        // Each widget adds its name as it is filled, so the string shows both who was drawn and in
        // which order. The string is held by reference and must outlive the last fill.
        w.afterFill = [&seen, name](Widget&, Geometry&) { seen += name; };
        return w;
    };
    auto picture = [&] {
        seen.clear();
        Canvas::shared().fill();
        return seen;
    };
    // Added before a and b, so whatever is put into it later is still drawn ahead of them.
    auto& group = scene.addChild("group");
    auto &a = sprite(scene, "a"), &b = sprite(scene, "b");
    EXPECT_EQ(picture(), "ab");
    sprite(group, "c");
    EXPECT_EQ(picture(), "cab");
    group.isActive(false);
    EXPECT_EQ(picture(), "ab");
    b.gameObject().siblingIndex(0);
    EXPECT_EQ(picture(), "ba");
    // The group is inactive at this point, so a vanishes with its move and comes back, behind c,
    // once the group is active.
    a.gameObject().parent(&group);
    EXPECT_EQ(picture(), "b");
    group.isActive(true);
    b.isEnabled(false);
    EXPECT_EQ(picture(), "ca");
    b.isEnabled(true);
    // Destroys at once instead of at the frame's end, because the next fill comes without a frame
    // between.
    destroyNow(&a);
    EXPECT_EQ(picture(), "bc");
    destroyNow(&group);
    EXPECT_EQ(picture(), "b");
}

TEST_F(Widgets, ARestingTextStaysAsItIsAndEachChangeShowsAtOnce) {
    auto& label = add<Label>(scene, "label", {}, {200, 40});
    label.text("Spring");
    // Boils the picture down to one position and one colour number per vertex. Place and texture
    // coordinates are added together, so a change in either shows; blue is left out of the colour.
    auto picture = [] {
        Canvas::shared().fill();
        std::vector<std::pair<Vec2, uint32_t>> corners;
        for (auto& v : Canvas::shared().picture().vertices)
            corners.emplace_back(Vec2(v.place) + v.uv,
                                 uint32_t(v.colour.r) << 16 | uint32_t(v.colour.g) << 8 | v.colour.a);
        return corners;
    };
    auto before = picture();
    // Six letters with four corners each.
    EXPECT_EQ(before.size(), 24u);
    // The changes build on one another, so their order matters: the gradient's colour shows only
    // with the gradient on, the distance only with an effect.
    std::pair<const char*, std::function<void()>> changes[] = {
        {"nothing", [] {}},
        {"text", [&] { label.text("Summer"); }},
        {"colour", [&] { label.colour({1, 0, 0, 1}); }},
        {"size", [&] { label.fontSize(12); }},
        {"place", [&] { label.gameObject().localPosition({30, 0, 0}); }},
        {"scale", [&] { scene.localScale(Vec3(2)); }},
        {"pivot", [&] { label.pivot(Pivot::Left); }},
        {"gradient", [&] { label.hasGradient(true); }},
        {"its colour", [&] { label.gradientTop({0, 1, 0, 1}); }},
        {"effect", [&] { label.effect(Label::Effect::Shadow); }},
        {"its distance", [&] { label.effectDistance({5, 5}); }},
    };
    for (auto& [what, change] : changes) {
        change();
        auto now = picture();
        EXPECT_EQ(now == before, what == std::string("nothing")) << what;
        // Repeated fills give the next round a settled picture to compare with; one more fill must
        // then leave it the same.
        for (int32_t i = 0; i < 3; ++i) before = picture(); // a new scale settles in the next one
        EXPECT_EQ(before, picture()) << what;
    }
}

TEST_F(Widgets, TheWholeDesignFitsOnEveryScreen) {
    auto& root = scene.add<UIRoot>();
    struct {
        // A screen narrower than the design, such as 1024 x 768, gets more units in height so the
        // width still fits; a wider one stays at 576.
        int32_t width, height, units;
    } screens[] = {{1024, 576, 576}, {2048, 1152, 576}, {1024, 768, 768}, {2000, 576, 576}};
    for (auto& s : screens) {
        Screen::size(s.width, s.height);
        EXPECT_EQ(root.activeHeight(), s.units);
        EXPECT_FLOAT_EQ(root.pixelSizeAdjustment(), float(s.units) / float(s.height));
    }
}

TEST_F(Widgets, GridsAndTablesPlaceShownChildren) {
    auto& grid = add<Grid>(scene, "grid");
    grid.maxPerLine = 2;
    grid.cellWidth = 100;
    grid.cellHeight = 50;
    for (auto name : {"c", "a", "b", "d"}) add<Sprite>(grid.gameObject(), name, {}, {10, 10});
    // A hidden child takes no cell. In alphabetical order a and c fill the first line of two, and
    // d starts the second, 50 lower.
    grid.gameObject().child("b")->isActive(false);
    grid.sorting = Sorting::Alphabetic;
    grid.reposition();
    auto at = [&](GameObject& o, const char* name) { return Vec2(o.child(name)->localPosition()); };
    EXPECT_EQ(at(grid.gameObject(), "a"), Vec2(0, 0));
    EXPECT_EQ(at(grid.gameObject(), "c"), Vec2(100, 0));
    EXPECT_EQ(at(grid.gameObject(), "d"), Vec2(0, -50));

    auto& table = add<Table>(scene, "table");
    table.columns = 1;
    table.padding = {0, 5};
    for (float height : {40.0f, 20.0f})
        add<Sprite>(table.gameObject(), height > 30 ? "tall" : "flat", {}, {30, height}).pivot(Pivot::TopLeft);
    table.reposition();
    EXPECT_EQ(at(table.gameObject(), "tall"), Vec2(0, -5));
    // Padding applies above and below each row: 5 + 40 + 5 for the tall one, then 5 above the flat
    // one, makes 55.
    EXPECT_EQ(at(table.gameObject(), "flat"), Vec2(0, -55));
}

TEST_F(Widgets, MaterialsKeepValuesAcrossShadersAndUnknownShadersAreNothing) {
    EXPECT_FALSE(Shader::find("Custom/NoSuchThing"));
    auto soft = Shader::find("Custom/SoftEdgeUnlitCutZ (SoftClip)");
    ASSERT_TRUE(soft);
    EXPECT_TRUE(soft->has("_PanelSpaceMatrix"));
    EXPECT_TRUE(soft->has("_AddColor"));
    auto figure = Material::create(Shader::find("Custom/Sprite-ScriptActionFigureNormal2"));
    EXPECT_TRUE(figure->has("_SubTex"));
    EXPECT_FALSE(figure->has("_Volume"));
    EXPECT_EQ(figure->colour("_FilterColor"), Colour(1)); // the shader's standard
    figure->colour("_FilterColor", {1, 0, 0, 1});
    figure->textureOffset("_MainTex", {0.5f, 0});
    auto copy = Material::copy(*figure);
    // Values belong to the material, not the shader: what was set before the change must still be
    // there after it.
    copy->shader(Shader::find("Custom/Sprite-ScriptActionFigureWipe"));
    EXPECT_EQ(copy->colour("_FilterColor"), Colour(1, 0, 0, 1));
    EXPECT_EQ(copy->textureOffset(Material::MainTexture), Vec2(0.5f, 0));
    auto before = copy->version();
    copy->colour("_FilterColor", {1, 0, 0, 1});
    EXPECT_EQ(copy->version(), before); // nothing changed: nothing is drawn
}

TEST_F(Widgets, AssetsLiveAsLongAsSomebodyHoldsThem) {
    auto texture = Texture::fromPixels({2, 2, {}}, "held");
    auto material = Material::create(Shader::find("Unlit/Transparent Colored"));
    material->mainTexture(texture);
    // Nobody keeps the result, yet the asset stays listed until releaseUnusedAssets() runs, as the
    // count of 1 below shows.
    Texture::fromPixels({2, 2, {}}, "lost");
    auto find = [](std::string_view name) {
        return std::ranges::count(Asset::all(), name, [](auto a) -> std::string_view { return a->name(); });
    };
    EXPECT_EQ(find("lost"), 1);
    // Drops the test's own hold, which leaves the material as the texture's holder.
    texture = nullptr;
    releaseUnusedAssets();
    EXPECT_EQ(find("lost"), 0);
    EXPECT_EQ(find("held"), 1); // by the material
    material = nullptr;
    releaseUnusedAssets();
    EXPECT_EQ(find("held"), 0);

    destroy(Texture::fromPixels({2, 2, {}}, "gone already")); // at the frame's end, but nobody holds it now
    releaseUnusedAssets();
    EXPECT_EQ(find("gone already"), 0);
    // Runs the frame's end, where the destroy() above falls due for an asset that has already been
    // released.
    world().frame(0.1);
}

TEST_F(Widgets, BarsHaveStepsAndTellOnlyChanges) {
    auto& bar = add<Slider>(scene, "bar", {}, {200, 20});
    int32_t changes = 0;
    bar.onChange.add([&] { ++changes; });
    bar.numberOfSteps(5);
    bar.value(0.6f);
    // Five steps are 0, 0.25, 0.5, 0.75 and 1. Both 0.6 and 0.52 land on 0.5, so the second call
    // changes nothing and isn't told.
    EXPECT_FLOAT_EQ(bar.value(), 0.5f);
    bar.value(0.52f);
    EXPECT_EQ(changes, 1);
    bar.value(NAN);
    EXPECT_EQ(bar.value(), 0);
    bar.numberOfSteps(0);
    // The bar is 200 wide around x 512 and runs from 412 to 612. At 562 it is 150 / 200 = 0.75
    // full, or 0.25 when counted from the right.
    EXPECT_NEAR(bar.valueAt({512 + 50, 288}), 0.75, 0.01);
    bar.fillDirection(ProgressBar::FillDirection::RightToLeft);
    EXPECT_NEAR(bar.valueAt({512 + 50, 288}), 0.25, 0.01);
}
