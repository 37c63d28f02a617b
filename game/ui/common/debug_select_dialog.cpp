/*
 * Blanks the labels of two choice windows before the base set-up runs; the derived Init() clears
 * its own label first, then hands on.
 */
#include "game/ui/common/debug_select_dialog.h"
#include "engine/view/label.h"
#include "engine/view/popup_list.h"

namespace game {
FIELDS(DummyErrorSelectDialog, titleLabel, messageLabel, decideLabel, errorInput)
FIELDS(DebugSelectDialog, cancelLabel)

void DummyErrorSelectDialog::Init() {
    for (auto label : {titleLabel.get(), messageLabel.get(), decideLabel.get()}) show(label, {});
    BaseDialog::Init();
}
void DebugSelectDialog::Init() {
    show(cancelLabel, {});
    DummyErrorSelectDialog::Init();
}
}
