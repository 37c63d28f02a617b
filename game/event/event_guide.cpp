/*
 * Picks who stands on a tab of an event's screen, puts the figure there and hands over the lines
 * it may speak. A choice drops the guides whose release rows aren't met, then draws by weight; a
 * guide left out for long enough overrules the draw, and a row whose guides take turns overrules
 * both. Positions in the row's lists, not guide ids, run through the helpers, because looks, faces
 * and names lie beside the ids. Turns and waiting counts outlive a visit and are kept per player,
 * event and slot.
 */
#include "game/event/event_guide.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "game/assets/stand_figure_manager.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/common/per_player.h"
#include "game/event/event_svt_control.h"
#include "game/figure/stand_figure_r.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_voice_play.h"

namespace game {
FIELDS(MultiSvtInfoComponent)
using Flag = EventRewardSceneEntity::Flag;
using Place = std::pair<int32_t, int32_t>; // an event and a slot

static auto& turns = perPlayer<std::map<Place, size_t>>();                      // of guides who take turns
static auto& missed = perPlayer<std::map<std::pair<Place, size_t>, int32_t>>(); // visits since each was chosen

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
        // Groups 1, 1 need both rows to hold, groups 1, 2 need one of them. Equal groups must be
        // neighbours to count: 1, 2, 1 is again satisfied by one.
        bool needsAll = std::ranges::adjacent_find(group, {}, [](auto& r) { return r->condGroup; }) != group.end();
        if (needsAll ? std::ranges::all_of(group, isOpen) : std::ranges::any_of(group, isOpen)) continue;
        // A guide named in several sets of rows stays away as long as one set is closed. A guide
        // without a row is never absent.
        for (int32_t guide : group[0]->guideImageIds) absent.insert(guide);
    }
    return absent;
}

static std::vector<size_t> presentOf(const EventRewardSceneEntity& row) { // places in the row's lists
    auto absent = absentOf(row);
    std::vector<size_t> present;
    for (size_t i = 0; row.guideImageIds && i < row.guideImageIds.size(); ++i)
        if (!absent.contains(row.guideImageIds[i])) present.push_back(i);
    return present;
}
// The lists beside guideImageIds may be missing or shorter; a gap reads as 0 or an empty name.
template<class T> static T at(const List<T>& list, size_t i) { return list && i < list.size() ? list[i] : T(); }
static EventGuide guideAt(const EventRewardSceneEntity& row, size_t i) {
    return {row.guideImageIds[i], at(row.guideLimitCounts, i), at(row.guideFaceIds, i), at(row.guideDisplayNames, i)};
}

bool EventGuide::takesTurns(const EventRewardSceneEntity& row) {
    return row.HasFlag(int32_t(Flag::IS_CHANGE_SVT_BY_CHANGED_TAB)) && presentOf(row).size() > 1;
}
EventGuide EventGuide::next(const EventRewardSceneEntity& row) {
    auto present = presentOf(row);
    // The counter rises before the modulo is taken again, so three guides give places 0, 1, 2, 0.
    // It isn't reset when a release changes how many are present; the next guide then follows from
    // the new count.
    return present.empty() ? EventGuide() : guideAt(row, present[turns[{row.eventId, row.slot}]++ % present.size()]);
}
EventGuide EventGuide::choose(const EventRewardSceneEntity& row) {
    auto present = presentOf(row);
    if (present.empty()) return {};

    Place place{row.eventId, row.slot};
    size_t chosen = present[size_t(engine::randomRange(0, int32_t(present.size())))];
    int32_t total = 0;
    if (row.guideWeights && row.guideWeights.size() > 1) // one weighs nothing against another
        for (auto i : present) total += at(row.guideWeights, i);
    // Without a positive total the even draw above stands.
    if (total > 0) {
        // With weights 3 and 2 the key is 0 to 4: 0 to 2 turn negative at the first guide, 3 and 4
        // at the second. A weight of 0 can't turn the key negative, so that guide isn't drawn.
        auto key = engine::randomRange(0, total);
        for (auto i : present) {
            chosen = i;
            if ((key -= at(row.guideWeights, i)) < 0) break;
        }
    }
    if (row.guideUnselectedMax && !row.guideUnselectedMax.isEmpty()) {
        // The first in list order who has waited long enough wins, even if another has waited
        // longer.
        for (auto i : present) {
            auto visits = missed.find({place, i});
            if (visits == missed.end() || visits->second < at(row.guideUnselectedMax, i)) continue;
            chosen = i;
            break;
        }
        // Runs over the whole row, not just those present, so an absent guide's wait grows too and
        // he may come as soon as he is released. The first visit only creates the counts at 0;
        // waiting is counted from the second.
        for (size_t i = 0; i < row.guideImageIds.size(); ++i) {
            auto [visits, isNew] = missed.try_emplace({place, i}, 0); // somebody may stand there with two faces
            if (!isNew) visits->second = row.guideImageIds[i] == row.guideImageIds[chosen] ? 0 : visits->second + 1;
        }
    }
    // Turns replace the result, but the draw and the counts above have still been made. Every
    // choice here also uses up a turn.
    return takesTurns(row) ? next(row) : guideAt(row, chosen);
}

void MultiSvtInfoComponent::setCurrentRewardInfo(const EventGuide& guide, const EventRewardSceneEntity& row,
                                                 Callback drawn) {
    constexpr int32_t Depth = 10;
    // The caller may be waiting for drawn, so the ways out without a figure call it themselves;
    // otherwise SetCharacter receives it.
    if (!guide.svtId) return Call(drawn);
    using Offset = UIStandFigureR::OffsetKind;
    if (!standFigure) standFigure = StandFigureManager::CreateRenderPrefab(&gameObject());
    if (!standFigure) return Call(drawn);
    // Such guides appear exactly as the row says; for others the look is worked out from the
    // servant and the row's limit count.
    bool isOwnLook = row.IsNpc() || EventGuide::takesTurns(row);
    auto look = isOwnLook ? guide.limitCount : ImageLimitCount::GetRewardImageLimitCount(guide.svtId, guide.limitCount);
    standFigure->SetDepth(Depth);
    standFigure->SetCharacter(guide.svtId, look, row.IsEventShop() ? Offset::EVENT_SHOP : Offset::EVENT_REWORD,
                              Face::Type(guide.face), std::move(drawn));
}

Ref<EventVoicePlayEntity> EventGuide::giveVoice(EventSvtControl& control, const EventRewardSceneEntity& row) const {
    using Voice = SvtVoiceType::Type;
    auto type = row.IsEventShop() ? Voice::EVENT_SHOP : row.IsBoxGacha() ? Voice::BOX_GACHA_TALK : Voice::EVENT_REWARD;
    auto voiceId = ServantVoiceMaster::getSvtVoiceId(svtId);
    auto voices = table<ServantVoiceMaster>().getEntityEventReward(type, voiceId, limitCount);
    // A tab without a guide ends here too, but silently; the warning is for a servant who has no
    // voice rows.
    if (!voices) {
        if (svtId)
            log::warn("SvtVoiceマスタが適切に設定されていません。 " + std::to_string(row.eventId) + ": " +
                      std::to_string(svtId));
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
