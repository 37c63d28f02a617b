/*
 * Fills one cell of a battle's drop list and switches it between two views, the number dropped and
 * the number owned. Set keeps the drop and the owned count, picks the face icon or the item icon
 * by gift type, and ends in the drop view. ShowDropNum and ShowPossessionNum redraw from those
 * kept values, so Set must come before either of them. Both go through darken, which tints the
 * icon first and then writes the bonus again, because the text itself carries the tinted colour.
 */
#include "game/stage/windows/battle_drop_item_component.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/cards/auto_sell_info_component.h"
#include "game/common/common_function.h"
#include "game/common/format_text.h"
#include "game/common/helpers/show_part.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/ui/parts/servant_face_icon.h"

namespace game {
FIELDS(BattleItemIconComponent, addCountColor, addCountStr, darkModeColor)
FIELDS(BattleDropItemComponent, servant, item, additemflg, possessionRoot, AcquisitionUpObj, possessionLabel,
       AcquisitionUpLabel, autoSellInfo, back)
CALLABLE(BattleDropItemComponent, OnClick)

// ---- the count
static std::string asMarkup(Colour colour) {
    // Clamped before scaling, so a channel fits two hex digits: 0.5 gives 127.5, rounded to 128,
    // written 80. Three channels and the closing zero take 7 of the 8 bytes.
    auto part = [](float value) { return int32_t(std::lround(std::clamp(value, 0.0f, 1.0f) * 255)); };
    char text[8];
    snprintf(text, sizeof text, "%02X%02X%02X", part(colour.r), part(colour.g), part(colour.b));
    return text;
}
// Writes the count and the bonus into one text, the bonus wrapped in its own colour. With prefix
// x, count 5, addCount 2 and the default yellow this is x5[FFFF00](+2)[-]; with count 120 the
// label becomes 60 high and the bonus moves to a second line.
void BattleItemIconComponent::setCounterLabel(int32_t type, int32_t count, int32_t addCount) {
    constexpr int32_t LONG = 100, LINE = 30; // long ones take a line of their own
    if (!counterLabel) return;
    auto prefix = ItemType::IsCountableWithPlus(ItemType::Type(type)) ? "+" : "x";
    auto text = count < 0 ? "" : formatText("{0}{1:N0}", prefix, count);
    bool isLong = count >= LONG || addCount >= LONG;
    counterLabel->spacingY(isLong ? 2 : 0);
    counterLabel->height(isLong ? 2 * LINE : LINE);
    if (isLong || addCount > 0)
        text += formatText("{0}[{1}]({2}{3:N0})[-]", isLong ? "\n" : "",
                           asMarkup(isLong ? addCountColor : nowAddCountColor), addCountStr, addCount);
    counterLabel->text(text);
}
void BattleItemIconComponent::SetActiveDarkMode(bool isActive) {
    auto colour = isActive ? darkModeColor : Colour(1);
    SetColor(colour);
    // Multiplied, so that the bonus dims with its icon: yellow (1, 1, 0) times half grey gives
    // (0.5, 0.5, 0), written 808000. Text already on the label keeps its old markup until
    // setCounterLabel runs again.
    nowAddCountColor = addCountColor * colour;
}

// ---- the cell
void BattleDropItemComponent::Set(const Ref<BattleDropItem>& indata, int32_t possessionNum) {
    itemData = indata;
    possessionNum_ = possessionNum;
    int32_t type = indata->type;
    bool isServant = Gift::IsServant(type), isCode = Gift::IsCommandCode(type);
    show(additemflg, indata->isRateUp);
    servant->gameObject().isActive(isServant || isCode);
    item->gameObject().isActive(!isServant && !isCode);
    // A servant with no userSvtId is looked up by objectId. The two calls pass num and limitCount
    // in opposite order, so changing the id alone does not turn one into the other.
    if (isServant && indata->userSvtId < 1)
        servant->SetSvtDrop(indata->objectId, indata->limitCount, indata->num);
    else if (isServant)
        servant->SetSvtDrop(indata->userSvtId, indata->num, indata->limitCount);
    else if (isCode)
        servant->SetCommandCodeDrop(indata->userSvtId, indata->num);
    else if (Gift::Type::EVENT_POINT_BUFF == type)
        item->SetGift(Gift::Type(type), indata->objectId, -1);
    else
        SetItem();
    if (autoSellInfo) {
        autoSellInfo->Clear();
        if (indata->isAutoSellItem()) autoSellInfo->SetData(indata->sellMana, indata->sellQp);
    }
    ShowDropNum();
}
void BattleDropItemComponent::SetItem() {
    // A total of 0 or 1 passes -1 in place of a count. From 2 on it is getOriginalNum, the same
    // number that showBonus writes in front of the bonus.
    if (itemData->getTotalNum() < 2) return item->SetItem(itemData->objectId, -1);
    item->SetItem(itemData->objectId, itemData->getOriginalNum());
}
void BattleDropItemComponent::showBonus() {
    // Where one of these tests or the table lookup fails, the counter stays as Set left it.
    bool hasBonus = Gift::IsItem(itemData->type) && itemData->isBonusAdd() && itemData->getTotalNum() > 1;
    auto row = hasBonus ? table<ItemMaster>().getEntityFromId(itemData->objectId) : nullptr;
    if (row) item->setCounterLabel(row->type, itemData->getOriginalNum(), itemData->getBonusAddNumClamp());
}
void BattleDropItemComponent::ShowAcquisitionUp() {
    // The rate is in thousandths: 1500 is shown as 1.5, and exactly 1000 hides the mark.
    bool isRaised = itemData->dropUpRate != NORMAL_RATE;
    show(AcquisitionUpObj, isRaised);
    if (isRaised && AcquisitionUpLabel)
        AcquisitionUpLabel->text(formatText("{0}", float(itemData->dropUpRate) / NORMAL_RATE) +
                                 text("Battle_RESULT_ITEM_DROPUP"));
}

// ---- what it counts
void BattleDropItemComponent::darken(bool isDark) {
    item->SetActiveDarkMode(isDark);
    showBonus(); // in the colour of its cell
    // In an item cell the face is inactive and is passed over.
    if (servant->gameObject().isActive()) servant->SetActiveDarkMode(isDark);
}
void BattleDropItemComponent::ShowDropNum() {
    if (back) back->gameObject().isActive(false);
    show(possessionRoot, false);
    if (autoSellInfo) autoSellInfo->gameObject().isActive(itemData->isAutoSellItem());
    darken(false);
    ShowAcquisitionUp();
}
void BattleDropItemComponent::ShowPossessionNum() {
    // The tint is the reverse of what one may expect: a sold drop stays bright and gets back
    // behind it, while any other is darkened.
    bool isSold = itemData->isAutoSellItem();
    if (back) back->gameObject().isActive(isSold);
    if (autoSellInfo) autoSellInfo->gameObject().isActive(false);
    // A count of 0 hides this part, so a cell filled without a possessionNum shows none.
    show(possessionRoot, possessionNum_ != 0);
    if (possessionLabel) {
        possessionLabel->text(formatText("{0:N0}", possessionNum_));
        CommonFunction::ScalingLabelWidth(possessionLabel, PossessionLabelWidth);
    }
    darken(!isSold);
    show(AcquisitionUpObj, false);
}
void BattleDropItemComponent::SetTouch(bool flg) {
    if (auto touch = get<Collider>()) touch->isEnabled(flg);
}
void BattleDropItemComponent::OnClick() {
    if (!itemData) return;
    int32_t type = itemData->type;
    // Decides by type which id must be present: either one for a servant, userSvtId for a code,
    // objectId for an item or an EVENT_POINT_BUFF. Other types never reach the callback.
    bool hasMore = Gift::IsServant(type) ? itemData->userSvtId > 0 || itemData->objectId > 0
                   : Gift::IsCommandCode(type)
                       ? itemData->userSvtId > 0
                       : itemData->objectId > 0 && (Gift::IsItem(type) || Gift::Type::EVENT_POINT_BUFF == type);
    if (hasMore) Call(callbackFunc, itemData);
}
}
