/*
 * Adds a choice of rounds, a title and a support figure to the reward list that it takes over from
 * EventRewardListPanel. Quit and Refresh stay the base's own, while Open, takeRoomOfTabs and fill
 * are overridden.
 */
#pragma once
// A race between groups, round by round: who leads, what each rank brings, and whom the player has supported.
#include "engine/view/label.h"
#include "game/event/event_reward_list_panel.h"

namespace game {
class UICommonButton;
struct EventRaceEntity;

class EventRankingRoundInfo : public BaseMonoBehaviour {
public:
    Wired<UICommonButton> baseButton;
    Wired<Sprite> roundSprite;
    Wired<Label> roundLabel;
    Wired<GameObject> maskObject; // not begun yet
    void SetRoundInfo(const std::string& roundName, bool isOpen, bool isSelect);
    void width(float width);
    COMPONENT(EventRankingRoundInfo)
};

class EventRankingPanel : public EventRewardListPanel {
public:
    Wired<GameObject> rounds;
    Template<EventRankingRoundInfo> roundPrefab;
    Wired<Label> rankingTitleTxtLabel, raceSupportLabel;

    Type kind() const override { return Type::RACE_RANKING; }
    void Open(const EventRewardSceneEntity& row) override;
    void takeRoomOfTabs(float height) override;
    COMPONENT(EventRankingPanel)

protected:
    // Called by the base's showList between CreateList and SortItem, so rows are added here in the
    // order in which they shall stand; Refresh comes this way too, without Open.
    void fill(EventRewardListViewManager& list) override;

private:
    void chooseRound(int32_t round);
    void showRounds();
    void SetTermTotalSupportNum(const Ref<EventRaceEntity>& race);
    std::vector<Ptr<EventRankingRoundInfo>> raceRoundInfos;
    int32_t nowTerm = 0, shownTerm = 0;
};
}
