#pragma once
// How an actor goes: it scatters what it carries and dissolves from its feet. Its graph decides when.
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattleActorControl;

class ActorDeath : public BaseMonoBehaviour {
public:
    void startDropItem(bool isSlient); // only of one that has fallen, left, or drops in any case
    void startDeadEffect();
    void startWaitDeadEffect(); // it lies there; what it carried of buffs is over
    static constexpr float PLAIN_HEIGHT = 3.5f;
    float getHeight() const;                                // at which nothing is left of it
    static void dissolve(GameObject& object, float height); // below this height nothing is seen; 0: it is whole
    void skipDead();                                        // a tap: the rest is hurried
    void onTouchSkipDeadEvent();
    void offTouchSkipDeadEvent();
    void setSlientDead(); // gone, without a motion
    void update() override;
    COMPONENT(ActorDeath)

private:
    BattleActorControl& actor() const;
    void leaveBody(); // for whoever hangs in its own
    void goOut();
    double begun_ = -1;
    float duration_ = 0;
};
}
