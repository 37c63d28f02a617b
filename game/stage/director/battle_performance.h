#pragma once
// The battle as the player sees and plays it.
//
// The rules hand over action records; the director plays each on its actors, marks what it has shown, and then reports
// the record's end. Its graph asks for the larger shows (waves, victory, defeat). In the player's turn taps on skills,
// enemies and cards come in here and go to the rules.
#include "game/battle/battle_stage.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/panels/battle_servant_param_component.h"

namespace engine {
class Label;
}
namespace game {
class BattlePerformanceCommandCard;
class BattleResultComponent;
class BattleSelectServantWindow;
class BattleSpellWindow;
struct CommandSpellEntity;

class BattlePerformance : public BattleStage {
public:
    enum class PositionMode { BATTLE, TACTICAL };
    static constexpr float POP_LABEL_INTERVAL = 0.3f, HIT_INTERVAL = 0.1f, SYSTEM_TIME = 1.2f, BANNER_TIME = 1.2f;
    static constexpr size_t SLOTS = 3;

    WiredList<BattleActorControl> playerActor{SLOTS}, enemyActor{SLOTS};
    WiredList<BattleServantParamComponent> playerParam{SLOTS}, enemyParam{SLOTS};
    WiredList<BattleServantSkillIConComponent> masterSkill{0};
    Wired<BattlePerformanceCommandCard> commandPerf;
    Wired<BattleResultComponent> resultwindow;
    Wired<BattleSelectServantWindow> selectWindow;
    Wired<BattleSpellWindow> spellWindow;
    Ptr<GameObject> tacticalPanel, attackButton, popupTr, banner, skipArea, cutinRootTr, cutinFigure;
    Wired<Label> bannerLabel, infoLabel, waveLabel, turnLabel, starLabel, dropLabel, speedLabel, cutinLabel;

    // ---- actors
    BattleActorControl* getServantActor(int32_t uniqueId);
    GameObject* getServantGameObject(int32_t uniqueId) override;
    void loadPlayerActor(int32_t slot) override;
    void loadEnemyActor(int32_t slot) override;
    void deletePlayerActor(int32_t slot) override;
    void deleteEnemyActor(int32_t slot) override;
    void replacePlayerActor(int32_t slot) override { playerActor[size_t(slot)].playEntry(); }
    void replaceEnemyActor(int32_t slot) override { enemyActor[size_t(slot)].playEntry(); }
    void continuePlayerActor(int32_t slot, bool) override { replacePlayerActor(slot); }
    void unloadDeckActor(int32_t slot, In<BattleServantData> combatant) override;
    void playBackStepMotion(int32_t uniqueId) override;
    void initQuest() override;
    void loadNStage(int32_t wave) override;
    bool isReady() const override;

    // ---- shows
    void play(Effect effect, Event event) override;
    void setResultData(const std::string& reply, Event event) override;
    void startContinue(bool isProgress) override;
    void ask(const std::string& textKey, std::function<void(bool)> answered) override;
    void playBgm(const std::string& name) override;
    Ref<BattleServantData> devicePlayer() override;
    void leaveBattle() override;
    bool isAnyVoiceFinish() const override { return isAnyVoiceFinish_; }
    void PlayAnySkillVoice(const BattleActionData& record); // the one that its skill or command spell names
    void popLabel(const BattleActorControl& actor, const std::string& text, Colour colour, int32_t size = 26);
    void popIcon(const BattleActorControl& from, const char* sprite, Colour colour, const GameObject& counter);
    void showMessage(const std::string& text); // at the top, until the next one or a moment has passed

    // ---- the player's turn
    void playerTactics() override;
    void setCommandCard(const Cards& cards, int32_t maxCommand) override;
    void setPositionModeTac() override { positionMode_ = PositionMode::TACTICAL; }
    void setPositionModeBattle() override;
    bool isPositionTactical() const { return positionMode_ == PositionMode::TACTICAL; }
    bool isPositionBattle() const { return positionMode_ == PositionMode::BATTLE; }
    void setTargetChangeActive(bool isChange) override { isTargetChange_ = isChange; }
    void reViewTargetMarks() override;
    void setOffTarget() override;
    void openCommandCard(bool isWithStars) override;
    void updateCommandCard() override;
    float getShowClassMagnification(In<BattleCommandData> command, In<BattleServantData> selfSvt,
                                    In<BattleServantData> targetSvt) const;
    bool canUseSkill(const BattleSkillInfoData& skill);
    void clickSkill(In<BattleSkillInfoData> skill);
    void clickParam(BattleServantData& combatant); // a panel or a figure: an enemy to aim at
    void clickTargetBody(BattleServantData& combatant);
    void beginAttacks(const Ids& places); // of the cards chosen
    void backTacticalMode();              // from the cards to the skills
    void endSelectAbilityButton();
    void OnClickSpeed();
    void OnClickRetire();
    void OnClickSpell();
    void OnClickSkip(); // a tap while a wave begins, or while an enemy falls
    void skipDead();    // a tap while an enemy falls

    void start() override;
    void update() override;
    COMPONENT(BattlePerformance)

protected:
    void perform(const Ref<BattleActionData>& record) override;

private:
    void startMusic();
    using When = BattleActionData::ACTTYPE;
    Task playRecord(Ref<BattleActionData> record);
    Task showRecord(Ref<BattleActionData> record);
    Task showAttack(Ref<BattleActionData> record);
    Task showEntries(Ref<BattleActionData> record, Ref<BattleActionData> entriesOf, bool isCommandAfter);
    Task showSideEffects(Ref<BattleActionData> record, When when);
    void showHits(BattleActionData& record, int32_t hit);
    void beginSpeed(const BattleActionData& record);
    void endSpeed(const BattleActionData& record);
    Task showBanner(std::string text, Event event, float time, bool isSkippable = false);
    bool isEnableSkipStartQuest() const;
    Task hideMessage();
    Task playWinMotion(Event event);
    Task playBattleMovie(std::string name);
    Task showDeviceCutIn(Ref<BattleServantData> owner);
    template<class Row> void playVoiceOf(const Ref<Row>& row);
    void endSelectCommand();
    void showChain();
    void startUltimar(const BattleActionData& record); // at which speed a treasure device plays
    void endUltimar();
    Task offerContinue(bool isProgress);
    bool areSpellsAllowed() const;
    void confirmSkill(Ref<BattleSkillInfoData> skill);
    void useSkill(In<BattleSkillInfoData> skill, int32_t targetId, int32_t reserveId = -1);
    void useSpell(const Ref<CommandSpellEntity>& spell);
    Servants standing(); // of the party
    void aimAt(const BattleServantData& enemy);
    void setTactical(bool isOn);
    void refreshMasterSkills();

    PositionMode positionMode_ = PositionMode::TACTICAL;
    bool isTargetChange_ = true, isTactical_ = false, isAnyVoiceFinish_ = true, isSkipped_ = false;
    enum class DeviceSpeed { USUAL, FIRST_TIME, FIXED, CONSTANT };
    DeviceSpeed deviceSpeed_ = DeviceSpeed::USUAL;
    size_t popCount_ = 0; // numbers that follow each other stand beside each other
    int32_t shows_ = 0;   // that the rules wait for
};
}
