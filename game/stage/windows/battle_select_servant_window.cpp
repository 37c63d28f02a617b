/*
 * Runs two dialogs that ask for servants: one takes a single servant out of up to three, the other
 * takes one from the field and one from the reserve, shown in cells with face, HP and NP. In the
 * first a tap answers at once. In the second a tap on a cell goes back to the window, which keeps
 * one id for each side and answers when the action button is pressed. In both, isSelected starts
 * true, so their buttons do nothing until Open clears it, and the callback is emptied as it is
 * used.
 */
#include "game/stage/windows/battle_select_servant_window.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "engine/view/texture_widget.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/battle/battle_data.h"
#include "game/common/format_text.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"
#include "game/stage/panels/battle_hp_gauge_bar_component.h"
#include "game/stage/panels/battle_np_gauge_system_component.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(BattleSelectServantWindow, title_label, servantTop, nameLabel, hpLabel, cnancelButton, outerPanel)
CALLABLE(BattleSelectServantWindow, SelectA, SelectB, SelectC, onCloseButton)
FIELDS(BattleSelectServantComponent, root, targetObject, servantSelectMask, servantIcon, nameLabel, hpLabel,
       servantSelectMaskLabel, hpGauge, npGauge)
CALLABLE(BattleSelectServantComponent, OnServantClick)
FIELDS(BattleSelectMainSubServantWindow, title_label, mainSvtList, subSvtList, actButton, outerPanel)
CALLABLE(BattleSelectMainSubServantWindow, onActionButton, onCloseButton)

using Base = BattleWindowOuterClickManagerComponent;
static constexpr float STEP = 190;
// One's own and the helper's may be the same person.
static std::string nameOf(const BattleServantData& servant) {
    auto name = servant.getServantShortName();
    return servant.followerType == Follower::Type::NONE ? name
                                                        : LocalizationManager::Format("BATTLE_NAME_OF_SUPPORT", name);
}

// ---- one of the field
void BattleSelectServantWindow::setUseClose(bool flg) {
    // Hiding the button does not stop a tap outside the window; onCloseButton drops that one by
    // this flag.
    useClose = flg;
    if (cnancelButton) cnancelButton->gameObject().isActive(flg);
}
void BattleSelectServantWindow::SetServantData(const Servants& list) {
    // A copy, so that later changes to the caller's list cannot shift the indexes that select
    // uses.
    svtList = list.copy();
    title_label->text(text("BATTLE_DIALOG_SELECT_SERVANT"));
    for (size_t i = 0; i < servantTop.size(); ++i) {
        auto& face = servantTop[i];
        bool isOffered = i < svtList.size();
        face.gameObject().isActive(isOffered);
        // Nothing is read for a face past the end of the list; it is only hidden.
        if (!isOffered) continue;
        auto& servant = *svtList[i];
        ServantAssetLoadManager::loadStatusFace(&face, servant.getSvtId(), servant.getDispLimitCount());
        auto place = face.gameObject().localPosition();
        // Only x is worked out, y stays as laid out: three faces stand at -190, 0 and 190, two at
        // -95 and 95, a single one at 0.
        face.gameObject().localPosition({STEP * (float(i) - float(svtList.size() - 1) / 2), place.y, 0});
        nameLabel[i].text(nameOf(servant));
        hpLabel[i].text(formatText("HP {0:N0}", servant.getNowHp()));
    }
}
void BattleSelectServantWindow::Open(EndCall call) {
    isSelected = false;
    Base::Open(std::move(call));
    setOuterClickCallBack(whileAlive([this] { onCloseButton(); }));
}
void BattleSelectServantWindow::Close(EndCall call) {
    isSelected = true;
    Base::Close(std::move(call));
}
void BattleSelectServantWindow::setClose() {
    answer(-1); // whoever still waits
    isSelected = true;
    Base::setClose();
}
void BattleSelectServantWindow::select(size_t index) {
    // A hidden face has no servant behind its index, so the size is tested as well.
    if (isSelected || index >= svtList.size()) return;
    SoundManager::playSe("Battle", "ba19");
    answer(svtList[index]->uniqueId);
}
void BattleSelectServantWindow::onCloseButton() {
    // Leaving gives -1, as setClose does, but with a sound and only while useClose allows it.
    if (isSelected || !useClose) return;
    SoundManager::playSe("Battle", "ba21");
    answer(-1);
}
void BattleSelectServantWindow::answer(int32_t uniqueId) {
    // The callback is taken out before it runs, so one that closes the window does not get a
    // second answer from setClose.
    if (auto callback = std::exchange(selectCallBack, nullptr)) callback(uniqueId);
}

// ---- one to exchange
void BattleSelectServantComponent::setData(In<BattleServantData> svtData, POSITION position, CallBack call) {
    selectCallBack = std::move(call);
    position_ = position;
    // An id other than 0 is what makes the cell live for setTarget and OnServantClick.
    uniqueId_ = svtData->uniqueId;
    root->isActive(true);
    auto level = make<IconLabelInfo>();
    level->Set(IconLabelInfo::IconKind::LEVEL, svtData->getLevel(), svtData->getMaxLevel(), 0, false,
               Follower::IsNpc(svtData->followerType));
    servantIcon->Set(svtData->getSvtId(), svtData->getLimitCount(), svtData->iconLimitCount, svtData->exceedCount,
                     level, {}, CollectionStatus::Kind(2), false, false);
    nameLabel->text(nameOf(*svtData));
    hpLabel->text(formatText("{0:N0}", svtData->getNowHp()));
    hpGauge->setInitValue(svtData->getNowHp(), svtData->getMaxHp());
    npGauge->setLineCount(3);
    npGauge->setMaxParam(svtData->getCountMaxNp());
    npGauge->resetSlider();
    npGauge->setNowParam(svtData->getNp());
    npGauge->setUseNp(svtData->isAddNpGauge());
    // Drops a mark left from an earlier filling; the window sets the marks again through
    // setTarget.
    targetObject->isActive(false);
}
void BattleSelectServantComponent::setSelectMask(bool canSelect) {
    // Kept besides drawing the mask, because setTarget and OnServantClick test it: a masked cell
    // can be neither marked nor chosen.
    canSelectFlag = canSelect;
    servantSelectMask->isActive(!canSelect);
    servantSelectMaskLabel->text(canSelect ? "" : text("BATTLE_DIALOG_CAN_NOT_REPLACE"));
}
void BattleSelectServantComponent::setNone() {
    // Id 0 stops both setTarget and OnServantClick. The mask is lifted too, so no refusal stays
    // over an empty place.
    uniqueId_ = 0;
    root->isActive(false);
    setSelectMask(true);
}
void BattleSelectServantComponent::setTarget(int32_t selectUniqueId) {
    // A selectUniqueId of 0 unmarks the cell, since the first test leaves only cells with another
    // id.
    if (uniqueId_ && canSelectFlag) targetObject->isActive(selectUniqueId == uniqueId_);
}
void BattleSelectServantComponent::OnServantClick() {
    if (!uniqueId_ || !canSelectFlag) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    Call(selectCallBack, position_, uniqueId_);
}

// ---- one of the field and one of the reserve
using Cell = BattleSelectServantComponent;
// Has to come before Open, which reads both servant lists through this pointer.
void BattleSelectMainSubServantWindow::setBattleData(BattleData& data) { battleData = &data; }
void BattleSelectMainSubServantWindow::Open(EndCall call) {
    title_label->text(text("BATTLE_DIALOG_SELECTMAINSUB_SERVANT"));
    auto fill = [this](WiredList<Cell>& cells, const Servants& servants, Cell::POSITION position) {
        for (size_t i = 0; i < cells.size(); ++i) {
            // Places past the end of the list are emptied, so that nobody from an earlier opening
            // stays in them.
            if (i >= servants.size()) {
                cells[i].setNone();
                continue;
            }
            cells[i].setData(servants[i], position,
                             whileAlive([this](Cell::POSITION at, int32_t id) { selectSvt(at, id); }));
            // A servant for whom isHeldOnField is true is still shown, but masked.
            cells[i].setSelectMask(!servants[i]->isHeldOnField());
        }
    };
    fill(mainSvtList, battleData->getFieldPlayerServantList(), Cell::POSITION::MAIN);
    fill(subSvtList, battleData->getSubPlayerServantList(), Cell::POSITION::SUB);
    isSelected = false;
    // Cleared before show, so the window opens without a mark and with the action button dimmed to
    // 0.4.
    mainSelect_uniqueId = subSelect_uniqueId = 0;
    show();
    Base::Open(std::move(call));
    setOuterClickCallBack(whileAlive([this] { onCloseButton(); }));
}
void BattleSelectMainSubServantWindow::Close(EndCall call) {
    isSelected = true;
    Base::Close(std::move(call));
}
void BattleSelectMainSubServantWindow::setClose() {
    answer(false); // whoever still waits
    Base::setClose();
}
void BattleSelectMainSubServantWindow::selectSvt(Cell::POSITION position, int32_t uniqueId) {
    auto& chosen = position == Cell::POSITION::MAIN ? mainSelect_uniqueId : subSelect_uniqueId;
    // A second tap on the same servant takes the choice back: with 7 chosen, a tap on 7 gives 0
    // and a tap on 9 gives 9. The other side keeps its choice.
    chosen = chosen == uniqueId ? 0 : uniqueId;
    show();
}
// Draws marks and button from the two ids alone, so whatever changes an id has to call this
// afterwards.
void BattleSelectMainSubServantWindow::show() {
    for (size_t i = 0; i < mainSvtList.size(); ++i) mainSvtList[i].setTarget(mainSelect_uniqueId);
    for (size_t i = 0; i < subSvtList.size(); ++i) subSvtList[i].setTarget(subSelect_uniqueId);
    actButton->get<Sprite>()->alpha(isChosen() ? 1 : 0.4f); // it still says what is missing
}
void BattleSelectMainSubServantWindow::onActionButton() {
    if (isSelected) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE2);
    if (isChosen()) return answer(true);
    // Shuts both buttons while the notice is open. When it closes they work again only if the
    // callback is still there; if setClose has answered in the meantime, the window stays shut.
    isSelected = true;
    CommonUI::Instance()->OpenNotificationDialog(
        text("BATTLE_SELECTSUBERROR_NOSELECT_TITLE"), text("BATTLE_SELECTSUBERROR_NOSELECT_CONF"),
        Callback(whileAlive([this] { isSelected = !callBack; })), {.canMaskTouchClose = true});
}
void BattleSelectMainSubServantWindow::onCloseButton() {
    if (isSelected) return;
    SoundManager::playSe("Battle", "ba19");
    answer(false);
}
void BattleSelectMainSubServantWindow::answer(bool isDecided) {
    isSelected = true;
    // The ids are passed as they stand even when nothing was decided, so the receiver must look at
    // isDecided first.
    if (auto callback = std::exchange(callBack, nullptr)) callback(isDecided, mainSelect_uniqueId, subSelect_uniqueId);
}
}
