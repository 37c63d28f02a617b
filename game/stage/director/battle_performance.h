#pragma once
// The director: the battle as the player sees and plays it.
//
// The rules hand over action records and ask for shows; a record goes to BattleRecords and from there to the state
// machine of an actor or of the field, whose steps show what it does (BattleHits). In the player's turn taps on skills,
// enemies and cards reach the rules through here. Panels read BattleData and hear its notices; they never touch actors.
//
// On the same object lie the rooms, a component for each part of the work:
//
//     BattleRecords  the record that plays, its speed        BattleVoices   who speaks
//     BattleActors   who stands where, waves, layouts        BattleCutIns   cut-ins
//     BattleHits     damage, heals, buffs                    BattleGround   background, light, gimmicks
//     BattlePopUps   numbers and titles over actors          BattleDevices  around a treasure device
//     BattleDrops    stars and treasures                     BattleBanners  how waves begin
//     BattleReports  turns left, raids, event points         BattleEndings  victory, defeat, the next wave
//     BattleFades    the black sheet between battles                   BattleSkillCutIns  the show before some skills
#include "game/battle/battle_stage.h"
#include "game/stage/field/field_motion_manager.h"

namespace engine {
class Camera;
class StateMachine;
}
namespace game {
class AssetData;
class BattleActionCamera;
class BattleActorControl;
class BattleEffectControl;
class BattleInformationComponent;
class BattlePerformanceBg;
class BattlePerformanceCommandCard;
class BattlePerformanceContinue;
class BattlePerformanceStatus;
class BattleResultComponent;

class BattlePerformance : public BattleStage {
public:
    enum class PositionMode : int32_t { BATTLE, TACTICAL };
    static constexpr float POP_LABEL_INTERVAL = 0.3f, SHOW_ACTIVATESIDEEFFECT_INTERVAL = 0.3f, DefaultFov = 40;

    // ---- what the scene gives
    Wired<BattlePerformanceBg> bgPerf;
    Wired<BattleEffectControl> effectcontrol;
    Wired<BattlePerformanceStatus> statusPerf;  // everything that stands on the screen during a fight
    Wired<BattleInformationComponent> infoComp; // texts that show for a moment
    Wired<BattlePerformanceCommandCard> commandPerf;
    Wired<BattlePerformanceContinue> contPerf;
    Wired<GameObject> root_field; // actors and what belongs to the field
    Wired<GameObject> root_drop;  // stars and treasures that lie there
    Wired<GameObject> popupTr;    // numbers and titles, over the interface
    Wired<GameObject> fadeoverTr; // banners
    Ptr<GameObject> gimmickRoot, turnEffectRoot, cutinRootTr, cutinTargetTr, fadeObject, tutorialDialogMask,
        eventInfoPointGaugeRoot, uibackeffectCamera;
    Ptr<GameObject> attackButton;
    std::string actorTemplate = "Battle/Actor";

    // ---- what the battle's entries give
    Ptr<BattleActionCamera> actioncamera;
    Ptr<StateMachine> camerafsm;
    Ptr<GameObject> commonMotionTemplate;
    Ptr<BattleResultComponent> resultwindow;
    Ref<FieldMotionManager> fmManager;
    float distanceofactor = 1.5f; // between one who strikes and his target

    // ---- getting ready, in this order
    void loadStorageObject(const Ref<AssetData>& common);
    void loadFieldMotion(const Ref<AssetData>& common, const Ref<AssetData>& motion); // the second may be nothing
    void Initialize();
    void initQuest() override;
    void LoadBattleAsset(const std::string& endEventStr); // what those in reserve need, into the cache
    void procEndQuest() override;
    void leaveBattle() override;
    bool isReady() const override;
    Camera* actorcamera() const;

    // ---- the player's turn
    void startTac(Event event) override;
    void playerTactics() override;
    void setCommandCard(const Cards& cards, int32_t maxCommand) override;
    void openCommandCard(bool isWithStars) override;
    void updateCommandCard() override;
    void updateCardMag() override;
    void registCommandCard(const Cards& cards) override;
    void fadeOutAllCard() override;
    void UpdateRemainingCardBuff(int32_t playedCard) override;
    void playStarDirection(int32_t type) override;
    void SetMasterBuffEffectData(const std::string& label, int32_t color, const Ids& effects) override;
    void setRefreshStarsFlg(bool flg) override;
    void checkCriticalPerfomance(bool hasStars) override { isCriticalPerformance_ = hasStars; }
    bool isCriticalPerformance() const { return isCriticalPerformance_; } // there are stars for critical hits
    GameObject* commandObject() override;
    GameObject* statusObject() override;
    void setBattleSpeed(float time); // while the battle acts
    void backTacticalMode() override;
    void endSelectAbilityButton(); // from the skills to the cards
    void changeAttackButton(bool flg, bool use, bool card);
    void beginAttacks(const Ids& places); // of the cards chosen
    void endSelectCommand();
    float getShowClassMagnification(In<BattleCommandData> command, In<BattleServantData> selfSvt,
                                    In<BattleServantData> targetSvt) const;

    // ---- whom to aim at. `index` is a slot of the enemies.
    void clickTarget(int32_t index);
    void clickTargetBody(int32_t index); // not while a skill plays
    void longPressTarget(int32_t index);
    void setSelectTargetFlg(bool flg) { istactical = flg; }
    void setTargetChangeActive(bool isChange) override { isTargetChange = isChange; }
    void reViewTargetMarks() override;
    void setOffTarget() override;
    bool IsCalledByEnemyNameUI = false; // the tap came from a name plate, which shows details on the second one

    // ---- questions of graphs and panels
    bool isPositionTactical() const { return positionMode_ == PositionMode::TACTICAL; }
    bool isPositionBattle() const { return positionMode_ == PositionMode::BATTLE; }
    bool IsStep4FieldMotion() const { return fmManager && fmManager->IsStep(); }
    int32_t getQuestPhaseScript(const std::string& key, int32_t defaultValue) const;
    Ids getFunctionList(GameObject* actObj) const;            // functions of its record that healed or changed buffs
    Ids getFunctionListEx(GameObject* actObj) const;          // or struck
    Ref<BattleActionData> recordOf(GameObject* actObj) const; // of the actor, else the one that plays
    std::vector<GameObject*> getOtherActorObjectList(const BattleActorControl& self) const; // enemies but this one
    GameObject* getFieldMotionObject(const std::string& name) const;
    GameObject* loadUIEffect(int32_t id); // one of the table's, behind the interface; nothing when there is none
    void setUIEffectCamera(bool flg) { uibackeffectCamera->isActive(flg); } // all of them are seen
    void setStateString(int32_t uniqueId, const std::string& infotext);

    // ---- events
    void sendEventFieldMotion(const std::string& str);      // to the field that takes it
    void sendLocalEventFieldMotion(const std::string& str); // to the field that plays a record
    void sendCameraEvent(const std::string& name) override;
    void endProc() { answer("END_PROC"); }

    // ---- what the rules ask of the rooms
    GameObject* getServantGameObject(int32_t uniqueId) override;
    BattleActorControl* getServantActor(int32_t uniqueId) const;
    void preLoadServantSet(In<BattleServantData> combatant) override;
    void unloadServantSet(In<BattleServantData> combatant, bool isKept) override;
    void unloadServantSet(const BattleActionData::ShiftServant& before); // of whom a combatant was
    void reloadActor(int32_t uniqueId) override;
    void loadPlayerActor(int32_t slot) override;
    void loadEnemyActor(int32_t slot) override;
    void deletePlayerActor(int32_t slot) override;
    void deleteEnemyActor(int32_t slot) override;
    void replacePlayerActor(int32_t slot) override;
    void replaceEnemyActor(int32_t slot) override;
    void continuePlayerActor(int32_t slot, bool isTactical) override;
    void unloadDeckActor(int32_t slot, In<BattleServantData> combatant) override;
    void setCallMotion(int32_t slot, int32_t uniqueId, int32_t callerId, const std::string& motion) override;
    GameObject* entryPlace(bool isEnemy, int32_t slot, bool isTactical) override;
    GameObject* fieldRoot() override { return root_field; }
    void partJoined(GameObject& part) override;
    void bodyAssembled(GameObject& core) override;
    GameObject* popupParent() override { return popupTr; }
    void playBackStepMotion(int32_t uniqueId) override;
    void AddReservedEffectBuffIconId(int32_t uniqueId, int32_t iconId) override;
    void loadNStage(int32_t wave) override;
    void setInitpos() override;
    void setPositionModeTac() override { positionMode_ = PositionMode::TACTICAL; }
    void setPositionModeBattle() override { positionMode_ = PositionMode::BATTLE; }
    void updateFov() override;
    void updateView() override;
    void updateStatus() override;
    void updateCriticalPoint() override;
    void play(Effect effect, Event event) override;
    void endStartWave(Event event) override;
    void setFadeAnimationSpeed() override;
    void effectWinBattle() override;
    void setResultData(const std::string& reply, Event event) override;
    void startContinue(bool isProgress) override;
    bool holdLimitTurnEffect() override;
    void resumeLimitTurnEffect() override;
    void playEventPoint(int32_t point) override;
    void ask(const std::string& textKey, std::function<void(bool)> answered) override;
    void playBgm(const std::string& name) override;
    bool isAnyVoiceFinish() const override;
    Ref<BattleServantData> devicePlayer() override;
    bool IsItemDrop() const override;
    void startMovePopObject() override;
    void scatterDrops(int32_t uniqueId) override;
    void changeBg(int32_t bgNo, int32_t bgType) override;
    Value getBgSaveData() override;
    void setBgSaveData(const Value& saved) override;
    void playActionSkill(In<BattleSkillInfoData> skill) override;
    void endActionSkill() override;
    void endCommandSpell() override { endActionSkill(); }
    void closeSelectWindows() override;
    void playMasterCutIn() override;
    void playMasterCommandSpellCutIn() override { playMasterCutIn(); }
    void playEnemyMasterCutIn(const std::string& voice) override;
    void playAddition() override;
    bool playBreakOnBattle(int32_t uniqueId) override;
    void lineUpBeaten() override;
    void hideOverKillMessage() override;
    void SetActiveTutorialDialogMask(bool isActive) override;
    COMPONENT(BattlePerformance)

protected:
    void perform(const Ref<BattleActionData>& record) override;
    void recordEnds(BattleActionData& record) override;

private:
    void EndRequestBattleTurn(const std::string& result); // what all players have done to the raid's boss
    Task LoadBattleSubAsset(std::string endEventStr);
    Task StartTacRoutine(Event event);
    Task ActiveRoutine();
    Ptr<GameObject> overGaugeTemplate_;
    PositionMode positionMode_ = PositionMode::TACTICAL;
    bool istactical = false, isTargetChange = true, isTacticalBackward = false, isCriticalPerformance_ = false;
};
}
