/*
 * Asks a yes-or-no question about a movie and passes the answer to the function given to Open().
 * The handlers all go through answer(), which lets one press through and then locks the buttons
 * until the dialog is opened again. Close() runs Init() at its end, so the labels are empty and
 * the object is inactive before the next use.
 */
#include "game/ui/common/movie_confirm_dialog.h"
#include "engine/view/label.h"
#include "game/common/wrap_control_text.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(MovieConfirmDialog, titleLabel, mainLabel, subLabel, buttonDecideLabel, buttonCancelLabel)
CALLABLE(MovieConfirmDialog, OnClickDecide, OnClickDecide2, OnClickCancel, OnClickClose)

void MovieConfirmDialog::Init() {
    for (auto label :
         {titleLabel.get(), mainLabel.get(), subLabel.get(), buttonDecideLabel.get(), buttonCancelLabel.get()})
        show(label, {});
    isButtonEnable_ = isDecideBtnSe_ = false;
    gameObject().isActive(false);
    BaseDialog::Init();
}
void MovieConfirmDialog::Open(const std::string& title, const std::string& message, Mode mode, ClickDelegate func,
                              bool canMaskTouchClose, MaskType maskType) {
    // This goes first because the end of a Close() runs Init(), which would empty the labels and
    // flags set below.
    endClosing();
    clickFunc_ = std::move(func);
    bool isDownload = mode == Mode::Download;
    show(titleLabel, title);
    std::string lines = message;
    // The message may hold a backslash and an "n" as two characters; each such pair becomes one
    // line break.
    for (size_t at = 0; (at = lines.find("\\n", at)) != lines.npos; ++at) lines.replace(at, 2, "\n");
    auto place = [](Label* label, const std::string& text, float y) {
        if (!label) return;
        WrapControlText::textAdjust(label, text, label->fontSize());
        placeY(label->gameObject(), y);
    };
    place(mainLabel, lines, isDownload ? DOWNLOAD_MAIN_LABEL_Y : PLAY_MAIN_LABEL_Y);
    place(subLabel,
          game::text(isDownload ? "QUEST_MESSAGE_DLG_MOVIE_DOWNLOAD_SUB_MESSAGE"
                                : "QUEST_MESSAGE_DLG_MOVIE_PLAY_SUB_MESSAGE"),
          isDownload ? DOWNLOAD_SUB_LABEL_Y : PLAY_SUB_LABEL_Y);
    show(buttonDecideLabel, game::text("QUEST_MESSAGE_DLG_MOVIE_DOWNLOAD_DECIDE"));
    show(buttonCancelLabel, game::text("QUEST_MESSAGE_DLG_CANCEL"));
    // Presses count only once the base dialog reports that it has opened.
    isButtonEnable_ = false;
    isDecideBtnSe_ = true;
    SetMaskTouchCloseEnabled(canMaskTouchClose);
    BaseDialog::Open([this] { isButtonEnable_ = true; }, maskType);
}
void MovieConfirmDialog::Close(Callback callback) {
    closeCallbackFunc_ = std::move(callback);
    isButtonEnable_ = false;
    // Init() runs before the callback, so a callback that opens this dialog again doesn't get its
    // new texts wiped.
    BaseDialog::Close([this] {
        Init();
        callOnce(closeCallbackFunc_);
    });
}

void MovieConfirmDialog::answer(SystemSeKind sound, bool isDecide) {
    if (!isButtonEnable_) return;
    isButtonEnable_ = false;
    SoundManager::playSystemSe(sound);
    // The copy keeps the function alive while it runs, even if it calls Open() and so replaces
    // clickFunc_.
    if (auto func = clickFunc_) func(isDecide);
}
void MovieConfirmDialog::OnClickDecide() {
    answer(isDecideBtnSe_ ? SystemSeKind::DECIDE2 : SystemSeKind::DECIDE, true);
}
void MovieConfirmDialog::OnClickDecide2() { answer(SystemSeKind::DECIDE2, true); }
void MovieConfirmDialog::OnClickCancel() { answer(SystemSeKind::CANCEL, false); }
void MovieConfirmDialog::OnClickClose() { answer(SystemSeKind::DECIDE, false); }
}
