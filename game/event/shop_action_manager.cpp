/*
 * Plays the VOICE actions of a purchase one at a time in a named task, waiting for play to call
 * back after each, and then runs end.
 */
#include "game/event/shop_action_manager.h"
#include "engine/core/answer.h"

namespace game {
FIELDS(ShopActionManager)

using Type = ActionType::Type;

void ShopActionManager::SetShopAction(Actions actions, Callback end) {
    Quit();
    run(ExecutionShopAction(std::move(actions), std::move(end)), "actions");
}
void ShopActionManager::Quit() {
    stop("actions");
    // A stopped task doesn't get to clear this itself.
    isVoiceWaiting = false;
}
Task ShopActionManager::ExecutionShopAction(Actions actions, Callback end) {
    for (size_t i = 0; i < actions.size(); ++i) {
        if (actions[i]->GetActionType() != Type::VOICE) continue; // the others belong to missions
        // Holds for this line alone, and only if WAIT_VOICE comes directly after it.
        isVoiceWaiting = i + 1 < actions.size() && actions[i + 1]->GetActionType() == Type::WAIT_VOICE;
        co_await answer<Told>([&](auto tell) { play(*actions[i], tell); });
        isVoiceWaiting = false;
    }
    end();
}
}
