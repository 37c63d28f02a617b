#pragma once
// Who stands in which slot: actors are made when a wave or a member comes and go with it.
//
// Looking up an actor that isn't there gives nothing. The field's graphs know the actors as PLAYER1 to 3 and ENEMY1
// to 3.
#include "game/battle/battle_action_data.h"
#include "game/battle/battle_servant_data.h"
#include "game/stage/director/director_room.h"

namespace game {
class BattleActorControl;
class BattleServantParamComponent;

class BattleActors : public DirectorRoom {
public:
    static constexpr size_t SLOTS = 3;
    using Slots = std::array<Ptr<GameObject>, SLOTS>;
    const Slots& PlayerActorList() const { return p_actorlist; }
    const Slots& EnemyActorList() const { return e_actorlist; }

    // ---- looking up
    GameObject* getServantObject(int32_t uniqueId) const;
    GameObject* getServantObjectFromIndex(int32_t index, bool isEnemy) const;
    int32_t getServantIndex(const GameObject* searchObj, bool isEnemy) const; // -1: he stands elsewhere
    int32_t getServantPosIndex(int32_t uniqueId) const;                       // 0 also when he stands nowhere
    GameObject* getDefaultTargetPosObject(int32_t index, bool isEnemy) const; // the slot's place on the field
    std::vector<BattleActorControl*> all() const;                             // the party first

    // ---- slots
    bool loadActor(int32_t slot, bool isEnemy); // false: nobody stands there
    bool deleteActor(int32_t slot, bool isEnemy);
    void clear();
    void leaveBody(BattleActorControl& body); // it falls, and who hung in it fights on by himself
    void enter(int32_t slot, bool isEnemy, GameObject* place, const std::string& motion); // walks there
    GameObject* placeOf(int32_t slot, bool isEnemy, bool isTactical) const;
    void call(int32_t slot, GameObject* master, const std::string& motion); // an enemy that another one called
    void stepOutPT();                                                       // the party leaves the field
    void loadPt(std::function<void()> callback);                            // and comes back as it is now
    Task loadWave();
    bool isBusy() const { return isBusyLoadEnemyActor || isBusyLoadNStage; }

    // ---- how they stand, and from how far they are seen
    void movePositionToBattle();
    void movePositionToTactical();
    void InitActorPosition(); // after a treasure device
    float GetMaxFov() const;
    void setupCameraFov(float degrees);
    float currentFov() const { return currentFov_; }
    void UpdateAllShadow();
    void setInitpos();       // where they stand is their home
    void initActionBattle(); // for the field's graph: everybody is in line

    // ---- a combatant changes, for the graphs of actors
    void playShiftServant();
    void playChangeServant();
    void playShiftEffect();
    void PlayShiftGaugeChange(const std::string& eventName); // an enemy's HP run from bar to bar; then he hears that
    void PlayShiftGaugeChangeServant(const std::string& eventName); // and when his shift is complete, this
    COMPONENT(BattleActors)

private:
    Slots& side(bool isEnemy) { return isEnemy ? e_actorlist : p_actorlist; }
    std::string positionEvent(const std::string& event, bool isTactical);
    void shift(bool isShift, const std::string& eventName = {});
    Task changeGauge(Ref<BattleActionData::BaseShiftGaugeData> gauge, std::string eventName);
    Task runHp(Ptr<BattleServantParamComponent> panel, Ref<ShiftHpData> bar);
    Task reloadParty(std::function<void()> callback);
    Slots p_actorlist, e_actorlist;
    float currentFov_ = 40;
    bool isBusyLoadEnemyActor = false, isBusyLoadNStage = false;
};
}
