#pragma once
// One element that an event adds to the header: a picture or a template with numbers, as its table row says. Some show
// only at certain places of the map.
#include "game/header/event_info_ui_base.h"
#include "game/header/title_info_event_info.h"

namespace engine {
class Sprite;
}
namespace game {
class AssetData;
struct EventUiEntity;

// What a template shows only once something was released.
class TitleInfoEventUIPartsComponent : public BaseMonoBehaviour {
public:
    int32_t commonReleaseId = 0; // 0: as the template has it
    void UpdateDisp();
    COMPONENT(TitleInfoEventUIPartsComponent)
};

class TitleInfoEventUIComponent : public TitleInfoEventInfoComponent {
public:
    using Row = Ref<EventUiEntity>;
    Ptr<Sprite> imageSprite; // without it nothing is shown
    Row eventUIEntity;

    // Loads what the row needs and shows it; the callback runs when all is there.
    Task AsyncSetup(Row row, bool isMap, bool isEventReward, bool isVorsa, Callback callback);
    void SetDispEventUIForSpot(int32_t spotId);
    bool IsDispEventUIForSpot(int32_t spotId) const;
    void SetValue(EventInfoUIBase::ValueType type, const EventUiValue& value, EventInfoUIBase::SetType setType);
    void PlayAnim(EventInfoUIBase::PlayType playType, Callback callback);
    void UpdatePartsDisp();
    void ReleaseAsset();
    bool IsDispPossible() override { return true; }
    void UpdateDisp() override {}
    bool IsEventRaidBoss() override { return false; }
    void destroyed() override;
    COMPONENT(TitleInfoEventUIComponent)

private:
    void UpdateEventUI();
    void SetImage();
    void SetGameObject();
    static Vec3 GetPosition(const EventUiEntity& row);
    void SetActiveChildren(bool isActive);
    Ref<AssetData> assetData_; // of the event
    std::vector<Ptr<EventInfoUIBase>> eventUiPrefabList;
    std::vector<Ptr<TitleInfoEventUIPartsComponent>> eventUIPartsList;
};
}
