#pragma once
// The window beside the hub's boards that tells what a quest gives and who is fought. The party's check before a quest
// shows it too, with ways of its own to open and close it.
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/common/base_mono_behaviour.h"
#include <functional>

namespace game {
class QuestInformationListViewManager;
struct QuestEntity;

class QuestInformationComponent : public BaseMonoBehaviour {
public:
    static constexpr bool onePerScene = true;
    enum class DisplayScene : int32_t { NONE, TERMINAL, PARTY_CHECK };
    enum class TabStatus : int32_t { REWARD, ENEMY };
    static constexpr float BASE_X = -254, FRAME_OUT_POS_X = -774, BAR_BASE_OFFSET = -1;
    static constexpr float FRAME_IN_OUT_MV_SPD_TIME = 0.4f;

    // False: there is nothing to show.
    bool Setup(int32_t questId, DisplayScene displayScene, Callback customOpen = {}, Callback customClose = {});
    void Open();
    // If the player had left it open.
    bool AutoOpen(int32_t questId, DisplayScene displayScene, Callback customOpen = {}, Callback customClose = {});
    void Close();
    void CloseWindow(bool isPlaySe);                  // as the player does: it doesn't come back by itself
    int32_t Showing() const { return settedQuestId; } // the quest; -1: none
    bool isMoving() const { return mIsMovingFrameInOut; }
    bool isListBuilding() const;
    void SetResetReady(bool onOff);
    static bool IsDisplayQuestInformation(int32_t questId); // the quest has something to tell
    static bool IsDisplayQuestInformation(const Ref<QuestEntity>& quest);
    bool FrameIn(bool isForce) { return FrameInOut(true, isForce); } // true: it is on its way
    bool FrameOut(bool isForce) { return FrameInOut(false, isForce); }

    void OnClickTabL() { openTab(TabStatus::REWARD); }
    void OnClickTabR() { openTab(TabStatus::ENEMY); }
    void OnClickClose() { CloseWindow(true); }

    Wired<QuestInformationListViewManager> listManager;
    Wired<GameObject> window, titleBarInfo, maskObj;
    Wired<Label> tabInfoLabel, titleBarInfoLabel;
    Wired<Sprite> baseListTabSp, tabLsprite, tabRsprite;

    void lateUpdate() override;
    void disable() override;
    COMPONENT(QuestInformationComponent)

private:
    bool FrameInOut(bool isFrameIn, bool isForce);
    void place(float x);
    bool fill();
    void openTab(TabStatus tab);
    void endSlide(float x);
    void nameWayOut(bool isOpen);

    int32_t settedQuestId = -1;
    bool mIsMovingFrameInOut = false, mIsLetAutoOpen = false, mSetUpOnUpdate = false;
    TabStatus TabOpened = TabStatus::REWARD;
    DisplayScene displayScene = DisplayScene::NONE;
    Callback customOpen, customClose;
};
}
