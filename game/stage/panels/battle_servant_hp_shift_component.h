#pragma once
// The HP bars that a boss still has: a row of small icons, used up from the last one down.
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattleServantData;

class BattleServantHpShiftComponent : public BaseMonoBehaviour {
public:
    struct EffectData { // an effect for each icon: the name ends with the icon's number
        std::string prefixEffect, prefixAsset = "Battle/Common";
    };
    Ptr<GameObject> shiftIconClone; // one icon
    Vec3 addPos{14, 0, 0};          // from one to the next
    int32_t room = 4;               // for so many; more are smaller
    int32_t imageType = 1;

    void setInitValue(const BattleServantData& combatant);
    void setValue(const BattleServantData& combatant); // full or empty
    void UpdateHideInvalidIcon(int32_t position);      // those behind it
    void UpdateIcon(int32_t index, bool isEmpty, bool isShown);
    bool IsIconActive(int32_t index) const;
    void playShiftEffectBefore(const BattleServantData& combatant);
    void playShiftEffect(const BattleServantData& combatant);
    // Plays on that icon and then calls, at once when there is no such effect. False, without a call: no such icon.
    bool PlayShiftEffectGeneral(int32_t index, const EffectData& effect, std::function<void(int32_t)> callback = {});
    COMPONENT(BattleServantHpShiftComponent)

private:
    GameObject* icon(int32_t index) const;
    void createIconList(int32_t count);
    std::string getSpriteName(int32_t number) const;
    std::vector<Ptr<GameObject>> iconList;
};
}
