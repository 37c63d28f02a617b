#pragma once
// How an actor is seen: its shadow, its colours, as a shadow or of chocolate, shaking, or not at all.
#include "game/common/base_mono_behaviour.h"
#include "game/stage/effects/shake.h"

namespace engine {
class Renderer;
}
namespace game {
class BattleActorControl;

class ActorLooks : public BaseMonoBehaviour {
public:
    void takeLooks(); // after a new model: its renderers, its shown look, its shadow
    void release();

    // ---- the shadow
    void UpdateShadow(); // as the ground and the quest want it
    void ChangeShadowTexture(int32_t shadowId);
    void SetShadowColor(Colour colour); // 0,0,0,0: the ground's
    void ChangeShadowColor(Colour colour, float duration);
    void SetShadowSize(int32_t battleSize);
    void changeSpecialShadow(int32_t effectId); // instead of the flat one
    void changeShadowType(bool isNormal);
    GameObject* ShadowObj() const { return gameObject().child("Shadow"); }
    GameObject* SpecialShadowObj() const { return specialShadowObj; }

    // ---- its colours: what is multiplied, and what is added
    Colour GetMainColor() const;
    Colour GetAddColor() const;
    void SetMainColor(Colour col);
    void SetAddColor(Colour col);
    void SetMaterialWhite() { SetMainColor(Colour(1)); }
    void SetMaterialColor(Colour fadeColour, float alpha); // its usual look, then so much of the colour
    void AddChildNodesRenderer(GameObject* obj);           // a part that was put on
    void RemoveChildNodesRenderer(GameObject* obj);

    // ---- the rest
    bool isShadowServant() const;
    bool isChocoServant() const;
    void SetDispServant(bool isShadow, bool isChoco);
    GameObject* GetShadowSvtEffect() const { return shadowEffectObject; }
    void ShakePosition(float range_x, float range_y, float range_z, float tm); // full widths, for so many seconds
    void invisibleSvtModel(bool hideFlg);                                      // with its shadow and effects
    bool IsVisible() const;

    void update() override;
    COMPONENT(ActorLooks)

private:
    BattleActorControl& actor() const;
    void paint(const char* property, Colour colour);
    std::vector<Ptr<Renderer>> rendererArrayList;
    Ptr<GameObject> specialShadowObj, shadowEffectObject;
    Shake shake_;
};
}
