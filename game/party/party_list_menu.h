/*
 * Joins a list of parties, a set of buttons and one callback of the owner. Questions about a row
 * or an event's outfit go straight to the list manager, and button taps enter through the public
 * OnClick methods. What was asked for leaves as a ResultKind with two numbers. State begins at
 * INIT, and the tutorial has its own states, mask and buttons beside the ordinary ones. The
 * private methods are the steps between a tap and the callback.
 */
#pragma once
// The menu of the player's parties: the list, and what can be done with the party in the middle.
//
// It decides nothing: each tap is told once to the callback that Open() was given, with a row and a place in it (-1 for
// none). Opening an open menu only gives it the next callback.
#include "game/common/kinds/system_se_kind.h"
#include "game/party/party_list_view_manager.h"
#include "game/ui/common/base_menu.h"

namespace game {
// Only pointers to these two classes are held here, so a declaration is enough; code that calls
// their members has to include their headers.
class DropAutoSellDlgComponent;
class PartyOrganizationChangeObject;

class PartyListMenu : public BaseMenu {
public:
    // In both pairs the second place lies further left at the same height: help moves from 162 to
    // 64, which is 98, and auto sell from 55 to -45, which is 100.
    static constexpr Vec3 HELP_PANEL_OFFSET_1{162, -255, 0}, HELP_PANEL_OFFSET_2{64, -255, 0},
        AUTO_SELL_PANEL_OFFSET_1{55, -255, 0}, AUTO_SELL_PANEL_OFFSET_2{-45, -255, 0};
    static constexpr const char *START_BUTTON_QUEST_SP = "buttontxt_queststart",
                                *START_BUTTON_BATTLE_SP = "buttontxt_battlestart";
    // The values follow from the order, CANCEL being 0 and SWAP 3. A kind put in between shifts
    // all the later ones, so add new ones at the end if their numbers are used anywhere.
    enum class ResultKind : int32_t {
        CANCEL,
        DECIDE,
        CHANGE,
        SWAP,
        REMOVE,
        DECK_NAME,
        DECK_COPY,
        EDIT,
        START,
        MASTER_FORMATION,
        MASTER_LIMIT_FORMATION,
        INFOMATION,
        EVENT_POINT,
        MODIFY_STATUS,
        CHANGE_SERVANT,
        CHANGE_EQUIP,
        DETAIL_SERVANT,
        TUTORIAL_CHANGE_SERVANT,
        QUEST_INFORMATION,
        COMMAND_CARDS
    };
    enum class State : int32_t { INIT, OPEN, INPUT, SELECTED, CLOSE, ENTER, TUTORIAL_OPEN, TUTORIAL, TUTORIAL_CLOSE };
    enum class TutorialMode : int32_t {
        NONE,
        ORGANIZATION_GUIDE_CHANGE_SELECT,
        ORGANIZATION_GUIDE_DECK_EMPTY_SELECT,
        FOLLOWER_GUIDE_START_SELECT
    };
    using CallbackFunc = std::function<void(ResultKind result, int32_t n, int32_t m)>;
    using Rows = PartyListViewManager::Rows;

    // The inline methods below dereference it without a test, so it has to be wired before
    // GetItem, GetCenterItem or the outfit calls are used.
    Wired<PartyListViewManager> partyListViewManager;
    Ptr<GameObject> questStartBase, partySelectBase;
    Ptr<UICommonButton> partyEditButton, partyStartButton, partyChangeButton, partySwapButton, partySwap2Button,
        partyRemoveButton, partyRemove2Button, partyPointEventButton, autoSellButton, partyHelpButton,
        partyHelpIconButton, partyQuestInfoIconButton;
    Wired<DropAutoSellDlgComponent> dropAutoSellDialog; // what quests drop and is sold at once
    Ptr<GameObject> tutorialMaskBase;
    Ptr<UICommonButton> tutorialPartyChangeButton, tutorialPartyStartButton;
    Ptr<PartyOrganizationChangeObject> tutorialPartyOrganizationChangeEmptyObject;
    Ptr<Sprite> partyStartButtonTxtSp;

    void Init();
    // Takes two callbacks of different shapes: `callback` gets a kind and two numbers, while
    // `openCallback` has the shape of the one that Close() takes.
    void Open(PartyListViewItem::MenuKind menuKind, TutorialMode tutorialMode, const Rows& baseDeckItemList,
              int32_t partyNum, const Ref<EventUpValSetupInfo>& setupInfo,
              const Ref<QuestRestrictionInfo>& questRestrictionInfo, CallbackFunc callback, Callback openCallback,
              int32_t friendBonusVal);
    void Close(Callback callback = nullptr);
    void Enter(Callback callback = nullptr); // hides it; the list stays
    Ref<PartyListViewItem> GetItem(int32_t index) const { return partyListViewManager->GetItem(index); }
    Ref<PartyListViewItem> GetCenterItem() const { return partyListViewManager->GetCenterItem(); }
    void SetCenterItem(int32_t index, bool isAnimation);
    void ForceSetCenterItem(int32_t index);
    void SetStartButton(bool isBattle);
    // Stores the flag and does nothing else at once; it begins as true.
    void SetSelectItemEnable(bool enable) { isSelectItemEnable = enable; }
    // Gives the owner a way to the private step takeTaps(), with nothing added.
    void EndBlockDecideDialog() { takeTaps(); }
    void UpdateEventLimitEquip(int32_t index) { partyListViewManager->UpdateEventLimitEquip(index); }
    void SetEventLimitEquipSetting() { partyListViewManager->SetEventLimitEquipSetting(); }
    bool IsUseEventLimitEquipUserWill(int32_t index) const {
        return partyListViewManager->IsUseEventLimitEquipUserWill(index);
    }

    void OnClickDecide();
    void OnClickCancel();
    void OnClickChange();
    void OnClickMasterFormation();
    void OnClickLimitMasterFormation();
    void OnClickSwap();
    void OnClickRemove();
    void OnClickDeckName();
    void OnClickDeckCopy();
    void OnClickEdit();
    void OnClickStart();
    void OnClickAutoSell();
    void OnClickQuestInfo();
    void OnClickInfomation();
    void OnClickCommandCards();
    void OnClickPointEvent();
    void OnClickTutorialEmptyItem();
    void OnClickHelp();
    // Tabs are numbered from 1 and the index from 0, so tab 1 passes 0 and tab 10 passes 9. An
    // eleventh tab would need a handler of its own.
    void OnClickTabParty1() { showParty(0); }
    void OnClickTabParty2() { showParty(1); }
    void OnClickTabParty3() { showParty(2); }
    void OnClickTabParty4() { showParty(3); }
    void OnClickTabParty5() { showParty(4); }
    void OnClickTabParty6() { showParty(5); }
    void OnClickTabParty7() { showParty(6); }
    void OnClickTabParty8() { showParty(7); }
    void OnClickTabParty9() { showParty(8); }
    void OnClickTabParty10() { showParty(9); }
    COMPONENT(PartyListMenu)

private:
    using Menu = PartyListViewItem::MenuKind;
    using ListResult = PartyListViewManager::ResultKind;
    void setButtons();
    void placeHelp();
    bool isSwapOff() const;
    void EndOpen();
    void openTutorial();
    bool IsNeedHelp() const;
    void OpenHelp();
    void takeTaps();
    void showParty(int32_t index);
    // Gets the list's own ResultKind, a different type from the menu's enum of the same name; do
    // not cast one into the other.
    void OnSelectItem(ListResult kind, int32_t n, int32_t m);
    void report(ResultKind result);
    // Reports what a button asks for, when the menu takes input and, where it matters, a party stands in the middle.
    void choose(ResultKind result, bool needsParty, std::optional<SystemSeKind> sound);
    void endTutorialTap(ResultKind result, UICommonButton* copy);

    // Value-initialised, which makes it NONE.
    TutorialMode tutorialMode{};
    State state = State::INIT;
    // Empty until it is given; calling an empty std::function throws std::bad_function_call.
    CallbackFunc callbackFunc;
    Callback openCallbackFunc, closeCallbackFunc;
    Menu menuKind{};
    Ref<EventUpValSetupInfo> setupInfo;
    Ref<QuestRestrictionInfo> questRestrictionInfo;
    bool isSelectItemEnable = true;
};
}
