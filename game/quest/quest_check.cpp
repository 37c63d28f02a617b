/*
 * Decides whether a quest may be played now, and answers what the player has cleared, from
 * masterdata tables and the player's own quest rows. Both entry points for playing rule out quests
 * that closed after their clear, then look for a running permit, and only then ask the release
 * rows; the map's variant also respects draws and board games and hands back the row that failed.
 * While they run, the quest stands in `judging_`, so conditions that lead back to it end in false
 * instead of endless recursion. Clear queries pass CondType the quest whose result the map has yet
 * to show.
 */
#include "game/quest/quest_check.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_raid.h"
#include "game/masterdata/tables/quest/quest_random_group.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/userdata/user_quest.h"
#include <algorithm>

namespace game {
using Cond = CondType::Kind;

static Ref<UserQuestEntity> played(int32_t questId) {
    return table<UserQuestMaster>().getEntityFromId(userId(), questId);
}
static bool hasPermit(const Ref<UserQuestEntity>& row) { return row && row->IsNotExpired(); }

// Notes that a quest is being judged, until the judgement ends.
struct Judging {
    // The search runs before the push, or the quest would find itself. The push happens even when
    // `isAgain` is true, because the destructor pops once in either case.
    Judging(std::vector<int32_t>& quests, int32_t questId)
        : quests_(quests),
          isAgain(std::ranges::find(quests, questId) != quests.end()) {
        quests_.push_back(questId);
    }
    ~Judging() { quests_.pop_back(); }
    std::vector<int32_t>& quests_;
    const bool isAgain;
};

// ---- may it be played
bool clsQuestCheck::mfQuestReleaseCheckAlreadyClear(int32_t qid) const {
    // An unknown quest counts as closed. CheckQuestPlayableNow relies on this when it later uses
    // the quest's entity without a null check.
    auto quest = table<QuestMaster>().getQuestEntity(qid);
    return !quest || (QuestEntity::enAfterClear::CLOSE == quest->getAfterClear() && IsQuestClear(qid, false));
}

bool clsQuestCheck::CheckQuestPlayableNow(int32_t iQuestID) {
    Judging judging(judging_, iQuestID);
    if (judging.isAgain || mfQuestReleaseCheckAlreadyClear(iQuestID)) return false;
    // A permit is asked before the opening time and the rows, so it opens a quest whose period is
    // over. It can't reopen one that closed after its clear, which was refused above.
    if (hasPermit(played(iQuestID))) return true;
    if (!table<QuestMaster>().getQuestEntity(iQuestID)->IsOpenByTime(false)) return false;
    return std::ranges::all_of(table<QuestReleaseMaster>().getListByQuestID(iQuestID),
                               [this](auto row) { return IsQuestRelease(*row); });
}

bool clsQuestCheck::mfQuestReleaseCheckGetEntityByQuestID(int32_t iQuestID, Ref<QuestReleaseEntity>& rQuestRlsNG,
                                                          const QuestNode& qinf) {
    Judging judging(judging_, iQuestID);
    // Cleared first, so that a refusal before the rows leaves no reason behind from an earlier
    // call.
    rQuestRlsNG = nullptr;
    if (judging.isAgain || mfQuestReleaseCheckAlreadyClear(iQuestID)) return false;
    auto war = table<WarMaster>().getEntityFromId(qinf->GetWarID());
    auto mine = played(iQuestID);
    // Here a permit counts only when the war is known and isn't a shop. In a shop the quest goes
    // on to its rows like one without a permit.
    if (war && hasPermit(mine) && !war->IsShop()) return true;
    if (!IsValidQuestRandomGroup(qinf) || isHeldByBoardGame(war, iQuestID, qinf)) return false;

    auto rows = table<QuestReleaseMaster>().getListByQuestID(iQuestID);
    // The highest priority comes first and equal ones keep their order, so the first row that
    // fails is the reason to show. With priorities 5, 9 and 10, where only 10 holds, the row with
    // 9 is returned.
    if (rows.size() > 1)
        std::ranges::stable_sort(rows, std::greater(), [](auto row) { return row->getImagePriority(); });
    bool isBought = mine && mine->HasStatus(UserQuestEntity::StatusFlag::PURCHASED_RARE_PRI);
    for (auto row : rows) {
        if (isBought && Cond::DATE == row->getType()) continue;
        if (IsQuestRelease(*row, qinf)) continue;
        rQuestRlsNG = row;
        return false;
    }
    return true;
}

// The quest on a board game's dice field waits while the way to the next board or round is open.
bool clsQuestCheck::isHeldByBoardGame(const Ref<WarEntity>& war, int32_t questId, const QuestNode& node) {
    if (!war || !war->UseEvent()) return false;
    auto detail = table<EventDetailMaster>().getEntityFromId(war->eventId);
    if (!detail || !detail->IsEventBoardGame()) return false;
    if (detail->GetUseDiceSpotId() != node->GetSpotID() || QuestEntity::enType::MAIN != node->GetQuestType())
        return false;
    auto nextBoard = BalanceConfig::EventBoardGameNextBoardQuestId;
    auto nextRound = BalanceConfig::EventBoardGameNextRoundQuestId;
    // These two quests are the way onward themselves, so they must not wait for each other.
    if (questId == nextBoard || questId == nextRound) return false;
    auto& rows = table<QuestReleaseMaster>().getListByQuestID(questId);
    if (std::ranges::any_of(rows, [](auto row) { return Cond::BOARD_GAME_TOKEN_GROUP_HAVING == row->getType(); }))
        return false;
    constexpr auto useItem = int32_t(EventStatus::Type::USE_EVENT_ITEM);
    // The quest being judged is still in `judging_` here, so conditions of the next board or round
    // that come back to it find it closed.
    return CondType::IsUserEventStatus(war->eventId, useItem) || CheckQuestPlayableNow(nextBoard) ||
           CheckQuestPlayableNow(nextRound);
}

// A new quest is drawn once the last one is cleared.
bool clsQuestCheck::IsValidQuestRandomGroup(const QuestNode& questInfo) {
    auto& groups = table<QuestRandomGroupMaster>();
    auto row = groups.GetEntityFromQuestId(questInfo->GetQuestID());
    if (!row) return true;
    TerminalPramsManager::LoadQuestRandomGroupList();
    auto& drawn = TerminalPramsManager::QuestRandomGroupList;
    auto last = drawn->find(row->randomGroupId);
    // An uncleared draw stands, and no new one is made. Otherwise asking about one quest of the
    // group can draw for the whole group, and the result is saved before it is compared.
    if (last && !CondType::IsQuestClear(*last)) return *last == row->questId;
    auto next = groups.GetRandomRangeQuest(row->randomGroupId);
    if (!next) return false;
    drawn->set(row->randomGroupId, next->questId);
    TerminalPramsManager::SaveQuestRandomGroupList();
    return next->questId == row->questId;
}

// ---- what was cleared
static int32_t beforeClearQuest(bool isAfterAction) {
    auto actions = isAfterAction ? AfterBattleActions::current() : nullptr;
    // The quest is held back only while after-battle commands are active on the Terminal scene;
    // otherwise -1 is passed in place of a quest id.
    bool isShowing =
        actions && actions->IsActiveCommand() && MeridelSceneManager::checkNowScene(SceneList::Type::Terminal);
    return isShowing ? TerminalPramsManager::QuestId : -1;
}
bool clsQuestCheck::IsQuestClear(int32_t qid, bool is_quest_after_action) const {
    return CondType::IsQuestClear(qid, beforeClearQuest(is_quest_after_action), true);
}
bool clsQuestCheck::IsQuestClearRaw(int32_t qid, bool is_quest_after_action) const {
    return CondType::IsQuestClear(qid, beforeClearQuest(is_quest_after_action), false);
}
bool clsQuestCheck::IsQuestPhaseClear(int32_t qid, int32_t phase, bool is_quest_after_action) const {
    return CondType::IsQuestPhaseClear(userId(), qid, phase, beforeClearQuest(is_quest_after_action), false);
}
bool clsQuestCheck::IsWarClear(int32_t war_id) const {
    auto war = table<WarMaster>().getEntityFromId(war_id);
    return war && IsQuestClear(war->lastQuestId, false);
}
bool clsQuestCheck::IsLastWarClear() const { return IsWarClear(ConstantMaster::getValue("LAST_WAR_ID")); }
bool clsQuestCheck::IsMainInterlude(int32_t war_id) const {
    auto war = table<WarMaster>().getEntityFromId(war_id);
    return war && war->IsMainInterlude();
}
bool clsQuestCheck::IsEncountRaidBoss(int32_t eventId, int32_t day) const {
    auto& raids = table<EventRaidMaster>();
    auto isReleased = [this](int32_t questId) { return IsQuestRelease(questId, -1, Cond::NONE); };
    auto afterwards = raids.GetRaidDeadQuestId(eventId, day);
    // The quest that follows the boss's defeat is asked first, as cleared or released. Only then
    // do the quests of the living boss count, and one released among them is enough.
    if (IsQuestClear(afterwards, false) || isReleased(afterwards)) return true;
    return std::ranges::any_of(orEmpty(raids.GetRaidAliveQuestIds(eventId, day)), isReleased);
}
bool clsQuestCheck::mfCheck_IsQuestNew(int32_t qid) const {
    auto row = played(qid);
    // A row can exist before the first try, for instance to carry a permit, so its presence alone
    // doesn't make the quest old.
    return !row || row->challengeNum == 0;
}
int32_t clsQuestCheck::mfGetQuestPhaseByQuestID(int32_t qid) const {
    auto row = played(qid);
    return row ? row->getQuestPhase() : 0;
}
}
