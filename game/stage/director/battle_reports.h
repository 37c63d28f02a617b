#pragma once
// What some quests tell at a turn's beginning: the turns that are left, the damage that all players have done to a
// raid's boss, and the points of the battle's event.
#include "game/stage/director/director_room.h"
#include "game/stage/effects/loaded_entry.h"

namespace game {
class EventInfoPointGaugeControl;

// Lies on the show of the turns that are left. The clip's mark "waitLimitTurnEffect" is where it may be held.
class BattleRaidTurnStartEffect : public BaseMonoBehaviour {
public:
    void setStopFlg(bool stopFlag) { animeStop = stopFlag; }
    void waitLimitTurnEffect();
    void resumeLimitTurnEffect();
    COMPONENT(BattleRaidTurnStartEffect)

private:
    void pace(float speed);
    bool animeStop = false;
};

class BattleReports : public DirectorRoom {
public:
    using Event = std::string;
    bool isBusy() const { return limitTurnAsset.isBusy(); }

    // ---- the turns that are left
    void loadLimitTurnAsset(int32_t turnEffectType);
    void playLimitTurnEffect();
    bool holdLimitTurnEffect(); // false: it isn't seen yet
    void resumeLimitTurnEffect();

    // ---- a raid
    void startRaidDamage(const Event& event); // answers in any case
    void checkRaidDamage(const Event& event); // shows nothing; answers only when there is something to show

    // ---- the event's points
    bool LoadEventInfoPointGauge(std::function<void()> finished, int32_t eventId); // false: there is no gauge
    void SetupEventInfoPointGauge();
    void PlayEventInfoPointGaugeEffect(int32_t point);
    void releaseAsset();
    COMPONENT(BattleReports)

private:
    bool hasRaidNews() const;
    Task showRaid(Event event);
    void tellSituation(GameObject& report);
    LoadedEntry limitTurnAsset, raidAsset;
    Ptr<GameObject> objLimitTurnEffect;
    Ptr<EventInfoPointGaugeControl> eventInfoPointGaugeControl;
};
}
