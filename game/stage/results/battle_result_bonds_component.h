#pragma once
// How the party's bonds have grown: all gauges fill together, then everybody whose rank rose comes alone, with what
// that opened and brought.
//
// The window's machine leads through it: Open, finishUpdateValue, then checkBondsUp, closeBondUp and checkShow for
// each.
#include "game/stage/results/result_data.h"
#include "game/stage/results/result_page.h"

namespace engine {
class Sprite;
}
namespace game {
class BattleResultBondsIconComponent;
class BattleResultMasterUpStatusComponent;
class SePlayer;
class UIStandFigureR;
struct BattleUserServantData;

class BattleResultBondsComponent : public ResultPage {
public:
    static constexpr float SVT_GAP_5 = 178, SVT_GAP_6 = 150, COUNT_UP_TIME = 1.8f;
    WiredList<BattleResultBondsIconComponent> collects{6};
    Wired<GameObject> upRoot, figureRoot, confRoot;
    Wired<BattleWindowComponent> confwindow;
    Wired<Sprite> confSprite; // behind what the rank opened
    Wired<BattleResultMasterUpStatusComponent> lvComp;
    std::string lineTemplate = "Battle/Result/BondLine";

    void Init();
    void setResultData(const resultData& result, const List<Ref<BattleUserServantData>>& usrSvts);
    void Open();
    void finishUpdateValue(); // also before the gauges are full
    void checkBondsUp();
    void closeBondUp();
    void checkShow(); // whom the rank has brought
    void Close();
    void update() override;
    COMPONENT(BattleResultBondsComponent)

private:
    Task slideFigureIn();
    void showRisen();
    void addConfObject(const std::string& text, int32_t iconImageId = -1);
    void CheckFormalJoin(const BattleResultBondsIconComponent& risen) const;
    List<Ref<BattleFriendshipRewardInfo>> rewardInfos;
    List<Ref<GetSvts>> getJoinSvtList;
    std::vector<Ref<BattleFriendshipRewardInfo>> showList;
    std::vector<Ptr<GameObject>> conflist;
    Ptr<UIStandFigureR> standfigure;
    Ref<SePlayer> MeterSePlayer;
    size_t colIndex = 0, showIndex = 0;
    double countsSince_ = -1; // since when the gauges fill; below 0: they don't
    bool openBoundsFlg = false, updateFlg = false;
};
}
