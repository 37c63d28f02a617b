#pragma once
// Several gifts at once, as a grid of icons with two buttons. A tap on a servant or an item shows more about it. The
// caller hears every tap on a button and closes the dialog.
#include "game/common/kinds/gift.h"
#include "game/ui/common/base_dialog.h"

namespace game {
class ItemIconComponent;
struct GiftEntity;

class GiftListViewItemIcon : public Component {
public:
    using ClickDelegate = std::function<void(const Ref<GiftEntity>& gift)>;
    Ptr<ItemIconComponent> item;

    void Set(const Ref<GiftEntity>& indata);
    void SetCallBack(ClickDelegate call) { callbackFunc_ = std::move(call); }
    void Show() { gameObject().isActive(true); }
    void SetTouch(bool flg);
    void OnClick();
    COMPONENT(GiftListViewItemIcon)

private:
    Ref<GiftEntity> itemData_;
    ClickDelegate callbackFunc_;
};

// Icons in rows, from their parent's upper left corner. With more columns than five they are smaller.
class CommonMultiItemGetList : public BaseMonoBehaviour {
public:
    static constexpr int32_t baseCol = 5;
    Wired<GameObject> listRoot;
    Template<GiftListViewItemIcon> prefabResultItem;
    float width = 150, height = 160; // of a cell at full size

    void setListData(const List<Ref<GiftEntity>>& itemlist, int32_t columnCount,
                     GiftListViewItemIcon::ClickDelegate callBack);
    void setShow() { listRoot->isActive(true); }
    void setHide() { listRoot->isActive(false); }
    const std::vector<Ptr<GameObject>>& items() const { return itemObjectList_; }
    COMPONENT(CommonMultiItemGetList)

private:
    std::vector<Ptr<GameObject>> itemObjectList_;
};

class CommonMultiItemGetDlg : public BaseDialog {
public:
    using OnClickDelegate = std::function<void(bool isDecide)>;
    Wired<CommonMultiItemGetList> itemWindow;
    Wired<Label> titleConfLabel, detailLabel, decideLabel, cancelLabel;

    void Open(const std::string& title, const std::string& detail, const std::string& closeMsg,
              const std::string& decideMsg, const List<Ref<GiftEntity>>& giftList, int32_t columnCount,
              OnClickDelegate callback);
    void Close(Callback callback);
    void OnClickDecide();
    void OnClickCancel();
    COMPONENT(CommonMultiItemGetDlg)

private:
    void setShowConf(const Ref<GiftEntity>& gift);
    OnClickDelegate onclick_;
    Callback onEndClose_;
};
}
