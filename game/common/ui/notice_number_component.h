#pragma once
// A badge with a number: presents, missions, news. It hides itself at 0 and shows "999+" from 1000 on.
#include "engine/view/label.h"
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Sprite;
}

namespace game {
class NoticeNumberComponent : public BaseMonoBehaviour {
public:
    static constexpr float ALPHA_SPEED_RATE = 0.4f; // of what is left, each frame
    static constexpr int32_t DISP_NUMBER_MAX = 999;
    Wired<Label> numberLabel;

    void SetNumber(int32_t number);
    int32_t GetNumber() const { return mNumber; }
    void SetDisp(bool is_disp) { mTgtAlpha = is_disp ? 1 : 0; } // fades there
    void SetDispForce(bool is_disp);                            // at once
    Sprite* GetNumberBg() const;                                // the badge itself
    Label* GetNumberLabel() const { return numberLabel; }

    void update() override;
    COMPONENT(NoticeNumberComponent)

private:
    int32_t mNumber = 0;
    float mTgtAlpha = 1;
};
}
