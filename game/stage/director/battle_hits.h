#pragma once
// Shows what a record does, step by step as its graph asks: damage at each hit, heals and buffs, side effects. Each
// entry changes the battle in the moment in which it is seen, through BattleStage::showHit and its sisters.
//
// Buffs and heals on different combatants come at once, those on one after each other. An attack's motion ends only
// when all its hits have been seen.
#include "game/battle/battle_action_data.h"
#include "game/stage/director/director_room.h"

namespace game {
class BattleActorControl;

class BattleHits : public DirectorRoom {
public:
    struct Damage {
        int32_t nomalEffectId = -1, criticalEffectId = -1; // on the struck; -1: none
        std::string attachNodename;                        // where on him
        int32_t functionIndex = -1;                        // -1: all
        int32_t startValue = 0, countValue = 1;            // which hits
        bool isNoDamageMotion = false, isTreasureDevice = false;
        Vec3 damageNumberPosition{};
        std::vector<int32_t> changeMultipleEffectId = {}, changeMultipleCriticalEffectId = {}; // by the target's slot
    };
    struct Entries {
        int32_t functionIndex = -1;             // -1: all
        Ref<BattleActionData> record = nullptr; // else the actor's, or the one that plays
        bool isCommandAfter = false;            // those that follow a card's blow
        float interval = 0.3f;                  // between two on the same combatant
        bool withHeals = true;
    };
    void ShowDamage(GameObject* actObj, const Damage& damage);
    void ShowAll(GameObject* actObj, const Entries& entries);
    Task showAllHits(Ref<BattleActionData> record); // for who has no graph

    void finishMotion(BattleActorControl& actor); // its graph is through; the rest may still be on its way
    bool isMultiHit() const { return multiHitWaitingCount > 0; }
    COMPONENT(BattleHits)

private:
    using Hit = BattleActionData::DamageData;
    Task showFurtherHits(Ref<BattleActionData> record, Damage damage);
    void showHits(BattleActionData& record, const Damage& damage, int32_t hit, bool isFirst);
    void placeEffects(GameObject* actObj, const Hit& hit, const Damage& damage);
    void showSideEffects(BattleActionData& record, BattleActionData::ACTTYPE when);
    void schedule(const Ref<BattleActionData>& record, const Ref<BattleActionData::BaseData>& entry, float interval);
    Task showLater(Ref<BattleActionData> record, Ref<BattleActionData::BaseData> entry, double delay);
    void showEntry(BattleActionData& record, const Ref<BattleActionData::BaseData>& entry);
    Task endWhenSeen(Ptr<BattleActorControl> actor);
    int32_t multiHitWaitingCount = 0;
};
}
