#pragma once
// The effects on a story's stage, by layer.
#include <optional>
#include <string>

namespace game {
class ScriptManager;

// For the waits "effect", "backEffectStart" and the like; nothing for one that isn't about a layer.
std::optional<bool> isStageEffectBusy(ScriptManager& player, const std::string& waitType);
}
