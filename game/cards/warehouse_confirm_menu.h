#pragma once
// The one window of the storage: asks before cards are moved, tells that they were, or that they don't fit.
#include "game/ui/common/question_dialog.h"

namespace game {
class WarehouseConfirmMenu : public QuestionDialog {
public:
    enum class Kind : int32_t {
        CONFIRM_PUT_IN_SERVANT,
        CONFIRM_PUT_IN_SERVANT_EQUIP,
        CONFIRM_PUT_OUT_SERVANT,
        CONFIRM_PUT_OUT_SERVANT_EQUIP,
        NOTIFICATION_PUT_IN_SERVANT,
        NOTIFICATION_PUT_IN_SERVANT_EQUIP,
        NOTIFICATION_PUT_OUT_SERVANT,
        NOTIFICATION_PUT_OUT_SERVANT_EQUIP,
        OVER_PUT_IN_SERVANT,
        OVER_PUT_IN_SERVANT_EQUIP,
        OVER_PUT_OUT_SERVANT,
        OVER_PUT_OUT_SERVANT_EQUIP
    };
    void Open(Kind kind, CallbackFunc callback, int32_t param1 = 0, int32_t param2 = 0); // how many, and the room
    COMPONENT(WarehouseConfirmMenu)
};
}
