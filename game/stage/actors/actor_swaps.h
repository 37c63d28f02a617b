#pragma once
// Another model for the same combatant: it becomes somebody else, dresses for its treasure device, looks different, or
// the next form of its slot takes over. Facing, auras and touches go on with the new one.
//
// The graph that asked hears "END_LOAD", also when there was nothing to change.
#include "game/battle/battle_action_data.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattleActorControl;

class ActorSwaps : public BaseMonoBehaviour {
public:
    void loadTransformServant();
    void loadDressServant(bool flg);
    void startChangeApp();
    void checkChangeAppearance(); // of everybody on the field who is to look different, one after the other
    void reload();                // the combatant is somebody else already
    Task collChangeAppearance();  // tells nobody
    // Another form, or another servant. He waits for the bars that still run, and then hears the event.
    Task colShiftServant(Ref<BattleActionData::ShiftServant> before, bool isShift,
                         Ref<BattleActionData::BaseShiftGaugeData> gauge, std::string eventName);
    void callServant(); // others come, as the record says: "CALL_TRUE" or "CALL_FALSE"

    // Its treasure device, from the loading of the sequence to its end. The callback runs once, also when there is
    // none; with whiteInFlg the screen comes back from white.
    void startUltimar(Callback callback, bool whiteInFlg);
    COMPONENT(ActorSwaps)

private:
    BattleActorControl& actor() const;
    Task swap(Callback change, bool isNewWeapon,
              Ref<BattleActionData::ShiftServant> before = {}); // it is another already
    Task takeModel(bool isNewWeapon);
    Task reloadModel();
    Task transform();
    Task changeAll();
    Task swapAndTell(Callback change, bool isNewWeapon);
    void tell(const std::string& event);
};
}
