/*
 * Paints a skill's icon, its label, a mask and the marks of strengthening. Set fills all of them,
 * while the other ways of painting write only the icon and leave the rest to clearRest. The marks
 * are a separate object, made when needed and destroyed before another is made, so a reused icon
 * never gathers several.
 */
#include "game/ui/parts/skill_icon.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/status/status_gauges.h"
#include "game/ui/parts/own_look.h"
#include "game/ui/parts/ui_icon_label.h"

namespace game {
FIELDS(SkillIconComponent, skillIconSprite, frameSprite, iconLabel, strengthStatusSprite, maskSprite)
CALLABLE(SkillIconComponent, Clear)

GameObject& SkillIconComponent::build() {
    takeLook(gameObject(), "CommonUI/SkillIcon");
    return gameObject();
}
void SkillIconComponent::Set(int32_t skillId, int32_t skillLv, int32_t strengthStatus, int32_t skillRecord,
                             const Ref<IconLabelInfo>& info) {
    if (skillId < 1) return Clear();
    AtlasManager::SetSkillIcon(skillIconSprite, skillId);
    if (frameSprite) frameSprite->spriteName({});
    // A given info wins over the level. Without one, level 3 is shown as a level, while 0 and -1
    // leave the label empty; -1 also turns the mask on below.
    if (iconLabel && info)
        iconLabel->Set(info);
    else if (iconLabel && skillLv >= 1)
        iconLabel->Set(IconKind::LEVEL, skillLv);
    else if (iconLabel)
        iconLabel->Clear();
    SetStrengthStatus(strengthStatus, skillRecord);
    if (maskSprite) maskSprite->gameObject().isActive(skillLv < 0);
}
void SkillIconComponent::SetStrengthStatus(int32_t strengthStatus, int32_t skillRecord) {
    if (!strengthStatusSprite) return;
    strengthStatusSprite->gameObject().isActive(false);
    // The old marks go before the count is tested, so a skill without any doesn't keep those of
    // the last one.
    destroy(skillStrengthStatus);
    skillStrengthStatus = nullptr;
    if (ServantSkillStrengthStatus::GetIconCnt(skillRecord) < 1) return;
    // The hidden sprite serves as the model for the place: the marks become its sibling and are
    // laid out from it.
    auto parent = strengthStatusSprite->gameObject().parent();
    skillStrengthStatus = CreateObjectStatic(ServantSkillStrengthStatus::PATH, parent);
    if (skillStrengthStatus)
        skillStrengthStatus->get<ServantSkillStrengthStatus>()->SetVertical(*strengthStatusSprite, strengthStatus,
                                                                            skillRecord);
}
void SkillIconComponent::clearRest() {
    if (frameSprite) frameSprite->spriteName({});
    if (iconLabel) iconLabel->Clear();
    if (strengthStatusSprite) strengthStatusSprite->spriteName({});
    if (maskSprite) maskSprite->gameObject().isActive(false);
    destroy(skillStrengthStatus);
    skillStrengthStatus = nullptr;
}
void SkillIconComponent::SetHide() {
    AtlasManager::SetHideSkillIcon(skillIconSprite);
    clearRest();
}
void SkillIconComponent::SetSpecifyIconId(int32_t iconId) {
    AtlasManager::SetSkillIconSpecifyIconId(skillIconSprite, iconId);
    clearRest();
}
void SkillIconComponent::Clear() {
    if (skillIconSprite) skillIconSprite->spriteName({});
    clearRest();
}
}
