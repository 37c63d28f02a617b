/*
 * Opens the scrolling text dialog through its base class, then gives closing it the decide sound.
 */
#include "game/hub/quest_after_action_dialog.h"

namespace game {
FIELDS(QuestAfterActionDialog)

void QuestAfterActionDialog::Open(const std::string& title, const std::string& message, Callback closeAction) {
    TextLabelScrollDialog::Open(title, message, std::move(closeAction));
    SetCloseSE(SystemSeKind::DECIDE); // the story goes on
}
}
