/*
 * Offers one interface with two implementations, so that a battle can record its actions without
 * asking whether a log is kept. One holds both streams and appends to them; the other takes the
 * same calls and drops them. The streams belong together: offsets in the header point into the
 * data, so both must be saved, loaded and cleared as a pair.
 */
#pragma once
// What the player did in a battle, for the server to play it again: a stream of entries and a stream of their numbers,
// both little-endian. A battle that the server doesn't verify keeps no log.
#include "game/battle/types.h"

namespace game {
// The values go into the header as int32, so their order is part of the format: a new type belongs
// at the end, or the entries of saved logs change their meaning.
struct BattleActionLogType {
    enum class Type : int32_t { NONE, SELECT_TARGET, SKILL, COMMAND_SPELL, SELECT_COMMAND, CONTINUE, TERMINATE };
};

class BattleActionLogManagerInterface : public Record {
public:
    using Bytes = List<uint8_t>;
    virtual void close() = 0;
    virtual Bytes getHeaderRaw() const = 0;
    virtual Bytes getDataRaw() const = 0;
    virtual void setHeader(const Bytes& bytes) = 0;
    virtual void setData(const Bytes& bytes) = 0;
    virtual void addLogUseSkill(In<BattleLogicTask> task) = 0;
    virtual void addLogUseCommandSpell(In<BattleLogicTask> task) = 0;
    virtual void addLogSelectTarget(int32_t uniqueId) = 0;
    virtual void addLogSelectCommand(int32_t index1, int32_t index2, int32_t index3) = 0;
    virtual void addLogContinue() = 0;
};

class BattleActionLogManager : public BattleActionLogManagerInterface {
public:
    void close() override;
    Bytes getHeaderRaw() const override;
    Bytes getDataRaw() const override;
    void setHeader(const Bytes& bytes) override;
    void setData(const Bytes& bytes) override;
    void addLogUseSkill(In<BattleLogicTask> task) override;
    void addLogUseCommandSpell(In<BattleLogicTask> task) override;
    void addLogSelectTarget(int32_t uniqueId) override;
    void addLogSelectCommand(int32_t index1, int32_t index2, int32_t index3) override;
    void addLogContinue() override;

private:
    void add(BattleActionLogType::Type type, const std::vector<int32_t>& numbers);
    // An entry takes 12 bytes of header_, a 4-byte type and an 8-byte offset, and 4 bytes of data_
    // for each number.
    std::vector<uint8_t> header_, data_;
};

class BattleActionLogManagerNOP : public BattleActionLogManagerInterface {
public:
    void close() override {}
    // One zero byte, not an empty list.
    Bytes getHeaderRaw() const override { return {0}; }
    Bytes getDataRaw() const override { return {0}; }
    void setHeader(const Bytes&) override {}
    void setData(const Bytes&) override {}
    void addLogUseSkill(In<BattleLogicTask>) override {}
    void addLogUseCommandSpell(In<BattleLogicTask>) override {}
    void addLogSelectTarget(int32_t) override {}
    void addLogSelectCommand(int32_t, int32_t, int32_t) override {}
    void addLogContinue() override {}
};
}
