#pragma once
// Where the battle's actions are played: the border between its rules and its presentation.
//
// The rules hand over action records and asks for shows; the stage answers by calling the engine's endActionData() when
// its queue is empty, and by sending the events that it was given. Rules read nothing else of it.
//
// A record's effects on the battle (HP and gauges as shown, stars, drops, members) happen when they are shown. The
// presentation marks each entry that it has shown (`isShown`), and settle() applies the rest when the record ends: so
// a battle comes out the same with and without pictures, and a show that breaks off loses nothing. The order in which
// settle() works is fixed: damage by hit, heals and buffs as they were made, members, the field, the actor itself, then
// the HP that the rules have worked out.
//
// SilentStage shows nothing and settles at once.
#include "game/battle/battle_action_data.h"
#include "game/battle/battle_data.h"
#include "game/common/base_mono_behaviour.h"
#include <deque>

namespace game {
class BattleStage : public BaseMonoBehaviour {
public:
    using Event = std::string;
    enum class Effect : int32_t { // shows that the battle's state machine asks for
        QUEST_START,
        QUEST_CLEAR,
        QUEST_OVER,
        BATTLE_START,
        BATTLE_WIN,
        BATTLE_LOSE,
        ACTION_BATTLE,
        END_SELECTCOMMAND,
        ACTION_ABILITY,
        MOVE_TACTICAL,
        MOVE_COMMAND,
        MOVE_ACTION,
        MOVE_NEXTBATTLE,
        PROC_BUFF,
        RAIDATTACK,
        UPDATE_VIEW,
        PLAY_SHIFTSERVANT,
        PLAY_SHIFTEFFECT,
        SET_TIMEACCELERATION,
        RESET_TIMEACCELERATION,
        PLAY_CHANGESERVANT,
        PLAY_CHANGEBG,
        UPDATE_FOV,
        CHECK_RAIDATTACK,
        DOWNLOAD_ASSETBUNDLE,
        SAVE_PART_ACTION_TIMEACCELERATION,
        RESET_PART_ACTION_TIMEACCELERATION,
        PLAY_SHIFTGAUGECHANGE,
        PLAY_SHIFTGAUGECHANGE_SERVANT
    };
    static constexpr float AFTER_BACK_STEP_INTERVAL = 0.01f;
    Ptr<BattleData> data;
    Ptr<BattleLogic> logic;

    void join(GameObject& rules); // an object with the container, the engine and their state machine

    // ---- records
    void playActionData(In<BattleActionData> record); // queues it with those that follow it, and goes on
    void addActionData(In<BattleActionData> record);  // queues only
    void addActionData(const BattleActionData::Records& records);
    const Ref<BattleActionData>& currentAction() const { return current_; }
    void endActionData(); // for whoever played the current record: it has ended

    // ---- what a record does to the battle, when it is shown. Each entry counts once.
    void settle(BattleActionData& record); // everything that was not shown
    void showHit(BattleActionData& record, BattleActionData::DamageData& damage, int32_t hit);
    void showBuff(BattleActionData& record, BattleActionData::BuffData& buff);
    bool reaches(const BattleActionData& record, const BattleActionData::HealData& heal) const; // not the fallen
    void showHeal(BattleActionData& record, BattleActionData::HealData& heal);
    void dropItems(BattleServantData& fallen); // what it carries is the player's
    // These may have to load somebody first and tell their end once, at once when it was shown before.
    void showReplace(BattleActionData::ReplaceMember& entry, std::function<void()> shown = {});
    void showSummons(BattleActionData& record, std::function<void(bool)> shown = {}); // false: nobody could come
    // Into another form, with the cards that go with it; the figure is the caller's to change. False: that was before.
    bool showTransform(BattleActionData::TransformServant& entry);
    bool showShift(BattleActionData::ShiftServant& entry);
    void showGround(BattleActionData::ChangeBg& entry);
    void showActor(BattleActionData& record); // it falls, looks different, or gets what its device brought

    // ---- readiness, and facts for the rules
    virtual bool isReady() const { return true; } // nothing is loading or moving that the rules wait for
    Pause untilReady();                           // co_await it in a task of the rules
    Task waitReady();                             // the same as a step of the state machine
    virtual bool isAnyVoiceFinish() const { return true; }
    virtual bool hasServer() const { return true; }                   // else nobody hears how the battle ends
    virtual Ref<BattleServantData> devicePlayer() { return nullptr; } // whose treasure device is playing
    virtual GameObject* getServantGameObject(int32_t) { return nullptr; }
    virtual bool IsItemDrop() const { return false; }
    int32_t CurrentGroundNo = 0, CurrentGroundType = 0;
    virtual Value getBgSaveData(); // goes into the battle's save
    virtual void setBgSaveData(const Value& saved);

    // ---- shows. Those that end with an event send it to the battle's state machine.
    virtual void play(Effect effect, Event event); // QUEST_START and QUEST_OVER answer "END_PROC", the rest their event
    virtual void startTac(Event event);
    virtual void endStartWave(Event event) { answer(event); }
    virtual void effectWinBattle() {}
    virtual void startContinue(bool isProgress);
    virtual void setResultData(const std::string& reply, Event event) { (void)reply, answer(event); }
    virtual bool holdLimitTurnEffect() { return true; } // false: the show of the turns left hasn't begun yet
    virtual void resumeLimitTurnEffect() {}
    // Asks the player; without a screen the answer is yes.
    virtual void ask(const std::string& textKey, std::function<void(bool)> answered);
    virtual void playStarDirection(int32_t) {} // a VDRPlayStarDirection::DirectionType

    // ---- the player's turn
    virtual void playerTactics() {} // skills and the target are his to choose, until endSelectSkillFaze()
    virtual void setCommandCard(const Cards& cards, int32_t maxCommand); // that many are his to choose
    void spreadStars(); // over the cards dealt, once a turn; a resumed turn has them already
    // What he chose: places in the list that setCommandCard() got, in order. Begins the attacks.
    void handOverCards(const Ids& places);
    virtual void backTacticalMode(); // from the cards to the skills; the cards keep their stars
    virtual void registCommandCard(const Cards& cards) { baseCards_ = cards; }
    const Cards& GetBaseCommandCardData() const { return baseCards_; }
    void SetBaseCommandCardData(const Cards& cards) { baseCards_ = cards; }
    void SaveCriticalValue(const Cards& cards); // the cards' chances go into the battle's save
    void checkRedrawCommandCard() {             // the hand that an action changed
        if (std::exchange(redrawCommandCard, false)) openCommandCard(false);
    }
    virtual void openCommandCard(bool /*isWithStars*/) {} // shows the hand anew
    bool redrawCommandCard = false;                       // an action asked for new cards

    // ---- the battle's set-up
    // What shows the cards, and what shows the panels.
    virtual GameObject* commandObject() { return nullptr; }
    virtual GameObject* statusObject() { return nullptr; }

    // ---- actors. Slots are those of the field.
    virtual void initQuest() {}
    virtual void loadNStage(int32_t) {}
    virtual void procEndQuest() {}
    virtual void leaveBattle() {} // the battle is over, and the server knows
    virtual void preLoadServantSet(In<BattleServantData>) {}
    virtual void unloadServantSet(In<BattleServantData>, bool) {}
    virtual void loadPlayerActor(int32_t) {}
    virtual void loadEnemyActor(int32_t) {}
    virtual void deletePlayerActor(int32_t) {}
    virtual void deleteEnemyActor(int32_t) {}
    virtual void replacePlayerActor(int32_t) {}
    virtual void replaceEnemyActor(int32_t) {}
    virtual GameObject* entryPlace(bool /*isEnemy*/, int32_t /*slot*/, bool /*isTactical*/) { return nullptr; }
    virtual void continuePlayerActor(int32_t, bool /*isTactical*/) {}
    virtual void reloadActor(int32_t /*uniqueId*/) {} // who has become somebody else, and no motion showed it
    virtual void unloadDeckActor(int32_t, In<BattleServantData>) {}
    virtual void setCallMotion(int32_t /*slot*/, int32_t /*uniqueId*/, int32_t /*callerId*/, const std::string&) {}
    virtual void playBackStepMotion(int32_t) {}
    virtual bool playBreakOnBattle(int32_t) { return false; } // an enemy jumps back; false: it isn't shown

    // ---- an enemy that consists of several parts, put together when all its actors are there
    void assembleParts();
    Task PartsIntoTheBodyDelay();
    void PartsIntoTheBody();
    GameObject* GetPartsActor(BattleData::MULTI_TARGET_POS place);
    bool CheckActorAllParts(); // true while one is missing
    static GameObject* FindTransformChild(GameObject& node, std::string_view name);
    virtual GameObject* fieldRoot() { return nullptr; }
    virtual void partJoined(GameObject& /*part*/) {}    // it casts no shadow of its own
    virtual void bodyAssembled(GameObject& /*core*/) {} // it turns to the camera

    // ---- display only
    virtual void setFadeAnimationSpeed() {} // a start that was skipped goes on at the usual speed
    virtual void setInitpos() {}
    virtual void setPositionModeTac() {}
    virtual void setPositionModeBattle() {}
    virtual void setTargetChangeActive(bool) {}
    virtual void setOffTarget() {}
    virtual void reViewTargetMarks() {}
    virtual void updateView() {}
    virtual void updateStatus() {}
    virtual void updateCriticalPoint() {} // stars have come or gone by an effect
    virtual void updateCommandCard() {}   // a skill may have changed anything on them
    virtual void updateCardMag() {}       // the target has changed
    virtual void updateFov() {}
    virtual void setRefreshStarsFlg(bool) {}
    virtual void checkCriticalPerfomance(bool /*hasStars*/) {}
    virtual void fadeOutAllCard() {}
    virtual void UpdateRemainingCardBuff(int32_t /*playedCard*/) {} // icons on the cards that are still to come
    virtual void startMovePopObject() {}
    virtual void hideOverKillMessage() {}
    virtual void SetActiveTutorialDialogMask(bool) {}
    virtual void closeSelectWindows() {}
    virtual void playActionSkill(In<BattleSkillInfoData>) {}
    virtual void endActionSkill() {}
    virtual void endCommandSpell() {}
    virtual void playMasterCutIn() {}
    virtual GameObject* popupParent() { return nullptr; } // where effects over the whole screen go; nothing: not shown
    virtual void playMasterCommandSpellCutIn() {}
    virtual void playEnemyMasterCutIn(const std::string& /*voice*/) {}
    virtual void playAddition() {}
    virtual void scatterDrops(int32_t) {}
    virtual void lineUpBeaten() {} // the party stands aside when its defeat ends the quest well
    virtual void playEventPoint(int32_t) {}
    virtual void changeBg(int32_t bgNo, int32_t bgType) { CurrentGroundNo = bgNo, CurrentGroundType = bgType; }
    virtual void playBgm(const std::string&) {}
    virtual void sendCameraEvent(const std::string&) {}
    virtual void SetMasterBuffEffectData(const std::string& /*label*/, int32_t /*color*/, const Ids& /*effects*/) {}
    virtual void AddReservedEffectBuffIconId(int32_t /*uniqueId*/, int32_t /*iconId*/) {} // shown with its next effect

    void answer(const Event& event); // to the battle's state machine; nothing for no event
    COMPONENT(BattleStage)

protected:
    // Plays the current record; then somebody calls endActionData().
    virtual void perform(const Ref<BattleActionData>& record);
    virtual void recordEnds(BattleActionData&) {} // before what was not shown takes effect

private:
    void pump();
    void tellEngine();
    void show(BattleActionData& shown, BattleActionData& entriesOf, bool isCommandAfter);
    void refresh(BattleServantData& combatant);
    std::deque<Ref<BattleActionData>> queue_;
    Ref<BattleActionData> current_;
    Cards baseCards_, offered_;
    bool isPumping_ = false, isWanted_ = false;
};
}
