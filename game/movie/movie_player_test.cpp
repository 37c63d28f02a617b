// Movies over the screen: their end, their captions, and the panel that leads elsewhere in them.
#include "engine/device/files.h"
#include "engine/movie/write_movie.h"
#include "engine/view/bars.h"
#include "engine/view/button.h"
#include "engine/view/texture_widget.h"
#include "game/movie/cri_movie_control.h"
#include "game/movie/cri_movie_player.h"
#include "game/ui/common/test_hub.h"
#include "game/userdata/test_player.h"

using namespace game;

namespace {
// The constructor writes the movie anew for each test, and `player` is the one that play() started
// last. Time is stepped, so nothing moves on until run() is called.
struct MoviePlayerTest : HubTest, TestPlayer {
    std::string path = files::dataFolder() / "Movie@story.usm";
    CRIMoviePlayer* player = nullptr;

    MoviePlayerTest() { // forty seconds, a picture each half
        world().isStepped = true;
        files::write(path, "");
        writeMovie(path,
                   {.width = 32, .height = 16, .rate = 2, .count = 80, .draw = [](int32_t, auto y, auto u, auto v) {
                        std::ranges::fill(y, uint8_t(90));
                        std::ranges::fill(u, uint8_t(128));
                        std::ranges::fill(v, uint8_t(128));
                    }});
    }
    void run(double seconds) {
        // The end is measured by the world's real time, not by a count of frames. While the clock
        // is held, a round sleeps before its frame so that the loop doesn't spin.
        for (auto until = world().clock.realTime + seconds; world().clock.realTime < until;) {
            if (world().clock.isHeld()) std::this_thread::sleep_for(std::chrono::microseconds(200));
            world().frame(1.0 / 30);
        }
    }
    void play(CRIMoviePlayer::Options options) {
        player = CRIMoviePlayer::Play(path, options, say("over"));
        ASSERT_TRUE(player);
        // Long enough to get past the preparation and past a caption that is due after one second.
        run(1.5);
        EXPECT_TRUE(player->IsPlaying());
        EXPECT_TRUE(player->texture->material());
    }
    std::string caption() { return player->gameObject().child("Label")->get<Label>()->text(); }
};
}

TEST_F(MoviePlayerTest, ShowsItsCaptionsAndTellsItsEndOnce) {
    // The delays add up: "first" is due at 1 second, "second" at 1 + 4 = 5, and it stays 3 more,
    // until 8. The checks fall at about 1.5, 5.5 and 9.5 seconds.
    rows(R"("mstMovieTalk":[{"id":"story","talkText":"1:first@4:second"}])");
    play({});
    EXPECT_EQ(caption(), "first");
    run(4);
    EXPECT_EQ(caption(), "second");
    run(4);
    EXPECT_EQ(caption(), "");
    EXPECT_TRUE(took().empty());
    // Makes 41.5 seconds in all, past the movie's 80 / 2 = 40.
    run(32);
    EXPECT_EQ(took(), Lines{"over"});
    EXPECT_FALSE(world().find<CRIMoviePlayer>());
}
TEST_F(MoviePlayerTest, EndsWithANewStartOfTheGame) {
    play({});
    hub.Reboot();
    run(0.1);
    EXPECT_FALSE(world().find<CRIMoviePlayer>());
    EXPECT_TRUE(took().empty()) << "whoever waited is gone";
}
TEST_F(MoviePlayerTest, AnUnreadableMovieIsOver) {
    files::write(path, "no movie");
    for (auto& file : {path, std::string("nowhere"), std::string()}) {
        CRIMoviePlayer::Play(file, {}, say("over"));
        run(1);
        EXPECT_EQ(took(), Lines{"over"}) << file;
    }
}
TEST_F(MoviePlayerTest, OneThatMakesRoomLeavesTheNextItsCover) {
    play({.isBeside = true});
    EXPECT_TRUE(hub.IsLoadMode(ConnectMark::Mode::DEFAULT));
    // Started directly and not through play(), so `player` still points to the first movie, which
    // the next line ends.
    CRIMoviePlayer::Play(path, {}, {});
    player->EndCallBack();
    for (double time : {0.1, 2.0}) {
        run(time);
        EXPECT_TRUE(hub.IsLoadMode(ConnectMark::Mode::MASK)) << time;
    }
}
TEST_F(MoviePlayerTest, ATapEndsItOrOpensThePanel) {
    play({.isCanSkip = true});
    player->touch->OnClick();
    run(0.5);
    EXPECT_EQ(took(), Lines{"over"});

    // With the panel allowed, the same tap opens it and no longer ends the movie, though isCanSkip
    // is set.
    play({.isCanSkip = true, .isCanControl = true});
    auto& panel = *player->control;
    player->touch->gameObject().send("OnClick");
    run(1);
    EXPECT_EQ(panel.status, CRIMovieControl::Status::Opened);
    EXPECT_EQ(panel.endTime->text(), "0:40");
    // About 2.5 seconds have played by now, so 0:12 means a jump of some ten seconds.
    panel.OnClickForwardButton();
    run(0.3);
    EXPECT_EQ(panel.nowTime->text(), "0:12");
    panel.OnClickPauseButton();
    panel.OnPressDownSeekBar();
    // The far end of the bar is the last of 80 pictures, number 79 counted from 0. The pause from
    // before the drag holds it there, so "over" comes only with the end button.
    panel.seekBar->value(1);
    panel.OnPressUpSeekBar();
    run(5);
    EXPECT_EQ(player->frame(), 79) << "paused as before";
    EXPECT_EQ(panel.status, CRIMovieControl::Status::Closed);
    EXPECT_TRUE(took().empty());
    panel.OnClickEndButton();
    run(0.3);
    EXPECT_EQ(took(), Lines{"over"});
}
