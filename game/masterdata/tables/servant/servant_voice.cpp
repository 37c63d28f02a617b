/*
 * Finds the voice lines a servant may speak, by kind, stage and label. A servant and stage are
 * first turned into the owner and prefix of a voice set, since the voices may be filed under
 * another id; the set's script is then searched for a voice that holds the label. Play conditions
 * are asked of VoicePlayCondMaster on some of these paths and skipped on others, so the choice of
 * method matters. Sets or voices that aren't found give null or an empty list. The relation table
 * at the end sorts other servants into groups around one servant.
 */
#include "game/masterdata/tables/servant/servant_voice.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/servant/servant_change.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"
#include "game/masterdata/tables/servant/voice_conditions.h"
#include <algorithm>

namespace game {
REFLECT(ServantVoiceData, id, delay, face, text, form, interval)
REFLECT(ServantVoiceCond, condType, value)
REFLECT(SvtVoiceInfo, isInvalidVoiceList, overwriteName, overwriteNameDefault, overwritePriority, infos, conds)
REFLECT(ServantVoiceEntity, id, voicePrefix, type, scriptJson)
TABLE(ServantVoiceMaster, "mstSvtVoice")
REFLECT(ServantVoiceRelationEntity, svtId, relationSvtId, ascendOrder)
TABLE(ServantVoiceRelationMaster, "mstSvtVoiceRelation")
REFLECT(CampaignVoiceCaptionsEntity, voiceName, voiceId, text)
TABLE(CampaignVoiceCaptionsMaster, "mstCampaignVoiceCaptions")

using Type = SvtVoiceType::Type;
// A voice is a run of lines, and a label may name any of them, not just the first.
static bool hasLine(const SvtVoiceInfo& voice, std::string_view labelName) {
    return std::ranges::any_of(orEmpty(voice.infos), [&](auto& line) { return line->id == labelName; });
}
Ref<SvtVoiceInfo> findVoice(const List<Ref<SvtVoiceInfo>>& script, std::string_view labelName) {
    auto voices = orEmpty(script);
    // Labels ending in _B050 aren't looked up by line: they stand for the first voice of the
    // script.
    if (labelName.ends_with("_B050")) return voices.isEmpty() ? nullptr : voices[0];
    auto found = std::ranges::find_if(voices, [&](auto& voice) { return hasLine(*voice, labelName); });
    return found == voices.end() ? nullptr : *found;
}

// ---- a set, by label
int32_t ServantVoiceEntity::getSvtIdfromVoiceAssetName(std::string_view assetName) {
    auto parts = script::split(assetName, '_');
    // The name must have exactly two parts, the second a number: "Voice_100100" gives 100100. A
    // name with three parts, or with a second part that isn't a number, gives 0.
    return parts.size() == 2 ? script::readNumber(parts[1]).value_or(0) : 0;
}
VoiceList ServantVoiceEntity::getVoiceList(Type type) const {
    VoiceList all;
    if (!isOf(type)) return all;
    // Every voice is taken as it is, with no play conditions asked. getCondClearVoiceList() is the
    // filtered counterpart.
    for (auto& voice : orEmpty(scriptJson)) all.push_back(voice->infos);
    return all;
}
VoiceList ServantVoiceEntity::getVoiceList(Type type, std::string_view labelName,
                                           const std::vector<int32_t>& disableCondTypeList,
                                           bool isCheckPlayCond) const {
    if (!isOf(type)) return {};
    // Conditions are asked for these two kinds alone, and not for _B050 labels, which name a place
    // in the script instead of a line. For other kinds isCheckPlayCond has no effect.
    bool isChecked = isCheckPlayCond && (type == Type::HOME || type == Type::GROETH) && !labelName.ends_with("_B050");
    auto voice = isChecked && !table<VoicePlayCondMaster>().isVoicePlay(id, std::string(labelName), disableCondTypeList)
                     ? nullptr
                     : findVoice(scriptJson, labelName);
    // The result holds one voice at most, though its type is a list of voices.
    return voice && !voice->infos.isEmpty() ? VoiceList{voice->infos} : VoiceList();
}
Ref<SvtVoiceInfo> ServantVoiceEntity::getOverwriteData(Type type, std::string_view labelName) const {
    return isOf(type) ? findVoice(scriptJson, labelName) : nullptr;
}
List<Ref<ServantVoiceCond>> ServantVoiceEntity::getConds(Type type, std::string_view labelName) const {
    auto voice = getOverwriteData(type, labelName);
    return voice ? voice->conds : List<Ref<ServantVoiceCond>>();
}
VoiceList ServantVoiceEntity::getCondClearVoiceList(Type type, int32_t svtId) const {
    VoiceList playable;
    if (!isOf(type)) return playable;
    auto& conditions = table<VoicePlayCondMaster>();
    for (auto& voice : orEmpty(scriptJson)) {
        // The first line's label stands for the whole voice when its conditions are asked. Voices
        // without lines are passed over before infos[0] is read.
        if (!voice->infos.isEmpty() && conditions.isVoicePlay(svtId, voice->infos[0]->id))
            playable.push_back(voice->infos);
    }
    return playable;
}

// ---- the table
int32_t ServantVoiceMaster::getSvtVoiceId(int32_t svtId) {
    auto change = table<ServantChangeMaster>().GetEnableEntity(svtId);
    // Without an enabled change the servant's own id serves as the voice id.
    return change ? change->svtVoiceId : svtId;
}
static std::pair<int32_t, int32_t> ownerAndPrefix(int32_t svtId, int32_t limitCount) {
    int32_t owner, prefix;
    table<ServantLimitAddMaster>().getVoiceIndex(owner, prefix, svtId, limitCount);
    return {owner, prefix};
}
ServantVoiceMaster::Row ServantVoiceMaster::getEntity(Type voiceType, int32_t svtId, int32_t limitCount) const {
    auto [owner, prefix] = ownerAndPrefix(svtId, limitCount);
    return getEntityFromId(owner, prefix, voiceType);
}
ServantVoiceMaster::Row ServantVoiceMaster::getEntityEventReward(Type voiceType, int32_t svtId,
                                                                 int32_t limitCount) const {
    auto [owner, prefix] = ownerAndPrefix(svtId, limitCount);
    // An owner of 0 is replaced by the servant itself here. The plain getEntity() does no such
    // thing and would search for owner 0.
    return getEntityFromId(owner ? owner : svtId, prefix, voiceType);
}
static VoiceList voicesOf(const Ref<ServantVoiceEntity>& set, Type type, std::string_view labelName) {
    // Passing true asks the play conditions, and the empty list disables none of them.
    return set ? set->getVoiceList(type, labelName, {}, true) : VoiceList();
}
VoiceList ServantVoiceMaster::getEntity(Type voiceType, int32_t svtId, int32_t limitCount,
                                        std::string_view labelName) const {
    return voicesOf(getEntity(voiceType, svtId, limitCount), voiceType, labelName);
}
VoiceList ServantVoiceMaster::getEntityShopCombine(Type voiceType, int32_t svtId, int32_t limitCount,
                                                   std::string_view labelName) const {
    // Goes through the event reward lookup for the sake of its fallback to the servant's own id.
    return voicesOf(getEntityEventReward(voiceType, svtId, limitCount), voiceType, labelName);
}
std::array<ServantVoiceMaster::Row, size_t(Type::SUM)> ServantVoiceMaster::getEntity(int32_t svtId,
                                                                                     int32_t limitCount) const {
    std::array<Row, size_t(Type::SUM)> sets;
    auto [owner, prefix] = ownerAndPrefix(svtId, limitCount);
    // The place in the array is the number of the kind. Counting starts at 1, so place 0 stays
    // null, as does any kind without a set.
    for (size_t type = 1; type < sets.size(); ++type) sets[type] = getEntityFromId(owner, prefix, type);
    return sets;
}
std::vector<ServantVoiceMaster::Row> ServantVoiceMaster::getEntity(Type voiceType, int32_t svtId) const {
    std::vector<Row> sets;
    // svtId is taken as the owner directly, without going through ownerAndPrefix(), so sets of all
    // prefixes are returned.
    for (auto row : byOwner_.of(*this, svtId)) {
        if (row->isOf(voiceType)) sets.push_back(row);
    }
    return sets;
}
Ref<ServantVoiceData> ServantVoiceMaster::getNpVoice(int32_t svtId, int32_t limitCount,
                                                     std::string_view labelName) const {
    auto voices = getEntity(Type::TREASURE_DEVICE, svtId, limitCount, labelName);
    if (voices.empty()) return nullptr;
    auto line =
        std::ranges::find_if(voices[0], [&](auto& line) { return line->id == labelName && !line->text.empty(); });
    return line == voices[0].end() ? nullptr : *line;
}
VoiceList ServantVoiceMaster::getHomeVoiceList(int32_t svtId, int32_t limitCount, std::string_view labelName) const {
    auto set = getEntity(Type::HOME, svtId, limitCount);
    return set ? set->getVoiceList(Type::HOME, labelName) : VoiceList();
}
VoiceList ServantVoiceMaster::getFirstGetVoiceList(int32_t svtId, int32_t limitCount,
                                                   std::string_view labelName) const {
    auto set = getEntity(Type::FIRST_GET, svtId, limitCount);
    // An empty label skips the search, since the fallback below is meant to answer it.
    auto voices = labelName.empty() ? VoiceList() : voicesOf(set, Type::FIRST_GET, labelName);
    // When the label gives nothing, all voices of the set whose conditions hold are returned
    // instead. The conditions are asked for svtId, not for the owner of the set.
    return voices.empty() && set ? set->getCondClearVoiceList(Type::FIRST_GET, svtId) : voices;
}
VoiceList ServantVoiceMaster::getLevelUpVoiceList(int32_t svtId, int32_t limitCount, std::string_view labelName) const {
    // Unlike the first-get voices, an empty label gives an empty list here, with no fallback.
    auto set = labelName.empty() ? nullptr : getEntity(Type::GROETH, svtId, limitCount);
    return set ? set->getVoiceList(Type::GROETH, labelName) : VoiceList();
}
VoiceList ServantVoiceMaster::getEventJoinVoiceList(int32_t svtId, int32_t limitCount) const {
    auto set = getEntity(Type::EVENT_JOIN, svtId, limitCount);
    // All voices of the set are returned, without asking their conditions.
    return set ? set->getVoiceList(Type::EVENT_JOIN) : VoiceList();
}

// ---- other tables
void ServantVoiceRelationMaster::GetRelationList(int32_t svtId, Rows& relationList) const {
    // Whatever relationList held before is replaced.
    relationList = getEntitys();
    std::erase_if(relationList, [&](auto& row) { return row->svtId != svtId; });
    std::ranges::stable_sort(relationList, {}, [](auto& row) { return row->ascendOrder; });
}
void ServantVoiceRelationMaster::GetRelationList(int32_t svtId, Rows& before, Rows& same, Rows& after) const {
    Rows all;
    GetRelationList(svtId, all);
    // The three lists are emptied first, because the loop below appends.
    before = same = after = {};
    // The sign of ascendOrder picks the list: orders -2, -1, 0 and 3 give two rows before, one
    // same and one after. As `all` is already sorted, each list stays in ascending order.
    for (auto& row : all) (row->ascendOrder < 0 ? before : row->ascendOrder > 0 ? after : same).push_back(row);
}
void ServantVoiceRelationMaster::MargeServantVoiceId(std::unordered_set<int32_t>& voiceIds) const {
    for (auto& row : rows()) {
        // Ids are added to what the set already holds, and duplicates fall together. Rows with a
        // relationSvtId of 0 or below name no servant and are skipped.
        if (row.relationSvtId > 0) voiceIds.insert(row.relationSvtId);
    }
}
}
