#pragma once
// One place of a support deck as a narrow card: the servant with its values, cards and equipment, or the class that is
// wanted there. Before a quest it also tells who may not take part.
//
// In a layout a name and a place are enough; it brings its looks along.
#include "game/common/base_mono_behaviour.h"
#include "game/masterdata/tables/event/event_campaign.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class EventUpValIconComponent;
class FlashingIconComponent;
class ServantClassIconComponent;
class ServantCommandCardListComponent;
class SkillListTreasureDeviceComponent;
class SupportServantData;
class UIMeshSprite;
class UINarrowFigureTexture;

class SupportSelectItemDraw : public BaseMonoBehaviour {
public:
    using Campaigns = EventCampaignMaster::Rows;
    Wired<Sprite> baseSprite, base2Sprite, backClassIcon;
    Wired<UINarrowFigureTexture> servantNarrowTexture;
    Wired<GameObject> valueBase; // all that belongs to a servant
    Wired<ServantClassIconComponent> servantClassIcon;
    Wired<Label> levelLabel, attackLabel, hpLabel;
    Wired<Sprite> raritySprite;
    Wired<SkillListTreasureDeviceComponent> skillListTreasureDevice;
    Wired<ServantCommandCardListComponent> svtCommandCardList;
    Wired<EventUpValIconComponent> eventUpValIcon;
    Wired<GameObject> equipRootObj, dragSwapGuideObj;
    Wired<Sprite> noneEquipSprite, equipLimitCountSprite;
    Wired<UIMeshSprite> equipSprite;
    Wired<Sprite> restrictionMaskSprite, sortieMaskSprite;
    Wired<Label> restrictionMaskMessageText;
    Wired<GameObject> restrictionWarningBase;
    Wired<FlashingIconComponent> restrictionWarningIcon;
    Wired<Label> restrictionWarningMessageLabel;

    void SetItem(const SupportServantData& data, int32_t classPos, const Campaigns& eventFriendPoints);
    void ClearItem();
    void SetActiveDragSwapGuide(bool flag); // equipment can be dragged now
    void SetEquipAlpha(float alpha);
    void ActivateEquipOnly(); // of a copy that is dragged

    GameObject& build() override;
    void wake() override;
    COMPONENT(SupportSelectItemDraw)

private:
    template<class Servant>
    void showServant(Servant& servant, const SupportServantData& data, int32_t classPos, const Campaigns& campaigns);
    void showEquip(int32_t svtId, int32_t limitCount);
    void SetMaskMessage(const std::string& message);
    void SetWarningMessage(const std::string& message);
    void ClearMessage();
    int32_t maskWidth = 0, warningWidth = 0;
};
}
