/*
 * Opens the menu of the two boxes on the tab that the scene jump asked for, and leaves the scene
 * with the menu's result.
 */
#include "game/cards/warehouse_root_component.h"
#include "game/common/scene_jump_info.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event.h"

namespace game {
FIELDS(WarehouseRootComponent, warehouseListMenu)

void WarehouseRootComponent::beginStartUp(const Ref<Record>& data) {
    auto jump = dynamic_cast<SceneJumpInfo*>(data.get());
    isAboutEquip = jump && jump->Name == "ServantEquipList";
    CardsRootComponent::beginStartUp();
}
void WarehouseRootComponent::Init() {
    using Tab = WarehouseListMenu::TabKind;
    auto events = make<EventUpValSetupInfo>(table<EventMaster>().GetEventValUpEventIdList(false), false);
    // The flag is spent here, so another Init without a new jump starts with the servants.
    auto tab = std::exchange(isAboutEquip, false) ? Tab::SERVANT_EQUIP : Tab::SERVANT;
    warehouseListMenu->Open(tab, events,
                            [this](auto result) { leave(result == WarehouseListMenu::ResultKind::SERVANT_QUEST); });
}
}
