#pragma once
// Numbers, titles and texts that stand over an actor and follow it across the screen. They go by themselves.
#include "game/battle/battle_action_data.h"
#include "game/stage/director/director_room.h"

namespace game {
class BattleActorControl;

class BattlePopUps : public DirectorRoom {
public:
    void popDamageObject(BattleActorControl& actor, BattleActionData::DamageData& damage, int32_t hit);
    void popHealObject(BattleActorControl& actor, int32_t heal);
    void popBuffLabel(BattleActorControl& actor, const BattleActionData::BuffData& buff);
    // Keeps an object of the interface over the actor, moved by so many units.
    void SetPopUpNodeObjectPosition(BattleActorControl& actor, GameObject& object, Vec3 offset = {});
    Vec3 toInterface(Vec3 world) const; // where a place on the field is seen, in the world of the interface
    void lateUpdate() override;
    COMPONENT(BattlePopUps)

private:
    struct Follower {
        Ptr<GameObject> object;
        Ptr<BattleActorControl> actor;
        Vec3 place, offset; // in the field's units, and in the interface's
    };
    GameObject* pop(BattleActorControl& actor, const std::string& text, Colour colour, int32_t size, Vec3 offset,
                    float rise = 24);
    void place(const Follower& follower) const;
    std::vector<Follower> followers_;
    size_t count_ = 0;
};
}
