#pragma once
// What is added to a command card: its command code and how long that recharges, what raised the card, a changed type,
// whether it is fixed in the hand, and an arrow that tells what it does to the present target.
//
// A card with several lasting changes shows one after the other, each for three seconds.
#include "game/battle/battle_buff_data.h"
#include "game/stage/cards/battle_command_component.h"

namespace engine {
class Atlas;
}
namespace game {
class CardMarkers : public BaseMonoBehaviour {
public:
    enum class ADDOBJECT_TYPE : int32_t { ARROW_RESIST, ARROW_WEAK, MAX };
    enum class ARROW_POS_TYPE : int32_t { NOMAL, CODE, SUPPORT_CODE };
    enum class CODE_POS_TYPE : int32_t { NOMAL, SUPPORT_CODE };
    static constexpr float CARD_BUFF_ICON_ALPHA_ANIM_RATE = 0.5f, CARD_BUFF_ICON_ALPHA_ANIM_INTERVAL = 3;
    struct CardBuffData {
        BuffList::TYPE buffType;
        int32_t restTurn, addOrder;
    };
    Ptr<GameObject> codeObject;
    Ptr<TextureWidget> codeTexture;
    Ptr<Sprite> codeSprite, LockInfo, powerUpCardIcon, nowTreasureDeviceTypeImage, specialCardBuffIcon;
    Ptr<Label> chargeTurnLabel, remainingTurnLabel, powerUpCardValue, restTreasureDeviceChangeTurnLabel,
        specialCardBuffTurn;
    WiredList<GameObject> stateArrowPoints{0}, stateCodePoints{0};
    Ptr<Atlas> commandAtlas; // what cards are made of; stays loaded with them

    // ---- command codes
    void SetCommandCodeMode(bool isTextureMode) { isCodeTextureView = isTextureMode; }
    void SetCommandCodeView(int32_t commandCodeId);     // below 0: none
    void SetCommandCodeView(int64_t userCommandCodeId); // one of the player's own
    void SetCommandCodeActive(Colour colour, bool isFirst);
    void SetLabelActive(bool active);
    void setCodeColour(Colour colour);

    // ---- raised cards, changed devices, locks
    void SetPowerUpCardValue(int32_t powerUpValue);
    void SetPowerUpCardIcon(int32_t powerUpValue, bool isBright);
    void HidePowerUpValueLabelActive(bool isCommandCardUnderIcon);
    void UpdateTDTypeChange(bool isForceHide);
    void SetTreasureDeviceTypeChange(bool active, int32_t turn);
    void SetLockInfo(bool isLock);

    // ---- cards that are fixed in the hand, or of another type for a while
    void SetFixedCommandCardBuff(bool active, int32_t turn, int32_t addOrder);
    void SetCommandCardTypeChange(bool active, int32_t turn, int32_t addOrder);
    void SetCardBuffAlphaAnimFlag(bool active);
    void ResetCardBuffIconAlphaAnim();
    void UpdateSpecialCardBuffIconAlpha(float deltaTime); // each frame

    // ---- the arrow
    void addObject(const std::string& name, ADDOBJECT_TYPE type);
    void updateClassMag(In<BattleServantData> targetSvt);
    void hideArrows();

    void setDepth(int32_t basedepth);
    // How long something lasts; of what has no end nothing is told.
    static std::string remainingTurns(int32_t turns);
    COMPONENT(CardMarkers)

private:
    BattleCommandComponent& card() const { return *get<BattleCommandComponent>(); }
    Widget* codeWidget() const;
    void showCode(bool isShown);
    void SwitchChangeObjPos(bool isUp);
    void SetSpecialCommandCardBuffData(BuffList::TYPE buffType, bool active, int32_t turn, int32_t addOrder);
    void ChangeSpecialCommandCardBuffIcon();
    bool isCodeTextureView = true, isCardBuffAlphaAnim = false, isChangedBuffIcon = false;
    std::array<Ptr<GameObject>, size_t(ADDOBJECT_TYPE::MAX)> addObjectList;
    std::vector<CardBuffData> specialCardBuffList;
    size_t cardBuffListIndex = 0;
    float cardBuffAlphaFor = 1, cardBuffAlphaAnimTime = 0;
};
}
