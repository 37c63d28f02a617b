/*
 * Compares what the tables tell the player with what the game can really give. The constructor of
 * Promises gathers everything that can be had, from gifts, the world's files, summons, shops and
 * rewards; check then goes through the rows and throws at the first that promises too much, with
 * its file and line. tellContents is the other half: it writes into the tables what reward sets
 * and bags contain. Both use thingOf and soldAs, so that gifts and purchases end up as the same
 * pairs of kind and id.
 */
#include "content/samples/builder/promises.h"
#include "content/samples/builder/returns.h"
#include "game/common/format_text.h"
#include "game/common/kinds/gift.h"
#include "game/common/kinds/item_type.h"
#include "game/common/kinds/shop_kinds.h"
#include <algorithm>
#include <set>

namespace samples {
namespace {
// As gifts tell them apart.
using Gift = game::Gift::Type;
// The values are those of the gift types, so thingOf can pass on a type that needs no change as a
// kind.
enum Kind : int64_t {
    Card = int64_t(Gift::SERVANT),
    Item = int64_t(Gift::ITEM),
    Outfit = int64_t(Gift::EQUIP),
    Costume = int64_t(Gift::COSTUME_GET),
    Code = int64_t(Gift::COMMAND_CODE)
};
// These kinds have names, and their rows are the ones that somebody must be able to get.
constexpr std::pair<int64_t, const char*> Tables[] = {
    {Card, "mstSvt"}, {Item, "mstItem"}, {Outfit, "mstEquip"}, {Costume, "mstSvtCostume"}, {Code, "mstCommandCode"}};
using Thing = std::pair<int64_t, int64_t>; // its kind, its id; of a costume its wearer × 100 + its number
// Several gift types mean the same thing: all those of servants become Card, and both of costumes
// become Costume. Without that, a thing given in one way would be missing when looked for in the
// other.
Thing thingOf(int64_t giftType, int64_t id) {
    if (game::Gift::IsServant(Gift(giftType))) return {Card, id};
    return {Gift::COSTUME_RELEASE == giftType ? Costume : giftType, id};
}
// Costumes are numbered per wearer, so the wearer is put in front: costume 11 of 100100 is 100 *
// 100100 + 11 = 10010011. noteRewards builds the same number.
int64_t idOf(int64_t kind, const Json& row) {
    return row.number("id") + (kind == Costume ? 100 * row.number("svtId") : 0);
}
std::string nameOf(const Json& row) { return row.find("name") ? row.find("name")->text : ""; }
// What a purchase of this kind hands over. Nothing: something else than a thing, or several.
std::optional<int64_t> soldAs(int64_t purchaseType) {
    using Type = game::Purchase::Type;
    // Different ways to buy lead to the same kind, such as an item at once or as a present.
    static const std::map<Type, int64_t> kinds{{Type::ITEM, Item},
                                               {Type::ITEM_AS_PRESENT, Item},
                                               {Type::EQUIP, Outfit},
                                               {Type::SERVANT, Card},
                                               {Type::EVENT_SVT_GET, Card},
                                               {Type::EVENT_SVT_JOIN, Card},
                                               {Type::COSTUME_RELEASE, Costume},
                                               {Type::COMMAND_CODE, Code}};
    auto found = kinds.find(Type(purchaseType));
    return found == kinds.end() ? std::nullopt : std::optional(found->second);
}
// A table that isn't there is passed over. If two rows have the same kind and id, the later name
// stays.
std::map<Thing, std::string> namesOf(const Sources& tables) {
    std::map<Thing, std::string> names;
    for (auto [kind, table] : Tables)
        if (auto rows = tables.find(table); rows != tables.end())
            for (auto& [file, row] : rows->second) names[{kind, idOf(kind, row)}] = nameOf(row);
    return names;
}

// Read twice: to note which gifts are given, and in check to find gifts without contents.
constexpr const char* GiftColumns[] = {"giftId", "giftIds", "priorGiftId", "candidateGiftId", "bonusGiftId"};

// Keeps a reference to the tables, which must live as long as it does. had_ holds things by kind
// and id, given_ the ids of gifts that somebody hands out, and contents_ the ids of gifts that
// have a row.
class Promises {
public:
    // The order counts: noteRewards turns given gifts into things, so everything that adds to
    // given_ has to run before it, that is the tables, the world's files, boxes and goods.
    Promises(const Sources& tables, const std::filesystem::path& world) : tables_(tables) {
        for (auto& [name, rows] : tables)
            for (auto& source : rows) noteGifts(source.row);
        if (std::filesystem::exists(world))
            for (auto& entry : std::filesystem::recursive_directory_iterator(world))
                if (entry.path().extension() == ".json") {
                    // Files at any depth are read. Summons and the start have rules of their own,
                    // but also go through noteWorld, as gifts may stand in them too.
                    auto told = readJson(entry.path());
                    if (entry.path().filename() == "summons.json") noteSummons(told);
                    if (entry.path().filename() == "start.json") noteStart(told);
                    noteWorld(told);
                }
        noteBoxes();
        noteGoods();
        noteRewards();
        noteSales();
    }
    // Expects the sets to be complete, which the constructor sees to. The first failure ends it,
    // so a later one shows up after the first is mended.
    void check() const {
        // Cards for which isCard says no, and rows that are past, need no source.
        for (auto [kind, table] : Tables)
            for (auto& source : rowsOf(table))
                if ((kind != Card || isCard(source.row)) && !isPast(source.row) &&
                    !had_.contains({kind, idOf(kind, source.row)}))
                    fail(source, "nobody can get " + nameOf(source.row));
        for (auto& source : rowsOf("mstShop")) checkName(source);
        // A set may hold something for which soldAs knows no kind; that isn't looked at here.
        for (auto& source : rowsOf("mstSetItem"))
            if (auto kind = soldAs(source.row.number("purchaseType"));
                kind && !names_.contains({*kind, source.row.number("targetId")}))
                fail(source, "this brings nothing");
        checkMissions();
        checkHelpers();
        for (auto& [name, rows] : tables_)
            for (auto& source : rows)
                for (auto column : GiftColumns)
                    for (auto gift : source.row.numbers(column))
                        if (gift && !contents_.contains(gift))
                            fail(source, "gift " + std::to_string(gift) + " is empty");
        for (auto& source : rowsOf("mstQuest")) {
            constexpr int64_t lastChest = 3; // any other picture is the gift's own
            // Pictures 1 to 3 pass if the quest has a gift; a higher one fails even then, and 0
            // passes with or without a gift.
            auto picture = source.row.number("giftIconId");
            if (picture > lastChest || (picture && !source.row.number("giftId")))
                fail(source, "the picture of the reward isn't what it brings");
        }
        checkChapters();
        // A condition without values to compare with can't be met.
        for (auto& source : rowsOf("mstSvtComment"))
            if (source.row.number("condType") && source.row.numbers("condValues").empty())
                fail(source, "nobody can ever read this");
    }

private:
    // A missing table counts as an empty one. The empty vector is static because the result is a
    // reference, which has to outlive the call.
    const std::vector<Source>& rowsOf(const std::string& table) const {
        static const std::vector<Source> none;
        auto found = tables_.find(table);
        return found == tables_.end() ? none : found->second;
    }
    [[noreturn]] static void fail(const Source& source, const std::string& what) {
        throw SourceError(source.file, source.row.line, what);
    }

    void checkChapters() const { // behind the last one the player finds only what is still to come
        constexpr int64_t mainScenario = 128;
        for (auto& constant : rowsOf("mstConstant")) {
            // The constant's value is the number of the last war that is open. With 105, war 106
            // fails unless its last quest opens after FirstDay, while 105 itself isn't looked at.
            if (nameOf(constant.row) != "LAST_WAR_ID") continue;
            std::set<int64_t> toCome;
            for (auto& [file, quest] : rowsOf("mstQuest"))
                if (quest.number("openedAt") > FirstDay) toCome.insert(quest.number("id"));
            // Wars without the flag or without a last quest are left out, as they don't belong to
            // the row of chapters or have no end to show.
            for (auto& war : rowsOf("mstWar"))
                if ((war.row.number("flag") & mainScenario) && war.row.number("lastQuestId") &&
                    war.row.number("id") > constant.row.number("value") &&
                    !toCome.contains(war.row.number("lastQuestId")))
                    fail(war, nameOf(war.row) + " closes with the last chapter");
        }
    }

    // ---- where things come from
    void noteGifts(const Json& row) {
        for (auto column : GiftColumns)
            for (auto id : row.numbers(column)) given_.insert(id);
    }
    // Goes down through arrays and objects alike. An object that names an objectId counts as had
    // right away, without a row in mstGift.
    void noteWorld(const Json& told) { // gifts, wherever they stand
        for (auto& item : told.items) noteWorld(item);
        if (told.kind != Json::Object) return;
        noteGifts(told);
        if (told.find("objectId")) had_.insert(thingOf(told.number("type"), told.number("objectId")));
    }
    void noteStart(const Json& start) { // what is used up needs another source
        // Just servants and outfits count, which stay with the player. An item he starts with is
        // left out on purpose, so that it fails if it has no other source.
        for (auto [kind, table, column] : {std::tuple(Card, "userSvt", "svtId"), {Outfit, "userEquip", "equipId"}})
            if (auto rows = start.find(table))
                for (auto& row : rows->items) had_.insert({kind, row.number(column)});
    }
    // An end of 0 means that there is none. Otherwise the row is past if it ended before FirstDay,
    // or if it is marked so.
    static bool isPast(const Json& row) {
        auto end = row.number("endedAt");
        return row.number(IsPast) || (end > 0 && end < FirstDay);
    }
    // Lamps and seeds count without further ado, the other three types just with a number in the
    // collection. Types that aren't listed, such as those of enemies, are no cards for the player.
    static bool isCard(const Json& row) {
        constexpr int64_t companion = 1, guide = 2, lamp = 3, equipment = 6, seed = 7;
        auto type = row.number("type");
        return type == lamp || type == seed ||
               ((type == companion || type == guide || type == equipment) && row.number("collectionNo") > 0);
    }
    // A line of a summon either lists its ids or stands for all of a kind and rarity. Listed ones
    // are noted at once, the others are collected and compared with the tables afterwards.
    void noteSummons(const Json& summons) {
        constexpr int64_t keepsake = 4;
        std::set<std::pair<int64_t, int64_t>> lines; // kinds and rarities
        for (auto& summon : summons.items)
            for (auto& line : summon.items) {
                // In these lines the kind is a card's type from mstSvt, or Code. Whatever isn't
                // Code is noted as Card, since had_ doesn't tell the types of cards apart.
                for (auto id : line.numbers("ids")) had_.insert({line.number("kind") == Code ? Code : Card, id});
                if (!line.find("ids")) lines.emplace(line.number("kind"), line.number("rarity"));
            }
        std::map<int64_t, int64_t> rarities;
        // A servant has several rows here, and try_emplace keeps the rarity of the first.
        for (auto& source : rowsOf("mstSvtLimit"))
            rarities.try_emplace(source.row.number("svtId"), source.row.number("rarity"));
        for (auto& [file, row] : rowsOf("mstSvt"))
            if (isCard(row) && !(row.number("flag") & keepsake) &&
                lines.contains({row.number("type"), rarities[row.number("id")]}))
                had_.insert({Card, row.number("id")});
        for (auto& [file, row] : rowsOf("mstCommandCode"))
            if (lines.contains({Code, row.number("rarity")})) had_.insert({Code, row.number("id")});
    }
    void noteBoxes() {
        constexpr int64_t oneGift = 1;
        // For boxes of this type the target is the number of a gift, which noteRewards opens
        // later.
        for (auto& [file, row] : rowsOf("mstBoxGachaBase"))
            if (row.number("type") == oneGift) given_.insert(row.number("targetId"));
    }
    void noteGoods() {
        constexpr auto gift = int64_t(game::Purchase::Type::GIFT);
        // A purchase of a gift leads to given_, that of a thing straight to had_. A set itself
        // adds nothing here; its parts come from mstSetItem, whose rows are read as purchases of
        // their own.
        auto note = [&](int64_t purchaseType, int64_t target) {
            if (purchaseType == gift) given_.insert(target);
            if (auto kind = soldAs(purchaseType)) had_.insert({*kind, target});
        };
        for (auto& [file, row] : rowsOf("mstShop"))
            for (auto target : row.numbers("targetIds")) note(row.number("purchaseType"), target);
        for (auto& [file, row] : rowsOf("mstSetItem")) note(row.number("purchaseType"), row.number("targetId"));
    }
    // Opens the gifts. Those which nobody gives still go to contents_, because check asks there
    // whether a gift is empty.
    void noteRewards() {
        std::set<int64_t> friends; // who give something at a certain rank of their bond
        for (auto& [file, row] : rowsOf("mstSvt")) friends.insert(row.number("id"));
        for (auto& [file, row] : rowsOf("mstGift")) {
            auto id = row.number("id");
            contents_.insert(id);
            // Gifts of a bond are found by their number: 10010005 / 100 is 100100, and if a
            // servant has that id, the gift counts as given.
            if (given_.contains(id) || friends.contains(id / 100))
                had_.insert(thingOf(row.number("type"), row.number("objectId")));
        }
        for (auto& [file, row] : rowsOf("mstEventConquestReward"))
            had_.insert(thingOf(row.number("objectType"), row.number("objectId")));
        // A costume that can be made counts as had, without a gift for it.
        for (auto& [file, row] : rowsOf("mstCombineCostume"))
            had_.insert({Costume, 100 * row.number("svtId") + row.number("costumeId")});
    }
    // Finds items that come neither from gifts nor from shops, but from playing or from selling
    // cards. A currency for sold cards counts if at least one card brings some, and stones count
    // if the bank has something to sell.
    void noteSales() {
        using Type = game::ItemType::Type;
        for (auto& [file, row] : rowsOf("mstItem")) {
            auto type = Type(row.number("type"));
            auto brings = [&](const char* column) {
                return std::ranges::any_of(rowsOf("mstSvt"), [&](auto& card) { return card.row.number(column) > 0; });
            };
            // What the player has done for a side of an event, which has quests of its own.
            auto script = row.find("script");
            // Side 0 is none, so an item without a script, or without that entry, isn't earned
            // this way.
            auto side = script ? script->number("eventGroupId") : 0;
            bool isEarned = side && std::ranges::any_of(rowsOf("mstQuestGroup"), [&](auto& group) {
                                constexpr int64_t OfSide = 4;
                                return group.row.number("type") == OfSide && group.row.number("groupId") == side;
                            });
            if (isEarned || type == Type::QP || type == Type::FRIEND_POINT ||
                (type == Type::MANA && brings("sellMana")) || (type == Type::RARE_PRI && brings("sellRarePri")) ||
                (type == Type::STONE && !rowsOf("mstBankShop").empty()))
                had_.insert({Item, row.number("id")});
        }
    }

    // ---- missions
    // How often something is asked for: "10,000" is one number, and those of names and of places in a row are none.
    static std::set<int64_t> figuresIn(const std::string& words) {
        // From "「3」第2 10,000" just 10000 is kept: 3 stands within quotation marks, 2 behind the
        // sign for a place. The text is walked byte by byte, which does no harm in UTF-8, as no
        // byte within a longer character looks like a digit.
        std::set<int64_t> figures;
        int32_t quotes = 0;
        for (size_t i = 0; i < words.size();) {
            auto is = [&](std::string_view mark) { return std::string_view(words).substr(i).starts_with(mark); };
            // Counts the depth, so that figures within nested quotation marks are left out until
            // the outermost one is closed.
            if (is("「") || is("」")) quotes += is("「") ? 1 : -1;
            if (!isdigit(uint8_t(words[i]))) {
                ++i;
                continue;
            }
            bool isPlace = std::string_view(words).substr(0, i).ends_with("第");
            int64_t figure = 0;
            // Commas are skipped within the number, so its parts aren't taken for several figures.
            for (; i < words.size() && (isdigit(uint8_t(words[i])) || words[i] == ','); ++i)
                if (words[i] != ',') figure = 10 * figure + words[i] - '0';
            if (!quotes && !isPlace) figures.insert(figure);
        }
        return figures;
    }
    // Each can be achieved, and says how often it asks for something.
    void checkMissions() const {
        enum Condition : int64_t { Quest = 1, Deeds = 22 };
        constexpr int64_t toAchieve = 4;
        // The ids that a condition may point to, by its type. For types without an entry the
        // targets aren't checked.
        std::map<int64_t, std::set<int64_t>> known;
        for (auto [kind, table] : {std::pair(Quest, "mstQuest"), {Deeds, "mstEventMissionConditionDetail"}})
            for (auto& [file, row] : rowsOf(table)) known[kind].insert(row.number("id"));
        std::set<int64_t> achievable;
        for (auto& source : rowsOf("mstEventMissionCondition")) {
            auto& row = source.row;
            // Other rows of a mission tell about other steps of it; just these say what has to be
            // done.
            if (row.number("missionProgressType") != toAchieve) continue;
            achievable.insert(row.number("missionId"));
            auto words = row.find("conditionMessage") ? row.find("conditionMessage")->text : "";
            auto often = row.number("targetNum"); // once needs no figure
            // Words without a figure pass, and so does a target of 1. With a target of 3, "5"
            // alone fails, while a text with both 3 and 5 passes.
            if (auto figures = figuresIn(words); often != 1 && !figures.empty() && !figures.contains(often))
                fail(source, words + " asks for " + std::to_string(often));
            if (auto all = known.find(row.number("condType")); all != known.end())
                for (auto target : row.numbers("targetIds"))
                    if (!all->second.contains(target)) fail(source, "there is no " + std::to_string(target));
        }
        // Each mission needs at least one condition of the kind read above.
        for (auto& source : rowsOf("mstEventMission"))
            if (!achievable.contains(source.row.number("id"))) fail(source, "nobody can achieve " + nameOf(source.row));
    }

    // ---- helpers
    // Whoever is recommended for a quest isn't only at a disadvantage there.
    void checkHelpers() const {
        // Rates are in thousandths: 1000 is an even fight, less is a disadvantage for the
        // attacker.
        constexpr int64_t recommended = 1, even = 1000;
        std::map<int64_t, int64_t> classes, helpers; // of cards, and the cards of helpers
        for (auto& [file, row] : rowsOf("mstSvt")) classes[row.number("id")] = row.number("classId");
        for (auto& [file, row] : rowsOf("npcSvtFollower")) helpers[row.number("id")] = row.number("svtId");
        std::map<std::pair<int64_t, int64_t>, int64_t> rates; // of classes, against others
        for (auto& [file, row] : rowsOf("mstClassRelation"))
            rates[{row.number("atkClass"), row.number("defClass")}] = row.number("attackRate");
        std::map<std::pair<int64_t, int64_t>, std::vector<int64_t>> enemies;
        for (auto& [file, row] : rowsOf("mstQuestPhase"))
            enemies[{row.number("questId"), row.number("phase")}] = row.numbers("classIds");
        for (auto& source : rowsOf("npcFollower")) {
            auto& row = source.row;
            if (!(row.number("flag") & recommended)) continue;
            // Three steps: the leader's number leads to a row of npcSvtFollower, that to a
            // servant, and he to his class.
            auto ofHelper = classes[helpers[row.number("leaderSvtId")]];
            // Both begin at even, so enemies without a known rate change nothing. Rates of 500 and
            // 1000 fail, 500 and 2000 pass, because there is something the helper is good against.
            int64_t worst = even, best = even;
            for (auto ofEnemy : enemies[{row.number("questId"), row.number("questPhase")}])
                if (auto rate = rates.find({ofHelper, ofEnemy}); rate != rates.end()) {
                    worst = std::min(worst, rate->second);
                    best = std::max(best, rate->second);
                }
            if (worst < even && best == even) fail(source, "who is recommended is at a disadvantage");
        }
    }

    // ---- goods
    // Their name may say more than what they bring, but not something else.
    void checkName(const Source& goods) const {
        auto purchase = goods.row.number("purchaseType");
        auto targets = goods.row.numbers("targetIds");
        auto kind = soldAs(purchase);
        constexpr auto quest = int64_t(game::Purchase::Type::QUEST), melody = int64_t(game::Purchase::Type::BGM);
        // Sets and other purchases that soldAs doesn't know are passed over, except quests and
        // melodies, which have names in tables of their own.
        if (targets.empty() || nameOf(goods.row).empty() || (!kind && purchase != quest && purchase != melody)) return;
        std::string brought;
        // Just the first target is compared, even if the goods have several.
        if (auto named = names_.find({kind.value_or(0), targets[0]}); named != names_.end()) brought = named->second;
        for (auto& [file, row] : rowsOf(purchase == quest ? "mstQuest" : "mstBgm"))
            if (!kind && row.number("id") == targets[0]) brought = nameOf(row);
        if (brought.empty()) fail(goods, nameOf(goods.row) + " brings nothing");
        // The whole name of the thing has to stand somewhere in the name of the goods, so words
        // before or behind it are allowed.
        if (nameOf(goods.row).find(brought) == std::string::npos) fail(goods, nameOf(goods.row) + " brings " + brought);
    }

    const Sources& tables_;
    // Made from tables_, which therefore has to be declared before it: members are set up in the
    // order of their declaration.
    std::map<Thing, std::string> names_ = namesOf(tables_);
    std::set<Thing> had_;
    std::set<int64_t> given_, contents_; // gifts that somebody gives, and all that there are
};

// Many things, as a bag's words list them: with what they are counted by.
class Bag {
public:
    explicit Bag(const Sources& tables) : names_(namesOf(tables)) {
        auto items = tables.find("mstItem");
        if (items == tables.end()) return;
        // An empty unit is kept too and differs from a missing one, as add shows.
        for (auto& [file, row] : items->second)
            if (auto unit = row.find("unit")) units_[row.number("id")] = unit->text;
    }
    // Puts one more thing at the end of the list. A thing without a name in the tables is left
    // out, and its comma with it.
    void add(std::string& list, const Thing& thing, int64_t num) const {
        auto name = names_.find(thing);
        if (name == names_.end()) return;
        if (!list.empty()) list += "、";
        auto count = game::groupDigits(std::to_string(num));
        auto unit = thing.first == Item ? units_.find(thing.second) : units_.end();
        // Three forms for 1000 of a thing: without a unit the name, "1,000" and 張, which suits
        // cards; with an empty unit "1,000" and then the name; otherwise the name, "1,000" and the
        // unit.
        if (unit == units_.end())
            list += name->second + count + "張";
        else // money comes before its name
            list += unit->second.empty() ? count + " " + name->second : name->second + count + unit->second;
    }

private:
    std::map<Thing, std::string> names_;
    std::map<int64_t, std::string> units_;
};
}

// Gifts and sets are put into words first, because reward sets and shops further down take their
// texts from there. The rows are changed in place. Asking for a table by its name adds an empty
// one if it is missing.
void tellContents(Sources& tables) {
    Bag bag(tables);
    std::map<int64_t, std::string> gifts, sets;
    std::map<int64_t, int64_t> ofMissions;
    for (auto& [file, row] : tables["mstGift"])
        bag.add(gifts[row.number("id")], thingOf(row.number("type"), row.number("objectId")), row.number("num"));
    for (auto& [file, row] : tables["mstSetItem"]) {
        auto& words = sets[row.number("id")];
        if (auto kind = soldAs(row.number("purchaseType")))
            bag.add(words, {*kind, row.number("targetId")}, row.number("setNum"));
    }
    for (auto& [file, row] : tables["mstEventMission"]) ofMissions[row.number("id")] = row.number("giftId");
    for (auto& [file, row] : tables["mstEventRewardSet"]) {
        constexpr int64_t ofMission = 3;
        auto id = row.number("id");
        // A set of this type has the number of a mission, whose gift has to be looked up; in the
        // others the number is that of the gift itself. A gift that isn't known leaves an empty
        // detail.
        row.add("detail", quoted(gifts[row.number("rewardSetType") == ofMission ? ofMissions[id] : id]));
    }
    for (auto& [file, row] : tables["mstShop"]) {
        constexpr auto set = int64_t(game::Purchase::Type::SET_ITEM);
        auto targets = row.numbers("targetIds");
        if (row.number("purchaseType") != set || targets.empty()) continue;
        auto words = sets.find(targets[0]);
        // A bag that points to no set would have nothing to tell, so the work stops there with the
        // shop's file and line.
        if (words == sets.end()) throw SourceError(file, row.line, "mstSetItem has no " + std::to_string(targets[0]));
        row.add("infoMessage", quoted(words->second));
    }
}
void checkPromises(const Sources& tables, const std::filesystem::path& world) { Promises(tables, world).check(); }
}
