/*
 * Declares two dialogs that ask for servants and the cell that the second one shows three times
 * for each side. A caller hands over a callback and either the servants or the battle data, and
 * then opens the window; the cells report taps through a callback of their own. In each window
 * isSelected says whether the buttons are shut, and an empty callback means that there is no
 * question left to answer.
 */
#pragma once
// Ask the player for combatants of his: one on the field, for a skill or a command spell, or one on the field and one
// of the reserve, to change places.
//
// Both answer once for each opening, also when he closes them; whoever asked closes them.
#include "game/battle/battle_servant_data.h"
#include "game/stage/windows/battle_window_component.h"

namespace engine {
class Collider;
class Label;
class TextureWidget;
}
namespace game {
class BattleData;
class BattleHpGaugeBarComponent;
class BattleNpGaugeSystemComponent;
class ServantFaceIconComponent;
class UICommonButton;

// The servant list, the faces and SelectA to SelectC share one index from 0 to 2, and the answer
// is the uniqueId of the servant at that index.
class BattleSelectServantWindow : public BattleWindowOuterClickManagerComponent {
public:
    using SelectServantCallBack = std::function<void(int32_t uniqueId)>; // -1: nobody
    Wired<Label> title_label;
    WiredList<TextureWidget> servantTop{3};
    // Read with the index of servantTop, so the three lists must be equally long.
    WiredList<Label> nameLabel{3}, hpLabel{3};
    Ptr<Collider> cnancelButton;

    void setUseClose(bool flg); // false: he must choose
    void SetCallBack(SelectServantCallBack callback) { selectCallBack = std::move(callback); }
    void SetServantData(const Servants& list);
    void Open(EndCall call = {}) override;
    void Close(EndCall call = {}) override;
    void setClose() override;
    void SelectA() { select(0); }
    void SelectB() { select(1); }
    void SelectC() { select(2); }
    void onCloseButton();
    std::string closeBtnPath() const override { return "Sprite"; }
    COMPONENT(BattleSelectServantWindow)

private:
    void select(size_t index);
    void answer(int32_t uniqueId);
    SelectServantCallBack selectCallBack;
    // Empty until SetServantData, so that every index is past its end.
    Servants svtList = Servants::empty();
    // useClose lasts from one opening to the next, as neither Open nor Close sets it.
    bool useClose = true, isSelected = true;
};

class BattleSelectServantComponent : public BaseMonoBehaviour { // one to exchange
public:
    enum class POSITION : int32_t { MAIN = 1, SUB };
    using CallBack = std::function<void(POSITION position, int32_t uniqueId)>;
    Wired<GameObject> root, targetObject, servantSelectMask;
    Wired<ServantFaceIconComponent> servantIcon;
    Wired<Label> nameLabel, hpLabel, servantSelectMaskLabel;
    Wired<BattleHpGaugeBarComponent> hpGauge;
    Wired<BattleNpGaugeSystemComponent> npGauge;

    void setData(In<BattleServantData> svtData, POSITION position, CallBack call);
    void setSelectMask(bool canSelect);
    void setNone();
    // Marks the cell if the id is its own and unmarks it otherwise. The cell does not mark itself
    // on a tap; it waits for the window to call this.
    void setTarget(int32_t selectUniqueId);
    void OnServantClick();
    COMPONENT(BattleSelectServantComponent)

private:
    CallBack selectCallBack;
    POSITION position_ = POSITION::MAIN;
    int32_t uniqueId_ = 0; // 0: an empty place
    // Says something only beside a uniqueId_ other than 0, since setNone makes it true for an
    // empty place too.
    bool canSelectFlag = true;
};

// Cells of both sides report to selectSvt together with their side, so a tap on one side leaves
// the choice on the other alone.
class BattleSelectMainSubServantWindow : public BattleWindowOuterClickManagerComponent {
public:
    using SelectedCallBack = std::function<void(bool isDecided, int32_t mainId, int32_t subId)>;
    Wired<Label> title_label;
    WiredList<BattleSelectServantComponent> mainSvtList{3}, subSvtList{3};
    Wired<UICommonButton> actButton;

    void SetCallBack(SelectedCallBack callback) { callBack = std::move(callback); }
    void setBattleData(BattleData& data);
    void Open(EndCall call = {}) override;
    void Close(EndCall call = {}) override;
    void setClose() override;
    void onActionButton();
    void onCloseButton();
    std::string closeBtnPath() const override { return "Sprite"; }
    COMPONENT(BattleSelectMainSubServantWindow)

private:
    void selectSvt(BattleSelectServantComponent::POSITION position, int32_t uniqueId);
    void show();
    // Needs both sides, with 0 standing for nobody chosen.
    bool isChosen() const { return mainSelect_uniqueId > 0 && subSelect_uniqueId > 0; }
    void answer(bool isDecided);
    // Open reads the lists from it each time, so a new opening shows the servants as they are
    // then.
    Ptr<BattleData> battleData;
    SelectedCallBack callBack;
    // An answer does not clear them; the next Open sets both to 0.
    int32_t mainSelect_uniqueId = 0, subSelect_uniqueId = 0;
    bool isSelected = true;
};
}
