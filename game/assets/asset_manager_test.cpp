/*
 * Runs the asset manager against a test server and checks what stays in memory, what is fetched
 * and what callers are told. Storage publishes three entries that the tests share. After setUp a
 * test starts loads and moves time on with runUntil or world().frame, because answers can come in
 * later frames. The outcome is read from use counts, downloads(), the ui records and the log that
 * takeLog hands over. Other content is published before the next setUp, so that the list the
 * manager reads knows it.
 */
#include "engine/view/atlas.h"
#include "game/assets/asset_storage_cache.h"
#include "game/assets/data_asset.h"
#include "game/assets/test_storage.h"
#include "game/common/helpers/aside.h"
#include "game/common/manager_config.h"
#include "game/masterdata/localization_manager.h"

using namespace game;
static constexpr auto StorageEntry = AssetData::Type::ASSET_STORAGE;

struct Storage : StorageTest {
    Storage() {
        publish("Talk/01", bundleOf({{"greeting.txt", "hello"}, {"data.bytes", "\1\2"}, {"broken.png", "no picture"}}));
        publish("Talk/02", bundleOf({{"greeting.txt", "good evening"}}), "GAME", "sample");
        publish("notice.txt", "read me", "SYSTEM");
    }
};

TEST_F(Storage, WhatIsLoadedStaysAsLongAsItHasUsers) {
    setUp();
    EXPECT_FALSE(AssetManager::getAssetStorage("Talk/01"));
    auto talk = load("Talk/01");
    EXPECT_NE(takeLog().find("broken.png"), std::string::npos);
    ASSERT_TRUE(talk);
    EXPECT_EQ(talk->GetObjectText("greeting"), "hello");
    // Names come without their ending and in the order of the bundle; broken.png is missing
    // because it could not be read as a picture.
    EXPECT_EQ(talk->GetObjectNameList(), (std::vector<std::string>{"greeting", "data"}));
    EXPECT_EQ(talk->GetObject<DataAsset>("data")->bytes(), "\1\2");
    EXPECT_EQ(talk->GetObject("other"), nullptr);
    EXPECT_EQ(load("notice.txt")->GetObjectText("notice"), "read me");
    auto before = downloads();

    AssetManager::loadAssetStorage("Talk/01", nullptr);
    // load gave the first use and the call above the second, so two releases are needed before the
    // content may go.
    EXPECT_EQ(talk->EntryCount(), 2);
    AssetManager::releaseAssetStorage("Talk/01");
    AssetManager::releaseAssetStorage("Talk/01");
    EXPECT_EQ(load("Talk/01"), talk); // taken over within the frame
    // Dropping waits for the frame. The entry was taken again in time, so it is the same object
    // above and keeps its content here.
    world().frame(0.1);
    EXPECT_FALSE(talk->IsEmpty());
    AssetManager::releaseAssetStorage("Talk/01");
    AssetManager::releaseAssetStorage("Talk/01");
    world().frame(0.1);
    EXPECT_TRUE(talk->IsEmpty());
    EXPECT_EQ(load("Talk/01")->GetObjectText("greeting"), "hello");
    takeLog();
    EXPECT_EQ(downloads(), before) << "it is in the cache";
}

TEST_F(Storage, TheCacheOutlivesTheGameWheneverItEnds) {
    setUp();
    load("Talk/02");
    auto before = downloads();
    setUpAgain(); // the list wasn't written since: the journal tells
    EXPECT_FALSE(AssetManager::isNeedDownload("Talk/02"));
    EXPECT_TRUE(AssetManager::isNeedDownload("Talk/01"));
    setUpAgain();
    EXPECT_EQ(load("Talk/02")->GetObjectText("greeting"), "good evening");
    // Each setUpAgain fetches the list once, which makes two; Talk/02 itself comes from the cache
    // and adds none.
    EXPECT_EQ(downloads(), before + 2) << "two lists";

    publish("Talk/02", bundleOf({{"greeting.txt", "good night"}}));
    // The first entry published is Talk/01, so the new list no longer names it, while Talk/02 has
    // new content that must win over the cached copy.
    published.erase(published.begin());
    setUp();
    EXPECT_FALSE(AssetManager::isExistAssetStorage("Talk/01"));
    EXPECT_EQ(load("Talk/02")->GetObjectText("greeting"), "good night");

    masterVersion = "2";
    setUp();
    EXPECT_TRUE(AssetManager::isNeedDownload("Talk/02"));
    files::write(AssetManager::CacheListFile(), "damaged");
    setUp();
    EXPECT_TRUE(AssetManager::isExistAssetStorage("Talk/02"));
    takeLog();
}

TEST_F(Storage, ADamagedCopyIsFetchedAgain) {
    setUp();
    auto talk = load("Talk/02");
    for (auto damage : {"", "damaged"}) {
        // Without the release and the frame the content would stay in memory, and the next load
        // would not look at the file.
        AssetManager::releaseAssetStorage("Talk/02");
        world().frame(0.1);
        // Text that starts with a zero character means deletion, other text overwrites the file.
        // Both have to lead to a new download without a dialog.
        damage[0] ? (void)files::write(talk->Path(), damage) : (void)files::remove(talk->Path());
        EXPECT_EQ(load("Talk/02")->GetObjectText("greeting"), "good evening");
    }
    EXPECT_TRUE(ui.dialogs.empty());
}

// Their bytes are read again whenever somebody sees them anew.
TEST_F(Storage, LargePicturesAndThoseOfAtlasesOutliveTheirFile) {
    Pixels noise{300, 200, std::vector<uint8_t>(300 * 200 * 4, 255)};
    // Shifts bind tighter than ^, so for i = 100 this is 78 ^ 3100 ^ 0 = 3154, stored as 82. Such
    // noise hardly shrinks as a picture, which keeps the file above MuchWork as the check below
    // demands.
    for (size_t i = 0; i < noise.rgba.size(); ++i) noise.rgba[i] = uint8_t(i * i >> 7 ^ i * 31 ^ i >> 9);
    auto picture = writePicture(noise);
    ASSERT_GT(picture.size(), MuchWork);
    for (auto key : {"", "sample"}) {
        publish("Cards/01",
                bundleOf({{"notes.txt", "odd"},
                          {"card.png", picture},
                          {"faces.atlas", "1\nhero 0 0 300 200 4 4 4 4\nlost 0 0 9 9\n"},
                          {"faces/hero.png", picture},
                          {"last.txt", "the end"}}),
                "GAME", key);
        setUp();
        auto card = load("Cards/01");
        EXPECT_EQ(card->GetObjectText("last"), "the end");
        Ptr texture = card->GetObject<Texture>("card");
        auto atlas = card->GetObject<Atlas>("faces");
        ASSERT_TRUE(texture && atlas);
        EXPECT_EQ(texture->width(), 300);
        // From here on the path holds other bytes, so the pixels must not depend on what is found
        // there now.
        files::write(card->Path(), "another version");
        EXPECT_EQ(texture->pixels().rgba, noise.rgba);
        EXPECT_EQ(atlas->texture(*atlas->find("hero"))->pixels().rgba, noise.rgba);
        // The atlas names lost, but the bundle has no picture for it: it comes out in its full
        // size, as 9 * 9 * 4 = 324 zero bytes.
        EXPECT_EQ(atlas->texture(*atlas->find("lost"))->pixels().rgba, std::vector<uint8_t>(9 * 9 * 4));
        AssetStorageCache::ClearCacheAll(false);
        EXPECT_EQ(texture->pixels().rgba, noise.rgba);
        AssetManager::releaseAssetStorage("Cards/01");
        world().frame(0.1);
    }
}

// Each failure goes on with the next server, under the code that tells what happened.
TEST_F(Storage, AFailedDownloadTurnsToTheNextServer) {
    using Fault = TestServer::Fault;
    setUp();
    auto& talk = published[1];
    // The folder is the first two characters of the version: abcd would lie under ab/abcd.bin.
    auto file = pathOf(talk.version.substr(0, 2) + "/" + talk.version + ".bin");
    // Runs only until the first event or dialog, so the test can still change what the server
    // holds before the download goes on. Gives the first event, or no text when only a dialog
    // came.
    auto begin = [&] {
        assets->DownloadAssetStorage("Talk/02", {}, 1);
        runUntil([&] { return !ui.events.empty() || !ui.dialogs.empty(); });
        return ui.events.empty() ? "" : ui.events[0];
    };
    server.failNext(Fault::Status500);
    EXPECT_EQ(begin(), "next 01");
    runUntil([] { return !AssetManager::LoadIsBusy(); });
    EXPECT_FALSE(AssetManager::isNeedDownload("Talk/02"));

    // Makes the manager forget the version it has of Talk/02, else nothing would be downloaded a
    // second time.
    AssetManager::resetAssetStorageVersion("Talk");
    ui.events.clear();
    server.file(file, "damaged");
    EXPECT_EQ(begin(), "next 03");
    EXPECT_EQ(takeLog(), "AssetLoadError\n");
    server.file(file, talk.bytes);
    runUntil([] { return !AssetManager::LoadIsBusy(); });
    EXPECT_FALSE(AssetManager::isNeedDownload("Talk/02"));
    takeLog();

    // The server has a newer list: only a new start helps.
    AssetManager::resetAssetStorageVersion("Talk");
    ui.events.clear();
    server.file(file, "another file");
    // With another crc the published list differs from the one the manager read at its start.
    // Another server can't mend that, so no event comes, only the error dialog, and its answer
    // leads to a reboot.
    talk.crc = 1;
    publishList();
    EXPECT_EQ(begin(), "");
    EXPECT_EQ(ui.dialogs.back().dialog, NetworkUi::Dialog::Error);
    takeLog();
    ui.answer(true);
    EXPECT_EQ(ui.events.back(), "reboot");
}

// A scene that a new start cuts short may still ask.
TEST_F(Storage, WhatIsAskedForWhileTheListsAreReadWaitsForThem) {
    setUp();
    struct Case {
        std::string version, name, greeting;
    };
    for (auto& [version, name, greeting] : {Case{"1", "Talk/01", "hello"}, {"2", "Talk/02", ""}}) {
        masterVersion = version; // a new one lets all be forgotten that was known: then the answer is an empty entry
        publishList();
        assets->Initialize();
        assets->InitializeAssetStorage();
        Ref<AssetData> answer;
        // Asks again in each round until the call is accepted. The assertion below proves that
        // this happens before the lists are read, which is the case the test is about.
        runUntil([&] { return AssetManager::loadAssetStorage(name, [&](auto& entry) { answer = entry; }); });
        ASSERT_FALSE(assets->IsInitializeAssetStorage());
        runUntil([&] { return bool(answer); });
        EXPECT_EQ(answer->GetObjectText("greeting").value_or(""), greeting);
        EXPECT_EQ(ui.events, std::vector<std::string>()) << "no server is at fault";
    }
    takeLog();
}

TEST_F(Storage, ABrokenListTurnsToTheNextServer) {
    publishList();
    for (auto fault : {TestServer::Fault::Status500, TestServer::Fault::CutBody}) {
        ui.events.clear();
        server.failNext(fault);
        setUpAgain();
        EXPECT_EQ(ui.events, std::vector<std::string>{"next 04"});
        EXPECT_TRUE(AssetManager::isExistAssetStorage("Talk/01"));
    }
    for (std::string list : {"<html>", "~1\n@1\n", "@1\n"}) {
        ui.events.clear();
        // The text that starts with < is served as it stands, the other two pass through CatGame3
        // first. All three arrive without a server fault, so it is their content that has to be
        // refused.
        server.file(pathOf("AssetStorage.txt"), list[0] == '<' ? list : DidAviZerevEvoz::CatGame3(list));
        assets->InitializeAssetStorage();
        runUntil([&] { return !ui.events.empty(); });
        EXPECT_EQ(ui.events[0], "next 04") << list;
        publishList();
        runUntil([&] { return assets->IsInitializeAssetStorage(); });
    }
    takeLog();
}

TEST_F(Storage, AFullDiskAsksForSpaceAndGoesOn) {
    TestDisk disk(ManagerConfig::LIMIT_FREE_SIZE - 1);
    setUp();
    auto expectQuestion = [&] {
        runUntil([&] { return !ui.dialogs.empty(); });
        EXPECT_EQ(ui.dialogs[0].message, text("NETWORK_ERROR_DISK_FULL"));
        // Space has to be there before the answer, since the answer sets off the next try.
        disk.freeBytes = ManagerConfig::LIMIT_FREE_SIZE;
        ui.answer(true);
        ui.dialogs.clear();
    };
    EXPECT_FALSE(files::read(AssetManager::CacheListFile()));
    expectQuestion();
    runUntil([] { return files::read(AssetManager::CacheListFile()).has_value(); });

    disk.freeBytes = 1;
    AssetManager::loadAssetStorage("notice.txt", nullptr);
    expectQuestion();
    runUntil([] { return bool(AssetManager::getAssetStorage("notice.txt")); });
    EXPECT_EQ(takeLog(), "Disk full\n");
}

TEST_F(Storage, CallsForTheSameEntryShareItsJob) {
    setUp();
    auto before = downloads();
    std::string told;
    EXPECT_TRUE(AssetManager::loadAssetStorage("Talk/02", [&](auto&) { told += "a"; }));
    EXPECT_TRUE(AssetManager::loadAssetStorage("Talk/02", [&](auto&) { told += "b"; }));
    EXPECT_TRUE(AssetManager::getAssetStorage("Talk/02", [&](auto&) { told += "c"; }));
    EXPECT_TRUE(AssetManager::downloadAssetStorage("Talk/02", [&](auto&) { told += "d"; }));
    runUntil([&] { return told.size() == 4; });
    EXPECT_EQ(told, "abcd");
    // Four calls, but two uses: only loadAssetStorage counts one, while getting and downloading
    // don't.
    EXPECT_EQ(AssetManager::getAssetStorage("Talk/02")->EntryCount(), 2);
    EXPECT_EQ(downloads(), before + 1);

    // Released before it came: its callback still runs, and finds nothing.
    bool isEmpty = false;
    AssetManager::loadAssetStorage("notice.txt", [&](auto& entry) { isEmpty = entry->IsEmpty(); });
    AssetManager::releaseAssetStorage("notice.txt");
    runUntil([&] { return isEmpty; });
}

TEST_F(Storage, ANewStartForgetsWhatWasOnItsWay) {
    setUp();
    std::string told;
    auto hear = [&](auto& entry) { told += entry->IsEmpty() ? "dropped " : "loaded "; };
    // Two entries, three waiting callers: hear must run for each call, also for the entry asked
    // for twice.
    for (auto name : {"Talk/02", "Talk/02", "notice.txt"}) AssetManager::loadAssetStorage(name, hear);
    setUpAgain();
    EXPECT_EQ(AssetManager::getDownloadSize(), 0);
    EXPECT_EQ(load("notice.txt")->EntryCount(), 1);
    EXPECT_EQ(told, "dropped dropped dropped ") << "who waited hears the end";
}

TEST_F(Storage, ListsAndUnknownNames) {
    setUp();
    std::string told;
    EXPECT_TRUE(AssetManager::loadAssetStorage(AssetManager::Names{"Talk/02", "notice.txt"}, [&] { told += "all"; }));
    // An empty list has nothing to wait for, so its callback comes before the one of the first
    // call.
    EXPECT_TRUE(AssetManager::loadAssetStorage(AssetManager::Names{}, [&] { told += "none "; }));
    EXPECT_FALSE(AssetManager::loadAssetStorage("Talk/99", [&](auto&) { told += "?"; }));
    EXPECT_FALSE(AssetManager::loadAssetStorage(AssetManager::Names{"Talk/02", "Talk/99"}, [&] { told += "?"; }));
    runUntil([&] { return told.ends_with("all"); });
    EXPECT_EQ(told, "none all");
    told.clear();
    // This method does call back after a refusal, and it stops at the unknown name: Talk/01, which
    // comes after it, is not downloaded.
    EXPECT_FALSE(assets->LoadAssetStorage({"notice.txt", "Talk/99", "Talk/01"}, [&] { told += "end"; }, 1));
    runUntil([&] { return !told.empty(); });
    EXPECT_TRUE(AssetManager::isNeedDownload("Talk/01"));
}

TEST_F(Storage, ABundleBringsWhatItNeeds) {
    // Each line of the manifest names a bundle and what it needs. notice.txt is needed in two
    // ways, by Talk/01 itself and through Talk/02, and still counts one use below.
    publish("Android", bundleOf({{"AssetBundleManifest.txt", "Talk/01: Talk/02, notice.txt\nTalk/02: notice.txt\n"}}));
    setUp();
    auto id = assets->run(assets->SetCacheAssetBundleDependencies());
    runUntil([&] { return !world().jobs.isRunning(id); });
    load("Talk/01");
    takeLog();
    auto counts = [] {
        std::string text;
        for (auto name : {"Talk/01", "Talk/02", "notice.txt"})
            text += std::to_string(AssetManager::getAsset(StorageEntry, name)->EntryCount());
        return text;
    };
    EXPECT_EQ(counts(), "111");
    // Talk/02 gets a use of its own here. Releasing Talk/01 then takes back what came with it, and
    // Talk/02 and notice.txt keep one each.
    load("Talk/02");
    AssetManager::releaseAssetStorage("Talk/01");
    EXPECT_EQ(counts(), "011") << "what others still use stays";
}

TEST_F(Storage, ABundleIsLoadedAtOneGoWhenTheServerSaysSo) {
    // 4 << 20 is 4,194,304 bytes, enough to spread the reading over several frames.
    publish("Talk/01", bundleOf({{"greeting.txt", std::string(4 << 20, 'x')}}));
    setUp();
    load("Talk/01");
    auto framesToLoad = [&](DataManager::ServerControlFlag flag) {
        DataManager::serverControlFlag(int32_t(flag));
        AssetManager::releaseAssetStorage("Talk/01");
        // The content has to be gone first, else load would find it in memory and the count of
        // frames would say nothing.
        world().frame(0.1);
        auto first = world().clock.frame;
        load("Talk/01");
        return world().clock.frame - first;
    };
    using Flag = DataManager::ServerControlFlag;
    EXPECT_LE(framesToLoad(Flag::TYPE_LOADALLASSETS_ASYNV_HIDE), 3u);
    EXPECT_GT(framesToLoad(Flag()), 3u);
}

TEST_F(Storage, ManyDownloadsTakeTheirTurns) {
    for (auto number : {"1", "2", "3", "4", "5"}) publish("Audio/" + std::string(number) + ".bytes", "sound", "SYSTEM");
    setUp();
    EXPECT_TRUE(assets->isDownloadAssetStorageCheck("SYSTEM"));
    auto id = assets->run(assets->DownloadAssetStorageAttributeWithCheckDialog("SYSTEM", 3));
    ASSERT_EQ(ui.dialogs.size(), 1);
    EXPECT_EQ(ui.dialogs[0].title, "資源更新");
    // Five files of five bytes and the seven of notice.txt, 32 in all; no load runs until the
    // dialog is answered.
    EXPECT_EQ(AssetManager::getDownloadSize(), 5 * 5 + 7);
    EXPECT_FALSE(AssetManager::LoadIsBusy());
    ui.answer(true);
    runUntil([&] { return !world().jobs.isRunning(id) && AssetManager::getDownloadSize() < 1; });
    EXPECT_FALSE(assets->isDownloadAssetStorageCheck("SYSTEM"));
    EXPECT_TRUE(AssetManager::isNeedDownload("Talk/01")) << "another attribute";
    runUntil([] { return !AssetManager::LoadIsBusy(); });

    // A pause holds all; a cancel drops only what nobody waits for.
    AssetManager::pauseDownloadAssetStorage();
    std::string told;
    assets->SetupAssetStorageAll();
    AssetManager::downloadAssetStorage("Talk/02", [&](auto&) { told += "dropped "; });
    AssetManager::loadAssetStorage("notice.txt", [&](auto&) { told += "loaded"; });
    AssetManager::cancelDownloadAssetStorage();
    // Only the seven bytes of notice.txt are left, because a load waits for it. The bare download
    // of Talk/02 was dropped although it had a callback.
    EXPECT_EQ(AssetManager::getDownloadSize(), 7);
    for (int32_t i = 0; i < 5; ++i) world().frame(0.1);
    EXPECT_EQ(std::exchange(told, ""), "dropped ") << "who waited hears the end";
    AssetManager::resumeDownloadAssetStorage();
    runUntil([&] { return !told.empty(); });
    EXPECT_TRUE(AssetManager::isNeedDownload("Talk/01"));
}

TEST_F(Storage, FreeingWaitsForJobsAndServesAllWhoAsked) {
    setUp();
    std::string told;
    AssetManager::loadAssetStorage("Talk/02", [&](auto&) { told += "loaded "; });
    assets->RequestUnloadUnusedAssets([&] { told += "freed "; });
    assets->RequestUnloadUnusedAssets([&] { told += "freed "; });
    runUntil([&] { return told.ends_with("freed freed "); });
    // Both requests wait for the load that was under way, then each callback is told.
    EXPECT_EQ(told, "loaded freed freed ");
    EXPECT_EQ(AssetManager::getAssetStorage("Talk/02")->GetObjectText("greeting"), "good evening");
}

TEST(AssetManager, SizesForPeople) {
    // Units go by 1000, and the unit is chosen before rounding: 999,999 / 1000 = 999.999 becomes
    // 1,000.00KB, not 1.00MB. 52,428,800 / 1,000,000 = 52.4288 gives 52.43MB. The last case stays
    // in TB although its number is above 1000.
    std::pair<int64_t, const char*> cases[]{{0, "0.00B"},
                                            {999, "999.00B"},
                                            {1000, "1.00KB"},
                                            {52'428'800, "52.43MB"},
                                            {999'999, "1,000.00KB"},
                                            {1'234'567'890'123'456, "1,234.57TB"}};
    for (auto& [size, text] : cases) EXPECT_EQ(AssetManager::ConvertDownloadSizeToString(size), text);
}
