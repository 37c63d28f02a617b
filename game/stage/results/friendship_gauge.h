#pragma once
// How far a servant's bond has come: a row of marks, one for each rank, which fill from the old to the new points.
//
//     auto& gauge = selector.GetGauge(exceedCount);   // the usual one, or that of a bond whose limit was raised
//     gauge.SetGaugeData(before);
//     gauge.SetNextGaugeData(points, rank);
//     auto step = gauge.ChangeGauge(0.5f);            // half of the way
#include "engine/view/sprite.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
struct FriendshipStep {
    int32_t gained = 0; // points so far
    bool max = false, isLevelUp = false, isChange = false;
};

class FriendshipGaugeBase : public BaseMonoBehaviour {
public:
    struct Data {
        int32_t friendshipId = 0, friendship = 0, friendshipRank = 0, maxFriendShipRank = 0, exceedCount = 0;
    };
    void SetGaugeData(const Data& before);
    void SetNextGaugeData(int32_t friendship, int32_t friendshipRank);
    bool IsChange() const { return next_.friendship != now_.friendship; }
    FriendshipStep ChangeGauge(float val); // 0 to 1
    COMPONENT(FriendshipGaugeBase)

protected:
    virtual void ChangeGaugeData(int32_t friendship) = 0; // redraws for that total
    virtual int32_t highestRank() const = 0;
    int32_t threshold(int32_t rank) const; // the points with which the rank is complete; 0 without a row
    void fill(Sprite& icon, int32_t rank, int32_t friendship) const;
    Data now_, next_;

private:
    int32_t prevRank = -1, prevPoint = -1;
};

class FriendshipGauge : public FriendshipGaugeBase {
public:
    WiredList<Sprite> gaugeIcons{10};
    COMPONENT(FriendshipGauge)

protected:
    void ChangeGaugeData(int32_t friendship) override;
    int32_t highestRank() const override { return now_.maxFriendShipRank; }
};

class FriendshipGaugeEx : public FriendshipGaugeBase { // only the ranks beyond the usual highest one, under an emblem
public:
    Wired<Sprite> bigIcon;
    WiredList<Sprite> icons{5};
    void start() override;
    void destroyed() override;
    COMPONENT(FriendshipGaugeEx)

protected:
    void ChangeGaugeData(int32_t friendship) override;
    int32_t highestRank() const override { return now_.maxFriendShipRank + now_.exceedCount; }

private:
    bool isLoaded_ = false;
};

class FriendshipGaugeSelector : public BaseMonoBehaviour {
public:
    Wired<FriendshipGauge> friendshipGauge;
    Wired<FriendshipGaugeEx> friendshipGaugeEx;
    FriendshipGaugeBase& GetGauge(int32_t friendshipExceedCount);
    COMPONENT(FriendshipGaugeSelector)
};
}
