/*
 * Packs battle actions into two byte buffers. The addLog methods lay out their numbers and pass
 * them to add, which puts a type and an offset into the header and the numbers into the data. An
 * earlier log is loaded through setHeader and setData before anything is added, and new entries
 * then follow on from it.
 */
#include "game/battle/battle_action_log.h"
#include "game/battle/battle_logic_task.h"

namespace game {
using Type = BattleActionLogType::Type;

namespace {
// Lowest byte first on any host: an int32 of 260 becomes 4, 1, 0, 0.
template<class N> void write(std::vector<uint8_t>& stream, N number) {
    for (size_t i = 0; i < sizeof(N); ++i) stream.push_back(uint8_t(uint64_t(number) >> (8 * i)));
}
// The count goes first because an entry stores no length of its own: {2, 3} gives 2, 2, 3, and a
// null or empty list gives a single 0.
std::vector<int32_t> withCount(const Ids& ids) {
    std::vector<int32_t> numbers{0};
    if (ids) numbers.insert(numbers.end(), ids.begin(), ids.end());
    numbers[0] = int32_t(numbers.size()) - 1;
    return numbers;
}
}

void BattleActionLogManager::add(Type type, const std::vector<int32_t>& numbers) {
    write(header_, int32_t(type));
    // Taken before the numbers go in, so it is the byte at which they start.
    write(header_, int64_t(data_.size()));
    for (int32_t number : numbers) write(data_, number);
}
void BattleActionLogManager::close() {
    header_.clear();
    data_.clear();
}
auto BattleActionLogManager::getHeaderRaw() const -> Bytes { return Bytes(header_); }
auto BattleActionLogManager::getDataRaw() const -> Bytes { return Bytes(data_); }
// Appends, so loading over a log that already has entries needs close() first.
void BattleActionLogManager::setHeader(const Bytes& bytes) {
    header_.insert(header_.end(), bytes.begin(), bytes.end());
}
void BattleActionLogManager::setData(const Bytes& bytes) { data_.insert(data_.end(), bytes.begin(), bytes.end()); }

void BattleActionLogManager::addLogUseSkill(In<BattleLogicTask> task) {
    std::vector<int32_t> numbers{task->getActorId(), task->getTarget()};
    auto party = withCount(task->ptTarget);
    numbers.insert(numbers.end(), party.begin(), party.end());
    numbers.insert(numbers.end(), {task->skillInfo->skillId(), task->skillInfo->skilllv});
    add(Type::SKILL, numbers);
}
void BattleActionLogManager::addLogUseCommandSpell(In<BattleLogicTask> task) {
    auto numbers = withCount(task->ptTarget);
    numbers.push_back(task->skillInfo->skillId());
    add(Type::COMMAND_SPELL, numbers);
}
void BattleActionLogManager::addLogSelectTarget(int32_t uniqueId) { add(Type::SELECT_TARGET, {uniqueId}); }
void BattleActionLogManager::addLogSelectCommand(int32_t index1, int32_t index2, int32_t index3) {
    add(Type::SELECT_COMMAND, {index1, index2, index3});
}
void BattleActionLogManager::addLogContinue() { add(Type::CONTINUE, {0}); }
}
