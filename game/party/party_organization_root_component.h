/*
 * Ties some twenty menus and dialogs into one scene and moves among them with a single state
 * value. A start, for a quest or for editing, settles the mode and the rows, and the list opens;
 * results from the menus come back to private handlers. An edit works on a copy of the chosen row,
 * which is compared with that row and then handed to saveParty. Changing and swapping members
 * share most of their code, told apart by a flag named isSwap. The public methods without
 * arguments rely on choices kept in the fields, so the menu step that makes a choice has to come
 * before the request that uses it.
 */
#pragma once
// The scene in which the player chooses and changes his parties: before a quest, with its rules and the support that he
// chose, or from the formation hub.
//
// The scene's state machine asks for the tab to show and for what follows a choice; the root opens the menus, keeps the
// party that is being changed, and answers with events. A party is changed in memory only, until the server has stored
// it: then all rows are built anew from the player's tables.
#include "game/common/scene_jump_info.h"
#include "game/common/scene_root_component.h"
#include "game/header/title_info_control.h"
#include "game/party/deck_select_menu.h"
#include "game/party/party_confirm_dialogs.h"
#include "game/party/party_list_menu.h"
#include "game/party/party_organization_change_menu.h"
#include "game/party/party_organization_menu.h"
#include "game/party/party_organization_quest_info_menu.h"
#include "game/party/party_servant_select_menu.h"
#include "game/ui/common/deck_name_input_menu.h"

namespace game {
// Named here without their headers, since the class holds them through handles. A source file that
// calls into one of them has to include its full definition itself.
class BoostItemMenu;
class PartyOrganizationEventPointMenu;
struct BattleSetupInfo;

class PartyOrganizationRootComponent : public SceneRootComponent {
public:
    // The values count up from 0, so SELECT_PARTY is 8 and ORGANIZATION_CHANGE is 9. A mode
    // inserted among the first nine shifts the later ones, and the match with the kinds of the
    // rows must then be checked again.
    enum class MenuMode : int32_t { // the first nine are those of the rows
        QUEST_START,
        SUPPORT_ONLY_QUEST_START,
        NO_SUPPORT_QUEST_START,
        SINGLE_MEMBER_QUEST_START,
        NUM_RESTRICTION_QUEST_START,
        NUM_AND_POSITION_RESTRICTION_QUEST_START,
        FIX_SUPPORT_ONLY_QUEST_START,
        FIX_SUPPORT_QUEST_START,
        SELECT_PARTY,
        ORGANIZATION_CHANGE,
        ORGANIZATION_SWAP
    };
    // The larger steps come as INIT, INPUT and QUIT, and the Back methods hand the fitting QUIT
    // value to closeList. INIT is where the scene begins and where Quit returns to.
    enum class State : int32_t {
        INIT,
        INIT_TOP,
        INIT_QUEST_START,
        INPUT_QUEST_START,
        QUIT_QUEST_START,
        INIT_SUPPORT_ONLY_QUEST_START,
        INPUT_SUPPORT_ONLY_QUEST_START,
        QUIT_SUPPORT_ONLY_QUEST_START,
        INIT_SELECT_PARTY,
        INPUT_SELECT_PARTY,
        QUIT_SELECT_PARTY,
        INIT_ORGANIZATION_CHANGE,
        INPUT_ORGANIZATION_CHANGE,
        QUIT_ORGANIZATION_CHANGE,
        INIT_ORGANIZATION_SWAP,
        INPUT_ORGANIZATION_SWAP,
        QUIT_ORGANIZATION_SWAP,
        // Choosing a servant or equipment has one state for each menu it can be opened from, so
        // that the way back leads to the right one.
        INPUT_ORGANIZATION_CHANGE_SERVANT_SELECT,
        INPUT_ORGANIZATION_SWAP_SERVANT_SELECT,
        INPUT_ORGANIZATION_CHANGE_EQUIP_SELECT,
        INPUT_ORGANIZATION_SWAP_EQUIP_SELECT,
        INPUT_INFOMATION,
        INPUT_EVENT_POINT,
        INPUT_CHARA_GRAPH,
        INPUT_DECK_NAME,
        INPUT_DECK_COPY,
        INPUT_QUEST_START_TUROTIAL,
        INPUT_BOOST_ITEM,
        QUIT_SCENE,
        MASTER_FORMATION_SCENE,
        QUEST_INFORMATION
    };
    // The mode tells which guide is running, and TutorialState how far it has come.
    enum class TutorialMode : int32_t { NONE, ORGANIZATION_GUIDE, FRIEND, NPC };
    enum class TutorialState : int32_t {
        NONE,
        INIT,
        SELECT_PARTY,
        SELECT_MEMBER,
        SELECT_SERVANT,
        SELECT_CHANGE_DECIDE,
        SELECT_RETURN,
        SELECT_START
    };
    static constexpr float EDIT_SCENE_FADE_TIME = 0.5f;

    Wired<PartyListMenu> partyListMenu;
    Wired<PartyOrganizationChangeMenu> partyOrganizationChangeMenu;
    // This is the menu for swapping, though its name is general: the alias Swap stands for its
    // type, and RequestOrganizationSwap stores the party that it holds. Changing has
    // partyOrganizationChangeMenu.
    Wired<PartyOrganizationMenu> partyOrganizationMenu;
    Wired<PartyServantSelectMenu> partyServantSelectMenu;
    Wired<PartyOrganizationConfirmMenu> operationConfirmMenu;
    Wired<PartyOrganizationConfirmDeckMenu> operationConfirmDeckMenu;
    Wired<PartyOrganizationConfirmDeck2Menu> operationConfirmDeck2Menu;
    Wired<PartyOrganizationConfirmSupportMenu> partyOrganizationConfirmSupportMenu;
    Wired<PartyOrganizationConfirmMyServantMenu> partyOrganizationConfirmMyServantMenu;
    Wired<PartyOrganizationConfirmCostumeMenu> partyOrganizationConfirmCostumeMenu;
    Wired<PartyOrganizationConfirmCopyMenu> partyOrganizationConfirmCopyMenu;
    Wired<PartyOrganizationCommandCardMenu> operationCommandCardMenu;
    Wired<PartyOrganizationRemoveSelectMenu> partyOrganizationRemoveSelectMenu;
    Wired<PartyOrganizationRestrictionHelpDialog> partyOrganizationRestrictionHelpDialog;
    Wired<PartyOrganizationEventPointMenu> partyOrganizationEventPointMenu;
    Wired<BoostItemMenu> boostItemMenu;
    Wired<DeckNameInputMenu> deckNameInputMenu;
    Wired<DeckSelectMenu> deckSelectMenu;
    Wired<PartyOrganizationQuestInfoMenu> questInfoMenu;
    Wired<TitleInfoControl> titleInfo;
    Ptr<Sprite> backSkinSprite;
    Ptr<GameObject> tutorialMaskBase;

    void beginInitialize() override;
    void beginStartUp(const Ref<Record>& data) override;
    void beginFinish() override;
    void beginResume() override;
    using SceneRootComponent::beginResume;
    using SceneRootComponent::beginStartUp;

    // Returns a reference to the field itself, so a caller that keeps the reference sees later
    // replacements. Copy the Ref to hold on to one particular setup.
    const Ref<BattleSetupInfo>& GetBattleSetupInfo() const { return battleSetupInfo; }
    MenuMode GetMainMenuMode() const { return mainMenuMode; } // what the scene was opened for
    // The null test comes first, so a scene without restriction info answers false. With the info
    // present, a count of 0 gives false and a count of 1 gives true.
    bool IsEventDeck() const { return questRestrictionInfo && questRestrictionInfo->GetUserEventDeckNum() > 0; }
    void SetCacheAssetNameList(const List<std::string>& list); // kept loaded while the menus change
    void RecoverInputShowMenu();

    // ---- for the state machine. Those that return whether something opened have sent an event otherwise.
    void Init();
    // Resets the state value and nothing else: menus, rows and the party being edited stay as they
    // are.
    void Quit() { state = State::INIT; }
    bool CheckTabKind();
    void SelectQuest();
    void BackQuest() { closeList(State::QUIT_QUEST_START); }
    void BackToTab(); // closes whichever menu is open
    void SelectSupportOnlyQuest();
    void BackSupportOnlyQuest() { closeList(State::QUIT_SUPPORT_ONLY_QUEST_START); }
    void SelectParty();
    void BackParty();
    void SelectOrganizationChange();
    void BackOrganizationChange();
    void SelectOrganizationSwap();
    void BackOrganizationSwap();
    // These six are thin entries for the state machine, which has separate events for the two
    // menus. The flag is false for changing and true for swapping, so a new rule belongs in the
    // shared method, where both get it.
    bool ConfirmPartyOrganizationChangeCancel() { return confirmCancel(false); }
    bool ConfirmPartyOrganizationChangeDecide() { return confirmDecide(false); }
    bool ConfirmPartyOrganizationChangeRemove() { return confirmRemove(false); }
    bool ConfirmPartyOrganizationSwapCancel() { return confirmCancel(true); }
    bool ConfirmPartyOrganizationSwapDecide() { return confirmDecide(true); }
    bool ConfirmPartyOrganizationSwapRemove() { return confirmRemove(true); }
    void RequestOrganizationSelect();
    // Stores the party held by the menu, not the field partyItem. The menu must therefore hold the
    // edited party when this is called.
    void RequestOrganizationChange() { saveParty(partyOrganizationChangeMenu->GetItem()); }
    void RequestOrganizationSwap() { saveParty(partyOrganizationMenu->GetItem()); }
    bool InputDeckName();
    void RequestDeckName();
    bool CopyDeck();
    void RequestDeckCopy();
    bool InputBoostItem();
    bool StartScriptAction();
    bool ShowInfomation();
    bool ShowEventPoint();
    // Both ways out share SceneBack, and the flag alone tells it whether the follower scene is
    // wanted.
    bool BackScene() { return SceneBack(false); }
    bool FollowerScene() { return SceneBack(true); }
    bool MasterFormationScene();
    void OnClickBack();
    COMPONENT(PartyOrganizationRootComponent)

private:
    bool IsFriendChocolateQuest() const; // its boost items go to the support's player
    bool IsAvailableFriendChocolate() const;
    Task chooseBoostItem();
    using Kind = PartyListViewItem::MenuKind;
    using Condition = PartyListViewItem::DeckCondition;
    using ListResult = PartyListMenu::ResultKind;
    using Change = PartyOrganizationChangeMenu;
    using Swap = PartyOrganizationMenu;
    using Party = Ref<PartyListViewItem>;

    // ---- start (party_organization_root_component.cpp)
    bool startForQuest();
    void startForEditing(const Ref<Record>& data);
    void chooseMode();
    void findSupport();
    void findFriendPointCampaigns();
    bool IsGetFriendPoint() const;
    void setHeader(TitleInfoControl::BackKind back, TitleInfoControl::TitleKind title);
    PartyListViewItem::Quest questOfRows() const;
    void buildSavedParties();
    bool buildEventParty(); // whether it differs from what is stored
    void modifyParties();
    void openList(State next);
    // Looks at menuMode on each call, so the mode must be set before the bonuses are fetched:
    // SELECT_PARTY gives setupInfo2, while ORGANIZATION_CHANGE gives setupInfo.
    const Ref<EventUpValSetupInfo>& bonuses() const {
        return menuMode == MenuMode::SELECT_PARTY ? setupInfo2 : setupInfo;
    }
    void listenToList(PartyListMenu::TutorialMode mode);
    void closeList(State next);
    void OnMoveEnd();
    void OnSelectPartyList(ListResult result, int32_t n, int32_t m);
    void tapMember(ListResult result, int32_t m);
    // Gives a verdict and is const; the reaction to a refusal is a separate step in refuse.
    bool isRefused(ListResult result, const PartyOrganizationListViewItem& member) const;
    void refuse();
    void center();
    // The opening step is passed in as a function, so that this method decides when it runs in
    // relation to the change of state. Callers should not open the menu beforehand.
    bool showOverlay(State overlay, const std::function<void()>& open);
    void endOverlay();
    void ShowQuestInformation();
    bool SceneBack(bool isSetChildFollower);
    bool IsNotSelectSupportAfterScript() const;
    void restart();

    // ---- into the quest (party_quest_start.cpp)
    void OpenRestrictionHelpDialog();
    void FirstRestrictionWarningDialog();
    void openCostumeNotice(const Ref<PartyOrganizationListViewItem>& member);
    void endCostumeNotice();
    void checkStart();
    void endRetry();
    void warnDeck(PartyOrganizationConfirmDeckMenu::Kind kind);
    // The checks before a quest run as a chain: a dialog cannot block, so whatever follows it
    // travels along as next. Code written after such a call runs without waiting for the player's
    // answer.
    void warnRule(int32_t type, const std::string& message, Callback next);
    void warnServants(PartyOrganizationConfirmMyServantMenu::Kind kind, Callback next);
    void startQuest();
    bool tellNewCost();
    void takeOutfit();
    void SetRandomLimitCountBattleSutupInfo();
    void StartBattledScript();

    // ---- storing (party_saving.cpp)
    bool usesEventParty() const;
    // The callback is taken by value, so it can be kept until storing has ended. The party is only
    // a reference, so whatever is needed after the call returns must be copied.
    void saveEventParty(const PartyListViewItem& party, std::function<void(const std::string&)> end);
    // Both RequestOrganizationChange and RequestOrganizationSwap end here, so a change to storing
    // affects both menus.
    void saveParty(const Party& party);
    // Takes the result in the same form as the callback of saveEventParty, so it can serve as its
    // end.
    void endSave(const std::string& result);
    void forgetRows();
    void pickCopyTarget();
    void EndDeckSelectCopy(DeckSelectMenu::ResultKind result, int32_t index);
    void EndConfirmCopy(bool isDecide);
    void EndInputDeckNameMenu(bool isDecide, const std::string& changeName);
    bool applyMasterEquip();

    // ---- changing members (party_editing.cpp)
    void SendPlayMarkerEventForChange();
    void listenToChange(Change::Mode mode, int32_t member);
    void listenToSwap(Swap::Mode mode = Swap::Mode::NONE);
    void OnSelectedOrganizationChange(Change::ResultKind result, int32_t m);
    void OnSelectedOrganizationSwap(Swap::ResultKind result, int32_t m);
    void openServantSelect(bool isSwap, PartyServantSelectMenu::TutorialMode mode);
    void openEquipSelect(bool isSwap);
    // The picked servant comes as a plain pointer, which carries no ownership. Take what is needed
    // from it during the call.
    void endServantSelect(bool isSwap, const PartyServantListViewItem* picked);
    void endEquipSelect(bool isSwap, int64_t userSvtId);
    void backToMenu(bool isSwap);
    void leaveUnchanged(Change::Mode openedFor);
    void showHeaderAgain(bool isSwap);
    // Compares the members of the copy with those of the chosen row. Both are used without a null
    // test, so it may be called only while a party is being edited.
    bool isUnchanged() const { return partyItem->CompMember(*basePartyItem); }
    bool confirmCancel(bool isSwap);
    bool confirmDecide(bool isSwap);
    bool confirmRemove(bool isSwap);
    // The caller can simply stop on an empty result, since the player has been told by then.
    Party editedParty(bool isSwap); // nothing, after telling so, without one
    void backToEditing();
    void chooseRemoval(const Party& party, bool isFromList);
    // The flag from chooseRemoval is passed on here, so that after the dialog it is still known
    // whether the removal began in the list or in an editing menu.
    void confirmRemoval(const Party& party, bool isFromList, PartyOrganizationRemoveSelectMenu::ResultKind kind);

    // ---- guides for new players (party_tutorial.cpp)
    void startOrganizationGuide();
    bool openTabOfGuide(); // whether the guide goes on by itself
    void EndTutorialFollowerGuideNotification1();
    void pointAtDecideButton();
    void pointAtBackButton();
    void EndOpenOrganizationChangeServant();

    TutorialMode tutorialMode = TutorialMode::NONE;
    TutorialState tutorialState = TutorialState::NONE;
    // The empty braces give 0, which for both modes is QUEST_START, a real mode. An unset mode
    // thus cannot be recognised by its value, and both must be assigned before anything reads
    // them.
    MenuMode mainMenuMode{}, menuMode{};
    Kind menuKind{};
    State state = State::INIT, showBackupState = State::INIT;
    // Starts at -1 because 0 is a usable index; test for a negative value before indexing with
    // these.
    int32_t selectPartyNum = -1, selectPartyMemberNum = -1, selectCopyPartyNum = -1;
    Change::Mode changePartyMode = Change::Mode::NONE;
    // The two must be separate objects. If both pointed to the same party, isUnchanged would
    // compare it with itself and edits would go unnoticed.
    Party basePartyItem, partyItem;                 // the chosen row, and the copy that is being changed
    Ref<EventUpValSetupInfo> setupInfo, setupInfo2; // the second one for choosing servants and equipment
    // May be null, as IsEventDeck allows for; test it before use.
    Ref<QuestRestrictionInfo> questRestrictionInfo;
    Ref<FollowerInfo> followerInfo;
    int32_t followerClassId = 0;
    PartyListMenu::Rows baseDeckItemList; // empty: to be built again
    int64_t activeDeckId = 0;
    List<std::string> cacheAssetNameList;
    Ref<BattleSetupInfo> battleSetupInfo;
    Ref<SceneJumpInfo> masterFormationInfo;
    // Holds the name between the input and RequestDeckName, which takes no argument.
    std::string editDeckName;
    // List and count live in the component because OpenRestrictionHelpDialog takes no arguments;
    // reset them together.
    std::vector<int32_t> restrictionHelpList;
    size_t restrictionHelpCount = 0;
    bool isFirstChange = true, isAutoClose = false, isSaveDeck = true;
    List<Ref<EventCampaignEntity>> friendPointCampaignEntityList;
    int32_t friendPointCampaignVal = 0;
};
}
