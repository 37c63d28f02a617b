#pragma once
// The list of boards in the hub: chapters, events and quests.
#include "game/ui/list/list_view_manager.h"

namespace game {
class QuestBoardListViewManager : public ListViewManager {
public:
    static constexpr bool onePerScene = true;
    // NONE: nothing shows; VALID: without input; the others lead to INPUT or NONE.
    enum class InitMode : int32_t { NONE, VALID, INPUT, INTO, EXIT, FADE_IN, FADE_OUT };
    bool SetMode(InitMode mode, std::function<void()> end_act = {}, bool isFade = false); // the end is always told
    InitMode GetInitMode() const { return initMode; }
    void SetupDisp(); // draws the rows anew
    bool IsSliding() const { return mIsDoing_Slide; }
    COMPONENT(QuestBoardListViewManager)

private:
    InitMode initMode = InitMode::NONE;
    bool mIsDoing_Slide = false;
};
}
