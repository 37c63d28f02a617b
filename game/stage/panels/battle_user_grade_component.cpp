/*
 * Hides the object when the player has no grade, and otherwise sets the grade's icon and, where
 * there is one, its background.
 */
#include "game/stage/panels/battle_user_grade_component.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/kinds/grade.h"
#include "game/ui/parts/small_icons.h"

namespace game {
FIELDS(BattleUserGradeComponent, masterIconBg, gradeComp)

void BattleUserGradeComponent::Initialize() {
    auto grade = Grade::GetKind();
    // Set in both directions, so a later call can bring back an object hidden earlier.
    gameObject().isActive(grade != Grade::Kind::NONE);
    if (grade == Grade::Kind::NONE) return;
    gradeComp->Set(grade);
    auto ground = Grade::GetBattleIconBgImage(grade);
    if (masterIconBg && ground) AtlasManager::SetGradeIcon(masterIconBg, ground, masterIconBg->atlas());
}
}
