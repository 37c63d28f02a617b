#pragma once
// Gauges and marks of a servant: friendship, ascension, strengthened skills, the ranks of its profile.
//
// Each needs only a name and a place in a layout and then brings its looks along.
#include "game/common/base_mono_behaviour.h"
#include "game/common/kinds/status_rank.h"

namespace engine {
class Label;
class ProgressBar;
class Sprite;
}
namespace game {
// One bar for each friendship rank up to 10, in two rows. Beyond 10 only the ranks above show.
class ServantStatusFriendshipGauge : public BaseMonoBehaviour {
public:
    static constexpr int32_t GAUGE_LINE = 5;
    Wired<Label> levelLabel, maxLevelLabel, latePointLabel;
    Wired<GameObject> lateWord; // stands over the points that are left
    WiredList<ProgressBar> gaugeSliderList{10}, overLimitGaugeSliderList{5};
    Wired<Sprite> overLimitGaugeSprite;
    Wired<GameObject> nomalGaugeContainer, overLimitGaugeContainer;

    // `late`: points to the next rank, -1 when nobody counts them. `fraction`: how much of this rank is done.
    void Set(int32_t currentRank, int32_t maxRank, int32_t late, float fraction);
    GameObject& build() override;
    COMPONENT(ServantStatusFriendshipGauge)

private:
    void Initialize();
    void DisplayNomalGauge(int32_t currentRank, int32_t maxRank, float fraction);
    void DisplayOverLimitGauge(int32_t currentRank, int32_t maxRank, float fraction);
    bool isInit = true;
    float sy1 = 0, sy2 = 0; // of the two rows
};

class ServantStatusLimitCountGauge : public BaseMonoBehaviour {
public:
    WiredList<Sprite> gaugeSpriteList{4};
    void Set(int32_t limitCount, int32_t limitMax);
    GameObject& build() override;
    COMPONENT(ServantStatusLimitCountGauge)
};

// One mark for each time that a skill can be strengthened; those that were are lit.
class ServantSkillStrengthStatus : public BaseMonoBehaviour {
public:
    static constexpr const char *PATH = "CommonUI/ServantStatus/ServantSkillStrengthStatusPrefab",
                                *ICON_NAME_ON = "icon_stateup_on", *ICON_NAME_OFF = "icon_stateup_off",
                                *ICON_SKILL_ON = "icon_skill_on", *ICON_SKILL_OFF = "icon_skill_off";
    static constexpr int32_t FULLY_STRENGTHENED = 99;
    Wired<GameObject> icon_stateup; // a mark, to be copied

    void Set(Label& skillNameLabel, int32_t sterengthStatus, int32_t skillRecord, int32_t offset, int32_t y,
             Vec2 size);                                                                 // behind a name
    void SetVertical(const Sprite& place, int32_t sterengthStatus, int32_t skillRecord); // upwards from a place

    static int32_t GetIconCnt(int32_t skillRecord) { return skillRecord - 1; }
    static int32_t GetRestStrengtdCnt(int32_t status) { return status == FULLY_STRENGTHENED ? 0 : status; }
    static int32_t GetStrengthenedCnt(int32_t status, int32_t skillRecord) {
        return GetIconCnt(skillRecord) - GetRestStrengtdCnt(status);
    }
    COMPONENT(ServantSkillStrengthStatus)

private:
    Sprite& addMark(bool isLit);
};

// A rank as its letter, up to three signs behind it, and a bar of five pieces.
class ServantStatusParameterGauge : public BaseMonoBehaviour {
public:
    enum class Kind : int32_t { POWER, DEFENSE, AGILITY, MAGIC, LUCK, NP };
    Wired<Sprite> evaluationSprite;
    WiredList<Sprite> evaluationAddSpriteList{3}, gaugeSpriteList{5};
    void Set(Kind kind, int32_t rank); // a StatusRank::Kind
    GameObject& build() override;
    COMPONENT(ServantStatusParameterGauge)
};
}
