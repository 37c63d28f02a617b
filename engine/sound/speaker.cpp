/*
 * Mixes everything that plays in an OpenAL Soft loopback device, which renders only when asked. A
 * player owns a Voice, which reads its stream in blocks and queues them on an OpenAL source; the
 * one Mixer renders all voices together. Who asks for samples depends on where it is heard: the
 * card's callback, record(), or the world's clock through followClock(). Calls that change a
 * voice's speed or pause catch up with the clock first, so that the time before counts by the old
 * state. The mixer's lock guards the voices and their sources, and it isn't recursive.
 */
#include "engine/sound/speaker.h"
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/sound/sound_player.h"
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <SDL.h>
#include <algorithm>
#include <deque>
#include <dlfcn.h>
#include <mutex>

namespace engine {
namespace {
constexpr int32_t HeardRate = 44100, UnheardRate = 8000; // unheard sound costs next to nothing
constexpr size_t BlockFrames = 4096, BlockCount = 3;     // more than a step of the mixer takes, also when sped up
// 1378 frames a step when heard, 250 when not. At the highest pitch of 4 a step takes 5512 frames
// of a 44100 sound, and three full blocks hold 12288.
constexpr int32_t StepsPerSecond = 32;

template<class Function> Function entry(const char* name) {
    return reinterpret_cast<Function>(alcGetProcAddress(nullptr, name));
}

// The mixer: a device that renders as much as it is asked for. The card asks from its own thread, so everything below
// happens under the lock.
struct Mixer {
    enum class Heard { Nowhere, Card, Recording };

    Mixer() {
        auto open = entry<LPALCLOOPBACKOPENDEVICESOFT>("alcLoopbackOpenDeviceSOFT");
        device = open ? open(nullptr) : nullptr;
        context = device ? alcCreateContext(device, format().data()) : nullptr;
        if (!context || !alcMakeContextCurrent(context)) log::error("sound can't be mixed here");
    }
    ~Mixer() {
        alcMakeContextCurrent(nullptr);
        if (context) alcDestroyContext(context);
        if (device) alcCloseDevice(device);
    }
    // Made at the first use. Each voice holds it too, so it outlives a player that is destroyed
    // later than this static.
    static std::shared_ptr<Mixer>& shared() {
        static auto mixer = std::make_shared<Mixer>();
        return mixer;
    }

    int32_t rate() const { return heard == Heard::Nowhere ? UnheardRate : HeardRate; }
    std::vector<ALCint> format() const {
        return {ALC_FORMAT_TYPE_SOFT,
                ALC_SHORT_SOFT,
                ALC_FORMAT_CHANNELS_SOFT,
                heard == Heard::Nowhere ? ALC_MONO_SOFT : ALC_STEREO_SOFT,
                ALC_FREQUENCY,
                rate(),
                ALC_HRTF_SOFT,
                ALC_FALSE,
                ALC_MAX_AUXILIARY_SENDS, // for effects: there are none, and each voice would keep room for them
                0,
                0};
    }
    // The caller holds the lock. The clock's time starts afresh, so that what the card or a
    // recording played isn't rendered again once nobody hears it.
    void hear(Heard where) {
        if (where == heard) return;
        heard = where;
        clockTime = world().clock.realTime;
        static const auto reset = entry<LPALCRESETDEVICESOFT>("alcResetDeviceSOFT");
        if (device && reset) reset(device, format().data());
    }

    void render(int16_t* out, size_t frames);
    void followClock() { // what nobody hears moves on as soon as somebody asks about it
        if (heard != Heard::Nowhere) return;
        auto now = world().clock.realTime;
        // Taken before the checks, so that time in a pause or with nothing to play is dropped, not
        // made up for later.
        auto passed = std::exchange(clockTime, now);
        if (isPaused || !isBusy()) return;
        // 0.0501 s are 400.8 frames: steps of 250 and 150, and 0.8 stay owed for the next time.
        owed += (now - passed) * rate();
        std::array<int16_t, UnheardRate / StepsPerSecond> unheard;
        while (owed >= 1 && isBusy()) {
            auto frames = std::min(size_t(owed), unheard.size());
            render(unheard.data(), frames);
            owed -= double(frames);
        }
        // What is left after the last end must not push the next sound ahead.
        if (!isBusy()) owed = 0;
    }
    bool isBusy() const;

    std::mutex lock;
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
    Heard heard = Heard::Nowhere;
    std::vector<Voice*> voices;
    double clockTime = world().clock.realTime, owed = 0; // frames that the clock has passed and nobody rendered
    bool isPaused = false;
};
SDL_AudioDeviceID card = 0;
}

// A sound under way: a source that is fed block by block.
struct Voice {
    struct Block {
        ALuint buffer;
        double start; // in the sound
        size_t frames;
    };
    Voice(std::shared_ptr<Mixer> m, std::unique_ptr<SoundStream> s) : mixer(std::move(m)), stream(std::move(s)) {
        std::lock_guard guard(mixer->lock);
        // Before the voice joins, so that earlier time doesn't count for it.
        mixer->followClock();
        // Clears an older error, which would otherwise be taken for this source's.
        alGetError();
        alGenSources(1, &source);
        isBroken = alGetError() != AL_NO_ERROR;
        if (isBroken) return;
        alSourcei(source, AL_SOURCE_RELATIVE, AL_TRUE); // everywhere alike
        mixer->voices.push_back(this);
    }
    ~Voice() {
        std::lock_guard guard(mixer->lock);
        std::erase(mixer->voices, this);
        if (isBroken) return;
        // The source goes first: a buffer can't be deleted while it is queued.
        alDeleteSources(1, &source);
        for (auto& block : blocks) alDeleteBuffers(1, &block.buffer);
    }
    bool isOver() const { return isRead && blocks.empty(); }

    // Takes off the blocks that are through, fills up to three and sets the source going. OpenAL
    // finishes buffers in the order of the queue, so each one taken off is the front of the
    // blocks.
    void feed() {
        ALint heard = 0;
        alGetSourcei(source, AL_BUFFERS_PROCESSED, &heard);
        for (; heard > 0; --heard) {
            ALuint buffer = 0;
            alSourceUnqueueBuffers(source, 1, &buffer);
            alDeleteBuffers(1, &buffer);
            blocks.pop_front();
        }
        while (!isRead && blocks.size() < BlockCount) {
            std::array<int16_t, BlockFrames * 2> samples{};
            Block block{0, stream->time(), 0};
            bool isHeard = mixer->heard != Mixer::Heard::Nowhere;
            // Unheard, the stream only moves on and the block stays silent, but its length is
            // right, so places and ends come out as if it were heard.
            block.frames = stream->read(isHeard ? samples.data() : nullptr, BlockFrames);
            isRead = !block.frames;
            if (isRead) break;
            alGenBuffers(1, &block.buffer);
            alBufferData(block.buffer, AL_FORMAT_STEREO16, samples.data(), ALsizei(block.frames * 4), stream->rate());
            alSourceQueueBuffers(source, 1, &block.buffer);
            blocks.push_back(block);
        }
        ALint state = 0;
        alGetSourcei(source, AL_SOURCE_STATE, &state);
        // A source that ran dry has stopped by itself. With its old blocks taken off it goes on
        // with the new ones.
        if (state != AL_PLAYING && !blocks.empty()) alSourcePlay(source);
    }
    // The offset counts from the front of the queue: at 5000 with full blocks it is 904 frames
    // into the second.
    double time() const {
        ALint frame = 0;
        alGetSourcei(source, AL_SAMPLE_OFFSET, &frame);
        for (auto& block : blocks) {
            if (size_t(frame) < block.frames) return block.start + double(frame) / stream->rate();
            frame -= ALint(block.frames);
        }
        return stream->time();
    }

    std::shared_ptr<Mixer> mixer;
    std::unique_ptr<SoundStream> stream;
    std::deque<Block> blocks;
    ALuint source = 0;
    bool isRead = false, isBroken = false;
    bool isPaused = true; // until its volume is set
};

bool Mixer::isBusy() const {
    return std::ranges::any_of(voices, [](auto voice) { return !voice->isPaused && !voice->isOver(); });
}
// Feeds before every step, as a step must not take more than is queued. The caller holds the lock
// and gives room for one channel when unheard, for two otherwise.
void Mixer::render(int16_t* out, size_t frames) {
    static const auto mix = entry<LPALCRENDERSAMPLESSOFT>("alcRenderSamplesSOFT");
    size_t channels = heard == Heard::Nowhere ? 1 : 2;
    while (frames > 0) {
        auto step = std::min(frames, size_t(rate() / StepsPerSecond));
        for (auto voice : voices) {
            if (!voice->isPaused) voice->feed();
        }
        mix(device, out, ALCsizei(step));
        out += step * channels;
        frames -= step;
    }
    for (auto voice : voices) {
        if (!voice->isPaused) voice->feed(); // so that an end is seen at once
    }
}

// ---- players
void SoundPlayer::play(std::unique_ptr<SoundStream> stream) {
    stop();
    isBroken_ = !stream;
    if (!stream) return;
    voice_ = std::make_shared<Voice>(Mixer::shared(), std::move(stream));
    isBroken_ = voice_->isBroken;
    if (isBroken_) return voice_.reset();
    // The voice starts paused and isPaused() comes last, as it feeds: the first samples already
    // have the right volume and pitch, even if the card asks in between.
    volume(volume_);
    pitch(pitch_);
    isPaused(isPaused_);
}
void SoundPlayer::stop() {
    // Destroys the voice, which takes the lock itself, so the lock must not be held here.
    voice_.reset();
    isBroken_ = false;
}
SoundPlayer::Status SoundPlayer::status() const {
    if (isBroken_) return Status::Error;
    if (!voice_) return Status::Stopped;
    std::lock_guard guard(voice_->mixer->lock);
    voice_->mixer->followClock();
    return voice_->isOver() ? Status::Ended : Status::Playing;
}
double SoundPlayer::time() const {
    if (!voice_) return 0;
    std::lock_guard guard(voice_->mixer->lock);
    voice_->mixer->followClock();
    return voice_->time();
}
void SoundPlayer::isPaused(bool on) {
    isPaused_ = on;
    if (!voice_) return;
    std::lock_guard guard(voice_->mixer->lock);
    voice_->mixer->followClock();
    voice_->isPaused = on;
    if (on)
        alSourcePause(voice_->source);
    else
        voice_->feed();
}
void SoundPlayer::volume(float v) {
    volume_ = v;
    if (!voice_) return;
    std::lock_guard guard(voice_->mixer->lock);
    // volume_ keeps the value as given; only the source gets it clamped.
    alSourcef(voice_->source, AL_GAIN, std::clamp(v, 0.0f, 1.0f));
}
void SoundPlayer::pitch(float speed) {
    pitch_ = speed;
    if (!voice_) return;
    std::lock_guard guard(voice_->mixer->lock);
    voice_->mixer->followClock();
    alSourcef(voice_->source, AL_PITCH, std::clamp(speed, 0.1f, 4.0f));
}

// ---- the speaker
// ALSA writes a dozen lines to the terminal of whoever has no sound card. One is enough.
static void ignoreAlsa(const char*, int, const char*, int, const char*, ...) {}
static void quietAlsa() {
    auto set = reinterpret_cast<int (*)(decltype(&ignoreAlsa))>(dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler"));
    if (set) set(ignoreAlsa);
}
void Speaker::open() {
    if (card) return;
    quietAlsa();
    auto& mixer = *Mixer::shared();
    SDL_AudioSpec wanted{};
    wanted.freq = HeardRate;
    wanted.format = AUDIO_S16SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.callback = [](void* self, Uint8* out, int bytes) {
        auto& asked = *static_cast<Mixer*>(self);
        std::lock_guard guard(asked.lock);
        asked.render(reinterpret_cast<int16_t*>(out), size_t(bytes) / 4);
    };
    wanted.userdata = &mixer;
    // No changes are allowed, so SDL converts where needed and the callback can count on 4 bytes a
    // frame.
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) card = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (!card) return log::warn(std::string("the game plays without sound: ") + SDL_GetError());
    {
        // The device opens paused, so the mixer has the card's format before the first callback.
        std::lock_guard guard(mixer.lock);
        mixer.hear(Mixer::Heard::Card);
    }
    SDL_PauseAudioDevice(card, 0); // without our lock: it waits for the callback
}
void Speaker::close() {
    if (!card) return;
    // Not under the lock, which a callback under way needs to finish.
    SDL_CloseAudioDevice(std::exchange(card, 0)); // waits until it has stopped asking
    std::lock_guard guard(Mixer::shared()->lock);
    Mixer::shared()->hear(Mixer::Heard::Nowhere);
}
void Speaker::isPaused(bool on) {
    // A paused card doesn't ask, so nothing moves. Without one the flag makes followClock() drop
    // the time.
    if (card) return SDL_PauseAudioDevice(card, on);
    auto& mixer = *Mixer::shared();
    std::lock_guard guard(mixer.lock);
    mixer.followClock();
    mixer.isPaused = on;
}
void Speaker::volume(float v) {
    std::lock_guard guard(Mixer::shared()->lock);
    alListenerf(AL_GAIN, std::clamp(v, 0.0f, 1.0f));
}
std::vector<int16_t> Speaker::record(double seconds) {
    auto& mixer = *Mixer::shared();
    std::lock_guard guard(mixer.lock);
    mixer.hear(Mixer::Heard::Recording);
    std::vector<int16_t> out(size_t(seconds * HeardRate) * 2);
    mixer.render(out.data(), out.size() / 2);
    return out;
}
}
