#include "engine/device/preferences.h"
#include "game/boot/user_save_data.h"
#include "game/masterdata/data_manager.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/ui/list/list_view_sort.h"
#include "game/userdata/user_quest.h"
#include <gtest/gtest.h>

namespace game {
TEST(UserSaveData, ANewPlayerFindsNothingOfTheLastOne) {
    auto sorting = [] { return ListViewSort::kept("PartyServant", ListViewSort::SortKind::LEVEL, false); };
    TerminalPramsManager::WarId = 100;
    TerminalPramsManager::mQuestRewardInfos = {make<QuestRewardInfo>()};
    TerminalPramsManager::IsCheckHomeExpirationDateEventMap(false);
    sorting()->SetKind(ListViewSort::SortKind::ATK);
    sorting()->Save();
    auto& preferences = engine::Preferences::plain();
    preferences.setInt("OptionVolumeMute", 1); // belongs to the device
    preferences.setText("TerminalDialogMessages", "he has won something");
    table<UserQuestMaster>().Updated(json::parse(R"([{"questId":1000001,"clearNum":1}])"));
    EXPECT_EQ(table<UserQuestMaster>().getEntitys().size(), 1);

    UserSaveData::ChangeUserDeleteData();

    EXPECT_EQ(TerminalPramsManager::WarId, 0);
    EXPECT_FALSE(TerminalPramsManager::mQuestRewardInfos);
    EXPECT_TRUE(TerminalPramsManager::IsCheckHomeExpirationDateEventMap());
    EXPECT_EQ(sorting()->Kind(), ListViewSort::SortKind::LEVEL);
    EXPECT_EQ(preferences.getInt("OptionVolumeMute"), 1);
    EXPECT_FALSE(preferences.has("TerminalDialogMessages"));
    EXPECT_TRUE(table<UserQuestMaster>().getEntitys().empty());
}
}
