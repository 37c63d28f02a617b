#pragma once
// Plays a movie over the whole screen, with captions when there are any, and tells when it is over or has failed.
//
//     CRIMoviePlayer::Play(data->Path(), {.isCanSkip = true}, [this] { goOn(); });
//
// While it is prepared the screen takes no touches; music, effects and voices wait for its end as asked.
#include "engine/movie/movie_controller.h"
#include "game/common/base_mono_behaviour.h"
#include "game/ui/common/busy_sign.h"
#include <functional>

namespace engine {
class Button;
class TextureWidget;
class Widget;
}

namespace game {
class CRIMovieControl;

class CRIMoviePlayer : public MovieController {
public:
    static constexpr bool plainPart = false;
    static constexpr const char* Template = "CRIMovie/CRIMoviePlayerWithPanel";

    struct Options {
        bool isCanSkip = false, isCanControl = false; // by a tap, or with the panel that a tap opens
        bool isBeside = false; // it runs beside what lies below, which takes touches as soon as it is seen
        bool isBgmPause = true, isSePause = true, isVoicePause = true;
        GameObject* parent = nullptr; // else it lies over everything
    };
    // The whole of it; the player goes before `then` is called.
    static CRIMoviePlayer* Play(const std::string& path, Options options, Callback then);

    Wired<TextureWidget> texture;
    Wired<Widget> background; // while no movie is seen
    Wired<Button> touch;
    Wired<GameObject> busyAnim;
    Wired<CRIMovieControl> control;

    void Initialize(const std::string& path, float volume, bool isCanSkip, Callback callBack, bool isCanControl);
    void MoviePlay(bool isBgmPause, bool isSePause, bool isVoicePause);
    void MovieStop();
    void MovieSeekByFrame(int32_t frame);
    void MovieSeekByRelativeTime(int32_t sec);
    bool IsPlaying() const { return isPlaying && status() == Status::Playing; }
    bool isCanControl() const { return isControlled; }
    void SetVolume(float v) { volume(v); }
    void DispTexture(bool flag);
    static void SetPauseSound(bool isVoicePause, bool isBgmPause, bool isSePause);
    void EndCallBack(); // once
    void Dispose();

    void update() override;
    void destroyed() override;
    COMPONENT(CRIMoviePlayer)

private:
    static constexpr int64_t PrepareTime = 11;   // seconds that a movie may take to get ready
    static constexpr double SeekRetryTime = 2.0; // seconds until a seek is tried again
    Task playMovie(bool isBgmPause, bool isSePause, bool isVoicePause);
    Task stopMovie();
    Task seek(int32_t frame);
    void createCaptions(const std::string& path);
    bool isAtRest() const { return status() == Status::Stopped || status() == Status::Ended; }
    bool hasFailed() const { return status() == Status::Stopped || status() == Status::Error; }

    Callback callBack;
    bool isPlaying = false; // it is seen, and neither starts, stops nor seeks
    bool isCanSkip = false, isControlled = false, isBeside = false, isSoundPaused = false, isTouchBlocked = false;
    Ptr<GameObject> movTalkLabelObj;
    BusySign cover; // its own: one that ends takes none from the next
};
}
