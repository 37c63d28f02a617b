#pragma once
// A list of missions: what each one wants, how far it is, what it brings, and until when. A tap on one whose reward
// waits tells the screen; on any other it tells what the reward will be. Lists derive their order and their filters.
#include "game/mission/mission_list_view_item.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
class ItemIconComponent;

class MissionListViewObject : public ListViewObject {
public:
    Wired<Sprite> baseSprite;
    Wired<ItemIconComponent> itemIcon, miniIcon;
    Wired<Label> missionCondLb, missionProgressLb, resTimeLb, closedMessageLabel, timeOverLb;
    Ptr<Label> iconLabel;         // these two where a list shows them: the mission's number,
    Ptr<Sprite> rewardBackSprite; // and how rare its reward is
    Wired<ProgressBar> expBar;
    Wired<GameObject> newIcon, receiveIcon, rewardAchiveInfo, completedImg, timeOverInfo, lockImgInfo;

    void show(); // its row, as it is now
    void slideIn(float delay);
    Ref<GiftEntity> shownGift() const; // of several, the one in the icon now
    void wake() override;
    void update() override;
    COMPONENT(MissionListViewObject)

private:
    MissionListViewItem* row() const { return GetItem<MissionListViewItem>(); }
    void showReward();
    void showLock();
    void showTime();
    Ptr<Atlas> baseAtlas;
    std::string baseSpriteName;
    Colour condColour;
    int32_t condDepth = 0, condFontSize = 0;
    int64_t shownTime = 0;
    Ref<GiftEntity> shownGift_;
};

class MissionListViewManager : public ListViewManager {
public:
    enum class FilterStatus : int32_t { INIT, CLEAR, PROGRESS, NOTOPEN, ACHIVE };
    Wired<Sprite> filterBtnTxt;
    std::function<void(const Ref<EventMissionEntity>&)> onReceive;

    void slideIn(float delay);
    void RefrashListDisp(); // after the tables have changed; the order stays
    // Its reward has come. What that opens stays locked until the player is led to it, or until endLeading(). Once a
    // mission's time is over the server may no longer tell that it was received.
    void showReceived(int32_t missionId, bool isOver);
    // Scrolls there and shows whether it opens. Until endLeading() all missions are listed, whatever the filter says.
    void setNextMissionInfo(int32_t missionId, bool isOnWay, Callback end); // on the way to another: a short look
    void endLeading();

    void OnClickFilterList();
    void OnClickListView(ListViewObject* cell);
    COMPONENT(MissionListViewManager)

protected:
    struct Filter { // in the order in which the button leads through them
        FilterStatus status;
        int32_t kept; // how the device remembers it
    };
    virtual std::span<const Filter> filters() const { return {}; }
    virtual int32_t& keptFilter() const;
    virtual void saveFilter() {}
    virtual void setList(); // lists what the filter lets through
    FilterStatus filterStatus() const;
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;

private:
    Task leadTo(int32_t missionId, bool isOnWay, Callback end);
    Task glideTo(int32_t index);
    std::optional<int32_t> filterBefore; // while the player is led
    int32_t takenDispNo = 0;             // the last one whose reward he took
    bool isBehind = false;               // the tables know more than the rows show
};
}
