/*
 * Decides whether a voice line is released, may play or is open in the archive, and finds the
 * caption of a treasure device's voice. The code here picks table rows and joins their results,
 * while CondType tests most single conditions. VoiceCondMaster combines a main result from its
 * caller with groups of further rows; the play and archive checks hand their rows by idx to
 * passesReleaseGroups. Captions are found by a voice prefix, which in battle comes from the acting
 * servant.
 */
#include "game/masterdata/tables/servant/voice_conditions.h"
#include "engine/core/log.h"
#include "game/common/helpers/release_groups.h"
#include "game/common/kinds/voice.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"
#include "game/masterdata/tables/servant/servant_voice.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/sequence/battle_sequence_manager.h"
#include "game/userdata/conditions/cond_type.h"
#include <algorithm>

namespace game {
REFLECT(VoiceReleaseEntity, voiceId, condType, condValue)
TABLE(VoiceReleaseMaster, "mstVoiceRelease")
REFLECT(VoiceClosedMessageEntity, id, message)
TABLE(VoiceClosedMessageMaster, "mstVoiceClosedMessage")
REFLECT(VoiceCondEntity, svtId, voicePrefix, voiceId, condType, targetId, condGroup, condValue, priority, closedType,
        condPriority, closedMessageId)
TABLE(VoiceCondMaster, "mstVoiceCond")
REFLECT(VoicePlayCondEntity, svtId, voicePrefix, voiceId, idx, condGroup, condType, targetId, condValues)
TABLE(VoicePlayCondMaster, "mstVoicePlayCond")
REFLECT(VoiceMaterialCondEntity, svtId, voicePrefix, voiceId, idx, condGroup, condType, targetId, condValues)
TABLE(VoiceMaterialCondMaster, "mstVoiceMaterialCond")
REFLECT(VoicePlayGroupEntity, id, svtVoiceType)
TABLE(VoicePlayGroupMaster, "mstVoicePlayGroup")
REFLECT(NpVoiceCaptionsEntity, id, voicePrefix, scriptJson)
TABLE(NpVoiceCaptionsMaster, "mstNpVoiceCaptions")

// ---- release
bool VoiceReleaseEntity::IsCondEnable(int32_t svtId) const {
    return CondType::IsOpen(CondType::Kind(condType), condValue, userId(), svtId);
}
std::vector<Ref<VoiceReleaseEntity>> VoiceReleaseMaster::GetEntitiyList(std::string_view voiceId) const {
    auto list = getEntitys();
    // Filters a local copy, so the table keeps its rows.
    std::erase_if(list, [&](auto& row) { return row->voiceId != voiceId; });
    return list;
}
bool VoiceReleaseMaster::IsCondEnable(std::string_view voiceId, int32_t svtId) const {
    return std::ranges::all_of(GetEntitiyList(voiceId), [&](auto& row) { return row->IsCondEnable(svtId); });
}
std::string VoiceClosedMessageMaster::GetClosedMessage(int32_t id) const {
    auto row = getEntityFromId(id);
    return row ? row->message : "";
}

// A row for another prefix counts as met: voicePrefix 1 asked with 0 gives true untested, while -1
// is tested for every prefix.
bool VoiceCondEntity::IsEnable(int32_t forServant, int32_t forPrefix) const {
    if (voicePrefix >= 0 && voicePrefix != forPrefix) return true; // it is about other voices
    auto kind = CondType::Kind(condType);
    return CondType::IsOpen(kind, kind == CondType::Kind::SVT_GET_BEFORE_EVENT_END ? forServant : targetId, condValue);
}
// Returns true at the first group whose rows all hold. Only failing rows with a priority above 0
// write closedType and the message, so the caller's values stay otherwise; an earlier group may
// have written them even when the result is true.
bool VoiceCondMaster::IsEnable(int32_t& closedType, int32_t svtVoiceId, std::string_view voiceId, int32_t voicePrefix,
                               bool isMainResult, int32_t svtId, std::string& overwriteCloseMessage) const {
    Dict<int32_t, std::vector<VoiceCondEntity*>> groups;
    for (auto row : byOwner_.of(*this, svtVoiceId)) {
        if (row->voiceId == voiceId) groups.at(row->condGroup).push_back(row);
    }
    for (auto& [group, conditions] : groups) {
        // With a false main result the rows of group 0 cannot save it, yet they are still walked
        // so that failing ones set how the line shows.
        bool holds = group != 0 || isMainResult;
        int32_t highest = 0, highestMessage = 0; // of the failing rows the most important ones speak
        for (auto row : conditions) {
            if (row->IsEnable(svtId, voicePrefix)) continue;
            holds = false;
            // The maximum restarts at 0 for each group. Of failing rows with priorities 3, 5 and 5
            // the first 5 sets closedType; a row of priority 0 sets nothing.
            if (row->priority > highest) {
                highest = row->priority;
                closedType = row->closedType;
            }
            // The message is ranked by condPriority alone, so it may come from another row than
            // closedType. An id without a message row makes it empty.
            if (row->condPriority > highestMessage) {
                highestMessage = row->condPriority;
                overwriteCloseMessage = table<VoiceClosedMessageMaster>().GetClosedMessage(row->closedMessageId);
            }
        }
        if (holds) return true;
    }
    // No group held. Rows in group 0 would have failed by now, main result included; without such
    // rows the main result decides alone.
    return isMainResult && !groups.contains(0);
}

// ---- play
int32_t VoiceMaterialCondMaster::GetVoicePrefix(std::string& label) {
    // "0_H010" returns 0 and leaves "H010"; plain "H010" also returns 0 and stays unchanged.
    auto parts = script::split(label, '_');
    if (parts.size() < 2) return 0;
    label = parts[1];
    return script::readNumber(parts[0]).value_or(0);
}
// The first row of this voice and idx decides. Having no row counts as no prefix too.
bool VoicePlayCondMaster::IsNotPrefix(int32_t svtId, std::string_view voiceId, int32_t idx) const {
    for (auto row : byServant_.of(*this, svtId)) {
        if (row->voiceId == voiceId && row->idx == idx) return row->voicePrefix == VOICE_PREFIX_NONE;
    }
    return true;
}
bool VoicePlayCondMaster::isVoicePlay(int32_t svtId, const std::string& label,
                                      const std::vector<int32_t>& disableCondTypeList, int64_t userSvtId) const {
    auto voiceId = label;
    // GetVoicePrefix gives 0 for a label without a prefix, but 0 is also a real prefix, so the
    // underscore has to be looked for separately.
    bool hasPrefix = label.find('_') != label.npos;
    auto prefix = VoiceMaterialCondMaster::GetVoicePrefix(voiceId);
    if (!hasPrefix) prefix = VOICE_PREFIX_NONE;
    return passesReleaseGroups(
        true, 1,
        [&](int32_t idx) {
            if (IsNotPrefix(svtId, voiceId, idx)) prefix = VOICE_PREFIX_NONE; // and for all later rows
            return getEntityFromId(svtId, prefix, voiceId, idx);
        },
        [&](auto& row) {
            // Kinds switched off by the caller count as met and are not evaluated.
            if (std::ranges::find(disableCondTypeList, row.condType) != disableCondTypeList.end()) return true;
            auto kind = CondType::Kind(row.condType);
            // For limit count kinds a given user servant is checked itself and targetId is left
            // out. The default of -1 takes the general check.
            if (userSvtId >= 0 && CondType::IsLimitCountCondType(kind))
                return CondType::IsOpenForUsrSvt(kind, row.getCondValue(), userSvtId);
            return CondType::IsOpen(kind, row.targetId, row.getCondValue());
        });
}
bool VoiceMaterialCondMaster::IsVoicePlay(int32_t svtId, int32_t voicePrefix, const std::string& voiceId,
                                          int32_t limitCount) const {
    return passesReleaseGroups(
        true, 1, [&](int32_t idx) { return getEntityFromId(svtId, voicePrefix, voiceId, idx); },
        [&](auto& row) {
            // With condValues 1 and 3, a limitCount of 3 passes and 2 fails. Other kinds read only
            // the first value.
            auto values = orEmpty(row.condValues);
            return CondType::Kind(row.condType) == CondType::Kind::LIMIT_COUNT
                       ? std::ranges::find(values, limitCount) != values.end()
                       : CondType::IsOpen(row.condType, row.targetId, row.getCondValue());
        });
}
std::vector<Ref<VoiceMaterialCondEntity>> VoiceMaterialCondMaster::GetEntityList(int32_t servantId, int32_t voicePrefix,
                                                                                 std::string_view voiceId) const {
    auto list = getEntitys();
    std::erase_if(list, [&](auto& row) {
        return row->svtId != servantId || row->voicePrefix != voicePrefix || row->voiceId != voiceId;
    });
    return list;
}
List<int32_t> VoiceMaterialCondMaster::GetPlayableLimitCountList(int32_t servantId, int32_t voicePrefix,
                                                                 std::string_view voiceId) const {
    // The first row about the limit count decides; later ones are not read. The copy lets the
    // caller change the list without touching the table's row.
    for (auto& row : GetEntityList(servantId, voicePrefix, voiceId)) {
        if (CondType::Kind(row->condType) == CondType::Kind::LIMIT_COUNT) return orEmpty(row->condValues).copy();
    }
    return orEmpty(List<int32_t>());
}
std::vector<std::string> VoicePlayGroupMaster::getVoiceIDList(int32_t voiceType) const {
    std::vector<std::string> ids;
    for (auto& row : rows()) {
        if (row.svtVoiceType == voiceType) ids.push_back(row.id);
    }
    return ids;
}

// ---- texts of devices
VoiceList NpVoiceCaptionsEntity::getVoiceList(std::string_view labelName) const {
    // Gives one list wrapped in a vector, or an empty vector when the label is not found or has no
    // infos, so element 0 may be read once empty() is false.
    auto voice = findVoice(scriptJson, labelName);
    return voice && !voice->infos.isEmpty() ? VoiceList{voice->infos} : VoiceList();
}
Ref<NpVoiceCaptionsEntity> NpVoiceCaptionsMaster::getEntity(int32_t svtId, int32_t limitCount) const {
    int32_t owner, prefix;
    // The captions are looked up by the owner and prefix that getVoiceIndex fills in, as the voice
    // may belong to another servant.
    table<ServantLimitAddMaster>().getVoiceIndex(owner, prefix, svtId, limitCount);
    return getEntityFromId(owner, prefix);
}
Ref<ServantVoiceData> NpVoiceCaptionsMaster::getNpVoice(int32_t svtId, int32_t limitCount,
                                                        const std::string& labelName) const {
    auto device = BattleSequenceManager::Instance();
    auto label = labelName;
    // Stays in use only when there is no acting servant; otherwise the block below replaces both
    // row and label.
    auto row = getEntity(svtId, limitCount);
    if (auto owner = device ? device->actor() : nullptr) { // whoever plays one speaks as he looks now
        auto looks = table<ServantLimitAddMaster>().getEntityFromId(owner->getServantId(), owner->getLimitCount());
        // With voicePrefix 2, "0_H010" becomes "2_H010". Without an underscore find returns npos,
        // and the min keeps substr in range; the label is then the prefix alone.
        label = std::to_string(looks ? looks->voicePrefix : 0) + label.substr(std::min(label.find('_'), label.size()));
        row = looks ? getEntityFromId(svtId, looks->voicePrefix) : getEntity(svtId, 0);
    }
    auto voices = row ? row->getNpVoiceList(label) : VoiceList();
    if (voices.empty()) return nullptr;
    // The id must equal the whole label, prefix included, so row and label have to be switched
    // together above.
    auto line = std::ranges::find_if(voices[0], [&](auto& line) { return line->id == label && !line->text.empty(); });
    return line == voices[0].end() ? nullptr : *line;
}
}
