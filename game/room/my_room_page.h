#pragma once
// A page of the player's room, which an entry of its menu or of another page opens.
//
//     struct MusicPage : MyRoomPage { Kind kind() const override { return {MENUTYPE::SOUND_PLAYER, …}; } … };
//     music MusicPage like=Room/Music             in MyRoomScene.txt, anywhere below the root
//
// The object is the page itself. MyRoomControl finds it by its kind and does what all pages share: the title, the slide
// in and out, the back button, and the way back to what lay below. Entries without a page tell the player so.
#include "game/header/title_info_control.h"

namespace game {
class MyRoomControl;

class MyRoomPage : public BaseMonoBehaviour {
public:
    enum class MENUTYPE : int32_t {
        MAIN, // the room itself
        MATERIAL,
        MATERIAL_COLLECTION,
        ITEM,
        PROFILE,
        OPTION,
        NOTICE,
        SERIALCODE,
        CONTINUEDEVICE,
        FAVORITE_CHANGE,
        SOUND_PLAYER,
        MATERIAL_COSTUME,
        BLACKLIST,
        GAME_HELP
    };
    // What of the room is there too. FIGURE: without the room's buttons; BAR: only the menu bar.
    enum class Beside : int32_t { NOTHING, BAR, FIGURE, FIGURE_AND_BUTTONS, ALL };
    struct Kind {
        MENUTYPE type = MENUTYPE::MAIN;
        TitleInfoControl::TitleKind title = TitleInfoControl::TitleKind::MYROOM;
        Beside beside = Beside::NOTHING;
        int32_t titleParam = 0; // of titles that have one
    };
    virtual Kind kind() const { return {}; }

    virtual Task enter() { co_return; }     // fills it; it is shown, but not in place yet. Who throws isn't opened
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
