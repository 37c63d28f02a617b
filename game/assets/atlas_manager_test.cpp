/*
 * Checks which atlas and which name end up on a sprite, and when load callbacks run. A fixture
 * publishes small bundles, sets up the test storage and puts a manager and one sprite into the
 * world. The tests then call loads and setters, let frames run until loading is idle, and compare
 * the sprite's atlas and name as one string. Callbacks are counted in a shared counter, so the
 * expected totals add up over a test. The frame test at the end does without the fixture, since
 * frames need a class table but no atlas.
 */
#include "engine/core/content.h"
#include "engine/device/device.h"
#include "engine/device/preferences.h"
#include "engine/scene/layout.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/test_storage.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/tables/servant/servant_class.h"
#include "game/masterdata/test_tables.h"
#include "game/ui/parts/asset_textures.h"

using namespace game;
using Skin = AtlasManager::SkinType;

// An atlas of 1 x 1 pictures, as it lies in a bundle.
static Contents atlas(const std::string& name, const std::vector<std::string>& sprites) {
    // One line for each sprite, its name and then its rectangle, so "7" becomes "7 0 0 1 1".
    std::string list;
    for (auto& sprite : sprites) list += sprite + " 0 0 1 1\n";
    static const std::string pixel = readContent("resources/Common/white00.png");
    // The order counts: the fixture takes entry 0 of such a list as a bare picture, and the title
    // bar test overwrites entry 1 with its own list.
    return {{name + ".png", pixel}, {name + ".atlas", list}};
}

// Keeps the manager, the sprite and the callback counter of one test. `count` captures `this`, so
// a load may call it as long as the fixture lives. Item 7 lies in two atlases on purpose, to show
// which one goes first.
struct Atlases : StorageTest {
    AtlasManager* manager = nullptr;
    Sprite* sprite = nullptr;
    int32_t called = 0;
    Callback count = [this] { ++called; };

    Atlases() {
        publish("Items/DownloadItem", bundleOf(atlas("DownloadItemAtlas1", {"7", "masterequip00007"})));
        publish("Items/DownloadItem2", bundleOf(atlas("DownloadItemAtlas2", {"7", "8"})));
        publish("ClassIcons/DownloadClassIcons", bundleOf(atlas("DownloadClassIconsAtlas", {"class3_7"})));
        publish("Faces/DownloadFace", bundleOf(atlas("DownloadFaceAtlas", {"f_77", "f_1001000"})));
        publish("Enemys/DownloadEnemy", bundleOf(atlas("DownloadEnemyAtlas", {"5"})));
        publish("EventUI/DownloadEventUI", bundleOf(atlas("DownloadEventUIAtlas", {"lamp"})));
        publish("Banner/DownloadBanner", bundleOf(atlas("DownloadBannerAtlas", {"banner_1"})));
        publish("ShopBanners/DownloadShopBanner", bundleOf(atlas("DownloadShopBannerAtlas", {"shop_event_menu_1"})));
        publish("Notification/DownloadNotification", bundleOf(atlas("DownloadNotification", {"mission_board_2"})));
        publish("UISkin/UISkin01TerminalAtlas", bundleOf(atlas("UISkin01TerminalAtlas", {"bar"})));
        publish("UISkin/UISkin02CommonBG1Atlas", bundleOf(atlas("UISkin02CommonBG1Atlas", {"img_commonbg"})));
        publish("Back/a", bundleOf({{"a.png", atlas("", {})[0].second}}));
        // Comes after the publishing; the title bar test, which publishes a bundle anew, calls it
        // again too.
        setUp();
        auto& object = world().addRoot(new GameObject("atlases"));
        manager = &object.add<AtlasManager>();
        sprite = &object.addChild("icon").add<Sprite>();
    }
    void finish() {
        // Both are asked because most tests load without Initialize(), and then the first
        // condition alone would hold at once.
        runUntil([&] { return !AtlasManager::IsBusyInitialize() && !AssetManager::LoadIsBusy(); });
        for (int32_t i = 0; i < 3; ++i) world().frame(0.01);
    }
    std::string shown() const {
        auto atlas = sprite->atlas() ? sprite->atlas()->name() : "";
        // Gives "atlas:name" without the atlas's folders. With no slash, rfind() gives npos, and
        // adding 1 wraps to 0, so the whole name stays. A sprite without an atlas gives ":name".
        return atlas.substr(atlas.rfind('/') + 1) + ":" + sprite->spriteName();
    }
};

TEST_F(Atlases, DownloadedPicturesGoBeforeBuiltInOnes) {
    EXPECT_TRUE(AtlasManager::SetItem(sprite, 5)); // nothing is loaded yet
    EXPECT_EQ(shown(), "ItemAtlas:5");
    EXPECT_TRUE(AtlasManager::SetEventUI(sprite, "lamp"));
    // The 5 from the call before is gone: the name is emptied, not left standing.
    EXPECT_EQ(sprite->spriteName(), "");

    AtlasManager::Initialize();
    // The loads go on over later frames, so pictures can be expected only after finish().
    EXPECT_TRUE(AtlasManager::IsBusyInitialize());
    finish();
    using A = AtlasManager;
    // The rows run in this order on one sprite, and the last ones build on those before: the
    // command code's atlas stays while the name is kept or emptied. Names are put together from
    // the arguments: GOLD is 3, so icon 7 is "class3_7", and servant 7 with limit count 7 is
    // "f_77".
    struct {
        std::function<bool(Sprite*)> set;
        const char* shown;
        bool result;
    } cases[] = {
        {[](auto s) { return A::SetItem(s, 7); }, "DownloadItemAtlas1:7", true}, // the first that has it
        {[](auto s) { return A::SetItem(s, 8); }, "DownloadItemAtlas2:8", true},
        {[](auto s) { return A::SetItem(s, 5); }, "ItemAtlas:0", false}, // although the built-in one has it
        {[](auto s) { return A::SetEquipItem(s, 7); }, "DownloadItemAtlas1:masterequip00007", true},
        {[](auto s) { return A::SetClassIcon(s, 7, A::GOLD); }, "DownloadClassIconsAtlas:class3_7", true},
        {[](auto s) { return A::SetClassIcon(s, 99, A::GOLD); }, "ClassIconsAtlas:class1_12", false},
        {[](auto s) { return A::SetFaceImage(s, 7, 7); }, "DownloadFaceAtlas:f_77", true},
        {[](auto s) { return A::SetFace(s, 1); }, "FaceAtlas:f_1000000", false},
        {[](auto s) { return A::SetHideFace(s); }, "FaceAtlas:f_1000010", true},
        {[](auto s) { return A::SetSBuffIcon(s, 999); }, "BuffIconAtlas:bufficon_300", true}, // an unknown buff
        {[](auto s) { return A::SetCommandCodeImage(s, 1); }, "CommandCodeAtlas:c_1000000", false},
        {[](auto s) { return A::SetEventSprite(s, "lamp"); }, "CommandCodeAtlas:c_1000000", false}, // unchanged
        {[](auto s) { return A::SetBanner(s, "banner_1"); }, "CommandCodeAtlas:", false},           // not loaded
        {[](auto s) { return A::SetItem(s, 0); }, "CommandCodeAtlas:", true},
    };
    for (auto& c : cases) {
        EXPECT_EQ(c.set(sprite), c.result) << c.shown;
        EXPECT_EQ(shown(), c.shown);
    }
    EXPECT_THROW(AtlasManager::SetItem(nullptr, 7), MissingThing);
    // Unlike SetItem, this takes a null sprite without throwing.
    EXPECT_TRUE(AtlasManager::SetShopBanner(nullptr, "none"));
}

TEST_F(Atlases, AKindIsFetchedOnceAndTellsEverybody) {
    std::string order;
    AtlasManager::LoadFaceAtlas([&] { order += "a"; });
    AtlasManager::LoadFaceAtlas([&] { order += "b"; });
    // Neither callback may run before the faces are there; afterwards they run in the order of the
    // calls.
    EXPECT_EQ(order, "");
    finish();
    EXPECT_EQ(order, "ab");
    auto faces = AssetManager::getAssetStorage("Faces/DownloadFace");
    // Stops the test here on null, as the lines below dereference it.
    ASSERT_TRUE(faces);
    // Two loads hold the bundle once, so the single release further down is enough to empty it.
    EXPECT_EQ(faces->EntryCount(), 1);
    AtlasManager::LoadFaceAtlas([&] { order += "c"; });
    // No finish() in between: with the faces there, the callback runs inside the call.
    EXPECT_EQ(order, "abc");
    AtlasManager::ReleaseFaceAtlas();
    finish();
    EXPECT_TRUE(faces->IsEmpty());

    // Released on its way: the callback still comes, and the next load brings the faces.
    AtlasManager::LoadFaceAtlas(count);
    AtlasManager::ReleaseFaceAtlas();
    finish();
    EXPECT_EQ(called, 1);
    EXPECT_FALSE(AtlasManager::SetFaceImage(sprite, 7, 7));
    AtlasManager::LoadFaceAtlas(count);
    finish();
    EXPECT_EQ(called, 2);
    EXPECT_TRUE(AtlasManager::SetFaceImage(sprite, 7, 7));
}

TEST_F(Atlases, NotificationsStayAsLongAsSomebodyNeedsThem) {
    // Must not take the user count below zero. From -1, two loads would give 1, and the first
    // release below would already free the atlas.
    AtlasManager::ReleaseNotification(); // nobody had them
    AtlasManager::LoadNotification(count);
    AtlasManager::LoadNotification(count);
    finish();
    EXPECT_EQ(called, 2);
    AtlasManager::ReleaseNotification();
    AtlasManager::SetMissionBoardSprite(sprite, nullptr, "board", 2);
    // The name comes from the banner group 2, not from "board".
    EXPECT_EQ(shown(), "DownloadNotification:mission_board_2");
    AtlasManager::ReleaseNotification();
    AtlasManager::SetMissionBoardSprite(sprite, nullptr, "board", 2);
    // The second release brings the count from 1 to 0. The name is still set, but no atlas stands
    // behind it.
    EXPECT_EQ(shown(), ":mission_board_2");
}

// The memory is static so that the test can still change it after handing the object over to
// use().
struct SmallDevice : engine::Device {
    static inline int32_t memory = 2000;
    int32_t memoryMegabytes() const override { return memory; }
    std::string model() const override { return "PC"; }
};
TEST_F(Atlases, AChangeOfScenesFreesWhatOtherScenesMayNotNeed) {
    // The first pair is spelled out because the list's type is deduced from it. Between 2000 and
    // 3000 megabytes the manager changes from freeing the banners to keeping them.
    for (auto [memory, isKept] : {std::pair(3000, true), {2000, false}}) {
        engine::Device::use(std::make_unique<SmallDevice>());
        SmallDevice::memory = memory;
        called = 0;
        AtlasManager::LoadOutGameAtlas(count);
        AtlasManager::LoadUISkin(count, Skin::TERMINAL);
        finish();
        // One call for the whole chain of atlases and one for the skin.
        EXPECT_EQ(called, 2);
        EXPECT_TRUE(AtlasManager::SetBanner(sprite, "banner_1"));
        EXPECT_TRUE(AtlasManager::IsExistShopBanner(1));
        EXPECT_TRUE(AtlasManager::SetEventUI(sprite, "lamp"));
        manager->ReleaseNoneResidentAtlas();
        EXPECT_EQ(AtlasManager::SetBanner(sprite, "banner_1"), isKept) << memory;
        EXPECT_FALSE(manager->isLoadedSkinData(Skin::TERMINAL)) << "skins always go";
    }
    // The device is set globally, so it is taken out again before other tests run.
    engine::Device::use(nullptr);
}

TEST_F(Atlases, SkinsFollowTheStoryAndAreShared) {
    AtlasManager::LoadUISkin(count, Skin::DIALOG); // none at the beginning
    // With no skin to load, the callback has run already, without a frame in between.
    EXPECT_EQ(called, 1);
    EXPECT_FALSE(manager->isLoadedSkinData(Skin::DIALOG));
    AtlasManager::LoadUISkin(count, Skin::TERMINAL);
    AtlasManager::LoadUISkin(count, Skin::TERMINAL);
    // Asked for but not there yet, so the sprite is left alone.
    EXPECT_FALSE(manager->SetSkinLocal(sprite, Skin::TERMINAL));
    finish();
    EXPECT_EQ(called, 3);
    EXPECT_EQ(AssetManager::getAssetStorage("UISkin/UISkin01TerminalAtlas")->EntryCount(), 1);
    // Skins count their loads: two loads share one storage entry, the first release leaves one
    // user, and the second lets the skin go.
    manager->ReleaseUISkin(Skin::TERMINAL);
    EXPECT_TRUE(manager->SetSkinLocal(sprite, Skin::TERMINAL));
    EXPECT_EQ(shown(), "UISkin01TerminalAtlas:");
    manager->ReleaseUISkin(Skin::TERMINAL);
    EXPECT_FALSE(manager->SetSkinLocal(sprite, Skin::TERMINAL));

    // One name for each UIChangeType. The story is at its beginning, so the first name, "a", is
    // the one that counts, and "b" need not exist.
    AtlasManager::LoadUISkinTex(count, Skin::TEX_BACK_BG, {"a", "b"});
    AtlasManager::LoadUISkinTex(count, Skin::COMMON_BG_01, {"x"}); // there is none: the caller goes on
    finish();
    EXPECT_EQ(called, 5);
    EXPECT_TRUE(manager->getSkinAtlasData(Skin::TEX_BACK_BG)->isCreatedTex());
    EXPECT_FALSE(manager->isLoadedSkinData(Skin::COMMON_BG_01));
}

TEST_F(Atlases, ATitleBarTakesItsSkinOnceItIsThere) {
    auto skin = atlas("UISkin01TerminalAtlas", {});
    // The list now says 900 x 60 while the picture remains one pixel, so the width expected below
    // can come only from the list.
    skin[1].second = "1\nimg_titlebg_clear 0 0 900 60\n";
    publish("UISkin/UISkin01TerminalAtlas", bundleOf(skin));
    setUp();
    auto& menu = buildTree(readLayout("UIRoot\n  TitleInfo like=CommonUI/TitleInfo\n", "Menu"), "Menu");
    world().addRoot(&menu);
    finish();
    takeLog(); // it names pictures that no test has
    // Points the fixture's sprite at the title bar's background, so that shown() reads that one.
    sprite = menu.getBelow<TitleInfoControl>()->headerBgImg.get();
    EXPECT_EQ(shown(), "UISkin01TerminalAtlas:img_titlebg_clear");
    // Size times scale is compared, so it doesn't matter which of the two carries the width.
    EXPECT_EQ(sprite->size().x * sprite->gameObject().localScale().x, 900) << "it is as wide as it was drawn";
}

TEST_F(Atlases, ABackgroundIsCoveredOnlyByASkinThatIsThere) {
    for (int32_t story : {0, 1}) {
        // The preference picks the skin: 0 is Default, which has none here, and 1 is
        // CosmosInTheSkarnel.
        Preferences::plain().setInt("UIChangeType", story);
        showBackSkin(sprite, count);
        finish();
        EXPECT_EQ(sprite->gameObject().isActive(), story == 1);
        releaseBackSkin(sprite);
        EXPECT_FALSE(sprite->gameObject().isActive());
    }
    // One callback for each story, also for the one without a skin.
    EXPECT_EQ(called, 2);
}

TEST(Frames, FollowRarityAndClass) {
    TestTables tables;
    // Class 9 has a frame of its own, 20; class 1 has 0, which means the usual ones. Ids without a
    // row, such as 77, give 0 as well.
    tables.fill<ServantClassMaster>(R"([{"id":1,"frameId":0},{"id":9,"frameId":20}])");
    EXPECT_EQ(AtlasManager::GetFrameId(9), 20);
    EXPECT_EQ(AtlasManager::GetFrameId(0), 0);
    EXPECT_EQ(AtlasManager::GetFrameId(77), 0);
    GameObject object;
    auto& sprite = static_cast<Sprite&>(object.attach(Sprite::staticType()));
    auto typed = [&](SvtType::Type type, int32_t frame, int32_t classId) {
        AtlasManager::SetServantType(&sprite, type, frame, classId);
        return sprite.spriteName();
    };
    // The class's own frame 20 takes the place of the frame type 2; for class 1, whose frame is 0,
    // the 2 stays in the name.
    EXPECT_EQ(typed(SvtType::Type::COMBINE_MATERIAL, 2, 9), "listframes20_txt_expup");
    EXPECT_EQ(typed(SvtType::Type::COMBINE_MATERIAL, 2, 1), "listframes2_txt_expup");
    EXPECT_EQ(typed(SvtType::Type::COMMAND_CODE, 2, 1), "");
    AtlasManager::SetFaceBaseIcon(&sprite, AtlasManager::HIDE, 1);
    EXPECT_EQ(sprite.spriteName(), "");
    AtlasManager::SetCommandCodeBaseIcon(&sprite, 3);
    // Rarity 3 gives frame 2, so the number in the name is not the rarity itself.
    EXPECT_EQ(sprite.spriteName(), "listcframes2_bg");
    // The frame types end at SUPPORT_ONLY, which is 7, so 9 is unknown.
    EXPECT_THROW(AtlasManager::SetFormationBase(&sprite, 9), MissingThing);
}
