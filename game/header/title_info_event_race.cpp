/*
 * Fills two header panels for a race between groups: the places of the groups, and the map name
 * with the round. In the first, Setup decides whether places may show, fills the rows from the
 * standings and stores the resting position that FrameIn slides to and FrameOut slides from, so it
 * must run before them. In the second, Setup stores the map's header id and the effect assets,
 * which setupNameChangeEffect needs later to switch the name picture.
 */
#include "game/header/title_info_event_race.h"
#include "game/common/signed_in.h"
#include "game/header/event_help.h"
#include "game/header/title_info_event_open_header_effect.h"
#include "game/masterdata/tables/event/event_race.h"
#include "game/masterdata/tables/map/map.h"
#include "game/masterdata/tables/map/map_cond.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
FIELDS(TitleInfoEventRaceRankComponent, rankSpr, carIcon, carBackSpr, goalIcon, startPos, goalPos, notYet, tooLate)
FIELDS(TitleInfoEventRaceRoundComponent, baseWindow, mapNameSpr, roundNumSpr, effectAttachRoot)

static void showOrEmpty(Sprite& sprite, const std::string& name) {
    // If the picture cannot be set the name is cleared, so that no earlier picture stays.
    if (!AtlasManager::SetEventUI(&sprite, name)) sprite.spriteName({});
}

// Places only show some minutes after the start, and to players who took part.
static bool showsPlaces(int32_t eventId, int32_t termId) {
    auto startedAt = table<EventRaceResultMaster>().getRaceStartedAt(eventId, termId);
    // A start of 0 counts as not started. The limit itself is still too early: at 600 seconds
    // places stay hidden, at 601 they may show.
    if (startedAt == 0 || serverTime() - startedAt <= TitleInfoEventRaceRankComponent::DISP_RACE_SEC_TIME) return false;
    auto& groups = table<QuestGroupMaster>();
    // One cleared quest is enough, provided its race group is this term.
    return std::ranges::any_of(groups.GetQuestIdListByEventId(eventId), [&](int32_t questId) {
        return groups.GetGroupId(questId, QuestGroupType::Type::EVENT_RACE_QUEST) == termId &&
               CondType::IsOpen(CondType::Kind::QUEST_CLEAR, questId, 0);
    });
}

void TitleInfoEventRaceRankComponent::Setup(int32_t eventId, int32_t termId) {
    bool isShown = showsPlaces(eventId, termId);
    bool isOver = table<EventRaceMaster>().IsEveryTeamGoaled(eventId, termId);
    // At most one of the two notices is on, and neither while places show.
    if (notYet) notYet->isActive(!isShown && !isOver);
    if (tooLate) tooLate->isActive(!isShown && isOver);
    auto standings = table<EventRaceMaster>().getGroupIdData(eventId, termId);
    auto event = std::to_string(eventId), blank = "race_status_" + event + "000";
    // A place without a standing, such as the third when only two groups are listed, has not
    // arrived; the size test also guards the index.
    auto hasArrived = [&](size_t place) { // and its arrival was told
        return place < standings.size() && standings[place].isGoal &&
               CondType::IsEventRaceGoalScriptPlayed(eventId, termId, standings[place].groupId);
    };
    for (size_t i = 0; i < carIcon.size(); ++i) {
        auto& icon = carIcon[i];
        icon.gameObject().localPosition(isShown && hasArrived(i) ? goalPos : startPos);
        icon.isEnabled(isShown);
        if (isShown)
            showOrEmpty(icon, i < standings.size() ? "race_status_" + std::to_string(standings[i].groupId) : blank);
    }
    for (size_t i = 0; i < carBackSpr.size(); ++i) showOrEmpty(carBackSpr[i], blank);
    // Picture names count from 1, so index 0 takes the one ending in _1.
    for (size_t i = 0; i < rankSpr.size(); ++i)
        setEventPicture(&rankSpr[i], "race_status_rank_" + event + "_" + std::to_string(i + 1));
    for (size_t i = 0; i < goalIcon.size(); ++i) {
        setEventPicture(&goalIcon[i], "race_status_goal_" + event);
        goalIcon[i].isEnabled(isShown && hasArrived(i));
    }
    originPos = gameObject().localPosition();
    // The resting height is fixed at 0, so a Setup in the middle of a slide does not take the
    // raised height for it.
    originPos.y = 0;
    gameObject().localPosition(originPos);
}

void TitleInfoEventRaceRankComponent::FrameIn(std::function<void()> callback) {
    slide(gameObject(), originPos + RAIDBOSS_ANIM_ROOT_POS, originPos, ANIM_DURATION_FRAME_IN, Ease::OutSine,
          std::move(callback));
}
void TitleInfoEventRaceRankComponent::FrameOut() {
    slide(gameObject(), originPos, originPos + RAIDBOSS_ANIM_ROOT_POS, ANIM_DURATION_FRAME_IN, Ease::OutSine);
}

// ---- the round
void TitleInfoEventRaceRoundComponent::Setup(int32_t eventId, int32_t warId, int32_t mapId, int32_t termId,
                                             Ref<AssetData> effects) {
    effectAssetData = std::move(effects);
    auto map = table<MapMaster>().getEntityFromId(mapId, warId);
    nowHeaderId = map ? map->GetPrioredHeaderId(0, 0) : -1;
    auto event = std::to_string(eventId);
    setEventPicture(baseWindow, "race_mapname_bg_" + event);
    setHeaderImg(nowHeaderId);
    setEventPicture(roundNumSpr, "race_mapname_round_" + event + "_" + std::to_string(termId));
}
// Leaves nowHeaderId alone, so a caller can show another name first and let the effect bring in
// the map's own.
void TitleInfoEventRaceRoundComponent::setHeaderImg(int32_t headerId) {
    setEventPicture(mapNameSpr, "race_mapname_" + std::to_string(headerId));
}
void TitleInfoEventRaceRoundComponent::setupNameChangeEffect(int32_t eventId, std::function<void()> callback) {
    auto effect = copyOf<TitleInfoEventOpenHeaderEffect>(effectAssetData, "ef_mapnamechange_" + std::to_string(eventId),
                                                         effectAttachRoot ? effectAttachRoot.get() : &gameObject());
    // The id is read when the change happens, not here, and whileAlive covers the case that this
    // component is gone by then.
    auto change = whileAlive([this] { setHeaderImg(nowHeaderId); });
    if (effect) return effect->setup(eventId, change, std::move(callback));
    change();
    Call(callback);
}
}
