#pragma once
// The present box: what waits for the player, what he holds already, and the buttons that receive one, some or all.
//
// The window never closes itself: its back button tells whoever opened it. While presents are received nothing can be
// touched; the list is right again afterwards, whatever the server said.
#include "game/present/present_dialogs.h"
#include "game/present/user_present_list_view_manager.h"
#include "game/reward/got_cards.h"

namespace game {
class PresentSelectableBulkItemConfirmDlg;
class PresentSelectableDlgComponent;
class TitleInfoControl;

struct EventPointReward : Record { // what event points that came with presents have reached
    struct Line : Record {
        std::string name, detail;
        REFLECTED(Line)
    };
    int32_t itemId = 0;
    List<Ref<Line>> eventPointReward;
    REFLECTED(EventPointReward)
};
struct PresentReply : GotCards {
    enum class PRESENT_OVERFLOW_TYPE : int32_t { NONE, SVT, SVT_EQUIP, ITEM, COMMAND_CODE }; // what found no room
    int32_t overflowType = 0;
    List<Ref<EventPointReward>> receiveEventPointReward;
    REFLECTED(PresentReply)
};

class UserPresentBoxWindow : public BaseMonoBehaviour {
public:
    using Presents = std::vector<Ref<UserPresentBoxEntity>>;
    using KIND = UserPresentListViewManager::KIND;
    Wired<TitleInfoControl> titleInfo;
    Wired<UserPresentListViewManager> userPresentListViewManager;
    Wired<GameObject> bgObject, effectPanel, touchBlocker, presentHistoryButton;
    Wired<Label> nonPresentNoticeLabel, presentInfoLabel, presentSelectNumLabel, presentNoticeLabel;
    Wired<Label> svtNumValLb, svtEqNumValLb, commandCodeNumValLb, stoneNumValLb, rpNumValLb, mpNumValLb, qpNumValLb,
        fpNumValLb;
    Wired<UICommonButton> allReceiveBtn, itemReceiveBtn, checkedItemBtn;
    Wired<Sprite> filterBtnSp;
    Wired<UserPresentDialog> presentDialog;
    Wired<UserPresentBoxErrorDialog> errorDialog;
    Wired<UserPresentBoxEventPointRewardDialog> evpDialog;
    Wired<PresentBoxFilterSelectMenu> presentBoxFilterSelectMenu;
    Wired<PresentSelectableDlgComponent> selectDialog;
    Wired<PresentSelectableBulkItemConfirmDlg> selectConfirmDialog;

    void Open(bool isShowBg, std::function<void(bool hasGetServant)> callback, Callback redisp_act);
    void Close(Callback closed);

    void OnClickAll();
    void OnClickItem() { receiveSome(KIND::ITEM); }
    void OnClickCheckedItem() { receiveSome(KIND::CHECK); }
    void OnClickFilter();
    void OnClickHelp();
    void OnClickPresentHistoryButton();
    void OnClickBack();
    COMPONENT(UserPresentBoxWindow)

private:
    struct Work; // nothing can be touched while it lasts, and the list is made anew at its end
    Task load();
    void ReDisp();
    void showHoldings();
    void showButtons();
    Presents filtered(Presents presents) const;
    void receiveSome(KIND kind);
    void select(UserPresentListViewItem& row);
    Task receive(UserPresentListViewManager::Choice choice, int32_t selectIdx = 0, int32_t selectNum = 0);
    Task exchange(int32_t ticketId);
    Task tellExpired(std::string names);
    Task tellOverflow(PresentReply::PRESENT_OVERFLOW_TYPE type, bool isOne);
    Task leave();
    Task tellEventPoints(Ref<PresentReply> reply);
    Task showHistory();
    bool isResting() const;

    std::function<void(bool)> callbackFunc;
    Callback mReDispAct;
    bool gotServant = false, isFromTop = true, isLeaving = false, isOneTapped = false;
    int32_t works = 0;
};
}
