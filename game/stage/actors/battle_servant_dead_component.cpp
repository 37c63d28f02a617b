/*
 * Looks up a shader's name in a comma-separated list of "from > to" pairs and returns the shader
 * named there, or else the caller's standard one.
 */
#include "game/stage/actors/battle_servant_dead_component.h"
#include "engine/scene/text_form.h"

namespace game {
FIELDS(BattleServantDeadComponent, replaceShaders, replaceChocoShaders)

static Shader* replaced(const std::string& listed, Shader* present, Shader* standard) {
    Shader* found = nullptr;
    split(listed, ',', [&](std::string_view entry) {
        auto arrow = entry.find('>');
        // The first entry that yields a shader wins. One without an arrow is passed over.
        if (found || !present || arrow == entry.npos || trim(entry.substr(0, arrow)) != present->name()) return;
        auto then = trim(entry.substr(arrow + 1));
        // A name that points to itself keeps the present shader, not the standard one.
        found = then == present->name() ? present : Shader::find(then).get();
    });
    return found ? found : standard;
}
Shader* BattleServantDeadComponent::getReplaceDeadShader(Shader* present, Shader* standard) const {
    return replaced(replaceShaders, present, standard);
}
Shader* BattleServantDeadComponent::getReplaceChocoShader(Shader* present, Shader* standard) const {
    return replaced(replaceChocoShaders, present, standard);
}
}
