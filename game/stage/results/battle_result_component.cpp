/*
 * Turns the battle's reply into result pages and leads the player through them to the end or to
 * another try. Set reads the reply, fills the pages and settles which may be shown; StartResult
 * then starts the state machine, which calls the methods that open them. What is opened reports
 * back with events such as NEXT, SKIP or END_PROC, and these move the machine on. EndResult and
 * playAgain share hasEnded_, so that the battle is left just once.
 */
#include "game/stage/results/battle_result_component.h"
#include "engine/core/log.h"
#include "engine/scene/graph.h"
#include "engine/view/widget.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/assets/summon_asset_manager.h"
#include "game/battle/battle_data.h"
#include "game/battle/battle_event_tutorial.h"
#include "game/battle/data/battle_deck_servant_data.h"
#include "game/battle/data/battle_entity.h"
#include "game/battle/data/battle_setup_info.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/mission/mission_notify_manager.h"
#include "game/quest/quest_check.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/reward/servant_reward_action.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/director/battle_root_component.h"
#include "game/stage/results/battle_result_bonds_component.h"
#include "game/stage/results/battle_result_event_item_component.h"
#include "game/stage/results/battle_result_exp_component.h"
#include "game/stage/results/battle_result_friend_component.h"
#include "game/stage/results/battle_result_item_component.h"
#include "game/stage/results/battle_retry_confirm_component.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/random_limit_count_manager.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(BattleResultComponent, fsm, obj_basebg, obj_fronttouch, resultSprite, bondsResult, expResult, itemResult,
       eventItemResult, eventDamageItemResult, friendResult, battleRetryConfirmComponent)
CALLABLE(BattleResultComponent, checkStart, OpenTutorial, OpenBonds, OpenExp, OpenItems, OpenEventItems,
         OpenEventDamageItems, OpenFriend, checkNew, openTouchWait, OpenRetryQuest, EndResult, OnClickTouch)

using Page = resultData::ResultDispFlagEnum;
using Flag = QuestEntity::Flag;

// ---- what has come
void BattleResultComponent::Init() {
    setBg(false);
    setTouch(false);
    bondsResult->Init();
    expResult->Init();
    itemResult->Init();
    eventItemResult->Init();
    eventDamageItemResult->Init();
    friendResult->Init();
    battleRetryConfirmComponent->Init();
    resultSprite->isActive(true);
    hasEnded_ = false;
}
static Ref<resultData> read(const std::string& reply) {
    try {
        auto result = make<resultData>();
        readOutcome(*result, reply);
        return result;
    } catch (const std::exception& damaged) {
        log::warn(std::string("what the battle has brought can't be read: ") + damaged.what());
        // Null makes Set leave the pages unfilled, and OpenTutorial then treats the battle as not
        // won.
        return nullptr;
    }
}
// The hub's gauge begins where the battle's own has ended.
static void countActivity(BattleData& battle) {
    if (!battle.isEventActivityPoint()) return;
    // Adds to the stored value, so it must run just once for a battle that was won.
    TerminalPramsManager::BeforeEventActivityPoint += battle.getUsedEventMasterSkillEventActivityPoint();
    TerminalPramsManager::TerminalEventActivityPointInfoSave_SaveData();
}
void BattleResultComponent::Set(const std::string& jsonstr, const Ref<BattleEventTutorial>& tutorial,
                                const Ref<AssetData>& resultAsset, BattleData& battle) {
    asset_ = resultAsset;
    eventTutorial = tutorial;
    battleResult = read(jsonstr);
    // Asset and tutorial are stored before this exit, because CreateRewardEffect and OpenTutorial
    // can use them even without a readable reply.
    if (!battleResult) return;
    auto& result = *battleResult;
    auto& quest = *battle.getQuestEntity();
    battleRetryConfirmComponent->isBoosted(!orEmpty(battle.battle_info->boostItems).isEmpty());
    if (result.isWin()) {
        // Must come before the pages are filled: show below only takes flags away, so defaults set
        // later would bring back a page that failed.
        result.setDefaultDispFlag();
        countActivity(battle);
    }
    // A successful fill returns with the flag untouched. A false condition and a fill that throws
    // both reach the last line, which clears the flag, and the remaining pages are still filled.
    auto show = [&](Page page, bool isShown, auto fill) { // a page that fails is left out
        try {
            if (isShown) return fill();
        } catch (const std::exception& failure) {
            log::error(std::string("a page of the result is left out: ") + failure.what());
        }
        result.setResultDispFlag(page, false);
    };
    // The experience page needs the player's old state and old equipment, the item page the old
    // state alone; an empty list leaves the page out.
    bool hasPlayer = !orEmpty(result.oldUserGame).isEmpty();
    show(Page::BONDS, result.myDeck && !orEmpty(result.myDeck->svts).isEmpty(),
         [&] { bondsResult->setResultData(result, battle.battle_info->userSvt); });
    show(Page::EXP, hasPlayer && !orEmpty(result.oldUserEquip).isEmpty(),
         [&] { expResult->setResultData(result, battle, QuestKnockdownResult(result.isTrialQuestNewRecord, battle)); });
    show(Page::ITEM, hasPlayer, [&] {
        itemResult->setResultData(result, battle.getEventGroupIds(), quest.HasFlag(Flag::NOT_DISPLAY_RESULT_GET_POINT));
    });
    show(Page::EVENT_ITEM, true, [&] { eventItemResult->setResultData(result); });
    show(Page::DAMAGE_ITEM, !result.checkResultDispFlag(Page::NO_DAMAGE_ITEM),
         [&] { eventDamageItemResult->setResultData(result); });
    show(Page::FRIEND, true, [&] { friendResult->setResultData(result, quest.HasFlag(Flag::ENABLE_FOLLOW_QUEST)); });
    // This flag and the one for the retry are set outright from their conditions, so neither
    // depends on setDefaultDispFlag, which isn't called after a defeat.
    result.setResultDispFlag(Page::TUTORIAL, eventTutorial && eventTutorial->CheckHasResultPhaseTutorial());
    auto party = battle.battle_info->myDeck;
    bool hasGuest =
        party && std::ranges::any_of(orEmpty(party->svts), [](auto& one) { return one->IsLeaveEventJoin(); });
    bool isStillOpen = clsQuestCheck::Instance().CheckQuestPlayableNow(quest.id); // a beast may have fallen for good
    result.setResultDispFlag(Page::RETRY_QUEST,
                             battle.IsRetryable() && isStillOpen && !hasGuest && !result.IsGetJoinSvtsEffect());
    bool isClearedAnyway =
        quest.HasFlag(Flag::BATTLE_RESULT_LOSE_QUEST_CLEAR) || quest.HasFlag(Flag::BATTLE_RETREAT_QUEST_CLEAR);
    // Either quest flag is enough, but only together with isItemResultSkip. All three item pages
    // are then withdrawn, even though they were filled.
    if (isClearedAnyway && battle.isItemResultSkip)
        result.setResultDispFlag(Page::ITEM | Page::EVENT_ITEM | Page::DAMAGE_ITEM, false);
    // Comes last, since it clears whatever was set above, the tutorial and the retry included.
    if (battle.isNoResult()) result.clearAllDispFlag();
}
void BattleResultComponent::StartResult(BattlePerformance& perf) {
    // Kept for EndResult, which uses it without a check, so StartResult must have run by then. The
    // machine gets its variable before the event that starts it.
    perf_ = &perf;
    fsm->set("Performance", &perf.gameObject());
    gameObject().isActive(true);
    fsm->send("OpenResult");
}

// ---- pages
void BattleResultComponent::OpenTutorial() {
    // Each lesson gets this method as its callback, so the checks run again when it has ended: the
    // general one first, then that for a win or a defeat. END_PROC goes out once none of them
    // applies.
    auto next = whileAlive([this] { OpenTutorial(); });
    bool isWin = battleResult && battleResult->isWin();
    if (eventTutorial && eventTutorial->isResult()) return eventTutorial->callResult(next);
    if (eventTutorial && isWin && eventTutorial->isResultWin()) return eventTutorial->callResultWin(next);
    if (eventTutorial && !isWin && eventTutorial->isResultLose()) return eventTutorial->callResultLose(next);
    fsm->send("END_PROC");
}
void BattleResultComponent::beginPage() {
    setTouch(false);
    setBg(true);
}
void BattleResultComponent::beginWindow() {
    beginPage();
    resultSprite->isActive(false);
    // One pause serves all windows: the first makes it, the others find it there, and EndResult
    // drops it.
    if (!pause_) pause_ = std::make_shared<MissionNotifyPause>();
}
void BattleResultComponent::OpenBonds() {
    beginPage();
    bondsResult->Open();
}
void BattleResultComponent::OpenExp() {
    beginPage();
    expResult->Open();
}
void BattleResultComponent::OpenItems() {
    auto hub = CommonUI::Instance();
    if (hub && !battleResult->eventEndTitle.empty())
        hub->OpenNotificationDialog(battleResult->eventEndTitle, battleResult->eventEndMessage);
    beginWindow();
    itemResult->Open();
}
void BattleResultComponent::OpenEventItems() {
    beginWindow();
    eventItemResult->Open();
}
void BattleResultComponent::OpenEventDamageItems() {
    beginWindow();
    // With nothing to draw, SKIP sends the machine on instead of leaving it at a page that never
    // opens.
    eventDamageItemResult->isDraw() ? eventDamageItemResult->Open() : fsm->send("SKIP");
}
void BattleResultComponent::OpenFriend() {
    RandomLimitCountManager::EnableRandomLimitCount(true);
    beginWindow();
    friendResult->Open();
}

// ---- newcomers
void BattleResultComponent::present(const Ref<QuestRewardInfo>& newcomer) {
    auto assets = SummonAssetManager::Instance();
    std::function<void()> ended = whileAlive([this] { fsm->send("END_PROC"); });
    // OPEN goes first because ended may run at once, when there is no asset manager; END_PROC must
    // not overtake it.
    fsm->send("OPEN");
    if (!assets) return ended();
    assets->LoadSummonAssets(whileAlive([this, newcomer, ended] {
        if (ServantRewardActionComp) destroy(&ServantRewardActionComp->gameObject());
        ServantRewardActionComp = SummonAssetManager::Instance()->InstantiateSvtGetPrefab(&gameObject(), true);
        // Without the scene END_PROC is still sent, or the machine would wait for something that
        // never plays.
        if (!ServantRewardActionComp) return ended();
        ServantRewardActionComp->present(newcomer, ServantRewardAction::FADE_IN);
        ServantRewardActionComp->Play(ended);
    }));
}
void BattleResultComponent::showServantRewardAction(int64_t userSvtId, Gift::Type type) {
    auto servant = userSvtId > 0 ? table<UserServantMaster>().getEntityFromId(userSvtId) : nullptr;
    // checkShow and checkNew pass 0 when no newcomer is left; an id not found among the player's
    // servants is treated alike. Scene and assets are released and the mask is faded before NEXT.
    if (!servant) {
        if (auto shown = std::exchange(ServantRewardActionComp, nullptr)) destroy(&shown->gameObject());
        if (auto assets = SummonAssetManager::Instance()) assets->UnloadSummonAssets(); // everybody was shown
        if (auto hub = CommonUI::Instance()) hub->maskFadein(0);
        return fsm->send("NEXT");
    }
    auto newcomer = make<QuestRewardInfo>();
    newcomer->type = int32_t(type);
    newcomer->objectId = servant->svtId;
    newcomer->userSvtId = userSvtId;
    newcomer->limitCount = servant->limitCount;
    newcomer->num = 1;
    newcomer->isNew = true;
    present(newcomer);
}
void BattleResultComponent::checkNew(int32_t resultType) {
    std::array<ResultItemPage*, 3> pages{itemResult.get(), eventItemResult.get(), eventDamageItemResult.get()};
    // Types 1 to 3 become indexes 0 to 2, so 2 asks eventItemResult. Another number gives no page,
    // hence no drop, and ends the newcomers.
    auto page = resultType >= 1 && resultType <= 3 ? pages[size_t(resultType - 1)] : nullptr;
    auto drop = page ? page->getNewDrop() : nullptr;
    if (!drop) return showServantRewardAction(0, Gift::Type::SERVANT);
    auto newcomer = make<QuestRewardInfo>();
    newcomer->type = drop->type;
    newcomer->objectId = drop->objectId;
    newcomer->userSvtId = drop->userSvtId;
    newcomer->limitCount = drop->limitCount;
    newcomer->num = 1;
    newcomer->isNew = true;
    present(newcomer);
}
void BattleResultComponent::CreateRewardEffect(Widget& icon, const std::string& name) {
    auto effect = createObject(asset_ ? asset_->GetObject<GameObject>(name) : nullptr, &icon.gameObject());
    if (!effect) return;
    // All widgets of the effect get the same depth, one below the icon's: 9 for an icon at 10.
    for (auto widget : effect->allBelow<Widget>()) widget->depth(icon.depth() - 1);
}

// ---- once more
void BattleResultComponent::OpenRetryQuest() {
    setTouch(false);
    if (battleRetryConfirmComponent->SetValues()) battleRetryConfirmComponent->Open();
}
void BattleResultComponent::EndRetryConfirmDialog(bool isDecided) {
    if (!isDecided) return fsm->send("NEXT");
    playAgain(clsQuestCheck::questAgain(), TerminalPramsManager::EndTime);
}
void BattleResultComponent::playAgain(const Ref<MapControl::QuestInfo>& quest, int64_t endTime) {
    using Refusal = clsQuestCheck::Refusal;
    auto scene = gameObject().getAbove<BattleRootComponent>();
    // Once hasEnded_ is set EndResult returns at once, so a repeated call has no effect. Without a
    // scene above there is nothing to restart, and the result ends in the usual way.
    if (!scene || hasEnded_) return EndResult();
    auto refusal = clsQuestCheck::whyNotPlayable(quest, endTime);
    if (!clsQuestCheck::Instance().CheckQuestPlayable(quest, endTime)) {
        // For a lack of AP, RP or items the result stays open and waits for the dialog; another
        // refusal ends it.
        bool isAsked = refusal == Refusal::AP_SHORT || refusal == Refusal::RP_SHORT || refusal == Refusal::ITEMS_SHORT;
        return isAsked ? void() : EndResult(); // those dialogs' answers come back here
    }
    // Set before the new battle begins, so that an EndResult arriving later can't call endProc on
    // top of it.
    hasEnded_ = true;
    SoundManager::stopVoiceAll(0.8f);
    // The battle is built from the ids in TerminalPramsManager; the quest passed in served only
    // for the check.
    scene->playAgain(BattleSetupInfo::ConvertBattleSetupInfo(TerminalPramsManager::WarId, TerminalPramsManager::QuestId,
                                                             TerminalPramsManager::PhaseCnt, false, 0));
}

BattleResultComponent* BattleResultComponent::current() {
    // Gives null without a scene or without this component below it, so callers have to check.
    auto scene = MeridelSceneManager::getNowSceneRootComponent();
    return scene ? scene->gameObject().getBelow<BattleResultComponent>() : nullptr;
}

// ---- the end
void BattleResultComponent::EndResult() {
    // The exchange marks the end and tells whether it was marked before. endProc is called last,
    // after the pause is dropped and the retry transition ended.
    if (std::exchange(hasEnded_, true)) return;
    pause_.reset();
    AndroidBackKeyManager::ToastEnabled = false;
    if (auto loader = ServantAssetLoadManager::Instance()) loader->EndRetryTransition();
    perf_->endProc();
}
}
