/*
 * Fills the dialog that compares a servant's remaining fatigue before and after a change of
 * resting place. OpenDecideDlg chooses texts and positions by which of the two servants is given,
 * and FatigueChangeBlock::Set works out the times for each. A swap shows both blocks side by side;
 * a single one stands in the middle.
 */
#include "game/event/fatigue_recovery_confirmation_dialog.h"
#include "engine/view/label.h"
#include "game/common/signed_in.h"
#include "game/event/event_servant_fatigue_menu.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/userdata/user_event_servant_fatigue.h"

namespace game {
FIELDS(FatigueChangeBlock, titleLabel, beforeTimeLabel, afterTimeLabel, servantFaceIcon)
FIELDS(FatigueRecoveryConfirmationDialog, inBlock, outBlock, changeArrow, confirmLabel)

static std::string timeText(int64_t seconds) {
    // GetRestTime4 is given a point in time, so the span is added to the server's clock first.
    return LocalizationManager::GetRestTime4(serverTime() + seconds).value_or("");
}
void FatigueChangeBlock::Set(const Ref<UserServantEntity>& servant, const std::string& title, const RestingPlace& place,
                             bool isEntering) {
    gameObject().isActive(bool(servant));
    if (!servant) return;
    titleLabel->text(title);
    auto info = make<IconLabelInfo>(IconLabelInfo::IconKind::LEVEL, servant->lv, servant->getLevelMax());
    servantFaceIcon->Set(servant, info);
    int64_t end = 0;
    bool isResting = false;
    table<UserEventServantFatigueMaster>().GetFatigueInfo(end, isResting, place.row->eventId, servant->svtId);
    // If end is still 0, this is far below zero and counts as not tired; exactly 0 left still
    // counts as tired.
    auto left = end - serverTime();
    bool isTired = left >= 0;
    auto before = isTired ? timeText(left) : text("SERVANT_BEFORE_IN_NOT_FATIGUE_TIME");
    // With 3600 seconds left, before shows those, and after shows what place makes of them inside
    // or outside.
    auto after = isTired ? timeText(isEntering ? place.timeInside(*servant, left) : place.timeOutside(*servant, left))
                         : text("SERVANT_AFTER_IN_NOT_FATIGUE_TIME");
    (isEntering ? after : before).insert(0, text("SERVANT_RECOVERY_FATIGUE_LIST_PICKUP_COLOR"));
    // Colour and note go to the time that belongs to the stay: after for one who enters, before
    // for one who leaves.
    if (place.isFitting(*servant)) (isEntering ? after : before) += text("SERVANT_RECOVERY_FATIGUE_INDIVIDUALITY");
    beforeTimeLabel->text(before);
    afterTimeLabel->text(after);
}

void FatigueRecoveryConfirmationDialog::OpenDecideDlg(const RestingPlace& place, const Ref<UserServantEntity>& in,
                                                      const Ref<UserServantEntity>& out, CallbackFunc callback) {
    ask(std::move(callback), [&] {
        bool isChange = in && out;
        auto key = std::string("SERVANT_") + (isChange ? "CHANGE" : in ? "IN" : "OUT") + "_RECOVERY_FATIGUE_";
        titleLabel->text(LocalizationManager::Format(key + "TITLE", place.row->name));
        messageLabel->text(text(isChange ? "SERVANT_CHANGE_RECOVERY_FATIGUE_MSG" : "SERVANT_IN_RECOVERY_FATIGUE_MSG"));
        confirmLabel->text(text("SERVANT_RECOVERY_FATIGUE_DIALOG_CONFIRM"));
        inBlock->Set(in, text("SERVANT_IN_RECOVERY_FATIGUE_TEXT"), place, true);
        outBlock->Set(out,
                      text(isChange ? "SERVANT_CHANGE_RECOVERY_FATIGUE_TEXT" : "SERVANT_OUT_RECOVERY_FATIGUE_TEXT"),
                      place, false);
        constexpr float Aside = 190;
        auto placeX = [](FatigueChangeBlock& block, float x) {
            auto at = block.gameObject().localPosition();
            block.gameObject().localPosition({x, at.y, at.z});
        };
        // Set at each opening, since a swap leaves the blocks 190 to either side and a single one
        // shown next would stand off the middle.
        placeX(*outBlock, isChange ? -Aside : 0);
        placeX(*inBlock, isChange ? Aside : 0);
        changeArrow->isActive(isChange);
        SetMaskTouchCloseEnabled(true);
    });
}
}
