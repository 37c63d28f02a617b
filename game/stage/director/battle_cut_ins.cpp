#include "game/stage/director/battle_cut_ins.h"
#include "engine/core/log.h"
#include "engine/scene/tween.h"
#include "engine/view/label.h"
#include "game/assets/stand_figure_manager.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/figure/stand_figure_m.h"
#include "game/stage/director/battle_performance.h"

namespace game {
FIELDS(BattleCutIns, cutinFigure, cutinLabel)

void BattleCutIns::start() {
    if (perf().cutinRootTr) perf().cutinRootTr->isActive(false);
}
bool BattleCutIns::interrupt(const BattleActionData&) {
    notBuilt("BattleCutIns.LoadFieldSkillCutInFromFsm");
    return false;
}
void BattleCutIns::playBattleActionCutIn(const BattleActionData&) {}

void BattleCutIns::playEnemyMasterCutIn(const std::string&) {
    notBuilt("BattleCutIns.playEnemyMasterCutIn");
    perf().endActionData();
}

// The owner of a treasure device comes before the battlefield, with the device's name.
Task BattleCutIns::showDeviceCutIn(Ref<BattleServantData> owner) {
    static constexpr double FIGURE_WAIT = 3; // seconds that a figure may take to load
    auto root = perf().cutinRootTr;
    if (!root || !cutinFigure) co_return;
    cutinLabel->text(owner->getTreasureDvcName());
    auto isThere = std::make_shared<bool>(false);
    int32_t svt = owner->getActorSvtId();
    auto figure = Ptr<UIStandFigureM>(StandFigureManager::CreateMeshPrefab(
        cutinFigure.get(), svt, ImageLimitCount::GetImageLimitCount(svt, owner->getDispLimitCount()),
        Face::Type::NORMAL, 0, [isThere] { *isThere = true; }));
    double latest = world().clock.time + FIGURE_WAIT;
    co_await until([isThere, latest] { return *isThere || world().clock.time > latest; });
    root->isActive(true);
    cutinFigure->localPosition({owner->isEnemy ? -260.0f : 260.0f, cutinFigure->localPosition().y, 0});
    PositionTween::begin(*cutinFigure, 0.25f, {0, cutinFigure->localPosition().y, 0}).ease = Ease::OutQuad;
    co_await seconds(1.3);
    root->isActive(false);
    if (figure) destroy(&figure->gameObject());
}
}
