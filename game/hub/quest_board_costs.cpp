// What a quest on the hub's boards costs and brings, how far the player is in it, and his records.
#include "game/assets/atlas_manager.h"
#include "game/common/signed_in.h"
#include "game/header/event_info_counters.h"
#include "game/hub/quest_board_list_view_item_draw.h"
#include "game/hub/quest_board_list_view_manager.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/tables/quest/quest_side_tables.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/quest/quest_check.h"
#include "game/ui/parts/item_icon.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"
#include "game/userdata/user_quest.h"

namespace game {
using Flag = QuestEntity::Flag;
using Consume = QuestEntity::ConsumeType;
using AfterClear = QuestEntity::enAfterClear;

static void show(const Wired<Sprite>& sprite, bool isShown) { sprite->gameObject().isActive(isShown); }
static void show(const Wired<Label>& label, bool isShown) { label->gameObject().isActive(isShown); }
static void show(const Wired<ItemIconComponent>& icon, bool isShown) { icon->gameObject().isActive(isShown); }
// Changes x alone, so the height and depth set in the layout are kept.
template<class Part> static void moveTo(const Wired<Part>& part, float x) {
    auto place = part->gameObject().localPosition();
    part->gameObject().localPosition({x, place.y, place.z});
}
// Scales across only; y and z are put back to 1 whatever they were.
template<class Part> static void stretch(const Wired<Part>& part, float x) { part->gameObject().localScale({x, 1, 1}); }
static bool isMoney(int32_t itemId) { return itemId == BalanceConfig::ItemIdQp; }

// ---- costs
std::string QuestBoardListViewItemDraw::GetApSpriteFileName(int32_t bannerId) {
    return QUEST_BOARD_AP_SPNAME_PREFIX + std::to_string(bannerId);
}
// Too high a cost wins over a campaign when both are true. A closed quest halves either of the
// special colours, while quest.colour is used as it is.
void QuestBoardListViewItemDraw::SetCostLabel(Label& label, const std::string& content, const Quest& quest,
                                              bool isCampaign, bool isOverCost) {
    label.gameObject().isActive(true);
    label.text(content);
    if (!isCampaign && !isOverCost)
        label.colour(quest.colour);
    else
        label.colour((isOverCost ? OVER_COST_COLOR : CAMPAIGN_COST_COLOR) * (quest.isClosed ? 0.5f : 1));
}
// Money is compared with the qp of the player's game row, other items with his item row.
void QuestBoardListViewItemDraw::SetCostLabelItem(Label& label, int32_t itemId, int32_t consumeNo, const Quest& quest) {
    auto item = table<ItemMaster>().getEntityFromId(itemId);
    if (item && ItemType::Type::QP == item->type) {
        bool isShort = UserGameMaster::getSelfUserGame()->qp < consumeNo;
        return SetCostLabel(label, LocalizationManager::Format("QUEST_BOARD_COST_QP", consumeNo), quest, false,
                            isShort);
    }
    auto owned = table<UserItemMaster>().getEntityFromIdNull(userId(), itemId);
    // No item row, an unknown item or one that isn't enabled counts as holding 0, so a cost of 1
    // or more is drawn as too high.
    auto held = owned && item && item->IsEnable() ? owned->num : 0;
    SetCostLabel(label, std::to_string(consumeNo), quest, false, held < consumeNo);
}

// The order matters. Numbers come first because they may empty `items`, which the pictures then
// leave out. The pictures set isDoubleCostQp, which the placing at the end needs.
void QuestBoardListViewItemDraw::drawCosts(Quest& quest) {
    bool isShown = !quest.row->HasFlag(Flag::NO_DISPLAY_CONSUME);
    show(mCostObj, isShown);
    if (!isShown) return;
    bool hidesNumbers = quest.isClosed && quest.row->HasFlag(Flag::CLOSED_HIDE_COST_NUM);
    show(mCostLb1, !hidesNumbers);
    show(mCostLb2, !hidesNumbers);
    // Starts from the narrow box, since the row may have shown two costs before; drawCostNumbers
    // and drawSecondItem widen it where needed.
    mCostObj->width(COST_BG_WIDTH_SINGLE);
    show(mCostBg1, false);
    show(mCostBg2, false);
    auto items = quest.row->getItemConsumeEntity();
    // A row whose first place isn't available is treated like no row at all, so the code below can
    // read entry 0 without asking again.
    if (items && !items->IsAvailableAt(0)) items = nullptr;
    int32_t digits1 = 0, digits2 = 0;
    if (!hidesNumbers) drawCostNumbers(quest, items, digits1, digits2);
    // Question marks replace the pictures of any kind of cost, AP and RP included. The second one
    // appears just when a second item is available.
    if (quest.isClosed && quest.row->HasFlag(Flag::CLOSED_HIDE_COST_ITEM)) {
        show(mCostApSp, false);
        show(mCostRpSp, false);
        mCostItemIcon1->SetItemImage(ImageItem::Id::QUESTION_MARK);
        mCostItemIcon2->SetItemImage(ImageItem::Id::QUESTION_MARK);
        mCostItemIcon1->SetColor(quest.colour);
        mCostItemIcon2->SetColor(quest.colour);
        show(mCostItemIcon1, true);
        show(mCostItemIcon2, items && items->IsAvailableAt(1));
    } else {
        drawCostPictures(quest, items);
    }
    // Beside money there is less room, and all begins further left.
    bool hasMoney = quest.isDoubleCostQp, hasAp = mCostApSp->gameObject().isActive();
    moveTo(mCostApSp, hasMoney ? 19 : 24);
    moveTo(mCostItemIcon1, hasMoney ? 18 : 24);
    // The first number stands at 49 without money, at 40 between AP and money, and at 35 between
    // an item and money.
    moveTo(mCostLb1, !hasMoney ? 49 : hasAp ? 40 : 35);
    // digits1 is counted for item amounts alone and stays 0 for AP and RP, so their numbers aren't
    // squeezed.
    stretch(mCostLb1, quest.isDoubleCostQp && digits1 >= 3 ? COST_1_LABEL_DIGIT_3_SCALE_X : 1);
    // Money of 9999999 has 7 digits and keeps its width, 10000000 has 8 and takes the first scale,
    // and 100000000 has 9 and takes the narrower case below it.
    stretch(mCostLb2, !quest.isDoubleCostQp || digits2 < 8 ? 1
                      : digits2 == 8                       ? COST_2_LABEL_DIGIT_8_SCALE_X
                                                           : COST_2_LABEL_DIGIT_9_SCALE_X);
}

// `items` is left empty when their amounts can't be shown.
void QuestBoardListViewItemDraw::drawCostNumbers(Quest& quest, Ref<QuestConsumeItemEntity>& items, int32_t& digits1,
                                                 int32_t& digits2) {
    auto player = UserGameMaster::getSelfUserGame();
    auto kind = Consume(quest.row->GetConsumeType());
    // A fixed value of 0 or more replaces the calculated cost, so 0 is a real price here and a
    // negative value means that none is set.
    auto cost = quest.fixedVal >= 0 ? quest.fixedVal : quest.row->getActConsume(quest.costCalcVal);
    auto digitsOf = [](int32_t number) { return int32_t(std::to_string(number).size()); };
    bool isCampaign = quest.costCalcVal > 0 || quest.fixedVal >= 0;
    bool usesAp = kind == Consume::AP || kind == Consume::AP_AND_ITEM;
    bool usesItems = kind == Consume::ITEM || kind == Consume::AP_AND_ITEM;
    if (usesAp) {
        // Also too high when the cost is above the player's maximum, whatever he holds: with a
        // maximum of 140, a cost of 142 is marked even at 145 AP.
        SetCostLabel(*mCostLb1, std::to_string(cost), quest, isCampaign,
                     cost > player->getActMax() || player->getAct() < cost);
    } else if (kind == Consume::RP) {
        SetCostLabel(*mCostLb1, std::to_string(cost), quest, false,
                     cost > player->getRpMax() || player->getRp() < cost);
    }
    // Hidden first, because the second number is needed just for some item costs and may still be
    // on from an earlier quest.
    show(mCostLb2, false);
    if (!usesItems) return;

    bool hasTooMany = usesAp && items && items->IsAvailableAt(1); // there is room for two amounts
    // AP with two items would need three numbers. Both labels are then left off, and emptying
    // `items` makes drawCostPictures skip the item pictures too.
    if (!items || hasTooMany) {
        show(mCostLb1, false);
        items = nullptr;
        return;
    }
    // With AP in the first place, item 0 moves to the second. Without AP, item 0 takes the first
    // place and item 1 the second.
    int32_t second = usesAp ? 0 : 1; // which item stands at the second place
    if (!usesAp) {
        SetCostLabelItem(*mCostLb1, items->itemIds[0], items->nums[0], quest);
        digits1 = digitsOf(items->nums[0]);
    }
    if (!items->IsAvailableAt(second)) return;
    SetCostLabelItem(*mCostLb2, items->itemIds[size_t(second)], items->nums[size_t(second)], quest);
    digits2 = digitsOf(items->nums[size_t(second)]);
    // The wider box and isDoubleCost go together: drawChallenges and drawPhases read the flag to
    // place their parts beside the box.
    mCostObj->width(COST_BG_WIDTH_DOUBLE);
    quest.isDoubleCost = true;
}

void QuestBoardListViewItemDraw::drawApPicture(const Quest& quest) {
    show(mCostRpSp, false);
    show(mCostItemIcon1, false);
    show(mCostItemIcon2, false);
    show(mCostApSp, true);
    // A picture for the quest's own banner is tried first; without a banner id, or when it can't
    // be set, the picture for the quest type is used.
    bool isOwn =
        quest.row->bannerId >= 1 && AtlasManager::SetEventUI(mCostApSp, GetApSpriteFileName(quest.row->bannerId));
    if (!isOwn) {
        // A type beyond the table falls back to entry 0 instead of reading past its end.
        auto type = size_t(quest.row->type) < std::size(QuestBoardApSpNames) ? size_t(quest.row->type) : 0;
        mCostApSp->atlas(mTerminalAtlas);
        mCostApSp->spriteName(QuestBoardApSpNames[type]);
    }
    mCostApSp->makePixelPerfect();
    mCostApSp->colour(quest.colour);
}
// Fills the second place. Money gets a wider box, its own background and other positions;
// hasFirstItem is false beside AP, where the item background stays hidden.
void QuestBoardListViewItemDraw::drawSecondItem(Quest& quest, int32_t itemId, bool hasFirstItem) {
    quest.isDoubleCostQp = isMoney(itemId);
    if (quest.isDoubleCostQp) {
        mCostObj->width(COST_BG_WIDTH_DOUBLE_QP);
        show(mCostBg1, hasFirstItem);
        show(mCostBg2, true);
        mCostBg1->spriteName(COST_BG_ITEM);
        mCostBg2->spriteName(COST_BG_QP);
    }
    // Both positions are written for either case, so a row that showed money before goes back to
    // the normal places.
    moveTo(mCostItemIcon2, quest.isDoubleCostQp ? COST_2_ICON_QP_POSITION_X : COST_2_ICON_NORMAL_POSITION_X);
    moveTo(mCostLb2, quest.isDoubleCostQp ? COST_2_LABEL_QP_POSITION_X : COST_2_LABEL_NORMAL_POSITION_X);
    show(mCostItemIcon2, true);
    mCostItemIcon2->SetItem(itemId, -1);
    mCostItemIcon2->SetColor(quest.colour);
}
// Each known kind sets all four pictures on or off, since the row may have shown another kind
// before. drawSecondItem comes last because it turns on an icon that was just hidden.
void QuestBoardListViewItemDraw::drawCostPictures(Quest& quest, const Ref<QuestConsumeItemEntity>& items) {
    switch (Consume(quest.row->GetConsumeType())) {
    case Consume::AP: drawApPicture(quest); break;
    case Consume::AP_AND_ITEM:
        drawApPicture(quest);
        if (items) drawSecondItem(quest, items->itemIds[0], false);
        break;
    case Consume::RP: {
        show(mCostApSp, false);
        show(mCostItemIcon1, false);
        show(mCostItemIcon2, false);
        show(mCostRpSp, true);
        // Any value other than 0 picks entry 1 for both the frame and the point, so the two stay a
        // matching pair.
        auto look = size_t(BalanceConfig::BpExpresssionType != 0);
        mCostRpSp->spriteName(RP_SPNAME_FRAME[look]);
        mCostRpPointSp->spriteName(RP_SPNAME_POINT[look]);
        for (auto sprite : {&mCostRpSp, &mCostRpPointSp}) {
            (*sprite)->makePixelPerfect();
            (*sprite)->colour(quest.colour);
        }
        break;
    }
    case Consume::ITEM:
        show(mCostApSp, false);
        show(mCostRpSp, false);
        show(mCostItemIcon1, items != nullptr);
        show(mCostItemIcon2, false);
        if (!items) break;
        mCostItemIcon1->SetItem(items->itemIds[0], -1);
        mCostItemIcon1->SetColor(quest.colour);
        if (items->IsAvailableAt(1)) drawSecondItem(quest, items->itemIds[1], true);
        break;
    default: show(mCostObj, false);
    }
}

// What the player has changed: a cost that was too high may be no longer.
void QuestBoardListViewItemDraw::ResetQuest(Item& item) {
    // The colour must match exactly. The halved colour of a closed quest doesn't, so closed quests
    // aren't redrawn from here.
    auto isRed = [](auto& label) { return label->gameObject().isActive() && label->colour() == OVER_COST_COLOR; };
    bool isFirstRed = isRed(mCostLb1), isSecondRed = isRed(mCostLb2);
    if (!mCostObj->gameObject().isActive() || !(isFirstRed || isSecondRed)) return;
    auto player = UserGameMaster::getSelfUserGame();
    bool usesAp = mCostApSp->gameObject().isActive(), usesPoints = usesAp || mCostRpSp->gameObject().isActive();
    // The amount is read back from the label, which works because AP and RP are written as plain
    // digits without separators.
    bool hasPoints = usesPoints && isFirstRed &&
                     (usesAp ? player->getAct() : player->getRp()) >= std::atoi(mCostLb1->text().c_str());
    // Items are checked when the second number is marked, or when neither AP nor RP is shown and
    // the first number is therefore an item's.
    bool hasItems = (isSecondRed || !usesPoints) && clsQuestCheck::missingItems(item.quest_info).empty();
    if (hasPoints || hasItems) SetItemOfQuest(item);
}

// ---- rewards
void QuestBoardListViewItemDraw::showGift(const GiftEntity& gift) {
    // A single gift passes -1 as its count, while two or more pass the number itself.
    auto count = gift.num >= 2 ? gift.num : -1;
    if (gift.prioredIconId < 1)
        mRewardIcon->SetGift(Gift::Type(gift.type), gift.objectId, count);
    else
        mRewardIcon->SetItemImage(ImageItem::Id(gift.prioredIconId), count);
}
// Answers true for a player without a record as well, so drawRewards also asks whether the quest
// is cleared.
bool QuestBoardListViewItemDraw::IsRewardReceived(int32_t questId) {
    auto played = table<UserQuestMaster>().getEntityFromId(userId(), questId);
    return !played || !played->HasStatus(UserQuestEntity::StatusFlag::RESET_REWARD);
}
// The sources have an order: the question mark of a closed quest, then a fixed icon, then the gift
// list. With neither icon nor gift the whole reward part is hidden.
void QuestBoardListViewItemDraw::drawRewards(const Quest& quest) {
    auto& row = *quest.row;
    // Emptied first, so gifts of an earlier quest aren't left behind when this one takes another
    // path.
    mRewardIconInfs = {};
    show(mRewardIcon, true);
    if (quest.isClosed && row.HasFlag(Flag::CLOSED_HIDE_REWARD)) {
        mRewardIcon->SetItemImage(ImageItem::Id::QUESTION_MARK);
    } else if (row.giftIconId >= 1) {
        mRewardIcon->SetItemImage(ImageItem::Id(row.giftIconId));
    } else if (row.giftId < 1) {
        mRewardObj->isActive(false);
    } else {
        mRewardIconInfs = table<GiftMaster>().GetGiftListById(row.giftId);
        bool hasGifts = mRewardIconInfs && !mRewardIconInfs.isEmpty();
        show(mRewardIcon, hasGifts);
        if (hasGifts) showGift(*mRewardIconInfs[size_t(turn(mRewardIconInfs.size()))]);
    }
    mRewardIcon->SetColor(quest.colour);

    // A quest that repeats its last phase has a separate mark for the first clear, shown until
    // that clear has happened.
    bool hasFirstReward =
        AfterClear::REPEAT_LAST == row.afterClear && !clsQuestCheck::Instance().IsQuestClear(row.id, false);
    show(mRewardFirstSP, hasFirstReward);
    show(mRewardGetSP, quest.isCleared && IsRewardReceived(row.id));
    mRewardFirstSP->colour(quest.colour);
    mRewardGetSP->colour(quest.colour);
}

// ---- progress
void QuestBoardListViewItemDraw::drawChallenges(const Quest& quest) {
    auto& row = *quest.row;
    bool isShown = !quest.isNoBattle && !row.HasFlag(Flag::SUPER_BOSS) && row.HasFlag(Flag::RAID) &&
                   AfterClear::CLOSE != row.afterClear;
    mChallengeObj->isActive(isShown);
    mChallengeLb->colour(quest.colour);
    if (!isShown) return;
    mChallengeObj->localPosition(quest.isDoubleCost ? CHALLENGE_OBJ_POS_DOUBLE : CHALLENGE_OBJ_POS_SINGLE);
    auto event = table<EventDetailMaster>().getEntityFromId(table<QuestGroupMaster>().GetEventId(row.id));
    int32_t count = 0;
    // Raids that count defeats take the number of clears; others, and quests without an event,
    // take the number of tries. Without a user record the count stays 0.
    if (event && event->isRaidDefeatCount()) {
        if (quest.played) count = quest.played->getClearNum();
        AtlasManager::SetEventUI(challengeStrSpr, "questboard_crushing");
    } else {
        if (quest.played) count = quest.played->getChallengeNum();
        challengeStrSpr->spriteName("questboard_challenge");
    }
    mChallengeLb->text(LocalizationManager::GetNumberFormat(count));
    challengeStrSpr->makePixelPerfect();
}

// The first match wins. The last arrow of a quest that starts over is the loop sign and has no lit
// form; the other signs follow isOn.
std::string QuestBoardListViewItemDraw::GetPhaseArrowSpriteName(PhaseShowType type, bool isOn, bool isLastIndex,
                                                                bool isRepeatFirst, bool isRepeatLast) {
    if (isLastIndex && isRepeatFirst) return "img_loop_off";
    if (isRepeatLast) return isOn ? "img_questloop_on" : "img_questloop_off";
    if (type == PhaseShowType::EXTRA) return isOn ? "img_questarrow1_on" : "img_questarrow1_off";
    return isOn ? "img_questarrow_on" : "img_questarrow_off";
}
int32_t QuestBoardListViewItemDraw::GetPhaseArrowIntervalSize(PhaseShowType type, bool isRepeatLast) {
    if (type == PhaseShowType::EXTRA)
        return isRepeatLast ? QUEST_BOARD_PHASE_EX_LOOF_INTERVAL : QUEST_BOARD_PHASE_EX_INTERVAL;
    return isRepeatLast ? QUEST_BOARD_PHASE_LOOF_INTERVAL : QUEST_BOARD_PHASE_INTERVAL;
}
// Needs the results of drawCosts and drawChallenges: the cost flags choose the layout, and a
// visible challenge count takes the place of the arrows.
void QuestBoardListViewItemDraw::drawPhases(const Quest& quest) {
    auto& row = *quest.row;
    bool isHidden = mChallengeObj->isActive() || (quest.isClosed && row.HasFlag(Flag::CLOSED_HIDE_PROGRESS));
    for (auto flag :
         {Flag::SUPER_BOSS, Flag::HIDE_PROGRESS, Flag::QUEST_MAX_DAMAGE_RECORD, Flag::QUEST_KNOCKDOWN_RECORD})
        isHidden = isHidden || row.HasFlag(flag);
    mPhaseObj->isActive(!isHidden);
    if (isHidden) return;

    bool isDouble = quest.isDoubleCost, isQp = quest.isDoubleCostQp;
    // Money is tested before the plain double cost, since a quest with a money cost can have both
    // flags set.
    mPhaseObj->localPosition(isQp ? PHASE_OBJ_POS_DOUBLE_QP : isDouble ? PHASE_OBJ_POS_DOUBLE : PHASE_OBJ_POS_SINGLE);
    auto& word = mPhaseStrSp->gameObject();
    word.localPosition(isQp ? PHASE_STR_POS_DOUBLE_QP : isDouble ? PHASE_STR_POS_DOUBLE : PHASE_STR_POS_SINGLE);
    word.localScale(isQp ? PHASE_STR_SCL_DOUBLE_QP : isDouble ? PHASE_STR_SCL_DOUBLE : PHASE_STR_SCL_SINGLE);

    auto count = quest.node->GetPhaseMax();
    auto type = count > PHASE_NORMAL_MAX ? PhaseShowType::EXTRA : PhaseShowType::NORMAL;
    // A closed quest doesn't show the loop sign for starting over, though the sign for repeating
    // the last phase isn't held back.
    bool isRepeatFirst = !quest.isClosed && AfterClear::REPEAT_FIRST == row.afterClear;
    bool repeatsLast = isOneOf(AfterClear(row.afterClear), {AfterClear::REPEAT_LAST, AfterClear::RESET_INTERVAL});
    // Starts one step to the left so that the first arrow lands at 0. With a normal step N and a
    // loop step L, three phases that repeat the last stand at 0, N and N + L.
    auto x = -GetPhaseArrowIntervalSize(type, false);
    for (int32_t i = 0; i < int32_t(mPhaseSp.size()); ++i) {
        auto& arrow = mPhaseSp[size_t(i)];
        arrow.gameObject().isActive(i < count);
        if (i >= count) continue;
        bool isLast = i + 1 == count, isRepeatLast = isLast && repeatsLast;
        // An arrow is lit while its index is below the phase reached: at phase 2 of 3 the first
        // two are lit.
        arrow.spriteName(
            GetPhaseArrowSpriteName(type, i < quest.node->GetQuestPhase(), isLast, isRepeatFirst, isRepeatLast));
        x += GetPhaseArrowIntervalSize(type, isRepeatLast);
        arrow.gameObject().localPosition({float(x), 0, 0});
        arrow.makePixelPerfect();
    }
    // They begin behind the word and end before the reward.
    constexpr float BehindWord = 31, Reward = 230, Largest = 0.85f, HalfArrow = 12;
    // With the word at 20 and the phase part at -100, begin is 51 and the room is 230 + 100 - 51 =
    // 279.
    auto begin = word.localPosition().x + BehindWord, room = Reward - mPhaseObj->localPosition().x - begin;
    auto& arrows = *mPhaseSp[0].gameObject().parent();
    arrows.localPosition({begin, 0, 0});
    // x is where the last arrow stands, so half an arrow is added to reach its edge. With a room
    // of 279, an x of 400 gives 279 / 412, about 0.68; an x of 300 would give 0.89 and is held at
    // 0.85.
    arrows.localScale(Vec3(std::min(Largest, room / (float(x) + HalfArrow))));
}

// ---- records
void QuestBoardListViewItemDraw::drawRecords(const Quest& quest) {
    auto& records = table<UserQuestRecordMaster>();
    bool hasDamage = quest.row->HasFlag(Flag::QUEST_MAX_DAMAGE_RECORD);
    show(mDamageRecordSp, hasDamage);
    if (hasDamage) {
        AtlasManager::SetBanner(mDamageRecordSp, QUEST_BOARD_DAMAGE_RECODE_NAME);
        mDamageRecordLb->text(LocalizationManager::GetNumberFormat(records.GetMaxTurnDamage(userId(), quest.row->id)));
        mDamageRecordSp->colour(quest.colour);
        mDamageRecordLb->colour(quest.colour);
    }
    bool hasKnockdowns = quest.row->HasFlag(Flag::QUEST_KNOCKDOWN_RECORD);
    show(mKnockdownRecordSp, hasKnockdowns);
    if (!hasKnockdowns) return;
    AtlasManager::SetBanner(mKnockdownRecordSp, QUEST_BOARD_KNOCKDOWN_RECODE_NAME);
    // Both are filled in by the call below; they start at 0 so that they have a value in any case.
    int64_t count = 0, damage = 0;
    records.GetKnockdownRecordinfo(userId(), quest.row->id, count, damage);
    mKnockdownRecordCountLb->text(LocalizationManager::Format("QUEST_BOARD_KNOCKDOWN_COUNT", count));
    mKnockdownRecordDamageLb->text(LocalizationManager::Format("QUEST_BOARD_KNOCKDOWN_DAMAGE", damage));
    mKnockdownRecordPlusLb->text(text("QUEST_BOARD_KNOCKDOWN_PLUS"));
    mKnockdownRecordDamageNameLb->text(text("QUEST_BOARD_KNOCKDOWN_DAMAGE_NAME"));
    EventInfoCondenseLabel::condense(*mKnockdownRecordDamageLb, QUEST_BOARD_KNOCKDOWN_DAMAGE_WIDTH);
    // Without damage the number is set from its left edge, at a fixed distance behind the plus
    // sign. Otherwise it is set from its right edge at a fixed x, so longer numbers grow to the
    // left.
    bool isZero = damage < 1;
    mKnockdownRecordDamageLb->pivot(isZero ? Pivot::Left : Pivot::Right);
    moveTo(mKnockdownRecordDamageLb,
           isZero ? mKnockdownRecordPlusLb->gameObject().localPosition().x + QUEST_BOARD_KNOCKDOWN_ZERO_DAMAGE_POSX
                  : QUEST_BOARD_KNOCKDOWN_DAMAGE_POSX);
    mKnockdownRecordSp->colour(quest.colour);
    for (auto label :
         {&mKnockdownRecordCountLb, &mKnockdownRecordDamageLb, &mKnockdownRecordPlusLb, &mKnockdownRecordDamageNameLb})
        (*label)->colour(quest.colour);
}
}
