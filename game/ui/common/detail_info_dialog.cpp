/*
 * Fills and opens a window with a name, facts and a detail text. Both public ways in lead to
 * open(), which gets the facts for one label and an empty text for the other, so nothing stays
 * from the last use.
 */
#include "game/ui/common/detail_info_dialog.h"
#include "engine/view/label.h"
#include "game/common/wrap_control_text.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(DetailInfoDialog, nameLabel, infoLabel, infoLongLabel, detailMsgLabel, line)
CALLABLE(DetailInfoDialog, OnClickClose)

void DetailInfoDialog::Init() {
    for (auto label : {nameLabel.get(), infoLabel.get(), infoLongLabel.get(), detailMsgLabel.get()}) show(label, {});
    gameObject().isActive(false);
    BaseDialog::Init();
}
void DetailInfoDialog::Open(const std::string& name, const std::string& info, const std::string& detail) {
    open(name, info, {}, detail);
}
void DetailInfoDialog::OpenWithLongInfo(const std::string& name, const std::string& info, const std::string& detail) {
    open(name, {}, info, detail);
}
void DetailInfoDialog::open(const std::string& name, const std::string& info, const std::string& longInfo,
                            const std::string& detail) {
    show(nameLabel, name);
    show(infoLabel, info);
    show(infoLongLabel, longInfo);
    // One text of the three is enough to keep the line and left alignment; with none, the detail
    // stands alone and is centred.
    bool hasHead = !(name + info + longInfo).empty();
    if (line) line->isActive(hasHead);
    detailMsgLabel->alignment(hasHead ? Align::Left : Align::Center);
    WrapControlText::textBBCodeAdjust(detailMsgLabel, detail, 22);
    isButtonEnable_ = false;
    BaseDialog::Open([this] { isButtonEnable_ = true; }, MaskType::CLEAR);
}
void DetailInfoDialog::OnClickClose() {
    if (!isButtonEnable_) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    // Cleared at once, so a second tap during the closing does nothing; the next opening sets it
    // again when it ends.
    isButtonEnable_ = false;
    BaseDialog::Close([this] { Init(); });
}
}
