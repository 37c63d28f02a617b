#pragma once
// Steps that put an effect on somebody: at one of his nodes, beside it, with him or on the field.
#include "game/stage/actions/stage_action.h"
#include "game/stage/actors/battle_actor_control.h"

namespace game {
class EffectAction : public Action {
public:
    Bound<GameObject*> actObject, targetObject; // whose effect it is, and on whom it appears
    Bound<std::string> attachNodename;
    Bound<Vec3> position; // beside the node, by the actor's scale
    Bound<bool> sideflip; // an enemy's is turned round
    Bound<bool> isParent; // it stays with the node
    Bound<GameObject*> storeObject;
    COMPONENT(EffectAction)

protected:
    // Makes and shows it; nothing when somebody is missing. Without an effect of that number something empty lives for
    // a second, so that who waits for it goes on. `isInNode`: its position is the node's, not the field's.
    GameObject* place(int32_t effectId, bool useNewRule, bool isInNode = false);
    BattleActorControl* actor() const;
    bool isEnemys() const { return actor() && actor()->IsEnemy(); }
};

class ShowBattleEffect : public EffectAction {
public:
    Bound<int32_t> effectId;
    Bound<bool> isAbsScale; // the node is looked up by the new rule
    Bound<bool> isXFlip, isZFlip, isWait;
    void enter() override;
    COMPONENT(ShowBattleEffect)

protected:
    virtual void finishLooks(GameObject& effect);
};
class ShowBattleEffectA : public ShowBattleEffect { // like its servant, when that is a shadow or of chocolate
public:
    Bound<bool> isZFlip2018;
    bool isEffectServant = false;
    COMPONENT(ShowBattleEffectA)

protected:
    void finishLooks(GameObject& effect) override;
};
class ShowBattleEffectEx : public ShowBattleEffectA {
public:
    COMPONENT(ShowBattleEffectEx)
};
class ShowBattleEffectWithSetRotation : public ShowBattleEffect {
public:
    enum class Space : int32_t { world, self };
    Bound<bool> xRotFlip, sideflip2018; // an enemy's is turned about x, about y
    Bound<float> xAngle, yAngle, zAngle;
    Space space = Space::world;
    COMPONENT(ShowBattleEffectWithSetRotation)

protected:
    void finishLooks(GameObject& effect) override;
};

// An effect of the actor's record, by its place there. Waits until it has gone, unless told otherwise.
class ShowSkillEffect : public EffectAction {
public:
    Bound<int32_t> effectIndex;
    Bound<bool> isWait;
    void enter() override;
    void update() override;
    COMPONENT(ShowSkillEffect)

private:
    Ptr<GameObject> effectObject;
};
}
