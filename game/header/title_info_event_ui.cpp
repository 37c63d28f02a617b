/*
 * Adds one table row's element to the header, as a picture or as a copy of a template from the
 * event's bundle. AsyncSetup waits for the bundle, builds what the row's areas allow, gathers the
 * parts that depend on a release and then calls back. The panels found in the template are kept in
 * a list, through which SetValue and PlayAnim reach them, so neither has a panel to act on before
 * the setup. Elements for places of the map start hidden and are switched by
 * SetDispEventUIForSpot.
 */
#include "game/header/title_info_event_ui.h"
#include "game/header/event_help.h"
#include "game/masterdata/tables/event/event_ui.h"
#include "game/masterdata/tables/system/common_release.h"

namespace game {
FIELDS(TitleInfoEventUIPartsComponent, commonReleaseId)
FIELDS(TitleInfoEventUIComponent, imageSprite)
using Area = EventUiEntity::DispAreaType;

void TitleInfoEventUIPartsComponent::UpdateDisp() {
    // With an id of 0 or less the object's own state is left alone.
    if (commonReleaseId > 0) gameObject().isActive(table<CommonReleaseMaster>().IsOpen(commonReleaseId));
}

Task TitleInfoEventUIComponent::AsyncSetup(Row row, bool isMap, bool isEventReward, bool, Callback callback) {
    if (!row) co_return;
    eventUIEntity = row;
    // Shared with the loader's callback, so the flag outlives whichever of the two ends first.
    auto isLoaded = std::make_shared<bool>(false);
    loadOnce(assetData_, "EventUI/Prefabs/" + std::to_string(row->eventId), *this, [isLoaded] { *isLoaded = true; });
    while (!*isLoaded) co_await nextFrame();

    // MAP and SPOT rows need the map and EVENT_REWARD rows the reward screen; VORSA_GATE rows are
    // built in either case.
    if ((row->IsDispArea(Area::MAP) && isMap) || (row->IsDispArea(Area::EVENT_REWARD) && isEventReward) ||
        row->IsDispArea(Area::VORSA_GATE) || (row->IsDispArea(Area::SPOT) && isMap))
        UpdateEventUI();
    // Gathered after UpdateEventUI, because the copied template can bring such parts with it.
    for (auto part : gameObject().allBelow<TitleInfoEventUIPartsComponent>()) eventUIPartsList.push_back(part);
    UpdatePartsDisp();
    // The children stay hidden until SetDispEventUIForSpot is called with a place that the row
    // names.
    if (row->IsDispArea(Area::SPOT)) SetActiveChildren(false);
    callback();
}

void TitleInfoEventUIComponent::UpdateEventUI() {
    if (!imageSprite) return;
    if (eventUIEntity->GetObjectType() == EventUiEntity::ObjectType::IMAGE) SetImage();
    if (eventUIEntity->GetObjectType() == EventUiEntity::ObjectType::OBJECT_TEMPLATE) SetGameObject();
}

Vec3 TitleInfoEventUIComponent::GetPosition(const EventUiEntity& row) {
    constexpr float unit = EventUiEntity::EVNET_UI_POSITION_MAGNIFICATION;
    return {unit * float(row.x), -(unit * float(row.y)), 0};
}

void TitleInfoEventUIComponent::SetImage() {
    setEventPicture(imageSprite, std::to_string(eventUIEntity->objectId));
    imageSprite->makePixelPerfect();
    imageSprite->gameObject().localScale({1, 1, 1});
    imageSprite->gameObject().localPosition(GetPosition(*eventUIEntity));
}

void TitleInfoEventUIComponent::SetGameObject() {
    auto made = copyFrom(assetData_, std::to_string(eventUIEntity->objectId), &gameObject());
    if (!made) return;
    made->localPosition(GetPosition(*eventUIEntity));
    for (auto component : made->components()) {
        // Found by base class, so a template may carry several panels or none.
        if (auto panel = dynamic_cast<EventInfoUIBase*>(component)) {
            eventUiPrefabList.push_back(panel);
            panel->Setup(table<EventUiValueMaster>().getList(eventUIEntity->objectId));
        }
    }
}

// ---- places of the map
bool TitleInfoEventUIComponent::IsDispEventUIForSpot(int32_t spotId) const {
    return eventUIEntity && eventUIEntity->IsDispEventUIForSpot(spotId);
}
void TitleInfoEventUIComponent::SetDispEventUIForSpot(int32_t spotId) {
    // Rows without the SPOT area keep their children as they are.
    if (eventUIEntity && eventUIEntity->IsDispArea(Area::SPOT)) SetActiveChildren(IsDispEventUIForSpot(spotId));
}
void TitleInfoEventUIComponent::SetActiveChildren(bool isActive) {
    for (auto child : gameObject().children()) child->isActive(isActive);
}

// ---- its panels
void TitleInfoEventUIComponent::SetValue(EventInfoUIBase::ValueType type, const EventUiValue& value,
                                         EventInfoUIBase::SetType setType) {
    for (auto& panel : eventUiPrefabList) {
        if (panel) panel->SetValue(type, value, setType);
    }
}

void TitleInfoEventUIComponent::PlayAnim(EventInfoUIBase::PlayType playType, Callback callback) {
    std::vector<EventInfoUIBase*> panels;
    for (auto& panel : eventUiPrefabList) {
        if (panel) panels.push_back(panel);
    }
    // Without panels nobody would count down, so the callback runs at once.
    if (panels.empty()) return callback();
    // The full count stands before the first panel starts, so one that ends at once can't finish
    // the whole early. With three panels it goes 3, 2, 1, 0, and the last to end runs the
    // callback.
    auto left = std::make_shared<size_t>(panels.size());
    for (auto panel : panels) {
        panel->PlayAnim(playType, [left, callback] {
            if (--*left == 0) callback();
        });
    }
}

void TitleInfoEventUIComponent::UpdatePartsDisp() {
    for (auto& part : eventUIPartsList) {
        if (part) part->UpdateDisp();
    }
}
void TitleInfoEventUIComponent::ReleaseAsset() { release(assetData_); }
void TitleInfoEventUIComponent::destroyed() {
    eventUiPrefabList.clear();
    ReleaseAsset();
}
}
