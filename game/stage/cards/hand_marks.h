#pragma once
// When the marks on the cards change: arrows with the target, buffs with skills and attacks, turns with the turn.
#include "game/stage/cards/hand_room.h"

namespace game {
class BattleServantData;

class HandMarks : public HandRoom {
public:
    void updateCardMag(); // arrows, against the present target
    void updateCard();    // a skill may have changed anything
    void updateBuffIcon();
    void UpdateRemainingCardBuff(int32_t nowCardIndex); // on those that strike from that place on
    void SetSpecialCommandCardBuff();                   // fixed cards, and those of another type
    void updateTDTypeChange();
    void SetLabelActive(bool active);
    void SetDonotSleepSprite();
    void transformSvtFace(BattleServantData& svtData); // he has become somebody else
    void update() override;                            // marks that take turns
    COMPONENT(HandMarks)

private:
    void updateCardFix();
    void SetCommandCardTypeChangeBuff();
};
}
