/*
 * Gives the Server component its field list, which is empty.
 */
#include "game/net/network_override_asset.h"

namespace game::NetworkOverrideAsset {
FIELDS(Server)
}
