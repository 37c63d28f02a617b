#pragma once
// Leads through the summon screen: which summon is chosen, and a draw from its button to whom it brought. The graph
// holds what may happen when: a draw begins only while the banners can be turned, and always leads back to them.
#include "engine/core/task.h"
#include "game/common/base_mono_behaviour.h"
#include "game/summon/summon_offers.h"

namespace engine {
class StateMachine;
}
namespace game {
class SummonCarousel;
class SummonInfoControl;

class SummonControl : public BaseMonoBehaviour {
public:
    Ptr<StateMachine> fsm;
    Wired<SummonCarousel> summonBannerInfo;
    Wired<SummonInfoControl> summonInfoCtr;
    Wired<GameObject> maskBgObject; // behind whoever was drawn

    void start() override;
    void exeSummon(const GachaRqParamData& draw);
    void quit(); // the next visit begins with the same kind of summon

    // ---- for the state machine
    void setSummonData();    // sends "END_LOAD"
    void requestGachaDraw(); // asks, draws, shows; "CLICK_CANCEL" is its end, whatever happened
    COMPONENT(SummonControl)

private:
    Task load();
    Task draw(GachaRqParamData wanted, Ref<VaildGachaInfo> from);
    void endDraw();
    void resetMainDisp(int32_t summonId); // the summons may be others than before
    std::vector<std::string> assetPath;
    std::vector<Ref<VaildGachaInfo>> vaildGachaList;
    Ref<VaildGachaInfo> currentGachaInfo;
    GachaRqParamData gachaParamData;
};
}
