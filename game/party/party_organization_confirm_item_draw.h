#pragma once
// A member of a party as a small icon, for dialogs: face, place, command cards, and whether it can't take part.
#include "game/common/base_mono_behaviour.h"
#include "game/party/party_organization_list_view_item.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class FlashingIconComponent;
class PartyListViewItem;
class ServantClassCompatibilityIconComponent;
class ServantFaceIconComponent;

class PartyOrganizationConfirmItemDraw : public BaseMonoBehaviour {
public:
    enum class DispMode : int32_t { INVISIBLE, INVALID, VALID, INPUT };
    static constexpr int32_t ICON_OFFSET_SIZE = 60; // half the distance between the icons of a row
    using Item = Ref<PartyOrganizationListViewItem>;

    Ptr<Sprite> baseSprite;
    Ptr<ServantFaceIconComponent> servantFaceIcon;
    Ptr<Sprite> memberTypeBaseSprite, memberTypeSprite, supportSprite, typeSprite;
    WiredList<Label> commandLabelList;
    Ptr<Sprite> restrictionMaskSprite;
    Ptr<Label> restrictionMaskMessageText;
    Ptr<GameObject> restrictionWarningBase;
    Ptr<FlashingIconComponent> restrictionWarningIcon;
    Ptr<Label> restrictionWarningMessageLabel;
    Ptr<ServantClassCompatibilityIconComponent> servantClassCompatibilityIcon;

    void SetItem(const Item& item, DispMode mode); // INVISIBLE leaves what is shown
    void SetInput(const Item&, bool) {}
    void SetMaskMessage(const std::string& message, Colour maskColor, bool isScale, const std::string& maskName = {});
    void SetWarningMessage(const std::string& message, bool isScale);
    void ClearMessage();
    static void showParty(const WiredList<PartyOrganizationConfirmItemDraw>& icons,
                          const Ref<PartyListViewItem>& party);
    // Fills a row of icons from the left and moves it, so that those with a member stand in the middle.
    static void SetPartyIcon(const std::vector<Item>& itemList,
                             const WiredList<PartyOrganizationConfirmItemDraw>& supportMemberObjectList,
                             GameObject* supportMemberBase);

    GameObject& build() override;
    void wake() override;
    COMPONENT(PartyOrganizationConfirmItemDraw)

private:
    void showWho(const PartyOrganizationListViewItem& item);
    bool showObjection(PartyOrganizationListViewItem& item);
    void showAffinity(const PartyOrganizationListViewItem& item, bool isMarked);
    int32_t restrictionMaskMessageWidth = 0, restrictionWarningMessageWidth = 0;
};
using PartyIcons = WiredList<PartyOrganizationConfirmItemDraw>;

// The classes of the enemies in the quest that the party's scene prepares; absent in every other scene.
List<int32_t> enemyClassesOfParty();
}
