/*
 * Answers small questions on the side tables of quests: the items a quest uses up, its pickup
 * priority, the effects and voices of its race points, and its messages. Rows are mostly found by
 * quest id through an index and then filtered by server time, phase or player progress. Race
 * points read their optional settings from a script value, with a fallback where one is missing.
 */
#include "game/masterdata/tables/quest/quest_side_tables.h"
#include "engine/core/random.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/userdata/conditions/cond_type.h"
#include <algorithm>

namespace game {
REFLECT(QuestConsumeItemEntity, questId, itemIds, nums)
TABLE(QuestConsumeItemMaster, "mstQuestConsumeItem")
REFLECT(QuestResetEntity, questId, resetQuestIds, startMessage)
TABLE(QuestResetMaster, "mstQuestReset")
REFLECT(QuestPickupEntity, questId, startedAt, endedAt, priority)
TABLE(QuestPickupMaster, "mstQuestPickup")
REFLECT(QuestRacePointEntity, questId, itemId, addPoint, script)
TABLE(QuestRacePointMaster, "mstQuestRacePoint")
REFLECT(QuestMessageEntity, questId, phase, idx, message, condType, targetId, targetNum, frequencyType, displayType)
TABLE(QuestMessageMaster, "mstQuestMessage")

bool QuestConsumeItemEntity::IsAvailableAt(int32_t index) const {
    // Ids and numbers are paired by index, so only the shorter list's length counts: with three
    // ids and two numbers, index 2 is not available.
    return itemIds && nums && index >= 0 && size_t(index) < std::min(itemIds.size(), nums.size());
}
std::string QuestConsumeItemEntity::GetItemConsumeString() const {
    std::string lines;
    for (int32_t i = 0; IsAvailableAt(i); ++i) {
        auto item = table<ItemMaster>().getEntityFromId(itemIds[i]);
        // An unknown or disabled item is skipped without ending the loop. Each line starts with
        // its line break, so a text that isn't empty begins with one.
        if (item && item->IsEnable()) lines += "\n" + item->name + " " + item->GetCountText(nums[i]);
    }
    return lines;
}

std::vector<Ref<QuestPickupEntity>> QuestPickupMaster::getList(int32_t questId) const {
    auto& found = byQuest_.of(*this, questId);
    // Returns a copy, which stays usable after the index's own list has changed.
    return {found.begin(), found.end()};
}
int32_t QuestPickupMaster::GetPriority(int32_t questId) const {
    auto now = serverTime();
    for (auto row : byQuest_.of(*this, questId)) {
        // Both ends belong to the period: a row from 100 to 200 still counts at 200 but not at
        // 201. Of several running rows the first in the index's order decides, not the highest
        // priority.
        if (row->startedAt <= now && now <= row->endedAt) return row->priority;
    }
    return 0;
}

int32_t QuestRacePointEntity::GetBoostTypeColor() const { return script::number(script, "effectColor"); }
// A missing grade counts as 1 and others are pulled into 1 to 3, so 0 becomes 1 and 5 becomes 3.
int32_t QuestRacePointEntity::GetEffectGrade() const { return std::clamp(script::number(script, "grade", 1), 1, 3); }
std::optional<std::string> QuestRacePointEntity::GetSe() const { return script::text(script, "se"); }
List<std::string> QuestRacePointEntity::GetVoices() const {
    auto voices = script::find(script, VOICE_KEY);
    // Without the key the list is absent, which GetRandVoice treats like an empty one.
    if (!voices) return {};
    std::vector<std::string> names;
    for (auto& name : voices->items()) names.push_back(name.text());
    return List<std::string>(std::move(names));
}
std::optional<std::string> QuestRacePointEntity::GetRandVoice() const {
    auto voices = GetVoices();
    if (voices.isEmpty()) return std::nullopt;
    // The upper bound is the list's size, so this relies on randomRange leaving that bound out.
    return voices[size_t(engine::randomRange(0, int32_t(voices.size())))];
}

bool QuestMessageEntity::CheckValid() const { return CondType::IsOpen(condType, targetId, targetNum); }
std::vector<Ref<QuestMessageEntity>> QuestMessageMaster::GetValidMessageList(int32_t questId, int32_t phase,
                                                                             DisplayType type) const {
    std::vector<Ref<QuestMessageEntity>> valid;
    for (auto row : byQuest_.of(*this, questId)) {
        // Rows of phase 0 fit every phase: asking for phase 2 keeps rows of 0 and 2 and drops
        // those of 3. A message of type ONCE disappears when its quest has been cleared, even if
        // its own condition still holds.
        if (type == row->displayType && (row->phase == phase || row->phase == 0) && row->CheckValid() &&
            !(FrequencyType::ONCE == row->frequencyType && CondType::IsQuestClear(questId)))
            valid.push_back(row);
    }
    return valid;
}
// Takes the first valid message in the index's order. No value means that no row fits, which
// differs from a row whose text is empty.
std::optional<std::string> QuestMessageMaster::GetValidMessage(int32_t questId, int32_t phase, DisplayType type) const {
    auto valid = GetValidMessageList(questId, phase, type);
    return valid.empty() ? std::nullopt : std::optional(valid[0]->message);
}
}
