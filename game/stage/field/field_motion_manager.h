#pragma once
// Who stands where, and what happens on the field as a whole: graphs that line the party up, march it on, celebrate,
// and play the records that no single actor plays.
//
// There are up to two: the common one of "Battle/Common" and a quest's own. For places and stages the quest's own is
// asked first; an event or a record goes to the quest's own if it takes it, else to the common one. Each lies on a
// template "FieldMotionPrefab" with the places as nodes below it.
//
// A record's graph ends with one finishMotion. A record that no graph takes is ended at once, with a line in the log.
#include "game/battle/battle_action_data.h"
#include "game/common/base_mono_behaviour.h"
#include <deque>

namespace engine {
class StateMachine;
}
namespace game {
class BattlePerformance;

class BattleFieldMotionComponent : public BaseMonoBehaviour {
public:
    Ptr<GameObject> pop_playerTr, pop_enemyTr;                       // where actors appear
    WiredList<GameObject> battle_playerTr{0}, battle_enemyTr{0};     // by slot, while they fight
    WiredList<GameObject> tactical_playerTr{0}, tactical_enemyTr{0}; // while the player chooses
    Ptr<GameObject> playerStage, enemyStage;                         // each side's own ground
    Ptr<GameObject> tacticBg;                                        // shown while the player chooses

    void setPerf(BattlePerformance& inperf);
    StateMachine& getFsm() const;
    void sendEvent(const std::string& eventstr);
    bool checkMotionEvent(const std::string& name) const;
    static std::string GetMotionName(const BattleActionData& baData);
    void playBattleActionData(const Ref<BattleActionData>& badata, const std::string& motionName);
    bool isStep() const; // for ten seconds at most: a graph that lost its way doesn't stop the battle
    bool isActiveMotion() const { return isActiveMotion_; }
    int32_t motionCompleteCount() const { return motionCompleteCount_; }
    GameObject* getGameObject(const std::string& name) const { return gameObject().child(name); }

    // ---- for the graph
    void finishMotion();   // the record has ended
    void startFieldStep(); // the rules wait until the step ends
    void endFieldStep() { flgStep = false; }
    void resetMotionCompleteCount() { motionCompleteCount_ = 0; }
    void OnMotionComplete(const std::string&) { ++motionCompleteCount_; }
    void procBuff() {}
    // Members change one after another: who leaves, and who comes for him. Each answers with the event that it got.
    void startReplaceActor(const std::string& endEvent);
    void loadReplaceActor(const std::string& endEvent);
    void loadReplace(const std::string& endEvent);
    void ptStepOut(const std::string&);
    void loadPt(const std::string& endEvent);
    COMPONENT(BattleFieldMotionComponent)

private:
    void leaves(const Ref<BattleActionData::ReplaceMember>& entry);
    Task followDrops();
    Ptr<BattlePerformance> perf;
    Ref<BattleActionData> badata;
    std::deque<Ref<BattleActionData::ReplaceMember>> replaceMember;
    Ref<BattleActionData::ReplaceMember> targetReplaceData;
    int32_t motionCompleteCount_ = 0;
    bool flgStep = false, isActiveMotion_ = false;
    double stepSince_ = 0;
};

class FieldMotionManager : public Record {
public:
    enum class GET_TYPE : int32_t {
        ENEMY_POP_POINT,
        POP_ENEMY,
        PLAYER_POP_POINT,
        POP_PLAYER,
        PLAYER_TACTICAL,
        ENEMY_TACTOCAL
    };
    using Motions = std::array<Ptr<BattleFieldMotionComponent>, 2>; // the common one, the quest's own or nothing

    FieldMotionManager(const Motions& fieldMotions, BattlePerformance& perf);
    GameObject* GetTransform(GET_TYPE type, int32_t index = -1) const; // nothing: there is no such place
    GameObject* GetPlayerStage() const;
    GameObject* GetEnemyStage() const;
    void SetTacticBg(bool flg);
    GameObject* GetGameObject(const std::string& name) const;
    bool IsStep() const; // somebody is on his way
    void PlayBattleAction(const Ref<BattleActionData>& nowAction);
    bool SendEvent(const std::string& str);          // to the one that takes it at any moment; false: none does
    void SendEvent2ActiveFM(const std::string& str); // to the one that plays a record
    void SetVariables(const std::string& variableName, const Arg& value); // in each graph that declares it

private:
    template<class Get> GameObject* ownFirst(Get get) const;
    Motions fieldMotionArray;
};
}
