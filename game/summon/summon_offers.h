#pragma once
// What the player may draw from now, and each way to pay for it. Only the tables decide; the server checks every draw.
#include "game/masterdata/tables/shop/gacha.h"

namespace game {
struct VaildGachaInfo : Record { // one banner
    Ref<GachaEntity> summon;
    int32_t imgId = 0;      // as the story has gone on
    int32_t gachaSubId = 0; // which of the friend-point summons takes its turn
    List<int32_t> adjustStoryGachaIds{};
    bool isPointSummon() const { return summon->freeDrawFlag > 0; }
};

struct GachaRqParamData { // one draw
    static constexpr int32_t STONE = 1, FRIEND_POINT = 3, TICKET = 5, CHARGE_STONE = 7;
    int32_t gachaType = 0;        // what pays for it
    int32_t gachaTime = 1;        // how many are drawn
    int32_t gachaResourceNum = 0; // the price of all together
    int32_t ticketItemId = 0;
    int32_t shopIdIdx = 1; // 2: the price of several
    bool isFree = false;   // once a day
    int32_t held() const;  // of what pays for it
    bool isAffordable() const { return held() >= gachaResourceNum; }
};

bool isTutorialSummon(const GachaEntity& summon);                    // a new player's first one
std::vector<Ref<VaildGachaInfo>> openSummons();                      // in the order of their banners
std::vector<GachaRqParamData> waysToDraw(const GachaEntity& summon); // at most two; none when it is drawn out
// The same once more, at today's price and as far as friend points reach.
std::optional<GachaRqParamData> wayToDrawAgain(const GachaEntity& summon, const GachaRqParamData& last);
}
