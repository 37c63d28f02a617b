#pragma once
// The quests about a servant, as boards: its own stories first, then those that strengthen it. An open one can be gone
// to from here.
#include "game/masterdata/tables/shop/gift.h"
#include "game/quest/map_control.h"
#include "game/status/servant_status_list_view_manager.h"
#include "game/ui/parts/quest_board_informaion_text.h"

namespace game {
class ItemIconComponent;

class ServantStatusQuestBoardDraw : public BaseMonoBehaviour {
public:
    using Node = Ref<MapControl::QuestInfo>;
    Wired<Sprite> mcBaseP, mTitleSp, mOptionInfoFrameSp, mRewardGetSP;
    Wired<Sprite> mLinkObj;         // a tap leads there
    Wired<Sprite> mTitleShortcutSp; // instead of a companion's name
    Wired<GameObject> mClearObj, mRewardObj;
    Wired<Label> mNoneLb, mTitleNameLb, mTitleShortcutLb, mOptionInfoLb;
    Wired<ItemIconComponent> mRewardIcon;

    // `before`: the board above it in its section, or nothing. It isn't named before that one is cleared.
    void SetItem(const Node& node, const Node& before, int32_t limitCount);
    void SetDark(); // there is none
    void showTurn(size_t turn);
    void UpdateItem(float alpha);                            // of what takes turns
    int32_t QuestId() const { return isOpen ? questId : 0; } // that may be gone to
    static bool IsClose(MapControl::QuestInfo& node);
    COMPONENT(ServantStatusQuestBoardDraw)

private:
    std::string nameOf(const Node& node, const Node& before, bool isCleared) const;
    void addTexts(MapControl::QuestInfo& node);
    void addCampaigns(MapControl::QuestInfo& node);
    void setReward(MapControl::QuestInfo& node, bool isClosed);
    int32_t questId = 0;
    bool isOpen = false;
    std::vector<Ref<QuestBoardInformaionText>> mInfoTextList;
    GiftMaster::Rows mRewardIconInfs;
};

class ServantStatusListViewItemDrawServantQuest : public ServantStatusListViewItemDraw {
public:
    static constexpr int32_t QuestBoardSize = 122, QuestBoardPitch = 132;
    static constexpr double AlphaInterval = 3; // seconds
    Wired<Label> explanation2Label;            // over the second section
    Kind GetKind() const override { return Kind::SERVANT_QUEST; }
    void update() override;
    COMPONENT(ServantStatusListViewItemDrawServantQuest)

protected:
    void draw(Item& item) override;

private:
    ServantStatusQuestBoardDraw& add(float y);
    std::vector<Ptr<ServantStatusQuestBoardDraw>> questBoardList;
    double since = 0;
    size_t turn = 0;
};
}
