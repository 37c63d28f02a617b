#pragma once
// Two pages with codes: one on which the player types the code of a gift, and one that shows the key with which his
// account moves to another device. Without such a key the second one takes codes, too.
#include "game/room/my_room_page.h"

namespace engine {
class TextInput;
}
namespace game {
class UICommonButton;

class ContinueDeviceComponent : public MyRoomPage {
public:
    bool isForGifts = false;
    Wired<GameObject> continueDeviceInputMenu, continueDeviceDispMenu;
    Wired<TextInput> passward1Input;
    Wired<UICommonButton> decideButton;
    Wired<Label> titleLabel, explanationLabel, decideLabel, cancelLabel;
    Wired<Label> continueCodeLabel, copyLabel, anotherLabel;

    Kind kind() const override;
    bool isThere() const override;
    Task enter() override;
    void OnChangeInput();
    void OnClickSend();
    void OnClickCopy();
    void OnClickAnother(); // from the key to the codes, once he has confirmed
    void OnClickCancel();
    void OnClickPage(); // what the makers say of their codes
    void wake() override;
    COMPONENT(ContinueDeviceComponent)

private:
    void showInput(bool isInput);
    Task exchange(std::string code);
    Task another();
};
}
