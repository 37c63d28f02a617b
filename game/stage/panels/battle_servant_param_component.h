#pragma once
// A combatant's panel on the screen: who he is, his HP, the charge of his treasure device, his skills and buffs.
//
// One class serves the party, enemies, and the large panels of raid bosses; each layout holds what it needs, and what
// it lacks is left out. The panel draws when its combatant tells of a change (changeHp, updateNp …), never by itself.
#include "game/battle/battle_action_data.h"
#include "game/battle/battle_servant_data.h"
#include "game/stage/effects/loaded_entry.h"
#include "game/stage/panels/battle_servant_hp_shift_component.h"
#include <map>

namespace engine {
class Label;
class Sprite;
class TextureWidget;
}
namespace game {
class BattleHpGaugeBarComponent;
class BattleNextTDgaugeComponent;
class BattleNpGaugeSystemComponent;
class BattlePerformance;
class BattleServantChangeBarComponent;
class BattleServantShowBuffComponent;
class BattleServantSkillIConComponent;
class ServantClassIconComponent;

class BattleServantParamComponent : public BaseMonoBehaviour {
public:
    static constexpr float SideEffectShowWaitTime = 1;
    static constexpr int32_t TD_GAUGE = 1; // a full refresh leaves the device's gauge as it is
    Ptr<GameObject> root, targetMark, lockTargetMark, selectMark;
    Ptr<Label> hplabel, maxhplabel, totalhplabel, levelLabel, nameLabel, shortNameLabel;
    Ptr<Sprite> breakSprite, friendIcon, roleTypeSprite;
    Ptr<TextureWidget> facetex;
    Ptr<BattleHpGaugeBarComponent> hpGauge;
    Ptr<BattleServantChangeBarComponent> hpChange;
    Ptr<BattleServantHpShiftComponent> hpShift;
    Ptr<ServantClassIconComponent> clsIconComponent;
    Ptr<BattleNpGaugeSystemComponent> npcomp;
    Ptr<BattleNextTDgaugeComponent> nextTdGauge;
    Ptr<BattleServantShowBuffComponent> showBuffComponent;
    WiredList<BattleServantSkillIConComponent> skillIcon{0};
    bool hpformatflg = false; // thousands are set apart
    int32_t index = 0;        // its slot

    void setPerf(BattlePerformance& director) { perf = &director; }
    virtual void setData(In<BattleServantData> combatant); // nothing: hidden
    const Ref<BattleServantData>& getData() const { return data; }
    bool checkId(int32_t uniqueId) const { return data && data->uniqueId == uniqueId; }
    void setTargetMark(int32_t uniqueId, const Ids& taunting); // whom the player aims at, and who draws his attacks
    void setTouch(bool flg);
    void setOpenMode();            // the player chooses: skills can be tapped
    void setCloseMode();           // he doesn't: it folds
    void playSelectServant();      // his details are open
    void playCloseSelectServant(); // somebody else's are
    void playEndShowServant();     // nobody's are
    void playAttackEffect();
    void playAddition();                                      // it came in as a reinforcement
    void showSideEffect(In<BattleActionData::BuffData> buff); // pops up beside it, one after another
    void callSkillIcon();                                     // skills that have just become ready flash

    // ---- what its combatant tells
    virtual void changeHp(const Ref<BattleServantData>& combatant);
    void updateNp(const Ref<BattleServantData>& combatant);
    void updateNp(const Ref<BattleServantData>& combatant, const List<Arg>& points, int32_t place);
    void updateTDGauge(const Ref<BattleServantData>& combatant);
    void updateView(const Ref<BattleServantData>&) { updateView(); }
    void updateView();
    void fixUpdateStatus(const Ref<BattleServantData>&) { initUpdateView(0); }
    void changeUpdateStatus(const Ref<BattleServantData>& combatant);
    void shiftUpdateStatus(const Ref<BattleServantData>& combatant);
    void updateBuffIconList(const Ref<BattleServantData>& combatant, bool doAuraUpdate);

    // ---- a boss's further HP bars
    void playShiftEffectBefore();
    void playShiftEffect();
    void PlayShiftEffectGeneral(int32_t place, const BattleServantHpShiftComponent::EffectData& effect);
    void PlayUpShiftEffect(int32_t place, float delay, const BattleServantHpShiftComponent::EffectData& effect);
    void PlayDownShiftEffect(int32_t place, const BattleServantHpShiftComponent::EffectData& effect);
    void UpdateShiftChange(int32_t gaugeIndex);
    void InitNextTdGauge();
    void UpdateShiftGaugeChangeHp(int32_t hp, int32_t maxHp); // on their way from bar to bar
    void ShowShiftIcon(int32_t place);                        // one that wasn't there, empty

    // ---- taps
    void onClickEnemyTarget();
    void onLongPressEnemyTarget();
    void wake() override;
    void update() override;
    COMPONENT(BattleServantParamComponent)

protected:
    Ptr<BattlePerformance> perf;
    Ref<BattleServantData> data;

private:
    void initUpdateView(int32_t notUpdated);
    void updateHplabel(int32_t now, int32_t max, bool isShowBroken);
    void updateSkillIcon();
    void updateBuffIcon();
    void wakeUp();
    void setShortName();
    void setRoleTyoe();
    void choose(bool isMarked, bool isBright);
    enum class WINDOW_MODE : int32_t { NONE, INIT, OPEN, CLOSE };
    void turn(WINDOW_MODE mode);
    Task popSideEffects();
    Task raiseIcon(int32_t place, float delay);
    Task countUp();
    bool isBarOnItsWay() const;
    std::deque<Ref<BattleActionData::BuffData>> sideEffectShowQueue;
    Ptr<GameObject> effectobj;
    float shortNameWidth_ = 0;
    std::map<int32_t, LoadedEntry> sideEffects_; // those shown here in this battle
    uint32_t showingSideEffects_ = 0;            // the task
    bool isActiveHpBar = true;
    bool isFalling = false; // he stays until his bar has run empty
    WINDOW_MODE modeWindow = WINDOW_MODE::NONE;
};
}
