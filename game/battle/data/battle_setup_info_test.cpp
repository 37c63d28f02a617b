/*
 * Takes a choice with a branch through saving and restoring, and checks that the branches, which
 * aren't saved, are found again from the master data.
 */
#include "game/battle/data/battle_setup_info.h"
#include "game/common/signed_in.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/test_tables.h"
#include "game/userdata/user_game.h"
#include <gtest/gtest.h>

using namespace game;

TEST(BattleSetup, KeepsWhatWasChosen) {
    TestTables tables;
    tables.fill<QuestPhaseMaster>(R"([{"questId":10,"phase":1,"script":{"questSelect":[20,21]}}])");
    auto info = make<BattleSetupInfo>();
    info->questId = 10;
    info->questPhase = 1;
    // Too large for 32 bits, so a narrowed deckId would show after the round trip.
    info->deckId = 9'000'000'000;
    info->selectedBranchIdx = 1;
    info->choiceRandomLimitCounts = R"({"5":3})";
    // Index 1 is set, but without the loaded list the quest is still 10.
    EXPECT_EQ(info->TargetQuestId(), 10);
    info->SetSelectableQuests();
    EXPECT_EQ(info->TargetQuestId(), 21);
    EXPECT_EQ(info->TargetQuestBranchIdx(), 1);

    // Through the text in which the talk before a battle keeps it.
    auto text = JsonManager::toJson(*info->GetInfoForSave());
    auto back = make<BattleSetupInfo>(*JsonManager::Deserialize<BattleSetupInfo::BattleSetupSaveInfo>(text));
    EXPECT_EQ(JsonManager::toJson(*back->GetInfoForSave()), text);
    EXPECT_EQ(back->TargetQuestId(), 21);
    EXPECT_EQ(back->deckId, 9'000'000'000);

    // Past the end of [20,21]: the quest itself is played, with branch 0.
    back->selectedBranchIdx = 2;
    EXPECT_EQ(back->TargetQuestId(), 10);
    EXPECT_EQ(back->TargetQuestBranchIdx(), 0);
}
