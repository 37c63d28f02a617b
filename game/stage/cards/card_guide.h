#pragma once
// The first battles teach the cards: arrows point at those to choose, and nothing else can be tapped. The second one
// teaches the speed button.
#include "game/common/ui/rect.h"
#include "game/stage/cards/hand_room.h"

namespace game {
class BattleCommandComponent;
class CardGuide : public HandRoom {
public:
    void checkTutorial();  // at each opening; ends with END_PROC, once
    void pointOn();        // only at those that aren't chosen yet
    void OpenInitiarize(); // locks the cards while there is something to read first
    bool isTouchable(int32_t markindex) const;
    bool checkSpeedButtonTutorial(); // true: the button does nothing now
    COMPONENT(CardGuide)

private:
    bool isFirstDevice() const;
    Task teachDevice(Ptr<BattleCommandComponent> device); // once it is there: nobody can tap it before
    void callbackCommandTutorial01();                     // arrows over the first three cards
    std::vector<Rect> offeredDevices() const;             // where those lie that may be chosen
    void callbackTutorial50();
    void callbackTutorialSpeedNext();
    bool isTouchNgInTutorial = false;
};
}
