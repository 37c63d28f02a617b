/*
 * Lets the player look through his outfits and choose one, with its skills, the master's figure
 * and the command spells. Two lists show the same sorted outfits: large cards and a strip of
 * icons, so an index means the same in both and in currentList. A tap on an icon chooses at once;
 * a card has to rest in the middle, which update() watches. Both ways meet in choose(). Nothing
 * here stores the choice: the caller reads it with getCurrentUsrEquipId() before
 * closeMasterFormation() clears the lists.
 */
#include "game/party/master_formation_component.h"
#include "engine/scene/tween.h"
#include "engine/view/bars.h"
#include "game/common/kinds/grade.h"
#include "game/common/signed_in.h"
#include "game/figure/flat_figure.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/sound/sound_manager.h"
#include "game/stage/windows/command_spell_window_component.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/command_spell_icon.h"
#include "game/ui/parts/item_icon.h"
#include "game/ui/parts/skill_icon.h"
#include "game/userdata/seen_records.h"
#include "game/userdata/user_deck.h"
#include "game/userdata/user_equip.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(EquipSkillInfoComponent, skillIconInfo, skillNameLb, skillLvLabel, newIcon)
CALLABLE(EquipSkillInfoComponent, OnClickSkill)
FIELDS(MasterEquipInfoComponent, equipIconComp, equipStatusInfo, equipNameLb, equipLevelLb, equipExpLb, equipDetailLb,
       equipExpBar, bg, skills, effectObj)
FIELDS(MasterEquipIconComponent, equipIconComp, equipSelectedSprite, equipLevelLabel)
FIELDS(MasterEquipCards)
CALLABLE(MasterEquipCards, OnClickListView)
FIELDS(MasterEquipIcons)
CALLABLE(MasterEquipIcons, OnClickListView)
FIELDS(MasterFormationComponent, masterFigure, cards, icons, cmdSpellIconComp, cmdSpellWinComp, cmdSpellRecTimeInfo,
       arrowInfo, recoverTimeLb, touchGuideLabel)
CALLABLE(MasterFormationComponent, OnClickCmdSpell, onClickRightArrow, onClickLeftArrow)

// ---- a skill
void EquipSkillInfoComponent::setEquipSkillInfo(int32_t skillId, int32_t skillLv, bool isNew) {
    // Kept for OnClickSkill(), which looks up the details when the player taps.
    equipSkillId = skillId;
    equipSkillLv = skillLv;
    auto skill = skillId > 0 ? table<SkillMaster>().getEntityFromId(skillId) : nullptr;
    gameObject().isActive(bool(skill)); // one that isn't open yet
    if (!skill) return;
    skillIconInfo->Set(skillId, skillLv);
    skillNameLb->text(skill->getName());
    skillLvLabel->text(LocalizationManager::Format("MASTER_EQSKILL_LV_INFO", skillLv, skill->maxLv));
    newIcon->isActive(isNew);
}
void EquipSkillInfoComponent::OnClickSkill() {
    auto level = table<SkillLvMaster>().getEntityFromId(equipSkillId, equipSkillLv);
    // Without a row for this skill and level there is nothing to explain, and the tap does
    // nothing.
    if (!level) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    std::string name, detail;
    table<SkillMaster>().getEntityFromId(equipSkillId)->getSkillMessageInfo(name, detail, equipSkillLv);
    CommonUI::Instance()->OpenDetailLongInfoDialog(
        name + " " + LocalizationManager::Format("MASTER_EQSKILL_LV_TXT", equipSkillLv),
        LocalizationManager::Format("BATTLE_SKILLCHARGETURN", level->chargeTurn), detail);
}

// ---- an outfit
static int32_t pictureOf(const UserEquipEntity& equip) {
    // getEquipInfo() fills all its arguments; only the picture is wanted here.
    int32_t levelAsked = 0, highest = 0, picture = 0;
    std::string name, detail;
    equip.getEquipInfo(levelAsked, highest, name, detail, picture);
    return picture;
}
void MasterEquipInfoComponent::show(const MasterEquipListViewItem& item) {
    auto& equip = *item.equip;
    int32_t levelAsked = 0, highest = 0, picture = 0, exp = 0, left = 0;
    float part = 0;
    std::string name, detail;
    equip.getEquipInfo(levelAsked, highest, name, detail, picture);
    equip.getExpInfo(exp, left, part);
    equipIconComp->SetEquipItem(picture);
    equipStatusInfo->isActive(item.isWorn);
    equipNameLb->text(name);
    equipLevelLb->text(LocalizationManager::Format("MASTER_EQSKILL_LV_INFO", equip.lv, highest));
    // Below the highest level the label shows the experience still missing, at the highest one
    // "MAX".
    equipExpLb->text(equip.lv < highest
                         ? LocalizationManager::Format("MASTER_EQUIP_EXP", LocalizationManager::GetNumberFormat(left))
                         : "MAX");
    equipExpBar->value(part);
    equipDetailLb->text(detail);
    bg->spriteName(Grade::GetMasterEquipBgImage(Grade::GetKind()));
    auto ids = equip.getSkillIdList();
    // The number of slots on the card decides. An outfit with fewer skills passes 0 for the rest,
    // which hides those slots.
    for (size_t i = 0; i < skills.size(); ++i)
        skills[i].setEquipSkillInfo(i < ids.size() ? ids[i] : 0, equip.getSkillLv(int32_t(i)), equip.IsNew());
}
void MasterEquipIconComponent::show(const MasterEquipListViewItem& item) {
    equipIconComp->SetEquipItem(pictureOf(*item.equip));
    // Icons that aren't chosen are darkened, to about half of their brightness.
    equipIconComp->SetColor(item.isChosen ? Colour(1) : Colour(0.518f, 0.518f, 0.518f, 1));
    equipSelectedSprite->isActive(item.isChosen);
    equipLevelLabel->text(LocalizationManager::Format("MASTER_EQSKILL_LV_TXT", item.equip->lv));
}

// Builds one row for each outfit in the order given, so a row's index is also its index in
// `equips`. `worn` marks one row and, in a list that turns, is where it starts. Without isTurning
// the list neither scrolls nor snaps to a middle.
template<class Cell>
void MasterEquipList<Cell>::CreateList(const std::vector<Ref<UserEquipEntity>>& equips, int64_t worn, bool isTurning) {
    ListViewManager::CreateList(0);
    // With one or two outfits the list has ends; from three on it runs in a circle.
    IsLoop(isTurning && equips.size() > 2); // behind the last one comes the first
    scrollView->isEnabled(isTurning);
    scrollView->gameObject().getBelow<CenterOnChild>(true)->isEnabled(isTurning);
    // Stays -1 if the worn outfit isn't among them; SortItem() then gets no row to start at.
    int32_t first = -1;
    for (auto& equip : equips) {
        if (equip->id == worn) first = ItemSum();
        itemList.add(make<MasterEquipListViewItem>(ItemSum(), equip, equip->id == worn));
    }
    SortItem(isTurning ? first : -1, false, -1);
}
template<class Cell> void MasterEquipList<Cell>::choose(int32_t index) {
    for (auto& row : itemList) {
        auto& item = static_cast<MasterEquipListViewItem&>(*row);
        if (std::exchange(item.isChosen, item.Index() == index) == item.isChosen) continue;
        // A row that is out of sight may have no cell. Its isChosen is kept in the row, and
        // SetObjectItem() draws it when it gets one.
        if (auto cell = item.ViewObject()) static_cast<Cell*>(cell)->show(item);
    }
}
template<class Cell> void MasterEquipList<Cell>::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    static_cast<Cell&>(obj).show(static_cast<MasterEquipListViewItem&>(item));
}

// ---- all of them
void MasterFormationComponent::setMasterFormation(int64_t userEquipId) {
    gameObject().isActive(true);
    // Zero or less means the outfit that the player's record names as active.
    usrEquipId = userEquipId > 0 ? userEquipId : UserGameMaster::getSelfUserGame()->getActiveUserEquipId();
    currentList = table<UserEquipMaster>().getList(userId());
    // Sorted by kind of outfit, so the order doesn't depend on how the table lists them. Both
    // lists are built from this order and must not be sorted differently.
    std::ranges::stable_sort(currentList, {}, [](auto& equip) { return equip->equipId; });
    current = centre = shownSpells = -1;
    arrowInfo->isActive(isStripLong());
    run(guide(), "guide");
    cards->CreateList(currentList, usrEquipId, true);
    icons->CreateList(currentList, usrEquipId, isStripLong());
    // The cards glide to the tapped one, but the choice is made at once. isTurning then keeps
    // update() from taking the cards that pass through the middle for a new choice.
    icons->onTap = [this](int32_t index) {
        if (index == current) return;
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
        cards->MoveCenterItem(index, true);
        choose(index);
        isTurning = true;
    };
    // Chooses the outfit it was opened with. If the player doesn't have it, nothing is chosen and
    // `current` stays -1.
    for (size_t i = 0; i < currentList.size(); ++i)
        if (currentList[i]->id == usrEquipId) choose(int32_t(i));
}
void MasterFormationComponent::choose(int32_t index) {
    // Moving `centre` along keeps update() from choosing the same card again. The index must be
    // valid in currentList. usrEquipId stays at the outfit from the opening.
    current = centre = index;
    centreSince = world().clock.realTime;
    cards->choose(index);
    icons->choose(index);
    masterFigure->SetCharacter(UIMasterFullFigureRender::USER_SELECT, UserGameMaster::getSelfUserGame()->genderType,
                               currentList[size_t(index)]->equipId, nullptr);
    showSpells();
}
void MasterFormationComponent::turn(int32_t by) { // to look at others: the choice stays
    // No icon in the middle counts as the first. Adding the count keeps the remainder from going
    // negative: of five outfits, one step back from 0 gives (0 - 1 + 5) % 5 = 4, and one step on
    // from 4 gives 0.
    auto count = int32_t(currentList.size()), now = std::max(icons->GetCenterIndex(), 0);
    SoundManager::playSystemSe(SystemSeKind::WINDOW_SLIDE);
    icons->MoveCenterItem((now + by + count) % count, true);
}
Task MasterFormationComponent::guide() {
    constexpr float ALPHA_ANIMATION_INTERVAL = 3, FadeTime = 0.2f;
    std::vector<const char*> hints{"MASTER_EQUIP_ICON_TOUCH_TXT", "MASTER_EQUIP_SKILL_INFO_TXT",
                                   "MASTER_EQUIP_EXPLANATION_TXT"};
    if (isStripLong()) hints.push_back("MASTER_EQUIP_ICON_SCROLL_TXT");
    // Runs until closeMasterFormation() stops it. Each hint takes 3.2 seconds: 3 with the fade in,
    // then 0.2 to fade out, so the text changes while it can't be seen. Three hints come round
    // after 9.6 seconds, four after 12.8.
    for (size_t hint = 0;; hint = (hint + 1) % hints.size()) {
        touchGuideLabel->text(text(hints[hint]));
        AlphaTween::begin(touchGuideLabel->gameObject(), FadeTime, 1);
        co_await realSeconds(ALPHA_ANIMATION_INTERVAL);
        AlphaTween::begin(touchGuideLabel->gameObject(), FadeTime, 0);
        co_await realSeconds(FadeTime);
    }
}
int64_t MasterFormationComponent::getCurrentUsrEquipId() const {
    return centre < 0 ? usrEquipId : currentList[size_t(centre)]->id; // also when it has only just come there
}
void MasterFormationComponent::closeMasterFormation() {
    // The outfit from the opening stops being marked as new, and this is written before the lists
    // go.
    if (auto worn = usrEquipId > 0 ? table<UserEquipMaster>().getEntityFromId(usrEquipId) : nullptr) worn->SetOld();
    UserEquipNewManager::WriteData();
    stop("guide");
    cmdSpellWinComp->setClose();
    cards->DestroyList();
    icons->DestroyList();
    currentList.clear();
    // The indices have to go with currentList; getCurrentUsrEquipId() then falls back to
    // usrEquipId instead of reaching into an empty list.
    current = centre = -1;
    gameObject().isActive(false);
}

// A card that was stroked into the middle and stays there is the choice.
void MasterFormationComponent::update() {
    constexpr double Settled = 0.2;
    auto now = world().clock.realTime;
    auto there = cards->GetCenterIndex();
    // The glide after a tap on an icon ends when its card arrives, or when the player takes hold
    // of the cards himself.
    isTurning &= there != current && !cards->scrollView->isDragging();
    // Each new card in the middle starts the wait afresh. If card 3 gets there at 10.0 and card 4
    // at 10.1, card 3 is passed over and card 4 is chosen at 10.3, provided the finger is off by
    // then.
    if (!isTurning && there >= 0 && there != centre) {
        centre = there;
        centreSince = now;
    }
    if (centre >= 0 && centre != current && now >= centreSince + Settled && !cards->scrollView->isDragging()) {
        choose(centre);
        if (isStripLong()) icons->MoveCenterItem(centre, true);
    }
    auto place = cards->scrollView->gameObject().localPosition();
    // A held list counts as moving even if it stands still. The cards' effects go off with the
    // movement and come back 0.2 seconds after its end.
    if (std::exchange(cardsPlace, place) != place || cards->scrollView->isDragging()) movedAt = now;
    for (auto card : cards->ObjectList())
        static_cast<MasterEquipInfoComponent*>(card)->effectObj->isActive(now >= movedAt + Settled);
    showSpells();
}

// ---- command spells
void MasterFormationComponent::showSpells() {
    // Called in each update so that the time runs down on screen; the picture is exchanged only
    // when it has to be.
    int32_t count = 0;
    int64_t left = 0;
    auto player = UserGameMaster::getSelfUserGame();
    player->getCmdSpellInfo(count, left);
    cmdSpellRecTimeInfo->isActive(left > 0);
    // Split into hours, minutes and seconds: 3725 seconds give 1, 2 and 5. Without a time left the
    // whole display is hidden.
    if (left > 0)
        recoverTimeLb->text(
            text("COMMNAD_SPELL_RECV_TXT") + "\n" +
            LocalizationManager::Format("COMMAND_SPELL_RECOVER_TIME", left / 3600, left / 60 % 60, left % 60));
    // One number stands for the pair, so one comparison is enough: 3 spells with outfit 5 give
    // 3005. This needs indices below 1000.
    auto shown = count * 1000 + current; // both change the picture
    if (std::exchange(shownSpells, shown) == shown) return;
    // Without a chosen outfit the picture is asked for with outfit 0.
    auto picture =
        UserGameEntity::GetSpellImageId(player->genderType, current < 0 ? 0 : currentList[size_t(current)]->equipId);
    cmdSpellIconComp->SetChangeCurrentCmdSepll(picture, count);
}
void MasterFormationComponent::OnClickCmdSpell() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto& window = *cmdSpellWinComp;
    // The window is set up completely before it opens. It shows the spells outside a battle, so
    // there is no battle data to pass, and its close button leads back to Close().
    window.setInitData(BattleWindowComponent::ACTIONTYPE::ALPHA, 0.15f, false);
    window.InitializeCommandSpell(nullptr, CommandSpellWindowComponent::MODE::NO_BATTLE);
    window.setCallBackPushClose(whileAlive([this] { cmdSpellWinComp->Close(); }));
    window.Open();
}
}
