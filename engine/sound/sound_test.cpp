/*
 * Checks players, speaker and clips with sounds that are made on the spot, so no sound files or
 * sound card are needed. wait() lets the world's clock run, which moves sounds only while nobody
 * hears them; record() takes that over until the card is opened and closed again. The mixer is
 * shared, so the order matters: a test that counts on wait() fails right after one that recorded,
 * and the speaker's volume stays as it was last set.
 */
#include "engine/core/world.h"
#include "engine/sound/audio_clip.h"
#include "engine/sound/sound_player.h"
#include "engine/sound/speaker.h"
#include "engine/sound/write_ogg.h"
#include <cmath>
#include <gtest/gtest.h>

using namespace engine;
using Status = SoundPlayer::Status;

// A tone that is twice as loud in its second half.
static auto makeTone(double seconds, std::map<std::string, std::string> tags = {}) {
    std::vector<float> samples(size_t(seconds * 44100) * 2);
    // Both samples of a frame are alike, as i / 2 is a whole number. 0.06 a frame is about 421 Hz
    // at 44100.
    for (size_t i = 0; i < samples.size(); ++i)
        samples[i] = (i < samples.size() / 2 ? 0.3f : 0.6f) * float(std::sin(double(i / 2) * 0.06));
    return std::make_shared<std::string>(writeOgg(samples, 44100, tags));
}
static void wait(double seconds) {
    for (int32_t i = 0; i < 10; ++i) world().frame(seconds / 10);
}

TEST(SoundPlayer, FollowsTheWorldsClock) {
    auto tone = makeTone(1);
    SoundPlayer player;
    EXPECT_EQ(player.status(), Status::Stopped);
    player.play(openOgg(tone));
    wait(0.5);
    EXPECT_EQ(player.status(), Status::Playing);
    EXPECT_NEAR(player.time(), 0.5, 0.05);
    player.isPaused(true);
    wait(3);
    EXPECT_NEAR(player.time(), 0.5, 0.05);
    player.isPaused(false);
    wait(0.4);
    EXPECT_EQ(player.status(), Status::Playing);
    // 0.5 + 0.4 + 0.2 is past the tone's one second; the 3 s of the pause don't count.
    wait(0.2);
    EXPECT_EQ(player.status(), Status::Ended);

    player.pitch(2);
    player.play(openOgg(tone, 0.4));
    EXPECT_NEAR(player.time(), 0.4, 0.01);
    wait(0.2);
    EXPECT_NEAR(player.time(), 0.8, 0.05);
    wait(0.15);
    EXPECT_EQ(player.status(), Status::Ended);
    player.stop();
    EXPECT_EQ(player.status(), Status::Stopped);
    player.play(nullptr);
    EXPECT_EQ(player.status(), Status::Error);
}

TEST(SoundPlayer, GoesRoundWhereItsFileSays) {
    SoundPlayer player;
    player.play(openOgg(makeTone(1, {{"LOOPSTART", "11025"}, {"LOOPLENGTH", "22050"}}))); // 0.25 s to 0.75 s
    // After 0.75 s it first jumps back. The other 100.15 s are 200 rounds of 0.5 s and 0.15 s
    // more, so it stands at 0.25 + 0.15 = 0.4.
    wait(100.9);
    EXPECT_EQ(player.status(), Status::Playing);
    EXPECT_NEAR(player.time(), 0.4, 0.05);

    for (auto tags :
         {std::map<std::string, std::string>{{"LOOPLENGTH", "-5"}}, {{"LOOPLENGTH", "99999999999999999999"}}}) {
        player.play(openOgg(makeTone(0.1, tags)));
        wait(0.2);
        EXPECT_EQ(player.status(), Status::Ended);
    }
}

// Root mean square, where 1 is full scale; a sine of height 0.3 gives 0.3 / sqrt(2), about 0.21.
static double loudness(const std::vector<int16_t>& samples) {
    double sum = 0;
    for (auto sample : samples) sum += double(sample) * sample;
    return std::sqrt(sum / double(samples.size())) / 32768;
}

TEST(Speaker, MixesWhatPlays) {
    auto tone = makeTone(1);
    SoundPlayer first, second;
    // Makes the mixer heard before anything plays. play() fills three blocks at once, and unheard
    // ones would be silent: 12288 frames, about 0.28 s.
    Speaker::record(0);
    first.play(openOgg(tone));
    EXPECT_NEAR(loudness(Speaker::record(0.5)), 0.3 / std::sqrt(2), 0.02);
    EXPECT_NEAR(loudness(Speaker::record(0.25)), 0.6 / std::sqrt(2), 0.02);
    first.volume(0.5);
    EXPECT_NEAR(loudness(Speaker::record(0.2)), 0.3 / std::sqrt(2), 0.03);
    first.stop();
    Speaker::record(0.1); // a stopped sound dies away over a few samples
    EXPECT_LT(loudness(Speaker::record(0.2)), 0.001);

    // Begins in the loud half: 0.6 times the speaker's 0.5 is 0.3.
    second.play(openOgg(tone, 0.5));
    Speaker::volume(0.5);
    Speaker::record(0.1);
    EXPECT_NEAR(loudness(Speaker::record(0.2)), 0.3 / std::sqrt(2), 0.03);
}

TEST(Speaker, PlaysThroughACard) {
    setenv("SDL_AUDIODRIVER", "dummy", 1); // asks for samples like a real one
    Speaker::open();
    SoundPlayer player;
    player.play(openOgg(makeTone(0.1)));
    EXPECT_EQ(player.status(), Status::Playing);
    auto start = std::chrono::steady_clock::now();
    while (player.status() == Status::Playing && std::chrono::steady_clock::now() < start + std::chrono::seconds(5))
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_EQ(player.status(), Status::Ended);
    player.play(openOgg(makeTone(0.1)));
    Speaker::close(); // the rest plays unheard
    wait(0.2);
    EXPECT_EQ(player.status(), Status::Ended);
}

TEST(AudioClip, ReadsFilesAndSamples) {
    std::vector<float> samples(22050, 0.5f);
    // The length is given because the text holds zero bytes.
    std::string wave("RIFF\x2c\0\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x40\x1f\0\0\x80\x3e\0\0\2\0\x10\0data\x08\0\0\0", 44);
    for (auto& clip : {AudioClip::fromFile(*makeTone(0.5), "tone"), AudioClip::fromSamples(samples, 44100, "flat")}) {
        ASSERT_TRUE(clip);
        EXPECT_NEAR(clip->length(), 0.5, 0.01);
        EXPECT_EQ(clip->open(0.25)->read(nullptr, 99999), 11025u);
    }
    auto short_ = AudioClip::fromFile(wave + "12345678", "wave"); // four samples, 8000 a second
    ASSERT_TRUE(short_);
    EXPECT_NEAR(short_->length(), 0.0005, 0.0002);
    EXPECT_FALSE(AudioClip::fromFile("neither", "none"));
}
