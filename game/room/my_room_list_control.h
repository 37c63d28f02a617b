#pragma once
// The menu of the player's room. Its entries lead to the pages; some are hidden where this build, or the server, has
// none, and the change of favourite opens with the first chapter.
#include "game/room/my_room_page.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
}
namespace game {

class MyRoomMenuEntry : public BaseMonoBehaviour {
public:
    MyRoomPage::MENUTYPE type{}; // MAIN: back to the title
    Wired<Sprite> icon;
    Wired<Label> menuNameLb;

    void Setup();
    void OnClickEntry();
    COMPONENT(MyRoomMenuEntry)
};

class MyRoomListControl : public BaseMonoBehaviour {
public:
    Wired<ScrollView> menuListScrollView;
    Wired<Grid> myRoomListGrid;
    void Setup();
    COMPONENT(MyRoomListControl)
};
}
