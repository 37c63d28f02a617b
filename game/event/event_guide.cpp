#include "game/event/event_guide.h"
#include "engine/core/random.h"
#include "game/common/per_player.h"
#include "game/event/event_svt_control.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_voice_play.h"

namespace game {
using Flag = EventRewardSceneEntity::Flag;
using Place = std::pair<int32_t, int32_t>; // an event and a slot

static auto& turns = perPlayer<std::map<Place, size_t>>();                       // of guides who take turns
static auto& missed = perPlayer<std::map<std::pair<Place, int32_t>, int32_t>>(); // visits since each was chosen

// Rows for the same guides belong together. Where neighbours share a group all must hold, else one is enough.
static std::set<int32_t> absentOf(const EventRewardSceneEntity& row) {
    std::vector<std::vector<Ref<EventRewardGuideReleaseEntity>>> groups;
    auto sameGuides = [](auto& a, auto& b) { return std::ranges::equal(a->guideImageIds, b->guideImageIds); };
    for (auto& release : table<EventRewardGuideReleaseMaster>().GetEntities(row.eventId, row.slot)) {
        auto group = std::ranges::find_if(groups, [&](auto& g) { return sameGuides(g[0], release); });
        group == groups.end() ? void(groups.push_back({release})) : group->push_back(release);
    }
    std::set<int32_t> absent;
    for (auto& group : groups) {
        auto isOpen = [](auto& release) { return release->GetIsReleased(); };
        bool needsAll = std::ranges::adjacent_find(group, {}, [](auto& r) { return r->condGroup; }) != group.end();
        if (needsAll ? std::ranges::all_of(group, isOpen) : std::ranges::any_of(group, isOpen)) continue;
        for (int32_t guide : group[0]->guideImageIds) absent.insert(guide);
    }
    return absent;
}

EventGuide EventGuide::choose(const EventRewardSceneEntity& row) {
    auto absent = absentOf(row);
    auto at = [](const auto& list, size_t i) {
        return list && i < list.size() ? list[i] : decltype(list[i] + list[i])();
    };
    std::vector<size_t> present;
    for (size_t i = 0; row.guideImageIds && i < row.guideImageIds.size(); ++i)
        if (!absent.contains(row.guideImageIds[i])) present.push_back(i);
    if (present.empty()) return {};

    Place place{row.eventId, row.slot};
    size_t chosen = present[size_t(engine::randomRange(0, int32_t(present.size())))];
    int32_t total = 0;
    for (auto i : present) total += at(row.guideWeights, i);
    if (total > 0) {
        auto key = engine::randomRange(0, total);
        for (auto i : present) {
            chosen = i;
            if ((key -= at(row.guideWeights, i)) < 0) break;
        }
    }
    if (row.guideUnselectedMax && !row.guideUnselectedMax.isEmpty()) {
        for (auto i : present) {
            auto visits = missed.find({place, row.guideImageIds[i]});
            if (visits == missed.end() || visits->second < at(row.guideUnselectedMax, i)) continue;
            chosen = i;
            break;
        }
        for (size_t i = 0; i < row.guideImageIds.size(); ++i) {
            auto [visits, isNew] = missed.try_emplace({place, row.guideImageIds[i]}, 0);
            if (!isNew) visits->second = i == chosen ? 0 : visits->second + 1;
        }
    }
    if (row.HasFlag(int32_t(Flag::IS_CHANGE_SVT_BY_CHANGED_TAB)) && present.size() > 1)
        chosen = present[turns[place]++ % present.size()];
    return {row.guideImageIds[chosen], at(row.guideLimitCounts, chosen), at(row.guideFaceIds, chosen),
            at(row.guideDisplayNames, chosen)};
}

Ref<EventVoicePlayEntity> EventGuide::giveVoice(EventSvtControl& control, const EventRewardSceneEntity& row) const {
    using Voice = SvtVoiceType::Type;
    auto type = row.IsEventShop() ? Voice::EVENT_SHOP : row.IsBoxGacha() ? Voice::BOX_GACHA_TALK : Voice::EVENT_REWARD;
    auto voiceId = ServantVoiceMaster::getSvtVoiceId(svtId);
    auto voices = table<ServantVoiceMaster>().getEntityEventReward(type, voiceId, limitCount);
    if (!voices) {
        control.setSvtVoice({}, {}, {}, {}, svtId);
        return nullptr;
    }
    auto& plays = table<EventVoicePlayMaster>();
    Ref<EventVoicePlayEntity> inForce;
    auto sheet = ServantVoiceEntity::getVoiceAssetName(voices->id);
    if (row.IsEventShop()) {
        auto greetings = plays.GetShopWelcomeVoiceData(inForce, row.eventId, row.slot, svtId, limitCount);
        control.setSvtVoice(greetings, {}, voices->getEventShopPurchaseVoiceList(row.eventId), sheet, svtId);
        control.setIndividualShopSvtVoice(voices->getEventIndividualPurchaseVoiceList(row.eventId), sheet);
        return inForce;
    }
    auto greetings = plays.GetEventRewardWelcomeVoiceData(inForce, row.eventId, row.slot, svtId, limitCount);
    control.setSvtVoice(greetings, voices->getEventMissionActionVoiceList(), {}, sheet, svtId);
    if (row.IsBoxGacha()) control.setBoxGachaSvtVoice(voices->getBoxGachaVoiceList(), sheet);
    if (row.IsFatigueRecovery())
        control.SetOverwriteSvtVoice(plays.GetConfirmVoiceData(row.eventId, row.slot, svtId, limitCount), sheet);
    return inForce;
}
}
