#pragma once
// What the server sells for the player as soon as it comes: a switch for each kind and rarity.
//
// The choices are marks of the player's record. Each opening shows what is stored; a changed window that isn't decided
// changes nothing.
#include "game/common/kinds/user_status_flag.h"
#include "game/ui/common/question_dialog.h"

namespace game {
class SaleSettingsDialog : public QuestionDialog {
public:
    WiredList<UICommonButton> settingButton; // one kind after the other
    Ptr<Label> expTitleLb, wispTitleLb, equipTitleLb;

    void Open(CallbackFunc callback); // hears whether new choices were stored
    void wake() override;
    COMPONENT(SaleSettingsDialog)

protected:
    using Flag = UserStatusFlag::Kind;
    struct Offer {
        std::string key; // what its texts begin with
        Flag first;      // the flags stand one behind the other
        size_t rarities; // of each kind
    };
    virtual Offer offer() const { return {}; }

private:
    int32_t flagOf(size_t button) const { return int32_t(offer().first) + int32_t(button); }
    void SwitchSelect(size_t button);
    void SetButtonSelect();
    void RequestUserStatusFlagSet(CallbackFunc callback);
    std::vector<int32_t> enableList; // flags, in the order in which they were switched on
};

// Of summons: materials, seeds and equipment, each in three rarities.
class AutomaticSaleDlgComponent : public SaleSettingsDialog {
protected:
    Offer offer() const override { return {"SUMMON_AUTOSALE_", Flag::COMBINE_MATERIAL_C, 3}; }
    COMPONENT(AutomaticSaleDlgComponent)
};
// Of quests: materials in four rarities.
class DropAutoSellDlgComponent : public SaleSettingsDialog {
protected:
    Offer offer() const override { return {"DROP_AUTOSELL_", Flag::QUEST_DROP_AUTOSEL_COMBINE_MATERIAL_C, 4}; }
    COMPONENT(DropAutoSellDlgComponent)
};
}
