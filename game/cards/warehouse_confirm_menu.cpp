/*
 * Serves twelve situations with one dialog: Open takes the text key and the buttons from the
 * number of the kind, so the order of that enum must stay.
 */
#include "game/cards/warehouse_confirm_menu.h"
#include "game/masterdata/localization_manager.h"

namespace game {
FIELDS(WarehouseConfirmMenu)

void WarehouseConfirmMenu::Open(Kind kind, CallbackFunc callback, int32_t param1, int32_t param2) {
    enum About { Confirm, Notification, Over };
    static constexpr const char* names[] = {"WAREHOUSE_CONFIRM_PUT_", "WAREHOUSE_NOTIFICATION_PUT_",
                                            "WAREHOUSE_OVER_PUT_"};
    // The number is about * 4 + out * 2 + equipment. OVER_PUT_OUT_SERVANT is 10: 10 / 4 = 2 is
    // Over, 10 / 2 % 2 = 1 is out, 10 % 2 = 0 is a servant.
    auto about = int32_t(kind) / 4;
    bool isOut = int32_t(kind) / 2 % 2, isEquip = int32_t(kind) % 2;
    auto key = std::string(names[about]) + (isOut ? "OUT" : "IN");
    decideSound = SystemSeKind::DECIDE2;
    closeSound = SystemSeKind::DECIDE;
    ask(std::move(callback), [&] {
        auto buttons = about == Confirm ? Buttons::DecideAndCancel : Buttons::CloseOnly;
        setButtons(buttons);
        write(key, buttons);
        // Only this message uses the two numbers.
        if (about != Over) return;
        auto message = key + (isEquip ? "_SERVANT_EQUIP_MESSAGE" : "_SERVANT_MESSAGE");
        show(messageLabel, LocalizationManager::Format(message, param1, param2));
    });
}
}
