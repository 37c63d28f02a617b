#pragma once
// What changes in a quest from phase to phase, and steps added to a phase while a condition holds.
#include "game/masterdata/master_table.h"

namespace game {
// The message on a quest's board: one text and picture, or a list of them.
struct BoardInfo : Record {
    struct TextInfo : Record {
        std::string textString;
        List<int32_t> offset;        // x, y
        int32_t fontSize = 0;        // 0 or less: the label's own
        List<std::string> gradation; // top and bottom colour
        REFLECTED(TextInfo)
    };
    struct ImageInfo : Record {
        std::string bannerSp;
        List<int32_t> setSize, offset;
        std::string imgColor;
        REFLECTED(ImageInfo)
    };
    Ref<TextInfo> text;
    Ref<ImageInfo> image;
    int32_t priority = 0;
    REFLECTED(BoardInfo)
};
struct BoardList : Record {
    Ref<BoardInfo::ImageInfo> image;
    Ref<BoardInfo::TextInfo> text;
    List<Ref<BoardInfo>> list;
    REFLECTED(BoardList)
};

struct QuestPhaseDetailEntity : DataEntityBase {
    int32_t questId = 0, phase = 0, spotId = 0, consumeType = 0, actConsume = 0;
    Ref<BoardList> boardMessage;
    int64_t flag = 0;
    List<std::string> beforeActionVals, afterActionVals;
    Key getPrimarykey() const override { return key(questId, phase); }
    bool HasFlag(int64_t f) const { return flag & f; }
    REFLECTED(QuestPhaseDetailEntity)
};
// Steps before and after a battle: nothing, unless there are at least two.
class QuestPhaseDetailMaster : public MasterTable<QuestPhaseDetailEntity> {
public:
    static constexpr int32_t PHASE_OFFSET = 1; // from the last phase cleared to the one that is played next
    List<std::string> GetAfterAction(int32_t questId, int32_t phaseCnt) const;
    List<std::string> GetBeforeAction(int32_t questId, int32_t phaseCnt) const;
};

struct QuestPhaseDetailAddEntity : DataEntityBase {
    enum class OverwriteType : int32_t { AFTER_ACITON = 1, BEFORE_ACITON };
    int32_t questId = 0, phase = 0, priority = 0, commonReleaseId = 0;
    List<std::string> beforeActionVals, afterActionVals;
    Key getPrimarykey() const override { return key(questId, phase, priority); }
    REFLECTED(QuestPhaseDetailAddEntity)
};
class QuestPhaseDetailAddMaster : public MasterTable<QuestPhaseDetailAddEntity> {
public:
    using OverwriteType = QuestPhaseDetailAddEntity::OverwriteType;
    // The open row with such steps and the highest priority.
    Ref<QuestPhaseDetailAddEntity> getOverwriteQuestPhaseDetailAddEntity(int32_t questId, int32_t phase,
                                                                         OverwriteType type) const;
    List<std::string> GetAfterAction(int32_t questId, int32_t phaseCnt) const;
    List<std::string> GetBeforeAction(int32_t questId, int32_t phaseCnt) const;
};
}
