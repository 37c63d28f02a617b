#pragma once
// One text that shows for a moment over the battle: what is done, said or reached.
#include "game/battle/types.h"
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class BattleCommandComponent;
class BattleServantData;

class BattleInfoMessageComponent : public BaseMonoBehaviour {
public:
    WiredList<Label> textLabel{0}; // the main text, and maybe a second one
    Ptr<Sprite> itemSprite;
    Ptr<BattleCommandComponent> battleCommand; // the card that strikes
    void setText(const std::string& str, const std::string& str2 = {});
    void setSkillText(const std::string& str, int32_t skillLevel);
    void setCommandObject(const BattleCommandComponent& command, In<BattleServantData> target); // shows the same
    void setItemSprite(int32_t imageId, bool useSelfAtlas = false);
    void wake() override;
    COMPONENT(BattleInfoMessageComponent)
};
}
