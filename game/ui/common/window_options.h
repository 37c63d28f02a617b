#pragma once
// How a notice or a question looks, where it differs from the usual:
//
//     ui->OpenNotificationDialog("", message, closed, {.canMaskTouchClose = true});
#include "game/common/kinds/system_se_kind.h"
#include "game/ui/common/base_dialog.h"

namespace game {
struct NoticeOptions {
    std::string close;   // the button; empty: "close"
    int32_t depth = -1;  // of the window's panel; below 0 the layout's
    int32_t maxLine = 0; // 0: as many as there are
    int32_t titleSize = 0, fontSize = 0;
    bool isLineDraw = false; // between title and message
    bool canMaskTouchClose = false;
    SystemSeKind sound = SystemSeKind::CANCEL; // of the button
    float messageY = 14.7f, buttonY = -162;
};
struct QuestionOptions {
    std::string decide, cancel; // the buttons; empty: "yes" and "no"
    bool isDecideSe = false;    // "yes" sounds weighty
    Vec2 messageSize{700, 240};
    int32_t fontSize = 0;
    float windowY = 0, messageY = 15;
    int32_t spacingY = 0;
    bool canMaskTouchClose = false;
    BaseDialog::MaskType mask = BaseDialog::MaskType::CLEAR;
    int32_t depth = 0; // of the window's panel; 0: the layout's
};
}
