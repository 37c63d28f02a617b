/*
 * Lists the command spells as rows and has a chosen one confirmed in a second window.
 * InitializeCommandSpell builds the rows from the master table, and Open refreshes the count left
 * and, in battle, which rows can be used. A tap on a row goes to UseSpell, which keeps the id and
 * opens the question; okSpell then hands that id to callback_use. Nothing is spent here: the
 * effect and the new count are left to whoever set the callback.
 */
#include "game/stage/windows/command_spell_window_component.h"
#include "engine/view/bars.h"
#include "engine/view/label.h"
#include "engine/view/scroll_view.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/command_spell.h"
#include "game/sound/sound_manager.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/panels/battle_performance_status.h"
#include "game/stage/panels/skill_targets.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(CommandSpellObjectComponent, label_name, label_conf, label_count, unitLabel, coverSprite)
CALLABLE(CommandSpellObjectComponent, onClickUse)
FIELDS(CommandSpellWindowComponent, commandspellObject, tree_root, label_count, titleLabel, checkuselabel,
       spellnamelabel, checkWindow)
CALLABLE(CommandSpellWindowComponent, okSpell, cancelSpell, onCloseButton)

using MODE = CommandSpellWindowComponent::MODE;
static constexpr int32_t UNUSABLE_TYPE = 2, READ_COUNT = 10; // what a list to be read is priced with

// ---- a row
void CommandSpellObjectComponent::setData(int32_t mode, int32_t Id, int32_t count) {
    auto spell = table<CommandSpellMaster>().getEntityFromId(Id);
    Id_ = Id;
    Consume = spell->consume;
    label_name->text(spell->getName());
    label_conf->text(spell->detail);
    label_count->text(text("USE_MASTER_SPELL") + std::to_string(Consume));
    unitLabel->text(text("MASTER_SPELL_UNIT"));
    updateIsUse(mode, count);
}
void CommandSpellObjectComponent::updateIsUse(int32_t mode, int32_t count) {
    auto spell = table<CommandSpellMaster>().getEntityFromId(Id_);
    // In battle a type 2 spell stays covered whatever the count. For the others the count decides:
    // at a cost of 3 with 2 left, touchFlg is false and the cover shows.
    bool isForDefeated = mode == int32_t(MODE::BATTLE) && spell->type == UNUSABLE_TYPE;
    touchFlg = !isForDefeated && count >= Consume;
    if (coverSprite) coverSprite->isActive(!touchFlg);
}
void CommandSpellObjectComponent::onClickUse() {
    auto window = gameObject().getAbove<CommandSpellWindowComponent>();
    // A row that can't be used still answers the tap, with the warning sound. Menu rows do so too,
    // as their touchFlg was cleared.
    if (!touchFlg || !window) return SoundManager::playSystemSe(SystemSeKind::WARNING);
    SoundManager::playSe("Battle", "ba18");
    window->UseSpell(Id_);
}

// ---- the window
void CommandSpellWindowComponent::InitializeCommandSpell(BattlePerformance* bp2, MODE inMode) {
    battlePerf = bp2;
    mode = inMode;
    checkWindow->setInitData(ACTIONTYPE::POPUP, 0.15f, false);
    checkWindow->setClose();
    checkuselabel->text(text("BATTLE_CHECKUSE_COMMANDSPELL"));
    // The window can be initialised again, so the rows of the last time go first; otherwise the
    // new ones would lie on top of them.
    for (auto& row : objlist)
        if (row) destroy(&row->gameObject());
    objlist.clear();
    std::vector<Ref<CommandSpellEntity>> spells;
    for (auto& spell : table<CommandSpellMaster>().getEntitys()) {
        // Type 0 is left out in both modes. isUseBattle counts in battle alone, so menus also list
        // spells that can't be cast there.
        if (spell->type != 0 && (mode == MODE::NO_BATTLE || spell->isUseBattle())) spells.push_back(spell);
    }
    // Highest priority first; being stable, the sort leaves equal priorities in the table's order.
    std::ranges::stable_sort(spells, std::greater(), [](auto& spell) { return spell->priority; });
    for (auto& spell : spells) {
        auto object = createObject(&commandspellObject.seed(*this), tree_root);
        // The rows made so far give the place: the third finds two in objlist, lies at y -240 and
        // is named "3".
        object->localPosition({0, -objheight * float(objlist.size()), 0});
        object->name(std::to_string(objlist.size() + 1));
        object->isActive(true);
        auto row = object->get<CommandSpellObjectComponent>();
        row->setData(int32_t(mode), spell->id, READ_COUNT);
        // Must follow setData, which has just worked out touchFlg from READ_COUNT and would turn
        // the row on again. The cover is left as it is.
        if (mode == MODE::NO_BATTLE) row->setUseButton(false);
        objlist.push_back(row);
    }
    titleLabel->text(
        text(mode == MODE::BATTLE ? "WINDOWTITLE_COMMANDSPELL_BATTLE" : "WINDOWTITLE_COMMANDSPELL_NO_BATTLE"));
}
void CommandSpellWindowComponent::InitializeCommandSpellDepth(MODE inMode, int32_t scrollViewDepth) {
    InitializeCommandSpell(nullptr, inMode);
    auto list = tree_root->parent() ? tree_root->parent()->get<ScrollView>() : nullptr;
    if (!list) return;
    auto bar = list->verticalScrollBar ? list->verticalScrollBar->gameObject().get<Panel>() : nullptr;
    for (auto panel : {list->panel(), bar})
        if (panel) panel->depth(scrollViewDepth);
}
void CommandSpellWindowComponent::Open(EndCall call) {
    int32_t left = UserGameMaster::getSelfUserGame()->getCommandSpell();
    label_count->text(std::to_string(left));
    // Menu rows are skipped, since updateIsUse would overwrite the touchFlg cleared for them and
    // cover spells for want of charges.
    if (mode == MODE::BATTLE)
        for (auto& row : objlist) row->updateIsUse(int32_t(mode), left);
    BattleWindowComponent::Open(std::move(call));
}
void CommandSpellWindowComponent::Close(EndCall call) {
    checkWindow->setClose();
    BattleWindowComponent::Close(std::move(call));
}
void CommandSpellWindowComponent::setClose() {
    checkWindow->setClose();
    BattleWindowComponent::setClose();
}
void CommandSpellWindowComponent::UseSpell(int32_t Id) {
    // Null when the list was set up through InitializeCommandSpellDepth, which has no battle to
    // pass.
    if (battlePerf) battlePerf->statusPerf->targets->close();
    if (!isOpen()) return;
    tmp_Id = Id;
    spellnamelabel->text(table<CommandSpellMaster>().getEntityFromId(Id)->getName());
    checkWindow->Open();
    checkWindow->setOuterClickCallBack(whileAlive([this] { cancelSpell(); }));
}
void CommandSpellWindowComponent::okSpell() {
    if (!checkWindow->isOpenOrOpening()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE2);
    checkWindow->Close();
    // tmp_Id is the row last passed to UseSpell. This window itself stays open; only the question
    // closes.
    Call(callback_use, tmp_Id);
}
void CommandSpellWindowComponent::cancelSpell() {
    if (!checkWindow->isOpen()) return;
    SoundManager::playSe("Battle", "ba19");
    checkWindow->Close();
}
void CommandSpellWindowComponent::onCloseButton() { Call(callback_close); }
}
