#pragma once
// One combatant on the field: its model, where it stands and whom it faces.
//
// The director makes one of these for each occupied slot from the template "Battle/Actor". On the same object lie the
// components that do the rest, and graphs find the operations of all of them through the object:
//
//     ActorMotions   what it does: its two state machines, records, clips, steps
//     ActorLooks     shadow, colours, shaking, whether it is seen
//     ActorAuras     effects that last while a buff does
//     ActorVoice     what it says, and taps that cut it short
//     ActorDeath     drops and how it goes
//     ActorSwaps     other models for the same combatant, and its treasure device
//
// Nobody keeps pointers to parts of a model: it may be another one in the next frame. Ask by the node's name.
#include "game/battle/battle_servant_data.h"
#include "game/common/helpers/transform_helper.h"

namespace engine {
class Camera;
}
namespace game {
class BattleFBXComponent;
class BattlePerformance;

class BattleActorControl : public StagedActor {
public:
    enum class DIR : int32_t { RIGHT, LEFT };
    enum class POS : int32_t { FRONT, BACK, CENTER, CRITERIA, MYSTAGE, ENEMYSTAGE };

    // ---- setting up, in the order in which the director does it
    void setPerformance(BattlePerformance& inperf);
    void setTypePlayer() { isEnemy_ = false; }
    void setTypeEnemy() { isEnemy_ = true; }
    void setServantData(In<BattleServantData> combatant); // loads the model; again after each change of looks
    void setDirLeft();                                    // the party faces the enemies
    void setDirRight();                                   // and they face the party
    void setDir();                                        // as before, for a new model
    void setID(int32_t id) { uniqueID_ = id; }
    void setCamera(Camera* camera);
    void setMyStage(GameObject* stage) { myStage = stage; }
    void setEnemyStage(GameObject* stage) { enemyStage = stage; }
    void SetBillBoardGroup(int32_t gId);

    // ---- places
    Vec3 getTargetObjectVec(POS pos) const;                           // where a move leads
    void setTargetObject(GameObject* target);                         // of what it does next; its machines hear of it
    void setMoveTarget(GameObject* target) { targetObject = target; } // of the next move alone
    void setCriteriaPos(GameObject* node = nullptr);                  // its home: where the node stands, or it itself
    void setInitActionBattle() { setCriteriaPos(); }
    Vec3 getCriterialPos() const { return criteriaPos; }
    Vec3 getHeadUpY() const; // over its head, seen from its figure: where numbers appear
    GameObject* NodeDamage() const { return node("en_damage01"); }
    GameObject* NodeText() const { return node("en_text01"); }
    GameObject* node(std::string_view name) const; // of the model; nothing when it lacks it
    GameObject* getFieldRoot() const;
    GameObject* getDropTransform() const { return &gameObject(); }
    Vec3 getBaseScale() const { return Vec3(actorScale); }
    GameObject* playSideEffect(const std::string& effectname, Vec3 offset, bool sideflip); // beside it, on the field

    // ---- who it is
    const Ref<BattleServantData>& BattleSvtData() const { return battleSvtData; }
    BattlePerformance* performance() const;
    GameObject* actorObject() const { return model_; }
    BattleFBXComponent& fbxcomponent() const;
    int32_t uniqueID() const { return uniqueID_; }
    bool checkID(int32_t id) const { return id == uniqueID_; }
    bool IsEnemy() const { return isEnemy_; }
    const char* actorside() const { return isEnemy_ ? "_ENEMY" : "_PLAYER"; }
    int32_t LimitImageIndex() const override;
    int32_t getServantId() const { return battleSvtData->getSvtId(); }
    int32_t getActorSvtId() const { return battleSvtData->getActorSvtId(); }
    int32_t getOverwriteSvtVoiceId() const { return battleSvtData->overwriteSvtVoiceId; }
    int32_t getLimitCount() const { return battleSvtData->getDispLimitCount(); }
    int32_t getOriginLimitCount() const { return battleSvtData->getLimitCount(); }
    int32_t getWeaponGroup(bool isEffect) const { return battleSvtData->getWeaponGroup(isEffect); }
    int32_t getEffectFolder() const { return battleSvtData->getEffectFolder(); }
    float getWeaponScale() const { return battleSvtData->getWeaponScale(); }
    Colour getWeaponColor() const;
    int32_t getWaveCount() const; // -1 without a battle
    bool isMonsterServant() const;
    bool checkScriptValue(const std::string& key, int32_t value) const {
        return battleSvtData->checkScriptValue(key, value);
    }
    int32_t getScriptValue(const std::string& key) const { return battleSvtData->getScriptValue(key); }
    GameObject* getActorEffect(const std::string& name) const; // a template of its treasure device
    GameObject* getActorEffectFromActor(const std::string& name) const;

    bool isPartOfAnother() const; // it hangs in the body of a larger one and doesn't move by itself
    void OnClick();               // an enemy to aim at
    void destroyed() override;
    COMPONENT(BattleActorControl)

private:
    void face(float degrees, float mirrored);
    void measure();
    Ptr<BattlePerformance> performance_;
    Ref<BattleServantData> battleSvtData;
    Ptr<GameObject> model_, targetObject, myStage, enemyStage;
    Vec3 headupVec{}, criteriaPos{};
    DIR dir = DIR::LEFT;
    float actorScale = 1;
    int32_t uniqueID_ = -1;
    bool isEnemy_ = false;
};
}
