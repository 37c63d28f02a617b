#pragma once
// A box full of servants, to be looked at and to be measured: "client --scene ListDemoScene". It needs the sample
// master data and no server.
#include "game/ui/list/list_view_manager.h"

namespace game {
class ServantFaceIconComponent;
struct UserServantEntity;

struct DemoServantListViewItem : ListViewItem {
    DemoServantListViewItem(int32_t index, Ref<UserServantEntity> servant);
    bool SetSortValue(ListViewSort& sort) override;
    Ref<UserServantEntity> servant;
};

class DemoServantListViewObject : public ListViewObject {
public:
    Wired<ServantFaceIconComponent> servantFaceIcon;
    void show(const DemoServantListViewItem& item);
    COMPONENT(DemoServantListViewObject)
};

class DemoServantListViewManager : public ListViewManager {
public:
    int32_t count = 1500;
    void start() override;
    void open(); // makes all rows and shows them
    void OnClickSortKind();
    void OnClickSortOrder();
    void OnClickListView(ListViewObject* obj);
    COMPONENT(DemoServantListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
};
}
