/*
 * Works out how far the player has come against each super boss, whether its panel may show, and
 * in which order the bosses were met. Progress comes from the player's row in the user tables,
 * while the order of meeting lives in the device preferences under one key per event and place.
 * Listing the bosses of an event also writes: newly met ones are appended to the stored order
 * before the result is sorted by it. Panel looks are read from the script value of each row.
 */
#include "game/masterdata/tables/event/event_super_boss.h"
#include "engine/device/preferences.h"
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/select_rows.h"
#include "game/masterdata/tables/event/event_raid.h"
#include "game/quest/quest_check.h"
#include "game/userdata/user_event.h"
#include "game/userdata/user_quest.h"
#include <charconv>

namespace game {
using engine::Preferences;
REFLECT(EventSuperBossEntity, eventId, id, maxHp, splitQuestIds, splitHp, iconId, bossColor, startedAt, endedAt, script)
TABLE(EventSuperBossMaster, "mstEventSuperBoss")
REFLECT(EventBossStatusUiEntity, eventId, idx, script)
TABLE(EventBossStatusUiMaster, "mstEventBossStatusUi")

// ---- one boss
engine::Colour EventSuperBossEntity::GetBossColor() const { return colourOf(bossColor); }

Ref<UserSuperBossEntity> EventSuperBossEntity::GetUserSuperBossEntity() const {
    auto player = table<UserSuperBossMaster>().getEntityFromId(userId(), eventId, id);
    if (player) return player;
    // The new row carries only its key fields and is not put into the table here, so callers can
    // read damage without a null check.
    player = make<UserSuperBossEntity>();
    player->userId = userId();
    player->eventId = eventId;
    player->superBossId = id;
    return player;
}

// Counts the marks before the first one above the damage, so the marks must ascend. With marks 100
// and 200, damage 99 gives 0, 100 gives 1 and 200 gives 2.
int32_t EventSuperBossEntity::DamageProgressNum() const {
    auto damage = GetUserSuperBossEntity()->damage;
    auto marks = orEmpty(splitHp);
    return int32_t(std::ranges::find_if(marks, [&](int64_t mark) { return damage < mark; }) - marks.begin());
}

bool EventSuperBossEntity::IsCleard() const { return GetUserSuperBossEntity()->damage >= maxHp; }
bool EventSuperBossEntity::IsHidden() const { return script::number(script, UI_HIDDEN) == 1; }

bool EventSuperBossEntity::InUIDisplayPeriod() const {
    // Whether the player has reached the phase that the script names, or cleared the quest when it names none.
    auto hasPassed = [&](const char* questKey, const char* phaseKey) {
        auto& quests = table<UserQuestMaster>();
        auto quest = quests.getEntityFromId(userId(), script::number(script, questKey));
        // A quest that the player has no row for counts as not passed: it neither ends the period
        // nor starts it.
        if (!quest) return false;
        return script::has(script, phaseKey) ? quest->questPhase >= script::number(script, phaseKey)
                                             : quest->clearNum > 0;
    };
    // The end is checked first, so a passed end quest hides the boss whatever the start quest
    // says. Without a start quest the period is open from the outset.
    if (script::has(script, UI_END_QUEST_ID_KEY) && hasPassed(UI_END_QUEST_ID_KEY, UI_END_QUEST_PHASE_KEY))
        return false;
    return !script::has(script, UI_START_QUEST_ID_KEY) || hasPassed(UI_START_QUEST_ID_KEY, UI_START_QUEST_PHASE_KEY);
}

// ---- the order in which the player met them
static std::string place(int32_t eventId, size_t n) { return formatText(EventSuperBossMaster::SAVE_KEY, eventId, n); }

// Reads places 0, 1, 2 and so on until one gives 0. The places must therefore have no gap, and a
// boss with id 0 could not be kept.
static std::vector<int32_t> metBosses(int32_t eventId) {
    std::vector<int32_t> ids;
    while (auto id = int32_t(Preferences::plain().getInt(place(eventId, ids.size())))) ids.push_back(id);
    return ids;
}

bool EventSuperBossEntity::IsEncounted() const {
    if (!InUIDisplayPeriod()) return false;
    auto met = metBosses(eventId);
    // A remembered boss stays met without another look at its quests, but only within the display
    // period tested above.
    if (std::ranges::find(met, id) != met.end()) return true;
    if (splitQuestIds.isEmpty()) return false;
    auto& quests = table<UserQuestMaster>();
    if (quests.getChallengeCountsFromId(userId(), splitQuestIds[0]) > 0) return true;
    return clsQuestCheck::Instance().IsQuestRelease(splitQuestIds[0], -1, CondType::Kind::NONE);
}

List<Ref<EventSuperBossEntity>> EventSuperBossMaster::GetCurrentListByEventId(int32_t eventId) const {
    auto bosses = selectRows(*this, [&](auto& row) { return row.eventId == eventId && row.IsEncounted(); });
    if (bosses.empty()) return {};
    auto met = metBosses(eventId);
    for (auto& boss : bosses) {
        // Known bosses keep their place and new ones go to the end. If 7 is stored and the rows
        // are 5 and 7, then 5 gets place 1 and the list comes out as 7, 5.
        if (std::ranges::find(met, boss->id) != met.end()) continue;
        Preferences::plain().setInt(place(eventId, met.size()), boss->id);
        met.push_back(boss->id);
    }
    Preferences::plain().save();
    // Every listed boss is in met by now, so each has a real position to sort by.
    std::ranges::stable_sort(bosses, {}, [&](auto& boss) { return std::ranges::find(met, boss->id) - met.begin(); });
    return List(std::move(bosses));
}

void EventSuperBossMaster::DeleteContinueData() const {
    for (auto& row : rows()) {
        // Goes by whether the key exists, not by its value. Further rows of the same event find
        // place 0 already gone and do nothing.
        for (size_t n = 0; Preferences::plain().has(place(row.eventId, n)); ++n) {
            Preferences::plain().remove(place(row.eventId, n));
        }
    }
}

// ---- panels
const Value* EventBossStatusUiEntity::GetScriptObj(std::string_view key) const { return script::find(script, key); }
int32_t EventBossStatusUiEntity::GetScriptIntParam(std::string_view key, int32_t defVal) const {
    return script::number(script, key, defVal);
}
int32_t EventBossStatusUiEntity::GetScriptStringParam(std::string_view key, int32_t defVal) const {
    auto text = script::text(script, key).value_or("");
    // Unsigned, so that all eight hexadecimal digits fit: "ffffffff" reads without overflow and
    // becomes -1 as int32_t.
    uint32_t number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, 16);
    // The whole text must be digits. "ff" gives 255, while an empty text, "0x10" (reading stops at
    // the x) or a number beyond 32 bits gives defVal.
    return error == std::errc() && end == text.data() + text.size() ? int32_t(number) : defVal;
}
engine::Colour EventBossStatusUiEntity::GetTextEffectColor() const { return colourOf(GetTextEffectColorValue()); }

std::vector<Ref<EventBossStatusUiEntity>> EventBossStatusUiMaster::GetEntityListFromEventId(int32_t eventId) const {
    return selectRows(*this, [&](auto& row) { return row.eventId == eventId; });
}
}
