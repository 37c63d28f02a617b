#include "game/cards/equip_graph_servant_item.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/wrap_control_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/skill_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_class.h"
#include "game/party/party_organization_list_view_item.h"
#include "game/ui/parts/mesh_sprites.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/ui/parts/ui_icon_label.h"

namespace game {
FIELDS(EquipGraphServantItemDraw, servantFaceIcon, noneEquipSprite, equipLimitCountSprite, equipSprite, skillNameLabel,
       skillExplanationLabel, costIconLabel, hpIconLabel, attackIconLabel)

EquipGraphServantItem::EquipGraphServantItem(const Ref<PartyOrganizationListViewItem>& member)
    : baseItem(member),
      userServantEntity(member->UserServant()) {
    SetEquipTarget(member->EquipUserSvtId());
}
void EquipGraphServantItem::SetEquipTarget(int64_t id) {
    equipUserSvtEntity = id > 0 ? DataManager::getMasterData<UserServantMaster>().getEntityFromId(id) : nullptr;
    equipServantEntity = equipUserSvtEntity
                             ? DataManager::getMasterData<ServantMaster>().getEntityFromId(equipUserSvtEntity->svtId)
                             : nullptr;
}
int32_t EquipGraphServantItem::Cost() const { return baseItem->MainCost(); }
int32_t EquipGraphServantItem::EquipCost() const { return equipServantEntity ? equipServantEntity->cost : 0; }
int32_t EquipGraphServantItem::EquipLimitCountMax() const {
    return equipServantEntity ? equipServantEntity->limitMax : 0;
}
std::string EquipGraphServantItem::NameText() const { return baseItem->ServantName(); }
std::string EquipGraphServantItem::ClassName() const {
    auto kind = DataManager::getMasterData<ServantClassMaster>().getEntityFromId(baseItem->ClassId());
    return kind ? kind->name : LocalizationManager::GetUnknownName();
}

void EquipGraphServantItemDraw::SetItem(const EquipGraphServantItem& item) {
    auto servant = item.UserServant();
    auto equip = item.EquipUserServant();
    if (servant) {
        servantFaceIcon->Set(servant, {}, item.Member()->QuestRestriction(),
                             make<IconLabelInfo>(IconKind::LEVEL, servant->lv, servant->getLevelMax()));
    }
    noneEquipSprite->gameObject().isActive(!equip);
    equipSprite->gameObject().isActive(bool(equip));
    int32_t top = item.EquipLimitCountMax();
    equipLimitCountSprite->gameObject().isActive(equip && top > 0 && equip->limitCount >= top);
    std::string title, explanation;
    if (equip) {
        List<Ref<SkillInfo>> skills;
        equip->getSkillInfo(skills);
        if (!skills.isEmpty() && skills[0]) title = skills[0]->GetName();
        explanation = SkillInfo::GetMargeExplanation(skills);
        AtlasManager::SetEquipFace(&*equipSprite, equip->svtId);
    }
    skillNameLabel->text(title);
    WrapControlText::textAdjust(&*skillExplanationLabel, explanation, 17);
    costIconLabel->Set(IconKind::COST, item.Cost() + item.EquipCost());
    if (!servant) return;
    hpIconLabel->Set(IconKind::HP, servant->hp, servant->adjustHp, equip ? equip->hp : 0);
    attackIconLabel->Set(IconKind::ATK, servant->atk, servant->adjustAtk, equip ? equip->atk : 0);
}
}
