#pragma once
// Plays a movie file into a material.
//
//     controller->file(path);
//     controller->play();
//     widget->material(controller->material());
//
// Files are opened and decoded by another thread, a few pictures ahead, so nothing here waits. The pictures follow the
// sound; when they come late, some are left out. Movies run in real time, also while the game's time stands still or
// runs faster, and wait while their object is hidden. A stepped clock waits for the pictures that are due.
//
// Whatever is wrong with a file, the status says Error, or the movie ends early.
#include "engine/core/type.h"
#include "engine/sound/sound_player.h"
#include "engine/view/material.h"

namespace engine {
class MovieController : public Component {
public:
    static constexpr bool plainPart = true, animated = true;
    enum class Status : int32_t { Stopped, Preparing, Ready, Playing, Ended, Error };

    ~MovieController() override { stop(); }
    bool file(const std::string& path); // stops; false when there is no such file
    void startAt(int32_t frame);        // where the next start begins, counted from 0
    void prepare();                     // gets the first picture and the sound ready
    void play();                        // begins as soon as they are
    void stop();
    bool isPaused() const { return isPaused_; }
    void isPaused(bool on); // what is started while it is paused shows its first picture
    void volume(float v) { sound_.volume(v); }

    Status status() const { return status_; }
    int32_t frame() const { return frame_; }           // the one that is seen; -1 while there is none
    int32_t frameCount() const { return frameCount_; } // these two are 0 until it is ready
    double frameRate() const { return frameRate_; }    // a second
    Material* material();                              // empty until the first picture

    void enable() override { followPause(); }
    void disable() override;
    void animate() override;
    COMPONENT(MovieController)

private:
    struct Reel;
    void ask();
    void arrived();
    void show();
    void followPause();
    void holdClock(bool on);

    std::string file_;
    std::shared_ptr<Reel> reel_; // since the last start
    SoundPlayer sound_;
    Ptr<Material> material_;
    Ptr<Texture> texture_;
    Status status_ = Status::Stopped;
    int32_t startFrame_ = 0, frame_ = -1, frameCount_ = 0;
    double frameRate_ = 0, time_ = 0;
    bool isPaused_ = false, isStarting_ = false, isHolding_ = false;
};
}
