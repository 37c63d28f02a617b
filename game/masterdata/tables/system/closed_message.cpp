/*
 * Registers the message row's fields and names its table.
 */
#include "game/masterdata/tables/system/closed_message.h"

namespace game {
REFLECT(ClosedMessageEntity, id, message)
TABLE(ClosedMessageMaster, "mstClosedMessage")
}
