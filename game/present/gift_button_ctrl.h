#pragma once
// The button with which menu screens open the present box: how many wait, and whether one is about to end.
//
//     gift GiftButtonCtrl Sprite UICommonButton … -> OnBtnTouched
//
// The box opens and closes behind a dark screen. Its screen says what follows with OnGiftClose: true when it simply
// goes on, false when another scene comes.
#include "engine/scene/clip_player.h"
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Sprite;
}

namespace game {
class NoticeNumberComponent;

class GiftButtonCtrl : public BaseMonoBehaviour {
public:
    Wired<NoticeNumberComponent> giftNumberCounter;
    Ptr<GameObject> limitedPeriodSprite;
    Ptr<Sprite> giftPicture;             // a box, which stands open while nothing waits
    Ptr<ClipPlayer> giftSimpleAnimation; // how the button moves: nothing, some, nearly full
    bool EnableTimeLimitedNotification = true;
    std::function<bool()> isTouchable; // nothing: always
    std::function<void()> OnGiftOpen;
    std::function<bool(bool hasGetServant)> OnGiftClose;

    void InvalidateGiftInfo(); // counts anew
    void OnBtnTouched();
    void enable() override { InvalidateGiftInfo(); }
    COMPONENT(GiftButtonCtrl)

private:
    static Task openBox(Ptr<GiftButtonCtrl> button);
    bool isOpen = false;
};
}
