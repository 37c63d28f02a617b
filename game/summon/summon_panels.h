/*
 * Two components that take a summon and a callback and, on a click, give back the draw that
 * belongs to the button. Each keeps the draw data and callback of its last set call, so a click
 * before that call leads to nothing. The set call also decides whether the buttons are enabled, by
 * the ways on offer and the opening time.
 */
#pragma once
// One summon by itself, with its own buttons, for any screen: of stones or tickets, and of friend points.
//
//     panel->setPaySummonInfo(summon, [this](auto& draw) { … });
#include "game/common/base_mono_behaviour.h"
#include "game/summon/summon_offers.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class UICommonButton;

class PaySummonInfoComponent : public BaseMonoBehaviour {
public:
    using ClickDelegate = std::function<void(const GachaRqParamData&)>;
    Wired<Label> paySummonDetailLb, stoneNumLb, ticketNumLb;
    Wired<GameObject> payTitle, ticketTitle, stoneInfo, ticketInfo, payBtnInfo;
    Wired<UICommonButton> paySummonBtn;
    Wired<Sprite> paySummonBg;

    void setPaySummonInfo(const Ref<VaildGachaInfo>& info, ClickDelegate callback); // nothing: greyed
    void setEnableSummonBtn(bool isOpen);
    void setAlphaSummonBtn(bool isShown); // the button grows or shrinks there
    void OnClickGacha();
    COMPONENT(PaySummonInfoComponent)

private:
    // The first way found by the last setPaySummonInfo, or a default draw if there was none.
    GachaRqParamData requestData;
    ClickDelegate clickCallbackFunc;
};

class PointSummonInfoComponent : public BaseMonoBehaviour {
public:
    using ClickDelegate = PaySummonInfoComponent::ClickDelegate;
    Wired<Label> pointGachaDetailLb, pointNumLb, singleNumLb, multiNumLb;
    Wired<UICommonButton> singleBtn, multiBtn;
    Wired<Sprite> pointSummonBg;

    void setPointSummonInfo(const Ref<GachaEntity>& summon, ClickDelegate callback);
    void setDispPointBtn(bool isEnabled);
    // Judged by the first way alone, and false while there are no ways.
    bool getIsFree() const { return !ways.empty() && ways[0].isFree; }
    void OnClickGacha() { press(0); }
    void OnClickMutiGacha() { press(1); }
    COMPONENT(PointSummonInfoComponent)

private:
    void press(size_t way);
    // Index 0 belongs to singleBtn and index 1 to multiBtn.
    std::vector<GachaRqParamData> ways;
    ClickDelegate clickCallbackFunc;
};
}
