#pragma once
// The two areas of a member's place that a finger can tap or hold: the servant, and the equipment below it.
#include "engine/core/object.h"
#include "game/ui/list/ui_touch_press.h"

namespace game {
// The target has OnClickItem, OnLongPressItem, OnClickItemEquip and OnLongPressItemEquip, each with the suffix.
inline void bindTouches(GameObject& place, Component& target, const std::string& suffix = {}) {
    for (std::string area : {"", "Equip"}) {
        auto object = place.find("touch" + (area.empty() ? "Servant" : area));
        auto press = object ? object->get<UITouchPress>() : nullptr;
        if (!press) continue;
        press->onClick.add(&target, "OnClickItem" + area + suffix);
        press->onLongPress.add(&target, "OnLongPressItem" + area + suffix);
    }
}
}
