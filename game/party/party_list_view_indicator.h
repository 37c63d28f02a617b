#pragma once
// What stands around the list of parties: page marks and arrows, and of the party in the middle its name or kind, its
// cost, the outfit, and what its quest is about.
#include "game/party/party_event_point_indicator.h"
#include "game/party/party_list_view_item.h"
#include "game/ui/list/page_indicator.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class ItemIconComponent;
class UICommonButton;
struct EventEquipSkillReleaseEntity;

class PartyListViewIndicator : public PageIndicator {
public:
    static constexpr const char* SAVE_KEY_LIMIT_EQUIP = "LIMIT_EQUIP_SETTING";
    static constexpr int32_t LIMIT_EQUIP_USE = 0, LIMIT_EQUIP_NOT_USE = 1;
    static inline const Colour ICON_NORMAL_COLOR{1}, ICON_MASK_COLOR{0.4f, 0.4f, 0.4f, 1};

    Ptr<GameObject> soloBaseObject, organizationNumObject, indexBaseObject;
    Ptr<GameObject> costBaseObject;
    Ptr<Label> maxCostLabel, splitCostLabel, selectCostLabel;
    Ptr<GameObject> selectNameBaseObject;
    Ptr<Label> selectNameLabel;
    Ptr<PartyEventPointIndicator> partyEventPointIndicator;
    Ptr<ItemIconComponent> masterEquipIcon1, masterEquipIcon2;
    Ptr<UICommonButton> limitMasterFormationButton;
    Ptr<ItemIconComponent> limitEquipIcon;
    Ptr<Sprite> limitEquipFixSprite, masterEquipBackSprite, masterEquipFrameSprite, friendPointUpBonusSprite;
    Ptr<Label> friendPointUpBonusLabel;
    Ptr<Sprite> activeSprite; // the party that quests begin with, where another one can be chosen

    void SetEventId(const Ref<EventUpValSetupInfo>& setupInfo, const Ref<QuestRestrictionInfo>& questRestrictionInfo);
    void DispFriendPointUpBonus(int32_t bonusVal); // in thousandths
    void OnModifyCenterItem(ListViewManager& manager, ListViewItem* item, bool isTop, bool isBottom, bool isLeft,
                            bool isRight) override;
    void DrawPartyInfo(const PartyListViewItem* partyItem);

    // ---- an event may lend an outfit; the player decides for each party whether it is worn
    void DrawEventLimitEquip(const PartyListViewItem& partyItem, bool isChng);
    void SetEventLimitEquipSetting(); // keeps the choices
    bool IsUseEventLimitEquipUserWill(const PartyListViewItem& partyItem) const;
    COMPONENT(PartyListViewIndicator)

private:
    void SetEventDeckPartyName(int32_t servantNum);
    void showKind(const PartyListViewItem& party);
    void showCost(const PartyListViewItem& party);
    bool IsEventOnlyEquip() const;
    Ref<EventEquipSkillReleaseEntity> lentEquip() const;
    size_t choiceOf(const PartyListViewItem& party) const;
    void readChoices();
    void ClearEventLimitEquip();
    void tintMasterEquip(Colour colour);

    Ref<EventUpValSetupInfo> setupInfo;
    Ref<QuestRestrictionInfo> questRestrictionInfo;
    bool isChkSave = false;
    std::vector<int32_t> useLimitEquip; // by party, the last one for all parties of events
};
}
