/*
 * Answers what an ascension stage or a costume changes for a servant, from rows keyed by servant
 * and stage. Where no row exists, the lookups fall back on the servant's own id, on zero or on the
 * caller's value. Optional settings sit in a row's script and are read through the script helpers
 * with a default. The voice lookups also use the set that preProcess takes from ServantMaster, so
 * it has to run before them.
 */
#include "game/masterdata/tables/servant/servant_limit_add.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/servant/servant.h"
#include <algorithm>

namespace game {
REFLECT(ServantLimitAddEntity, svtId, limitCount, battleCharaId, battleCharaLimitCount, fileConvertLimitCount,
        battleCharaOffsetX, battleCharaOffsetY, battleCharaOffsetZ, svtVoiceId, voicePrefix, individuality, script)
TABLE(ServantLimitAddMaster, "mstSvtLimitAdd")

const Value* ServantLimitAddEntity::getScriptObject(std::string_view name) const { return script::find(script, name); }
int32_t ServantLimitAddEntity::getScript(std::string_view name, int32_t defVal) const {
    return script::number(script, name, defVal);
}
float ServantLimitAddEntity::getScriptFloat(std::string_view name, float defVal) const {
    return script::fraction(script, name, defVal);
}
List<int32_t> ServantLimitAddEntity::getScriptIntArrayParam(std::string_view name, const List<int32_t>& defVal) const {
    return script::numbers(script, name, defVal);
}
// A missing entry becomes an empty string, and ExistOverwriteTDInfo takes emptiness as absence.
std::string ServantLimitAddEntity::text(std::string_view name) const { return script::text(script, name).value_or(""); }
// Name, ruby and file name count only as a set: with one of them empty, the master keeps the
// original name.
bool ServantLimitAddEntity::ExistOverwriteTDInfo() const {
    return !GetOverwriteTDName().empty() && !GetOverwriteTDRuby().empty() && !GetOverwriteTDFileName().empty();
}

bool ServantLimitAddMaster::preProcess() {
    // Emptied first, or a second run would keep servants of the earlier data.
    isVoiceList.clear();
    table<ServantMaster>().MargeServantVoiceId(isVoiceList);
    return true;
}
int32_t ServantLimitAddMaster::getVoiceId(int32_t svtId, int32_t limitCount) const {
    // A row decides alone, even when its voice id is 0; the set is asked only for a stage without
    // a row.
    if (auto row = getEntityFromId(svtId, limitCount)) return row->svtVoiceId;
    return isVoiceList.contains(svtId) ? svtId : 0;
}
int32_t ServantLimitAddMaster::getVoicePrefix(int32_t svtId, int32_t limitCount) const {
    auto row = getEntityFromId(svtId, limitCount);
    return row ? row->voicePrefix : 0;
}
void ServantLimitAddMaster::getVoiceIndex(int32_t& voiceId, int32_t& voicePrefix, int32_t svtId,
                                          int32_t limitCount) const {
    voiceId = getVoiceId(svtId, limitCount);
    voicePrefix = getVoicePrefix(svtId, limitCount);
}
List<int32_t> ServantLimitAddMaster::getVoiceLimitCountList(int32_t svtId, int32_t maxLimitCount,
                                                            const List<int32_t>& costumeIds) const {
    std::vector<int32_t> stages;
    std::vector<std::pair<int32_t, int32_t>> voiceSets;
    auto add = [&](int32_t stage, bool isOwnAllowed) {
        auto row = getEntityFromId(svtId, stage);
        // Without a row a stage sounds like the servant's own set 0, so only stage 0 may stand for
        // that set.
        if (!row && !isOwnAllowed) return;
        auto voices = row ? std::pair(row->svtVoiceId, row->voicePrefix) : std::pair(svtId, 0);
        // The first stage with a set represents it. With servant 500, a limit of 4 and one row, at
        // stage 3 with voices (500, 1), stage 0 adds (500, 0), stage 3 adds (500, 1), and the
        // result is {0, 3}.
        if (std::ranges::find(voiceSets, voices) != voiceSets.end()) return;
        voiceSets.push_back(voices);
        stages.push_back(stage);
    };
    for (int32_t stage = 0; stage <= maxLimitCount; ++stage) add(stage, stage == 0);
    for (auto costume : orEmpty(costumeIds)) {
        if (costume >= 1) add(costume, false);
    }
    return List<int32_t>(std::move(stages));
}

std::string ServantLimitAddMaster::getBattleChrId(int32_t svtId, int32_t limitCount) const {
    auto row = getEntityFromId(svtId, limitCount);
    return std::to_string(row ? row->battleCharaId : svtId);
}
void ServantLimitAddMaster::getCostumeId(int32_t& svtId, int32_t& imageLimitCount) const {
    // Both arguments are input and output, so the row is fetched before either is changed. (500,
    // 11) with a row of figure 510 and file stage 3 becomes (510, 3); without a row it becomes
    // (500, 0).
    auto row = getEntityFromId(svtId, imageLimitCount);
    if (row) svtId = row->battleCharaId;
    imageLimitCount = row ? row->fileConvertLimitCount : 0;
}
std::string ServantLimitAddMaster::GetOverwriteTDName(int32_t svtId, int32_t dispLimitCount,
                                                      const std::string& orginalTDName, int32_t tdLv) const {
    auto servant = table<ServantMaster>().getEntityFromId(svtId);
    auto row = getEntityFromId(svtId, dispLimitCount);
    // The replaced name appears only once the servant's true name may be shown.
    if (!servant || !servant->IsNameTrue() || !row || !row->ExistOverwriteTDInfo()) return orginalTDName;
    auto name = row->GetOverwriteTDName();
    // A level below 1 means that no level is written beside the name.
    return tdLv < 1 ? LocalizationManager::Format("NP_NAME", name)
                    : LocalizationManager::Format("NP_NAME_LEVEL", name, tdLv);
}
}
