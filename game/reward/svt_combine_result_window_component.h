#pragma once
// The numbers of somebody who gained a level: as they were, then experience counts up and everything follows it. News
// of opened quests and a new skill come afterwards.
//
// It opens with the state before; the effect player calls the rest. What is shown comes from the rows, never from sums
// of its own.
#include "game/common/ui/colours.h"
#include "game/ui/common/base_dialog.h"

namespace engine {
class ProgressBar;
}
namespace game {
class OpenInfoWindowComponent;
class ServantStatusLimitCountGauge;
class UIIconLabel;
struct UserServantEntity;

class SvtCombineResultWindowComponent : public BaseDialog {
public:
    static constexpr Colour COLOR_VAL = RaisedColour; // of what has changed
    static constexpr float ANIM_TIME = 2;             // seconds of counting
    static constexpr int32_t SVT_COMBINE_LIMITUP_DOUBLE_TUTORIAL = 25, SVT_COMBINE_LIMITUP_HP_TUTORIAL = 26,
                             SVT_COMBINE_LIMITUP_ATK_TUTORIAL = 27; // pictures
    enum class SuccessInfo : int32_t { NORMAL = 1, LARGE_SUCCESS, SUPER_SUCCESS };

    Wired<Label> currentLvLb, resLvLb, resMaxLvLb, expValLb, currentHpLb, resHpLb, currentAtkLb, resAtkLb;
    Wired<Label> infoLb; // the cap that was raised
    Wired<ProgressBar> resCrExpBar;
    Wired<ServantStatusLimitCountGauge> resLimitCntGrid;
    Wired<GameObject> lvInfo;     // flashes at each level
    Wired<GameObject> AdjustInfo; // of servants: bonus steps
    Wired<UIIconLabel> currentAdjustHpIconLabel, resAdjustHpIconLabel, currentAdjustAtkIconLabel, resAdjustAtkIconLabel;
    Wired<GameObject> msgInfo;                             // of equipment: what it was given
    Wired<Label> normalExpLb, addExpLb, normalExpOverSpLb; // the last rises from the first after a great success
    Wired<GameObject> dispNodeObj;                         // where a great success shows
    Wired<OpenInfoWindowComponent> openInfowindowComp;

    void setBefResultState(const Ref<UserServantEntity>& baseData);
    void setBefSvtEqResultState(const Ref<UserServantEntity>& baseData, int32_t resInfo, int32_t normalExp,
                                int32_t addExp);
    // `svtCollectionLv`: the best level before. `endTutorialCb` runs when a picture was shown and closed, which
    // explains that a bonus has reached its first cap.
    void setAfterSvtResultState(const Ref<UserServantEntity>& resData, int32_t svtCollectionLv, Callback callback,
                                Callback endTutorialCb = {});
    bool isCounting() const { return isCounting_; }
    void ClickSkip() { isSkipped = true; }
    void Close();
    COMPONENT(SvtCombineResultWindowComponent)

private:
    void open(const Ref<UserServantEntity>& baseData, bool isServant);
    void showAdjust(const UserServantEntity& who, bool isAfter);
    Task CountUp(int32_t svtCollectionLv, Callback callback, Callback endTutorialCb);
    void UpdateValue(float part);
    void showPicture(const Callback& closed);

    Ref<UserServantEntity> baseUsrSvtData, resUsrSvtData;
    int32_t PrevLevel = 0;
    bool isCounting_ = false, isSkipped = false, isHpLimitUp = false, isAtkLimitUp = false;
};
}
