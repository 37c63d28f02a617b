/*
 * Runs the battle menu and the windows it leads to: the question about giving up, the item list
 * and the volume. Each mode method starts opening or closing one of them and passes an end call
 * that sends END_PROC to myFsm, so the menu's state machine moves on when the window is done. The
 * item list also reports to a second state machine, the one given to SetBattleData, when it is
 * closed by its button. The battle data has to be set before a window that reads it is opened.
 */
#include "game/stage/windows/master_windows.h"
#include "engine/scene/graph.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/battle/battle_data.h"
#include "game/battle/battle_drop_item.h"
#include "game/battle/data/battle_entity.h"
#include "game/common/option_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/sound/sound_manager.h"
#include "game/stage/windows/battle_view_itemlist_component.h"

namespace game {
FIELDS(BattleMasterSkillWindowComponent)
FIELDS(BattleRetireWindowComponent, checkGiveUpLabel)
FIELDS(BattleItemListWindowComponent, itemList)
CALLABLE(BattleItemListWindowComponent, CloseWindow)
FIELDS(BattleMenuWindowComponent, myFsm, checkRetireWindow, itemListWindow, setVolumeWindow, RetireButton,
       setVolumeWindowMask, classChartSp)
CALLABLE(BattleMenuWindowComponent, modeCkRetire, modeRetire, modeItemListWindow, modeSetVolumeWindow,
         closeSetVolumeWindow)

// ---- giving up
void BattleRetireWindowComponent::setBattleData(BattleData& battle) { data = &battle; }
void BattleRetireWindowComponent::Open(EndCall call) {
    // The quest's flag picks between two wordings of the question. data is read without a test, so
    // setBattleData comes before the first Open.
    bool isFree = QuestMaster::HasFlag(data->battle_ent->questId, QuestEntity::Flag::ACT_CONSUME_BATTLE_WIN);
    checkGiveUpLabel->text(text(isFree ? "BATTLE_RETIRE_CONSUME_COST_CHECKSTR" : "BATTLE_RETIRE_CHECKSTR"));
    BattleWindowComponent::Open(std::move(call));
}

// ---- what was dropped
void BattleItemListWindowComponent::SetBattleData(BattleData& battle, StateMachine& masterFsm) {
    data = &battle;
    masterFsm_ = &masterFsm;
}
void BattleItemListWindowComponent::OpenList(bool fromBattleMenu, EndCall call) {
    isFromBattleMenu = fromBattleMenu;
    // Drops an event left from an earlier showing, so that only CloseWindow in this showing can
    // name where to go on.
    closeFsmEvent.clear();
    itemList->setListDataCustomColumn(data->getDropItems(), {}, itemColumnCount, false);
    Open(std::move(call));
}
void BattleItemListWindowComponent::CloseWindow() {
    if (!isOpenOrOpening()) return;
    // Only noted here and sent from CompClose, so the state machine doesn't go on while the list
    // is still closing.
    closeFsmEvent = isFromBattleMenu ? "CLOSE_TO_MENU" : "CLOSE_TO_TACTICAL";
    SoundManager::playSe("Battle", "ba19");
    Close();
}
void BattleItemListWindowComponent::CompClose() {
    itemList->ClearObj();
    // Emptied before it is sent, so one press of the button gives one event even if the receiver
    // gets back here. A close that didn't come through CloseWindow finds it empty and sends
    // nothing.
    auto event = std::exchange(closeFsmEvent, "");
    if (!event.empty() && masterFsm_) masterFsm_->send(event);
    BattleWindowComponent::CompClose();
}

// ---- the menu
std::function<void()> BattleMenuWindowComponent::ended() {
    // Tied to the window's life by whileAlive: an end call that comes after the window is gone
    // doesn't touch myFsm.
    return whileAlive([this] { myFsm->send("END_PROC"); });
}
void BattleMenuWindowComponent::Init(BattleData& battle) {
    data = &battle;
    checkRetireWindow->setBattleData(battle);
    if (classChartSp) AtlasManager::SetClassChart(classChartSp);
    // The list's type is spelled out because the two pointers differ in class, and a plain braced
    // list couldn't settle on one.
    for (BattleWindowComponent* window :
         std::initializer_list<BattleWindowComponent*>{checkRetireWindow.get(), setVolumeWindow.get()}) {
        window->setInitData(ACTIONTYPE::ALPHA, 0.15f, false);
        window->setClose();
    }
}
void BattleMenuWindowComponent::Open(EndCall call) {
    checkRetireWindow->setClose();
    setVolumeWindow->setClose();
    bool isTutorial = data->isTutorial();
    // Both cases are set each time, so a button greyed for a tutorial comes back in the next
    // battle. The colour only shows it; the collider is what stops the tap.
    if (auto picture = RetireButton->get<Sprite>())
        picture->colour(isTutorial ? Colour(0.5f, 0.5f, 0.5f, 1) : Colour(1));
    if (auto touch = RetireButton->getBelow<Collider>(true)) touch->isEnabled(!isTutorial);
    BattleWindowComponent::Open(std::move(call));
}
// This one closes the question; modeRetire opens it.
void BattleMenuWindowComponent::modeCkRetire() { checkRetireWindow->Close(ended()); }
void BattleMenuWindowComponent::modeRetire() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    checkRetireWindow->Open(ended());
}
void BattleMenuWindowComponent::modeItemListWindow() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    itemListWindow->OpenList(true, ended());
}
void BattleMenuWindowComponent::modeSetVolumeWindow() {
    // The mask goes up before the window starts to move and comes down in the end call, just
    // before the state machine is told.
    if (setVolumeWindowMask) setVolumeWindowMask->isActive(true);
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    setVolumeWindow->Open(whileAlive([this] {
        if (setVolumeWindowMask) setVolumeWindowMask->isActive(false);
        myFsm->send("END_PROC");
    }));
}
void BattleMenuWindowComponent::closeSetVolumeWindow() {
    OptionManager::SaveData([] {});
    if (setVolumeWindowMask) setVolumeWindowMask->isActive(true);
    setVolumeWindow->Close(ended());
}
}
