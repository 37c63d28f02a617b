/*
 * Builds the row of a servant's quests: one section for those of the friendship type, one for the
 * rest, each with a board per quest or a single dark board if it has none. The row creates its
 * boards once, at the first draw that has a servant, and stacks them from the top down. Each board
 * collects its remaining-time texts and rewards when it gets its quest. After that the row's
 * update keeps one timer for all boards, telling them which entry to show and how opaque it is.
 * Taps report the quest's id to the list.
 */
#include "game/status/quest_rows.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/common/kinds/event_kinds.h"
#include "game/common/signed_in.h"
#include "game/hub/quest_board_list_view_item_draw.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_quest.h"
#include "game/masterdata/tables/map/war.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/quest/quest_tree.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/item_icon.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(ServantStatusQuestBoardDraw, mcBaseP, mTitleSp, mOptionInfoFrameSp, mRewardGetSP, mLinkObj, mTitleShortcutSp,
       mClearObj, mRewardObj, mNoneLb, mTitleNameLb, mTitleShortcutLb, mOptionInfoLb, mRewardIcon)
FIELDS(ServantStatusListViewItemDrawServantQuest, explanation2Label)

using Info = MapControl::QuestInfo;
static bool isStory(Info& node) { return node.GetQuestType() == int32_t(QuestEntity::enType::FRIENDSHIP); }

// ---- a board
bool ServantStatusQuestBoardDraw::IsClose(Info& node) {
    // The order of the tests matters. A cleared quest counts as open whatever its map shows, and a
    // war with the story shortcut flag makes the spot irrelevant. Otherwise a missing spot closes
    // the quest just as one that is not displayed normally.
    if (node.IsClear()) return false;
    if (node.GetDispType() != Info::DispType::Normal) return true;
    auto war = QuestTree::Instance().mfGetWarEntityByWarID(node.GetWarID());
    if (war && war->HasFlag(WarEntity::Flag::STORY_SHORTCUT)) return false;
    auto spot = node.SpotInfo();
    return !spot || spot->GetDispType() != MapControl::SpotInfo::DispType::Normal;
}
std::string ServantStatusQuestBoardDraw::nameOf(const Node& node, const Node& before, bool isCleared) const {
    // An uncleared quest does not tell its name while the one before it in the section is
    // uncleared. The text depends on the section and on whether that earlier quest is itself
    // closed, which adds a 2, as in INTERLUDE2. The spelling RAINFORCEMENT is part of the key and
    // must match the texts.
    if (before && !before->IsClear() && !isCleared) {
        std::string key = "SERVANT_STATUS_UNKNOWN_NAME_QUEST_";
        return text(key + (isStory(*node) ? "INTERLUDE" : "RAINFORCEMENT") + (IsClose(*before) ? "2" : ""));
    }
    auto quest = node->GetMine();
    // Reasons for not being released take precedence over the name: first the advance notice, then
    // the lack of the servant. Cleared quests skip both.
    if (!isCleared && node->QuestReleaseClosedID() > 0)
        return QuestBoardListViewItemDraw::GetAdvanceNoticeText(*node, *quest);
    if (!isCleared && node->QuestReleaseType() == int32_t(CondType::Kind::SVT_GET))
        return text("SERVANT_STATUS_QUEST_NOT_RELEASED_BECAUSE_DONT_HAVE_SERVANT");
    return quest->getQuestName();
}
void ServantStatusQuestBoardDraw::SetItem(const Node& node, const Node& before, int32_t limitCount) {
    auto quest = node->GetMine();
    // Set first because addCampaigns, called further down, looks up campaigns by it.
    questId = quest->id;
    auto others = table<QuestGroupMaster>().GetInterludeQuestIdList(questId); // one of them stands for it
    auto instead = std::ranges::find_if(others, [](int32_t id) { return CondType::IsQuestClear(id); });
    // If a quest of the same group has been cleared, its id is kept here, so this board counts as
    // cleared even though its own quest is not. The question whether the reward was received is
    // then asked about that quest.
    auto clearedId = instead == others.end() ? questId : *instead;
    bool isCleared = node->IsClear() || clearedId != questId;
    bool isClosed = IsClose(*node);
    // Cleared and closed boards are both grey; full colour is left to quests that can be played
    // now.
    isOpen = !isCleared && !isClosed;
    Colour colour = isOpen ? Colour(1) : Colour{0.5f, 0.5f, 0.5f, 1};
    mcBaseP->colour(colour);
    auto war = QuestTree::Instance().mfGetWarEntityByWarID(node->GetWarID());
    // Quests outside the story section share one title sprite. A story quest gets the second kind
    // if its war exists and is no folder, and the third if the war is missing or a folder.
    mTitleSp->spriteName(!isStory(*node)           ? "img_conductor_03"
                         : war && !war->IsFolder() ? "img_conductor_01"
                                                   : "img_conductor_02");
    for (auto mark : {&mTitleSp, &mLinkObj}) {
        (*mark)->colour(colour);
        (*mark)->gameObject().isActive(!isCleared);
    }
    mClearObj->isActive(isCleared);
    mNoneLb->text("");
    mTitleNameLb->text(nameOf(node, before, isCleared));
    mTitleNameLb->colour(colour);
    // The servant is looked up for story quests alone, so in the other section the label is
    // emptied and the shortcut sprite shows instead.
    auto servant = isStory(*node) ? table<ServantMaster>().getEntityFromId(quest->getServantId()) : nullptr;
    mTitleShortcutLb->text(servant ? servant->getName(limitCount) : "");
    mTitleShortcutSp->gameObject().isActive(!isStory(*node));
    mInfoTextList.clear();
    if (!isCleared) addTexts(*node);
    setReward(*node, isClosed);
    mRewardIcon->SetColor(colour);
    mRewardGetSP->gameObject().isActive(isCleared && QuestBoardListViewItemDraw::IsRewardReceived(clearedId));
    // Must come last, as it shows the first of the texts and gifts gathered above. Without it they
    // would wait for the row's next turn.
    showTurn(0);
}
// Makes the board of an empty section. It adds no texts or gifts, so the later calls of showTurn
// leave the hidden parts hidden.
void ServantStatusQuestBoardDraw::SetDark() {
    for (auto part : {&mTitleSp->gameObject(), &mLinkObj->gameObject(), &mTitleShortcutSp->gameObject(), &*mClearObj,
                      &*mRewardObj, mOptionInfoLb->gameObject().parent()})
        part->isActive(false);
    mTitleNameLb->text("");
    mTitleShortcutLb->text("");
    mNoneLb->text(text("SERVANT_STATUS_EXPLANATION_SERVANT_QUEST_DARK"));
}
void ServantStatusQuestBoardDraw::addTexts(Info& node) {
    // The quest's own remaining time goes in first and so has the first turn, before the
    // campaigns. An end of 0 means there is nothing to show.
    if (auto end = node.shownEnd(); end > 0 && !node.GetMine()->HasFlag(QuestEntity::Flag::NO_DISPLAY_REMAIN))
        mInfoTextList.push_back(make<QuestBoardInformaionText>(text("TIME_REST_QUEST_BOARD_QUEST"), end, false));
    addCampaigns(node);
}
// Those on costs also change the quest's.
void ServantStatusQuestBoardDraw::addCampaigns(Info& node) {
    using Target = CombineAdjustTarget::TYPE;
    using Consume = QuestEntity::ConsumeType;
    // Campaigns are sought for the phase to be played next, but not beyond the last: after 1 of 3
    // phases that is 2, after 3 of 3 it stays 3.
    int32_t phase = std::min(node.GetQuestPhase() + 1, node.GetPhaseMax());
    auto quest = node.GetMine();
    for (auto& event :
         orEmpty(table<EventQuestMaster>().GetEnabledEventCampaignForQuest(questId, phase, serverTime()))) {
        auto campaign = table<EventCampaignMaster>().getData(event->id);
        // A campaign without data is given the very target that the next line skips, so campaign
        // is not null from there on.
        auto target = campaign ? Target(campaign->target) : Target::QUEST_AP_FIRST_TIME;
        if (target == Target::QUEST_AP_FIRST_TIME || !CombineAdjustTarget::isTerminalExposable(target)) continue;
        if (target == Target::QUEST_AP) {
            auto consume = Consume(quest->GetConsumeType());
            bool isOfAp = consume == Consume::AP || consume == Consume::AP_AND_ITEM;
            // A campaign on AP is left out if the quest costs no AP or the campaign does not
            // change the cost.
            if (!isOfAp || !campaign->changesCost()) continue;
            // This writes to the quest's node, not to the board, so the changed cost holds for
            // whoever reads the node. A fixed cost of -1 stands for none.
            node.SetCostCalcVal(campaign->value);
            node.fixedCostVal(campaign->isCostFixed() ? campaign->value : -1);
        }
        if (target == Target::QUEST_FP && !campaign->targetIds.isEmpty() &&
            !QuestBoardListViewItemDraw::IsValidSupportSelection(*quest, phase))
            continue;
        // The event's name is filled in here, while the literal {0} stays in the text as a
        // placeholder.
        mInfoTextList.push_back(make<QuestBoardInformaionText>(
            LocalizationManager::Format("TIME_REST_QUEST_BOARD_CAMPAIGN", event->getEventName(), "{0}"),
            event->GetEndTime(false), true, false));
    }
}
void ServantStatusQuestBoardDraw::setReward(Info& node, bool isClosed) {
    auto quest = node.GetMine();
    // Stays empty unless the reward is a gift list. That tells showTurn and UpdateItem to leave an
    // icon set here alone.
    mRewardIconInfs = {};
    constexpr int32_t AboveBoard = 6;
    mRewardIcon->SetDepth(AboveBoard);
    // The first case that fits wins: a hidden reward shows a question mark even if the quest has
    // an icon, and an icon goes before the gift list. The gifts themselves are drawn by showTurn.
    if (isClosed && quest->HasFlag(QuestEntity::Flag::CLOSED_HIDE_REWARD))
        mRewardIcon->SetItemImage(ImageItem::Id::QUESTION_MARK);
    else if (quest->giftIconId > 0)
        mRewardIcon->SetItemImage(ImageItem::Id(quest->giftIconId));
    else if (quest->giftId > 0)
        mRewardIconInfs = table<GiftMaster>().GetGiftListById(quest->giftId);
    else
        mRewardObj->isActive(false);
}
void ServantStatusQuestBoardDraw::showTurn(size_t turn) {
    bool hasText = !mInfoTextList.empty();
    mOptionInfoLb->gameObject().parent()->isActive(hasText);
    // Turn counts on without limit, and each list takes its own remainder. At turn 5, two texts
    // show index 1 and three gifts show index 2. The checks for empty lists also prevent a
    // division by zero.
    if (hasText) mInfoTextList[turn % mInfoTextList.size()]->SetTime(*mOptionInfoLb, *mOptionInfoFrameSp);
    if (mRewardIconInfs.isEmpty()) return;
    auto& gift = *mRewardIconInfs[turn % mRewardIconInfs.size()];
    // A single gift passes -1 in place of its count, so a count is given from 2 upwards.
    int32_t count = gift.num > 1 ? gift.num : -1;
    if (gift.prioredIconId > 0)
        mRewardIcon->SetItemImage(ImageItem::Id(gift.prioredIconId), count);
    else
        mRewardIcon->SetGift(Gift::Type(gift.type), gift.objectId, count);
}
void ServantStatusQuestBoardDraw::UpdateItem(float alpha) {
    // A lone text or reward has nothing to alternate with and keeps its opacity, so it does not
    // blink.
    if (mInfoTextList.size() > 1) mOptionInfoLb->alpha(alpha);
    if (!mRewardIconInfs.isEmpty() && mRewardIconInfs.size() > 1) mRewardIcon->SetAlpha(alpha);
}

// ---- the row
ServantStatusQuestBoardDraw& ServantStatusListViewItemDrawServantQuest::add(float y) {
    auto made = createObject("CommonUI/ServantStatus/QuestBoard", &gameObject());
    made->localPosition({0, y, 0});
    made->layerOfAll(gameObject().layer());
    auto board = made->get<ServantStatusQuestBoardDraw>();
    questBoardList.push_back(board);
    // The id is read at the time of the tap, because the board gets its quest after this method
    // returns. A board without a quest answers with the warning sound.
    onTap(*made->get<UICommonButton>(), [this, board] {
        if (board->QuestId())
            list().report(ServantStatusListViewManager::ResultKind::SERVANT_QUEST, board->QuestId());
        else
            SoundManager::playSystemSe(SystemSeKind::WARNING);
    });
    return *board;
}
void ServantStatusListViewItemDrawServantQuest::draw(Item& item) {
    // The boards are made once; a later draw returns here and would otherwise stack a second set
    // over the first.
    if (!questBoardList.empty() || !item.Servant()) return;
    std::vector<ServantStatusQuestBoardDraw::Node> stories, others;
    if (item.UserServantCollection()) {
        for (auto& quest : table<QuestMaster>().GetQuestEntityList(item.Servant()->relateQuestIds)) {
            // Quests that the tree has no node for are left out. Without a collection entry both
            // sections stay empty and show a dark board each.
            if (auto node = QuestTree::Instance().GetQuestInfo(quest->id))
                (isStory(*node) ? stories : others).push_back(node);
        }
    }
    // An empty section still takes the room of its dark board. Three stories and no others add 3 +
    // 1 = 4 pitches to the layout's height.
    auto boards = [](auto& nodes) { return int32_t(std::max<size_t>(nodes.size(), 1)); };
    int32_t whole = layoutHeight() + QuestBoardPitch * (boards(stories) + boards(others));
    explain("SERVANT_STATUS_EXPLANATION_SERVANT_QUEST_INTERLUDE");
    explanation2Label->text(text("SERVANT_STATUS_EXPLANATION_SERVANT_QUEST_RAINFORCEMENT"));
    height(whole);
    constexpr float Title = 76, Caption = 34; // above the first section, and above the second
    // Positions count from the row's middle with y upwards, so half the height is the top edge.
    // For a height of 800 the first board's upper edge lies at 400 - 76 = 324.
    float y = float(whole) / 2 - Title;
    auto show = [&](const std::vector<ServantStatusQuestBoardDraw::Node>& nodes) {
        for (size_t i = 0; i < std::max<size_t>(nodes.size(), 1); ++i, y -= QuestBoardPitch) {
            auto& board = add(y - float(QuestBoardSize) / 2);
            // The quest before is taken from the same section, so the first of each section has
            // none and its name does not depend on another quest.
            nodes.empty() ? board.SetDark() : board.SetItem(nodes[i], i ? nodes[i - 1] : nullptr, item.LimitCount());
        }
    };
    show(stories);
    // Showing the stories has moved y below their last board, so the second caption can be placed
    // only now. It is centred in its 34 units, 17 below y.
    explanation2Label->gameObject().localPosition(
        {explanation2Label->gameObject().localPosition().x, y - Caption / 2, 0});
    y -= Caption;
    show(others);
}
// Texts and rewards take turns, all at once: one fades in, stays, and fades out.
void ServantStatusListViewItemDrawServantQuest::update() {
    constexpr double Fade = 0.2;
    since += world().clock.delta;
    // The entries change at the moment when alpha is 0, so the swap is not seen.
    if (since >= AlphaInterval) {
        since = 0;
        ++turn;
        for (auto& board : questBoardList) board->showTurn(turn);
    }
    // The nearer end of the interval sets the opacity: 0.1 seconds after a change, or before the
    // next, it is 0.1 / 0.2 = 0.5, and from 0.2 seconds on it is held at 1.
    auto alpha = float(std::clamp(std::min(since, AlphaInterval - since) / Fade, 0.0, 1.0));
    for (auto& board : questBoardList) board->UpdateItem(alpha);
}
}
