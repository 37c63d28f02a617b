#pragma once
// A short notice with the icon of what the cleared part of a quest gave. It plays its clip once, then reports.
#include "game/common/ui/state_manager.h"
#include "game/ui/common/base_dialog.h"

namespace engine {
class ClipPlayer;
}

namespace game {
class QuestPhaseRewardComponent : public Component {
public:
    enum class STATE : int32_t { NONE, PLAY, SIZEOF };
    std::string DISP_SE = "qev79";

    QuestPhaseRewardComponent();
    void wake() override;
    void update() override { mFSM_.update(); }
    void Init();                  // stands still on its first frame
    void Open(Callback callback); // of the last quest's result; without rewards the callback runs at once
    void show(int32_t itemImageId, Callback callback);
    Task Play(Callback end_act);
    STATE GetState() const { return STATE(mFSM_.getState()); }
    void SetState(STATE state) { mFSM_.setState(state); }
    COMPONENT(QuestPhaseRewardComponent)

private:
    struct StatePlay;
    CStateManager<QuestPhaseRewardComponent> mFSM_;
    Callback mEndAct_;
    Ptr<ClipPlayer> mAnimation_;
};
}
