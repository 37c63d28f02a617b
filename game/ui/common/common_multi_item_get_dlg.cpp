/*
 * Lays gifts out in a scaled grid and passes taps on. The dialog hands its list to the grid, which
 * makes one icon for each gift and gives them all the same callback. A tap on an icon travels back
 * to setShowConf, which opens the matching details through the common hub. The two buttons only
 * report to the caller, who closes the dialog. The grid stays hidden while the window opens and
 * closes.
 */
#include "game/ui/common/common_multi_item_get_dlg.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/item_icon.h"

namespace game {
FIELDS(GiftListViewItemIcon, item)
CALLABLE(GiftListViewItemIcon, OnClick)
FIELDS(CommonMultiItemGetList, listRoot, prefabResultItem, width, height)
FIELDS(CommonMultiItemGetDlg, itemWindow, titleConfLabel, detailLabel, decideLabel, cancelLabel)
CALLABLE(CommonMultiItemGetDlg, OnClickDecide, OnClickCancel)

void GiftListViewItemIcon::Set(const Ref<GiftEntity>& indata) {
    // Kept even when there is no icon to draw on, as OnClick needs it.
    itemData_ = indata;
    if (!item) return;
    auto type = Gift::Type(indata->type);
    // Any kind of servant is drawn as SERVANT, with the limit count that the other kinds do not
    // use.
    if (Gift::IsServant(type))
        item->SetFaceImage(indata->objectId, indata->limitCount, indata->num, Gift::Type::SERVANT);
    else if (type == Gift::Type::COMMAND_CODE)
        item->SetCommandCodeImage(indata->objectId, indata->num);
    else if (type == Gift::Type::ITEM)
        item->SetItem(indata->objectId, indata->num);
    else
        item->SetGift(type, indata->objectId, indata->num);
}
void GiftListViewItemIcon::SetTouch(bool flg) {
    if (auto touch = get<Collider>()) touch->isEnabled(flg);
}
void GiftListViewItemIcon::OnClick() {
    if (!itemData_ || itemData_->objectId <= 0) return;
    // Taps on other kinds of gift are swallowed, so setShowConf has just servants and items to
    // tell apart.
    bool isTold = Gift::IsServant(itemData_->type) || Gift::Type(itemData_->type) == Gift::Type::ITEM;
    if (isTold && callbackFunc_) callbackFunc_(itemData_);
}

void CommonMultiItemGetList::setListData(const List<Ref<GiftEntity>>& itemlist, int32_t columnCount,
                                         GiftListViewItemIcon::ClickDelegate callBack) {
    // Done before the list is looked at, so a missing list leaves an empty grid.
    for (auto& object : itemObjectList_) destroy(object);
    itemObjectList_.clear();
    if (!itemlist) return;
    // The columns grow until two rows are enough: 13 gifts with 5 columns asked for get (13 + 1) /
    // 2 = 7, in rows of 7 and 6. The 1 keeps the divisions below from meeting zero.
    columnCount = std::max({columnCount, 1, (int32_t(itemlist.size()) + 1) / 2}); // there is room for two rows
    // Five columns give full size, ten give 0.5, so a full row is always as wide as five cells.
    float scale = float(baseCol) / float(columnCount);
    // Keeps the upper left corner of the first cell in place while it shrinks about its middle. At
    // 0.5 a cell of 150 by 160 moves 37.5 to the left and 40 up.
    Vec3 offset{(width - scale * width) / 2, -(height - scale * height) / 2, 1};
    auto missing = columnCount - int32_t(itemlist.size());
    // The offset is subtracted below, so this moves the icons right and down: 3 gifts in 5 columns
    // lack 2, and go 150 to the right and half a cell, 80, down.
    if (missing > 0) offset -= Vec3(scale * width * float(missing), -height, 0) / 2.0f; // a few stand in the middle
    for (int32_t i = 0; i < int32_t(itemlist.size()); ++i) {
        auto& cell = *createObject(&prefabResultItem.seed(*this), listRoot);
        // Rows fill from the left, then downwards: in 7 columns the gift with index 8 stands in
        // column 1 of row 1, counted from 0.
        Vec3 place{scale * width * float(i % columnCount), -scale * height * float(i / columnCount), 0};
        cell.localPosition(place - offset);
        cell.localScale(Vec3(scale));
        auto& icon = cell.ensure<GiftListViewItemIcon>();
        icon.Set(itemlist[size_t(i)]);
        icon.SetCallBack(callBack);
        icon.Show();
        itemObjectList_.emplace_back(&cell);
    }
}

void CommonMultiItemGetDlg::Open(const std::string& title, const std::string& detail, const std::string& closeMsg,
                                 const std::string& decideMsg, const List<Ref<GiftEntity>>& giftList,
                                 int32_t columnCount, OnClickDelegate callback) {
    titleConfLabel->text(title);
    detailLabel->text(detail);
    decideLabel->text(decideMsg);
    cancelLabel->text(closeMsg);
    onclick_ = std::move(callback);
    itemWindow->setListData(giftList, columnCount, whileAlive([this](auto& gift) { setShowConf(gift); }));
    // The icons are made before the opening but appear only when the window stands.
    itemWindow->setHide();
    BaseDialog::Open([this] { itemWindow->setShow(); }, MaskType::CLEAR);
}
void CommonMultiItemGetDlg::setShowConf(const Ref<GiftEntity>& gift) {
    auto hub = CommonUI::Instance();
    if (!hub) return;
    if (!Gift::IsServant(gift->type))
        return hub->OpenItemDetailDialog(table<ItemMaster>().getEntityFromId(gift->objectId), [](bool) {
            // The hub is fetched again, since it may be gone by the time the details are closed.
            if (auto hub = CommonUI::Instance()) hub->CloseItemDetailDialog();
        });
    hub->OpenServantStatusDialog(ServantStatusDialog::Kind::NORMAL, gift, [](bool) {
        if (auto hub = CommonUI::Instance()) hub->CloseServantStatusDialog();
    });
}
void CommonMultiItemGetDlg::Close(Callback callback) {
    itemWindow->setHide();
    onEndClose_ = std::move(callback);
    BaseDialog::Close([this] {
        gameObject().isActive(false);
        callOnce(onEndClose_);
    });
}
void CommonMultiItemGetDlg::OnClickDecide() {
    // A copy is called, so the callback may open the dialog anew. The buttons stay live and the
    // caller may hear several taps.
    if (auto click = onclick_) click(true);
}
void CommonMultiItemGetDlg::OnClickCancel() {
    if (auto click = onclick_) click(false);
}
}
