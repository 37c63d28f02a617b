// What the hub's lists hold: which wars have a board, which quests lie in which folder, and in what order.
#include "game/common/signed_in.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/quest/quest_side_tables.h"
#include "game/masterdata/tables/system/banner.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/quest/quest_tree.h"
#include <algorithm>
#include <unordered_set>

namespace game {
using QuestInfo = MapControl::QuestInfo;
using WarInfo = MapControl::WarInfo;
using Board = MapControl::AreaBoardInfo;
using Type = Board::enQBoardL1Type;
using Status = Board::enStatus;
using Flag = WarEntity::Flag;
// Id of the folder whose shop boards are moved to the front as the last step of
// InitVorsaFolderInfoList.
static constexpr int32_t VORSA_GATE_WAR_ID = 9999;
static QuestTree& tree() { return QuestTree::Instance(); }

// ---- boards of single wars
static Status BoardStatusfromWarInfo(WarInfo& war) {
    // Clear and Complete give the same mark, but each has its own flag to suppress it. A war with
    // just NO_CLEAR_MARK_WITH_CLEAR shows nothing at Clear and gets the mark at Complete.
    switch (war.GetStatus()) {
    case WarInfo::Status::New: return Status::enNew;
    case WarInfo::Status::Clear:
        return war.GetMine()->HasFlag(Flag::NO_CLEAR_MARK_WITH_CLEAR) ? Status::enNone : Status::enClear;
    case WarInfo::Status::Complete:
        return war.GetMine()->HasFlag(Flag::NO_CLEAR_MARK_WITH_COMPLETE) ? Status::enNone : Status::enClear;
    default: return Status::enNone;
    }
}
// A war that is not in the quest tree counts as enNone, which keeps addFolders from calling its
// parent cleared.
static Status statusOf(int32_t warId) {
    auto war = tree().mfGetWarInfoByWarID(warId);
    return war ? BoardStatusfromWarInfo(*war) : Status::enNone;
}
// Gives a board even when the tree has no such war: then it is a bare enCapter board without
// warId, status or count. Callers don't test for null.
static Ref<Board> SetAreaBoard_WarInf(int32_t warId, bool isDispNext) {
    auto board = make<Board>();
    board->questBoardType = Type::enCapter;
    board->isNext = isDispNext;
    auto node = tree().mfGetWarInfoByWarID(warId);
    auto war = node ? node->GetMine() : nullptr;
    if (!war) return board;
    board->questBoardType = war->IsFolder() ? Type::enVorsaGate : Type::enCapter;
    board->status = BoardStatusfromWarInfo(*node);
    board->warId = warId;
    board->questCount = tree().GetQuestCount(warId);
    // openFolder and openChapter take a set eventEnt as the sign to ask IsPlayEventWar before they
    // let the player in.
    if (war->IsEvent()) board->eventEnt = table<EventMaster>().getEntityFromId(war->eventId);
    return board;
}
static Ref<Board> newBoard(Type type, int32_t warId) {
    auto board = make<Board>();
    board->questBoardType = type;
    board->warId = warId;
    return board;
}

// ---- folders
void ScrTerminalListTop::VorsaFolderInfo::AddQuestInfo(const Ref<QuestInfo>& quest) {
    // The badge counts quests that are open and not yet cleared, while the list takes whatever is
    // handed in. With one cleared, one closed and one open quest, badgeCount is 1 and the list
    // holds 3. A closed quest can't make the folder new.
    bool isOpen = quest->GetDispType() == QuestInfo::DispType::Normal;
    if (isOpen && !clsQuestCheck::Instance().IsQuestClear(quest->GetQuestID(), false)) {
        ++badgeCount;
        isNew = isNew || quest->IsNew();
    }
    questInfoList.push_back(quest);
}
void ScrTerminalListTop::AddQuestToVorsaFolderInfo(int32_t warId, const Ref<QuestInfo>& questInfo) {
    if (auto folder = GetVorsaFolderInfoByWarID(warId)) folder->AddQuestInfo(questInfo);
}
// Null for a war without an entry, which includes folders thrown out as empty by
// InitVorsaFolderInfoList, so callers have to check.
ScrTerminalListTop::Folder ScrTerminalListTop::GetVorsaFolderInfoByWarID(int32_t warId) const {
    auto found = std::ranges::find(vorsaFolderInfoList, warId, [](auto& folder) { return folder->warId; });
    return found == vorsaFolderInfoList.end() ? nullptr : *found;
}
std::vector<Ref<WarEntity>> ScrTerminalListTop::GetSubFolders(int32_t parentId) const {
    // Ids are collected first and the war table is walked after, so wars of equal priority keep
    // the table's order in the stable sort: 50, 80, 50 becomes 80, then the two 50s as the table
    // has them.
    std::unordered_set<int32_t> ids;
    for (auto& folder : vorsaFolderInfoList) {
        if (folder->parentId == parentId) ids.insert(folder->warId);
    }
    std::vector<Ref<WarEntity>> wars;
    for (auto& war : table<WarMaster>().getEntitys()) {
        if (ids.contains(war->id)) wars.push_back(war);
    }
    std::ranges::stable_sort(wars, std::greater(), [](auto& war) { return war->priority; });
    return wars;
}

// What the player should look at now comes first, then what is open.
static void sortByPickup(MapControl::Nodes<QuestInfo>& quests) {
    // Sort keys, looked up once per quest so that the comparison doesn't go to the tables again
    // and again. An entry that is a board has no quest row and gets priority 0.
    struct Place {
        int32_t pickup, closed, priority;
    };
    std::unordered_map<QuestInfo*, Place> places;
    for (auto& quest : quests) {
        auto row = quest->GetQuestID() > 0 ? quest->GetMine() : nullptr;
        places[quest.get()] = {table<QuestPickupMaster>().GetPriority(quest->GetQuestID()),
                               int32_t(quest->GetDispType()), row ? row->priority : 0};
    }
    std::ranges::stable_sort(quests, [&](auto& a, auto& b) {
        auto &left = places[a.get()], &right = places[b.get()];
        // A higher pickup wins outright. DispType matters just among quests without a pickup: at
        // pickup 0, DispType 1 with priority 10 stands before DispType 2 with priority 90. Picked
        // quests of equal rank go straight to priority.
        if (left.pickup != right.pickup) return left.pickup > right.pickup;
        if (left.pickup < 1 && left.closed != right.closed) return left.closed < right.closed;
        return left.priority > right.priority;
    });
}

// Builds the folders in passes that depend on each other: an entry per war, then the quests, then
// the boards of the folders inside, then sorting. InitStoryQuestInfoList has to run before,
// because the board of a STORY_SHORTCUT war reads its list and count. showingFolderWar is dropped
// since it belongs to the old list.
void ScrTerminalListTop::InitVorsaFolderInfoList() {
    showingFolderWar = nullptr;
    mIsRecreatedQuestBoard = false;
    vorsaFolderInfoList.clear();
    std::unordered_map<int32_t, int32_t> firstMaps;
    // try_emplace keeps the first map of a war and ignores later ones. That map later gives the
    // folder its title banner.
    for (auto& map : table<MapMaster>().getEntitys()) firstMaps.try_emplace(map->warId, map->id);
    auto wars = table<WarMaster>().getEntitys();
    // Wars that are no folders get an entry too, because GetSubFolders and addFolders find the
    // children of a war through parentId in this list.
    for (auto& war : wars) {
        auto map = firstMaps.find(war->id);
        vorsaFolderInfoList.push_back(
            make<VorsaFolderInfo>(war->id, map == firstMaps.end() ? 0 : map->second, war->GetPrioredParentId()));
    }

    // Wars with quests that can't be displayed now. An empty main scenario folder stays in the
    // list if it is among them.
    std::unordered_set<int32_t> warsWithHiddenQuests;
    for (auto& quest : tree().mfGetQuestInfoListP()) {
        auto war = quest->WarInfo() ? quest->WarInfo()->GetMine() : nullptr;
        if (!war || !(war->IsMainInterlude() || war->IsFolder())) continue;
        auto spot = quest->SpotInfo() ? quest->SpotInfo()->GetMine() : nullptr;
        // Skipped before the split below, so a quest at such a spot neither appears nor keeps its
        // folder alive.
        if (spot && spot->HasFlag(SpotEntity::Flag::FOLDER_SPOT_HIDDEN)) continue;
        if (quest->IsDisaplayable())
            AddQuestToVorsaFolderInfo(war->id, quest);
        else
            warsWithHiddenQuests.insert(war->id);
    }

    for (auto& folder : vorsaFolderInfoList) {
        auto war = table<WarMaster>().getEntityFromId(folder->warId);
        auto inside = GetSubFolders(folder->warId);
        auto& list = folder->questInfoList;
        bool isEmpty = inside.empty() && list.empty();
        bool hasNothing = war->IsMainScenarioFolder() && !warsWithHiddenQuests.contains(war->id);
        // Other folders stay although they are empty; openFolder then answers a tap on them with a
        // message.
        if (isEmpty && (hasNothing || (war->IsShop() && !war->IsMainInterlude()))) {
            // Only marked here and erased after the loop, because the loop and GetSubFolders are
            // both walking this vector.
            folder->warId = -1;
            continue;
        }
        auto boards = MakeBoardInfo(inside);
        list.insert(war->HasFlag(Flag::FOLDER_SORT_PRIOR) ? list.begin() : list.end(), boards.begin(), boards.end());
    }
    std::erase_if(vorsaFolderInfoList, [](auto& folder) { return folder->warId < 0; });

    if (auto powerUps = GetVorsaFolderInfoByWarID(BalanceConfig::PowerUpQuestWarId))
        sortByPickup(powerUps->questInfoList);
    if (auto gate = GetVorsaFolderInfoByWarID(VORSA_GATE_WAR_ID)) {
        // Has to come after the boards were inserted, as it sorts by them. Plain quests have no
        // board and go behind the shops, with their order kept.
        std::ranges::stable_partition(gate->questInfoList, [](auto& quest) {
            auto board = quest->AreaBoardInfo();
            auto war = board ? table<WarMaster>().getEntityFromId(board->warId) : nullptr;
            return war && war->IsShop();
        });
    }
}

// ---- the boards of a list of wars
bool ScrTerminalListTop::addFolders(int32_t warId, AreaBoardInfo& board, bool countsBadges) const {
    // hasFolders keeps a war without children from passing as cleared. One child that is not
    // enClear is enough for false, but the loop goes on because the counts of the others are still
    // to be added.
    bool hasFolders = false, isCleared = true;
    for (auto& folder : vorsaFolderInfoList) {
        if (folder->parentId != warId) continue;
        auto war = table<WarMaster>().getEntityFromId(folder->warId);
        hasFolders = true;
        board.questCount += countsBadges && war->IsFolder() ? folder->badgeCount : tree().GetQuestCount(folder->warId);
        isCleared = isCleared && statusOf(folder->warId) == Status::enClear;
    }
    return hasFolders && isCleared;
}
Ref<Board> ScrTerminalListTop::makeStoryBoard(const WarEntity& war) const {
    auto node = tree().mfGetWarInfoByWarID(war.id);
    // A story folder without maps has a board just while something lies in it. Otherwise the war
    // must be among the chapters of the tree to get one.
    if (node && war.IsFolder() && node->GetMapList().empty()) {
        auto folder = GetVorsaFolderInfoByWarID(war.id);
        return folder && !folder->questInfoList.empty() ? newBoard(Type::enVorsaGate, war.id) : nullptr;
    }
    // Behind the last chapter stands the one that is still to come.
    if (clsQuestCheck::Instance().IsLastWarClear() && war.id > ConstantMaster::getValue("LAST_WAR_ID"))
        return newBoard(Type::enCapter, 0);
    auto chapters = tree().mfGetMapCtrlP()->GetChapterWarList();
    if (!node || std::ranges::find(chapters, node) == chapters.end()) return nullptr;
    return SetAreaBoard_WarInf(war.id, !clsQuestCheck::Instance().IsWarClear(war.id));
}
Ref<Board> ScrTerminalListTop::makeFolderBoard(const WarEntity& war) const {
    if (war.HasFlag(Flag::STORY_SHORTCUT)) {
        auto board = newBoard(Type::enStory, war.id);
        board->questCount = questStoryPlayableCount;
        bool hasNew = std::ranges::any_of(storyQuestInfoList, [](auto& quest) {
            return quest->GetDispType() == QuestInfo::DispType::Normal && quest->IsNew();
        });
        if (hasNew) board->status = Status::enNew;
        return board;
    }
    auto board = newBoard(Type::enVorsaGate, war.id);
    // This folder sums up its direct children, and is clear when they all are. Other folders show
    // their own badge count.
    if (war.id == BalanceConfig::MainInterludeWarId) {
        if (addFolders(war.id, *board, true) && !war.HasFlag(Flag::NO_CLEAR_MARK_WITH_COMPLETE))
            board->status = Status::enClear;
    } else if (auto folder = GetVorsaFolderInfoByWarID(war.id)) {
        board->questCount = folder->badgeCount;
        if (folder->isNew) board->status = Status::enNew;
    }
    return board;
}
// endTime and isEnded are written only for event wars, so the caller must set them to 0 and false
// first. Null means that the war has no board now.
Ref<Board> ScrTerminalListTop::makeBoard(const WarEntity& war, int64_t now, int64_t& endTime, bool& isEnded) const {
    if (!war.IsEvent()) {
        if (war.HasFlag(Flag::MAIN_SCENARIO)) return makeStoryBoard(war);
        return war.IsFolder() && war.GetPrioredBannerId() != 0 ? makeFolderBoard(war) : nullptr;
    }
    auto event = table<EventMaster>().getEntityFromId(war.eventId);
    if (!event) return nullptr;
    if (!war.IsShop()) {
        // With notice at 100, end at 200 and finish at 300, there is no board at 99, a running one
        // at 150, an ended one from 200 on, and none from 300 on. Shops skip this window.
        if (now < event->getEventNoticeAt() || now >= event->getEventFinishedAt()) return nullptr;
        isEnded = now >= event->getEventEndedAt();
    }
    auto board = SetAreaBoard_WarInf(war.id, false);
    if (isEnded) return board;
    endTime = event->getEventEndedAt();
    auto folder = war.IsFolder() ? GetVorsaFolderInfoByWarID(war.id) : nullptr;
    if (folder) board->questCount = folder->badgeCount;
    return board;
}
ScrTerminalListTop::Quests ScrTerminalListTop::MakeBoardInfo(const std::vector<Ref<WarEntity>>& folders) const {
    Quests boards, ended; // events that are over stand last
    // Read once, so that one moment decides for the whole list.
    auto now = serverTime();
    for (auto& war : folders) {
        int64_t endTime = 0;
        bool isEnded = false;
        auto board = makeBoard(*war, now, endTime, isEnded);
        if (!board) continue;
        auto entry = make<QuestInfo>();
        entry->SetEndTime(endTime);
        entry->AreaBoardInfo(board);
        (isEnded ? ended : boards).push_back(entry);
    }
    boards.insert(boards.end(), ended.begin(), ended.end());
    return boards;
}

// ---- the lists
void ScrTerminalListTop::InitAreaQuestInfoList() {
    areaQuestInfoList.clear();
    if (auto banners = table<BannerMaster>().GetEnableEntitiyList(); banners && !banners.isEmpty()) {
        auto entry = make<QuestInfo>();
        entry->AreaBoardInfo(newBoard(Type::enBanner, 0));
        entry->AreaBoardInfo()->bannerEntList = banners;
        areaQuestInfoList.push_back(entry);
    }
    // Parent 0 is the top of the list. GetSubFolders reads the folder entries, so
    // InitVorsaFolderInfoList must have run before.
    auto boards = MakeBoardInfo(GetSubFolders(0));
    areaQuestInfoList.insert(areaQuestInfoList.end(), boards.begin(), boards.end());
    for (auto& entry : areaQuestInfoList) {
        auto& board = *entry->AreaBoardInfo();
        auto war = table<WarMaster>().getEntityFromId(board.warId);
        if (!war || !war->IsMainScenarioFolder()) continue;
        if (addFolders(war->id, board, false) && !war->HasFlag(Flag::NO_CLEAR_MARK_WITH_COMPLETE))
            board.status = Status::enClear;
    }
}
void ScrTerminalListTop::InitStoryQuestInfoList() {
    storyQuestInfoList.clear();
    questStoryPlayableCount = 0;
    for (auto& quest : tree().mfGetQuestInfoListP()) {
        if (QuestEntity::enType::FRIENDSHIP != quest->GetQuestType() || !quest->IsDisaplayable()) continue;
        auto war = quest->WarInfo();
        bool isReached = war && war->GetStatus() != WarInfo::Status::None && quest->SpotInfo() &&
                         quest->SpotInfo()->GetDispType() == MapControl::SpotInfo::DispType::Normal;
        // Quests of a STORY_SHORTCUT war are listed even if war or spot is not reached yet; others
        // need both.
        if (!isReached && !(war && war->GetMine()->HasFlag(Flag::STORY_SHORTCUT))) continue;
        // Adds 1 for an open quest and 0 otherwise, so the count can be lower than the length of
        // the list.
        questStoryPlayableCount += quest->GetDispType() == QuestInfo::DispType::Normal;
        storyQuestInfoList.push_back(quest);
    }
    sortByPickup(storyQuestInfoList);
}
ScrTerminalListTop::Quests ScrTerminalListTop::questsAt(int32_t warId, int32_t spotId) {
    Quests quests;
    auto spot = table<SpotMaster>().getEntityFromId(spotId);
    if (!spot) return quests;
    for (auto& quest : tree().mfGetQuestInfoListP()) {
        // Quests of spots joined to this one belong to it as well. An unknown spot gives an empty
        // list.
        if (quest->GetWarID() == warId && spot->isInJoinSpot(quest->GetSpotID()) && quest->IsDisaplayable())
            quests.push_back(quest);
    }
    return quests;
}

Ref<Board> ScrTerminalListTop::FindAreaBoardInfoByWarId(const Quests& list, int32_t warId) {
    for (auto& entry : list) {
        if (auto& board = entry->AreaBoardInfo(); board && board->warId == warId) return board;
    }
    return nullptr;
}
Ref<Board> ScrTerminalListTop::GetAreaBoardInfoFromFolder(int32_t warId) const {
    auto board = FindAreaBoardInfoByWarId(areaQuestInfoList, warId);
    // The top list was searched first; among the folders the first hit wins.
    for (size_t i = 0; !board && i < vorsaFolderInfoList.size(); ++i)
        board = FindAreaBoardInfoByWarId(vorsaFolderInfoList[i]->questInfoList, warId);
    return board;
}
}
