/*
 * Checks that downloaded pictures replace each other without a gap and that their bundles are
 * given back. The fixture publishes small bundles to a test storage before setting it up, and each
 * test then starts loads, lets them finish and looks at both the widget and the storage. What is
 * expected before a finish() shows what happens within the call itself.
 */
#include "engine/view/picture.h"
#include "game/assets/test_storage.h"
#include "game/ui/parts/asset_textures.h"
#include "game/ui/parts/command_spell_icon.h"

using namespace game;

struct Downloads : StorageTest {
    Downloads() {
        auto dot = writePicture({1, 1, {255, 255, 255, 255}});
        for (std::string name : {"a", "b"}) publish("Back/" + name, bundleOf({{name + ".png", dot}}));
        // A crest needs two textures in its bundle, the picture and the mask whose name ends in
        // "_alpha".
        for (std::string name : {"cs_0001", "cs_0002"})
            publish("CommandSpell/" + name, bundleOf({{name + ".png", dot}, {name + "_alpha.png", dot}}));
        setUp();
    }
    GameObject& scene = world().addRoot(new GameObject("scene"));
    static std::string nameOf(Texture* texture) { return texture ? texture->name() : "nothing"; }
    static bool isLoaded(const std::string& name) { return bool(AssetManager::getAssetStorage(name)); }
    void finish() {
        runUntil([] { return !AssetManager::LoadIsBusy(); });
        // A few frames more, since a destroyed object only goes at the end of a frame.
        for (int32_t i = 0; i < 3; ++i) world().frame(0.01);
    }
};

TEST_F(Downloads, APictureStaysUntilTheNextIsThereAndGoesWithItsWidget) {
    auto& widget = scene.addChild("back").add<ExUITexture>();
    std::string told;
    auto tell = [&](const char* what) { return [&told, what] { told += what; }; };
    EXPECT_TRUE(widget.SetAssetImage("Back/a", tell("1")));
    // The second request joins the load of the first, and both callbacks run in the order they
    // were given.
    EXPECT_TRUE(widget.SetAssetImage("Back/a", tell("2")));
    EXPECT_EQ(told, "");
    finish();
    EXPECT_EQ(told, "12");
    EXPECT_EQ(nameOf(widget.mainTexture()), "a");

    // An unknown name is refused at once; its callback is dropped and must not show up in `told`.
    EXPECT_FALSE(widget.SetAssetImage("Back/none", tell("never")));
    EXPECT_TRUE(widget.SetAssetImage("Back/b", tell("3")));
    // The load has only begun, so the old picture is still up.
    EXPECT_EQ(nameOf(widget.mainTexture()), "a");
    finish();
    EXPECT_EQ(nameOf(widget.mainTexture()), "b");
    EXPECT_FALSE(isLoaded("Back/a"));

    widget.SetAssetImage("Back/a", tell("4"));
    widget.ClearImage(); // called off
    // The 4 is told by ClearImage itself, before any frame has run.
    EXPECT_EQ(told, "1234");
    finish();
    EXPECT_EQ(nameOf(widget.mainTexture()), "nothing");

    widget.SetAssetImage("Back/a");
    finish();
    widget.SetAssetImage("Back/b");
    // At this moment "a" is shown and "b" is on its way, so the widget has both to give up.
    destroy(&widget.gameObject());
    finish();
    EXPECT_FALSE(isLoaded("Back/a"));
    EXPECT_FALSE(isLoaded("Back/b"));
}

TEST_F(Downloads, ACrestShowsWhatIsLeftOfTheDesignChosenLast) {
    auto& icon = scene.addChild("crest").add<CommandSpellIconComponent>();
    auto& picture = icon.gameObject().ensure<TextureWidget>();
    icon.SetImageType(1);
    // Calls off design 1 before it has arrived.
    icon.SetImageType(2);
    finish();
    ASSERT_TRUE(picture.material());
    EXPECT_EQ(nameOf(picture.material()->mainTexture()), "cs_0002");
    EXPECT_EQ(nameOf(picture.material()->texture("_MaskTex")), "cs_0002_alpha");
    EXPECT_FALSE(isLoaded("CommandSpell/cs_0001"));
    icon.SetImageType(3); // there is none
    finish();
    EXPECT_EQ(nameOf(picture.material()->mainTexture()), "cs_0002");

    // The left and bottom edges for 0, 1, 2 and 3 spells left.
    Vec2 quarters[] = {{0.5f, 0}, {0, 0}, {0.5f, 0.5f}, {0, 0.5f}};
    for (int32_t left = 0; left < 4; ++left) {
        icon.SetRemain(left);
        auto seen = picture.uvRect();
        EXPECT_EQ(Vec2(seen.left, seen.bottom), quarters[left]) << left;
    }
    icon.SetImageType(1);
    // Design 2 is held and design 1 is still loading; neither may stay behind.
    destroy(&icon.gameObject());
    finish();
    EXPECT_FALSE(isLoaded("CommandSpell/cs_0001"));
    EXPECT_FALSE(isLoaded("CommandSpell/cs_0002"));
}
