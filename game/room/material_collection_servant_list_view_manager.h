#pragma once
// Lists of everything that there is to meet, whether or not the player has: servants, equipment, command codes and
// costumes, as faces in three sizes. What he hasn't met is a dark card with its number.
//
// The list keeps its order, its filters and its size for each kind. It hears taps while it IsInput().
#include "game/cards/list_sort_menu.h"
#include "game/common/kinds/event_kinds.h"
#include "game/ui/list/list_view_manager.h"
#include "game/ui/parts/icon_label_info.h"

namespace game {
class ServantFaceIconComponent;
struct ServantCostumeEntity;
struct ServantEntity;
struct UserCommandCodeCollectionEntity;
struct UserServantCollectionEntity;

struct MaterialCollectionServantListViewItem : ListViewItem {
    enum class CostumeOpenStatus : int32_t { NOT_OPEN, OPEN, FULL_OPEN }; // may be had; is had
    using Kind = ListViewSort::ListKind;
    MaterialCollectionServantListViewItem(int32_t index, Kind kind, Ref<UserServantCollectionEntity> entry);
    MaterialCollectionServantListViewItem(int32_t index, Ref<UserCommandCodeCollectionEntity> code);
    MaterialCollectionServantListViewItem(int32_t index, Ref<ServantCostumeEntity> costume,
                                          Ref<UserServantCollectionEntity> entry);
    bool SetSortValue(ListViewSort& sort) override;
    bool IsMatchFilter(ListViewSort& sort) override;
    CollectionStatus::Kind CollectionKind() const;
    bool IsCanNotSelect() const;

    Kind displayKind;
    Ref<UserServantCollectionEntity> userSvtCollectionEntity; // one of these two
    Ref<UserCommandCodeCollectionEntity> userCommandCodeCollectionEntity;
    Ref<ServantCostumeEntity> svtCostumeEntity;
    Ref<ServantEntity> servantEntity;
    CostumeOpenStatus costumeOpenStatus = CostumeOpenStatus::NOT_OPEN;
    bool isHidden = false, isSecret = false; // a costume that isn't shown, or only as a shape
    int32_t number = 0, rarity = 0;
    IconLabelInfo iconLabelInfo;
};

class MaterialCollectionServantListViewObject : public ListViewObject {
public:
    Wired<ServantFaceIconComponent> servantFaceIcon;
    Wired<Sprite> maskSprite;
    Wired<Label> maskLabel;
    void show();
    void OnLongPush(); // tells also of one that a tap refuses
    void wake() override;
    COMPONENT(MaterialCollectionServantListViewObject)
};

// A choice in the menu below: what to sort by, or a filter.
class CollectionSortButton : public BaseMonoBehaviour {
public:
    ListViewSort::SortKind sort = ListViewSort::SortKind::PARTY; // PARTY: it is a filter
    ListViewSort::FilterKind filter{};
    int32_t lists = 15; // in which it is offered, a bit for each kind
    std::string key;    // of its text
    Wired<Label> word;
    void show(const ListViewSort& state);
    void OnClickChoice();
    COMPONENT(CollectionSortButton)
};
class MaterialCollectionServantSortSelectMenu : public ListSortMenu {
public:
    void Open(const Ref<ListViewSort>& sort, CallbackFunc callback);
    void OnClickClear() { switchAll(false); }
    void OnClickReset() { switchAll(true); }
    void choose(const CollectionSortButton& choice);
    COMPONENT(MaterialCollectionServantSortSelectMenu)

protected:
    bool isChanged() const override { return true; }

private:
    void switchAll(bool isOn); // the filters that are offered
    void show();
};

class MaterialCollectionServantListViewManager : public ListViewManager {
public:
    using Item = MaterialCollectionServantListViewItem;
    Ptr<MaterialCollectionServantSortSelectMenu> sortSelectMenu;
    Ptr<Sprite> sortExplanationSprite, scaleChangeTabSprite, filterSprite, completeSprite;
    std::function<void(Item&)> onTap;

    void CreateList(Item::Kind kind);
    void refresh();
    void OnClickListView(ListViewObject* cell);
    void tell(Item& row);
    void OnClickSortKind();
    void OnClickSortAscendingOrder();
    void OnClickScaleChange();
    COMPONENT(MaterialCollectionServantListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
    void SetSortButtonImage() override;
};
}
