/*
 * Looks for values that fit the schema but not each other, nor the files beside the tables.
 * checkValues runs one check after another over the finished rows and changes none of them; the
 * first mistake throws a SourceError with its place. The constants at the top say which column,
 * condition or gift names which table, and need looks the number up in ids that are gathered once
 * for each table. Where the world folder, the icon list or the bundles don't exist, their checks
 * are left out.
 */
#include "content/samples/builder/values.h"
#include "game/common/format_text.h"
#include "game/common/kinds/action_type.h"
#include "game/common/kinds/cond_kind.h"
#include "game/common/kinds/func_list.h"
#include "game/common/kinds/gift.h"
#include "game/common/kinds/rarity.h"
#include "game/common/kinds/voice.h"
#include <algorithm>
#include <fstream>
#include <set>
#include <sstream>

namespace samples {
namespace {
using Ids = std::set<int64_t>;
// Ties a column to the table whose ids it holds. The match is by the column's name alone, so a new
// line here takes effect in every table and in the world's files at once. A column that isn't
// listed passes unchecked.
struct Naming {
    std::string_view column;
    const char* table; // whose rows it names
};
// The same in all tables. 0 and less is nothing, or everything.
constexpr Naming namings[] = {{"eventId", "mstEvent"},
                              {"targetEventIds", "mstEvent"},
                              {"questId", "mstQuest"},
                              {"condQuestId", "mstQuest"},
                              {"lastQuestId", "mstQuest"},
                              {"relateQuestIds", "mstQuest"},
                              {"remapQuestId", "mstQuest"},
                              {"resetQuestIds", "mstQuest"},
                              {"splitQuestIds", "mstQuest"},
                              {"svtId", "mstSvt"},
                              {"svtIds", "mstSvt"},
                              {"baseSvtId", "mstSvt"},
                              {"encountSvtIds", "mstSvt"},
                              {"targetSvtIds", "mstSvt"},
                              {"singleForceSvtId", "mstSvt"},
                              {"overwriteLimitCountSvtIds", "mstSvt"},
                              {"leaderSvtId", "npcSvtFollower"},
                              {"svtEquipIds", "npcSvtEquip"},
                              {"classId", "mstClass"},
                              {"skillId", "mstSkill"},
                              {"skillDetailId", "mstSkillDetail"},
                              {"treasureDeviceId", "mstTreasureDevice"},
                              {"treaureDeviceId", "mstTreasureDevice"},
                              {"funcId", "mstFunc"},
                              {"funcIds", "mstFunc"},
                              {"categoryId", "mstFuncCategory"},
                              {"aiActId", "mstAiAct"},
                              {"itemId", "mstItem"},
                              {"itemIds", "mstItem"},
                              {"ticketItemId", "mstItem"},
                              {"equipId", "mstEquip"},
                              {"commandCodeId", "mstCommandCode"},
                              {"shopId", "mstShop"},
                              {"baseShopId", "mstShop"},
                              {"gachaId", "mstGacha"},
                              {"beforeGachaId", "mstGacha"},
                              {"warId", "mstWar"},
                              {"warIds", "mstWar"},
                              {"parentWarId", "mstWar"},
                              {"materialParentWarId", "mstWar"},
                              {"mapId", "mstMap"},
                              {"targetMapId", "mstMap"},
                              {"spotId", "mstSpot"},
                              {"srcSpotId", "mstSpot"},
                              {"dstSpotId", "mstSpot"},
                              {"missionId", "mstEventMission"},
                              {"commonReleaseId", "mstCommonRelease"},
                              {"closedMessageId", "mstClosedMessage"},
                              {"restrictionId", "mstRestriction"},
                              {"bgmId", "mstBgm"},
                              {"cvId", "mstCv"},
                              {"illustratorId", "mstIllustrator"}};

// What a condition's target is.
using enum game::CondKind;
// Groups the kinds of condition whose target is an id of the same table. A kind that stands in no
// group isn't looked up. The lists don't own their values; these live as long as the constant
// array below, which is initialised with them directly.
struct Target {
    const char* table;
    std::initializer_list<game::CondKind> conditions;
};
const Target targets[] = {
    {"mstQuest", {QUEST_CLEAR, QUEST_NOT_CLEAR, QUEST_CLEAR_NUM, QUEST_CLEAR_PHASE, NOT_QUEST_CLEAR_PHASE}},
    {"mstSvt", {SVT_GET, NOT_SVT_GET, SVT_LEVEL, SVT_LIMIT, SVT_FRIENDSHIP, SVT_HAVING, NOT_SVT_HAVING}},
    {"mstItem", {ITEM_GET, NOT_ITEM_GET}},
    {"mstEvent", {EVENT, EVENT_END, RAID_ALIVE, RAID_DEAD}},
    {"mstEventMission", {EVENT_MISSION_CLEAR, EVENT_MISSION_ACHIEVE}},
    {"mstCommonRelease", {COMMON_RELEASE}}};

// What a gift is a row of. The others are named by more than one number, or by none.
const char* tableOf(game::Gift::Type gift) {
    using enum game::Gift::Type;
    // Several types count as servants, so this is asked before the single types are compared.
    if (game::Gift::IsServant(gift)) return "mstSvt";
    // Null means that there is no table to look in, and checkGifts then leaves the number alone.
    return gift == ITEM ? "mstItem" : gift == EQUIP ? "mstEquip" : gift == COMMAND_CODE ? "mstCommandCode" : nullptr;
}

// Pictures and templates, by their numbers.
struct Picture {
    // The file is a pattern without an ending, under the bundles folder. The number goes in at
    // {0}, padded where D5 or D6 says so: 42 gives Back/back00042, but Bg/42.
    const char *table, *column, *file;
};
constexpr Picture pictures[] = {{"mstEventRewardScene", "bgId", "Back/back{0:D5}"},
                                {"mstGuide", "bgImageId", "Back/back{0:D5}"},
                                {"mstMap", "mapImageId", "Terminal/MapImgs/img_questmap_{0:D6}"},
                                {"mstQuestPhase", "battleBgId", "Bg/{0}"},
                                {"mstBattleBg", "id", "Bg/{0}"}};

// The conditions that each set of voices is asked for by, whoever asks. Any other keeps a voice silent.
struct VoiceRule {
    using Cond = game::VoiceCondType::Type;
    game::SvtVoiceType::Type set;
    bool isAlwaysAsked; // without a condition no screen chooses the voice
    std::set<Cond> conditions;
};
// Built at the first call and kept. A set of voices that has no rule here isn't checked at all.
const std::vector<VoiceRule>& voiceRules() {
    using enum game::VoiceCondType::Type;
    using Set = game::SvtVoiceType::Type;
    // Static, so the lambda below can use it without a capture.
    static const std::set<VoiceRule::Cond> home{BIRTH_DAY,        VoiceRule::Cond::EVENT,
                                                FRIENDSHIP,       SVT_GET,
                                                SVT_GROUP,        VoiceRule::Cond::QUEST_CLEAR,
                                                NOT_QUEST_CLEAR,  LIMIT_COUNT,
                                                ISNEW_WAR,        LIMIT_COUNT_ABOVE,
                                                FRIENDSHIP_ABOVE, FRIENDSHIP_BELOW,
                                                COSTUME};
    static const std::vector<VoiceRule> rules = [] {
        // Begins as a copy: what is asked at home is asked here, too, and a condition added to
        // home reaches both sets.
        auto growth = home;
        growth.insert({LEVEL_UP, LIMIT_COUNT_COMMON, COUNT_STOP, EVENT_END, EVENT_NOEND, LEVEL_UP_LIMIT_COUNT,
                       LEVEL_UP_LIMIT_COUNT_ABOVE, LEVEL_UP_LIMIT_COUNT_BELOW});
        return std::vector<VoiceRule>{
            {Set::HOME, false, home},
            {Set::GROETH, true, growth},
            {Set::EVENT_SHOP,
             false,
             {EVENT_SHOP_PURCHASE, SPACIFIC_SHOP_PURCHASE, EVENT_END, EVENT_NOEND, EVENT_PERIOD}}};
    }();
    return rules;
}

// Holds the tables by reference, so they must outlive it. The checks that call need aren't const,
// because looking up an id may fill the cache.
class Values {
public:
    Values(const Sources& tables, const std::filesystem::path& samples) : tables_(tables), samples_(samples) {}
    // Each check throws at its first mistake, so a run reports one, and the order decides which. A
    // new check has to be called from here to take effect.
    void check() {
        checkIds();
        checkConditions();
        checkVoices();
        checkGifts();
        checkGoods();
        checkTimes();
        checkWaiting();
        checkFunctions();
        checkMissions();
        checkLooks();
        // Both the icon list and the bundles may be absent; the tables can then still be checked
        // against themselves.
        if (std::filesystem::exists(samples_ / "pictures/icons.txt")) checkIcons();
        if (std::filesystem::exists(samples_ / "bundles")) checkPictures(), checkStories();
    }

private:
    // A table that isn't there is treated like one without rows. The empty list is static because
    // a reference to it is returned.
    const std::vector<Source>& rowsOf(std::string_view table) const {
        static const std::vector<Source> none;
        auto found = tables_.find(std::string(table));
        return found == tables_.end() ? none : found->second;
    }
    // With a value given, the error points at that value's line, which in a long row may be far
    // from the row's first.
    [[noreturn]] static void fail(const Source& source, const std::string& what, const Json* at = nullptr) {
        throw SourceError(source.file, at ? at->line : source.row.line, what);
    }
    // Collects a table's ids at the first question and answers later ones from the map, whose
    // entries don't move when others are added. The key is only a view of the name, so callers
    // pass names that live on, such as literals.
    const Ids& idsOf(const char* table) {
        auto [ids, isNew] = ids_.try_emplace(table);
        if (isNew)
            for (auto& source : rowsOf(table)) ids->second.insert(source.row.number("id"));
        return ids->second;
    }
    // An id passes when it is 0 or less, when it is known, or when the table has no rows whatever.
    // With mstEvent rows 80 and 81, 81 passes and 82 fails; with no mstEvent rows at all, 82
    // passes.
    void need(const char* table, int64_t id, const std::filesystem::path& file, const Json& at) {
        auto& ids = idsOf(table);
        if (id > 0 && !ids.empty() && !ids.contains(id))
            throw SourceError(file, at.line, std::string(table) + " has no " + std::to_string(id));
    }

    void checkIds() {
        for (auto& [name, rows] : tables_)
            for (auto& source : rows) checkIds(source.row, source.file);
    }
    // Takes a file and not a Source, since checkGifts also calls it for objects out of the world's
    // files, which are no rows.
    void checkIds(const Json& row, const std::filesystem::path& file) {
        for (size_t i = 0; i < row.items.size(); ++i) {
            auto naming = std::ranges::find(namings, std::string_view(row.names[i].text), &Naming::column);
            if (naming == std::end(namings)) continue;
            // Serves single ids and lists alike. The place in an error is the column's, so a bad
            // item in a list is reported at the start of that list.
            for (auto id : row.numbers(naming->column)) need(naming->table, id, file, row.items[i]);
        }
    }
    void checkConditions() {
        for (auto& [name, rows] : tables_)
            for (auto& source : rows) {
                // Quest releases keep the kind of their condition under another name than the
                // other tables.
                auto kind = source.row.number(name == "mstQuestRelease" ? "type" : "condType");
                // Kind 0, also what a row without the column gives, is no condition. Gimmick
                // releases are left out as a whole.
                if (!kind || name == "mstMapGimmickRelease") continue;
                auto ofGoods = name == "mstShopRelease" ? "condValues" : ""; // elsewhere they may be ranks and levels
                const char* const columns[] = {"condTargetId", "condId", "condIds", "targetId", "targetIds", ofGoods};
                // The first column of the list that the row has is the one that is checked: with
                // both condTargetId and targetId, the latter isn't looked at. So the order of the
                // names matters.
                auto column = std::ranges::find_if(columns, [&](auto name) { return source.row.find(name); });
                if (column == std::end(columns)) continue;
                // The kind picks the table: a target 9 is looked for in mstQuest under
                // QUEST_CLEAR, but in mstItem under ITEM_GET.
                for (auto& target : targets)
                    if (std::ranges::count(target.conditions, game::CondKind(kind)))
                        for (auto id : source.row.numbers(*column))
                            need(target.table, id, source.file, *source.row.find(*column));
            }
    }
    void checkVoices() const {
        for (auto& source : rowsOf("mstSvtVoice")) {
            auto rule =
                std::ranges::find(voiceRules(), game::SvtVoiceType::Type(source.row.number("type")), &VoiceRule::set);
            auto voices = source.row.find("scriptJson");
            // No rule for the set, or no voices in the row, leaves nothing to compare.
            if (rule == voiceRules().end() || !voices) continue;
            for (auto& voice : voices->items) {
                auto conditions = voice.find("conds");
                // Growth voices need conds, while at home and in the event shop a voice may do
                // without them.
                if (!conditions && rule->isAlwaysAsked) fail(source, "nobody hears a voice without conds here", &voice);
                if (!conditions) continue;
                // One foreign condition is enough to refuse the voice, even if its others are
                // known to the set.
                for (auto& one : conditions->items)
                    if (auto kind = one.number("condType"); !rule->conditions.contains(VoiceRule::Cond(kind)))
                        fail(source, "nobody asks such voices for condType " + std::to_string(kind), &one);
            }
        }
    }

    // Gifts bring something that exists. Whoever comes for an event says so, and says goodbye; a guest for good
    // needn't.
    void checkGifts() {
        auto world = samples_ / "world";
        // The guests who have both a join and a leave message. A gift that brings a servant for an
        // event is held against this further down, so the loop over mstEventSvt has to come first.
        Ids welcomed;
        for (auto& source : rowsOf("mstEventSvt")) {
            // With only a getMessage he needs no goodbye, but he isn't entered as welcomed either,
            // so an EVENT_SVT_JOIN gift can't rest on this row.
            if (source.row.find("getMessage") && !source.row.find("joinMessage")) continue; // he stays
            // An empty message counts as a missing one.
            for (auto column : {"joinMessage", "leaveMessage"})
                if (auto words = source.row.find(column); !words || words->text.empty())
                    fail(source, std::string("a guest without a ") + column);
            welcomed.insert(source.row.number("svtId"));
        }
        // One test for the rows of mstGift and for the gifts in the world's files, which is why it
        // is given the file separately.
        auto check = [&](const Json& gift, const std::filesystem::path& file) {
            auto id = gift.number("objectId");
            if (auto table = tableOf(game::Gift::Type(gift.number("type")))) need(table, id, file, gift);
            // An event guest must be welcomed, besides the lookup above if his type has a table.
            // Id 0 names nobody and passes.
            if (gift.number("type") == int64_t(game::Gift::Type::EVENT_SVT_JOIN) && id && !welcomed.contains(id))
                throw SourceError(file, gift.line, "nobody says when " + std::to_string(id) + " leaves (mstEventSvt)");
        };
        for (auto& source : rowsOf("mstGift")) check(source.row, source.file);
        // A std::function, because it calls itself for whatever lies inside. Each object on the
        // way is tried as a gift; one without objectId reads as id 0, which passes, so objects of
        // other kinds do no harm.
        std::function<void(const Json&, const std::filesystem::path&)> checkAll = [&](auto& told, auto& file) {
            if (told.kind == Json::Object) check(told, file), checkChest(told, file), checkIds(told, file);
            // Amounts are demanded only in files that lie directly in the world folder, and not in
            // drops.json. Gifts in its subfolders still get the other tests.
            bool isPresent = told.find("objectId") && file.filename() != "drops.json" && file.parent_path() == world;
            if (isPresent && told.number("num") < 1) throw SourceError(file, told.line, "how many are given?");
            for (auto& item : told.items) checkAll(item, file);
        };
        if (std::filesystem::exists(world))
            for (auto& entry : std::filesystem::recursive_directory_iterator(world))
                if (entry.path().extension() == ".json") checkAll(readJson(entry.path()), entry.path());
    }
    // Allowed are 0 to 8 and 1000 to 1002: 8 and 1000 pass, 9, 999 and 1003 don't. An object
    // without objectId is no drop and counts as 0.
    static void checkChest(const Json& drop, const std::filesystem::path& file) {
        auto rarity = drop.find("objectId") ? drop.number("rarity") : 0;
        if (rarity < 0 || (rarity > 8 && rarity < 1000) || rarity > 1002)
            throw SourceError(file, drop.line, "there is no chest " + std::to_string(rarity));
    }

    // Whatever is sold has a price, if only 0, and brings some of it.
    void checkGoods() const {
        // The price has to be written down: a list with a 0 in it passes, a missing or empty list
        // doesn't.
        for (auto& source : rowsOf("mstShop"))
            if (source.row.numbers("prices").empty()) fail(source, "what does it cost?");
        // A column left out reads as 0, so the amount must be given even when it is 1.
        for (auto [table, column] : {std::pair("mstShop", "setNum"), {"mstSetItem", "setNum"}, {"mstGift", "num"}})
            for (auto& source : rowsOf(table))
                if (source.row.number(column) < 1) fail(source, "how many are given?");
        std::map<int64_t, int64_t> shown; // of several gifts, the player sees the first
        // try_emplace keeps the first type of each gift, so the order in which the rows were read
        // counts. A gift with an item first and an equip second can be chosen from; the other way
        // round it is refused.
        for (auto& [file, row] : rowsOf("mstGift")) shown.try_emplace(row.number("id"), row.number("type"));
        for (auto& source : rowsOf("mstItemSelect"))
            if (shown[source.row.number("candidateGiftId")] != int64_t(game::Gift::Type::ITEM))
                fail(source, "only items can be chosen");
    }
    void checkTimes() const {
        // Goes over every table; rows without these columns read as 0 and pass. An end of 0 is no
        // end. Ending at the very moment of the start is allowed: 100 to 100 passes, 100 to 99
        // fails.
        for (auto& [name, rows] : tables_)
            for (auto& source : rows)
                for (auto [from, to] : {std::pair("startedAt", "endedAt"), {"openedAt", "closedAt"}})
                    if (auto end = source.row.number(to); end > 0 && end < source.row.number(from))
                        fail(source, "it ends before it begins", source.row.find(to));
    }
    // No quest waits for one that waits for it.
    void checkWaiting() const {
        // For each quest, the rows that make it wait for another one. Conditions of other kinds,
        // such as QUEST_NOT_CLEAR, make no such link and can't close a circle.
        std::map<int64_t, std::vector<const Source*>> waits;
        for (auto& source : rowsOf("mstQuestRelease"))
            if (std::ranges::count(std::array{QUEST_CLEAR, QUEST_CLEAR_NUM, QUEST_CLEAR_PHASE},
                                   game::CondKind(source.row.number("type"))))
                waits[source.row.number("questId")].push_back(&source);
        // Quests followed to their end without a circle. They are skipped when met again, so each
        // is worked through once.
        Ids done;
        // The quests between the start and the present one. Meeting one of them again is a circle:
        // if 1 waits for 2, 2 for 3 and 3 for 1, the path is 1, 2, 3 when 3 names 1, and the row
        // of 3 is reported. A quest that waits for itself is found the same way.
        std::set<int64_t> onWay;
        std::function<void(int64_t)> follow = [&](int64_t quest) {
            if (done.contains(quest)) return;
            onWay.insert(quest);
            // Asking the map may add an empty entry, here and in the calls further down. The list
            // being walked stays where it is, since a map doesn't move its entries; an unordered
            // or flat container would need the same guarantee.
            for (auto source : waits[quest]) {
                auto before = source->row.number("targetId");
                if (onWay.contains(before)) fail(*source, std::to_string(before) + " waits for this quest, too");
                follow(before);
            }
            // Leaves the path before it counts as done. Two quests that wait for the same third
            // are no circle, and would look like one if the third stayed on the path.
            onWay.erase(quest);
            done.insert(quest);
        };
        for (auto& source : rowsOf("mstQuestRelease")) follow(source.row.number("questId"));
    }
    // States that functions bring exist, and each function of a level has its numbers.
    void checkFunctions() {
        // Only for functions that add a state are vals looked up as states; for the others they
        // are left alone.
        for (auto& source : rowsOf("mstFunc"))
            if (game::FuncList::isAddState(game::FuncList::TYPE(source.row.number("funcType"))))
                for (auto state : source.row.numbers("vals")) need("mstBuff", state, source.file, source.row);
        for (auto table : {"mstSkillLv", "mstTreasureDeviceLv"})
            for (auto& source : rowsOf(table)) {
                auto values = source.row.find("svals");
                // Numbers belong to functions by position: two entries in funcId need at least two
                // in svals, each a text longer than the empty brackets. "[1]" is enough, "[]" is
                // not.
                for (size_t i = 0; i < source.row.numbers("funcId").size(); ++i)
                    if (!values || i >= values->items.size() || values->items[i].text.size() <= 2) // "[]"
                        fail(source, "a function without its numbers");
            }
    }
    void checkMissions() {
        constexpr int64_t ofEvent = 1;
        // The same column names an event when the type is 1 and a master mission for any other
        // type, so it can't stand among the namings above.
        for (auto& source : rowsOf("mstEventMission"))
            need(source.row.number("type") == ofEvent ? "mstEvent" : "mstMasterMission",
                 source.row.number("missionTargetId"), source.file, source.row);
        // The values of an image window are read in pairs: two or four pass, while none, one or
        // three fail. Actions of other types aren't counted.
        for (auto& source : rowsOf("mstEventMissionAction")) {
            auto pictures = source.row.find("vals");
            if (source.row.number("missionActionType") == int64_t(game::ActionType::Type::IMAGE_WINDOW) &&
                (!pictures || pictures->items.empty() || pictures->items.size() % 2))
                fail(source, "each picture has two names: its file's, and its own in there");
        }
    }

    void checkLooks() const {
        // Both ends are allowed, and a column left out reads as 0 and passes.
        for (auto [table, column, most] : {std::tuple("mstItem", "bgImageId", 8), {"mstFunc", "popupTextColor", 3}})
            for (auto& source : rowsOf(table))
                if (auto number = source.row.number(column); number < 0 || number > most)
                    fail(source, column + std::string(" is 0 to ") + std::to_string(most));
        for (auto& source : rowsOf("mstSvtExceed")) { // nobody has gone beyond it yet
            auto stars = source.row.number("rarity");
            // Comes before the frame is asked for, so that getFrameTypeImage gets 0 to 5 stars and
            // nothing else.
            if (stars < 0 || stars > 5) fail(source, "there are no " + std::to_string(stars) + " stars");
            // Only the row with exceedCount 0 has to match the frame that the game gives for its
            // stars; rows with a higher count may differ.
            if (!source.row.number("exceedCount") &&
                source.row.number("frameType") != game::Rarity::getFrameTypeImage(int32_t(stars), 0))
                fail(source, "the frame isn't that of " + std::to_string(stars) + " stars");
        }
        for (auto& source : rowsOf("mstSvtSkill")) { // strengthenings to come, of all versions; 99 is none
            // A row without skillNum has one version. With three versions, 1 or 2 may be left to
            // come and 3 is refused; with one version, 1 is already too many.
            auto left = source.row.number("strengthStatus"), versions = source.row.number("skillNum", 1);
            if (left && left != 99 && left >= versions) fail(source, "there are fewer strengthenings than are to come");
        }
        // The script is searched as written text, so both words are found at any depth. A script
        // that doesn't mention firstEffectType passes.
        for (auto& source : rowsOf("mstMap"))
            if (auto script = source.row.find("script"); script &&
                                                         script->write().find("firstEffectType") != std::string::npos &&
                                                         script->write().find("fadeIn") == std::string::npos)
                fail(source, "maps know only the first effect fadeIn", script);
    }

    // An icon says what a skill or a state does: each is chosen, none comes by chance.
    void checkIcons() const {
        // Kind and number together, so a drawn skill 5 doesn't stand in for buff 5.
        std::set<std::pair<std::string, int64_t>> drawn;
        std::ifstream lines(samples_ / "pictures/icons.txt");
        std::string line, kind;
        // A line counts if it begins with a word and a number; what follows them is ignored, and
        // other lines, empty ones included, are passed over.
        for (int64_t id = 0; std::getline(lines, line);)
            if (std::istringstream words(line); words >> kind >> id) drawn.emplace(kind, id);
        // An iconId of 0 asks for no picture.
        for (auto [icon, table] : {std::pair("skill", "mstSkill"), {"buff", "mstBuff"}})
            for (auto& source : rowsOf(table))
                if (auto id = source.row.number("iconId"); id > 0 && !drawn.contains({icon, id}))
                    fail(source, "nobody has drawn " + std::string(icon) + " " + std::to_string(id));
    }
    void checkPictures() const {
        for (auto& picture : pictures)
            for (auto& source : rowsOf(picture.table)) {
                auto number = source.row.number(picture.column);
                auto file = game::formatText(picture.file, number);
                auto isThere = [&](const char* kind) {
                    return std::filesystem::exists(samples_ / "bundles" / (file + kind));
                };
                // One of the three endings is enough. With battleBgId 7 that is Bg/7.svg, Bg/7.png
                // or Bg/7.bundle; 0 names no picture and isn't looked for.
                if (number > 0 && !isThere(".svg") && !isThere(".png") && !isThere(".bundle"))
                    fail(source, "there is no " + file, source.row.find(picture.column));
            }
    }
    // Each story that a row names exists, and belongs to it alone, or to goods that come back.
    void checkStories() const {
        std::set<std::string> known;
        if (!std::filesystem::exists(samples_ / "bundles/ScriptActionEncrypt")) return;
        // Stories in subfolders count, too. The stem drops folder and ending, so a story is known
        // by its bare name, wherever it lies.
        for (auto& entry : std::filesystem::recursive_directory_iterator(samples_ / "bundles/ScriptActionEncrypt"))
            known.insert(entry.path().stem());
        std::map<std::string, std::string> owners;
        auto check = [&](const Source& source, const char* column, const std::string& owner) {
            auto story = source.row.find(column);
            // A story may be named by a text or by a number, and both end as the same text: 9400
            // and "9400" are one story. A row without the column, or with an empty name, names
            // none.
            auto name = !story ? "" : story->kind == Json::Text ? story->text : std::to_string(story->whole);
            if (name.empty()) return;
            if (!known.contains(name)) fail(source, "there is no story " + name, story);
            // The first row to name a story becomes its owner, and later rows must have the same
            // one. Several rows of one quest may thus share a story, but two quests may not.
            if (owners.try_emplace(name, owner).first->second != owner)
                fail(source, "the story " + name + " belongs to " + owners[name], story);
        };
        constexpr int64_t asStory = 6, opensWithStory = 1;
        std::map<int64_t, int64_t> bases;
        // Filled before the scripts are read, since a script's row knows its shop but not the
        // shop's base.
        for (auto& [file, shop] : rowsOf("mstShop")) bases[shop.number("id")] = shop.number("baseShopId");
        for (auto& source : rowsOf("mstShopScript")) {
            // Goods that come back are owned under their base: shop 20 with baseShopId 10 and shop
            // 10 itself are both "goods 10" and may share a story. Without a base the shop's own
            // id counts.
            auto id = source.row.number("shopId"), base = bases[id];
            check(source, "scriptId", "goods " + std::to_string(base ? base : id));
        }
        // The message is taken as a story's name for this one displayType; other rows are skipped.
        for (auto& source : rowsOf("mstQuestMessage"))
            if (source.row.number("displayType") == asStory)
                check(source, "message", "quest " + std::to_string(source.row.number("questId")));
        // The word before the number keeps owners apart, so war 5 and quest 5 can't pass for the
        // same one.
        for (auto& source : rowsOf("mstWar"))
            if (source.row.number("startType") == opensWithStory)
                check(source, "targetId", "war " + std::to_string(source.row.number("id")));
    }

    const Sources& tables_;
    const std::filesystem::path samples_;
    std::map<std::string_view, Ids> ids_;
};
}

// The object lives for this one call, and its gathered ids go with it, so tables changed
// afterwards are read anew the next time.
void checkValues(const Sources& tables, const std::filesystem::path& samples) { Values(tables, samples).check(); }
}
