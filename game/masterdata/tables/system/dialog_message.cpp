/*
 * Picks the notices that are due for one kind of opening and shows them one at a time, the next
 * one opened by the callback of the one before. ShowAvailables filters and sorts the rows,
 * showChain walks the sorted list, and Open chooses the kind of dialog. What was seen is kept in
 * the preferences or in seenList_, depending on frequencyType, and is left out by the next
 * filtering.
 */
#include "game/masterdata/tables/system/dialog_message.h"
#include "engine/device/preferences.h"
#include "game/common/format_text.h"
#include "game/common/signed_in.h"
#include "game/masterdata/script.h"
#include "game/ui/common/common_ui.h"

namespace game {
REFLECT(DialogMessageEntity, id, priority, dialogOpenType, targetIds, imageIds, title, message, frequencyType, openedAt,
        closedAt)
TABLE(DialogMessageMaster, "mstDialogMessage")

bool DialogMessageEntity::isOpenTime(int64_t now) const {
    if (!now) now = serverTime();
    // The end is left out: with 100 and 200, a message is open at 199 and closed at 200.
    return openedAt <= now && now < closedAt;
}

bool DialogMessageEntity::isOpenCondition(int32_t, int32_t, int32_t, int32_t) const {
    return GetOpenType() == DialogMessageMaster::OpenType::LOGIN;
}

List<List<int32_t>> DialogMessageEntity::getTargets() const { return script::numberLists(targetIds); }

void DialogMessageEntity::Open(std::function<void()> callback) const {
    auto ui = CommonUI::Instance();
    if (!ui) {
        // Without a UI the callback still has to run, or the chain that waits for it would stop
        // here.
        if (callback) callback();
    } else if (imageIds.isEmpty()) {
        ui->OpenNotificationDialog(title, message, std::move(callback), {.canMaskTouchClose = true});
    } else {
        ui->OpenTutorialImageDialog(imageIds, TutorialFlag::EventId::NULL_, 0, std::move(callback));
    }
}

void DialogMessageMaster::ShowAvailables(OpenType openType, std::function<void()> callback, int32_t ex1, int32_t ex2,
                                         int32_t ex3, int32_t ex4) {
    auto now = serverTime();
    List<Ref<DialogMessageEntity>> due;
    due.own();
    for (auto& row : rows())
        if (row.GetOpenType() == openType && row.isOpenTime(now) && !isSavedAsSeen(row) &&
            row.isOpenCondition(ex1, ex2, ex3, ex4))
            due.add(&row);
    // Highest priority first; the sort is stable, so equal priorities keep the table's order.
    std::ranges::stable_sort(due.items(), std::greater(), [](auto& row) { return row->priority; });
    showChain(due, 0, std::move(callback));
}

void DialogMessageMaster::showChain(const List<Ref<DialogMessageEntity>>& messages, int32_t index,
                                    std::function<void()> callback) {
    // A negative index becomes a huge size_t and ends the chain as well.
    if (size_t(index) >= messages.size()) {
        if (callback) callback();
        return;
    }
    // The list and the callback are captured by copy because a dialog may close long after this
    // call has returned. The master itself is captured as a plain pointer and must outlive the
    // dialog.
    messages[index]->Open([this, messages, index, callback] {
        saveAsSeen(*messages[index]); // only now: an interrupted one is shown again
        showChain(messages, index + 1, callback);
    });
}

// The start time is part of the key, so a message whose openedAt moves from 500 to 900 gets a new
// key and counts as unseen.
static std::string seenKey(const DialogMessageEntity& message) {
    return formatText(DialogMessageMaster::SAVE_KEY, message.id, message.openedAt);
}

bool DialogMessageMaster::isSavedAsSeen(const DialogMessageEntity& message) const {
    // Type 3 asks only the memory of this run and type 1 only the preferences; any other type is
    // never seen and comes up each time.
    if (message.frequencyType == 3) return std::ranges::find(seenList_, message.id) != seenList_.end();
    return message.frequencyType == 1 && engine::Preferences::plain().getInt(seenKey(message)) >= 1;
}

void DialogMessageMaster::saveAsSeen(const DialogMessageEntity& message) {
    if (message.frequencyType == 3) seenList_.push_back(message.id);
    if (message.frequencyType != 1) return;
    engine::Preferences::plain().setInt(seenKey(message), 1);
    engine::Preferences::plain().save();
}
}
