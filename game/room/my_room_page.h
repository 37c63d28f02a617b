#pragma once
// A page of the player's room, which an entry of its menu or of another page opens.
//
//     class MusicPage : public MyRoomPage { Kind kind() const override { return {TitleKind::SOUND_PLAYER, …}; } … };
//     music MusicPage like=Room/Music             in MyRoomScene.txt, anywhere below the root
//
// The object is the page itself, and kind() all that the room needs to know of it: MyRoomControl does what all pages
// share, the title, the slide in and out, the back button, and the way back to what lay below; the menu and its
// explanations have a row for each page that wants one.
#include "game/header/title_info_control.h"

namespace game {
class MyRoomControl;

class MyRoomPage : public BaseMonoBehaviour {
public:
    using TitleKind = game::TitleKind;
    // What of the room is there too. FIGURE: without the room's buttons; BAR: only the menu bar.
    enum class Beside : int32_t { NOTHING, BAR, FIGURE, FIGURE_AND_BUTTONS, ALL };
    struct Entry {                                            // in the room's menu
        int32_t place = 0;                                    // from 1; 0: it has none
        const char *name = "", *icon = "", *explanation = ""; // two texts, and a picture; not all are explained
    };
    struct Kind {
        TitleKind title = TitleKind::MYROOM;
        Beside beside = Beside::NOTHING;
        Entry entry = {};
        int32_t titleParam = 0; // of titles that have one
    };
    Ptr<Sprite> bgTxtSprite; // lettering behind it
    virtual Kind kind() const { return {}; }
    virtual bool isThere() const { return true; }            // false: this build, or the server, has none
    virtual std::string whatIsMissing() const { return {}; } // tells the player why it isn't open yet

    virtual Task enter() { co_return; }     // fills it, while the player reads LOADING. Who throws isn't opened
    virtual bool goBack() { return false; } // true: the way back led to an earlier part of the page
    virtual Task leave() { co_return; }     // the player has seen enough: stores what he changed
    virtual void returned() {}              // from a page that this one had opened
    virtual bool resume() { return false; } // a scene has left the room; true: the page keeps the screen dark for now
    virtual void quit() {}                  // the room ends while the page is open: there is no time to wait
    virtual void forget() {}                // the visit is over, whether it was open or not: what it kept for it goes
    MyRoomControl& room() const;            // room().Open() leads on, room().Close() back
    COMPONENT(MyRoomPage)
};
}
