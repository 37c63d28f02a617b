/*
 * Opens and closes a page's window and sends what happens on it to the state machine of the result
 * above it.
 */
#include "game/stage/results/result_page.h"
#include "engine/scene/graph.h"
#include "game/stage/results/battle_result_component.h"
#include "game/stage/windows/battle_window_component.h"

namespace game {
FIELDS(ResultPage, window)

BattleResultComponent& ResultPage::parentComp() const {
    auto found = gameObject().getAbove<BattleResultComponent>();
    if (!found) throwMissing("BattleResultComponent");
    return *found;
}
void ResultPage::tell(const std::string& event) const { parentComp().fsm->send(event); }
void ResultPage::begin(float time) {
    window->setInitData(BattleWindowComponent::ACTIONTYPE::ALPHA, time, false);
    gameObject().isActive(false);
}
void ResultPage::leave(std::function<void()> closed) {
    window->Close(whileAlive([this, closed] {
        gameObject().isActive(false);
        // Runs once the page is hidden but before the machine is told, so the caller's clearing up
        // is done when the next state begins.
        Call(closed);
        tell("END_PROC");
    }));
}
}
