/*
 * Dresses one small icon, built from stacked sprites and a count label, for whatever is to be
 * pictured. Setters that take an id look up its master data row, then pass image, frame and count
 * to a few shared steps: frameItem for the surroundings of things that are no card, showEnd for
 * rarity, count and guest sign. Whether typeSprite exists decides between the framed and the plain
 * look. An icon can be dressed again with something of another kind, so a setter also has to empty
 * the sprites it has no use for. SetGift and SetPurchase only choose among the other setters.
 */
#include "game/ui/parts/item_icon.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/kinds/gender.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/common/kinds/rarity.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/battle/equip.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_point_buff.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_growth.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/ui/list/flashing_icon.h"
#include "game/ui/parts/own_look.h"
#include "game/userdata/user_equip.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"

namespace game {
FIELDS(ItemIconComponent, backSprite, iconSprite, frameSprite, typeSprite, classSprite, raritySprite, counterLabel,
       svtJoinIcon)
CALLABLE(ItemIconComponent, Clear)

static void showName(const Ptr<Sprite>& sprite, const std::string& name) {
    // An empty name is passed on too: that is how the setters wipe what an earlier use left in a
    // sprite.
    if (sprite) sprite->spriteName(name);
}
// Builds the atlas name from frame number and part: 3 and "bg" give "listframes3_bg".
static std::string listFrame(int32_t number, const char* part) {
    return "listframes" + std::to_string(number) + "_" + part;
}

GameObject& ItemIconComponent::build() {
    takeLook(gameObject(), "CommonUI/ItemIcon");
    return gameObject();
}
void ItemIconComponent::wake() {
    // A plain icon has no typeSprite, and setTypeSpritePositionY uses it without asking, so the
    // check has to be made here.
    if (typeSprite) setTypeSpritePositionY(-64);
}

// ---- what all kinds share
void ItemIconComponent::showBack(bool on) {
    if (backSprite) backSprite->gameObject().isActive(on);
}
// Last step of the setters. It writes rarity, count and guest sign even when they are empty, so
// that a servant's stars or a guest's sign don't stay on the item shown next.
void ItemIconComponent::showEnd(const std::string& rarity, const std::string& count, bool isGuest) {
    showName(raritySprite, rarity);
    // The sprite takes the size of its new picture, so this has to follow the change of name. With
    // no name there is no picture to measure.
    if (raritySprite && !rarity.empty()) raritySprite->makePixelPerfect();
    if (counterLabel) counterLabel->text(count);
    if (!svtJoinIcon) return;
    if (isGuest)
        svtJoinIcon->Set("icon_eventjoin_01");
    else
        svtJoinIcon->Clear();
}
// The framed look puts the numbered background behind the icon and a band above it that names the
// kind. For 3 and "txt_costume" these are "listframes3_bg" and "listframes3_txt_costume". The
// plain look ignores both arguments and uses one common frame.
void ItemIconComponent::frameItem(int32_t bgImageId, const char* band) {
    if (typeSprite) {
        showName(backSprite, listFrame(bgImageId, "bg"));
        showName(frameSprite, "listframes_shadow");
        showName(typeSprite, listFrame(bgImageId, band));
    } else {
        // SetFaceImage, SetCommandCodeImage and Clear switch the back off in a plain icon, so it
        // must be switched on again here.
        showBack(true);
        showName(frameSprite, "img_common_frame01");
    }
    showName(classSprite, {});
}
// Cards leave out a single copy: 1, 0 and -1 give no text, 2 gives "x2". Items differ, as
// SetItemImage hides only counts below 0.
static std::string cardCount(int32_t count) { return count < 2 ? "" : "x" + std::to_string(count); }

// ---- items
void ItemIconComponent::SetItemImage(ImageItem::Id imageId, int32_t bgImageId, int32_t type, int32_t count) {
    auto kind = ItemType::Type(type);
    AtlasManager::SetItem(iconSprite, int32_t(imageId));
    frameItem(bgImageId, kind == ItemType::Type::EVENT_POINT       ? "txt_point"
                         : kind == ItemType::Type::QUEST_REWARD_QP ? "txt_quest"
                         : kind == ItemType::Type::COSTUME_RELEASE ? "txt_costume"
                         : kind == ItemType::Type::ITEM_SELECT     ? "txt_plain"
                                                                   : "txt_item");
    auto number = LocalizationManager::GetNumberFormat(count);
    showEnd({}, count < 0 ? "" : ItemType::GetCountableString(kind) + number);
}
void ItemIconComponent::SetItem(const Ref<ItemEntity>& item, int32_t count) {
    // An id without a row arrives here as null and gets the empty image, still with its count.
    if (!item) return SetItemImage(ImageItem::Id::NONE, count);
    SetItemImage(ImageItem::Id(item->imageId), item->bgImageId, item->type, count);
}
void ItemIconComponent::SetItem(int32_t itemId, int32_t count) {
    SetItem(table<ItemMaster>().getEntityFromId(itemId), count);
}
void ItemIconComponent::SetItem(const Ref<UserItemEntity>& held) { SetItem(held->itemId, held->num); }
// Unlike SetItem, an unknown id keeps this look and goes on with image 0 and frame 0.
void ItemIconComponent::SetCombineItem(int32_t itemId, int32_t count) {
    auto item = table<ItemMaster>().getEntityFromId(itemId);
    SetCombineItemImage(ImageItem::Id(item ? item->imageId : 0), item ? item->bgImageId : 0, count);
}
void ItemIconComponent::SetCombineItemImage(ImageItem::Id imageId, int32_t bgImageId, int32_t count) {
    showBack(true);
    AtlasManager::SetItem(iconSprite, int32_t(imageId));
    // Here the numbered background goes into frameSprite, not backSprite as in frameItem. The back
    // is only switched on and keeps the picture it has.
    showName(frameSprite, listFrame(bgImageId, "bg"));
    showName(typeSprite, listFrame(bgImageId, "txt_item"));
    showName(classSprite, {});
    // The count is written as bare digits, without the number format and leading text that
    // SetItemImage adds.
    showEnd({}, count < 0 ? "" : std::to_string(count));
}
// Equipment has no count, and its frame number is fixed at EQUIP_ITEM_RARITY. SetGift relies on
// this for the experience gift as well and then changes only the band.
void ItemIconComponent::SetEquipItemImage(int32_t equipImageId) {
    showBack(true);
    showName(backSprite, listFrame(EQUIP_ITEM_RARITY, "bg"));
    showName(frameSprite, {});
    AtlasManager::SetEquipItem(iconSprite, equipImageId);
    showName(typeSprite, listFrame(EQUIP_ITEM_RARITY, "txt_mysticcode"));
    showName(classSprite, {});
    showEnd({}, {});
}
// Picks the picture by the item's type instead of its own imageId; SetGift comes here when that id
// isn't above 0. The item must not be null.
void ItemIconComponent::SetPresentItem(const Ref<ItemEntity>& item, int32_t count) {
    using Type = ItemType::Type;
    auto type = item->GetItemType();
    // The test from KEY to SKILL_LV_UP is a range, so it depends on the order of the enum: a type
    // inserted between the two would get the SKILL picture as well.
    auto image = type == Type::QP                                 ? ImageItem::Id::QP
                 : type == Type::STONE                            ? ImageItem::Id::STONE
                 : type == Type::MANA                             ? ImageItem::Id::MANA
                 : type >= Type::KEY && type <= Type::SKILL_LV_UP ? ImageItem::Id::SKILL
                 : type == Type::TD_LV_UP                         ? ImageItem::Id::NP
                                                                  : ImageItem::Id::NONE;
    // Without a picture for the type, the item's frame and type are dropped too, and just the
    // count is kept.
    if (image == ImageItem::Id::NONE)
        SetItemImage(image, count);
    else
        SetItemImage(image, item->bgImageId, item->type, count);
}
void ItemIconComponent::SetPointEvent(int32_t eventId) {
    // The short form of SetItemImage fills in frame 0, type -1 and count -1, so an event shows no
    // number.
    SetItemImage(ImageItem::Id(table<EventMaster>().GetPointEventImageId(eventId)));
}
void ItemIconComponent::SetRaidEvent(int32_t eventId) {
    SetItemImage(ImageItem::Id(table<EventMaster>().GetRaidEventImageId(eventId)));
}
void ItemIconComponent::SetEventPointBuffImage(int32_t imageId, int32_t bgImageId) {
    AtlasManager::SetItem(iconSprite, imageId);
    frameItem(bgImageId, "txt_eventbonus");
    showEnd({}, {});
}

// ---- cards
void ItemIconComponent::SetFaceImage(int32_t svtId, int32_t limitCount, int32_t count, Gift::Type giftType) {
    auto servant = table<ServantMaster>().getEntityFromId(svtId);
    if (!servant) return SetItemImage(ImageItem::Id::SERVANT, count); // newer than this master data
    int32_t rarity = 0;
    int32_t frameType = table<ServantExceedMaster>().GetFrameType(rarity, svtId, limitCount, 0);
    AtlasManager::SetFaceImage(iconSprite, svtId, ImageLimitCount::GetImageLimitCount(svtId, limitCount));
    if (typeSprite) {
        AtlasManager::SetFaceBaseIcon(backSprite, frameType, servant->classId);
        showName(frameSprite, "listframes_shadow");
        AtlasManager::SetServantType(typeSprite, servant->svtType(), frameType, servant->classId);
    } else {
        // The plain card shows the face in a frame without any back, so the one an item switched
        // on must go.
        showBack(false);
        if (frameSprite) AtlasManager::SetFaceFrameIcon(frameSprite);
    }
    // Servant equipment shows no class. Its sprite is emptied, or the class of a servant shown
    // before would remain.
    if (classSprite && !servant->IsServantEquip())
        AtlasManager::SetClass(classSprite, servant->classId, frameType);
    else
        showName(classSprite, {});
    showEnd(Rarity::getIcon(rarity), cardCount(count), giftType == Gift::Type::EVENT_SVT_JOIN);
}
// A command code's rarity chooses its base, and frame, band and class stay empty. An unknown code
// becomes the general COMMAND_CODE picture, there with the count as an item has it: 1 is shown,
// while a known code hides it.
void ItemIconComponent::SetCommandCodeImage(int32_t commandCodeId, int32_t count) {
    auto code = table<CommandCodeMaster>().getEntityFromId(commandCodeId);
    if (!code) return SetItemImage(ImageItem::Id::COMMAND_CODE, count);
    if (typeSprite)
        AtlasManager::SetCommandCodeBaseIcon(backSprite, code->rarity);
    else
        showBack(false);
    AtlasManager::SetCommandCodeImage(iconSprite, commandCodeId);
    showName(frameSprite, {});
    showName(typeSprite, {});
    showName(classSprite, {});
    showEnd(Rarity::getIcon(code->rarity), cardCount(count));
}

// ---- gifts and wares
static int32_t masterEquipImage(int32_t equipId) {
    auto equip = table<EquipMaster>().getEntityFromId(equipId);
    auto player = UserGameMaster::getSelfUserGame();
    if (!equip || !player) return 0;
    return player->genderType == 1 ? equip->maleImageId : player->genderType == 2 ? equip->femaleImageId : 0;
}
// Sends each gift type to its setter. The cases that succeed return; those that break, and unknown
// types, meet at the last line, which shows the empty image with the count.
void ItemIconComponent::SetGift(Gift::Type giftType, int32_t objectId, int32_t count) {
    bool isThere = objectId > 0;
    switch (giftType) {
    case Gift::Type::SERVANT:
    case Gift::Type::EVENT_SVT_JOIN:
    case Gift::Type::EVENT_SVT_GET:
        return isThere ? SetFaceImage(objectId, 0, count, giftType) : SetItemImage(ImageItem::Id::SERVANT, count);
    case Gift::Type::ITEM: {
        auto item = isThere ? table<ItemMaster>().getEntityFromId(objectId) : nullptr;
        if (!item) break;
        // An item with a picture of its own uses it; otherwise its type decides.
        return item->imageId > 0 ? SetItem(item, count) : SetPresentItem(item, count);
    }
    case Gift::Type::FRIENDSHIP:
        return SetItemImage(ImageItem::Id::FRIEND_POINT, 0, int32_t(ItemType::Type::FRIEND_POINT), count);
    case Gift::Type::USER_EXP: { // for the commander: as he looks
        auto player = UserGameMaster::getSelfUserGame();
        auto worn = player ? table<UserEquipMaster>().getEntityFromId(player->getActiveUserEquipId()) : nullptr;
        // With nothing worn the equipment id is 0, and without a player masterEquipImage returns 0
        // by itself.
        SetEquipItemImage(masterEquipImage(worn ? worn->equipId : 0));
        // Must follow SetEquipItemImage, which has just written its own band into typeSprite.
        return showName(typeSprite, listFrame(EQUIP_ITEM_RARITY, "txt_expup"));
    }
    case Gift::Type::EQUIP:
        if (!isThere) break;
        return SetEquipItemImage(masterEquipImage(objectId));
    case Gift::Type::QUEST_REWARD_ICON:
        if (!isThere) break;
        return SetItemImage(ImageItem::Id(objectId));
    case Gift::Type::COSTUME_RELEASE:
        return SetItemImage(ImageItem::Id::SVT_COSTUME_RELEASE, 3, int32_t(ItemType::Type::COSTUME_RELEASE), -1);
    case Gift::Type::COMMAND_CODE:
        return isThere ? SetCommandCodeImage(objectId, count) : SetItemImage(ImageItem::Id::COMMAND_CODE, count);
    case Gift::Type::EVENT_POINT_BUFF:
        if (auto buff = table<EventPointBuffMaster>().getEntityFromId(objectId))
            return SetEventPointBuffImage(buff->imageId, buff->bgImageId);
        break;
    default: break;
    }
    SetItemImage(ImageItem::Id::NONE, count);
}
void ItemIconComponent::SetGiftDesignSize(Gift::Type giftType, int32_t objectId, int32_t count) {
    // The digits alone are counted, without separators or a leading "x": 1234 has four and keeps
    // size 20, 12345 has five and gets 16. The size is left as it was when count isn't above 0.
    if (count > 0 && counterLabel)
        counterLabel->fontSize(std::to_string(count).size() > CHANGE_FONT_COUNT ? OVER_FIVE_LENGTH : DEFAULT_FONT_SIZE);
    SetGift(giftType, objectId, count);
}
void ItemIconComponent::SetPurchase(Purchase::Type purchaseType, int32_t targetId, int32_t imageId) {
    // A picture given with the ware goes before anything its type would choose. Below this line
    // imageId is 0 or less.
    if (imageId > 0) return SetItemImage(ImageItem::Id(imageId));
    switch (purchaseType) {
    case Purchase::Type::ITEM: return SetItem(targetId, 0);
    case Purchase::Type::SERVANT:
    case Purchase::Type::EVENT_SVT_GET:
    case Purchase::Type::EVENT_SVT_JOIN: return SetFaceImage(targetId, 0, -1);
    case Purchase::Type::COSTUME_RELEASE: return SetItemImage(ImageItem::Id::SVT_COSTUME_RELEASE);
    case Purchase::Type::COMMAND_CODE: return SetCommandCodeImage(targetId, -1);
    default: SetItemImage(ImageItem::Id(imageId));
    }
}

void ItemIconComponent::Clear() {
    if (typeSprite) {
        AtlasManager::SetFaceBaseIcon(backSprite, 0, 0);
        showName(frameSprite, "listframes_shadow");
        showName(typeSprite, {});
    } else {
        showBack(false);
    }
    showName(iconSprite, {});
    showName(classSprite, {});
    showEnd({}, {});
}

// ---- its widgets
std::vector<Widget*> ItemIconComponent::widgets() const {
    std::vector<Widget*> all;
    for (auto widget : std::initializer_list<Widget*>{backSprite, iconSprite, frameSprite, typeSprite, classSprite,
                                                      raritySprite, counterLabel}) {
        if (widget) all.push_back(widget);
    }
    return all;
}
// Takes five depths from the given one upwards: for 10 the back is at 10, the icon at 11, the
// frame at 12, class, rarity and band share 13, and the count lies on top at 14. Icons that
// overlap need bases at least five apart.
void ItemIconComponent::SetDepth(int32_t depth) {
    auto set = [](Widget* widget, int32_t to) {
        if (widget) widget->depth(to);
    };
    set(backSprite, depth);
    set(iconSprite, depth + 1);
    set(frameSprite, depth + 2);
    for (auto& sprite : {classSprite, raritySprite, typeSprite}) set(sprite, depth + 3);
    set(counterLabel, depth + 4);
}
void ItemIconComponent::SetColor(Colour colour) {
    for (auto widget : widgets()) widget->colour(colour);
}
void ItemIconComponent::SetAlpha(float alpha) {
    for (auto widget : widgets()) widget->alpha(alpha);
}
void ItemIconComponent::setLocalScaleIconSprite(float scale) {
    if (iconSprite) iconSprite->gameObject().localScale(Vec3(scale));
}
void ItemIconComponent::setLocalPositionIconSprite(float x) {
    if (!iconSprite) return;
    auto at = iconSprite->gameObject().localPosition();
    iconSprite->gameObject().localPosition({x, at.y, at.z});
}
void ItemIconComponent::setTypeSpritePositionY(float y) {
    auto at = typeSprite->gameObject().localPosition();
    typeSprite->gameObject().localPosition({at.x, y, at.z});
}
}
