#pragma once
// The battle's scene: gets the rules, the director and the battle's music ready, and leads on to the story after the
// battle or to the hub.
#include "game/common/kinds/scene_list.h"
#include "game/common/scene_root_component.h"
#include "game/story/talk_script_info.h"

namespace engine {
class Texture;
}
namespace game {
class BattleData;
class BattleLogic;
class BattlePerformance;
class MissionNotifyPause;
struct BattleSetupInfo;
struct QuestPhaseEntity;

class BattleRootComponent : public SceneRootComponent {
public:
    using callBackBeginResume = std::function<void()>;
    Ptr<BattleData> data;
    Ptr<BattleLogic> logic;
    Ptr<BattlePerformance> perf;
    Ptr<GameObject> debugButton;                                   // only developers have it
    SceneList::Type nextscenetype = SceneList::Type::BattleScript; // tells the story after the battle

    using SceneRootComponent::beginResume;
    using SceneRootComponent::beginStartUp;
    void beginInitialize() override;
    void beginStartUp(const Ref<Record>& startData) override;
    void beginResume(const Ref<Record>& resumeData) override;
    void beginFinish() override; // however it is left, all that it has loaded goes
    void setCallbackBeginResume(callBackBeginResume func) { callbackBeginResumeFunc_ = std::move(func); }
    void endLoadIcon();
    void endQuest();
    void playAgain(Ref<BattleSetupInfo> setup); // ends this battle and leads to the next one of the quest
    // The music of every wave, each once; a boss may change it.
    std::vector<std::string> battleBgmNames() const;
    COMPONENT(BattleRootComponent)

private:
    Task LoadAsset(Ref<QuestPhaseEntity> phase);
    Task load(std::string name);
    Task prepareLooks();
    void goNextScene();
    void TransitionTerminalOrBattleScript(Ref<TalkScriptInfo> info);
    void tellStory(Ref<TalkScriptInfo> info);
    static void TerminalTransition(Ref<TalkScriptInfo> info);
    Ref<BattleSetupInfo> again_;
    callBackBeginResume callbackBeginResumeFunc_; // runs once
    std::vector<std::string> loaded_;             // entries, each with this as a user
    std::vector<Ptr<Texture>> looks_;
    std::shared_ptr<MissionNotifyPause> pause_; // news wait until the battle is over: they would lie over its panels
};
}
