#pragma once
// What a quest gives, or who is fought in it, as a grid of cells. Empty slots and unknown enemies are what the player
// hasn't seen yet.
#include "engine/view/texture_widget.h"
#include "game/common/base_mono_behaviour.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
class ItemIconComponent;
class ServantClassIconComponent;
struct ViewEnemyEntity;

struct QuestInformationListViewItem : ListViewItem {
    enum class InfoType : int32_t { REWARD, ENEMY };
    enum class rewardType : int32_t { UNDROP, SERVANT, ITEM }; // UNDROP: an empty slot
    enum class EnemyType : int32_t { UNKNOWN, SERVANT, ENEMY };
    InfoType infoType;
    rewardType mRewardType = rewardType::UNDROP;
    EnemyType mEnemyType = EnemyType::UNKNOWN;
    int32_t targetId = 0; // the servant or item
    Ref<ViewEnemyEntity> enemy;
    bool mmTarget = false, lmTarget = false, emTarget = false; // wanted by master, limited and event missions

    QuestInformationListViewItem(int32_t index, rewardType type, int32_t target)
        : ListViewItem(index),
          infoType(InfoType::REWARD),
          mRewardType(target == 0 ? rewardType::UNDROP : type),
          targetId(target) {}
    QuestInformationListViewItem(int32_t index, Ref<ViewEnemyEntity> enemy, int32_t questId); // nothing: unknown
};

class QuestInformationListViewItemDraw : public BaseMonoBehaviour {
public:
    static constexpr const char *ENEMY_UNKNOWN_SP = "questinfo_enemy_brank", *ENEMY_UNKNOWN_NAME = "？？？";
    static constexpr int32_t ENEMY_UNKNOWN_CLASSID = 12;
    static constexpr Colour SHADOW_COLOR{0.05f, 0.05f, 0.05f, 1};
    static constexpr float TARGET_POSITION[] = {-15, -4, 7}; // of the mission marks that show

    Wired<Sprite> blankImg, enemySp;
    Wired<ItemIconComponent> itemIcon;
    Wired<Label> holdNumTitleLb, holdNumCntLb, textLb;
    Wired<TextureWidget> SvtImg;
    Wired<ServantClassIconComponent> classComp;
    Wired<Sprite> mmTarget, lmTarget, emTarget;

    void SetItem(const QuestInformationListViewItem& item);
    COMPONENT(QuestInformationListViewItemDraw)

private:
    void showReward(const QuestInformationListViewItem& item);
    void showEnemy(const QuestInformationListViewItem& item);
};

class QuestInformationListViewObject : public ListViewObject {
public:
    GameObject& build() override;
    COMPONENT(QuestInformationListViewObject)
};

class QuestInformationListViewManager : public ListViewManager {
public:
    using Ids = List<int32_t>;
    void CreateRewardList(const Ids& items, const Ids& svts); // 0: an empty slot; -1: one among materials and money
    void CreateEmptyRewardList(int32_t itemCnt, int32_t svtCnt);
    void CreateEnemyList(int32_t questId, const Ids& enemies);
    void CreateEmptyEnemyList(int32_t enemyCnt);
    void DestroyList(); // also while its pictures are on their way
    bool IsListBuilding() const { return mIsBuildingList; }
    bool IsTouchable() const { return !mIsResetReady && !mIsBuildingList; }
    void SetResetReady(bool onOff) { mIsResetReady = onOff; }
    void OnClickListView(ListViewObject* obj);
    COMPONENT(QuestInformationListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;

private:
    void begin();
    void addReward(QuestInformationListViewItem::rewardType type, int32_t target);
    bool mIsBuildingList = false, mIsResetReady = false;
    int32_t building_ = 0; // counts the lists: a late answer must not fill the next one
};
}
