#include "game/ui/list/drag_select_component.h"
#include "engine/view/label.h"

namespace game {
FIELDS(DragSelectComponent, selectObject, dragSelectObject, dragSeletBase, selectTextLabel, isCondensedScale,
       condensedWidth)

void DragSelectComponent::Set(int32_t selectNum, int32_t dragSelectNum) {
    if (dragSelectObject) dragSelectObject->isActive(dragSelectNum > 0);
    if (dragSeletBase) dragSeletBase->isActive(dragSelectNum >= 0);
    if (!selectObject) return;
    selectObject->isActive(selectNum >= 0);
    if (selectNum < 0 || !selectTextLabel) return;
    selectTextLabel->text(std::to_string(selectNum + 1));
    if (!isCondensedScale) return;
    float room = selectNum >= 99 ? float(condensedWidth) : selectTextLabel->size().x;
    float width = selectTextLabel->printedSize().x;
    selectTextLabel->gameObject().localScale({width > room ? room / width : 1, 1, 1});
}
void DragSelectComponent::setOverHundredNumCondensedScale(int32_t width) {
    isCondensedScale = true;
    condensedWidth = width == -1 ? DEFAULT_CONDENSED_WIDTH : width;
}
}
