#pragma once
// The commander on the enemies' side, whom some battles have: his face, and the command spells he has left. His voice is
// loaded with him.
#include "game/common/base_mono_behaviour.h"
#include "game/stage/effects/loaded_entry.h"

namespace engine {
class TextureWidget;
}
namespace game {
class BattleData;
class CommandSpellIconComponent;

class BattlePerformanceEnemyMst : public BaseMonoBehaviour {
public:
    Wired<GameObject> masterRoot;
    Ptr<CommandSpellIconComponent> commandSpellIcon;
    Ptr<TextureWidget> faceText;

    void Initialize(BattleData& indata);
    void loadData(); // of the wave that begins; nobody is shown in one without a commander
    bool IsLoading() const { return loadStat != loadState::NONE; }
    void updateCommandSpellIcon();
    void SetRootActive(bool status); // seen while the player uses his skills
    void destroyed() override;
    COMPONENT(BattlePerformanceEnemyMst)

private:
    enum class loadState : int32_t { NONE, VOICE, FACE };
    void loadMasterFace(int32_t mstFaceId);
    Task showFace(std::string name);
    void releaseMasterFace();
    void releaseMasterVoice();
    Ptr<BattleData> data;
    LoadedEntry faceAsset;
    std::string loadVoiceAsset; // what is held
    loadState loadStat = loadState::NONE;
};
}
