#pragma once
// The battle's store of effects that come often: numbers, titles, stars, buff texts. Copies are made while the battle
// loads, so that none is made during a turn.
//
//     auto star = control->getEffectInstantiate(BattleEffectControl::ID::STAR);
//     …
//     control->destroyInstantiate(star);            // unless its EffectComponent ends it
//
// Looking up what the scene doesn't list gives nothing.
#include "game/battle/battle_action_data.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattleEffectControl : public BaseMonoBehaviour {
public:
    enum class ID : int32_t {
        DAMAGE_NO,
        CRITICAL_DAMAGE__NO,
        TITLE_CRITICAL,
        TITLE_WEEK,
        STAR,
        SERVANT,
        HEAL_NO,
        REGIST,
        TITLE_CRITICAL_MISS,
        STAR_DEAL
    };
    // Built-in templates by path, separated by commas, in the order of the numbers that ask for them.
    std::string EffectList, damageObjectlist, buffTextObjectlist, buffTextClassIconObjectList;
    std::string buffIconObject, avoidanceObject, avoidanceTextObject, invincibleObject;

    GameObject* getListEffect(ID id); // the template
    GameObject* getEffectInstantiate(ID id);
    void destroyInstantiate(GameObject* obj); // back to the store

    GameObject* getDamageObject(bool critical, bool week, bool resist);
    // Instead of a number, for a blow that did nothing; the text is the buff's own word, if it has one.
    GameObject* getProtectionObject(const BattleActionData::DamageData& damage, const std::string& text);
    void setBuffIconObject(GameObject& row, const BattleBuffData::Icons& bufflist); // from right to left
    GameObject* getBuffTextObject(int32_t color); // from 1; the first for a colour that isn't there
    GameObject* getBuffTextClassIconObject(int32_t color);
    GameObject* getTreasureObject(int32_t rarity, GameObject* rootTr); // the chest of a drop
    void SetSpecialInvincibleObject(GameObject* obj);                  // a template

    void wake() override;
    COMPONENT(BattleEffectControl)

private:
    static GameObject* at(const std::string& list, size_t index);
    GameObject* spawn(GameObject* seed);
    Ptr<GameObject> specialInvincibleObject_;
};
}
