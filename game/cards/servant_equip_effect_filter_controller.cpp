/*
 * Links the effect categories of the master table with their switches in a ListViewSort. The three
 * questions read those switches, two of them by walking the whole table. RefreshContainers builds
 * the buttons that flip them, and hands the buttons back so that the owner can repaint them after
 * a change.
 */
#include "game/cards/servant_equip_effect_filter_controller.h"
#include "game/cards/servant_filter_category_container.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/function_category.h"

namespace game {
using Group = FunctionCategoryEntity::GroupType;
static FunctionCategoryMaster& categories() { return table<FunctionCategoryMaster>(); }

// One switched-on category is enough. A card without a list of ids never matches.
bool ServantEquipEffectFilterController::IsMatchEffectCategory(const List<int32_t>& ids, const ListViewSort& sort) {
    return ids && std::ranges::any_of(ids, [&](int32_t id) { return sort.GetSvtEquipEffectFilter(id); });
}
// An empty table counts as everything on, since no row contradicts it.
bool ServantEquipEffectFilterController::IsEveryCategoryOn(const ListViewSort& sort) {
    for (auto& row : categories().rows())
        if (!sort.GetSvtEquipEffectFilter(row.id)) return false;
    return true;
}
// Compares category by category and stops at the first difference: if only category 2 was switched
// on since, the answer is true at its row.
bool ServantEquipEffectFilterController::IsChangeFilterData(const ListViewSort& before, const ListViewSort& now) {
    for (auto& row : categories().rows())
        if (before.GetSvtEquipEffectFilter(row.id) != now.GetSvtEquipEffectFilter(row.id)) return true;
    return false;
}
void ServantEquipEffectFilterController::RefreshContainers(
    const Ref<ListViewSort>& sort, const std::function<ServantFilterCategoryContainer&()>& makeContainer,
    const std::function<void()>& onClickEvent, std::vector<Ptr<ServantFilterButtonControl>>& buttons) {
    const std::pair<Group, const char*> groups[] = {{Group::ATTACK, "ATTACK"},
                                                    {Group::DEFENCE, "DEFENCE"},
                                                    {Group::STATUS_EFFECT, "STATUS_EFFECT"},
                                                    {Group::OTHER, "OTHER"}};
    for (auto& [group, name] : groups) {
        auto found = categories().GetEntitiesByGroupType(group);
        // Copied so that sorting doesn't disturb what the master returned. The sort is stable, so
        // display numbers 3, 1, 1 become 1, 1, 3 with the two equal rows in the order they were
        // found.
        std::vector<Ref<FunctionCategoryEntity>> rows(found.begin(), found.end());
        std::ranges::stable_sort(rows, {}, [](auto& row) { return row->dispNo; });
        auto& container = makeContainer();
        container.Init(text("SERVANT_EQUIP_EFFECT_FILTER_TITLE") + "：" +
                       text(std::string("SERVANT_EQUIP_EFFECT_FILTER_GROUP_") + name));
        for (auto& row : rows) {
            auto& button = container.add();
            int32_t id = row->id;
            // The buttons outlive this call, so their functions hold sort, id and onClickEvent by
            // value. A tap flips the switch before it reports, so the listener already sees the
            // new state; repainting is left to that listener.
            button.Init(
                row->name, [sort, id] { return sort->GetSvtEquipEffectFilter(id); },
                [sort, id, onClickEvent] {
                    sort->SwitchSvtEquipEffectFilter(id);
                    onClickEvent();
                });
            buttons.push_back(&button);
        }
        // After the buttons, because the height comes from their number, and before the next
        // makeContainer, which may place its group by that height. The dividing line stays on, so
        // another group is expected below.
        container.Layout(false);
    }
}
}
