#pragma once
// Tells what a quest has changed on the map, with a text that may be long.
#include "game/ui/common/text_label_scroll_dialog.h"

namespace game {
class QuestAfterActionDialog : public TextLabelScrollDialog {
public:
    void Open(const std::string& title, const std::string& message, Callback closeAction);
    COMPONENT(QuestAfterActionDialog)
};
}
