/*
 * Shows a row's pick number and drag marks by switching objects on and off, passing over those
 * that are not set.
 */
#include "game/ui/list/drag_select_component.h"
#include "engine/view/label.h"

namespace game {
FIELDS(DragSelectComponent, selectObject, dragSelectObject, dragSeletBase, selectTextLabel)

void DragSelectComponent::Set(int32_t selectNum, int32_t dragSelectNum) {
    // At 0 only the base shows; above 0 both do.
    if (dragSelectObject) dragSelectObject->isActive(dragSelectNum > 0);
    if (dragSeletBase) dragSeletBase->isActive(dragSelectNum >= 0);
    if (!selectObject) return;
    selectObject->isActive(selectNum >= 0);
    if (selectNum < 0 || !selectTextLabel) return;
    // Picks count from 0, so selectNum 0 reads "1".
    selectTextLabel->text(std::to_string(selectNum + 1));
}
}
