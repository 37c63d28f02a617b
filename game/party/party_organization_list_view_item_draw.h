#pragma once
// A place of a party as a tall card: the servant's figure, values, cards and equipment, and what keeps it from taking
// part, as a text over it. A servant that rests shows for how long.
//
// In a layout a name and a place are enough; it brings its looks along. What a layout leaves out is not shown.
#include "engine/view/sprite.h"
#include "game/common/base_mono_behaviour.h"
#include "game/party/party_organization_list_view_item.h"

namespace engine {
class Label;
}
namespace game {
class EventUpValIconComponent;
class FlashingIconComponent;
class ServantClassCompatibilityIconComponent;
class ServantClassIconComponent;
class ServantCommandCardListComponent;
class ServantFaceIconComponent;
class ShiningIconComponent;
class SkillListTreasureDeviceComponent;
class UICommonButton;
class UIMeshSprite;
class UINarrowFigureTexture;

class PartyOrganizationListViewItemDraw : public BaseMonoBehaviour {
public:
    enum class DispMode : int32_t { INVISIBLE, INVALID, VALID, INPUT, DRAG_INVISIBLE };
    static constexpr int32_t MESSAGE_X_SIZE_MAX = 1000; // while a text that is to be squeezed is measured
    static constexpr float CORRECTION_ICON_SINGLE_Y = -20, CORRECTION_ICON_BONUS_Y = 5;
    using Item = PartyOrganizationListViewItem;

    Ptr<UICommonButton> baseButton;
    Ptr<Sprite> baseSprite, base2Sprite;
    Ptr<ServantFaceIconComponent> servantFaceIcon;
    Ptr<UINarrowFigureTexture> servantNarrowTexture;
    Ptr<ServantClassIconComponent> servantClassIcon;
    Ptr<ServantClassCompatibilityIconComponent> servantClassCompatibilityIcon;
    Ptr<Sprite> memberTypeBaseSprite, memberTypeSprite, supportSprite;
    Ptr<Label> levelLabel;
    Ptr<Sprite> raritySprite;
    Ptr<Label> hpLabel, attackLabel, costLabel;
    Ptr<SkillListTreasureDeviceComponent> skillListTreasureDevice;
    Ptr<ServantCommandCardListComponent> svtCommandCardList;
    Ptr<Sprite> typeSprite, noneEquipSprite, hideEquipSprite;
    Ptr<UIMeshSprite> equipSprite;
    Ptr<Sprite> equipLimitCountSprite;
    Ptr<ShiningIconComponent> bounusIcon;
    Ptr<EventUpValIconComponent> eventUpValIcon;
    Ptr<Sprite> restrictionMaskSprite, restrictionMask2Sprite;
    Ptr<Label> restrictionMaskMessageText;
    Ptr<Sprite> fixNpcMessageFrameSprite;
    Ptr<Label> fixNpcMessageText;
    Ptr<GameObject> restrictionWarningBase;
    Ptr<FlashingIconComponent> restrictionWarningIcon;
    Ptr<Label> restrictionWarningMessageLabel;
    Ptr<Sprite> correctionIconSprite;
    Ptr<GameObject> swapGuide, swapGuideEquip;
    Ptr<Sprite> valueBaseSprite; // behind the values of a servant

    void SetItem(const Ref<Item>& item, DispMode mode);
    void ClearItem();
    void SetInput(const Ref<Item>&, bool) {}
    void AddDepth(int32_t v);           // of all that it draws
    void SetDispEquipOnly(bool isDisp); // while only the equipment is dragged
    void SetDispSwapGuide(bool isDisp);

    // ---- texts over the place. `isScale` squeezes them into the width of the layout.
    void ClearMessage();
    void SetMaskMessage(const std::string& message, Vec3 messagePos, bool isScale);
    void SetMask2Message(const std::string& message, Vec3 messagePos, bool isScale, const std::string& maskeName,
                         bool isFatigue);
    void SetWarningMessage(const std::string& message, bool isScale);
    void SetWarning2Message(const std::string& message, bool isScale);
    void SetMessage(const std::string& message, Vec3 messagePos, bool isScale, bool isFixNpc);
    void SetFatigueMask(Item& item);
    void UpdateDisp(Item& item);

    GameObject& build() override;
    void wake() override;
    void update() override;
    COMPONENT(PartyOrganizationListViewItemDraw)

private:
    struct Facts { // what supports and own servants tell in different ways
        bool isHidden = false, isEquipHidden = false, isNpc = false;
        std::string skills;
        int32_t deviceLevel = 0, deviceStrength = 0;
    };
    Facts showSupport(const Item& item);
    Facts showOwn(const Item& item);
    void showServant(Item& item, const Facts& facts, PartyOrganizationListViewItem::BonusLines& bonuses);
    void showValues(const Item& item, const Facts& facts);
    void showCards(const Item& item, const Facts& facts);
    void showEquip(const Item& item, bool isHidden);
    void showNobody(const Item& item, bool isClosed);
    bool showObjection(Item& item); // whether there is one
    void showAffinity(const Item& item, bool isClear);
    void hideEquip();
    void setMask(bool isShown, bool isSecondShown, bool isWarningShown);
    static void writeMessage(Label* label, const std::string& message, bool isScale, int32_t width, bool isFitted);

    int64_t updateTime = -1; // when it was drawn, in seconds of the server
    Ref<Item> linkItem;
    Vec3 baseRarityPosition{}, restrictionWarningCenter{};
    int32_t restrictionMaskMessageWidth = 0, restrictionWarningMessageWidth = 0;
    std::optional<std::pair<std::string, Colour>> usualMask; // while a tired one's lies over the place
};
}
