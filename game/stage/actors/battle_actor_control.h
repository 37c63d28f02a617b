#pragma once
// A combatant as it stands on the battlefield: its figure, its shadow, the mark of the player's target, and the short
// moves that go with an action.
//
// The object stands at its place for the whole battle and shows whoever holds the slot. Moves return at once; how long
// they take is told by the constants.
#include "game/battle/battle_servant_data.h"
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Widget;
}
namespace game {
class BattlePerformance;
class UINarrowFigureTexture;

class BattleActorControl : public BaseMonoBehaviour {
public:
    static constexpr float STEP_TIME = 0.16f, DAMAGE_TIME = 0.24f, DEAD_TIME = 0.7f;
    Wired<UINarrowFigureTexture> figure;
    Ptr<Widget> body; // what moves and fades: the figure with its shadow
    Ptr<GameObject> targetMark;

    void setServantData(In<BattleServantData> combatant); // nothing: the slot is empty
    const Ref<BattleServantData>& getServantData() const { return combatant_; }
    int32_t uniqueID() const { return combatant_ ? combatant_->uniqueId : -1; }
    bool isLoading() const;
    Vec3 headUpPosition() const; // in the world: where numbers appear

    void setTargetMark(bool isOn);
    void stepTo(const BattleActorControl& target); // stands before it
    void backStep();
    void playSpell();  // a short rise
    void playDamage(); // flinches
    void playDead();
    void playEntry();
    void OnClick();
    void copied(const Component&) override {}
    void start() override;
    COMPONENT(BattleActorControl)

private:
    Task shake();
    void moveTo(Vec3 place);
    Ref<BattleServantData> combatant_;
    int32_t shownSvt_ = -1, shownLimit_ = -1;
    Vec3 home_{};
    bool isPlaced_ = false;
};
}
