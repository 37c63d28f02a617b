// A misspelt or forgotten column would stay 0 in silence. So every column of the master data that its row does not keep
// stands here: nothing in the game reads them.
#include "game/masterdata/data_manager.h"
#include <gtest/gtest.h>

// Each entry is a row type's name, a dot and a column, just as the loop below puts them together.
// The check goes one way: a left-out column without an entry fails, while an entry whose column is
// kept after all passes unnoticed. So when a row starts to keep a column, its entry has to be
// taken out by hand.
TEST(Tables, KeepEveryColumnButThese) {
    const std::set<std::string> unread = {
        "BoardMessageReleaseEntity.priority",
        "CardEntity.addTdAtk",
        "CardEntity.addTdCritical",
        "CardEntity.addTdNpGauge",
        "CombineMaterialEntity.price",
        "CvEntity.comment",
        "EquipImageEntity.offsetXEffect",
        "EquipImageEntity.offsetYEffect",
        "EventEntity.deviceType",
        "EventEntity.linkType",
        "EventRaidEntity.assetbundleFolder",
        "EventRaidEntity.correctStartTime",
        "EventRaidEntity.defeatBaseAt",
        "EventRaidEntity.flag",
        "EventRaidEntity.nextMasterTag",
        "GachaEntity.adjustId",
        "GachaEntity.baseId",
        "GachaEntity.gachaProbabilityId",
        "GachaEntity.pickupClosedAt",
        "GachaEntity.pickupId",
        "GachaEntity.pickupOpenedAt",
        "GachaEntity.rarityId",
        "GachaStoryAdjustEntity.footerName",
        "ItemEntity.dropPriority",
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
        "ShopEntity.defaultLimitCount",
        "ShopEntity.defaultLv",
        "SpotRoadEntity.warId",
        "StageEntity.npcDeckIds",
        "TotalLoginEntity.giftId",
        "TotalLoginEntity.presentMessageId",
        "UserExpEntity.comment",
    };
    for (auto table : game::DataManager::tables()) {
        // Tables that aren't filled from master data have no columns to compare, so they are
        // passed over.
        if (!table->isFromMasterData()) continue;
        std::string row = table->rowType().name;
        // The descriptor is looked up by the row type's own name. That is why the entries above
        // begin with names such as QuestEntity.
        game::RecordPlan plan(table->rowType(), game::recordDescriptor(row));
        // A failed expectation doesn't end the loop, so one run names every column that lacks an
        // entry.
        for (auto& column : plan.leftOut())
            EXPECT_TRUE(unread.contains(row + "." + column)) << row << " does not keep its column " << column;
    }
}
