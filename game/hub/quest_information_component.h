#pragma once
// The window beside the hub's boards that tells what a quest gives and who is fought.
#include "game/common/base_mono_behaviour.h"

namespace game {
class QuestInformationComponent : public BaseMonoBehaviour {
public:
    static constexpr bool onePerScene = true;
    enum class DisplayScene : int32_t { NONE, TERMINAL, PARTY_CHECK };
    bool Setup(int32_t questId, DisplayScene displayScene); // false: there is nothing to show
    void Open();
    bool AutoOpen(int32_t questId, DisplayScene displayScene); // if the player had left it open
    void Close();
    void CloseWindow(bool isPlaySe);                  // as the player does: it doesn't come back by itself
    int32_t Showing() const { return settedQuestId; } // the quest; -1: none
    bool isMoving() const { return mIsMovingFrameInOut; }
    bool isListBuilding() const;
    void SetResetReady(bool onOff);
    static bool IsDisplayQuestInformation(int32_t questId); // the quest has something to tell
    COMPONENT(QuestInformationComponent)

private:
    int32_t settedQuestId = -1;
    bool mIsMovingFrameInOut = false;
};
}
