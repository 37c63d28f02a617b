#pragma once
// A tower that the player climbs in an event: how high he is, and the change to the next tower.
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class AssetData;
struct EventDetailEntity;

class TitleInfoEventTower : public BaseMonoBehaviour {
public:
    static constexpr const char *EFFECT_ANIMATION_START_FORMAT = "ef_tower_change{0}_start",
                                *EFFECT_ANIMATION_END_FORMAT = "ef_tower_change{0}_end",
                                *SPRITE_NAME_TOWER_BASE = "tower_img_base{0:00}",
                                *SPRITE_NAME_FLOOR = "tower_img_floor",
                                *SPRITE_NAME_FLOOR_CLEAR = "tower_img_floor_clear",
                                *SPRITE_NAME_NAME = "tower_img_title{0:00}",
                                *OBJECT_NAME_EFFECT_BASE = "ef_tower_change";
    Wired<Sprite> baseSprite, floorSprite, nameSprite;
    Wired<Label> floorLabel, floorNowLabel;
    int32_t towerFloorInitPosY = -120, towerFloorMoveRange = 240; // of the mark, from the ground to the top
    Ptr<GameObject> spriteRoot;
    Ref<game::EventDetailEntity> eventDetailEntity;

    void Open(Callback callback = {}, Ref<AssetData> effects = {}); // with effects it may go on to the next tower
    void Close();
    static bool IsOpenedNextTower(int32_t eventId, int32_t towerId);
    static int32_t GetQuestIdOnFirstFloorOfNextTower(int32_t eventId, int32_t towerId);
    static int32_t lastTower(int32_t eventId); // that the player looked at; 0: none
    void update() override;
    COMPONENT(TitleInfoEventTower)

private:
    static void keepLastTower(int32_t eventId, int32_t towerId);
    Ptr<GameObject> effect_;
    std::string animationName;
    int32_t openEffectId = 0, TowerFloorMax = 100;
    Callback endCallback;
};
}
