#pragma once
// An effect of a battle that ends by itself: after `endtime` seconds nothing new is born, `losttime` seconds later it
// goes back to the pool it came from, or is destroyed. One that loops stays until somebody takes it away.
//
//     ef_hit_special like=Battle/Effect/Hit colour=#ffd25a size=1.6
#include "engine/view/atlas.h"
#include "engine/view/label.h"
#include "engine/view/particles.h"
#include "engine/view/texture_widget.h"
#include "game/assets/asset_data.h"
#include "game/common/base_mono_behaviour.h"
#include <functional>

namespace game {
class UIStandFigureR;

class EffectComponent : public BaseMonoBehaviour {
public:
    float endtime = 5, losttime = 5;
    bool uieffect = false, loop = false, deleteInstantly = false;
    Ptr<Label> label;
    Ptr<TextureWidget> texture;
    std::string filename; // of the picture in a loaded entry

    void setLabel(const std::string& text);
    void setTexture(const std::string& path); // a built-in one
    void EndLoadAsset(const Ref<AssetData>& loadData);

    // A person in the effect, where its child "Texture" is. The callback comes once, also without a picture.
    void setFigure(int32_t svtId, int32_t limit, Callback callback);
    void replaceFigure(GameObject& figure); // one that stands somewhere else already
    UIStandFigureR* figure() const { return myStandFigure; }

    // The actor keeps the lasting effect of that buff back until this one ends. Its object is asked by name.
    void SetBattleActor(GameObject& actor, int32_t buffIconId);
    void StartActorBuffEffect();

    void OnSpawn();
    void update() override;
    COMPONENT(EffectComponent)

private:
    void placeFigure(UIStandFigureR* figure);
    GameObject* figurePlace();
    float totaltime = 0;
    Ptr<GameObject> battleActor;
    int32_t effectBuffIconId = 0;
    Ptr<UIStandFigureR> myStandFigure;
};

// Gives the particles and pictures below it a colour, a size and a pace, so that few shapes serve many effects.
class EffectLook : public Component {
public:
    static constexpr bool plainPart = true;
    Colour colour{1};
    float size = 1, pace = 1;
    bool comesFromAcross = false; // its right side is turned to the middle of the field, from where blows come
    Ptr<Atlas> atlas;             // with the shapes, which it keeps loaded
    void wake() override;
    void enable() override;
    COMPONENT(EffectLook)
};
}
