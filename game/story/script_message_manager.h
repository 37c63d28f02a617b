#pragma once
// The window in which a story's text appears, letter by letter, with the speaker's name.
#include "engine/view/text.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class ScriptMessageManager : public BaseMonoBehaviour {
public:
    using Text = const std::string&;
    enum class HorizontalAlign : int32_t { Left, Center, Right };

    // ---- the screen
    int32_t InitScreen();                                                             // the left edge of its text
    int32_t SetScreen(int32_t x, int32_t y, int32_t w, int32_t h, bool isWindowBack); // 0,0,0,0: the usual place
    void QuitScreen();
    void ForceOpen();
    void OffScreen();
    void SetMessageOffMode(bool isOff);
    bool IsWindowMode() const; // a framed window, in pages
    bool IsBusy() const;       // letters are still to come

    // ---- text
    void AddText(Text text, bool isLineHead, int32_t lineLength);
    void SetText(Text text); // at once
    void ClearText();
    void ClearCount();
    void ReturnText();
    void SetFontType(std::optional<FontFace> font); // nothing: the usual one
    FontFace GetFontType() const;
    void SetFontSize(Text sizeName, Text verticalAlign);
    void SetMaxFontSize(int32_t size);
    void SetBetweenLineHeight(float height);
    void SetSpeed(float lettersPerSecond); // 0: at once; below 0: as usual
    void SetMessageSpeedForcedNormal(bool isForced);
    void SetHorizontalAlign(HorizontalAlign align);
    bool MessageUpdate(bool isMessageDelta); // a step; true while letters are still to come
    int32_t GetAllDispLength() const;

    // ---- touches
    void WaitNextTouch(bool isShowNextTouchObject);
    void CancelNextTouch();
    bool IsWaitTouch() const;
    bool IsWaitNextTouchDelay() const;
    void SetTapSkip(bool isOn);
    bool IsTapSkip() const;
    void CancelTapSkip();
    void RequestFastMessage();
    bool IsFastMessageRequest() const;
    void ClearRequestFastMessage();
    bool IsLongPress() const;
    void ResetLongPress();
    void SetForcedDisableTurnPage(bool isOn);
    bool IsForcedDisableTurnPage() const;

    // ---- movement
    bool IsScroll() const;
    bool IsReturnScroll() const; // a further line needs one
    bool ReturnScroll(bool isFast);
    bool IsReturnScroll2() const; // two lines do
    bool ReturnScroll2(bool isFast);
    bool IsPageScroll() const;
    void PageScroll(bool isFast);
    void OpenUp(bool isFast);
    void CloseDown(bool isFast);
    void OnEndUpDownAnime();
    bool IsOpen() const;
    bool IsWindowCloseDown() const;
    void Shake(float duration, float cycle, float x, float y);

    // ---- effects in the text; an empty name means all
    bool MessageEffectStop(Text effectName, bool isSkip);
    bool MessageEffectIsBusy(Text effectName) const;
    bool MessageEffectIsStart(Text effectName) const;

    // ---- the speaker
    bool SetTalkName(Text imageName, Text classname, Text charaname, int32_t index);
    void SetTalkNameBack(Text imageName); // empty: the usual one
    std::string GetTalkName() const;
    std::string GetTalkNameOnly() const;
    int32_t GetTalkNameIndex() const;
    COMPONENT(ScriptMessageManager)
};
}
