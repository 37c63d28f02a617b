// Steps that ask something and answer with an event, or store a number.
#include "engine/view/camera.h"
#include "game/battle/battle_logic.h"
#include "game/battle/data/battle_deck_servant_data.h"
#include "game/common/helpers/basic_helper.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/stage/actions/actor_actions.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_performance.h"

namespace game {
// ---- about an actor
struct VDRActorCheckCombo : ActorAction { // how the card that it plays belongs to those beside it
    Bound<std::string> NOCOMBO, THREE, FLASH, PAIR_FLASH, THREE_FLASH;
    void act(BattleActorControl& actor) override {
        // The actor must carry ActorMotions: the component is dereferenced without a test.
        auto& motions = *actor.get<ActorMotions>();
        // The first test that holds decides, so the narrower kinds are asked before the wider
        // ones. A card for which both isThreeFlash and isThree hold answers THREE_FLASH; asked the
        // other way round it would answer THREE.
        answer((motions.isThreeFlash()  ? THREE_FLASH
                : motions.isPairFlash() ? PAIR_FLASH
                : motions.isFlash()     ? FLASH
                : motions.isThree()     ? THREE
                                        : NOCOMBO)
                   .get());
    }
    // Without an actor there is no card to judge, and the step still answers, as for a card that
    // belongs to no combo.
    void actWithout() override { answer(NOCOMBO.get()); }
    COMPONENT(VDRActorCheckCombo)
};
FIELDS(VDRActorCheckCombo, NOCOMBO, THREE, FLASH, PAIR_FLASH, THREE_FLASH)

struct VDRActorCheckLimitCount : ActorAction {
    Bound<int32_t> originLimitCnt, dispLimitCnt; // its stage, and the one that is shown
    void act(BattleActorControl& actor) override {
        // Both fields are results, not inputs. Each is written only if the graph has set it, so a
        // graph may ask for one of the numbers and leave the other out.
        if (originLimitCnt.isSet()) originLimitCnt = actor.getOriginLimitCount();
        if (dispLimitCnt.isSet()) dispLimitCnt = actor.getLimitCount();
    }
    COMPONENT(VDRActorCheckLimitCount)
};
FIELDS(VDRActorCheckLimitCount, originLimitCnt, dispLimitCnt)

struct VDRActorCheckNameTrue : ActorAction {
    Bound<std::string> NameTrueEvent;
    void act(BattleActorControl& actor) override {
        // There is no event for the other case: while the name isn't true the step stays silent,
        // and the graph has to go on by some other way.
        if (actor.BattleSvtData()->isNameTrue()) answer(NameTrueEvent.get());
    }
    COMPONENT(VDRActorCheckNameTrue)
};
FIELDS(VDRActorCheckNameTrue, NameTrueEvent)

struct VDRActorCheckScript : ActorAction {
    Bound<std::string> scriptKey, TrueEvent, FalseEvent;
    Bound<int32_t> scriptValue;
    void act(BattleActorControl& actor) override {
        // One of the two events is picked in either case. If the picked one is empty, answer()
        // raises nothing, so a graph can name just the outcome that it cares for.
        answer((actor.checkScriptValue(scriptKey.get(), scriptValue.get()) ? TrueEvent : FalseEvent).get());
    }
    COMPONENT(VDRActorCheckScript)
};
FIELDS(VDRActorCheckScript, scriptKey, scriptValue, TrueEvent, FalseEvent)

struct VDRActorGetScript : ActorAction {
    Bound<std::string> scriptKey;
    Bound<int32_t> storeInt;
    void act(BattleActorControl& actor) override { storeInt = actor.getScriptValue(scriptKey.get()); }
    COMPONENT(VDRActorGetScript)
};
FIELDS(VDRActorGetScript, scriptKey, storeInt)

struct VDRCheckSkipDead : ActorAction { // falls are hurried
    Bound<BattlePerformance*> perfObject;
    Bound<std::string> trueEvent;
    void act(BattleActorControl& actor) override {
        auto director = perfObject.get();
        // The director is tested first, as its data is read right after. Without one the step is
        // as silent as for a servant whose fall isn't skipped.
        if (director && director->data->isSkipDead(actor.BattleSvtData())) answer(trueEvent.get());
    }
    COMPONENT(VDRCheckSkipDead)
};
FIELDS(VDRCheckSkipDead, perfObject, trueEvent)

// ---- about its buffs
template<class F> static int32_t countBuffs(BattleActorControl& actor, F isMeant) {
    // Counts the entries of both lists whose id passes `isMeant`, and adds the two. An id found
    // twice among the passive buffs and once among the active ones gives 3, so this is a number of
    // entries and not of different ids. The servant's data and its buff data must be there.
    auto& buffs = *actor.BattleSvtData()->BuffData();
    auto isCounted = [&](auto& buff) { return isMeant(buff->buffId); };
    return int32_t(std::ranges::count_if(buffs.getPassiveList(), isCounted) +
                   std::ranges::count_if(buffs.getActiveList(), isCounted));
}
struct VDRGetBuffCount : StageAction {
    Bound<BattlePerformance*> performance;
    Bound<BattleActorControl*> targetActor;
    Bound<int32_t> targetBuffId, storeInt;
    void act() override {
        // The director is needed only as a condition; the count itself comes from the actor alone.
        // If either is absent, storeInt keeps the value it had and isn't set to 0.
        if (auto actor = targetActor.get(); actor && performance.get())
            storeInt = countBuffs(*actor, [this](int32_t id) { return id == targetBuffId.get(); });
    }
    COMPONENT(VDRGetBuffCount)
};
FIELDS(VDRGetBuffCount, performance, targetActor, targetBuffId, storeInt)

struct VDRCheckMotionSkipBuffList : StageAction { // who bears one of these buffs, or looks like another, stands still
    Bound<BattlePerformance*> performance;
    Bound<BattleActorControl*> targetActor;
    Bound<std::string> trueEvent;
    // When false, only the buffs decide and an assumed appearance is ignored.
    bool isCheckApp = true;
    void act() override {
        auto actor = targetActor.get();
        if (!actor || !performance.get()) return;
        // The ids come from the constants as text with commas. If the table has no such entry, the
        // text "854" makes a list of that single id.
        auto ids = BasicHelper::Convert2IntArray(
            table<ConstantStrMaster>().getValue("CHECKMOTIONSKIP_BUFFLIST").value_or("854"), ',');
        // The appearance counts only while the list has entries. An empty list therefore switches
        // off the whole step: isOther is false, and no buff can be found in it either.
        bool isOther = isCheckApp && actor->BattleSvtData()->isAppearanceId() && !ids.empty();
        auto isListed = [&](int32_t id) { return std::ranges::find(ids, id) != ids.end(); };
        // A differing appearance is enough by itself; the buffs are counted only when it doesn't
        // hold. Otherwise one listed buff, passive or active, suffices.
        if (isOther || countBuffs(*actor, isListed) > 0) answer(trueEvent.get());
    }
    COMPONENT(VDRCheckMotionSkipBuffList)
};
FIELDS(VDRCheckMotionSkipBuffList, performance, targetActor, trueEvent, isCheckApp)

// ---- about the battle
struct VDRActionSkillTargetCheck : StageAction { // on which side those stand whom the present record is about
    Bound<BattlePerformance*> performanceObject;
    Bound<std::string> PlayerEvent, EnemyEvent, AllEvent;
    void act() override {
        // Both the director and its present record may be absent. Either case is treated as a
        // record about all, so this step answers even then.
        auto record = performanceObject.get() ? performanceObject.get()->currentAction() : nullptr;
        auto side = record ? record->getFuncTargetPlayerType(-1) : Target::PlayerTypeFlag::ALL;
        // Whatever is neither PLAYER nor ENEMY falls to AllEvent, so a further value of the flag
        // would end up there too.
        answer((side == Target::PlayerTypeFlag::PLAYER  ? PlayerEvent
                : side == Target::PlayerTypeFlag::ENEMY ? EnemyEvent
                                                        : AllEvent)
                   .get());
    }
    COMPONENT(VDRActionSkillTargetCheck)
};
FIELDS(VDRActionSkillTargetCheck, performanceObject, PlayerEvent, EnemyEvent, AllEvent)

struct VDRCheckBattleSpeed : StageAction { // the player wants his battles fast
    Bound<BattlePerformance*> performance;
    Bound<std::string> highSpeedEvent;
    void act() override {
        // The director is tested here once, so isFast and its overrides get a reference and
        // needn't test it again. A slow battle gets no event.
        if (auto director = performance.get(); director && isFast(*director)) answer(highSpeedEvent.get());
    }
    COMPONENT(VDRCheckBattleSpeed)

protected:
    // The one point in which the kinds of this check differ. An override replaces the question,
    // while act and the fields stay as they are here.
    virtual bool isFast(BattlePerformance& director) const { return director.data->IsHighSpeedOption(); }
};
FIELDS(VDRCheckBattleSpeed, performance, highSpeedEvent)

struct VDRCheckBattleHighSpeedNow : VDRCheckBattleSpeed { // and it is, at this moment
    COMPONENT(VDRCheckBattleHighSpeedNow)

protected:
    // This replaces the test of the player's option and doesn't add to it: the option isn't read
    // here. The answer is yes as long as IsTimeAccelerationFirst is false.
    bool isFast(BattlePerformance& director) const override { return !director.logic->IsTimeAccelerationFirst(); }
};
FIELDS(VDRCheckBattleHighSpeedNow)

struct VDRBattleStatusCheck : StageAction {
    enum class CHECK : int32_t { NONE, CRITICAL_PERFORMANCE };
    Bound<BattlePerformance*> performanceObject;
    CHECK check = CHECK::NONE;
    Bound<std::string> TrueEvent, FalseEvent;
    void act() override {
        auto director = performanceObject.get();
        // NONE never holds, and neither does a check without a director; both lead to FalseEvent
        // instead of silence. A new kind of CHECK needs a term of its own here, or it will answer
        // FalseEvent as well.
        bool holds = director && check == CHECK::CRITICAL_PERFORMANCE && director->isCriticalPerformance();
        answer((holds ? TrueEvent : FalseEvent).get());
    }
    COMPONENT(VDRBattleStatusCheck)
};
FIELDS(VDRBattleStatusCheck, performanceObject, check, TrueEvent, FalseEvent)

struct VDRCheckBattleFaze : StageAction { // how everybody stands
    enum class FAZE : int32_t { TACTICAL, BATTLE };
    Bound<BattlePerformance*> gameObject;
    FAZE Faze = FAZE::TACTICAL;
    Bound<std::string> sendEvent;
    void act() override {
        auto director = gameObject.get();
        // Each value but TACTICAL asks for the battle positions. The two questions are separate
        // calls, so a "no" to one isn't taken as a "yes" to the other; it just sends nothing.
        if (director && (Faze == FAZE::TACTICAL ? director->isPositionTactical() : director->isPositionBattle()))
            answer(sendEvent.get());
    }
    COMPONENT(VDRCheckBattleFaze)
};
FIELDS(VDRCheckBattleFaze, gameObject, Faze, sendEvent)

struct VDRCheckQuestPhaseScript : StageAction {
    Bound<BattlePerformance*> perfObject;
    Bound<std::string> keyStr;
    Bound<int32_t> defaultValue, storeValue;
    void act() override {
        // defaultValue is handed on to the director's lookup. Without a director it isn't stored:
        // storeValue then keeps what it had.
        if (auto director = perfObject.get())
            storeValue = director->getQuestPhaseScript(keyStr.get(), defaultValue.get());
    }
    COMPONENT(VDRCheckQuestPhaseScript)
};
FIELDS(VDRCheckQuestPhaseScript, perfObject, keyStr, defaultValue, storeValue)

struct VDRGetBattleParam : StageAction {
    enum class PARAM : int32_t { WAVE, TURN, EFFECT_BGM_ID };
    Bound<BattlePerformance*> perfObject;
    PARAM targetParam = PARAM::WAVE;
    Bound<int32_t> storeValue;
    void act() override {
        auto director = perfObject.get();
        if (!director) return;
        auto& battle = *director->data;
        // EFFECT_BGM_ID is the branch for the rest, so a PARAM added to the enum would read the
        // music's id until it gets a case here.
        storeValue = targetParam == PARAM::WAVE   ? battle.wavecount
                     : targetParam == PARAM::TURN ? battle.turnCount
                                                  : battle.GetEffectBgmId();
    }
    COMPONENT(VDRGetBattleParam)
};
FIELDS(VDRGetBattleParam, perfObject, targetParam, storeValue)

struct VDRGetCameraFOV : StageAction {
    Bound<Camera*> targetCameraObj;
    Bound<float> storeValue;
    void act() override {
        // Without a camera the stored number stays as it was.
        if (auto camera = targetCameraObj.get()) storeValue = camera->fieldOfView();
    }
    COMPONENT(VDRGetCameraFOV)
};
FIELDS(VDRGetCameraFOV, targetCameraObj, storeValue)

// Of an enemy in parts, the one at which the battle begins: it is aimed at first. Waits until all are there.
struct VDRCheckStartPosition : Action {
    Bound<BattlePerformance*> perfObject;
    Bound<std::string> sendEventUp, sendEventCenter, sendEventUnder;
    // Without a director the step ends at once and sends no event. Otherwise update runs straight
    // away, so that a battle whose actors are ready doesn't lose a frame.
    void enter() override { perfObject.get() ? update() : finish(); }
    void update() override {
        auto director = perfObject.get();
        if (!director || director->get<BattleActors>()->isBusy()) return;
        // The centre is the answer in two cases: no enemy is marked as the start, or the marked
        // part is neither the upper nor the lower one.
        auto event = &sendEventCenter;
        for (auto& enemy : director->data->getEnemyServantList()) {
            auto& part = enemy->deckSvt;
            // Enemies without deck data, and parts at which the battle doesn't begin, leave both
            // the target and the event alone.
            if (!part || !part->isMultiTargetBattleStartPos()) continue;
            // The target is set before finish sends the event, so the steps that the event leads
            // to already find it.
            director->data->globaltargetId = enemy->getUniqueID();
            event = part->isMultiTargetUp() ? &sendEventUp : part->isMultiTargetUnder() ? &sendEventUnder : event;
            // The first marked part in the list wins; a second one would be ignored.
            break;
        }
        finish(event->get());
    }
    COMPONENT(VDRCheckStartPosition)
};
FIELDS(VDRCheckStartPosition, perfObject, sendEventUp, sendEventCenter, sendEventUnder)
}
