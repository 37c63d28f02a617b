#pragma once
// What single ascension stages and costumes change: whose figure they show, their voices, traits and names.
#include "game/masterdata/master_table.h"
#include <map>

namespace game {
struct ServantLimitAddEntity : DataEntityBase {
    static constexpr int32_t INVALID_WEAPON_GROUP_VALUE = -1;
    int32_t svtId = 0, limitCount = 0; // a stage, or a costume above 10
    int32_t battleCharaId = 0, battleCharaLimitCount = 0, fileConvertLimitCount = 0;
    int32_t battleCharaOffsetX = 0, battleCharaOffsetY = 0, battleCharaOffsetZ = 0; // in hundredths
    int32_t svtVoiceId = 0, voicePrefix = 0;
    List<int32_t> individuality;
    Value script;

    Key getPrimarykey() const override { return key(svtId, limitCount); }
    const Value* getScriptObject(std::string_view name) const;
    bool checkScript(std::string_view name) const { return getScriptObject(name); }
    int32_t getScript(std::string_view name, int32_t defVal) const;
    float getScriptFloat(std::string_view name, float defVal) const;
    List<int32_t> getScriptIntArrayParam(std::string_view name, const List<int32_t>& defVal) const;
    int32_t GetWeaponGroup() const { return getScript("weaponGroup", INVALID_WEAPON_GROUP_VALUE); }
    int32_t GetWeaponEfect() const { return getScript("weaponEffect", INVALID_WEAPON_GROUP_VALUE); }
    static bool IsValidWeaponGroup(int32_t value) { return value != INVALID_WEAPON_GROUP_VALUE; }
    std::string GetOverwriteTDName() const { return text("overWriteTDName"); }
    std::string GetOverwriteTDRuby() const { return text("overWriteTDRuby"); }
    std::string GetOverwriteTDFileName() const { return text("overWriteTDFileName"); }
    std::string GetOverwriteServantName() const { return text("overWriteServantName"); }
    std::string GetOverwriteServantBattleName() const { return text("overWriteServantBattleName"); }
    bool ExistOverwriteTDInfo() const;
    REFLECTED(ServantLimitAddEntity)

private:
    std::string text(std::string_view name) const;
};

class ServantLimitAddMaster : public MasterTable<ServantLimitAddEntity> {
public:
    static constexpr const char* KEY_SCRIPT_EFFECT_FOLDER = "effectFolder";
    bool preProcess() override;

    static int32_t getScriptIntValue(const Ref<ServantLimitAddEntity>& row, std::string_view name, int32_t defVal) {
        return row ? row->getScript(name, defVal) : defVal;
    }
    // Whose voices a stage has, and which of that one's sets.
    int32_t getVoiceId(int32_t svtId, int32_t limitCount) const; // 0: none
    int32_t getVoicePrefix(int32_t svtId, int32_t limitCount) const;
    void getVoiceIndex(int32_t& voiceId, int32_t& voicePrefix, int32_t svtId, int32_t limitCount) const;
    // One stage for each different set of voices, up to a stage and with these costumes.
    List<int32_t> getVoiceLimitCountList(int32_t svtId, int32_t maxLimitCount, const List<int32_t>& costumeIds) const;

    std::string getBattleChrId(int32_t svtId, int32_t limitCount) const;
    void getCostumeId(int32_t& svtId, int32_t& imageLimitCount) const; // whose pictures a costume uses
    std::string GetOverwriteTDName(int32_t svtId, int32_t dispLimitCount, const std::string& orginalTDName,
                                   int32_t tdLv) const;

private:
    std::unordered_set<int32_t> isVoiceList; // who has voices
};
}
