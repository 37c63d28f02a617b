#include "engine/device/preferences.h"
#include "game/boot/user_save_data.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/ui/list/list_view_sort.h"
#include <gtest/gtest.h>

namespace game {
TEST(UserSaveData, ANewPlayerFindsNothingOfTheLastOne) {
    auto sorting = [] { return ListViewSort::kept("PartyServant", ListViewSort::SortKind::LEVEL, false); };
    TerminalPramsManager::WarId = 100;
    TerminalPramsManager::mQuestRewardInfos = {make<QuestRewardInfo>()};
    TerminalPramsManager::IsCheckHomeExpirationDateEventMap(false);
    sorting()->SetKind(ListViewSort::SortKind::ATK);
    sorting()->Save();
    engine::Preferences::plain().setInt("TutorialShown", 1); // belongs to the device

    UserSaveData::ChangeUserDeleteData();

    EXPECT_EQ(TerminalPramsManager::WarId, 0);
    EXPECT_FALSE(TerminalPramsManager::mQuestRewardInfos);
    EXPECT_TRUE(TerminalPramsManager::IsCheckHomeExpirationDateEventMap());
    EXPECT_EQ(sorting()->Kind(), ListViewSort::SortKind::LEVEL);
    EXPECT_EQ(engine::Preferences::plain().getInt("TutorialShown"), 1);
}
}
