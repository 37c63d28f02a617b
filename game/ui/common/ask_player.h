#pragma once
// A question or a notice to the player, written as a value in a task:
//
//     if (!co_await askPlayer({}, text("MYROOM_TITLE_CONFIRM"))) co_return;
//     co_await tellPlayer({}, text("FRIEND_NO_SEARCH_MESSAGE"), {.canMaskTouchClose = true});
//
// Both go on when the window has closed again. Several of them are shown one after the other.
#include "engine/core/answer.h"
#include "game/ui/common/window_options.h"

namespace game {
engine::Answer<bool> askPlayer(const std::string& title, const std::string& message,
                               const QuestionOptions& options = {});
engine::Answer<engine::Told> tellPlayer(const std::string& title, const std::string& message,
                                        const NoticeOptions& options = {});
}
