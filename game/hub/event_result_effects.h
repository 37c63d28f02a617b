#pragma once
// How competitions came out: a race's board, the winner between two groups, and on the map the boost that a quest gave
// to a runner. Their looks come with an event's downloads; each tells its end once, also when it is taken away before.
#include "game/hub/map_parts.h"
#include "game/hub/quest_reward_actions.h"

namespace game {
class ExUITexture;
class UIStandFigureR;
struct EventRaceBoostInfo;
struct QuestRacePointEntity;

class EventRaceResultEffect : public QuestRewardAction {
public:
    static constexpr int32_t REST_DISTANCE_FONT_SIZE = 16;
    struct Team { // by rank
        int32_t groupId;
        int64_t goalTime, restDistance; // how long it took, or what was left of the way
    };
    WiredList<Sprite> teams{3};
    WiredList<Label> teamTimes{3};
    Wired<ExUITexture> mBg;
    int32_t bgId = 0;
    void SetUp(const std::vector<Team>& ranked, const MapAtlases& atlases);
    void Play(Callback end) { begin(std::move(end), 0); }
    COMPONENT(EventRaceResultEffect)
};

class EventPointVsFigure : public Component { // somebody who celebrates
public:
    Wired<UIStandFigureR> figure;
    int32_t svtId = 0, limitCount = 0, face = 0;
    COMPONENT(EventPointVsFigure)
};
class EventPointVsFigures : public Component { // of one contest: of either group, or of all against a boss
public:
    WiredList<EventPointVsFigure> SvtComponents{3};
    int32_t bgId = 0;
    COMPONENT(EventPointVsFigures)
};
class EventPointVsResultEffect : public QuestRewardAction {
public:
    WiredList<EventPointVsFigures> resultSvts; // by the contest's number
    Wired<ExUITexture> mBg;
    void Setup(int32_t winType, int32_t resultNo);
    void Play(Callback end) { begin(std::move(end), 0); }
    COMPONENT(EventPointVsResultEffect)

protected:
    void startClip() override;

private:
    std::string animationName;
};

class EventRaceBoostEffect : public BaseMonoBehaviour {
public:
    WiredList<Sprite> effectSp{1};
    Wired<Sprite> boostItemSp;
    Wired<Label> boostCntLb;
    void SetUpAndPlay(const EventRaceBoostInfo& boost, const Ref<QuestRacePointEntity>& row, const MapAtlases& atlases,
                      bool playVoice, Callback callback);
    void destroyed() override;
    COMPONENT(EventRaceBoostEffect)

private:
    Task play(Ref<QuestRacePointEntity> row, bool playVoice);
    Task speak(std::string voice);
    void tellEnd();
    Callback callBack;
    std::string voiceSheet;
};
}
