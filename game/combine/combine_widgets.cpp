/*
 * Shows what a growth uses up, as single items or as a grid of cards. An item compares what is
 * needed with what is held and keeps the answer for its panel. The grid builds its cells anew with
 * each Set(), fits them into its own size and gives each one its handlers; a touched cell then
 * reports the id of its card.
 */
#include "game/combine/combine_widgets.h"
#include "engine/view/label.h"
#include "game/cards/card_use.h"
#include "game/combine/combine_menu_control.h"
#include "game/combine/servant_combine_control.h"
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/list/ui_touch_press.h"
#include "game/ui/parts/item_icon.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/ui/parts/ui_icon_label.h"
#include "game/userdata/user_item.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(LimitCntUpItemComponent, itemIconComp, needTitleLb, needNumLb, haveTitleLb, haveNumLb)
CALLABLE(LimitCntUpItemComponent, OnClickItem)
FIELDS(MaterialSvtInfo, svtFaseIconComp, deviceLabel, statusLb, equipSprite)
FIELDS(MaterialSvtGrid, svtFaceInfo, face)

// ---- an item
void LimitCntUpItemComponent::setLimitUpItemInfo(int32_t itemId, int32_t needNum) {
    auto held = table<UserItemMaster>().getEntityFromIdNull(userId(), itemId);
    // An item without an entry counts as 0 held; needing 10 and holding 9 is not enough, holding
    // 10 is.
    auto haveItemNum = held ? held->num : 0;
    currentItemId = itemId;
    isItemNum = haveItemNum >= needNum;
    itemIconComp->SetCombineItem(itemId, -1);
    needNumLb->text(formatText("{0:N0}", needNum));
    haveNumLb->text(formatText("{0:N0}", haveItemNum));
    // Set in both cases, as the same object may have shown another item in the warning colour
    // before.
    for (auto label : {&needTitleLb, &needNumLb}) (*label)->colour(isItemNum ? Colour(1) : CombineMenuControl::SHORT);
}
void LimitCntUpItemComponent::OnClickItem() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto item = table<ItemMaster>().getEntityFromId(currentItemId);
    CommonUI::Instance()->OpenItemDetailDialog(item, [](bool) { CommonUI::Instance()->CloseItemDetailDialog(); });
}

// ---- cards
void MaterialSvtInfo::setMaterialSvtInfo(const Ref<UserServantEntity>& card, bool isForDevice, const std::string& word,
                                         bool isWorn) {
    selectUsrSvtId = card->id;
    svtFaseIconComp->Set(card, make<IconLabelInfo>(IconKind::LEVEL, card->lv, card->getLevelMax()));
    int32_t lv = 0, most = 0;
    if (isForDevice) card->getTreasureDeviceInfo(lv, most);
    deviceLabel->gameObject().isActive(isForDevice);
    // For other uses both numbers are 0, which isn't seen, since the label is hidden.
    deviceLabel->Set(IconKind::NP_LEVEL, lv, most);
    statusLb->text(word);
    equipSprite->isActive(isWorn);
}
void MaterialSvtInfo::wake() {
    auto touch = get<UITouchPress>();
    touch->onClick.set(whileAlive([this] {
        // The handler is looked up at the touch, so it may be given after wake().
        if (clicked) clicked(selectUsrSvtId);
    }));
    touch->onLongPress.set(whileAlive([this] {
        if (held) held(selectUsrSvtId);
    }));
}

void MaterialSvtGrid::Set(const List<int64_t>& userSvtIds, IconKind value) {
    // The list is emptied first, so an early return below leaves no old cells in it.
    for (auto& before : std::exchange(shown, {})) {
        if (!before) continue;
        before->isActive(false);
        destroy(before);
    }
    auto count = orEmpty(userSvtIds).size();
    width = 0;
    if (!count) return;
    constexpr float DeviceLine = 16;
    bool isForDevice = value == IconKind::NP_LEVEL;
    // From here on `face` is the cell with the line for the device, and this->face the card alone.
    Vec2 room = gameObject().size, face = this->face + Vec2(0, isForDevice ? DeviceLine : 0);
    size_t columns = 1; // as few rows as let the faces be largest
    float scale = 0;
    // Tries each number of columns and keeps the largest scale, never above 1. Six faces of 128 x
    // 176 in a room of 384 x 352: two columns need three rows and give 0.67, three columns give 1,
    // four give 0.75; so it is three.
    for (size_t c = 1; c <= count; ++c) {
        auto rows = float((count + c - 1) / c);
        auto fits = std::min({room.x / (face.x * float(c)), room.y / (face.y * rows), 1.0f});
        if (fits > scale) scale = fits, columns = c;
    }
    width = face.x * scale * float(columns) * gameObject().localScale().x;
    auto rows = (count + columns - 1) / columns;
    const CardUse use;
    for (size_t i = 0; i < count; ++i) {
        auto card = createObject(&svtFaceInfo.seed(*this), &gameObject());
        auto column = float(i % columns), row = float(i / columns);
        // A last row that isn't full is centred by its own count: of 7 cards in 3 columns the
        // seventh stands alone, so its x is 0.
        auto inRow = float(std::min(columns, count - (i / columns) * columns));
        // Rows are counted from the top, so the first of two lies half a cell above the middle.
        // For a device each face also moves up by 8, half of the line's 16, which leaves room for
        // the line below it.
        card->localPosition({(column - (inRow - 1) / 2) * face.x * scale,
                             (((float(rows) - 1) / 2 - row) * face.y + (face.y - this->face.y) / 2) * scale, 0});
        card->localScale(Vec3(scale));
        card->isActive(true);
        auto info = card->get<MaterialSvtInfo>();
        // Copies: a handler given to the grid after Set() doesn't reach the cells already shown.
        info->clicked = clicked;
        info->held = held;
        auto owned = table<UserServantMaster>().getEntityFromId(userSvtIds[i]);
        bool isRaised = isForDevice && NpCombineControl::CheckConfirm(*owned);
        bool isWorn = table<ServantMaster>().getEntityFromId(owned->svtId)->IsServantEquip() &&
                      (use.parties.contains(owned->id) || use.supports.contains(owned->id));
        // A given `wordOn` decides alone, even if it returns an empty text.
        info->setMaterialSvtInfo(owned, isForDevice,
                                 wordOn     ? wordOn(*owned)
                                 : isRaised ? text("NPUP_EXCEEDED")
                                            : "",
                                 isWorn);
        shown.emplace_back(card);
    }
}
}
