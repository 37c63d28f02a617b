/*
 * Fills the panel beside a list of material from the sums that the list keeps. Both kinds of list
 * go through the same helpers and differ in where level, limit and price come from. A list without
 * sums hides the panel. Apart from that, a list is fitted into the room that is left when
 * something stands beside it.
 */
#include "game/combine/combine_view_info.h"
#include "engine/view/bars.h"
#include "engine/view/label.h"
#include "game/combine/check_combine_res_status.h"
#include "game/combine/combine_servant_list_view_manager.h"
#include "game/combine/svt_eq_combine_list_menu.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/ui/parts/small_icons.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(CombineViewInfo, combineSvtInfoIcon, combineSvtInfoLabel, selectInfoLabel, kindLabel, currentLvLabel, resLvLabel,
       resExpBar, expInfo, getExpLabel, nextExpLabel, spendQpLabel, haveQpLabel, allReleaseButton, decideButton)

void CombineViewInfo::makeRoom(CardListViewManager& list, bool isBeside) {
    constexpr int32_t Wide = 7, Narrow = 5;
    list.columns = isBeside ? Narrow : Wide;
    float column = isBeside ? 264 : 0;
    auto& o = list.gameObject();
    // With a width of 1000 and the column beside it, 736 remain; the middle moves to -132, so the
    // list reaches from -500 to 236 and the last 264 are free. The object keeps its own width, so
    // repeated calls give the same result.
    o.localPosition({-column / 2, o.localPosition().y, 0});
    float room = o.size.x - column;
    if (auto tools = o.child("tools")) tools->localPosition({room / 2, tools->localPosition().y, 0});
    auto bar = o.child("scrollBar");
    if (!bar) return;
    // Puts the bar's right edge on that of the room: with 736 and a bar of 20 its middle is at
    // 358.
    bar->localPosition({(room - bar->size.x) / 2, 0, 0});
    list.scrollView->gameObject().size.x = room - 3 * bar->size.x; // whose ground would take the bar's touches
}
static std::string grouped(int32_t number) { return LocalizationManager::GetNumberFormat(number); }
void CombineViewInfo::showBase(const UserServantEntity& base, int32_t picked, int32_t most) {
    combineSvtInfoIcon->Set(base.svtId, base.limitCount, base.exceedCount);
    combineSvtInfoLabel->text(table<ServantMaster>().getEntityFromId(base.svtId)->getName(base.limitCount));
    selectInfoLabel->text(LocalizationManager::Format("SUM_INFO", picked, most));
}
void CombineViewInfo::showLevels(int32_t now, int32_t then) {
    currentLvLabel->text(std::to_string(now));
    resLvLabel->text(std::to_string(then));
    resLvLabel->colour(then > now ? LV_UP_COLOR : Colour(1));
}
void CombineViewInfo::showExp(const UserServantEntity& base, int32_t gained, int32_t then, int32_t maxLv) {
    int32_t inLevel = 0, missing = 0;
    float part = 1;
    // Works on the whole experience, what he has and what he would gain, and fills the three
    // variables above.
    CheckCombineResStatus::getExpInfo(inLevel, missing, part, base.exp + gained, then, maxLv,
                                      table<ServantMaster>().getEntityFromId(base.svtId)->expType);
    resExpBar->value(part);
    getExpLabel->text(grouped(gained));
    nextExpLabel->text(grouped(missing));
}
void CombineViewInfo::showPrice(int32_t price, int32_t picked, bool hadMaterials, bool isToldLater) {
    auto player = UserGameMaster::getSelfUserGame();
    // Without an entry for the player he counts as having nothing, so any price above 0 is too
    // high.
    int32_t money = player ? player->qp : 0;
    spendQpLabel->text(grouped(price));
    spendQpLabel->colour(price > money ? SHORT : Colour(1));
    haveQpLabel->text(grouped(money));
    allReleaseButton->SetButtonEnable(picked > 0, true);
    // With 3000 held and a price of 5000 the button is off, unless `isToldLater`; a price equal to
    // what is held can be paid.
    decideButton->SetButtonEnable((price <= money || isToldLater) && (picked > 0 || hadMaterials), true);
}

void CombineViewInfo::Show(const CombineServantListViewManager& list) {
    // Must come before the return, or the panel of an earlier list would stay visible.
    gameObject().isActive(list.Sum());
    if (!list.Sum()) return;
    auto& base = *list.Base();
    auto& sum = *list.Sum();
    showBase(base, list.GetSelectSum(), list.SelectMax());
    // Lists of any other type are counted in levels of the treasure device, and their experience
    // is hidden.
    bool isExp = list.ListType() == CombineServantListViewItem::Type::MATERIAL;
    int32_t then = isExp ? sum.levelReached() : list.NpLevel();
    kindLabel->text(text(isExp ? "COMBINE_LIST_LEVEL" : "COMBINE_LIST_DEVICE"));
    showLevels(isExp ? base.lv : base.getTreasureDeviceLv(), then);
    expInfo->isActive(isExp);
    if (isExp) showExp(base, sum.getExp(), then, base.getLevelMax());
    showPrice(list.SpendQp(), list.GetSelectSum(), list.HadMaterials());
}
void CombineViewInfo::Show(const SvtEqCombineListViewManager& list) {
    gameObject().isActive(list.Sum());
    if (!list.Sum()) return;
    auto& sum = *list.Sum();
    auto& base = *sum.baseSvtData();
    // The limit is asked first, because the level reached is measured against it and not against
    // the card's present one.
    auto maxLv = sum.levelMaxThen(), then = sum.levelReached(maxLv);
    showBase(base, list.GetSelectSum(), SvtEqCombineListViewManager::SELECT_MAX);
    kindLabel->text(text("COMBINE_LIST_LEVEL"));
    showLevels(base.lv, then);
    showExp(base, sum.getExp() + sum.getAddExp, then, maxLv);
    // Too high a price is still shown in the warning colour, but the button stays open.
    showPrice(sum.spendQp(), list.GetSelectSum(), list.HadMaterials(), true);
}
}
