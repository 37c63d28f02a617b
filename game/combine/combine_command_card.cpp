/*
 * Fills two small displays: one command card of a servant, and one command code with its skill.
 * For a card, the short DispCommandCard looks up the code that is placed on it and hands over to
 * the long one, which resets the display through SetCommandCardEnable and then adds face, place
 * and rank. Both displays pass taps on through callbacks that their owner sets, and decide nothing
 * themselves.
 */
#include "game/combine/combine_command_card.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/format_text.h"
#include "game/common/kinds/battle_command.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/common/signed_in.h"
#include "game/common/wrap_control_text.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/skill_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/sound/sound_manager.h"
#include "game/ui/list/ui_touch_press.h"
#include "game/ui/parts/asset_textures.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/ui/parts/skill_icon.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(CombineCommandCardComponent, objectRoot, defaultSprite, selectedSprite, lockInfoObj, typeSprite, codeSprite,
       rankSprite, facetex, powerUpCardValue, exceedableLabel)
CALLABLE(CombineCommandCardComponent, OnClickCard)
FIELDS(CombineCommandCardEquipmentComponent, icon, statusInfoLabel, skillIcon, skillName, skillDetail)

// ---- a card
void CombineCommandCardComponent::SetCard(const UserServantEntity& owner, int32_t type) {
    BattleCommand::setSprite(*typeSprite, type);
    // The stage counts from 0 and the picture names from 1, so stage 0 shows card_servant_1.
    auto stage = ImageLimitCount::GetLimitCountByImageLimitCostumeIn(owner.getCommandCardLimitCount());
    facetex->SetAssetImage(formatText("Servants/Commands/{0}", owner.svtId), formatText("card_servant_{0}", stage + 1));
}
void CombineCommandCardComponent::DispCommandCard(const UserServantEntity& owner, int32_t index,
                                                  int64_t userCommandCodeId) {
    auto types = table<ServantMaster>().getEntityFromId(owner.svtId)->cardIds;
    // An index outside the servant's cards gives type 0 instead of reading past the list; a
    // negative one turns into a huge size_t and fails the same test.
    auto type = size_t(index) < orEmpty(types).size() ? types[size_t(index)] : 0;
    // This also switches off the lock and the rank and empties both texts, so it has to come
    // before the lines that fill them. Called later, it would wipe what they had just shown.
    SetCommandCardEnable(BattleCommand::isNomalCommand(type));
    if (!BattleCommand::isNomalCommand(type)) return;
    SetCard(owner, type);
    kind = userCommandCodeId < 0 ? Kind::LOCK : userCommandCodeId > 0 ? Kind::EQUIPED : Kind::UNLOCK_NOT_EQUIP;
    lockInfoObj->isActive(kind == Kind::LOCK);
    auto code = kind == Kind::EQUIPED ? table<UserCommandCodeMaster>().getEntityFromId(userCommandCodeId) : nullptr;
    // The sprite is shown only if the code is still among the player's codes and its image could
    // be set; otherwise it is off, even though kind says EQUIPED.
    codeSprite->isEnabled(code && AtlasManager::SetCommandCodeMiniImage(codeSprite, code->commandCodeId));
    auto raised = owner.GetCommandCardParam();
    // The list of raised values may be shorter than the list of cards; a card without an entry
    // counts as 0 and gets no mark.
    SetRank(size_t(index) < orEmpty(raised).size() ? raised[size_t(index)] : 0);
}
void CombineCommandCardComponent::DispCommandCard(const UserServantEntity& owner, int32_t index) {
    auto places = table<UserServantCommandCodeMaster>().getEntityFromId(userId(), owner.svtId);
    // Without a record for this servant, or without a code at this index, 0 is passed on, so the
    // place is drawn as open and empty.
    auto code = places ? places->GetUserCommandCodeEntity(index) : nullptr;
    DispCommandCard(owner, index, code ? code->id : 0);
}
void CombineCommandCardComponent::SetRank(int32_t param, bool isThick) {
    auto size = isThick ? AtlasManager::CARD_ICON_TYPE::THICK : AtlasManager::CARD_ICON_TYPE::L;
    // A value of 0 ends the test before any image is set, and the sprite is hidden.
    rankSprite->isEnabled(param > 0 && AtlasManager::SetCommandCardIconImage(rankSprite, param, size, isThick));
}
void CombineCommandCardComponent::SetPowerUpCardValue(int32_t param) {
    powerUpCardValue->text(
        LocalizationManager::Format("COMMAND_CARD_EXCEED_STATUS_COMBINE", LocalizationManager::GetNumberFormat(param),
                                    LocalizationManager::GetNumberFormat(BalanceConfig::CommandCardParamUpMax)));
    // At the maximum the hint is emptied, not left alone, because the label may still hold the
    // text of another card.
    exceedableLabel->text(param < BalanceConfig::CommandCardParamUpMax ? text("MSG_ABLED_COMMAND_CARD_EXCEED") : "");
}
void CombineCommandCardComponent::SetCommandCardEnable(bool isEnable) {
    objectRoot->isActive(isEnable);
    defaultSprite->isActive(!isEnable);
    lockInfoObj->isActive(false);
    rankSprite->isEnabled(false);
    powerUpCardValue->text("");
    exceedableLabel->text("");
}
void CombineCommandCardComponent::SetSelectedSprite(bool isActive) { selectedSprite->isActive(isActive); }
void CombineCommandCardComponent::OnClickCard() {
    // objectRoot is off where there is no card, so a tap on the empty place is dropped.
    if (objectRoot->isActive() && touched) touched();
}

// ---- a code
void CombineCommandCardEquipmentComponent::SetIcon(const Ref<UserCommandCodeEntity>& code, bool isEquipedCommandCode) {
    statusInfoLabel->text(code && !isEquipedCommandCode ? text("SELECTED_COMMAND_CODE") : "");
    code ? icon->Set(code) : icon->NoMount();
    List<int32_t> ids;
    List<std::string> titles, explanations;
    if (code) code->GetSkillInfo(ids, titles, explanations);
    // ids alone decides whether there is a skill. titles[0] is read on the strength of it, so
    // GetSkillInfo has to fill both lists together. Without a code all three stay empty, and the
    // skill parts are cleared.
    bool hasSkill = !orEmpty(ids).isEmpty();
    // Icon, name and detail are optional parts of the layout, so each is tested before use.
    if (skillIcon) {
        skillIcon->gameObject().isActive(hasSkill);
        if (hasSkill) skillIcon->Set(ids[0], 1);
    }
    if (skillName) skillName->text(hasSkill ? titles[0] : "");
    if (skillDetail)
        WrapControlText::textAdjust(skillDetail.get(),
                                    hasSkill ? SkillInfo::GetMargeExplanation(explanations) : std::string(),
                                    skillDetail->fontSize());
}
void CombineCommandCardEquipmentComponent::wake() {
    auto touch = get<UITouchPress>();
    // Where the object has no UITouchPress it only displays.
    if (!touch) return;
    // The handlers look at clicked and held when the touch happens, so an owner may set or replace
    // them after wake().
    touch->onClick.set(whileAlive([this] {
        if (clicked) clicked();
    }));
    touch->onLongPress.set(whileAlive([this] {
        if (held) held();
    }));
}
}
