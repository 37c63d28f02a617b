#include "game/party/party_organization_root_component.h"
#include "game/battle/data/battle_setup_info.h"
namespace game { FIELDS(PartyOrganizationRootComponent) }
