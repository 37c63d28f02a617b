/*
 * Answers what a card is called, which traits it has and what its script sets, by laying rows of
 * other tables over the servant's own row. Names are layered: event names, story changes and
 * ascension stages can each replace the plain one, and the order differs between the ordinary name
 * and the battle name. Event names also depend on the player's servants and collection, so the
 * same servant can answer differently as those change. Traits combine a list for the stage with
 * additions for the displayed stage. The table at the end scans all its rows for each list of ids
 * it gives.
 */
#include "game/masterdata/tables/servant/servant.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/event/event_servant.h"
#include "game/masterdata/tables/servant/servant_change.h"
#include "game/masterdata/tables/servant/servant_class.h"
#include "game/masterdata/tables/servant/servant_group.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"
#include "game/masterdata/tables/servant/servant_voice.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"
#include <algorithm>

namespace game {
REFLECT(ServantEntity, id, baseSvtId, name, ruby, battleName, classId, type, limitMax, rewardLv, friendshipId,
        maxFriendshipRank, genderType, attri, combineSkillId, combineLimitId, sellQp, sellMana, sellRarePri, expType,
        combineMaterialId, cardIds, cost, battleSize, hpGaugeY, classPassive, individuality, starRate, attackAttri,
        script, illustratorId, cvId, collectionNo, materialStoryPriority, relateQuestIds, flag)
TABLE(ServantMaster, "mstSvt")
REFLECT(SvtEquipInfo, userSvtId, equipTargetId1)

// ---- class, traits and skills
std::string ServantEntity::getClassName() const {
    // Equipment skips the lookup, and a class without a row gives the same empty name.
    auto row = IsServantEquip() ? nullptr : table<ServantClassMaster>().getEntityFromId(classId);
    return row ? row->name : "";
}
void ServantEntity::getClassSkillInfo(List<int32_t>& idList, List<std::string>& titleList,
                                      List<std::string>& explanationList) const {
    // The larger number wins, so a longer list never writes past the end. Were the setting 3, a
    // servant with 5 passive skills would get 5 places and one with 2 would get 3.
    size_t places =
        std::max(size_t(BalanceConfig::SvtPassiveSkillListMax), classPassive.isEmpty() ? 0 : classPassive.size());
    idList = List<int32_t>::sized(places);
    titleList = List<std::string>::sized(places);
    explanationList = List<std::string>::sized(places);
    size_t i = 0;
    for (auto skillId : orEmpty(classPassive)) {
        idList[i] = skillId;
        if (auto skill = table<SkillMaster>().getEntityFromId(skillId)) {
            titleList[i] = skill->name;
            explanationList[i] = skill->getEffectExplanation(0);
        }
        // Counts up even when the skill has no row, so the three lists stay in step: such a skill
        // keeps its id beside empty texts.
        ++i;
    }
}

const List<int32_t>& ServantEntity::ownTraits(int32_t limitCount) const {
    // A list for the stage replaces the servant's general traits; the two are not merged. The
    // result refers to stored data, hence the const reference.
    auto& byStage = ServantIndividualityMaster::GetIndividualityList(id, limitCount);
    return byStage ? byStage : individuality;
}
List<int32_t> ServantEntity::addedTraits(int32_t limitCount, int32_t dispLimitCount) const {
    // The additions follow the stage that is displayed, which can differ from the one reached, so
    // the display value is converted before the lookup.
    auto stage = ImageLimitCount::GetLimitCountByDispLimit(dispLimitCount, limitCount);
    auto row = table<ServantLimitAddMaster>().getEntityFromId(id, stage);
    return row ? orEmpty(row->individuality) : orEmpty(List<int32_t>());
}
List<int32_t> ServantEntity::getIndividuality(int32_t limitCount, int32_t dispLimitCount) const {
    auto added = addedTraits(limitCount, dispLimitCount);
    // Most of the work is skipped here: without additions there is nothing to merge.
    if (added.isEmpty()) return orEmpty(ownTraits(limitCount));
    if (individuality.isEmpty()) return added;
    // Appending to a copy keeps the additions out of the servant's own row, where they would pile
    // up with every call.
    auto all = individuality.copy();
    all.items().insert(all.end(), added.begin(), added.end());
    return all;
}
bool ServantEntity::IsIndividuality(int32_t limitCount, int32_t dispLimitCount, int32_t wanted) const {
    auto has = [&](const List<int32_t>& traits) { return std::ranges::find(traits, wanted) != traits.end(); };
    // Searches the two lists one after the other, so no merged list has to be built for a single
    // trait.
    return has(orEmpty(ownTraits(limitCount))) || has(addedTraits(limitCount, dispLimitCount));
}
bool ServantEntity::IsIndividuality(int32_t limitCount, int32_t dispLimitCount, const List<int32_t>& anyOf) const {
    // An empty list sets no condition and therefore fits every servant. Otherwise one shared trait
    // is enough: {1, 5} fits a wanted {5, 9}.
    if (anyOf.isEmpty()) return true;
    return std::ranges::any_of(getIndividuality(limitCount, dispLimitCount),
                               [&](int32_t trait) { return std::ranges::find(anyOf, trait) != anyOf.end(); });
}

// ---- its script
const Value* ServantEntity::setting(std::string_view name) const { return script::find(script, name); }
bool ServantEntity::checkScript(std::string_view name, int32_t& value) const {
    value = script::number(script, name);
    // The result tells whether the key is there, so a stored 0 can be told from a missing setting.
    return setting(name);
}
bool ServantEntity::checkScript(std::string_view name, float& value, int32_t denominator) const {
    int32_t whole;
    auto isThere = checkScript(name, whole);
    // Scripts hold whole numbers, which are scaled here: 1500 with a denominator of 1000 gives
    // 1.5. The conversion to float comes first, as whole division would give 1. The denominator
    // must not be 0.
    value = float(whole) / denominator;
    return isThere;
}
int32_t ServantEntity::getDressId() const { return script::number(script, "tdTransform"); }
int32_t ServantEntity::getCameraActionId() const { return script::number(script, "cameraActionId"); }
// The key's presence decides; its value is not read.
bool ServantEntity::isInvalidSkillShift() const { return setting("invalidSkillShift"); }
int32_t ServantEntity::GetChangeLimitVoiceFriendshpLv() const {
    return script::number(script, "changeLimitVoiceInFriendshipLv");
}
List<List<int32_t>> ServantEntity::GetScriptMultiArray(std::string_view name) const {
    auto text = script::text(script, name);
    // A missing key and an empty text both give the absent list without reaching the parser.
    return text && !text->empty() ? JsonManager::DeserializeMultiArray<int32_t>(*text) : List<List<int32_t>>();
}
List<int32_t> ServantEntity::GetRankUpSkillIds(int32_t baseSkillId) const {
    if (auto ranks = GetScriptMultiArray("SkillRankUp")) {
        for (auto& ids : ranks) {
            // Only the first id of a row is compared. With a row {10, 11, 12}, asking for 10
            // returns all three, while asking for 11 finds no row and returns {11}. An empty row
            // counts as -1, so that its first element is not read.
            if ((ids.isEmpty() ? -1 : ids[0]) == baseSkillId) return ids;
        }
    }
    return {baseSkillId};
}
std::string ServantEntity::GetCountFormat() const {
    return text(IsServant() ? "SERVANT_UNIT" : IsServantEquip() ? "SERVANT_EQUIP_UNIT" : "EXCEPT_SERVANT_UNIT");
}

// ---- names
static Ref<ServantChangeEntity> changeInForce(int32_t svtId) {
    return table<ServantChangeMaster>().GetEnableEntity(svtId);
}
// The event name comes first, then the name of the stage, then the plain one. Story changes are
// not looked at here; the getName() methods put them on top.
std::string ServantEntity::GetName(int32_t limitCount, bool isForceNeedToCheckEventJoinName) const {
    std::string eventName; // few have one, which is known at once; whether it counts takes longer
    for (auto row : table<EventServantMaster>().GetEntities(id)) {
        if (!row->TryGetName(eventName)) continue;
        if (isForceNeedToCheckEventJoinName || GetIsNeedToCheckEventJoinName()) return eventName;
        // Whether an event name counts depends on the servant and not on the row, so after one
        // refusal further rows need no test.
        break;
    }
    // Here -1 is replaced by the highest stage in the player's collection, 3 for example, and the
    // row for stage 3 is then asked for a name. If the servant was not obtained it stays -1 and
    // the stage lookup is skipped.
    if (limitCount == -1) {
        if (auto met = table<UserServantCollectionMaster>().find(key(userId(), id))) {
            auto& row = static_cast<UserServantCollectionEntity&>(*met);
            if (row.IsGet()) limitCount = row.maxLimitCount;
        }
    }
    auto stage = limitCount < 0 ? nullptr : table<ServantLimitAddMaster>().getEntityFromId(id, limitCount);
    auto other = stage ? stage->GetOverwriteServantName() : "";
    return other.empty() ? name : other;
}
std::string ServantEntity::getName(int32_t limitCount) const {
    auto change = changeInForce(id);
    // A change in force hides even event and stage names, because GetName() is then not called.
    return change ? change->name : GetName(limitCount, false);
}
std::string ServantEntity::getName(std::string& ruby, int32_t limitCount) const {
    auto change = changeInForce(id);
    // The parameter has the same name as the field, so the field needs this-> to be read.
    ruby = change ? change->ruby : this->ruby;
    return change ? change->name : GetName(limitCount, false);
}
std::string ServantEntity::getHiddenName(int32_t limitCount) const {
    // Uses the hidden entry where getName() uses the enabled one, and falls back in the same way.
    auto change = table<ServantChangeMaster>().GetHiddenEntity(id);
    return change ? change->name : GetName(limitCount, false);
}
std::string ServantEntity::getBattleName(bool isTrueNameForce, int32_t limitCount) const {
    std::string eventName;
    for (auto row : table<EventServantMaster>().GetEntities(id)) {
        if (!row->TryGetBattleName(eventName)) continue;
        if (GetIsNeedToCheckEventJoinName()) return eventName;
        break;
    }
    // A forced true name comes after the event name but before the stage and the change in force.
    // If there is no true name entry, or its servant has no row, the search simply goes on below.
    if (isTrueNameForce) {
        auto change = table<ServantChangeMaster>().TrueNameEntity(id);
        auto servant = change ? table<ServantMaster>().getEntityFromId(change->svtId) : nullptr;
        if (servant) return servant->battleName;
    }
    if (limitCount >= 0) {
        auto stage = table<ServantLimitAddMaster>().getEntityFromId(id, limitCount);
        auto other = stage ? stage->GetOverwriteServantBattleName() : "";
        if (!other.empty()) return other;
    }
    // The change in force is asked last, so a battle name set for the stage wins over it. In
    // getName() the change comes first.
    auto change = changeInForce(id);
    return change ? change->battleName : battleName;
}
bool ServantEntity::IsNameTrue() const { return table<ServantChangeMaster>().IsNameTrue(id); }
bool ServantEntity::IsNameTrueFromBattleSvt() const {
    auto change = table<ServantChangeMaster>().TrueNameEntity(id);
    // An enabled true name entry decides by its own flag. Without one, or with a disabled one, the
    // ordinary check answers.
    return change && change->IsEnable() ? change->HasFlag(ServantChangeEntity::FlagType::TRUE_NAME_IS_KNOWN)
                                        : IsNameTrue();
}
bool ServantEntity::IsNameHide() const { return bool(table<ServantChangeMaster>().GetHiddenEntity(id)); }
int32_t ServantEntity::GetTrueSvtId() const {
    auto change = table<ServantChangeMaster>().TrueNameEntity(id);
    // A servant without a true name entry stands for itself, so the result can be used as an id in
    // either case.
    return change ? change->svtId : id;
}

bool ServantEntity::GetIsEventJoin() const {
    if (!IsOrganization()) return false;
    bool isMet = false;
    for (auto owned : table<UserServantMaster>().getCopies(id)) {
        // Copies of other users and withdrawn ones say nothing about what this player has now.
        if (owned->userId != userId() || owned->IsWithdrawal()) continue;
        // One copy that is no event visitor settles it. Two visiting copies give true, a lasting
        // one beside them gives false, and so does having no copy that counts.
        if (!owned->IsEventJoin()) return false;
        isMet = true;
    }
    return isMet;
}
static bool hasCollectedAny() {
    return !table<UserServantCollectionMaster>().getList(CollectionStatus::Kind::GET).empty();
}
bool ServantEntity::GetIsCollectionStatusNotGet() const {
    // While the collection has nothing obtained at all, a servant is not reported as not obtained,
    // so an empty collection does not switch event names on.
    return IsOrganization() && !table<UserServantCollectionMaster>().getEntityFromId(userId(), id)->IsGet() &&
           hasCollectedAny();
}
bool ServantEntity::GetIsEventJoinNameExist() const {
    std::string ignored;
    // The text itself is dropped; only whether some row has a name matters. The player's state is
    // asked first, and the rows are searched only if it allows event names.
    return GetIsNeedToCheckEventJoinName() && std::ranges::any_of(table<EventServantMaster>().GetEntities(id),
                                                                  [&](auto row) { return row->TryGetName(ignored); });
}
bool ServantEntity::GetIsMasterForEventNameComplete() {
    // Both sources must have entries, since GetIsEventJoin() reads the player's servants and
    // GetIsCollectionStatusNotGet() the collection.
    return !table<UserServantMaster>().getOrganizationList().empty() && hasCollectedAny();
}

// ---- the table
Dict<int32_t, int32_t> ServantMaster::GetLimitCountMaxList() const {
    Dict<int32_t, int32_t> highest;
    for (auto& row : rows()) {
        // Cards that are neither enemies nor servants are entered with 0 whatever their limitMax,
        // so a missing id here means an enemy or no row.
        if (!row.IsEnemy()) highest.set(row.id, row.IsServant() ? row.limitMax : 0);
    }
    return highest;
}
// Shared by the id lists below; ids come out in the order of the rows.
template<class Test> static List<int32_t> idsOf(const ServantMaster& servants, Test test) {
    std::vector<int32_t> ids;
    for (auto& row : servants.rows()) {
        if (test(row)) ids.push_back(row.id);
    }
    return List<int32_t>(std::move(ids));
}
List<int32_t> ServantMaster::GetCollectionList() const {
    return idsOf(*this, [](auto& row) { return row.IsOrganization(); });
}
List<int32_t> ServantMaster::GetCollectionList(bool isEquip) const {
    return idsOf(*this, [&](auto& row) {
        // A number above 0 is needed besides the right type, so cards without one are left out of
        // both lists.
        return row.collectionNo > 0 && (isEquip ? row.IsServantEquip() : row.IsServantCollection());
    });
}
// Takes the list by value, sorts that and returns it: 3, 9, 5 becomes 9, 5, 3.
static List<int32_t> highestFirst(List<int32_t> ids) {
    std::ranges::sort(ids.items(), std::ranges::greater());
    return ids;
}
List<int32_t> ServantMaster::GetTargetClassMaterialSvtIdList(int32_t classId) const {
    return highestFirst(idsOf(*this, [&](auto& row) { return row.IsCombineMaterial() && row.classId == classId; }));
}
List<int32_t> ServantMaster::GetTargetClassStatusUpSvtIdList(int32_t classId) const {
    return highestFirst(idsOf(*this, [&](auto& row) { return row.IsStatusUp() && row.classId == classId; }));
}
void ServantMaster::MargeServantVoiceId(std::unordered_set<int32_t>& voiceIds) const {
    // Ids from the three sources can overlap; the set keeps each once, along with whatever the
    // caller had put in before.
    for (auto id : GetCollectionList()) voiceIds.insert(id);
    table<ServantChangeMaster>().MargeServantVoiceId(voiceIds);
    table<ServantVoiceRelationMaster>().MargeServantVoiceId(voiceIds);
}
}
