/*
 * Draws a box of text in each frame from static values: whoever runs the battle sets them without
 * knowing the component, and two instances would show the same.
 */
#include "game/debug/motion_info.h"
#include "engine/view/debug_overlay.h"
#include "engine/view/screen.h"
#include "game/battle/battle_action_data.h"
#include "game/common/format_text.h"
#include "game/common/kinds/battle_command.h"

namespace game {
FIELDS(MotionInfo, show, y, width, height)

void MotionInfo::SetActionData(const Ref<BattleActionData>& _actionData, const std::string& _svtName) {
    actionData = _actionData;
    svtName = _svtName;
}
std::string MotionInfo::GetTypeName(int32_t type) {
    switch (BattleCommand::getType(type)) {
    case BattleCommand::TYPE::ARTS: return "Arts";
    case BattleCommand::TYPE::BUSTER: return "Buster";
    case BattleCommand::TYPE::QUICK: return "Quick";
    case BattleCommand::TYPE::ADDATTACK: return "Extra";
    // A type without a card name is shown as its number.
    default: return std::to_string(type);
    }
}
std::string MotionInfo::text() {
    int32_t motion = 0;
    std::string card;
    if (actionData) {
        motion = actionData->motionId;
        // The command's type goes first; only when it is -1 does the action's own type name the
        // card.
        card = GetTypeName(actionData->commandType == -1 ? actionData->type : actionData->commandType);
    }
    return formatText("\n【名前】\n{0}\n\n【モーションID】\n{1}\n\n【ヒット数】\n{2}\n\n【カード属性】\n{3}", svtName,
                      motion, hitNum, card);
}
void MotionInfo::update() {
    if (!show) return;
    // On a screen 1280 pixels wide, a box of 220 begins at 1060.
    float x = float(Screen::width()) - width;
    DebugOverlay::box(x, y, width, height);
    DebugOverlay::text(x, y, width, height, text());
}
}
