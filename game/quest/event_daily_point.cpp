/*
 * Names the fields by which the daily point records are read.
 */
#include "game/quest/event_daily_point.h"

namespace game {
REFLECT(EventPointBehavior, id, point, bgId, effectId, bgmId, svtId, limitCount, voiceIds)
REFLECT(EventDailyPoint, eventDailyPoint, eventPointBehavior)
}
