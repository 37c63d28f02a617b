#include "game/combine/combine_view_info.h"
#include "engine/view/bars.h"
#include "engine/view/label.h"
#include "game/combine/check_combine_res_status.h"
#include "game/combine/combine_servant_list_view_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/ui/parts/small_icons.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(CombineViewInfo, combineSvtInfoIcon, combineSvtInfoLabel, selectInfoLabel, kindLabel, currentLvLabel, resLvLabel,
       resExpBar, expInfo, getExpLabel, nextExpLabel, spendQpLabel, haveQpLabel, allReleaseButton, decideButton)

void CombineViewInfo::Show(const CombineServantListViewManager& list) {
    gameObject().isActive(list.Sum());
    if (!list.Sum()) return;
    auto& base = *list.Base();
    auto& sum = *list.Sum();
    auto grouped = [](int32_t number) { return LocalizationManager::GetNumberFormat(number); };
    auto servant = table<ServantMaster>().getEntityFromId(base.svtId);
    combineSvtInfoIcon->Set(base.svtId, base.limitCount, base.exceedCount);
    combineSvtInfoLabel->text(servant->getName(base.limitCount));
    selectInfoLabel->text(LocalizationManager::Format("SUM_INFO", list.GetSelectSum(), list.SelectMax()));

    bool isExp = list.ListType() == CombineServantListViewItem::Type::MATERIAL;
    int32_t now = isExp ? base.lv : base.getTreasureDeviceLv(), then = isExp ? sum.levelReached() : list.NpLevel();
    kindLabel->text(text(isExp ? "COMBINE_LIST_LEVEL" : "COMBINE_LIST_DEVICE"));
    currentLvLabel->text(std::to_string(now));
    resLvLabel->text(std::to_string(then));
    resLvLabel->colour(then > now ? LV_UP_COLOR : Colour(1));
    expInfo->isActive(isExp);
    if (isExp) {
        int32_t gained = 0, missing = 0;
        float part = 1;
        CheckCombineResStatus::getExpInfo(gained, missing, part, base.exp + sum.getExp, then, base.getLevelMax(),
                                          servant->expType);
        resExpBar->value(part);
        getExpLabel->text(grouped(sum.getExp));
        nextExpLabel->text(grouped(missing));
    }
    auto player = UserGameMaster::getSelfUserGame();
    int32_t price = list.SpendQp(), money = player ? player->qp : 0;
    spendQpLabel->text(grouped(price));
    spendQpLabel->colour(price > money ? SHORT : Colour(1));
    haveQpLabel->text(grouped(money));
    allReleaseButton->SetButtonEnable(list.GetSelectSum() > 0, true);
    decideButton->SetButtonEnable(price <= money, true);
}
}
