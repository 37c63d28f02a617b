#pragma once
// For tests that play: the whole client, from its first frame, against a sample server of its own. A journey has what a
// player has, a finger, keys and eyes, and calls nothing of the game.
//
//     TEST_F(Journey, ThePlayerNamesHisParty) {
//         enterHub();             // a new player, who has a name and has read the news
//         tap("menuButton");      // an object, by its name or the end of its path: "CommonConfirmDialog/DecideButton"
//         tap("編成");            // or a text that stands there
//         tap("nameInput");
//         type("晨星");
//         pressBack();            // the phone's key
//         see("晨星");            // waits until it is there
//         show("party");          // keeps a picture, with JOURNEY_PICTURES=FOLDER
//     }
//
// A name in a path may be an object's or one of its classes'; steps between may be left out. Every act waits until what
// it means is seen, stands still and nothing lies in front of it. If that takes more than 20 s of the game's time, the
// journey ends there, tells what lay in front and what could be touched instead, and leaves a picture in /tmp.
//
// What the player should find there is prepared on the server: become(…), or the sample world itself. Journeys run
// at 30 frames a second with a finger and at 60 with a mouse, half of them each; JOURNEY_FRAMES=60 makes all the same,
// JOURNEY_SIZE=640x360 shapes the screen. With JOURNEY_LINE=0.8 every answer of a server comes so many seconds of the
// game's time late; else it costs none. LARGE_WORLD=FOLDER plays in the world that make_large_world made there.
#include "journeys/covers_watch.h"
#include "journeys/scroll_watch.h"
#include "journeys/switch_watch.h"
#include "journeys/tap_watch.h"
#include "journeys/wait_watch.h"
#include "journeys/words_watch.h"
#include "server/call.h"
#include "server/sample_server.h"
#include <gtest/gtest.h>
#include <source_location>

namespace journeys {
using namespace engine;

void haveWon(server::Player& player, const std::vector<int64_t>& quests); // each once; for become()
void brightenLamp(server::Player& player, int64_t level); // the guide's, which opens the road; for become()

struct Journey : testing::Test {
    using Line = std::source_location;
    server::SampleServer server;

    explicit Journey(server::Options options = {});
    ~Journey() override;

    // ---- acts
    void open();           // starts the client
    void restart();        // ends it and starts it anew, as far as a process can
    void killAndRestart(); // and it had no time to keep anything
    void enterHub(Line line = Line::current());
    void comeBack(Line line = Line::current()); // from the title to the hub, on any later day: restart(); comeBack();
    void enterName(Line line = Line::current());
    // What he owns becomes another, as after some weeks: changes it on the server and starts anew.
    void become(std::function<void(server::Player&)> change, Line line = Line::current());
    // Lets the server's rules act on him, which he learns with the next start: onServer([](server::Call& call) { … });
    template<class F> void onServer(F act) {
        server.look([&](server::World& world) {
            game::wire::Fields none;
            auto& player = *world.players().front();
            server::Call call{none, world, world.master(), player, world.now()};
            act(call);
            player.takeChanges();
        });
    }
    void readNews(Line line = Line::current());    // closes what the hub tells, until its list can be touched
    void returnToHub(Line line = Line::current()); // from wherever he is, by its buttons and the back key
    void skipStory(Line line = Line::current());
    void tap(const std::string& what, Line line = Line::current());
    void tap(GameObject& object, Line line = Line::current());
    void tap(const std::function<GameObject*()>& look, const std::string& what, Line line = Line::current());
    bool tapIfOpen(const std::string& what); // at once, when nothing lies in front; for what may come or go
    bool tapIfOpen(GameObject* object);
    void tapAt(Vec2 units) { looksAndTaps(units); } // from the middle of the screen
    // Without a look between the taps: the second one, too, goes to where it was.
    void tapTwice(const std::string& what, Vec2 aside = {}, double pause = 0.1, Line line = Line::current());
    void hold(const std::string& what, double seconds = 1.2, Line line = Line::current());
    void drag(Vec2 from, Vec2 to, double seconds = 0.3, double held = 0); // which he first holds for so long
    void dragOnto(const std::string& what, const std::string& place, Line line = Line::current());
    void pinch(float from, float to, double seconds = 0.4); // two fingers, so far apart, about the middle
    void type(const std::string& text);
    void pressBack();
    void wait(double seconds); // of the game's time, and as long as it says that it loads

    // ---- looks
    void see(const std::string& what, Line line = Line::current());       // waits for it
    void seeNoMore(const std::string& what, Line line = Line::current()); // waits until it has gone
    bool sees(const std::string& what) { return find(what) != nullptr; }
    bool canTouch(const std::string& what); // now: nothing lies in front
    static bool isOpen(const GameObject& object);
    std::string read(const std::string& what); // a label's text, nothing when it isn't seen
    std::string heading();                     // the word that is painted at the top of the screen
    float fullness(const std::string& bar);    // as it is drawn, from the left: 0 to 1; below 0 from the right
    static float fullness(const GameObject& bar);
    static int64_t numberIn(const std::string& text); // its digits, whatever stands between them
    static float shareIn(const std::string& text);    // "5,200/6,500": 0.8
    GameObject* find(const std::string& what); // of several the one that can be touched, else the first; or nothing
    std::vector<GameObject*> all(const std::string& what); // that are seen, in the order of the tree
    std::vector<GameObject*> touchable(); // whatever the finger can reach now, by the middles of their colliders
    void waitForScene(const std::string& name, Line line = Line::current()); // until it has faded in
    void waitUntil(std::function<bool()> isSo, const std::string& what, Line line = Line::current(),
                   double patience = 20);
    static Vec2 placeOf(const GameObject& object); // where a finger would touch it
    void show(const std::string& name);
    void showNow(const std::string& name); // also while all moves

    // ---- what the tables say, so that no journey repeats a name or a figure that may change
    server::Row rowOf(std::string_view table, server::MasterData::Columns key);
    server::Row rowOf(std::string_view table, int64_t id) { return rowOf(table, {{"id", id}}); }
    std::string nameOf(std::string_view table, int64_t id) { return rowOf(table, id).text("name"); }
    std::string item(int64_t id) { return nameOf("mstItem", id); }
    int64_t constant(const std::string& name);
    int64_t stonesIn(int64_t pack); // when it is bought for the first time
    std::string pack(int64_t id) { return std::to_string(stonesIn(id)) + "顆"; }
    int64_t levelCap(int64_t svtId, int64_t stage = 0) {
        return rowOf("mstSvtLimit", {{"svtId", svtId}, {"limitCount", stage}})["lvMax"];
    }
    int64_t column(std::string_view table, const server::Player::Key& key,
                   std::string_view name); // of the player's own
    [[noreturn]] void fail(const std::string& why, Line line = Line::current());

protected:
    virtual std::string lately() { return {}; } // what a failure tells of the steps before
    virtual void frame();
    void passCard(); // he has read the card that is shown while the game loads
    Vec2 reach(const std::function<GameObject*()>& look, const std::string& what, Line line);
    bool looksAndTaps(Vec2 units); // what has only just come; not when it goes again meanwhile
    double frameTime = 1.0 / 30;
    bool isMouse = false;
    int32_t fingers = 1;           // that tap at once: each is heard
    bool areAllSoundsThere = true; // no: a download has failed
    bool takesDownloads = false;   // he agrees at once when the game asks
    bool looksOn = true;           // and tells what is wrong with covers, lists, taps and words

private:
    void lookAtWords();
    void hear(const std::string& sheet, const std::string& cue, bool isThere);
    std::set<std::string> heard, told; // interface sounds in this frame; what was wrong
    CoversWatch covers;
    ScrollWatch scrolls;
    SwitchWatch switches;
    TapWatch taps;
    WaitWatch waits;
    WordsWatch words;
};
}
