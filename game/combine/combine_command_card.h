#pragma once
// What the panels of command cards show: one of a servant's cards, and a command code with what it does.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class ExUITexture;
class ServantFaceIconComponent;
class SkillIconComponent;
struct UserCommandCodeEntity;
struct UserServantEntity;

class CombineCommandCardComponent : public BaseMonoBehaviour {
public:
    enum class Kind : int32_t { LOCK, UNLOCK_NOT_EQUIP, EQUIPED }; // its place for a command code
    Wired<GameObject> objectRoot, defaultSprite, selectedSprite;   // the card; in its place: there is none; around it
    Wired<GameObject> lockInfoObj;
    Wired<Sprite> typeSprite, codeSprite, rankSprite;
    Wired<ExUITexture> facetex;
    Wired<Label> powerUpCardValue, exceedableLabel;
    std::function<void()> touched;

    void SetCard(const UserServantEntity& owner, int32_t type); // with his face
    // The place holds a code's id, 0 when it is empty, and less when it is closed.
    void DispCommandCard(const UserServantEntity& owner, int32_t index, int64_t userCommandCodeId);
    void DispCommandCard(const UserServantEntity& owner, int32_t index); // with the code that is on it
    void SetRank(int32_t param, bool isThick = false);                   // the mark of one that was raised
    void SetPowerUpCardValue(int32_t param); // how far it was raised, and whether it can be raised further
    void SetCommandCardEnable(bool isEnable);
    void SetSelectedSprite(bool isActive);
    Kind NowKind() const { return kind; }
    void OnClickCard();
    COMPONENT(CombineCommandCardComponent)

private:
    Kind kind = Kind::LOCK;
};

class CombineCommandCardEquipmentComponent : public BaseMonoBehaviour {
public:
    Wired<ServantFaceIconComponent> icon;
    Wired<Label> statusInfoLabel; // "chosen", over a code that isn't on the card yet
    Ptr<SkillIconComponent> skillIcon;
    Ptr<Label> skillName, skillDetail;
    std::function<void()> clicked, held;

    void SetIcon(const Ref<UserCommandCodeEntity>& userCommandCode, bool isEquipedCommandCode = true);
    void wake() override;
    COMPONENT(CombineCommandCardEquipmentComponent)
};
}
