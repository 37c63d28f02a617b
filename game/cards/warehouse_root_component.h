#pragma once
// The scene of the two boxes, from which the player moves cards from one to the other. Whoever sends him here because
// his equipment no longer fits names that, and he sees it first.
#include "game/cards/cards_root_component.h"
#include "game/cards/warehouse_list_menu.h"

namespace game {

class WarehouseRootComponent : public CardsRootComponent {
public:
    Wired<WarehouseListMenu> warehouseListMenu;
    void beginStartUp(const Ref<Record>& data) override; // a SceneJumpInfo, or nothing
    using CardsRootComponent::beginStartUp;
    void Init() override;
    COMPONENT(WarehouseRootComponent)

protected:
    TitleInfoControl::TitleKind titleKind() const override { return TitleInfoControl::TitleKind::WAREHOUSE; }
    void OnClickBack() override { warehouseListMenu->OnClickBack(); }
    void Quit() override { warehouseListMenu->Init(); }

private:
    bool isAboutEquip = false;
};
}
