#include "content/samples/builder/encounters.h"
#include <algorithm>
#include <set>

namespace samples {
namespace {
using Numbers = std::set<int64_t>;
Numbers numbersIn(const Json& row, std::string_view column) {
    Numbers all;
    if (auto list = row.find(column))
        for (auto& item : list->items) all.insert(item.whole);
    return all;
}
bool meet(const Numbers& some, const Numbers& others) {
    return std::ranges::any_of(some, [&](auto number) { return others.contains(number); });
}

class Encounters {
public:
    Encounters(Sources& tables, const std::filesystem::path& world) : tables_(tables), battles_(world / "battles") {
        for (auto table : {"mstViewEnemy", "mstViewQuestEnemyInfo"})
            for (auto& [file, row] : tables_[table]) throw SourceError(file, row.line, "this follows from the battle");
        if (auto drops = world / "drops.json"; std::filesystem::exists(drops)) drops_ = readJson(drops);
        for (auto& source : tables_["mstSvt"]) kinds_[source.row.number("id")] = &source.row;
    }
    void tell() {
        for (auto& phase : tables_["mstQuestPhase"]) {
            auto waves = wavesOf(phase);
            checkClasses(phase, waves);
            auto& known = met_[phase.row.number("questId")];
            known.insert(known.end(), waves.begin(), waves.end());
        }
        for (auto& page : tables_["mstViewQuestInfo"]) tellEnemies(page), tellFindings(page);
    }

private:
    using Wave = std::vector<Json>;
    std::vector<Wave> wavesOf(const Source& phase) const {
        auto questId = phase.row.number("questId"), number = phase.row.number("phase");
        std::vector<Wave> waves;
        auto file = battles_ / (std::to_string(questId) + ".json");
        auto battle = std::filesystem::exists(file) ? readJson(file) : Json();
        if (auto told = battle.find(std::to_string(number))) {
            for (auto& wave : told->items) waves.push_back(wave.items);
            for (auto& wave : waves)
                for (auto& enemy : wave)
                    if (!kinds_.contains(enemy.number("svtId")))
                        throw SourceError(file, enemy.line, "nobody knows him");
            return waves;
        }
        auto met = phase.row.find("encountSvtIds");
        if (!met || met->items.empty()) return waves;
        auto stages = std::ranges::count_if(tables_["mstStage"], [&](auto& stage) {
            return stage.row.number("questId") == questId && stage.row.number("questPhase") == number;
        });
        for (size_t wave = 0; wave < std::max<size_t>(size_t(stages), 1); ++wave) {
            auto& line = waves.emplace_back();
            for (size_t i = 0; i < 3; ++i)
                line.push_back(object({{"svtId", met->items[(wave + i) % met->items.size()]}}));
        }
        return waves;
    }
    // The board and the list of supports go by these.
    void checkClasses(const Source& phase, const std::vector<Wave>& waves) const {
        Numbers come;
        for (auto& wave : waves)
            for (auto& enemy : wave) come.insert(kindOf(enemy).number("classId"));
        auto told = phase.row.find("classIds");
        if (told && numbersIn(phase.row, "classIds") != come)
            throw SourceError(phase.file, told->line, "others come than classIds says");
    }
    const Json& kindOf(const Json& enemy) const {
        static const Json nobody;
        auto found = kinds_.find(enemy.number("svtId"));
        return found == kinds_.end() ? nobody : *found->second;
    }

    void tellEnemies(const Source& page) {
        auto questId = page.row.number("questId");
        std::set<std::pair<int64_t, std::string>> told;
        for (auto& wave : met_[questId]) {
            for (auto& enemy : wave) {
                auto svtId = enemy.number("svtId"), display = enemy.number("displayType", 1);
                auto name = enemy.find("name") ? enemy.find("name")->text : "NONE"; // as in battle
                if (!told.emplace(svtId, name).second) continue;
                constexpr int64_t iconsOf = 10; // one whom the battle doesn't show plainly has none
                std::vector<Json> missions;
                for (auto id : missionsFor(questId, enemy)) missions.push_back(whole(id));
                add("mstViewEnemy", page,
                    {{"questId", whole(questId)},
                     {"enemyId", whole(int64_t(told.size()))},
                     {"svtId", whole(svtId)},
                     {"classId", whole(kindOf(enemy).number("classId"))},
                     {"name", quoted(name)},
                     {"iconId", whole(display == 1 ? iconsOf * svtId : 0)},
                     {"displayType", whole(display)},
                     {"missionIds", list(missions)}});
            }
        }
        if (told.empty()) throw SourceError(page.file, page.row.line, "nobody is met in this quest");
        add("mstViewQuestEnemyInfo", page, {{"questId", whole(questId)}, {"enemyNum", whole(int64_t(told.size()))}});
    }
    void add(const char* table, const Source& page, Json::Members columns) {
        tables_[table].push_back({page.file, object(std::move(columns), page.row.line)});
    }

    // Those of the quest's event that count him. What counts enemies everywhere is marked nowhere.
    Numbers missionsFor(int64_t questId, const Json& enemy) const {
        constexpr int64_t ofEvent = 1, defeated = 1, withTrait = 2, counts = 22;
        Numbers events, counting, missions;
        for (auto& [file, row] : tables_["mstQuestGroup"])
            if (row.number("questId") == questId && row.number("type") == ofEvent) events.insert(row.number("groupId"));
        for (auto& [file, row] : tables_["mstEventMissionConditionDetail"]) {
            auto kind = row.number("missionCondType");
            auto wanted = numbersIn(row, "targetIds");
            auto his = kind == withTrait ? numbersIn(kindOf(enemy), "individuality") : Numbers{enemy.number("svtId")};
            if ((kind == defeated || kind == withTrait) && meet(events, numbersIn(row, "targetEventIds")) &&
                (wanted.empty() || meet(wanted, his)))
                counting.insert(row.number("id"));
        }
        for (auto& [file, row] : tables_["mstEventMissionCondition"])
            if (row.number("condType") == counts && meet(counting, numbersIn(row, "targetIds")))
                missions.insert(row.number("missionId"));
        return missions;
    }

    // Who carries nothing of his own has what his kind has, and the last of a wave what the quest adds.
    void tellFindings(Source& page) {
        constexpr int64_t card = 1, item = 2;
        std::map<int64_t, Numbers> found;
        auto take = [&](const Json* drops) {
            if (drops)
                for (auto& drop : drops->items) found[drop.number("type")].insert(drop.number("objectId"));
        };
        for (auto& wave : met_[page.row.number("questId")]) {
            for (auto& enemy : wave) {
                auto own = enemy.find("drops");
                take(own ? own : drops_.find(std::to_string(enemy.number("svtId"))));
                if (!own && &enemy == &wave.back()) take(drops_.find(std::to_string(page.row.number("questId"))));
            }
        }
        for (auto [column, type] : {std::pair("dropSvtNum", card), {"dropItemNum", item}}) {
            if (auto told = page.row.find(column))
                throw SourceError(page.file, told->line, "this follows from the battle");
            page.row.add(column, whole(int64_t(found[type].size())));
        }
    }

    Sources& tables_;
    std::filesystem::path battles_;
    Json drops_;
    std::map<int64_t, const Json*> kinds_;
    std::map<int64_t, std::vector<Wave>> met_; // by quest
};
}

void tellEncounters(Sources& tables, const std::filesystem::path& world) { Encounters(tables, world).tell(); }
}
