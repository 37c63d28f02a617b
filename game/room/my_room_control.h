#pragma once
// What is open in the player's room: the room itself with its menu, or a page over it, and the ways between them.
//
// Taps that come while something is on its way are dropped. Whoever moves things holds the room meanwhile.
#include "game/common/scene_jump_info.h"
#include "game/room/my_room_page.h"

namespace game {
class MyRoomHelpMenu;
class MyRoomListControl;

class MyRoomControl : public BaseMonoBehaviour {
public:
    static constexpr int32_t DEFAULT_BG_ID = 10400;
    static constexpr const char* DEFAULT_BGM_NAME = "BGM_MYROOM_1";
    static constexpr float SlideTime = 0.2f, Away = 1100; // seconds; units to the right

    Wired<TitleInfoControl> titleInfo;
    Wired<MyRoomListControl> myRoomListCtr; // the menu
    Wired<MyRoomHelpMenu> helpMenu;

    void initMyRoom(Ref<SceneJumpInfo> jump); // a visit begins; a jump leads straight to the archive
    bool resume();                            // after another scene lay over it; false: the screen stays dark
    void quit();
    template<class Page> void Open() { Open(gameObject().getBelow<Page>()); }
    void Open(MyRoomPage* next);
    void Close(); // the open page
    void OnClickBack();
    void GoToTitle();
    void onClickHelp();

    MyRoomPage* page() const { return path.empty() ? nullptr : path.back().get(); } // nothing: the room itself
    GameObject& body() const;                                                       // what slides: a page, or the menu
    Ref<SceneJumpInfo> takeSceneJumpInfo() { return std::exchange(sceneJumpInfo, nullptr); } // it leads there once
    static void slide(GameObject& body, bool isIn);

    std::shared_ptr<void> hold(); // as long as somebody has it, the room takes no taps
    bool isHeld() const { return !held.expired(); }

    static std::string getBgImgName();
    static std::string getChangeMyRoomBgm();
    std::string chosenMusic; // by the player, for this visit
    std::string getMyRoomBgm() const { return chosenMusic.empty() ? getChangeMyRoomBgm() : chosenMusic; }
    COMPONENT(MyRoomControl)

private:
    Task enter(Ptr<MyRoomPage> next);
    Task leave();
    Task tellMissing();
    Task returnToTitle();
    Task readHelp();
    void arrange();
    std::vector<Ptr<MyRoomPage>> path; // the open pages, the lowest first
    std::weak_ptr<void> held;
    Ref<SceneJumpInfo> sceneJumpInfo;
};
}
