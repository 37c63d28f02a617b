#pragma once
// The choice of a servant for one place of a party. A tap chooses, a long press shows the servant's status.
#include "game/party/party_servant_list_view_item.h"
#include "game/ui/common/base_menu.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
class ServantFaceIconComponent;
class ServantClassCompatibilityIconComponent;

class PartyServantListViewObject : public ListViewObject {
public:
    Ptr<ServantFaceIconComponent> servantFaceIcon;
    Ptr<ServantClassCompatibilityIconComponent> servantClassCompatibilityIcon;
    Ptr<Sprite> maskSprite, partySprite;
    Ptr<Label> partyLabel, messageLabel;
    void show(PartyServantListViewItem& row);
    void OnLongPress();
    void wake() override;
    COMPONENT(PartyServantListViewObject)
};

class PartyServantListViewManager : public ListViewManager {
public:
    using Chosen = std::function<void(const PartyServantListViewItem& row)>;
    Ptr<Label> selectCostLabel;
    void CreateList(const Ref<PartyListViewItem>& partyItem, int32_t num, bool isTutorial,
                    const Ref<EventUpValSetupInfo>& setupInfo, const Ref<QuestRestrictionInfo>& questRestrictionInfo);
    void DestroyList();
    void listen(Chosen tapped, Chosen held); // until the next tap; nothing: taps are ignored
    void hold(const PartyServantListViewItem& row);
    void refresh(int64_t userSvtId); // after its status was changed
    void OnClickListView(ListViewObject* cell);
    void OnClickSortKind();
    void OnClickSortAscendingOrder();
    COMPONENT(PartyServantListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
    void SetSortButtonImage() override;
    bool isBaseItem(const ListViewItem& item) const override;

private:
    Chosen tapped, held;
};

class PartyServantSelectMenu : public BaseMenu {
public:
    enum class TutorialMode : int32_t { NONE, ORGANIZATION_GUIDE_FIRST_DIALOG, ORGANIZATION_GUIDE_FIRST_SELECT };
    enum class ResultKind : int32_t { CANCEL, DECIDE, DETAIL };
    enum class State : int32_t { INIT, OPEN, INPUT, SELECTED, CLOSE, SHOW_STATUS };
    using CallbackFunc = std::function<void(ResultKind result, const PartyServantListViewItem* item)>;

    Wired<PartyServantListViewManager> partyServantListViewManager;
    Ptr<Label> explanationLabel;

    void Init();
    void Open(const Ref<PartyListViewItem>& partyItem, int32_t num, TutorialMode tutorialMode,
              const Ref<EventUpValSetupInfo>& setupInfo, const Ref<QuestRestrictionInfo>& questRestrictionInfo,
              CallbackFunc callback, Callback openCallback); // an open one takes the next callback
    void Close(Callback callback = nullptr);
    COMPONENT(PartyServantSelectMenu)

private:
    void takeTaps();
    void choose(const PartyServantListViewItem& row);
    void showStatus(const PartyServantListViewItem& row);
    State state = State::INIT;
    CallbackFunc callbackFunc;
    Callback closeCallbackFunc;
};
}
