/*
 * Plays movies that are written on the spot and compares the controller's frame number with the
 * number painted into the visible picture. The fixture runs a stepped world, so time moves only
 * through frames that the tests ask for, and waits in real time while the clock is held for
 * decoding. The cases cover timing, starting anywhere, pausing and hiding, following the recorded
 * sound, and broken files.
 */
#include "engine/core/test_log.h"
#include "engine/core/world.h"
#include "engine/device/files.h"
#include "engine/movie/movie_controller.h"
#include "engine/movie/write_movie.h"
#include "engine/sound/speaker.h"
#include <cmath>
#include <gtest/gtest.h>

using namespace engine;
using Status = MovieController::Status;

// Each picture tells its number: the upper half in grey steps, the lower half is dark.
static MovieSource numbered(int32_t count) {
    return {.width = 64,
            .height = 48,
            .count = count,
            .draw = [](int32_t number, std::span<uint8_t> y, std::span<uint8_t> u, std::span<uint8_t> v) {
                // Steps of 10 from 40 to 230, wide enough to survive lossy encoding. They repeat
                // every 20 pictures: number 117 gets 40 + 17 * 10 = 210.
                std::ranges::fill(y.first(y.size() / 2), uint8_t(40 + number % 20 * 10));
                std::ranges::fill(y.subspan(y.size() / 2), uint8_t(16));
                std::ranges::fill(u, uint8_t(128));
                std::ranges::fill(v, uint8_t(128));
            }};
}

struct Movies : testing::Test {
    std::string path = files::dataFolder() / "story.usm"; // what it is called says nothing about its form
    GameObject& scene = world().addRoot(new GameObject("scene"));
    MovieController& movie = scene.add<MovieController>();
    Movies() { world().isStepped = true; }
    ~Movies() override { world().clear(); }

    static void step(double seconds) { // as a stepped game runs: what is due comes first
        // The small allowance keeps summed sixtieths that fall just short from causing an extra
        // frame.
        auto until = world().clock.realTime + seconds - 1e-6;
        while (world().clock.realTime < until || world().clock.isHeld()) {
            // Gives the decoding thread time; the frames go on meanwhile, so that what has arrived
            // can be taken up.
            if (world().clock.isHeld()) std::this_thread::sleep_for(std::chrono::microseconds(200));
            world().frame(1.0 / 60);
        }
    }
    void open(const MovieSource& source) {
        files::write(path, "");
        writeMovie(path, source);
        ASSERT_TRUE(movie.file(path));
    }
    int32_t seen() { // the number that the picture shows
        auto pixels = movie.material()->mainTexture()->pixels();
        EXPECT_EQ(pixels.width, 64);
        EXPECT_EQ(pixels.height, 48);
        EXPECT_LT(pixels.rgba[4 * 64 * 4], 8) << "the lower rows come first";
        // Row 40 of 48 lies in the bright half, as rows count from below. This undoes the widening
        // from 16..235 to 0..255: a grey of 210 is stored as about 226, and 226 * 219 / 255 + 16
        // is again 210, which gives 17.
        double brightness = pixels.rgba[40 * 64 * 4] * 219.0 / 255 + 16;
        return int32_t(std::lround((brightness - 40) / 10));
    }
};

TEST_F(Movies, ShowsEachPictureInItsTime) {
    open(numbered(60));
    EXPECT_EQ(movie.frame(), -1);
    movie.prepare();
    EXPECT_EQ(movie.status(), Status::Preparing);
    step(0.02);
    EXPECT_EQ(movie.status(), Status::Ready);
    EXPECT_EQ(movie.frameCount(), 60);
    EXPECT_DOUBLE_EQ(movie.frameRate(), 30);
    movie.play();
    auto start = world().clock.realTime;
    world().frame(0);
    EXPECT_EQ(movie.status(), Status::Playing);
    while (movie.status() == Status::Playing) {
        // The allowance keeps a time that falls just short of a picture's start from counting as
        // the one before.
        auto expected = int32_t((world().clock.realTime - start) * 30 + 1e-3);
        ASSERT_EQ(movie.frame(), std::min(expected, 59));
        ASSERT_EQ(seen(), movie.frame() % 20);
        step(1.0 / 60);
    }
    EXPECT_EQ(movie.status(), Status::Ended);
    EXPECT_NEAR(world().clock.realTime - start, 2, 0.02);
    movie.play(); // again
    step(1);
    EXPECT_EQ(movie.frame(), 30);
    movie.stop();
    EXPECT_EQ(movie.status(), Status::Stopped);
    EXPECT_EQ(movie.frame(), -1);
}

TEST_F(Movies, StartsAtAnyPictureAndStandsStillWhilePausedOrHidden) {
    auto source = numbered(300); // key pictures are 250 apart
    source.sound = [](double) { return 0.1f; };
    source.soundLength = 10;
    open(source);
    // Just after a key picture, far from one, just after the second one, and the very last
    // picture.
    for (auto first : {1, 117, 251, 299}) {
        movie.stop();
        movie.startAt(first);
        movie.isPaused(true);
        movie.play();
        step(0.1);
        EXPECT_EQ(movie.status(), Status::Playing);
        EXPECT_EQ(movie.frame(), first);
        EXPECT_EQ(seen(), first % 20);
    }
    movie.startAt(100);
    movie.play();
    step(0.1);
    movie.isPaused(false);
    step(0.5);
    // 100 + 0.5 s * 30. The three hidden seconds below would add 90 pictures if they counted; only
    // the half second after them does, giving 130.
    EXPECT_NEAR(movie.frame(), 115, 1);
    scene.isActive(false);
    step(3);
    scene.isActive(true);
    step(0.5);
    EXPECT_NEAR(movie.frame(), 130, 2);

    movie.startAt(5000); // behind the end: the last one
    movie.play();
    step(0.1);
    EXPECT_EQ(movie.status(), Status::Ended);
    EXPECT_EQ(movie.frame(), 299);
}

TEST_F(Movies, PicturesFollowTheSound) {
    auto source = numbered(30);
    source.soundLength = 2; // longer than the pictures
    source.sound = [](double time) { return float(std::sin(time * 3000)) * (time < 0.5 ? 0.1f : 0.6f); };
    open(source);
    Speaker::record(0); // from now on only this moves the sound
    movie.play();
    step(0.02);
    auto loudness = [](const std::vector<int16_t>& samples) {
        double sum = 0;
        for (auto sample : samples) sum += double(sample) * sample;
        return std::sqrt(sum / double(samples.size())) / 32768;
    };
    // A sine's effective loudness is its amplitude / sqrt(2). The first 0.45 s are quiet; the next
    // 0.1 s, which contain the change at 0.5, are thrown away.
    EXPECT_NEAR(loudness(Speaker::record(0.45)), 0.1 / std::sqrt(2), 0.02);
    Speaker::record(0.1);
    EXPECT_NEAR(loudness(Speaker::record(0.25)), 0.6 / std::sqrt(2), 0.05);
    step(0.02);
    // 0.45 + 0.1 + 0.25 = 0.8 s of sound were taken, and 0.8 * 30 = 24.
    EXPECT_NEAR(movie.frame(), 24, 1);
    Speaker::record(0.5);
    step(0.1);
    // At 1.3 s the pictures are over, but the sound lasts 2 s, so the last picture stays.
    EXPECT_EQ(movie.frame(), 29);
    EXPECT_EQ(movie.status(), Status::Playing) << "the sound isn't over";
    Speaker::record(1);
    step(0.1);
    EXPECT_EQ(movie.status(), Status::Ended);

    // Picture 20 is at 0.67 s, already in the loud part.
    movie.startAt(20); // the sound starts there too
    movie.play();
    step(0.02);
    EXPECT_NEAR(loudness(Speaker::record(0.3)), 0.6 / std::sqrt(2), 0.05);
}

TEST_F(Movies, BadFilesEnd) {
    EXPECT_FALSE(movie.file(path + "-missing"));
    movie.play();
    EXPECT_EQ(movie.status(), Status::Error);

    open(numbered(60));
    auto whole = *files::read(path);
    auto playThrough = [&](const std::string& bytes) {
        files::write(path, bytes);
        movie.file(path);
        movie.play();
        // At most 5 s for a movie of 2 s, so a hang fails instead of blocking. The comparison
        // relies on Ended and Error being the last values of Status.
        for (int32_t i = 0; i < 300 && movie.status() < Status::Ended; ++i) step(1.0 / 60);
        return movie.status();
    };
    EXPECT_EQ(playThrough(""), Status::Error);
    EXPECT_EQ(playThrough("#EXTM3U\n#EXTINF:1,\n/etc/passwd\n"), Status::Error) << "a list of other files";
    auto damaged = whole; // in the middle of the pictures; the index is at the end
    for (size_t i = whole.size() / 4; i < whole.size() / 2; ++i) damaged[i] = char(i * 7);
    EXPECT_EQ(playThrough(damaged), Status::Ended);
    EXPECT_EQ(playThrough(whole), Status::Ended);

    movie.play(); // and goes while it is being opened
    scene.add<MovieController>().file(path);
    // The reference movie is dead from here on. The clock must not stay held for a controller that
    // is gone.
    destroyNow(&movie);
    step(0.1);
    EXPECT_FALSE(world().clock.isHeld());
}
