/*
 * Lays out up to three cards for one servant, one for each card type his treasure device may take,
 * and hands the chosen type to a callback. The callback and the servant have to be set before a
 * tap can answer. The three Select methods and the close button all end in SelectServant, which
 * plays a sound and answers. isSelected shuts the window outside the time between Open and Close,
 * and the callback is emptied as it is taken out, so one callback never answers twice.
 */
#include "game/stage/windows/battle_select_command_type_window.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "game/common/format_text.h"
#include "game/common/kinds/battle_command.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include "game/masterdata/tables/servant/servant_treasure_dvc.h"
#include "game/sound/sound_manager.h"
#include "game/stage/cards/battle_command_component.h"

namespace game {
FIELDS(BattleSelectCommandTypeWindow, title_label, commandTypeObj, nowTypeFrameObj, nowTypeLabel, cnancelButton,
       outerPanel)
CALLABLE(BattleSelectCommandTypeWindow, SelectA, SelectB, SelectC, onCloseButton)

using Base = BattleWindowOuterClickManagerComponent;
using Type = BattleCommand::TYPE;
// A place in this array is also the index into commandTypeObj and the type that SelectA, SelectB
// and SelectC stand for, so the wired cards must keep the same order.
static constexpr Type CommandTypeOrder[] = {Type::QUICK, Type::ARTS, Type::BUSTER};
static constexpr float STEP = 210;

// QUICK gives 1, ARTS 2 and BUSTER 3. A value not in the order comes back unchanged, so 0 stays 0
// and the caller still has to check the range.
int32_t BattleSelectCommandTypeWindow::ConvertQABToABQ(int32_t qabTypeId) {
    for (int32_t i = 0; i < 3; ++i)
        if (int32_t(CommandTypeOrder[i]) == qabTypeId) return i + 1;
    return qabTypeId;
}
void BattleSelectCommandTypeWindow::SetServantData(In<BattleServantData> bsData) {
    battleServantData = bsData;
    title_label->text(
        formatText(text("BATTLE_DIALOG_TREASURE_DEVICE_TYPE_CHANGE_TITLE"), bsData->getServantShortName()));
    if (nowTypeLabel) nowTypeLabel->text(text("BATTLE_DIALOG_TREASURE_DEVICE_TYPE_CHANGE_NOW_TYPE"));
    auto device = bsData->TreasureDevice();
    // Without a device no type is excluded; the id test in the loop then decides whether a card is
    // offered.
    auto excluded = device ? device->GetExcludeTdChangeTypes(List<int32_t>::empty()) : List<int32_t>::empty();
    std::vector<BattleCommandComponent*> offered;
    for (int32_t i = 0; i < 3; ++i) {
        auto& card = commandTypeObj[size_t(i)];
        int32_t type = int32_t(CommandTypeOrder[i]);
        bool isOffered =
            bsData->getTreasureDvcId(false) > 0 && std::find(excluded.begin(), excluded.end(), type) == excluded.end();
        if (isOffered) {
            SetTreasureDvcData(card, type);
            offered.push_back(&card);
        }
        // A refused card is hidden and keeps its index, which the frame further down relies on.
        card.gameObject().isActive(isOffered);
    }
    // Centres the offered cards round 0: three stand at -210, 0 and 210, two at -105 and 105, a
    // single one at 0.
    for (size_t i = 0; i < offered.size(); ++i)
        offered[i]->gameObject().localPosition({STEP * (float(i) - float(offered.size() - 1) / 2), 0, 0});

    auto change = bsData->BuffData()->getTDTypeChangeBuffData();
    auto row = ServantTreasureDvcMaster::getEntityFromIDID(bsData->getSvtId(), bsData->getTreasureDvcId(false));
    // A type set by a buff goes before the one in the servant's own row. With neither, 0 goes in
    // and comes out, and no card is framed.
    int32_t now = ConvertQABToABQ(change->param > 0 ? change->param : row ? row->cardId : 0);
    // The present type may be one that is not offered. Its card is hidden then, so the frame is
    // hidden as well.
    bool isKnown = now >= 1 && now <= 3 && commandTypeObj[size_t(now - 1)].gameObject().isActive();
    nowTypeFrameObj->isActive(isKnown);
    if (!isKnown) return;
    nowTypeFrameObj->parent(&commandTypeObj[size_t(now - 1)].gameObject());
    nowTypeFrameObj->localPosition({});
    nowTypeFrameObj->localScale(Vec3(1));
}
// Builds a command with the given type in place of the servant's own, so each card shows the
// device as that type. It reads battleServantData, which SetServantData therefore stores before
// the loop.
void BattleSelectCommandTypeWindow::SetTreasureDvcData(BattleCommandComponent& card, int32_t cmdType) {
    auto& owner = *battleServantData;
    auto data =
        make<BattleCommandData>(cmdType, owner.getSvtId(), owner.getCommandDispLimitCount(), owner.getDispLimitCount());
    data->uniqueId = owner.uniqueId;
    data->treasureDvc = owner.getTreasureDvcId(false);
    card.setData(data, battleServantData, {.isShowBuffIcon = false, .isTDTypeChangeWindow = true});
    card.setDepth(20);
    card.setTouchFlg(false); // a button lies over it
}
void BattleSelectCommandTypeWindow::setUseClose(bool flg) {
    // Kept besides the button's state, because a tap outside the window also arrives at
    // onCloseButton and is stopped there by this flag.
    useClose = flg;
    if (cnancelButton) cnancelButton->isEnabled(flg);
}
void BattleSelectCommandTypeWindow::Open(EndCall call) {
    isSelected = false;
    Base::Open(std::move(call));
    setOuterClickCallBack(whileAlive([this] { onCloseButton(); }));
}
void BattleSelectCommandTypeWindow::Close(EndCall call) {
    isSelected = true;
    Base::Close(std::move(call));
}
void BattleSelectCommandTypeWindow::setClose() {
    if (auto callback = std::exchange(selectCallBack, nullptr)) callback(-1, 0); // whoever still waits
    isSelected = true;
    Base::setClose();
}
void BattleSelectCommandTypeWindow::SelectA() { SelectServant(int32_t(CommandTypeOrder[0])); }
void BattleSelectCommandTypeWindow::SelectB() { SelectServant(int32_t(CommandTypeOrder[1])); }
void BattleSelectCommandTypeWindow::SelectC() { SelectServant(int32_t(CommandTypeOrder[2])); }
void BattleSelectCommandTypeWindow::onCloseButton() {
    if (useClose) SelectServant(int32_t(Type::NONE));
}
void BattleSelectCommandTypeWindow::SelectServant(int32_t cmdType) {
    // Drops taps before Open and after Close. Leaving by the close button passes NONE together
    // with the servant's uniqueId, whereas setClose passes -1 as the id.
    if (isSelected) return;
    SoundManager::playSe("Battle", cmdType < 1 ? "ba21" : "ba19");
    // Taken out before the call, so a callback that leads to setClose finds nothing left to
    // answer.
    if (auto callback = std::exchange(selectCallBack, nullptr)) callback(battleServantData->uniqueId, cmdType);
}
}
