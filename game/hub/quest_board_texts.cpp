// The lines of information on the hub's boards: campaigns, messages and how long something stays. They take turns, as
// do several rewards.
#include "game/common/format_text.h"
#include "game/common/kinds/event_kinds.h"
#include "game/common/signed_in.h"
#include "game/hub/quest_board_list_view_item_draw.h"
#include "game/hub/quest_board_list_view_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_campaign_release.h"
#include "game/masterdata/tables/event/event_quest.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/quest/restriction.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/quest/quest_check.h"
#include "game/ui/parts/item_icon.h"
#include "game/userdata/user_quest.h"
#include <algorithm>

namespace game {
using Flag = QuestEntity::Flag;
using Target = CombineAdjustTarget::TYPE;
using Reference = BoardMessageEntity::ReferenceType;

static std::string campaignFormat(const std::string& name) { // the time is filled in while it shows
    // The placeholder is passed in as if it were the time, so it survives this first formatting
    // and can be filled later. A pattern such as {0}: {1} with the name Feast becomes Feast: {0}.
    return LocalizationManager::Format("TIME_REST_QUEST_BOARD_CAMPAIGN", name, "{0}");
}

// ---- quests
void QuestBoardListViewItemDraw::addQuestTexts(Quest& quest, bool isShortcut) {
    // The list is emptied first because the cell may still hold lines of its previous row.
    // Campaigns go in before the remaining time, and showText comes at the end, when the list is
    // complete.
    ResetInfoTextList();
    addCampaignTexts(quest, !isShortcut && !quest.isCleared);
    // A purchased quest runs out by its player's own record, others by the node. An end time of 0
    // or less adds no line.
    auto endTime = !isShortcut && quest.isPurchased ? quest.played->shownEnd() : quest.node->shownEnd();
    if (endTime > 0 && !quest.row->HasFlag(Flag::NO_DISPLAY_REMAIN))
        addText(make<QuestBoardInformaionText>(text("TIME_REST_QUEST_BOARD_QUEST"), endTime, false));
    clsQuestCheck::priceAnew(*quest.node); // also when the quest starts its cost is this
    quest.costCalcVal = quest.node->GetCostCalcVal();
    quest.fixedVal = quest.node->fixedCostVal();
    showText();
}
void QuestBoardListViewItemDraw::addCampaignTexts(Quest& quest, bool isNeverCleared) {
    // Campaigns are judged by the moment the list was made, so cells of one board agree even when
    // drawn at different times. Without a board the server's present time is used.
    auto created = board() ? board()->ListCreatedTime() : serverTime();
    auto events = table<EventQuestMaster>().GetEnabledEventCampaignForQuest(quest.row->id, quest.nextPhase(), created);
    std::vector<Ref<QuestBoardInformaionText>> behind; // what drops more today comes first
    for (size_t i = 0; events && i < events.size(); ++i) {
        auto text = campaignText(quest, events[i], isNeverCleared);
        if (!text) continue;
        (text->eventCampaignEnt ? mInfoTextList : behind).push_back(text);
    }
    // Lines with an eventCampaignEnt went straight into the list and the others waited, each group
    // in its own order. Events A, B, C of which only B has one end up as B, A, C.
    mInfoTextList.insert(mInfoTextList.end(), behind.begin(), behind.end());
}
// Nothing for a campaign that doesn't count here.
Ref<QuestBoardInformaionText> QuestBoardListViewItemDraw::campaignText(Quest& quest, const Ref<EventEntity>& event,
                                                                       bool isNeverCleared) const {
    using Consume = QuestEntity::ConsumeType;
    auto campaign = table<EventCampaignMaster>().getData(event->id);
    if (!campaign || !CombineAdjustTarget::isTerminalExposable(Target(campaign->target))) return nullptr;
    auto target = Target(campaign->target);
    // The discount for a first clear is of no use once the quest is cleared. Shortcuts pass false
    // as well and so leave it out.
    if (target == Target::QUEST_AP_FIRST_TIME && !isNeverCleared) return nullptr;
    auto endTime = event->GetEndTime(false);
    // A campaign whose release condition isn't met still gets a line, but with its condition
    // message instead of the event's name. This stands before the tests on cost and support, so
    // those don't apply to it.
    if (!table<EventCampaignReleaseMaster>().isRelease(event->id, campaign->target))
        return make<QuestBoardInformaionText>(campaignFormat(campaign->entryCondMessage), endTime, false, false);

    if (target == Target::DAILY_DROP_UP) {
        auto created = board() ? board()->ListCreatedTime() : serverTime();
        return make<QuestBoardInformaionText>(event, event->getEventDetail(), endTime, created, campaign);
    }
    // A cost campaign is worth a line only if it changes the cost and the quest is paid in AP,
    // alone or together with an item.
    if (target == Target::QUEST_AP || target == Target::QUEST_AP_FIRST_TIME) {
        bool isOfAp = isOneOf(Consume(quest.row->GetConsumeType()), {Consume::AP, Consume::AP_AND_ITEM});
        if (!campaign->changesCost() || !isOfAp) return nullptr;
    }
    if (target == Target::QUEST_FP) {
        auto phase = table<QuestPhaseMaster>().getEntityFromId(quest.row->id, quest.nextPhase());
        bool isForSome = campaign->targetIds && !campaign->targetIds.isEmpty();
        // Without a choice of support this campaign can't count. One limited to certain targets is
        // also dropped when the phase allows NPCs only; if the phase has no row, that second test
        // lets it pass.
        if (!IsValidSupportSelection(*quest.row, quest.nextPhase()) || (isForSome && phase && phase->isNpcOnly))
            return nullptr;
    }
    return make<QuestBoardInformaionText>(campaignFormat(event->getEventName()), endTime, true, false);
}
bool QuestBoardListViewItemDraw::IsValidSupportSelection(const QuestEntity& quest, int32_t phase) {
    // Two sources can rule out choosing a support: a restriction on the phase, or one of the five
    // flags below. A single match in either is enough.
    for (auto& restriction : table<QuestRestrictionMaster>().getRestrictionList(quest.id, phase)) {
        if (Restriction::Type::FIXED_MY_SVT_INDIVIDUALITY_SINGLE == restriction->type) return false;
    }
    return std::ranges::none_of(std::initializer_list<Flag>{Flag::NO_BATTLE, Flag::SUPPORT_ONLY_FORCE_BATTLE,
                                                            Flag::EVENT_DECK_NO_SUPPORT, Flag::SUPPORT_SVT_MULTIPLE_SET,
                                                            Flag::SUPPORT_SVT_EDITABLE_POSITION},
                                [&](Flag flag) { return quest.HasFlag(flag, phase); });
}

// ---- chapters, events and folders
static Ref<QuestBoardInformaionText> messageText(const Ref<BoardMessageEntity>& message, int64_t checkTime) {
    // The message's own closing time stands unless it refers to a quest or event, whose time then
    // replaces it. The daily drop kind keeps that time and only adds its campaign. Unknown kinds
    // give no text.
    int64_t time = message->closedAt;
    Ref<EventCampaignEntity> campaign;
    auto reference = Reference(message->referenceType);
    switch (reference) {
    case Reference::MESSAGE_CLOSE: break;
    case Reference::DAILY_DROP_UP: campaign = table<EventCampaignMaster>().getData(message->referenceId); break;
    case Reference::QUEST_OPEN:
    case Reference::QUEST_CLOSE: {
        auto quest = table<QuestMaster>().getEntityFromId(message->referenceId);
        time = !quest ? 0 : reference == Reference::QUEST_OPEN ? quest->getOpenedAt() : quest->getClosedAt();
        break;
    }
    case Reference::EVENT_CLOSE: {
        auto event = table<EventMaster>().getEntityFromId(message->referenceId);
        time = event ? event->endedAt : 0;
        break;
    }
    default: return nullptr;
    }
    // A time equal to checkTime still counts: with checkTime 1000, 999 is dropped and 1000 kept. A
    // missing quest or event has time 0 and so falls out for any positive checkTime.
    return time < checkTime ? nullptr
                            : make<QuestBoardInformaionText>(message, message->message, time, checkTime, campaign);
}
void QuestBoardListViewItemDraw::CreateInfoTextList(Item& item, int64_t checkTime) {
    ResetInfoTextList();
    auto area = item.quest_info->AreaBoardInfo();
    auto messages = table<BoardMessageMaster>().GetDataCondCheck(area->warId, checkTime);
    // True if a message already tells when this event ends. The automatic lines further down ask
    // it, so that the same end isn't announced twice.
    auto announcesEnd = [&](int32_t eventId) {
        return messages && std::ranges::any_of(messages, [&](auto& message) {
                   return int32_t(Reference::EVENT_CLOSE) == message->referenceType && message->referenceId == eventId;
               });
    };
    for (size_t i = 0; messages && i < messages.size(); ++i) {
        if (auto text = messageText(messages[i], checkTime)) addText(text);
    }

    // A checkTime of 0 stands for the present here. The messages above were handed the raw value.
    auto now = checkTime == 0 ? serverTime() : checkTime;
    auto event = area->eventEnt;
    // The start belongs to the running time and the end doesn't, so at exactly endedAt the event
    // is over.
    bool isRunning = event && event->startedAt <= now && now < event->endedAt;
    // The prism's visibility is read from the sprite itself, so it has to be set for this row
    // before this method runs.
    if (isRunning && !mRarePrismSp->gameObject().isActive() && !announcesEnd(event->id)) {
        auto first = messages && !messages.isEmpty() ? messages[0] : Ref<BoardMessageEntity>();
        addText(make<QuestBoardInformaionText>(first, game::text("TIME_REST_QUEST_BOARD_EVENT"),
                                               item.quest_info->GetEndTime(), checkTime));
    }
    auto campaigns = table<EventMaster>().GetEnableEntityList(int32_t(GameEventType::TYPE::QUEST_CAMPAIGN), true);
    for (size_t i = 0; campaigns && i < campaigns.size(); ++i) {
        auto campaign = table<EventCampaignMaster>().getData(campaigns[i]->id);
        if (!campaign || !campaign->isDispWarId(area->warId) || announcesEnd(campaigns[i]->id) ||
            !CombineAdjustTarget::isTerminalExposable(Target(campaign->target)))
            continue;
        addText(make<QuestBoardInformaionText>(campaignFormat(campaigns[i]->getEventName()),
                                               campaigns[i]->GetEndTime(false), true));
    }
}

// ---- taking turns
void QuestBoardListViewItemDraw::placeInfo(Pivot pivot, float x) {
    // Pivot first, then position: x is meant as the place of the new pivot. The height stays as it
    // was.
    mOptionInfoLb->pivot(pivot);
    mOptionInfoLb->gameObject().localPosition({x, mOptionInfoLb->gameObject().localPosition().y, 0});
}
void QuestBoardListViewItemDraw::showText() {
    bool hasText = !mInfoTextList.empty();
    if (hasText) {
        // turn is given the current size and may be asked just for a list that isn't empty, hence
        // the test. The alpha is put back to 1, since the cell may have been reused in the middle
        // of a fade.
        mInfoTextList[size_t(turn(mInfoTextList.size()))]->SetTime(*mOptionInfoLb, *mOptionInfoFrameSp);
        mOptionInfoLb->alpha(1);
    }
    mOptionInfoLb->gameObject().isActive(hasText);
    mOptionInfoLb->gameObject().parent()->isActive(hasText);
}
void QuestBoardListViewItemDraw::UpdateItem(Item* item, DispMode dispMode, Manager* manager) {
    if (!item || dispMode == DispMode::INVISIBLE || !item->quest_info || !manager) return;
    // The second test matters when the list shrinks to one line during a fade: the label keeps
    // following the board's alpha until it is fully visible again, then stays there.
    if (mInfoTextList.size() > 1 || mOptionInfoLb->alpha() < 1) mOptionInfoLb->alpha(manager->AlphaAnimNow());
    if (mRewardIconInfs && mRewardIconInfs.size() > 1) mRewardIcon->SetAlpha(manager->AlphaAnimNow());
    bool isQuest = item->quest_info->GetQuestID() > 0 && item->info_kind != Item::InfoKind::STORY;
    if (manager->IsConsumeColorReset() && isQuest) ResetQuest(*item);
    UpdateTouch();
}
void QuestBoardListViewItemDraw::OnChangeAlphaAnim(Item* item, DispMode, Manager*) {
    if (!item) return;
    ChangeNextInfoText();
    // The next reward is put up at the same change as the next text, so both use the one fade of
    // the board. A single reward needs no change.
    if (mRewardIconInfs && mRewardIconInfs.size() > 1) showGift(*mRewardIconInfs[size_t(turn(mRewardIconInfs.size()))]);
}
void QuestBoardListViewItemDraw::ChangeNextInfoText() {
    // Lines about a quest that has opened meanwhile are dropped as their turn comes. Each erase
    // changes the size, so the index is asked anew for every access. The last line is kept even if
    // its quest is open.
    while (mInfoTextList.size() > 1 && mInfoTextList[size_t(turn(mInfoTextList.size()))]->IsQuestOpened())
        mInfoTextList.erase(mInfoTextList.begin() + turn(mInfoTextList.size()));
    if (mInfoTextList.empty()) return;
    auto& text = *mInfoTextList[size_t(turn(mInfoTextList.size()))];
    if (text.ChangeText(*mOptionInfoLb)) text.Update(*mOptionInfoLb, *mOptionInfoFrameSp, serverTime());
}
}
