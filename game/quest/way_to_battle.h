#pragma once
// Which scene a quest opens on its way to the battle.
#include "engine/core/log.h"
#include "game/common/kinds/scene_list.h"

namespace game {
// Where somebody else's servant is borrowed. Until that scene stands, the party goes alone.
inline SceneList::Type sceneBeforeBattle() {
    notBuilt("FollowerRootComponent.beginInitialize");
    return SceneList::Type::PartyOrganization;
}
}
