/*
 * Replaces names of enumeration members in a row by their numbers and refuses numbers that the
 * enumeration hasn't. The names come from the compiler's own spelling of the members, so a new
 * member can be used without a list to maintain here. `columns` ties a table's column to its
 * enumeration, while condType is looked at in whatever table has it. Conditions listed in
 * `specials` must pass a second check, for the table they stand in. The row is changed in place,
 * and the first mistake ends the work with an exception.
 */
#include "content/samples/builder/kinds.h"
#include "engine/core/type.h"
#include "game/assets/atlas_manager.h"
#include "game/common/kinds/action_type.h"
#include "game/common/kinds/buff_list.h"
#include "game/common/kinds/cond_kind.h"
#include "game/common/kinds/event_kinds.h"
#include "game/common/kinds/func_list.h"
#include "game/common/kinds/gift.h"
#include "game/common/kinds/item_type.h"
#include "game/common/kinds/shop_kinds.h"
#include "game/common/kinds/status_rank.h"
#include "game/common/kinds/target.h"
#include "game/common/kinds/voice.h"
#include <map>

namespace samples {
namespace {
using Members = std::map<std::string, int64_t, std::less<>>;

// The compiler spells a number that no member has as a cast, "(Side)2".
template<class E> const Members& membersOf() {
    // Built at the first call and then kept, one map for each enumeration.
    static const Members members = [] {
        // Numbers from 0 to 255 are tried, so a member outside that range is found neither by name
        // nor by number.
        constexpr int64_t Most = 256;
        auto all = engine::spellMembers<E>(std::make_index_sequence<Most>());
        // Behind "V = " one more sign is skipped, the bracket that opens the list.
        all.remove_prefix(all.find("V = ") + 5);
        Members found;
        for (int64_t number = 0; number < Most; ++number) {
            auto name = all.substr(0, all.find_first_of(",}>"));
            // From "game::Side::Left, (Side)1" this keeps Left as 0 and passes over 1. Cutting
            // behind the last colon drops the scopes.
            if (name[0] != '(') found.emplace(name.substr(name.rfind(':') + 1), number);
            // The 2 is for the comma and the blank; behind the last name less may be left, hence
            // the minimum.
            all.remove_prefix(std::min(name.size() + 2, all.size()));
        }
        return found;
    }();
    return members;
}

struct Column {
    const char *table, *name;
    // A function rather than a map, so that the list can be constexpr and a map is built only once
    // its column is met.
    const Members& (*members)();
};
constexpr Column columns[] = {
    {"mstBuff", "type", membersOf<game::BuffList::TYPE>},
    {"mstEvent", "type", membersOf<game::GameEventType::TYPE>},
    {"mstEventCampaign", "target", membersOf<game::CombineAdjustTarget::TYPE>},
    {"mstEventMission", "rewardType", membersOf<game::RewardType::Type>},
    {"mstEventMission", "type", membersOf<game::MissionType::Type>},
    {"mstEventMissionAction", "missionActionType", membersOf<game::ActionType::Type>},
    {"mstFunc", "funcType", membersOf<game::FuncList::TYPE>},
    {"mstFunc", "targetType", membersOf<game::Target::TYPE>},
    {"mstGift", "type", membersOf<game::Gift::Type>},
    {"mstItem", "type", membersOf<game::ItemType::Type>},
    {"mstQuestRelease", "type", membersOf<game::CondKind>},
    {"mstSetItem", "purchaseType", membersOf<game::Purchase::Type>},
    {"mstShop", "payType", membersOf<game::PayType::Type>},
    {"mstShop", "purchaseType", membersOf<game::Purchase::Type>},
    {"mstShop", "shopType", membersOf<game::ShopType::Type>},
    {"mstStoneShop", "effect", membersOf<game::StoneShopEffect::Kind>},
    {"mstSvtExceed", "frameType", membersOf<game::AtlasManager::FrameType>},
    {"mstSvtTreasureDevice", "strengthStatus", membersOf<game::StrengthStatus::Kind>},
    {"mstSvtVoice", "type", membersOf<game::SvtVoiceType::Type>},
};

// Conditions that are asked only where a table's own reader knows them.
struct Special {
    game::CondKind kind;
    // Where the condition may stand; an empty list forbids it everywhere.
    std::initializer_list<std::string_view> tables;
};
using enum game::CondKind;
constexpr std::string_view Voices = "mstVoice", Profile = "mstSvtProfile", Missions = "mstEventMissionCondition";
const Special specials[] = {
    {USE_ITEM_ETERNITY, {}},
    {USE_ITEM_TIME, {}},
    {USE_ITEM_COUNT, {}},
    {WEEKDAY, {}},
    {SVT_COUNT_STOP, {Voices}},
    {BIRTH_DAY, {Voices}},
    {SVT_EVENT_JOIN, {Voices, Profile}},
    {RAID_DAMAGE, {Missions}},
    {MASTER_MISSION, {Voices}},
    {SUPER_BOSS_DAMAGE, {Missions}},
    {SUPER_BOSS_DAMAGE_ALL, {Missions}},
    {QUEST_NOT_CLEAR_AND, {"mstShopRelease"}},
    {EQUIP_WITH_TARGET_COSTUME, {"mstSvtSkillRelease", "mstSvtPassiveSkillRelease", "mstSvtTreasureDeviceRelease"}},
    {EVENT_POINT_BELOW, {}},
    {BATTLE_RESULT_WIN, {}},
    {BATTLE_RESULT_LOSE, {}},
};

void number(Json& row, std::string_view column, const Members& members) {
    auto value = row.find(column);
    // A column may be left out; only what is written is checked.
    if (!value) return;
    if (value->kind == Json::Text) {
        auto found = members.find(value->text);
        if (found == members.end()) throw std::invalid_argument(value->text + " is no " + std::string(column));
        // The text is replaced, so what comes later sees a number, just as if it had been written
        // that way.
        value->kind = Json::Whole;
        value->whole = found->second;
        value->text.clear();
    }
    // 0 passes even if no member has it, since a column without a meaning is often 0.
    bool isKnown = !value->whole || std::ranges::any_of(members, [&](auto& m) { return m.second == value->whole; });
    if (!isKnown)
        throw std::invalid_argument("nobody knows " + std::string(column) + " " + std::to_string(value->whole));
}
}

void numberKinds(std::string_view table, Json& row) {
    // Goes on after a match, as a table may have several such columns; mstShop has three.
    for (auto& column : columns)
        if (table == column.table) number(row, column.name, column.members());
    number(row, "condType", membersOf<game::CondKind>());
    // Has to come after the names were replaced: for a condType that is still a text this would
    // give 0.
    auto condition = row.number("condType");
    for (auto& special : specials)
        if (condition == int64_t(special.kind) && !std::ranges::count(special.tables, table))
            throw std::invalid_argument("nobody answers condType " + std::to_string(condition) + " here");
}
}
