/*
 * Finds the steps that go before and after a quest phase. One table holds a phase's regular steps
 * under its key; the other may hold several rows for the same phase, of which the open one with
 * the highest priority is chosen. Both treat fewer than two steps as none, by way of hasSteps, and
 * return a default-constructed list when nothing applies.
 */
#include "game/masterdata/tables/quest/quest_phase_detail.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
REFLECT(BoardInfo::TextInfo, textString, offset, fontSize, gradation)
REFLECT(BoardInfo::ImageInfo, bannerSp, setSize, offset, imgColor)
REFLECT(BoardInfo, text, image, priority)
REFLECT(BoardList, image, text, list)
REFLECT(QuestPhaseDetailEntity, questId, phase, spotId, consumeType, actConsume, boardMessage, flag, beforeActionVals,
        afterActionVals)
TABLE(QuestPhaseDetailMaster, "mstQuestPhaseDetail")
REFLECT(QuestPhaseDetailAddEntity, questId, phase, priority, commonReleaseId, beforeActionVals, afterActionVals)
TABLE(QuestPhaseDetailAddMaster, "mstQuestPhaseDetailAdd")

static bool hasSteps(const List<std::string>& steps) { return steps && steps.size() >= 2; }
static List<std::string> stepsOf(const List<std::string>& steps) {
    return hasSteps(steps) ? steps : List<std::string>();
}

List<std::string> QuestPhaseDetailMaster::GetAfterAction(int32_t questId, int32_t phaseCnt) const {
    auto row = getEntityFromId(questId, phaseCnt);
    return row ? stepsOf(row->afterActionVals) : List<std::string>();
}
List<std::string> QuestPhaseDetailMaster::GetBeforeAction(int32_t questId, int32_t phaseCnt) const {
    auto row = getEntityFromId(questId, phaseCnt);
    return row ? stepsOf(row->beforeActionVals) : List<std::string>();
}

Ref<QuestPhaseDetailAddEntity>
QuestPhaseDetailAddMaster::getOverwriteQuestPhaseDetailAddEntity(int32_t questId, int32_t phase,
                                                                 OverwriteType type) const {
    QuestPhaseDetailAddEntity* best = nullptr;
    for (auto& row : rows()) {
        // Just the requested side is examined, so a row with only before steps cannot block a
        // lower one that has after steps.
        auto& steps = type == OverwriteType::AFTER_ACITON ? row.afterActionVals : row.beforeActionVals;
        // The release condition is asked last, for rows that would otherwise win. With priorities
        // 1, 5 and 3 in that order and 5 not open, 1 is taken, 5 refused and 3 replaces 1. On a
        // tie the earlier row stays.
        if (row.questId == questId && row.phase == phase && hasSteps(steps) &&
            (!best || row.priority > best->priority) && CondType::IsCommonRelease(row.commonReleaseId))
            best = &row;
    }
    return best;
}
List<std::string> QuestPhaseDetailAddMaster::GetAfterAction(int32_t questId, int32_t phaseCnt) const {
    auto row = getOverwriteQuestPhaseDetailAddEntity(questId, phaseCnt, OverwriteType::AFTER_ACITON);
    // The chosen row has already passed hasSteps, so its list needs no stepsOf.
    return row ? row->afterActionVals : List<std::string>();
}
List<std::string> QuestPhaseDetailAddMaster::GetBeforeAction(int32_t questId, int32_t phaseCnt) const {
    auto row = getOverwriteQuestPhaseDetailAddEntity(questId, phaseCnt, OverwriteType::BEFORE_ACITON);
    return row ? row->beforeActionVals : List<std::string>();
}
}
