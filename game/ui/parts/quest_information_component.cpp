/*
 * Shows a quest's rewards or its enemies in a window that slides in beside the board. Setup comes
 * before Open: it fills the list, choosing a tab that has something to show. Open and Close then
 * run the caller's callbacks if there are some, else the slide. A click on a tab just marks the
 * list for rebuilding, and lateUpdate runs Setup again with the stored arguments. The quest's id,
 * the open tab and the callbacks are shared by these steps, and the id is -1 while no quest is
 * shown.
 */
#include "game/ui/parts/quest_information_component.h"
#include "game/common/signed_in.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/common/ui/easing_object.h"
#include "game/hub/quest_information_list_view_manager.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/view_enemy.h"
#include "game/sound/sound_manager.h"
#include "game/userdata/user_quest.h"

namespace game {
FIELDS(QuestInformationComponent, listManager, window, titleBarInfo, maskObj, tabInfoLabel, titleBarInfoLabel,
       baseListTabSp, tabLsprite, tabRsprite)
CALLABLE(QuestInformationComponent, OnClickTabL, OnClickTabR, OnClickClose)

bool QuestInformationComponent::IsDisplayQuestInformation(int32_t questId) {
    return IsDisplayQuestInformation(table<QuestMaster>().getEntityFromId(questId));
}
bool QuestInformationComponent::IsDisplayQuestInformation(const Ref<QuestEntity>& quest) {
    return quest && !quest->HasFlag(QuestEntity::Flag::NO_BATTLE) &&
           QuestEntity::enAfterClear::CLOSE != quest->getAfterClear();
}

// ---- what it tells
bool QuestInformationComponent::Setup(int32_t questId, DisplayScene scene, Callback open, Callback close) {
    displayScene = scene;
    // The callbacks come by value, which lets lateUpdate pass these very members back in without
    // losing them.
    customOpen = std::move(open);
    customClose = std::move(close);
    // Cleared before the method can return, or a rebuild that finds nothing would be tried again
    // at each lateUpdate.
    mSetUpOnUpdate = false;
    listManager->DestroyList();
    // fill() reads the quest and the tab from the members, so both are set for the attempt and put
    // back when neither tab has anything.
    auto before = std::exchange(settedQuestId, questId);
    auto wanted = TabOpened;
    if (!fill()) { // the other tab may have something
        TabOpened = wanted == TabStatus::REWARD ? TabStatus::ENEMY : TabStatus::REWARD;
        if (!fill()) {
            TabOpened = wanted;
            settedQuestId = before;
            return false;
        }
    }
    bool isReward = TabOpened == TabStatus::REWARD;
    baseListTabSp->flip(isReward ? Flip::None : Flip::Horizontally);
    tabInfoLabel->text(text(isReward ? "QUEST_INFO_TAB_REWARD" : "QUEST_INFO_TAB_ENEMY"));
    auto showTab = [](Sprite& caption, const std::string& name, bool isOpen) {
        caption.spriteName(name + (isOpen ? "_on" : "_off"));
        // The caption lies on a plate, its parent, which changes its picture along with it.
        if (auto plate = caption.gameObject().parent()->get<Sprite>()) plate->spriteName(isOpen ? "tab_on" : "tab");
    };
    showTab(*tabLsprite, "questinfo_tab_btn_txt_01", isReward);
    showTab(*tabRsprite, "questinfo_tab_btn_txt_02", !isReward);
    titleBarInfoLabel->text(text("QUEST_INFO_TOP"));
    // From here on AutoOpen may bring the window back, until CloseWindow forbids it.
    mIsLetAutoOpen = true;
    maskObj->isActive(true);
    listManager->SetResetReady(false);
    return true;
}
bool QuestInformationComponent::fill() {
    auto seen = table<UserQuestInfoMaster>().getEntityFromId(userId(), settedQuestId);
    if (TabOpened == TabStatus::ENEMY) {
        auto known = table<ViewQuestEnemyInfoMaster>().getEntityFromId(settedQuestId);
        // The user's own record goes first, but it must name enemies. Otherwise the quest's table
        // gives just a number, for a list of that many blank entries.
        if (seen && seen->enemyIds && !seen->enemyIds.isEmpty())
            listManager->CreateEnemyList(settedQuestId, seen->enemyIds);
        else if (known)
            listManager->CreateEmptyEnemyList(known->enemyNum);
        else
            return false;
        return true;
    }
    auto known = table<ViewQuestInfoMaster>().getEntityFromId(settedQuestId);
    // Unlike for the enemies, a record of the user is enough here even if it lists no drops, and
    // the tab then counts as filled.
    if (seen)
        listManager->CreateRewardList(seen->dropItemIds, seen->dropSvtIds);
    else if (known)
        listManager->CreateEmptyRewardList(known->dropItemNum, known->dropSvtNum);
    return seen || known;
}
void QuestInformationComponent::openTab(TabStatus tab) {
    if (tab == TabOpened || !listManager->IsTouchable()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    TabOpened = tab;
    listManager->DestroyList();
    mSetUpOnUpdate = true; // once the button's own work is done
}
void QuestInformationComponent::lateUpdate() {
    if (mSetUpOnUpdate) Setup(settedQuestId, displayScene, customOpen, customClose);
}
bool QuestInformationComponent::isListBuilding() const { return listManager->IsListBuilding(); }
void QuestInformationComponent::SetResetReady(bool onOff) { listManager->SetResetReady(onOff); }

// ---- open and closed
void QuestInformationComponent::Open() { customOpen ? customOpen() : void(FrameIn(false)); }
bool QuestInformationComponent::AutoOpen(int32_t questId, DisplayScene scene, Callback open, Callback close) {
    // The order matters: Setup destroys the list, so it must not run while one is being built or
    // when the window shouldn't come back. If it finds nothing, the window isn't opened.
    if (!mIsLetAutoOpen || isListBuilding() || !Setup(questId, scene, std::move(open), std::move(close))) return false;
    Open();
    return true;
}
void QuestInformationComponent::Close() {
    // Forgotten at once, so Showing() gives -1 while the window is still sliding out. The list
    // itself stays until endSlide, so the window doesn't empty on its way.
    settedQuestId = -1;
    customClose ? customClose() : void(FrameOut(false));
}
void QuestInformationComponent::CloseWindow(bool isPlaySe) {
    if (!listManager->IsTouchable()) return;
    // Close() alone leaves this as it was, which is how a window closed by the program can come
    // back through AutoOpen.
    mIsLetAutoOpen = false;
    if (isPlaySe) SoundManager::playSystemSe(SystemSeKind::CANCEL);
    auto hub = TerminalSceneComponent::Instance();
    if (hub && displayScene == DisplayScene::TERMINAL) hub->SetQuestBoardInfoOff();
    Close();
}
void QuestInformationComponent::disable() {
    mIsMovingFrameInOut = false;
    listManager->DestroyList();
    settedQuestId = -1;
    maskObj->isActive(false);
    if (customOpen) return; // it doesn't slide
    // A slide may be under way, so it is stopped and the window put outside by hand. The next
    // FrameIn then starts from a closed window with no step back left over.
    nameWayOut(false);
    if (auto move = window->get<MoveObject>()) move->Stop();
    place(FRAME_OUT_POS_X);
}

// ---- the slide
void QuestInformationComponent::place(float x) { // the title comes down while the window comes in
    auto at = window->localPosition(), bar = titleBarInfo->localPosition();
    window->localPosition({x, at.y, at.z});
    // The title's height follows from x: with the window outside at -774 it is -1 + 774 = 773,
    // with the window in place at -254 it is 253.
    titleBarInfo->localPosition({bar.x, BAR_BASE_OFFSET - x, bar.z});
}
void QuestInformationComponent::nameWayOut(bool isOpen) { // one step back closes it, the next leaves the board
    if (isOpen)
        AndroidBackKeyManager::AddBackBtn(*window, "close");
    else
        AndroidBackKeyManager::RemoveBackBtn(*window, "close");
}
void QuestInformationComponent::endSlide(float x) {
    place(x);
    mIsMovingFrameInOut = false;
    // The exact comparison holds because x is the target constant itself, handed through, and no
    // computed place. A window that has come in keeps its list, mask and quest.
    if (x != FRAME_OUT_POS_X) return;
    listManager->DestroyList();
    maskObj->isActive(false);
    settedQuestId = -1;
}
bool QuestInformationComponent::FrameInOut(bool isFrameIn, bool isForce) {
    nameWayOut(isFrameIn);
    float target = isFrameIn ? BASE_X : FRAME_OUT_POS_X, from = isFrameIn ? FRAME_OUT_POS_X : BASE_X;
    auto at = window->localPosition();
    auto& move = window->ensure<MoveObject>();
    // A window that already stands at its target needs no slide. The end is settled at once, and
    // false tells the caller that there is nothing to wait for.
    if (isForce || at.x == target) {
        move.Stop(); // the other way has only begun
        endSlide(target);
        return false;
    }
    // Stays true until endSlide or disable() clears it; isMoving() reports it.
    mIsMovingFrameInOut = true;
    move.Play({from, at.y, at.z}, {target, at.y, at.z}, FRAME_IN_OUT_MV_SPD_TIME,
              whileAlive([this, &move] { place(move.Now().x); }), whileAlive([this, target] { endSlide(target); }), 0,
              Easing::TYPE::EXPONENTIAL_OUT);
    return true;
}
}
