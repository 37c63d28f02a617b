#include "game/masterdata/tables/system/mission.h"

namespace game {
REFLECT(MissionEntity, id, comment, type, targetId, value, giftId, presentMessageId, startedAt, endedAt)
TABLE(MissionMaster)
}
