/*
 * Runs the master's buttons, windows and icons in battle around the state machine myFsm. Taps and
 * phase calls send it events; window methods such as procOpenSkillWindow then do the visible work
 * and have END_PROC sent once the window is through. Methods that open the skill, spell, menu,
 * item or enemy window also send START_CLOSE to otherFsm. Initialize must run before the rest,
 * since it sets perf and prepares each window, and loadData then fills in the face, the skills and
 * the command spells.
 */
#include "game/stage/panels/battle_performance_master.h"
#include "engine/scene/graph.h"
#include "engine/view/label.h"
#include "engine/view/pointer.h"
#include "engine/view/sprite.h"
#include "game/assets/asset_manager.h"
#include "game/assets/master_figure_managers.h"
#include "game/battle/battle_logic.h"
#include "game/battle/data/battle_entity.h"
#include "game/common/format_text.h"
#include "game/common/kinds/gender.h"
#include "game/figure/flat_figure.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/sound/sound_manager.h"
#include "game/stage/director/battle_fades.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/panels/battle_performance_status.h"
#include "game/stage/panels/battle_servant_skill_icon_component.h"
#include "game/stage/panels/battle_skill_conf_component.h"
#include "game/stage/panels/battle_user_grade_component.h"
#include "game/stage/panels/master_buff_effect.h"
#include "game/stage/panels/master_skill_use.h"
#include "game/stage/windows/battle_servant_conf_conponent.h"
#include "game/stage/windows/command_spell_window_component.h"
#include "game/stage/windows/master_windows.h"
#include "game/ui/parts/command_spell_icon.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(BattlePerformanceMaster, myFsm, win_Skill, win_Spell, win_Menu, win_Retire, win_EnemyConf, itemListWindow,
       skillConfWindow, master_root, skillBtn, menuBtn, spellBtn, masterBtn, face_root, skillBtnSp, skillSkipBtn,
       tdConstBtn, skipDeadBtn, commandSpellIcon, skillIcon, boostSkillIcon, chargeTimeRoot, masterSkillBadStatus,
       masterSkillChargeRoot, userGrade, spellSpr, chargeTimeLabel, masterSkillBadStatusLabel, masterSkillChargeLabel)
CALLABLE(BattlePerformanceMaster, onClickSkillButton, onClickSpellButton, onClickMenuButton, changeShortSkill,
         changeTdConstantVelocity, changeSkipDead, modeTac, modeCom, checkTutorial, procOpenSkillWindow,
         procCloseSkillWindow, procCloseSkill, procOpenSpellWindow, procCloseSpellWindow, procOpenMenuWindow,
         procCloseMenuWindow, procOpenItemListWindow, procOpenEnemyConf, procCloseEnemyConf, ShowRetireSA,
         CloseRetireSA, showRetireDialog, procCloseAll)

using Window = BattleWindowComponent;
static constexpr auto COMMON = BattleDataDefine::ASSET_BATTLE_COMMON;

// A null object is passed over, so parts that may be absent can be handed in without a check.
static void show(GameObject* object, bool on) {
    if (object) object->isActive(on);
}
// Given to a window's Open or Close as what to call at its end. A Close without it tells the
// machine nothing, which matters wherever one window is shut in passing while another step is
// under way.
std::function<void()> BattlePerformanceMaster::ended() {
    return whileAlive([this] { myFsm->send("END_PROC"); });
}
void BattlePerformanceMaster::sendOther(const char* event) {
    if (otherFsm) otherFsm->send(event);
}

// ---- getting ready
void BattlePerformanceMaster::Initialize(BattlePerformance& inperf) {
    perf = &inperf;
    isRetiring_ = false;
    auto& data = *perf->data;
    win_Skill->closeBtnObject(skillBtn); // what unfolded them folds them
    win_Skill->setInitData(Window::ACTIONTYPE::SLIDE, appeartime, false);
    win_Skill->setClose();
    win_Spell->setInitData(Window::ACTIONTYPE::ALPHA, alphatime, false);
    win_Spell->InitializeCommandSpell(perf, CommandSpellWindowComponent::MODE::BATTLE);
    // The close button only sends an event. Shutting the window and reporting END_PROC is left to
    // procCloseSpellWindow, so window and machine stay in step.
    win_Spell->setCallBackPushClose(whileAlive([this] { myFsm->send("CLOSE_SPELL"); }));
    win_Spell->setCallBackUse(whileAlive([this](int32_t id) { get<MasterSkillUse>()->procUseCommandSpell(id); }));
    win_Spell->setClose();
    win_Menu->setInitData(Window::ACTIONTYPE::ALPHA, alphatime, false);
    win_Menu->Init(data);
    win_Menu->setClose();
    win_Retire->setInitData(Window::ACTIONTYPE::ALPHA, alphatime, false);
    win_Retire->setBattleData(data);
    win_Retire->setClose();
    win_EnemyConf->Initialize();
    win_EnemyConf->setClose();
    win_EnemyConf->setCallBackPushClose(whileAlive([this] { myFsm->send("CLOSE_CONF"); }));
    itemListWindow->setInitData(Window::ACTIONTYPE::ALPHA, alphatime, false);
    itemListWindow->SetBattleData(data, *myFsm);
    itemListWindow->setClose();
    skillConfWindow->setInit(data);
    skillConfWindow->setClose();
    showToggles();
    auto common = AssetManager::getAssetStorage(COMMON);
    // Created once: a second Initialize finds the object and keeps it. Without the common assets
    // it stays null, and the later uses allow for that.
    if (!skillBtnFlashObject && common)
        skillBtnFlashObject = createObject(common->GetObject<GameObject>("ef_masterskill_flash"), skillBtn);
    show(skillBtnFlashObject, false);
    // Stays hidden until modeTac turns it on.
    master_root->isActive(false);
}
void BattlePerformanceMaster::loadData() {
    auto& data = *perf->data;
    bool isHidden = data.isMasterHidden();
    masterBtn->isActive(!isHidden);
    // The face is built only while face_root has no children, so calling loadData again for a
    // later wave adds no second one on top.
    if (!isHidden && face_root->children().empty())
        MasterFaceManager::CreatePrefab(face_root, UIMasterFaceRender::STATUS, Gender::Type(data.battleGenderType),
                                        data.getMasterEquipId(), 2, {});
    if (userGrade && !isHidden) userGrade->Initialize();
    // With an id of 0 or less the button keeps the picture it has.
    if (data.masterSkillIconId > 0) SetupMasterSkillBtn(data.masterSkillIconId);
    updateSkillIcon();
    updateCommandSpellIcon();
}
// Some quests dress the master in other skills, whose picture may be among the battle's own.
void BattlePerformanceMaster::SetupMasterSkillBtn(int32_t iconId) {
    auto name = MASTER_SKILL_BUTTON_SP_NAME + std::to_string(iconId);
    auto common = AssetManager::getAssetStorage(COMMON);
    // The atlas is swapped only if the present one lacks the picture and the common assets have
    // one to offer. The name is set after that, so that it refers to the atlas then in place.
    if (!skillBtnSp->atlas() || !skillBtnSp->atlas()->has(name))
        if (auto atlas = common ? common->GetObject<Atlas>("BattleAssetUIAtlas") : nullptr) skillBtnSp->atlas(atlas);
    skillBtnSp->spriteName(name);
}
void BattlePerformanceMaster::flashBoostSkillIcon() {
    if (boostSkillIcon) boostSkillIcon->procFlash();
}
void BattlePerformanceMaster::updateCommandSpellIcon() {
    // While they are barred, the picture is hidden and the button disabled, and the icon isn't fed
    // with the user's data at all.
    bool isOff = perf->data->areCommandSpellsBarred();
    show(spellSpr, !isOff);
    spellBtn->get<UICommonButton>()->isEnabled(!isOff);
    if (auto user = UserGameMaster::getSelfUserGame(); !isOff && commandSpellIcon && user)
        commandSpellIcon->SetDataBattle(user);
}

// How long each skill takes, and what shortens or bars them.
void BattlePerformanceMaster::updateSkillIcon() {
    auto& data = *perf->data;
    // Slots without a skill keep an empty string: a ready first skill, no second and a third with
    // 5 turns to go read as "-//5".
    std::string turns[3];
    bool isSealed = false, isCharging = false, isReady = false;
    for (int32_t i = 0; i < 3; ++i) {
        auto skill = data.getMasterSkillInfo(i);
        auto& icon = skillIcon[size_t(i)];
        // The continue also keeps such a slot out of the three flags below, so an unused skill
        // can't light the flash or show a seal.
        if (!skill || !skill->isUseSkill) {
            icon.setNoSkill(0);
            continue;
        }
        icon.SetSkillInfo(skill, true, 0, 0);
        icon.setflashFlg(true);
        turns[i] = skill->isChargeOK() ? "-" : std::to_string(skill->getChargeTurn());
        // One skill out of the three is enough to raise a flag, and different skills may raise
        // different ones: the flash can be on while the turns of another skill are shown.
        isSealed |= skill->sealedTurn > 0;
        isCharging |= skill->getChargeTurn() > 0;
        isReady |= skill->isChargeOK();
    }
    // -1 stands for no such buff and has to differ from a buff whose param is 0. Negative params
    // are lifted to 0 and the largest among all servants wins: params 0 and 1 give 1, and the
    // label below then gets 1 + 1 = 2.
    int32_t shortened = -1;
    for (auto& servant : data.getFieldPlayerServantList()) {
        for (auto& buff :
             servant->BuffData()->getBuffList(List<BuffList::TYPE>{BuffList::TYPE::SHORTEN_USER_EQUIP_SKILL}))
            shortened = std::max({shortened, buff->param, 0});
    }
    if (skillBtnFlashObject) {
        // Off before on, so that a flash already running starts over instead of just going on.
        skillBtnFlashObject->isActive(false);
        skillBtnFlashObject->isActive(isReady);
    }
    if (chargeTimeLabel) chargeTimeLabel->text(formatText("{0}/{1}/{2}", turns[0], turns[1], turns[2]));
    show(chargeTimeRoot, isCharging);
    show(masterSkillBadStatus, isSealed);
    if (masterSkillBadStatusLabel) {
        // The reason is asked for only if a skill is sealed and the quest phase is there.
        // Otherwise the label gets an empty text, so that no old reason stays behind.
        auto phase = isSealed ? data.questphase_ent : nullptr;
        masterSkillBadStatusLabel->text(phase ? phase->GetMasterSkillDelayInfo().value_or("") : "");
    }
    show(masterSkillChargeRoot, shortened >= 0);
    if (masterSkillChargeLabel && shortened >= 0)
        masterSkillChargeLabel->text(formatText(text("BATTLE_MASTER_SKILL_CHARGE"), shortened + 1));
    if (chargeTimeRoot) {
        auto place = chargeTimeRoot->localPosition();
        // Either notice alone, the shortening or the seal, moves the turns to the lower place.
        // Only y is replaced; x and z stay as they were laid out.
        place.y = shortened >= 0 || isSealed ? chargeTimeRootPosYBottom : chargeTimeRootPosYTop;
        chargeTimeRoot->localPosition(place);
    }
    if (boostSkillIcon) {
        // The boost skill stands apart from the three: it counts neither for the flash nor for the
        // turns or the seal.
        auto boost = data.getBoostSkillInfo(0);
        boost ? boostSkillIcon->SetSkillInfo(boost, true, 0, 0) : boostSkillIcon->setNoSkill(0);
    }
    bool isOff = perf->data->areMasterSkillsBarred();
    skillBtnSp->colour(isOff ? Colour(0.4f, 0.4f, 0.4f, 1) : Colour(1));
    skillBtn->get<UICommonButton>()->isEnabled(!isOff);
    // Has to come after the flash was set above: with the skills barred it goes off even if one of
    // them is ready.
    if (isOff) show(skillBtnFlashObject, false);
}

// ---- phases
void BattlePerformanceMaster::startTac() { myFsm->send("START_TAC"); }
void BattlePerformanceMaster::startCommand() { myFsm->send("START_COM"); }
void BattlePerformanceMaster::startSkill() {
    // Closed without ended(), so that this adds no END_PROC of its own to the START_SKILL that
    // follows.
    win_Spell->Close();
    myFsm->send("START_SKILL");
}
void BattlePerformanceMaster::modeTac() {
    get<MasterBuffEffect>()->endMasterBuffEffect();
    master_root->isActive(perf->data->tutorialId != 1); // the very first battle is about cards alone
    // Charges, buffs and bars may have changed since the icons were last drawn, so both are read
    // anew before END_PROC lets the machine go on.
    updateSkillIcon();
    updateCommandSpellIcon();
    myFsm->send("END_PROC");
}
void BattlePerformanceMaster::modeCom() {
    // The windows are closed before their master_root is hidden. Unlike modeTac, this sends no
    // END_PROC.
    procCloseAll();
    get<MasterBuffEffect>()->endMasterBuffEffect();
    master_root->isActive(false);
}
void BattlePerformanceMaster::checkTutorial() { myFsm->send(perf->logic->isTutorialMasterStatus() ? "OK" : "SKIP"); }

// ---- buttons
bool BattlePerformanceMaster::isBusy() const {
    // Asked by the spell and menu buttons, whose taps are dropped while it is true. The skill
    // button sends its event without asking.
    return perf->statusPerf->isOpenOrOpeningMainWindow() || skillConfWindow->isOpenOrOpening();
}
void BattlePerformanceMaster::onClickSkillButton() {
    myFsm->send("CLICK_SKILL");
    Pointer::isNew(*skillBtn); // a second tap folds them only once they were seen
}
void BattlePerformanceMaster::onClickSpellButton() {
    if (!isBusy()) myFsm->send("CLICK_SPELL");
}
void BattlePerformanceMaster::onClickMenuButton() {
    if (!isBusy()) myFsm->send("CLICK_MENU");
}
void BattlePerformanceMaster::showEnemyServant(int32_t index) {
    // The event carries no value, so the index waits here for procOpenEnemyConf. It is stored
    // before the event is sent, in case the machine acts on it at once.
    tmp_index = index;
    myFsm->send("LONGPRESS_ENEMY");
}
void BattlePerformanceMaster::OpenRetireWindowSA() { myFsm->send("CLICK_CKRETIRE"); }
// Rests on the names of the machine's states: any state with "Wait" in its name counts, with that
// capital letter. Renaming a state there changes the answer here.
bool BattlePerformanceMaster::IsTacticalPhaseWait() const { return myFsm->state().find("Wait") != std::string::npos; }
bool BattlePerformanceMaster::isCloseEnemyConf() const { return !win_EnemyConf->isOpenOrOpening(); }
bool BattlePerformanceMaster::isWinMenuWindowOpenOrOpening() const { return win_Menu->isOpenOrOpening(); }
bool BattlePerformanceMaster::isWinSpellWindowOpenOrOpening() const { return win_Spell->isOpenOrOpening(); }

// ---- settings
void BattlePerformanceMaster::changeShortSkill() {
    // The flag is turned over first, because showToggles draws from the battle data and not from
    // the tap. The two toggles below keep the same order.
    perf->data->toggleSkipSkillConf();
    showToggles();
    SoundManager::playSe("Battle", "ba18");
}
void BattlePerformanceMaster::changeTdConstantVelocity() {
    perf->data->toggleTdConstantVelocity();
    showToggles();
    SoundManager::playSe("Battle", "ba18");
}
void BattlePerformanceMaster::changeSkipDead() {
    perf->data->toggleSkipDead();
    showToggles();
    SoundManager::playSe("Battle", "ba18");
}
// The pictures follow the flags in the battle data. skillSkipBtn shows "btn_on" while its flag is
// off, the other two while theirs are on.
void BattlePerformanceMaster::showToggles() {
    auto set = [](Sprite* sprite, bool isOn) {
        if (sprite) sprite->spriteName(isOn ? "btn_on" : "btn_off");
    };
    set(skillSkipBtn, !perf->data->systemflg_skipskillconf);
    set(tdConstBtn, perf->data->systemflg_TdConstantvelocity);
    set(skipDeadBtn, perf->data->systemflg_skipDead);
}
void BattlePerformanceMaster::light(GameObject& button, bool isOn) {
    // A button without a child named "light" is left as it is.
    if (auto glow = button.child("light")) glow->isActive(isOn);
}

// ---- windows
void BattlePerformanceMaster::procOpenSkillWindow() {
    sendOther("START_CLOSE");
    SoundManager::playSe("Battle", "ba18");
    light(*skillBtn, true);
    light(*menuBtn, false);
    win_Skill->Open(ended());
}
void BattlePerformanceMaster::procCloseSkillWindow() {
    SoundManager::playSe("Battle", "ba19");
    light(*skillBtn, false);
    win_Skill->Close(ended());
}
// The quiet way to fold the skills: no sound and no END_PROC. Methods that open another window
// call it on the way, and an END_PROC from here could move the machine on before that window is
// through. It puts out the menu's light as well.
void BattlePerformanceMaster::procCloseSkill() {
    light(*skillBtn, false);
    light(*menuBtn, false);
    win_Skill->Close();
}
void BattlePerformanceMaster::procOpenSpellWindow() {
    SoundManager::playSe("Battle", "ba18");
    sendOther("START_CLOSE");
    win_Spell->Open(ended());
    procCloseSkill();
}
void BattlePerformanceMaster::procCloseSpellWindow() {
    SoundManager::playSe("Battle", "ba19");
    win_Spell->Close(ended());
}
void BattlePerformanceMaster::procOpenMenuWindow() {
    sendOther("START_CLOSE");
    SoundManager::playSe("Battle", "ba18");
    procCloseSkill();
    // Must follow procCloseSkill, which has just put out both lights.
    light(*menuBtn, true);
    win_Menu->Open(ended());
}
void BattlePerformanceMaster::procCloseMenuWindow() {
    SoundManager::playSe("Battle", "ba19");
    light(*menuBtn, false);
    win_Menu->Close(ended());
}
void BattlePerformanceMaster::procOpenItemListWindow() {
    sendOther("START_CLOSE");
    SoundManager::playSe("Battle", "ba18");
    procCloseSkill();
    itemListWindow->OpenList(false, ended());
}
void BattlePerformanceMaster::procOpenEnemyConf() {
    sendOther("START_CLOSE");
    // The enemy is looked up only now, by the index that showEnemyServant left, and filled in
    // before the window opens, so that it doesn't come up with the one shown before.
    win_EnemyConf->setConfData(perf->data->getEnemyServantDataIndex(tmp_index), true);
    win_EnemyConf->Open(ended());
}
void BattlePerformanceMaster::procCloseEnemyConf() { win_EnemyConf->Close(ended()); }
// Asks no window whether it is open and passes no ended(), so the machine hears nothing of it.
// modeCom relies on this to clear the screen in one go.
void BattlePerformanceMaster::procCloseAll() {
    procCloseSkill();
    win_Menu->Close();
    win_Retire->Close();
    win_Spell->Close();
    win_EnemyConf->Close();
    get<MasterSkillUse>()->forget();
    skillConfWindow->Close();
    itemListWindow->Close();
}

// ---- giving up
void BattlePerformanceMaster::ShowRetireSA() {
    // Opens the question only; the retreat itself happens in showRetireDialog.
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    win_Retire->Open(ended());
}
void BattlePerformanceMaster::CloseRetireSA() { win_Retire->Close(ended()); }
void BattlePerformanceMaster::showRetireDialog() {
    // Worked out before playRetire runs, so it reflects the battle as it stood until then. If a
    // retreat clears the quest it is false, and tellDefeat isn't started.
    isRetiring_ = !perf->data->isBattleRetreatQuestClear(); // that is no defeat
    perf->logic->playRetire();
    SoundManager::playSystemSe(SystemSeKind::DECIDE2);
    win_Menu->Close();
    win_Retire->Close();
    if (isRetiring_) run(tellDefeat());
}
Task BattlePerformanceMaster::tellDefeat() {
    perf->get<BattleFades>()->effectFadeOut();
    SoundManager::playSe("Battle", "ba7");
    co_await seconds(0.7);
    // The dialog comes 0.7 seconds after the fade and the sound have begun. isRetiring_ stays true
    // through the wait and is cleared by the callback handed over here, not by the end of this
    // coroutine.
    perf->logic->OpenBattleLoseDlg(true, true, whileAlive([this] { isRetiring_ = false; }));
}
}
