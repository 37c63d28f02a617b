#pragma once
// The window in which a story's text appears, letter by letter, with the speaker's name.
//
// It shows nothing until the first text or name is put out. A tap lets the whole text appear, or answers a wait for the
// reader; a long press lets the story run on. A closed window opens with a tap.
#include "game/common/base_mono_behaviour.h"
#include "game/story/script_text_writer.h"
#include "game/story/stage_shake.h"

namespace engine {
class Atlas;
class Panel;
class Sprite;
class Widget;
}

namespace game {
class ScriptLineMessage;
class UITouchPress;
}

namespace game {
class ScriptMessageManager : public BaseMonoBehaviour {
public:
    using Text = const std::string&;
    using HorizontalAlign = ScriptMessageLabel::HorizontalAlign;
    static constexpr float ALIGN_CENTER_BASE = 440, ALIGN_RIGHT_BASE = 840;

    Wired<Panel> rootPanel, dispPanel;
    Wired<GameObject> frontCommonUIPanel, messageBase, messageShake, messageScroll, nextTouchRootObject,
        talkNameRootObject;
    Wired<Widget> messageWindowBack;
    Wired<Sprite> talkNameBack, talkNameIcon;
    Wired<ScriptLineMessage> talkNameManager;
    Wired<UITouchPress> touchPress;
    float defaultScrollTime = 0.3f, fastScrollTime = 0.1f, defaultKeyDelayTime = 0.2f, defaultStepTime = 0.03125f;
    float windowOpenTime = 0.4f, windowCloseTime = 0.4f, windowNormalPosY = 0, windowClosePosY = -200;

    void wake() override;
    virtual void OnClickWindow();
    void OnLongPressWindow();
    void OnDelayWaitNextTouch();
    void OnShake();
    void EndScroll();
    void OnSlideEnd(); // the player hears of it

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

private:
    void putOut(); // shows the window, unless it is switched off
    void SetTextScrollSpeed();
    void answerTouch();
    void StartScroll(bool isFast, float lowered = 0);
    void growPage(float rim); // text is also seen so far above and below
    float heightNeeded(int32_t lines) const;
    bool scrollBack(int32_t lines, bool isFast);
    void slideTo(float y, float duration);
    void ClearLabels();
    void ClearTalkName();
    float edge() const { return dispSize.y / 2; }

    ScriptTextWriter writer;
    std::vector<Ref<ScriptMessageLabel>> dispLabelList;
    size_t dispIndex = 0;      // the first that isn't complete
    float dispCountTimer = -1; // into its letters; below 0: not counting
    double writtenAt = -1;     // when the last letter appeared by itself
    float messageSpeed = 1, scrollSpeed = 0.3f;
    Vec2 dispSize{880, 104};
    Vec3 scrollPosition{};
    std::string talkName, talkNameOnly;
    std::optional<std::pair<Ptr<Atlas>, std::string>> usualTalkNameBack; // as the layout has it
    int32_t talkNameIndex = -1;
    bool isWindowBack = true, isBusy = false, isTapSkip = false, isTapSkipRequest = false;
    bool isWaitNextTouchRequest = false, isWaitNextTouchDelay = false, isFastMessageRequest = false;
    bool isMessageOut = false, isMessageOff = false, isForcedDisableTurnPage = false, isScroll = false;
    bool isMessageSpeedForcedNormal = false;
    StageShake shaking;
};
}
