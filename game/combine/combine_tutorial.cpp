/*
 * Each frame the next step is worked out anew from what the screen shows. Once the control of that
 * step has stood still from one frame to the next, a sign is put at it, four guards are laid
 * around it and its list stops scrolling. When the step or its control changes, these are taken
 * back, and nothing new is shown until the old sign has closed. The menu bar stays switched off
 * between two signs and comes back when the guidance ends.
 */
#include "game/combine/combine_tutorial.h"
#include "engine/view/collider.h"
#include "engine/view/panel.h"
#include "engine/view/pointer.h"
#include "engine/view/scroll_view.h"
#include "game/combine/combine_growth.h"
#include "game/combine/combine_selection.h"
#include "game/combine/combine_view_info.h"
#include "game/combine/menu_list_control.h"
#include "game/combine/servant_combine_control.h"
#include "game/common/tutorial_flag.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/localization_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/list/ui_touch_press.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(CombineTutorial, guardPanel, guards)
using Progress = CombineTutorial::CombineTutorialProgress;
using Flag = TutorialFlag::Id;

void CombineTutorial::wake() {
    root = get<CombineRootComponent>();
    growth = get<CombineGrowth>();
    guardPanel->gameObject().isActive(false);
}
void CombineTutorial::ShowTutorial() { isGuiding = true; }
void CombineTutorial::UnBlockTutorial() {
    // Without guidance under way there is nothing to take back, so a second call changes nothing.
    if (!std::exchange(isGuiding, false)) return;
    release();
    shown = {};
    MainMenuBar::SetMenuBtnColliderEnable(true, false);
}

// ---- what comes next
CombineTutorial::Step CombineTutorial::next() const {
    auto ui = CommonUI::Instance();
    bool isCovered = ui->maskFadeIsBusy() || ui->maskFadeIsDisp() || ui->isBusyDialog() ||
                     ui->IsActive_NotifiDialog() || ui->IsActive_TutorialBigDialog();
    // An empty step differs from the one shown, so the sign goes away while something covers the
    // scene and returns by itself afterwards.
    if (isCovered || root->IsChanging()) return {};
    if (growth->IsGrowing()) {
        auto& question = *growth->exeCombineDlg;
        return {Progress::COMBINE_COMFIRM_DIALOG, question.IsBusy() ? &question.decideButton->gameObject() : nullptr};
    }
    bool isInMenu = root->state == CombineRootComponent::State::INIT_TOP;
    // Asked before panel and list are looked at: these would lead him into another strengthening
    // instead of out.
    if (TutorialFlag::Get(Flag::TUTORIAL_LABEL_END)) // he has done it
        return {isInMenu ? Progress::TOP_CLOSE_BUTTON : Progress::COMBINE_CLOSE_BUTTON, &*root->titleInfo->backBtn};
    if (!isInMenu) return root->menuState == CombineRootComponent::MenuState::MENU_TOP ? nextOnPanel() : nextInList();
    for (auto entry : root->menuCtr->gameObject().allBelow<CombineMenuEntry>())
        if (entry->type == CombineRootComponent::State::SVT_COMBINE)
            return {Progress::TOP_SVT_COMBINE, &entry->gameObject()};
    return {};
}
CombineTutorial::Step CombineTutorial::nextOnPanel() const {
    auto panel = dynamic_cast<ServantCombineControl*>(root->panel());
    if (!panel) return {};
    if (!panel->Base()) return {Progress::COMBINE_BASE, &panel->baseTouch->gameObject()};
    if (panel->Materials().isEmpty()) return {Progress::COMBINE_MATERIAL, &panel->selectMaterialSvtBtn->gameObject()};
    return {Progress::COMBINE_DICTION_BUTTON, panel->IsExeCombine() ? &panel->combineBtn->gameObject() : nullptr};
}
CombineTutorial::Step CombineTutorial::nextInList() const {
    auto& menu = *root->selection->servantList;
    auto& list = *menu.combineSvtManager;
    bool isMaterial = root->menuState == CombineRootComponent::MenuState::MATERIAL_SELECT;
    if (!list.IsInput()) return {};
    if (isMaterial && list.GetSelectSum() > 0)
        return {Progress::LIST_DICTION_BUTTON, &menu.combineViewInfo->decideButton->gameObject()};
    Step first{isMaterial ? Progress::LIST_SELECT_MATERIAL : Progress::LIST_SELECT_BASE};
    // Ranks are compared from left to right: a fitting card first, then, for material, the lower
    // rarity, then the higher row, then the place further left. Material of rarity 1, (true, -1),
    // beats rarity 3, (true, -3), but a card that isn't meant as material, (false, -1), loses to
    // both.
    std::tuple<bool, int32_t, float, float> best{};
    for (auto cell : list.ObjectList()) {
        auto row = cell->GetItem<CardListViewItem>();
        if (!row || row->IsCanNotSelect() || row->IsBase() || !Pointer::isReachable(cell->gameObject())) continue;
        auto& card = *row->UserServant();
        auto at = cell->gameObject().position();
        std::tuple rank(isMaterial ? card.IsCombineMaterial() : !card.isLevelMax(),
                        isMaterial ? -card.getRarity() : 0, // nobody is led to give up his best
                        at.y, -at.x);
        // The first candidate is taken whatever its rank, as one below the middle of the screen
        // could rank under the empty `best`.
        if (first.target && rank < best) continue;
        best = rank;
        first.target = &cell->gameObject();
    }
    return first;
}

// ---- showing it
void CombineTutorial::update() {
    if (!isGuiding || isClosing) return;
    // The flag alone isn't the end: until the progress has passed _3 as well, he is still led out
    // by the back button.
    if (TutorialFlag::Get(Flag::TUTORIAL_LABEL_END) &&
        TutorialFlag::GetProgress() > int32_t(TutorialFlag::Progress::_3))
        return UnBlockTutorial();
    auto now = next();
    if (now == shown) return;
    // This sets isClosing, so in this frame the new control is usually just remembered, not yet
    // pointed at.
    if (shown.target) release();
    shown = {};
    auto touched = now.target ? now.target->getBelow<Collider>(false) : nullptr;
    auto at = touched ? touched->bounds().min : Vec3();
    // What slides in has another corner in each frame and has to wait; what rests is pointed at in
    // the second frame at the earliest.
    bool isStill = touched && now == seen && at == seenAt;
    seen = now;
    seenAt = at;
    if (isStill && !isClosing) point(now);
}
void CombineTutorial::release() {
    guardPanel->gameObject().isActive(false);
    if (heldList) heldList->isEnabled(true);
    heldList = nullptr;
    // Keeps update() idle until the callback, so that no new sign opens while the old one is
    // closing.
    isClosing = true;
    CommonUI::Instance()->CloseTutorialNotificationDialogArrow(whileAlive([this] { isClosing = false; }));
}
void CombineTutorial::point(const Step& step) {
    // One row for each value of CombineTutorialProgress, in the same order, as the value is the
    // index: COMBINE_BASE is 1 and gets the second row. A new step needs its row at the same
    // place.
    static constexpr struct {
        const char* message;
        Vec2 messagePos;
        float arrowWay; // degrees; 0: down from above
    } signs[] = {{nullptr, {}, 90},
                 {"TUTORIAL_MESSAGE_COMBINE2", {140, -70}, 0},
                 {nullptr, {}, 0},
                 {"TUTORIAL_MESSAGE_COMBINE3", {0, -140}, 90}, // above it stands what is missing
                 {nullptr, {}, 0},
                 {nullptr, {}, 90}, // above it lies another button
                 {"TUTORIAL_MESSAGE_COMBINE4", {0, -41}, 0},
                 {nullptr, {}, 270}, // above it stands what he has
                 {"TUTORIAL_MESSAGE_COMBINE5", {0, -40}, 180},
                 {nullptr, {}, 180}};
    constexpr float Beyond = 4096; // any screen's edge
    shown = step;
    auto& sign = signs[size_t(step.progress)];
    // Relies on update(), which comes here only after it has found this collider.
    auto box = step.target->getBelow<Collider>(false)->bounds();
    auto middle = box.center();
    // The tip lies on the edge from which the arrow comes. From above it is at most 60 over the
    // middle: a box from 0 to 300 gets it at 210, one from 0 to 80 at its upper edge, 80.
    Vec2 arrow = sign.arrowWay == 90    ? Vec2(box.min.x, middle.y)
                 : sign.arrowWay == 180 ? Vec2(middle.x, box.min.y)
                 : sign.arrowWay == 270 ? Vec2(box.max.x, middle.y)
                                        : Vec2(middle.x, std::min(box.max.y, middle.y + 60)); // within what is tall

    auto guard = [this](size_t i, Vec2 from, Vec2 to) {
        guards[i].center(Vec3((from + to) / 2.0f, 0));
        guards[i].size(Vec3(to - from, 1));
    };
    // Left and right take the full height, above and below just the width of the box; together
    // they leave the box itself open and nothing else.
    guard(0, {-Beyond, -Beyond}, {box.min.x, Beyond});
    guard(1, {box.max.x, -Beyond}, {Beyond, Beyond});
    guard(2, {box.min.x, box.max.y}, {box.max.x, Beyond});
    guard(3, {box.min.x, -Beyond}, {box.max.x, box.min.y});
    constexpr int32_t OverScene = 100, OverQuestion = 139; // below the hub's own windows
    guardPanel->depth(step.progress == Progress::COMBINE_COMFIRM_DIALOG ? OverQuestion : OverScene);
    guardPanel->gameObject().isActive(true);
    // If the list could scroll, the control would move away from the sign and from the gap between
    // the guards.
    heldList = step.target->getAbove<ScrollView>();
    if (heldList) heldList->isEnabled(false);
    MainMenuBar::SetMenuBtnColliderEnable(false, false);
    CommonUI::Instance()->OpenTutorialNotificationDialogArrow(sign.message ? text(sign.message) : "", arrow,
                                                              Rect(box.min.x, box.min.y, box.size().x, box.size().y),
                                                              sign.arrowWay, sign.messagePos, -1);
}
}
