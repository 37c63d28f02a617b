/*
 * Picks the row that governs what a servant says for one slot of an event, then filters that
 * servant's voice pieces by the labels in the row. The master's getters first ask for the row in
 * force at server time and pass the question on to it. The row holds only labels; the lines come
 * from the servant voice table, looked up by servant, limit count and voice type. When nothing
 * matches at either stage, the answer is an empty list.
 */
#include "game/masterdata/tables/event/event_voice_play.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/select_rows.h"

namespace game {
REFLECT(EventVoicePlayEntity, eventId, slot, idx, guideImageId, condType, condValue, voiceIds, confirmVoiceIds,
        startedAt, endedAt)
TABLE(EventVoicePlayMaster, "mstEventVoicePlay")

// ---- what is said
using Type = SvtVoiceType::Type;

// The servant's id is translated to a voice id before the lookup. A servant without a row for this
// type yields an empty list, so callers can loop over the result without a check.
List<Ref<SvtVoiceInfo>> EventVoicePlayEntity::GetVoiceJson(int32_t svtId, int32_t limitCnt, Type type) {
    auto& voices = table<ServantVoiceMaster>();
    auto row = voices.getEntityEventReward(type, ServantVoiceMaster::getSvtVoiceId(svtId), limitCnt);
    return orEmpty(row ? row->scriptJson : List<Ref<SvtVoiceInfo>>());
}

// One entry per piece, in script order. An entry may have no lines, so users must test for that
// before they read its first line.
VoiceList EventVoicePlayEntity::GetVoiceData(int32_t svtId, int32_t limitCnt, Type type) {
    VoiceList all;
    for (auto& piece : GetVoiceJson(svtId, limitCnt, type)) all.push_back(piece->infos);
    return all;
}

static bool isIn(const List<std::string>& labels, const Ref<ServantVoiceData>& line) {
    // An empty label list matches no line, so a row without labels selects nothing rather than
    // everything.
    return !labels.isEmpty() && std::ranges::find(labels, line->id) != labels.end();
}

static VoiceList chosen(const List<std::string>& labels, int32_t svtId, int32_t limitCnt, Type type) {
    auto all = EventVoicePlayEntity::GetVoiceData(svtId, limitCnt, type);
    // The emptiness test must come first, because the next one reads lines[0]. With the label A,
    // the pieces [A, B], [B, A] and [] leave just [A, B].
    std::erase_if(all, [&](auto& lines) { return lines.isEmpty() || !isIn(labels, lines[0]); });
    return all;
}

// Returns the first piece that has a wanted label on whichever line, so with the label A the piece
// [B, A] is found here, though chosen() would drop it.
VoiceLines EventVoicePlayEntity::GetEventRewardVoiceList(int32_t svtId, int32_t limitCnt, Type type) const {
    for (auto& lines : GetVoiceData(svtId, limitCnt, type)) {
        if (std::ranges::any_of(orEmpty(lines), [&](auto& line) { return isIn(voiceIds, line); })) return lines;
    }
    return {};
}
// Nothing is drawn at random here: the whole set of matching pieces comes back in script order.
VoiceList EventVoicePlayEntity::GetEventRewardVoiceRandList(int32_t svtId, int32_t limitCnt) const {
    return chosen(voiceIds, svtId, limitCnt, Type::EVENT_REWARD);
}
// Uses the same labels as the reward screen but looks for them among the shop pieces, so a label
// found only in the reward pieces stays silent here.
VoiceList EventVoicePlayEntity::GetEventShopWelcomeVoiceList(int32_t svtId, int32_t limitCnt) const {
    return chosen(voiceIds, svtId, limitCnt, Type::EVENT_SHOP);
}
// Confirmations are searched among the reward pieces too; only the label list differs.
VoiceList EventVoicePlayEntity::GetConfirmVoiceData(int32_t svtId, int32_t limitCnt) const {
    return chosen(confirmVoiceIds, svtId, limitCnt, Type::EVENT_REWARD);
}

VoiceList EventVoicePlayMaster::GetEventRewardWelcomeVoiceData(Ref<EventVoicePlayEntity>& inForce, int32_t eventId,
                                                               int32_t slot, int32_t svtId, int32_t svtLimitCnt) const {
    // Written even when no row is found, so a null tells the caller that no row is in force, while
    // a row with an empty result means that none of its labels matched.
    inForce = GetValidEventVoicePlayEntity(eventId, slot, svtId);
    return inForce ? inForce->GetEventRewardVoiceRandList(svtId, svtLimitCnt) : VoiceList();
}
VoiceList EventVoicePlayMaster::GetShopWelcomeVoiceData(Ref<EventVoicePlayEntity>& inForce, int32_t eventId,
                                                        int32_t slot, int32_t svtId, int32_t svtLimitCnt) const {
    inForce = GetValidEventVoicePlayEntity(eventId, slot, svtId);
    return inForce ? inForce->GetEventShopWelcomeVoiceList(svtId, svtLimitCnt) : VoiceList();
}
VoiceList EventVoicePlayMaster::GetConfirmVoiceData(int32_t eventId, int32_t slot, int32_t svtId,
                                                    int32_t svtLimitCnt) const {
    auto row = GetValidEventVoicePlayEntity(eventId, slot, svtId);
    return row ? row->GetConfirmVoiceData(svtId, svtLimitCnt) : VoiceList();
}

// ---- rows
std::vector<Ref<EventVoicePlayEntity>> EventVoicePlayMaster::GetTargetEventIdEntityList(int32_t eventId) const {
    return selectRows(*this, [&](auto& row) { return row.eventId == eventId; });
}

Ref<EventVoicePlayEntity> EventVoicePlayMaster::GetValidEventVoicePlayEntity(int32_t eventId, int32_t slot,
                                                                             int32_t svtId) const {
    // Read once, so that every row is judged against the same moment.
    auto now = serverTime();
    auto inForce = selectRows(*this, [&](auto& row) {
        // Only the condition's value is compared; its type isn't consulted.
        return row.eventId == eventId && row.slot == slot && row.condValue == eventId && row.guideImageId == svtId &&
               row.startedAt <= now && now <= row.endedAt;
    });
    // The filter has fixed event, slot and servant, so idx is the one part of the primary key left
    // to tell these rows apart: of 1, 3 and 2, the row with 3 is taken.
    auto last = std::ranges::max_element(inForce, {}, [](auto& row) { return row->idx; });
    return last == inForce.end() ? nullptr : *last;
}
}
