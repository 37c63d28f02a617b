/*
 * Fills in columns and rows that follow from other tables, by joining them in memory. Each step
 * first gathers maps from the tables it needs and then walks the table it writes to. No step reads
 * what another one writes, so their order in addSigns is free. Most results are columns of rows
 * that exist already; only the bonuses of events bring new rows, in mstEventFilter.
 */
#include "content/samples/builder/signs.h"
#include "game/common/kinds/cond_kind.h"
#include "game/common/kinds/event_kinds.h"
#include "game/common/kinds/func_list.h"
#include "game/common/kinds/svt_type.h"
#include "game/masterdata/tables/event/event_filter.h"
#include "game/masterdata/tables/quest/quest.h"
#include <algorithm>
#include <set>

namespace samples {
static void markPopUps(Sources& tables) {
    enum Effect : int64_t { Strengthens = 1, Charges, Heals, Weakens, Strikes, Shines };
    enum Colour : int64_t { Plain = 1, Pink, Blue };
    std::map<int64_t, int64_t> icons; // of states
    for (auto& [file, row] : tables["mstBuff"]) icons[row.number("id")] = row.number("iconId");
    for (auto& [file, row] : tables["mstFunc"]) {
        // For a function that adds a state, the first value is the state's number, and the pop-up
        // borrows that state's icon. A state that mstBuff doesn't hold gives icon 0.
        auto states = row.numbers("vals");
        if (game::FuncList::TYPE::ADD_STATE == row.number("funcType") && !states.empty())
            row.add("popupIconId", whole(icons[states[0]]));
        auto effects = row.numbers("effectList");
        // Only the first effect decides: a list of 4 and 1 is pink, a list of 2 is blue, and an
        // empty list counts as Strikes and stays plain.
        auto first = effects.empty() ? Strikes : effects[0];
        row.add("popupTextColor", whole(first == Weakens ? Pink : first == Strikes ? Plain : Blue));
    }
}

static void layOnBronze(Sources& tables) { // unless they are worth more
    for (auto& [file, row] : tables["mstItem"]) row.add("bgImageId", whole(1));
}

static void chooseSupports(Sources& tables) {
    constexpr int64_t even = 1000;
    std::map<int64_t, int64_t> tabs, better;
    for (auto& [file, row] : tables["mstClass"]) tabs[row.number("id")] = row.number("supportGroup");
    // The first relation with an advantage wins, because try_emplace leaves an entry that is
    // there. Later rows against the same class change nothing, so the order of rows in
    // mstClassRelation matters.
    for (auto& [file, row] : tables["mstClassRelation"])
        if (row.number("attackRate") > even) better.try_emplace(row.number("defClass"), tabs[row.number("atkClass")]);
    for (auto& [file, row] : tables["mstClass"])
        if (auto tab = better.find(row.number("id")); tab != better.end())
            row.add("autoSelSupportType", whole(tab->second));
}

static void markHunts(Sources& tables) {
    using Flag = game::QuestEntity::Flag;
    using Beast = std::pair<int64_t, int64_t>; // its event, its day
    std::map<int64_t, int64_t> ends;
    std::set<Beast> last; // nobody comes after them
    for (auto& [file, row] : tables["mstEvent"]) ends[row.number("id")] = row.number("endedAt");
    // A beast that ends at the very moment its event ends is one of the last; several days can
    // qualify.
    for (auto& [file, row] : tables["mstEventRaid"])
        if (row.number("endedAt") == ends[row.number("eventId")])
            last.emplace(row.number("eventId"), row.number("day"));
    std::map<int64_t, int64_t> flags;
    // Where several rows open the same quest by a beast, the last of them sets the flags.
    for (auto& [file, row] : tables["mstQuestRelease"])
        if (row.number("type") == int64_t(game::CondKind::RAID_ALIVE))
            flags[row.number("questId")] =
                int64_t(Flag::RAID) | int64_t(Flag::RAID_CONNECTION) |
                (last.contains({row.number("targetId"), row.number("value")}) ? int64_t(Flag::RAID_LAST_DAY) : 0);
    for (auto& [file, row] : tables["mstQuest"])
        if (auto hunt = flags.find(row.number("id")); hunt != flags.end()) {
            // The column has to exist before find can be followed. Adding 0 makes it where it is
            // missing, and the bits are then joined to whatever flags the quest has already.
            row.add("flag", whole(0));
            row.find("flag")->whole |= hunt->second;
        }
}

static void offerBonuses(Sources& tables) {
    using Mask = game::EventFilterEntity::FlagMask;
    std::map<int64_t, bool> isEquipment; // cards
    for (auto& [file, row] : tables["mstSvt"])
        isEquipment[row.number("id")] = row.number("type") == int64_t(game::SvtType::Type::SERVANT_EQUIP);
    std::map<int64_t, std::set<int64_t>> holders; // of each skill
    for (auto table : {"mstSvtSkill", "mstSvtPassiveSkill"})
        for (auto& [file, row] : tables[table]) holders[row.number("skillId")].insert(row.number("svtId"));
    for (auto& [file, row] : tables["mstSvt"])
        for (auto skill : row.numbers("classPassive")) holders[skill].insert(row.number("id"));
    // The way from a card to an event goes over its skills: a card holds a skill, a level of the
    // skill calls a function, and the function is a bonus in an event. The loops below walk this
    // chain from the middle, the skill levels.
    std::map<int64_t, std::set<int64_t>> events; // where a function is a bonus
    for (auto& [file, row] : tables["mstFuncGroup"]) events[row.number("funcId")].insert(row.number("eventId"));
    std::set<std::pair<int64_t, bool>> helped; // events, by companions or by equipment
    for (auto& [file, level] : tables["mstSkillLv"])
        for (auto function : level.numbers("funcId"))
            for (auto event : events[function])
                for (auto card : holders[level.number("skillId")]) helped.emplace(event, isEquipment[card]);

    // Events with a filter row of their own are left out, so a written row is neither doubled nor
    // changed.
    std::set<int64_t> told;
    for (auto& [file, row] : tables["mstEventFilter"]) told.insert(row.number("eventId"));
    for (auto& [file, event] : tables["mstEvent"]) {
        auto id = event.number("id");
        if (event.number("type") != int64_t(game::GameEventType::TYPE::EVENT_QUEST) || told.contains(id)) continue;
        // Flags hide what has no bonus to show. If only equipment helps in an event, both SVT
        // flags are set, the EQUIP flags stay off, and SUPPORT_NO_DISPLAY stays off too, since
        // that one needs both kinds to be missing.
        int64_t hidden = 0;
        if (!helped.contains({id, false}))
            hidden |= int64_t(Mask::SELECT_SVT_NO_DISPLAY) | int64_t(Mask::SUPPORT_SELECT_SVT_NO_DISPLAY);
        if (!helped.contains({id, true}))
            hidden |= int64_t(Mask::SELECT_EQUIP_NO_DISPLAY) | int64_t(Mask::SUPPORT_SELECT_EQUIP_NO_DISPLAY);
        if (!helped.contains({id, false}) && !helped.contains({id, true})) hidden |= int64_t(Mask::SUPPORT_NO_DISPLAY);
        auto name = event.find("shortName");
        tables["mstEventFilter"].push_back(
            {file, object({{"eventId", whole(id)}, {"buttonText", name ? *name : quoted("")}, {"flag", whole(hidden)}},
                          event.line)});
    }
}

void addSigns(Sources& tables) {
    markPopUps(tables);
    layOnBronze(tables);
    chooseSupports(tables);
    markHunts(tables);
    offerBonuses(tables);
}
}
