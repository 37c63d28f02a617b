/*
 * Shows the rounds of an event's race as a row of tabs and, for the chosen round, the groups in
 * order of rank with their images, gifts and the player's support. nowTerm is the latest round
 * that may be opened and shownTerm the one on view; tabs, totals and list all read shownTerm, so
 * it must change before they are redrawn. Rounds count from 1 and follow the order of the race
 * list. A group's index in the race's lists is carried through the ranking, because support and
 * gifts are stored by it.
 */
#include "game/event/event_ranking_panel.h"
#include "engine/view/sprite.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_point.h"
#include "game/masterdata/tables/event/event_race.h"
#include "game/masterdata/tables/event/event_script.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_event.h"

namespace game {
FIELDS(EventRankingRoundInfo, baseButton, roundSprite, roundLabel, maskObject)
FIELDS(EventRankingPanel, rounds, roundPrefab, rankingTitleTxtLabel, raceSupportLabel)

void EventRankingRoundInfo::SetRoundInfo(const std::string& roundName, bool isOpen, bool isSelect) {
    roundLabel->text(roundName);
    roundSprite->spriteName(isSelect ? "tab_on" : "tab");
    maskObject->isActive(!isOpen);
}
// The label must be narrowed after the loop, which may have given it the full width. A tab of 140
// leaves its label 130.
void EventRankingRoundInfo::width(float width) {
    constexpr float Edge = 5;
    for (auto part : gameObject().allBelow<Widget>(true)) part->size({width, part->size().y});
    roundLabel->size({width - 2 * Edge, roundLabel->size().y});
}

void EventRankingPanel::takeRoomOfTabs(float height) {
    EventRewardListPanel::takeRoomOfTabs(height);
    AddLocalPositionY(*rounds, height);
}

// ---- rounds
void EventRankingPanel::Open(const EventRewardSceneEntity& row) {
    // Set ahead of the base class's Open, so that a list filled from there already shows the right
    // round.
    nowTerm = shownTerm = table<EventRaceResultMaster>().GetNowTerm(row.eventId);
    EventRewardListPanel::Open(row);
    showRounds();
    rewardListViewManager->SetTopItem(0); // whoever leads, whatever he has got
}
void EventRankingPanel::showRounds() { // in one row, also those of a week
    constexpr float RowWidth = 592, Gap = 8;
    constexpr size_t Usual = 4;
    auto races = table<EventRaceMaster>().GetRaceEntityList(eventId);
    // At least four places are reckoned with, so two rounds don't stretch over the row. Up to four
    // rounds get 148 each, tabs of 140 with a gap of 8; seven get about 84.6.
    auto pitch = RowWidth / float(std::max(races.size(), Usual));
    // Tabs are added but not removed; those beyond the number of races are hidden below and serve
    // again later.
    while (raceRoundInfos.size() < races.size())
        raceRoundInfos.emplace_back(createObject(&roundPrefab.seed(*this), rounds)->get<EventRankingRoundInfo>());
    for (size_t i = 0; i < raceRoundInfos.size(); ++i) {
        auto& tab = *raceRoundInfos[i];
        auto round = int32_t(i) + 1;
        tab.gameObject().isActive(i < races.size());
        if (i >= races.size()) continue;
        // The row is centred on 0 and this is the middle of a tab: with a pitch of 148 the first
        // stands at -222 and the fourth at 222.
        tab.gameObject().localPosition({(float(i) + 0.5f) * pitch - RowWidth / 2, 0, 0});
        tab.width(pitch - Gap);
        tab.SetRoundInfo(races[i]->name, round <= nowTerm, round == shownTerm);
        tab.baseButton->onClick.set([this, round] { chooseRound(round); });
    }
}
// A round already on view or not yet begun just answers with a sound and changes nothing.
void EventRankingPanel::chooseRound(int32_t round) {
    if (round == shownTerm) return SoundManager::playSystemSe(SystemSeKind::WARNING);
    if (round > nowTerm) return SoundManager::playSystemSe(SystemSeKind::CANCEL);
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    shownTerm = round;
    showRounds();
    showList();
    rewardListViewManager->SetTopItem(0);
}
void EventRankingPanel::SetTermTotalSupportNum(const Ref<EventRaceEntity>& race) {
    auto bonus = race ? table<GiftMaster>().getDataById(race->bonusGiftId) : nullptr;
    // Without a race or a bonus gift both lines show 0. Otherwise 30 points of support at 1000
    // each make 30000.
    int64_t each = bonus ? bonus->num : 0;
    rankingTitleTxtLabel->text(LocalizationManager::Format("EVENT_REWARD_RANKING_SUPPORT_INFO", each));
    auto total = table<UserEventRaceMaster>().GetTotalRacePointInTerm(eventId, shownTerm);
    raceSupportLabel->text(LocalizationManager::Format("QP_UNIT", LocalizationManager::GetNumberFormat(total * each)));
}

// ---- ranks
// The groups' places in the race: first those that have reached the goal, by time, then whoever is nearest to it.
static std::vector<size_t> ranked(const EventRaceEntity& race) {
    struct Runner {
        size_t index;
        bool isRunning;
        int64_t goalTime;
        float wayLeft;
    };
    std::vector<Runner> runners;
    for (size_t i = 0; i < race.groupIds.size(); ++i) {
        auto group = race.groupIds[i];
        auto rate = table<EventRaceMaster>().GetGoalRate(race.eventId, race.termId, group);
        auto time = table<EventRaceResultMaster>().GetTargetGoalTime(race.eventId, race.termId, group);
        bool isGoal = table<EventRaceMaster>().IsGoal(race.eventId, race.termId, group);
        // A runner's goal time is set to 0 so that runners compare by the way left alone. A rate
        // above 1 counts as 1, so the way left is never negative.
        runners.push_back({i, !isGoal, isGoal ? time : 0, 1 - std::min(rate, 1.0f)});
    }
    // False sorts before true, which puts finished groups first. With goals at 200 and 100 and two
    // runners at 0.7 and 0.9, the order is 1, 0, 3, 2. Equal groups keep the order of groupIds.
    std::ranges::stable_sort(runners, {},
                             [](auto& one) { return std::tuple(one.isRunning, one.goalTime, one.wayLeft); });
    std::vector<size_t> order;
    for (auto& runner : runners) order.push_back(runner.index);
    return order;
}
void EventRankingPanel::fill(EventRewardListViewManager& list) {
    auto& races = table<EventRaceMaster>();
    auto race = races.getEntityFromId(eventId, shownTerm);
    // Comes before the check for a race, so the totals of the round shown before don't stay.
    SetTermTotalSupportNum(race);
    if (!race) return;
    auto support = orEmpty(table<UserEventRaceMaster>().GetUserRacePoints(eventId, shownTerm));
    // Support for a single group makes the player a participant of the round, for the marks on
    // every row.
    bool isJoinTerm = std::ranges::any_of(support, [](int64_t points) { return points > 0; });
    bool isDecided = table<EventScriptMaster>().IsRaceResultFlagged(eventId, shownTerm);
    for (auto index : ranked(*race)) {
        auto& row = list.add();
        auto groupId = race->groupIds[index];
        auto team = table<EventPointGroupMaster>().getEntityFromId(eventId, groupId);
        auto image = team ? team->iconId : 0;
        if (int32_t changed = 0;
            table<EventPointGroupAddMaster>().IsClearCondChangeImage(eventId, shownTerm, groupId, changed))
            image = changed;
        // Taken from the row's place in the list, so groups that tie still get different ranks.
        row.ranking = row.Index() + 1;
        row.teamName = team ? team->name : "";
        row.supportPoint = index < support.size() ? support[index] : 0;
        // A group may already be ranked as arrived, but the mark waits until its goal script has
        // been played.
        row.isGoal = isJoinTerm && CondType::IsEventRaceGoalScriptPlayed(eventId, shownTerm, groupId);
        row.isGetReward = isJoinTerm && isDecided && row.ranking <= BalanceConfig::raceRewardRankMax;
        // Boards and stamps share one picture from fourth place down, while the rank's own picture
        // goes on counting: sixth place uses board 4 and rank image 6.
        auto place = std::min(row.ranking, 4);
        row.boardImage = formatText("event_rewardranking_{0}_{1}", eventId, place);
        row.stampImage = formatText("event_ranking_rewardget_{0}_{1}", eventId, place);
        row.rankImage = formatText("event_ranking_{0}_{1}", eventId, row.ranking);
        row.teamImage = formatText("event_ranking_group_{0}_{1}", eventId, image);
        row.teamNameImage = formatText("event_ranking_group_name_{0}_{1}", eventId, groupId);
        // Gifts go by the group's index, not by its rank. A group beyond the end of the list keeps
        // its row without a gift.
        if (race->giftIds && index < race->giftIds.size())
            row.describe(orEmpty(table<GiftMaster>().GetGiftListById(race->giftIds[index])));
    }
}
}
