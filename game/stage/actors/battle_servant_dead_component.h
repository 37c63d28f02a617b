#pragma once
// On a model whose parts dissolve, or turn to chocolate, in a way of their own: which shader takes the place of which.
#include "engine/view/material.h"

namespace game {
using namespace engine;

class BattleServantDeadComponent : public Component {
public:
    std::string replaceShaders, replaceChocoShaders; // "Present name > name then, …"
    // `standard` for all that aren't listed.
    Shader* getReplaceDeadShader(Shader* present, Shader* standard) const;
    Shader* getReplaceChocoShader(Shader* present, Shader* standard) const;
    COMPONENT(BattleServantDeadComponent)
};
}
