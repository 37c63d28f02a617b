/*
 * Runs one purchase as a coroutine. Buy starts lead, which asks for a count, sends the request and
 * then takes one of two ways: without a purchaseToken the goods are the player's at once and the
 * story follows, with one the story comes first and commit decides. count, isBought and isWanted
 * are shared pointers because the subtasks hand their results back through them. Two sets kept per
 * player remember which notices were confirmed and which gift stories were heard. When lead ends,
 * endBuy puts the screen in order before the caller's end runs.
 */
#include "game/shop/shop_purchase.h"
#include "engine/core/answer.h"
#include "engine/scene/resources.h"
#include "engine/view/label.h"
#include "game/common/helpers/at_last.h"
#include "game/common/per_player.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/masterdata/tables/shop/shop_side_tables.h"
#include "game/net/network_manager.h"
#include "game/net/reply.h"
#include "game/net/requests/commit_purchase_request.h"
#include "game/net/requests/purchase_request.h"
#include "game/net/requests/top_home_request.h"
#include "game/quest/battle_outcome.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/reward/servant_reward_action.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/shop/shop_buy_item_confirm_menu.h"
#include "game/shop/shop_result_message.h"
#include "game/sound/bgm_manager.h"
#include "game/sound/sound_manager.h"
#include "game/story/script_manager.h"
#include "game/ui/common/ask_player.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/common/notification_dialog.h"
#include "game/ui/parts/item_icon.h"
#include "game/userdata/user_item.h"

namespace game {
// The server's answer to both requests. An empty purchaseToken means that the purchase is
// complete; commit later replaces rewardInfos alone.
struct PurchaseReply : Record {
    List<Ref<QuestRewardInfo>> rewardInfos;
    int32_t eventActivityPointAddFlag = 0;
    std::string purchaseToken; // the purchase waits until the player has confirmed it after its story
    int32_t lotteryShopId = 0; // what was drawn
    REFLECTED(PurchaseReply)
};
REFLECT(PurchaseReply, rewardInfos, eventActivityPointAddFlag, purchaseToken, lotteryShopId)
FIELDS(ShopPurchase, buyItemConfirmMenu, buyBulkItemConfirmMenu, rewardPanel)

using Type = Purchase::Type;
using Often = ShopDetailEntity::FrequencyType;
constexpr float FadeTime = MeridelSceneManager::DEFAULT_FADE_TIME;

// The notices that needn't be read again.
static auto& confirmedNotices = perPlayer<std::set<int32_t>>();

// Gifts whose story the player has heard. It isn't told again when he takes another.
static auto& heardGifts = perPlayer<std::set<int32_t>>();

bool ShopPurchase::isGift(const ShopEntity& shop) {
    auto notice = table<ShopDetailMaster>().getShopDetailEntity(shop.id);
    return notice && notice->getFrequencyType() == Often::VALENTINE;
}
// Whether he knows its story from an earlier day.
static bool hasHeard(const ShopEntity& shop) {
    // Needs a story that plays ONCE and a purchase on record, so lead must ask before its own
    // purchase is counted.
    auto story = table<ShopScriptMaster>().getEntityFromId(shop.id);
    return story && story->GetFrequencyType() == Frequency::Type::ONCE &&
           table<UserShopMaster>().getEntityFromId(userId(), shop.id)->num > 0;
}
static Ref<ShopDetailEntity> noticeBefore(const ShopBuyItemListViewItem& goods) {
    auto& shop = *goods.Shop;
    auto notice = table<ShopDetailMaster>().getShopDetailEntity(shop.id);
    if (!notice || notice->message.empty()) return {};
    auto often = notice->getFrequencyType();
    bool isNew = !confirmedNotices.contains(shop.id);
    // Outside an event only EVERY_TIME comes back after it was confirmed; each other frequency
    // shows until then.
    if (goods.ShopKind != ShopBuyItemListViewItem::Kind::EVENT)
        return often == Often::EVERY_TIME || isNew ? notice : nullptr;
    // In an event a gift's notice is due only if the player owns the gift already. ONCE needs both
    // an unconfirmed notice and a TotalNum() of 0, ONCE_UNTIL_REBOOT just the first, and other
    // frequencies always show.
    bool isDue = often == Often::VALENTINE           ? shop.GetIsAlreadyInPossession(false)
                 : often == Often::ONCE              ? isNew && goods.TotalNum() == 0
                 : often == Often::ONCE_UNTIL_REBOOT ? isNew
                                                     : true;
    return isDue ? notice : nullptr;
}

void ShopPurchase::Buy(Goods goods, Callback onChanged, std::function<void(bool)> end) {
    MainMenuBar::SetMenuBtnColliderEnable(false, true); // it lies in front of some windows
    auto isBought = std::make_shared<bool>(false);
    auto last = atLast(whileAlive([=, this] {
        endBuy();
        end(*isBought);
    }));
    // The lambda carries last without using it. That keeps it alive as long as lead is, so the
    // closing steps run at each co_return and also when Quit stops the task.
    run(lead(std::move(goods), [onChanged, last] { Call(onChanged); }, isBought), "buy");
}
void ShopPurchase::endBuy() {
    MainMenuBar::SetMenuBtnColliderEnable(true, false);
    if (!gameObject().isShown()) return;
    // A purchase can stop at any step, so each piece is looked at by itself: a menu still open,
    // the reward panel, a mask still up.
    for (ShopBuyItemConfirmMenu* menu :
         {buyItemConfirmMenu.get(), (ShopBuyItemConfirmMenu*)buyBulkItemConfirmMenu.get()})
        if (menu->IsBusy()) menu->Close();
    rewardPanel->isActive(false);
    if (CommonUI::Instance()->maskFadeIsDisp()) CommonUI::Instance()->maskFadein(FadeTime);
}
void ShopPurchase::Quit() {
    stop("buy");
    buyItemConfirmMenu->Init();
    buyBulkItemConfirmMenu->Init();
}

// ---- before
Task ShopPurchase::ask(Goods goods, std::shared_ptr<int32_t> count) {
    // The bulk menu is for goods of which more than one can be taken now; a LOTTERY_SHOP draw and
    // goods that can't be bought get the single one.
    auto& menu =
        goods->check().isBuyable && goods->mostAtOnce() > 1 && Type(goods->Shop->purchaseType) != Type::LOTTERY_SHOP
            ? *buyBulkItemConfirmMenu
            : *buyItemConfirmMenu;
    *count = co_await answer<int32_t>([&](auto tell) { menu.Open(goods, tell); });
    if (*count > 0) {
        if (auto notice = noticeBefore(*goods)) {
            QuestionOptions options;
            if (isGift(*goods->Shop))
                options = {.decide = text("NO_QUEST_EVENT_SHOP_DECIDE_BUTTON"),
                           .cancel = text("COMMON_CONFIRM_CANCEL")};
            bool isYes = co_await askPlayer({}, notice->message, options);
            // After a no the shop asks once more. An event has said it, whatever he answered.
            bool comesAgain =
                notice->getFrequencyType() == Often::ONCE && goods->ShopKind != ShopBuyItemListViewItem::Kind::EVENT;
            if (isYes || !comesAgain) confirmedNotices.insert(notice->shopId);
            if (!isYes) *count = 0;
        }
    }
    // With a count the menu stays open during the request; lead closes it when the reply is there.
    if (*count == 0) co_await answer<Told>([&](auto tell) { menu.Close(tell); });
}

// ---- the purchase
// After a refusal: it may be later than the client thought, or he has less.
static engine::Answer<Reply> newTables() {
    TopHomeRequest::clearExpirationDate();
    return engine::answer<Reply>([](auto tell) {
        auto news = NetworkManager::getRequest<TopHomeRequest>(tell);
        news->setBackgroundRequest(true);
        news->beginRequest();
    });
}
Task ShopPurchase::lead(Goods goods, Callback onChanged, std::shared_ptr<bool> isBought) {
    auto count = std::make_shared<int32_t>(0);
    co_await ask(goods, count);
    if (*count == 0) co_return;
    // Asked before the request, since afterwards the new purchase would count as owned.
    bool wasOwned = goods->Shop->GetIsAlreadyInPossession(false);
    if (hasHeard(*goods->Shop)) heardGifts.insert(goods->Shop->id);
    auto result = co_await replyTo<PurchaseRequest>(goods->Shop->id, *count);
    for (ShopBuyItemConfirmMenu* menu :
         {buyItemConfirmMenu.get(), (ShopBuyItemConfirmMenu*)buyBulkItemConfirmMenu.get()}) {
        if (menu->IsBusy()) co_await answer<Told>([&](auto tell) { menu->Close(tell); });
    }
    if (!result) { // the player has been told why
        // The tables come first, so that onChanged redraws from what the server has now.
        co_await newTables();
        onChanged();
        co_return;
    }
    onChanged();
    auto reply = JsonManager::Deserialize<PurchaseReply>(result.text());
    // A 0 is not passed on, so a state set earlier stays.
    if (reply->eventActivityPointAddFlag)
        TerminalPramsManager::EventActivityPointEffectState = reply->eventActivityPointAddFlag;

    // Stays true when there is no story to ask in, so that such a purchase is still committed.
    auto isWanted = std::make_shared<bool>(true);
    *isBought = reply->purchaseToken.empty();
    auto drawn = drawnGoods(*goods->Shop, reply->lotteryShopId);
    bool isAGift = isGift(*goods->Shop);
    // insert tells whether the gift is new. The checks before it matter: a purchase still waiting
    // for its commit, or a drawn one, isn't entered as heard, so its story plays.
    bool isHeard = isAGift && *isBought && !drawn && !heardGifts.insert(goods->Shop->id).second;
    if (*isBought) {
        if (onBought) onBought(goods->Shop, *count);
        co_await showWhatCame(goods, *count, reply, isHeard);
    }
    if (!isHeard) co_await playStory(goods, reply, isWanted);
    if (*isBought) {
        // Only a gift whose story may just have been told gets a closing word; for the rest
        // showWhatCame has said enough.
        if (!isAGift || isHeard) co_return;
        if (drawn) wasOwned = drawn->GetIsAlreadyInPossessionNotHaving(true);
        auto message = wasOwned ? LocalizationManager::Format("EVENT_SHOP_RECEIVED_ITEM_AFTER",
                                                              drawn ? drawn->getName() : goods->NameText())
                                : shopResultMessage(*goods, drawn, *count, true);
        co_await tellPlayer({}, message);
        co_return;
    }
    // A no in the story skips the commit and leaves isBought false, so it ends in the same message
    // as a refused commit.
    if (*isWanted) co_await commit(reply, isBought);
    onChanged();
    if (!*isBought) {
        co_await tellPlayer({},
                            text("NOT_GET_COMMIT_AFTER_SCRIPT") + "\n\n" + text("NOT_GET_COMMIT_AFTER_SCRIPT_WARNING"));
        co_return;
    }
    if (onBought) onBought(goods->Shop, *count);
    co_await showWhatCame(goods, *count, reply);
}
// As long as the server hasn't said that it is through, the player has nothing and has paid nothing.
Task ShopPurchase::commit(Ref<PurchaseReply> reply, std::shared_ptr<bool> isBought) {
    auto result = co_await replyTo<CommitPurchaseRequest>(reply->purchaseToken);
    *isBought = bool(result);
    // Only rewardInfos is taken over; lotteryShopId stays that of the first reply, and
    // showWhatCame reads both from the same record.
    if (*isBought)
        reply->rewardInfos = JsonManager::Deserialize<PurchaseReply>(result.text())->rewardInfos;
    else // the player has been told why
        co_await newTables();
}

// ---- after
// The picture of what came, while the notice tells of it; long words need its place.
static GameObject* showAboveNotice(const ShopBuyItemListViewItem& goods, const std::string& message) {
    // Three line breaks, so four lines, still leave room for it; a fourth break doesn't. Callers
    // must be ready for nullptr.
    if (std::ranges::count(message, '\n') > 3) return nullptr;
    auto window = CommonUI::Instance()->notifiDialog->messageLabel->gameObject().parent();
    auto object = createObject(Resources::object("Shop/Came"), window);
    if (!object) return nullptr;
    auto& icon = *object->getBelow<ItemIconComponent>();
    showPicture(icon, goods);
    icon.SetDepth(6); // in front of the light
    return object;
}
void ShopPurchase::playScreenMusic() { playMusic ? playMusic() : SoundManager::playBgm(BgmManager::GetMainBgmName()); }
Task ShopPurchase::showWhatCame(Goods goods, int32_t count, Ref<PurchaseReply> reply, bool isPlain) {
    auto ui = CommonUI::Instance();
    auto drawn = drawnGoods(*goods->Shop, reply->lotteryShopId);
    auto message = shopResultMessage(*goods, drawn, count, isPlain);
    // The goods are the player's already; only the telling waits. An unset isHeldBack holds
    // nothing back.
    co_await until([this] { return !isHeldBack || !isHeldBack(); });
    // A draw is wrapped as goods of its own, so that the picture shows what was drawn and not the
    // draw.
    auto shown = drawn ? make<ShopBuyItemListViewItem>(0, goods->ShopKind, drawn, -1) : goods;
    Ptr<GameObject> picture = showAboveNotice(*shown, message);
    // The pointer itself is null, but a shared_ptr made with a deleter runs it all the same, when
    // it is reset or when the stopped task drops its locals.
    std::shared_ptr<void> above(nullptr,
                                [picture](void*) { destroy(picture); }); // also when the shop is left meanwhile
    bool isStorage = goods->enlargesStorage();
    co_await tellPlayer(
        isStorage ? goods->storageText("TITLE") : "", message,
        {.close = isStorage ? text("SERVANT_FRAME_PURCHASE_CLOSE") : "", .messageY = picture ? -52.0f : 14.7f});
    // Gone now and not at the end of the task, or the picture would stay through the effects
    // below.
    above.reset();

    if (Type(goods->Shop->purchaseType) == Type::COSTUME_RELEASE) {
        auto target = goods->Shop->TargetId();
        // TargetId holds two numbers in one: 40211 gives 402 and 11.
        auto costume = table<ServantCostumeMaster>().getEntityFromId(target / 100, target % 100);
        if (!costume) co_return;
        Call(hush);
        co_await answer<Told>([&](auto tell) { ui->maskFadeout(MaskFade::Kind::BLACK, FadeTime, tell); });
        co_await answer<Told>([&](auto tell) { ui->OpenCostumeReleaseEffect(true, costume->name, tell); });
        co_await answer<Told>([&](auto tell) { ui->maskFadein(FadeTime, tell); });
        co_return;
    }
    if (!reply->rewardInfos || reply->rewardInfos.isEmpty()) co_return;
    using Show = ServantRewardAction;
    Call(hush);
    co_await answer<Told>([&](auto tell) { ui->maskFadeout(MaskFade::Kind::BLACK, FadeTime, tell); });
    rewardPanel->isActive(true);
    co_await answer<Told>(
        [&](auto tell) { Show::playAll(rewardPanel.get(), reply->rewardInfos, Show::FADE_IN | Show::FADE_OUT, tell); });
    rewardPanel->isActive(false);
    playScreenMusic();
    co_await answer<Told>([&](auto tell) { ui->maskFadein(FadeTime, tell); });
}
Task ShopPurchase::playStory(Goods goods, Ref<PurchaseReply> reply, std::shared_ptr<bool> isWanted) {
    // Drawn goods bring their own story; without a draw it is that of the goods tapped.
    auto script = ShopScriptMaster::GetScriptId(reply->lotteryShopId ? reply->lotteryShopId : goods->Shop->id);
    if (!script || script->empty()) co_return;
    Call(hush);
    // Only a purchase with a token waits for a choice; otherwise the script's answer is dropped
    // and isWanted stays as it was.
    if (reply->purchaseToken.empty())
        co_await answer<Told>([&](auto tell) { ScriptManager::PlayShop(*script, [tell](auto...) { tell(); }); });
    else
        *isWanted = co_await answer<bool>([&](auto tell) { ScriptManager::PlayShopRewardSwitch(*script, tell); });
    playScreenMusic();
    co_await answer<Told>([&](auto tell) { CommonUI::Instance()->maskFadein(1, tell); });
}
}
