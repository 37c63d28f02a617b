// The player's turn: skills, the enemy to aim at, the cards.
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "game/battle/battle_logic.h"
#include "game/battle/data/battle_entity.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/command_spell.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/net/network_manager.h"
#include "game/net/requests/battle_turn_request.h"
#include "game/sound/sound_manager.h"
#include "game/stage/cards/battle_performance_command_card.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/windows/battle_select_servant_window.h"
#include "game/stage/windows/battle_spell_window.h"
#include "game/ui/common/common_ui.h"

namespace game {
// isTactical_ is the gate that skills, spells, retiring and the attack button test before they
// act. Closing it also closes both windows, so a choice left open can't outlast the player's turn.
void BattlePerformance::setTactical(bool isOn) {
    isTactical_ = isOn;
    if (!isOn) {
        selectWindow->close();
        spellWindow->close();
    }
    if (attackButton) attackButton->isActive(isOn);
}
// The card view goes first and the gate opens last, when skills and marks already show the present
// state.
void BattlePerformance::playerTactics() {
    commandPerf->close();
    if (tacticalPanel) tacticalPanel->isActive(true);
    refreshMasterSkills();
    reViewTargetMarks();
    setTactical(true);
}
// The gate closes before the logic is told, so a second press returns at the first line.
void BattlePerformance::endSelectAbilityButton() {
    if (!isTactical_) return;
    setTactical(false);
    logic->endSelectSkillFaze();
}
// The panel gives way to the cards here and comes back in beginAttacks or playerTactics.
void BattlePerformance::setCommandCard(const Cards& cards, int32_t maxCommand) {
    BattleStage::setCommandCard(cards, maxCommand);
    if (tacticalPanel) tacticalPanel->isActive(false);
    commandPerf->setCommandCard(*this, cards, maxCommand);
}
// Lays the offered cards out anew if they are already open; it doesn't open a closed view. The
// argument isn't used.
void BattlePerformance::openCommandCard(bool) {
    if (commandPerf->isOpen()) commandPerf->setCommandCard(*this, offeredCards(), data->p_maxcommand);
}
void BattlePerformance::updateCommandCard() {
    if (commandPerf->isOpen()) commandPerf->updateCardMag();
}
float BattlePerformance::getShowClassMagnification(In<BattleCommandData> command, In<BattleServantData> selfSvt,
                                                   In<BattleServantData> targetSvt) const {
    return logic->getClassMagnification(command, selfSvt, targetSvt, false);
}
// What the three cards make together.
void BattlePerformance::showChain() {
    // One name is shown even if several fit: grand comes before colour, colour before the extra
    // attack. No combo, or one with a chain error, shows nothing.
    auto& combo = data->getSelectCombo();
    if (!combo || combo->isChainError()) return;
    const char* chain = combo->isGrand()         ? "BATTLE_CHAIN_GRAND"
                        : combo->flash           ? "BATTLE_CHAIN_COLOUR"
                        : combo->isExtraAttack() ? "BATTLE_CHAIN_SERVANT"
                                                 : nullptr;
    if (chain) showMessage(LocalizationManager::Get(chain));
}
// Takes the card view away before the places are handed over, so no further card can be picked
// once the attacks are under way.
void BattlePerformance::beginAttacks(const Ids& places) {
    commandPerf->close();
    if (tacticalPanel) tacticalPanel->isActive(true);
    handOverCards(places);
}
// Tactics aren't reopened here: the view closes, the star flag is cleared, and only then does the
// answer go out.
void BattlePerformance::backTacticalMode() {
    commandPerf->close();
    data->setCalcStarFlg(false); // the cards keep their stars
    answer("CLOSE_COMMAND");
}
void BattlePerformance::setPositionModeBattle() {
    positionMode_ = PositionMode::BATTLE;
    setTactical(false);
}

// ---- whom to aim at
void BattlePerformance::reViewTargetMarks() {
    // A slot number means the same enemy in enemyActor and enemyParam. An enemy who has fallen
    // loses the mark even while globaltargetId still names him.
    for (size_t slot = 0; slot < enemyActor.size(); ++slot) {
        auto& enemy = enemyActor[slot].getServantData();
        bool isTarget = enemy && enemy->uniqueId == data->globaltargetId && enemy->isAlive();
        enemyActor[slot].setTargetMark(isTarget);
        if (enemyParam[slot].targetMark) enemyParam[slot].targetMark->isActive(isTarget);
    }
}
// globaltargetId stays as it is, so reViewTargetMarks can bring the mark back.
void BattlePerformance::setOffTarget() {
    for (size_t slot = 0; slot < enemyActor.size(); ++slot) enemyActor[slot].setTargetMark(false);
}
void BattlePerformance::aimAt(const BattleServantData& enemy) {
    // The target can change during tactics, or with the cards open until the first one is picked.
    // isTargetChange_ can forbid both.
    bool isChoosing = (isTactical_ || (commandPerf->isOpen() && commandPerf->selected().empty())) && isTargetChange_;
    if (!isChoosing || data->isTutorialclickTarget()) return;
    // The sound answers a change the logic took, which it reports with 0.
    if (logic->setTargetIndex(data->getServantIndex(true, enemy.uniqueId)) == 0) SoundManager::playSe("Battle", "ba18");
}
void BattlePerformance::clickTargetBody(BattleServantData& combatant) { clickParam(combatant); }
void BattlePerformance::clickParam(BattleServantData& combatant) {
    // Clicks on the player's own fighters end here without effect.
    if (combatant.isEnemy) aimAt(combatant);
}

// ---- skills
bool BattlePerformance::canUseSkill(const BattleSkillInfoData& skill) {
    // Tested at the click and again in useSkill, as dialogs and windows may lie in between.
    if (!isTactical_ || !skill.isChargeOK() || !logic->isTimingUseSkill()) return false;
    auto owner = data->getPlayerServantData(skill.svtUniqueId);
    // A skill whose svtUniqueId belongs to no player servant has no owner to ask and passes; an
    // owner must be alive and able to use skills.
    return !owner || (owner->isAlive() && owner->isUseSkill());
}
void BattlePerformance::clickSkill(In<BattleSkillInfoData> skill) {
    if (!canUseSkill(*skill)) return;
    auto row = DataManager::getMasterData<SkillMaster>().getEntityFromId(skill->skillId());
    auto hub = CommonUI::Instance();
    // Without a row there is no text to ask with, and without the interface no dialog. Both go
    // straight on, as does the setting that skips the question.
    if (!row || !hub || data->systemflg_skipskillconf) return confirmSkill(skill);
    std::string name, detail;
    row->getSkillMessageInfo(name, detail, skill->skilllv);
    // The answer comes after this method has returned, so the callback keeps its own reference to
    // the skill. The dialog is closed on either answer.
    hub->OpenConfirmDialog(name, detail, whileAlive([this, skill = Ref<BattleSkillInfoData>(skill)](bool isYes) {
                               if (auto ui = CommonUI::Instance()) ui->CloseConfirmDialog();
                               if (isYes) confirmSkill(skill);
                           }));
}
void BattlePerformance::confirmSkill(Ref<BattleSkillInfoData> skill) {
    auto level = DataManager::getMasterData<SkillLvMaster>().getEntityFromId(skill->skillId(), skill->skilllv);
    bool needsOne = false, needsTwo = false;
    // The level's functions tell how many choices are needed. Without a row for the level both
    // flags stay false and the skill is used at once.
    if (level) logic->checkSelectTargetFunction(level->funcId, needsOne, needsTwo);
    auto owner = data->getPlayerServantData(skill->svtUniqueId);
    // With nothing to choose the skill goes to its owner, or to -1 if it has none.
    if (!needsOne && !needsTwo) return useSkill(skill, owner ? owner->uniqueId : -1);
    // First one of the standing party, then, if needsTwo is set, a living reserve. The target is
    // carried into the second callback, so both ids reach useSkill together.
    selectWindow->open(
        LocalizationManager::Get("BATTLE_SELECT_TARGET"), standing(), whileAlive([=, this](int32_t targetId) {
            if (!needsTwo) return useSkill(skill, targetId);
            Servants reserves = Servants::empty();
            for (auto& member : data->getSubPlayerServantList()) {
                if (member->isAlive()) reserves.add(member);
            }
            selectWindow->open(LocalizationManager::Get("BATTLE_SELECT_RESERVE"), reserves,
                               whileAlive([=, this](int32_t reserveId) { useSkill(skill, targetId, reserveId); }));
        }));
}
// Those on the field who are alive, for skills and command spells alike. The list is built afresh
// at each call.
Servants BattlePerformance::standing() {
    Servants party = Servants::empty();
    for (auto& member : data->getFieldPlayerServantList()) {
        if (member->isAlive()) party.add(member);
    }
    return party;
}
void BattlePerformance::useSkill(In<BattleSkillInfoData> skill, int32_t targetId, int32_t reserveId) {
    if (!canUseSkill(*skill)) return;
    // Taken before setTactical closes the window, because the skill passed in may be held by that
    // window's callback.
    auto chosen = Ref<BattleSkillInfoData>(skill);
    setTactical(false);
    logic->wantUseSkill(chosen, targetId, reserveId);
}

// ---- command spells
void BattlePerformance::OnClickSpell() {
    if (!isTactical_ || !areSpellsAllowed() || !logic->isTimingUseSkill()) return;
    spellWindow->open(whileAlive([this](const Ref<CommandSpellEntity>& spell) { useSpell(spell); }));
}
void BattlePerformance::useSpell(const Ref<CommandSpellEntity>& spell) {
    // Serves both ways, called at once with -1 or by the window with the chosen id. The gate is
    // tested again because the turn may have ended while the window was open.
    auto use = whileAlive([this, id = spell->id](int32_t targetId) {
        if (!isTactical_) return;
        setTactical(false);
        logic->useCommandSpell(id, targetId);
    });
    if (!logic->checkSelectFunctionTarget(spell->funcId, false)) return use(-1);
    Servants targets = Servants::empty();
    for (auto& member : standing()) {
        // Of the standing party only those are offered whose followerType the spell allows.
        if (spell->checkUseTreasure(int32_t(member->followerType))) targets.add(member);
    }
    selectWindow->open(spell->getName(), targets, use);
}
// The cards are chosen. In a raid the server is told of every turn; the battle doesn't wait for its answer.
void BattlePerformance::endSelectCommand() {
    // The callback is empty because nothing here depends on the answer. Without a server no
    // request is made.
    if (data->isBattleTurnRequest() && hasServer())
        NetworkManager::getRequest<BattleTurnRequest>([](const std::string&) {})->beginRequest(data->battle_ent->id);
}

// ---- buttons
void BattlePerformance::OnClickSpeed() {
    data->toggleHighSpeedMode();

    // Outside tactics the clock takes the new speed at once. During tactics the setting changes
    // and the clock keeps its present scale.
    if (!isTactical_) world().clock.scale = data->systemflg_acceleration;
}
void BattlePerformance::OnClickRetire() {
    if (!isTactical_) return;
    ask("BATTLE_RETIRE_ASK", whileAlive([this](bool isYes) {
            // The gate is tested a second time, since the question may be answered after the turn
            // has moved on. It closes before the retreat begins.
            if (!isYes || !isTactical_) return;
            setTactical(false);
            logic->playRetire();
        }));
}
}
