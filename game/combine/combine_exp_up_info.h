#pragma once
// What the player has to strengthen with: cards of experience, or of bonuses to ATK or HP, by class and rarity; in his
// box, in the storage, or in both.
#include "game/common/base_mono_behaviour.h"
#include "game/ui/list/list_view_sort.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class ServantClassIconComponent;
class ServantFaceIconComponent;
class UICommonButton;

class CombineExpUpClassInfo : public BaseMonoBehaviour { // those of one class, the rarest first
public:
    Wired<ServantClassIconComponent> classIconInfo;
    WiredList<ServantFaceIconComponent> expUpIconList{5};
    WiredList<Label> numLabelList{5};
    WiredList<Sprite> maskSpriteList{5}; // over those that he hasn't got
    struct MaterialData {
        int32_t svtId = 0, num = 0;
    };
    void Set(int32_t classId, const std::vector<MaterialData>& cards);
    COMPONENT(CombineExpUpClassInfo)
};

class CombineExpUpInfo : public BaseMonoBehaviour {
public:
    using Kind = ListViewSort::ExpUpDispKind;
    using Type = ListViewSort::ExpUpDispType;
    WiredList<CombineExpUpClassInfo> expUpClassInfoList{8};
    WiredList<UICommonButton> typeButtonList{3};
    Wired<UICommonButton> btnChange;
    Wired<Label> btnChangeLabel;

    // False, and hidden, when there are no such cards in the game. `changed` hears what the player wants to see.
    bool ExpUpInfoSet(Kind kind, Type type, std::function<void(Kind, Type)> changed);
    void OnClickLeft() { choose(Type::EXP_UP); }
    void OnClickCenter() { choose(Type::ATK_UP); }
    void OnClickRight() { choose(Type::HP_UP); }
    void OnClickChangeButton();
    COMPONENT(CombineExpUpInfo)

private:
    void choose(Type type);
    bool show();
    Kind nowKind{};
    Type nowType{};
    std::function<void(Kind, Type)> changeAction;
};
}
