#pragma once
// The base of panels on which something happens to one of a servant's command cards: the cards in a row, of which the
// player touches one.
#include "game/combine/combine_menu_control.h"

namespace game {
class CombineCommandCardComponent;

class CommandCardControl : public CombineMenuControl {
public:
    WiredList<CombineCommandCardComponent> commandCardList{5};
    Wired<GameObject> cardInfo;         // about the card that was touched
    Wired<Label> targetSelectInfoLabel; // in its place: that one is to be touched

    int32_t CardIndex() const { return cardIndex; } // -1: none
    void touchCommandCard(int32_t index);
    COMPONENT(CommandCardControl)

protected:
    virtual const char* cardGuidance() const = 0;                     // the text that asks for a card, beside them
    virtual const char* cardHeader() const { return cardGuidance(); } // and above
    virtual void showCards() = 0;
    virtual void showCard() = 0; // what can be done with it
    CombineCommandCardComponent& card() const { return commandCardList[size_t(cardIndex)]; }
    virtual bool isOpenedAgain() const { return true; } // whether a second touch on the same card does something
    virtual bool touched() { return false; }            // after it is shown; true: this led on, and was heard
    virtual void forgetCard() { cardIndex = -1; }
    void preview() override;
    void clear() override;

private:
    int32_t cardIndex = -1;
    int64_t touchedOf = 0; // whose card it is
};
}
