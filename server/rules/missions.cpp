#include "server/rules/missions.h"

namespace server {
namespace {
enum Progress : int64_t { Start = 3, Clear = 4, Achieved = 5 };
enum Type : int64_t { Weekly = 2, Daily = 3 };
constexpr int64_t QuestClear = 1; // the condition kind of a quest that was won

int64_t periodOf(int64_t type, int64_t time) {
    constexpr int64_t day = 86400, zone = 8 * 3600, fromThursdayToMonday = 3;
    auto today = (time + zone) / day;
    return type == Daily ? today : type == Weekly ? (today + fromThursdayToMonday) / 7 : 0;
}
void announce(Call& call, const Row& mission, int64_t from, int64_t to, int64_t target) {
    auto line = Value::dictionary({{"eventMissionId", mission["id"]},
                                   {"missionProgressType", to >= target ? Clear : Start},
                                   {"id", mission["id"]},
                                   {"message", mission.text("name")},
                                   {"progressFrom", from},
                                   {"progressTo", to},
                                   {"condition", target},
                                   {"dispNo", mission["dispNo"]},
                                   {"banner_group", mission["bannerGroup"]}});
    for (auto& [name, notice] : call.notices) {
        if (name == "event_mission_notify") return notice["eventMissionAnnounce"].items().push_back(line);
    }
    call.notices.emplace_back("event_mission_notify",
                              Value::dictionary({{"eventMissionAnnounce", Value::array({line})}}));
}
}

void refreshMissions(Call& call) {
    for (auto& mission : call.master.rows("mstEventMission")) {
        if (call.now < mission["startedAt"] || (mission["endedAt"] && call.now > mission["endedAt"])) continue;
        auto known = call.player.find("userEventMission", {mission["id"]});
        auto type = mission["type"];
        if (known && periodOf(type, known["createdAt"]) == periodOf(type, call.now)) continue;
        auto row = call.player.edit("userEventMission", {mission["id"]});
        row.set("missionTargetId", mission["missionTargetId"]);
        row.set("missionProgressType", int64_t(Start));
        row.set("createdAt", call.now);
        row.set("updatedAt", call.now);
        for (auto& condition : call.master.all("mstEventMissionCondition", {{"missionId", mission["id"]}}))
            call.player.remove("userEventMissionConditionDetail", {condition["id"]});
    }
}

void countQuest(Call& call, int64_t questId) {
    refreshMissions(call);
    for (auto& condition : call.master.all("mstEventMissionCondition", {{"missionProgressType", int64_t(Clear)}})) {
        auto mission = call.master.find("mstEventMission", condition["missionId"]);
        auto quests = condition.numbers("targetIds");
        bool isMeant = quests.empty() || quests[0] == 0 || std::ranges::count(quests, questId);
        bool isRunning = call.player.find("userEventMission", {mission["id"]})["missionProgressType"] == Start;
        if (condition["condType"] != QuestClear || !isMeant || !isRunning) continue;
        auto count = call.player.edit("userEventMissionConditionDetail", {condition["id"]});
        count.set("missionTargetId", mission["missionTargetId"]);
        count.add("progressNum", 1);
        auto done = count["progressNum"], target = std::max<int64_t>(condition["targetNum"], 1);
        announce(call, mission, done - 1, std::min(done, target), target);
        if (done < target) continue;
        auto row = call.player.edit("userEventMission", {mission["id"]});
        row.set("missionProgressType", int64_t(Clear));
        row.set("updatedAt", call.now);
    }
}
}
