/*
 * Shows what a player has gathered in an event and which bonuses a servant brings there. The
 * setters of EventItemComponent store their ids, let show() choose between the look for an amount
 * and the one for missions, and then write a number read from the player's tables; UpdateDisp()
 * repeats them with the stored ids. EventUpValIconComponent registers with
 * SwitchParameterDisplayManager, whose count picks the bonus to show and whose alpha fades it, so
 * that icons registered there change in step. Between the two stand the jumps to an event's shops,
 * which note the present scene for the way back.
 */
#include "game/ui/parts/event_item.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/scene_jump_info.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/function_group.h"
#include "game/masterdata/tables/event/event_marge_up_val_info.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/shop/shop.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/shop/shop_buy_item_list_view_item.h"
#include "game/ui/parts/item_icon.h"
#include "game/ui/parts/own_look.h"
#include "game/ui/parts/text_place.h"
#include "game/userdata/user_event.h"
#include "game/userdata/user_event_mission.h"

namespace game {
FIELDS(EventItemComponent, baseObject, baseSp, itemIcon, dataLabel, textLabel)
CALLABLE(EventItemComponent, UpdateDisp, Clear)
FIELDS(EventUpValIconComponent, alignment, baseObject, iconSprite, eventNameBackSprite, eventLogoSprite, paramLabel)

static void showObject(Component* part, bool on) {
    if (part) part->gameObject().isActive(on);
}

// ---- one value
GameObject& EventItemComponent::build() {
    // If the look brings no baseObject, the component's own object takes that part, so that show()
    // and Clear() still have something to switch on and off.
    auto& o = gameObject();
    takeLook(o, "CommonUI/EventItem");
    if (!o.find("baseObject")) baseObject = &o;
    return o;
}
void EventItemComponent::wake() {
    // A plate that already has an atlas keeps it together with its picture; the default picture is
    // for a plate that has no sprite name either.
    if (!baseSp || baseSp->atlas()) return;
    baseSp->atlas(Atlas::load("Shop/Atlas/ShopAtlas"));
    if (baseSp->spriteName().empty()) baseSp->spriteName(BASE_SPRITE_DEFAULT_NAME);
}
// Tells the setters whether to go on: an id under 1 means that there is nothing to show, and
// clears the component. Both looks are switched on each call, because the same component may have
// shown missions before and an amount now. Missions use textLabel alone, without plate and icon.
bool EventItemComponent::show(int32_t id, bool isMission) {
    if (id < 1) {
        Clear();
        return false;
    }
    if (baseObject) baseObject->isActive(true);
    showObject(baseSp, !isMission);
    showObject(itemIcon, !isMission);
    showObject(dataLabel, !isMission);
    showObject(textLabel, isMission);
    return true;
}
void EventItemComponent::showAmount(int64_t amount) {
    if (dataLabel) dataLabel->text(LocalizationManager::GetNumberFormat(amount));
}
void EventItemComponent::showMissions(int32_t eventId, int32_t achieved, int32_t all) {
    // Stored before show() can refuse it, so an id of 0 is kept too and UpdateDisp() then passes
    // this kind by.
    dataMissionEventId = eventId;
    if (show(eventId, true) && textLabel) textLabel->text(std::to_string(achieved) + "/" + std::to_string(all));
}

void EventItemComponent::Set(int32_t itemId) {
    dataItemId = itemId;
    if (!show(itemId, false)) return;
    // With -1 the icon prints no count of its own, since the amount stands in dataLabel.
    if (itemIcon) itemIcon->SetItem(itemId, -1);
    auto item = table<ItemMaster>().getEntityFromId(itemId);
    // The number shown stops at a limit, even if the player holds more: with a limit of 999, 1200
    // would read as 999. An item that the master data doesn't have reads as 0.
    int64_t most = itemId == BalanceConfig::ItemIdQp ? BalanceConfig::QpMax : BalanceConfig::UserEventItemMax;
    showAmount(item ? std::min(heldOf(*item), most) : 0);
}
void EventItemComponent::SetGroupPointEvent(int32_t itemId) {
    dataPointGroupEventId = itemId;
    if (!show(itemId, false)) return;
    if (itemIcon) itemIcon->SetItem(itemId, -1);
    auto item = table<ItemMaster>().getEntityFromId(itemId);
    // The item's script names the event and the group whose points are meant; an entry that it
    // lacks counts as 0.
    showAmount(item ? table<UserEventPointMaster>().GetPoint(userId(), item->getScript("eventId", 0),
                                                             item->getScript("eventGroupId", 0))
                    : 0);
}
void EventItemComponent::SetPointEvent(int32_t eventId, int32_t groupId) {
    dataPointEventId = eventId;
    dataPointEventGroupId = groupId;
    if (!show(eventId, false)) return;
    if (itemIcon) itemIcon->SetPointEvent(eventId);
    showAmount(UserEventPointMaster::GetEventPoint(eventId, groupId));
}
void EventItemComponent::SetMissionEvent(int32_t eventId) {
    // Without an event an empty list takes the place of the lookup, and showMissions() then clears
    // the component.
    auto missions = eventId > 0 ? table<EventMissionMaster>().getEventMissionList(eventId) : EventMissionMaster::Rows();
    showMissions(eventId, table<UserEventMissionMaster>().getAchiveMissionNum(eventId), int32_t(missions.size()));
}
void EventItemComponent::SetDailyMissionEvent(int32_t eventId) {
    // This call stores the id as it is, so the sign has to be turned after it; turned before, it
    // would be overwritten.
    showMissions(eventId, table<UserEventMissionMaster>().getDailyMissionAchiveNum(eventId),
                 table<EventMissionMaster>().getDailyEventMissionNum(eventId));
    dataMissionEventId = -eventId; // today's are counted, also the next time
}
void EventItemComponent::SetRaidEvent(int32_t eventId, int32_t day) {
    dataRaidEventId = eventId;
    dataRaidDay = day;
    if (!show(eventId, false)) return;
    if (itemIcon) itemIcon->SetRaidEvent(eventId);
    auto& raids = table<UserEventRaidMaster>();
    showAmount(day ? raids.getDamagePoint(eventId, day) : raids.getTotalDamagePoint(eventId));
}
// Gets fresh numbers by running the setters again with what they stored. The sign of
// dataMissionEventId tells the two mission counts apart: 7 leads to SetMissionEvent(7), while -7
// leads to SetDailyMissionEvent(7), which leaves -7 behind for the next time.
void EventItemComponent::UpdateDisp() {
    if (dataItemId > 0) Set(dataItemId);
    if (dataPointEventId > 0) SetPointEvent(dataPointEventId, dataPointEventGroupId);
    if (dataMissionEventId > 0) SetMissionEvent(dataMissionEventId);
    if (dataMissionEventId < 0) SetDailyMissionEvent(-dataMissionEventId);
    if (dataRaidEventId > 0) SetRaidEvent(dataRaidEventId, dataRaidDay);
    if (dataPointGroupEventId > 0) SetGroupPointEvent(dataPointGroupEventId);
}
void EventItemComponent::Clear() {
    if (baseObject) baseObject->isActive(false);
    if (itemIcon) itemIcon->Clear();
    if (dataLabel) dataLabel->text({});
    if (textLabel) textLabel->text({});
}

void EventItemComponent::setBaseSpriteDownloadAtlas(const std::string& spName) {
    AtlasManager::SetEventUI(baseSp, spName);
    // Asked after the picture was set: a plate without a sprite name has no picture whose size it
    // could take.
    if (!baseSp->spriteName().empty()) baseSp->makePixelPerfect();
}
void EventItemComponent::setScaleItemIcon(float scale) {
    auto& o = itemIcon->gameObject();
    // Multiplies the present scale, so calls add up: 0.5 twice leaves a quarter of the first size.
    o.localScale(o.localScale() * scale);
}
void EventItemComponent::setLocalPositionXItemIcon(float x) {
    auto& o = itemIcon->gameObject();
    o.localPosition({x, o.localPosition().y, o.localPosition().z});
}
void EventItemComponent::setLocalPositionDataLabel(float x, float y) {
    auto& o = dataLabel->gameObject();
    o.localPosition({x, y, o.localPosition().z});
}
void EventItemComponent::setWidthDataLabel(int32_t width) { dataLabel->width(width); }
void EventItemComponent::setHeightDataLabel(int32_t height) { dataLabel->height(height); }
void EventItemComponent::setFontSizeDataLabel(int32_t size) { dataLabel->fontSize(size); }
void EventItemComponent::setPivotDataLabel(Pivot pivot) { dataLabel->pivot(pivot); }

// ---- to an event's shop
static void goTo(SceneList::Type scene, const char* page, int32_t eventId) {
    auto jump = make<SceneJumpInfo>(page, eventId);
    // Has to come before the transition, while the scene to return to is still the present one.
    jump->SetReturnNowScene();
    MeridelSceneManager::transitionScene(scene, MeridelSceneManager::FadeType::BLACK, jump);
}
void EventItemListComponent::GoToShopEventItemExchange(int32_t eventId) {
    goTo(SceneList::Type::Shop, "EventItem", eventId);
}
void EventItemListComponent::GoToEventShop(int32_t eventId) {
    goTo(SceneList::Type::EventReward, "NormalEventShop", eventId);
}

// ---- bonuses
GameObject& EventUpValIconComponent::build() {
    takeLook(gameObject(), "CommonUI/EventUpValIcon");
    return gameObject();
}
// The manager was given this object's address and would go on calling it after its end.
void EventUpValIconComponent::destroyed() { SwitchParameterDisplayManager::RemoveComponent(this); }
// A missing list clears the icon, and an empty one is hidden by SetIconLabel(). Beginning with the
// manager's present count puts a new icon in step with those already on the screen.
void EventUpValIconComponent::Set(const List<Ref<EventMargeItemUpValInfo>>& items) {
    if (!items) return Clear();
    eventUpValItemList = items;
    SwitchParameterDisplayManager::AddComponent(this);
    SetIconLabel(SwitchParameterDisplayManager::Count());
}
void EventUpValIconComponent::Clear() {
    SwitchParameterDisplayManager::RemoveComponent(this);
    eventUpValItemList = {};
    gameObject().isActive(false);
}
bool EventUpValIconComponent::ParameterChange(int32_t count) {
    if (!gameObject().isActive()) return false; // hidden with its screen, it goes on, to be right when that comes back
    SetIconLabel(count);
    return true;
}
bool EventUpValIconComponent::UpdateAlpha(float alpha) {
    // A single bonus has nothing to change places with, so it doesn't fade.
    if (!eventUpValItemList.isEmpty() && eventUpValItemList.size() > 1) SetAlpha(alpha);
    return true;
}
void EventUpValIconComponent::SetIconLabel(int32_t count) {
    // Also keeps the remainder below from dividing by 0. With 3 bonuses, a count of 7 shows the
    // one at index 1.
    if (eventUpValItemList.isEmpty()) return gameObject().isActive(false);
    auto sum = int32_t(eventUpValItemList.size());
    SetParam(count % sum);
    SetAlpha(sum > 1 ? SwitchParameterDisplayManager::Alpha() : 1);
}

// The picture of what grows: an item, or the kind of effect.
static void showIcon(Sprite* sprite, const EventMargeItemUpValInfo& bonus) {
    auto& group = bonus.funcGroupEntity;
    if (!group) {
        int32_t image = bonus.friendPointBonus >= 1 ? int32_t(ImageItem::Id::FRIEND_POINT) : 0;
        AtlasManager::SetItem(sprite, image);
        return;
    }
    // Relies on the order of FuncList::TYPE: whatever lies between these two values is drawn as an
    // item. A negative iconId leaves this branch even then, and -12 becomes "func_group_icon_12".
    bool isItem = bonus.baseFuncType >= FuncList::TYPE::EVENT_DROP_UP &&
                  bonus.baseFuncType <= FuncList::TYPE::EVENT_POINT_RATE_UP && group->iconId >= 0;
    // Stands in when the group's iconId is 0: a bonus for an item with imageId 5 then shows
    // picture 5.
    int32_t ownImage = bonus.itemEntity ? bonus.itemEntity->imageId : 0;
    if (isItem)
        AtlasManager::SetItem(sprite, group->iconId ? group->iconId : ownImage);
    else
        AtlasManager::SetEventUI(sprite, "func_group_icon_" + std::to_string(std::abs(group->iconId)));
}
void EventUpValIconComponent::SetParam(int32_t num) {
    auto& bonus = *eventUpValItemList[size_t(num)];
    gameObject().isActive(true);
    if (iconSprite) showIcon(iconSprite, bonus);
    if (!paramLabel) return;
    bool isFriendPoint = bonus.IsFriendPointUpBonus();
    alignOrigin(*paramLabel);
    // The label is made wide before it gets its text, so that the text is measured on one line.
    // Font size and text must both be set before printedSize() is read; afterwards the width
    // shrinks to the text, rounded up so that 83.2 gets 84 and nothing is cut.
    paramLabel->width(MESSAGE_X_SIZE_MAX);
    paramLabel->text(bonus.GetEventUpString());
    paramLabel->colour(isFriendPoint ? Colour(1, 1, 0, 1) : Colour(1));
    paramLabel->fontSize(isFriendPoint ? 13 : 15);
    // `end` is where the text ends on the right. With the label at 30 and a text 90 wide it is
    // 120, so baseObject moves to 0 for LEFT, -120 for RIGHT and -60 for CENTER.
    float printed = paramLabel->printedSize().x, end = paramLabel->gameObject().localPosition().x + printed;
    paramLabel->width(int32_t(std::ceil(printed)));
    if (eventLogoSprite) eventLogoSprite->gameObject().isActive(true);
    bool hasLogo =
        eventLogoSprite && AtlasManager::SetBanner(eventLogoSprite, "event_logo_mini_" + std::to_string(bonus.eventId));
    // The plate behind the event's name goes with the logo and is hidden when SetBanner() reports
    // none.
    showObject(eventNameBackSprite, hasLogo);
    if (!baseObject) return;
    auto at = baseObject->localPosition();
    baseObject->localPosition({alignment == Alignment::LEFT    ? 0
                               : alignment == Alignment::RIGHT ? -end
                                                               : -end / 2,
                               at.y, at.z});
}
void EventUpValIconComponent::SetAlpha(float alpha) {
    for (auto widget : std::initializer_list<Widget*>{iconSprite, paramLabel, eventLogoSprite, eventNameBackSprite}) {
        if (widget) widget->alpha(alpha);
    }
}
}
