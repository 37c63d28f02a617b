#pragma once
// The choice of a servant for one place of a party. A tap chooses, a long press shows the servant's status; in further
// tabs many are locked or marked at once. It tells who was chosen and changes no party.
#include "game/cards/card_mark_tabs.h"
#include "game/party/party_servant_list_view_item.h"
#include "game/ui/common/base_menu.h"

namespace game {
class FollowerQuestInfomationDraw;
class ServantClassCompatibilityIconComponent;

class PartyServantListViewObject : public CardListViewObject {
public:
    Ptr<ServantClassCompatibilityIconComponent> servantClassCompatibilityIcon;
    Ptr<Label> partyLabel; // the place in the party
    void show() override;
    COMPONENT(PartyServantListViewObject)
};

class PartyServantListViewManager : public CardListViewManager {
public:
    Ptr<Label> selectCostLabel;
    void CreateList(const Ref<PartyListViewItem>& partyItem, int32_t num, bool isTutorial,
                    const Ref<EventUpValSetupInfo>& setupInfo, const Ref<QuestRestrictionInfo>& questRestrictionInfo);
    // For a new player: the newest servant that stands in no party, among those in view; nothing without one.
    PartyServantListViewObject* newcomer() const;
    COMPONENT(PartyServantListViewManager)

private:
    void showCost(const PartyListViewItem& party, const Ref<QuestRestrictionInfo>& rules);
};

class PartyServantSelectMenu : public BaseMenu {
public:
    enum class TutorialMode : int32_t { NONE, ORGANIZATION_GUIDE_FIRST_DIALOG, ORGANIZATION_GUIDE_FIRST_SELECT };
    enum class ResultKind : int32_t { CANCEL, DECIDE, DETAIL };
    enum class State : int32_t { INIT, OPEN, INPUT, SELECTED, CLOSE, SHOW_STATUS };
    using CallbackFunc = std::function<void(ResultKind result, const PartyServantListViewItem* item)>;

    Wired<PartyServantListViewManager> partyServantListViewManager;
    Wired<CardMarkTabs> markTabs;
    Wired<FollowerQuestInfomationDraw> questInfomationDraw; // what the quest expects of the party
    bool isUnsaved = false;                                 // the party, as its opener says

    void Init();
    void Open(const Ref<PartyListViewItem>& partyItem, int32_t num, TutorialMode tutorialMode,
              const Ref<EventUpValSetupInfo>& setupInfo, const Ref<QuestRestrictionInfo>& questRestrictionInfo,
              CallbackFunc callback, Callback openCallback); // an open one takes the next callback
    void Close(Callback callback = nullptr);
    COMPONENT(PartyServantSelectMenu)

private:
    using Row = PartyServantListViewItem;
    void set(State next); // the list takes taps in INPUT
    void choose(const Row& row);
    void showStatus(const Row& row);
    void pointAtNewcomer();

    State state = State::INIT;
    CallbackFunc callbackFunc;
    Ref<Row> only; // whom a guide points at
    bool isSceneForEditing = false;
};
}
