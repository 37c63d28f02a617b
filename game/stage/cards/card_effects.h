#pragma once
// What a command card does: it floats in the hand, turns grey under its number when it is chosen, counts its chance of
// a critical hit, flashes in a chain, and burns when it has struck.
//
// Its owner says something when he is chosen, and never the same twice in a row.
#include "game/stage/cards/battle_command_component.h"

namespace game {
class DrumRollLabel;

class CardEffects : public BaseMonoBehaviour {
public:
    enum class EFFECT_OBJ_TYPE : int32_t {
        ICON_FLASH,
        COMMAND_BURN,
        NOBLE_EFFECT,
        COMMAND_UP_DETAIL,
        FIRST_AURA,
        SELECT_MARK,
        MAX
    };
    Ptr<DrumRollLabel> criticallabel;
    Ptr<GameObject> criticalObject, tr_criticaleffect;
    Template<GameObject> effect_cricomplete, effect_fullcricomplete;

    void precache();
    void clear(); // for another card

    // ---- chosen
    void selectCard(int32_t targetIndex); // its place among the chosen, from 0
    void resetSelect();
    void startComboCard();
    void SetCardColor(Colour colour);
    void setSelectStamp(GameObject* stamp);
    void resetSelectStamp();
    void setMoveMode();
    void addFirstAura(const std::string& effect);
    void stopFirstAura();

    // ---- in the hand
    void startMoveFloat();
    void stopAnimation();
    void playOpenNobleCard();
    void SetNobleGaugeEffect(GameObject* effect) { nobleGaugeEffect = effect; }
    void ReleaseNobleGaugeEffect();

    // ---- its chance of a critical hit, in percent
    void setCriticalObject(bool flg);
    void startCountUp();                                 // from 0
    void updateCount(bool isNonAnimation);               // from what it shows
    void SetUntrueCount(int32_t count, bool isInitZero); // while stars are on their way
    void resetCriticalLabel();
    void compCriticallabel();
    int32_t getCriticalCount() const; // stars that its chance is worth
    int32_t shownStars() const;       // and what it shows now
    bool IsMaxCritical() const;
    bool IsMaxViewCritical() const;
    bool checkCriticalPointValid() const { return criticalObject && criticalObject->isActive(); }
    void addCriticalBuff(GameObject* obj); // a star has come
    void keepCounting();                   // the card was drawn anew while it counted
    void setCounterDepth(int32_t basedepth);

    // ---- in a chain, and when it strikes
    void flashComboType(const BattleComboData& combo);
    void flashComboSvt(int32_t index, const BattleComboData& combo);
    void flashTypeCard();
    void flashServant();
    void flashType(bool flg); // then it burns
    void playAttackEffect(bool flg);
    void playAddAttackEffect(bool flg);
    void playNpAttackEffect(float ftime);
    void attachEffect(const std::string& name, int32_t index);
    void hideOutCard();
    COMPONENT(CardEffects)

private:
    BattleCommandComponent& card() const { return *get<BattleCommandComponent>(); }
    Ptr<GameObject>& slot(EFFECT_OBJ_TYPE type) { return effectobj[size_t(type)]; }
    void put(EFFECT_OBJ_TYPE type, GameObject* effect); // instead of the one that is there
    void speak();
    void roll(int32_t count);
    Task fadeoutEffect(bool isTresure);
    GameObject* flash(Widget& part, float size);
    std::array<Ptr<GameObject>, size_t(EFFECT_OBJ_TYPE::MAX)> effectobj;
    Ptr<GameObject> nobleGaugeEffect;
    int32_t counterDepth = 0;
    bool isCountUp = false;
};

class BattleSelectCommandComponent : public BaseMonoBehaviour { // the number over a chosen card
public:
    Wired<Sprite> markSprite;
    void setIndex(int32_t index);
    COMPONENT(BattleSelectCommandComponent)
};
}
