/*
 * Decides which profile texts of a servant the player may read, and remembers which were already
 * seen. A text has numbered versions: the highest open one is shown, and it is new while that very
 * version is not on record. A row's own condition and its further rows in the second table must
 * all hold. The manager keeps the record of seen texts, and at login also stores the cleared wars
 * and derives the UI flag from them.
 */
#include "game/masterdata/tables/servant/servant_comment.h"
#include "engine/device/preferences.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/map/war.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_servant_collection.h"
#include <algorithm>

namespace game {
REFLECT(CommentCondition, svtId, id, priority, condType, condValue, condValues, condValue2)
REFLECT(ServantCommentEntity, comment, condMessage)
TABLE(ServantCommentMaster, "mstSvtComment")
REFLECT(ServantCommentAddEntity, idx)
TABLE(ServantCommentAddMaster, "mstSvtCommentAdd")

using Kind = CondType::Kind;

// ---- conditions
bool CommentCondition::isMet(int32_t value, int32_t oldFriendShipRank) const {
    auto kind = Kind(condType);
    if (kind == Kind::QUEST_CLEAR) return CondType::IsQuestPhaseClear(userId(), value, condValue2);
    // A rank of 0 or more replaces the player's present one, so the check can look back: with a
    // needed rank of 3 and an old rank of 2 the result is false even if the servant has reached 4
    // since. A negative rank means the present state.
    if (kind == Kind::SVT_FRIENDSHIP && oldFriendShipRank >= 0) return oldFriendShipRank >= value;
    return CondType::IsOpen(kind, value, userId(), svtId);
}
bool CommentCondition::isMet(int32_t oldFriendShipRank) const {
    if (!condValues) return isMet(condValue, oldFriendShipRank);
    // The values are alternatives: one that is met is enough, and condValue is then not looked at.
    return std::ranges::any_of(condValues, [&](int32_t value) { return isMet(value, oldFriendShipRank); });
}
bool CommentCondition::IsOnlyOpenQuestCond(int32_t questId, int32_t questPhase) const {
    if (Kind(condType) != Kind::QUEST_CLEAR || questPhase != condValue2) return false;
    if (!condValues) return questId == condValue;
    // The quest must be listed and no other listed quest may be cleared at this phase. With {10,
    // 20} and quest 10, the result is true only while 20 is not cleared, since otherwise the text
    // was open already. Whether quest 10 itself is cleared is not asked here.
    return std::ranges::find(condValues, questId) != condValues.end() &&
           std::ranges::none_of(condValues, [&](int32_t other) {
               return other != questId && CondType::IsQuestPhaseClear(userId(), other, condValue2);
           });
}
std::vector<Ref<ServantCommentAddEntity>> ServantCommentAddMaster::GetEntitiyList(int32_t svtId, int32_t id,
                                                                                  int32_t priority) const {
    std::vector<Ref<ServantCommentAddEntity>> list;
    for (auto row : byServant_.of(*this, svtId)) {
        if (row->id == id && row->priority == priority) list.push_back(row);
    }
    return list;
}
bool ServantCommentAddMaster::IsOpen(int32_t svtId, int32_t id, int32_t priority, int32_t oldFriendShipRank) const {
    // A text without further rows passes, since all_of holds for an empty list; its own condition
    // then decides alone.
    return std::ranges::all_of(GetEntitiyList(svtId, id, priority),
                               [&](auto& row) { return row->IsOpen(oldFriendShipRank); });
}
bool ServantCommentAddMaster::IsOnlyOpenQuestCond(int32_t svtId, int32_t id, int32_t priority, int32_t kind,
                                                  int32_t questId, int32_t questPhase) const {
    return std::ranges::any_of(GetEntitiyList(svtId, id, priority), [&](auto& row) {
        return row->condType == kind && row->IsOnlyOpenQuestCond(questId, questPhase);
    });
}

// ---- one text
bool ServantCommentEntity::IsOpen(int32_t oldFriendShipRank) const {
    return isMet(oldFriendShipRank) && table<ServantCommentAddMaster>().IsOpen(svtId, id, priority, oldFriendShipRank);
}
bool ServantCommentEntity::IsConst() const { return CondType::IsConst(Kind(condType)); }
bool ServantCommentEntity::IsNew() const {
    // Texts with a constant condition are never new. For the others the seen record must hold this
    // exact version, so a later version that opens makes the text new again.
    return !IsConst() && IsOpen() && !ServantCommentManager::IsOpen(svtId, id, priority);
}
void ServantCommentEntity::SetOpen() const { ServantCommentManager::SetOpen(svtId, id, priority); }
std::string ServantCommentEntity::GetConditiontext(const std::string& textType) const {
    if (!condMessage.empty()) return condMessage;
    // Of several alternative values only the first is named in the text.
    auto target = condValues.isEmpty() ? condValue : condValues[0];
    return Kind(condType) == Kind::QUEST_CLEAR
               ? CondType::OpenConditionTextQuestPhaseClear(target, condValue2, textType)
               : CondType::OpenConditionText(Kind(condType), target, textType);
}
std::string ServantCommentEntity::GetComment() const { return LocalizationManager::ReplaceCommonTag(comment); }

// ---- a servant's texts: numbered from 1, their versions from 0
template<class Choose> void ServantCommentMaster::eachText(int32_t svtId, Choose choose) const {
    // Version 0 marks that a text exists, and the walk ends at the first missing number: with
    // texts 1, 2 and 4, text 4 is not reached. Versions likewise end at the first gap.
    for (int32_t id = 1; isEntityExistsFromId(svtId, id, 0); ++id) {
        Rows versions;
        while (auto row = getEntityFromId(svtId, id, versions.size())) versions.push_back(row);
        choose(versions);
    }
}
static Ref<ServantCommentEntity> openVersion(const ServantCommentMaster::Rows& versions) {
    // Searches from the back, so the highest open version wins even if a lower one is closed.
    auto open = std::find_if(versions.rbegin(), versions.rend(), [](auto& row) { return row->IsOpen(); });
    return open == versions.rend() ? nullptr : *open;
}
ServantCommentMaster::Rows ServantCommentMaster::GetOpenEntitiyList(int32_t svtId) const {
    Rows list;
    eachText(svtId, [&](auto& versions) {
        if (auto row = openVersion(versions)) list.push_back(row);
    });
    return list;
}
ServantCommentMaster::Rows ServantCommentMaster::GetEntityList(int32_t svtId, int32_t condType) const {
    Rows list;
    // The versions are taken by value because the filter erases from them. A condType of 0 keeps
    // all versions.
    eachText(svtId, [&](Rows versions) {
        if (condType != 0) std::erase_if(versions, [&](auto& row) { return row->condType != condType; });
        if (versions.empty()) return;
        auto open = openVersion(versions);
        // With no version open the lowest one left stands in, so callers still get a row to show
        // as locked and must check IsOpen themselves.
        list.push_back(open ? open : versions.front());
    });
    return list;
}
ServantCommentMaster::Rows ServantCommentMaster::GetNewProfileEntities(int32_t svtId) const {
    auto list = GetOpenEntitiyList(svtId);
    std::erase_if(list, [](auto& row) { return !row->IsNew(); });
    return list;
}
bool ServantCommentMaster::GetNewList(List<int32_t>& idList, List<int32_t>& priorityList, int32_t svtId) const {
    // Both lists are replaced, not extended, and are filled in step: entry i of one belongs to
    // entry i of the other.
    idList = orEmpty(List<int32_t>());
    priorityList = orEmpty(List<int32_t>());
    for (auto& row : GetNewProfileEntities(svtId)) {
        idList.add(row->id);
        priorityList.add(row->priority);
    }
    return !idList.isEmpty();
}
bool ServantCommentMaster::IsNew(int32_t svtId) const { return !GetNewProfileEntities(svtId).empty(); }
std::vector<int32_t> ServantCommentMaster::GetServantListWithQuestClear(int32_t questId, int32_t questPhase) const {
    auto& further = table<ServantCommentAddMaster>();
    std::vector<int32_t> servants;
    for (auto& row : rows()) {
        // A servant is listed once, at the first text that fits. The quest tests only say that
        // this quest could be the one that opened the text, so IsOpen must confirm that all its
        // conditions hold now.
        if (std::ranges::find(servants, row.svtId) == servants.end() &&
            (row.IsOnlyOpenQuestCond(questId, questPhase) ||
             further.IsOnlyOpenQuestCond(row.svtId, row.id, row.priority, int32_t(Kind::QUEST_CLEAR), questId,
                                         questPhase)) &&
            row.IsOpen())
            servants.push_back(row.svtId);
    }
    return servants;
}
void ServantCommentMaster::SetOpen(int32_t svtId, const List<int32_t>& ids, const List<int32_t>& priorities) {
    ServantCommentManager::SetOpen(svtId, ids, priorities);
}
void ServantCommentMaster::SetOpen(int32_t svtId, int32_t id, int32_t priority) {
    ServantCommentManager::SetOpen(svtId, id, priority);
}

// ---- what was seen
LocalFile& operator<<(LocalFile& file, const UserServantCommentOpenInfo& info) {
    // The count goes before the pairs, since readEntry needs it to know where the entry ends; both
    // must keep the same order of fields.
    file << info.svtId << int32_t(info.texts.size());
    for (auto [id, priority] : info.texts) file << id << priority;
    return file;
}
void ServantCommentManager::readEntry(LocalFile& file, UserServantCommentOpenInfo& info, const std::string& version) {
    int32_t count;
    file >> info.svtId >> count;
    for (int32_t i = 0; i < count; ++i) {
        // The braces set the version to 0, which is what a text from an older file keeps. A higher
        // version that is open will therefore count as new.
        std::pair<int32_t, int32_t> text{};
        file >> text.first;
        if (version == SAVE_DATA_VERSION) file >> text.second; // older files knew no versions
        info.texts.push_back(text);
    }
}
// The pointer leads into the list itself, so it must not be kept across an insertion, which may
// move the entries.
static UserServantCommentOpenInfo* seenOf(int32_t svtId) {
    auto& all = ServantCommentManager::list;
    auto found = std::ranges::find(all, svtId, &UserServantCommentOpenInfo::svtId);
    return found == all.end() ? nullptr : &*found;
}
bool ServantCommentManager::IsOpen(int32_t svtId, int32_t id, int32_t priority) {
    auto seen = seenOf(svtId);
    // Id and version must both match.
    return seen && std::ranges::find(seen->texts, std::pair(id, priority)) != seen->texts.end();
}
void ServantCommentManager::SetOpen(int32_t svtId, int32_t id, int32_t priority) {
    auto seen = seenOf(svtId);
    if (!seen) seen = &list.emplace_back(UserServantCommentOpenInfo{svtId, {}});
    // One version is kept per text. Marking (2, 1) when (2, 0) is stored overwrites it and sets
    // the modified flag; marking (2, 1) again returns early and leaves the flag alone. Nothing is
    // written to disk here.
    auto text = std::ranges::find(seen->texts, id, &std::pair<int32_t, int32_t>::first);
    if (text == seen->texts.end())
        seen->texts.emplace_back(id, priority);
    else if (std::exchange(text->second, priority) == priority)
        return;
    isModfiy = true;
}
void ServantCommentManager::SetOpen(int32_t svtId, const List<int32_t>& ids, const List<int32_t>& priorities) {
    for (size_t i = 0; ids && i < ids.size(); ++i) {
        // Texts are numbered from 1, so lower ids are skipped. The priorities must reach as far as
        // the ids do.
        if (ids[i] >= 1) SetOpen(svtId, ids[i], priorities[i]);
    }
}
std::vector<Ref<ServantCommentEntity>>
ServantCommentManager::GetOpenServantCommentEntityByServantFriendShip(int32_t svtId, int32_t oldRank) {
    auto openAt = [&](int32_t rank) {
        // GetEntityList picks the version first and the given rank is tested only afterwards. With
        // versions that need ranks 1 and 4 and a servant now at 4, the second is picked; it fails
        // at old rank 2, so the text counts as newly opened.
        auto texts = table<ServantCommentMaster>().GetEntityList(svtId, int32_t(Kind::SVT_FRIENDSHIP));
        std::erase_if(texts, [&](auto& row) { return !row->IsOpen(rank); });
        return texts;
    };
    auto before = openAt(oldRank);
    // Without an old rank there is nothing to compare with, and all friendship texts open now are
    // returned.
    if (oldRank < 0) return before;
    auto now = openAt(-1);
    // Drops what was open at the old rank already, leaving the texts that the rise has opened.
    std::erase_if(
        now, [&](auto& row) { return std::ranges::any_of(before, [&](auto& old) { return old->id == row->id; }); });
    return now;
}

// ---- logins and moves to another device
using engine::Preferences;
static constexpr const char *SAVE_KEY = "ChapterProgress", *UI_CHANGE_TYPE_KEY = "UIChangeType",
                            *FORCE_READ_NEW_COMMENTS_KEY = "ForceReadNewProfiles";

void ServantCommentManager::markOwned() { table<UserServantCollectionMaster>().continueDeviceServantComment(); }
void ServantCommentManager::ForceReadNewComments() {
    markOwned();
    WriteData();
}
bool ServantCommentManager::IsForceReadNewComments() {
    // The default of 1 makes a device without a stored value count as forced, so its first login
    // marks the texts.
    return Preferences::plain().getInt(FORCE_READ_NEW_COMMENTS_KEY, 1) == 1;
}
void ServantCommentManager::SetForceReadNewComments(bool flag) {
    Preferences::plain().setInt(FORCE_READ_NEW_COMMENTS_KEY, flag);
}
void ServantCommentManager::CreateContinueDeviceSaveData() {
    LocalRecord::CreateContinueDeviceSaveData();
    UpdateChapter();
}
void ServantCommentManager::LoginProcess() {
    LocalRecord::LoginProcess();
    UpdateChapter();
    if (!IsForceReadNewComments()) return;
    ForceReadNewComments();
    // Cleared only after the marking and writing are done; if either throws, the next login tries
    // again.
    SetForceReadNewComments(false);
}
void ServantCommentManager::DeleteContinueData() {
    // Only the story progress and the UI flag go; the flag for the forced read stays.
    Preferences::plain().remove(SAVE_KEY);
    Preferences::plain().remove(UI_CHANGE_TYPE_KEY);
}

// ---- how far the story is
struct ClearWarInfo : Record {
    // Starts as an empty list, so UpdateChapter can add ids at once.
    List<int32_t> warIdList = orEmpty(List<int32_t>());
    REFLECTED(ClearWarInfo)
};
REFLECT(ClearWarInfo, warIdList)

void ServantCommentManager::UpdateChapter() {
    if (ManagerConfig::UseMock) return;
    ClearWarInfo cleared;
    for (auto id : table<WarMaster>().getClearWarIdList()) cleared.warIdList.add(id);
    auto text = JsonManager::toJson(cleared);
    // The stored text is compared as a whole, so an unchanged list of wars costs no write and
    // leaves the UI flag alone.
    if (text == Preferences::plain().getText(SAVE_KEY, "{}")) return;
    Preferences::plain().setText(SAVE_KEY, text);
    // Must follow setText, because the check reads the wars back from the preferences. It is told
    // not to save, as the next line saves both values together.
    checkUIChange(false);
    Preferences::plain().save();
}
List<int32_t> ServantCommentManager::GetClearWarIdList() {
    try {
        auto cleared = JsonManager::Deserialize<ClearWarInfo>(Value(Preferences::plain().getText(SAVE_KEY, "{}")));
        std::ranges::sort(cleared->warIdList.items());
        return cleared->warIdList;
    } catch (const std::exception&) { // damaged: as if nothing was cleared
        return orEmpty(List<int32_t>());
    }
}
void ServantCommentManager::checkUIChange(bool isSave) {
    auto second = ConstantMaster::getValue("CHAPTER2_PROLOGUE_WAR_ID");
    // A negative id leaves the stored flag as it was.
    if (second < 0) return;
    auto cleared = GetClearWarIdList();
    // Stores 1 if the war is among the cleared ones and 0 if not, so the flag can also fall back
    // to 0.
    Preferences::plain().setInt(UI_CHANGE_TYPE_KEY, std::ranges::find(cleared, second) != cleared.end());
    if (isSave) Preferences::plain().save();
}
// Reads the value stored last and works nothing out anew.
int32_t ServantCommentManager::GetUiFlag() { return int32_t(Preferences::plain().getInt(UI_CHANGE_TYPE_KEY)); }
}
