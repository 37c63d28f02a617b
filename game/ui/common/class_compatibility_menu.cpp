/*
 * Shows the class chart, with or without the enemies of a quest, and guards both dialog and menu
 * with a small state machine. The menu passes its Open and Close on to the dialog and keeps its
 * own state and callbacks beside it. A tap on close only informs the caller; he must then call
 * Close, which brings both back to INIT. Until they are there, a further Open is ignored.
 */
#include "game/ui/common/class_compatibility_menu.h"
#include "engine/core/log.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/small_icons.h"

namespace game {
FIELDS(ClassCompatibilityInfoDialog, titleLabel, messageLabel, closeLabel, type1Base, type2Base, closeButton,
       compatibility1Sprite, compatibility2Sprite, classIconList)
CALLABLE(ClassCompatibilityInfoDialog, OnClickClose)
FIELDS(ClassCompatibilityMenu, classCompatibilityConfirmMenu)

GameObject& ClassCompatibilityInfoDialog::build() {
    auto& place = BaseDialog::build();
    // The child, where there is one, takes the place of the window the base class would use.
    if (auto window = gameObject().child("InfoDialog")) baseWindow = window;
    return baseWindow ? *baseWindow : place;
}
void ClassCompatibilityInfoDialog::Init() {
    messageLabel->text({});
    closeLabel->text({});
    for (auto sprite : {compatibility1Sprite.get(), compatibility2Sprite.get()}) sprite->spriteName({});
    state_ = State::INIT;
    BaseDialog::Init();
}
bool ClassCompatibilityInfoDialog::showEnemies(int32_t questId, int32_t questPhase) {
    // False means there are no enemies to show: no quest, no such phase, or a phase without
    // classes. Open then takes the plain chart.
    if (questId < 1) return false;
    auto phase = table<QuestPhaseMaster>().getEntityFromId(questId, questPhase);
    if (!phase || phase->classIds.isEmpty()) return false;
    for (size_t i = 0; i < classIconList.size(); ++i) {
        // Icons beyond the list are cleared, so nothing stays from an earlier quest: with three
        // classes and five icons the last two are emptied. Classes beyond the icons are not shown.
        int32_t classId = i < phase->classIds.size() ? phase->classIds[i] : 0;
        if (classId > 0)
            classIconList[i].Set(classId);
        else
            classIconList[i].Clear();
    }
    return true;
}
void ClassCompatibilityInfoDialog::Open(int32_t questId, int32_t questPhase, Callback callback) {
    if (state_ != State::INIT) return;
    callbackFunc_ = std::move(callback);
    gameObject().isActive(true);
    titleLabel->text(text("CLASS_COMPATIBILITY_TITLE"));
    closeLabel->text(text("COMMON_CONFIRM_CLOSE"));
    bool hasEnemies = showEnemies(questId, questPhase);
    messageLabel->text(hasEnemies ? text("CLASS_COMPATIBILITY_ENEMIES") : "");
    type1Base->isActive(!hasEnemies);
    type2Base->isActive(hasEnemies);
    // One chart belongs to each layout; only the one in use gets its picture, and Init takes the
    // names off both.
    auto& chart = hasEnemies ? *compatibility2Sprite : *compatibility1Sprite;
    AtlasManager::SetClassChart(&chart);
    state_ = State::OPEN;
    // OPEN lasts as long as the window is on its way, and a tap on close counts for nothing until
    // INPUT.
    BaseDialog::Open([this] { state_ = State::INPUT; }, MaskType::CLEAR);
}
void ClassCompatibilityInfoDialog::OnClickClose() {
    if (state_ != State::INPUT) return;
    // Set before the callback, so a second tap is ignored and the caller may call Close from
    // within.
    state_ = State::SELECTED;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    callOnce(callbackFunc_);
}
void ClassCompatibilityInfoDialog::Close(Callback callback) {
    closeCallbackFunc_ = std::move(callback);
    state_ = State::CLOSE;
    BaseDialog::Close([this] {
        // Init puts the state back to INIT before the caller is told, so he can open the dialog
        // again at once.
        Init();
        callOnce(closeCallbackFunc_);
    });
}

void ClassCompatibilityMenu::Open(int32_t questId, int32_t questPhase, Callback callback) {
    if (state_ != State::INIT) return;
    callbackFunc_ = std::move(callback);
    gameObject().isActive(true);
    state_ = State::INPUT;
    // The menu stays in INPUT when close is pressed; nothing goes away until the caller calls
    // Close.
    classCompatibilityConfirmMenu->Open(questId, questPhase, [this] { callOnce(callbackFunc_); });
}
void ClassCompatibilityMenu::Close(Callback callback) {
    // Nothing is open, so nothing is closed, and the callback given here is not called.
    if (state_ == State::INIT) return;
    closeCallbackFunc_ = std::move(callback);
    state_ = State::CLOSE;
    // The dialog closes first and then reports to EndClose, which hides the menu around it.
    classCompatibilityConfirmMenu->Close([this] { EndClose(); });
}
void ClassCompatibilityMenu::EndClose() {
    if (state_ != State::CLOSE) return;
    classCompatibilityConfirmMenu->Init();
    gameObject().isActive(false);
    // INIT again before the callback, for a caller who opens the menu anew from it.
    state_ = State::INIT;
    callOnce(closeCallbackFunc_);
}
}
