#include "game/ui/common/common_ui.h"
#include "game/assets/assets_info.h"
#include "game/assets/movie_file_merge.h"

namespace game {
FIELDS(CommonUI)

struct CommonUI::Own {};
CommonUI::CommonUI() : own_(std::make_unique<Own>()) {}
CommonUI::~CommonUI() = default;
void CommonUI::wake() { movieFileMerge_ = &gameObject().ensure<game::MovieFileMerge>(); }
void CommonUI::switchingAssetsInfo() {
    if (auto info = get<AssetsInfo>())
        info->isEnabled(!info->isEnabled());
    else
        gameObject().add<AssetsInfo>();
}
}
