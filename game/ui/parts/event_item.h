#pragma once
// What an event gives and counts: the player's currency, points, raid damage or missions, and the bonuses of a servant.
#include "game/ui/list/switch_parameter_display.h"

namespace engine {
class Label;
class Sprite;
enum class Pivot : int32_t;
}
namespace game {
class ItemIconComponent;
struct EventMargeItemUpValInfo;

class EventItemComponent : public Component {
public:
    static constexpr const char* BASE_SPRITE_DEFAULT_NAME = "img_shopbg04";
    Ptr<GameObject> baseObject;
    Ptr<Sprite> baseSp; // the plate behind the value
    Ptr<ItemIconComponent> itemIcon;
    Ptr<Label> dataLabel, textLabel; // an amount, and missions as "3/10"

    void Set(int32_t itemId);
    void SetGroupPointEvent(int32_t itemId);
    void SetPointEvent(int32_t eventId, int32_t groupId);
    void SetMissionEvent(int32_t eventId);
    void SetDailyMissionEvent(int32_t eventId);
    void SetRaidEvent(int32_t eventId, int32_t day); // day 0: of the whole event
    void UpdateDisp();                               // with the player's present numbers
    void Clear();

    void setBaseSpriteDownloadAtlas(const std::string& spName);
    void setScaleItemIcon(float scale);
    void setLocalPositionXItemIcon(float x);
    void setLocalPositionDataLabel(float x, float y);
    void setWidthDataLabel(int32_t width);
    void setHeightDataLabel(int32_t height);
    void setFontSizeDataLabel(int32_t size);
    void setPivotDataLabel(Pivot pivot);
    GameObject& build() override;
    void wake() override;
    COMPONENT(EventItemComponent)

private:
    bool show(int32_t id, bool isMission);
    void showAmount(int64_t amount);
    void showMissions(int32_t eventId, int32_t achieved, int32_t all);
    int32_t dataItemId = 0, dataPointEventId = 0, dataPointEventGroupId = 0, dataMissionEventId = 0,
            dataRaidEventId = 0, dataRaidDay = 0, dataPointGroupEventId = 0;
};

struct EventItemListComponent { // the ways to where an event's items are spent; the shop leads back
    static void GoToShopEventItemExchange(int32_t eventId);
    static void GoToEventShop(int32_t eventId);
};

// The bonuses that a servant gives in an event, one after the other.
class EventUpValIconComponent : public SwitchParameterDisplayComponent {
public:
    enum class Alignment : int32_t { CENTER, LEFT, RIGHT };
    static constexpr int32_t MESSAGE_X_SIZE_MAX = 1000;
    Alignment alignment = Alignment::CENTER;
    Ptr<GameObject> baseObject; // moves, so that the whole is aligned
    Ptr<Sprite> iconSprite, eventNameBackSprite, eventLogoSprite;
    Ptr<Label> paramLabel;

    void Set(const List<Ref<EventMargeItemUpValInfo>>& eventUpValItemList);
    void Clear();
    bool ParameterChange(int32_t count) override;
    bool UpdateAlpha(float alpha) override;
    GameObject& build() override;
    void destroyed() override;
    COMPONENT(EventUpValIconComponent)

protected:
    void SetIconLabel(int32_t count);
    void SetParam(int32_t num);
    void SetAlpha(float alpha);

private:
    List<Ref<EventMargeItemUpValInfo>> eventUpValItemList;
};
}
