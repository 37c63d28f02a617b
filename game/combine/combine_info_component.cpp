/*
 * Writes a servant's present state and a forecast of it into the labels and bars.
 * setCurrentStatusInfo() comes first: it fills the left side and hides the forecast.
 * setCombineResStatusInfo() then compares a CombineSvtData with the servant and with the bar
 * already shown, so it relies on the former having run for the same servant.
 */
#include "game/combine/combine_info_component.h"
#include "engine/view/bars.h"
#include "engine/view/label.h"
#include "game/masterdata/localization_manager.h"
#include "game/status/status_gauges.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(CombineInfoComponent, currentLvLb, currentHpLb, currentAtkLb, currentExpValLb, currentLimitCntInfos,
       currentExpBar, resStatusInfo, resLvLb, resHpLb, resAtkLb, increValLb, infoLb, resLimitCntInfos, resExpBar,
       resRemaingExpBar)

CombineSvtData::CombineSvtData(const UserServantEntity& now)
    : combineResSvtLv(now.lv),
      combineResSvtMaxLv(now.getLevelMax()),
      combineResLimitCnt(now.limitCount),
      combineResHp(now.hp),
      combineResAtk(now.atk) {
    // Required by getExpInfo() but not used here; the other two arguments go straight into the
    // fields.
    int32_t gained;
    now.getExpInfo(gained, combineResNextExp, combineResExpBarVal);
}

// The colour is written into the text because level and highest level share one label, and a
// colour on the label would tint both.
static std::string barring(int32_t number, bool isSo) {
    return isSo ? LocalizationManager::Format("IMPOSSIBLE_LIMITUP_COLOR", number) : std::to_string(number);
}
static std::string raised(int32_t number, bool isSo) {
    return isSo ? "[ffd98a]" + std::to_string(number) + "[-]" : std::to_string(number); // COLOR_VAL
}
static std::string grouped(int32_t number) { return formatText("{0:N0}", number); }
static std::string missing(const CombineSvtData& at) {
    return at.combineResNextExp > 0 ? LocalizationManager::Format("COMBINE_NEXT_EXP", at.combineResNextExp) : "";
}

void CombineInfoComponent::setCurrentStatusInfo(const UserServantEntity& servant, bool isForAscension) {
    CombineSvtData now(servant);
    // At most one of the two is true. Before an ascension at 40 / 50 the 40 stands out, at 50 / 50
    // nothing does, and with no ascension left it is the highest level.
    bool isLast = servant.isLimitCountMax(), isShort = !isLast && !servant.isLevelMax();
    currentLvLb->text(barring(servant.lv, isForAscension && isShort) + " / " +
                      barring(now.combineResSvtMaxLv, isForAscension && isLast));
    currentHpLb->text(grouped(servant.hp));
    currentAtkLb->text(grouped(servant.atk));
    currentExpValLb->text(missing(now));
    currentExpBar->value(now.combineResExpBarVal);
    currentLimitCntInfos->Set(servant.limitCount, servant.getLimitCntMax());
    HideResStatusInfo();
}
void CombineInfoComponent::HideResStatusInfo() {
    infoLb->text("");
    resStatusInfo->isActive(false);
    resExpBar->value(0);
    resRemaingExpBar->value(0);
}
void CombineInfoComponent::setCombineResStatusInfo(const UserServantEntity& servant, const CombineSvtData& res,
                                                   bool isAboutLimit) {
    auto show = [](Label& label, const std::string& text, bool isChanged) {
        label.text(text);
        label.colour(isChanged ? COLOR_VAL : Colour(1));
    };
    resStatusInfo->isActive(true);
    resLvLb->text(raised(res.combineResSvtLv, res.combineResSvtLv != servant.lv && !isAboutLimit) + " / " +
                  raised(res.combineResSvtMaxLv, res.combineResSvtMaxLv != servant.getLevelMax()));
    show(*resHpLb, grouped(res.combineResHp), res.combineResHp != servant.hp && !isAboutLimit);
    show(*resAtkLb, grouped(res.combineResAtk), res.combineResAtk != servant.atk && !isAboutLimit);
    auto gained = res.combineResSvtLv - servant.lv;
    increValLb->text(gained > 0 && !isAboutLimit ? LocalizationManager::Format("INCREMENT_SVTLEVEL", gained) : "");
    // A higher limit is announced before anything else; only without one does the player read that
    // the servant is already at his highest level.
    auto most = servant.getLevelMax();
    infoLb->text(res.combineResSvtMaxLv > most
                     ? LocalizationManager::Format("MAX_LVUP_TXT", most, res.combineResSvtMaxLv)
                 : servant.isLevelMax() ? text("SVTEQ_LVMAX_INFO_TXT")
                                        : "");
    resLimitCntInfos->Set(res.combineResLimitCnt, servant.getLimitCntMax());
    currentExpValLb->text(missing(res)); // as the bar shows it now
    // Within a level the rear bar reaches beyond the present one: from 0.3 to 0.6 it is set to 0.6
    // and the front one to 0. With a level gained the rear bar is full and the front one shows the
    // progress in the new level, say 0.2. If nothing is gained both stay at 0.
    bool isMore = res.combineResExpBarVal > currentExpBar->value();
    resExpBar->value(gained > 0 ? 1 : isMore ? res.combineResExpBarVal : 0);
    resRemaingExpBar->value(gained > 0 ? res.combineResExpBarVal : 0);
}
}
