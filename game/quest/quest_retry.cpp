// Playing a quest again after its battle: what can stand in the way, and what the player is offered then.
#include "game/assets/servant_asset_load_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/quest_side_tables.h"
#include "game/masterdata/tables/shop/gacha.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/net/requests/top_login_request.h"
#include "game/quest/quest_check.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/shop/servant_frame_short_dlg_component.h"
#include "game/stage/results/battle_result_component.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"
#include "game/userdata/user_quest.h"
#include "game/userdata/user_servant.h"

namespace game {
using Consume = QuestEntity::ConsumeType;

// A fixed cost counts from 0 upwards, so 0 makes the quest free; only a negative one leads to the
// calculation.
int32_t clsQuestCheck::costOf(const QuestNode& questInfo) {
    int32_t fixed = questInfo->fixedCostVal();
    return fixed >= 0 ? fixed : questInfo->GetMine()->getActConsume(questInfo->GetCostCalcVal());
}
void clsQuestCheck::priceAnew(MapControl::QuestInfo& node) {
    int32_t id = node.GetQuestID(), fixedCost = -1;
    auto phases = int32_t(table<QuestPhaseMaster>().getList(id).size());
    // The price is for the phase to be played next, held within the existing ones. With 3 phases,
    // 1 done gives 2, and 3 done gives 3 again; with no phases listed it is 1.
    auto next = std::min(node.GetQuestPhase() + 1, std::max(phases, 1));
    node.SetCostCalcVal(QuestEntity::GetCampaignCostCalcValue(id, next, !CondType::IsQuestClear(id), fixedCost));
    // This must follow the call above, which gets fixedCost as an argument. If it stays at -1,
    // costOf falls back on the calculated cost.
    node.fixedCostVal(fixedCost);
}
clsQuestCheck::QuestNode clsQuestCheck::questAgain() {
    auto node = make<MapControl::QuestInfo>();
    // The node has to be filled from the terminal state first, because its price depends on quest
    // id and phase.
    node->SetTerminalParamsValue();
    priceAnew(*node);
    return node;
}

// Each missing item adds a line break and its name, so the text can be put straight after a
// message. An empty text means that nothing is missing, also for a quest without item costs, and
// whyNotPlayable relies on that.
std::string clsQuestCheck::missingItems(const QuestNode& questInfo) {
    std::string lines;
    auto cost = questInfo->GetMine()->getItemConsumeEntity();
    for (int32_t i = 0; cost && cost->IsAvailableAt(i); ++i) {
        auto item = table<ItemMaster>().getEntityFromId(cost->itemIds[i]);
        auto owned = table<UserItemMaster>().getEntityFromIdNull(userId(), cost->itemIds[i]);
        // QP is held in the user's game row and not among the items. Items that are unknown, not
        // owned or not enabled count as 0.
        int64_t held = item && ItemType::Type::QP == item->type ? UserGameMaster::getSelfUserGame()->qp
                       : item && owned && item->IsEnable()      ? owned->num
                                                                : 0;
        if (held < cost->nums[i]) lines += "\n" + (item ? item->name : "");
    }
    return lines;
}

// The first reason found is the only one reported, so the order matters: full storage comes before
// any shortage, and the player isn't asked to recover points for a quest that couldn't start
// anyway.
clsQuestCheck::Refusal clsQuestCheck::whyNotPlayable(const QuestNode& questInfo, int64_t srcEndTime) {
    auto quest = questInfo->GetMine();
    auto player = UserGameMaster::getSelfUserGame();
    auto played = table<UserQuestMaster>().getEntityFromId(userId(), quest->id);
    auto kind = Consume(quest->GetConsumeType());
    auto cost = costOf(questInfo);
    // An end time below 1 means no limit. The end itself is already too late: 1000 is over at
    // server time 1000.
    bool isOver = srcEndTime >= 1 && srcEndTime <= serverTime();
    // Two things let a quest go on past its end: being forced open, or a user row that hasn't
    // expired yet.
    if (isOver && QuestEntity::enForceOperation::FORCE_OPEN != quest->getForceOperation() &&
        !(played && played->IsNotExpired()))
        return Refusal::TIME_OVER;
    // This compares with the maximum, whatever the player holds at the moment: a cost of 140 with
    // a maximum of 130 is refused here and never reaches the recovery list.
    if (kind == Consume::AP && cost > player->getActMax()) return Refusal::AP_MAX_OVER;
    auto& servants = table<UserServantMaster>();
    if (servants.CheckServantAdd(1)) return Refusal::SERVANTS_FULL;
    if (servants.CheckEquipAdd(1, true)) return Refusal::EQUIPS_FULL;
    if (table<UserCommandCodeMaster>().CheckCommandCodeAdd(0)) return Refusal::COMMAND_CODES_FULL;
    if ((kind == Consume::AP || kind == Consume::AP_AND_ITEM) && player->getAct() < cost) return Refusal::AP_SHORT;
    if (kind == Consume::RP && player->getRp() < cost) return Refusal::RP_SHORT;
    return missingItems(questInfo).empty() ? Refusal::NONE : Refusal::ITEMS_SHORT;
}

// ---- what the player hears
static void endResult() {
    if (auto result = BattleResultComponent::current()) result->EndResult();
}
static void endRetry() {
    if (auto assets = ServantAssetLoadManager::Instance()) assets->EndRetryTransition();
}
// Meant for the three storage refusals only, since anything but servants and equips is shown as
// command codes.
void clsQuestCheck::openFull(Refusal refusal) {
    using Type = ServantFrameShortDlgComponent::Type;
    endRetry();
    ServantFrameShortDlgComponent::tellFull(refusal == Refusal::SERVANTS_FULL ? Type::SERVANT
                                            : refusal == Refusal::EQUIPS_FULL ? Type::EQUIP
                                                                              : Type::COMMAND_CODE,
                                            true);
}

// Notices and full storage end the retry transition before they open. The AP and RP lists leave it
// alone, as the player may still go on from there.
static void tell(clsQuestCheck::Refusal refusal, const clsQuestCheck::QuestNode& node, int64_t endTime) {
    using Refusal = clsQuestCheck::Refusal;
    auto ui = CommonUI::Instance();
    if (!ui) return;
    auto notice = [ui](const std::string& title, const std::string& message, std::function<void()> closed,
                       bool canTouchOut) {
        endRetry();
        ui->OpenNotificationDialog(title, message, std::move(closed), {.canMaskTouchClose = canTouchOut});
    };
    // Node and end time are captured by value, because the answer comes after this function has
    // returned and the check is then repeated with them.
    auto recovered = [node, endTime](AnyKind result) {
        clsQuestCheck::Instance().RecoverItemListDialogCallback(node, endTime, result);
    };
    switch (refusal) {
    case Refusal::NONE: break;
    case Refusal::TIME_OVER:
        notice(
            "", text("QUEST_TIME_OVER"),
            [] {
                TopLoginRequest::ResetAccesTime();
                MeridelSceneManager::transitionSceneRefresh(SceneList::Type::Terminal,
                                                            MeridelSceneManager::FadeType::BLACK);
            },
            true);
        break;
    case Refusal::AP_MAX_OVER: notice(text("SHORT_DLG_TITLE"), text("QUEST_AP_MAX_OVER"), nullptr, true); break;
    case Refusal::SERVANTS_FULL:
    case Refusal::EQUIPS_FULL:
    case Refusal::COMMAND_CODES_FULL: clsQuestCheck::openFull(refusal); break;
    case Refusal::AP_SHORT:
        ui->OpenApRecoverItemListDialog(clsQuestCheck::costOf(node), recovered,
                                        Consume::AP_AND_ITEM == node->GetMine()->GetConsumeType());
        break;
    case Refusal::RP_SHORT: ui->OpenRpRecoverItemListDialog(clsQuestCheck::costOf(node), recovered, false); break;
    // Touching outside doesn't close this one, unlike the other notices. The list of items starts
    // with its own line break and so begins below the sentence.
    case Refusal::ITEMS_SHORT:
        notice("",
               LocalizationManager::Format("QUEST_ITEM_COST_OVER", clsQuestCheck::missingItems(node)) + "\n\n" +
                   text("BATTLE_RETRYABLE_CONFIRM_DIALOG_RETURN_QUEST_SCENE"),
               endResult, false);
        break;
    }
}

// Reached only when nothing stands in the way; a refused quest leaves these fields untouched.
// PhaseCnt takes the phase already reached, not the one about to be played.
void clsQuestCheck::rememberStart(const QuestNode& questInfo) {
    auto war = table<WarMaster>().getEntityFromId(questInfo->GetWarID());
    TerminalPramsManager::DispState =
        war && war->IsFolder() ? TerminalPramsManager::eDispState::Vorsa : TerminalPramsManager::eDispState::Map;
    TerminalPramsManager::IsDoneShortcut = false;
    TerminalPramsManager::PhaseCnt = questInfo->GetQuestPhase();
    TerminalPramsManager::SpotId = questInfo->GetSpotID();
    TerminalPramsManager::WarId = questInfo->GetWarID();
    TerminalPramsManager::SummonType = table<GachaMaster>().getVaildPayType();
}
bool clsQuestCheck::CheckQuestPlayable(const QuestNode& questInfo, int64_t srcEndTime) {
    auto refusal = whyNotPlayable(questInfo, srcEndTime);
    // The quest, its end and its cost are noted even if points, items or room are lacking. The two
    // refusals excluded here leave the terminal state as it was.
    if (refusal != Refusal::TIME_OVER && refusal != Refusal::AP_MAX_OVER) {
        TerminalPramsManager::QuestId = questInfo->GetQuestID();
        TerminalPramsManager::EndTime = srcEndTime;
        TerminalPramsManager::lastPlayQuestConsumeAp = costOf(questInfo);
        TerminalPramsManager::LastPlayQuestConsumeApSave_SaveData();
    }
    // With false, the player has been referred to a dialog, and any further step comes from its
    // callback.
    if (refusal != Refusal::NONE) {
        tell(refusal, questInfo, srcEndTime);
        return false;
    }
    rememberStart(questInfo);
    auto phases = int32_t(table<QuestPhaseMaster>().getList(questInfo->GetQuestID()).size());
    auto phase = std::min(questInfo->GetQuestPhase() + 1, phases);
    auto message = table<QuestMessageMaster>().GetValidMessage(questInfo->GetQuestID(), phase,
                                                               QuestMessageMaster::DisplayType::DIALOG);
    // The message doesn't hold anything up: both buttons only close it, and the quest counts as
    // playable whatever is chosen.
    if (auto ui = CommonUI::Instance(); message && ui) // the player reads it while the next screen opens
        ui->OpenConfirmDialog("", *message, text("QUEST_MESSAGE_DLG_DECIDE"), text("QUEST_MESSAGE_DLG_CANCEL"),
                              [](bool) { CommonUI::Instance()->CloseConfirmDialog(); }, {.canMaskTouchClose = true});
    return true;
}

// Closes the recovery list in any case, but goes on only while the result screen is there. Only
// RECOVER, the value 2, plays again; cancelling and an error both end the result.
void clsQuestCheck::RecoverItemListDialogCallback(const QuestNode& qinf, int64_t endTime, AnyKind result) {
    enum class Result : int32_t { CANCEL, ERROR, RECOVER };
    if (auto ui = CommonUI::Instance()) ui->CloseRecoverItemListDialog();
    auto shown = BattleResultComponent::current();
    if (!shown) return;
    Result(result) == Result::RECOVER ? shown->playAgain(qinf, endTime) : shown->EndResult();
}
}
