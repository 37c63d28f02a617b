#pragma once
// The window of the recurring missions over the hub: four tabs, a guide who speaks, and the stones that fragments buy.
// Rewards are fetched here. When a period ends while the window is open, the player is told and the hub begins anew.
#include "engine/view/grid.h"
#include "game/mission/automated_action.h"
#include "game/mission/master_mission_list_view_manager.h"

namespace game {
class EventSvtControl;
class NoticeNumberComponent;
class StandFigureBack;
class TitleInfoControl;
struct MstMissionDisplayInfoEntity;
struct MstMissionEntity;

class MasterMissionComponent : public BaseMonoBehaviour, public MissionActionScreen {
public:
    using Tab = MasterMissionListViewItem::Tab;
    using Missions = std::vector<Ref<EventMissionEntity>>;
    static constexpr int32_t DEFAULT_SVT_ID = 9000001, STONE_EXCHENGE_DISP_LIMIT = 99;
    static constexpr float SLIDE_IN_TIME = 0.1f;
    static constexpr size_t Tabs = 4;

    Wired<TitleInfoControl> titleInfo;
    Wired<MasterMissionListViewManager> missionListViewManager;
    Wired<EventSvtControl> svtVoiceCtr;
    Wired<StandFigureBack> standFigureBack;
    Wired<GameObject> rewardPanel, touchBlocker, playBtnImg, voicePlayEffect, stoneExchangeLimit;
    Wired<Grid> tabGrid;
    WiredList<Sprite> missionTabList;
    WiredList<NoticeNumberComponent> clearNumList;
    Wired<UICommonButton> shopButton;
    Wired<Sprite> shopPicture;
    Wired<GameObject> shopWord;
    Wired<Label> eventMissionTxt, stoneNumLb, stoneFragmentNumLb, stoneExchangeNumLb;

    // Under the dark screen, which grows light when all is there. `callback` runs once, when the player goes back;
    // `redisp_act` when he has got something. Without a tab it opens at the last one.
    void Open(std::function<void(bool)> callback, Callback redisp_act, Tab tab);
    void Close(Callback closed);

    void OnClickDailyTab() { chooseTab(Tab::DAILY); }
    void OnClickWeeklyTab() { chooseTab(Tab::WEEKLY); }
    void OnClickExtraTab() { chooseTab(Tab::EXTRA); }
    void OnClickLimitedTab() { chooseTab(Tab::LIMITED); }
    void OnClickSvt();
    void OnClickShopBtn();
    void OnClickHelp();
    void OnClickBack();

    void stopSvtVoice() override;
    void playEventMissionSvtVoice(const List<std::string>& voiceIds, Callback end) override;
    void setNextMissionInfo(int32_t missionId, bool isOnWay, Callback end) override;
    void playMusic() override;
    void endActions() override;

    void update() override;
    void destroyed() override { release(); }
    COMPONENT(MasterMissionComponent)

private:
    Task begin();
    Task receive(Ref<EventMissionEntity> mission);
    Task endPeriod(const char* title, const char* message);
    void chooseTab(Tab tab);
    void showTabs();
    void showList();
    void showCounts();
    Missions collect();
    void showGuide();
    Task loadVoices();
    void playSvtVoice();
    void showVoice(bool isPlaying);
    bool isResting() const;
    void checkPeriod();
    void release();

    Tab nowType = Tab::NONE;
    std::function<void(bool)> callback_;
    Callback redispAct;
    std::vector<Ref<MstMissionEntity>> listedSets; // whose missions the tab shows
    Ref<MstMissionDisplayInfoEntity> displayInfo;  // who guides now
    int32_t guideId = DEFAULT_SVT_ID, guideLimitCount = 0, shownGuide = 0;
    int32_t totalMissionNum = 0;
    std::string voiceSheet;
    int64_t checkedAt = 0, dayEnd = 0;
    bool isReady = false, isBusy = false, hasNotifications = false;
};
}
