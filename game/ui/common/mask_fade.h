#pragma once
// The coloured sheet over the whole screen that fades it to black or white and back.
//
// While it is up it swallows touches. A fade in the direction already under way isn't started again: the new caller is
// answered at once, with false. One in the other direction takes over from the present colour; who waited for the first
// one hears that it is over.
//
// Whoever waits for the covered screen opens something behind it and fades in again. When that fails, the mask goes by
// itself and the player is told: nobody is left in the dark. What fails later on that way, where nobody can catch it,
// is noticed too: the screen that didn't come up is left for another one.
#include "game/ui/common/base_dialog.h"

namespace game {
class MaskFade : public BaseMonoBehaviour {
public:
    enum class Kind : int32_t { NONE, BLACK, WHITE };

    Wired<Sprite> maskSprite;
    Wired<GameObject> colliderBase; // takes the touches

    bool IsBusy() const { return isExecuteMask_; }
    bool IsOnTop() const; // the screen is covered and nothing moves
    bool IsDisp() const;
    Kind GetFadeoutKind() const { return isExecuteMask_ ? Kind::NONE : maskKind_; }
    void Init();   // clears the screen at once: a fade that was under way is over
    void Reboot(); // the same for a new start, of which nobody who waited hears
    bool Fadeout(Kind kind, float duration, Callback callback = nullptr);
    bool FadeChangeColor(Kind kind, float duration, Callback callback = nullptr);
    bool Fadein(float duration, Callback callback = nullptr);
    void SetMaskCollider(bool isEnable);
    void SetInitColor(Kind kind);
    int32_t Depth() const;
    void Depth(int32_t depth);
    void EndFadeout();
    void EndFadein();
    void wake() override;
    void update() override;
    void destroyed() override;
    COMPONENT(MaskFade)

private:
    void tellCovered(Callback callback);
    bool isHeadingFor(float alpha) const;
    bool cover(Kind kind, Colour from, float duration, Callback callback);
    bool fade(Colour from, Colour to, float duration, const char* end);
    Kind maskKind_ = Kind::NONE;
    bool isExecuteMask_ = false;
    Callback callbackFunc_;
    int32_t errors_ = 0;     // the log's listener
    bool hasFailed_ = false; // something, since the screen is covered
    double quietSince_ = 0;  // nothing has been under way behind the mask
};
}
