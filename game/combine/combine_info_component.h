#pragma once
// Somebody's level, values and ascension, and beside them what would become of them. What changes stands out.
#include "game/common/base_mono_behaviour.h"
#include "game/common/ui/colours.h"

namespace engine {
class Label;
class ProgressBar;
}
namespace game {
class ServantStatusLimitCountGauge;
struct UserServantEntity;

struct CombineSvtData { // what he would be
    int32_t combineResSvtLv = 0, combineResSvtMaxLv = 0, combineResLimitCnt = 0, combineResHp = 0, combineResAtk = 0;
    float combineResExpBarVal = 0;
    int32_t combineResNextExp = 0;
    explicit CombineSvtData(const UserServantEntity& now);
};

class CombineInfoComponent : public BaseMonoBehaviour {
public:
    static constexpr Colour COLOR_VAL = RaisedColour;
    Wired<Label> currentLvLb, currentHpLb, currentAtkLb, currentExpValLb;
    Wired<ServantStatusLimitCountGauge> currentLimitCntInfos;
    Wired<ProgressBar> currentExpBar;
    Wired<GameObject> resStatusInfo;
    Wired<Label> resLvLb, resHpLb, resAtkLb;
    Wired<Label> increValLb, infoLb; // by how many levels; what else is to be known
    Wired<ServantStatusLimitCountGauge> resLimitCntInfos;
    Wired<ProgressBar> resExpBar;        // behind the other one: how far it would be filled
    Wired<ProgressBar> resRemaingExpBar; // before it, in a higher level: how much of that is done

    // And nothing beside. Before an ascension the number that bars the way stands out.
    void setCurrentStatusInfo(const UserServantEntity& servant, bool isForAscension = false);
    // `isAboutLimit`: the new highest level alone stands out, whatever else changes.
    void setCombineResStatusInfo(const UserServantEntity& servant, const CombineSvtData& res,
                                 bool isAboutLimit = false);
    void HideResStatusInfo();
    COMPONENT(CombineInfoComponent)
};
}
