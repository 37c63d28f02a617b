#include "content/samples/builder/companions.h"
#include "game/common/kinds/svt_type.h"
#include <algorithm>
#include <sstream>

namespace samples {
namespace {
using Meanings = std::map<std::string, int64_t>;
const Meanings stars{{"一星", 1}, {"二星", 2}, {"三星", 3}, {"四星", 4}, {"五星", 5}};
enum Leaning : int64_t { Fierce = -1, Balanced, Tough };
const Meanings leanings{{"猛烈", Fierce}, {"均衡", Balanced}, {"強韌", Tough}};

// ---- the rules
// Companions can be compared in one's head: everybody begins with what twenty levels bring, and each further one brings
// the same again. Five HP are as good as one of attack, so a leaning moves some from one to the other; and whose class
// strikes harder has less to lose, or nobody would lead the rest.
struct Strength {
    int64_t hp = 0, atk = 0;
};
Strength levelOf(int64_t rarity, int64_t classRate, int64_t leaning) {
    return {50 + 10 * rarity + 20 * leaning + (1000 - classRate) / 20, 10 + 2 * rarity - 4 * leaning};
}
constexpr int64_t FirstLevels = 20, LastLevel = 100;
// Forty levels for everybody, fifteen more with each ascension: stars say what a level brings, not how far one gets.
constexpr int64_t FirstCap = 40, MoreLevels = 15, LastStage = 4;
// Equipment adds a fifth of what a companion with as many stars has, to one side or half to each.
constexpr int64_t Worn = 5, EquipmentsCap = 20;
// Enemies begin weaker than a companion and outgrow him: levels alone don't lead through the chapter.
constexpr Strength EnemyFirst{1000, 200}, EnemyLast{11000, 4200};
// A party of stars costs more than it brings: two for each star of a companion, one for each that he wears.
constexpr int64_t CompanionsCost = 2, EquipmentsCost = 1;
constexpr int64_t CompanionsPrice = 1000, EquipmentsPrice = 200; // for each star

Json numbers(std::initializer_list<int64_t> all) {
    std::vector<Json> items;
    for (auto number : all) items.push_back(whole(number));
    return list(std::move(items));
}

class Grower {
public:
    explicit Grower(Sources& tables) : tables_(tables) {
        for (auto& [file, row] : tables["mstClass"])
            if (auto name = row.find("name")) classes_[name->text] = &row;
    }
    void grow() {
        findQuests();
        for (auto& source : tables_["mstSvt"]) {
            source_ = &source;
            auto& row = source.row;
            if (auto told = row.take("companion"); told.kind == Json::Text) growCompanion(row, split(told, 3));
            if (auto told = row.take("equipment"); told.kind == Json::Text) growEquipment(row, split(told, 2));
            if (auto told = row.take("enemy"); told.kind == Json::Text) growEnemy(row, split(told, 2));
        }
        for (auto& [file, row] : tables_["npcSvtFollower"]) {
            auto grown = companionsGrowth_.find(row.number("svtId"));
            if (grown == companionsGrowth_.end()) continue;
            auto [first, last] = grown->second;
            auto way = wayAt(row.number("lv"));
            row.add({{"hp", whole(first.hp + way * (last.hp - first.hp) / 1000)},
                     {"atk", whole(first.atk + way * (last.atk - first.atk) / 1000)}});
        }
    }

private:
    // His files name the quests that tell of him, and those that make him stronger.
    void findQuests() {
        constexpr int64_t looks = 10; // a face's number ends with one
        auto note = [this](int64_t companion, int64_t quest) {
            auto& known = quests_[companion];
            if (quest && !std::ranges::count(known, quest, &Json::whole)) known.push_back(whole(quest));
        };
        for (auto& [file, quest] : tables_["mstQuest"]) note(quest.number("charaIconId") / looks, quest.number("id"));
        for (auto table : {"mstSvtSkill", "mstSvtTreasureDevice"})
            for (auto& [file, row] : tables_[table]) note(row.number("svtId"), row.number("condQuestId"));
    }
    // How far a level is on the way to the hundredth, in thousandths, as mstSvtExp has it.
    static int64_t wayAt(int64_t level) { return level > 1 ? level * 1000 / LastLevel : 0; }
    std::vector<std::string> split(const Json& told, size_t count) const {
        std::istringstream text(told.text);
        std::vector<std::string> all;
        for (std::string word; text >> word;) all.push_back(word);
        if (all.size() != count) fail(std::to_string(count) + " words are wanted here");
        return all;
    }
    [[noreturn]] void fail(const std::string& what) const { throw SourceError(source_->file, source_->row.line, what); }
    int64_t meaningOf(const std::string& word, const Meanings& known) const {
        auto found = known.find(word);
        if (found == known.end()) fail("nobody knows what " + word + " is");
        return found->second;
    }
    const Json& classOf(const std::string& name) const {
        auto found = classes_.find(name);
        if (found == classes_.end()) fail("there is no class " + name);
        return *found->second;
    }

    // What all kinds have.
    using Type = game::SvtType::Type;
    void complete(Json& row, Type type, int64_t classId) {
        auto id = row.number("id");
        auto name = row.find("name") ? row.find("name")->text : "";
        row.add({{"baseSvtId", whole(id)},
                 {"type", whole(int64_t(type))},
                 {"classId", whole(classId)},
                 {"ruby", quoted(name)},
                 {"battleName", quoted(name)},
                 {"genderType", whole(3)},
                 {"script", {.kind = Json::Object}}});
    }
    void addRow(const char* table, Json::Members columns) {
        tables_[table].push_back({source_->file, object(std::move(columns), source_->row.line)});
    }
    struct Stage {
        int64_t number, rarity, cap;
        Strength first, last;
    };
    void addStage(int64_t id, const Stage& stage, const Json::Members& more = {}) {
        Json::Members columns{{"svtId", whole(id)},
                              {"limitCount", whole(stage.number)},
                              {"rarity", whole(stage.rarity)},
                              {"lvMax", whole(stage.cap)},
                              {"hpBase", whole(stage.first.hp)},
                              {"hpMax", whole(stage.last.hp)},
                              {"atkBase", whole(stage.first.atk)},
                              {"atkMax", whole(stage.last.atk)}};
        columns.insert(columns.end(), more.begin(), more.end());
        addRow("mstSvtLimit", std::move(columns));
    }
    enum Card : int64_t { Arts = 1, Buster, Quick, Extra };
    // Everybody strikes alike; what differs are the weapons' clips.
    void addCards(int64_t id, bool isEnemy) {
        struct Strike {
            int64_t card, motion;
            Json hits;
        };
        std::vector<Strike> strikes{{Arts, 1, numbers({50, 50})},
                                    {Buster, 2, numbers({100})},
                                    {Quick, 3, numbers({33, 33, 34})},
                                    {Extra, 4, numbers({20, 30, 50})}};
        constexpr int64_t enemysFirst = 10;
        for (int64_t i = 0; isEnemy && i < 2; ++i) strikes.push_back({enemysFirst + i, i + 1, strikes[size_t(i)].hits});
        for (auto& strike : strikes) {
            Json::Members columns{{"svtId", whole(id)},
                                  {"cardId", whole(strike.card)},
                                  {"motion", whole(strike.motion)},
                                  {"attackType", whole(1)}};
            for (auto chain : {"normalDamage", "singleDamage", "trinityDamage", "unisonDamage", "grandDamage"})
                columns.emplace_back(chain, strike.hits);
            addRow("mstSvtCard", std::move(columns));
        }
    }
    // How somebody fights, by his class: with strength, speed or from afar. 4: otherwise.
    enum Way : int64_t { Strong = 1, Speed, Distance, Other };
    static int64_t colourOf(int64_t way) { return way == Strong ? Buster : way == Speed ? Quick : Arts; }

    void addPlaceForCode(int64_t id, int64_t card) {
        constexpr int64_t Price = 10000, Mitten = 201; // and one of these
        addRow("mstSvtCommandCodeUnlock", {{"svtId", whole(id)},
                                           {"cardIdx", whole(card)},
                                           {"qp", whole(Price)},
                                           {"itemIds", numbers({Mitten})},
                                           {"itemNums", numbers({1})}});
    }

    // Whoever trusts the player as far as he can gives him what the bond grows on with: one, and two for the next step.
    void addKnots(int64_t id) {
        constexpr int64_t Item = 2, Knot = 1000, LastRank = 10;
        for (int64_t more = 0; more < 2; ++more)
            addRow("mstGift", {{"id", whole(100 * id + LastRank + more)},
                               {"type", whole(Item)},
                               {"objectId", whole(Knot)},
                               {"num", whole(1 + more)}});
    }

    void growCompanion(Json& row, const std::vector<std::string>& told) {
        auto rarity = meaningOf(told[0], stars), leaning = meaningOf(told[2], leanings);
        auto& sort = classOf(told[1]);
        auto id = row.number("id"), way = sort.number("attri");
        auto weapon = row.take("weaponGroup");
        complete(row, Type::NORMAL, sort.number("id"));
        // A card of each colour, one for how his class fights, one for his leaning.
        auto leaningsColour = leaning == Tough ? Arts : leaning == Fierce ? Buster : Quick;
        row.add({{"collectionNo", whole(++companions_)},
                 {"cost", whole(CompanionsCost * rarity)},
                 {"limitMax", whole(LastStage)},
                 {"rewardLv", whole(LastLevel)},
                 {"attri", whole(way)},
                 {"battleSize", whole(2)},
                 {"cardIds", numbers({Arts, Buster, Quick, colourOf(way), leaningsColour})},
                 {"individuality", numbers({row.number("genderType"), 99 + sort.number("id"), 199 + way, id})},
                 {"combineMaterialId", whole(100 + rarity)},
                 {"combineLimitId", whole(rarity)},
                 {"combineSkillId", whole(1)},
                 {"expType", whole(1)},
                 {"friendshipId", whole(1)},
                 {"sellQp", whole(CompanionsPrice * rarity)},
                 {"sellMana", whole(rarity)},
                 {"sellRarePri", whole(std::max<int64_t>(0, 2 * rarity - 7))},
                 {"starRate", whole(100)},
                 {"deathRate", whole(300)},
                 {"maxFriendshipRank", whole(10)},
                 {"relateQuestIds", list(quests_[id])},
                 {"illustratorId", whole(1)},
                 {"cvId", whole(1)}});
        auto level = levelOf(rarity, sort.number("attackRate"), leaning);
        Strength first{FirstLevels * level.hp, FirstLevels * level.atk};
        Strength last{first.hp + LastLevel * level.hp, first.atk + LastLevel * level.atk};
        companionsGrowth_[id] = {first, last};
        // What his profile says of him, from A (11) to E (51).
        auto grade = [](int64_t best, int64_t mine) { return 11 + 10 * std::clamp<int64_t>(best - mine, 0, 4); };
        for (int64_t stage = 0; stage <= LastStage; ++stage)
            addStage(id, {stage, rarity, FirstCap + MoreLevels * stage, first, last},
                     {{"criticalWeight", whole(100)},
                      {"power", whole(grade(6, level.atk / 4))},
                      {"defense", whole(grade(6, level.hp / 20))},
                      {"agility", whole(way == Speed      ? 11
                                        : way == Distance ? 31
                                                          : 41)},
                      {"magic", whole(way == Distance ? 11
                                      : way == Other  ? 21
                                                      : 41)},
                      {"luck", whole(11 + 10 * (id / 100 % 5))},
                      {"treasureDevice", whole(grade(5, rarity))},
                      {"weaponGroup", weapon.whole ? weapon : whole(way >= Distance ? 2 : 1)},
                      {"weaponScale", whole(1)},
                      {"stepProbability", whole(100)},
                      {"strParam", {.kind = Json::Object}}});
        addCards(id, false);
        for (int64_t card = 0; card < 5; ++card) addPlaceForCode(id, card);
        addKnots(id);
    }
    void growEquipment(Json& row, const std::vector<std::string>& told) {
        auto rarity = meaningOf(told[0], stars), leaning = meaningOf(told[1], leanings);
        constexpr int64_t everybodys = 1001;
        complete(row, Type::SERVANT_EQUIP, everybodys);
        row.add({{"collectionNo", whole(++equipments_)},
                 {"cost", whole(EquipmentsCost * rarity)},
                 {"limitMax", whole(LastStage)},
                 {"combineMaterialId", whole(200 + rarity)},
                 {"expType", whole(2)},
                 {"illustratorId", whole(1)}});
        constexpr int64_t keepsake = 4; // of a companion, who takes it back from nobody
        if (!(row.number("flag") & keepsake))
            row.add({{"sellQp", whole(EquipmentsPrice * rarity)}, {"sellMana", whole(1)}});
        auto level = levelOf(rarity, 1000, Balanced);
        auto after = [&](int64_t levels) {
            return Strength{levels * level.hp * (1 + leaning) / 2 / Worn,
                            levels * level.atk * (1 - leaning) / 2 / Worn};
        };
        for (int64_t stage = 0; stage <= LastStage; ++stage)
            addStage(row.number("id"),
                     {stage, rarity, EquipmentsCap * (stage + 1), after(FirstLevels), after(FirstLevels + LastLevel)});
    }
    void growEnemy(Json& row, const std::vector<std::string>& told) {
        auto& sort = classOf(told[0]);
        auto leaning = meaningOf(told[1], leanings);
        auto weapon = row.take("weaponGroup");
        complete(row, Type::ENEMY, sort.number("id"));
        constexpr int64_t nobodys = 2000, beasts = 3;  // traits, weapons
        enum Size : int64_t { Person = 2, Beast = 8 }; // the shadow under all feet
        row.add({{"attri", whole(sort.number("attri"))},
                 {"battleSize", whole(weapon.whole == beasts ? Beast : Person)},
                 {"cardIds", numbers({Arts, Buster, Quick})},
                 {"individuality", numbers({row.number("genderType"), 99 + sort.number("id"), nobodys})},
                 {"starRate", whole(10)},
                 {"deathRate", whole(500)},
                 {"expType", whole(1)}});
        auto grown = [&](Strength common) { // half as much again of what he leans to
            return Strength{common.hp * (leaning == Tough ? 3 : 2) / 2, common.atk * (leaning == Fierce ? 3 : 2) / 2};
        };
        for (int64_t stage = 0; stage < 2; ++stage)
            addStage(row.number("id"), {stage, 1, LastLevel, grown(EnemyFirst), grown(EnemyLast)},
                     {{"criticalWeight", whole(10)},
                      {"weaponGroup", weapon.whole ? weapon : whole(sort.number("attri") == Distance ? 2 : 1)},
                      {"weaponScale", whole(1)},
                      {"stepProbability", whole(100)},
                      {"strParam", {.kind = Json::Object}}});
        addCards(row.number("id"), true);
    }

    Sources& tables_;
    const Source* source_ = nullptr;
    std::map<std::string, const Json*> classes_;
    std::map<int64_t, std::vector<Json>> quests_; // by companion
    std::map<int64_t, std::pair<Strength, Strength>> companionsGrowth_;
    int64_t companions_ = 0, equipments_ = 0;
};
}

void addWhatFollows(Sources& tables) { Grower(tables).grow(); }
}
