#pragma once
// What an actor does.
//
// It has two state machines. The one of its weapon holds its attacks, the common one what all actors share. An event
// goes to the weapon's when that takes it at any moment, else to the common one, and what follows (marks of clips, ends
// of moves) goes where the last one went.
//
// A record handed to an actor ends exactly once: by its graph's finishMotion, at once when it moves nobody, or at once,
// with a line in the log, when neither machine knows its motion. Records that come while a step back runs, or another
// model is on its way, wait until it ends.
#include "game/battle/battle_action_data.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/actors/phase_animations.h"
#include <deque>

namespace engine {
class StateMachine;
}
namespace game {
class ActorMotions : public BaseMonoBehaviour {
public:
    using POS = BattleActorControl::POS;
    using EndCall = std::function<void()>;

    // ---- its machines
    void setMotionlist(GameObject* camera, GameObject* cameraFsm, GameObject* commonMotion);
    void setReloadWeaponMotion(bool isNew); // after a change of looks; false: only told who it moves
    StateMachine* commonFsm() const { return motionFSM[1]; }
    void setVariable(const std::string& name, const Arg& value); // in both, where it is declared
    void sendEventFSM(const std::string& name);                  // to the one chosen last
    void sendMotionEventFSM(const std::string& name);            // chooses it
    bool checkMotionEvent(const std::string& name) const;        // its weapon's takes it at any moment
    bool checkGEvent(const std::string& name) const;             // so does the one chosen last
    void setStepFlg(bool flg) { stepFlg = flg; }                 // it stands before its target
    bool checkStepFlg() const { return stepFlg; }
    bool checkStepIn() const;

    // ---- records
    void playBattleActionData(In<BattleActionData> record);
    void playMotion(const std::string& name) { sendMotionEventFSM(name); }     // without a record
    void playNoActionDataMotion(const std::string& name, float afterWaitTime); // records wait for its end
    void finishMotion(const std::string& finishFsmName);                       // for the graphs: the motion is over
    class RecordsHeld;                                                         // as long as there is one, they wait
    void endFinishMotion(); // for the director: all of it has been seen
    void sendDamageEvent(); // it was hit
    const Ref<BattleActionData>& ActionData() const { return actiondata; }
    int32_t getNobleChainCount() const { return actiondata ? actiondata->chainCount : 0; } // which device of a chain
    bool checkPrevAttackMe() const { return actiondata && actiondata->prevattackme; }
    bool isThree() const { return actiondata && actiondata->three && !actiondata->flash; }
    bool isFlash() const { return actiondata && actiondata->flash && !actiondata->three && !actiondata->pair; }
    bool isPairFlash() const { return actiondata && actiondata->flash && actiondata->pair; }
    bool isThreeFlash() const { return actiondata && actiondata->flash && actiondata->three; }
    // Whom it was, until it is changed.
    const Ref<BattleActionData::ShiftServant>& myShiftData() const { return shift_; }
    void endShift() { shift_ = nullptr; }

    // ---- clips. Each callback runs once.
    void playAnimation(const std::string& animname);
    void playAnimationFtag(const std::string& animname, const std::string& tag);
    void playCallAnimation(const std::string& animname, const std::string& endevent, const std::string& starttag);
    void setAnimationEvent(const std::string& tag, EndCall call); // instead of an earlier one
    void setAnimationComplete(const std::string& animname, EndCall call);
    bool checkAnimation(const std::string& animname) const;
    std::string OverwriteAnimation(const std::string& animname, bool isSaveAnim); // what plays when it is asked for
    void AddOverwriteEachPhaseAnimation(int32_t svtId, int32_t limitCount);       // instead of those of before
    const std::string& PlayedOriginalAnimName() const { return asked_; }
    void SetTempDefaultAnimation(); // while a treasure device plays, what it stands in now is its usual clip
    void RevertDefaultAnimation();
    void setTimeScale(float scale);
    void stopAnimation();
    void resumeAnimation();

    // ---- moves: the clip's take-off mark starts them, and their end tells the machine, or the operation of an object
    struct Move {
        GameObject* target = nullptr;
        float hight = 0, time = 0.15f; // it is under way for twice that time
        POS pos = POS::FRONT;
        std::string pmevent; // empty: nobody hears the end
        GameObject* sendEventCallObject = nullptr;
        std::string sendEventCallMethod;
    };
    void motion_Jump(const Move& move) { begin("jump", "JUMP_UP", move); }
    void motion_Step(const Move& move) { begin("step_front", "STEP_START", move); }
    void motion_BackStep(const Move& move) { begin("step_back", "STEP_START", move); }
    void motion_StepWait(const Move& move);
    void motion_TreasureArms(const Move& move) { begin("treasure_arms", "STEP_START", move); }
    void motion_Cancel();
    void endMotion(const std::string& call) { sendEventFSM(call); }

    void start() override;
    COMPONENT(ActorMotions)

private:
    void bind(StateMachine* fsm);
    void play(In<BattleActionData> record);
    void release(); // what waited for the step back
    Task playWaiting(float wait);
    void begin(const std::string& clip, const std::string& tag, const Move& move);
    void slide(const Move& move);
    void OnEvent(const std::string& tag);
    void Complete(const std::string& animname);
    BattleActorControl& actor() const { return *get<BattleActorControl>(); }

    std::array<Ptr<StateMachine>, 2> motionFSM; // of the weapon, common
    Ptr<GameObject> camera_, cameraFsm_;
    Ref<BattleActionData> actiondata;
    Ref<BattleActionData::ShiftServant> shift_;
    std::deque<Ref<BattleActionData>> waiting_;
    std::string busyWith_; // the machine whose motion records wait for
    int32_t held_ = 0;
    std::map<std::string, EndCall> EventList, CompleteList;
    std::string asked_;
    std::unique_ptr<ChangeBattlePhaseOverwriteAnimation> overwriteAnim;
    size_t actindex = 0;
    float afterWaitTime = 0.1f, animetimescale = 1, resumetimescale = 1;
    bool stepFlg = false, isReported_ = true;
};

class ActorMotions::RecordsHeld {
public:
    explicit RecordsHeld(ActorMotions& motions) : motions_(&motions) { ++motions.held_; }
    RecordsHeld(const RecordsHeld&) = delete;
    ~RecordsHeld() {
        if (!motions_ || --motions_->held_ > 0 || !motions_->busyWith_.empty()) return;
        if (motions_->isLive()) motions_->release(); // the battle may be over
    }

private:
    Ptr<ActorMotions> motions_;
};
}
