// Conditions on tables that don't exist yet: never met. Whoever builds such a table moves its questions to
// the file beside this one that fits.
#include "engine/core/log.h"
#include "game/common/conditions/cond_type.h"

namespace game {
static int32_t pending(const char* question) {
    engine::notBuilt(std::string("CondType.") + question);
    return 0;
}
bool CondType::IsQuestAvailable(int32_t) { return pending("IsQuestAvailable"); }
bool CondType::IsDownloadedMovie(int32_t, int32_t) { return pending("IsDownloadedMovie"); }
bool CondType::IsVoicePlayCount(int32_t, int32_t) { return pending("IsVoicePlayCount"); }
}
