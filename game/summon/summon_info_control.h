#pragma once
// Below the banners: what the chosen summon costs, with a button for each way to draw, and what the player has.
#include "game/common/base_mono_behaviour.h"
#include "game/summon/summon_offers.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class AutomaticSaleDlgComponent;
class SummonPurse;

class SummonInfoControl : public BaseMonoBehaviour {
public:
    Wired<GameObject> summonDetailInfo, summonHelpInfo, settingBtnObject, singlePayBtn,
        multiPayBtn; // each with its words "times" and "price"
    Wired<AutomaticSaleDlgComponent> autoSaleDlgInfo;
    Wired<Label> onePayBonusInfo; // some summons give one more with each tenth single draw
    Wired<Label> drawnOutLb;
    Wired<SummonPurse> purse;
    Wired<GameObject> maintenanceMask; // lies over the buttons
    Wired<Sprite> maintenancePicture;  // in place of its words
    std::function<void(const GachaRqParamData&)> clickCallbackFunc;
    std::function<void()> closeCallbackFunc; // the page of a summon was closed

    void setSummonInfo(const Ref<VaildGachaInfo>& info); // nothing: no summon is open
    void stepAside();                                    // until the next setSummonInfo()
    void setTutorialBtnEnable(bool isEnable);            // false: only the draws are offered
    void OnClickSinglePayGacha() { press(0); }
    void OnClickMultiPayGacha() { press(1); }
    void OnClickSetting(); // which common cards are sold at once
    void OnClickDetail();  // the page with what the summon holds, and how likely it is
    COMPONENT(SummonInfoControl)

private:
    void press(size_t way);
    std::vector<GachaRqParamData> ways_;
    Ref<VaildGachaInfo> shown_;
    bool isEnabled_ = true;
};
std::string priceText(const GachaRqParamData& draw);
}
