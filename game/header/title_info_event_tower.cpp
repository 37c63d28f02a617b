/*
 * Shows which tower of an event the player is climbing and how high the floor mark stands on it.
 * Open compares the tower last looked at, kept in the saved state, with the released quests and
 * the points per tower, then fills pictures and labels. When a further tower has opened and
 * effects are given, it shows the finished one and starts a clip. After that clip, update calls
 * Open again to draw the new tower and plays the closing clip. The caller's callback waits in
 * endCallback until then, or until Close.
 */
#include "game/header/title_info_event_tower.h"
#include "engine/device/preferences.h"
#include "game/common/signed_in.h"
#include "game/header/event_help.h"
#include "game/masterdata/tables/event/event_tower.h"
#include "game/masterdata/tables/event/event_ui.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/quest/quest_check.h"
#include "game/userdata/event_reward_save_data.h"
#include "game/userdata/user_event.h"

namespace game {
FIELDS(TitleInfoEventTower, baseSprite, floorSprite, nameSprite, floorLabel, floorNowLabel, towerFloorInitPosY,
       towerFloorMoveRange, spriteRoot)

int32_t TitleInfoEventTower::GetQuestIdOnFirstFloorOfNextTower(int32_t eventId, int32_t towerId) {
    // With towerId 0 this asks for tower 1, where the count in Open begins.
    return table<QuestGroupMaster>().GetEventTowerQuestId(eventId, towerId + 1, 1);
}
bool TitleInfoEventTower::IsOpenedNextTower(int32_t eventId, int32_t towerId) {
    auto questId = GetQuestIdOnFirstFloorOfNextTower(eventId, towerId);
    return questId > 0 && clsQuestCheck::Instance().IsQuestRelease(questId, -1, CondType::Kind::NONE);
}

int32_t TitleInfoEventTower::lastTower(int32_t eventId) {
    // The state is one static value, so it is loaded for this event before it is read.
    EventRewardSaveData::LoadEventTowerState(eventId);
    return EventRewardSaveData::EventTowerState;
}
void TitleInfoEventTower::keepLastTower(int32_t eventId, int32_t towerId) {
    EventRewardSaveData::EventTowerState = towerId;
    EventRewardSaveData::SaveEventTowerState(eventId);
}

void TitleInfoEventTower::Open(Callback callback, Ref<AssetData> effects) {
    if (!eventDetailEntity) return Call(callback);
    auto eventId = eventDetailEntity->eventId;
    if (auto look = table<EventUiMaster>().getEntityFromEventId(eventId); look && spriteRoot) {
        constexpr float unit = EventUiEntity::EVNET_UI_POSITION_MAGNIFICATION;
        // y is negated, so a larger y in the row puts the root lower.
        spriteRoot->localPosition({unit * float(look->x), -unit * float(look->y), 0});
    }

    int32_t last = lastTower(eventId);
    bool isChanging = false;
    // With nothing saved, the released towers are counted without a change being played: if 1 and
    // 2 are open and 3 is not, last ends at 2.
    if (last == 0) {
        while (IsOpenedNextTower(eventId, last)) ++last;
        if (last == 0) {
            gameObject().isActive(false);
            floorSprite->gameObject().isActive(false);
            return Call(callback);
        }
        keepLastTower(eventId, last);
    } else if (effects && IsOpenedNextTower(eventId, last)) {
        // Saved before the clip starts, so that the later Open from update finds the new tower and
        // no longer counts it as a change.
        keepLastTower(eventId, ++last);
        isChanging = true;
    }

    auto& towers = table<EventTowerMaster>();
    auto tower = towers.getEntityFromId(eventId, last);
    // At least 1, because the height below is divided by it.
    if (tower) TowerFloorMax = std::max(tower->topFloor, 1);
    auto floors = [&](int32_t id) { return table<UserEventPointMaster>().GetPoint(userId(), eventId, id); };
    // With 100 floors, 100 points in tower 1 and 30 in tower 2, this moves from 1 to 2 and the
    // floor is 30.
    int32_t climbing = last; // the tower on which the player stands
    while (floors(climbing) >= TowerFloorMax) ++climbing;

    gameObject().isActive(true);
    floorSprite->gameObject().isActive(true);
    auto floor = int32_t(floors(climbing));
    int32_t shown = climbing;
    if (climbing >= 2 && floor == 0 && (!tower || last == climbing - 1 || isChanging)) {
        shown = climbing - 1; // the finished one, until the next has begun
        floor = TowerFloorMax;
        tower = towers.getEntityFromId(eventId, shown);
    }
    auto opened = isChanging && shown != climbing && shown != last ? towers.getEntityFromId(eventId, last) : nullptr;
    if (opened && opened->openEffectId != 0) {
        openEffectId = opened->openEffectId;
        effect_ = copyFrom(effects, OBJECT_NAME_EFFECT_BASE + std::to_string(openEffectId), &baseSprite->gameObject());
        animationName = formatText(EFFECT_ANIMATION_START_FORMAT, openEffectId);
        playClip(effect_, animationName);
        // Taking the callback out leaves the Call at the end nothing to run; update or Close runs
        // it later.
        endCallback = std::exchange(callback, nullptr);
    }

    bool isFinished = floor >= TowerFloorMax;
    // A finished tower with this flag shows no floor mark at all.
    bool isMarkedClear = isFinished && tower && !tower->HasFlag(EventTowerEntity::EventTowerFlag::HIDDEN_CLEAR_TOWER);
    floorLabel->gameObject().isActive(!isFinished);
    floorNowLabel->gameObject().isActive(!isFinished);
    if (isFinished)
        floorSprite->gameObject().isActive(isMarkedClear);
    else if (tower)
        floorLabel->text(formatText(tower->floorLabel, floor + 1));

    auto place = floorSprite->gameObject().localPosition();
    // Multiplied before the integer division, which would otherwise give 0. Floor 30 of 100 gives
    // -120 + 240 * 30 / 100 = -48; a finished tower counts as floor 99 and gives 117.
    int32_t y = towerFloorInitPosY + towerFloorMoveRange * std::min(floor, TowerFloorMax - 1) / TowerFloorMax;
    floorSprite->gameObject().localPosition({place.x, float(y), 0});
    setEventPicture(baseSprite, formatText(SPRITE_NAME_TOWER_BASE, shown));
    setEventPicture(floorSprite, isMarkedClear ? SPRITE_NAME_FLOOR_CLEAR : SPRITE_NAME_FLOOR);
    setEventPicture(nameSprite, formatText(SPRITE_NAME_NAME, shown));
    Call(callback);
}

void TitleInfoEventTower::update() {
    // An empty name means that no change is running.
    if (animationName.empty() || isClipPlaying(effect_)) return;
    if (animationName == formatText(EFFECT_ANIMATION_START_FORMAT, openEffectId)) {
        animationName = formatText(EFFECT_ANIMATION_END_FORMAT, openEffectId);
        playClip(effect_, animationName);
        return Open(); // now the new tower
    }
    animationName.clear();
    openEffectId = 0;
    removeObject(effect_);
    callOnce(endCallback);
}

void TitleInfoEventTower::Close() {
    gameObject().isActive(false);
    animationName.clear();
    if (effect_) effect_->isActive(false);
    callOnce(endCallback); // its caller waits
}
}
