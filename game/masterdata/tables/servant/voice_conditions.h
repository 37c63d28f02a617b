#pragma once
// Single voice lines: their titles in the voice tab, when each is released and when it may play. A label is a voice
// prefix and a line's id, "0_H010".
#include "game/common/kinds/kind.h"
#include "game/masterdata/row_index.h"

namespace game {
struct ServantVoiceCond;
struct ServantVoiceData;
struct SvtVoiceInfo;

struct VoiceEntity : DataEntityBase {
    enum class Flag : int32_t { MATERIAL_OPEN = 2 }; // the archive lists it in a group of its own
    std::string id;
    int32_t priority = 0, svtVoiceType = 0; // a SvtVoiceType::Type
    std::string name, nameDefault;          // its title, and the one while it is locked
    int32_t condType = 0, condValue = 0, voicePlayedValue = 0, firstPlayPriority = 0;
    int32_t closedType = 0; // a VoiceClosedType::Type
    int32_t flag = 0;
    Key getPrimarykey() const override { return key(id); }
    bool IsCondEnable(int32_t svtId) const;
    bool IsHide() const;
    bool HasFlag(int32_t typeFlag) const { return flag & typeFlag; }
    REFLECTED(VoiceEntity)
};
struct VoiceInfo : Record { // a line of the voice tab
    Ref<VoiceEntity> voiceEntity;
    bool isCanPlay = false;
    std::string overwriteName, overwriteNameDefault; // titles in place of the line's own
    int32_t overwritePriority = 0, voicePrefix = 0;
    List<Ref<ServantVoiceCond>> servantVoiceConds;
};
class VoiceMaster : public MasterTable<VoiceEntity> {
public:
    // The lines of a servant, voiced by an owner, at a stage or in a costume. Kinds in the list count as met.
    std::vector<Ref<VoiceInfo>> getEnableInfo(int32_t svtId, int32_t changeSvtVoiceId, int32_t limitCount,
                                              const std::vector<int32_t>& disableCondTypeList,
                                              bool isCheckPlayCond) const;
    // The number to report for a voice that plays for the first time, else 0. With isUpdate it counts as played.
    int32_t getFlagRequestNumber(int32_t svtId, std::string_view labelName, bool isUpdate) const;
    int32_t getFirstPlayPriority(int32_t svtId, std::string_view labelName) const;

private:
    Ref<VoiceEntity> lineOf(std::string_view labelName) const;
};

struct VoiceReleaseEntity : DataEntityBase {
    std::string voiceId;
    int32_t condType = 0, condValue = 0;
    Key getPrimarykey() const override { return key(voiceId, condType); }
    bool IsCondEnable(int32_t svtId) const;
    REFLECTED(VoiceReleaseEntity)
};
class VoiceReleaseMaster : public MasterTable<VoiceReleaseEntity> {
public:
    std::vector<Ref<VoiceReleaseEntity>> GetEntitiyList(std::string_view voiceId) const;
    bool IsCondEnable(std::string_view voiceId, int32_t svtId) const; // all of them; a line without any is released
};

struct VoiceClosedMessageEntity : DataEntityBase {
    int32_t id = 0;
    std::string message;
    Key getPrimarykey() const override { return key(id); }
    REFLECTED(VoiceClosedMessageEntity)
};
class VoiceClosedMessageMaster : public MasterTable<VoiceClosedMessageEntity> {
public:
    std::string GetClosedMessage(int32_t id) const;
};

// More conditions on lines of one owner, which also say how a locked line shows.
struct VoiceCondEntity : DataEntityBase {
    int32_t svtId = 0, voicePrefix = 0; // below 0: every prefix
    std::string voiceId;
    int32_t condType = 0, targetId = 0, condGroup = 0, condValue = 0, priority = 0, closedType = 0, condPriority = 0;
    int32_t closedMessageId = 0;
    Key getPrimarykey() const override { return key(svtId, voicePrefix, voiceId, condType, targetId, condGroup); }
    bool IsEnable(int32_t svtId, int32_t voicePrefix) const;
    REFLECTED(VoiceCondEntity)
};
class VoiceCondMaster : public MasterTable<VoiceCondEntity> {
public:
    // Group 0 adds to the main result, every other group is enough alone. Rows that fail say how the line shows.
    bool IsEnable(int32_t& closedType, int32_t svtVoiceId, std::string_view voiceId, int32_t voicePrefix,
                  bool isMainResult, int32_t svtId, std::string& overwriteCloseMessage) const;

private:
    RowIndex<VoiceCondEntity> byOwner_{[](auto& row) { return int64_t(row.svtId); }};
};

// When a voice may play. Voices without rows always may.
struct VoicePlayRule : DataEntityBase {
    int32_t svtId = 0, voicePrefix = 0;
    std::string voiceId;
    int32_t idx = 0, condGroup = 0, condType = 0, targetId = 0;
    List<int32_t> condValues;
    Key getPrimarykey() const override { return key(svtId, voicePrefix, voiceId, idx); }
    int32_t getCondValue() const { return condValues.isEmpty() ? 0 : condValues[0]; }
};
struct VoicePlayCondEntity : VoicePlayRule {
    REFLECTED(VoicePlayCondEntity)
};
class VoicePlayCondMaster : public MasterTable<VoicePlayCondEntity> {
public:
    static constexpr int32_t VOICE_PREFIX_NONE = -1;
    bool isVoicePlay(int32_t svtId, const std::string& label, const std::vector<int32_t>& disableCondTypeList = {},
                     int64_t userSvtId = -1) const;
    bool IsNotPrefix(int32_t svtId, std::string_view voiceId, int32_t idx) const;

private:
    RowIndex<VoicePlayCondEntity> byServant_{[](auto& row) { return int64_t(row.svtId); }};
};

struct VoiceMaterialCondEntity : VoicePlayRule { // the same for the archive
    REFLECTED(VoiceMaterialCondEntity)
};
class VoiceMaterialCondMaster : public MasterTable<VoiceMaterialCondEntity> {
public:
    bool IsVoicePlay(int32_t svtId, int32_t voicePrefix, const std::string& voiceId, int32_t limitCount) const;
    std::vector<Ref<VoiceMaterialCondEntity>> GetEntityList(int32_t servantId, int32_t voicePrefix,
                                                            std::string_view voiceId) const;
    // Stages below 11, then costumes.
    List<int32_t> GetPlayableLimitCountList(int32_t servantId, int32_t voicePrefix, std::string_view voiceId) const;
    static int32_t GetVoicePrefix(std::string& label); // takes it off the label
};

struct VoicePlayGroupEntity : DataEntityBase {
    std::string id;
    int32_t svtVoiceType = 0;
    Key getPrimarykey() const override { return key(id); }
    REFLECTED(VoicePlayGroupEntity)
};
class VoicePlayGroupMaster : public MasterTable<VoicePlayGroupEntity> {
public:
    std::vector<std::string> getVoiceIDList(int32_t voiceType) const;
};

// Texts of the voices with which treasure devices strike.
struct NpVoiceCaptionsEntity : DataEntityBase {
    int32_t id = 0, voicePrefix = 0;
    List<Ref<SvtVoiceInfo>> scriptJson;
    Key getPrimarykey() const override { return key(id, voicePrefix); }
    std::vector<List<Ref<ServantVoiceData>>> getVoiceList(std::string_view labelName) const;
    std::vector<List<Ref<ServantVoiceData>>> getNpVoiceList(std::string_view labelName) const {
        return getVoiceList(labelName);
    }
    REFLECTED(NpVoiceCaptionsEntity)
};
class NpVoiceCaptionsMaster : public MasterTable<NpVoiceCaptionsEntity> {
public:
    Ref<NpVoiceCaptionsEntity> getEntity(int32_t svtId, int32_t limitCount) const;
    Ref<ServantVoiceData> getNpVoice(int32_t svtId, int32_t limitCount, const std::string& labelName) const;
};
}
