#pragma once
// Small parts that show one fact each: a class, how it stands against others, ascension, a card, a grade.
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/common/base_mono_behaviour.h"
#include "game/common/kinds/grade.h"
#include "game/masterdata/json_manager.h"

namespace game {
class ExUITexture;
class SkillIconComponent;
class UIIconLabel;
struct TreasureDvcInfo;

class ServantClassIconComponent : public Component {
public:
    Ptr<Sprite> iconSprite, nameSprite; // the first is the object's own when there is no other
    Ptr<Label> nameLabel;

    void Set(int32_t classId) { SetImage(classId, 2); }
    void Set(int32_t classId, int32_t rarity);
    void Set(int32_t svtId, int32_t limitCount, int32_t exceedCount);
    void SetWithClassOverWrite(int32_t svtId, int32_t limitCount, int32_t classId);
    void SetImage(int32_t classId, int32_t frameType);
    void SetColor(Colour col);
    void Clear();
    GameObject& build() override;
    COMPONENT(ServantClassIconComponent)
};

// Arrows: this class does more damage to the others, or they to it.
class ServantClassCompatibilityIconComponent : public Component {
public:
    enum class DispMode : int32_t { EDIT, LIST, SUPPORT, SUPPORT_GROUP, NONE };
    static constexpr int32_t ADVANTAGE_NONE = 0, ADVANTAGE_LARGE = 1, ADVANTAGE_SMALL = 2;
    Ptr<Sprite> upIconSprite, downIconSprite;

    void SetIcon(int32_t classId, const List<int32_t>& targetClassIds, DispMode dispMode);
    void Clear();
    GameObject& build() override;
    COMPONENT(ServantClassCompatibilityIconComponent)

private:
    void show(Sprite& arrow, const char* picture, float x, bool isSmall);
};

class LimitCountIconComponent : public BaseMonoBehaviour {
public:
    Ptr<GameObject> limitCountBase;
    WiredList<Sprite> limitCountSpriteList{4};

    void Set(int32_t limitCount, int32_t limitMax);
    void Set(const LimitCountIconComponent& other);
    void Clear();
    GameObject& build() override;
    COMPONENT(LimitCountIconComponent)
};

class ServantNpCommandCardComponent : public BaseMonoBehaviour {
public:
    Ptr<Sprite> cardSprite;
    void Set(const Ref<TreasureDvcInfo>& tdInfo);
    void SetHide() { Set(nullptr); }
    void Clear();
    GameObject& build() override;
    COMPONENT(ServantNpCommandCardComponent)
};

// The levels of the skills, and that of the treasure device right behind them.
class SkillListTreasureDeviceComponent : public BaseMonoBehaviour {
public:
    Wired<Label> skillLevelListLabel;
    Wired<UIIconLabel> treasureDeviceIconLabel; // below an object of its own, which moves
    int32_t normalRange = 68, treasureDeviceSpace = 10;

    void Set(const std::string& skillLevelListText, int32_t tdLv, int32_t tdStrengthStatus);
    void Clear();
    COMPONENT(SkillListTreasureDeviceComponent)
};

// One skill of a command code. The first one also shows the code.
class CommandCodeSkillInfo : public Component {
public:
    Ptr<Sprite> commandCodeIconBg, RaritySpr;
    Ptr<ExUITexture> CommandCodeIcon;
    Wired<SkillIconComponent> SkillIconComp;
    Ptr<GameObject> NameBg, DetailObj, Line;
    Ptr<Label> CommandCodeName;
    Wired<Label> SkillDetail;
    float DetailObjHeight = 25;

    void Set(int32_t commandCodeId, int32_t skillId, const std::string& skillName, const std::string& skillDetail,
             bool isFirst);
    COMPONENT(CommandCodeSkillInfo)
};

class UserGradeComponent : public Component {
public:
    Ptr<Sprite> usrGradeImg;
    void Set(Grade::Kind gradeKind);
    void SetImage(const std::string& spName);
    void SetImageLocal(const std::string& spName); // of the atlas that it has
    void SetGradeAlpha(float alpha);
    Vec2 GetGradeLocalSize() const;
    GameObject& build() override;
    COMPONENT(UserGradeComponent)
};

// The widget that a small part shows with: the one that the layout names or has on the object, else a new one.
template<class W> W* ownWidget(Component& part, const Ptr<W>& named) {
    return named ? named.get() : &part.gameObject().ensure<W>();
}
}
