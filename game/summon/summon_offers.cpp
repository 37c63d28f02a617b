/*
 * Works out the open banners and the possible draws from the tables at each call and keeps nothing
 * in between. openSummons() tests each summon with isOffered(), gives it a picture in bannerOf(),
 * and then thins out and sorts the list. waysToDraw() first asks drawsLeft() how many draws remain
 * and then collects the payments, the single draw before the one for several. Callers rely on that
 * order, among them wayToDrawAgain(), which goes through the same rules and so can't offer more
 * than they allow.
 */
#include "game/summon/summon_offers.h"
#include "game/common/tutorial_flag.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/shop/gacha_side_tables.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/net/network_manager.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"
#include "game/userdata/user_quest.h"
#include "game/userdata/user_servant.h"

namespace game {
static int64_t player() {
    auto self = UserGameMaster::getSelfUserGame();
    return self ? self->userId : 0;
}
static int32_t drawn(int32_t summonId) {
    auto counter = table<UserGachaMaster>().getEntityFromId(player(), summonId);
    // No row means that nothing was drawn yet, so callers needn't tell the two apart.
    return counter ? counter->num : 0;
}
static int32_t drawsLeft(const GachaEntity& summon) {
    auto count = drawn(summon.id), most = summon.maxDrawNum;
    if (auto group = table<GachaGroupMaster>().getEntityFromId(summon.gachaGroupId)) {
        // The limit of the group takes the place of the summon's own.
        most = group->maxDrawNum;
        auto isDrawn = [](auto& other) { return table<UserGachaMaster>().checkIsDrawGroupSummon(other->id); };
        // Another drawn member closes this summon only if it has no draws itself. Without the test
        // of count, the chosen one would find itself among the drawn and close too.
        if (count < 1 && std::ranges::any_of(table<GachaMaster>().getGachaDataInGroup(group->id), isDrawn))
            return 0; // he has chosen another of them
    }
    // No limit becomes the largest number, so comparisons need no special case. With a limit of 3
    // and 1 drawn, 2 are left; the result can fall below 0 if a limit is smaller than what was
    // drawn, so callers test for 0 or less.
    return most > 0 ? most - count : INT32_MAX;
}
static bool isOffered(const GachaEntity& summon) {
    auto quest = table<UserQuestMaster>().getEntityFromId(player(), summon.condQuestId);
    // A clear of the quest is enough by itself; otherwise its phase must have been reached.
    // Without a row for the quest the summon stays hidden.
    if (!quest || (quest->getClearNum() < 1 && quest->getQuestPhase() < summon.condQuestPhase)) return false;
    if (!table<GachaReleaseMaster>().IsEnableRelease(summon.id)) return false;
    // One that follows no other is offered even when it is drawn out. It keeps its banner, and
    // waysToDraw() then gives nothing.
    if (summon.beforeGachaId < 1) return true;
    auto before = table<GachaMaster>().getEntityFromId(summon.beforeGachaId); // one that follows another
    // The one before must be used up: with a limit of 10, nine draws still hide this one and the
    // tenth brings it. The test for more than 0 matters when that limit is 0, which would
    // otherwise count as reached at once.
    return before && drawn(before->id) > 0 && drawn(before->id) >= before->maxDrawNum &&
           TutorialFlag::IsProgressDone(TutorialFlag::Progress::_2) && drawsLeft(summon) > 0;
}
static Ref<VaildGachaInfo> bannerOf(const Ref<GachaEntity>& summon) {
    // The picture starts as the summon's own; the story may replace it, and for friend points the
    // current turn has the last word.
    auto banner = make<VaildGachaInfo>();
    banner->summon = summon;
    banner->imgId = summon->imageId;
    StoryGachaAdjustData story;
    if (table<GachaStoryAdjustMaster>().GetValidData(story, summon->id) && story.targetEntity) {
        banner->imgId = story.targetEntity->imageId;
        for (auto id : story.adjustIds) banner->adjustStoryGachaIds.add(id);
    }
    if (summon->type != GachaRqParamData::FRIEND_POINT) return banner;
    if (auto turn = table<GachaSubMaster>().GetFriendPointGachaImageInfo(summon->id, NetworkManager::getTime())) {
        banner->gachaSubId = turn->id;
        banner->imgId = turn->imageId;
    }
    return banner;
}
bool isTutorialSummon(const GachaEntity& summon) { return summon.id == ConstantMaster::getValue("TUTORIAL_GACHA_ID"); }
std::vector<Ref<VaildGachaInfo>> openSummons() {
    std::map<int32_t, int32_t> best; // of each place only the most important are shown
    std::vector<Ref<VaildGachaInfo>> banners;
    for (auto& summon : table<GachaMaster>().getListValidData()) {
        if (!isOffered(*summon)) continue;
        // The first summon of a place enters its priority, later ones can only raise it. The
        // weaker ones are removed after the loop, when the highest is known. Of 5, 8 and 8 in one
        // place, both with 8 stay.
        auto& priority = best.try_emplace(summon->gachaSlot, summon->priority).first->second;
        priority = std::max(priority, summon->priority);
        banners.push_back(bannerOf(summon));
    }
    std::erase_if(banners, [&](auto& b) { return b->summon->priority < best[b->summon->gachaSlot]; });
    std::ranges::sort(banners, std::greater(), [](auto& b) { return std::pair(b->summon->gachaSlot, b->summon->id); });
    constexpr size_t FirstSummon = 1; // of the server's switches
    // Must follow the sorting, as it takes away the banner in front, the one with the highest
    // place and id. A single banner is kept, so the switch can't empty the list.
    if (banners.size() > 1 && !NetworkManager::PlatformManagement()[FirstSummon]) banners.erase(banners.begin());
    return banners;
}

// ---- draws
int32_t GachaRqParamData::held() const {
    auto self = UserGameMaster::getSelfUserGame();
    if (!self) return 0;
    switch (gachaType) {
    case FRIEND_POINT: return self->GetFriendPoint();
    case CHARGE_STONE: return self->chargeStone;
    case TICKET: {
        auto tickets = table<UserItemMaster>().getEntityFromIdNull(self->userId, ticketItemId);
        return tickets ? tickets->num : 0;
    }
    default: return self->stone;
    }
}
// The day begins at the reset hour of the server's clock, which also decides.
static bool hasFreeDraw(const GachaEntity& summon) {
    auto counter = table<UserGachaMaster>().getEntityFromId(player(), summon.id);
    auto day = [](auto time) {
        // Taking off the reset hour moves the start of the day to it. With a reset at 4, three
        // o'clock on the 2nd becomes 23 o'clock on the 1st and still belongs to the day before.
        return std::chrono::floor<std::chrono::days>(time - std::chrono::hours(BalanceConfig::DailyFreeGachaResetTime));
    };
    return counter && summon.freeDrawFlag > 0 &&
           day(NetworkManager::getServerDateTime(counter->freeDrawAt)) < day(NetworkManager::getServerDateTime());
}
static std::vector<GachaRqParamData> forFriendPoints(const GachaEntity& summon, int32_t left) {
    GachaRqParamData one{.gachaType = GachaRqParamData::FRIEND_POINT};
    // While the free draw is open it is the only way offered. Its price stays at 0, so it can be
    // afforded with no points at all.
    if (hasFreeDraw(summon)) {
        bool isChanged = NetworkManager::getTime() >= BalanceConfig::DrawNumChangeTime;
        one.gachaTime = isChanged ? BalanceConfig::AftFreeDrawNum : BalanceConfig::BefFreeDrawNum;
        one.isFree = true;
        return {one};
    }
    constexpr int32_t most = 10;
    one.gachaResourceNum = summon.getPrice();
    auto many = one;
    // The smallest of what the points pay for, ten, and what is left. With a price of 200 and 1500
    // points that is 7, for 1400 together; with 4 left it is 4, for 800. A price of 0 gives 0 and
    // avoids the division.
    many.gachaTime = one.gachaResourceNum > 0 ? std::min({one.held() / one.gachaResourceNum, most, left}) : 0;
    many.gachaResourceNum *= many.gachaTime;
    // Several means at least two. The single draw is offered even if the points don't reach, and
    // isAffordable() tells.
    if (many.gachaTime < 2) return {one};
    return {one, many};
}
std::vector<GachaRqParamData> waysToDraw(const GachaEntity& summon) {
    auto left = drawsLeft(summon);
    if (left <= 0) return {};
    if (summon.type == GachaRqParamData::FRIEND_POINT) return forFriendPoints(summon, left);
    std::vector<GachaRqParamData> ways;
    GachaRqParamData ticket{
        .gachaType = GachaRqParamData::TICKET, .gachaResourceNum = 1, .ticketItemId = summon.ticketItemId};
    // A ticket in hand takes the place of the single draw for stones; the two are never offered
    // side by side.
    if (summon.type == GachaRqParamData::STONE && summon.ticketItemId > 0 && ticket.isAffordable())
        ways.push_back(ticket);
    else if (summon.shopId1 > 0)
        ways.push_back(
            {.gachaType = summon.type, .gachaTime = summon.drawNum1, .gachaResourceNum = summon.getPayOneTimePrice()});
    if (summon.shopId2 > 0)
        ways.push_back({.gachaType = summon.type,
                        .gachaTime = summon.drawNum2,
                        .gachaResourceNum = summon.getPayMultiTimePrice(),
                        .shopIdIdx = 2});
    // Comes before the choices below, so they pick only among draws that still fit. With 5 left, a
    // draw of 10 is dropped and the single one remains.
    std::erase_if(ways, [left](auto& way) { return way.gachaTime > left; });
    if (ways.size() > 1 && summon.type == GachaRqParamData::CHARGE_STONE) ways = {ways[1]}; // one button, for several
    if (ways.size() > 1 && isTutorialSummon(summon)) { // many at once, unless he has spent his stones
        int32_t servants = 0, equips = 0;
        table<UserServantMaster>().getCountWithoutMaterial(servants, equips);
        bool isShort = UserGameMaster::getSelfUserGame()->stone < ConstantMaster::getValue("USER_FREE_STONE");
        // The single draw needs both signs: fewer stones than a new player is given, and fewer
        // than 11 cards. With 11 cards it is several again, however few stones there are.
        ways = {isShort && servants + equips < 11 ? ways[0] : ways[1]};
    }
    return ways;
}
std::optional<GachaRqParamData> wayToDrawAgain(const GachaEntity& summon, const GachaRqParamData& last) {
    auto ways = waysToDraw(summon);
    if (ways.empty()) return {};
    bool isForPoints = last.gachaType == GachaRqParamData::FRIEND_POINT;
    // Friend-point draws all keep shopIdIdx at 1, so their count tells whether it was one or
    // several. If just one way is left, both ends of the list are that one.
    auto way = (isForPoints ? last.gachaTime > 1 : last.shopIdIdx == 2) ? ways.back() : ways.front();
    // Doesn't go beyond the last count. After a draw of 5, an offer of 10 for 2000 becomes 5 for
    // 1000. The division leaves no rest, since the price was the single price times the count. A
    // smaller offer stays as it is.
    if (isForPoints && way.gachaTime > last.gachaTime) {
        way.gachaResourceNum = way.gachaResourceNum / way.gachaTime * last.gachaTime;
        way.gachaTime = last.gachaTime;
    }
    return way;
}
}
