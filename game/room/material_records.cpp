/*
 * Builds the archive's lists of stories that can be told again: events, main interludes, free
 * quests and the main story. Init waits for the quest tree, gathers Sources from it and then fills
 * the lists one kind after another. Unless an event opens a quest outright,
 * CheckOpenQuestScriptRelease decides whether it is listed, under what title and up to which
 * phase. Quest records then pass through add, which drops those without a script and splits those
 * with several endings. A record carries its own action, which refers to the page, so the page
 * must outlive the records.
 */
#include "game/room/material_records.h"
#include "game/boot/opening_movie_data.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/tables/quest/quest_script.h"
#include "game/masterdata/tables/shop/material_folder.h"
#include "game/masterdata/tables/shop/shop_side_tables.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/quest/quest_tree.h"
#include "game/room/my_room_state_material.h"
#include "game/story/script_manager.h"
#include "game/ui/common/busy_sign.h"
#include "game/userdata/user_event.h"
#include "game/userdata/user_quest.h"

namespace game {
using QuestInfo = MapControl::QuestInfo;
using WarInfo = MapControl::WarInfo;
using Info = MaterialRecords::Info;
using Records = MaterialRecords::Records;
using Telling = MaterialRecords::Telling;
using WarFlag = WarEntity::Flag;

// Gathered once for each build, so that all lists are judged by the same time and the same quest
// order, although Init is spread over several frames.
struct MaterialRecords::Sources {
    int64_t now = serverTime();
    int32_t raidEventId = ConstantMaster::getValue("EVENT_ID_RAID_1");
    ShopScriptMaster::OpenScripts boughtStories = table<ShopScriptMaster>().GetOpenScriptsWithOpenEventIds();
    MapControl::Nodes<WarInfo> wars = QuestTree::Instance().GetWarInfoAll_OrderReverse();
    std::map<int32_t, Quests> byWar, byEvent; // those that can be shown, in their order

    Sources() {
        // A quest may belong to several event groups; it is then listed under each of those
        // events.
        std::map<int32_t, std::vector<int32_t>> eventsOf;
        for (auto& row : table<QuestGroupMaster>().rows())
            if (row.type == int32_t(QuestGroupType::Type::EVENT_QUEST)) eventsOf[row.questId].push_back(row.groupId);
        for (auto& quest : QuestTree::Instance().mfGetQuestInfoListP()) {
            // Quests without a master row are dropped here, which is why the code further on uses
            // GetMine() of a quest without a test.
            if (quest->GetDispType() == QuestInfo::DispType::Never || !quest->GetMine()) continue;
            byWar[quest->GetWarID()].push_back(quest);
            if (auto events = eventsOf.find(quest->GetQuestID()); events != eventsOf.end())
                for (auto event : events->second) byEvent[event].push_back(quest);
        }
    }
    static const Quests& of(const std::map<int32_t, Quests>& lists, int32_t id) {
        // The result is a reference, so the empty list for an unknown id has to outlive the call.
        static const Quests none;
        auto found = lists.find(id);
        return found == lists.end() ? none : found->second;
    }
};

// An event's own list, and the folders that lie in it.
struct MaterialRecords::Folders {
    Records top;
    bool isSorted = false; // else quests keep their order
    struct Folder {
        Ref<MaterialFolderEntity> row;
        Records records;
        bool isSorted = false;
    };
    std::vector<Folder> folders;
    // The pointer goes into the vector, so it holds only while no folder is added. addEvent fills
    // the folders before anything is looked up.
    Folder* find(int32_t id) {
        auto found = std::ranges::find(folders, id, [](auto& folder) { return folder.row->id; });
        return found == folders.end() ? nullptr : &*found;
    }
};

// Highest priority first. The sort is stable, so records of equal priority stay in the order in
// which they were added.
static void sortByPriority(Records& records) {
    std::ranges::stable_sort(records, std::greater(), [](auto& record) { return record->mPriority; });
}

// ---- which stories there are
template<class Names> static bool hasStory(const Info& record, Names names) {
    // A quest may tell the story of another one; an answer below 1 means that it has its own. One
    // script in any phase is enough, and with a phase_max of 0 nothing is found.
    auto story = table<QuestMaster>().getScriptQuestId(record.quest_id);
    if (story < 1) story = record.quest_id;
    for (int32_t phase = 1; phase <= record.phase_max; ++phase)
        for (auto& name : names(story, phase))
            if (ScriptManager::IsExistScriptFile(name)) return true;
    return false;
}
bool MaterialRecords::IsExistScriptFile(const Info& record) {
    return hasStory(record, [](int32_t story, int32_t phase) {
        return std::array{ScriptManager::GetScriptName_BattleStart(story, phase),
                          ScriptManager::GetScriptName_BattleStart2(story, phase),
                          ScriptManager::GetScriptName_BattleEnd2_Direct(story, phase, WinResult::Normal),
                          ScriptManager::GetScriptName_BattleEnd_Direct(story, phase, WinResult::Normal)};
    });
}
// Asks only for the scripts after the battle, and for the ending in record.winResult, so that must
// be set before the call.
bool MaterialRecords::IsExistBranchBattleEndScriptFile(const Info& record) {
    return hasStory(record, [&](int32_t story, int32_t phase) {
        return std::array{ScriptManager::GetScriptName_BattleEnd2_Direct(story, phase, record.winResult),
                          ScriptManager::GetScriptName_BattleEnd_Direct(story, phase, record.winResult)};
    });
}

// ---- what the player may see
static int32_t clearedPhase(int32_t questId) {
    // A quest without an entry was never played and counts as phase 0.
    auto played = table<UserQuestMaster>().getEntityFromId(userId(), questId);
    return played ? played->getQuestPhase() : 0;
}
// Tries three ways in turn: the story's release rules, then a cleared quest, then the phases
// reached so far. The first two leave phases at the quest's maximum, the last lowers it.
// isReleased is set only by the rules, and callers use it to decide whether the title is handed on
// to the replay.
Telling MaterialRecords::CheckOpenQuestScriptRelease(QuestInfo& quest, int32_t eventId, bool isMainInterlude) {
    Telling telling;
    telling.phases = quest.GetPhaseMax();
    auto row = quest.GetMine();
    auto story = row->scriptQuestId > 0 ? row->scriptQuestId : quest.GetQuestID();
    auto& rules = table<QuestScriptReleaseMaster>();
    telling.script = table<QuestScriptMaster>().GetEntityFromQuestId(story);
    bool applies = false, isOpen = false, isOnlyByQuests = false;
    std::vector<Ref<QuestScriptReleaseEntity>> byQuests;
    if (telling.script) {
        int32_t count = 0;
        // For a main interlude its own rules are asked first. Only if they count none are the
        // ordinary ones asked, and isOfInterlude then makes IsOpenMaterial judge by the same set.
        if (isMainInterlude) isOnlyByQuests = rules.IsMaterialCondTypeQuestClearOnly(story, 0, true, byQuests, count);
        bool isOfInterlude = count > 0;
        if (!isOfInterlude) isOnlyByQuests = rules.IsMaterialCondTypeQuestClearOnly(story, 0, false, byQuests, count);
        applies = rules.IsOpenMaterial(isOpen, story, isOfInterlude);
    }
    // Set even if the story isn't open yet, so a quest that is listed by progress below also bears
    // the script's name. A title that isn't empty therefore means that telling.script is set.
    if (applies) telling.title = telling.script->name;
    // An eventId of 0 means that the caller isn't listing an event, so the script needn't be
    // registered with one.
    if (applies && isOpen && (eventId == 0 || telling.script->isMateiralRegistWithEventId(eventId))) {
        telling.isListed = telling.isReleased = true;
        return telling;
    }
    // Rules that ask for more than cleared quests can't be replaced by progress, so even a cleared
    // quest goes no further here.
    if (applies && !isOnlyByQuests) return telling;
    if (quest.IsClear()) {
        telling.isListed = true;
        return telling;
    }
    int32_t seen = applies ? 0 : clearedPhase(quest.GetQuestID()); // by rules, of the quests that they name
    for (auto& rule : byQuests)
        for (auto id : orEmpty(rule->targetIds)) seen = std::max(seen, clearedPhase(id));
    telling.isListed = seen > 0;
    // If the quests named by the rules were played to phases 1 and 2, seen is 2, and a quest of 3
    // phases is listed with 2. The cap matters when a named quest has more phases than this one.
    telling.phases = std::min(seen, telling.phases);
    return telling;
}

// ---- records of quests
Ref<Info> MaterialRecords::recordOf(QuestInfo& quest) {
    auto record = make<Info>();
    record->war_id = quest.GetWarID();
    record->quest_id = quest.GetQuestID();
    // Starts as if all phases may be told; callers lower clear_phase_max when the player has seen
    // fewer.
    record->phase_max = record->clear_phase_max = quest.GetPhaseMax();
    record->mPriority = quest.GetMine()->getPriority();
    record->str = quest.GetMine()->getQuestName();
    return record;
}
std::function<void(Info&)> MaterialRecords::playsQuest(bool isNamed) const {
    // The title is read when the row is tapped, not when the action is made, so a footer that
    // addBranchScenario appends later is included.
    return [&page = page, isNamed](Info& record) {
        page.replay().PlayQuestTalk(&record, isNamed ? std::optional(record.str) : std::nullopt);
    };
}
std::function<void(Info&)> MaterialRecords::does(void (MaterialReplay::*play)(Info&)) const {
    return [&page = page, play](Info& record) { (page.replay().*play)(record); };
}
// Title and phases must be set before this call, because the rows for other endings are copies of
// the record. It is pushed first, so the normal ending stands above them.
void MaterialRecords::add(Records& records, const Ref<Info>& record) const {
    if (!IsExistScriptFile(*record)) return;
    records.push_back(record);
    addBranchScenario(records, record);
}

// A quest that can end in several ways is listed once for each that the player may see.
static std::string getBranchScenarioFooterName(int32_t questId, WinResult ending) {
    constexpr const char* Key = "MATERIAL_BRANCH_SCENARIO_{0:D8}_{1:D1}";
    // Quest 1000001 is looked up as 01000001. If that key has no text, the shared one for quest
    // 00000000 is taken.
    auto own = formatText(Key, questId, int32_t(ending));
    return text(LocalizationManager::ContainsKey(own) ? own : formatText(Key, 0, int32_t(ending)));
}
bool MaterialRecords::BranchScenarioItemCheck(Records& records, const Info& record, WinResult ending) const {
    // Works on a copy, so the caller's record keeps its title and its normal ending. If there is
    // no script for the ending, nothing is added and the answer is false.
    auto branch = make<Info>(record);
    branch->winResult = ending;
    if (!IsExistBranchBattleEndScriptFile(*branch)) return false;
    branch->str += getBranchScenarioFooterName(record.quest_id, ending);
    // Named, so that the title with its footer goes to the replay.
    branch->on_click_act = playsQuest(true);
    records.push_back(branch);
    return true;
}
void MaterialRecords::addBranchScenario(Records& records, const Ref<Info>& record) const {
    auto quest = table<QuestMaster>().getEntityFromId(record->quest_id);
    auto branches = [&](int32_t phase) { return quest->HasFlag(QuestEntity::Flag::BRANCH_SCENARIO, phase); };
    bool hasBranches = false;
    // The flag is kept for each phase, and one is enough. A quest that isn't found skips the loop
    // and leaves hasBranches false.
    for (int32_t phase = 1; quest && phase <= record->phase_max; ++phase) hasBranches |= branches(phase);
    if (!hasBranches) return;

    using Status = UserQuestEntity::StatusFlag;
    auto played = table<UserQuestMaster>().getEntityFromId(userId(), record->quest_id);
    bool hasWon = played && played->HasStatus(Status::BATTLE_RESULT_WIN);
    bool hasLost = played && played->HasStatus(Status::BATTLE_RESULT_LOSE);
    auto event = table<EventMaster>().getEntityFromId(record->event_id);
    if (event && event->IsOpen(false)) { // while it runs, only how he has ended it himself
        if (!hasWon && !hasLost) return;
        if (hasWon) BranchScenarioItemCheck(records, *record, WinResult::TimeLimit);
        if (hasLost) BranchScenarioItemCheck(records, *record, WinResult::Lose);
        // Who has only lost so far sees just the lost ending: the normal row that add pushed is
        // taken out again. The comparison is by reference, so the copies stay.
        if (!hasWon) return void(std::erase(records, record));
    } else {
        // Otherwise the endings are shown to anyone who may see all phases or has a result of his
        // own; with 1 of 3 phases and no result, the plain row stays alone.
        if (record->clear_phase_max < record->phase_max && !hasWon && !hasLost) return;
        bool isEarly = BranchScenarioItemCheck(records, *record, WinResult::TimeLimit);
        // Two separate calls, since joining them with || would skip the lost ending whenever the
        // first one was added.
        bool isLost = BranchScenarioItemCheck(records, *record, WinResult::Lose);
        if (!isEarly && !isLost) return;
    }
    // Last on purpose: the copies above start from the plain title, and would otherwise bear two
    // footers.
    record->str += getBranchScenarioFooterName(record->quest_id, WinResult::Normal);
}

// ---- everything
void MaterialRecords::Clear() {
    mMapItemInfs.clear();
    for (auto list : {&mEventItemInfs, &mMainInterludeItemInfs, &mFreeItemInfs}) list->clear();
    isMade = false;
}
Task MaterialRecords::Init() {
    // Lists that are made stay as they are until Clear() is called, which makes the next Init
    // build them anew.
    if (isMade) co_return;
    Clear(); // one that was broken off
    BusySign busy(ConnectMark::Mode::LOAD);
    // Must be finished before Sources is made, as its constructor reads wars and quests from the
    // tree.
    co_await QuestTree::Instance().Init(nullptr);
    Sources sources;
    constexpr size_t QuestsPerFrame = 500;
    size_t asked = 0;
    for (auto event : table<EventMaster>().GetSortedEntityList()) {
        addEvent(*event, sources);
        asked += Sources::of(sources.byEvent, event->id).size();
        // Counted by event, not cut within one: after events with 200, 250 and 100 quests the sum
        // is 550, so a frame passes before the next event and the count starts again.
        if (asked < QuestsPerFrame) continue;
        asked = 0;
        co_await nextFrame();
    }
    co_await nextFrame();
    addFreeQuests(sources);
    co_await nextFrame();
    InitMainStory(sources);
    // Set only at the end, so a build that was broken off at one of the waits is done again by the
    // next Init.
    isMade = true;
}

// ---- events
void MaterialRecords::addEvent(EventEntity& event, const Sources& sources) {
    using Flag = EventDetailEntity::Flag;
    auto war = QuestTree::Instance().GetWarInfoByEventID(event.id);
    // An event whose war isn't an event war has no entry among the events.
    if (war && !war->GetMine()->IsEvent()) return;
    auto& details = table<EventDetailMaster>();
    if (details.HasFlag(event.id, Flag::NO_MATERIAL_BANNER)) return;

    Folders lists;
    for (auto& folder : table<MaterialFolderMaster>().getFoldersWithEventID(event.id))
        lists.folders.push_back({folder, {}, false});
    addEventQuests(event, sources, lists);
    addShopStories(event, sources, lists);
    // Comes after quests and shop stories, because it asks whether they left anything in the
    // lists.
    addOpening(event, war, lists);
    for (auto& folder : lists.folders) {
        if (folder.records.empty()) continue;
        if (folder.isSorted) sortByPriority(folder.records);
        auto record = make<Info>();
        record->event_id = event.id;
        record->quest_id = folder.row->id;
        record->str = folder.row->name;
        record->mPriority = folder.row->priority;
        // The action holds its own copy of the records, as lists is gone when this method returns.
        record->on_click_act = [&page = page, records = folder.records](Info&) { page.openRecords(records); };
        lists.top.push_back(record);
        // Folder rows are appended behind the quests, so the event's list has to be sorted to
        // bring them to their place.
        lists.isSorted = true;
    }
    if (lists.isSorted) sortByPriority(lists.top);
    if (lists.top.empty()) return;
    auto& events = details.HasFlag(event.id, Flag::IS_MAIN_INTERLUDE) ? mMainInterludeItemInfs : mEventItemInfs;
    events.push_back(std::move(lists.top));
}
void MaterialRecords::addEventQuests(EventEntity& event, const Sources& sources, Folders& lists) const {
    using Flag = EventDetailEntity::Flag;
    auto& quests = Sources::of(sources.byEvent, event.id);
    if (quests.empty()) return;
    auto& details = table<EventDetailMaster>();
    auto& groups = table<QuestGroupMaster>();
    bool isOver = sources.now >= event.endedAt;
    // Once the whole event is open, the check of single quests is skipped. Two other ways past it
    // follow: a quest from a cleared group, and a closed raid quest of an event in which the
    // player has done damage.
    bool isOpenToAll =
        sources.now >= event.materialOpenedAt ||
        (isOver && details.HasFlag(event.id, Flag::MATERIAL_ADD_EVENT_END) && groups.IsEntryEvent(event.id));
    std::vector<int32_t> ofClearedGroups;
    if (isOver && details.HasFlag(event.id, Flag::MATERIAL_ADD_QUEST_GROUP))
        ofClearedGroups = groups.GetClearedGroupOpenQuestListByEventId(event.id);
    bool hasFoughtRaid =
        event.id == sources.raidEventId && table<UserEventRaidMaster>().getTotalDamagePoint(event.id) > 0;

    auto war = table<WarMaster>().getByEventId(event.id);
    bool hasPrologue = false;
    for (auto& quest : quests) {
        auto record = recordOf(*quest);
        record->event_id = event.id;
        // Only the first quest that matches the war's target is the prologue; it is played as the
        // chapter's start instead of as an ordinary quest.
        bool isPrologue = !hasPrologue && war && war->IsStartTypeQuest() && war->targetId == record->quest_id;
        hasPrologue |= isPrologue;
        auto row = quest->GetMine();
        bool isSeenRaid = row->HasFlag(QuestEntity::Flag::RAID) && hasFoughtRaid && sources.now >= row->closedAt;
        auto list = &lists.top;
        bool isNamed = false;
        // A quest that gets past this test stays in the event's top list with its own name and all
        // its phases.
        if (!isOpenToAll && !isSeenRaid &&
            std::ranges::find(ofClearedGroups, record->quest_id) == ofClearedGroups.end()) {
            auto telling =
                CheckOpenQuestScriptRelease(*quest, event.id, details.HasFlag(event.id, Flag::IS_MAIN_INTERLUDE));
            if (!telling.isListed) continue;
            if (!telling.title.empty()) record->str = telling.title;
            record->clear_phase_max = telling.phases;
            isNamed = telling.isReleased;
            // The title is tested first because telling.script may be null when there is none.
            auto folderId = telling.title.empty() ? 0 : telling.script->GetFolderId();
            auto folder = folderId > 0 ? lists.find(folderId) : nullptr;
            // A story whose folder doesn't belong to this event is left out, not put into the top
            // list.
            if (folderId > 0 && !folder) continue;
            if (folder) list = &folder->records;
        }
        record->on_click_act = isPrologue ? does(&MaterialReplay::chapterStartActQuest) : playsQuest(isNamed);
        add(*list, record);
    }
}
// Stories that came with something from the event's shop.
void MaterialRecords::addShopStories(const EventEntity& event, const Sources& sources, Folders& lists) const {
    auto isBought = [&](const ShopScriptEntity& story) {
        auto bought = sources.boughtStories.find(story.scriptId);
        if (bought == sources.boughtStories.end()) return false;
        auto leavesOut = [&](auto& events) { return std::ranges::find(events, event.id) != events.end(); };
        // The story counts as bought unless each of its lists holds this event: with {5} and {7}
        // it is bought for event 5, with {5} alone it isn't. No lists at all need the test of
        // their own, since all_of is true for nothing.
        return bought->second.empty() || !std::ranges::all_of(bought->second, leavesOut);
    };
    for (auto& story : table<ShopScriptMaster>().rows()) {
        // Before the event's material opens, only bought stories are listed; afterwards all of
        // them are.
        if (story.eventId != event.id || (sources.now < event.materialOpenedAt && !isBought(story))) continue;
        auto folder = story.materialFolderId > 0 ? lists.find(story.materialFolderId) : nullptr;
        if (story.materialFolderId > 0 && !folder) continue;
        auto record = make<Info>();
        record->str = story.name;
        record->event_id = event.id;
        // The shop's id, not a quest's. These records therefore don't go through add, whose tests
        // look up quests, and the action keeps the script's id itself.
        record->quest_id = story.shopId;
        record->mPriority = story.priority;
        record->svt_id = story.svtId;
        record->hasFace = story.svtId != 0;
        record->on_click_act = [&page = page, script = story.scriptId](Info&) { page.replay().PlayShop(script); };
        (folder ? folder->records : lists.top).push_back(record);
        (folder ? folder->isSorted : lists.isSorted) = true;
    }
}
void MaterialRecords::addOpening(const EventEntity& event, const Ref<WarInfo>& war, Folders& lists) const {
    auto row = war ? war->GetMine() : nullptr;
    if (!row || !row->HasFlag(WarFlag::WITH_MAP) || row->startType != int32_t(WarEntity::StartType::SCRIPT)) return;
    bool isKnown = war->GetStatus() != WarInfo::Status::None && war->GetStatus() != WarInfo::Status::New;
    bool isEmpty = lists.top.empty() && std::ranges::all_of(lists.folders, [](auto& f) { return f.records.empty(); });
    // The opening is listed if the event has anything else to show, or if the war is past its new
    // state.
    if (isEmpty && !isKnown) return;
    // With a SCRIPT start targetId stands for a script, and the division gives the quest whose row
    // knows the event and the folder. Without such a row the opening goes into the top list.
    auto script = table<QuestScriptMaster>().GetEntityFromQuestId(int32_t(row->targetId / SCRIPT_TO_QUESTID));
    if (script && !script->isMateiralRegistWithEventId(event.id)) return;
    auto record = make<Info>();
    record->str = text("MATERIAL_MAP_AVANT_TITLE");
    record->event_id = event.id;
    record->war_id = row->id;
    record->mPriority = std::numeric_limits<int32_t>::max(); // first in any order
    record->on_click_act = does(&MaterialReplay::chapterStartAct);
    auto folderId = script ? script->GetFolderId() : 0;
    auto folder = folderId > 0 ? lists.find(folderId) : nullptr;
    // The opening never makes a folder appear by itself: a folder without other records stays
    // hidden.
    if (folderId > 0 && (!folder || folder->records.empty())) return;
    auto& list = folder ? folder->records : lists.top;
    // Put in front for lists that are never sorted; in sorted ones the highest priority keeps it
    // there.
    list.insert(list.begin(), record);
}

// ---- quests that are played again and again
void MaterialRecords::addFreeQuests(const Sources& sources) {
    for (auto& war : sources.wars) {
        Records records;
        for (auto& quest : Sources::of(sources.byWar, war->GetWarID())) {
            if (quest->GetQuestType() != int32_t(QuestEntity::enType::FREE)) continue;
            // No event is given, so registration with an event plays no part here.
            auto telling = CheckOpenQuestScriptRelease(*quest);
            if (!telling.isListed) continue;
            auto record = recordOf(*quest);
            if (!telling.title.empty()) record->str = telling.title;
            record->clear_phase_max = telling.phases;
            record->on_click_act = playsQuest(telling.isReleased);
            add(records, record);
        }
        // One list for each war, in the order of sources.wars; a war without a free quest to show
        // gets none.
        if (!records.empty()) mFreeItemInfs.push_back(std::move(records));
    }
}

// ---- the story
void MaterialRecords::InitMainStory(const Sources& sources) {
    std::vector<int32_t> parts; // named by the war that holds their chapters
    for (auto& war : sources.wars) {
        auto row = war->GetMine();
        if (!row->HasFlag(WarFlag::MAIN_SCENARIO) || war->GetStatus() == WarInfo::Status::None) continue;
        auto records = chapter(*war, sources);
        if (records.empty()) continue;
        auto part = std::ranges::find(parts, row->GetPrioredMaterialParentWarId());
        // Taken as an index before the push_back, which may make the iterator invalid. parts and
        // mMapItemInfs grow together, so the same index fits both: parents 100, 100 and 200 give
        // places 0, 0 and 1.
        auto place = size_t(part - parts.begin());
        if (part == parts.end()) {
            parts.push_back(row->GetPrioredMaterialParentWarId());
            mMapItemInfs.emplace_back();
        }
        mMapItemInfs[place].push_back(std::move(records));
    }
}
Records MaterialRecords::chapter(WarInfo& war, const Sources& sources) const {
    auto row = war.GetMine();
    Records records;
    // Hides the member of the same name, which is why the quests below call MaterialRecords::add
    // in full. Rows made here aren't tested for a script.
    auto add = [&](const char* title, std::function<void(Info&)> play) {
        auto record = make<Info>();
        record->str = text(title);
        record->war_id = row->id;
        record->on_click_act = std::move(play);
        records.push_back(record);
    };
    bool opensByStory = row->startType == int32_t(WarEntity::StartType::SCRIPT);
    if (row->id != OpeningMovieData::GetFirstWarId() && opensByStory && war.GetStatus() != WarInfo::Status::New)
        add("MATERIAL_MAP_AVANT_TITLE", does(&MaterialReplay::chapterStartAct));

    auto guided = ConstantMaster::getValue("TUTORIAL_QUEST_ID1"); // it has a row of its own
    bool hasPrologue = false;
    for (auto& quest : Sources::of(sources.byWar, row->id)) {
        if (quest->GetQuestType() != int32_t(QuestEntity::enType::MAIN) || quest->GetQuestID() == guided) continue;
        auto telling = CheckOpenQuestScriptRelease(*quest);
        // With DISP_FIRST_QUEST the war's first quest is listed and played like an ordinary one.
        bool isPrologue = !hasPrologue && row->IsStartTypeQuest() && row->targetId == quest->GetQuestID() &&
                          !row->HasFlag(WarFlag::DISP_FIRST_QUEST);
        hasPrologue |= isPrologue;
        if (!telling.isListed) continue;
        auto record = recordOf(*quest);
        auto entry = quest->GetMine();
        // The script's name goes first. A prologue without a chapter text keeps the bare quest
        // name from recordOf, and other quests get chapter and name together.
        if (!telling.title.empty())
            record->str = telling.title;
        else if (!isPrologue || !entry->chapterSubStr.empty())
            record->str = LocalizationManager::Format("MATERIAL_MAP_QUEST_TITLE", entry->getChapterSubStr(),
                                                      entry->getQuestName());
        record->clear_phase_max = telling.phases;
        record->on_click_act =
            isPrologue ? does(&MaterialReplay::chapterStartActQuest) : playsQuest(telling.isReleased);
        MaterialRecords::add(records, record);
    }
    bool isOver = war.GetStatus() == WarInfo::Status::Clear || war.GetStatus() == WarInfo::Status::Complete;
    // The script's name ends in the war's id, and a war that has no such file gets no epilogue
    // row.
    if (isOver && ScriptManager::IsExistScriptFile(ScriptManager::SCRIPT_NAME_WAR_EPILOGUE + std::to_string(row->id)))
        add("MATERIAL_MAP_EPILOGUE_TITLE", does(&MaterialReplay::PlayChapterEpilogue));
    return records;
}
}
