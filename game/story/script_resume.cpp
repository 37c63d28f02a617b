// What lets a story go on where the player left the game: the talk, its last line, and the answers given in it.
#include "engine/device/preferences.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/story/script_manager.h"
#include "game/story/script_numbers.h"
#include "game/story/talk_script_info.h"

namespace game {
// The last line lies in the plain store, the talk and the answers in the sealed one, so a change
// to both needs two saves.
static constexpr const char *TalkResumeKey = "TalkResume", *TalkResumeKeyV2 = "TalkResumeV2",
                            *KEY_SWITCH_INFO = "SwitchSelections", *KEY_LINE_INFO = "LastScriptLine";

// ---- the talk
void ScriptManager::SaveTalkResumeInfo(const TalkScriptInfo& talkInfo) {
    if (!talkInfo.restoreLine) DeleteLineInfo(); // it belongs to what was told before
    Preferences::plain().save();                 // first: no story goes on at another one's line
    Preferences::sealed().setText(TalkResumeKeyV2, JsonManager::toJson(*talkInfo.GetInfoForSave()));
    Preferences::sealed().save();
}
// An older version kept only the quest: its story went on after the battle.
static Ref<TalkScriptInfo> readOldTalk(const std::string& text) {
    auto talk = json::parse(text);
    // Only a dictionary can be searched, and only the text "1.0" is taken as a version; anything
    // else counts as no talk.
    auto version = talk.isDictionary() ? talk.find("version") : nullptr;
    if (!version || !version->isText() || version->asText() != "1.0") return {};
    auto quest = int32_t(talk["questId"].asInt()), phase = int32_t(talk["phase"].asInt());
    auto row = table<QuestMaster>().getEntityFromId(quest);
    if (!row) return {};
    // A phase without a battle is taken up as such a quest, any other as the talk after the
    // battle.
    auto type = row->HasFlag(QuestEntity::Flag::NO_BATTLE, phase) ? TalkType::NOBATTLE_QUEST : TalkType::BATTLE_AFTER;
    return make<TalkScriptInfo>(row->GetWarId(), quest, phase, type, QuestTalkPhase::AFTER_BATTLE_BEFORE_DEMO, 1,
                                WinResult::Normal);
}
// Null means that there is nothing to go on with: no record, an unknown version, a quest that is
// gone, or a text that can't be read.
Ref<TalkScriptInfo> ScriptManager::GetTalkResumeInfo() {
    auto& store = Preferences::sealed();
    try {
        if (store.has(TalkResumeKey)) return readOldTalk(store.getText(TalkResumeKey));
        auto text = store.getText(TalkResumeKeyV2);
        auto saved = text.empty() ? nullptr : JsonManager::Deserialize<TalkScriptSaveInfo>(text);
        return saved ? make<TalkScriptInfo>(*saved) : nullptr;
    } catch (const std::exception&) { // a damaged record
        return {};
    }
}
void ScriptManager::DeleteTalkResumeInfo() {
    // Both keys go, or a talk kept in the older form would be found again.
    for (auto key : {TalkResumeKey, TalkResumeKeyV2}) Preferences::sealed().remove(key);
    DeleteLineInfo();
    Preferences::sealed().save();
    Preferences::plain().save();
}

// ---- its last line
void ScriptManager::BackUpLineInfo(int32_t line) {
    // Written only for an ordinary story told in its own place. A story from the collection or one
    // that was entered by a jump doesn't overwrite the line.
    if (playMode == PlayMode::NORMAL && !isCollection && !isElsewhere && !IsJumpLine() && isSkip &&
        !isEffectMessageStopping)
        Preferences::plain().setInt(KEY_LINE_INFO, line);
}
// -1 stands for no line, so that 0 can be a real one.
int32_t ScriptManager::GetLastLineInfo() { return int32_t(Preferences::plain().getInt(KEY_LINE_INFO, -1)); }
// Doesn't save by itself; SaveTalkResumeInfo and DeleteTalkResumeInfo save both stores after it.
void ScriptManager::DeleteLineInfo() {
    Preferences::plain().remove(KEY_LINE_INFO);
    Preferences::sealed().remove(KEY_SWITCH_INFO);
}

// ---- the answers, by the entry that asked. They hold for one story.
static constexpr const char* Label = "label";
void ScriptManager::SaveSwitchSelection(Text switchLine, Text idx) {
    if (playMode == PlayMode::DEBUG || isCollection || isElsewhere) return;
    // Brings in the earlier answers of this story first, because the whole record is written anew
    // below. Without it, an answer given before a restart would be lost.
    readSwitchSelections();
    // The story's label lies among the answers; their keys are line numbers, so the two don't
    // clash.
    switchSelections.set(Label, scriptLabel);
    switchSelections.set(switchLine, idx);
    Value stored = Value::dictionary();
    for (auto& [key, answer] : switchSelections) stored.set(key, answer);
    std::string text;
    json::write(text, stored);
    Preferences::sealed().setText(KEY_SWITCH_INFO, text);
    Preferences::sealed().save();
}
// A line without an answer gives 0, just as a stored 0 does.
int32_t ScriptManager::GetSwitchSelection(int32_t switchLine) {
    readSwitchSelections();
    auto answer = switchSelections.find(std::to_string(switchLine));
    return answer ? intOf(*answer) : 0;
}
// The map in memory is used as long as its label is that of the running story. Otherwise the
// stored record is read and checked by the same label; if it belongs to another story, map and
// record are both dropped, so that its answers aren't applied here.
void ScriptManager::readSwitchSelections() {
    auto isOurs = [this] {
        auto label = switchSelections.find(Label);
        return label && *label == scriptLabel;
    };
    if (isOurs()) return;
    switchSelections.clear();
    auto& store = Preferences::sealed();
    if (!store.has(KEY_SWITCH_INFO)) return;
    try {
        auto stored = json::parse(store.getText(KEY_SWITCH_INFO));
        for (auto& [key, answer] : stored.members()) switchSelections.set(key, answer.asText());
    } catch (const std::exception&) { // a damaged record
    }
    if (isOurs()) return;
    switchSelections.clear();
    store.remove(KEY_SWITCH_INFO);
}
}
