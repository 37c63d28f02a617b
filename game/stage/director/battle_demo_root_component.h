#pragma once
// A short battle scene inside a story: somebody plays his treasure device on a battle's ground, with up to three people
// on either side, music and a line of text. Then the scene below goes on; nothing that is missing keeps the player
// here.
//
// What it shows is a text of the bundle "Demo" (ScriptManager::LoadBattleStartGameDemo finds it):
//
//     {"Player1": "100100:1", "Enemy1": "990100:0", "Bg": 10100, "BgType": 1, "Bgm": "BGM_BATTLE_1",
//      "Sequence": 100100, "Sound1": "Battle", "Text1": "……"}
#include "game/battle/data/battle_setup_info.h"
#include "game/common/scene_root_component.h"

namespace engine {
class Label;
}
namespace game {
class BattlePerformance;

class BattleDemoRootComponent : public SceneRootComponent {
public:
    static constexpr float BGM_FADEOUT_TIME = 1;
    Wired<BattlePerformance> performance;
    Wired<Label> talkText;

    using SceneRootComponent::beginStartUp;
    void beginInitialize() override;
    void beginStartUp(const Ref<Record>& data) override; // a BattleSetupInfo
    COMPONENT(BattleDemoRootComponent)

private:
    struct Actor {
        int32_t svtId, limitCount;
    };
    struct Scene {
        explicit Scene(const std::string& demoInfo);
        std::vector<Actor> sides[2]; // players, enemies
        std::vector<std::string> sounds;
        std::string text, music;
        int32_t ground = 0, groundType = 0, device = 0, field = 0;
        bool isRehearsal = false; // for developers, who choose themselves what they see
    };
    Task play(std::string demoInfo);
    Task prepare(Scene scene);
    void enter(const Scene& scene);
    Task leave();
    void goOn(); // with what the quest tells next, when this scene lies on no other
    void GoToBattleStartTalk();
    void GoToBattleEndTalk();
    void GoToTerminal();
    Ref<BattleSetupInfo> battleSetupInfo;
    std::vector<std::string> loaded, loadedSounds;
};
}
