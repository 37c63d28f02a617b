/*
 * Shows a switch for each flag of automatic sale and sends the result to the server. Open reads
 * the player's flags into enableList, SwitchSelect edits that list alone, and deciding sends it
 * through RequestUserStatusFlagSet. The derived window's offer() gives the texts, the first flag
 * and the number of rarities. A button's position in settingButton decides its flag, so the
 * buttons must stand in the order of the flags.
 */
#include "game/cards/sale_settings_dialog.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/masterdata/localization_manager.h"
#include "game/net/network_manager.h"
#include "game/net/requests/user_status_flag_set_request.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(SaleSettingsDialog, settingButton, expTitleLb, wispTitleLb, equipTitleLb)
FIELDS(AutomaticSaleDlgComponent)
FIELDS(DropAutoSellDlgComponent)

void SaleSettingsDialog::wake() {
    QuestionDialog::wake();
    for (size_t i = 0; i < settingButton.size(); ++i)
        settingButton[i].onClick.set(whileAlive([this, i] { SwitchSelect(i); }));
}
void SaleSettingsDialog::Open(CallbackFunc callback) {
    auto decided = whileAlive([this, callback](bool isDecide) {
        // Closing without deciding reports false and sends nothing; after deciding, the request's
        // result is reported instead.
        if (isDecide) return RequestUserStatusFlagSet(callback);
        callback(false);
    });
    ask(decided, [this] {
        auto [key, first, rarities] = offer();
        show(titleLabel, text(key + "TITLE"));
        show(messageLabel, text(key + "MSG"));
        show(expTitleLb, text(key + "EXP_TXT"));
        if (wispTitleLb) wispTitleLb->text(text(key + "WISP_TXT"));
        if (equipTitleLb) equipTitleLb->text(text(key + "EQUIP_TXT"));
        show(decideLabel, text("COMMON_CONFIRM_DECIDE"));
        show(cancelLabel, text("COMMON_CONFIRM_CLOSE"));
        setButtons(Buttons::DecideAndCancel);
        auto player = UserGameMaster::getSelfUserGame();
        // The list outlives a closing, so switches left undecided last time are dropped before the
        // stored flags are read.
        enableList.clear();
        static constexpr const char* names[] = {"COMMON", "UNCOMMON", "RARE", "SRARE"};
        for (size_t i = 0; i < settingButton.size(); ++i) {
            // A flag's number is a bit position: number 5 is on when the record's flag, shifted
            // right by 5, ends in 1.
            if (player && player->flag >> flagOf(i) & 1) enableList.push_back(flagOf(i));
            // With three rarities button 4 gets names[1], the second rarity of the second kind.
            // rarities must not be 0 while there are buttons.
            auto rarity = std::string("SERVANT_SORT_FILTER_RARITY_") + names[i % rarities];
            settingButton[i].gameObject().getBelow<Label>()->text(text(rarity));
        }
        SetButtonSelect();
    });
}
void SaleSettingsDialog::SwitchSelect(size_t button) {
    if (state != State::INPUT) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // erase returns how many it removed; 0 means the switch was off, so it goes on.
    if (!std::erase(enableList, flagOf(button))) enableList.push_back(flagOf(button));
    SetButtonSelect();
}
void SaleSettingsDialog::SetButtonSelect() {
    for (size_t i = 0; i < settingButton.size(); ++i) {
        bool isOn = std::ranges::count(enableList, flagOf(i));
        settingButton[i].get<Sprite>()->spriteName(isOn ? "btn_bg_03" : "btn_bg_04");
    }
}
void SaleSettingsDialog::RequestUserStatusFlagSet(CallbackFunc callback) {
    List<int32_t> off;
    // Flags that are off are sent as well, so the request names each button's flag in one of its
    // two lists.
    for (size_t i = 0; i < settingButton.size(); ++i)
        if (!std::ranges::count(enableList, flagOf(i))) off.add(flagOf(i));
    NetworkManager::getRequest<UserStatusFlagSetRequest>([callback](auto& result) {
        callback(result == RequestBase::Done);
    })->beginRequest(List<int32_t>(enableList), off);
}
}
