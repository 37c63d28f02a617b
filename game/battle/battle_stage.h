#pragma once
// Where the battle's actions are played: the border between its rules and its presentation.
//
// The rules hand over action records and asks for shows; the stage answers by calling the engine's endActionData() when
// its queue is empty, and by sending the events that it was given. Rules read nothing else of it.
//
// A record's effects on the battle (HP and gauges as shown, stars, drops, members) happen when they are shown. The
// presentation marks each entry that it has shown (`isSettled`), and settle() applies the rest when the record ends: so
// a battle comes out the same with and without pictures, and a show that breaks off loses nothing. The order in which
// settle() works is fixed: damage by hit, heals and buffs as they were made, members, the field, then the HP that the
// rules have worked out.
//
// SilentStage shows nothing and settles at once.
#include "game/battle/battle_action_data.h"
#include "game/common/base_mono_behaviour.h"
#include <deque>

namespace game {
class BattleStage : public BaseMonoBehaviour {
public:
    using Event = std::string;
    static constexpr float AFTER_BACK_STEP_INTERVAL = 0.01f;
    Ptr<BattleData> data;
    Ptr<BattleLogic> logic;

    // ---- records
    void playActionData(In<BattleActionData> record); // queues it with those that follow it, and goes on
    void addActionData(In<BattleActionData> record);  // queues only
    void addActionData(const BattleActionData::Records& records);
    int32_t checkActionCount() const { return int32_t(queue_.size()) + (current_ ? 1 : 0); }
    const Ref<BattleActionData>& currentAction() const { return current_; }
    void endActionData(); // for whoever played the current record: it has ended
    void settle(BattleActionData& record);
    void settle(BattleActionData::DamageData& damage, int32_t hit, int32_t actorId); // one hit that is shown
    void settle(BattleActionData::BuffData& buff);
    void settle(BattleActionData::HealData& heal);

    // ---- readiness, and facts for the rules
    virtual bool isReady() const { return true; } // nothing is loading or moving that the rules wait for
    virtual bool isAnyVoiceFinish() const { return true; }
    virtual GameObject* getServantGameObject(int32_t) { return nullptr; }
    virtual bool IsItemDrop() const { return false; }
    int32_t CurrentGroundNo = 0, CurrentGroundType = 0;
    virtual Value getBgSaveData(); // goes into the battle's save
    virtual void setBgSaveData(const Value& saved);

    // ---- shows that end with an event to the battle's state machine
    virtual void startTac(Event event) { answer(event); }
    virtual void startWaveAction(Event event) { answer(event); }
    virtual void endStartWave(Event event) { answer(event); }
    virtual void effectNextBattle() {}
    virtual void effectWinBattle() {}
    virtual void startContinue(bool isProgress);
    virtual void setResultData(const std::string& reply, Event event) { (void)reply, answer(event); }
    virtual void showBattleResultWait() {}
    virtual void playLosePerformance(Event event) { answer(event); }
    virtual void showTurnEffect(Event event) { answer(event); }
    // Asks the player; without a screen the answer is yes.
    virtual void ask(const std::string& textKey, std::function<void(bool)> answered);
    virtual void playStarDirection(Event event) { answer(event); }

    // ---- the player's turn
    virtual void setCommandCard(const Cards& cards, int32_t maxCommand); // he chooses that many, then endSelectCommand
    virtual void registCommandCard(const Cards& cards) { baseCards_ = cards; }
    const Cards& GetBaseCommandCardData() const { return baseCards_; }
    void SetBaseCommandCardData(const Cards& cards) { baseCards_ = cards; }
    void SaveCriticalValue(const Cards& cards); // the cards' chances go into the battle's save
    bool checkRedrawCommandCard() const { return redrawCommandCard; }
    bool redrawCommandCard = false; // an action asked for new cards

    // ---- the battle's set-up
    virtual GameObject* commandObject() { return nullptr; } // what shows the cards and the panels
    virtual GameObject* statusObject() { return nullptr; }
    virtual void changeSetup(BattleInfoData&) {} // before combatants are built from it: for showing one alone
    virtual bool isTest() const { return false; }
    virtual void preloadCommandSpellVoices() {}

    // ---- actors. Slots are those of the field.
    virtual void initQuest() {}
    virtual void loadNStage(int32_t) {}
    virtual void procEndQuest() {}
    virtual void preLoadServantSet(In<BattleServantData>) {}
    virtual void unloadServantSet(In<BattleServantData>, bool) {}
    virtual void loadPlayerActor(int32_t) {}
    virtual void loadEnemyActor(int32_t) {}
    virtual void deletePlayerActor(int32_t) {}
    virtual void deleteEnemyActor(int32_t) {}
    virtual void replacePlayerActor(int32_t) {}
    virtual void replaceEnemyActor(int32_t) {}
    virtual void continuePlayerActor(int32_t, bool /*isTactical*/) {}
    virtual void unloadDeckActor(int32_t, In<BattleServantData>) {}
    virtual void setCallMotion(int32_t /*slot*/, int32_t /*uniqueId*/, int32_t /*callerId*/, const std::string&) {}
    virtual void playBackStepMotion(int32_t) {}
    virtual bool playBreakOnBattle(int32_t) { return false; } // an enemy jumps back; false: it isn't shown
    virtual void assembleParts() {}                           // of an enemy that consists of several
    virtual void preloadVoices(In<BattleSkillInfoData>) {}

    // ---- display only
    virtual void setInitpos() {}
    virtual void setPositionModeTac() {}
    virtual void setPositionModeBattle() {}
    virtual void setTargetChangeActive(bool) {}
    virtual void setOffTarget() {}
    virtual void reViewTargetMarks() {}
    virtual void updateView() {}
    virtual void updateStatus() {}
    virtual void updateCriticalPoint() {}
    virtual void updateCommandCard() {}
    virtual void updateFov() {}
    virtual void setRefreshStarsFlg(bool) {}
    virtual void checkCriticalPerfomance(bool) {}
    virtual void fadeOutAllCard() {}
    virtual void startMovePopObject() {}
    virtual void hideOverKillMessage() {}
    virtual void SetActiveTutorialDialogMask(bool) {}
    virtual void closeSelectWindows() {}
    virtual void playActionSkill(In<BattleSkillInfoData>) {}
    virtual void endActionSkill() {}
    virtual void endCommandSpell() {}
    virtual void playMasterCutIn() {}
    virtual void playMasterCommandSpellCutIn() {}
    virtual void playEnemyMasterCutIn(const std::string& /*voice*/) {}
    virtual void playAddition(int32_t /*slot*/) {}
    virtual void playEventPoint(int32_t) {}
    virtual void changeBg(int32_t bgNo, int32_t bgType) { CurrentGroundNo = bgNo, CurrentGroundType = bgType; }
    virtual void playBgm(const std::string&) {}
    virtual void sendCameraEvent(const std::string&) {}

    void answer(const Event& event); // to the battle's state machine; nothing for no event
    COMPONENT(BattleStage)

protected:
    // Plays the current record; then somebody calls endActionData().
    virtual void perform(const Ref<BattleActionData>& record);

private:
    void pump();
    std::deque<Ref<BattleActionData>> queue_;
    Ref<BattleActionData> current_;
    Cards baseCards_;
    bool isPumping_ = false, isWanted_ = false;
};
}
