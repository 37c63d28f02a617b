/*
 * Puts the layered figures, story pictures and widget meshes into a small scene and reads back
 * what they would draw. Each test hangs a component under the fixture's root, feeds it blank
 * textures and, where faces matter, rows of master data, then compares meshes, materials and
 * colours. Fades and moves advance by frames(), so their values come out at known fractions. The
 * expected coordinates include the renderers' own margins, so a change to the mesh layout shows up
 * here first.
 */
#include "engine/core/test_log.h"
#include "engine/core/world.h"
#include "engine/view/screen.h"
#include "game/figure/ex_ui_mesh_renderer.h"
#include "game/figure/stand_figure_render.h"
#include "game/figure/story_image.h"
#include "game/masterdata/test_tables.h"
#include <gtest/gtest.h>

using namespace game;

// Four zero bytes a pixel are enough: the tests compare which texture is used and where, not its
// pixels.
static Ptr<Texture> sheet(int32_t size) {
    return Texture::fromPixels({size, size, std::vector<uint8_t>(size_t(size * size * 4))});
}
// Scales to 1024 whatever the real size of the texture, so a pixel of a 512 sheet counts as 2.
static Vec2 corner(const Ptr<MeshFilter>& filter, size_t i) { return filter->sharedMesh()->uv[i] * 1024.0f; }

// Counts the messages that reach it by name, such as the "Ended" handed to a move together with
// its target.
struct Receiver : Component {
    int32_t calls = 0;
    void Ended() { ++calls; }
    COMPONENT(Receiver)
};
FIELDS(Receiver)
CALLABLE(Receiver, Ended)

struct Figures : testing::Test {
    // A destructor's body runs before its members go, so the world is cleared while the tables
    // still exist.
    ~Figures() override { world().clear(); }
    TestTables tables;
    // Members are initialised in the order of their declaration, so the scene has to stay above
    // the receiver that hangs from it.
    GameObject& scene = world().addRoot(new GameObject("scene"));
    Receiver& receiver = scene.addChild("receiver").add<Receiver>();
    template<class T> T& add() { return scene.addChild("picture").add<T>(); }
    static void frames(int32_t n, double seconds = 0.1) {
        while (n-- > 0) world().frame(seconds);
    }
    static Colour colourOf(const PictureRender& figure) { return figure.bodyRenderer->sharedMaterial()->colour(); }
};

TEST_F(Figures, FacesLieWhereTheMasterDataSays) {
    tables.fill<ServantScriptMaster>(
        R"([{"id":1,"faceX":100,"faceY":50},{"id":2,"faceX":100,"faceY":50,"extendData":{"faceSize":256}},{"id":3,"faceX":768,"faceY":768}])");
    auto& figure = add<UIStandFigureRender>();
    auto body = sheet(1024);
    // One face to show and where it must come from. Cells are 256 pixels wide, which gives 16 on a
    // sheet of 1024 and 4 on one of 512.
    struct Case {
        int32_t id, face, sheetSize, sheets;
        bool isOnOwnSheet;
        int32_t shownSheet; // the texture's place in the list
        Vec2 upperLeft;     // of the face, in 1024ths of its texture
    };
    // Heights count from the lower edge: faceX 100 + 1.5 = 101.5, and 1024 - faceY 50 - 2.5 =
    // 971.5.
    const Vec2 painted(101.5f, 971.5f), first(1.5f, 1021.5f);
    // For servant 1 the extra sheets begin with face 5. Face 40 is cell 35 = 2 * 16 + 3, so the
    // third sheet, column 3, x = 3 * 256 + 1.5 = 769.5. On a sheet of 512, face 12 is cell 7 and
    // lands on 7 % 4 = 3, x = (256 + 1.5) * 2 = 515. Servant 2 has a faceSize and counts from face
    // 1: face 6 is cell 5, column 1 of row 1, y = 1024 - 256 - 2.5 = 765.5.
    for (auto& c : std::vector<Case>{{1, 0, 0, 0, false, 0, painted},
                                     {1, 3, 0, 0, false, 0, {513.5f, 253.5f}}, // in the row below the body
                                     {1, 5, 0, 0, false, 0, painted},          // there is no sheet for it
                                     {1, 5, 1024, 1, true, 2, first},
                                     {1, 21, 1024, 1, true, 2, first}, // beyond the last sheet
                                     {1, 40, 1024, 3, true, 6, {769.5f, 1021.5f}},
                                     {1, 8, 512, 1, true, 2, {515, 507}}, // the last cell of four
                                     {1, 12, 512, 1, true, 2, {515, 507}},
                                     {2, 6, 1024, 1, true, 2, {257.5f, 765.5f}},
                                     {2, 17, 1024, 2, true, 4, {1.5f, 1021.5f}},
                                     {2, 17, 1024, 1, false, 0, painted},
                                     {3, 2, 1024, 1, false, 0, {1.5f, 1022.5f}}}) { // it has but one face
        Textures list{body, nullptr};
        // Textures come in pairs, the second slot empty here, so extra sheet k, counted from 0,
        // stands at 2 + 2k.
        for (int32_t i = 0; i < c.sheets; ++i) list.insert(list.end(), {sheet(c.sheetSize), nullptr});
        figure.SetCharacter(c.id, Face::Type(c.face), 0, list);
        auto text = testing::Message() << "figure " << c.id << " face " << c.face;
        auto& own = *figure.faceFilter->sharedMesh();
        EXPECT_EQ(!own.triangles().empty(), c.isOnOwnSheet) << text;
        if (c.isOnOwnSheet)
            EXPECT_EQ(figure.faceRenderer->sharedMaterial()->mainTexture(), list[size_t(c.shownSheet)]) << text;
        // Four corners make a quad with the upper left one first, so last / 4 * 4 rounds down to
        // it: 15 becomes 12.
        auto last =
            figure.bodyFilter->sharedMesh()->triangles().back(); // of the body's corners, the hole's or the face's
        auto shown = c.isOnOwnSheet ? corner(figure.faceFilter, 8) : corner(figure.bodyFilter, size_t(last / 4 * 4));
        EXPECT_EQ(shown, c.upperLeft) << text;
    }
    figure.SetCharacter(2, Face::Type::NORMAL, 0, {body, nullptr});
    // x is 100 - 510. The upper edge, 208 + 253 = 461, equals 511 - 50 and also servant 1's 207 +
    // 254, so faceSize only costs a row at the bottom.
    EXPECT_EQ(figure.facePositionRect, (Rect{-410, 208, 254, 253}));
    EXPECT_EQ(figure.faceTextureRect, (Rect{101.5f / 1024, 719.5f / 1024, 253 / 1024.0f, 252 / 1024.0f}));
    figure.SetCharacter(1, Face::Type::NORMAL, 0, {body, nullptr});
    EXPECT_EQ(figure.facePositionRect, (Rect{-410, 207, 254, 254}));
}

TEST_F(Figures, TheFaceBeforeFadesOverTheNewOne) {
    tables.fill<ServantScriptMaster>(R"([{"id":1,"faceX":100,"faceY":50}])");
    auto& figure = add<UIStandFigureRender>();
    figure.SetCharacter(1, Face::Type::NORMAL, 0, {sheet(1024), nullptr});
    auto isFading = [&] { return figure.fadeRenderer->gameObject().isActive(); };
    frames(1);
    // The fade lasts four frames of 0.1 seconds: two leave the old face at half, and three more
    // carry it past the end.
    figure.SetFace(Face::Type::CRY, 0.4f);
    EXPECT_TRUE(isFading());
    frames(2);
    EXPECT_NEAR(figure.faceFadeAlpha, 0.5f, 1e-3f);
    EXPECT_NEAR(figure.fadeRenderer->sharedMaterial()->colour().a, 0.5f, 1e-3f);
    frames(3);
    EXPECT_FALSE(isFading());
    // Hiding the figure in the middle of a fade has to end the fade, or the old face would be back
    // when it is shown again.
    figure.SetFace(Face::Type::SAD, 0.4f);
    figure.SetActive(false);
    EXPECT_FALSE(isFading());
    EXPECT_EQ(figure.faceFadeAlpha, 0);
    figure.SetActive(true);
    figure.SetAlpha(0.8f); // one would see through it
    figure.SetFace(Face::Type::NORMAL, 0.4f);
    EXPECT_FALSE(isFading());
}

TEST_F(Figures, ShadesFiltersAndShadersLastBeyondAPicture) {
    auto& picture = add<UIImageRender>();
    auto shader = [&] { return picture.bodyRenderer->sharedMaterial()->shader()->name(); };
    picture.SetShadow(true);
    picture.SetTalkMask(true);
    picture.SetFilter("silhouette", {1, 0, 0, 1});
    picture.SetAlpha(0.5f);
    EXPECT_FALSE(picture.bodyRenderer->isEnabled());
    picture.SetCharacter("", Face::Type::NORMAL, {sheet(4), sheet(4)}); // starts without the two shades
    EXPECT_EQ(colourOf(picture), Colour(1, 1, 1, 0.5f));
    // The 2 at the end goes with the second texture of the pair; the card further down has none
    // and expects the plain name.
    EXPECT_EQ(shader(), "Custom/Sprite-ScriptActionFigureSilhouette2");
    EXPECT_EQ(picture.bodyRenderer->sharedMaterial()->colour("_FilterColor"), Colour(1, 0, 0, 1));
    picture.SetShadow(true);
    EXPECT_EQ(colourOf(picture), Colour(0.1f, 0.1f, 0.1f, 0.5f));
    picture.SetSharder("Custom/Sprite-ScriptActionFigureCut", Colour(1));
    EXPECT_EQ(shader(), "Custom/Sprite-ScriptActionFigureCut2");
    picture.SetVolume(0.25f);
    EXPECT_EQ(picture.bodyRenderer->sharedMaterial()->number("_Volume"), 0.25f);
    // Back to the shader of the filter, which is still set, and not to a plain one.
    picture.RecoverSharder();
    EXPECT_EQ(shader(), "Custom/Sprite-ScriptActionFigureSilhouette2");
    picture.SetAlpha(0);
    EXPECT_FALSE(picture.bodyRenderer->isEnabled());
    // With no picture left, even full alpha must not enable the renderer.
    picture.ReleaseCharacter();
    picture.SetAlpha(1);
    EXPECT_FALSE(picture.bodyRenderer->isEnabled());
}

TEST_F(Figures, MovesOfAlphaTellTheirEndOnce) {
    auto& picture = add<UIImageRender>();
    picture.SetCharacter("", Face::Type::NORMAL, {sheet(4), nullptr});
    auto& other = scene.addChild("other").add<Receiver>();
    frames(1);
    // A move that takes no time is finished, and told, before the call returns.
    picture.MoveAlpha(0, 0, &receiver.gameObject(), "Ended");
    EXPECT_EQ(receiver.calls, 1);
    EXPECT_FALSE(picture.IsBusyMoveAlpha());
    // Alpha is at 0 now, so a speed of 2 a second gives 0.6 after three frames.
    picture.MoveAlphaSpeed(2, 1, &receiver.gameObject(), "Ended"); // for half a second
    frames(3);
    EXPECT_NEAR(picture.alpha(), 0.6f, 0.01f);
    EXPECT_TRUE(picture.IsBusyMoveAlpha());
    // The move that is replaced never tells its own target, so receiver stays at 1.
    picture.MoveAlpha(0.2f, 0, &other.gameObject(), "Ended"); // takes its place
    frames(4);
    EXPECT_EQ(receiver.calls, 1);
    EXPECT_EQ(other.calls, 1);
    EXPECT_EQ(picture.alpha(), 0);
    picture.MoveAlphaSpeed(2, 0, &other.gameObject(), "Ended"); // it is there already
    EXPECT_EQ(other.calls, 2);
}

TEST_F(Figures, TweensOfRenderers) {
    auto& renderer = add<ExUIMeshRenderer>();
    auto& o = renderer.gameObject();
    auto& colour = TweenRendererColor::Begin(o, 0, {0, 0, 1, 0.5f});
    EXPECT_EQ(renderer.GetTweenColor(), Colour(0, 0, 1, 0.5f));
    EXPECT_FALSE(colour.isEnabled());
    TweenRenderVolume::Begin(o, 0, 2);
    EXPECT_EQ(renderer.volume, 0); // from the next step on
    frames(2);
    EXPECT_EQ(renderer.volume, 2);
    colour.from = Colour(0);
    colour.to = Colour(1);
    // The curve ends at 2, so without a limit the colour would overshoot its end.
    colour.curve = Curve({{0, 0}, {1, 2}});
    colour.sample(1);
    EXPECT_EQ(renderer.GetTweenColor(), Colour(1)); // never beyond its end
    // There is no renderer to read a first colour from, so the tween starts at opaque black.
    auto& empty = scene.addChild("empty");
    EXPECT_EQ(TweenRendererColor::Begin(empty, 1, Colour(1)).from, Colour(0, 0, 0, 1));
}

TEST_F(Figures, StoryPicturesHangFromTheirUpperEdge) {
    // Returns left, top, right and bottom; the second number is 511 for each kind of picture.
    auto extentOf = [](StoryImageRender& picture) {
        picture.SetCharacter("", Face::Type::NORMAL, {sheet(4), nullptr});
        auto bounds = picture.bodyFilter->sharedMesh()->bounds();
        return glm::vec4(bounds.min.x, bounds.max.y, bounds.max.x, bounds.min.y);
    };
    EXPECT_EQ(extentOf(add<UIImageRender>()), glm::vec4(-510, 511, 511, -510));
    EXPECT_EQ(extentOf(add<UIHorizontalImageRender>()), glm::vec4(-510, 511, 3455, -510));
    EXPECT_EQ(extentOf(add<UIVerticalImageRender>()), glm::vec4(-510, 511, 511, -3390));
    auto& card = add<UIEquipGraphRender>();
    EXPECT_EQ(extentOf(card), glm::vec4(-254, 511, 255, -364));
    EXPECT_EQ(card.dispTop, Vec2(0, -511));
    card.SetSharder("Custom/Sprite-ScriptActionFigureCut", Colour(1));
    EXPECT_EQ(card.bodyRenderer->sharedMaterial()->shader()->name(), "Custom/Sprite-ScriptActionFigureCut");
}

TEST_F(Figures, MeshesOfWidgetsReachTheEdgesOfNarrowScreens) {
    auto& widget = add<ExUIUserMeshRenderer>();
    widget.size({200, 100});
    widget.ReScale();
    // Held by reference through the calls below, so the widget has to rewrite this mesh and not
    // replace it.
    auto& mesh = *widget.meshFilter->sharedMesh();
    EXPECT_EQ(mesh.vertices[1], Vec3(100, 50, 0));
    // User corners are fractions of the widget: 0.5 becomes (0.5 - 0.5) * 200 = 0, its middle.
    widget.SetUserMesh({{0.5f, 0.5f, 0}, {1, 0, 0}, {0, 1, 0}}, {{0, 0}, {1, 0}, {0, 1}}, {0, 1, 2});
    EXPECT_EQ(mesh.vertices[0], Vec3(0, 0, 1));
    widget.ClearUserMesh();
    EXPECT_EQ(mesh.triangles(), (std::vector<int32_t>{0, 1, 2, 1, 0, 3}));

    // A 4:3 screen is narrower than 16:9 by a factor of 4/3: 300 grows to 400, and 200 to 266.67,
    // cut to 266.
    Screen::size(2048, 1536);
    auto& wide = add<ExUIMeshRenderer>();
    wide.isRescale = true;
    wide.size({300, 200});
    wide.ReScale();
    EXPECT_EQ(wide.size(), Vec2(400, 266));
    Screen::size(1024, 576);
    // Scaling starts from the size that was set, not from the last result, so 16:9 gives 300 by
    // 200 again.
    wide.ReScale();
    EXPECT_EQ(wide.size(), Vec2(300, 200));
}
