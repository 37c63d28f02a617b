/*
 * Checks relations, support lists, follows, blocks and offers against small JSON tables, read as
 * player 100. The fixture loads rows in which that player stands on either side, or on neither,
 * and each test asks the masters what they make of them. Tests that need more load further rows
 * through the same TestPlayer before looking anything up. Expected lists follow the order of the
 * rows, so reordering the JSON changes the results.
 */
#include "game/userdata/friends.h"
#include "game/userdata/seen_records.h"
#include "game/userdata/test_player.h"
#include <gtest/gtest.h>

using namespace game;
using Kind = FriendStatus::Kind;
using Type = OtherUserGameEntity::Type;

// A fresh fixture is built for each test, so rows loaded or changed in one don't reach the next.
struct Friends : testing::Test {
    TestPlayer player;
    Friends() {
        // Flags are sums of bits: 20 is 16 + 4, the lock and hidden message that concern `userId`;
        // 10 is 8 + 2, the same for `friendId`. Player 7 is a friend without a row in
        // "otherUserGame", and the row of 8 and 9 must be ignored.
        player.rows(R"("tblFriend":[{"userId":100,"friendId":2,"status":1,"flag":1},
                                    {"userId":3,"friendId":100,"status":2,"flag":1},
                                    {"userId":4,"friendId":100,"status":1,"flag":1},
                                    {"userId":5,"friendId":100,"status":3,"flag":20},
                                    {"userId":100,"friendId":6,"status":3,"flag":20},
                                    {"userId":100,"friendId":7,"status":3,"flag":10},
                                    {"userId":8,"friendId":9,"status":3,"flag":1}],
                       "userFollow":[{"userId":100,"followId":2,"flag":2},{"userId":1,"followId":5,"flag":1}],
                       "otherUserGame":[{"userId":2,"friendCode":"ab"},{"userId":3,"friendCode":"AB"},
                                        {"userId":4},{"userId":5},{"userId":6}])");
    }
    // Ids in the order of the list, so that a failure prints numbers instead of pointers.
    static std::vector<int64_t> ids(const std::vector<Ref<OtherUserGameEntity>>& players) {
        std::vector<int64_t> ids;
        for (auto& each : players) ids.push_back(each->userId);
        return ids;
    }
};

TEST_F(Friends, RequestsAndFriendsAreToldFromThePlayersSide) {
    auto& friends = table<TblFriendMaser>();
    struct {
        Kind kind;
        int32_t sum;
        // OFFER gets 2 from the player's own row with status 1, and 3 from a row with status 2
        // told by the other side.
        std::vector<int64_t> players;
    } cases[] = {{Kind::OFFER, 2, {2, 3}}, {Kind::OFFERED, 1, {4}}, {Kind::FRIEND, 3, {5, 6}}, {Kind::REJECT, 0, {}}};
    for (auto& each : cases) {
        // The kind is streamed so that a failure in the loop tells its case.
        EXPECT_EQ(friends.GetSum(int32_t(each.kind)), each.sum) << int32_t(each.kind);
        EXPECT_EQ(ids(friends.GetList(int32_t(each.kind))), each.players) << int32_t(each.kind);
    }
    EXPECT_EQ(friends.GetFriendSum(), 3); // one of them has no row among the players
    EXPECT_EQ(ids(friends.GetList(int32_t(Kind::FOLLOW))), (std::vector<int64_t>{2, 5}));
    EXPECT_TRUE(friends.isFriend(5) && friends.isFriend(7));
    // 2 has only a request, and 9 is the friend of someone else.
    EXPECT_FALSE(friends.isFriend(2) || friends.isFriend(9));
    // "AB" of player 3 must not match.
    EXPECT_EQ(ids(table<OtherUserGameMaster>().GetFriendCodeList("ab")), std::vector<int64_t>{2});
}

TEST_F(Friends, MessagesAndLocksCountForTheirSide) {
    auto& friends = table<TblFriendMaser>();
    auto kind = int32_t(Kind::FRIEND);
    EXPECT_FALSE(friends.isMessageDisp(kind, 5)); // 20: the message of `userId` is hidden, `userId` is locked
    EXPECT_TRUE(friends.IsLockUser(kind, 5));
    // The same 20 from the other side: as `userId` the player looks at bits 2 and 8, and neither
    // is set.
    EXPECT_TRUE(friends.isMessageDisp(kind, 6));
    EXPECT_FALSE(friends.IsLockUser(kind, 6));
    EXPECT_FALSE(friends.isMessageDisp(kind, 7)); // 10: the same of `friendId`
    EXPECT_TRUE(friends.IsLockUser(kind, 7));
    // The row with 2 exists, but its status is a request.
    EXPECT_FALSE(friends.isMessageDisp(kind, 2)); // no friend
    EXPECT_TRUE(friends.IsLockUser(int32_t(Kind::FOLLOW), 2));
    EXPECT_FALSE(friends.IsLockUser(int32_t(Kind::FOLLOW), 5)); // another player follows this one
}

TEST_F(Friends, SupportsByPlace) {
    // At place 1 the first entry has equipment but no servant, the second a servant but no
    // equipment. Each kind of search therefore ends differently.
    player.rows(R"("otherUserGame":[{"userId":2,
        "userSvtLeaderHash":[{"classId":1,"userSvtId":0,"svtId":7,"updatedAt":50,"equipTarget1":{"userSvtId":4,"svtId":9,"hp":5}},
                             {"classId":1,"userSvtId":30,"svtId":8,"lv":3,"skillId2":12,"treasureDeviceLv":2},
                             {"classId":8,"userSvtId":31}],
        "eventUserSvtLeaderHash":[{"classId":1,"userSvtId":0,"equipTarget1":{"userSvtId":4}}]}])");
    auto& other = *table<OtherUserGameMaster>().getEntityFromId(2);
    auto main = Type::MainQuest;
    EXPECT_EQ(other.getUserSvtId(1, main), 0); // the first entry of the place
    EXPECT_EQ(other.getSvtId(1, main), 8);     // the first with a servant
    EXPECT_EQ(other.getLv(1, main), 3);
    EXPECT_EQ(other.getEquipInfo(1, main)->svtId, 9);
    EXPECT_EQ(other.getEquipSvtId(1, main), 9);
    // No entry has both servant and equipment, so the hp of 5 doesn't count.
    EXPECT_EQ(other.getEquipHp(1, main), 0);
    // The list keeps a 0 for each missing skill, so positions stay fixed.
    EXPECT_EQ(other.getSkillIdList(1, main), (List<int32_t>{0, 12, 0}));
    // Nothing stands at place 2, and the list is null rather than filled with zeros.
    EXPECT_FALSE(other.getSkillIdList(2, main));
    EXPECT_EQ(other.getServantLeaderInfo(1, main, true)->svtId, 7);
    // The event list has an entry here, but its userSvtId is 0.
    EXPECT_FALSE(other.getServantLeaderInfo(1, Type::EventQuest));
    EXPECT_EQ(other.getUpdatedAt(), 50);
    // At place 1 both first entries have servant 0 and equipment 4; servant 30 in the second entry
    // isn't compared.
    EXPECT_TRUE(other.IsSameSupportDeck()); // place 8 may differ
    // Now the equipment is 4 against 5, which is enough to tell the decks apart.
    other.eventUserSvtLeaderHash[0]->equipTarget1->userSvtId = 5;
    EXPECT_FALSE(other.IsSameSupportDeck());
}

TEST_F(Friends, FollowedBlockedAndOfferedPlayers) {
    // Taken as the expiry to test the limit itself: a list is still valid when expireAt equals the
    // server's time, and no longer when it is 1 less.
    auto now = serverTime();
    player.rows(R"("userBlacklist":[{"userId":2,"targetUserId":100},{"userId":100,"targetUserId":3}],
                   "userFriendRequestHistory":[{"id":1,"userId":100,"fromUserId":4}],
                   "userSupportDeck":[{"userId":100,"supportDeckId":2,"name":"二"}],
                   "userFollower":[{"userId":100,"expireAt":)" +
                std::to_string(now) + R"(,"followerInfo":[{"userId":5,"type":1},{"userId":5,"type":5}]}])");
    auto& follows = table<UserFollowMaster>();
    EXPECT_EQ(follows.GetFollowSum(), 2);
    EXPECT_TRUE(follows.IsFollowUser(5));
    // The player follows others but is nobody's followId.
    EXPECT_FALSE(follows.IsFollowUser(100));
    // The player is the target in the first row and the owner in the second; the other side is
    // returned both times.
    EXPECT_EQ(table<UserBlacklistMaster>().rows()[0].getOtherUserId(), 2);
    EXPECT_EQ(table<UserBlacklistMaster>().rows()[1].getOtherUserId(), 3);
    EXPECT_EQ(table<UserFriendRequestHistoryMaster>().rows()[0].getOtherUserId(), 4);
    EXPECT_EQ(table<UserSupportDeckMaster>().getDeckName(2), "二");
    EXPECT_EQ(table<UserSupportDeckMaster>().getDeckName(3), "");

    auto& offers = *table<UserFollowerMaster>().getUserIdEntity();
    EXPECT_TRUE(offers.isEnableData());
    offers.expireAt -= 1;
    EXPECT_FALSE(offers.isEnableData());
    // Both offers come from player 5: without a type the first is returned, with type 5 the
    // second.
    EXPECT_EQ(offers.getFollowerInfo(5), offers.followerInfo[0]);
    EXPECT_EQ(offers.getFollowerInfo(5, 5), offers.followerInfo[1]);
    EXPECT_FALSE(offers.getFollowerInfo(5, 2) || offers.getFollowerInfo(6));
}
