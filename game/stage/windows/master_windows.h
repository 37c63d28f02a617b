#pragma once
// Windows of the master's corner: his skills, the battle's menu with its volume, the question whether he gives up, and
// what the battle has brought so far.
#include "game/stage/windows/battle_window_component.h"

namespace engine {
class Label;
class Sprite;
class StateMachine;
}
namespace game {
class BattleData;
class BattleViewItemlistComponent;

class BattleMasterSkillWindowComponent : public BattleWindowComponent {
public:
    void setInitialPos() override { // where it was first: it slides, and may be on its way
        if (!std::exchange(isPlaced_, true)) BattleWindowComponent::setInitialPos();
    }
    COMPONENT(BattleMasterSkillWindowComponent)

private:
    bool isPlaced_ = false;
};

class BattleRetireWindowComponent : public BattleWindowComponent {
public:
    Wired<Label> checkGiveUpLabel;
    void setBattleData(BattleData& battle);
    void Open(EndCall call = {}) override;
    std::string closeBtnPath() const override { return "btn_cancel"; }
    COMPONENT(BattleRetireWindowComponent)

private:
    Ptr<BattleData> data;
};

class BattleItemListWindowComponent : public BattleWindowComponent {
public:
    static constexpr int32_t itemColumnCount = 6;
    Wired<BattleViewItemlistComponent> itemList;
    void SetBattleData(BattleData& battle, StateMachine& masterFsm);
    void OpenList(bool fromBattleMenu, EndCall call);
    void CloseWindow(); // tells the master's panel where to go on
    void CompClose() override;
    std::string closeBtnPath() const override { return "item_list_close"; }
    COMPONENT(BattleItemListWindowComponent)

private:
    Ptr<BattleData> data;
    Ptr<StateMachine> masterFsm_;
    std::string closeFsmEvent;
    bool isFromBattleMenu = true;
};

class BattleMenuWindowComponent : public BattleWindowComponent {
public:
    Wired<StateMachine> myFsm;
    Wired<BattleRetireWindowComponent> checkRetireWindow;
    Wired<BattleItemListWindowComponent> itemListWindow;
    Wired<BattleWindowComponent> setVolumeWindow;
    Wired<GameObject> RetireButton;
    Ptr<GameObject> setVolumeWindowMask; // takes the taps while the volume's window moves
    Ptr<Sprite> classChartSp;

    void Init(BattleData& battle);
    void Open(EndCall call = {}) override;
    void modeCkRetire();
    void modeRetire();
    void modeItemListWindow();
    void modeSetVolumeWindow();
    void closeSetVolumeWindow();
    std::string closeBtnPath() const override { return "close"; }
    COMPONENT(BattleMenuWindowComponent)

private:
    std::function<void()> ended();
    Ptr<BattleData> data;
};
}
