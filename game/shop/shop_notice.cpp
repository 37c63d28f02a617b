/*
 * Works out from a list of goods which of three kinds end soon and whether something is new, and
 * shows the kinds on a badge. The constructor judges one list, of picks the list for a shop type,
 * and GetShopNotice merges three of them through CompareShopListNotice. In all of this a time of 0
 * means no limit, a rule that takeSooner relies on. The badge copies what it needs in Set and then
 * redraws itself from the world clock in update.
 */
#include "game/shop/shop_notice.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/format_text.h"
#include "game/common/signed_in.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/net/network_manager.h"
#include "game/userdata/user_item.h"

namespace game {
FIELDS(ShopNoticeBadge, plate, kindLabel, timeLabel, kindSprite)

namespace {
constexpr int64_t Day = 86400;

bool isOf(const ShopEntity& shop, int32_t kind) {
    switch (kind) {
    case ShopNotice::Period: return shop.IsLimitedIconDisplayTarget();
    case ShopNotice::Monthly: return shop.IsMonthlyIconDisplayTarget();
    default: return shop.IsExchangeServantIconDisplayTarget();
    }
}
bool isOpenToPlayer(const ShopEntity& shop) {
    // A purchase from before this opening doesn't count, so goods that open again can be bought
    // anew even if num has reached limitNum.
    auto bought = table<UserShopMaster>().getEntityFromId(userId(), shop.baseShopId);
    return bought->updatedAt < shop.openedAt || bought->num < shop.limitNum;
}
bool isNew(const ShopEntity& shop, int64_t localNow) { // up to a midnight of the player's own
    // The opening is cut down to the start of its day: 867600 gives 864000, and with 3 days added
    // the goods are new up to 1123200.
    auto firstDay = shop.openedAt / Day * Day;
    return localNow <= firstDay + int64_t(BalanceConfig::ShopNewItemAddDays * Day) && isOpenToPlayer(shop);
}
void takeSooner(int64_t& limit, int64_t other, int64_t now) {
    // With now at 400, a limit of 0 takes 500, then 450 replaces it, and 300 is passed over as
    // gone.
    if (other >= now && (limit == 0 || other < limit)) limit = other;
}
}

ShopNotice::ShopNotice(const ShopMaster::Rows& goods) {
    auto now = serverTime();
    auto localNow = NetworkManager::getTime(NetworkManager::getLocalDateTime(now));
    IsShowNew = std::ranges::any_of(goods, [=](auto& shop) { return isNew(*shop, localNow); });
    for (size_t kind = 0; kind < KINDS; ++kind) {
        auto& limit = timeLimit[kind];
        for (auto& shop : goods) {
            // Goods count only in their last GetRemainDays() days: closing on day 10 with 3 of
            // them, from day 7 on.
            if (!isOf(*shop, int32_t(kind)) || shop->closedAt - shop->GetRemainDays() * Day > now) continue;
            auto before = limit;
            takeSooner(limit, shop->closedAt, now);
            if (kind == size_t(ExchangeServant) && limit != before) ExchangeServantEventId = shop->eventId;
        }
        // The limit may come from goods that are bought out; the kind is shown only if something
        // closing at that same moment can still be bought.
        isShown[kind] = std::ranges::any_of(goods, [&](auto& shop) {
            return isOf(*shop, int32_t(kind)) && shop->closedAt == limit && isOpenToPlayer(*shop);
        });
    }
    if (isShown[ExchangeServant]) IsShowNew = true;
}
void ShopNotice::CompareShopListNotice(const ShopNotice& list) {
    IsShowNew |= list.IsShowNew;
    if (!list.hasLimited()) return; // what the player has bought out needs no hurry
    auto now = serverTime();
    for (size_t kind = 0; kind < KINDS; ++kind) {
        isShown[kind] |= list.isShown[kind];
        auto before = timeLimit[kind];
        takeSooner(timeLimit[kind], list.timeLimit[kind], now);
        if (kind == size_t(ExchangeServant) && timeLimit[kind] != before)
            ExchangeServantEventId = list.ExchangeServantEventId;
    }
}
int64_t ShopNotice::MostRecentTimeLimit() const {
    int64_t first = 0;
    // A now of 1 only filters out the zeros: 0, 900 and 500 give 500.
    for (auto limit : timeLimit) takeSooner(first, limit, 1);
    return first;
}
ShopNotice ShopNotice::of(ShopType::Type type) {
    if (type == ShopType::Type::NONE) return {};
    auto& shops = table<ShopMaster>();
    auto goods = shops.GetEnableEntitiyList(Purchase::Type::ALL, type);
    // The flagged goods are asked for only when the plain list is empty.
    if (goods.isEmpty())
        goods = shops.GetEnableEntitiyList(Purchase::Type::ALL, type,
                                           int32_t(ShopFlag::Flag::EXCHANGESERVANT_ICON_DISPLAY_TARGET));
    return ShopNotice(goods);
}
ShopNotice ShopNotice::GetShopNotice() {
    ShopNotice all;
    for (auto type : {ShopType::Type::EVENT_ITEM, ShopType::Type::MANA, ShopType::Type::RARE_PRI})
        all.CompareShopListNotice(of(type));
    return all;
}

// ---- the badge
void ShopNoticeBadge::Set(const ShopNotice& notice) {
    kinds.clear();
    for (auto kind : {ShopNotice::Period, ShopNotice::Monthly, ShopNotice::ExchangeServant}) {
        if (notice.isShown[size_t(kind)]) kinds.push_back(kind);
    }
    timeLimit = notice.timeLimit;
    auto event = notice.ExchangeServantEventId;
    hasPicture = event > 0 && kindSprite &&
                 AtlasManager::SetEventUI(kindSprite, formatText("icon_servant_exchange_available_{0}", event));
    gameObject().isActive(!kinds.empty());
    if (!kinds.empty()) update();
}
void ShopNoticeBadge::update() {
    if (kinds.empty()) return;
    constexpr double Turn = HoldTime + 2 * FadeTime;
    auto time = world().clock.realTime;
    // One turn lasts 4 seconds. With two kinds, a time of 7.75 falls in turn 1, the second kind,
    // 3.75 into it; 0.25 is left, so alpha is 0.5.
    auto kind = kinds[size_t(time / Turn) % kinds.size()];
    auto into = std::fmod(time, Turn);
    auto alpha = kinds.size() < 2 ? 1 : std::clamp(std::min(into, Turn - into) / FadeTime, 0.0, 1.0);
    for (Widget* part : std::initializer_list<Widget*>{plate, kindLabel, timeLabel}) part->alpha(float(alpha));
    bool isPicture = hasPicture && kind == ShopNotice::ExchangeServant;
    if (kindSprite) kindSprite->gameObject().isActive(isPicture);
    kindLabel->text(isPicture ? "" : text("SHOP_NOTICE_LIMITED_" + std::to_string(kind)));
    auto limit = timeLimit[size_t(kind)];
    timeLabel->text(limit > 0 ? text("SHOP_ITEM_TIME_LIMIT") + LocalizationManager::GetRestTime5(limit) : "");
}
}
