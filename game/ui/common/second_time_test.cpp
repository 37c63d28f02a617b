// Every window that all screens share is opened twice: first with as much as it can show, then, out of the callback of
// its closing, with as little. It must look as if it had never been open. A new window needs a line here.
#include "engine/core/test_log.h"
#include "engine/scene/layout.h"
#include "engine/view/test_look.h"
#include "engine/view/window.h"
#include "game/masterdata/json_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/detail_info_dialog.h"
#include "game/ui/common/error_dialog.h"
#include "game/ui/common/movie_confirm_dialog.h"
#include "game/ui/common/popup_message_dialog.h"
#include "game/ui/common/terms_of_use_dlg.h"
#include "game/ui/common/tutorial_arrow_menu.h"
#include "game/ui/common/tutorial_notification_message.h"
#include <gtest/gtest.h>

namespace game {
namespace {
// Has single and double line breaks besides its length, so a label must both wrap and break it.
// The detail window gets it three times over.
const std::string Long =
    "以下夥伴目前正在編隊中。將其作為素材使用後，該編隊的空位會由預備成員補上。\n若編隊中沒有預備"
    "成員，則在下次出發前需要重新編組。穿戴的裝備會自動卸下並回到倉庫，不會消失。\n\n確定要繼續嗎？"
    "以下夥伴目前正在編隊中。將其作為素材使用後，該編隊的空位會由預備成員補上。";

// One row of the table. openBare runs on a fresh hub for the reference look, and again on another
// hub after openFull and close. close has to call closed once the window can be opened again,
// because the bare opening happens inside that call.
struct SharedWindow {
    // The first test uses this only in its messages, but the second compares it with the names of
    // the hub's dialogs, so a misspelt name fails there.
    const char* name; // of its object in the hub's layout; others are made for each opening
    std::function<void(CommonUI&)> openFull, openBare;
    std::function<void(CommonUI&, Callback closed)> close;
    // Checked both ways: the full and the bare look must differ when this is false and must be
    // equal when it is true.
    bool isAlwaysSame = false; // there is nothing to give it
};
// Takes any arguments and returns nothing, so it fits callbacks of different signatures.
auto nothing = [](auto&&...) {};
// Keeps a pointer to the member rather than the window itself, since each hub built by the test
// has a window of its own.
template<class Window> auto closes(Wired<Window> CommonUI::* window) {
    return [window](CommonUI& ui, Callback closed) { (ui.*window)->Close(closed); };
}
// Windows without a callback of their own tell the end of the closing through the base.
template<class Window> auto closesByTap(Window& (*find)(CommonUI&)) {
    return [find](CommonUI& ui, Callback closed) {
        find(ui).OnClickClose();
        // Steps until the base is no longer busy, for one second at most. closed() runs after that
        // even if the window is still busy, so a closing that hangs shows up as a wrong look
        // instead of an endless loop.
        for (int32_t i = 0; i < 60 && find(ui).IsBusy(); ++i) engine::Window::step(1.0 / 60);
        closed();
    };
}

std::vector<SharedWindow> sharedWindows() {
    using Ui = CommonUI;
    return {
        {"commonConfirmDialog",
         [](Ui& ui) {
             // Sets options which the bare opening leaves at their defaults. A size, offset, mask
             // or button text that survives the closing then appears in the comparison.
             ui.OpenConfirmDialog("強化確認", Long, "繼續", "返回編隊", nothing,
                                  {.isDecideSe = true,
                                   .messageSize = {500, 120},
                                   .fontSize = 40,
                                   .windowY = 50,
                                   .messageY = 70,
                                   .spacingY = 9,
                                   .canMaskTouchClose = true,
                                   .mask = BaseDialog::MaskType::BLACK});
         },
         [](Ui& ui) { ui.OpenConfirmDialog("", "嗎？", nothing); },
         [](Ui& ui, Callback closed) { ui.CloseConfirmDialog(closed); }},
        {"movieConfirmDialog",
         [](Ui& ui) { ui.OpenMovieConfirmDialog("序章", Long, MovieConfirmDialog::Mode::Play, nothing, true); },
         [](Ui& ui) { ui.OpenMovieConfirmDialog("", "嗎？", MovieConfirmDialog::Mode::Download, nothing); },
         [](Ui& ui, Callback closed) { ui.CloseMovieConfirmDialog(closed); }},
        {"linkConfirmDialog",
         [](Ui& ui) { ui.OpenLinkConfirmDialog(Long, nothing, "https://example.com", {}, 190, 2, 14); },
         [](Ui& ui) { ui.OpenLinkConfirmDialog("嗎？", nothing, ""); },
         [](Ui& ui, Callback closed) { ui.CloseLinkConfirmDialog(closed); }},
        {"termsOfUseDlg", [](Ui& ui) { ui.OpenLocationTermsOfUseDlg(nothing, true); },
         [](Ui& ui) { ui.OpenLocationTermsOfUseDlg(nothing); },
         [](Ui& ui, Callback closed) { ui.termsOfUseDlg->Close(closed); }, true},
        {"notifiDialog",
         [](Ui& ui) {
             // The script moves title, message and button, and the options change depth, sizes and
             // line count. The bare opening names none of these, so it depends on the window
             // putting them back.
             ui.OpenNotificationDialogWithScript(
                 "登入獎勵", Long, nullptr,
                 json::parse(R"({"titleOffset":[9,9],"messageOffset":[7,7],"buttonOffset":[5,5]})"),
                 {.depth = 190, .maxLine = 2, .titleSize = 40, .fontSize = 12, .isLineDraw = true});
         },
         [](Ui& ui) { ui.OpenNotificationDialog("", "完成", nothing); },
         [](Ui& ui, Callback closed) { ui.CloseNotificationDialog(closed); }},
        {"detailInfoDialog", [](Ui& ui) { ui.OpenDetailLongInfoDialogOnFade("星光庇佑", "冷卻", Long + Long + Long); },
         [](Ui& ui) { ui.OpenDetailInfoDialog("", "", "無"); },
         closesByTap<DetailInfoDialog>([](Ui& ui) -> DetailInfoDialog& { return *ui.detailInfoDialog; })},
        {"popupMessageDialog", [](Ui& ui) { ui.OpenPopupMessageDialog(Long); },
         [](Ui& ui) { ui.OpenPopupMessageDialog("無"); },
         closesByTap<PopupMessageDialog>([](Ui& ui) -> PopupMessageDialog& { return *ui.popupMessageDialog; })},
        {"tutorialNotificationMessage",
         [](Ui& ui) { ui.OpenEventTutorialNotificationDialog(Long, Rect{0, 0, 9, 9}, {40, 30}, {60, 60, 0}, nullptr); },
         [](Ui& ui) { ui.OpenTutorialNotificationDialog("看這裡", TutorialFlag::Id::NULL_, nullptr); },
         [](Ui& ui, Callback closed) { ui.CloseTutorialNotificationDialogArrow(closed); }},
        {"tutorialArrowMenu",
         [](Ui& ui) {
             // Two arrows with two areas here, one of each in the bare opening: a second arrow
             // left standing would be seen.
             ui.OpenTutorialArrowMark({Vec2(9, 9), Vec2(90, 9)}, {0.f, 90.f},
                                      {Rect{0, 0, 90, 90}, Rect{200, 0, 90, 90}});
         },
         [](Ui& ui) { ui.OpenTutorialArrowMark(Vec2(5, 5), 0.f, Rect{0, 0, 9, 9}); },
         [](Ui& ui, Callback closed) { ui.CloseTutorialArrowMark(closed); }},
        {"tutorialNotificationDialog",
         [](Ui& ui) { ui.tutorialNotificationDialog->Open(Long, TutorialFlag::Id::NULL_, nullptr); },
         [](Ui& ui) { ui.tutorialNotificationDialog->Open("無", TutorialFlag::Id::NULL_, nullptr); },
         closes(&Ui::tutorialNotificationDialog)},
        {"warningDialog", [](Ui& ui) { ui.warningDialog->Open("連線", Long, nothing, true); },
         [](Ui& ui) { ui.warningDialog->Open("", "無", nothing, false); }, closes(&Ui::warningDialog)},
        {"errorDialog", [](Ui& ui) { ui.errorDialog->Open("連線", Long, nothing); },
         [](Ui& ui) { ui.errorDialog->Open("", "無", nothing); }, closes(&Ui::errorDialog)},
        {"retryDialog", [](Ui& ui) { ui.retryDialog->Open("連線", Long, "再試一次吧", "不要", nothing); },
         [](Ui& ui) { ui.retryDialog->Open("", "無", nothing); }, closes(&Ui::retryDialog)},
        {"retryBootDialog", [](Ui& ui) { ui.retryBootDialog->Open("連線", Long, "再試一次吧", "不要", nothing); },
         [](Ui& ui) { ui.retryBootDialog->Open("", "無", nothing); }, closes(&Ui::retryBootDialog)},
        {"dataUpdateDialog", [](Ui& ui) { ui.dataUpdateDialog->Open("連線", Long, "再試一次吧", "不要", nothing); },
         [](Ui& ui) { ui.dataUpdateDialog->Open("", "無", "好", "不", nothing); }, closes(&Ui::dataUpdateDialog)},
        // ---- made for each opening
        {"TripleButtonDlg",
         [](Ui& ui) {
             ui.OpenTripleButtonDlg("", Long, "關閉", "支援編組", "友情召喚", nothing, 40, 30, 9, true);
             // Has to follow the opening, which makes the window whose button it sets.
             ui.setStateTripleButtonDlgRightButton(true);
         },
         [](Ui& ui) { ui.OpenTripleButtonDlg("", "嗎？", "一", "二", "三", nothing); },
         [](Ui& ui, Callback closed) { ui.CloseTripleButtonDlg(closed); }},
        {"ClassCompatibilityMenu", [](Ui& ui) { ui.OpenClassCompatibilityMenu(); },
         [](Ui& ui) { ui.OpenClassCompatibilityMenu(); },
         [](Ui& ui, Callback closed) { ui.CloseClassCompatibilityMenu(closed); }, true},
    };
}

// Builds hubs and describes what they show. scene is the root of the latest hub, and look() reads
// it, so a look belongs to whichever hub was built last.
struct OpenedTwice : testing::Test {
    GameObject* scene = nullptr;
    CommonUI& freshHub() {
        // Destroys the previous hub, so a reference from an earlier call must not be used after
        // this one.
        world().clear();
        scene = &world().addRoot(&buildTree(readLayout("UIRoot\n  CommonUI like=CommonUI/CommonUI\n", "Hub"), "Hub"));
        return *CommonUI::Instance();
    }
    void rest() { // what moves comes to its end
        // Sixty steps of a sixtieth make one second; a movement that takes longer is still under
        // way afterwards.
        for (int32_t i = 0; i < 60; ++i) Window::step(1.0 / 60);
    }
    Look look() { // without what moves
        // Describes the scene, lets a third of a second pass and describes it again. Lines missing
        // from the second description are dropped, so a blinking or drifting part can't make two
        // looks differ by the moment they were taken.
        auto first = lookOf(*scene);
        for (int32_t i = 0; i < 20; ++i) Window::step(1.0 / 60);
        // The capture is evaluated once, so the second description is made a single time and not
        // for each line.
        std::erase_if(first, [now = lookOf(*scene)](auto& line) { return !now.contains(line); });
        return first;
    }
    ~OpenedTwice() override { world().clear(); }
};
}

TEST_F(OpenedTwice, SharedWindowsLookAsIfForTheFirstTime) {
    takeLog();
    for (auto& window : sharedWindows()) {
        // The reference: the bare contents on a hub where no window has been opened yet.
        window.openBare(freshHub());
        rest();
        auto first = look();
        // Guards the comparison at the end. If the window didn't appear, two nearly empty looks
        // would agree and the test would pass without having seen it.
        EXPECT_GT(first.size(), 2u) << window.name << " isn't seen";

        auto& ui = freshHub();
        window.openFull(ui);
        rest();
        // Taken while the full window stands. If it looked like the bare one, the final comparison
        // could not show that anything had been cleared.
        EXPECT_EQ(difference(first, look()).empty(), window.isAlwaysSame) << window.name;
        // Opens from inside the closing callback, the earliest moment a caller could, when state
        // that is reset too late would still spoil the new opening.
        window.close(ui, [&] { window.openBare(ui); });
        // One rest for the closing and one for the opening that starts at its end; a single second
        // might not cover both.
        rest();
        rest();
        // Compared with an empty text rather than by empty(), so that a failure prints the lines
        // that differ.
        EXPECT_EQ(difference(first, look()), "") << window.name;
    }
}
// Walks the dialogs below a fresh hub and wants each in the table or in the list of exceptions.
// The reverse isn't checked: a row without such a dialog passes, which the windows made for each
// opening rely on.
TEST_F(OpenedTwice, EverySharedWindowIsHeld) {
    // Each exception gives its reason. A dialog named here is not opened twice by the test above.
    static const std::set<std::string> elsewhere{
        "notificationDialog",     // marks the lost connection: connect_mark_test
        "tutorialBigDialog",      // shows downloads: tutorial_big_dialog_test
        "dummyErrorSelectDialog", // nothing opens it
    };
    std::set<std::string> held;
    for (auto& window : sharedWindows()) held.insert(window.name);
    for (auto dialog : freshHub().gameObject().allBelow<BaseDialog>())
        EXPECT_TRUE(held.contains(dialog->gameObject().name()) || elsewhere.contains(dialog->gameObject().name()))
            << dialog->gameObject().name();
    takeLog();
}
}
