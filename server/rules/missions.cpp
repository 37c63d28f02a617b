/*
 * Follows the player's missions from their start to the point where they are fulfilled.
 * refreshMissions opens them and sets their counters back when a new day or week begins, countDeed
 * raises the counters, and followMissions compares them with the goals, queues banners and marks
 * what is done. The player's notes hold what was last announced, the day of the last counted
 * login, and deeds from before his missions began. A refresh has to come before the deeds of a new
 * period, since it overwrites their counters.
 */
#include "server/rules/missions.h"
#include "server/rules/conditions.h"

namespace server {
namespace {
enum Progress : int64_t { Opened = 2, Start = 3, Clear = 4, Achieved = 5 };
enum Type : int64_t { Weekly = 2, Daily = 3 };

int64_t periodOf(int64_t type, int64_t time) {
    // Day 0 was a Thursday, so adding 3 makes the weeks turn on Mondays: day 3 gives week 0 and
    // day 4 week 1. Other types give 0 at any time, so they never start again.
    constexpr int64_t fromThursdayToMonday = 3;
    auto today = dayOf(time);
    return type == Daily ? today : type == Weekly ? (today + fromThursdayToMonday) / 7 : 0;
}
int64_t progressOf(const Call& call, const Row& condition) {
    int64_t sum = 0;
    // All targets add up to one number, capped at the goal: 7 and 5 towards 10 show as 10.
    for (auto target : condition.numbers("targetIds")) sum += countOf(call.player, condition["condType"], target);
    return std::min(sum, condition["targetNum"]);
}
std::vector<Row> conditionsOf(const Call& call, const Row& mission, Progress level) {
    return call.master.all("mstEventMissionCondition",
                           {{"missionId", mission["id"]}, {"missionProgressType", int64_t(level)}});
}
bool isReached(const Call& call, const std::vector<Row>& conditions) { // by one of several ways
    return holdsAnyGroup(conditions, [&](auto& row) { return progressOf(call, row) >= row["targetNum"]; });
}
bool isRunning(const Call& call, const Row& mission) {
    // Only a mission at Start can run. One marked as Clear drops out here, and so isn't announced
    // or marked again.
    if (call.now < mission["startedAt"] || call.now > mission["endedAt"] ||
        call.player.find("userEventMission", {mission["id"]})["missionProgressType"] != Start)
        return false;
    return isReached(call, conditionsOf(call, mission, Opened)) && isReached(call, conditionsOf(call, mission, Start));
}

void announce(Call& call, const Row& mission, const Row& condition, int64_t from, int64_t to) {
    auto line = Value::dictionary({{"eventMissionId", mission["id"]},
                                   {"missionProgressType", int64_t(Clear)},
                                   {"id", condition["id"]},
                                   {"message", mission.text("name")},
                                   {"progressFrom", from},
                                   {"progressTo", to},
                                   {"condition", condition["targetNum"]},
                                   {"dispNo", mission["dispNo"]},
                                   {"banner_group", mission["bannerGroup"]}});
    // One notice carries all banners of the call, so a second line joins the first instead of
    // making a notice of its own.
    for (auto& [name, notice] : call.notices) {
        if (name == "event_mission_notify") return notice["eventMissionAnnounce"].items().push_back(line);
    }
    call.notices.emplace_back("event_mission_notify",
                              Value::dictionary({{"eventMissionAnnounce", Value::array({line})}}));
}

// One battle brings half a dozen missions further. Halfway and the end are worth a banner each, not every step.
bool isNews(int64_t told, int64_t now, int64_t target) {
    // With a goal of 10, going from 0 to 4 is no news, but to 5 is. From 5, nothing more is told
    // until 10.
    return now >= target || (told * 2 < target && now * 2 >= target);
}

// What was told last stands in the notes, by condition.
std::string noteOf(const Row& condition) { return "mission " + std::to_string(condition["id"]); }
constexpr const char* LoginNote = "login counted for missions";
bool isLoginCounted(Call& call) { return call.player.notes()[LoginNote] == periodOf(Daily, call.now); }

// Whoever is still led through the prologue has no missions yet. What he does there is noted by its day, and counts
// once they begin.
bool hasMissions(const Call& call) {
    return call.player.find("userQuest", {call.master.constant("TUTORIAL_QUEST_ID4")})["clearNum"] > 0;
}
std::string earlyNoteOf(int64_t detailId) { return "before missions " + std::to_string(detailId); }
void noteEarlyDeed(Call& call, int64_t detailId, int64_t num) {
    // The note maps days to numbers, so that the count can later be cut to the right period. The
    // number is added to a copy, which then replaces the note as a whole.
    Row noted(call.player.notes().value(earlyNoteOf(detailId)));
    auto days = noted ? noted.copy() : Row::of({});
    days.add(std::to_string(dayOf(call.now)), num);
    call.player.notes().set(earlyNoteOf(detailId), days.whole());
}
int64_t takeEarlyDeeds(Call& call, int64_t detailId, int64_t missionType) {
    Row noted(call.player.notes().value(earlyNoteOf(detailId)));
    if (!noted) return 0;
    // The note goes at once, so its deeds can't be counted twice. Those from a past period are
    // dropped with it.
    call.player.notes().set(earlyNoteOf(detailId), nullptr);
    int64_t done = 0;
    // A daily mission takes only what was done today, a weekly one what was done since Monday, and
    // one of another type all of it.
    for (auto& [day, num] : noted.whole().members())
        if (periodOf(missionType, toNumber(Value(day)) * 86400) == periodOf(missionType, call.now))
            done += toNumber(num);
    return done;
}

// Whether one of the missions that a detail counts for has begun and isn't over.
bool isCounted(const Call& call, const Row& detail) {
    return std::ranges::any_of(
        call.master.all("mstEventMissionCondition", {{"missionTargetId", detail["missionTargetId"]}}), [&](auto& row) {
            // The shared missionTargetId isn't enough: the condition must also list this very
            // detail.
            auto mission = call.master.find("mstEventMission", row["missionId"]);
            return std::ranges::count(row.numbers("targetIds"), detail["id"]) && mission["startedAt"] <= call.now &&
                   call.now <= mission["endedAt"];
        });
}
}

void refreshMissions(Call& call) {
    if (!hasMissions(call)) return;
    for (auto& mission : call.master.rows("mstEventMission")) {
        if (call.now < mission["startedAt"] || call.now > mission["endedAt"]) continue;
        auto known = call.player.find("userEventMission", {mission["id"]});
        auto type = mission["type"];
        // A mission started in the current day or week is left alone, so calling this often
        // doesn't wipe the counters.
        if (known && periodOf(type, known["createdAt"]) == periodOf(type, call.now)) continue;
        auto row = call.player.edit("userEventMission", {mission["id"]});
        row.set("missionTargetId", mission["missionTargetId"]);
        row.set("missionProgressType", int64_t(Start));
        row.set("createdAt", call.now);
        row.set("updatedAt", call.now);
        for (auto& condition : call.master.all("mstEventMissionCondition", {{"missionId", mission["id"]}})) {
            constexpr int64_t detail = 22;
            if (condition["condType"] != detail) { // part of a way that he has gone before is no news
                // What he has already is noted as told, so only further progress can bring a
                // banner. A goal that is reached from the start gets no such note, and
                // followMissions can still announce it.
                auto now = condition["missionProgressType"] == Clear ? progressOf(call, condition) : 0;
                if (now < condition["targetNum"]) call.player.notes().set(noteOf(condition), now);
                continue;
            }
            // Conditions of this kind rest on counters of their own, which must be set back for
            // the new period. What was done early goes in as their first value.
            for (auto id : condition.numbers("targetIds")) {
                auto detail = call.master.find("mstEventMissionConditionDetail", id);
                auto done = takeEarlyDeeds(call, id, type);
                // countLogin counts once a day and would not do so again after the reset, so a
                // login already counted today is put back as 1.
                if (detail["missionCondType"] == deed::Login) done = isLoginCounted(call);
                // A counter that doesn't exist yet needs no zero. One that does is set back below.
                if (!done && !call.player.find("userEventMissionConditionDetail", {id})) continue;
                auto count = call.player.edit("userEventMissionConditionDetail", {id});
                count.set("missionTargetId", detail["missionTargetId"]);
                count.set("progressNum", done);
            }
            // Without this, the number told in the last period would hold back the banners of the
            // new one.
            call.player.notes().set(noteOf(condition), 0);
        }
    }
}

void countDeed(Call& call, deed::Kind kind, int64_t num, int64_t target, int64_t eventId) {
    bool isEarly = !hasMissions(call);
    if (isEarly && kind == deed::Summoned) return; // the first one is the guide's: missions ask for one more
    for (auto& detail : call.master.all("mstEventMissionConditionDetail", {{"missionCondType", kind}})) {
        auto targets = detail.numbers("targetIds");
        // An empty list of targets lets any target count, and the list of events works the same
        // way.
        if (!targets.empty() && !std::ranges::count(targets, target)) continue;
        auto events = detail.numbers("targetEventIds");
        if ((!events.empty() && !std::ranges::count(events, eventId)) || !isCounted(call, detail)) continue;
        // The filters above apply to early deeds too, so only what a mission now running asks for
        // is noted.
        if (isEarly) {
            noteEarlyDeed(call, detail["id"], num);
            continue;
        }
        auto count = call.player.edit("userEventMissionConditionDetail", {detail["id"]});
        count.set("missionTargetId", detail["missionTargetId"]);
        count.add("progressNum", num);
    }
}

void countLogin(Call& call) {
    // The note holds the number of the day, so further sign-ins on the same day change nothing.
    if (isLoginCounted(call)) return;
    countDeed(call, deed::Login);
    call.player.notes().set(LoginNote, periodOf(Daily, call.now));
}

void followMissions(Call& call) {
    for (auto& mission : call.master.rows("mstEventMission")) {
        if (!isRunning(call, mission)) continue;
        auto conditions = conditionsOf(call, mission, Clear);
        for (auto& condition : conditions) {
            auto& notes = call.player.notes();
            auto told = notes[noteOf(condition)], now = progressOf(call, condition);
            // Progress that is no news leaves the note as it was. The next banner then spans the
            // whole way since the last one, such as from 0 to 5 and not from 4 to 5.
            if (now <= told || !isNews(told, now, condition["targetNum"])) continue;
            announce(call, mission, condition, told, now);
            notes.set(noteOf(condition), now);
        }
        // Judged apart from the banners, and after them, since the mark set below takes the
        // mission out of the next run.
        if (!isReached(call, conditions)) continue;
        auto row = call.player.edit("userEventMission", {mission["id"]});
        row.set("missionProgressType", int64_t(Clear));
        row.set("updatedAt", call.now);
    }
}
}
