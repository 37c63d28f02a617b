/*
 * Keeps the party being edited beside the one it started from, between Open and Close. The list
 * inside handles touches on the places and hands its results to OnClickItem, while the buttons
 * have handlers of their own. State decides what counts: normal taps need INPUT, and the
 * tutorial's decision needs TUTORIAL.
 */
#pragma once
// The panel in which the player puts one party in order. Dragging changes the party at once; every other tap is told
// once, with a place or -1, and who opened the menu opens it again afterwards.
#include "game/party/party_organization_list_view_manager.h"
#include "game/ui/common/base_menu.h"

namespace game {
class PartyListViewIndicator;
class PartyOrganizationChangeObject;

class PartyOrganizationMenu : public BaseMenu {
public:
    // ORGANIZATION_GUIDE_DECIDE_SELECT is the one value that changes what the panel does; with it
    // EndOpen starts the tutorial and not the normal input.
    enum class Mode : int32_t { NONE, SELECT_SERVANT, SELECT_EQUIP, DETAIL_SERVANT, ORGANIZATION_GUIDE_DECIDE_SELECT };
    // SELECT_SERVANT and SELECT_EQUIP come with the index of the place, the other results with -1.
    enum class ResultKind : int32_t {
        CANCEL,
        DECIDE,
        REMOVE,
        INFOMATION,
        EVENT_POINT,
        SELECT_SERVANT,
        SELECT_EQUIP,
        QUEST_INFORMATION
    };
    // INIT means closed, and Open relies on that. SELECTED means that the panel is visible but
    // locked, after a tap or for want of a callback.
    enum class State : int32_t { INIT, OPEN, INPUT, SELECTED, CLOSE, ENTER, TUTORIAL_OPEN, TUTORIAL, TUTORIAL_CLOSE };
    using CallbackFunc = std::function<void(ResultKind result, int32_t member)>;
    using ListResult = PartyOrganizationListViewManager::ResultKind;
    using Party = Ref<PartyListViewItem>;

    // Used without a null test, even in Init, so it must be set before that. The indicator below
    // is tested before use.
    Wired<PartyOrganizationListViewManager> partyOrganizationListViewManager;
    Ptr<PartyListViewIndicator> partyListViewIndicator;
    Ptr<GameObject> mainDeckBase;
    Ptr<UICommonButton> partyCancelButton, partyRemoveButton, partyPointEventButton, partyDecideButton, questInfoButton;
    Ptr<GameObject> tutorialMaskBase;
    Ptr<PartyOrganizationChangeObject> tutorialPartyOrganizationChangeEmptyObject;
    Ptr<UICommonButton> tutorialPartyDecideButton;

    void Init();
    void Open(PartyListViewItem::MenuKind menuKind, const Party& basePartyItem, const Party& partyItem,
              const Ref<EventUpValSetupInfo>& setupInfo, const Ref<QuestRestrictionInfo>& questRestrictionInfo,
              CallbackFunc callback, Callback openCallback, Mode tutorialMode, int32_t friendBonusVal);
    void Close(Callback callback = nullptr);
    const Party& GetBaseItem() const { return basePartyItem; } // as it was
    const Party& GetItem() const { return partyItem; }
    void SetItem(int32_t friendBonusVal);
    void ClearItem();
    void SetInput(bool isInput);
    void ModifyItem() { partyOrganizationListViewManager->ModifyItem(); }
    void SelectItem(ListResult result, int32_t selectMember); // as if the player tapped there

    void OnClickDecide();
    void OnClickCancel();
    void OnClickRemove();
    void OnClickInfomation();
    void OnClickPointEvent();
    void OnClickQuestInfo();
    void OnClickItem(ListResult result, int32_t n);
    COMPONENT(PartyOrganizationMenu)

private:
    void SetupButton(bool isMove);
    void EndOpen();
    void openTutorial();
    void choose(ResultKind result, int32_t member, bool isHeard);
    void report(ResultKind result, int32_t member);

    Mode mode = Mode::NONE;
    State state = State::INIT;
    // Empty after the first report. Passing none to Open makes a panel that just shows the party.
    CallbackFunc callbackFunc;
    Callback openCallbackFunc, closeCallbackFunc;
    PartyListViewItem::MenuKind menuKind{};
    Party basePartyItem, partyItem;
    // Both are kept from the fresh opening while the panel is opened again.
    Ref<EventUpValSetupInfo> setupInfo;
    Ref<QuestRestrictionInfo> questRestrictionInfo;
};
}
