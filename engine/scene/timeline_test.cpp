/*
 * Plays one small layout in steps of 0.1 seconds and compares the calls with the order expected. A
 * Note writes the name of its object and the call it got, and took() hands over what was written
 * since it was last asked. The layout lists late before first and binds one track to an object
 * that isn't there, so sorting and skipping are tested along the way.
 */
#include "engine/scene/test_parts.h"
#include "engine/scene/timeline.h"

using namespace engine;

struct Note : TimelineEvent {
    bool pauses = false;
    void tell(const std::string& what) { say(gameObject().name() + "." + what); }
    void fire() override {
        // target() needs no check here: the timeline tells nothing to an event without one.
        tell("fire" + target()->name());
        if (pauses) timeline()->pause();
    }
    // In tenths of a second, rounded: 0.05 is written as 1.
    void process(float seconds) override { tell(std::to_string(std::lround(seconds * 10))); }
    void end() override { tell("end"); }
    void stop() override { tell("stop"); }
    void undo() override { tell("undo"); }
    void pause() override { tell("pause"); }
    void resume() override { tell("resume"); }
    COMPONENT(Note)
};
FIELDS(Note, pauses)

struct Timelines : CleanWorld {
    GameObject& scene = world().addRoot(&buildTree(readLayout("Component\n"
                                                              "  Actors off\n"
                                                              "    A\n"
                                                              "    B\n"
                                                              "  show Timeline\n"
                                                              "    one TimelineTrack path=/scene/Actors/A\n"
                                                              "      late Note at=0.35 length=0.1\n"
                                                              "      first Note at=0.1 length=0.2\n"
                                                              "    two TimelineTrack path=/scene/Actors/B\n"
                                                              "      spot Note at=0.2\n"
                                                              "    three TimelineTrack path=/scene/Actors/Gone\n"
                                                              "      never Note at=0.2\n",
                                                              "scene"),
                                                   "scene"));
    Timeline& show = *scene.child("show")->get<Timeline>();
};

TEST_F(Timelines, NothingBeginsOnAHiddenTrack) {
    show.tracks()[0]->gameObject().isActive(false);
    show.play();
    frames(6);
    EXPECT_EQ(took(), "spot.fireB ");
}
TEST_F(Timelines, EventsActOnTheirTracksObjects) {
    EXPECT_FLOAT_EQ(show.duration(), 0.45f);
    show.onFinished.add([&] { say("finished" + std::to_string(show.isPlaying())); });
    // Takes the place of the path to B, so spot fires for Actors.
    show.tracks()[1]->target(scene.child("Actors"));
    show.play();
    frames(2);
    EXPECT_EQ(took(), "first.fireA first.0 first.1 spot.fireActors ");
    show.pause();
    frames(2);
    show.play();
    frames(4);
    // late.1 comes twice: at 0.4 it has run for 0.05 seconds, and the last step is cut to the end
    // at 0.45, where it has run for 0.1.
    EXPECT_EQ(took(), "first.pause first.resume first.2 first.end late.fireA late.1 late.1 late.end finished0 ");
    EXPECT_TRUE(show.isComplete());
    show.play();
    EXPECT_EQ(took(), "late.undo spot.undo first.undo ");
    frames(1);
    show.stop();
    EXPECT_EQ(took(), "first.fireA first.0 first.stop ");
}

TEST_F(Timelines, JumpAndWaitForAnEventThatPauses) {
    show.time(0.4f);
    // first begins at 0.1 and is 0.2 long, so the jump gives it one process() with 0.2 rather than
    // 0.3.
    EXPECT_EQ(took(), "first.fireA first.2 first.end spot.fireB late.fireA late.1 ");
    show.time(0.15f);
    // first began before 0.15 and keeps its stage, so it isn't undone.
    EXPECT_EQ(took(), "late.undo spot.undo ");
    // Sorted, spot comes second: never has the same time but stands later in the layout.
    static_cast<Note*>(show.events()[1])->pauses = true; // as one that waits for something to load
    show.play();
    took();
    frames(3);
    EXPECT_EQ(took(), "spot.fireB spot.pause ");
    EXPECT_FLOAT_EQ(show.time(), 0.2f);
    show.play();
    frames(2);
    EXPECT_EQ(took(), "spot.resume late.fireA late.1 ");
}
