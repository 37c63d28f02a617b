#pragma once
// An event's points of the day beside the map: all that was given, and what quests brought. New points fly in.
#include "engine/view/label.h"
#include "game/header/title_info_event_info.h"
#include "game/header/title_info_event_side_item.h"

namespace game {
class AssetData;

class TitleInfoEventDailyPointItemComponent : public TitleInfoEventInfoComponent {
public:
    static constexpr int32_t DailyPointItemIndex = 0, SatisfactionPointItemIndex = 1;
    WiredList<SideItemComponent> itemList{2}; // placed and styled by the template
    std::string frameSpriteNames = "daily_point_side_01,daily_point_side_02";
    Wired<Label> subLabel;                                                                     // "+300"
    float recievePointFadeDuration = 0.3f, pointTextInterval = 0.3f, countAnimDuration = 0.8f; // seconds
    Vec3 firstEffectPosition{}, firstEffectPositionDiff{}, lastEffectPosition{}; // the difference: for each digit

    void Setup(int32_t eventId);
    void PrepareUpdateUIWithEffect(int32_t receivedPoint, Ref<AssetData> effects); // shows what was there before
    void UpdateUIWithEffect(Callback finished);                                    // counts up to the present total
    void OnClickPoints();
    int64_t GetTotalDailyEventPoint() const;
    int64_t GetTotalDailyEventQuestPoint() const;
    bool IsDispPossible() override { return true; }
    void UpdateDisp() override {}
    bool IsEventRaidBoss() override { return false; }
    COMPONENT(TitleInfoEventDailyPointItemComponent)

private:
    Task countUp(Callback finished);
    Task playEffect(std::string name, Vec3 place);
    Task fadeGain(float from, float to);
    void end(const Callback& finished);
    Ref<AssetData> effectAssetData;
    int32_t eventId = -1, recievePoint = 0;
};
}
