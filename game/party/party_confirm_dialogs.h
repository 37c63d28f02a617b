/*
 * Declares the dialogs that the party scene puts before the player, each opened by one Open call
 * that takes what to show and a callback for the answer. A yes or no comes back as a bool, except
 * that the menu for a whole party reports a ResultKind, the costume notice passes nothing and the
 * card menu passes an int32_t. An answer does not take the dialog away: in the editing code the
 * callback closes it first and then acts on the party or sends the next event.
 */
#pragma once
// What the party's scene asks before it changes or starts something, and why it refuses. Kinds choose the words.
#include "game/party/party_list_view_item.h"
#include "game/party/party_organization_confirm_item_draw.h"
#include "game/ui/common/question_dialog.h"

namespace game {
// One party.
class PartyOrganizationConfirmDeckMenu : public QuestionDialog {
public:
    // The values count up from CANCEL = 0 to START_RESTRICTION = 21, so a new kind in the middle
    // shifts those after it. The check on decide uses SHORTAGE_DECK_MEMBER for an empty party and
    // for one with only a leader too.
    enum class Kind : int32_t {
        CANCEL,
        EMPTY_DECK_MEMBER,
        SHORTAGE_DECK_MEMBER,
        LEAVE_SERVANT,
        FATIGURE_SERVANT,
        COST_OVER,
        INIT_ALL,
        REMOVE_EQUIP,
        REMOVE_ALL,
        REMOVE_MAIN_DECK,
        REMOVE_MAIN_DECK_LEADER,
        START_SHORTAGE_DECK_MEMBER,
        START_LEAVE_SERVANT,
        START_FATIGURE_SERVANT,
        START_COST_OVER,
        RESTRICTION_COST_OVER,
        RESTRICTION,
        START_RESTRICTION_COST_OVER,
        START_RESTICTION_UNIQUE_SERVANT,
        START_RESTICTION_FIXED_SUPPORT_POSITION,
        START_RESTICTION_FIXED_MY_SERVANT_POSITION,
        START_RESTRICTION
    };
    Ptr<Label> nameLabel;
    // One icon for each place. An icon's index is also the member number asked of the party, so
    // the list must not be longer than the party has places.
    PartyIcons memberObjectList{6};
    // The callback gets true for decide and false otherwise. Whoever opens the dialog also has to
    // close it, whichever answer comes.
    void Open(Kind kind, const Ref<PartyListViewItem>& partyItem, CallbackFunc callback);
    void Init() override;
    // Replaces the default DECIDE sound that is played when the player agrees.
    PartyOrganizationConfirmDeckMenu() { decideSound = SystemSeKind::DECIDE2; }
    COMPONENT(PartyOrganizationConfirmDeckMenu)
};

// A party as it is being changed, and as it was.
class PartyOrganizationConfirmDeck2Menu : public QuestionDialog {
public:
    // Not interchangeable with the Kind of the one-party dialog, though names recur:
    // REMOVE_MAIN_DECK is 5 here and 9 there.
    enum class Kind : int32_t {
        CANCEL,
        EMPTY_DECK_MEMBER,
        SHORTAGE_DECK_MEMBER,
        SAME_SAERVANT,
        REMOVE,
        REMOVE_MAIN_DECK,
        REMOVE_MAIN_DECK_LEADER,
        START_SHORTAGE_DECK_MEMBER,
        START_COST_OVER
    };
    Ptr<Label> memberTitleLabel, baseTitleLabel;
    PartyIcons memberObjectList{6}, baseObjectList{6};
    // The party as it was comes first and the changed one second. Both have the same type, so the
    // compiler does not notice when they are exchanged.
    void Open(Kind kind, const Ref<PartyListViewItem>& basePartyItem, const Ref<PartyListViewItem>& partyItem,
              CallbackFunc callback);
    void Init() override;
    COMPONENT(PartyOrganizationConfirmDeck2Menu)
};

// From one party onto another.
class PartyOrganizationConfirmCopyMenu : public QuestionDialog {
public:
    enum class Kind : int32_t { COPY };
    Ptr<Label> baseDeckTitleLabel, editDeckTitleLabel;
    PartyIcons baseDeckObject{6}, editDeckObject{6};
    // Both parties have the same type here too, so their order is all that tells the base from the
    // edited one.
    void Open(Kind kind, const Ref<PartyListViewItem>& basePartyItem, const Ref<PartyListViewItem>& editPartyItem,
              CallbackFunc callback);
    void Init() override;
    PartyOrganizationConfirmCopyMenu() { decideSound = SystemSeKind::DECIDE2; }
    COMPONENT(PartyOrganizationConfirmCopyMenu)
};

// The quest puts a servant into a costume.
class PartyOrganizationConfirmCostumeMenu : public QuestionDialog {
public:
    enum class Kind : int32_t { FIX_COSTUME };
    Ptr<GameObject> supportMemberBase;
    PartyIcons memberObjectList{1};
    // Takes a single member, hence the one icon, and its callback has no argument because there is
    // nothing to choose between.
    void Open(Kind kind, const Ref<PartyOrganizationListViewItem>& item, std::function<void()> callback);
    COMPONENT(PartyOrganizationConfirmCostumeMenu)
};

// The servants that the quest asks for.
class PartyOrganizationConfirmMyServantMenu : public QuestionDialog {
public:
    enum class Kind : int32_t { START_RESTICTION_FIXED_MY_SERVANT_POSITION, START_RESTICTION_FIXED_MY_SERVANT_SINGLE };
    Ptr<GameObject> supportMemberBase;
    PartyIcons memberObjectList{6};
    // No party is passed, so what is shown has to come from the quest's restriction and the setup.
    void Open(Kind kind, const Ref<EventUpValSetupInfo>& setupInfo,
              const Ref<QuestRestrictionInfo>& questRestrictionInfo, CallbackFunc callback);
    COMPONENT(PartyOrganizationConfirmMyServantMenu)
};

// The supports whose places the quest fixes.
class PartyOrganizationConfirmSupportMenu : public QuestionDialog {
public:
    enum class Kind : int32_t { START_RESTICTION_FIXED_SUPPORT_POSITION };
    Ptr<GameObject> supportMemberBase;
    PartyIcons supportMemberObjectList{6};
    // Unlike the dialog for the player's own servants, this one is given the party as well.
    void Open(Kind kind, const Ref<PartyListViewItem>& partyItem, const Ref<EventUpValSetupInfo>& setupInfo,
              const Ref<QuestRestrictionInfo>& questRestrictionInfo, CallbackFunc callback);
    COMPONENT(PartyOrganizationConfirmSupportMenu)
};

class PartyOrganizationConfirmMenu : public QuestionDialog {
public:
    enum class Kind : int32_t { NONE, BOOST_ITEM_USE };
    static constexpr int32_t DETAIL_FONT_SIZE = 30, DETAIL_FONT_SIZE_FRIEND_CHOCOLATE = 20;
    // The message arrives ready for display, so the caller is responsible for its wording and
    // language.
    void Open(Kind kind, const std::string& message, CallbackFunc callback, bool isFriendChocolate);
    COMPONENT(PartyOrganizationConfirmMenu)
};

// ---- smaller ones
class PartyOrganizationRemoveSelectMenu : public QuestionDialog { // what to do with a party as a whole
public:
    // CANCEL is a result like the others and comes through the same callback, so a switch over the
    // results has to handle it.
    enum class ResultKind : int32_t { CANCEL, DECK_COPY, REMOVE_ALL, INIT_ALL, REMOVE_EQUIP, CHANGE_NAME };
    using ChoiceFunc = std::function<void(ResultKind result)>;
    Ptr<Label> nameLabel, copyLabel, removeAllLabel, initAllLabel, removeEquipLabel, changeNameLabel;
    Ptr<UICommonButton> copyButton, removeAllButton, initAllButton, removeEquipButton, changeNameButton;

    std::string closeBtnPath() const override { return "BaseWindow/CancelButton"; }
    // When the player declines the follow-up question, the editing code calls this while the menu
    // is still up from the last choice, with no Close in between. That code passes isEnableCopy as
    // true only when the menu was opened from the list.
    void Open(const Ref<PartyListViewItem>& partyItem, bool isEnableCopy,
              ChoiceFunc callback); // also again, after a choice
    // True while a choice has been made and the menu has been neither closed nor opened again, for
    // instance under a follow-up question.
    bool isStateSelected() const { return state == State::SELECTED; }
    void Init() override;
    void OnClickCopy() { choose(ResultKind::DECK_COPY); }
    void OnClickRemoveAll() { choose(ResultKind::REMOVE_ALL); }
    void OnClickInitAll() { choose(ResultKind::INIT_ALL); }
    void OnClickRemoveEquip() { choose(ResultKind::REMOVE_EQUIP); }
    void OnChangeName() { choose(ResultKind::CHANGE_NAME); }
    // Reports through choose like the other buttons, so that the caller gets a ResultKind and not
    // a plain false.
    void OnClickCancel() { choose(ResultKind::CANCEL); }
    COMPONENT(PartyOrganizationRemoveSelectMenu)

private:
    void choose(ResultKind result);
    ChoiceFunc choiceFunc;
};

class PartyOrganizationRestrictionHelpDialog : public QuestionDialog { // explains one of the quest's rules
public:
    Ptr<Label> messageDeckLabel; // above the servants that the rule names
    Ptr<GameObject> supportMemberBase;
    PartyIcons supportMemberObjectList{6};
    // The type is a bare int32_t, so the compiler does not check it as it does the Kind of the
    // other dialogs.
    void Open(const Ref<PartyListViewItem>& partyItem, int32_t type, const std::string& message,
              const Ref<EventUpValSetupInfo>& setupInfo, const Ref<QuestRestrictionInfo>& questRestrictionInfo,
              CallbackFunc callback);
    void Init() override;
    COMPONENT(PartyOrganizationRestrictionHelpDialog)
};

class PartyOrganizationCommandCardMenu : public QuestionDialog { // cards of the front line beside the chart of classes
public:
    enum class Kind : int32_t { NORMAL };
    // Three places only, where the dialogs for whole parties have six.
    PartyIcons memberObjectList{3};
    Ptr<Sprite> classChartSprite;
    std::string closeBtnPath() const override { return "BaseWindow/CloseButton"; }
    void Open(Kind kind, const Ref<PartyListViewItem>& partyItem, std::function<void(int32_t result)> callback);
    // Leaving this dialog sounds like a decision, yet the answer is still false.
    void OnClickCancel() { answer(SystemSeKind::DECIDE, false); }
    COMPONENT(PartyOrganizationCommandCardMenu)
};
}
