/*
 * Works out from the battles of each quest what the tables say about them: which enemies a quest
 * page lists, how many things can be found, how a stage opens and who is lent to the player. The
 * waves of each phase come from a battle file or, failing that, from the phase's own columns. They
 * are checked and used phase by phase, then gathered by quest, and only then are the quest pages
 * made from them. Rows go straight into the caller's tables, and what contradicts the battles ends
 * in a SourceError.
 */
#include "content/samples/builder/encounters.h"
#include <algorithm>
#include <set>

namespace samples {
namespace {
using Numbers = std::set<int64_t>;
// True once one number stands in both. An empty list on either side meets nothing, and missionsFor
// relies on that.
bool meet(const std::vector<int64_t>& some, const auto& others) {
    return std::ranges::any_of(some, [&](auto number) { return std::ranges::count(others, number) > 0; });
}

class Encounters {
public:
    // The three tables made here must come in empty, so a single row in one of them stops
    // everything. Either JSON file may be absent: then nobody drops what his kind would, or ranks
    // change no strength.
    Encounters(Sources& tables, const std::filesystem::path& world) : tables_(tables), battles_(world / "battles") {
        for (auto table : {"mstViewQuestInfo", "mstViewEnemy", "mstViewQuestEnemyInfo"})
            for (auto& [file, row] : tables_[table]) throw SourceError(file, row.line, "this follows from the battle");
        if (auto drops = world / "drops.json"; std::filesystem::exists(drops)) drops_ = readJson(drops);
        if (auto ranks = world / "ranks.json"; std::filesystem::exists(ranks)) ranks_ = readJson(ranks);
        // These point into the rows of mstSvt, so that table must not grow or be reordered while
        // this object lives. Of two rows with the same id the later one counts.
        for (auto& source : tables_["mstSvt"]) kinds_[source.row.number("id")] = &source.row;
    }
    // All phases have to be through before the first quest is told, because a quest's page covers
    // the enemies of all its phases together.
    void tell() {
        for (auto& phase : tables_["mstQuestPhase"]) {
            auto waves = wavesOf(phase);
            checkClasses(phase, waves);
            announce(phase, waves);
            tellLent(phase);
            auto& known = met_[phase.row.number("questId")];
            known.insert(known.end(), waves.begin(), waves.end());
        }
        constexpr int64_t noBattle = 2, closes = 1; // once it is won
        for (auto& quest : tables_["mstQuest"]) {
            // The flag is a set of bits: 2 and 3 both mean no battle, 1 does not.
            bool hasPage = !(quest.row.number("flag") & noBattle) && quest.row.number("afterClear") != closes;
            if (hasPage && !met_[quest.row.number("id")].empty()) tellEnemies(quest), tellFindings(quest);
        }
    }

private:
    using Wave = std::vector<Json>;
    std::filesystem::path fileOf(int64_t questId) const { return battles_ / (std::to_string(questId) + ".json"); }
    // A phase written in the battle file wins, even with no waves in it. Otherwise encountSvtIds
    // is spread over waves, and a phase with neither has none.
    std::vector<Wave> wavesOf(const Source& phase) const {
        auto questId = phase.row.number("questId"), number = phase.row.number("phase");
        std::vector<Wave> waves;
        auto file = fileOf(questId);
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
        // A hunted beast stands alone in a single wave, however many stages the phase has.
        if (auto name = nameOfBeast(questId)) return {{object({{"svtId", met->items[0]}, {"name", *name}})}};
        auto stages = std::ranges::count_if(tables_["mstStage"], [&](auto& stage) {
            return stage.row.number("questId") == questId && stage.row.number("questPhase") == number;
        });
        // Without a stage there is still one wave. Each wave starts one further in the list and
        // wraps around: ids 5, 6 over two stages give 5, 6, 5 and then 6, 5, 6.
        for (size_t wave = 0; wave < std::max<size_t>(size_t(stages), 1); ++wave) {
            auto& line = waves.emplace_back();
            for (size_t i = 0; i < 3; ++i)
                line.push_back(object({{"svtId", met->items[(wave + i) % met->items.size()]}}));
        }
        return waves;
    }
    // Goes from the quest to its release of type 27, whose targetId and value are the eventId and
    // day of a row in mstEventRaid. Null means that this is no such hunt. The name still belongs
    // to the table.
    const Json* nameOfBeast(int64_t questId) const { // that all players hunt there, as their event calls it
        constexpr int64_t whileBeastStands = 27;
        for (auto& [file, release] : tables_["mstQuestRelease"]) {
            if (release.number("questId") != questId || release.number("type") != whileBeastStands) continue;
            for (auto& [of, beast] : tables_["mstEventRaid"])
                if (beast.number("eventId") == release.number("targetId") &&
                    beast.number("day") == release.number("value"))
                    return beast.find("name");
        }
        return nullptr;
    }
    // The board and the list of supports go by these.
    void checkClasses(const Source& phase, const std::vector<Wave>& waves) const {
        // What classIds says must hold every class shown plainly and none that doesn't come. With
        // 1 and 3 plain and 7 hidden, both 1, 3 and 1, 3, 7 pass, but 1 alone or 1, 3, 9 fails. A
        // phase without the column isn't checked.
        Numbers plain, all; // whom a battle hides may stay a surprise
        for (auto& wave : waves)
            for (auto& enemy : wave) {
                auto sort = kindOf(enemy).number("classId");
                all.insert(sort);
                if (enemy.number("displayType", 1) == 1) plain.insert(sort);
            }
        auto column = phase.row.find("classIds");
        auto list = phase.row.numbers("classIds");
        // As a set it is sorted, which std::ranges::includes needs, and the order in the row
        // doesn't matter.
        Numbers told(list.begin(), list.end());
        if (column && !(std::ranges::includes(all, told) && std::ranges::includes(told, plain)))
            throw SourceError(phase.file, column->line, "others come than classIds says");
    }
    void announce(const Source& phase, const std::vector<Wave>& waves) {
        enum Banner : int64_t { Battle = 1, LastBattle = 4 };
        // Only a leader in the last wave counts. Waves made from encountSvtIds carry no rank, so
        // they never lead to LastBattle.
        bool isLed = !waves.empty() && std::ranges::any_of(waves.back(), [](auto& enemy) {
            auto rank = enemy.find("rank");
            return rank && rank->text == "leader";
        });
        for (auto& [file, stage] : tables_["mstStage"]) {
            if (stage.number("questId") != phase.row.number("questId") ||
                stage.number("questPhase") != phase.row.number("phase"))
                continue;
            // With three waves and a leader in the third, stages 1 and 2 get Battle and stage 3
            // gets LastBattle.
            bool isLast = stage.number("wave") == int64_t(waves.size());
            stage.add("startEffectId", whole(isLed && isLast ? LastBattle : Battle));
        }
    }
    // Whoever is to fight in place of the player's own stands in the party that he confirms, too, and as strong.
    void tellLent(const Source& phase) {
        auto questId = phase.row.number("questId");
        auto file = fileOf(questId);
        // For any other phase the battle stays empty, so no party is found and the loop below
        // doesn't run.
        auto battle = phase.row.number("isNpcOnly") && std::filesystem::exists(file) ? readJson(file) : Json();
        auto party = battle.find("party");
        for (size_t i = 0; party && i < party->items.size(); ++i) {
            auto& one = party->items[i];
            // Quest 1001 gives its second fighter the id 10012. Up to ten places fit before the
            // ids run into those of quest 1002.
            auto place = int64_t(i) + 1, id = questId * 10 + place, svtId = one.number("svtId");
            Json::Members columns{{"id", whole(id)},
                                  {"svtId", whole(svtId)},
                                  {"name", quoted("NONE")},
                                  {"lv", whole(one.number("lv"))},
                                  {"limitCount", whole(one.number("limitCount"))},
                                  {"hp", whole(strengthOf(file, one, "hp"))},
                                  {"atk", whole(strengthOf(file, one, "atk"))},
                                  {"treasureDeviceId", whole(one.number("treasureDeviceId", svtId * 10 + 1))},
                                  {"treasureDeviceLv", whole(1)}};
            for (int64_t slot = 1; slot <= 3; ++slot) {
                auto skill = "skillId" + std::to_string(slot);
                // Unless the party says otherwise, skills are numbered after their owner: 100300
                // has 1003001 to 1003003.
                columns.emplace_back(skill, whole(one.number(skill, svtId * 10 + slot)));
                columns.emplace_back("skillLv" + std::to_string(slot), whole(1));
            }
            add("npcSvtFollower", phase, std::move(columns));
            // The same id ties this row to the one above through leaderSvtId. The negative
            // priority falls with each place: -1, -2, -3.
            add("npcFollower", phase,
                {{"id", whole(id)},
                 {"questId", whole(questId)},
                 {"questPhase", whole(phase.row.number("phase"))},
                 {"priority", whole(-place)},
                 {"leaderSvtId", whole(id)},
                 {"npcScript", object({{"eventDeckIndex", whole(place)}})}});
        }
    }
    // A straight line from Base at level 0 to Max at level 100, then the percentage of the rank.
    // From 1000 to 11000, level 50 gives 6000, and a rank of 150 makes it 9000. Fractions are
    // dropped after each division, so multiplying comes first. No rank, or one that ranks.json
    // lacks, leaves the value as it is.
    int64_t strengthOf(const std::filesystem::path& file, const Json& one, const std::string& column) const {
        constexpr int64_t lastLevel = 100, all = 100; // percent
        auto rank = one.find("rank") ? ranks_.find(one.find("rank")->text) : nullptr;
        for (auto& [source, row] : tables_["mstSvtLimit"]) {
            if (row.number("svtId") != one.number("svtId") || row.number("limitCount") != one.number("limitCount"))
                continue;
            auto first = row.number(column + "Base"), last = row.number(column + "Max");
            auto usual = first + one.number("lv") * (last - first) / lastLevel;
            return usual * (rank ? rank->number(column) : all) / all;
        }
        throw SourceError(file, one.line, "nobody knows him");
    }
    // Somebody without a row in mstSvt gets an empty one, which is static so that the reference
    // stays valid.
    const Json& kindOf(const Json& enemy) const {
        static const Json nobody;
        auto found = kinds_.find(enemy.number("svtId"));
        return found == kinds_.end() ? nobody : *found->second;
    }

    void tellEnemies(const Source& quest) {
        auto questId = quest.row.number("id");
        std::set<std::pair<int64_t, std::string>> told;
        for (auto& wave : met_[questId]) {
            for (auto& enemy : wave) {
                auto svtId = enemy.number("svtId"), display = enemy.number("displayType", 1);
                auto name = enemy.find("name") ? enemy.find("name")->text : "NONE"; // as in battle
                // One kind under two names gets two rows, the same name twice only one. The first
                // to appear decides how he is shown.
                if (!told.emplace(svtId, name).second) continue;
                constexpr int64_t iconsOf = 10; // one whom the battle doesn't show plainly has none
                std::vector<Json> missions;
                for (auto id : missionsFor(questId, enemy)) missions.push_back(whole(id));
                add("mstViewEnemy", quest,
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
        // Since enemyId was the size of this set after each new entry, the ids run from 1 to this
        // number without gaps.
        add("mstViewQuestEnemyInfo", quest, {{"questId", whole(questId)}, {"enemyNum", whole(int64_t(told.size()))}});
    }
    // The new row takes file and line of the row it follows from, so that a later error can point
    // there. Pushing may move the rows of that table, so never add to one that is being looped
    // over or that kinds_ points into.
    void add(const char* table, const Source& quest, Json::Members columns) {
        tables_[table].push_back({quest.file, object(std::move(columns), quest.row.line)});
    }

    // Those of the quest's event that count him. What counts enemies everywhere is marked nowhere.
    Numbers missionsFor(int64_t questId, const Json& enemy) const {
        // Three steps, each feeding the next: the events of the quest, the condition details that
        // count this enemy in one of them, and the missions whose conditions name those details.
        constexpr int64_t ofEvent = 1, defeated = 1, withTrait = 2, counts = 22;
        Numbers events, counting, missions;
        for (auto& [file, row] : tables_["mstQuestGroup"])
            if (row.number("questId") == questId && row.number("type") == ofEvent) events.insert(row.number("groupId"));
        for (auto& [file, row] : tables_["mstEventMissionConditionDetail"]) {
            auto kind = row.number("missionCondType");
            auto wanted = row.numbers("targetIds");
            auto his = kind == withTrait ? kindOf(enemy).numbers("individuality") : std::vector{enemy.number("svtId")};
            // The two lists treat emptiness differently: no targetIds means that anybody counts,
            // no targetEventIds that the detail is passed over.
            if ((kind == defeated || kind == withTrait) && meet(row.numbers("targetEventIds"), events) &&
                (wanted.empty() || meet(wanted, his)))
                counting.insert(row.number("id"));
        }
        for (auto& [file, row] : tables_["mstEventMissionCondition"])
            if (row.number("condType") == counts && meet(row.numbers("targetIds"), counting))
                missions.insert(row.number("missionId"));
        return missions;
    }

    // Who carries nothing of his own has what his kind has, and the last of a wave what the quest adds.
    void tellFindings(const Source& quest) {
        constexpr int64_t card = 1, item = 2;
        // Sets by type, so what several enemies drop counts once: item 7 from three of them adds 1
        // to dropItemNum.
        std::map<int64_t, Numbers> found;
        auto take = [&](const Json* drops) {
            if (drops)
                for (auto& drop : drops->items) found[drop.number("type")].insert(drop.number("objectId"));
        };
        for (auto& wave : met_[quest.row.number("id")]) {
            for (auto& enemy : wave) {
                auto own = enemy.find("drops");
                // A list of his own replaces that of his kind even when it is empty, and then the
                // quest adds nothing through him either.
                take(own ? own : drops_.find(std::to_string(enemy.number("svtId"))));
                // Compares addresses, because two enemies of a wave can be alike in all columns.
                // Both loops must therefore go by reference.
                if (!own && &enemy == &wave.back()) take(drops_.find(std::to_string(quest.row.number("id"))));
            }
        }
        add("mstViewQuestInfo", quest,
            {{"questId", whole(quest.row.number("id"))},
             {"dropSvtNum", whole(int64_t(found[card].size()))},
             {"dropItemNum", whole(int64_t(found[item].size()))}});
    }

    Sources& tables_;
    std::filesystem::path battles_;
    // drops_ is keyed by the id of an enemy or a quest, ranks_ by the name of a rank, with a
    // percentage for hp and for atk.
    Json drops_, ranks_;
    std::map<int64_t, const Json*> kinds_;
    // The waves of all phases one after another, in the order of mstQuestPhase.
    std::map<int64_t, std::vector<Wave>> met_; // by quest
};
}

// Changes the tables in place and is meant to run once: a second call would take the rows made by
// the first for written ones and throw.
void tellEncounters(Sources& tables, const std::filesystem::path& world) { Encounters(tables, world).tell(); }
}
