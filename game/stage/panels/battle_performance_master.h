#pragma once
// The master's corner: his skills, command spells, the menu, giving up, and the details of an enemy.
//
// The state machine on this object leads through it: its steps are here, those of a skill or a spell in MasterSkillUse,
// and what a buff for the master looks like in MasterBuffEffect. A state whose name holds "Wait" is the player's time
// with no window open: only then does the back key ask whether he gives up.
#include "game/battle/types.h"
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
class Sprite;
class StateMachine;
}
namespace game {
class BattleItemListWindowComponent;
class BattleMasterSkillWindowComponent;
class BattleMenuWindowComponent;
class BattlePerformance;
class BattleRetireWindowComponent;
class BattleServantConfConponent;
class BattleServantSkillIConComponent;
class BattleSkillConfComponent;
class BattleUserGradeComponent;
class CommandSpellIconComponent;
class CommandSpellWindowComponent;

class BattlePerformanceMaster : public BaseMonoBehaviour {
public:
    static constexpr const char* MASTER_SKILL_BUTTON_SP_NAME = "btn_master_skill";
    // The turns stand below their button; on its lower edge, while what shortens or seals them is told there.
    static constexpr float chargeTimeRootPosYTop = -38, chargeTimeRootPosYBottom = -16;
    static constexpr float alphatime = 0.15f, appeartime = 0.1f;
    Wired<StateMachine> myFsm;
    Ptr<StateMachine> otherFsm; // the party's
    Wired<BattleMasterSkillWindowComponent> win_Skill;
    Wired<CommandSpellWindowComponent> win_Spell;
    Wired<BattleMenuWindowComponent> win_Menu;
    Wired<BattleRetireWindowComponent> win_Retire;
    Wired<BattleServantConfConponent> win_EnemyConf;
    Wired<BattleItemListWindowComponent> itemListWindow;
    Wired<BattleSkillConfComponent> skillConfWindow;
    Wired<GameObject> master_root, skillBtn, menuBtn, spellBtn, masterBtn, face_root;
    Wired<Sprite> skillBtnSp;
    Ptr<Sprite> skillSkipBtn, tdConstBtn, skipDeadBtn;
    Ptr<CommandSpellIconComponent> commandSpellIcon;
    WiredList<BattleServantSkillIConComponent> skillIcon{3};
    Ptr<BattleServantSkillIConComponent> boostSkillIcon;
    Ptr<GameObject> chargeTimeRoot, masterSkillBadStatus, masterSkillChargeRoot, spellSpr;
    Ptr<BattleUserGradeComponent> userGrade;
    Ptr<Label> chargeTimeLabel, masterSkillBadStatusLabel, masterSkillChargeLabel;

    void Initialize(BattlePerformance& inperf);
    void loadData();
    void startTac();
    void startCommand();
    void startSkill();
    void flashBoostSkillIcon();           // it takes effect
    void showEnemyServant(int32_t index); // his slot
    bool isCloseEnemyConf() const;
    bool isWinMenuWindowOpenOrOpening() const;
    bool isWinSpellWindowOpenOrOpening() const;
    bool IsTacticalPhaseWait() const;
    bool isRetiring() const { return isRetiring_; } // the rules wait until the player has read that he lost
    void OpenRetireWindowSA();

    // ---- buttons
    void onClickSkillButton();
    void onClickSpellButton();
    void onClickMenuButton();
    void changeShortSkill();
    void changeTdConstantVelocity();
    void changeSkipDead();

    // ---- steps
    void modeTac();
    void modeCom();
    void checkTutorial();
    void procOpenSkillWindow();
    void procCloseSkillWindow();
    void procCloseSkill();
    void procOpenSpellWindow();
    void procCloseSpellWindow();
    void procOpenMenuWindow();
    void procCloseMenuWindow();
    void procOpenItemListWindow();
    void procOpenEnemyConf();
    void procCloseEnemyConf();
    void ShowRetireSA();
    void CloseRetireSA();
    void showRetireDialog();
    void procCloseAll();

    BattlePerformance& director() const { return *perf; }
    void sendOther(const char* event);
    COMPONENT(BattlePerformanceMaster)

private:
    std::function<void()> ended(); // sends END_PROC
    bool isBusy() const;
    void updateSkillIcon();
    void updateCommandSpellIcon();
    void SetupMasterSkillBtn(int32_t iconId);
    void showToggles();
    void light(GameObject& button, bool isOn);
    Task tellDefeat();
    Ptr<BattlePerformance> perf;
    Ptr<GameObject> skillBtnFlashObject;
    int32_t tmp_index = -1;
    bool isRetiring_ = false;
};
}
