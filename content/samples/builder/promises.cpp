#include "content/samples/builder/promises.h"
#include <algorithm>
#include <set>

namespace samples {
namespace {
// As gifts tell them apart.
enum Kind : int64_t { Card = 1, Item = 2, Outfit = 5, Costume = 10, Code = 11 };
using Thing = std::pair<int64_t, int64_t>; // its kind, its id; of a costume its wearer × 100 + its number
Thing thingOf(int64_t giftType, int64_t id) {
    constexpr int64_t guest = 6, boughtGuest = 7, costumesRight = 9;
    bool isCard = giftType == guest || giftType == boughtGuest;
    return {isCard ? Card : giftType == costumesRight ? Costume : giftType, id};
}
// What a purchase of this kind hands over. Nothing: something else than a thing, or several.
std::optional<int64_t> soldAs(int64_t purchaseType) {
    static const std::map<int64_t, int64_t> kinds{{1, Item},     {2, Outfit}, {4, Card},  {8, Card}, {9, Card},
                                                  {14, Costume}, {18, Item},  {19, Code}, {21, Card}};
    auto found = kinds.find(purchaseType);
    return found == kinds.end() ? std::nullopt : std::optional(found->second);
}
std::vector<int64_t> numbersOf(const Json& row, std::string_view column) {
    std::vector<int64_t> all;
    if (auto value = row.find(column)) {
        if (value->kind != Json::List) return {value->whole};
        for (auto& item : value->items) all.push_back(item.whole);
    }
    return all;
}

class Promises {
public:
    Promises(const Sources& tables, const std::filesystem::path& world) : tables_(tables) {
        for (auto& [name, rows] : tables)
            for (auto& source : rows) noteGifts(source.row);
        for (auto& entry : std::filesystem::recursive_directory_iterator(world))
            if (entry.path().extension() == ".json") {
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
    void check() const {
        for (auto& [kind, table] : {std::pair(Item, "mstItem"), {Outfit, "mstEquip"}, {Code, "mstCommandCode"}})
            for (auto& source : rowsOf(table)) needSource(source, {kind, source.row.number("id")});
        for (auto& source : rowsOf("mstSvt"))
            if (isCard(source.row)) needSource(source, {Card, source.row.number("id")});
        for (auto& source : rowsOf("mstSvtCostume"))
            needSource(source, {Costume, 100 * source.row.number("svtId") + source.row.number("id")});
        for (auto& source : rowsOf("mstShop")) checkName(source);
        for (auto& [name, rows] : tables_)
            for (auto& source : rows)
                if (auto gift = source.row.number("giftId"); gift && !contents_.contains(gift))
                    fail(source, "gift " + std::to_string(gift) + " is empty");
        for (auto& source : rowsOf("mstQuest")) {
            constexpr int64_t lastChest = 3; // any other picture is the gift's own
            auto picture = source.row.number("giftIconId");
            if (picture > lastChest || (picture && !source.row.number("giftId")))
                fail(source, "the picture of the reward isn't what it brings");
        }
    }

private:
    const std::vector<Source>& rowsOf(const std::string& table) const {
        static const std::vector<Source> none;
        auto found = tables_.find(table);
        return found == tables_.end() ? none : found->second;
    }
    [[noreturn]] static void fail(const Source& source, const std::string& what) {
        throw SourceError(source.file, source.row.line, what);
    }
    static std::string nameOf(const Json& row) { return row.find("name") ? row.find("name")->text : ""; }
    void needSource(const Source& source, const Thing& thing) const {
        if (!had_.contains(thing)) fail(source, "nobody can get " + nameOf(source.row));
    }

    // ---- where things come from
    void noteGifts(const Json& row) {
        for (auto column : {"giftId", "giftIds", "priorGiftId", "candidateGiftId", "bonusGiftId"})
            for (auto id : numbersOf(row, column)) given_.insert(id);
    }
    void noteWorld(const Json& told) { // gifts, wherever they stand
        for (auto& item : told.items) noteWorld(item);
        if (told.kind != Json::Object) return;
        noteGifts(told);
        if (told.find("objectId")) had_.insert(thingOf(told.number("type"), told.number("objectId")));
    }
    void noteStart(const Json& start) { // what is used up needs another source
        for (auto [kind, table, column] : {std::tuple(Card, "userSvt", "svtId"), {Outfit, "userEquip", "equipId"}})
            if (auto rows = start.find(table))
                for (auto& row : rows->items) had_.insert({kind, row.number(column)});
    }
    static bool isCard(const Json& row) {
        constexpr int64_t companion = 1, guide = 2, lamp = 3, equipment = 6, seed = 7;
        auto type = row.number("type");
        return type == lamp || type == seed ||
               ((type == companion || type == guide || type == equipment) && row.number("collectionNo") > 0);
    }
    void noteSummons(const Json& summons) {
        constexpr int64_t keepsake = 4;
        std::set<std::pair<int64_t, int64_t>> lines; // kinds and rarities
        for (auto& summon : summons.items)
            for (auto& line : summon.items) {
                for (auto id : numbersOf(line, "ids")) had_.insert({line.number("kind") == Code ? Code : Card, id});
                if (!line.find("ids")) lines.emplace(line.number("kind"), line.number("rarity"));
            }
        std::map<int64_t, int64_t> rarities;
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
        for (auto& [file, row] : rowsOf("mstBoxGachaBase"))
            if (row.number("type") == oneGift) given_.insert(row.number("targetId"));
    }
    void noteGoods() {
        constexpr int64_t gift = 20;
        auto note = [&](int64_t purchaseType, int64_t target) {
            if (purchaseType == gift) given_.insert(target);
            if (auto kind = soldAs(purchaseType)) had_.insert({*kind, target});
        };
        for (auto& [file, row] : rowsOf("mstShop"))
            for (auto target : numbersOf(row, "targetIds")) note(row.number("purchaseType"), target);
        for (auto& [file, row] : rowsOf("mstSetItem")) note(row.number("purchaseType"), row.number("targetId"));
    }
    void noteRewards() {
        std::set<int64_t> friends; // who give something at a certain rank of their bond
        for (auto& [file, row] : rowsOf("mstSvt")) friends.insert(row.number("id"));
        for (auto& [file, row] : rowsOf("mstGift")) {
            auto id = row.number("id");
            contents_.insert(id);
            if (given_.contains(id) || friends.contains(id / 100))
                had_.insert(thingOf(row.number("type"), row.number("objectId")));
        }
        for (auto& [file, row] : rowsOf("mstEventConquestReward"))
            had_.insert(thingOf(row.number("objectType"), row.number("objectId")));
        for (auto& [file, row] : rowsOf("mstCombineCostume"))
            had_.insert({Costume, 100 * row.number("svtId") + row.number("costumeId")});
    }
    void noteSales() {
        enum Type : int64_t { Qp = 1, Mana = 5, FriendPoints = 13, RareCrystal = 22 }; // of items
        for (auto& [file, row] : rowsOf("mstItem")) {
            auto type = row.number("type");
            auto brings = [&](const char* column) {
                return std::ranges::any_of(rowsOf("mstSvt"), [&](auto& card) { return card.row.number(column) > 0; });
            };
            if (type == Qp || type == FriendPoints || (type == Mana && brings("sellMana")) ||
                (type == RareCrystal && brings("sellRarePri")))
                had_.insert({Item, row.number("id")});
        }
    }

    // ---- goods
    // Their name may say more than what they bring, but not something else.
    void checkName(const Source& goods) const {
        static const std::map<int64_t, const char*> others{{6, "mstQuest"}, {12, "mstBgm"}};
        static const std::map<int64_t, const char*> kinds{{Item, "mstItem"},
                                                          {Outfit, "mstEquip"},
                                                          {Card, "mstSvt"},
                                                          {Costume, "mstSvtCostume"},
                                                          {Code, "mstCommandCode"}};
        auto purchase = goods.row.number("purchaseType");
        auto kind = soldAs(purchase);
        auto other = others.find(purchase);
        auto targets = numbersOf(goods.row, "targetIds");
        if ((!kind && other == others.end()) || targets.empty()) return;
        for (auto& [file, row] : rowsOf(kind ? kinds.at(*kind) : other->second)) {
            bool isMeant = kind == Costume ? 100 * row.number("svtId") + row.number("id") == targets[0]
                                           : row.number("id") == targets[0];
            if (!isMeant) continue;
            if (nameOf(goods.row).find(nameOf(row)) == std::string::npos)
                fail(goods, nameOf(goods.row) + " brings " + nameOf(row));
            return;
        }
        fail(goods, nameOf(goods.row) + " brings nothing");
    }

    const Sources& tables_;
    std::set<Thing> had_;
    std::set<int64_t> given_, contents_; // gifts that somebody gives, and all that there are
};
}

void checkPromises(const Sources& tables, const std::filesystem::path& world) { Promises(tables, world).check(); }
}
