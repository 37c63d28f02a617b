#pragma once
// Equipment by what its effects do: the part of the filter menu for it, and the question that lists ask.
#include "game/ui/list/list_view_sort.h"

namespace game {
class ServantFilterButtonControl;
class ServantFilterCategoryContainer;

struct ServantEquipEffectFilterController {
    // Whether one of a card's effect categories is switched on. While none is at all, or every one, lists don't ask.
    static bool IsMatchEffectCategory(const List<int32_t>& categoryIds, const ListViewSort& sort);
    static bool IsEveryCategoryOn(const ListViewSort& sort);
    static bool IsChangeFilterData(const ListViewSort& before, const ListViewSort& now);

    // The groups in their order, each made by the menu, which hears of every change.
    static void RefreshContainers(const Ref<ListViewSort>& sort,
                                  const std::function<ServantFilterCategoryContainer&()>& makeContainer,
                                  const std::function<void()>& onClickEvent,
                                  std::vector<Ptr<ServantFilterButtonControl>>& buttons);
};
}
