#pragma once
// Parts of effects that look like whoever acts: his mirror images, his statue, what he throws in his own shape.
//
//     Likeness BattleEffectChangeTexture sourceServantId=800100 targetRendererList=body
//       body CutOutFigure picture=blank cut=cut show=body
//
// The effect brings the meshes, and he the looks: what he wears now, and whether he is a shadow or of chocolate.
// Without him it stays as its template is.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Renderer;
class SkinnedMeshRenderer;
}
namespace game {
class BattleActorControl;

class BattleChangeSpecialShader : public Component { // whether he is a shadow or of chocolate
public:
    int32_t sourceServantId = 0;
    bool isCheckUniqueId = true; // else the first of that servant on the field, on whichever side
    WiredList<Renderer> targetRendererList;
    bool isNPEffect = false; // of a treasure device: takes who plays it, by itself
    bool isCreateShadowAura = false;
    std::string shadowAuraNodeName; // of his model; the effect itself has the aura when he lacks it
    void SetTargetId(int32_t uniqueId) { targetId = uniqueId; }
    virtual void Execute(); // before it is shown
    void start() override;
    void destroyed() override;
    COMPONENT(BattleChangeSpecialShader)

protected:
    BattleActorControl* GetModelBattleActor() const;
    void ChangeShader(const BattleActorControl& actor);

private:
    std::vector<SkinnedMeshRenderer*> bodies() const;
    int32_t targetId = 0;
    Ptr<GameObject> aura_; // also when it hangs on him, it goes with the effect
};

class BattleEffectChangeTexture : public BattleChangeSpecialShader { // and what he wears
public:
    std::string searchMeshWord = "body_level"; // in the name of his body
    void Execute() override;
    COMPONENT(BattleEffectChangeTexture)
};
}
