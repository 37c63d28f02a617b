/*
 * Plays a movie file into a texture, with its sound. prepare() makes a Reel and has the decoder
 * thread open the streams and read the first picture; arrived() then makes the player Ready, and
 * animate() moves the time on, shows the picture that is due and asks for more. The decoder posts
 * its results, so the Reel's list of pictures changes on the main thread. A stopped Reel lives on
 * in the steps that hold it, cut off by isDropped and player.
 */
#include "engine/movie/movie_controller.h"
#include "engine/core/world.h"
#include "engine/movie/movie_stream.h"
#include <atomic>
#include <condition_variable>
#include <deque>
#include <thread>

namespace engine {
FIELDS(MovieController)
CALLABLE(MovieController, play, stop)

namespace {
constexpr size_t Ahead = 4;          // pictures that are ready before they are due
constexpr double SoundDelay = 0.045; // seconds that the sound may be off; its card takes it in pieces

// The thread that opens and decodes all movies.
class Decoder {
public:
    Decoder() { world(); } // which must outlive it
    ~Decoder() {
        {
            std::lock_guard lock(mutex_);
            isEnding_ = true;
        }
        wake_.notify_all();
        if (thread_.joinable()) thread_.join();
    }
    // Steps run one after another in the order given, so pictures arrive in order and the stream
    // needs no lock. The first step starts the thread.
    void run(std::function<void()> step) {
        std::lock_guard lock(mutex_);
        steps_.push_back(std::move(step));
        if (!thread_.joinable()) thread_ = std::thread([this] { work(); });
        wake_.notify_one();
    }

private:
    void work() {
        std::unique_lock lock(mutex_);
        while (!isEnding_) {
            if (steps_.empty()) {
                wake_.wait(lock);
                continue;
            }
            auto step = std::move(steps_.front());
            steps_.pop_front();
            // Unlocked while the step runs, so that run() doesn't keep its caller waiting for a
            // picture to be decoded.
            lock.unlock();
            step();
            step = nullptr; // what it held may be large
            lock.lock();
        }
    }
    std::mutex mutex_;
    std::condition_variable wake_;
    std::deque<std::function<void()>> steps_;
    std::thread thread_;
    bool isEnding_ = false;
};
Decoder& decoder() {
    static Decoder d;
    return d;
}
}

// What one start of a movie brings.
struct MovieController::Reel {
    // The main thread's.
    MovieController* player = nullptr; // nothing once it was stopped
    std::deque<MoviePicture> pictures; // the first is the one that is seen, when its time has come
    std::unique_ptr<SoundStream> sound;
    double rate = 0;
    int32_t count = 0;
    size_t asked = 0; // pictures on their way
    // isOpen is set once the file could be opened, isRead when a read brought no picture.
    bool isOpen = false, isRead = false;

    // For the decoder: what it needn't do any more.
    std::atomic<bool> isDropped = false;
    std::atomic<double> time = 0;

    std::unique_ptr<PictureStream> stream; // the decoder's
};

// ---- orders
bool MovieController::file(const std::string& path) {
    stop();
    std::error_code failure;
    bool isThere = std::filesystem::is_regular_file(path, failure);
    file_ = isThere ? path : std::string();
    return isThere;
}
void MovieController::startAt(int32_t frame) { startFrame_ = std::max(frame, 0); }

void MovieController::prepare() {
    stop();
    if (file_.empty()) {
        status_ = Status::Error;
        return;
    }
    status_ = Status::Preparing;
    reel_ = std::make_shared<Reel>();
    reel_->player = this;
    reel_->asked = 1;
    holdClock(true);
    // The start frame is used up here: a later prepare() without startAt() begins at frame 0.
    decoder().run([reel = reel_, file = file_, first = std::exchange(startFrame_, 0)] {
        if (reel->isDropped) return;
        auto streams = movieStreams();
        reel->stream = streams ? streams->pictures(file, first) : nullptr;
        if (!reel->stream)
            return world().post([reel] {
                if (reel->player) reel->player->arrived();
            });
        // The shared box lets the posted function be copied, which a captured unique_ptr would
        // forbid. Frame 50 at 25 a second starts the sound at 2 seconds.
        auto sound = std::make_shared<std::unique_ptr<SoundStream>>(streams->sound(file, first / reel->stream->rate()));
        auto picture = std::make_shared<std::optional<MoviePicture>>(reel->stream->read(0));
        world().post([reel, sound, picture, rate = reel->stream->rate(), count = reel->stream->count()] {
            reel->isOpen = true;
            reel->rate = rate;
            reel->count = count;
            reel->sound = std::move(*sound);
            if (*picture) reel->pictures.push_back(std::move(**picture));
            reel->isRead = reel->pictures.empty();
            if (reel->player) reel->player->arrived();
        });
    });
}
void MovieController::arrived() {
    reel_->asked = 0;
    holdClock(false);
    if (!reel_->isOpen) {
        // stop() sets Stopped, so Error has to come after it.
        stop();
        status_ = Status::Error;
        return;
    }
    status_ = Status::Ready;
    frameRate_ = reel_->rate;
    frameCount_ = reel_->count;
    // After startAt() the first picture may begin later than 0.
    if (!reel_->pictures.empty()) time_ = reel_->pictures.front().start;
}
void MovieController::play() {
    if (status_ != Status::Preparing && status_ != Status::Ready) prepare();
    // Set after prepare(), which clears it through stop(). animate() starts the movie in the first
    // frame that finds it Ready.
    isStarting_ = status_ != Status::Error;
}
void MovieController::stop() {
    holdClock(false);
    sound_.stop();
    if (reel_) {
        // Steps that still wait return at once on this flag, and an opening already posted finds
        // no player to call.
        reel_->isDropped = true;
        reel_->player = nullptr;
        reel_.reset();
    }
    status_ = Status::Stopped;
    isStarting_ = false;
    frame_ = -1;
    time_ = 0;
}
void MovieController::isPaused(bool on) {
    isPaused_ = on;
    followPause();
}
void MovieController::followPause() { sound_.isPaused(isPaused_ || !isLive()); }
void MovieController::disable() {
    followPause();
    // One that is still preparing keeps its hold until arrived() or stop() gives it back.
    if (status_ == Status::Playing) holdClock(false);
}
void MovieController::holdClock(bool on) {
    // A player has at most one hold: repeating the same value does nothing, so hold() and
    // release() stay paired.
    if (std::exchange(isHolding_, on) == on) return;
    on ? world().clock.hold() : world().clock.release();
}

// ---- frames
void MovieController::animate() {
    // The frame that starts the movie adds no time to it, so the first picture isn't cut short.
    if (status_ == Status::Ready && std::exchange(isStarting_, false)) {
        status_ = Status::Playing;
        sound_.play(std::move(reel_->sound));
        followPause();
    } else if (status_ == Status::Playing && !isPaused_) {
        // Time runs by frames and jumps to the sound's when they are more than 0.045 apart:
        // against a sound at 1.00, a time of 1.03 stays and 1.05 becomes 1.00.
        time_ += world().clock.realDelta;
        if (sound_.status() == SoundPlayer::Status::Playing && std::abs(sound_.time() - time_) > SoundDelay)
            time_ = sound_.time();
    }
    if (status_ == Status::Playing) show();
}
void MovieController::show() {
    // Each picture whose successor is due is dropped, so a slow frame may skip several.
    auto& pictures = reel_->pictures;
    while (pictures.size() > 1 && pictures[1].start <= time_ + 1e-6) pictures.pop_front();
    // The pixels are moved out once. The picture stays in the list for its end time, and its
    // number keeps it from being shown again.
    if (!pictures.empty() && pictures.front().number != frame_) {
        frame_ = pictures.front().number;
        if (texture_)
            texture_->pixels(std::move(pictures.front().pixels));
        else
            texture_ = Texture::fromPixels(std::move(pictures.front().pixels), "movie");
        material()->mainTexture(texture_);
    }
    bool isOver = pictures.empty() || (pictures.size() == 1 && pictures.front().end <= time_ + 1e-6);
    // When the decoder is behind, the clock is held until another picture is there; at the end of
    // the stream it is let go.
    holdClock(isOver && !reel_->isRead);
    // The sound may outlast the pictures; the last one then stays until it is over.
    if (isOver && reel_->isRead && sound_.status() != SoundPlayer::Status::Playing) {
        status_ = Status::Ended;
        return;
    }
    ask();
}
void MovieController::ask() {
    reel_->time = time_;
    // With 2 pictures ready and 1 on its way, one more is asked for; at 4 in all it stops.
    while (!reel_->isRead && reel_->pictures.size() + reel_->asked < Ahead) {
        ++reel_->asked;
        decoder().run([reel = reel_] {
            if (reel->isDropped) return;
            // Takes the time as it is when the step runs, which may be later than when the picture
            // was asked for.
            auto picture = std::make_shared<std::optional<MoviePicture>>(reel->stream->read(reel->time));
            world().post([reel, picture] {
                --reel->asked;
                reel->isRead = !*picture;
                if (*picture) reel->pictures.push_back(std::move(**picture));
            });
        });
    }
}
Material* MovieController::material() {
    if (!material_) material_ = Material::create(Shader::find("Unlit/Transparent Colored"));
    return material_;
}
}
