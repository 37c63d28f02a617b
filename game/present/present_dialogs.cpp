/*
 * Holds the dialogs round the present box: a long text to confirm or read, the choice of where to
 * go when there is no room, the rewards of event points and the filter by kind. Each is set up
 * anew whenever it opens, because the same object serves several cases: buttons move, hide or
 * change their look, and both branches have to set what the other one changed. The error dialog
 * remembers what there was no room for and builds the jump to another scene from it. The filter
 * works on its own sort info and compares it with the one from its opening to tell whether
 * anything changed.
 */
#include "game/present/present_dialogs.h"
#include "engine/view/grid.h"
#include "engine/view/label.h"
#include "engine/view/scroll_view.h"
#include "engine/view/sprite.h"
#include "game/common/scene_jump_info.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/present/user_present_box_window.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(UserPresentDialog, subtitle, decideButton, closeButton)
FIELDS(UserPresentBoxErrorDialog, shopButton, combineButton, warehouseButton)
CALLABLE(UserPresentBoxErrorDialog, OnClickShopButton, OnClickCombineButton, OnClickWarehouseButton)
FIELDS(UserPresentBoxEventPointRewardDialog, scrView, itemLabel, numLabel)
FIELDS(PresentBoxFilterSelectMenu, buttonGrid, templateButton)
CALLABLE(PresentBoxFilterSelectMenu, OnClickAllSelect, OnClickInitialize)

// ---- a long text
void UserPresentDialog::show(const std::string& key, const std::string& message, bool isQuestion, Callback close,
                             Callback decide) {
    // A question has two buttons, so the close button makes room at x -158 and turns steel; alone
    // it stands at 0 in gold. Only x changes, the height comes from the layout.
    constexpr float Beside = -158;
    auto place = closeButton->localPosition();
    closeButton->localPosition({isQuestion ? Beside : 0, place.y, place.z});
    closeButton->get<Sprite>()->spriteName(isQuestion ? "button_steel" : "button_gold");
    decideButton->isActive(isQuestion);
    auto most = isQuestion
                    ? "\n" + LocalizationManager::Format(key + "_SUBTITLE_SMALL", BalanceConfig::PresentBoxCheckMax)
                    : std::string();
    // The key is the beginning of several text keys: _TITLE and _SUBTITLE are needed for every
    // dialog, _SUBTITLE_SMALL for questions too, where it adds a line with the most presents that
    // can be checked.
    subtitle->text(text(key + "_SUBTITLE") + most);
    Open(text((key + "_TITLE").c_str()), message, std::move(close), std::move(decide));
}
void UserPresentDialog::OpenRecieve(const std::string& message, Callback closeAction, Callback decideAction) {
    show("PRESENT_RECIEVE_DIALOG", message, true, std::move(closeAction), std::move(decideAction));
    // Written after show, so that these words stand whatever Open has put on the buttons.
    if (closeLabel) closeLabel->text(text("PRESENT_RECIEVE_DIALOG_CANCEL"));
    if (decideLabel) decideLabel->text(text("PRESENT_RECIEVE_DIALOG_DECIDE"));
}
void UserPresentDialog::OpenHistory(const std::string& message, Callback closeAction) {
    show("PRESENT_HISTORY_DIALOG", message, false, std::move(closeAction), nullptr);
    if (closeLabel) closeLabel->text(text("COMMON_CONFIRM_CLOSE"));
}

// ---- no room
void UserPresentBoxErrorDialog::Open(const std::string& message, JUMP_TYPE type, CallbackFunc callback) {
    ask(std::move(callback), [&] {
        // ChangeScene needs it later to choose the jump.
        jumpType = type;
        messageLabel->text(message);
        bool isCode = type == JUMP_TYPE::COMMAND_CODE; // they can only be sold
        // It goes into the middle of the text key: equipment gives SHORT_SERVANT_EQ_SELL, a
        // command code SHORT_SERVANT_COMMAND_CODE_SELL, a servant SHORT_SERVANT_SELL.
        std::string kind = isCode ? "COMMAND_CODE_" : type == JUMP_TYPE::EQUIP ? "EQ_" : "";
        auto say = [&](UICommonButton& button, const char* what) {
            button.gameObject().getBelow<Label>()->words("SHORT_SERVANT_" + kind + what);
        };
        say(*shopButton, "SELL");
        if (!isCode) say(*combineButton, "COMBINE"), say(*warehouseButton, "WAREHOUSE");
        combineButton->gameObject().isActive(!isCode);
        warehouseButton->gameObject().isActive(!isCode);
        // For command codes the sell button stands at x 160 and cancel at -160, both at y -152,
        // with the message at 40. Otherwise sell goes back to (-240, -62), cancel to the middle of
        // the lower row, and the message rises to 80 to leave room for two rows.
        constexpr float Last = -152, Beside = 160; // of the two that are left then
        messageLabel->gameObject().localPosition({0, isCode ? 40.0f : 80.0f, 0});
        shopButton->gameObject().localPosition(isCode ? Vec3(Beside, Last, 0) : Vec3(-240, -62, 0));
        cancelButton->gameObject().localPosition({isCode ? -Beside : 0, Last, 0});
    });
}
// The jump tells the next scene which page to show. The shop gets the kind as a number, Combine a
// page for equipment or servants, and the warehouse a page for equipment alone; for servants it
// opens without a jump.
void UserPresentBoxErrorDialog::ChangeScene(SceneList::Type scene) {
    if (state != State::INPUT || !MeridelSceneManager::isThere(scene)) return;
    bool isEquip = jumpType == JUMP_TYPE::EQUIP;
    Ref<SceneJumpInfo> jump;
    if (scene == SceneList::Type::Shop) jump = make<SceneJumpInfo>("SellServant", int32_t(jumpType));
    if (scene == SceneList::Type::Combine) jump = make<SceneJumpInfo>(isEquip ? "ServantEQCombine" : "ServantCombine");
    if (scene == SceneList::Type::Warehouse && isEquip) jump = make<SceneJumpInfo>("ServantEquipList");
    // The dialog answers only once the change of scene has begun. If it is refused, the dialog
    // stays open and the player can choose something else.
    if (MeridelSceneManager::transitionScene(scene, MeridelSceneManager::FadeType::BLACK, jump))
        answer(SystemSeKind::DECIDE, true);
}

// ---- rewards of points
void UserPresentBoxEventPointRewardDialog::Open(const EventPointReward& evpReward, CallbackFunc callback) {
    ask(std::move(callback), [&] {
        auto item = table<ItemMaster>().getEntityFromId(evpReward.itemId);
        auto name = item ? item->name : "";
        titleLabel->text(LocalizationManager::Format("PRESENT_BOX_EVENT_POINT_REWARD_TITLE", name));
        messageLabel->text(LocalizationManager::Format("PRESENT_BOX_EVENT_POINT_REWARD_MESSAGE", name));
        closeLabel->text(text("COMMON_CONFIRM_CLOSE"));
        setButtons(Buttons::CloseOnly);
        std::string names, details;
        // Names and details get one line per reward each, so that line n of one column belongs to
        // line n of the other.
        for (auto& line : orEmpty(evpReward.eventPointReward)) {
            names += (names.empty() ? "" : "\n") + line->name;
            details += (details.empty() ? "" : "\n") + line->detail;
        }
        itemLabel->text(names);
        numLabel->text(details);
        auto left = itemLabel->printedSize().x, right = numLabel->printedSize().x;
        // Shrinks both columns alike when they are too wide together, but never enlarges them.
        // With a width of 600, a gap of 10 and columns of 400 and 380, the scale is 600 / 800 =
        // 0.75. The middle is then 7.5, the names are placed at 0 and the details at 15; reaching
        // 300 to the left and 285 to the right, they fill -300 to 300.
        auto scale = std::min(1.0f, BASE_MESSAGE_WIDTH / (left + right + 2 * MESSAGE_GAP));
        auto middle = scale * (left - right) / 2; // so both together stand in the middle
        itemLabel->gameObject().localPosition({middle - scale * MESSAGE_GAP, 0, 0});
        numLabel->gameObject().localPosition({middle + scale * MESSAGE_GAP, 0, 0});
        for (auto column : {&itemLabel, &numLabel}) (*column)->gameObject().localScale({scale, scale, 1});
        // The printed size doesn't include the scale, so it is multiplied in. The pivot has to be
        // set before resetPosition, which scrolls to it.
        bool isShort = scrView->panel()->height() > scale * itemLabel->printedSize().y;
        scrView->contentPivot = isShort ? Pivot::Center : Pivot::Top;
        scrView->resetPosition();
    });
}

// ---- kinds
using Kind = ListViewSort::PresentBoxFilterKind;
static constexpr size_t Kinds = size_t(Kind::SUM);
// Turns the place of a button into its kind. With six kinds, buttons 0 to 3 are kinds 0 to 3,
// button 4 is OTHER and button 5 IMPORTANT. Each kind gets exactly one button only while these two
// are the last before SUM in the enum; a new kind belongs ahead of them.
static Kind kindOf(size_t button) { // the important ones stand last
    return button == Kinds - 2 ? Kind::OTHER : button == Kinds - 1 ? Kind::IMPORTANT : Kind(button);
}
void PresentBoxFilterSelectMenu::Open(const Ref<ListViewSort>& sort, CallbackFunc callback) {
    if (!begin(sort, std::move(callback))) return;
    titleLabel->text(text("SERVANT_SORT_TITLE2"));
    explanationLabel->text(text("PRESENT_BOX_FILTER_EXPLANATION"));
    // The buttons stay from one opening to the next, so the loop makes only those that are missing
    // and does nothing the second time.
    for (size_t i = buttons.size(); i < Kinds; ++i) {
        auto& button = createObject(&templateButton.seed(*this), &buttonGrid->gameObject())->ensure<UICommonButton>();
        button.gameObject().getBelow<Label>()->text(ListViewSort::GetPresentBoxFilterKindText(kindOf(i)));
        button.onClick.set(whileAlive([this, i] {
            if (!takesTap()) return;
            // The sort info is looked up at the tap and not captured, so a button made in an
            // earlier opening changes the settings of the current one.
            operationSortInfo->SwitchFilter(kindOf(i));
            showButtons();
        }));
        buttons.emplace_back(&button);
    }
    buttonGrid->reposition();
    showButtons();
    finishOpening();
}
// Draws all buttons from the working settings, so it has to follow every change to them.
void PresentBoxFilterSelectMenu::showButtons() {
    for (size_t i = 0; i < buttons.size(); ++i)
        buttons[i]->get<Sprite>()->spriteName(operationSortInfo->GetFilter(kindOf(i)) ? "btn_bg_03" : "btn_bg_04");
}
void PresentBoxFilterSelectMenu::setAll(bool isOn) {
    if (!takesTap()) return;
    // Goes through the kinds themselves and not the buttons, as their order doesn't matter here.
    for (size_t i = 0; i < Kinds; ++i) operationSortInfo->SetFilter(Kind(i), isOn);
    showButtons();
}
// Compares the end with the beginning, not the taps: a kind that is switched twice counts as
// unchanged. Only the filter is looked at, not the order of sorting.
bool PresentBoxFilterSelectMenu::isChanged() const {
    for (size_t i = 0; i < Kinds; ++i) {
        if (operationSortInfo->GetFilter(Kind(i)) != openedSortInfo->GetFilter(Kind(i))) return true;
    }
    return false;
}
}
