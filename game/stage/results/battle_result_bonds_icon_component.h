#pragma once
// One of the party on the bonds page: his face, how his bond grows, and what he gained.
#include "game/common/base_mono_behaviour.h"
#include "game/stage/results/friendship_gauge.h"

namespace engine {
class Label;
}
namespace game {
class ServantFaceIconComponent;
struct UserServantCollectionEntity;
struct UserServantEntity;

class BattleResultBondsIconComponent : public BaseMonoBehaviour {
public:
    using Collection = Ref<UserServantCollectionEntity>;
    Wired<GameObject> root, rootNot; // of a used place, and of a free one
    Wired<ServantFaceIconComponent> faceIcon;
    Wired<FriendshipGaugeSelector> gaugeSelector;
    Wired<Label> atlabel, bonuslabel; // the points of the quest, and what came on top
    Wired<GameObject> maxSprite, levelUpObject;
    int32_t nosupportFontSize = 23;
    float supportLabelWidth = 155, nosupportLabelWidth = 135, friendshipLabelSpace = 8;

    // Nothing for a free place. `hasNoFollower`: six stand in the row, each with less room.
    void setServantData(const Collection& before, const Ref<UserServantEntity>& servant, int32_t imageLimitCount,
                        int32_t baseExp, bool hasNoFollower);
    bool setNextServantData(const Collection& now); // true: his points have changed
    void setHeroine() { isHeroine = true; }         // her bond grows with the story alone
    void changeGauge(float val);                    // 0 to 1
    void LayoutFriendshipValue();                   // at the end: the quest's own points apart from the rest

    bool IsUse() const { return isUse; }
    bool isChangeRank() const { return isUse && before_.friendshipRank != nextFriendShipRank; }
    const Ref<UserServantEntity>& servant() const { return servant_; }
    int32_t getPrevFriendShipRank() const { return before_.friendshipRank; }
    int32_t getNextFriendShipRank() const { return nextFriendShipRank; }
    int32_t getMaxLimitCount() const { return maxLimitCount; }
    COMPONENT(BattleResultBondsIconComponent)

private:
    void squeeze(Label& label) const;
    Ptr<FriendshipGaugeBase> gaugeComponent;
    Ref<UserServantEntity> servant_;
    FriendshipGaugeBase::Data before_;
    int32_t nextFriendship = 0, nextFriendShipRank = 0, maxLimitCount = 0, baseFriendshipExp = 0;
    float friendshipLabelArea = 155;
    bool isUse = false, isHeroine = false, isMax = false;
};
}
