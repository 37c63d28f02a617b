/*
 * Tests the resets in UserSaveData by writing into the real preferences, tables and static state,
 * running one reset or the login step, and reading the same places again. The stores are shared by
 * the whole process, so each test sets up what it looks for.
 */
#include "engine/core/test_log.h"
#include "engine/device/files.h"
#include "engine/device/preferences.h"
#include "game/battle/battle_data.h"
#include "game/boot/user_save_data.h"
#include "game/masterdata/tables/servant/servant_profile.h"
#include "game/masterdata/test_tables.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/ui/list/list_view_sort.h"
#include "game/userdata/user_quest.h"
#include "game/userdata/user_servant.h"
#include <gtest/gtest.h>

namespace game {
TEST(UserSaveData, ANewPlayerFindsNothingOfTheLastOne) {
    // Asks for the kept sorting anew on each call, so the check after the reset sees what a list
    // would get then, with LEVEL as the default.
    auto sorting = [] { return ListViewSort::kept("PartyServant", ListViewSort::SortKind::LEVEL, false); };
    TerminalPramsManager::WarId = 100;
    TerminalPramsManager::mQuestRewardInfos = {make<QuestRewardInfo>()};
    TerminalPramsManager::IsCheckHomeExpirationDateEventMap(false);
    sorting()->SetKind(ListViewSort::SortKind::ATK);
    sorting()->Save();
    auto& preferences = engine::Preferences::plain();
    // Survives because the reset keeps "Option", which covers the names that begin with it.
    preferences.setInt("OptionVolumeMute", 1); // belongs to the device
    auto& sealed = engine::Preferences::sealed();
    sealed.setText("terminalDialogMessages", "he has won something");
    table<UserQuestMaster>().Updated(json::parse(R"([{"questId":1000001,"clearNum":1}])"));
    EXPECT_EQ(table<UserQuestMaster>().getEntitys().size(), 1);

    UserSaveData::ChangeUserDeleteData();

    EXPECT_EQ(TerminalPramsManager::WarId, 0);
    EXPECT_FALSE(TerminalPramsManager::mQuestRewardInfos);
    EXPECT_TRUE(TerminalPramsManager::IsCheckHomeExpirationDateEventMap());
    EXPECT_EQ(sorting()->Kind(), ListViewSort::SortKind::LEVEL);
    EXPECT_EQ(preferences.getInt("OptionVolumeMute"), 1);
    EXPECT_FALSE(sealed.has("terminalDialogMessages"));
    EXPECT_TRUE(table<UserQuestMaster>().getEntitys().empty());
}

TEST(UserSaveData, DeletedRecordsLeaveNoTabChosen) {
    engine::Preferences::plain().setInt("FollowerSelectClass", 3);
    UserSaveData::DeleteContinueData();
    EXPECT_FALSE(engine::Preferences::plain().has("FollowerSelectClass"));
}

TEST(UserSaveData, NothingIsLeftOnceAllIsDeleted) {
    auto stores = {&engine::Preferences::plain(), &engine::Preferences::sealed()};
    // Two saves, with 1 and then 2, so that an earlier copy of the file, if the store keeps one,
    // would hold the key too and show up in the damaged-file check below.
    for (auto store : stores)
        for (int32_t i : {1, 2}) store->setInt("was", i), store->save();
    BattleData::setResumeBattleId(7, 1000001, 1);
    UserSaveData::DeleteSaveData(false);
    // -1 stands for no battle to resume, so the 7 set above is gone.
    EXPECT_EQ(BattleData::getResumeBattleId(), -1);
    for (auto file : {"preferences.json", "preferences.sealed"})
        engine::files::write(engine::files::dataFolder() / file, "");
    for (auto store : stores) {
        EXPECT_FALSE(store->has("was"));
        store->reread(); // nor does it come back when their files are damaged
        EXPECT_FALSE(store->has("was"));
    }
    takeLog();
}

TEST(UserSaveData, RemembersForLoadingHowFarTheServantsAre) {
    TestTables tables;
    tables.fill<ServantProfileMaster>(R"([{"svtId":10,"svtCommentId":2,"condType":7,"condValue":3}])");
    // Two copies of servant 10, one at limit count 3 and one without any. The 3 has to win, though
    // the lower copy comes later.
    table<UserServantMaster>().Updated(json::parse(R"([{"id":1,"svtId":10,"limitCount":3},{"id":2,"svtId":10}])"));
    UserSaveData::LoginProcess();
    ServantProfileLimitCountManager::Initialize(); // as the next start reads it
    EXPECT_EQ(ServantProfileLimitCountManager::GetLimitCount(10), 3);
}
}
