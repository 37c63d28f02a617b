#pragma once
// Small windows over a result page: while one opens or closes no touch goes on, and its page hears when it has gone.
//
// The one here compares a trial's knockdowns and damage with the player's best.
#include "game/battle/battle_data.h"
#include "game/stage/windows/battle_window_component.h"

namespace engine {
class ClipPlayer;
class Label;
}
namespace game {
class BattleResultPopupWindowComponent : public BattleWindowComponent {
public:
    Ptr<GameObject> rootObj;
    Ptr<ClipPlayer> titleAnim;
    virtual void InitPopup();
    bool IsOpenPossible() const { return isOpenPossible; }
    void Open(EndCall call = {}) override;
    void Close(EndCall call = {}) override;
    COMPONENT(BattleResultPopupWindowComponent)

protected:
    bool isOpenPossible = false;
};

class BattleResultKnockdownComponent : public BattleResultPopupWindowComponent {
public:
    WiredList<Label> battleLabels{3}, recordLabels{3}; // enemies, what they are called, damage
    Ptr<GameObject> recordRenewalSp;
    void setData(const QuestKnockdownResult& result);
    COMPONENT(BattleResultKnockdownComponent)
};
}
