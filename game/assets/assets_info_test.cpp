/*
 * Checks that a table of loaded entries follows what is in memory.
 */
#include "game/assets/assets_info.h"
#include "game/assets/test_storage.h"

using namespace game;

TEST_F(StorageTest, TheListOfLoadedEntriesFollowsThem) {
    publish("Talk/01.txt", "hello");
    publish("CharaFigure/8001000", bundleOf({{"a.txt", "always there"}}));
    setUp();
    load("Talk/01.txt");
    load("CharaFigure/8001000");
    AssetManager::loadAssetStorage("Talk/01.txt", nullptr);

    AssetsInfo::Table table;
    AssetsInfo info;
    // Talk/00.txt has no entry and leaves. Talk/01.txt keeps OldScene but goes from 1 to 2. The
    // figure is the second row, though the text leaves it out.
    table.set("Talk/00.txt", {"OldScene", 1});
    table.set("Talk/01.txt", {"OldScene", 1});
    info.getAssetInfo(AssetManager::entriesOf(AssetData::Type::ASSET_STORAGE), table);
    EXPECT_EQ(table.size(), 2);
    EXPECT_EQ(AssetsInfo::AssetsInfoData::getString(table), "Talk/01.txt:(2) - OldScene\n");
}
