/*
 * Declares a menu that shows one party and asks for one choice at a time. Open() starts a round
 * with a callback, a choice ends it, and the owner calls Open() again for the next round or
 * Close() to finish. The party as it was is kept beside the edited one, so that a difference
 * between them can be recognised as unsaved.
 */
#pragma once
// The panel in which the player changes the members of one party, place by place. It changes nothing itself: each tap
// is told once, with a place or -1, and who opened the menu changes the party and calls ModifyItem().
#include "game/party/party_list_view_item.h"
#include "game/ui/common/base_menu.h"

namespace game {
class PartyListViewIndicator;
class PartyOrganizationChangeObject;
class UICommonButton;
class UIRangeLabel;

class PartyOrganizationChangeMenu : public BaseMenu {
public:
    // The three modes after NONE act on the place given to Open() and have no effect on a
    // follower's place. The last two are guided steps and run when that place is negative.
    enum class Mode : int32_t { // what happens as soon as it is open
        NONE,
        SELECT_SERVANT,
        SELECT_EQUIP,
        DETAIL_SERVANT,
        ORGANIZATION_GUIDE_DECK_EMPTY_SELECT,
        ORGANIZATION_GUIDE_DECIDE_SELECT
    };
    // SELECT_SERVANT and SELECT_EQUIP come with a place from 0; the others come with -1.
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
    // A usual round goes INIT, OPEN, INPUT, SELECTED, and a repeated Open() leads from SELECTED
    // back to INPUT without passing OPEN. A guided step takes the three TUTORIAL states in order
    // and also ends in SELECTED.
    enum class State : int32_t { INIT, OPEN, INPUT, SELECTED, CLOSE, ENTER, TUTORIAL_OPEN, TUTORIAL, TUTORIAL_CLOSE };
    using CallbackFunc = std::function<void(ResultKind result, int32_t member)>;
    using Party = Ref<PartyListViewItem>;

    // The position in this list is the place in the party, so the order of the wiring matters.
    WiredList<PartyOrganizationChangeObject> partyOrganizationChangeObjectList{6};
    Ptr<PartyListViewIndicator> partyListViewIndicator;
    Ptr<GameObject> mainDeckBase;
    Ptr<UICommonButton> partyRemoveButton, partyDecideButton, partyPointEventButton, questInfoButton;
    Ptr<GameObject> explanationBase;
    Ptr<Label> explanationLabel;
    Ptr<GameObject> titleExplanationBase;
    Ptr<UIRangeLabel> titleExplanationLabel;
    Ptr<GameObject> tutorialMaskBase;
    Ptr<PartyOrganizationChangeObject> tutorialPartyOrganizationChangeEmptyObject;
    Ptr<UICommonButton> tutorialPartyDecideButton;

    void Init();
    bool IsThroughSelect() const { return openSelectMember >= 0; } // it goes on to one member at once
    // A selectMember of 0 or more goes straight on to that place, and partyItem must then not be
    // null; -1 leaves the choice to the player.
    void Open(PartyListViewItem::MenuKind kind, Mode tutorialMode, const Party& basePartyItem, const Party& partyItem,
              int32_t selectMember, const Ref<EventUpValSetupInfo>& setupInfo,
              const Ref<QuestRestrictionInfo>& questRestrictionInfo, CallbackFunc callback, Callback openCallback,
              int32_t friendBonusVal);
    void Close(Callback callback = nullptr);
    void ModifyItem();                                         // after the party changed
    const Party& GetBaseItem() const { return basePartyItem; } // as it was
    const Party& GetItem() const { return partyItem; }
    void SetInput(bool isInput);
    void ClearItem();

    void OnClickDecide();
    void OnClickCancel();
    void OnClickRemove();
    void OnClickInfomation();
    void OnClickPointEvent();
    void OnClickQuestInfomation();
    COMPONENT(PartyOrganizationChangeMenu)

private:
    void showParty(int32_t friendBonusVal);
    void showExplanations();
    void setButtons(bool isAtOnce);
    void EndOpen();
    // True when the round needs nothing more from EndOpen(), false when the player has to choose.
    bool openSelected();
    void openTutorial();
    void endTutorial(ResultKind result, int32_t member);
    void report(ResultKind result, int32_t member);
    void choose(ResultKind result, int32_t member, bool isHeard);
    void OnClickEmptyItem();

    Mode mode = Mode::NONE;
    State state = State::INIT;
    // Good for one report; while it is empty, taps are not passed on.
    CallbackFunc callbackFunc;
    Callback openCallbackFunc, closeCallbackFunc;
    Party basePartyItem, partyItem;
    int32_t openSelectMember = -1;
    Ref<EventUpValSetupInfo> setupInfo;
    Ref<QuestRestrictionInfo> questRestrictionInfo;
    PartyListViewItem::MenuKind menuKind{};
};
}
