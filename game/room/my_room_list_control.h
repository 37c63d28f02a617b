#pragma once
// The menu of the player's room: an entry for each page that wants one, and the way back to the title.
#include "game/room/my_room_page.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
}
namespace game {

class MyRoomMenuEntry : public BaseMonoBehaviour {
public:
    Wired<Sprite> icon;
    Wired<Label> menuNameLb;
    Wired<GameObject> shade; // over an entry that is still closed
    Ptr<MyRoomPage> page;    // nothing: back to the title

    void Setup();
    void OnClickEntry();
    COMPONENT(MyRoomMenuEntry)
};

class MyRoomListControl : public BaseMonoBehaviour {
public:
    Wired<ScrollView> menuListScrollView;
    Wired<Grid> myRoomListGrid;
    Template<MyRoomMenuEntry> entry;
    using Entries = std::map<int32_t, MyRoomPage*>; // by their place; nothing: back to the title
    Entries entries() const;
    static MyRoomPage::Entry entryOf(const MyRoomPage* page);
    void Setup();
    COMPONENT(MyRoomListControl)
};
}
