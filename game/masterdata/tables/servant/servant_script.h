#pragma once
// How servants stand on the screens: places, faces and forms of their figures, and other animations and motions.
#include "game/masterdata/row_index.h"
#include <glm/vec2.hpp>

namespace game {
struct ServantScriptEntity : DataEntityBase {
    enum class OffsetKind : int32_t { NORMAL, MYROOM, BATTLE, EVENT_REWORD, EVENT_SHOP, MISSON };
    static constexpr const char *FACE_SIZE_KEY = "faceSize", *MYROOM_FORM_KEY = "myroomForm", *COND_KEY = "conds",
                                *COND_TYPE_KEY = "condType", *COND_VALUE_KEY = "value";
    int64_t id = 0; // of the picture: ServantScriptMaster::getId()
    int32_t form = 0;
    int64_t svtId = 0;
    int32_t limitCount = 0, faceX = 0, faceY = 0, offsetX = 0, offsetY = 0, offsetXMyroom = 0, offsetYMyroom = 0;
    Value extendData;
    Key getPrimarykey() const override { return key(id, form); }
    glm::vec2 getOffset(OffsetKind kind) const;
    int32_t getFaceSize() const;
    int32_t getMyRoomForm() const;
    // Whether the form shows at these friendship points; below 0 it is asked by the player's own progress.
    bool IsCondEnable(int64_t friendship) const;
    REFLECTED(ServantScriptEntity)
};
class ServantScriptMaster : public MasterTable<ServantScriptEntity> {
public:
    using Row = Ref<ServantScriptEntity>;
    static int32_t getId(int32_t svtId, int32_t imageLimitCount); // a servant's picture at a stage or in a costume
    Row getEntityFromId(int64_t id, int32_t formId = 0) const;    // the plain form when there is no such one
    std::vector<Row> GetEntityListFromId(int64_t id) const;       // every form
    glm::vec2 getOffset(int64_t id, ServantScriptEntity::OffsetKind kind) const { return getOffset(id, 0, kind); }
    glm::vec2 getOffset(int64_t id, int32_t formId, ServantScriptEntity::OffsetKind kind) const;

private:
    RowIndex<ServantScriptEntity> byId_{[](auto& row) { return row.id; }};
};

struct ServantScriptAddEntity : DataEntityBase { // places on the event screens
    int64_t id = 0, svtId = 0;
    int32_t offsetXEventReward = 0, offsetYEventReward = 0, offsetXEventShop = 0, offsetYEventShop = 0;
    Key getPrimarykey() const override { return key(id); }
    glm::vec2 getOffset(ServantScriptEntity::OffsetKind kind) const;
    REFLECTED(ServantScriptAddEntity)
};
class ServantScriptAddMaster : public MasterTable<ServantScriptAddEntity> {};

struct ServantAnimationOverwriteEntity : DataEntityBase {
    enum class PhaseType : int32_t { NONE, TACTICAL, COMMAND, BATTLE };
    enum class ApplyType : int32_t { NONE, PLAYER, ENEMY, ALL };
    int32_t svtId = 0;
    int32_t svtLimitCount = 0; // -1: every stage
    int32_t idx = 0, type = 0, applyTarget = 0;
    std::string targetName, overwriteName;
    Key getPrimarykey() const override { return key(svtId, svtLimitCount, idx); }
    bool IsLimitCountMatch(int32_t limit) const { return svtLimitCount == limit || svtLimitCount == -1; }
    bool IsApplyTargetMatch(ApplyType target) const;
    REFLECTED(ServantAnimationOverwriteEntity)
};
class ServantAnimationOverwriteMaster : public MasterTable<ServantAnimationOverwriteEntity> {
public:
    using Row = Ref<ServantAnimationOverwriteEntity>;
    static ServantAnimationOverwriteMaster& Master();
    std::vector<Row> GetList(int32_t svtId, int32_t limitCount, bool isEnemy) const;
    static bool IsSvtMatch(const Row& row, int32_t svtId, int32_t limit,
                           ServantAnimationOverwriteEntity::ApplyType target);
};

struct MotionAddEntity : DataEntityBase {
    int32_t serventId = 0, overwriteMotion = 0;
    Key getPrimarykey() const override { return key(serventId); }
    REFLECTED(MotionAddEntity)
};
class MotionAddMaster : public MasterTable<MotionAddEntity> {};
}
