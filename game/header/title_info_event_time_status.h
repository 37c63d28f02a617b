#pragma once
// Events that go through days and nights: the day, how many are left, how often all began anew, and a strip of suns and
// moons that moves on to the present time.
#include "engine/core/reflect.h"
#include "engine/view/grid.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
struct EventDetailEntity;
struct EventStatusEntity;

class TitleInfoEventTimeImgListComponent : public BaseMonoBehaviour {
public:
    enum class TimeState : int32_t { DAY_TIME_FREE, DAY_TIME_SCENARIO, NIGHT_TIME_FREE, NIGHT_TIME_SCENARIO };
    static constexpr float TIME_STATUS_ICON_MOVE_TIME = 0.5f; // seconds for each step
    using States = std::vector<TimeState>;
    Wired<Grid> grid;
    Template<GameObject> iconPrefab; // with "timeIcon" and "stateSprite"

    void Init(TimeState start, TimeState end);
    void SetupTimeAnime(std::function<void()> changeDay); // moves on; calls back as a new day dawns
    TimeState StartState() const { return startState; }
    TimeState EndState() const { return endState; }
    static bool isNight(TimeState state) { return int32_t(state) & 2; }
    static States GetStateList(TimeState start); // the four in their order, from this one on
    static size_t GetStepCount(const States& states, TimeState end);
    static size_t GetChangeDayStep(const States& states);
    COMPONENT(TitleInfoEventTimeImgListComponent)

private:
    void step();
    States stateList;
    TimeState startState{}, endState{};
    size_t timeStep = 0, maxTimeStep = 0;
    std::function<void()> changeDay_;
};

class TitleInfoEventTimeStatus : public BaseMonoBehaviour {
public:
    using TimeState = TitleInfoEventTimeImgListComponent::TimeState;
    static constexpr int32_t TIME_STATUS_DAY_MAX = 7;
    struct UIActiveQuestData : Record { // the quest from which on an event's panel shows
        int32_t eventId = 0, questId = 0;
        REFLECTED(UIActiveQuestData)
    };
    float TIME_STATUS_DAY_ANIME_TIME = 0.5f, TIME_STATUS_DAY_EFFECT_TIME = 0.3f, TIME_STATUS_DAY_EFFECT_SIZE = 1.5f;
    Wired<TitleInfoEventTimeImgListComponent> iconList;
    Ptr<Sprite> bgSprite;
    Wired<Sprite> restDayTextSprite, loopTitleSprite;
    Wired<Label> dayCountLabel, restDayCountLabel, loopCountLabel;

    void Setup(const Ref<EventDetailEntity>& detail);
    void PlayIconScrollAnime();
    static TimeState GetNowTimeState(const Ref<EventStatusEntity>& status);
    COMPONENT(TitleInfoEventTimeStatus)

private:
    bool IsChangedDay() const; // since it was shown last
    void SetDay(int32_t day);
    void SetLoop(int32_t loops);
    void SetRestDay(int32_t days);
    void PlayChangeDayAnime();
    int32_t currentDay = 0, currentLoop = 0;
};
}
