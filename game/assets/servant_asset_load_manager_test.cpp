/*
 * Exercises ServantAssetLoadManager against a small storage of published bundles, for the most
 * part by counting how many users each bundle has. Preloads raise a bundle's count, and unloading
 * a servant, dropping all assets or ending a retry lowers it again, so a wrong count shows a leak
 * or a double release. Loading runs over several frames, so a test starts its preloads, calls
 * finish() and looks at the results after that. The fixture shares one scene, one manager on that
 * scene and one widget that receives pictures.
 */
#include "engine/core/content.h"
#include "engine/core/test_log.h"
#include "engine/view/renderer.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/assets/test_storage.h"
#include "game/battle/battle_servant_data.h"
#include "game/masterdata/tables/servant/servant_treasure_dvc.h"
#include "game/masterdata/test_tables.h"

using namespace game;

struct Combatants : StorageTest {
    TestTables tables;
    ServantAssetLoadManager* manager = nullptr;
    GameObject* scene = nullptr;
    TextureWidget* picture = nullptr;

    Combatants() {
        auto png = readContent("resources/Common/white00.png");
        // Servant 100 and command code 1234 are what the tests can find here. Servants 777 and 7
        // and code 99 are asked for without being published, which gives the missing cases.
        publish("Servants/100", bundleOf({{"chr.template.txt", "chr\n"}, {"fbxevent.txt", "1,wait,"}}));
        publish("Servants/Commands/100",
                bundleOf({{"card_servant_1.png", png}, {"card_servant_np2.png", png}, {"card_servant_np.png", png}}));
        publish("CommandCodes/Texture/1234", bundleOf({{"c_0001234.png", png}}));
        publish("Ultimar/Sequence/100", bundleOf({{"ChrSequence1.template.txt", "ChrSequence1\n"}}));
        publish("Ultimar/1000", bundleOf({{"ef_star.template.txt", "ef_star\n"}}));
        setUp();
        scene = &world().addRoot(new GameObject("battle"));
        manager = &scene->add<ServantAssetLoadManager>();
        picture = &scene->addChild("picture").add<TextureWidget>();
    }
    // Reads the count that the asset itself keeps, so it includes users from every preload of that
    // name, not just the latest one.
    int32_t users(const std::string& name) {
        return AssetManager::getAsset(AssetData::Type::ASSET_STORAGE, name)->EntryCount();
    }
    // Runs frames until checkLoad() reports nothing under way, then steps one more frame of 0.01
    // before the test goes on.
    void finish() {
        runUntil([] { return !ServantAssetLoadManager::checkLoad(); });
        world().frame(0.01);
    }
};

TEST_F(Combatants, BringWhatTheyHaveAndNobodyWaitsForTheRest) {
    // Nothing was preloaded yet, so there is no actor to build; the same call succeeds after
    // finish().
    EXPECT_EQ(ServantAssetLoadManager::loadBattleActor(scene, 100, 0), nullptr);
    ServantAssetLoadManager::preloadServant(100, 0, 0, 0, {1234, 99});
    ServantAssetLoadManager::preloadServant(777, 0); // there is none
    // Has to be asked before any frame runs, while the requests are still open. That finish()
    // returns at all shows that the missing servant 777 and code 99 do not hold up loading.
    EXPECT_TRUE(ServantAssetLoadManager::checkLoad());
    finish();
    auto actor = ServantAssetLoadManager::loadBattleActor(scene, 100, 0);
    ASSERT_TRUE(actor);
    EXPECT_EQ(actor->parent(), scene);
    EXPECT_EQ(ServantAssetLoadManager::loadAnimEvents(100, 0), "1,wait,");
    EXPECT_EQ(ServantAssetLoadManager::loadCommandCard(picture, 100, 1, 1), picture);
    EXPECT_EQ(ServantAssetLoadManager::GetLimitImageIndex(100, 12, 1), 12) << "a costume";
    // No status face is published for this servant, so the result is null, whereas the loaders
    // that do find a picture hand back the widget they were given.
    EXPECT_EQ(ServantAssetLoadManager::loadStatusFace(picture, 100, 0), nullptr);
    EXPECT_EQ(ServantAssetLoadManager::loadCommandCodeTexture(picture, 1234), picture);

    ServantAssetLoadManager::preloadBattleActor(100, 0);
    // One user comes from preloadServant() and one from preloadBattleActor(). unloadServant()
    // takes back the first, 2 to 1, and unloadAssets() the one that is left, 1 to 0.
    EXPECT_EQ(users("Servants/100"), 2);
    ServantAssetLoadManager::unloadServant(100, 0);
    EXPECT_EQ(users("Servants/100"), 1);
    EXPECT_EQ(users("Servants/Commands/100"), 0);
    // The unload was given no command codes, so the code's texture keeps its user until
    // unloadAssets().
    EXPECT_EQ(users("CommandCodes/Texture/1234"), 1);
    ServantAssetLoadManager::unloadAssets();
    EXPECT_EQ(users("Servants/100"), 0);
    EXPECT_EQ(users("CommandCodes/Texture/1234"), 0);

    ServantAssetLoadManager::preloadBattleActor(100, 0); // given back on its way
    // The count must be 0 at once, before finish() lets the request run to its end.
    ServantAssetLoadManager::unloadBattleActor(100, 0);
    EXPECT_EQ(users("Servants/100"), 0);
    finish();
}

TEST_F(Combatants, NamesOfTreasureDevicesShareAPicture) {
    // Three devices of one servant differ in imageIndex. Index 5 is found in card_servant_np2 with
    // the lower edge at 0, index 0 is shown with the lower edge at 0.5, and index 8 has no
    // published picture.
    tables.fill<ServantTreasureDvcMaster>(R"([{"svtId":100,"num":1,"treasureDeviceId":5,"imageIndex":5},
        {"svtId":100,"num":2,"treasureDeviceId":6,"imageIndex":0},{"svtId":100,"num":3,"treasureDeviceId":7,"imageIndex":8}])");
    ServantAssetLoadManager::preloadCommandCard(100, 0);
    finish();
    EXPECT_TRUE(ServantAssetLoadManager::loadNobleName(picture, 100, 0, 5));
    EXPECT_EQ(picture->mainTexture()->name(), "card_servant_np2");
    EXPECT_EQ(picture->uvRect().bottom, 0);
    EXPECT_TRUE(ServantAssetLoadManager::loadNobleName(picture, 100, 0, 6));
    EXPECT_EQ(picture->uvRect().bottom, 0.5f);
    EXPECT_FALSE(ServantAssetLoadManager::loadNobleName(picture, 100, 0, 7)); // its picture is missing
    // Device 99 has no row in the table, which fails just as a missing picture does.
    EXPECT_FALSE(ServantAssetLoadManager::loadNobleName(picture, 100, 0, 99));
}

TEST_F(Combatants, WhatARetryNeedsGoesWithItsEnd) {
    ServantAssetLoadManager::preloadBattleActor(100, 0);
    ServantAssetLoadManager::preloadBattleActor(100, 0);
    finish();
    manager->RegisterDataToIgnoreMap(100, 0, 0, 0);
    // Registered twice on purpose: two preloads made two users, and ending the retry must give
    // back one for each registration. If equal entries were merged, the count would stop at 1
    // instead of 0.
    manager->RegisterDataToIgnoreMap(100, 0, 0, 0);
    manager->IsRetryTransition(true);
    EXPECT_EQ(users("Servants/100"), 2);
    manager->EndRetryTransition();
    EXPECT_EQ(users("Servants/100"), 0);
    EXPECT_FALSE(manager->IsRetryTransition());
    EXPECT_EQ(manager->retryStatus(), ServantAssetLoadManager::RetryStatus::Forbid);

    // The one servant object is changed step by step, so each check builds on the last: id 4 is
    // not ignored, id 3 is, id 3 as a friend's servant is not, and being an enemy outweighs being
    // a friend's.
    BattleServantData servant;
    servant.uniqueId = 4;
    EXPECT_FALSE(ServantAssetLoadManager::IsIgnoreUnloadServant(servant));
    servant.uniqueId = 3;
    EXPECT_TRUE(ServantAssetLoadManager::IsIgnoreUnloadServant(servant));
    servant.followerType = Follower::Type::FRIEND;
    EXPECT_FALSE(ServantAssetLoadManager::IsIgnoreUnloadServant(servant));
    servant.isEnemy = true;
    EXPECT_TRUE(ServantAssetLoadManager::IsIgnoreUnloadServant(servant));
}

TEST_F(Combatants, TreasureDevicesAlwaysAnswer) {
    for (auto [device, servant, isShown] : {std::tuple(1003, 100, true), {1003, 7, false}}) {
        // The optional tells "no answer yet" from "answered with nothing". Servant 7 has no
        // sequence, so its callback must still come, with an empty pointer, or runUntil() would
        // wait in vain.
        std::optional<Ptr<GameObject>> sequence;
        ServantAssetLoadManager::LoadUltimar(scene, servant, 0, device, 1, [&](auto made) { sequence = made; });
        runUntil([&] { return sequence.has_value(); });
        ASSERT_EQ(bool(*sequence), isShown);
        if (!isShown) continue;
        EXPECT_FALSE((*sequence)->isActive());
        EXPECT_EQ(users("Ultimar/Sequence/100"), 1);
    }
    // The first round left one user on this bundle; the request for servant 7 that followed has
    // let go of it.
    EXPECT_EQ(users("Ultimar/Sequence/100"), 0);
    // Ultimar/1000 is published but not loaded at this point, so the effect cannot be found until
    // load() below.
    EXPECT_EQ(ServantAssetLoadManager::loadUltimarEffect(1003, 0, "ef_star"), nullptr);
    load("Ultimar/1000");
    EXPECT_TRUE(
        ServantAssetLoadManager::loadUltimarEffect(1003, 0, "ef_star")); // the family's, as it has none of its own
}

TEST_F(Combatants, AFilmThatWasBrokenOffTakesNothingFromTheNextBattle) {
    // The callback writes to a local by reference, which works because runUntil() does not return
    // before it was called.
    auto begin = [this] {
        bool isThere = false;
        ServantAssetLoadManager::LoadUltimar(scene, 100, 0, 1003, 1, [&](auto) { isThere = true; });
        runUntil([&] { return isThere; });
    };
    begin();
    ServantAssetLoadManager::unloadAssets(); // thrown out of the battle
    EXPECT_EQ(users("Ultimar/Sequence/100"), 0);
    begin();
    setUpAgain();
    ServantAssetLoadManager::clearServantlist();
    load("Ultimar/Sequence/100"); // by the next battle
    manager->releaseUltimar();
    // The one user belongs to the load() of the new battle. Had releaseUltimar() still remembered
    // the film from before setUpAgain(), it would have taken this user away and left 0.
    EXPECT_EQ(users("Ultimar/Sequence/100"), 1);
}

TEST_F(Combatants, TheDefeatedDissolveFromTheirFeet) {
    auto& model = scene->addChild("chr");
    auto& base = model.addChild("joint_all_Base");
    auto& bone = base.addChild("hip");
    // The bone lies 2 above the base joint, an offset that the bounds must take over when the root
    // bone changes.
    bone.localPosition({0, 2, 0});
    auto add = [&](const char* name) -> SkinnedMeshRenderer& {
        auto& renderer = model.addChild(name).add<SkinnedMeshRenderer>();
        renderer.sharedMaterials({Material::create(Shader::find("Custom/SoftEdgeUnlitCutZ")),
                                  Material::create(Shader::find("Custom/SoftEdgeUnlitCutZ"))});
        renderer.rootBone(&bone);
        renderer.localBounds({{-1, -1, -1}, {1, 1, 1}});
        return renderer;
    };
    auto &body = add("body_level_1"), &hat = add("hat");
    body.material()->colour("_Color", {1, 0, 0, 1});
    ServantAssetLoadManager::changeDeadShader(&model);
    // The colour was set on the first material of the body alone. Reading it from the second
    // material of the hat shows that it reaches other renderers and each of their materials.
    EXPECT_EQ(hat.material(1)->colour("_Color"), Colour(1, 0, 0, 1));
    EXPECT_EQ(hat.material()->shader(), Shader::find("Custom/SoftEdgeUnlitCutZ (SoftClip)").get());
    EXPECT_EQ(hat.material()->number("_ClipSharpnessY"), -1);
    EXPECT_EQ(body.rootBone(), &base);
    // The box was centred on the hip. Measured from the base joint that same place is (0, 2, 0),
    // so the box still encloses the model after the switch of root bone.
    EXPECT_EQ(body.localBounds().center(), Vec3(0, 2, 0));
}
