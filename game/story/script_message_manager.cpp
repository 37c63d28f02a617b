/*
 * Shows story text letter by letter in a window that can scroll, shake and slide aside, and turns
 * taps on it into page turns, hurrying or skipping. Markup goes to a writer, whose labels come in
 * through writer.add and queue up in dispLabelList; MessageUpdate walks that queue from frame to
 * frame until isBusy falls. Scrolling moves all labels at once, to a scrollPosition worked out
 * from the writer's caret. wake has to tie the writer and the touches to this object before text
 * is added, and SetScreen sets the page size on which clearing and scrolling rest.
 */
#include "game/story/script_message_manager.h"
#include "engine/core/random.h"
#include "engine/scene/tween.h"
#include "engine/view/panel.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/option_manager.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/effect/common_effect_manager.h"
#include "game/masterdata/balance_config.h"
#include "game/sound/sound_manager.h"
#include "game/story/script_line_message.h"
#include "game/ui/list/ui_touch_press.h"

namespace game {
// The methods under CALLABLE are named by strings in callLater and onFinished below, so renaming
// one means changing its string too.
FIELDS(ScriptMessageManager, frontCommonUIPanel, rootPanel, dispPanel, messageBase, messageShake, messageScroll,
       nextTouchRootObject, talkNameRootObject, messageWindowBack, talkNameBack, talkNameIcon, talkNameManager,
       touchPress, windowOpenTime, windowCloseTime, windowNormalPosY, windowClosePosY)
CALLABLE(ScriptMessageManager, OnDelayWaitNextTouch, OnShake, EndScroll, OnSlideEnd)

static constexpr Vec2 WindowSize{880, 104}, WindowCenter{0, -218}, FullSize{940, 560};

void ScriptMessageManager::wake() {
    touchPress->onClick.set([this] { OnClickWindow(); });
    touchPress->onLongPress.set([this] { OnLongPressWindow(); });
    writer.add = [this](auto& label) {
        label->draw(*messageScroll, 5, frontCommonUIPanel);
        // Drawn at once but without letters: a label stays unseen until MessageUpdate reaches it.
        label->show(0);
        dispLabelList.push_back(label);
    };
    writer.returned = [this] { SetTextScrollSpeed(); };
}

// ---- the screen
int32_t ScriptMessageManager::InitScreen() {
    isTapSkip = isTapSkipRequest = isMessageOff = isForcedDisableTurnPage = isMessageSpeedForcedNormal = false;
    ForceOpen();
    return SetScreen(0, 0, 0, 0, true);
}
int32_t ScriptMessageManager::SetScreen(int32_t x, int32_t y, int32_t w, int32_t h, bool isFramed) {
    OffScreen();
    isWindowBack = isFramed;
    // A width of 0 asks for the standard place and size, whatever x, y and h say. Framed, that is
    // 880 wide around 0, so the left edge returned is -440. dispSize must be set before ClearText,
    // which places the text by it.
    dispSize = w ? Vec2(w, h) : isFramed ? WindowSize : FullSize;
    Vec2 center = w ? Vec2(x, y) : isFramed ? WindowCenter : Vec2(0);
    messageBase->localPosition({center, 0});
    // The first line starts a ruby line and 2 more below the top, which leaves room for ruby above
    // it.
    writer.startPosition = {0, -(writer.rubyLineHeight() + 2)};
    messageWindowBack->alpha(isFramed ? 1 : 0);
    ClearText();
    return int32_t(center.x - dispSize.x / 2);
}
void ScriptMessageManager::QuitScreen() {
    OffScreen();
    ClearText();
    rootPanel->gameObject().isActive(false);
}
void ScriptMessageManager::ForceOpen() {
    auto& window = rootPanel->gameObject();
    // A slide still running would go on moving the window away from the place set here.
    if (auto slide = window.get<PositionTween>()) slide->isEnabled(false);
    window.localPosition({});
    window.isActive(true);
}
void ScriptMessageManager::OffScreen() {
    isMessageOut = false;
    rootPanel->alpha(0);
}
void ScriptMessageManager::SetMessageOffMode(bool isOff) {
    isMessageOff = isOff;
    // isMessageOut remembers that text is out while the mode hides it, so turning the mode off
    // brings it back.
    rootPanel->alpha(isMessageOut && !isOff ? 1 : 0);
}
void ScriptMessageManager::putOut() {
    isMessageOut = true;
    rootPanel->alpha(isMessageOff ? 0 : 1);
}
bool ScriptMessageManager::IsWindowMode() const { return isWindowBack; }
bool ScriptMessageManager::IsBusy() const { return isBusy; }

// ---- text
void ScriptMessageManager::SetTextScrollSpeed() {
    using Balance = BalanceConfig;
    auto text = OptionManager::GetScenarioTextSpeed(), scroll = OptionManager::GetScenarioScrollSpeed();
    // messageSpeed is a factor, 1 at the default setting, and 0 stands for all at once.
    // scrollSpeed is a duration: a setting of twice the default halves it, and the floor of 0.01
    // keeps the division from zero.
    messageSpeed = text >= Balance::ScenarioTextSpeedHigh ? 0 : text / Balance::ScenarioTextSpeedDefault;
    scrollSpeed = scroll >= Balance::ScenarioScrollSpeedHigh
                      ? fastScrollTime
                      : defaultScrollTime / std::max(scroll / Balance::ScenarioScrollSpeedDefault, 0.01f);
    if (isMessageSpeedForcedNormal) {
        messageSpeed = 1;
        scrollSpeed = defaultScrollTime;
    }
    scrollSpeed = std::max(scrollSpeed, fastScrollTime);
    // This drops what SetSpeed has set, so a speed lasts until the writer calls returned or the
    // text is cleared.
    writer.stepTime = defaultStepTime;
}
void ScriptMessageManager::AddText(Text text, bool isLineHead, int32_t lineLength) {
    if (isLineHead) {
        // The width is reckoned, not measured: 10 letters of size 29 make 290, so a centred line
        // starts 145 left of its base.
        auto width = float(lineLength * writer.fontSize);
        auto align = writer.horizontalAlign;
        writer.dispPosition.x = align == HorizontalAlign::Right    ? ALIGN_RIGHT_BASE - width
                                : align == HorizontalAlign::Center ? ALIGN_CENTER_BASE - width / 2
                                                                   : 0;
    }
    isBusy = true;
    putOut();
    writer.UpdateLabels(text);
}
void ScriptMessageManager::SetText(Text text) {
    ClearText();
    // ClearText puts the default step time back, so the 0 has to come after it.
    writer.stepTime = 0;
    AddText(text, false, 0);
}
void ScriptMessageManager::ClearLabels() {
    for (auto& label : dispLabelList) label->Destroy();
    dispLabelList.clear();
    // dispIndex points into the list just emptied, and -1 says that no letters are being timed.
    dispIndex = 0;
    dispCountTimer = -1;
    isBusy = false;
}
void ScriptMessageManager::ClearText() {
    ClearLabels();
    writer.begin();
    SetTextScrollSpeed();
    scrollPosition = {-dispSize.x / 2, edge(), 0};
    if (auto scroll = messageScroll->get<PositionTween>()) scroll->isEnabled(false);
    messageScroll->localPosition(scrollPosition);
    growPage(0);
    isScroll = isFastMessageRequest = false;
    CancelNextTouch();
    ClearTalkName();
}
void ScriptMessageManager::ClearCount() { dispCountTimer = -1; }
void ScriptMessageManager::ReturnText() { writer.ReturnText(); }
void ScriptMessageManager::SetFontType(std::optional<FontFace> font) {
    writer.fontType = font.value_or(FontFace::Plain);
}
FontFace ScriptMessageManager::GetFontType() const { return writer.fontType; }
void ScriptMessageManager::SetFontSize(Text sizeName, Text verticalAlign) {
    writer.SetFontSize(sizeName, verticalAlign);
}
void ScriptMessageManager::SetMaxFontSize(int32_t size) { writer.maxFontSize = size; }
void ScriptMessageManager::SetBetweenLineHeight(float height) {
    writer.betweenLineHeight = height >= 0 ? height : writer.defaultBetweenLineHeight;
}
void ScriptMessageManager::SetSpeed(float lettersPerSecond) {
    // 20 letters a second become 0.05 seconds each; a negative speed means the default, 0 all at
    // once.
    writer.stepTime = lettersPerSecond > 0 ? 1 / lettersPerSecond : lettersPerSecond < 0 ? defaultStepTime : 0;
}
void ScriptMessageManager::SetMessageSpeedForcedNormal(bool isForced) {
    isMessageSpeedForcedNormal = isForced;
    SetTextScrollSpeed();
}
void ScriptMessageManager::SetHorizontalAlign(HorizontalAlign align) { writer.horizontalAlign = align; }
int32_t ScriptMessageManager::GetAllDispLength() const {
    int32_t length = 0;
    for (auto& label : dispLabelList) {
        if (!label->mainText.empty() || !label->effectName.empty()) length += std::max(label->dispLength, 0);
    }
    return length;
}

// A letter takes a frame when there are 30 a second, and as long when there are more. What a label leaves of a step
// goes to the next one.
bool ScriptMessageManager::MessageUpdate(bool hasTime) {
    if (!isBusy) {
        dispCountTimer = -1;
        return false;
    }
    // Lowered first and raised again by each early return below, so it stays down only when the
    // whole queue is through.
    isBusy = false;
    // At 30 frames a second this is one defaultStepTime, whatever its value.
    auto step = defaultStepTime * 30 * float(world().clock.realDelta);
    for (; dispIndex < dispLabelList.size(); ++dispIndex) {
        auto& label = *dispLabelList[dispIndex];
        if (!label.effectName.empty()) {
            // A call's time is spent once, by the first label that needs it. The wait must fall
            // below 0, so an effect with a wait of 0 that follows text finished in this call holds
            // the queue until the next one.
            if (std::exchange(hasTime, false)) label.effectWait -= step;
            if (label.effectWait >= 0) return isBusy = true;
            continue;
        }
        // A request to hurry shows the remaining text in one go, but effects above still wait
        // their time.
        bool isAtOnce = isFastMessageRequest || label.stepTime <= 0 || messageSpeed <= 0;
        if (label.dispLength > 0 && !isAtOnce) {
            dispCountTimer = std::max(dispCountTimer, 0.0f);
            if (std::exchange(hasTime, false)) dispCountTimer += messageSpeed * step;
            auto letters = int32_t(dispCountTimer / label.stepTime);
            if (letters < label.dispLength) {
                label.show(letters);
                return isBusy = true;
            }
            // Four letters at 0.05 use up 0.2; from a timer at 0.23 the next label starts with
            // 0.03.
            dispCountTimer -= label.stepTime * float(label.dispLength);
            // OnClickWindow measures its reaction time from here; text shown at once leaves the
            // old time standing.
            writtenAt = world().clock.realTime;
        }
        label.show(-1);
    }
    dispCountTimer = -1;
    return false;
}

// ---- touches
void ScriptMessageManager::answerTouch() {
    // The delay flag also marks the touch as answered, so further taps do nothing. The request
    // itself stays up until OnDelayWaitNextTouch, and IsWaitTouch stays true as long.
    if (std::exchange(isWaitNextTouchDelay, true)) return;
    nextTouchRootObject->isActive(false);
    callLater("OnDelayWaitNextTouch", defaultKeyDelayTime);
}
void ScriptMessageManager::OnClickWindow() {
    if (!IsOpen()) return OpenUp(false);
    // Who taps as the last letter appears wanted to hurry the text, not to turn a page that he hasn't read.
    constexpr double Reaction = 0.4;
    if (isWaitNextTouchRequest && world().clock.realTime - writtenAt < Reaction) return;
    // A waiting page comes before tap skip: hurrying or skipping is reached only when nothing
    // waits for a touch.
    if (isWaitNextTouchRequest) return answerTouch();
    if (!isTapSkip) {
        isFastMessageRequest = true;
    } else if (!std::exchange(isTapSkipRequest, true)) {
        SoundManager::playSystemSe(SeManager::SystemSeKind::CANCEL);
    }
}
void ScriptMessageManager::OnLongPressWindow() {
    if (!isTapSkip && IsOpen() && isWaitNextTouchRequest) answerTouch();
}
// The delay flag stays up until WaitNextTouch or CancelNextTouch lowers it.
void ScriptMessageManager::OnDelayWaitNextTouch() { isWaitNextTouchRequest = false; }
void ScriptMessageManager::WaitNextTouch(bool isShowNextTouchObject) {
    if (isWaitNextTouchRequest || IsLongPress()) return;
    isWaitNextTouchRequest = true;
    isWaitNextTouchDelay = false;
    if (isShowNextTouchObject) nextTouchRootObject->isActive(true);
}
void ScriptMessageManager::CancelNextTouch() {
    isWaitNextTouchRequest = isWaitNextTouchDelay = false;
    // A call left over from the last touch would end a wait that begins after this.
    cancelCalls("OnDelayWaitNextTouch");
    nextTouchRootObject->isActive(false);
}
bool ScriptMessageManager::IsWaitTouch() const { return isWaitNextTouchRequest; }
bool ScriptMessageManager::IsWaitNextTouchDelay() const { return isWaitNextTouchDelay; }
void ScriptMessageManager::SetTapSkip(bool isOn) {
    isTapSkip = isOn;
    isTapSkipRequest = false;
}
bool ScriptMessageManager::IsTapSkip() const { return isTapSkipRequest; }
void ScriptMessageManager::CancelTapSkip() { isTapSkipRequest = false; }
void ScriptMessageManager::RequestFastMessage() { isFastMessageRequest = true; }
bool ScriptMessageManager::IsFastMessageRequest() const { return isFastMessageRequest; }
void ScriptMessageManager::ClearRequestFastMessage() { isFastMessageRequest = false; }
bool ScriptMessageManager::IsLongPress() const { return IsOpen() && touchPress->IsLongPress(); }
void ScriptMessageManager::ResetLongPress() {
    touchPress->PressReset();
    isFastMessageRequest = false;
}
void ScriptMessageManager::SetForcedDisableTurnPage(bool isOn) { isForcedDisableTurnPage = isOn; }
bool ScriptMessageManager::IsForcedDisableTurnPage() const { return isForcedDisableTurnPage; }

// ---- scrolling: the caret goes down, the text up
void ScriptMessageManager::growPage(float rim) { dispPanel->baseClipRegion({0, 0, 1024, dispSize.y + 2 * rim}); }
void ScriptMessageManager::StartScroll(bool isFast, float lowered) {
    auto duration = isFast ? fastScrollTime : scrollSpeed;
    isScroll = true;
    // lowered shifts only where the text comes to rest. scrollPosition keeps the unshifted place,
    // from which later scrolls are reckoned.
    auto& tween = PositionTween::begin(*messageScroll, duration, scrollPosition - Vec3(0, lowered, 0));
    tween.ease = Ease::InOutSine;
    tween.onFinished.set(this, "EndScroll");
}
// A hurry asked for before or during the scroll ends with it and doesn't reach the text that
// follows.
void ScriptMessageManager::EndScroll() { isFastMessageRequest = isScroll = false; }
bool ScriptMessageManager::IsScroll() const { return isScroll; }
float ScriptMessageManager::heightNeeded(int32_t lines) const {
    // The caret's y falls as text grows, so this is the depth down to the end of so many more
    // lines: at -60 with lines of 30, two lines need 120.
    return writer.beforeTextOnlyLineHeight * float(lines) - writer.dispPosition.y;
}
bool ScriptMessageManager::scrollBack(int32_t lines, bool isFast) {
    if (heightNeeded(lines) - scrollPosition.y <= edge()) return false;
    // Just far enough for the lines to end at the lower edge. With edge() at 52 and 120 needed, a
    // scroll standing at 52 goes to 68.
    scrollPosition.y = heightNeeded(lines) - edge();
    // Two lines of large letters are higher than the page: the room for ruby and the rim of the frame make up for it.
    constexpr float Most = 11;
    // How far the line above the caret would stick out at the top. A cut of 16 widens the page by
    // 8 on both sides and lowers the text by 8, so the top gains all 16 and the bottom loses
    // nothing. Beyond 22, or without a frame, the page keeps its size.
    auto cut =
        scrollPosition.y + writer.dispPosition.y + writer.beforeTextOnlyLineHeight + writer.betweenLineHeight - edge();
    bool canFit = isWindowBack && cut > 0 && cut <= 2 * Most;
    growPage(canFit ? cut / 2 : 0);
    StartScroll(isFast, canFit ? cut / 2 : 0);
    return true;
}
bool ScriptMessageManager::IsReturnScroll() const { return heightNeeded(1) - scrollPosition.y > edge(); }
bool ScriptMessageManager::IsReturnScroll2() const { return heightNeeded(2) - scrollPosition.y > edge(); }
bool ScriptMessageManager::ReturnScroll(bool isFast) { return scrollBack(1, isFast); }
bool ScriptMessageManager::ReturnScroll2(bool isFast) { return scrollBack(2, isFast); }
bool ScriptMessageManager::IsPageScroll() const {
    // False right after PageScroll, when the caret is at a line's start and the scroll already
    // where PageScroll would put it.
    return writer.dispPosition.x > writer.startPosition.x ||
           scrollPosition.y < writer.startPosition.y - writer.dispPosition.y + edge();
}
void ScriptMessageManager::PageScroll(bool isFast) {
    auto spacing = writer.betweenLineHeight; // it and the speed stay
    // An open line is ended before SetDefaultState, so the step down uses the line height that
    // held for it.
    if (writer.dispPosition.x > writer.startPosition.x)
        writer.dispPosition = {writer.startPosition.x, writer.dispPosition.y - writer.textLineHeight() - spacing};
    writer.SetDefaultState();
    writer.betweenLineHeight = spacing;
    writer.beforeTextOnlyLineHeight = writer.textLineHeight();
    // Brings the caret to where a fresh page begins; older labels stay in the list, further up.
    // With a start at -20, the caret at -100 and edge() at 52 it gives 132.
    scrollPosition.y = writer.startPosition.y - writer.dispPosition.y + edge();
    growPage(0);
    StartScroll(isFast);
}

// ---- aside and back
bool ScriptMessageManager::IsOpen() const {
    auto& window = rootPanel->gameObject();
    auto slide = window.get<PositionTween>();
    return !(slide && slide->isEnabled()) && window.localPosition().y >= windowNormalPosY;
}
bool ScriptMessageManager::IsWindowCloseDown() const {
    auto& window = rootPanel->gameObject();
    auto slide = window.get<PositionTween>();
    // A running slide is judged by its goal, so the window counts as closed from the moment it
    // starts down, while IsOpen is false during a slide either way.
    return slide && slide->isEnabled() ? slide->to.y < 0 : window.localPosition().y <= windowClosePosY;
}
void ScriptMessageManager::slideTo(float y, float duration) {
    auto& window = rootPanel->gameObject();
    auto slide = window.get<PositionTween>();
    // Nothing happens during a slide or at the goal: no sound and no OnSlideEnd, so the parent
    // gets no message for such a call.
    if ((slide && slide->isEnabled()) || window.localPosition().y == y) return;
    SoundManager::playSystemSe(SeManager::SystemSeKind::WINDOW_SLIDE);
    window.isActive(true);
    PositionTween::begin(window, duration, {0, y, 0}).onFinished.set(this, "OnSlideEnd");
}
void ScriptMessageManager::OpenUp(bool isFast) { slideTo(windowNormalPosY, isFast ? 0 : windowOpenTime); }
void ScriptMessageManager::CloseDown(bool isFast) { slideTo(windowClosePosY, isFast ? 0 : windowCloseTime); }
void ScriptMessageManager::OnSlideEnd() { gameObject().parent()->send("OnMessageManagerEndUpDownAnime"); }

void ScriptMessageManager::Shake(float duration, float cycle, float x, float y) {
    shaking.begin(duration, cycle, x, y);
    OnShake();
}
void ScriptMessageManager::OnShake() {
    // A new Shake may come while a step of the last one is pending; without this, two chains of
    // calls would run side by side.
    cancelCalls("OnShake");
    if (shaking.step(*messageShake)) callLater("OnShake", shaking.shakeCycle);
}

// ---- effects in the text
bool ScriptMessageManager::MessageEffectStop(Text effectName, bool isSkip) {
    bool isDone = true;
    // The &= doesn't stop at the first false, so the stop reaches every label.
    for (auto& label : dispLabelList) isDone &= CommonEffectManager::Stop(label->effect, effectName, isSkip);
    return isDone;
}
bool ScriptMessageManager::MessageEffectIsBusy(Text effectName) const {
    return std::ranges::any_of(dispLabelList,
                               [&](auto& label) { return CommonEffectManager::IsBusy(label->effect, effectName); });
}
bool ScriptMessageManager::MessageEffectIsStart(Text effectName) const {
    // With no labels this is true, whereas MessageEffectIsBusy is false.
    return std::ranges::all_of(dispLabelList,
                               [&](auto& label) { return CommonEffectManager::IsStart(label->effect, effectName); });
}

// ---- the speaker
void ScriptMessageManager::ClearTalkName() {
    talkNameRootObject->isActive(false);
    talkName.clear();
    talkNameOnly.clear();
    talkNameIndex = -1;
    talkNameManager->ClearText();
    talkNameIcon->alpha(0);
}
bool ScriptMessageManager::SetTalkName(Text imageName, Text classname, Text charaname, int32_t index) {
    if (classname.empty() && charaname.empty()) {
        ClearTalkName();
        return true;
    }
    talkName = classname + charaname;
    talkNameOnly = charaname;
    talkNameIndex = index;
    if (isWindowBack) {
        static constexpr int32_t BaseWidth = 80, DefaultWidth = 220;
        talkNameRootObject->isActive(true);
        talkNameManager->SetText(talkName);
        auto width = BaseWidth + std::max(int32_t(talkNameManager->GetPrintedSize().x), DefaultWidth);
        // Rounded up to an even width: a printed 221 makes 301 and then 302, while 220 or less
        // makes 300.
        talkNameBack->width((width + 1) / 2 * 2);
        talkNameIcon->spriteName(imageName);
        talkNameIcon->alpha(imageName.empty() ? 0 : 1);
    } else { // as a line of its own, a little to the left
        writer.verticalAlign = ScriptMessageLabel::VerticalAlign::Top;
        writer.fontSize = writer.defaultFontSize;
        // In the text's own coordinates, the place 504 left of the root's middle. On a full page
        // at 0 that is 470 - 504 = -34, which wins over -50, so the name starts at -34.
        auto screenEdge = dispSize.x / 2 - messageBase->localPosition().x - 504;
        writer.dispPosition.x = std::max(writer.startPosition.x - 50, screenEdge);
        writer.stepTime = 0;
        isBusy = true;
        writer.UpdateLabels((imageName.empty() ? "" : "[image " + imageName + " 1.5]") + talkName);
        writer.ReturnText();
    }
    putOut();
    return true;
}
void ScriptMessageManager::SetTalkNameBack(Text imageName) {
    // Taken once, before the first change, so that an empty name can bring the usual picture back
    // after several others.
    if (!usualTalkNameBack) usualTalkNameBack = {talkNameBack->atlas(), talkNameBack->spriteName()};
    if (imageName.empty()) {
        talkNameBack->atlas(usualTalkNameBack->first);
        talkNameBack->spriteName(usualTalkNameBack->second);
    } else {
        AtlasManager::SetMark(talkNameBack, imageName);
    }
    if (talkNameBack->picture()) talkNameBack->height((int32_t(talkNameBack->naturalSize().y) + 1) / 2 * 2);
}
std::string ScriptMessageManager::GetTalkName() const { return talkName; }
std::string ScriptMessageManager::GetTalkNameOnly() const { return talkNameOnly; }
int32_t ScriptMessageManager::GetTalkNameIndex() const { return talkNameIndex; }
}
