/*
 * Reads and writes a few keys in one preference store, almost entirely through static functions
 * that need no BattleData object. Single values go in as they are, while the turns per wave and
 * the flags per servant are packed into comma-separated text and parsed back piece by piece. Some
 * setters call save() at once, some leave it to a bool argument and some don't call it, so a
 * caller can put several changes under one save. The two deleting functions clear different sets
 * of keys.
 */
#include "game/battle/battle_data.h"
#include "engine/device/preferences.h"
#include "engine/scene/graph.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_save.h"
#include "game/battle/battle_stage.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/system/constant.h"

namespace game {
FIELDS(BattleData, rootfsm, fsm, logic, perf)

BattleData::BattleData() : changePhaseNotify(make<ChangeBattlePhaseNotify>()) {}
// The header only declares SaveData, so the destructor stands here, where battle_save.h is
// included.
BattleData::~BattleData() = default;
void BattleData::destroyed() { release(); }

namespace {
// These strings are the stored names, odd spellings included; a changed one would no longer find
// the values already on a device.
constexpr const char *BattleKey = "SAVEKEY_", *VersionKey = "Version", *QuestKey = "QUESTID",
                     *PhaseKey = "QUESTPHASEID", *ReserveKey = "RESERVE_BATTKE_SAVEKEY",
                     *ContinueKey = "CONTINUE_BATTLE_SAVEKEY", *SpellKey = "COMMAND_SPELL_BATTLE_SAVEKEY",
                     *CountKey = "CONTINUECOUNT", *TurnsKey = "QUESTUSEDTURNSAVEKEY",
                     *FlagsKey = "BATTLE_SVT_COMMON_FLAG", *FormKey = "IsDuelMessagePack";
constexpr const char* NothingPlayed = "Initial";

engine::Preferences& store() { return engine::Preferences::sealed(); }
// Accepts a number only if it fills the whole text: "12" gives 12, while "", "12a" and a value
// beyond int32_t give nothing.
std::optional<int32_t> number(std::string_view text) {
    int32_t n = 0;
    auto end = text.data() + text.size();
    bool isNumber = !text.empty() && std::from_chars(text.data(), end, n) == std::from_chars_result{end, {}};
    return isNumber ? std::optional(n) : std::nullopt;
}
void saveIf(bool isWanted) {
    if (isWanted) store().save();
}
}

int64_t BattleData::getResumeBattleId() { return store().getInt(BattleKey, -1); }
void BattleData::setResumeBattleId(int64_t battleId, int32_t questId, int32_t questPhase) {
    store().setInt(BattleKey, battleId);
    store().setText(VersionKey, NothingPlayed);
    store().setInt(QuestKey, questId);
    store().setInt(PhaseKey, questPhase);
    store().save();
}
int32_t BattleData::getSavedQuestId() { return int32_t(store().getInt(QuestKey)); }
int32_t BattleData::getSavedQuestPhase() { return int32_t(store().getInt(PhaseKey)); }
bool BattleData::isReserveResumeBattle() { return store().getInt(ReserveKey) != 0; }
// An id of 0 leaves the stored quest or phase as it was, so the flag can be changed without losing
// them.
void BattleData::setReserveResumeBattle(bool isResume, int32_t questId, int32_t questPhase) {
    store().setInt(ReserveKey, isResume);
    if (questId != 0) store().setInt(QuestKey, questId);
    if (questPhase != 0) store().setInt(PhaseKey, questPhase);
    store().save();
}
// A missing key reads as 1 and so counts as saved; only a stored 0 says no.
bool BattleData::isSaved() { return store().getInt(FormKey, 1) != 0; }

int32_t BattleData::getContinueBattleFlg() { return int32_t(store().getInt(ContinueKey)); }
void BattleData::setContinueBattleFlg(int32_t flag, bool save) {
    store().setInt(ContinueKey, flag);
    saveIf(save);
}
int32_t BattleData::getCommandSpellIdBattle() { return int32_t(store().getInt(SpellKey)); }
void BattleData::setCommandSpellIdBattle(int32_t id, bool save) {
    store().setInt(SpellKey, id);
    saveIf(save);
}
int32_t BattleData::loadContinueCount() { return int32_t(store().getInt(CountKey)); }
void BattleData::saveContinueCount(int32_t count) { store().setInt(CountKey, count); }

void BattleData::saveWaveClearTurn(const engine::List<int32_t>& turns) {
    if (!turns) return;
    std::string text;
    for (auto turn : turns) text += (text.empty() ? "" : ",") + std::to_string(turn);
    store().setText(TurnsKey, text);
}
engine::List<int32_t> BattleData::getWaveClearTurn() {
    auto turns = engine::List<int32_t>::empty();
    if (!store().has(TurnsKey)) return turns;
    // A piece that is no number becomes 0 instead of being dropped, so that later waves keep their
    // places in the list.
    for (auto& piece : script::split(store().getText(TurnsKey), ',')) turns.add(number(piece).value_or(0));
    return turns;
}

engine::Dict<int32_t, int32_t> BattleData::GetSavedServantCommonFlagDict() {
    engine::Dict<int32_t, int32_t> flags;
    for (auto& pair : script::split(store().getText(FlagsKey), ',')) {
        // For "5:1" colon is 1, which gives 5 and 1. Without a colon both cuts stop at the end,
        // the flag's text is empty and the pair is skipped.
        auto colon = std::min(pair.find(':'), pair.size());
        auto servant = number(pair.substr(0, colon)), flag = number(pair.substr(std::min(colon + 1, pair.size())));
        if (servant && flag) flags.set(*servant, *flag);
    }
    return flags;
}
void BattleData::SaveServantCommonFlag(int32_t servantId, int32_t commonFlag) {
    // The text is rewritten as a whole, so the other servants' flags have to be read back first or
    // they would be lost.
    auto flags = GetSavedServantCommonFlagDict();
    flags.set(servantId, commonFlag);
    std::string text;
    for (auto& [servant, flag] : flags) text += std::to_string(servant) + ":" + std::to_string(flag) + ",";
    store().setText(FlagsKey, text);
    store().save();
}
int32_t BattleData::GetSavedServantCommonFlag(int32_t servantId, int32_t defaultFlag) {
    auto flags = GetSavedServantCommonFlagDict();
    auto flag = flags.find(servantId);
    return flag ? *flag : defaultFlag;
}

bool BattleData::deleteSaveData() {
    // Version, quest, phase, reservation and form stay stored; DeleteContinueData() removes those.
    for (auto key : {ContinueKey, SpellKey, BattleKey, TurnsKey, CountKey, FlagsKey}) store().remove(key);
    store().save();
    return true;
}
// Leaves the servants' flags, which deleteSaveData() removes, and doesn't call save() itself.
void BattleData::DeleteContinueData() {
    for (auto key : {"skipSkill", "hightSpeed", "TdConstantVel", BattleKey, ReserveKey, QuestKey, PhaseKey, ContinueKey,
                     SpellKey, VersionKey, FormKey, "DUEL", "Battle", TurnsKey, CountKey})
        store().remove(key);
}
}
