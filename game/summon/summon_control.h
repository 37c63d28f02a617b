#pragma once
// Leads through the summon screen: which summon is chosen, and a draw from its button to whom it brought. The graph
// holds what may happen when: a draw begins only while the banners can be turned, and always leads back to them.
#include "engine/core/task.h"
#include "game/common/base_mono_behaviour.h"
#include "game/figure/held_assets.h"
#include "game/summon/summon_offers.h"

namespace engine {
class StateMachine;
}
namespace game {
class Carousel;
struct GachaInfos;
class SummonCautionDlgComponent;
class SummonConfirmDlgComponent;
class SummonEffectComponent;
class SummonInfoControl;
class SummonLimitWarningDlgComponent;
class SummonResultComponent;
class TitleInfoControl;
class UIStandFigureR;
class MaskWithOpening;

class SummonControl : public BaseMonoBehaviour {
public:
    Ptr<StateMachine> fsm;
    Wired<Carousel> summonBannerInfo;
    Wired<SummonInfoControl> summonInfoCtr;
    Wired<SummonEffectComponent> summonInstance; // the cards that are turned over; a downloaded one takes its place
    Wired<SummonResultComponent> summonResultInfo;
    Wired<SummonConfirmDlgComponent> confirmDlgInfo;
    Wired<SummonCautionDlgComponent> cautionDlgInfo;
    Wired<SummonLimitWarningDlgComponent> limitWarningDlgInfo;
    Wired<GameObject> maskBgObject; // behind whoever was drawn
    Wired<GameObject> svtBase;
    Wired<TitleInfoControl> titleInfo;
    Wired<MaskWithOpening> touchBlocker; // leaves new players one way
    Wired<GameObject> tutorialArrowObj;  // shows it to them
    Wired<GameObject> indexPanel;        // dots and arrows, with which the banners are turned

    void start() override;
    void exeSummon(const GachaRqParamData& draw);
    void quit(); // the next visit begins with the foremost summon

    // ---- for the state machine
    void setSummonData();    // sends "END_LOAD"
    void requestGachaDraw(); // asks, draws, shows; "SHOW_RESULT" is its end, or "CLICK_CANCEL" where nothing was drawn
    void resetResultList();  // back to the banners; "CLICK_CANCEL" is its end
    void OnClickHelp();
    void OnClickSummonDetail(); // the banner was tapped
    COMPONENT(SummonControl)

private:
    Task load();
    Task draw(GachaRqParamData wanted, Ref<VaildGachaInfo> from);
    void endDraw();
    std::shared_ptr<void> untilEnd(); // whoever holds it last calls endDraw()
    Task leaveResult(std::shared_ptr<void> end);
    Task putResultAway();
    Task showDrawn(); // the screen is black at the end
    void takeDownloadedReveal();
    Task showAllDrawn();
    void showResult();
    Task introduce(Ref<GachaInfos> newcomer);
    Task revealSecret(int32_t servantId);
    void showPurse();
    void SetDispBgParts(bool isShown);    // what turns behind the banners, and would behind the cards
    void setDispSummonInfo(bool isShown); // the banners, and what belongs to them
    void resetMainDisp(int32_t summonId); // the summons may be others than before
    void reDispSummonBannerList();        // only where they are
    Task tellIsOver(Ref<VaildGachaInfo> summon);

    static bool isLed(); // a new player
    void checkSummonTutorial();
    Task guide();
    void lead();                              // a new player
    void explain();                           // to all others
    void setTutorialCtrEnable(bool isEnable); // everything, or only what is pointed at
    void openSummonExeArrow(const GachaRqParamData& draw);
    Task procTutorialFlg();
    void pointAtBackButton();
    void openAfterSummonInfo();
    void exeFormation();
    void closeArrows();
    void openSvtEqInfo();
    void showHelpImg();

    void showBanners(size_t first);
    void showHeroine(bool isShown);
    Ptr<UIStandFigureR> standFigure;
    std::vector<std::string> assetPath;
    std::vector<Ref<VaildGachaInfo>> vaildGachaList;
    Ref<VaildGachaInfo> currentGachaInfo;
    GachaRqParamData gachaParamData;
    List<Ref<GachaInfos>> gachaResInfoList{}; // whom the last draw brought
    HeldAssets effects{*this, [this] { takeDownloadedReveal(); }};
    bool isResult = false; // they are shown
    bool isPointing = false;
};
}
