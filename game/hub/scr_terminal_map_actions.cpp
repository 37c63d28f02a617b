// What happens on the map by itself before the player goes on: steps after a battle, an event's effects and stories,
// the results of races, and the hub's notices.
#include "game/assets/asset_data.h"
#include "game/common/format_text.h"
#include "game/common/kinds/item_type.h"
#include "game/header/title_info_control.h"
#include "game/hub/event_board_game.h"
#include "game/hub/event_result_effects.h"
#include "game/hub/quest_after_action.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_race.h"
#include "game/masterdata/tables/event/event_script.h"
#include "game/masterdata/tables/map/spot.h"
#include "game/masterdata/tables/quest/quest_side_tables.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/mission/mission_notify_manager.h"
#include "game/net/network_manager.h"
#include "game/net/requests/event_script_flag_request.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/story/script_manager.h"
#include "game/story/talk_script_info.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_event.h"

namespace game {
using PlayType = EventScriptEntity::PlayType;
// Plays what the map shows by itself, as one chain of callbacks: the steps after a battle, the
// boost of a race, the event's stories, then the closing notices. The stories stand in
// eventScriptCallingList and run one at a time, the next only once the server has taken the flag
// of the last. Race rewards are queued in TerminalPramsManager, outside the map, because the scene
// is loaded anew after the last story. A story's term is the last two digits of its target, so
// 1203 gives 3.
static int32_t termOf(const EventScriptEntity& script) { return script.targetId % 100; }

// Starts the chain. The places are brought up to date after the steps have played, not before, so
// that the steps still meet the map as it was. Without any steps the chain goes on at once.
void ScrTerminalMap::AfterActionPlay() {
    auto goOn = whileAlive([this] {
        UpdateAllSpotGameObject();
        EventActionPlay();
    });
    auto actions = QuestAfterAction::Instance();
    actions ? actions->Play(goOn) : goOn();
}
void ScrTerminalMap::EventActionPlay() {
    terminalScene->mTerminalList->OnEventActionPlay(whileAlive([this] {
        auto event = eventDetail();
        // Only an event with group ranking takes the boost out of TerminalPramsManager.
        // isBoostWaiting asks the same condition, and the two must stay alike, or a place would be
        // kept closed for an effect that doesn't come.
        if (!event || !event->isGroupRanking()) return EventScriptPlay();
        ShowEventRaceBoostEffect(eventId(), whileAlive([this] {
                                     ShowActivePlayerIcon();
                                     EventScriptPlay();
                                 }));
    }));
}
void ScrTerminalMap::ShowEventRaceBoostEffect(int32_t, Callback callback) {
    // The boost is taken out before anything is checked, so it is tried once and doesn't come
    // again on the next visit, even if its place isn't on this map.
    auto boost = std::exchange(TerminalPramsManager::eventRaceBoost, nullptr);
    // From here each step needs the one before: boost, its row, the quest, the quest's place, the
    // effect object. The first that is missing leaves the rest null, and the chain goes on at the
    // check below.
    auto row = boost && boost->termId > 0 ? table<QuestRacePointMaster>().getEntityFromId(boost->questId, boost->itemId)
                                          : nullptr;
    auto quest = row ? QuestTree::Instance().GetQuestInfo(boost->questId) : nullptr;
    auto spot = quest ? GetSpotGameObject(quest->GetSpotID()) : nullptr;
    // Kept in a member because Quit must be able to remove an effect that is still playing.
    eventActionEffect = spot ? createOnMap(GetMapObject("EventRaceBoostEffect"), rootEventObjP) : nullptr;
    auto effect = eventActionEffect ? eventActionEffect->get<EventRaceBoostEffect>() : nullptr;
    if (!effect) return Call(callback);
    eventActionEffect->localPosition(spot->localPosition());
    // The effect is also told whether stories follow it: the list was filled when the map came in,
    // before this point.
    effect->SetUpAndPlay(*boost, row, assetsAtlases, eventScriptCallingList.empty(), std::move(callback));
}
void ScrTerminalMap::DestroyEventActionEffect() {
    destroy(eventActionEffect);
    eventActionEffect = nullptr;
}
void ScrTerminalMap::UpdateEventBoardGame(Callback callback) { boardGame->UpdateEventBoardGame(std::move(callback)); }

// ---- an event's stories
void ScrTerminalMap::EventScriptPlay() {
    // The list is filled in mcbfWhiteIn_ToMap. Without stories there is no fade, and the closing
    // steps begin directly.
    if (eventScriptCallingList.empty()) return OnEveryActionEnd();
    eventScriptCallingIdx = 0;
    auto begin = whileAlive([this] { EventScriptCaller(0); });
    // The stories play behind a white mask. Whoever leaves this chain early must take it away
    // again, as OnEndEventScripts does when its request fails.
    if (auto ui = CommonUI::Instance())
        ui->maskFadeout(MaskFade::Kind::WHITE, MeridelSceneManager::DEFAULT_FADE_TIME, begin);
    else
        begin();
}
// Plays one story of the list. A race result runs its effect, a race win its talk, and any other
// kind, or a race row without script ids, is only reported as done. Each way ends in
// OnEndEventScripts, or the list would stand still.
void ScrTerminalMap::EventScriptCaller(int32_t index) {
    auto script = eventScriptCallingList.at(size_t(index));
    if (PlayType::RACE_RESULT == PlayType(script->playType) && !script->scriptIds.isEmpty())
        return playRaceResult(script);
    if (PlayType::RACE_WIN != PlayType(script->playType) || script->scriptIds.isEmpty())
        return OnEndEventScripts(script);
    int64_t time = 0;
    // Besides the group this call fills in its time, so it has to come before the time is passed
    // on below.
    auto groupId =
        table<EventRaceResultMaster>().GetRankedGroupId(script->eventId, termOf(*script), script->args, time);
    // The scripts are sorted by the group's place in the race, not by its id: index 2 takes the
    // third script id. An unknown group or a list that is too short gives script 0.
    auto group = table<EventRaceMaster>().GetGroupIndex(script->eventId, termOf(*script), groupId);
    auto scriptId = group >= 0 && size_t(group) < script->scriptIds.size() ? script->scriptIds[size_t(group)] : 0;
    ScriptManager::PlayRaceResult(scriptId, script->eventId, termOf(*script), groupId, script->args, int32_t(time),
                                  whileAlive([this, script](bool) { OnEndEventScripts(script); }));
}
void ScrTerminalMap::playRaceResult(const Ref<EventScriptEntity>& script) {
    auto term = termOf(*script);
    auto race = table<EventRaceMaster>().getEntityFromId(script->eventId, term);
    // The first script id names the effect here: 5 looks for EventRaceResultEffect_5.
    // EventScriptCaller has already checked that there is one.
    auto seed = GetMapObject(formatText("EventRaceResultEffect_{0}", script->scriptIds[0]));
    List<int64_t> times;
    auto groups = table<EventRaceResultMaster>().GetRankDatas(script->eventId, term, times);
    // With fewer ranked groups than the race has, the result isn't complete. The story is then
    // ended without an effect and without queued rewards.
    if (!seed || !race || groups.size() < race->groupIds.size()) return OnEndEventScripts(script);
    // Queued before the effect is made, so that the rewards are told even if the effect can't be
    // created.
    queueRaceRewards(script->eventId, term);
    auto made = createObject(seed, terminalScene->mTerminalList->mActionPanel);
    auto effect = made ? made->get<EventRaceResultEffect>() : nullptr;
    if (!effect) return OnEndEventScripts(script);
    std::vector<EventRaceResultEffect::Team> ranked;
    for (size_t i = 0; i < groups.size(); ++i) {
        auto path = table<SpotPathMaster>().GetSpotPathEntity(script->eventId, term, groups[i]);
        // The share of the way still to go. A goal rate of 0.75 on a path of 1000 leaves 0.25, so
        // 250; a rate above 1 is cut to 1 and leaves 0. A group without a path also gets 0.
        auto left = 1 - std::clamp(table<EventRaceMaster>().GetGoalRate(script->eventId, term, groups[i]), 0.0f, 1.0f);
        auto distance = path ? int64_t(double(path->distance) * left) : 0;
        // The lists of times and groups may differ in length, and a group without a time gets 0.
        ranked.push_back({groups[i], i < times.size() ? times[i] : 0,
                          std::clamp<int64_t>(distance, 0, EVENT_RACE_RESULT_DISTANCE_MAX)});
    }
    effect->SetUp(ranked, assetsAtlases);
    // The callback below holds the pause, so it lasts as long as the effect can still report its
    // end.
    auto pause = std::make_shared<MissionNotifyPause>(); // a banner would cover its title
    effect->Play(whileAlive([this, script, made = Ptr<GameObject>(made), pause] {
        destroy(made);
        OnEndEventScripts(script);
    }));
}
// The rewards are told when the hub has come back from all stories.
void ScrTerminalMap::queueRaceRewards(int32_t raceEventId, int32_t termId) {
    // The row is used below without a check. The caller must have made sure that the race exists,
    // as playRaceResult does.
    auto race = table<EventRaceMaster>().getEntityFromId(raceEventId, termId);
    List<int64_t> times;
    auto groups = table<EventRaceResultMaster>().GetRankDatas(raceEventId, termId, times);
    // Makes the text for one gift id, one entry for each item in it; gifts that aren't items are
    // left out. The factor multiplies the amount: 3 pieces with factor 20 are shown as 60.
    auto lines = [](int32_t giftId, int64_t factor) {
        std::string all;
        for (auto& gift : table<GiftMaster>().GetGiftListById(giftId)) {
            auto item = gift->checkGiftType(int32_t(Gift::Type::ITEM))
                            ? table<ItemMaster>().getEntityFromId(gift->objectId)
                            : nullptr;
            if (item)
                all += formatText(text("EVENT_RACE_RESULT_REWARD_DLG_ITEM"), item->name,
                                  ItemType::GetCountableString(ItemType::Type(item->type)), gift->num * factor);
        }
        return all;
    };
    std::string rankRewards;
    // A negative setting is raised to 0 before the cast, since it would become a huge count
    // without that. A setting of 3 with 2 ranked groups gives 2.
    auto ranks = std::min(size_t(std::max(BalanceConfig::raceRewardRankMax, 0)), groups.size());
    for (size_t rank = 0; rank < ranks; ++rank) {
        // The groups come in order of rank, but a gift belongs to the group's index in the race,
        // so the rank must be turned into that index first.
        auto group = race->GetGroupIdx(groups[rank]);
        if (group >= 0 && size_t(group) < race->giftIds.size()) rankRewards += lines(race->giftIds[size_t(group)], 1);
    }
    // The bonus gift is multiplied by the player's race points of this term. With no points a text
    // takes its place.
    auto cheers = table<UserEventRaceMaster>().GetTotalRacePointInTerm(raceEventId, termId);
    auto bonus = cheers > 0 ? lines(race->bonusGiftId, cheers) : text("EVENT_RACE_RESULT_NO_CHEERS");
    auto event = table<EventMaster>().getEntityFromId(raceEventId);
    auto message = formatText(text("EVENT_RACE_RESULT_REWARD_DLG_MESSAGE"), event ? event->getEventName() : "",
                              race->name, rankRewards, bonus);
    auto& told = TerminalPramsManager::eventScriptMessages;
    if (std::ranges::count(told, message)) return; // a new start has broken off the result, and it plays again
    // Title and text go in together, since showEventScriptDlgs takes the entries out two by two.
    told.insert(told.end(), {text("EVENT_RACE_RESULT_REWARD_DLG_TITLE"), message});
}
// Reports the story's flag to the server and decides in the reply what comes next: the next story,
// the end of a failed run, or a fresh start of the hub.
void ScrTerminalMap::OnEndEventScripts(const Ref<EventScriptEntity>& script) {
    terminalScene->SetActionBGColl(false);
    auto request =
        NetworkManager::getRequest<EventScriptFlagRequest>(whileAlive([this, script](const std::string& result) {
            if (result.empty()) { // it would begin again without end; the next visit tells it once more
                auto& told = TerminalPramsManager::eventScriptMessages;
                bool isRace = PlayType::RACE_RESULT == PlayType(script->playType);
                if (isRace && told.size() >= 2) told.resize(told.size() - 2); // then he gets its rewards, too
                // The rest of the list is dropped as well, and the white mask from EventScriptPlay
                // is taken away before the closing steps, which need a visible map.
                eventScriptCallingList.clear();
                auto goOn = whileAlive([this] { OnEveryActionEnd(); });
                auto ui = CommonUI::Instance();
                if (!ui) return goOn();
                ui->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME, goOn);
                return;
            }
            // The index is raised before it is compared. With two stories it becomes 1 and the
            // second plays, then it becomes 2 and the list is done.
            if (size_t(++eventScriptCallingIdx) < eventScriptCallingList.size())
                return EventScriptCaller(eventScriptCallingIdx);
            eventScriptCallingList.clear();
            TerminalPramsManager::IsAutoResume = true;
            // The hub is loaded again and comes back to the map by itself. With -1 it opens no
            // place on the way.
            TerminalPramsManager::SpotId = TerminalPramsManager::QuestId = -1;
            MeridelSceneManager::transitionSceneRefresh(SceneList::Type::Terminal,
                                                        MeridelSceneManager::FadeType::BLACK);
        }));
    request->beginRequest(script->eventId, script->flagId);
}

// ---- the end
void ScrTerminalMap::OnEveryActionEnd() {
    terminalScene->SetActionBGColl(false);
    // The header of the time before the battle has served its turn. From now on 0 asks for the
    // present one, as the next line does.
    BeforeClearQuestIdForAction = 0;
    if (mMapEnt) titleBar().RequestTitleImageChange(mMapEnt->GetPrioredHeaderId(0, 0));
    terminalScene->mTerminalList->RequestChangeTerminalListBG(0);
    // Where a place opens by itself, the boss of the last battle is still to be seen falling in the title bar.
    bool isBossWaiting = TerminalPramsManager::oldSuperBoss && !TerminalPramsManager::oldSuperBoss.isEmpty();
    if (!TerminalPramsManager::IsPlayEventBoardGameArrivalEffectAuto && !isBossWaiting)
        MissionNotifyManager::Instance().CancelPause();
    // Notices come first, reward popups after them, and the tutorials only when the popups are
    // through, so that they don't lie over each other.
    showEventScriptDlgs(whileAlive([this] {
        // A waiting talk or a place that opens by itself comes before the popups. For such a place
        // mcbfMapTouchDisable starts them later.
        if (TerminalPramsManager::TalkScriptInfo ||
            (TerminalPramsManager::IsAuto() && TerminalPramsManager::SpotId >= 1))
            return;
        terminalScene->CheckRewardPopupChain(whileAlive([this] {
                                                 terminalScene->PlayTutorial();
                                                 terminalScene->PlayRaidTutorial();
                                                 terminalScene->PlayEventTutorial();
                                             }),
                                             true);
    }));
}
void ScrTerminalMap::showEventScriptDlgs(Callback callback) {
    auto& messages = TerminalPramsManager::eventScriptMessages; // titles and texts by turns
    auto ui = CommonUI::Instance();
    // Also the end of the recursion: each closed dialog calls this again with two entries fewer.
    // Without the UI the notices are dropped, so the chain isn't held up.
    if (messages.size() < 2 || !ui) {
        messages.clear();
        return Call(callback);
    }
    // These are copies, and must be, because the next line removes the entries from the list.
    auto title = messages[0], message = messages[1];
    messages.erase(messages.begin(), messages.begin() + 2);
    ui->OpenNotificationDialog(title, message,
                               Callback(whileAlive([this, callback] { showEventScriptDlgs(callback); })),
                               {.fontSize = 22, .canMaskTouchClose = true});
}
}
