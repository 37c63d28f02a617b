/*
 * Takes a mission's reward from the tap to the window that tells of it. If a gift needs the
 * present box and the box lacks room, a warning ends the matter before anything is requested.
 * Otherwise the presents like each gift are counted, the request goes out, and a second count
 * shows which gifts landed in the box. Gifts are then shown and described line by line, while a
 * reward of another type gets its cards and one sentence. The first count has to be taken before
 * the request, or there is nothing to compare with.
 */
#include "game/mission/mission_reward.h"
#include "engine/core/answer.h"
#include "game/common/format_text.h"
#include "game/common/kinds/item_type.h"
#include "game/common/signed_in.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/masterdata/tables/event/event_reward.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/mission/mission_notify_manager.h"
#include "game/net/reply.h"
#include "game/net/requests/event_mission_clear_reward_request.h"
#include "game/reward/gift_show.h"
#include "game/ui/common/ask_player.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_present_box.h"

namespace game {
namespace {
using Gifts = List<Ref<GiftEntity>>;

// What is only good to be eaten by others comes by the present box.
bool isFood(const GiftEntity& gift) {
    // The type is tested first because objectId is a key of the servant table for servants alone;
    // toldItem() looks the same field up among the items.
    if (!Gift::IsServant(gift.type)) return false;
    auto servant = table<ServantMaster>().getEntityFromId(gift.objectId);
    return servant && (SvtType::IsCombineMaterial(SvtType::Type(servant->type)) ||
                       SvtType::IsStatusUp(SvtType::Type(servant->type)));
}
// A text's key, when the present box can't take the reward.
std::string_view refusal(const EventMissionEntity& mission) {
    // An empty result means the request may go out. Rewards that aren't gifts, unknown gifts and
    // gifts that aren't food pass without a look at the box.
    if (RewardType::Type::GIFT != mission.rewardType) return {};
    auto gift = table<GiftMaster>().getDataById(mission.giftId);
    if (!gift || !isFood(*gift)) return {};
    auto lying = int32_t(table<UserPresentBoxMaster>().getVaildList(userId()).size());
    if (lying >= BalanceConfig::PresentBoxMax) return "MISSION_ACTION_PRESENT_BOX_FULL_WARNING";
    // The sum may reach the limit but not exceed it. Were the limit 100 with 99 lying there, a
    // gift of 1 would pass and a gift of 2 would get this warning; at 100 the check above answers
    // first.
    if (lying + gift->num > BalanceConfig::PresentBoxMax) return "MISSION_ACTION_PRESENT_BOX_OVER_WARNING";
    return {};
}
Ref<ItemEntity> toldItem(const GiftEntity& gift) { // the others have a show of their own
    // For what is turned away here, describe() adds neither a line nor a picture.
    if (!Gift::IsItem(gift.type) || Gift::IsEquip(gift.type) || gift.objectId == BalanceConfig::LvExceedItemId ||
        gift.objectId == BalanceConfig::FriendShipExceedItemId)
        return nullptr;
    return table<ItemMaster>().getEntityFromId(gift.objectId);
}

struct Description { // what the window says, and the pictures in it
    Gifts gifts;
    std::string text;
};
int32_t lying(const GiftEntity& gift) { // presents like it
    return table<UserPresentBoxMaster>().GetCount(gift.type, gift.objectId);
}
Description describe(const Gifts& gifts, const std::set<const GiftEntity*>& sent, bool isOfEvent) {
    // Lines pair up by the size of the whole list, gifts without a line included. With six gifts,
    // places 0 and 1 share the first line, and 2 and 3 the next; with five, each has its own.
    constexpr size_t FewLines = 5; // more of them stand in pairs
    std::string inBox, items, single;
    // Keyed by the address of the text being built, so that `inBox` and `items` count their places
    // separately and each starts without a separator.
    std::map<const std::string*, size_t> told;
    auto add = [&](std::string& lines, const std::string& line) {
        auto place = told[&lines]++;
        bool isSecond = gifts.size() > FewLines && place % 2 > 0;
        if (place > 0) lines += isSecond ? "　　" : "\n";
        lines += LocalizationManager::Format("MISSION_ACTION_ITEM_FORMAT", line);
    };
    int32_t itemCount = 0;
    std::vector<Ref<GiftEntity>> shown;
    for (auto& gift : gifts) {
        if (isFood(*gift)) {
            // Not null here, since isFood() has just found the same servant.
            auto servant = table<ServantMaster>().getEntityFromId(gift->objectId);
            add(inBox, formatText("{0}×{1:N0}", servant->getName(-1), gift->num));
        } else if (auto item = toldItem(*gift)) {
            bool isSum = ItemType::IsCountableWithPlus(ItemType::Type(item->type));
            auto line = item->name + LocalizationManager::Format("MISSION_ACTION_SUCCESS_MULTIPLE2", isSum ? "＋" : "×",
                                                                 formatText("{0:N0}", gift->num));
            auto& lines = sent.contains(gift.get()) ? inBox : items;
            add(lines, line);
            // `single` keeps the bare line, because the sentence for one item does its own
            // formatting below. Comparing addresses tells which text the line went to.
            if (&lines == &items) single = line, ++itemCount;
        } else {
            continue;
        }
        shown.push_back(gift);
    }
    // What went to the box comes first, with a blank line after it if items follow. Two or more
    // items give the list and a closing message; exactly one gives a sentence made from `single`,
    // and the list is left out.
    std::string all;
    if (!inBox.empty())
        all = (isOfEvent ? LocalizationManager::Format("MISSION_ACTION_SUCCESS_SEND_PRESENT_BOX", inBox)
                         : inBox + text("MISSION_ACTION_SUCCESS_SEND_PRESENT_BOX2")) +
              (items.empty() ? "" : "\n\n");
    if (itemCount > 1) all += items + text("MISSION_ACTION_MULTIPLE_GET_MESSAGE");
    if (itemCount == 1) all += LocalizationManager::Format("MISSION_ACTION_SUCCESS", single);
    return {Gifts(std::move(shown)), all};
}
}

Task receiveMissionReward(Ptr<GameObject> panel, Ref<EventMissionEntity> mission, bool isOfEvent,
                          std::function<void()> received) {
    auto ui = CommonUI::Instance();
    if (auto why = refusal(*mission); !why.empty()) {
        co_await tellPlayer({}, text(why), {.depth = 150, .canMaskTouchClose = true});
        co_return;
    }
    // Taken after the refusal and held by the task, so it lasts through the request, the shows and
    // the window, and ends at whichever co_return is reached.
    MissionNotifyPause pause;
    auto gifts = RewardType::Type::GIFT == mission->rewardType
                     ? orEmpty(table<GiftMaster>().GetGiftListById(mission->giftId))
                     : Gifts::empty();
    // The keys are addresses of the gifts in `gifts`, so the same list must be used for the second
    // count.
    std::map<const GiftEntity*, int32_t> before;
    for (auto& gift : gifts) before[gift.get()] = lying(*gift);
    auto reply = co_await replyTo<EventMissionClearRewardRequest>(mission->id);
    if (!reply) co_return; // the player has been told why
    received();
    auto got = JsonManager::Deserialize<GotCards>(reply.text());

    // Both kinds of reward close the window this way: the dialog goes first, then tell() lets the
    // waiting task go on. Copies are captured because the button is pressed long after this call.
    auto closeWindow = [ui](auto tell) {
        return [ui, tell](bool) {
            ui->CloseMissionRewardGetDialog();
            tell();
        };
    };
    if (RewardType::Type::GIFT == mission->rewardType) {
        std::set<const GiftEntity*> sent; // he had no room for them
        for (auto& gift : gifts)
            if (lying(*gift) > before[gift.get()]) sent.insert(gift.get());
        co_await showGifts(panel, gifts, got);
        auto told = describe(gifts, sent, isOfEvent);
        // Nothing had a line, so the shows above were all there is to tell.
        if (told.gifts.isEmpty()) co_return;
        co_await answer<Told>(
            [&](auto tell) { ui->OpenMissionRewardGetDialog(told.gifts, told.text, closeWindow(tell)); });
    } else {
        // May be null; the sentence then has an empty name, and the dialog gets no icon.
        auto set = mission->getSetRewardData();
        co_await showCards(panel, got);
        co_await answer<Told>([&](auto tell) {
            ui->OpenMissionRewardGetDialog(
                set, LocalizationManager::Format("MISSION_ACTION_SUCCESS", set ? set->name : ""), closeWindow(tell));
        });
    }
}
}
