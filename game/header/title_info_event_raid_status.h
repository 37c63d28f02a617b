#pragma once
// The bosses of a raid beside the map, a row each: which one is fought now, what is left, when the next one comes.
#include "engine/view/grid.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/header/title_info_event_info.h"
#include "game/masterdata/tables/event/event_raid.h"

namespace game {
struct EventBossStatusUiEntity;

class TitleInfoEventRaidStatusComponent : public TitleInfoEventInfoComponent {
public:
    static constexpr const char *RAIDBOSS_ICON_SPNAME_PREFIX_BATTLE = "raid_boss_status_battle_",
                                *RAIDBOSS_ICON_SPNAME_PREFIX_WIN = "raid_boss_status_win_",
                                *RAIDBOSS_ICON_SPNAME_PREFIX_LOSE = "raid_boss_status_lose_",
                                *RAIDBOSS_ICON_SPNAME_PREFIX_LAST = "raid_boss_status_last_",
                                *RAIDBOSS_ICON_SPNAME_SUB_GROUP_BATTLE_ID = "event_raid_sub_group_battle_{0:00}",
                                *RAIDBOSS_ICON_SPNAME_STATUS_01 = "event_raid_status_01";
    static constexpr Vec3 FRAME_ANIM_OUT_POS_DELTA{-70, 0, 0}, FRAME_ANIM_OUT_POS_JUMBLE{-300, 0, 0};
    static constexpr float FRAME_ANIM_DURATION = 0.3f, ENTRY_ANIM_DELAY = 0.5f;
    static constexpr int32_t JUMBLE_TERMINAL_REFRESH_TIME_OFFSET = 3; // seconds after a boss's start
    static constexpr int32_t RAIDBOSS_SUB_GROUP_PARTITION_INDEX = 5, TITLE_LABEL_BASE_WIDTH = 120;
    Wired<Sprite> raidBossIconSp; // takes the taps
    Wired<Label> raidBossHp;
    Ptr<Label> raidBossName, raidBossHpHead, raidBossStatus;
    Ptr<Sprite> raidBattle, subGroupBattleId, subGroupBase, subGroup, subGroupPartition; // several in turn: a dot each
    Ptr<Grid> subGroupGrid;
    int32_t subGroupCount = 0; // the most dots

    void Setup(const Ref<EventRaidEntity>& raid, int32_t warId, int32_t currentDay, bool isJumbleRaid,
               bool isReprintLastWarRaid);
    void UpdateDisp() override;
    void setClickCallBack(Callback callback) { clickCallBack = std::move(callback); }
    void onClick();
    void SetEntryAnim(); // comes in after a while, lower rows later
    void EntryAnim() { FrameIn(); }
    void SetClearAnim(); // looks as before the last battle
    void StartClearAnim(Callback callback);
    void FrameIn(Callback end = {});
    void FrameOut(Callback end = {});
    void MoveUp(float moveY);
    Sprite* getIconSprite() const { return raidBossIconSp; }
    bool IsTargetRaid(int32_t eventId, int32_t day) const {
        return eventRaidEntity && eventRaidEntity->eventId == eventId && eventRaidEntity->day == day;
    }
    bool IsDispPossible() override { return true; }
    bool IsEventRaidBoss() override { return false; }
    void update() override { RefreshTimeStr(); }
    COMPONENT(TitleInfoEventRaidStatusComponent)

private:
    void makeDots();
    const char* showCurrent(int64_t total); // gives the icon's prefix; nothing: as a past day
    void showJumble(int64_t total);
    void SetOutlineColor(Label* label, std::optional<int32_t> ownColour = {});
    void AnimFrameOutEnd();
    void takePlaces();
    void RefreshTimeStr();
    void RefreshTerminal();
    Ref<EventRaidEntity> eventRaidEntity;
    Ref<EventBossStatusUiEntity> eventBossStatusUiEntity;
    std::vector<Ptr<GameObject>> dots_;
    int32_t currentDay = 0, warId = 0, lastMinute = -1;
    Vec3 inPos{}, outPos{};
    bool isRaidDefeatCount = false, isJumbleRaid = false, isReprintLastWarRaid = false;
    Callback clickCallBack, clearAnimCallBack;
    int64_t targetTime = 0; // when the boss comes; 0: it is there
};
}
