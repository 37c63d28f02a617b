#pragma once
// The developers' short way to what players arrange: outfits, parties and servants. Each screen opens on top of this
// one and leads back to it.
#include "game/common/scene_root_component.h"
#include "game/shop/shop_list_view_manager.h"

namespace game {
class TitleInfoControl;

struct OrganizationTopItemInfo {
    const char *textCode, *eventData; // its words, and what the state machine hears when it is tapped
};
struct OrganizationTopListViewItem : ListViewItem {
    OrganizationTopListViewItem(int32_t index, const OrganizationTopItemInfo& info) : ListViewItem(index), info(info) {}
    const OrganizationTopItemInfo& info;
};
class OrganizationTopListViewObject : public ListViewObject {
public:
    Wired<Label> infoTextLabel;
    COMPONENT(OrganizationTopListViewObject)
};
class OrganizationTopListViewManager : public ShopListViewManager {
public:
    void CreateList();
    COMPONENT(OrganizationTopListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
};

class OrganizationRootComponent : public SceneRootComponent {
public:
    Wired<OrganizationTopListViewManager> topListViewManager;
    Wired<TitleInfoControl> titleInfo;

    void beginInitialize() override;
    void beginStartUp() override;
    void beginFinish() override;
    using SceneRootComponent::beginStartUp;

    // ---- for the state machine. A way out that another change bars sends "MENU_CANCEL".
    Task Init(); // the entries come in, and one of them can be taken
    void Quit();
    void SelectBuyQpItem(); // the entries leave upwards, out of the way of what one of them opens,
    void SelectBuyManaItem() { SelectBuyQpItem(); }
    Task BackBuyQpItem(); // and come back
    void MasterFormationScene();
    void PartyOrganizationScene();
    void ServantListScene();
    void TerminalScene();
    COMPONENT(OrganizationRootComponent)

private:
    Task comeIn(ShopListViewManager::InitMode way);
    void OnSelectTop(int32_t index);
};
}
