#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(CommonUI)

struct CommonUI::Own {};
CommonUI::CommonUI() : own_(std::make_unique<Own>()) {}
CommonUI::~CommonUI() = default;
void CommonUI::wake() {}
}
