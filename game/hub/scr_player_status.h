#pragma once
// The strip of the hub that shows the player: face, level, points, stones, presents and missions.
#include "game/common/base_mono_behaviour.h"
#include <functional>

namespace game {
class ScrPlayerStatus : public BaseMonoBehaviour {
public:
    static constexpr bool onePerScene = true;
    // Runs when the present box closes; false: the panel's own steps stop there.
    void SetCloseGiftAct(std::function<bool(bool hasGetServant)> action);
    void SetRecoverAct(std::function<void()> action); // points were recovered
    void FrameIn(bool force);
    void FrameOut(bool force);
    void mfInitUserData(); // reads the player's record anew
    void DisableAllBtn();
    void EnableAllBtn();
    bool IsCommandSpellActive() const;
    bool IsLocationBusy() const;
    void OpenMasterMission(std::function<void()> callback = {}, int32_t tab = -1);
    int64_t GetMstMissionStarts(); // when the running weekly missions began; 0: there are none
    COMPONENT(ScrPlayerStatus)
};
}
