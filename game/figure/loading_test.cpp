// Figures and cards with a storage of their own: what they ask for, show and give back.
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/stand_figure_manager.h"
#include "game/assets/test_storage.h"
#include "game/figure/chara_graph_texture.h"
#include "game/figure/ex_ui_sprite_renderer.h"
#include "game/figure/flat_figure.h"
#include "game/figure/stand_figure_m.h"
#include "game/figure/stand_figure_r.h"
#include "game/figure/story_image.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/tables/battle/equip.h"
#include "game/masterdata/tables/battle/equip_image.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_class.h"
#include "game/masterdata/tables/servant/servant_growth.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"
#include "game/masterdata/test_tables.h"
#include <gtest/gtest.h>

using namespace game;

// Each test publishes its bundles and fills its tables before setUp(), then adds a component and
// lets runUntil() go on until its load has ended. The callbacks append letters to calls, so one
// string comparison checks which of them ran, how often and in what order.
struct FigureLoads : StorageTest {
    TestTables tables;
    GameObject& scene = world().addRoot(new GameObject("scene"));
    std::string calls;
    // The closure keeps the bare pointer, which is enough for the string literals passed here,
    // since they live as long as the program.
    std::function<void()> call(const char* name) {
        return [this, name] { calls += name; };
    }
    // Every call makes another child, so two components added in one test don't share an object.
    template<class T> T& add() { return scene.addChild("picture").add<T>(); }

    // "Image/1" with the endings "" and "a" becomes a bundle that holds 1.png and 1a.png. A name
    // without a slash would be used whole, because rfind() then gives npos and adding 1 wraps to
    // 0. The 64 bytes of 255 are 4 x 4 pixels of four channels.
    void publishPictures(const std::string& name, const std::vector<std::string>& endings) {
        Contents contents;
        for (auto& ending : endings)
            contents.emplace_back(name.substr(name.rfind('/') + 1) + ending + ".png",
                                  writePicture({4, 4, std::vector<uint8_t>(64, 255)}));
        publish(name, bundleOf(contents));
    }
    // Counts the holds on a bundle, so 0 means that everybody has given it back. The name has to
    // be a published one, as the entry is used directly.
    static int32_t usersOf(const std::string& name) {
        return AssetManager::getAsset(AssetData::Type::ASSET_STORAGE, name)->EntryCount();
    }
    // Gives an empty string both without a texture and with a switched-off object, so a comparison
    // with a name checks the two together.
    static std::string shown(const Ptr<TextureWidget>& widget) {
        auto texture = widget->mainTexture();
        return texture && widget->gameObject().isActive() ? texture->name() : "";
    }
};

// Follows one component through replaced, repeated, unknown and released requests. Callbacks
// outlive the request they came with: they run when a later picture settles the matter.
TEST_F(FigureLoads, ALaterPictureTakesThePlaceOfOneOnItsWay) {
    for (auto name : {"Image/1", "Image/2", "Image/00001", "Back/back1"}) publishPictures(name, {"", "a"});
    setUp();
    auto& image = add<UIImageM>();
    image.SetCharacter("1", Face::Type::NORMAL, call("a"));
    image.SetCharacter("1", Face::Type::NORMAL, call("b")); // joins it
    image.SetCharacter("2", Face::Type::NORMAL, call("c"));
    EXPECT_EQ(calls, "");
    runUntil([&] { return !image.IsLoad(); });
    // The load of picture 1 was given up, yet a and b run along with c, in the order they were
    // queued.
    EXPECT_EQ(calls, "abc");
    EXPECT_EQ(image.textureList[0]->name(), "2");
    image.SetCharacter("2", Face::Type::NORMAL, call("d")); // it is there
    // No frame runs between the request and this check, so d must have been called before
    // SetCharacter() returned.
    EXPECT_EQ(calls, "abcd");
    EXPECT_EQ(usersOf("Image/1"), 0);
    EXPECT_EQ(usersOf("Image/2"), 1);

    image.SetCharacter("Back/back1", Face::Type::NORMAL, call("e"));
    EXPECT_EQ(image.textureList[0]->name(), "2"); // stays meanwhile
    runUntil([&] { return !image.IsLoad(); });
    // The bundle does hold back1a, so the empty second place is a choice for backgrounds and not
    // the result of a picture that isn't there.
    EXPECT_EQ(image.textureList[1], nullptr); // backgrounds are never clear
    EXPECT_EQ(usersOf("Image/2"), 0);
    auto& corners = image.gameObject().getBelow<MeshFilter>()->sharedMesh()->vertices;
    EXPECT_EQ(corners[1].x - corners[0].x, 1024) << "they reach from edge to edge";
    // Nothing is published under this name: f runs within the call and no load is begun.
    image.SetCharacter("Back/none", Face::Type::NORMAL, call("f"));
    EXPECT_EQ(calls, "abcdef"); // the story goes on, with the picture before
    EXPECT_FALSE(image.IsLoad());
    image.SetCharacter("77", Face::Type::NORMAL, call("g"));
    image.ReleaseCharacter();
    // The released component no longer reports a load, so the wait is for the asset manager as a
    // whole. Only then do the counts show whether the abandoned load was given back.
    runUntil([] { return !AssetManager::LoadIsBusy(); });
    EXPECT_EQ(calls, "abcdef");
    EXPECT_EQ(usersOf("Back/back1") + usersOf("Image/00001"), 0);

    image.SetCharacter("1", Face::Type::NORMAL, {});
    runUntil([&] { return !image.IsLoad(); });
    // g stayed queued through the release and runs with the next picture. The empty callback
    // passed with that request adds no letter.
    EXPECT_EQ(calls, "abcdefg");
    auto& hidden = scene.addChild("window");
    hidden.isActive(false);
    // The component sits under a switched-off window and still serves its request. Picture 1 is
    // already held by the first image, so h runs at once and the bundle has two users.
    hidden.addChild("picture").add<UIImageM>().SetCharacter("1", Face::Type::NORMAL, call("h"));
    EXPECT_EQ(calls, "abcdefgh");
    EXPECT_EQ(usersOf("Image/1"), 2);
    destroy(&image.gameObject());
    destroy(&hidden);
    // The counts are read after a frame, which gives the destroyed objects the chance to let go of
    // their bundles.
    world().frame(0.01);
    EXPECT_EQ(usersOf("Image/1"), 0);
}

// Picture names are the servant id followed by one digit for the limit count, so 7 and 1 make 71.
// The four bundles published here decide which of the fallbacks each lookup ends in.
TEST_F(FigureLoads, FiguresHaveNamesFormsAndStandIns) {
    for (auto name : {"CharaFigure/1000000", "CharaFigure/71", "CharaFigure/Form/2/71", "CharaFigure/82"})
        publishPictures(name, {""});
    // Two rows for picture 71: the one without a form names form 1 for my room, the one for form 2
    // applies under a condition.
    tables.fill<ServantScriptMaster>(
        R"([{"id":71,"extendData":{"myroomForm":1}},{"id":71,"form":2,"extendData":{"conds":[{"condType":30,"value":5}]}}])");
    // Limit count 11 of servant 7 leads to servant 8 with 2, which makes picture 82.
    tables.fill<ServantLimitAddMaster>(R"([{"svtId":7,"limitCount":11,"battleCharaId":8,"fileConvertLimitCount":2}])");
    setUp();
    using Figure = UIStandFigureRender;
    EXPECT_EQ(Figure::GetAssetName(7, 1), "CharaFigure/71");
    EXPECT_EQ(Figure::GetAssetName(7, 1, 2), "CharaFigure/Form/2/71");
    // Form 3 of picture 71 isn't published, and this lookup goes straight to 1000000 without
    // trying the plain 71.
    EXPECT_EQ(Figure::GetAssetName(7, 1, 3), "CharaFigure/1000000");
    EXPECT_EQ(Figure::GetAssetName(7, 11), "CharaFigure/82"); // a costume
    // The lookup by picture id does try the plain figure first. For 99 neither a form nor a plain
    // figure exists, so the next line ends at 1000000.
    EXPECT_EQ(Figure::GetAssetNameWithForm(71, 3), "CharaFigure/71");
    EXPECT_EQ(Figure::GetAssetNameWithForm(99, 0), "CharaFigure/1000000");
    EXPECT_EQ(Figure::GetAssetName("71"), Figure::GetAssetName("CharaFigure/71"));
    // After the folder and the form "3/" comes 1001002: the last digit 2 is the limit count, the
    // digits before it are the servant 100100.
    EXPECT_EQ(Figure::GetServantId("CharaFigure/Form/3/1001002"), 100100);
    EXPECT_EQ(Figure::GetImageLimitCount("CharaFigure/Form/3/1001002"), 2);
    EXPECT_EQ(Figure::GetImageForm("CharaFigure/Form/3/1001002"), 3);
    EXPECT_EQ(Figure::GetServantId("1001002"), 100100);
    // The condition of form 2 doesn't hold at friendship 0, so the answer comes from the row
    // without a form: 1 in my room, 0 elsewhere.
    EXPECT_EQ(Figure::GetForm(71, true, 0), 1);
    EXPECT_EQ(Figure::GetForm(71, false, 0), 0);

    auto& figure = add<UIStandFigureM>();
    EXPECT_TRUE(figure.SetCharacter(7, 1, Face::Type::NORMAL, 2, call("a")));
    runUntil([&] { return !figure.IsLoad(); });
    EXPECT_EQ(calls, "a");
    EXPECT_EQ(figure.bodyRenderer->gameObject().localPosition(), Vec3(0, -511, 0));
}

// One card is set again and again with other servants and name modes, so each check also shows
// that nothing of the previous card is left over.
TEST_F(FigureLoads, CardsTellWhoIsOnThem) {
    publishPictures("CharaGraph/100000", {"a"});
    publishPictures("CharaGraph/7", {"a", "b", "name"});
    tables.fill<ServantMaster>(
        R"([{"id":7,"type":1,"classId":1,"limitMax":4},{"id":8,"type":3,"classId":9},{"id":9,"type":6,"classId":1}])");
    tables.fill<ServantLimitMaster>(
        R"([{"svtId":7,"limitCount":0,"rarity":5,"atkBase":100,"hpBase":200},{"svtId":7,"limitCount":4,"rarity":5,"strParam":"{\"saintGraphImageId\":2}"},{"svtId":8,"limitCount":0,"rarity":3},{"svtId":9,"limitCount":0,"rarity":4,"atkBase":500}])");
    tables.fill<ServantClassMaster>(R"([{"id":1,"iconImageId":6}])");
    tables.fill<ServantExceedMaster>(
        R"([{"rarity":5,"exceedCount":1,"frameType":3},{"rarity":5,"exceedCount":2,"frameType":3}])");
    BalanceConfig::ServantLimitMax = 4;
    setUp();
    using Card = UICharaGraphTexture;
    using Names = Card::RealNameCheck;
    auto& card = add<Card>();
    // Waits until the card has settled, so the checks after it can read labels and textures
    // directly.
    auto set = [&](int32_t svtId, int32_t limit, int32_t exceed, Names names) {
        card.SetCharacter(svtId, limit, exceed, false, {}, names);
        runUntil([&] { return !card.IsLoad(); });
    };
    set(7, 0, 0, Names::NOT_REAL);
    EXPECT_EQ(card.attackLabel->text() + " " + card.hpLabel->text(), "100 200");
    // The class sprite ends in 6, the iconImageId of class 1, and not in the class id itself.
    EXPECT_EQ(card.frameName + " " + card.GetRaritySprite() + " " + card.GetClassSprite(), "frame3 rarity5_0 class3_6");
    // The mode for the name picks the sheet: 7b for NOT_REAL, 7a for REAL_NAME, and both at once
    // for RELEASE_PRESENTATION, which also empties the attack label.
    EXPECT_EQ(shown(card.nameTexture), "7b");
    set(7, 0, 0, Names::REAL_NAME);
    EXPECT_EQ(shown(card.nameTexture), "7a");
    set(7, 0, 0, Names::RELEASE_PRESENTATION);
    EXPECT_EQ(shown(card.nameTexture) + shown(card.name2Texture), "7b7a");
    EXPECT_EQ(card.attackLabel->text(), "");
    // The comma operator sets the card before its sprite is read. The outer parentheses keep the
    // macro from taking the comma as the end of an argument.
    EXPECT_EQ((set(7, 0, 1, Names::DO_CHECK), card.GetRaritySprite()), "rarity5_1");
    EXPECT_EQ((set(7, 0, 2, Names::DO_CHECK), card.GetRaritySprite()), "rarity5_2");
    set(8, 0, 0, Names::DO_CHECK); // material has no numbers
    // Joined texts are empty only if both are: servant 8 shows no attack, and its class 9 has no
    // row to take an icon from.
    EXPECT_EQ(card.attackLabel->text() + card.GetClassSprite(), "");
    set(9, 0, 0, Names::DO_CHECK);
    // Servant 9 has type 6, and its attack is written as a bonus with a plus sign.
    EXPECT_EQ(card.attackLabel->text(), "+500");

    // Two stages to a sheet; without the later sheet the first stage.
    static_cast<UICharaGraphRender&>(card).SetCharacter(7, 4, 3, 0, Names::REAL_NAME);
    // The bundle is loaded by the test itself, so the choice of texture and rectangle can be asked
    // for without waiting for the card.
    auto data = load("CharaGraph/7");
    EXPECT_EQ(card.GetBodyTexture(*data)->name(), "7b");
    // Stage 3 lies in the right half of the second sheet: 0.5 for the half, and 1.5 of 1024 as a
    // margin from its edge.
    EXPECT_EQ(card.GetBodyUvRect().x, 0.5f + 1.5f / 1024);
    EXPECT_EQ(card.GetNameTexture(*data)->name(), "7name");
    // Only y is replaced, 0.1 by 0.5. The other three numbers come back as they were passed.
    EXPECT_EQ(card.GetNameUvRect({0, 0.1f, 1, 0.125f}), (Rect{0, 0.5f, 1, 0.125f}));
    static_cast<UICharaGraphRender&>(card).SetCharacter(7, 4, 5, 0, Names::REAL_NAME);
    EXPECT_EQ(card.GetBodyTexture(*data)->name(), "7a");
    // Stage 5 would need a sheet beyond 7b, so the answer is 7a and its left half, with x at the
    // margin alone.
    EXPECT_EQ(card.GetBodyUvRect().x, 1.5f / 1024);
}

// Covers the two flat kinds: masters, whose picture depends on the equipment, and narrow figures,
// which keep several stages in one bundle.
TEST_F(FigureLoads, FlatFiguresLieOnTheirSheets) {
    for (auto name : {"MasterFigure/equip00001", "MasterFigure/equip00002", "MasterFigure/equip00030",
                      "MasterFace/equip00001", "NarrowFigure/100000"})
        publishPictures(name, {""});
    publishPictures("NarrowFigure/7", {"", "a", "_2", "_2a"});
    tables.fill<EquipMaster>(R"([{"id":5,"maleImageId":40,"femaleImageId":30}])");
    tables.fill<EquipImageMaster>(R"([{"id":30,"offsetX":1,"offsetY":2,"offsetXMyroom":3,"offsetYMyroom":4}])");
    setUp();
    using Figure = UIMasterFigureRenderOld;
    // Equipment 5 has the female picture 30, padded to five digits as equip00030. Without
    // equipment the first argument itself becomes the number, hence equip00002 in the next check.
    EXPECT_EQ(Figure::GetAssetNameList(2, 5), Figure::Names{"MasterFigure/equip00030"});
    EXPECT_EQ(Figure::GetAssetNameList(2, 0), Figure::Names{"MasterFigure/equip00002"});
    EXPECT_EQ(Figure::GetAssetNameList(3, 5), Figure::Names{"MasterFigure/equip00001"}); // its picture is missing
    EXPECT_EQ(UIMasterFaceRender::GetAssetNameList(UIMasterFaceRender::FULL, 1, 0).size(), 1u);
    auto& master = add<UIMasterFigureTextureOld>();
    master.SetCharacter(Figure::MY_ROOM, 2, 5, call("a"));
    runUntil([&] { return !master.IsLoad(); });
    // MY_ROOM takes the pair 3 and 4 from the picture's row, not the usual offsets 1 and 2.
    EXPECT_EQ(master.bodyTexture->gameObject().localPosition(), Vec3(3, 4, 0));
    // The body is the upper 768 of 1024 rows, so y starts at 0.25. With the margin, 1022 x 766
    // remain, and 256 + 1.5 + 766 ends at 1023.5.
    EXPECT_EQ(master.GetBodyUvRect(), (Rect{1.5f / 1024, 1.5f / 1024 + 0.25f, 1022 / 1024.0f, 766 / 1024.0f}));

    auto& narrow = add<UINarrowFigureTexture>();
    narrow.SetCharacter(7, 4, call("b"));
    runUntil([&] { return !narrow.IsLoad(); });
    // Limit count 4 shows the picture with the ending _2, limit count 2 the one without.
    EXPECT_EQ(shown(narrow.bodyTexture), "7_2");
    EXPECT_EQ(narrow.bodyTexture->uvRect().left, 155 / 512.0f);
    narrow.SetCharacter(7, 2, call("c")); // on the same sheets
    // Both stages are in the bundle already held, so c has run without a frame in between.
    EXPECT_EQ(calls, "abc");
    EXPECT_EQ(shown(narrow.bodyTexture), "7");
    narrow.SetHideCharacter(call("d"));
    // The old picture disappears within the call, while the replacement 100000 is still being
    // loaded.
    EXPECT_EQ(shown(narrow.bodyTexture), "");
    runUntil([&] { return !narrow.IsLoad(); });
    EXPECT_EQ(shown(narrow.bodyTexture), "100000");
}

// Unlike the figures, this component tells a waiting callback at once when its request is dropped.
TEST_F(FigureLoads, AnotherImageEndsTheWaitForTheOneBefore) {
    publishPictures("Image/1", {"", "a"});
    setUp();
    auto& picture = add<ExUISpriteRenderer>();
    picture.size({200, 100});
    picture.SetAssetImage2("Image/1", "1", call("a"));
    picture.ClearImage();
    // ClearImage() ran a although the picture hadn't arrived, so nobody is left waiting.
    EXPECT_EQ(calls, "a");
    picture.SetAssetImage2("Image/1", "1", call("b"));
    runUntil([&] { return calls == "ab"; });
    EXPECT_EQ(picture.spriteRenderer->texture()->name(), "1");
    // The second texture of the bundle goes to the material as _SubTex, beside the sprite's own
    // texture.
    EXPECT_EQ(picture.spriteRenderer->material()->texture("_SubTex")->name(), "1a");
    // A size of 200 x 100 is reached by scaling the 4 x 4 picture: 200 / 4 = 50 and 100 / 4 = 25.
    EXPECT_EQ(picture.gameObject().localScale(), Vec3(50, 25, 1));
    picture.ClearImage();
    EXPECT_EQ(usersOf("Image/1"), 0);
}

// Requests that come while a figure is loaded or drawn share the next drawing, and their callbacks
// run together after it.
TEST_F(FigureLoads, AFlatFigureIsDrawnOnceForWhatFollowsQuickly) {
    for (auto name : {"CharaFigure/71", "CharaFigure/Form/2/71", "CharaFigure/82"}) publishPictures(name, {""});
    tables.fill<ServantScriptMaster>(R"([{"id":1,"offsetX":5,"offsetY":6}])");
    setUp();
    // UIStandFigureR draws through StandFigureManager, so the scene needs one before the first
    // request.
    scene.add<StandFigureManager>();
    auto& figure = add<UIStandFigureR>();
    auto waitFor = [&](const std::string& all) {
        // Waits for the number of letters and not for the exact text, so callbacks in a wrong
        // order fail the comparison below and don't keep the wait going.
        runUntil([&] { return calls.size() >= all.size(); });
        EXPECT_EQ(calls, all);
    };
    using Offset = UIStandFigureR::OffsetKind;
    figure.SetCharacter(8, 2, Offset::NORMAL, Face::Type::NORMAL, call("a"));
    figure.SetCharacter(7, 1, Offset::NORMAL, Face::Type::NORMAL, call("b"));
    EXPECT_EQ(figure.Id(), 71);
    waitFor("ab");
    // The first request was replaced while loading, and its bundle has been given back.
    EXPECT_EQ(usersOf("CharaFigure/82"), 0);
    // The row gives 5 and 6, and GetCharacterOffset() adds 1 to y.
    EXPECT_EQ(figure.Texture()->gameObject().localPosition(), Vec3(5, 7, 0));
    figure.SetFace(Face::Type::CRY, call("c"));
    // The drawing for CRY is already under way, so this face is noted for a second one. c waits
    // for that too, and both run after it.
    figure.SetFace(Face::Type::SAD, call("d"));
    EXPECT_EQ(calls, "ab");
    waitFor("abcd");

    // Form 0 is the bundle already held and the second 2 is already asked for, so a single bundle
    // is loaded, with one user.
    figure.PreloadFormAssets({0, 2, 2}, call("e"));
    waitFor("abcde");
    EXPECT_EQ(usersOf("CharaFigure/Form/2/71"), 1);
    figure.SetFace(Face::Type::SAD, 2, call("f"));
    EXPECT_FALSE(figure.IsLoad()); // it is held
    waitFor("abcdef");
    figure.SetFace(Face::Type::CRY, call("g"));
    // The drawing can't be called back. Its result arrives during the frames below and must
    // neither show the figure again nor leave a bundle in use.
    figure.ReleaseCharacter(); // before that is drawn
    for (int32_t i = 0; i < 5; ++i) world().frame(0.1);
    EXPECT_FALSE(figure.Texture()->gameObject().isActive());
    EXPECT_EQ(usersOf("CharaFigure/71") + usersOf("CharaFigure/Form/2/71"), 0);
}
