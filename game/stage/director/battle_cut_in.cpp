// Cut-ins over the whole screen, and the voices that a skill or a command spell brings along.
#include "engine/core/world.h"
#include "engine/scene/tween.h"
#include "engine/view/label.h"
#include "game/assets/stand_figure_manager.h"
#include "game/battle/battle_logic.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/figure/stand_figure_m.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/command_spell.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/sound/sound_manager.h"
#include "game/stage/director/battle_performance.h"

namespace game {
static constexpr double FIGURE_WAIT = 3; // seconds that a figure may take to load

// The owner of a treasure device comes before the battlefield, with the device's name.
Task BattlePerformance::showDeviceCutIn(Ref<BattleServantData> owner) {
    if (!cutinRootTr || !cutinFigure) co_return;
    cutinLabel->text(owner->getTreasureDvcName());
    // The flag lives on the heap because the load's callback may run after the wait below has
    // given up, when this coroutine's own variables may be gone.
    auto isThere = std::make_shared<bool>(false);
    int32_t svt = owner->getActorSvtId();
    auto figure = Ptr<UIStandFigureM>(StandFigureManager::CreateMeshPrefab(
        cutinFigure.get(), svt, ImageLimitCount::GetImageLimitCount(svt, owner->getDispLimitCount()),
        Face::Type::NORMAL, 0, [isThere] { *isThere = true; }));
    // The cut-in is shown after this moment even if the figure hasn't answered, so a slow load
    // delays the battle by about three seconds at the most.
    double latest = world().clock.time + FIGURE_WAIT;
    co_await until([isThere, latest] { return *isThere || world().clock.time > latest; });
    cutinRootTr->isActive(true);
    // An enemy starts at x = -260 and anybody else at 260; both slide to the middle in a quarter
    // of a second and keep their height. The 1.3 seconds below include the slide.
    cutinFigure->localPosition({owner->isEnemy ? -260.0f : 260.0f, cutinFigure->localPosition().y, 0});
    PositionTween::begin(*cutinFigure, 0.25f, {0, cutinFigure->localPosition().y, 0}).ease = Ease::OutQuad;
    co_await seconds(1.3);
    cutinRootTr->isActive(false);
    if (figure) destroy(&figure->gameObject());
}

// ---- voices: nothing when the row names none
template<class Row> static bool hasVoice(const Ref<Row>& row) {
    return row && row->getVoiceAssetName() && row->getPlayVoiceNo();
}
// The flag is set before the voice starts, so an end that is reported at once isn't overwritten. A
// row that asks for no waiting counts as finished from the beginning.
template<class Row> void BattlePerformance::playVoiceOf(const Ref<Row>& row) {
    if (!hasVoice(row)) return;
    isAnyVoiceFinish_ = !row->isPlayVoiceWait();
    SoundManager::playVoice(*row->getVoiceAssetName(), *row->getPlayVoiceNo(),
                            row->IsVoiceVolume() ? row->getVoiceVolume() : SoundManager::DEFAULT_VOLUME,
                            whileAlive([this] { isAnyVoiceFinish_ = true; }));
}
// A record without skillInfo stays silent. The master's command spells are found by their id
// alone, other skills by id and level.
void BattlePerformance::PlayAnySkillVoice(const BattleActionData& record) {
    if (!record.skillInfo) return;
    int32_t id = record.skillInfo->skillId();
    if (record.isTypeMasterCommandSpell())
        playVoiceOf(DataManager::getMasterData<CommandSpellMaster>().getEntityFromId(id));
    else
        playVoiceOf(DataManager::getMasterData<SkillLvMaster>().getEntityFromId(id, record.skillInfo->skilllv));
}
}
