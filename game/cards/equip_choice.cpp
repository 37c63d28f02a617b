/*
 * Serves the choice of a piece of equipment: rows that know whether somebody wears them, a preview
 * of the servant with a piece, and the list itself. beginEquip() and finishEquip() enclose the
 * adding of the rows, and setChoice() then moves the base mark among them. What was worn at the
 * start stays marked apart from the present choice, so the player can return to it.
 */
#include "game/cards/equip_choice.h"
#include "game/assets/atlas_manager.h"
#include "game/common/wrap_control_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/skill_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/ui/parts/mesh_sprites.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/ui/parts/ui_icon_label.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(EquipPreview, servantFaceIcon, noneEquipSprite, equipLimitCountSprite, equipSprite, skillNameLabel,
       skillExplanationLabel, hpIconLabel, attackIconLabel, differHpIconLabel, differAttackIconLabel)
FIELDS(EquipChoiceListViewManager)

// ---- a piece
EquipChoiceItem::EquipChoiceItem(int32_t index, const Ref<UserServantEntity>& card, int32_t wearerPlace, bool isWorn)
    : CardListViewItem(index, card),
      isOldBase(isWorn),
      wearerPlace(wearerPlace),
      isBase(isWorn) {
    // Place 0 is already a wearer; only a negative place means that nobody wears the piece.
    isUse = wearerPlace >= 0;
}
CardNotice EquipChoiceItem::Notice() const {
    // A piece that somebody wears is refused, except the chosen one and the one worn at the start,
    // which must stay open to go back to.
    if (!IsUse() || isBase || isOldBase) return {};
    return {CardNotice::Kind::REFUSED, text("EQUIP_GRAPH_USE")};
}
void EquipChoiceItem::setGroup(const ListViewSort& sort) {
    // Goes by isOldBase and not by isBase, so choosing another piece doesn't change this value.
    if (isOldBase) sortValue0 = 2;
    CardListViewItem::setGroup(sort);
}

// ---- the wearer
void EquipPreview::show(const Ref<UserServantEntity>& servant, const Ref<UserServantEntity>& equip,
                        const Ref<QuestRestrictionInfo>& rules) {
    if (servant)
        servantFaceIcon->Set(servant, {}, rules,
                             make<IconLabelInfo>(IconKind::LEVEL, servant->lv, servant->getLevelMax()));
    else
        servantFaceIcon->NoMount_Support();
    noneEquipSprite->gameObject().isActive(!equip);
    equipSprite->gameObject().isActive(bool(equip));
    auto kind = equip ? table<ServantMaster>().getEntityFromId(equip->svtId) : nullptr;
    // Without the test for limitMax above 0, a kind with no limit would pass as 0 >= 0 and show
    // the sprite. The test of kind also covers equip, as kind is null without a piece.
    equipLimitCountSprite->gameObject().isActive(kind && kind->limitMax > 0 && equip->limitCount >= kind->limitMax);
    std::string title, explanation;
    if (equip) {
        List<Ref<SkillInfo>> skills;
        equip->getSkillInfo(skills);
        // The title is the first skill's name, while the explanation joins all skills. Without a
        // piece both stay empty, which clears the texts of the one shown before.
        if (!skills.isEmpty() && skills[0]) title = skills[0]->GetName();
        explanation = SkillInfo::GetMargeExplanation(skills);
        AtlasManager::SetEquipFace(&*equipSprite, equip->svtId);
    }
    skillNameLabel->text(title);
    WrapControlText::textAdjust(&*skillExplanationLabel, explanation, 17);
    differHpIconLabel->Set(IconKind::DIFFER_HP, equip ? equip->hp : 0);
    differAttackIconLabel->Set(IconKind::DIFFER_ATK, equip ? equip->atk : 0);
    // The two labels above concern the piece alone and are set in either case; those below need
    // the servant's own values.
    if (!servant) {
        hpIconLabel->Clear();
        attackIconLabel->Clear();
        return;
    }
    hpIconLabel->Set(IconKind::HP, servant->hp, servant->adjustHp, equip ? equip->hp : 0);
    attackIconLabel->Set(IconKind::ATK, servant->atk, servant->adjustAtk, equip ? equip->atk : 0);
}

// ---- the list
void EquipChoiceListViewManager::beginEquip(const char* saveKey, const Ref<EventUpValSetupInfo>& events) {
    begin({.saveKey = saveKey,
           .kind = ListViewSort::ListKind::SERVANT_EQUIP,
           .filterMenu = ServantFilterSelectMenu::Kind::SERVANT_EQUIP,
           .sortMenu = ServantSortSelectMenu::Kind::SERVANT_EQUIP_NORMAL_SELECT,
           .events = events});
}
void EquipChoiceListViewManager::finishEquip() {
    auto player = UserGameMaster::getSelfUserGame();
    finish(player ? player->svtEquipKeep : 0);
}
void EquipChoiceListViewManager::setChoice(const Ref<EquipChoiceItem>& item) {
    // Compares addresses, so one row at most becomes the base and the others lose the mark. With
    // null all lose it, which means that nothing is chosen.
    eachRow<EquipChoiceItem>([&](EquipChoiceItem& row) { row.IsBase(&row == item.get()); });
    refresh();
}
}
