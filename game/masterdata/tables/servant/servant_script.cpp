/*
 * Finds where and how a servant's figure is placed on the different screens, and which animations
 * are replaced for it. A script id is built from servant and image stage, and a row is then found
 * by that id and a form, with form 0 as the fallback. Offsets for event screens come first from
 * the separate add table and otherwise from the my-room offsets. Animation rows are filtered by
 * servant, stage and side.
 */
#include "game/masterdata/tables/servant/servant_script.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
REFLECT(ServantScriptEntity, id, form, svtId, limitCount, faceX, faceY, offsetX, offsetY, offsetXMyroom, offsetYMyroom,
        extendData)
TABLE(ServantScriptMaster, "mstSvtScript")
REFLECT(ServantScriptAddEntity, id, svtId, offsetXEventReward, offsetYEventReward, offsetXEventShop, offsetYEventShop)
TABLE(ServantScriptAddMaster, "mstSvtScriptAdd")
REFLECT(ServantAnimationOverwriteEntity, svtId, svtLimitCount, idx, type, applyTarget, targetName, overwriteName)
TABLE(ServantAnimationOverwriteMaster, "mstSvtAnimationOverwrite")
REFLECT(MotionAddEntity, serventId, overwriteMotion)
TABLE(MotionAddMaster, "mstMotionAdd")

using OffsetKind = ServantScriptEntity::OffsetKind;
static bool isOfEvents(OffsetKind kind) { return kind == OffsetKind::EVENT_REWORD || kind == OffsetKind::EVENT_SHOP; }
// The add table is keyed by id alone, so all forms of a figure share one event place.
static Ref<ServantScriptAddEntity> eventPlaceOf(int64_t id) {
    return table<ServantScriptAddMaster>().getEntityFromId(id);
}

glm::vec2 ServantScriptEntity::getOffset(OffsetKind kind) const {
    auto eventPlace = isOfEvents(kind) ? eventPlaceOf(id) : nullptr;
    if (eventPlace) return eventPlace->getOffset(kind);
    // Event kinds reach this point only without an event place of their own, and then use the
    // my-room values.
    bool isLarge =
        isOfEvents(kind) || kind == OffsetKind::MYROOM || kind == OffsetKind::BATTLE || kind == OffsetKind::MISSON;
    return isLarge ? glm::vec2(offsetXMyroom, offsetYMyroom) : glm::vec2(offsetX, offsetY);
}
int32_t ServantScriptEntity::getFaceSize() const { return script::number(extendData, FACE_SIZE_KEY); }
int32_t ServantScriptEntity::getMyRoomForm() const { return script::number(extendData, MYROOM_FORM_KEY); }
bool ServantScriptEntity::IsCondEnable(int64_t friendship) const {
    auto conditions = script::find(extendData, COND_KEY);
    // No usable condition counts as not enabled, not as free of conditions.
    if (!conditions || !conditions->isArray() || conditions->items().empty()) return false;
    auto& first = conditions->items().front(); // the others are not used
    auto type = script::find(first, COND_TYPE_KEY), value = script::find(first, COND_VALUE_KEY);
    if (!type || !value) return false;
    auto kind = CondType::Kind(type->asInt());
    // A negative friendship means that the caller has no value, so the general condition check
    // decides. Dropping the last digit of the id gives back the servant: 1001002 / 10 is 100100.
    if (friendship < 0) return CondType::IsOpen(kind, int32_t(id / 10), value->asInt());
    // Both limits include the value itself: with a value of 5, a friendship of 5 satisfies either
    // kind. Any other kind fails when a friendship is given.
    return (kind == CondType::Kind::SVT_FRIENDSHIP_BELOW && value->asInt() >= friendship) ||
           (kind == CondType::Kind::SVT_FRIENDSHIP_ABOVE && friendship >= value->asInt());
}

int32_t ServantScriptMaster::getId(int32_t svtId, int32_t imageLimitCount) {
    // A costume is first turned into the figure and stage whose pictures it uses. Both are local
    // copies, so the caller's values stay as they were.
    if (imageLimitCount > 10) table<ServantLimitAddMaster>().getCostumeId(svtId, imageLimitCount);
    // The digits are joined, not added: servant 100100 at stage 2 gives 1001002. Text that can't
    // be read as a number gives 0.
    return script::readNumber(std::to_string(svtId) + std::to_string(imageLimitCount)).value_or(0);
}
ServantScriptMaster::Row ServantScriptMaster::getEntityFromId(int64_t id, int32_t formId) const {
    auto row = MasterTable::getEntityFromId(id, formId);
    // A form without its own row uses that of form 0; the result is null only when that is missing
    // too.
    return row ? row : MasterTable::getEntityFromId(id, 0);
}
std::vector<ServantScriptMaster::Row> ServantScriptMaster::GetEntityListFromId(int64_t id) const {
    auto& found = byId_.of(*this, id);
    return {found.begin(), found.end()};
}
glm::vec2 ServantScriptMaster::getOffset(int64_t id, int32_t formId, OffsetKind kind) const {
    if (isOfEvents(kind)) {
        if (auto eventPlace = eventPlaceOf(id)) return eventPlace->getOffset(kind);
        // From here on the kind is no longer an event one. Otherwise the fallback row 1 would look
        // for an event place under its own id instead of the figure's.
        kind = OffsetKind::MYROOM;
    }
    auto row = getEntityFromId(id, formId);
    // Row 1 has to exist, since it is used without a check.
    return (row ? row : getEntityFromId(1))->getOffset(kind); // 1 is the row for figures without one
}
glm::vec2 ServantScriptAddEntity::getOffset(OffsetKind kind) const {
    // Every kind except the shop gets the reward offsets; the callers here ask only for the two
    // event kinds.
    return kind == OffsetKind::EVENT_SHOP ? glm::vec2(offsetXEventShop, offsetYEventShop)
                                          : glm::vec2(offsetXEventReward, offsetYEventReward);
}

bool ServantAnimationOverwriteEntity::IsApplyTargetMatch(ApplyType target) const {
    auto own = ApplyType(applyTarget);
    return own == target || own == ApplyType::ALL || own == ApplyType::NONE; // downloaded rows don't tell a side
}
ServantAnimationOverwriteMaster& ServantAnimationOverwriteMaster::Master() {
    return table<ServantAnimationOverwriteMaster>();
}
bool ServantAnimationOverwriteMaster::IsSvtMatch(const Row& row, int32_t svtId, int32_t limit,
                                                 ServantAnimationOverwriteEntity::ApplyType target) {
    // The null test stands first because the other tests read the row.
    return row && row->svtId == svtId && row->IsLimitCountMatch(limit) && row->IsApplyTargetMatch(target);
}
std::vector<ServantAnimationOverwriteMaster::Row>
ServantAnimationOverwriteMaster::GetList(int32_t svtId, int32_t limitCount, bool isEnemy) const {
    using Apply = ServantAnimationOverwriteEntity::ApplyType;
    auto list = getEntitys();
    // Keeps every matching row, not just the first, so one figure can have several replacements at
    // once. Rows for all sides stay for enemies and players alike.
    std::erase_if(
        list, [&](auto& row) { return !IsSvtMatch(row, svtId, limitCount, isEnemy ? Apply::ENEMY : Apply::PLAYER); });
    return list;
}
}
