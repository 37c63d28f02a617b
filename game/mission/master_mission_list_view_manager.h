#pragma once
// The missions of one tab: daily, weekly, lasting or for a while. A tap on one whose reward waits tells the window;
// on any other it tells what the reward will be.
#include "game/mission/mission_list_view_item.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
class ItemIconComponent;

class MasterMissionListViewItem : public MissionListViewItem {
public:
    enum class Tab : int32_t { NONE = -1, DAILY, WEEKLY, EXTRA, LIMITED };
    MasterMissionListViewItem(int32_t index, Ref<EventMissionEntity> mission, Tab tab)
        : MissionListViewItem(index, std::move(mission)),
          tab(tab) {}
    bool SetSortValue(ListViewSort& sort) override;
    const Tab tab;
};

class MasterMissionListViewObject : public ListViewObject {
public:
    static constexpr int32_t DEFAULT_FONT_SIZE = 15;
    static constexpr float ALPHA_ANIMATION_INTERVAL = 3; // seconds for each of several gifts

    Wired<Sprite> baseSprite;
    Wired<ItemIconComponent> itemIcon, miniIcon;
    Wired<Label> missionCondLb, missionProgressLb, resTimeLb, closedMessageLabel;
    Wired<ProgressBar> expBar;
    Wired<GameObject> newIcon, receiveIcon, rewardAchiveInfo, completedImg, timeOverInfo, lockImgInfo;

    void show(); // its row, as it is now
    void slideIn(float delay);
    Ref<GiftEntity> shownGift() const; // of several, the one in the icon now
    void wake() override;
    void update() override;
    COMPONENT(MasterMissionListViewObject)

private:
    MasterMissionListViewItem* row() const { return GetItem<MasterMissionListViewItem>(); }
    void showReward();
    void showTime();
    Ptr<Atlas> baseAtlas;
    std::string baseSpriteName;
    int64_t shownTime = 0;
    Ref<GiftEntity> shownGift_;
};

class MasterMissionListViewManager : public ListViewManager {
public:
    enum class FilterStatus : int32_t { INIT, CLEAR, PROGRESS, ACHIVE, SUM };
    using Tab = MasterMissionListViewItem::Tab;
    using Callback = std::function<void()>;
    Wired<Sprite> filterBtnTxt;
    std::function<void(const Ref<EventMissionEntity>&)> onReceive;

    void CreateList(const std::vector<Ref<EventMissionEntity>>& missions, Tab tab);
    void slideIn(float delay);
    void RefrashListDisp(); // after the tables have changed; the order stays
    void markReceived(int32_t missionId);
    void setNextMissionInfo(int32_t missionId, Callback end); // scrolls there and shows what opened

    void OnClickFilterList();
    void OnClickListView(ListViewObject* cell);
    COMPONENT(MasterMissionListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;

private:
    void setList();
    Task leadTo(int32_t missionId, Callback end);
    int32_t& keptFilter() const;
    Tab listType = Tab::NONE;
};
}
