#pragma once
// A small notice of growth: a level with HP and ATK and what was gained, or a stack of news.
#include "game/reward/limit_up_result_check_component.h"

namespace game {
struct LevelUpInfoData : Record {
    int32_t oldLv = 0, currentLv = 0, currentHp = 0, increHpVal = 0, currentAtk = 0, increAtkVal = 0;
};

class ServantCombineResultInfoComponent : public OpenInfoWindowComponent {
public:
    Wired<GameObject> levleUpInfo;
    Wired<Label> levelUpTitleLb, befLevelLb, currentLevelLb, currentHpLb, increHpLb, currentAtkLb, increAtkLb;
    // The callback runs when it is open.
    void OpenLevelUpInfo(const Ref<LevelUpInfoData>& info, Callback callback);
    void OpenResultInfo(const ResultInfos& infos, Callback callback);
    COMPONENT(ServantCombineResultInfoComponent)
};
}
