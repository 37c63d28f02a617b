#pragma once
// The page with the player's options, and what he can start there: the download of everything at once.
#include "game/room/my_room_page.h"

namespace engine {
class Grid;
class ScrollView;
}
namespace game {

class SetGameOptionComponent : public MyRoomPage {
public:
    Wired<ScrollView> optionScroll;
    Wired<Grid> rows;

    Kind kind() const override {
        return {TitleKind::GAMEOPTION, {}, {7, "MYROOM_MENU_NAME_6", "img_myroom_6", "MYROOM_HELP_OPTION_EXPLANATION"}};
    }
    Task enter() override;
    Task leave() override;
    void quit() override;
    void OnClickBlacklist();
    COMPONENT(SetGameOptionComponent)

private:
    void reflectionGameOption(std::function<void()> stored);
};

// Fetches all that this device hasn't got yet. The player is told how much it is, sees how far it is, and may stop it:
// the next one goes on from there.
class FullDownloadControl : public BaseMonoBehaviour {
public:
    void OnClickFullDl();
    COMPONENT(FullDownloadControl)

private:
    Task download();
};
}
