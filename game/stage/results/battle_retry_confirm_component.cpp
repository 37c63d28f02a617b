/*
 * Asks whether to play the same quest again, and shows what that costs beside what the player has.
 * SetValues fills the rows and returns true only if the question can be put; otherwise it has
 * already dealt with the owner or opened a notice itself. Open then shows the window, and both
 * buttons' answers end in answer, which closes it and tells the BattleResultComponent above.
 */
#include "game/stage/results/battle_retry_confirm_component.h"
#include "engine/view/label.h"
#include "game/common/format_text.h"
#include "game/common/signed_in.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_side_tables.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/quest/map_control.h"
#include "game/quest/quest_check.h"
#include "game/sound/sound_manager.h"
#include "game/stage/results/battle_result_component.h"
#include "game/stage/windows/battle_window_component.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"

namespace game {
FIELDS(RetryConfirmItem, useName, useAmount, possessionName, possessionAmount)
FIELDS(BattleRetryConfirmComponent, window, rows, bgObj, boostNote)
CALLABLE(BattleRetryConfirmComponent, OnClickCancel, OnClickConfirm)

using Consume = QuestEntity::ConsumeType;
// Completes the key with the prefix that this dialog's texts share, and fills in the arguments.
template<class... A> static std::string word(const std::string& key, const A&... arguments) {
    return formatText(text("BATTLE_RETRYABLE_CONFIRM_DIALOG_" + key), arguments...);
}

void RetryConfirmItem::show(const Texts& texts) {
    useName->text(texts.useName);
    useAmount->text(texts.useAmount);
    possessionName->text(texts.possessionName);
    possessionAmount->text(texts.possessionAmount);
}

void BattleRetryConfirmComponent::Init() {
    window->setInitData(BattleWindowComponent::ACTIONTYPE::POPUP, 0.15f, false);
    bgObj->isActive(false);
    isAsking_ = false;
}
void BattleRetryConfirmComponent::isBoosted(bool wasBoosted) { boostNote->gameObject().isActive(wasBoosted); }
static RetryConfirmItem::Texts pointRow(const clsQuestCheck::QuestNode& node, const UserGameEntity& player,
                                        bool isRaid) {
    int32_t now = isRaid ? player.getRp() : player.getAct(), most = isRaid ? player.getRpMax() : player.getActMax();
    auto name = text(isRaid ? "CONSUME_TYPE_RP" : "CONSUME_TYPE_AP");
    int32_t cost = clsQuestCheck::costOf(node);
    // The flag is set when the points are short now, and also when even a full gauge wouldn't do:
    // a cost of 40 sets it with 30 of 140 points, and also with a maximum of 35.
    auto needed = formatText(QuestEntity::GetCostValueColor(node->GetCostCalcVal(), now < cost || most < cost), cost);
    // Points can exceed the maximum, as with 150 of 140; the amount held then gets a format of its
    // own.
    auto held = most < now ? formatText(text("AP_OVER_MAX_COLOR"), now) : std::to_string(now);
    return {word("REQUIRE_ACT_POINT", name), word("REQUIRE_ACT_POINT_VALUE", needed), word("NOW_ACT_POINT", name),
            word("NOW_ACT_POINT_VALUE", held, most)};
}
bool BattleRetryConfirmComponent::SetValues() {
    auto player = UserGameMaster::getSelfUserGame();
    auto node = clsQuestCheck::questAgain();
    auto quest = node->GetMine();
    auto hub = CommonUI::Instance();
    if (!player || !quest || !hub) {
        // Ends the dialog as if the player had refused, so the owner isn't left waiting for an
        // answer.
        gameObject().getAbove<BattleResultComponent>()->EndRetryConfirmDialog(false);
        return false;
    }
    // Missing items end more than the question: once the notice is closed, the whole result ends.
    // False keeps the caller from taking the rows as filled.
    if (auto missing = clsQuestCheck::missingItems(node); !missing.empty()) {
        hub->OpenNotificationDialog(
            "", LocalizationManager::Format("QUEST_ITEM_COST_OVER", missing) + "\n\n" + word("RETURN_QUEST_SCENE"),
            Callback(whileAlive([this] { gameObject().getAbove<BattleResultComponent>()->EndResult(); })));
        return false;
    }
    std::vector<RetryConfirmItem::Texts> texts;
    auto kind = Consume(quest->GetConsumeType());
    // A quest that costs both points and items gets its points row first and its item rows below.
    // Only RP reads the raid points.
    if (kind == Consume::AP || kind == Consume::RP || kind == Consume::AP_AND_ITEM)
        texts.push_back(pointRow(node, *player, kind == Consume::RP));
    auto things = kind == Consume::ITEM || kind == Consume::AP_AND_ITEM ? quest->getItemConsumeEntity() : nullptr;
    for (int32_t i = 0; things && things->IsAvailableAt(i); ++i) {
        auto item = table<ItemMaster>().getEntityFromId(things->itemIds[i]);
        auto owned = table<UserItemMaster>().getEntityFromIdNull(userId(), things->itemIds[i]);
        auto name = item ? item->name : "";
        // QP is kept in the player's record and not among his items. An item that he has no entry
        // for counts as 0.
        int64_t held = item && ItemType::Type::QP == item->type ? player->qp : owned ? owned->num : 0;
        texts.push_back({word("REQUIRE_ITEM", name), word("REQUIRE_ITEM_VALUE", things->nums[i]),
                         word("TAKE_ITEM", name), word("TAKE_ITEM_VALUE", held)});
    }
    constexpr float STEP = 48, MIDDLE = 12;
    // Centres the rows in use around 12: one stands at 12, two at 36 and -12, three at 60, 12 and
    // -36. The smaller number counts, since texts beyond the rows of the layout aren't shown.
    float top = MIDDLE + STEP * (float(std::min(texts.size(), rows.size())) - 1) / 2;
    for (size_t i = 0; i < rows.size(); ++i) {
        rows[i].gameObject().localPosition({0, top - STEP * float(i), 0});
        // Rows without a text are switched off, so nothing from an earlier call stays visible.
        rows[i].gameObject().isActive(i < texts.size());
        if (i < texts.size()) rows[i].show(texts[i]);
    }
    return true;
}
void BattleRetryConfirmComponent::Open() {
    isAsking_ = true;
    bgObj->isActive(true);
    window->Open();
    // Close has to take out the same button again, or the back key would keep reaching a closed
    // window.
    AndroidBackKeyManager::AddBackBtn(window->gameObject().find("cancel"));
}
void BattleRetryConfirmComponent::Close() {
    AndroidBackKeyManager::RemoveBackBtn(window->gameObject().find("cancel"));
    bgObj->isActive(false);
    window->Close();
}
void BattleRetryConfirmComponent::answer(bool isDecided) {
    // Only the first answer after Open counts. A second tap while the window is closing finds the
    // flag cleared, so the owner is told just once.
    if (!std::exchange(isAsking_, false)) return;
    SoundManager::playSystemSe(isDecided ? SeManager::SystemSeKind::DECIDE2 : SeManager::SystemSeKind::CANCEL);
    Close();
    gameObject().getAbove<BattleResultComponent>()->EndRetryConfirmDialog(isDecided);
}
}
