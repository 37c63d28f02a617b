#pragma once
// Hands over an event's points of the day: an animation, a voice, then a tap.
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/common/base_mono_behaviour.h"
#include "game/ui/parts/item_icon.h"

namespace game {
class TitleInfoEventDailyPoint : public BaseMonoBehaviour {
public:
    enum class STATE : int32_t { NONE, PLAY, TOUCH_WAIT };
    Wired<ItemIconComponent> itemIcon;
    Wired<GameObject> pointRoot; // centred
    Wired<Label> pointLabel, satisfyLabel, pointLabelRight;
    Wired<Sprite> pointLabelLeft;
    float voiceStartTime = 0.5f;

    void Open(Callback callback); // the callback runs once it has closed, or at once with no points to hand over
    void Close();
    STATE state() const { return state_; }
    void update() override;
    COMPONENT(TitleInfoEventDailyPoint)

private:
    void center();
    void begin(int32_t effectId, int32_t bgmId);
    void OnTouchDisp();
    STATE state_ = STATE::NONE;
    Callback endCallback;
    std::optional<Vec2> initialX_; // of the right part and the root
    Ptr<GameObject> screenTouchInfo;
};
}
