#pragma once
// The filters by the groups in which menus offer them. A row passes a group when none of its filters is on, or all, or
// one that is on fits it.
#include "game/ui/list/list_view_sort.h"

namespace game {
struct FilterKindList {
    using Kinds = List<ListViewSort::FilterKind>;
    static const Kinds AllFilterKindList, ClassFilterKindList, NpTypeFilterKindList, NpEffectFilterKindList,
        ServantTypeFilterKindList, CombineBaseServantFilterKindList, CombineMaterialFilterKindList,
        CollectionStateFilterKindList, RarityFilterKindList, ServantCostumeFilterKind,
        MaterialServantCostumeFilterKindList;
};
}
