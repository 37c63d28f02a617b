#pragma once
// Constants by name: whole numbers, wide ones, texts. A missing constant is no failure: every question says what it
// answers then.
#include "engine/core/arg.h"
#include "game/masterdata/master_table.h"

namespace game {
struct ConstantEntity : DataEntityBase {
    std::string name;
    int32_t value = 0;
    int64_t createdAt = 0, updatedAt = 0;
    Key getPrimarykey() const override { return key(name); }
    REFLECTED(ConstantEntity)
};
class ConstantMaster : public MasterTable<ConstantEntity> {
public:
    static int32_t getValue(std::string_view name);   // -1 when missing
    static float getRateValue(std::string_view name); // in thousandths, so a missing one gives -0.001
    static bool isFlag20200805() { return getValue("FLAG_20200805") == 1; }
    int32_t GetValue(std::string_view name, int32_t fallback = -1) const;
    float GetRateValue(std::string_view name, float fallback) const;
};

struct ConstantLongEntity : DataEntityBase {
    std::string name;
    int64_t value = 0, createdAt = 0, updatedAt = 0;
    Key getPrimarykey() const override { return key(name); }
    REFLECTED(ConstantLongEntity)
};
class ConstantLongMaster : public MasterTable<ConstantLongEntity> {
public:
    static int64_t getValue(std::string_view name);
    static float getRateValue(std::string_view name);
    int64_t GetValue(std::string_view name, int64_t fallback = -1) const;
};

struct ConstantStrEntity : DataEntityBase {
    std::string name, value;
    int64_t createdAt = 0, updatedAt = 0;
    Key getPrimarykey() const override { return key(name); }
    REFLECTED(ConstantStrEntity)
};
// Lists are separated by ",", groups of them by "/". Every piece must be a number where numbers are asked for.
class ConstantStrMaster : public MasterTable<ConstantStrEntity> {
public:
    using VoiceList = List<List<std::string>>;
    static std::optional<std::string> getValue(std::string_view name);
    std::optional<std::string> GetValue(std::string_view name) const;
    float GetFloat(std::string_view name, float fallback) const; // also for a text that is no number
    static float GetValueFloat(std::string_view name, float fallback);
    List<int32_t> GetValueArray(std::string_view name) const; // absent when missing
    List<float> GetValueFloatArray(std::string_view name) const;
    engine::Vec3 GetValueVector3(std::string_view name) const; // (0, 0, 0) when missing
    bool ExistValueArray(std::string_view name, int32_t number) const;

    static VoiceList GetVoiceList(const Ref<ConstantStrEntity>& row);
    VoiceList GetCombineWelcomeVoiceList() const;
    VoiceList GetCombineReturnVoiceList() const;
    std::string GetRandomVoice(std::string_view name) const; // the first field of a group drawn by chance
};
}
