#pragma once
// The hub's list: chapters and events, the quests of a place, and folders of them. Its order of steps is a graph on the
// same object, which calls operations here by name and hears events.
//
// Before the list appears, what the last quest earned is shown; when it is there, the hub's notices.
#include "game/hub/quest_clear_chain.h"

namespace engine {
class StateMachine;
}
namespace game {
class ListViewObject;
class QuestAfterActionDialog;
class QuestBoardListViewManager;
class TerminalSceneComponent;

class ScrTerminalListTop : public QuestClearChain {
public:
    static constexpr bool onePerScene = true;

    // ---- the graph; without one events are lost and values are 0
    StateMachine* mfGetMyFsmP();
    std::string stateName(); // of its present state
    void mfCallFsmEvent(const std::string& eventName) override;
    void mfSetFsmValueInt(const std::string& keyName, int32_t value);
    int32_t mfGetFsmValueInt(const std::string& keyName);
    void mfSetFsmValueStr(const std::string& keyName, const std::string& value) override;

    // ---- called by it
    void mcbfAreaInit(); // shows what the last quest earned, then the hub: evGO_EVENT
    void mcbfAreaWait(); // the list of chapters
    void PlayOpeningMovie();

    void StartScene() override;
    void StartSceneFadeIn();
    void SelectedQuest(); // starts the quest that the hub has chosen
    bool isShowingFolder() const { return false; }
    std::string GetShowingFolderBGM() const { return {}; }
    void SetQuestClickAct(Callback act) { mQuestClickAct = std::move(act); } // as the next quest begins, once
    ListViewObject* GetFocusQuest() const;                                   // the first row
    QuestBoardListViewManager* GetQuestBoardListViewManager() const { return mQuestBoardListViewManager; }
    void ShowingInfoAllOff();
    void InfoSettedUp(int32_t itemIndex);
    void ReleaseAsset();

    Wired<TerminalSceneComponent> mTerminalScene;
    Wired<QuestBoardListViewManager> mQuestBoardListViewManager;
    Wired<GameObject> mActionBgColl; // swallows touches
    Ptr<QuestAfterActionDialog> questAfterDialog;
    COMPONENT(ScrTerminalListTop)

private:
    void StartSceneFadeIn_End();
    void ResetTerminalParams();
    Ptr<StateMachine> mTargetFsm;
    Callback mQuestClickAct;
};
}
