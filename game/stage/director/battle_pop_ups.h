#pragma once
// Numbers, titles and texts that stand over an actor and follow it across the screen. They go by themselves.
//
// A number makes room for the next one on the same actor, so that every hit can be read. Buffs that show in the same
// moment stand below it.
#include "game/battle/battle_action_data.h"
#include "game/stage/director/director_room.h"

namespace engine {
class Camera;
}
namespace game {
class BattleActorControl;

class BattlePopUps : public DirectorRoom {
public:
    using Adjustments = std::vector<BattleServantData::Adjustment>;
    struct Number {
        int32_t hit = 0;          // of the entry
        int32_t npCharge = -1;    // of the record: how far the treasure device was charged
        Vec3 place{};             // beside the usual one, in the field's units
        bool isScattered = false; // anywhere on the actor: of a treasure device
        float delay = 0;          // seconds
        bool isHurt = true;       // the actor staggers
        bool isShared = false;    // others are struck at the same moment
        std::string sound = {};   // with the number
    };
    void popDamageObject(BattleActorControl& actor, const Ref<BattleActionData::DamageData>& damage,
                         const Number& number);
    // `isShared`: others get something at the same moment.
    void popHealObject(BattleActorControl& actor, const BattleActionData::HealData& heal, int32_t npCharge,
                       const Adjustments& adjustments, bool isShared);
    void popBuffLabel(BattleActorControl& actor, const BattleActionData::BuffData& buff, Vec3 offset, int32_t npCharge,
                      const Adjustments& adjustments, bool isShared);
    static std::string GetOverChargeSpName(int32_t npCharge);
    void clear(); // at once: a film begins, and they tell of what was before

    // Keeps an object of the interface over the actor, moved by so many of the field's units.
    void SetPopUpNodeObjectPosition(BattleActorControl& actor, GameObject& object, Vec3 addPos = {});
    Vec3 toInterface(Vec3 world) const;     // where a place on the field is seen, in the world of the interface
    float interfaceScale(Vec3 world) const; // how many of the interface's units one of the field's takes there
    COMPONENT(BattlePopUps)

private:
    enum class Kind { NUMBER, TITLE, BUFF };
    struct Shown {
        Ptr<GameObject> object;
        Ptr<BattleActorControl> actor;
        Kind kind;
    };
    void setPopUpObject(BattleActorControl& actor, BattleActionData::DamageData& damage, const Number& number);
    Task popLater(Ptr<BattleActorControl> actor, Ref<BattleActionData::DamageData> damage, Number number);
    GameObject* show(BattleActorControl& actor, GameObject* made, Kind kind, Vec3 addPos, bool isShared,
                     float below = 0);
    Camera& uicamera() const;
    std::vector<Shown> shown_;
};
}
