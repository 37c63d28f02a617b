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

// The moments of one display: the effects on each combatant come one interval apart, after those of earlier displays.
struct DisplayEffectInheritData {
    explicit DisplayEffectInheritData(float interval) : EffectInterval(interval) {}
    float EffectInterval;
    std::map<int32_t, float> popTiming; // by combatant: when the next one may come, in seconds from now
    float GetNextEffectDelay(BattleServantData& target, int32_t delayNum);
};

class BattleHits : public DirectorRoom {
public:
    using Hit = BattleActionData::DamageData;
    struct Damage {
        int32_t nomalEffectId = -1, criticalEffectId = -1; // on the struck; -1: none
        std::string attachNodename;                        // where on him
        int32_t functionIndex = -1;                        // -1: all
        int32_t startValue = 0, countValue = 1;            // which hits of the motion
        bool isRandomDamage = false;                       // numbers anywhere on him
        Vec3 damageNumberPosition{};
        bool isNoDamageMotion = false, isTreasureDevice = false;
        std::vector<int32_t> changeMultipleEffectId = {}, changeMultipleCriticalEffectId = {}; // by the target's slot
    };
    enum class Kind { ALL, BUFFS, HEALS };
    struct Entries {
        Kind kind = Kind::ALL;
        int32_t functionIndex = -1;             // -1: all
        Ref<BattleActionData> record = nullptr; // else the actor's, or the one that plays
        bool isCommandAfter = false;            // those that follow a card's blow
        bool isTreasureDevice = false;
        std::string attachNodename = {};             // where a mark of a side effect appears
        Vec3 buffOffset{}, popupOffset{};            // of effects, and of words
        Ids overwriteEffectIds = {};                 // instead of the buffs' own effects
        DisplayEffectInheritData* inherit = nullptr; // shared with other displays of the same moment
    };
    void ShowDamage(GameObject* actObj, const Damage& damage);
    void ShowAll(GameObject* actObj, const Entries& entries);
    Task showAllHits(Ref<BattleActionData> record);                        // for who has no graph
    bool IsHeal(int32_t funcIndex, Ref<BattleActionData> inActData) const; // the function heals somebody who is seen
    bool IsNoEffectBuff(GameObject* actObj, int32_t funcIndex, Ref<BattleActionData> inActData) const; // it failed
    void slientDead(GameObject* actObj); // whom its blow has felled goes without a fall

    void finishMotion(BattleActorControl& actor); // its graph is through; the rest may still be on its way
    bool isMultiHit() const { return multiHitWaitingCount > 0; }
    void initRandomVector() { wkRandomIndex = 0; }
    COMPONENT(BattleHits)

private:
    struct Blow; // one showing of hits: what was asked, and what it means for the record
    using Hits = std::vector<Ref<Hit>>;
    Hits showDamageView(const Blow& blow, int32_t hit, bool damageMotion); // on whom it was seen
    void ShowDamageViewAfter(const Blow& blow, const Hits& seen, int32_t index);
    void showAround(const Blow& blow, bool isFirst, bool isLast, const std::function<void()>& strike = [] {});
    Task corAfterMultiHit(Blow blow);
    void placeEffects(const Blow& blow, const Hit& hit);
    void showAttackSideEffect(const Blow& blow, BattleActionData::ACTTYPE when, bool isCommandAfter,
                              DisplayEffectInheritData& inherit);
    void schedule(GameObject* actObj, const Entries& entries, const Ref<BattleActionData::BaseData>& entry);
    Task showLater(Ptr<GameObject> actObj, Entries entries, Ref<BattleActionData::BaseData> entry, double delay);
    using Adjustments = std::vector<BattleServantData::Adjustment>;
    void ShowBuffEffectProc(GameObject* actObj, const Entries& entries, BattleActionData::BuffData& buff,
                            const Adjustments& adjustments);
    void ShowHealEffectProc(GameObject* actObj, const Entries& entries, BattleActionData::HealData& heal,
                            const Adjustments& adjustments);
    void showActivateSideEffect(const std::string& attachNode);
    Vec3 getPopRandomVector();
    GameObject* onField(GameObject* effect, GameObject& node); // a made effect, at that node, shown
    bool isStillSeen() const;                                  // hits, or what a buff does for the master
    Task endWhenSeen(Ptr<BattleActorControl> actor);
    std::array<Vec3, 4> wkRandomVector{Vec3(0.35f, 0.25f, 0), Vec3(-0.35f, 0.25f, 0), Vec3(0.35f, -0.25f, 0),
                                       Vec3(-0.35f, -0.25f, 0)};
    size_t wkRandomIndex = 0;
    int32_t multiHitWaitingCount = 0;
};
}
