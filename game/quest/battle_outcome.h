#pragma once
// What a battle brought back to the hub: rewards, what a clear has released, and what an event shows afterwards. Most
// come with the battle's reply and are named like its fields.
#include "engine/core/reflect.h"

namespace game {
using namespace engine;
struct UserQuestEntity;
struct UserServantCollectionEntity;
struct UserServantEntity;
struct UserSuperBossEntity;

struct QuestRewardInfo : Record {
    int32_t type = 0; // a Gift::Type
    int32_t objectId = 0, num = 0;
    bool isNew = false, isGetEffect = false;
    int64_t userSvtId = 0;        // the servant or equipment that came of it; 0: none
    int32_t limitCount = 0;       // for its picture
    bool isSkipSvtDetail = false; // after its presentation
    bool isDoGetEff() const { return isNew || isGetEffect; }
    REFLECTED(QuestRewardInfo)
};

// The servant that the story is about, as it was before the battle.
struct QuestClearHeroineInfo : Record {
    Ref<UserServantEntity> oldUsrSvtData;
    bool isChangeLimitcnt = false, isChangeTreasureDvc = false;
    int32_t treasureDvcId = 0, treasureDvcLv = 0;
    int32_t oldFriendShipRank = 0; // below 0: it hasn't changed
    bool IsUpFriendShipRank() const { return oldFriendShipRank >= 0; }
};

struct EventPointWinReward : Record {
    int32_t id = 0;
    bool winGroup1 = true;
    int32_t giftId = 0;
    REFLECTED(EventPointWinReward)
};
struct EventRaceBoostInfo : Record {
    int32_t termId = 0, groupId = 0, addPoint = 0, questId = 0, itemId = 0;
    REFLECTED(EventRaceBoostInfo)
};
struct CostumeReleaseAnnounce : Record {
    int32_t svtId = 0, costumeId = 0;
    REFLECTED(CostumeReleaseAnnounce)
};
struct WarClearReward : Record {
    int32_t giftId = 0;
    std::string title, message;
    REFLECTED(WarClearReward)
};
struct EventTowerReward : Record {
    int32_t eventId = 0, towerId = 0, floor = 0, giftId = 0, iconId = 0;
    int32_t bgId = 0, effectId = 0, svtId = 0, limitCount = 0, bgmId = 0;
    List<std::string> voiceIds;
    REFLECTED(EventTowerReward)
};
struct EventConquestInfo : Record {
    int32_t type = 0, objectId = 0, rewardNum = 0, getNum = 0, productNum = 0, productAdd = 0;
    REFLECTED(EventConquestInfo)
};

// What the hub reads of the reply that ends a battle, or a part of a quest without one. Rows "old..." are as before it;
// the tables hold what came of it.
struct QuestEndResult : Record {
    static constexpr int32_t SUPER_BOSS = 256; // a flag of `resultDispFlag`
    int32_t eventId = 0;
    List<Ref<UserServantEntity>> oldUserSvt; // the story's heroine first
    List<Ref<UserQuestEntity>> oldUserQuest; // there when a phase was cleared
    List<Ref<UserServantCollectionEntity>> oldUserSvtCollection;
    List<Ref<QuestRewardInfo>> rewardInfos, resultQuestPhaseRewardInfos;
    List<Ref<EventPointWinReward>> eventPointWinReward;
    Ref<EventRaceBoostInfo> raceResult;
    List<Ref<CostumeReleaseAnnounce>> costumeReleaseAnnounce, costumeGetAnnounce;
    List<Ref<EventTowerReward>> eventTowerReward;
    List<Ref<QuestRewardInfo>> resultEventTowerRewardInfos, resultBoostItemRewardInfos;
    List<Ref<QuestRewardInfo>> resultEventBoardGameTokenRewardInfos;
    List<Ref<WarClearReward>> warClearReward;
    int32_t resultDispFlag = 0;
    List<Ref<UserSuperBossEntity>> oldUserEventSuperBoss;
    int32_t eventActivityPointAddFlag = 0;
    List<Ref<EventConquestInfo>> eventConquestInfos;
    REFLECTED(QuestEndResult)
};

// Fills a record from the reply that ends a battle, field by field: one that can't be read costs itself, not the rest.
// A reply that is no dictionary is a failure.
void readOutcome(QuestEndResult& result, const std::string& reply);

// Which bosses' defeats were shown, by event: their days. As a text "80:1,3;81:2;".
struct EventRaidDefeatedEffectInfo : Record {
    Dict<int32_t, std::vector<int32_t>> playedEffectList;
    EventRaidDefeatedEffectInfo() = default;
    explicit EventRaidDefeatedEffectInfo(const std::string& text); // passes over what is damaged
    std::string ConvertToStringData() const;
};

struct TimeStatusRecord : Record { // the state of an event that was shown last
    int32_t eventId = 0, state = 0;
};

// Another screen sends the player to the hub, for a mission whose actions play there.
struct TerminalTransitionInfo : Record {
    int32_t missionId = 0; // 0: none
    List<std::string> beforeActionVals, afterActionVals;
    int32_t optionId = 0; // whose voice is heard; 0: as the actions say
    std::string voiceAssetName;

    void Init() { *this = TerminalTransitionInfo(); }
    void SetParameters(const TerminalTransitionInfo& other) {
        missionId = other.missionId;
        voiceAssetName = other.voiceAssetName;
    }
};
}
