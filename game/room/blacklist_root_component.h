#pragma once
// Whom the player doesn't want to hear of any more. One tab lists those whose friendship he has turned down, where he
// can block them; the other one those he has blocked.
#include "game/room/my_room_page.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
class FriendIconComponent;
struct OtherUserGameEntity;

struct UnwantedPlayer {
    Ref<OtherUserGameEntity> player;
    int64_t since = 0; // refused or blocked
};
struct BlacklistListViewItem : ListViewItem, UnwantedPlayer {
    BlacklistListViewItem(int32_t index, UnwantedPlayer unwanted, bool isBlocked)
        : ListViewItem(index),
          UnwantedPlayer(std::move(unwanted)),
          isBlocked(isBlocked) {}
    bool isBlocked;
};
class BlacklistListViewObject : public ListViewObject {
public:
    Wired<FriendIconComponent> friendIcon;
    Wired<Label> operationLabel;
    Wired<GameObject> endSpace; // behind the last of many
    void OnClickOperation();
    COMPONENT(BlacklistListViewObject)
};
class BlacklistListViewManager : public ListViewManager {
public:
    std::function<void(const BlacklistListViewItem& row)> onOperation;
    void CreateList(const std::vector<UnwantedPlayer>& players, bool isBlocked);
    COMPONENT(BlacklistListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
};

class BlacklistRootComponent : public MyRoomPage {
public:
    enum class MODE : int32_t { FRIEND_HISTORY, BLACKLIST };
    Wired<BlacklistListViewManager> listViewManager;
    Wired<Sprite> friendHistoryTabButton, blackListTabButton;
    Wired<Label> registCntLabel, listExplanationLabel, helpLabel;

    Kind kind() const override { return {TitleKind::BLACKLIST, Beside::BAR}; }
    Task enter() override;
    Task leave() override;
    void clickFriendHistoryTabButton() { changeTab(MODE::FRIEND_HISTORY); }
    void clickBlacklistTabButton() { changeTab(MODE::BLACKLIST); }
    COMPONENT(BlacklistRootComponent)

private:
    void changeTab(MODE mode);
    void modeChange(MODE mode);
    Task change(Ref<OtherUserGameEntity> player, bool isBlocked);
    bool hasRoom() const;                 // else the player is told
    std::vector<int64_t> friendOfferList; // who waits for his answer now
};
}
