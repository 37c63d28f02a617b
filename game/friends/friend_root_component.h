#pragma once
// The screen of friends: those whom the player has and follows, who asks for his friendship and whom he has asked, and
// the search for somebody by his code.
//
// Locks and hidden messages change on the screen first. They are stored before the player goes on by whatever way: to
// another tab, back, by the menu bar, or with a request that builds the list anew. When the server refuses them he sees
// them jump back and stays; the next try leads on.
#include "game/common/per_player.h"
#include "game/common/scene_root_component.h"
#include "game/friends/friend_operation_item_list_view_manager.h"
#include "game/header/title_info_control.h"

namespace game {
class ClassButtonControlComponent;
class FriendSearchMenu;
class FriendSearchResultMenu;
class NoticeNumberComponent;

class FriendRootComponent : public SceneRootComponent {
public:
    enum class TabKind : int32_t { FRIEND, OFFERED, SEARCH, DEFAULT };
    enum class ModeKind : int32_t { USER_DETAIL, EDIT_LOCK }; // what a tap on a friend does

    Wired<TitleInfoControl> titleInfo;
    Wired<FriendOperationItemListViewManager> operationItemListViewManager;
    Wired<FriendSearchMenu> friendSearchMenu;
    Wired<FriendSearchResultMenu> friendSearchResultMenu;
    Wired<ClassButtonControlComponent> classButtonControl;
    Wired<Label> friendCountLabel, followCountLabel, helpLabel, sentOffersLabel;
    Wired<NoticeNumberComponent> noticeNumber; // of offers that wait for the player
    Wired<UICommonButton> tabFriendButton, tabOfferedButton, tabSearchButton;
    Wired<UICommonButton> modeUserDetailButton, modeEditLockButton, sentOffersButton;
    Wired<GameObject> modeButtonParent;

    void beginInitialize() override;
    void beginStartUp() override;
    void beginResume(const Ref<Record>& data) override;
    void beginFinish() override;
    using SceneRootComponent::beginResume;
    using SceneRootComponent::beginStartUp;

    void OnClickTabFriend() { changeTab(TabKind::FRIEND); }
    void OnClickTabOffered() { changeTab(TabKind::OFFERED); }
    void OnClickTabSearch() { changeTab(TabKind::SEARCH); }
    void OnClickSentOffers();
    void OnClickModeUserDetail() { setMode(ModeKind::USER_DETAIL); }
    void OnClickModeEditLock() { setMode(ModeKind::EDIT_LOCK); }
    void OnClickHelp();

    // ---- for the state machine
    void afterMainMenubarSelect(); // sends "REQUEST_OK" when the player can leave, else "REQUEST_NG"
    void ChangeSelectedScene();
    void TerminalScene();
    COMPONENT(FriendRootComponent)

private:
    using Item = FriendOperationItemListViewItem;
    using Player = Ref<OtherUserGameEntity>;

    // ---- what is shown
    void chooseTab(); // at the first visit
    void showTab();
    void showCounts();

    // ---- what the player does, one thing at a time
    bool isActing() const;
    void changeTab(TabKind tab);
    void setMode(ModeKind mode);
    void storeAnd(std::function<void()> then); // goes on only when all is stored
    Task store(std::function<void(bool isStored)> then);
    Task search(std::string friendCode);
    Task operate(const FriendOperation* operation, Player player);
    bool hasRoom(const FriendOperation& operation, const Player& player) const; // else he is told
    void tap(Item& row);

    static inline TabKind& tabKind = perPlayer(TabKind::DEFAULT);
    ModeKind currentModeKind{};
    bool isShowingSent = false; // offers, instead of those that came
    uint32_t acting = 0;
};
}
