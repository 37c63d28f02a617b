/*
 * Wraps the callback windows of CommonUI as awaitable answers.
 */
#include "game/ui/common/ask_player.h"
#include "game/ui/common/common_ui.h"

namespace game {
engine::Answer<bool> askPlayer(const std::string& title, const std::string& message, const QuestionOptions& options) {
    return engine::answer<bool>([&](auto tell) {
        auto ui = CommonUI::Instance();
        // The answer travels through the closing and is told from its callback, so the waiting
        // task can open another window without meeting this one.
        auto close = [ui, tell](bool isYes) { ui->CloseConfirmDialog([tell, isYes] { tell(isYes); }); };
        ui->OpenConfirmDialog(title, message, close, options);
    });
}
engine::Answer<engine::Told> tellPlayer(const std::string& title, const std::string& message,
                                        const NoticeOptions& options) {
    return engine::answer<engine::Told>(
        [&](auto tell) { CommonUI::Instance()->OpenNotificationDialog(title, message, tell, options); });
}
}
