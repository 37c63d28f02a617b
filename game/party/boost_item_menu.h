#pragma once
// Lets the player spend one item on the quest that he is about to start, such as one that brings more event goods. It
// only chooses: the battle's setup carries the item to the server.
#include "game/ui/common/question_dialog.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
class ItemIconComponent;
struct EventUpValSetupInfo;
struct ItemEntity;

class BoostItemListViewItem : public ListViewItem {
public:
    BoostItemListViewItem(int32_t index, int32_t itemId, int32_t questId);
    const Ref<ItemEntity>& Item() const { return itemEntity; }
    int32_t Sum() const { return itemPossessionSum; } // that he has
    int32_t Magnification() const { return magnification; }
    std::string SkillText() const;

private:
    Ref<ItemEntity> itemEntity;
    int32_t itemPossessionSum = 0, magnification = 1;
};
class BoostItemListViewObject : public ListViewObject {
public:
    static constexpr int32_t DETAIL_FONT_SIZE = 18;
    Wired<ItemIconComponent> itemIconInfo;
    Wired<Label> nameLabel, detailLabel, infoLabel, numLabel;
    Wired<Sprite> magnificationSprite; // how much more it brings
    Wired<GameObject> maskSprite;      // he has none
    void show(const BoostItemListViewItem& item);
    COMPONENT(BoostItemListViewObject)
};
class BoostItemListViewManager : public ListViewManager {
public:
    std::function<void(BoostItemListViewItem&)> onTap;
    void CreateList(const List<int32_t>& itemIds, int32_t questId);
    void OnClickListView(ListViewObject* cell);
    COMPONENT(BoostItemListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
};

class BoostItemMenu : public QuestionDialog {
public:
    enum class ResultKind : int32_t { CANCEL, SELECT, INFOMATION };
    struct Choice {
        ResultKind kind = ResultKind::CANCEL;
        Ref<BoostItemListViewItem> item; // with SELECT; nothing: the quest starts without one
    };
    Wired<BoostItemListViewManager> itemListViewManager;
    Wired<Label> titleDetailLabel, useConfirmOptionLabel;
    Wired<Sprite> setupConfirmSprite;
    Wired<UICommonButton> informationButton;

    // Without anything to offer the choice is "no item" at once. Opened again after a choice it asks as before.
    void Open(const Ref<EventUpValSetupInfo>& setupInfo, bool isFriendChocolate, std::function<void(Choice)> callback);
    void Init() override;
    void OnClickInfomation() { choose({ResultKind::INFOMATION, nullptr}); }
    void OnClickSetupConfirm(); // whether he is asked before an item is used
    COMPONENT(BoostItemMenu)

private:
    void choose(Choice choice);
    void showOption();
    std::function<void(Choice)> chosen;
};
}
