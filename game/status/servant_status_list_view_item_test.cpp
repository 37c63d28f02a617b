/*
 * Checks the item behind the status list: what it reports for each source it can be built from,
 * and how its setters and change flags agree. The fixture loads a few master and user rows for
 * user 100, so the expected numbers can be traced back to that JSON. The switch for random
 * pictures is static, so the fixture turns it off again after each test.
 */
#include "game/common/kinds/image_limit_count.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/battle/skill_info.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/servant/servant_leader_info.h"
#include "game/status/servant_status_list_view_item.h"
#include "game/userdata/random_limit_count_manager.h"
#include "game/userdata/test_player.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"
#include <gtest/gtest.h>

using namespace game;

// 500 is a servant of stage 2 with two costumes, 501 the heroine, 600 equipment.
struct StatusItems : testing::Test {
    TestPlayer player;
    StatusItems() {
        // Rows are joined by id: userSvt 1 is servant 500 at limitCount 2, so its level cap and
        // device come from the mstSvtLimit row with that same pair.
        player.rows(R"("mstSvt":[
                {"id":500,"baseSvtId":500,"type":1,"limitMax":4,"cost":12,"friendshipId":3,"maxFriendshipRank":10,"cvId":7,"illustratorId":8},
                {"id":501,"baseSvtId":501,"type":2,"limitMax":4,"friendshipId":3,"maxFriendshipRank":10},
                {"id":600,"baseSvtId":600,"type":6,"limitMax":4,"cost":3}],
            "mstSvtLimit":[{"svtId":500,"limitCount":2,"rarity":5,"lvMax":70,"power":12,"treasureDevice":61},
                           {"svtId":500,"limitCount":4,"rarity":5,"lvMax":90},
                           {"svtId":501,"limitCount":0,"rarity":3,"lvMax":20},
                           {"svtId":600,"limitCount":1,"rarity":3,"lvMax":20}],
            "mstSvtCostume":[{"svtId":500,"id":11,"priority":1},{"svtId":500,"id":12,"priority":5}],
            "mstFriendship":[{"id":3,"rank":0,"friendship":100},{"id":3,"rank":1,"friendship":300},{"id":3,"rank":2}],
            "mstCv":[{"id":7,"name":"Voice"}],
            "mstCommandCode":[{"id":900,"name":"Code","rarity":2}],
            "userSvt":[{"id":1,"userId":100,"svtId":500,"limitCount":2,"lv":30,"hp":900,"atk":800,"adjustHp":3,"isLock":1,"status":16},
                       {"id":2,"userId":100,"svtId":600,"limitCount":1,"lv":5,"hp":50,"atk":60},
                       {"id":3,"userId":100,"svtId":501,"lv":1}],
            "userSvtCollection":[{"userId":100,"svtId":500,"status":2,"maxLimitCount":2,"friendship":150,"svtCommonFlag":9,"costumeIds":[11,12]}],
            "userCommandCode":[{"id":50,"userId":100,"commandCodeId":900,"status":1}],
            "userGame":[{"userId":100,"favoriteUserSvtId":3}])");
        ImageLimitCount::Initialize();
    }
    // The switch would outlive a test that turns it on. Resetting it in the destructor also covers
    // a test that ends early.
    ~StatusItems() override { RandomLimitCountManager::EnableRandomLimitCount(false); }
    static Ref<UserServantEntity> row(int64_t id) { return table<UserServantMaster>().getEntityFromId(id); }
    static Ref<ServantStatusListViewItem> own(int64_t id, const List<int64_t>& equips = {}) {
        return make<ServantStatusListViewItem>(row(id), equips, nullptr, false, true, true);
    }
};

TEST_F(StatusItems, ValuesOfEachSubject) {
    auto servant = own(1, {2});
    EXPECT_EQ(servant->Level(), 30);
    // 70 is lvMax at limitCount 2; the row for limitCount 4 would give 90.
    EXPECT_EQ(servant->MaxLevel(), 70);
    EXPECT_EQ(servant->AdjustHp(), 3);
    EXPECT_EQ(servant->Cost() + servant->EquipCost(), 15);
    EXPECT_EQ(servant->EquipAtk(), 60);
    EXPECT_EQ(servant->Np(), 61);
    EXPECT_TRUE(servant->IsEquipShowMode() && servant->IsEquip() && servant->IsMine());
    // Comes from userGame, so it needn't be the item's own id, here 1.
    EXPECT_EQ(servant->FavoriteUserSvtId(), 3);
    int32_t rank, max, late;
    float fraction;
    EXPECT_TRUE(servant->GetFriendshipInfo(rank, max, late, fraction));
    // 150 points are past the 100 of rank 0 but short of the 300 of rank 1, which gives rank 1
    // with 300 - 150 = 150 left.
    EXPECT_EQ(std::tuple(rank, late), std::tuple(1, 150));
    std::string artist, voice;
    bool isPlayVoice;
    servant->GetVoiceInfo(artist, voice, isPlayVoice);
    EXPECT_EQ(voice, "Voice");
    EXPECT_TRUE(isPlayVoice);

    EXPECT_TRUE(own(3)->GetFriendshipInfo(rank, max, late, fraction));
    EXPECT_EQ(late, -1); // the heroine's isn't counted

    auto collected =
        make<ServantStatusListViewItem>(table<UserServantCollectionMaster>().getEntityFromId(100, 500), false, true);
    // The collection row holds no level, and the item reports its maximum instead.
    EXPECT_EQ(collected->Level(), collected->MaxLevel());
    EXPECT_EQ(collected->LimitCount(), 2);
    EXPECT_FALSE(collected->IsEquipShowMode());

    auto support = make<ServantLeaderInfo>();
    support->svtId = 500;
    support->limitCount = 2;
    support->lv = 44;
    auto lent = make<ServantStatusListViewItem>(support, true);
    EXPECT_EQ(lent->Level(), 44);
    EXPECT_FALSE(lent->IsMine() || lent->UserGame() || lent->IsEquip());

    auto code = make<ServantStatusListViewItem>(table<UserCommandCodeMaster>().getEntityFromId(50));
    EXPECT_EQ(code->CommandCodeId(), 900);
    // A command code is no servant, so the servant getters have to answer 0 rather than fail.
    EXPECT_EQ(code->SvtId(), 0);
    EXPECT_EQ(code->Level(), 0);
    EXPECT_TRUE(code->IsLock());
}

TEST_F(StatusItems, EquipmentComesOff) {
    auto servant = own(1, {2});
    // 0 stands for no equipment, and 77 is an id without a userSvt row. Each round first puts the
    // equipment back on, so both are tried on a servant that wears some.
    for (int64_t gone : {0, 77}) {
        servant->SetEquipTargetId1(2);
        EXPECT_TRUE(servant->IsEquip());
        servant->SetEquipTargetId1(gone);
        EXPECT_FALSE(servant->IsEquip() || servant->EquipServant());
        ServantStatusListViewItem::Skills skills;
        servant->GetEquipSkillInfo(skills);
        // The list has its full length even with nothing worn, so a caller may index it up to
        // SvtEquipSkillListMax.
        EXPECT_EQ(skills.size(), size_t(BalanceConfig::SvtEquipSkillListMax));
    }
}

TEST_F(StatusItems, ChangesAreToldUntilTheyAreTakenBack) {
    auto item = own(1);
    // A new IsModify getter has to be added here too, or the last check won't notice it.
    auto isChanged = [&] {
        return item->IsModifyLock() || item->IsModifyChoice() || item->IsModifyFavoriteUserSvtId() ||
               item->IsModifySvtCommonFlag() || item->IsModifyBattleVoice() || item->IsModifyDispLimitCount() ||
               item->IsModifyIconLimitCount() || item->IsModifyPortraitLimitCount() ||
               item->IsModifyCommandCardLimitCount() || item->IsModifyRandomLimitCountSetting() ||
               item->IsModifySupportRandomLimitCount();
    };
    EXPECT_FALSE(isChanged());
    // The row is loaded with isLock 1 and ChangeLock returns the new state, so the first call
    // gives false.
    EXPECT_FALSE(item->ChangeLock());
    EXPECT_TRUE(item->IsModifyLock());
    // The second toggle restores the loaded value. A change is measured against that value, not by
    // whether a setter ran.
    item->ChangeLock();
    item->ChangeChoice();
    EXPECT_TRUE(item->IsModifyChoice());
    item->ChangeChoice();
    item->FavoriteUserSvtId(1);
    EXPECT_TRUE(item->IsModifyFavoriteUserSvtId());
    item->FavoriteUserSvtId(3);
    int32_t stage = item->IconLimitCount();
    // Picks a stage that surely differs from the current one: 2 becomes 0, and 0 becomes 1.
    item->IconLimitCount(stage ? 0 : 1);
    EXPECT_TRUE(item->IsModifyIconLimitCount());
    item->IconLimitCount(stage);
    EXPECT_FALSE(isChanged());
}

TEST_F(StatusItems, DeviceSpeedKeepsOtherFlags) {
    auto item = own(1); // flags 9: neither of the two bits
    // 9 is binary 1001. Speed 1 adds the bit worth 2 (11), speed 2 adds that and the bit worth 4
    // (15), and 0 clears both. Going back down through 1 shows that the higher bit is dropped
    // again.
    for (auto [speed, flags] : {std::pair(0, 9), {1, 11}, {2, 15}, {1, 11}, {0, 9}}) {
        item->TreasureDeviceSpeedSelect(speed);
        EXPECT_EQ(item->TreasureDeviceSpeedSelect(), speed);
        EXPECT_EQ(item->SvtCommonFlag(), flags);
    }
}

TEST_F(StatusItems, RandomPicturesLeaveTheChosenOnes) {
    RandomLimitCountManager::EnableRandomLimitCount(true);
    auto item = own(1);
    item->IconLimitCount(0);
    item->DispLimitCount(0);
    item->IsEnableOwnRandomSetting(true);
    EXPECT_EQ(item->ManualSetIconLimitCount(), 0);
    EXPECT_TRUE(item->IsModifyRandomLimitCountSetting());
    item->IsEnableOwnRandomSetting(false);
    EXPECT_EQ(std::pair(item->IconLimitCount(), item->DispLimitCount()), std::pair(0, 0));

    item->SetSupportRandomLimitCountByIndex(1);
    EXPECT_EQ(item->SupportRandomLimitCount(), item->SupportRandomLimitCountList()[1]);
    // 99 is beyond the end of the list and must leave the choice of index 1 in place.
    item->SetSupportRandomLimitCountByIndex(99);
    EXPECT_EQ(item->SupportRandomLimitCount(), item->SupportRandomLimitCountList()[1]);
    // -1 isn't ignored like 99: it takes the choice back, so nothing counts as changed.
    item->SetSupportRandomLimitCountByIndex(-1);
    EXPECT_FALSE(item->IsModifySupportRandomLimitCount());
}
