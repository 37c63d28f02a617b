#pragma once
// Leads through one growth: the panel's questions, one request, the show of what is used up, the result, and back to
// the panel with the same servant, unless he can grow no more there.
//
// The panel says what to ask, to send and to show (CombineMenuControl). What the server has answered is in the tables
// before anything is shown, so a show that breaks off loses nothing. From the request on nothing can be touched; that
// ends with this object's task, also when something fails.
#include "engine/core/task.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class CombineEffectComponent;
class CombineMenuControl;
class CombineRootComponent;
class SetRarityDialogControl;

class CombineGrowth : public BaseMonoBehaviour {
public:
    Wired<SetRarityDialogControl> exeCombineDlg;
    Wired<CombineEffectComponent> combineEffectInstance;
    Wired<GameObject> summonEffectRoot; // of whom an ascension has brought

    void ShowExeNoticeDlg(); // the panel's button
    void Begin();            // what else a panel offers
    bool IsGrowing() const { return isGrowing; }
    void wake() override;
    COMPONENT(CombineGrowth)

private:
    Task grow(Ptr<CombineMenuControl> panel);
    Task ask(Ptr<CombineMenuControl> panel);
    Task welcome(std::string reply);
    void block(bool on);
    void end(const Ptr<CombineMenuControl>& panel);
    Ptr<CombineRootComponent> root;
    bool isGrowing = false, isAgreed = false; // the second: to all that was asked
};
}
