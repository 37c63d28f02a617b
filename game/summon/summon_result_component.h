#pragma once
// Whom a draw brought: a face for each, marked where it is the first of its kind, or with what its sale brought. Below
// them how much room is left, the same draw again, and the ways to where newcomers are needed.
#include "game/common/base_mono_behaviour.h"
#include "game/summon/summon_offers.h"

namespace engine {
class Label;
class StateMachine;
}
namespace game {
class AutoSellInfoComponent;
class ServantFaceIconComponent;

struct GachaInfos : Record { // one card of a draw
    bool isNew = false;
    int64_t userSvtId = 0; // 0: sold at once, as the player has set it
    int32_t type = 0;      // a servant's kind, or command codes
    int32_t objectId = 0, num = 0, limitCount = 0;
    int32_t sellQp = 0, sellMana = 0; // what the sale brought
    bool isCommandCode() const;
    bool isSold() const { return sellQp || sellMana || !userSvtId; }
    REFLECTED(GachaInfos)
};

class SummonResultInfoComponent : public BaseMonoBehaviour { // one of them
public:
    using ClickDelegate = std::function<void(const GachaInfos&)>;
    Wired<ServantFaceIconComponent> svtFaceInfo;
    Wired<AutoSellInfoComponent> autoSaleInfo;
    void setResultData(const Ref<GachaInfos>& item, bool isRepeated, ClickDelegate clicked, int32_t qp, int32_t mana);
    void OnClickSvt();
    COMPONENT(SummonResultInfoComponent)

private:
    Ref<GachaInfos> resultData;
    ClickDelegate clickCallbackFunc;
};

class SummonResultComponent : public BaseMonoBehaviour {
public:
    Ptr<StateMachine> fsm; // hears "CLICK_FORMATION", "CLICK_COMBINE" and "CLICK_SELL"
    Wired<GameObject> fstGrid, scdGrid, targetGo, summonBtn;
    Wired<GameObject> changeSceneBtnInfo, closeInfo; // the ways on, or the whole screen, which leads to the newcomers
    Wired<GameObject> guard;                         // takes the first taps
    Wired<Label> autoSaleMsg, svtNumLb, svtEqNumLb, CcNumLb, summonBtnLabel, priceLabel;
    std::function<void(const GachaRqParamData&)> drawAgain;

    void setBeforeQpMana(int32_t qp, int32_t mana); // what the player had before the draw
    void initGachaResultList(const List<Ref<GachaInfos>>& items);
    void setAgain(const std::optional<GachaRqParamData>& draw); // nothing: the summon is drawn out
    void awaitNext(std::function<void()> next);                 // nothing but a tap anywhere leads on
    void onClickNext();
    void clearResultList();
    void disable() override { guard->isActive(false); }

    void CheckLimitOver(); // draws again where that is possible
    void OnClickFormation() { leave("CLICK_FORMATION"); }
    void OnClickCombine() { leave("CLICK_COMBINE"); }
    void OnClickSell() { leave("CLICK_SELL"); }
    COMPONENT(SummonResultComponent)

private:
    void leave(const char* where);
    Task showDetail(Ref<GachaInfos> item);
    Task settle();
    int32_t summonBeforeQp = 0, summonBeforeMana = 0;
    std::optional<GachaRqParamData> again;
    std::function<void()> next;
};
}
