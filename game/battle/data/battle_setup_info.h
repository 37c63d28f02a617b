#pragma once
// What the player has decided so far about a quest: which, with which party and whose support. The scenes between the
// quest's list and the battle hand it on, and the request that starts the battle is made of it. What follows from the
// master data is worked out again whenever the record is built or restored.
#include "engine/core/reflect.h"

namespace game {
using namespace engine;
struct EventUpValSetupInfo;
class QuestRestrictionInfo;

struct BattleSetupInfo : Record {
    // What is kept when the app ends during the talk before a battle.
    struct BattleSetupSaveInfo : Record {
        int32_t warId = 0, questId = 0, questPhase = 0;
        int64_t deckId = 0, followerId = 0;
        int32_t followerClassId = 0, itemId = 0;
        int64_t userEquipId = 0;
        bool isQuestNew = false, isScriptBeforePartySelect = false, isChildFollower = false;
        int32_t eventId = 0;
        bool battleBefore = false, isBefore = false;
        std::optional<std::string> demoInfo;
        int32_t selectedBranchIdx = 0, followerType = 0, originQuestId = 0, followrRandomLimitCount = 0;
        std::optional<std::string> choiceRandomLimitCounts;
        REFLECTED(BattleSetupSaveInfo)
    };

    int32_t warId = 0, questId = 0, questPhase = 0;
    int64_t deckId = 0;     // 0 for a quest with party restrictions
    int64_t followerId = 0; // the support's player
    int32_t followerClassId = 0;
    int32_t itemId = 0;      // the boost item
    int64_t userEquipId = 0; // 0: the party's own
    bool isQuestNew = false;
    bool isScriptBeforePartySelect = false;
    bool isChildFollower = false; // the party's scene opened the choice of a support
    int32_t eventId = 0;
    int32_t cost = -1; // in points, as the player was told; below 0: he wasn't
    Ref<EventUpValSetupInfo> eventUpValSetupInfo;
    Ref<QuestRestrictionInfo> questRestrictionInfo;
    bool battleBefore = false, isBefore = false; // where the demo belongs
    std::optional<std::string> demoInfo;
    List<int32_t> selectableQuestIds; // the branches of the phase; absent without any
    int32_t selectedBranchIdx = 0;
    int32_t followerType = 0, originQuestId = 0;
    int32_t followrRandomLimitCount = 0;                // the support's look, when chance chose it
    std::optional<std::string> choiceRandomLimitCounts; // the same for party members, as a JSON object

    BattleSetupInfo() = default;
    explicit BattleSetupInfo(const BattleSetupSaveInfo& saved);
    Ref<BattleSetupSaveInfo> GetInfoForSave() const;
    int32_t TargetQuestId() const; // the quest that is played: the chosen branch, or questId
    int32_t TargetQuestBranchIdx() const;
    void SetEventUpValues();
    void SetRestriction(bool isResetDeck); // with `isResetDeck` it also chooses the party
    void SetSelectableQuests();
    // For a quest that is not started from the list: the next one after a battle, or after buying action points.
    static Ref<BattleSetupInfo> ConvertBattleSetupInfo(int32_t warId, int32_t questId, int32_t questPhase,
                                                       bool isScriptBeforePartySelect, int32_t selectedBranch);

private:
    bool hasBranch() const;
};
}
