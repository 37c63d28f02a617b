#pragma once
// The supports that are on offer for a quest. What the player does with a row, or with the button for a new list, is
// told once; then the list is deaf until its screen has dealt with it and lets it listen again with IsInput(true).
//
// Class tab, order and filters stay from one quest to the next. A quest for which a class is good opens with that one.
#include "game/common/per_player.h"
#include "game/friends/follower_select_item_list_view_item.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
class ClassButtonControlComponent;
class EventUpValIconComponent;
class FlashingIconComponent;
class ServantClassCompatibilityIconComponent;
class ServantCommandCardListComponent;
class ServantFaceIconComponent;
class ServantNpCommandCardComponent;
class SkillIconComponent;
class UIIconLabel;
class UIRangeLabel;
class UserGradeComponent;
struct BattleSetupInfo;

class FollowerSelectItemListViewObject : public ListViewObject {
public:
    Wired<Sprite> baseSprite, typeTextSprite, maskSprite, lockMarkSprite, svtProfileBackSpr, recommendedIcon;
    Wired<Sprite> numberOfUsabletimesSprite, friendChocolateSprite;
    Wired<ServantFaceIconComponent> servantFaceIcon;
    Wired<Label> playerNameLabel, loginDataLabel, friendPointData2Label, campaignLabel, maskMessageLabel,
        warningMessageLabel, messageLabel, numberOfUsabletimesLabel;
    Wired<UIIconLabel> playerLevelIconLabel, friendPointIconLabel;
    Wired<UIRangeLabel> svtNameRangeLabel, svtNpRangeLabel;
    Wired<ServantNpCommandCardComponent> svtNpCommandCard;
    Wired<EventUpValIconComponent> eventUpValIcon;
    WiredList<GameObject> skillBaseList{3};
    WiredList<SkillIconComponent> skillIconList{3};
    WiredList<UIIconLabel> skillLevelIconLabelList{3};
    Wired<ServantCommandCardListComponent> svtCommandCardList;
    Wired<UICommonButton> supportInfoButton;
    Wired<GameObject> warningBase, playerProfileObj, numberOfUsabletimes, recommendedUser;
    Wired<FlashingIconComponent> warningIcon;
    Wired<UserGradeComponent> gradeIcon;
    Wired<ServantClassCompatibilityIconComponent> servantClassCompatibilityIcon;

    void show();
    void slideIn();
    void OnClickSelect();
    void OnLongPush();
    void OnLongPushEquip();
    void OnLongPushSkill1() { holdSkill(0); }
    void OnLongPushSkill2() { holdSkill(1); }
    void OnLongPushSkill3() { holdSkill(2); }
    void OnClickSupport();
    void wake() override;
    COMPONENT(FollowerSelectItemListViewObject)

private:
    FollowerSelectItemListViewItem* row() const { return GetItem<FollowerSelectItemListViewItem>(); }
    void holdSkill(int32_t place);
    void showPlayer();
    void showServant(const Ref<ServantLeaderInfo>& leader);
    void showDevice(const Ref<ServantLeaderInfo>& leader);
    void showSkills(const Ref<ServantLeaderInfo>& leader);
    void showPoints();
    void showWarnings(const Ref<ServantLeaderInfo>& leader);
    void showBoostItems();
};

class FollowerSelectItemListViewManager : public ListViewManager {
public:
    enum class ResultKind : int32_t {
        NONE, // he chose it
        SERVANT_STATUS,
        SERVANT_SKILL1_STATUS,
        SERVANT_SKILL2_STATUS,
        SERVANT_SKILL3_STATUS,
        SUPPORT_INFO,
        SERVANT_EQUIP_STATUS,
        REFRESH // without a row: -1
    };
    Wired<ClassButtonControlComponent> classButtonControl;
    Wired<Sprite> sortExplanationSprite, bonusFilterSprite, refreshButtonSprite;
    Wired<UICommonButton> bonusFilterKindButton;
    Wired<Label> bonusFilterKindLabel, refreshRemainLabel;
    std::function<void(ResultKind, int32_t index)> onResult;

    void prepare(const BattleSetupInfo& setup); // the tabs, before there are rows
    void DestroyList();                         // keeps the class
    void CreateList(Ref<FollowerOffer> offer);
    void ModifyList(int32_t friendPointUpVal, int32_t friendPointUpMaxVal); // what his party brings now
    void slideIn(std::function<void()> end);
    Ref<FollowerSelectItemListViewItem> GetItem(int32_t index) const;
    int32_t GetClassId() const { return followerClassId; }
    static void DeleteContinueData();   // the tab that was shown last
    bool ChangeClass(int32_t classPos); // whether the rows stand in another order now
    void tell(ResultKind kind, int32_t index);

    void OnClickRefresh();
    void OnClickSortKind();
    void OnClickSortAscendingOrder();
    void OnClickBonusFilterKind();
    void OnClickClassCompatibility();
    void OnClickListView(ListViewObject* cell);
    void lateUpdate() override;
    COMPONENT(FollowerSelectItemListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
    void SetSortButtonImage() override;

private:
    using Item = FollowerSelectItemListViewItem;
    int32_t classFor(int32_t questId, int32_t questPhase) const;
    void showTabs();
    void addPlayer(const Ref<FollowerInfo>& player, bool isPickedUp);
    void OnChangeClass(int32_t classPos);
    void showClass(int32_t classPos);
    void SortClass(int32_t classPos);
    void SetBonusFilterFlag();
    void resetBonusFilters();
    void showBonusFilter();
    void refresh();

    Ref<FollowerOffer> offer;
    List<Ref<ListViewItem>> mixItemList, originalItemList;
    bool isSettingTab = false;
    int64_t refreshRemain = -1; // as shown
    static constexpr const char *SORT_SAVE_KEY = "FollowerSelect", *CLASS_ID_SAVE_KEY = "FollowerSelectClass";
    static inline int32_t& followerClassId = perPlayer(-1); // not read yet
    static inline int32_t& lastSelectedQuestId = perPlayer(-1);
    static inline int32_t& lastSelectedQuestPhase = perPlayer(-1);
};
}
