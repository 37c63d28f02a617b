#pragma once
// What an event's points have brought: a page for each group of points, with the way to the group's next reward. The
// second kind is for the damage done to an event's bosses.
#include "game/stage/results/result_item_page.h"

namespace game {
struct EventRewardEntity;

class BattleResultEventItemComponent : public ResultItemPage {
public:
    Wired<Label> titleLabel, titleAtLabel, atLabel, titleNextItemLabel, nextItemLabel; // points missing, and for what
    Ptr<Sprite> eventIconSprite;
    Ptr<Sprite> titleSp, eventPointAtSprite; // pictures for both, where the page's template has them

    void Init();
    virtual void setResultData(const resultData& result);
    bool isGetItems() const { return currentGroupIndex < dropInfoList.size(); } // a group is still to show
    void Open();
    void Close();
    void CheckNextGroup();
    COMPONENT(BattleResultEventItemComponent)

protected:
    static void showPicture(const Ptr<Sprite>& place, std::initializer_list<std::string> names); // the first one there
    struct EventDropItemInfo {
        int32_t groupId = 0;
        Items itemList = Items::empty();
    };
    void createDropInfo(const Items& drop);
    void SetNextItemLabel(int64_t userEventPoint, const Ref<EventRewardEntity>& reward);
    virtual void SetUi(); // the lines of the present group
    std::vector<EventDropItemInfo> dropInfoList;
    size_t currentGroupIndex = 0;
    int32_t currentEventId = 0;
};

class BattleResultEventDamageItemComponent : public BattleResultEventItemComponent {
public:
    void setResultData(const resultData& result) override;
    bool isDraw() const { return points() > 0; } // the player has struck a boss
    COMPONENT(BattleResultEventDamageItemComponent)

protected:
    void SetUi() override;

private:
    int64_t points() const;
};
}
