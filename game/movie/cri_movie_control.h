#pragma once
// The panel over a movie: where it stands, and buttons and a bar to go elsewhere. A tap opens it, and it closes by
// itself. Where the player may not choose, a tap ends the movie instead.
#include "engine/core/event_list.h"
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Button;
class Label;
class Panel;
class Slider;
class Widget;
}

namespace game {
class CRIMoviePlayer;

class CRIMovieControl : public BaseMonoBehaviour {
public:
    enum class Status : int32_t { Closed, Opening, Opened, Closing };
    static constexpr int32_t SKIP_TIME = 10;
    static constexpr float DISP_TIME = 3.0f;

    Wired<CRIMoviePlayer> player;
    Wired<Panel> window;
    Wired<Label> nowTime, endTime;
    Wired<Button> startButton, rewindButton, playButton, pauseButton, forwardButton, endButton;
    Wired<Slider> seekBar;
    Wired<Widget> foreground; // over the buttons while they can't be used
    Status status = Status::Closed;

    void wake() override;
    void update() override;
    bool IsOpen() const { return status == Status::Opening || status == Status::Opened; }
    bool IsClose() const { return !IsOpen(); }
    void Open();
    void Opened();
    void Close();
    void Closed();
    void EnableControl(bool flag);
    std::string FrameToTimeString(int32_t frame) const;

    void OnClickTouch();
    void OnSingleClickTouch();
    void OnClickStartButton();
    void OnClickRewindButton();
    void OnClickPlayButton();
    void OnClickPauseButton();
    void OnClickForwardButton();
    void OnClickEndButton();
    void OnPressDownSeekBar();
    void OnPressUpSeekBar();
    void OnValueChangeSeekBar();
    COMPONENT(CRIMovieControl)

private:
    bool isUsable() const;
    int32_t chosenFrame() const;
    void pause(bool isPaused);
    void showTime();
    float dispTime = 0; // since it was last used
    bool isSeeking = false, isPaused = false;
};

// Tells one tap from two.
class OnClickEvent : public BaseMonoBehaviour {
public:
    static constexpr double DoubleClickTime = 0.36;
    EventList onSingleClick, onDoubleClick;
    void enable() override { clickFlag = false; }
    void update() override;
    void OnClick();
    void OnDoubleClick();
    COMPONENT(OnClickEvent)

private:
    bool clickFlag = false; // a tap that may become two
    double clickTime = 0;
};

class OnPressEvent : public BaseMonoBehaviour {
public:
    EventList onPressDown, onPressUp;
    void OnPress(bool isPressed) { (isPressed ? onPressDown : onPressUp).run(); }
    COMPONENT(OnPressEvent)
};
}
