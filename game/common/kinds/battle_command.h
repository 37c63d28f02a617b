#pragma once
#include "engine/core/list.h"
#include "game/common/kinds/kind.h"

namespace engine {
class Sprite;
}

namespace game {
// Command cards. Rates take a card's place in the chain, counted from 0; the extra attack stands at 3.
struct BattleCommand {
    enum class TYPE : int32_t { NONE, ARTS, BUSTER, QUICK, ADDATTACK, BLANK, WEAK = 10, STRENGTH };

    static constexpr bool isARTS(int32_t type) { return type == 1; }
    static constexpr bool isBUSTER(int32_t type) { return type == 2; }
    static constexpr bool isQUICK(int32_t type) { return type == 3; }
    static constexpr bool isADDATTACK(int32_t type) { return type == 4; }
    static constexpr bool isBLANK(int32_t type) { return type == 5; }
    static constexpr bool isNomalCommand(int32_t type) { return type >= 1 && type <= 3; }
    static constexpr bool isShowCommandAction(int32_t type) { // its attack is told, with its place in the chain
        return (type >= 1 && type <= 4) || type == 10 || type == 11;
    }
    static constexpr TYPE getType(int32_t type) { return TYPE(type); }
    static float getMagnification(int32_t type, int32_t index);         // of the damage
    static float getNpMagnification(int32_t type, int32_t index);       // of the treasure device's gauge
    static float getCriticalMagnification(int32_t type, int32_t index); // of the critical stars
    static engine::List<int32_t> getIndividuality(int32_t type, int32_t index);

    // The same for a card of a battle, which knows its kind and place.
    template<class Card> static float getMagnification(const Card& card) {
        return getMagnification(int32_t(card.getCommandType()), card.ActionIndex());
    }
    template<class Card> static float getNpMagnification(const Card& card) {
        return getNpMagnification(int32_t(card.getCommandType()), card.ActionIndex());
    }
    template<class Card> static float getCriticalMagnification(const Card& card) {
        return getCriticalMagnification(int32_t(card.getCommandType()), card.ActionIndex());
    }

    static const char* getSpriteName(int32_t type); // "icon_commandcard_arts"; nothing for cards without a picture
    static void setSprite(engine::Sprite& sprite, int32_t type); // hides it for those
};
}
