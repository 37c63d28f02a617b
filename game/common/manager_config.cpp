/*
 * Looks up two texts that differ between builds in the settings on each call; a missing one
 * throws.
 */
#include "game/common/manager_config.h"
#include "game/common/settings.h"

namespace game {
const std::string& ManagerConfig::AndroidPackageName() { return settings::text("app.packageName"); }
const std::string& ManagerConfig::DevelopGonggaoAddress() { return settings::text("app.announcementAddress"); }
}
