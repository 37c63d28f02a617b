/*
 * Shows a row of buttons of which one is chosen, either for the treasure device speed or for the
 * battle voice, as kind decides. The row keeps no choice itself: draw reads it from the item, and
 * a tap only reports the button's index to the list.
 */
#include "game/status/switch_rows.h"
#include "engine/view/sprite.h"
#include "game/masterdata/localization_manager.h"
#include "game/ui/parts/range_labels.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(ServantStatusListViewItemDrawButton, kind, tdSpeedButtonList, tdSpeedRangeLabelList)

std::string ServantStatusListViewItemDrawButton::GetTDSpeedLocalization(int32_t index) {
    return index >= 0 && index < 3 ? text(TD_SPEED_LOCALIZATION_KEYS[index]) : "";
}
int32_t ServantStatusListViewItemDrawButton::Selected(const Item& item) const {
    return kind == Kind::CHANGE_VOICE ? item.ChangeBattleVoiceSelect() : item.TreasureDeviceSpeedSelect();
}
void ServantStatusListViewItemDrawButton::wake() {
    using Result = ServantStatusListViewManager::ResultKind;
    // The result kind is fixed for the taps here, so kind must be set before wake runs.
    auto result = kind == Kind::CHANGE_VOICE ? Result::CHANGE_VOICE : Result::TREASURE_DEVICE_SPEED;
    for (int32_t i = 0; i < int32_t(tdSpeedButtonList.size()); ++i)
        onTap(tdSpeedButtonList[size_t(i)], [this, result, i] { list().report(result, i); });
}
void ServantStatusListViewItemDrawButton::draw(Item& item) {
    bool isVoice = kind == Kind::CHANGE_VOICE;
    explain(isVoice ? "SERVANT_STATUS_BATTLE_VOICE_MESSAGE" : "SERVANT_STATUS_TD_SPEED_MESSAGE");
    int32_t selected = Selected(item);
    // Buttons and labels share the index, so there must be a label for each button. The chosen
    // button loses its collider and cannot be tapped again.
    for (int32_t i = 0; i < int32_t(tdSpeedButtonList.size()); ++i) {
        auto& button = tdSpeedButtonList[size_t(i)];
        bool isChosen = i == selected;
        if (auto sprite = button.get<Sprite>()) sprite->spriteName(isChosen ? "btn_bg_21" : "btn_bg_20");
        button.SetColliderEnable(!isChosen, true);
        auto& label = tdSpeedRangeLabelList[size_t(i)];
        label.Set(!isVoice ? GetTDSpeedLocalization(i)
                           : text(i == 0 ? "SERVANT_STATUS_BATTLE_VOICE_AFTER" : "SERVANT_STATUS_BATTLE_VOICE_BEFORE"));
        label.effectColor(isChosen ? LocalizationManager::GetSelectEffectColor()
                                   : LocalizationManager::GetNormalEffectColor());
    }
}
}
