#pragma once
// Whether a quest may be played, and what it waits for.
//
// A quest is open when all its release rows hold. Three things come before them: a quest that closes after its clear
// stays closed, one that the player holds a running permit for is open, and of quests drawn by chance one is open at a
// time. Every answer follows from the tables as they stand; only such a draw is kept.
//
// Conditions can ask about other quests. One that comes back to a quest still being judged finds it closed.
#include "game/common/any_kind.h"
#include "game/common/helpers/singleton_template.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_release.h"
#include "game/quest/map_control.h"
#include "game/userdata/conditions/cond_type.h"
#include <functional>

namespace game {
struct UserServantEntity;

class clsQuestCheck : public SingletonTemplate<clsQuestCheck> {
public:
    using QuestNode = Ref<MapControl::QuestInfo>;
    using TypeFlag = QuestEntity::TypeFlag;
    using Ids = std::vector<int32_t>;
    void mfInit() {}

    // ---- may it be played
    bool CheckQuestPlayableNow(int32_t iQuestID);
    // Whether it is open on the map. When not, `rQuestRlsNG` is the row to show as the reason, if there is one.
    bool mfQuestReleaseCheckGetEntityByQuestID(int32_t iQuestID, Ref<QuestReleaseEntity>& rQuestRlsNG,
                                               const QuestNode& qinf);
    bool mfQuestReleaseCheckAlreadyClear(int32_t qid) const; // closed for good
    bool IsValidQuestRandomGroup(const QuestNode& questInfo);

    // ---- what was cleared. With `is_quest_after_action` the quest just played doesn't count until the map has shown
    // what it changed. A quest that was reset counts as not cleared, but for the raw question.
    bool IsQuestClear(int32_t qid, bool is_quest_after_action) const;
    bool IsQuestClearRaw(int32_t qid, bool is_quest_after_action) const;
    bool IsQuestPhaseClear(int32_t qid, int32_t phase, bool is_quest_after_action) const;
    bool IsWarClear(int32_t war_id) const;
    bool IsLastWarClear() const;
    bool IsMainInterlude(int32_t war_id) const;
    bool IsEncountRaidBoss(int32_t eventId, int32_t day) const;
    bool mfCheck_IsQuestNew(int32_t qid) const; // never started
    int32_t mfGetQuestPhaseByQuestID(int32_t qid) const;

    // ---- release rows. `old_val` is what a servant had before: the row is judged by it; below 0: by what is now.
    // A row about a group of quests also tells the node which they are.
    bool IsQuestRelease(const QuestReleaseEntity& qrd, int32_t old_val = -1, const QuestNode& qinf = {}) const;
    bool IsQuestRelease(const QuestReleaseEntity& qrd, const QuestNode& qinf) const {
        return IsQuestRelease(qrd, -1, qinf);
    }
    bool IsQuestRelease(int32_t quest_id, int32_t old_val, CondType::Kind old_val_qr_type) const; // all its rows
    void checkCondTypeItemGet(bool& is_release, const QuestReleaseEntity& qrd, bool itemGet) const;

    // Open quests that wait for a servant's growth. For levels those that were open at `oldLv`, for the others those
    // that the change has opened. Each family also gives the quests' rows, and whether there are any.
    Ids GetReleaseQuestIdByServantLv(int32_t svt_id, int32_t oldLv = -1, TypeFlag type_flag = TypeFlag::ALL) const;
    Ids GetReleaseQuestIdByServantLv(int32_t svt_id, TypeFlag type_flag) const {
        return GetReleaseQuestIdByServantLv(svt_id, -1, type_flag);
    }
    Ids GetReleaseQuestIdByServantLimit(int32_t svt_id, int32_t oldLimitCount = -1,
                                        TypeFlag type_flag = TypeFlag::ALL) const;
    Ids GetReleaseQuestIdByServantLimit(int32_t svt_id, TypeFlag type_flag) const {
        return GetReleaseQuestIdByServantLimit(svt_id, -1, type_flag);
    }
    Ids GetReleaseQuestIdByServantLimit(int32_t svt_id, int32_t oldLimitCount, int32_t newLimitCount,
                                        TypeFlag type_flag) const;
    Ids GetReleaseQuestIdByServantFriendShip(int32_t svt_id, int32_t oldFriendShipRank = -1,
                                             TypeFlag type_flag = TypeFlag::ALL) const;
    Ids GetReleaseQuestIdByServantFriendShip(int32_t svt_id, TypeFlag type_flag) const {
        return GetReleaseQuestIdByServantFriendShip(svt_id, -1, type_flag);
    }
    Ids GetReleaseQuestIdByServantGet(int32_t svt_id, TypeFlag type_flag) const;

    // Quests that are open now and have that quest, or that item, among their conditions.
    Ids mfIsQuestOpenByQuestClear(int32_t iQuestID) const { return openNowFor(CondType::Kind::QUEST_CLEAR, iQuestID); }
    Ids mfIsQuestOpenByItemGet(int32_t iItemID) const { return openNowFor(CondType::Kind::ITEM_GET, iItemID); }

    static List<Ref<QuestEntity>> GetQuestEntityByQuestId(const Ids& qids); // an empty entry for an unknown quest
    template<class... A> List<Ref<QuestEntity>> GetReleaseQuestEntityByServantLv(A... a) const {
        return GetQuestEntityByQuestId(GetReleaseQuestIdByServantLv(a...));
    }
    template<class... A> List<Ref<QuestEntity>> GetReleaseQuestEntityByServantLimit(A... a) const {
        return GetQuestEntityByQuestId(GetReleaseQuestIdByServantLimit(a...));
    }
    template<class... A> List<Ref<QuestEntity>> GetReleaseQuestEntityByServantFriendShip(A... a) const {
        return GetQuestEntityByQuestId(GetReleaseQuestIdByServantFriendShip(a...));
    }
    List<Ref<QuestEntity>> GetReleaseQuestEntityByServantGet(int32_t svt_id, TypeFlag type_flag) const {
        return GetQuestEntityByQuestId(GetReleaseQuestIdByServantGet(svt_id, type_flag));
    }
    template<class... A> bool IsQuestReleaseByServantLv(A... a) const {
        return !GetReleaseQuestIdByServantLv(a...).empty();
    }
    template<class... A> bool IsQuestReleaseByServantLimit(A... a) const {
        return !GetReleaseQuestIdByServantLimit(a...).empty();
    }
    template<class... A> bool IsQuestReleaseByServantFriendShip(A... a) const {
        return !GetReleaseQuestIdByServantFriendShip(a...).empty();
    }

    // ---- playing a quest again after its battle
    // Whether it can start now. When not, the player is told why, and may be offered to recover points.
    bool CheckQuestPlayable(const QuestNode& questInfo, int64_t srcEndTime); // `srcEndTime` below 1: the quest stays
    void RecoverItemListDialogCallback(const QuestNode& qinf, int64_t endTime, AnyKind result);
    enum class Refusal {
        NONE,
        TIME_OVER,
        AP_MAX_OVER,
        SERVANTS_FULL,
        EQUIPS_FULL,
        COMMAND_CODES_FULL,
        AP_SHORT,
        RP_SHORT,
        ITEMS_SHORT
    };
    static Refusal whyNotPlayable(const QuestNode& questInfo, int64_t srcEndTime); // the first reason
    static std::string missingItems(const QuestNode& questInfo);                   // a line for each
    static void priceAnew(MapControl::QuestInfo& node);    // by the campaigns that run now, as the server will take it
    static QuestNode questAgain();                         // the one that was played last, with what it costs now
    static int32_t costOf(const QuestNode& questInfo);     // in action or raid points
    static void rememberStart(const QuestNode& questInfo); // for the screens that lead to it, and back to the hub
    static void openFull(Refusal refusal);                 // offers ways to make room for what is full

    // ---- presentations. `end_act` runs when they are over, at once when there is nothing to show.
    bool isPlayQuestStartAction() const; // the quest that the hub has chosen begins with a story of its own
    void PlayQuestStartAction(std::function<void()> end_act);
    // A servant is introduced, with what its event says and the first quest that it opens.
    void PlayGacha(int64_t user_svt_id, int32_t svt_id, int32_t limit_count, std::function<void()> end_act) {
        PlayGacha(user_svt_id, svt_id, limit_count, false, true, std::move(end_act));
    }
    void PlayGacha(int64_t user_svt_id, int32_t svt_id, int32_t limit_count, bool is_event_svt_get,
                   bool checkQuestOpens, std::function<void()> end_act);
    void PlayGacha(const Ref<UserServantEntity>& userSvtEntity, int32_t svt_id, int32_t limit_count,
                   bool is_event_svt_get, bool checkQuestOpens, std::function<void()> end_act, bool isEventJoinSkip);
    struct Introduction {
        std::string title, message, nextTitle, nextMessage; // the second pair is told after the scene
        bool opensQuest = false;
    };
    Introduction introductionOf(const Ref<UserServantEntity>& userSvtEntity, int32_t svt_id, bool is_event_svt_get,
                                bool checkQuestOpens, bool isEventJoinSkip) const;

private:
    Ids openNowFor(CondType::Kind kind, int32_t target) const;
    Ids releasedBy(CondType::Kind kind, int32_t svt_id, int32_t old, TypeFlag type_flag) const;
    bool isHeldByBoardGame(const Ref<WarEntity>& war, int32_t questId, const QuestNode& node);
    std::vector<int32_t> judging_; // quests whose conditions are being asked
};
}
