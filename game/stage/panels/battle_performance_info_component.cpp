/*
 * Writes the small figures of the battle screen: wave, turn, enemies left, the raid's clock and
 * the count of drops. Callers hand in the battle data, and only the clock goes on by itself,
 * through update, from the end time that setQuest stored. stockIndex holds the best drop level so
 * far and doesn't fall until Initialize resets it. Initialize also stores the clock's place, from
 * which showTurn shifts it, so it has to come first.
 */
#include "game/stage/panels/battle_performance_info_component.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/battle/battle_drop_item.h"
#include "game/battle/battle_servant_data.h"
#include "game/battle/data/battle_entity.h"
#include "game/common/format_text.h"
#include "game/common/helpers/show_part.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_raid.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/shop/item.h"

namespace game {
FIELDS(BattlePerformanceInfoComponent, nokoriEnemyCountLabel, stockLabel, nowWaveLabel, maxWaveLabel, nokoriTurnLabel,
       nokoriTimeLabel, stockSprite, stockPSrpite, stockPPSrpite, stockEffectTemplate, waveShowObject, nokoriTurnObject,
       nokoriTimeObject, AdjustY)

static void write(const Ptr<Label>& label, const std::string& text) {
    if (label && label->text() != text) label->text(text);
}

void BattlePerformanceInfoComponent::Initialize() {
    if (nokoriTimeObject) timeDefPos = nokoriTimeObject->localPosition();
    for (auto& object : {nokoriTimeObject, nokoriTurnObject, waveShowObject}) show(object, false);
    setStockSprite(stockIndex = 0);
}

// ---- the raid's time
void BattlePerformanceInfoComponent::setQuest(const BattleData& battle) {
    endsAt_ = 0;
    // The time left is clamped to 0 or more and can't equal -1, so the next update is sure to
    // draw.
    shownTime_ = -1;
    auto& info = *battle.getBattleInfo();
    auto& quest = battle.getQuestEntity();
    bool isShown = !info.raidInfo.isEmpty() && quest && !quest->HasFlag(QuestEntity::Flag::NO_DISPLAY_RAID_REMAIN) &&
                   battle.isRaidConnection();
    Ref<EventRaidEntity> raid;
    // The first entry decides. If it has no row, endsAt_ stays 0, which hides the clock and makes
    // update return at once.
    if (isShown && battle.TryGetRaidEntity(raid, info.raidInfo[0]->day)) endsAt_ = raid->endedAt;
    show(nokoriTimeObject, endsAt_ != 0);
    update();
}
void BattlePerformanceInfoComponent::update() {
    if (endsAt_ == 0) return;
    int64_t left = std::max<int64_t>(0, endsAt_ - serverTime());
    if (std::exchange(shownTime_, left) != left) drawTime(left);
}
void BattlePerformanceInfoComponent::drawTime(int64_t left) {
    // With 7384 seconds left, 7384 / 3600 is 2, 7384 / 60 % 60 is 3 and 7384 % 60 is 4. Hours
    // don't wrap at 24.
    write(nokoriTimeLabel, formatText(text("BATTLE_RAID_REMAINING_TIME"), left / 3600, left / 60 % 60, left % 60));
    if (nokoriTimeLabel) nokoriTimeLabel->colour(left < 3600 ? Colour(1, 0.3f, 0.3f, 1) : Colour(1));
}

// ---- waves, turns, enemies
void BattlePerformanceInfoComponent::setShowWave(int32_t now, int32_t max) {
    show(waveShowObject, true);
    write(nowWaveLabel, std::to_string(now + 1));
    write(maxWaveLabel, std::to_string(max + 1));
}
void BattlePerformanceInfoComponent::setShowTurn(const BattleData& battle, int32_t addturn) {
    if (int32_t limit = battle.limitTurnCount; limit > 0) {
        // With a limit of 10 and turn 3, 10 + 1 - 3 leaves 8, the current turn included. A turn
        // below 1 counts as 1, so at most the full 10 show, and past the limit it stays at 0.
        int32_t left = std::max(0, limit + 1 - std::max(battle.turnCount + addturn, 1));
        return showTurn(formatText(text("BATTLE_RAID_REMAINING_TURN"), left));
    }
    if (!battle.isShowTurn()) return showTurn("");
    int32_t turns = std::max(battle.totalTurnCount + battle.turnCount, 1);
    showTurn(formatText(text(battle.stateshowturn == 2 ? "BATTLE_TOTALELAPSED_TURN" : "BATTLE_ELAPSED_TURN"), turns));
}
void BattlePerformanceInfoComponent::showTurn(const std::string& text) {
    show(nokoriTurnObject, !text.empty());
    if (!text.empty()) write(nokoriTurnLabel, text);
    // Counted from timeDefPos and not from where the clock stands, or repeated calls would push it
    // further each time.
    if (nokoriTimeObject) nokoriTimeObject->localPosition(timeDefPos + Vec3(0, text.empty() ? AdjustY : 0, 0));
}
void BattlePerformanceInfoComponent::updateNokoriEnemyCount(const BattleData& battle) {
    auto left = std::ranges::count_if(battle.enemy_datalist, [](auto& enemy) { return enemy->isAlive(false); });
    auto form = text("BATTLE_NOKORIENEMY");
    // If the lookup gives back the key itself, the built-in wording takes its place.
    write(nokoriEnemyCountLabel, formatText(form == "BATTLE_NOKORIENEMY" ? "還剩{0}體" : form, left));
}

// ---- drops
static int32_t stockLevel(const BattleDropItem& drop) {
    static constexpr int32_t byRarity[] = {0, 3, 6, 1, 4, 7, 2, 5, 8};
    auto level = [](int32_t rarity) { return rarity >= 0 && rarity < 9 ? byRarity[rarity] : 0; };
    if (drop.rarity < 1000 || drop.rarity > 1002) return level(drop.rarity);
    auto item = table<ItemMaster>().getEntityFromId(drop.objectId);
    // For these rarities the item's bgImageId sets the base and the last digit is added: 3 with
    // 1001 gives byRarity[2], which is 6, plus 1, so 7. No item, or an id outside 1 to 8, gives 0.
    return item && item->bgImageId > 0 && item->bgImageId < 9 ? level(item->bgImageId - 1) + drop.rarity - 1000 : 0;
}
void BattlePerformanceInfoComponent::updateDropItemCount(const BattleData& battle, int32_t notYet) {
    // Drops still on their way are the last in the list, so the shorter count keeps them out of
    // both the number and the level.
    auto there = size_t(std::max(int32_t(battle.droplist.size()) - notYet, 0));
    write(stockLabel, std::to_string(there));
    int32_t best = stockIndex;
    // bgImageId 6 with rarity 1002 would give 7 + 2 = 9 and so a fourth chest picture; the cap
    // keeps it at 8.
    for (size_t i = 0; i < there; ++i) best = std::max(best, std::min(stockLevel(*battle.droplist[i]), 8));
    if (std::exchange(stockIndex, best) != best) setStockSprite(best);
}
void BattlePerformanceInfoComponent::setStockSprite(int32_t level) {
    if (!stockSprite) return;
    // Level 7 takes picture 03, as 7 / 3 + 1 is 3, and 7 % 3 is 1, which turns on stockPSrpite.
    stockSprite->spriteName("icon_drop_item_0" + std::to_string(level / 3 + 1));
    if (stockPSrpite) stockPSrpite->gameObject().isActive(level % 3 == 1);
    if (stockPPSrpite) stockPPSrpite->gameObject().isActive(level % 3 == 2);
    if (level > 0) createObject(stockEffectTemplate, &stockSprite->gameObject());
}
}
