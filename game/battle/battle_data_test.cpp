// The battle's container by itself.
#include "engine/core/message_pack.h"
#include "engine/core/record_pack.h"
#include "engine/core/test_log.h"
#include "engine/device/preferences.h"
#include "game/battle/battle_event_tutorial.h"
#include "game/battle/battle_log_data.h"
#include "game/battle/battle_save.h"
#include "game/battle/test_battle.h"
#include <gtest/gtest.h>

using namespace game;

// Each field of a save is written under a fixed key, and the test pins those keys and their order.
// A field that is renamed, moved or dropped changes the strings below, and then data written
// earlier would no longer be understood.
TEST(BattleSave, KeepsTheKeysOfSavesThatAreOnDevices) {
    BattleData::SaveData save;
    save.turnCount = 3;
    // One card, one member and one buff are put in, so that the nested records are written too and
    // their keys can be looked at.
    save.drawcard = {make<BattleCommandData>()};
    auto buffs = make<BattleBuffData::SaveData>();
    buffs->active = {make<BattleBuffData::BuffData>()};
    auto member = make<BattleServantData::SaveData>();
    member->buffDataSave = buffs;
    save.p_svlist_MP = {member};

    // Read back without the record's type, as a plain tree, since the typed reader would hide the
    // keys.
    auto whole = messagePack::read(messagePack::write(save));
    std::string keys;
    for (auto& [key, value] : whole.members()) keys += key;
    EXPECT_EQ(keys, "abcdefghijklmnopqrstuvwxyz1234567890ABCDEFGHIJLMNOPQRS");
    EXPECT_EQ(whole["c"].asInt(), 3);

    keys.clear();
    auto& card = whole["u"][size_t(0)];
    for (auto& [key, value] : card.members()) keys += key;
    EXPECT_EQ(keys, "abcdefPASS_STAR_DENOMINATORghijklmnop");
    EXPECT_EQ(card["PASS_STAR_DENOMINATOR"].asInt(), 100);

    // The path goes from the member list under "4" through the member's own buffs to the active
    // ones under "b"; the count of 33 catches a buff field that is added or lost.
    auto& buff = whole["4"][size_t(0)]["buffDataSave"]["b"][size_t(0)];
    EXPECT_EQ(buff.members().size(), 33);
    EXPECT_EQ(buff["t"].asInt(), -1) << "no command code";

    // The same bytes through the typed reader: the default buffRate of 1000 has to survive three
    // levels of nesting.
    auto read = messagePack::readRecord<BattleData::SaveData>(messagePack::write(save));
    EXPECT_EQ(read->p_svlist_MP[0]->buffDataSave->active[0]->buffRate, 1000);
}

TEST(BattleRecord, TellsOfDamageToThoseWhoStand) {
    TestBattle battle({.questId = 1003011});
    battle.data.initQuest();
    battle.data.loadNstage(0);
    // The fallen enemy counts for knockdownNum alone. Its lost hp stay out of the damage total,
    // which is just the 100 taken from the one still standing.
    battle[4]->hp = 0; // and still lies there
    battle[5]->hp -= 100;
    auto record = battle.data.getQuestRecordJson();
    EXPECT_EQ(record["knockdownNum"], 1);
    EXPECT_EQ(record["totalDamageToAliveEnemy"], 100);
}

TEST(BattleSave, OnlyOneOfThisBattleAndVersionCounts) {
    TestBattle battle;
    auto& store = engine::Preferences::sealed();
    // Both contents pass through CatGame6 and differ only in what goes in: here text that is no
    // record, below an empty save.
    auto damaged = *DidAviZerevEvoz::CatGame6("no save");
    struct Case {
        const char *what, *version;
        int32_t quest;
        std::string content;
        bool isFound, isKept;
    };
    auto sound = *DidAviZerevEvoz::CatGame6(messagePack::write(BattleData::SaveData()));
    // Only the first row has isFound and isKept apart: a battle that is set up but not yet played
    // has no turn to return to, yet its SAVEKEY_ must stay. In the last three rows the refusal
    // also removes the key.
    for (auto& c : {Case{"set up, nothing played", "Initial", 1000001, "", false, true},
                    Case{"played", "0.6.17.1", 1000001, sound, true, true},
                    Case{"another version's", "0.6.16", 1000001, sound, false, false},
                    Case{"another quest's", "0.6.17.1", 1000002, sound, false, false},
                    Case{"damaged", "0.6.17.1", 1000001, damaged, false, false}}) {
        // All four entries are written anew for each case, because a refused save takes SAVEKEY_
        // away and the next case must not start from that.
        store.setInt("SAVEKEY_", 7);
        store.setText("Version", c.version);
        store.setInt("QUESTID", c.quest);
        store.setText("DUEL", c.content);
        EXPECT_EQ(battle.data.checkTurnData(), c.isFound) << c.what;
        EXPECT_EQ(store.has("SAVEKEY_"), c.isKept) << c.what;
    }
    takeLog();
}

TEST(BattleDrops, CountWithAndWithoutBonus) {
    struct Case {
        int32_t num, original, before, bonus, total;
    };
    // An original of 0 means that no separate count was given, so 3 stays 3 without a bonus. With
    // 5 before and 3 after, the difference of -2 is clamped to 0 and the total is 5.
    for (auto& c : {Case{3, 0, 3, 0, 3}, Case{3, 2, 2, 1, 3}, Case{3, 5, 5, 0, 5}, Case{0, 0, 0, 0, 0}}) {
        DropInfo info;
        info.num = c.num;
        info.originalNum = c.original;
        BattleDropItem drop;
        drop.setData(make<DropInfo>(info));
        EXPECT_EQ(drop.getOriginalNum(), c.before);
        EXPECT_EQ(drop.getBonusAddNumClamp(), c.bonus);
        EXPECT_EQ(drop.getTotalNum(), c.total);
        EXPECT_EQ(drop.isBonusAdd(), c.bonus > 0);
    }
}

TEST(BattleTurns, RememberWhatWasHeardAndWhatIsStillToRun) {
    TestBattle battle;
    auto& data = battle.data;
    data.AddServantVoicePlayed(100100, 64); // the same bit as 0
    data.AddServantVoicePlayed(100100, 63);
    EXPECT_TRUE(data.checkServantVoicePlayed(100100, 0));
    // Conditions 64 and 63 set bits 0 and 63. The list runs through the bits upwards, so 63 comes
    // second; it also shows that the sign bit of the 64-bit value works like the others.
    EXPECT_EQ(data.VoicePlayedList().size(), 2);
    EXPECT_EQ(data.VoicePlayedList()[1][1], 63);
    data.removeServantVoicePlayed(100100, 0);
    EXPECT_FALSE(data.checkServantVoicePlayed(100100, 0));

    data.progresslistflg = 0;
    data.setProgresslist(false);
    // The start of a turn sets one bit, 32. The start of a wave sets seven more besides it, which
    // fills the low eight bits and gives 255.
    EXPECT_EQ(data.progresslistflg, 32);
    data.setProgresslist(true);
    EXPECT_EQ(data.progresslistflg, 255);

    int32_t bgm = 0;
    data.setOverrideBgmData(5);
    EXPECT_TRUE(data.checkAndGetOverrideBgm(bgm) && bgm == 5);
    // The music belongs to the wave in which it was set, so going on to the next stage drops it
    // and the number comes back as -1.
    data.setNextStage();
    EXPECT_FALSE(data.checkAndGetOverrideBgm(bgm));
    EXPECT_EQ(bgm, -1);

    BattleLogData log("act ", 2);
    // There is room for 2 lines, so the third pushes out the oldest, and the prefix is put before
    // each line that is kept.
    for (auto line : {"a", "b", "c"}) log.addStr(line);
    EXPECT_EQ(log.getStringList(), List<std::string>({"act b", "act c"}));
}

TEST(BattleOptions, OutlastTheBattleButNotATutorialsSpeed) {
    TestBattle battle;
    auto& data = battle.data;
    data.toggleHighSpeedMode();
    data.toggleSkipDead();
    // Both fields are changed directly, past the toggles, so that only stored options can bring
    // the toggled values back.
    data.systemflg_acceleration = 1;
    data.systemflg_skipDead = false;
    data.loadHighSpeedMode();
    data.loadSkipDead();
    EXPECT_TRUE(data.IsHighSpeedOption() && data.systemflg_skipDead);
    // In a tutorial the toggle still changes the running speed but leaves the stored option alone,
    // which is why loading turns high speed on again.
    data.tutorialId = 2;
    data.toggleHighSpeedMode();
    EXPECT_FALSE(data.IsHighSpeedOption());
    data.loadHighSpeedMode();
    EXPECT_TRUE(data.IsHighSpeedOption());
}
