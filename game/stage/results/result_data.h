#pragma once
// What the server says of a battle that has ended: the result's pages are made of it. Rows "old..." are as before the
// battle; the tables hold what came of it.
#include "game/battle/battle_drop_item.h"
#include "game/quest/battle_outcome.h"
#include "game/reward/got_cards.h"

namespace game {
struct DeckData;
struct DropUpInfo;
struct UserEquipEntity;
struct UserEventEntity;
struct UserEventPointEntity;
struct UserGameEntity;

using MasterLvRewardInfo = BattleFriendshipRewardInfo; // of the player's own level

struct resultData : QuestEndResult {
    enum ResultDispFlagEnum : int32_t {
        BONDS = 1,
        EXP = 2,
        ITEM = 4,
        EVENT_ITEM = 8,
        DAMAGE_ITEM = 16,
        FRIEND = 32,
        TUTORIAL = 64,
        FRIEND_POINT = 128,
        SUPER_BOSS = 256,
        NO_DAMAGE_ITEM = 512,
        EVENT_POINT_RESULT = 1024,
        RETRY_QUEST = 2048
    };
    std::string eventEndTitle, eventEndMessage;
    int32_t phaseClearQp = 0, originalPhaseClearQp = 0, firstClearRewardQp = 0;
    Ref<DeckData> myDeck;
    List<Ref<UserEquipEntity>> oldUserEquip;
    List<Ref<UserEventEntity>> oldUserEvent;
    List<Ref<UserGameEntity>> oldUserGame;
    List<Ref<UserEventPointEntity>> oldUserEventPoint;
    List<Ref<MasterLvRewardInfo>> masterLvRewardInfos;
    List<Ref<BattleDropItem>> resultDropInfos, resultEventRewardInfos, resultDamageRewardInfos;
    int64_t followerId = 0;
    int32_t followerType = 0, followerStatus = 0, followerClassId = 0; // a Follower::Type; 0: he can be asked
    List<Ref<BattleFriendshipRewardInfo>> friendshipRewardInfos;
    int64_t addDamagePoint = 0;
    int32_t battleResult = 0, eventPointBoostRate = 0, friendshipExpBase = 0;
    List<Ref<DropUpInfo>> dropUpInfos;
    bool isTrialQuestNewRecord = false;
    List<Ref<GetSvts>> getJoinSvts;

    bool isWin() const { return battleResult == 1; }
    void setDefaultDispFlag() { resultDispFlag |= BONDS | EXP | ITEM | EVENT_ITEM | DAMAGE_ITEM | FRIEND; }
    void clearAllDispFlag() { resultDispFlag = 0; }
    void setResultDispFlag(int32_t bits, bool isOn) {
        resultDispFlag = isOn ? resultDispFlag | bits : resultDispFlag & ~bits;
    }
    bool checkResultDispFlag(int32_t bits) const { return resultDispFlag & bits; }
    bool IsGetJoinSvtsEffect() const;
    REFLECTED(resultData)
};
}
