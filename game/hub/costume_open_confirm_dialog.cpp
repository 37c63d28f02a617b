/*
 * Fills the costume dialog, shows it, and runs the caller's callback after the player closes it.
 * Setup comes before Open: it clears the labels, then writes the texts, the places and the icon
 * for this costume.
 */
#include "game/hub/costume_open_confirm_dialog.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
FIELDS(CostumeOpenConfirmDialog, titleLabel, message, description, closeLabel, svtFaceIcon)
CALLABLE(CostumeOpenConfirmDialog, OnClickCloseButton)

void CostumeOpenConfirmDialog::Init() {
    BaseDialog::Init();
    for (auto label : {&titleLabel, &message, &description}) (*label)->text("");
    closeLabel->text(text("COMMON_CONFIRM_CLOSE"));
}
void CostumeOpenConfirmDialog::Setup(const Ref<UserServantCollectionEntity>& servant,
                                     const Ref<ServantCostumeEntity>& costume, const std::string& svtName) {
    Init();
    titleLabel->text(text("COSTUME_OPEN_TITLE"));
    message->text(LocalizationManager::Format("COSTUME_OPEN_MSG", svtName, costume->name));
    auto &text = message->gameObject(), &icon = svtFaceIcon->gameObject();
    // Remembered once, before anything is moved, so that a usual costume after a figure-only one
    // gets the layout's places back.
    if (!usual) usual = {text.localPosition(), icon.localPosition()};
    bool isFigureOnly = costume->checkFlag(CostumeListType::Flag::CHANGE_FIGURE_ONLY);
    text.localPosition(isFigureOnly ? Vec3(0, CHANGE_FIGURE_ONLY_Y, 0) : usual->first);
    icon.localPosition(isFigureOnly ? Vec3(0, CHANGE_FIGURE_ONLY_ICON_Y, 0) : usual->second);
    // For a figure-only costume the description stays empty, as Init left it, and no earlier
    // warning shows through.
    if (!isFigureOnly) description->text(LocalizationManager::Format("COSTUME_OPEN_WARNING", costume->name));
    svtFaceIcon->Set(servant, costume);
}
void CostumeOpenConfirmDialog::Open(Callback action) {
    closeAction = std::move(action);
    BaseDialog::Open({}, MaskType::CLEAR);
}
void CostumeOpenConfirmDialog::OnClickCloseButton() {
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    Close([this] {
        // Cleared before the callback, because a Setup made by the callback would otherwise lose
        // its texts again.
        Init();
        callOnce(closeAction); // which may open the next one
    });
}
}
