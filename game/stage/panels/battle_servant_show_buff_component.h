#pragma once
// A combatant's buffs as a grid of icons. An icon stays with its buff while the list changes, so nothing flickers.
#include "game/stage/panels/battle_servant_buff_icon_component.h"

namespace game {
class BattleServantShowBuffComponent : public BaseMonoBehaviour {
public:
    Ptr<GameObject> IconClone, listTr;
    int32_t maxCount = 0, maxLine = 2; // in a row, and rows
    Vec3 addPos{18, -18, 0};           // to the next column, to the next row

    void setBuffList(const BattleBuffData::Icons& list);
    void UpdateActiveBuffList();
    BattleServantBuffIconComponent& icon(size_t i) const { return *objList[i]; }
    COMPONENT(BattleServantShowBuffComponent)

private:
    BattleServantBuffIconComponent* showing(int32_t addOrder) const; // the icon of that buff
    std::vector<Ptr<BattleServantBuffIconComponent>> objList;
};
}
