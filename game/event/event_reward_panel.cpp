/*
 * Grows a list upwards: with by = 50 the list, its view and its bars become 50 taller and the
 * whole moves up 25, so a centred box keeps its lower edge; a negative value takes it back.
 */
#include "game/event/event_reward_panel.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
FIELDS(EventRewardPanel)

void EventRewardPanel::raise(ListViewManager& list, float by) {
    auto& o = list.gameObject();
    auto view = o.child("scrollView"), bar = o.child("scrollBar");
    for (auto part : {&o, view, bar, bar->child("Background")}) part->size.y += by;
    AddLocalPositionY(o, by / 2);
    for (auto part : o.children())
        if (part != view && part != bar) AddLocalPositionY(*part, -by / 2); // its filter stays below
}
}
