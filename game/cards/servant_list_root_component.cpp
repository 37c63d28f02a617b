/*
 * Opens the card menu on Init and leaves with its answer, true only for SERVANT_QUEST.
 */
#include "game/cards/servant_list_root_component.h"

namespace game {
FIELDS(ServantListRootComponent, charaGraphListMenu)

void ServantListRootComponent::Init() {
    charaGraphListMenu->Open([this](auto result) { leave(result == CharaGraphListMenu::ResultKind::SERVANT_QUEST); });
}
}
