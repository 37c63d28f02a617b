#pragma once
// Tells what belongs to a quest: the opening of a war, the stories and short scenes before the battle, those after it,
// and the way back to the hub. It is entered with a TalkScriptInfo, which says where to begin, and walks on from step
// to step. Before each step the record is kept, so that a game that ends meanwhile goes on there.
//
//     MeridelSceneManager::changeScene(SceneList::Type::BattleScript, FadeType::BLACK, talkInfo);
#include "game/common/scene_root_component.h"
#include "game/story/talk_script_info.h"
#include <functional>

namespace game {
class BattleScriptRootComponent : public SceneRootComponent {
public:
    using Completion = std::function<void(const std::string& result)>;
    using QuestTalkPhase = game::QuestTalkPhase;
    using TalkType = game::TalkType;
    using TalkScriptInfo = game::TalkScriptInfo;

    ~BattleScriptRootComponent() override;
    void beginInitialize() override;
    void beginStartUp(const Ref<Record>& data) override;
    void beginResume(const Ref<Record>& data) override; // a short scene is over
    using SceneRootComponent::beginResume;
    using SceneRootComponent::beginStartUp;
    void StartScript();
    void ProcessBattleScripts(QuestTalkPhase phase);
    void ProceedToNextTalkPhase();
    void ProceedToNextTalkPhase(bool) { ProceedToNextTalkPhase(); }

    // ---- into the battle, also for scenes in which the player chooses his party last
    static void GoForBattle(const Ref<BattleSetupInfo>& setup);
    static void RequestBattleSetup(const Ref<BattleSetupInfo>& setup, Completion completion);
    static void EndRequestBattleSetup(const std::string& result);
    static bool StartBattle();

    void PlayStaffRoll(Callback then);
    void StartRessaPowerUpAction(Callback end);
    void TransitionTerminal();
    void TransitionTerminalSub();
    COMPONENT(BattleScriptRootComponent)

private:
    // the opening of a war
    void ChapterStart();
    void ChapterStartEffect();
    void ChapterStartQuest();
    void ChapterStartEffectQuest();
    void EndChapterStart();
    // before the battle
    void StartQuestStart();
    void StartBattleQuestStart();
    void StartScriptBefeoreBattleDemo();
    void StartDemoBeforeBattle();
    void StartScriptBeforeBattleAfterDemo();
    void EndBeforeBattleScript();
    void SaveNotMeets(); // this bad end has been seen
    // instead of a battle
    void RequestBattleSecnarioForNoneBattleQuest();
    void EndRequestBattleScenario(const std::string& result);
    void StartScriptNoBattleAfter();
    // after the battle
    void ChkCondHavingBranchQuest();
    void LoadPlayScenarioWithMap(Callback then);
    void StartScriptFinishBattle();
    void StartScriptFinishBattleEnd2(bool isExit);
    void StartDemoFinishBattle();
    void StartScriptFinishBattleAfterDemo();
    void ScriptFinishBattleAfterDemoEnd(bool isExit);
    void StartSecondDemoFinishBattle();

    Task StartMovie(Callback then);
    void startDemo(const std::string& demoInfo, bool battleBefore, bool isBefore);
    void keep();
    std::function<void(bool)> thenProceed();
    static void returnToHub(const TalkScriptInfo& talk);

    Ref<TalkScriptInfo> talkInfo;
    bool setEndRoll = false; // it is the last quest of the festival
};
}
