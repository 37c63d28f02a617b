/*
 * Runs a row of class buttons of which one is marked. init gives each button its position, its
 * icon and a way back to the control; a tap returns that position, setCursor moves the mark and
 * then tells the owner. What travels is the position in the row, not the class id, which classIdAt
 * finds for the table. updateEnable lets taps and rotation through, while setCursor itself doesn't
 * ask.
 */
#include "game/ui/list/class_button_control.h"
#include "game/assets/atlas_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/servant/servant_class.h"
#include "game/ui/parts/own_look.h"
#include "game/ui/parts/small_icons.h"

namespace game {
FIELDS(ClassButtonComponent)
CALLABLE(ClassButtonComponent, OnSelectButton)
FIELDS(ClassButtonControlComponent, tabClassRotation, classButton, classCursor, classCompatibilityIcon)
CALLABLE(ClassButtonControlComponent, OnSelectButton, OnRotatetCursor, setCursor)

void ClassButtonComponent::setClassPos(int32_t position, CallbackFunc callback) {
    classPos = position;
    callbackFunc = std::move(callback);
}
void ClassButtonComponent::OnSelectButton() {
    if (callbackFunc) callbackFunc(classPos);
}
void ClassButtonComponent::OnClick() {
    UICommonButton::OnClick();
    // The base handles the click first. A button with a target doesn't report from here.
    if (isEnabled() && target == nullptr) OnSelectButton();
}

// All, the seven classes, the others, and the mixed group: each stands at its own place in the row.
static int32_t classIdAt(int32_t position) {
    static constexpr int32_t all = 1001, extra = 1002, mixed = 1003;
    // Positions 1 to 7 are class ids themselves, so 3 stays 3, while 0, 8 and 9 become 1001, 1002
    // and 1003.
    return position == 0 ? all : position == 8 ? extra : position == 9 ? mixed : position;
}
int32_t ClassButtonControlComponent::getIconCursorPos(int32_t position) const {
    // A position outside the row falls back to the first cursor, so marking never reaches past it.
    return position >= 0 && position < count() ? position : 0;
}
void ClassButtonControlComponent::init(CallbackFunc callback, int32_t questId, int32_t questPhase, bool isDefaultPos) {
    // Ten buttons mean that the row has the mixed group at position 9.
    haveMixIcon = classButton.size() == 10;
    // Otherwise the choice of the last time stays. Either way the owner isn't called during init.
    if (isDefaultPos) currentCursor = 0;
    oldCursor = currentCursor;
    callbackFunc = std::move(callback);
    updateEnable = true;
    // Either id being 0 means no quest, and then the compatibility icons are cleared.
    auto phase = questId && questPhase ? table<QuestPhaseMaster>().getEntityFromId(questId, questPhase) : nullptr;
    for (int32_t i = 0; i < count() && size_t(i) < classButton.size(); ++i) {
        auto row = table<ServantClassMaster>().getEntityFromId(classIdAt(i));
        auto at = size_t(i);
        // Cursors and icons are lists of their own and may be shorter than the buttons, so each is
        // checked by itself.
        if (at < classCursor.size()) classCursor[at].gameObject().isActive(i == currentCursor);
        if (at < classCompatibilityIcon.size()) {
            auto& icon = classCompatibilityIcon[at];
            if (phase && row)
                icon.SetIcon(row->id, phase->classIds, ServantClassCompatibilityIconComponent::DispMode::SUPPORT_GROUP);
            else
                icon.Clear();
        }
        auto& button = classButton[at];
        if (row) AtlasManager::SetClassIcon(button.get<Sprite>(), row->iconImageId, 2);
        button.setClassPos(i, whileAlive([this](int32_t position) { OnSelectButton(position); }));
    }
}
void ClassButtonControlComponent::setCursor(int32_t position) {
    // A tap on the marked class ends here and doesn't call the owner again.
    if (position == currentCursor) return;
    oldCursor = std::exchange(currentCursor, position);
    auto mark = [this](int32_t of, bool on) {
        auto at = size_t(getIconCursorPos(of));
        if (at < classCursor.size()) classCursor[at].gameObject().isActive(on);
    };
    mark(oldCursor, false);
    mark(currentCursor, true);
    // After both marks and currentCursor are set, so the owner finds the new state.
    if (callbackFunc) callbackFunc(position);
}
void ClassButtonControlComponent::OnSelectButton(int32_t position) {
    if (updateEnable) setCursor(position);
}
void ClassButtonControlComponent::OnRotatetCursor() {
    // Wraps around: in a row of ten, 9 leads to 0.
    if (updateEnable) setCursor((currentCursor + 1) % count());
}
}
