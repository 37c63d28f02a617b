#pragma once
// What pickers for equipment share: rows of which one is the choice, and the wearer with what it would wear.
//
// A derived list says whose place is being equipped; its menu is a CardChoiceMenu.
#include "game/cards/card_list_view_manager.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class QuestRestrictionInfo;
class UIMeshSprite;

class EquipChoiceItem : public CardListViewItem {
public:
    // `wearerPlace` is where it is worn now, -1: nowhere; `isWorn`: right there where the player chooses.
    EquipChoiceItem(int32_t index, const Ref<UserServantEntity>& card, int32_t wearerPlace, bool isWorn);
    bool IsBase() const override { return isBase; } // the choice now
    void IsBase(bool on) { isBase = on; }
    int32_t WearerPlace() const { return wearerPlace; }
    bool IsWornElsewhere() const { return wearerPlace >= 0 && !isOldBase; }
    CardNotice Notice() const override;

protected:
    bool isAlwaysListed() const override { return isBase; }
    void setGroup(const ListViewSort& sort) override;

    bool isOldBase; // worn right there until now

private:
    int32_t wearerPlace;
    bool isBase;
};

// The wearer's face and values, and what the equipment does.
class EquipPreview : public BaseMonoBehaviour {
public:
    Wired<ServantFaceIconComponent> servantFaceIcon;
    Wired<Sprite> noneEquipSprite, equipLimitCountSprite;
    Wired<UIMeshSprite> equipSprite;
    Wired<Label> skillNameLabel, skillExplanationLabel;
    Wired<UIIconLabel> hpIconLabel, attackIconLabel;
    Wired<UIIconLabel> differHpIconLabel, differAttackIconLabel; // what the equipment adds
    void show(const Ref<UserServantEntity>& servant, const Ref<UserServantEntity>& equip,
              const Ref<QuestRestrictionInfo>& rules = nullptr); // either may be missing
    COMPONENT(EquipPreview)
};

class EquipChoiceListViewManager : public CardListViewManager {
public:
    template<class R = EquipChoiceItem> Ref<R> GetSelectItem() const { // the choice now, or nothing
        Ref<R> chosen;
        eachRow<R>([&](R& row) {
            if (row.IsBase()) chosen = &row;
        });
        return chosen;
    }
    COMPONENT(EquipChoiceListViewManager)

protected:
    void setChoice(const Ref<EquipChoiceItem>& item); // or nothing
    void beginEquip(const char* saveKey, const Ref<EventUpValSetupInfo>& events);
    void finishEquip(); // with the room for equipment
};
}
