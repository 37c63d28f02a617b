// The voices of a battle: which sheet and line a servant has, and who speaks.
#include "game/assets/servant_asset_load_manager.h"
#include "game/battle/battle_skill_info_data.h"
#include "game/common/kinds/voice.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/command_spell.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"
#include "game/masterdata/tables/servant/servant_voice.h"
#include "game/sound/sound_manager.h"

namespace game {
using std::to_string;

// Works in two steps: the servant's own voice id comes first, and the table of limit changes then
// turns it into the one for this limitCount.
int32_t ServantAssetLoadManager::getVoiceId(int32_t svtId, int32_t limitCount) {
    auto& changes = table<ServantLimitAddMaster>();
    return changes.getVoiceId(ServantVoiceMaster::getSvtVoiceId(svtId), limitCount);
}
int32_t ServantAssetLoadManager::getVoicePrefix(int32_t svtId, int32_t limitCount) {
    auto& changes = table<ServantLimitAddMaster>();
    return changes.getVoicePrefix(ServantVoiceMaster::getSvtVoiceId(svtId), limitCount);
}
// An overwrite of 0 means there is none. With servant 100 and overwrite 500 the sheet is that of
// 500, whatever the limit says.
static int32_t voiceOf(int32_t svtId, int32_t limitCount, int32_t overwriteSvtVoiceId) {
    return overwriteSvtVoiceId != 0 ? overwriteSvtVoiceId : ServantAssetLoadManager::getVoiceId(svtId, limitCount);
}
// The prefix depends on servant and limit alone; an overwritten voice id changes the sheet but not
// the line. Prefix 1 and type "B010" give "1_B010".
static std::string lineOf(int32_t svtId, int32_t limit, const std::string& voiceType) {
    return to_string(ServantAssetLoadManager::getVoicePrefix(svtId, limit)) + "_" + voiceType;
}

// ---- sheets
void ServantAssetLoadManager::loadSheet(const std::string& name) {
    auto manager = Instance();
    if (!manager || !SoundManager::Instance()) return;
    // Raised before the request, so that an answer given at once would already find it counted.
    ++manager->soundCount;
    auto end = manager->whileAlive([manager] {
        if (manager->soundCount > 0) --manager->soundCount; // the battle may have begun anew meanwhile
    });
    SoundManager::loadAudioAssetStorage(name, end, SoundManager::CueType::ALL);
}
void ServantAssetLoadManager::preloadServantVoice(int32_t svtId, int32_t limitCount, int32_t overwriteSvtVoiceId) {
    // A voice id of 0 means the servant has no sheet, and nothing is requested.
    if (auto id = voiceOf(svtId, limitCount, overwriteSvtVoiceId)) loadSheet("Servants_" + to_string(id));
}
// Works out the sheet's name anew, so it needs the same three arguments as the preload; another
// limit or overwrite could release a different sheet.
void ServantAssetLoadManager::unloadServantVoice(int32_t svtId, int32_t limitCount, int32_t overwriteSvtVoiceId) {
    if (auto id = voiceOf(svtId, limitCount, overwriteSvtVoiceId))
        SoundManager::releaseAudioAssetStorage("Servants_" + to_string(id));
}
// Gives an empty name for no skill, for id or level 0, for a level without a row and for a row
// without a voice. Preload and unload both skip empty names, which keeps them in step.
static std::string sheetOf(const ServantAssetLoadManager::Skill& skill) {
    if (!skill || skill->skillId() == 0 || skill->skilllv == 0) return {};
    auto row = table<SkillLvMaster>().getEntityFromId(skill->skillId(), skill->skilllv);
    return row ? row->getVoiceAssetName().value_or("") : "";
}
void ServantAssetLoadManager::preloadSkillAnyVoice(const Skill& skillInfo) {
    if (auto sheet = sheetOf(skillInfo); !sheet.empty()) loadSheet(sheet);
}
void ServantAssetLoadManager::unloadSkillAnyVoice(const Skill& skillInfo) {
    if (auto sheet = sheetOf(skillInfo); !sheet.empty()) SoundManager::releaseAudioAssetStorage(sheet);
}
// Lists the sheets of the spells that can be used in battle. A sheet that two spells share appears
// twice, so it is loaded twice and released twice.
static ServantAssetLoadManager::Names commandSpellSheets() {
    ServantAssetLoadManager::Names sheets;
    for (auto& spell : table<CommandSpellMaster>().rows()) {
        auto sheet = spell.isUseBattle() ? spell.getVoiceAssetName().value_or("") : "";
        if (!sheet.empty()) sheets.push_back(sheet);
    }
    return sheets;
}
void ServantAssetLoadManager::preloadCommandSpellAnyVoice() {
    for (auto& sheet : commandSpellSheets()) loadSheet(sheet);
}
void ServantAssetLoadManager::unloadCommandSpellAnyVoice() {
    for (auto& sheet : commandSpellSheets()) SoundManager::releaseAudioAssetStorage(sheet);
}

// ---- speaking
ServantAssetLoadManager::Player ServantAssetLoadManager::playBattleVoice(int32_t svtId, int32_t limit,
                                                                         int32_t overwriteSvtVoiceId,
                                                                         const std::string& voiceTypeId, float volume,
                                                                         Callback callback, int32_t uniqueId,
                                                                         bool isNp) {
    auto manager = Instance();
    // A caller may be waiting for the voice to end, so the callback runs at once when there is
    // nobody to speak.
    if (!manager || !getSvtEntity(svtId)) {
        if (callback) callback();
        return {};
    }
    // One actor speaks one line at a time. The old voice must be stopped before its entry in
    // ActorVoice is replaced below, as StopVoice() could not find it afterwards. Id -1 stops
    // nothing, so voices under it may overlap, though the latest is still stored.
    if (uniqueId != -1) StopVoice(uniqueId);
    // Noted before playing and whatever playVoice() returns: GetLastVoiceType() tells what was
    // asked for, not what was heard.
    manager->LastActorVoice[uniqueId] = voiceTypeId;
    // The name has a slash here, "Servants/100", while loading, releasing and the two checks below
    // use an underscore, "Servants_100".
    auto sheet = (isNp ? "Ultimar/" : "Servants/") + to_string(voiceOf(svtId, limit, overwriteSvtVoiceId));
    return manager->ActorVoice[uniqueId] =
               SoundManager::playVoice(sheet, lineOf(svtId, limit, voiceTypeId), volume, std::move(callback));
}
// Plays a file of the servant's sheet as a sound effect. It is not entered in ActorVoice, so
// StopVoice() does not reach it and it does not cut off the actor's line.
ServantAssetLoadManager::Player ServantAssetLoadManager::playBattleVoiceSe(int32_t svtId, int32_t limit,
                                                                           int32_t overwriteSvtVoiceId,
                                                                           const std::string& fileName, float volume) {
    if (!getSvtEntity(svtId)) return {};
    return SoundManager::playSe("Servants/" + to_string(voiceOf(svtId, limit, overwriteSvtVoiceId)), fileName, volume,
                                Callback());
}
bool ServantAssetLoadManager::ExistsBattleVoice(int32_t svtId, int32_t limit, int32_t overwriteSvtVoiceId,
                                                int32_t type) {
    auto sound = SoundManager::Instance();
    auto line = Voice::getFileName(Voice::BATTLE(type));
    // The order of the tests matters: a type without a file name must end here, before lineOf()
    // makes a string of it.
    return sound && line &&
           sound->IsExistsSound("Servants_" + to_string(voiceOf(svtId, limit, overwriteSvtVoiceId)),
                                lineOf(svtId, limit, line));
}
// Unlike ExistsBattleVoice(), takes the line's type as text, can look in the Ultimar sheet, and
// answers false for a servant without an entity.
bool ServantAssetLoadManager::checkBattleVoice(int32_t svtId, int32_t limit, int32_t overwriteSvtVoiceId,
                                               const std::string& voiceTypeId, bool isNp) {
    if (!getSvtEntity(svtId)) return false;
    auto sheet = (isNp ? "Ultimar_" : "Servants_") + to_string(voiceOf(svtId, limit, overwriteSvtVoiceId));
    return SoundManager::checkServantVoice(sheet, lineOf(svtId, limit, voiceTypeId), false);
}
std::string ServantAssetLoadManager::GetLastVoiceType(int32_t uniqueId) {
    auto manager = Instance();
    // Without a manager there is no map to take an iterator from, so an empty one fills its place.
    // The next line tests the manager first and so does not compare it. The result is empty for an
    // actor who has not spoken.
    auto found = manager ? manager->LastActorVoice.find(uniqueId) : decltype(manager->LastActorVoice.end())();
    return manager && found != manager->LastActorVoice.end() ? found->second : "";
}
void ServantAssetLoadManager::StopVoice(int32_t uniqueId) {
    auto manager = Instance();
    if (!manager) return;
    auto voice = manager->ActorVoice.find(uniqueId);
    // An entry may exist with no player in it, when playVoice() had none to give. The entry stays
    // after stopping, until the actor's next voice replaces it.
    if (voice != manager->ActorVoice.end() && voice->second) voice->second->StopSe(0);
}
}
