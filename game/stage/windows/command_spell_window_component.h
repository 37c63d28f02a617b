#pragma once
// The command spells: what each does and costs, and how many are left. In a battle one is chosen and confirmed here;
// menus show the same list to be read.
#include "game/stage/windows/battle_window_component.h"

namespace engine {
class Label;
}
namespace game {
class BattlePerformance;

class CommandSpellObjectComponent : public BaseMonoBehaviour { // a row
public:
    Wired<Label> label_name, label_conf, label_count, unitLabel;
    Ptr<GameObject> coverSprite; // over one that can't be used
    void setData(int32_t mode, int32_t Id, int32_t count);
    void updateIsUse(int32_t mode, int32_t count);
    void setUseButton(bool flg) { touchFlg = flg; }
    void onClickUse();
    COMPONENT(CommandSpellObjectComponent)

private:
    int32_t Id_ = 0, Consume = 0;
    bool touchFlg = false;
};

class CommandSpellWindowComponent : public BattleWindowComponent {
public:
    enum class MODE : int32_t { NO_BATTLE, BATTLE };
    using CloseButtonCallBack = std::function<void()>;
    using UseCommandSpellCallBack = std::function<void(int32_t id)>;
    static constexpr float objheight = 120;
    Template<CommandSpellObjectComponent> commandspellObject;
    Wired<GameObject> tree_root;
    Wired<Label> label_count, titleLabel, checkuselabel, spellnamelabel;
    Wired<BattleWindowOuterClickManagerComponent> checkWindow;

    void InitializeCommandSpell(BattlePerformance* bp2, MODE inMode);
    void InitializeCommandSpellDepth(MODE inMode, int32_t scrollViewDepth); // for menus: its list over other panels
    void setCallBackPushClose(CloseButtonCallBack callback) { callback_close = std::move(callback); }
    void setCallBackUse(UseCommandSpellCallBack callback) { callback_use = std::move(callback); }
    void Open(EndCall call = {}) override;
    void Close(EndCall call = {}) override;
    void setClose() override;
    void UseSpell(int32_t Id);
    void okSpell();
    void cancelSpell();
    void onCloseButton();
    std::string closeBtnPath() const override { return "Sprite"; }
    COMPONENT(CommandSpellWindowComponent)

private:
    MODE mode = MODE::NO_BATTLE;
    CloseButtonCallBack callback_close;
    UseCommandSpellCallBack callback_use;
    Ptr<BattlePerformance> battlePerf;
    std::vector<Ptr<CommandSpellObjectComponent>> objlist;
    int32_t tmp_Id = 0;
};
}
