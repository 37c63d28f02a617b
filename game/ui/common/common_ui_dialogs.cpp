// The hub's questions, notices and tutorials.
#include "engine/core/log.h"
#include "game/masterdata/localization_manager.h"
#include "game/ui/common/common_confirm_dialog.h"
#include "game/ui/common/common_ui_windows.h"
#include "game/ui/common/detail_info_dialog.h"
#include "game/ui/common/error_dialog.h"
#include "game/ui/common/link_confirm_dialog.h"
#include "game/ui/common/movie_confirm_dialog.h"
#include "game/ui/common/notification_dialog.h"
#include "game/ui/common/popup_message_dialog.h"
#include "game/ui/common/terms_of_use_dlg.h"
#include "game/ui/common/triple_button_dlg_component.h"
#include "game/ui/common/tutorial_arrow_menu.h"
#include "game/ui/common/tutorial_big_dialog.h"
#include "game/ui/common/tutorial_notification_message.h"

namespace game {
// ---- what went wrong
bool CommonUI::isBusyDialog() const {
    // These five share one turn: openInTurn holds a new one back while any of them is busy.
    // Questions, notices and tutorials don't count here, so an error can open while one of those
    // is up.
    return warningDialog->IsBusy() || errorDialog->IsBusy() || retryDialog->IsBusy() || retryBootDialog->IsBusy() ||
           dataUpdateDialog->IsBusy();
}
// Picks out the data update question, which isBusyDialog lumps together with the other four.
bool CommonUI::isBusyDataUpdateDialog() const { return dataUpdateDialog->IsBusy(); }

// Waits by asking once a frame whether the five dialogs are free, then calls open with a wrapped
// answer. The parameters are taken by value because the coroutine lives on across frames after its
// caller has returned.
Task CommonUI::openInTurn(Ptr<ErrorDialog> dialog, std::function<void(Answer)> open, Answer func,
                          bool isNetwrokRebootBlock) {
    for (;;) {
        // Tested on every pass and before the busy check, so a reboot block that begins during the
        // wait drops the request too. In that case func is never called and the caller isn't told.
        if (isNetwrokRebootBlock && NetworkManager::IsRebootBlock()) co_return;
        if (!isBusyDialog()) break;
        co_await nextFrame();
    }
    // The dialog is told to close before func hears the answer, and func doesn't wait for the
    // closing to finish. If func asks for another of the five, that request goes through
    // openInTurn again and waits for its own turn.
    open([dialog, func](bool isDecide) {
        if (dialog) dialog->Close();
        if (func) func(isDecide);
    });
}
void CommonUI::OpenWarningDialog(Text title, Text message, Answer func, bool ableToCloseTapOutDialog,
                                 bool isNetwrokRebootBlock) {
    auto open = [=, this](Answer click) { warningDialog->Open(title, message, click, ableToCloseTapOutDialog); };
    // Nothing comes back to the caller: the dialog may open some frames later, or not at all if
    // isNetwrokRebootBlock is set and a block is on. Code that depends on the answer belongs in
    // func.
    run(openInTurn(warningDialog, open, func, isNetwrokRebootBlock));
}
void CommonUI::OpenErrorDialog(Text title, Text message, Answer func, bool isNetwrokRebootBlock) {
    auto open = [=, this](Answer click) { errorDialog->Open(title, message, click); };
    run(openInTurn(errorDialog, open, func, isNetwrokRebootBlock));
}
// Hands on two empty button texts, which makes hasTexts false below and leads to the Open without
// button texts.
void CommonUI::OpenRetryDialog(Text title, Text message, Answer func, bool isNetwrokRebootBlock) {
    OpenRetryDialog(title, message, {}, {}, func, isNetwrokRebootBlock);
}
void CommonUI::OpenRetryDialog(Text title, Text message, Text decideTxt, Text cancleTxt, Answer func,
                               bool isNetwrokRebootBlock) {
    // Both texts are needed. With a decide text but an empty cancel text, the decide text is
    // ignored as well and the dialog opens without either.
    bool hasTexts = !decideTxt.empty() && !cancleTxt.empty();
    auto open = [=, this](Answer click) {
        if (hasTexts)
            retryDialog->Open(title, message, decideTxt, cancleTxt, click);
        else
            retryDialog->Open(title, message, click);
    };
    run(openInTurn(retryDialog, open, func, isNetwrokRebootBlock));
}
void CommonUI::OpenRetryBootDialog(Text title, Text message, Answer func, bool isNetwrokRebootBlock) {
    auto open = [=, this](Answer click) { retryBootDialog->Open(title, message, click); };
    run(openInTurn(retryBootDialog, open, func, isNetwrokRebootBlock));
}
void CommonUI::OpenDataUpdateDialog(Text title, Text message, Answer func, bool isNetwrokRebootBlock) {
    // The button texts are looked up at the time of the request, not when the dialog gets its
    // turn.
    auto decide = text("NETWORK_ERROR_DATA_UPDATE_START", "データ更新開始");
    auto cancel = text("COMMON_CONFIRM_CANCEL", "キャンセル");
    auto open = [=, this](Answer click) { dataUpdateDialog->Open(title, message, decide, cancel, click); };
    run(openInTurn(dataUpdateDialog, open, func, isNetwrokRebootBlock));
}

// ---- questions
void CommonUI::OpenConfirmDialog(Text title, Text message, Answer func, const QuestionOptions& options) {
    // Opens at once, without the wait of openInTurn, and func goes in as it is, without the Close
    // that is wrapped round an error's answer. CloseConfirmDialog is there for the caller to do
    // that.
    commonConfirmDialog->Open(title, message, std::move(func), options);
}
void CommonUI::OpenConfirmDialog(Text title, Text message, Text decideTxt, Text cancleTxt, Answer func,
                                 QuestionOptions options) {
    // The options came by value, so the caller's own stay as they were. The two texts replace
    // whatever the options held, even when they are empty.
    options.decide = decideTxt;
    options.cancel = cancleTxt;
    OpenConfirmDialog(title, message, std::move(func), options);
}
void CommonUI::OpenConfirmDecideDlg(Text title, Text message, Text decideTxt, Text cancleTxt, Answer func,
                                    QuestionOptions options) {
    // Set whatever the caller passed, as this is the one thing that sets this question apart from
    // the plain one with the same arguments.
    options.isDecideSe = true;
    OpenConfirmDialog(title, message, decideTxt, cancleTxt, std::move(func), std::move(options));
}
void CommonUI::OpenConfirmDialogOnFade(Text title, Text message, Text decideText, Text cancelText, Answer func,
                                       QuestionOptions options) {
    // Overrides a depth given in the options; a caller who needs another depth has to use
    // OpenConfirmDialog.
    options.depth = DIALOG_ON_MASKFADE_DEPTH;
    OpenConfirmDialog(title, message, decideText, cancelText, std::move(func), std::move(options));
}
void CommonUI::CloseConfirmDialog(Callback callback) { commonConfirmDialog->Close(std::move(callback)); }

void CommonUI::OpenTripleButtonDlg(Text title, Text message, Text cancelBtnMsg, Text middleBtnMsg, Text rightBtnMsg,
                                   std::function<void(AnyKind)> callback, int32_t fontSize, int32_t positionY,
                                   int32_t spacingY, bool canMaskTouchClose, Se middleSe, Se rightSe) {
    shown(tripleButtonDialog, "TripleButtonDlg")
        .Open(title, message, cancelBtnMsg, middleBtnMsg, rightBtnMsg, callback, fontSize, positionY, spacingY,
              canMaskTouchClose, middleSe, rightSe);
}
void CommonUI::CloseTripleButtonDlg(Callback closed_act) { closeAndCall(tripleButtonDialog, std::move(closed_act)); }
// Replaces the callback of a dialog that exists already. With no dialog the callback is dropped,
// not kept for the next opening, so call this after OpenTripleButtonDlg.
void CommonUI::setCallbackTripleButtonDlg(std::function<void(AnyKind)> callback) {
    if (tripleButtonDialog) tripleButtonDialog->setCallback(callback);
}
// Passing true turns the right button off. As with the callback, nothing is remembered if the
// dialog doesn't exist yet.
void CommonUI::setStateTripleButtonDlgRightButton(bool disabled) {
    if (tripleButtonDialog) tripleButtonDialog->setStateRightButton(disabled);
}
void CommonUI::OpenMovieConfirmDialog(Text title, Text mainMessage, AnyKind mode, Answer func, bool canMaskTouchClose,
                                      MaskType maskType) {
    movieConfirmDialog->Open(title, mainMessage, mode, func, canMaskTouchClose, maskType);
}
void CommonUI::CloseMovieConfirmDialog(Callback callback) { movieConfirmDialog->Close(std::move(callback)); }
void CommonUI::OpenLinkConfirmDialog(Text message, Answer func, Text linkPath, Text linkTexture, int32_t panel_depth,
                                     int32_t maxLine, int32_t messageFontSize) {
    linkConfirmDialog->Open(message, func, linkPath, linkTexture, panel_depth, maxLine, messageFontSize);
}
void CommonUI::CloseLinkConfirmDialog(Callback callback) { linkConfirmDialog->Close(std::move(callback)); }

// ---- notices
void CommonUI::SelectNotificationDialog(bool) {
    // The callback is taken out before the closing starts. A second answer during the closing
    // finds it empty and can't run the caller's func twice, and a notice opened by that func can
    // store its own callback without having it wiped afterwards.
    CloseNotificationDialog(std::exchange(closeNotificationCallback, nullptr));
}
void CommonUI::openNextNotice() {
    // The callback that ran just before may have opened a notice of its own. Without this test the
    // first in the queue would be taken out, find the dialog busy and go to the back: B, C would
    // become C, B.
    if (waitingNotices.empty() || IsActive_NotifiDialog()) return;
    // Taken off the queue before it runs, so the queue no longer holds it while it opens. One
    // notice is opened per call; the rest wait until that one closes.
    auto next = std::move(waitingNotices.front());
    waitingNotices.pop_front();
    next();
}
void CommonUI::OpenNotificationDialog(Text title, Text message, Callback func, const NoticeOptions& options) {
    openNotice(title, message, std::move(func), {}, options);
}
void CommonUI::OpenNotificationDialogOnFade(Text title, Text message, Callback func, const NoticeOptions& options) {
    // The options are const here, so the depth is changed in a copy.
    auto onFade = options;
    onFade.depth = DIALOG_ON_MASKFADE_DEPTH;
    OpenNotificationDialog(title, message, std::move(func), onFade);
}
void CommonUI::OpenNotificationDialogWithScript(Text title, Text message, Callback func, const Value& script,
                                                const NoticeOptions& options) {
    // A script counts only if it is a dictionary with something in it. An empty dictionary or
    // another kind of value leads to the plain notice below.
    if (script.isDictionary() && !script.members().empty())
        return openNotice(title, message, std::move(func), script, options);
    // Without a script just these four options are carried over. Anything else set in the options
    // falls back to its default, so a new field of NoticeOptions has to be added here if plain
    // notices should obey it.
    openNotice(title, message, std::move(func), {},
               {.depth = options.depth,
                .maxLine = options.maxLine,
                .canMaskTouchClose = options.canMaskTouchClose,
                .sound = options.sound});
}
void CommonUI::openNotice(Text title, Text message, Callback func, const Value& script, const NoticeOptions& options) {
    // While a notice is up, the new one is put in the queue as a call to this same method, which
    // checks again when its turn comes. Title and message are copied into strings of their own
    // because the caller's may be gone by then.
    if (IsActive_NotifiDialog())
        return waitingNotices.push_back([=, this, title = std::string(title), message = std::string(message)] {
            openNotice(title, message, func, script, options);
        });
    // Stored after the busy check, because there is a single slot: storing it earlier would
    // replace the callback of the notice still on screen.
    closeNotificationCallback = std::move(func);
    auto close = [this](bool isOk) { SelectNotificationDialog(isOk); };
    if (script)
        notifiDialog->Open(title, message, close, script, options);
    else
        notifiDialog->Open(title, message, close, options);
}
void CommonUI::OpenNotBuiltDialog(Text operation, Callback closed) {
    notBuilt(operation);
    OpenNotificationDialogOnFade({}, text("COMMON_NOT_BUILT"), std::move(closed), {.canMaskTouchClose = true});
}
void CommonUI::CloseNotificationDialog(Callback callback) {
    // The callback runs before the queue is looked at, so a follow-up it opens goes ahead of the
    // waiting notices. If A's callback opens A2 while B waits, the order is A, A2, B. This keeps
    // the login chains together.
    notifiDialog->Close([this, callback] {
        Call(callback); // which may open one itself
        openNextNotice();
    });
}
// A dialog that doesn't exist counts as not busy.
bool CommonUI::IsActive_NotifiDialog() const { return notifiDialog && notifiDialog->IsBusy(); }

// ---- more to read
void CommonUI::OpenPopupMessageDialog(Text message) { popupMessageDialog->Open(message); }
void CommonUI::OpenDetailInfoDialog(Text name, Text info, Text detail) { detailInfoDialog->Open(name, info, detail); }
void CommonUI::OpenDetailLongInfoDialog(Text name, Text info, Text detail) {
    detailInfoDialog->OpenWithLongInfo(name, info, detail);
}
void CommonUI::OpenDetailLongInfoDialogOnFade(Text name, Text info, Text detail) {
    OpenDetailLongInfoDialog(name, info, detail);
    // OpenWithLongInfo takes no depth, so it is set on the dialog once it has been opened.
    detailInfoDialog->SetPanelDepth(DIALOG_ON_MASKFADE_DEPTH);
}
void CommonUI::OpenLocationTermsOfUseDlg(Answer callback, bool canMaskTouchClose) {
    termsOfUseDlg->Open(text("TERMS_OF_USE_LOCATION_TITLE"), text("TERMS_OF_USE_LOCATION_MESSAGE"),
                        text("TERMS_OF_USE_SHOW"), text("TERMS_OF_USE_LOCATION_CANCEL"),
                        text("TERMS_OF_USE_LOCATION_DECIDE"), NetworkManager::WebViewAddressType::TERMS,
                        text("WEB_VIEW_TITLE_TERMS_OF_USE"), callback, canMaskTouchClose);
}
void CommonUI::CloseLocationTermsOfUseDlg() { termsOfUseDlg->Close(); }

// ---- tutorials
static List<int32_t> numbersOf(const Some<TutorialFlag::ImageId>& images) {
    // The images keep the order they were given in. With none, the result is an empty list.
    List<int32_t> ids = List<int32_t>::empty();
    for (auto image : images) ids.add(int32_t(image));
    return ids;
}
// The type of flagId picks the overload: Id and LocalId need nothing more, while EventId comes
// with the event's number. All of them end in the same tutorialBigDialog.
void CommonUI::OpenTutorialImageDialog(Images images, TutorialFlag::Id flagId, Callback closeCallback,
                                       Callback endOpenCallback, Callback endTurorialRequestFunc) {
    tutorialBigDialog->Open(numbersOf(images), flagId, closeCallback, endOpenCallback, endTurorialRequestFunc);
}
void CommonUI::OpenTutorialImageDialog(Images images, TutorialFlag::LocalId flagId, Callback closeCallback,
                                       Callback endOpenCallback, Callback endTurorialRequestFunc) {
    tutorialBigDialog->Open(numbersOf(images), flagId, closeCallback, endOpenCallback, endTurorialRequestFunc);
}
void CommonUI::OpenTutorialImageDialog(Images images, TutorialFlag::EventId flagId, int32_t eventId,
                                       Callback closeCallback, Callback endOpenCallback,
                                       Callback endTurorialRequestFunc) {
    // Not a call to itself: numbersOf returns a List of int32_t, which picks the overload below.
    OpenTutorialImageDialog(numbersOf(images), flagId, eventId, closeCallback, endOpenCallback, endTurorialRequestFunc);
}
void CommonUI::OpenTutorialImageDialog(const List<int32_t>& images, TutorialFlag::EventId flagId, int32_t eventId,
                                       Callback closeCallback, Callback endOpenCallback,
                                       Callback endTurorialRequestFunc) {
    tutorialBigDialog->Open(images, flagId, eventId, closeCallback, endOpenCallback, endTurorialRequestFunc);
}
void CommonUI::OpenImageDialogWithAssets(const List<std::string>& images, Callback closeCallback,
                                         Callback endOpenCallback, Callback endTurorialRequestFunc) {
    tutorialBigDialog->OpenWithAssets(images, closeCallback, endOpenCallback, endTurorialRequestFunc);
}
void CommonUI::OpenImageDialogAssets(const List<int32_t>& images, AnyKind kind, Callback closeCallback) {
    tutorialBigDialog->OpenAssets(images, kind, closeCallback);
}
void CommonUI::OpenImageDialogByConfigId(const List<std::string>& images, int32_t configFlg, Callback closeCallback,
                                         Callback endOpenCallback, Callback endTurorialRequestFunc) {
    tutorialBigDialog->OpenByConfigId(images, configFlg, closeCallback, endOpenCallback, endTurorialRequestFunc);
}
bool CommonUI::IsActive_TutorialBigDialog() const { return tutorialBigDialog->IsBusy(); }

void CommonUI::OpenTutorialNotificationDialog(Text message, TutorialFlag::Id flagId, Callback callback) {
    // The message's own callback closes it, and the caller's callback is passed to that Close
    // instead of being called straight away.
    tutorialNotificationMessage->Open(
        message, flagId, [this, callback] { tutorialNotificationMessage->Close(callback); }, MaskType::MASK);
}
void CommonUI::InitTurotialArrowMark() { tutorialArrowMenu->Init(); }
void CommonUI::OpenTutorialArrowMark(Places posList, Angles ways, Rects rects, Callback callback) {
    tutorialArrowMenu->Open(posList, ways, rects, callback);
}
void CommonUI::CloseTutorialArrowMark(Callback callback) { tutorialArrowMenu->Close(callback); }
void CommonUI::OpenTutorialNotificationDialogArrow(Text message, Places posList, Rects rects, Angles ways,
                                                   Vec2 messagePos, int32_t fontSize, Callback callbackFunc) {
    // An empty message means arrows alone. CloseTutorialNotificationDialogArrow still closes both
    // the message and the arrows.
    if (!message.empty()) tutorialNotificationMessage->OpenWithArrow(message, messagePos, fontSize);
    // Mind the order: this method takes rects before ways, OpenTutorialArrowMark takes ways before
    // rects.
    OpenTutorialArrowMark(posList, ways, rects, callbackFunc);
}
void CommonUI::CloseTutorialNotificationDialogArrow(Callback callbackFunc) {
    // Both closings get a copy of this function, and the copies share one flag through the
    // pointer. The first call finds false and sets it; the second finds true and calls
    // callbackFunc. So both closings have to report back, in either order, or callbackFunc never
    // runs.
    auto closed = [callbackFunc, isOther = std::make_shared<bool>()] { // by the later of the two
        if (std::exchange(*isOther, true)) Call(callbackFunc);
    };
    tutorialNotificationMessage->Close(closed);
    CloseTutorialArrowMark(closed);
}
void CommonUI::OpenTutorialNotificationDialogBox(Text message, Rects rects, Vec2 messagePos, int32_t fontSize,
                                                 TutorialFlag::Id flagId, Callback callback, Callback opencallback) {
    // The arrow menu opens with no places and no angles, for its rects alone. It is also the one
    // that gets opencallback; the message gets the callback for closing, which takes down both.
    tutorialArrowMenu->Open({}, {}, rects, opencallback);
    tutorialNotificationMessage->Open(
        message, flagId, [this, callback] { CloseTutorialNotificationDialogArrow(callback); }, MaskType::CLEAR,
        messagePos, fontSize);
}
void CommonUI::OpenEventTutorialNotificationDialog(Text message, Rects rects, Vec2 messagePos, Vec3 touchObjPos,
                                                   Callback callback, Callback opencallback) {
    // Works as the box above, but the message is opened with touchObjPos and without a tutorial
    // flag.
    tutorialArrowMenu->Open({}, {}, rects, opencallback);
    tutorialNotificationMessage->Open(message, messagePos, touchObjPos, -1,
                                      [this, callback] { CloseTutorialNotificationDialogArrow(callback); });
}
}
