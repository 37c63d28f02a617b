#include "game/common/android_util.h"
#include "engine/device/files.h"
#include "game/common/settings.h"
#include "game/net/wire/digest.h"

namespace game {
std::string AndroidUtil::GetDatFileSavePath() { return engine::files::dataFolder().string(); }
std::string AndroidUtil::GetOldPersistentDataPath() { return settings::text("app.oldDataFolder"); }
std::string AndroidUtil::ConvertFileNameIfNeed(const std::string& name) {
    return name.ends_with(".mp4") ? name : GetMd5String(name);
}
std::string AndroidUtil::GetMd5String(const std::string& name) {
    return name.empty() ? "" : wire::hex(wire::md5(name + settings::text("app.fileNameSalt")));
}
}
