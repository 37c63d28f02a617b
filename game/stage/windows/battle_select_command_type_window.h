#pragma once
// Asks which type of card a treasure device is to be: its card once for each type that it may take, the present one
// framed. Answers once for each opening; whoever asked closes it.
#include "game/battle/battle_servant_data.h"
#include "game/stage/windows/battle_window_component.h"

namespace engine {
class Collider;
class Label;
}
namespace game {
class BattleCommandComponent;

class BattleSelectCommandTypeWindow : public BattleWindowOuterClickManagerComponent {
public:
    using SelectServantCallBack = std::function<void(int32_t uniqueId, int32_t cmdType)>; // type 0: none
    Wired<Label> title_label;
    WiredList<BattleCommandComponent> commandTypeObj{3}; // quick, arts, buster
    Wired<GameObject> nowTypeFrameObj;
    Ptr<Label> nowTypeLabel;
    Ptr<Collider> cnancelButton;

    void SetCallBack(SelectServantCallBack callback) { selectCallBack = std::move(callback); }
    void setUseClose(bool flg); // whether it can be left without a choice
    void SetServantData(In<BattleServantData> bsData);
    void Open(EndCall call = {}) override;
    void Close(EndCall call = {}) override;
    void setClose() override;
    void SelectA();
    void SelectB();
    void SelectC();
    void onCloseButton();
    static int32_t ConvertQABToABQ(int32_t qabTypeId); // its place among the cards, from 1
    COMPONENT(BattleSelectCommandTypeWindow)

private:
    void SelectServant(int32_t cmdType);
    void SetTreasureDvcData(BattleCommandComponent& card, int32_t cmdType);
    SelectServantCallBack selectCallBack;
    Ref<BattleServantData> battleServantData;
    bool useClose = true, isSelected = true;
};
}
