/*
 * Declares a dialog on top of ListSortMenu that sets the filters of a card list. Open takes the
 * kind of list, its ListViewSort and a callback. The buttons for clearing and resetting both end
 * in switchAll, and the base class's wake, isChanged and store are overridden for the filters.
 */
#pragma once
// Which rows a list of servants, equipment or command codes shows.
#include "game/cards/filter_kind_list.h"
#include "game/cards/list_sort_menu.h"
#include "game/common/any_kind.h"

namespace engine {
class ProgressBar;
class ScrollView;
}
namespace game {
class ListViewManager;
class ServantFilterButtonControl;
class ServantFilterCategoryContainer;

class ServantFilterSelectMenu : public ListSortMenu {
public:
    // ServantListViewManager opens its lists with SERVANT_KEEP for servants, SERVANT_EQUIP for
    // equipment and COMMANDCODE for command codes.
    enum class Kind : int32_t {
        SERVANT_KEEP,
        SERVANT,
        SERVANT_BASE,
        SERVANT_MATERIAL,
        SERVANT_COSTUME,
        SERVANT_EQUIP,
        COMMANDCODE
    };
    Wired<Label> warningLabel, clearLabel, initializeLabel;
    Wired<UICommonButton> clearButton, initializeButton;
    Wired<ScrollView> scrollView;
    Wired<ProgressBar> scrollBar;
    Wired<GameObject> listParent;

    // With the list that it is about, it refuses filters that leave no equipment in it.
    void Open(Kind kind, const Ref<ListViewSort>& sort, ListViewManager* listViewManager, CallbackFunc callback);
    // Clearing and resetting are one operation with opposite values, so a change in switchAll
    // touches both buttons.
    void OnClickClear() { switchAll(false); }
    void OnClickInitialize() { switchAll(true); }
    void wake() override;
    COMPONENT(ServantFilterSelectMenu)

    static Ref<ListViewSort> GetServantFilterInfo();

protected:
    bool isChanged() const override;
    void store() override;

private:
    void makeCategories();
    ServantFilterCategoryContainer& makeCategory();
    void switchAll(bool isOn);
    void refresh();
    void CheckMatchItemAndDisplayInfo();

    Kind kind{};
    Ptr<ListViewManager> listViewManager;
    std::vector<Ptr<ServantFilterCategoryContainer>> categoryContainerList;
    std::vector<Ptr<ServantFilterButtonControl>> useFilterButtonList;
    FilterKindList::Kinds useFilterKindList;
};
}
