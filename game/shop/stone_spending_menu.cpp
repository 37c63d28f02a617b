/*
 * Sells one thing for stones, from the first question to the notice that it is done. A subclass
 * only describes its goods in offer; the base class finds the shop row by the offer's effect,
 * asks, leads to the stone shop when stones are short, and sends the purchase. ask reads the
 * player and the offer anew whenever it fills the window, so the texts follow what has been bought
 * meanwhile. sell sets result along the way, and serve reports it once sell has ended or failed.
 */
#include "game/shop/stone_spending_menu.h"
#include "engine/core/answer.h"
#include "engine/core/log.h"
#include "engine/view/label.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/shop/stone_shop.h"
#include "game/net/reply.h"
#include "game/net/requests/purchase_by_stone_request.h"
#include "game/shop/stone_purchase_menu.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(StoneSpendingMenu, stoneDataLabel, infoLabel, warningLabel)
FIELDS(UserGameActRecoverMenu)
FIELDS(ServantFramePurchaseMenu)
FIELDS(ServantEquipFramePurchaseMenu)

// ---- what is sold
StoneSpendingMenu::Offer StoneSpendingMenu::offerOfRoom(const std::string& key, int32_t room, int32_t most,
                                                        int32_t more) const {
    auto line = [&](const char* info, const char* number, int32_t count) {
        // For the key SERVANT_FRAME_PURCHASE_ and INFO1 this reads the text
        // SERVANT_FRAME_PURCHASE_INFO1; the count goes into a second text.
        return text(key + info) + " " + LocalizationManager::Format(key + number, count);
    };
    // With a room of 100 and 5 more, now tells 100, and change tells 100 and 105.
    return {.key = key,
            .most = most,
            .isFull = room >= most,
            .now = line("INFO1", "NUMBERO1", room),
            .change = line("INFO1", "NUMBERO1", room) + "　→　" + line("INFO2", "NUMBERO2", room + more)};
}
StoneSpendingMenu::Offer ServantFramePurchaseMenu::offer(const UserGameEntity& player) const {
    auto room = offerOfRoom("SERVANT_FRAME_PURCHASE_", player.svtKeep, BalanceConfig::ServantFrameMax,
                            BalanceConfig::ServantFrameUseStone);
    // sell looks up the shop row by this value, so it must be set here: offerOfRoom doesn't know
    // it.
    room.effect = StoneShopEffect::Kind::EXTEND_SVT_MAX;
    return room;
}
StoneSpendingMenu::Offer ServantEquipFramePurchaseMenu::offer(const UserGameEntity& player) const {
    auto room = offerOfRoom("SERVANT_EQUIP_FRAME_PURCHASE_", player.svtEquipKeep, BalanceConfig::ServantEquipFrameMax,
                            BalanceConfig::ServantEquipFrameUseStone);
    room.effect = StoneShopEffect::Kind::EXTEND_SVT_EQUIP_MAX;
    return room;
}
StoneSpendingMenu::Offer UserGameActRecoverMenu::offer(const UserGameEntity& player) const {
    auto points = [&](int32_t now) {
        return LocalizationManager::Format("USER_GAME_ACT_RECOVER_INFO", now, player.actMax);
    };
    // The points are formatted first and then put as whole texts into the one for before and
    // after, whose second part is always the maximum.
    return {.key = "USER_GAME_ACT_RECOVER_",
            .effect = StoneShopEffect::Kind::ACT_RECOVER,
            .most = player.actMax,
            .isFull = !player.IsNeedRecoverAct(),
            .now = points(player.getAct()),
            .change = LocalizationManager::Format("USER_GAME_ACT_RECOVER_INFO_BEFORE_AFTER", points(player.getAct()),
                                                  points(player.actMax)),
            .fullText = "MESSAGE_MAX_ACT"};
}

// ---- selling it
void StoneSpendingMenu::ask(Kind kind, int32_t price, CallbackFunc callback) {
    if (state == State::SELECTED) state = State::INIT; // the same window asks the next question
    closeSound = SystemSeKind::DECIDE;
    QuestionDialog::ask(std::move(callback), [&] {
        auto& player = *UserGameMaster::getSelfUserGame();
        auto sold = offer(player);
        bool isQuestion = kind == Kind::OFFER || kind == Kind::STONE;
        // Read by the number of the Kind, so the order must be that of the enum; OFFER and STONE
        // share one message.
        const char* const messages[] = {"MESSAGE_START", "MESSAGE_START", "MESSAGE_END", sold.fullText,
                                        "MESSAGE_INFO_NONE"};
        show(titleLabel, text(sold.key + "TITLE"));
        show(messageLabel, LocalizationManager::Format(sold.key + messages[size_t(kind)], sold.most, price));
        show(stoneDataLabel, LocalizationManager::Format("STONE_UNIT", player.stone));
        show(infoLabel, kind == Kind::OFFER ? sold.change : kind == Kind::NONE ? "" : sold.now);
        show(warningLabel, kind == Kind::STONE ? text(sold.key + "REQUEST_STONE_MESSAGE") : "");
        show(decideLabel, text(sold.key + (kind == Kind::STONE ? "STONE" : "DECIDE")));
        show(cancelLabel, text(sold.key + "CANCEL"));
        show(closeLabel, text(sold.key + "CLOSE"));
        decideSound = kind == Kind::OFFER ? SystemSeKind::DECIDE2 : SystemSeKind::DECIDE;
        setButtons(isQuestion ? Buttons::DecideAndCancel : Buttons::CloseOnly);
    });
}
void StoneSpendingMenu::Open(ResultFunc callback, Callback refreshCallback) {
    if (isServing) return callback(Result::CANCEL);
    gameObject().isActive(true);
    run(serve(std::move(callback), std::move(refreshCallback)), "serve");
}
Task StoneSpendingMenu::serve(ResultFunc callback, Callback refreshCallback) {
    isServing = true;
    result = Result::ERROR;
    try {
        co_await sell(std::move(refreshCallback));
    } catch (const std::exception& failure) {
        log::error(gameObject().name() + ": " + failure.what());
    }
    isServing = false;
    callback(result);
}
Task StoneSpendingMenu::sell(Callback refreshCallback) {
    auto sold = offer(*UserGameMaster::getSelfUserGame());
    auto rows = table<StoneShopMaster>().GetEnableEntitiyList(sold.effect);
    auto price = rows.empty() ? 0 : rows[0]->price;
    auto asked = [this, price](Kind kind) { return engine::answer<bool>([&](auto tell) { ask(kind, price, tell); }); };
    if (rows.empty() || sold.isFull) {
        // A missing row wins over a full store, as without one there is neither a price nor an id
        // to buy.
        co_await asked(rows.empty() ? Kind::NONE : Kind::FULL);
        // Without a row the ERROR from serve stands.
        if (!rows.empty()) result = Result::CANCEL;
        co_return;
    }
    bool isDone = false;

    while (!isDone) { // a refusal has been told, and he may try again
        // Compared anew in each round, as the stone shop may have changed the number. At a price
        // of 5, 4 stones are short and 5 are enough.
        bool isShort = UserGameMaster::getSelfUserGame()->stone < price;
        bool isYes = co_await asked(isShort ? Kind::STONE : Kind::OFFER);
        result = Result::CANCEL;
        if (!isYes) co_return;
        if (isShort) {
            auto ui = CommonUI::Instance();
            auto bought = co_await engine::answer<StonePurchaseMenu::Result>(
                [&](auto tell) { ui->OpenStonePurchaseMenu(tell, refreshCallback); });
            ui->CloseStonePurchaseMenu();
            if (bought == StonePurchaseMenu::Result::ERROR) result = Result::ERROR;
            // WAIT ends the visit as CANCEL, since the stones may still come. The other results
            // lead back to the question, which is STONE again if he still has too few.
            if (isOneOf(bought, {StonePurchaseMenu::Result::ERROR, StonePurchaseMenu::Result::WAIT})) co_return;
            continue;
        }
        // The id is of the same row as the price that was shown. A refused reply counts as false
        // and the loop asks again.
        isDone = bool(co_await replyTo<PurchaseByStoneRequest>(rows[0]->id, 1));
    }
    // Set before the refresh and the notice, so that a failure in either no longer hides the
    // purchase from the caller.
    result = Result::PURCHASE;
    Call(refreshCallback);
    co_await asked(Kind::DONE);
}
}
