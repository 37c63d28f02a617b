#pragma once
// The card at the side of the dialog: a page for each picture that it can have, with dots and arrows. The page that the
// player leaves open becomes the card's picture, unless random ones are shown.
#include "game/status/servant_status_list_view_item.h"
#include "game/ui/list/list_view_indicator.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
class EnlargedCharaGraph;
class UICharaGraphTexture;

struct ServantStatusCharaGraphListViewItem : ListViewItem {
    ServantStatusCharaGraphListViewItem(int32_t index, Ref<ServantStatusListViewItem> mainInfo, int32_t imageLimitCount)
        : ListViewItem(index),
          mainInfo(std::move(mainInfo)),
          imageLimitCount(imageLimitCount) {}
    Ref<ServantStatusListViewItem> mainInfo;
    int32_t imageLimitCount; // a stage from 0 to 3, or a costume
};

class ServantStatusCharaGraphListViewObject : public ListViewObject {
public:
    static constexpr int32_t DEFAULT_DEPTH = 10;
    Wired<GameObject> charaGraphBase;
    void show();
    COMPONENT(ServantStatusCharaGraphListViewObject)

private:
    Ptr<UICharaGraphTexture> charaGraph;
};

class ServantStatusCharaGraphListViewIndicator : public ListViewIndicator {
public:
    Ptr<GameObject> leftObject, rightObject, pageBaseObject;
    WiredList<Sprite> pageSpriteList{4};

    void SetIndexMax(int32_t max) override;
    void OnModifyCenterItem(ListViewManager& list, ListViewItem* item, bool isTop, bool isBottom, bool isLeft,
                            bool isRight) override;
    void OnModifyPosition(ListViewManager& list, ListViewItem* item) override;
    void SetPageIndex(int32_t index);
    int32_t GetPageIndex() const { return pageIndex; }
    void SetActiveArrowObject(bool isActive);
    void OnClickLeft() { turn(-1); }
    void OnClickRight() { turn(1); }
    COMPONENT(ServantStatusCharaGraphListViewIndicator)

private:
    void showArrows(bool isLeft, bool isRight);
    void turn(int32_t step);
    Ptr<ListViewManager> manager;
    int32_t pageMax = 0, pageIndex = -1;
    bool isEnableArrowObj = true;
};

class ServantStatusCharaGraphListViewManager : public ListViewManager {
public:
    using Item = ServantStatusCharaGraphListViewItem;
    enum class InitMode : int32_t { NONE, VALID, INPUT };

    Ptr<EnlargedCharaGraph> enlarged; // which a tap opens

    using ListViewManager::CreateList;
    void CreateList(const Ref<ServantStatusListViewItem>& mainInfo);
    void SetMode(InitMode mode);
    void OnClickListView(ListViewObject* obj);
    Ref<Item> GetSelectItem() const;                                                // the page in view
    Ref<Item> GetManualSelectItem(const ServantStatusListViewItem& mainInfo) const; // the one that the player chose
    void SetEnableScroll(const ServantStatusListViewItem& mainInfo);
    // After random pictures were switched on or off: for this servant, or for all.
    void OnModifySvtRndomOwnSetting(const ServantStatusListViewItem& mainInfo);
    void OnModifyOptionRndomOwnSetting(const ServantStatusListViewItem& mainInfo);
    void ChangeImageImmediately(const ServantStatusListViewItem& mainInfo);
    COMPONENT(ServantStatusCharaGraphListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;

private:
    using Indicator = ServantStatusCharaGraphListViewIndicator;
    Indicator* pages() const;
    void changeRandom(const ServantStatusListViewItem& mainInfo, bool isNewlyRandom);
    int32_t manualSelectedIndex = -1;
};
}
