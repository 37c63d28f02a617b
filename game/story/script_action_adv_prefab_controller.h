#pragma once
// Scenes with actors that a story shows in place of its own stage.
#include "game/common/base_mono_behaviour.h"

namespace game {
class ScriptActionAdvPrefabController : public BaseMonoBehaviour {
public:
    static std::string GetAssetName(const std::string& baseName) { return "ADV/" + baseName; }
    bool isSetup = false;
    bool IsGoNext() const;
    bool CheckGoNext(const std::string& actorName) const;
    void Pause(bool isPaused);
    void Release();
    COMPONENT(ScriptActionAdvPrefabController)
};
}
