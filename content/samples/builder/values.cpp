#include "content/samples/builder/values.h"
#include "game/common/format_text.h"
#include "game/common/kinds/cond_kind.h"
#include "game/common/kinds/gift.h"
#include "game/common/kinds/voice.h"
#include <algorithm>
#include <set>

namespace samples {
namespace {
using Ids = std::set<int64_t>;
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
                              {"svtId", "mstSvt"},
                              {"svtIds", "mstSvt"},
                              {"baseSvtId", "mstSvt"},
                              {"encountSvtIds", "mstSvt"},
                              {"targetSvtIds", "mstSvt"},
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
                              {"restrictionId", "mstRestriction"},
                              {"bgmId", "mstBgm"},
                              {"cvId", "mstCv"},
                              {"illustratorId", "mstIllustrator"}};

// What a condition's target is.
using enum game::CondKind;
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

// Pictures and templates, by their numbers.
struct Picture {
    const char *table, *column, *file;
};
constexpr Picture pictures[] = {{"mstEventRewardScene", "bgId", "Back/back{0:D5}.svg"},
                                {"mstGuide", "bgImageId", "Back/back{0:D5}.svg"},
                                {"mstMap", "mapImageId", "Terminal/MapImgs/img_questmap_{0:D6}.svg"},
                                {"mstQuestPhase", "battleBgId", "Bg/{0}.bundle"},
                                {"mstBattleBg", "id", "Bg/{0}.bundle"}};

// The conditions that each set of voices is asked for by, whoever asks. Any other keeps a voice silent.
struct VoiceRule {
    using Cond = game::VoiceCondType::Type;
    game::SvtVoiceType::Type set;
    bool isAlwaysAsked; // without a condition no screen chooses the voice
    std::set<Cond> conditions;
};
const std::vector<VoiceRule>& voiceRules() {
    using enum game::VoiceCondType::Type;
    using Set = game::SvtVoiceType::Type;
    static const std::set<VoiceRule::Cond> home{BIRTH_DAY,        VoiceRule::Cond::EVENT,
                                                FRIENDSHIP,       SVT_GET,
                                                SVT_GROUP,        VoiceRule::Cond::QUEST_CLEAR,
                                                NOT_QUEST_CLEAR,  LIMIT_COUNT,
                                                ISNEW_WAR,        LIMIT_COUNT_ABOVE,
                                                FRIENDSHIP_ABOVE, FRIENDSHIP_BELOW,
                                                COSTUME};
    static const std::vector<VoiceRule> rules = [] {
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

class Values {
public:
    Values(const Sources& tables, const std::filesystem::path& samples) : tables_(tables), samples_(samples) {}
    void check() {
        checkIds();
        checkConditions();
        checkVoices();
        checkGuests();
        checkLooks();
        if (std::filesystem::exists(samples_ / "bundles")) checkPictures(), checkStories();
    }

private:
    const std::vector<Source>& rowsOf(std::string_view table) const {
        static const std::vector<Source> none;
        auto found = tables_.find(std::string(table));
        return found == tables_.end() ? none : found->second;
    }
    [[noreturn]] static void fail(const Source& source, const std::string& what, const Json* at = nullptr) {
        throw SourceError(source.file, at ? at->line : source.row.line, what);
    }
    const Ids& idsOf(const char* table) {
        auto [ids, isNew] = ids_.try_emplace(table);
        if (isNew)
            for (auto& source : rowsOf(table)) ids->second.insert(source.row.number("id"));
        return ids->second;
    }
    void need(const char* table, int64_t id, const Source& source, const Json& at) {
        auto& ids = idsOf(table);
        if (id > 0 && !ids.empty() && !ids.contains(id))
            fail(source, std::string(table) + " has no " + std::to_string(id), &at);
    }

    void checkIds() {
        for (auto& [name, rows] : tables_)
            for (auto& source : rows)
                for (size_t i = 0; i < source.row.items.size(); ++i) {
                    auto naming =
                        std::ranges::find(namings, std::string_view(source.row.names[i].text), &Naming::column);
                    if (naming == std::end(namings)) continue;
                    for (auto id : source.row.numbers(naming->column))
                        need(naming->table, id, source, source.row.items[i]);
                }
    }
    void checkConditions() {
        for (auto& [name, rows] : tables_)
            for (auto& source : rows) {
                auto kind = source.row.number(name == "mstQuestRelease" ? "type" : "condType");
                if (!kind || name == "mstMapGimmickRelease") continue;
                const char* const columns[] = {"condTargetId", "condId", "condIds", "targetId", "targetIds"};
                auto column = std::ranges::find_if(columns, [&](auto name) { return source.row.find(name); });
                if (column == std::end(columns)) continue;
                for (auto& target : targets)
                    if (std::ranges::count(target.conditions, game::CondKind(kind)))
                        for (auto id : source.row.numbers(*column))
                            need(target.table, id, source, *source.row.find(*column));
            }
    }
    void checkVoices() const {
        for (auto& source : rowsOf("mstSvtVoice")) {
            auto rule =
                std::ranges::find(voiceRules(), game::SvtVoiceType::Type(source.row.number("type")), &VoiceRule::set);
            auto voices = source.row.find("scriptJson");
            if (rule == voiceRules().end() || !voices) continue;
            for (auto& voice : voices->items) {
                auto conditions = voice.find("conds");
                if (!conditions && rule->isAlwaysAsked) fail(source, "nobody hears a voice without conds here", &voice);
                if (!conditions) continue;
                for (auto& one : conditions->items)
                    if (auto kind = one.number("condType"); !rule->conditions.contains(VoiceRule::Cond(kind)))
                        fail(source, "nobody asks such voices for condType " + std::to_string(kind), &one);
            }
        }
    }

    // Whoever comes for an event says so, and says goodbye.
    void checkGuests() const {
        Ids welcomed;
        for (auto& source : rowsOf("mstEventSvt")) {
            for (auto column : {"joinMessage", "leaveMessage"})
                if (auto words = source.row.find(column); !words || words->text.empty())
                    fail(source, std::string("a guest without a ") + column);
            welcomed.insert(source.row.number("svtId"));
        }
        auto check = [&](const Json& gift, const std::filesystem::path& file) {
            auto svtId = gift.number("objectId");
            if (gift.number("type") == int64_t(game::Gift::Type::EVENT_SVT_JOIN) && svtId && !welcomed.contains(svtId))
                throw SourceError(file, gift.line,
                                  "nobody says when " + std::to_string(svtId) + " leaves (mstEventSvt)");
        };
        for (auto& source : rowsOf("mstGift")) check(source.row, source.file);
        std::function<void(const Json&, const std::filesystem::path&)> checkAll = [&](auto& told, auto& file) {
            if (told.kind == Json::Object) check(told, file), checkChest(told, file);
            for (auto& item : told.items) checkAll(item, file);
        };
        if (std::filesystem::exists(samples_ / "world"))
            for (auto& entry : std::filesystem::recursive_directory_iterator(samples_ / "world"))
                if (entry.path().extension() == ".json") checkAll(readJson(entry.path()), entry.path());
    }
    static void checkChest(const Json& drop, const std::filesystem::path& file) {
        auto rarity = drop.find("objectId") ? drop.number("rarity") : 0;
        if (rarity < 0 || (rarity > 8 && rarity < 1000) || rarity > 1002)
            throw SourceError(file, drop.line, "there is no chest " + std::to_string(rarity));
    }

    void checkLooks() const {
        auto isOneOfThree = [](int64_t number) { return number >= 1 && number <= 3; };
        for (auto& source : rowsOf("mstItem"))
            if (!isOneOfThree(source.row.number("bgImageId", 1))) fail(source, "bgImageId is 1 to 3");
        for (auto& source : rowsOf("mstFunc"))
            if (!isOneOfThree(source.row.number("popupTextColor", 1))) fail(source, "popupTextColor is 1 to 3");
        for (auto& source : rowsOf("mstSvtExceed")) { // nobody has gone beyond it yet
            auto stars = source.row.number("rarity"), usual = stars < 3 ? int64_t(1) : std::min<int64_t>(stars - 1, 3);
            if (!source.row.number("exceedCount") && source.row.number("frameType") != usual)
                fail(source, "the frame isn't that of " + std::to_string(stars) + " stars");
        }
        for (auto& source : rowsOf("mstSvtSkill")) { // strengthenings to come, of all versions; 99 is none
            auto left = source.row.number("strengthStatus"), versions = source.row.number("skillNum", 1);
            if (left && left != 99 && left >= versions) fail(source, "there are fewer strengthenings than are to come");
        }
        for (auto& source : rowsOf("mstMap"))
            if (auto script = source.row.find("script"); script &&
                                                         script->write().find("firstEffectType") != std::string::npos &&
                                                         script->write().find("fadeIn") == std::string::npos)
                fail(source, "maps know only the first effect fadeIn", script);
    }

    void checkPictures() const {
        for (auto& picture : pictures)
            for (auto& source : rowsOf(picture.table)) {
                auto number = source.row.number(picture.column);
                auto file = game::formatText(picture.file, number);
                if (number > 0 && !std::filesystem::exists(samples_ / "bundles" / file))
                    fail(source, "there is no " + file, source.row.find(picture.column));
            }
    }
    // Each story that a row names exists, and belongs to it alone.
    void checkStories() const {
        std::set<std::string> known;
        for (auto& entry : std::filesystem::recursive_directory_iterator(samples_ / "bundles/ScriptActionEncrypt"))
            known.insert(entry.path().stem());
        std::map<std::string, std::string> owners;
        auto check = [&](const Source& source, const char* column, const std::string& owner) {
            auto story = source.row.find(column);
            auto name = !story ? "" : story->kind == Json::Text ? story->text : std::to_string(story->whole);
            if (name.empty()) return;
            if (!known.contains(name)) fail(source, "there is no story " + name, story);
            if (owners.try_emplace(name, owner).first->second != owner)
                fail(source, "the story " + name + " belongs to " + owners[name], story);
        };
        constexpr int64_t asStory = 6, opensWithStory = 1;
        for (auto& source : rowsOf("mstShopScript"))
            check(source, "scriptId", "goods " + std::to_string(source.row.number("shopId")));
        for (auto& source : rowsOf("mstQuestMessage"))
            if (source.row.number("displayType") == asStory)
                check(source, "message", "quest " + std::to_string(source.row.number("questId")));
        for (auto& source : rowsOf("mstWar"))
            if (source.row.number("startType") == opensWithStory)
                check(source, "targetId", "war " + std::to_string(source.row.number("id")));
    }

    const Sources& tables_;
    const std::filesystem::path samples_;
    std::map<std::string_view, Ids> ids_;
};
}

void checkValues(const Sources& tables, const std::filesystem::path& samples) { Values(tables, samples).check(); }
}
