#include "game/assets/asset_data.h"
#include "game/assets/asset_list.h"
#include "game/assets/asset_manager.h"
#include "game/common/android_util.h"
#include <gtest/gtest.h>

using namespace game;
static constexpr auto Stored = AssetData::Type::ASSET_STORAGE;

TEST(AssetData, Names) {
    struct {
        const char *name, *last, *base;
        bool isBundle;
    } cases[]{{"CharaFigure/8001000", "8001000", "8001000", true},
              {"Movie/opening.mp4", "opening.mp4", "opening", false},
              {"notice.txt", "notice.txt", "notice", false},
              {"v1.0/notice", "notice", "", false},
              {"Talk/.txt", ".txt", "", false},
              {"Talk", "Talk", "Talk", true}};
    for (auto& each : cases) {
        AssetData entry(Stored, each.name);
        EXPECT_EQ(entry.LastName(), each.last);
        EXPECT_EQ(entry.GetBaseName(), each.base);
        EXPECT_EQ(entry.IsAssetBundle(), each.isBundle) << each.name;
        EXPECT_EQ(entry.CacheName().find('/'), std::string::npos);
    }
    EXPECT_EQ(AssetData(Stored, "Movie/opening.mp4").CacheName(), "Movie@opening.mp4");
    EXPECT_EQ(AssetData(Stored, "Talk/01.txt").CacheName(), AndroidUtil::ConvertFileNameIfNeed("Talk@01.txt"));
    EXPECT_EQ(AssetData(Stored, "CharaFigure/8001000").CacheName().size(), 44);
    EXPECT_EQ(AssetData(Stored, "Talk/01.txt").DownloadName(), "Talk_01.txt");
    EXPECT_TRUE(AssetData(Stored, "Talk/01.txt").getUrlString().ends_with("Talk@01.txt"));
}

TEST(AssetData, WhenTheCachedCopyIsGood) {
    struct {
        const char* version;
        uint32_t crc;
        bool isGood;
    } cases[]{{"aa1", 5, true}, {"aa2", 5, false}, {"aa1", 6, false}};
    for (auto& each : cases) {
        AssetData entry(Stored, "Talk/01", "aa1", "aa1", "GAME", 10, 5, "", true);
        EXPECT_EQ(entry.Url(), "");
        EXPECT_EQ(entry.SetUpdateInfo(each.version, "SYSTEM", 11, each.crc, "", false), each.isGood);
        EXPECT_EQ(entry.IsNeedUpdateVersion(), !each.isGood);
        EXPECT_EQ(entry.Url().ends_with("aa/" + std::string(each.version) + ".bin"), !each.isGood);
        EXPECT_EQ(entry.UpdateVersion(), !each.isGood);
        EXPECT_FALSE(entry.IsNeedUpdateVersion());
    }
}

TEST(AssetData, TheJournalKeepsAnEntryButNotItsUsers) {
    AssetData entry(Stored, "Talk/01", "aa1", "aa2", "GAME", 10, 0xfedcba98, "key", true);
    entry.AddEntry();
    auto record = entry.toRecord();
    auto read = AssetData::fromRecord(record);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->ToString(), "aa1,GAME,10,4275878552,Talk/01\n");
    EXPECT_EQ(read->EntryCount(), 0);
    EXPECT_FALSE(AssetData::fromRecord(record.substr(0, record.size() - 6)));
    EXPECT_FALSE(AssetData::fromRecord(""));
    EXPECT_FALSE(read->RemoveEntry());
}

TEST(AssetData, BuiltInFolders) {
    auto& manager = world().addRoot(new GameObject("Managers")).add<AssetManager>();
    auto folder = AssetManager::loadAssetResource("Demo");
    ASSERT_TRUE(folder);
    EXPECT_EQ(AssetManager::loadAssetResource("Demo"), folder);
    EXPECT_FALSE(folder->GetObjectNameList().empty());
    EXPECT_FALSE(AssetManager::loadAssetResource("Nowhere"));
    AssetManager::releaseAsset(folder);
    EXPECT_TRUE(AssetManager::getAssetResource("Demo"));
    AssetManager::releaseAssetResource("Demo");
    EXPECT_FALSE(AssetManager::getAssetResource("Demo"));
    world().frame(0.1);
    EXPECT_TRUE(folder->IsEmpty());
    manager.Initialize();
    world().clear();
}

TEST(AssetDataListInfo, Lines) {
    using Fault = AssetDataListInfo::Fault;
    auto whole = AssetDataListInfo::withChecksum("@12,day\r\n\r\n"
                                                 " aa1 , GAME,10,4294967295, Talk/01 \n"
                                                 "~aa2,GAME,1,1,skipped\n"
                                                 "x~2,GAME,1,1,skipped\n"
                                                 "aa3,GAME,1,1,\n"
                                                 "aa4,GAME,many,1,Damaged\n"
                                                 "aa5,SYSTEM,7,8,Talk/02,key,0,more\n");
    std::pair<std::string, Fault> cases[]{{whole, Fault::None},
                                          {"\xEF\xBB\xBF" + whole, Fault::None},
                                          {"", Fault::EmptyFirstLine},
                                          {"~\n@12\n", Fault::EmptyFirstLine},
                                          {"~123", Fault::EmptyFirstLine},
                                          {"@12\n", Fault::NoChecksum},
                                          {whole + "x", Fault::WrongChecksum},
                                          {"~x\n@12\n", Fault::WrongChecksum},
                                          {AssetDataListInfo::withChecksum("aa1,GAME,1,1,Talk"), Fault::NoHeader}};
    for (auto& [text, fault] : cases) {
        AssetDataListInfo list;
        EXPECT_EQ(AssetDataListInfo::read(text, list), fault) << text;
        if (fault != Fault::None) continue;
        EXPECT_EQ(list.masterVersion + "/" + list.dateVersion + "/" + list.buildVersion, "12/day/");
        ASSERT_EQ(list.dataList.size(), 2);
        auto &first = list.dataList[0], &second = list.dataList[1];
        EXPECT_EQ(first.name, "Talk/01");
        EXPECT_EQ(first.version, "aa1");
        EXPECT_EQ(first.crc, 4294967295);
        EXPECT_EQ(first.keyType, "");
        EXPECT_FALSE(first.unloadTrue);
        EXPECT_EQ(second.keyType, "key");
        EXPECT_TRUE(second.unloadTrue);
    }
}
