// A misspelt or forgotten column would stay 0 in silence. So every column of the master data that its row does not keep
// stands here: nothing in the game reads them.
#include "game/masterdata/data_manager.h"
#include <google/protobuf/descriptor.h>
#include <gtest/gtest.h>

// For a table of the master data the plan compares the columns of its message with the fields of
// its row, and a column left over must be in the list. The check runs one way: an entry whose
// column a row has begun to keep raises no failure, so it has to be taken out by hand.
TEST(Tables, KeepEveryColumnButThese) {
    // An entry is spelt just as the loop below joins it, from the name of the row type, a dot and
    // the name of the column: "CardEntity" and "addTdAtk" give "CardEntity.addTdAtk".
    const std::set<std::string> unread = {
        "BoardMessageReleaseEntity.priority",
        "BoxGachaEntity.detailUrl",
        "BoxGachaEntity.pickupIds",
        "BoxGachaEntity.presentMessageId",
        "CardEntity.addTdAtk",
        "CardEntity.addTdCritical",
        "CardEntity.addTdNpGauge",
        "CombineMaterialEntity.price",
        "CvEntity.comment",
        "EquipImageEntity.offsetXEffect",
        "EquipImageEntity.offsetYEffect",
        "EventEntity.deviceType",
        "EventEntity.linkType",
        "EventItemDisplayEntity.iconId",
        "EventLocationCampaignEntity.failedMessage",
        "EventLocationCampaignEntity.receivedMessage",
        "EventMissionEntity.notfyPriority",
        "EventMissionEntity.presentMessageId",
        "EventPointEntity.defeatBaseAt",
        "EventPointEntity.defeatNormaAt",
        "EventPointEntity.group1GiftId",
        "EventPointEntity.group2GiftId",
        "EventRaceEntity.nextMasterTag",
        "EventRaidEntity.assetbundleFolder",
        "EventRaidEntity.correctStartTime",
        "EventRaidEntity.defeatBaseAt",
        "EventRaidEntity.flag",
        "EventRaidEntity.nextMasterTag",
        "EventScriptEntity.afterActionVals",
        "EventServantFatigueEntity.recoveryUserSvtIds",
        "EventTutorialEntity.condValue2",
        "EventTutorialEntity.condValue3",
        "GachaEntity.adjustId",
        "GachaEntity.baseId",
        "GachaEntity.gachaProbabilityId",
        "GachaEntity.pickupClosedAt",
        "GachaEntity.pickupId",
        "GachaEntity.pickupOpenedAt",
        "GachaEntity.rarityId",
        "GachaStoryAdjustEntity.footerName",
        "ItemEntity.dropPriority",
        "MapGimmickEntity.warId",
        "MstMissionEntity.name",
        "MstMissionEntity.priority",
        "NewsEntity.deviceType",
        "NewsEntity.fileName",
        "NpcServantFollowerEntity.individuality",
        "PrivilegeEntity.name",
        "QuestEntity.vorshaGateCategory",
        "QuestPhaseEntity.encountSvtIds",
        "QuestPhaseEntity.qp",
        "QuestPickupEntity.id",
        "QuestReleaseEntity.openLimit",
        "QuestSpotReleaseEntity.condGroup",
        "ServantClassEntity.individuality",
        "ServantEntity.deathRate",
        "ServantIndividualityEntity.endedAt",
        "ServantIndividualityEntity.eventId",
        "ServantIndividualityEntity.startedAt",
        "ServantRarityEntity.svtAnonymousId",
        "ServantScriptEntity.bgImageId",
        "ServantScriptEntity.scale",
        "ServantVoiceEntity.scriptJsonAdditory",
        "ShopEntity.defaultLimitCount",
        "ShopEntity.defaultLv",
        "SpotRoadEntity.warId",
        "StageEntity.npcDeckIds",
        "TotalLoginEntity.giftId",
        "TotalLoginEntity.presentMessageId",
        "UserExpEntity.comment",
        "WarEntity.bgmId",
        "WarEntity.headerImageId",
        "WarEntity.mapImageH",
        "WarEntity.mapImageId",
        "WarEntity.mapImageW",
        "WarEntity.scriptId",
    };
    for (auto table : game::DataManager::tables()) {
        if (!table->isFromMasterData()) continue;
        std::string row = table->rowType().name;
        // The message is looked up by the name of the row type, so the two must be named alike.
        game::RecordPlan plan(table->rowType(), game::recordDescriptor(row));
        for (auto& column : plan.leftOut())
            EXPECT_TRUE(unread.contains(row + "." + column)) << row << " does not keep its column " << column;
    }
}

// The tables that load before or after the others, and those whose rows are so large or small that the start-up pauses
// at other numbers.
TEST(Tables, LoadInTheirOrder) {
    struct Pace {
        // What holds for a table without an entry of its own. An entry may also stop early: {1039}
        // sets the priority and leaves the wait count at 3000, while {998, 500} sets both.
        uint32_t priority = 999, waitCount = 3000;
    };
    // The priority comes first in an entry, so a table that differs only in its wait count has to
    // repeat 999, as mstStage does.
    const std::map<std::string, Pace> others = {
        {"mstClass", {1039}},
        {"mstSvtComment", {1029}},
        {"", {1019}},
        {"mstTips", {1019}},
        {"mstSvt", {1009}},
        {"mstSvtProfile", {1000}},
        {"mstViewEnemy", {998, 500}},
        {"mstSvtVoice", {997, 300}},
        {"mstAi", {996, 10000}},
        {"mstSkillLv", {995, 10000}},
        {"mstTreasureDeviceLv", {994}},
        {"mstEventQuest", {999, 10000}},
        {"mstQuestRelease", {999, 10000}},
        {"mstStage", {999, 10000}},
        {"mstEffect", {999, 10000}},
    };
    for (auto table : game::DataManager::tables()) {
        auto known = others.find(table->getCacheName());
        // Tables from outside the master data are checked too. A new table passes without an entry
        // only with priority 999 and wait count 3000. A name in the map that no table bears goes
        // unnoticed.
        auto pace = known == others.end() ? Pace() : known->second;
        EXPECT_EQ(table->priority(), pace.priority) << table->getCacheName();
        EXPECT_EQ(table->WaitCount(), pace.waitCount) << table->getCacheName();
    }
}

// Every list of the master data is read by a table; only the keys of bundles have none.
TEST(Tables, NoneGetsLost) {
    std::set<std::string> rows;
    for (auto table : game::DataManager::tables())
        if (table->isFromMasterData()) rows.insert(table->rowType().name);
    // The search runs the other way from KeepEveryColumnButThese: it starts from the lists of the
    // message and looks for a table, and so finds a list that no table reads. It relies on a list
    // being named after the row type it holds.
    auto& lists = game::recordDescriptor("mst_data");
    // field(i) counts the places in the message from 0 and not the field numbers of the format, so
    // gaps between those numbers do no harm.
    for (int i = 0; i < lists.field_count(); ++i) {
        std::string row(lists.field(i)->name());
        if (row != "AssetbundleKeyEntity") EXPECT_TRUE(rows.contains(row)) << row;
    }
}
