/*
 * Decides which event tutorials are due at a given moment and shows them one after the other. A
 * row is chosen by event and open type, then by its targets and conditions, and for most callers
 * also by whether the player's mark for it is still unset. Showing runs on callbacks: each closed
 * dialog starts the next step, and the caller's callback comes at the very end, or at once when
 * nothing is due. The chain that sets marks searches again after every tutorial, while the one
 * without checks walks a fixed list.
 */
#include "game/masterdata/tables/event/event_tutorial.h"
#include "engine/core/log.h"
#include "game/common/helpers/condition_groups.h"
#include "game/common/tutorial_flag.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/select_rows.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_raid.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/net/network_manager.h"
#include "game/net/requests/tutorial_event_set_request.h"
#include "game/quest/quest_tree.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_event.h"

namespace game {
REFLECT(RectData, x, y, w, h)
REFLECT(TextTuto, rects, textPos, text, ptPos)
REFLECT(EventTutorialEntity, num, eventId, flagType, openType, targetIds, condType, condIds, condValue, imageIds,
        textJson)
TABLE(EventTutorialMaster, "mstEventTutorial")
REFLECT(EventTutorialCondEntity, eventId, flagType, num, idx, condGroup, condType, condIds)
TABLE(EventTutorialCondMaster, "mstEventTutorialCond")

using Open = EventTutorialMaster::OpenType;
using Kind = CondType::Kind;
using Rows = EventTutorialMaster::Rows;

// ---- one tutorial
List<List<int32_t>> EventTutorialEntity::getTargets() const { return script::numberLists(targetIds); }

// The mark is the flagType in the player's row for this event. A player without such a row has
// seen nothing yet.
bool EventTutorialEntity::isOpenCondition(const EventTutorialMoment& moment) const {
    auto player = table<UserEventMaster>().getEntityFromIdNull(userId(), eventId);
    return !(player && player->getTutorialFlag(flagType)) && isEnableCondition(moment);
}

// The first number is the quest or thing itself; a 0 after it stands for any phase, wave or turn.
static bool isMeant(const List<int32_t>& target, std::initializer_list<int32_t> moment) {
    // Target {100, 0, 2} fits the moment {100, 3, 2, 1}: 100 is equal, 0 takes any phase, 2 is
    // equal, and the turn is not asked for because the target has ended. A 0 in first place is no
    // wildcard.
    size_t i = 0;
    for (int32_t wanted : moment) {
        if (i >= target.size()) return true;
        if (target[i] != wanted && (i == 0 || target[i] != 0)) return false;
        ++i;
    }
    return true;
}

// Here the numbers of the condition are quest groups, and one group that holds the quest is
// enough.
static bool isInGroups(const List<int32_t>& groups, int32_t questId) {
    return std::ranges::any_of(orEmpty(groups), [&](int32_t group) {
        auto quests = table<QuestGroupMaster>().GetListOfQuestIdByGroupId(group, QuestGroupType::Type::QUEST_RELEASE);
        return std::ranges::find(quests, questId) != quests.end();
    });
}

// First the open type decides how the targets are compared with the moment, then the row's own and
// extra conditions are tested. Some types return early and skip that second part. The player's
// mark plays no role here.
bool EventTutorialEntity::isEnableCondition(const EventTutorialMoment& moment) const {
    auto& [qId, bPhase, bWave, bTurn] = moment;
    auto targets = getTargets();
    // False without targets, so each case below must say for itself what an empty list means.
    auto names = [&](std::initializer_list<int32_t> numbers) {
        return std::ranges::any_of(targets, [&](auto& target) { return isMeant(target, numbers); });
    };
    auto kind = Kind(condType);
    bool isOfFriendship = kind == Kind::SVT_EQUIP_FRIENDSHIP_HAVING;
    switch (Open(openType)) {
    case Open::ON_MAP:
    case Open::ON_SPOT:
    case Open::SVT_GET:
    case Open::SHOP_BUY_AFTER:
    case Open::ON_VORSA_GATE:
    case Open::NO_COST_AT_DEFEAT:
        // Only the first number is compared, and a row without targets fits every place.
        if (!targets.isEmpty() && !names({qId})) return false;
        break;
    case Open::BATTLE_START:
    case Open::BATTLE_RESULT:
    case Open::BATTLE_RESULT_WIN:
    case Open::BATTLE_RESULT_LOSE:
    case Open::ON_QUEST_SELECT:
    case Open::ON_SUPPORT_SELECT:
    case Open::QUEST_START:
    case Open::OPEN_QUEST_START:
        // Unlike the cases above, a row without targets does not fit everything: its condition
        // must be about quest groups, and this quest must be in one of them. Whether that
        // condition holds is still tested at the end.
        if (!targets.isEmpty()) {
            if (!names({qId, bPhase})) return false;
        } else if (!isOneOf(kind, {Kind::QUEST_GROUP_CLEAR, Kind::NOT_QUEST_GROUP_CLEAR}) ||
                   !isInGroups(condIds, qId)) {
            return false;
        }
        break;
    case Open::BATTLE_TURN:
    case Open::BATTLE_WAVE:
        // The full comparison of quest, phase, wave and turn. Shorter targets still fit, as their
        // missing numbers are not asked for.
        if (!targets.isEmpty() && !names({qId, bPhase, bWave, bTurn})) return false;
        break;
    case Open::BATTLE_BREAK_GAUGE_CHARACTER: // here the targets are the exceptions
        // Without targets there are no exceptions, so the row passes.
        if (names({qId, bPhase, bWave})) return false;
        break;
    case Open::ON_SVT_LIST_EQUIP_SELECT:
    case Open::ON_SVT_SELL_EQUIP_SELECT:
    // Having such a servant equip is the whole condition here, so the result is returned without a
    // look at the extra conditions.
    case Open::ON_SVT_EQUIP_COMBINE_BASE_SELECT: return isOfFriendship && CondType::IsSvtEquipFriendShipHaving();
    case Open::ON_SVT_STORAGE_EQUIP_SELECT:
        return isOfFriendship &&
               (CondType::IsSvtEquipFriendShipHaving() || CondType::IsSvtEquipFriendShipStorageHaving());
    case Open::ON_EVENT_POINT:
    case Open::BATTLE_GIMMICK: return false; // these only show when the player asks for them
    default:
        // Types not named above have no target rule and go on to the conditions. Numbers outside
        // the known range are refused, so a new type at the end of the enum has to move this
        // bound.
        if (openType < 1 || openType > int32_t(Open::MY_ROOM_SERVANTS_RECORDS_EPISODES_LIST)) return false;
    }
    // These three kinds pass at once, which also means that extra condition rows of such a
    // tutorial are not read.
    return isOneOf(kind, {Kind::NONE, Kind::EVENT, Kind::SVT_EQUIP_FRIENDSHIP_HAVING}) ||
           table<EventTutorialCondMaster>().isEnableExtCondition(*this);
}

// ---- conditions
std::vector<Ref<EventTutorialCondEntity>>
EventTutorialCondMaster::GetEventTutorialCondEntity(int32_t evId, int32_t flgType, int32_t number) const {
    return selectRows(*this,
                      [&](auto& row) { return row.eventId == evId && row.flagType == flgType && row.num == number; });
}

// Whether some quest of the day shows on the map while the day's boss stands.
static bool isRaidOpen(int32_t eventId, int32_t day) {
    auto raid = table<EventRaidMaster>().getEntityFromId(eventId, day);
    // A day without a total row counts as not open, just like one whose boss is beaten.
    if (!raid || !raid->getTotalEventRaidEntity() || raid->isCleard()) return false;
    auto quests = table<EventRaidMaster>().GetRaidAliveQuestIds(eventId, day);
    return std::ranges::any_of(orEmpty(quests), [](int32_t questId) {
        auto quest = QuestTree::Instance().GetQuestInfo(questId);
        return quest && quest->SpotInfo()->GetDispType() == MapControl::SpotInfo::DispType::Normal;
    });
}

bool EventTutorialCondMaster::isEnableCondition(int32_t eventId, int32_t condType, const List<int32_t>& condIds,
                                                int32_t condValue) const {
    // One id that holds is enough; without ids the condition fails.
    return std::ranges::any_of(orEmpty(condIds), [&](int32_t id) {
        // For RAID_ALIVE the id is a day of this event's raid and condValue is not used.
        return Kind(condType) == Kind::RAID_ALIVE ? isRaidOpen(eventId, id) : CondType::IsOpen(condType, id, condValue);
    });
}

bool EventTutorialCondMaster::isEnableExtCondition(const EventTutorialEntity& baseEntity) const {
    auto& base = baseEntity;
    // Extra rows have no value field, so 0 is passed for them. The tutorial's own condition is
    // worked out before the call and handed over as the last argument.
    return holdsAnyGroup(
        GetEventTutorialCondEntity(base.eventId, base.flagType, base.num),
        [&](auto& row) { return isEnableCondition(row.eventId, row.condType, row.condIds, 0); },
        isEnableCondition(base.eventId, base.condType, base.condIds, base.condValue));
}

// ---- what is due
template<class Fits> static Rows tutorialsOf(const List<int32_t>& events, Open openKind, Fits fits) {
    return selectRows(table<EventTutorialMaster>(), [&](auto& row) {
        // Rows with a negative eventId belong to every event, even when the list of events is
        // empty.
        bool isOfEvent = row.eventId < 0 || std::ranges::find(events, row.eventId) != events.end();
        return isOfEvent && openKind == Open(row.openType) && fits(row);
    });
}

List<int32_t> EventTutorialMaster::GetOpenEventIds() {
    List<int32_t> ids;
    ids.own();
    auto events = table<EventMaster>().GetEnableEntityList(int32_t(GameEventType::TYPE::NONE), false);
    for (auto& event : orEmpty(events)) ids.add(event->id);
    return ids;
}

// The notices of a row one after the other; what is to be remembered as seen is then told to the server.
static void showNotices(Ref<EventTutorialEntity> row, size_t next, bool isRemembered, std::function<void()> callback) {
    // Each closed dialog calls this again with the next index, so reaching the size means that all
    // notices were read.
    if (next == row->textJson.size()) {
        auto end = [callback](const std::string&) {
            if (callback) callback();
        };
        // Without a mark to set there is no request, and the callback runs directly. Otherwise end
        // goes to the request, and the text it is called with is ignored.
        if (!isRemembered) return end({});
        return NetworkManager::getRequest<TutorialEventSetRequest>(end)->beginRequest(row->flagType, row->eventId);
    }
    auto& notice = *row->textJson[next];
    std::vector<Rect> rects;
    for (auto& r : orEmpty(notice.rects)) rects.push_back({float(r->x), float(r->y), float(r->w), float(r->h)});
    // A missing list or a missing number gives 0, so short positions in the data do no harm.
    auto at = [](const List<int32_t>& place, size_t i) { return place && i < place.size() ? float(place[i]) : 0.0f; };
    CommonUI::Instance()->OpenEventTutorialNotificationDialog(
        notice.text, rects, {at(notice.textPos, 0), at(notice.textPos, 1)},
        {at(notice.ptPos, 0), at(notice.ptPos, 1), at(notice.ptPos, 2)},
        [=] { showNotices(row, next + 1, isRemembered, callback); });
}
// Images go before text when a row has both. With neither, or without the common UI, the callback
// still runs, so a chain does not stall on such a row; no mark is set in that case.
static void show(const EventTutorialEntity& row, bool isRemembered, std::function<void()> callback) {
    auto hub = CommonUI::Instance();
    if (hub && !row.imageIds.isEmpty())
        hub->OpenTutorialImageDialog(row.imageIds, TutorialFlag::EventId(isRemembered ? row.flagType : -1),
                                     isRemembered ? row.eventId : 0, callback);
    else if (hub && !row.textJson.isEmpty())
        showNotices(const_cast<EventTutorialEntity*>(&row), 0, isRemembered, std::move(callback));
    else if (callback)
        callback();
}
void EventTutorialEntity::OpenTutorial(std::function<void()> callback) const { show(*this, true, std::move(callback)); }

static void showAll(Rows rows, size_t next, std::function<void()> callbackAfter) {
    if (next < rows.size()) {
        // Taken out first, because the call below moves the whole list into the next step.
        auto row = rows[next];
        return show(*row, false, [=, rows = std::move(rows)] { showAll(rows, next + 1, callbackAfter); });
    }
    if (callbackAfter) callbackAfter();
}
// Each time the first that is still due: several may share one mark. None comes twice, also when the server didn't
// take the mark.
static void showDue(List<int32_t> events, Open openKind, EventTutorialMoment moment, Rows shown,
                    std::function<void()> callbackAfter) {
    // Searched anew at each step, because the tutorial just shown may have set a mark that others
    // share. If A and B have the same flagType, B drops out once A's mark is in the player's row.
    auto due = tutorialsOf(events, openKind, [&](auto& row) {
        return std::ranges::find(shown, &row) == shown.end() && row.isOpenCondition(moment);
    });
    if (due.empty()) return callbackAfter ? callbackAfter() : void();
    // Added before showing, so the next search leaves this row out even if its mark is still
    // unset. That is what makes the chain end.
    shown.push_back(due[0]);
    show(*due[0], true, [=] { showDue(events, openKind, moment, shown, callbackAfter); });
}

// Shows the given rows in their order, neither testing conditions nor setting marks.
void EventTutorialMaster::TutorialChainWithoutCheckStart(Rows rows, std::function<void()> callbackAfter) {
    showAll(std::move(rows), 0, std::move(callbackAfter));
}
void EventTutorialMaster::CheckTutorial(int32_t eventId, OpenType openKind, std::function<void()> callbackAfter,
                                        const Moment& moment) {
    // An eventId below 1 means all events that are open now.
    auto events = eventId < 1 ? GetOpenEventIds() : List<int32_t>{eventId};
    showDue(events, openKind, moment, {}, std::move(callbackAfter));
}

void EventTutorialMaster::ShowTutorialWithoutCheck(int32_t eventId, OpenType openKind,
                                                   std::function<void()> callbackAfter) {
    // The empty text stands for no target filter, so all rows of this event and open type are
    // shown.
    TutorialChainWithoutCheckStart(GetEventTutorialEntity(eventId, openKind, ""), std::move(callbackAfter));
}
void EventTutorialMaster::ShowTutorialWithoutCheck(int32_t eventId, OpenType openKind,
                                                   std::function<void()> callbackAfter, const Moment& moment) {
    // Conditions are tested here but the marks are not, so a tutorial seen before can show again.
    auto all = tutorialsOf({eventId}, openKind, [&](auto& row) { return row.isEnableCondition(moment); });
    if (all.empty()) return callbackAfter ? callbackAfter() : void();
    // Only the first row gets past its mark this way. The rest follow the usual chain, which skips
    // seen ones, and the first is passed on as already shown.
    show(*all[0], true, [=] { showDue({eventId}, openKind, moment, {all[0]}, callbackAfter); });
}

// Tutorials that were already seen count too. With isChkEventId, the rows with a negative eventId
// are left out, so only the event's own rows count.
bool EventTutorialMaster::IsTutorialDataExists(int32_t eventId, OpenType openKind, const Moment& moment,
                                               bool isChkEventId) {
    return !tutorialsOf({eventId}, openKind, [&](auto& row) {
                return !(isChkEventId && row.eventId < 0) && row.isEnableCondition(moment);
            }).empty();
}

// Unlike the check for existing data, this one also needs the player's mark to be unset, so it
// tells whether something new would show.
bool EventTutorialMaster::IsTutorialAvailable(int32_t eventId, OpenType openKind, const Moment& moment) {
    return !tutorialsOf({eventId}, openKind, [&](auto& row) { return row.isOpenCondition(moment); }).empty();
}

Rows EventTutorialMaster::GetEventTutorialEntity(int32_t eventId, OpenType openKind, const std::string& targetIds) {
    auto all = tutorialsOf({eventId}, openKind, [](auto&) { return true; });
    if (targetIds.empty()) return all;
    Rows meant, fallback;
    for (auto& row : all) {
        auto targets = orEmpty(row->targetIds);
        // Compared as text, not as numbers: "100,1" finds the entry "[100,1]", but not "[100, 1]".
        if (std::ranges::find(targets, "[" + targetIds + "]") != targets.end()) meant.push_back(row);
        bool namesNone = targets.isEmpty() || targets[0] == "[]";
        // Only the first row without targets is kept, and it is used just when no row names the
        // wanted ones.
        if (namesNone && fallback.empty()) fallback.push_back(row);
    }
    return meant.empty() ? fallback : meant;
}

Rows EventTutorialMaster::GetAvailableEventTutorialEntitys(int32_t eventId, const std::vector<OpenType>& openKinds,
                                                           const Moment& moment) {
    Rows open;
    for (auto kind = openKinds.begin(); kind != openKinds.end(); ++kind) {
        // Searches the part before this position and gives the position itself when the kind is
        // new. For the kinds A, B, A the last one is skipped and the rows come as those of A, then
        // of B.
        if (std::find(openKinds.begin(), kind, *kind) != kind) continue; // asked for twice
        auto due = tutorialsOf({eventId}, *kind, [&](auto& row) { return row.isOpenCondition(moment); });
        open.insert(open.end(), due.begin(), due.end());
    }
    return open;
}
}
