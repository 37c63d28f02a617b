#pragma once
// A buff for the master himself: his corner comes up for a moment with the buff's text and light, and, while the battle
// acts, goes again.
#include "game/battle/types.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattlePerformanceMaster;

class MasterBuffEffect : public BaseMonoBehaviour {
public:
    static constexpr float masterIconFadeTime = 0.25f, masterIconHideAlpha = 0.01f;
    void setMasterBuffEffectData(const std::string& label, int32_t color, const Ids& effects);
    void startMasterBuffEffect();
    bool IsMasterBuffEffectPlaying() const { return isPlaying_; }
    void endMasterBuffEffect();
    COMPONENT(MasterBuffEffect)

private:
    Task play(float time);
    BattlePerformanceMaster& master() const;
    void showButtons(bool isShown) const;
    std::string masterBuffPopLabel;
    int32_t masterBuffPopLabelColor = 1;
    Ids masterBuffEffectList;
    Ptr<GameObject> masterBuffPopLabelEffect, masterBuffEffect;
    bool isPlaying_ = false;
};
}
