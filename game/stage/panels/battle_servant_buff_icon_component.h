#pragma once
// A buff as an icon: grey until it is in effect, a flash when it comes to be.
#include "game/battle/battle_buff_data.h"
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Sprite;
}
namespace game {
class BattleServantBuffIconComponent : public BaseMonoBehaviour {
public:
    Wired<Sprite> iconSprite;
    Ptr<Sprite> backSprite;     // behind passive and framed ones
    std::string flashEffectObj; // a built-in template
    int32_t buffId = -1;

    void setIcon(int32_t buffId); // -1: hidden
    void setIcon(In<BattleBuffData::ShowBuffData> buff);
    void setImageId(int32_t iconId); // where no more than the picture is known; 0: hidden
    const Ref<BattleBuffData::ShowBuffData>& GetNowBuff() const { return nowBuff; }
    void UpdateActiveBuff(); // its colour
    void OnClick();          // with somebody's details open it is explained, else it is a part of its panel
    void wake() override;
    COMPONENT(BattleServantBuffIconComponent)

private:
    Ref<BattleBuffData::ShowBuffData> nowBuff;
    Ptr<GameObject> flashEffectObjInstance;
};
}
