#pragma once
// By what a list of servants, equipment or command codes is sorted. The order itself is the list's own button.
#include "game/cards/list_sort_menu.h"
#include "game/common/any_kind.h"
#include "game/masterdata/tables/event/event_tutorial.h"

namespace game {
class ServantSortSelectMenu : public ListSortMenu {
public:
    enum class Kind : int32_t {
        SERVANT_COMBINE_BASE_SELECT,
        SERVANT_COMBINE_SELECT,
        SERVANT_COMBINE_EQUIP_SELECT,
        SERVANT_NORMAL_SELECT,
        SERVANT_EQUIP_NORMAL_SELECT,
        SERVANT_COSTUME_BASE_SELECT,
        COMMAND_CODE_SELECT,
        SERVANT_RECOVERY_FATIGUE
    };
    using SortKind = ListViewSort::SortKind;
    static constexpr int32_t SortButtonColumnCount = 4;
    static constexpr Vec2 SortButtonSpace{10, 5};

    WiredList<UICommonButton> sortButtonList{13};
    Wired<GameObject> smartSortObject, choiceSortObject;
    Wired<Label> smartSortLabel, smartSortDetail, choiceSortLabel, choiceSortDetail;
    Wired<UICommonButton> smartSortButton, choiceSortButton, helpButton;

    // Without a state it is about the one that screens without their own share.
    void Open(Kind kind, const Ref<ListViewSort>& sort, bool isChoiceReverse, CallbackFunc callback);
    void OnClickSmartSort();
    void OnClickChoiceSort();
    void OnClickHelp();
    void wake() override;
    COMPONENT(ServantSortSelectMenu)

    static Ref<ListViewSort> GetServantSortInfo();
    static Ref<ListViewSort> GetServantEquipSortInfo();

protected:
    bool isChanged() const override;

private:
    void chooseSort(size_t button);
    void layOut();
    void refresh();
    EventTutorialMaster::OpenType tutorial() const;
    void showHelp(EventTutorialMaster::Rows pages, size_t next);

    Kind kind{};
    std::vector<SortKind> offered; // by button
};
}
