/*
 * Uses up chosen cards to strengthen a servant: first the handling of materials that several menus
 * share, then the raising of his level. For a servant, preview() decides which earlier choices
 * still hold, and SetMaterials() hands them to previewMaterials(), which works out gains and
 * price. The experience found there is kept in a field for request(), so the preview must have run
 * for the cards at hand before anything is sent. A recommendation ends in SetMaterials() as well,
 * and is then shown and confirmed like a choice by hand. Preview, recommendation and questions
 * each sum up the cards anew with SetCombineData.
 */
#include "game/combine/servant_combine_control.h"
#include "engine/view/label.h"
#include "game/cards/card_use.h"
#include "game/cards/strengthened.h"
#include "game/combine/check_combine_res_status.h"
#include "game/combine/combine_info_component.h"
#include "game/combine/combine_selection.h"
#include "game/combine/combine_widgets.h"
#include "game/combine/recommeneded_config_dialog.h"
#include "game/combine/set_combine_data.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_campaign.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/net/network_manager.h"
#include "game/net/requests/servant_combine_request.h"
#include "game/reward/combine_result_effect_component.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(MaterialCombineControl, selectGrid, selectMaterialSvtBtn, preSelectBaseLb)
CALLABLE(MaterialCombineControl, OnClickMaterialSelectList)
FIELDS(ServantCombineControl, combineInfoComp, expLb, adjustLabel, getSkillLb, recommendedButton,
       recommendedConfigDialog)
CALLABLE(ServantCombineControl, OnClickRecommendedButton)
using State = CombineRootComponent::State;

// ---- cards that are used up
void MaterialCombineControl::wake() {
    CombineMenuControl::wake();
    // A tap opens the whole list whichever card it hits, so the id is not needed; holding is about
    // that one card, which is looked up by its id.
    selectGrid->clicked = [this](int64_t) { OnClickMaterialSelectList(); };
    selectGrid->held = [this](int64_t id) {
        combineRootComponent->selection->SelectShowServant(table<UserServantMaster>().getEntityFromId(id));
    };
}
// An empty list is allowed: it brings back the prompt and skips previewMaterials(), so subclasses
// can count on at least one chosen id there.
void MaterialCombineControl::SetMaterials(const List<int64_t>& userSvtIds) {
    selectMaterialUsrSvtIdList = userSvtIds;
    bool hasNone = userSvtIds.isEmpty();
    selectGrid->Set(selectMaterialUsrSvtIdList,
                    materialList() == ListType::NP_MATERIAL ? IconKind::NP_LEVEL : IconKind::LEVEL);
    // clear() hides this button, so each new choice, even an empty one, has to bring it back.
    selectMaterialSvtBtn->gameObject().isActive(true);
    if (preSelectBaseLb) preSelectBaseLb->text(hasNone ? text("COMBINE_TAP_MATERIAL") : "");
    if (!hasNone) previewMaterials();
}
// Empties what is seen, but not the list of ids. Whether those still count is decided by
// preview(), which compares chosenFor with the servant.
void MaterialCombineControl::clear() {
    if (!Base()) chosenFor = 0; // whoever comes next chooses anew, though it may be the same servant
    selectGrid->Set({}, IconKind::LEVEL);
    selectMaterialSvtBtn->gameObject().isActive(false);
    if (preSelectBaseLb) preSelectBaseLb->text("");
}
void MaterialCombineControl::preview() {
    // Another servant takes other cards; and some may have been used meanwhile, or the player keeps them now.
    bool isSame = std::exchange(chosenFor, Base()->id) == Base()->id;
    const CardUse use;
    List<int64_t> left = List<int64_t>::empty();
    // materialCards() already leaves out ids that are gone from the table; the row then refuses
    // cards that the list would not let him pick. If 11, 12 and 13 were chosen, 12 is gone and 13
    // may no longer be selected, only 11 stays.
    for (auto& card : materialCards())
        if (isSame && !rowOf(card, use)->IsCanNotSelect()) left.add(card->id);
    // Called even when nothing is left, because it also shows the button and the prompt.
    SetMaterials(left);
}
// The row is built here only to be asked whether the card can be chosen. The servant is part of
// its purpose, so the answer may differ from one servant to another.
Ref<CardListViewItem> MaterialCombineControl::rowOf(const Ref<UserServantEntity>& card, const CardUse& use) const {
    auto purpose = std::make_shared<CombineListPurpose>(materialList(), Base());
    return make<CombineServantListViewItem>(0, card, use, purpose);
}
void MaterialCombineControl::OnClickMaterialSelectList() {
    if (!Base()) return;
    chooseMaterials(whileAlive([this](const List<int64_t>& chosen) {
        // The choice is stored first and the same servant set again, so chosenFor still matches
        // and the new cards are kept.
        selectMaterialUsrSvtIdList = chosen;
        SetBase(Base());
    }));
}
void MaterialCombineControl::chooseMaterials(std::function<void(const List<int64_t>&)> decided) {
    combineRootComponent->selection->ShowMaterialSvtList(materialList(), Materials(), std::move(decided));
}
std::string MaterialCombineControl::materialIds() const { return JsonManager::toJson(Materials()); }
// Takes a list that is null as empty and leaves out ids without a row, so callers can use each
// card without a test. The result may be shorter than Materials().
std::vector<Ref<UserServantEntity>> MaterialCombineControl::materialCards() const {
    std::vector<Ref<UserServantEntity>> cards;
    for (auto id : orEmpty(Materials()))
        if (auto card = table<UserServantMaster>().getEntityFromId(id)) cards.push_back(card);
    return cards;
}
// Adds no page unless at least one material is an exchange card.
void MaterialCombineControl::askExchange(std::vector<CombineQuestion>& pages, const char* message) const {
    auto cards = materialCards();
    if (std::ranges::none_of(cards, [](auto& card) { return card->IsExchangeSvt(); })) return;
    constexpr auto Exchange = CombineAdjustTarget::TYPE::EXCHANGE_SVT_COMBINE_EXP;
    auto campaign = table<EventCampaignMaster>().GetTargetEntitiyList(int32_t(Exchange));
    // The campaign gives its factor in thousandths: 2000 means 2 times. Without a campaign the
    // factor is 1.
    float times = campaign ? float(campaign->value) / 1000 : 1;
    pages.push_back({.title = text("EXCHANGE_CAMPAIGN_NOTICE_MSG_TITLE"),
                     .message = LocalizationManager::Format(message, times, times),
                     .isNotice = true,
                     .yes = "COMMON_CONFIRM_YES",
                     .no = "COMMON_CONFIRM_NO"});
}

// ---- level
void ServantCombineControl::clear() {
    MaterialCombineControl::clear();
    // Otherwise the experience of the cards chosen before would remain for request().
    getExpVal = 0;
    expLb->text("0");
    adjustLabel->text("");
    getSkillLb->text("");
    combineInfoComp->gameObject().isActive(false);
    recommendedButton->SetButtonEnable(false, true);
}
// The cards' own bonus grows to a first limit, and from there to a second one.
static int32_t most(int32_t now, int32_t first, int32_t second) { return now < first ? first : second; }
// Never takes away what is there, even beyond the limit: with a limit of 100, 95 and 10 more give
// 100, while 105 stays 105.
static int32_t raised(int32_t now, int32_t more, int32_t limit) { return std::max(now, std::min(now + more, limit)); }
// hp and atk are steps that the cards would add, not points; each step is multiplied by its worth
// only for display. With zeros it shows the present state.
void ServantCombineControl::showAdjust(int32_t hp, int32_t atk) {
    int32_t hpMax = 0, atkMax = 0, hpSecond = 0, atkSecond = 0;
    Base()->GetAdjustMax(hpMax, atkMax, hpSecond, atkSecond);
    auto part = [](int32_t now, int32_t more, int32_t first, int32_t second, int32_t worth) {
        // The limit is chosen by the bonus before the cards are added, so one combination cannot
        // pass the first limit from below. With limits of 100 and 200, 95 and 10 more end at 100
        // of 100, but 100 and 10 more give 110 of 200.
        int32_t limit = most(now, first, second), then = raised(now, more, limit);
        auto value = formatText("{0:N0}", then * worth);
        return (then > now ? "[ffd98a]" + value + "[-]" : value) + " / " + formatText("{0:N0}", limit * worth);
    };
    adjustLabel->text(LocalizationManager::Format(
        "COMBINE_ADJUST", part(Base()->adjustHp, hp, hpMax, hpSecond, BalanceConfig::StatusUpAdjustHp),
        part(Base()->adjustAtk, atk, atkMax, atkSecond, BalanceConfig::StatusUpAdjustAtk)));
}
void ServantCombineControl::preview() {
    auto& base = *Base();
    combineInfoComp->gameObject().isActive(true);
    combineInfoComp->setCurrentStatusInfo(base);
    showAdjust(0, 0);
    // A recommendation aims at the highest level, so there is none for a servant who has reached
    // it. The player can still pick cards himself.
    recommendedButton->SetButtonEnable(!base.isLevelMax(), true);
    setMessage(text("INFO_MSG_COMBINE_MATERIAL"), true);
    // Comes after the plain state is shown, because cards that are still chosen write their gains
    // over it.
    MaterialCombineControl::preview();
    // Read only now, when cards that no longer count have been dropped. Another way to grow is
    // offered only to a servant at his highest level with nothing chosen; raising his limit goes
    // before exceeding his level.
    if (!Materials().isEmpty() || !base.isLevelMax() || base.IsHeroine()) return;
    if (!base.isLimitCountMax()) return offer(State::LIMIT_UP, "CONDUCTION_LIMITUP_MSG", "CONDUCTION_LIMITUP");
    if (!base.isExceedLvMax() && !base.IsEventJoin())
        offer(State::LV_EXCEED, "CONDUCTION_LVEXCEED_MSG", "CONDUCTION_LVEXCEED");
}
void ServantCombineControl::previewMaterials() {
    auto& base = *Base();
    SetCombineData sum(Base());
    for (auto& card : materialCards()) sum.add(*card);
    // Kept because request() sends it along with the price.
    getExpVal = sum.getExp();
    expLb->text(formatText("{0:N0}", getExpVal));
    showAdjust(sum.hpSteps, sum.atkSteps);

    CombineSvtData then(base);
    // Has to be set first: the experience bar, the values of HP and ATK and the skill below are
    // all worked out for this level.
    then.combineResSvtLv = sum.levelReached();
    auto growth = table<ServantMaster>().getEntityFromId(base.svtId)->expType;
    int32_t inLevel = 0;
    CheckCombineResStatus::getExpInfo(inLevel, then.combineResNextExp, then.combineResExpBarVal, base.exp + getExpVal,
                                      then.combineResSvtLv, then.combineResSvtMaxLv, growth);
    CheckCombineResStatus::getCombineResStatus(then.combineResHp, then.combineResAtk, base, then.combineResSvtLv);
    int32_t hpMax = 0, atkMax = 0, hpSecond = 0, atkSecond = 0;
    base.GetAdjustMax(hpMax, atkMax, hpSecond, atkSecond);
    // Counts only the steps that fit under the limit: from 95, 10 more with a limit of 100 are a
    // gain of 5.
    auto gain = [](int32_t now, int32_t more, int32_t limit) { return raised(now, more, limit) - now; };
    // Added to the value for the new level, so getCombineResStatus() must have filled it before.
    then.combineResHp +=
        gain(base.adjustHp, sum.hpSteps, most(base.adjustHp, hpMax, hpSecond)) * BalanceConfig::StatusUpAdjustHp;
    then.combineResAtk +=
        gain(base.adjustAtk, sum.atkSteps, most(base.adjustAtk, atkMax, atkSecond)) * BalanceConfig::StatusUpAdjustAtk;
    combineInfoComp->setCombineResStatusInfo(base, then);
    // The level alone changes here, so the limit count is passed as it is now.
    auto skill = CheckCombineResStatus::getOpenSkillNameByCombine(base, then.combineResSvtLv, base.limitCount);
    getSkillLb->text(skill.empty() ? "" : LocalizationManager::Format("COMBINE_GET_SKILL", skill));
    setCost({.qp = sum.spendQp()});
}

// The cheapest cards that are made for it, first those of his own class; as many as he needs and the player can pay.
void ServantCombineControl::OnClickRecommendedButton() {
    // Also the way back from the messages in SetRecommendedMaterial(), so that the player can
    // change his settings and try again.
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    recommendedConfigDialog->OpenRecommendedConfig(whileAlive([this](bool isDecide) {
        recommendedConfigDialog->Close();
        if (isDecide && Base()) SetRecommendedMaterial(); // he may have gone back meanwhile
    }));
}
// Filters the cards by the kept settings, sorts them and takes them from the front until 20 are
// chosen, the highest level is reached or the QP run out. What it finds goes to SetMaterials();
// nothing is used up before the player confirms.
void ServantCombineControl::SetRecommendedMaterial() {
    auto& base = *Base();
    struct Candidate {
        int32_t rarity, group, classId;
        Ref<UserServantEntity> card;
    };
    std::vector<Candidate> candidates;
    // The window has saved its choice before its callback leads here, so this is what he has just
    // decided.
    auto config = RecommendedConfigSaveData::LoadConfigSaveData();
    for (auto& card : table<UserServantMaster>().GetCombineMaterialList()) {
        auto classId = card->getSvtClassId();
        if (!config->allows(card->getRarity(), classId, base.getSvtClassId())) continue;
        auto group = classId == base.getSvtClassId() ? 0 : classId == ServantEntity::ALL_CLASS ? 1 : 2;
        candidates.push_back({card->getRarity(), group, classId, card});
    }
    // Rarity counts before class: a card of rarity 1 from another class comes before one of rarity
    // 2 from his own. Among equals the order of the table is kept.
    std::ranges::stable_sort(candidates, {}, [](auto& c) { return std::tuple(c.rarity, c.group, c.classId); });
    SetCombineData sum(Base());
    List<int64_t> chosen = List<int64_t>::empty();
    auto qp = UserGameMaster::getSelfUserGame()->qp;
    bool isQpShort = false;
    for (auto& candidate : candidates) {
        sum.add(*candidate.card);
        // The sum already holds this card, so one that costs too much is not chosen and ends the
        // search. With 1000 QP and sums of 400, 800 and 1200, the first two cards are taken and
        // isQpShort is set.
        isQpShort = sum.spendQp() > qp;
        if (isQpShort) break;
        chosen.add(candidate.card->id);
        // Tested after the card is taken, so the one that reaches the highest level is still among
        // them.
        if (chosen.size() == MAX_SELECT_NUM || sum.levelReached() >= base.getLevelMax()) break;
    }
    // Some cards can be paid, but fewer than he could use, so he is asked first. Refusing leads
    // back to the settings. The list is captured by value, since the answer comes after this
    // method has returned.
    if (!chosen.isEmpty() && isQpShort) {
        return CommonUI::Instance()->OpenConfirmDialog("", text("RECOMMENDED_NOT_HAVE_QP_CONFIRM"),
                                                       whileAlive([this, chosen](bool isDecide) {
                                                           CommonUI::Instance()->CloseConfirmDialog();
                                                           isDecide ? SetMaterials(chosen) : OnClickRecommendedButton();
                                                       }));
    }
    if (!chosen.isEmpty()) return SetMaterials(chosen);
    // Not even the first card could be paid.
    if (isQpShort)
        return CommonUI::Instance()->OpenNotificationDialog("", text("RECOMMENDED_NOT_HAVE_QP"), nullptr,
                                                            {.canMaskTouchClose = true});
    // Reached only when no card passed the filter, as a first candidate is either taken or too
    // dear. Closing the message opens the settings again.
    CommonUI::Instance()->OpenNotificationDialog("", text("RECOMMENDED_NOT_EXIST_MSG"),
                                                 Callback(whileAlive([this] { OnClickRecommendedButton(); })),
                                                 {.canMaskTouchClose = true});
}

// The highest level alone is not enough: both bonuses must be at their second limit and no further
// exceeding possible.
bool ServantCombineControl::isFinished(const UserServantEntity& base) const {
    return base.isLevelMax() && base.isSecondAdjustAtkMax() && base.isSecondAdjustHpMax() && base.isExceedLvMax();
}
// The pages come in a fixed order: the notice about exchange cards, the one about exceeded cards,
// and the confirmation itself. The first two appear only when such cards are chosen.
std::vector<CombineQuestion> ServantCombineControl::questions() const {
    std::vector<CombineQuestion> pages;
    askExchange(pages, "EXCHANGE_CAMPAIGN_COMBINE_MSG");
    auto cards = materialCards();
    List<int64_t> exceeded = List<int64_t>::empty();
    bool isRare = false;
    SetCombineData sum(Base());
    for (auto& card : cards) {
        sum.add(*card);
        // A single card of rarity 4 or more brings the warning.
        isRare |= card->getRarity() >= 4;
        if (card->isExceeded()) exceeded.add(card->id);
    }
    auto title = text("CONFIRM_TITLE_SVT_COMBINE"), message = text("CONFIRM_COMBINE_MSG");
    // This page lists the exceeded cards alone; the last one lists all materials.
    if (!exceeded.isEmpty())
        pages.push_back({.title = title,
                         .message = message,
                         .warning = text("COMBINE_EXCEEDED_MATERIAL_INFO_MSG"),
                         .materials = exceeded,
                         .spendQp = spendQpVal});
    int32_t hpMax = 0, atkMax = 0, hpSecond = 0, atkSecond = 0;
    Base()->GetAdjustMax(hpMax, atkMax, hpSecond, atkSecond);
    // Warns when steps would be lost at the first limit. If that is 100, 95 and 10 more warn, but
    // 95 and 5 do not, nor do 100 and 10, which count towards the second limit.
    auto isOver = [](int32_t now, int32_t more, int32_t most) { return more > 0 && now < most && now + more > most; };
    bool isHpOver = isOver(Base()->adjustHp, sum.hpSteps, hpMax),
         isAtkOver = isOver(Base()->adjustAtk, sum.atkSteps, atkMax);
    std::string warning = isRare ? text("RARE_MATERIAL_INFO_MSG") : "";
    // Each part puts a line break before itself only if another stands there, so the warning never
    // begins with an empty line.
    if (auto strong = strengthenedWarning({cards.begin(), cards.end()}); !strong.empty())
        warning += (warning.empty() ? "" : "\n") + strong;
    if (isHpOver || isAtkOver)
        warning += (warning.empty() ? "" : "\n") + text(isHpOver && isAtkOver ? "STATUS_OVER_DIALOG_MSG"
                                                        : isHpOver            ? "STATUS_HP_OVER_DIALOG_MSG"
                                                                              : "STATUS_ATK_OVER_DIALOG_MSG");
    pages.push_back(
        {.title = title, .message = message, .warning = warning, .materials = Materials(), .spendQp = spendQpVal});
    return pages;
}
void ServantCombineControl::request(Reply tell) {
    // Sends the price and experience of the last preview rather than summing up the cards again.
    NetworkManager::getRequest<ServantCombineRequest>(std::move(tell))
        ->beginRequest(Base()->id, materialIds(), spendQpVal, getExpVal);
}
CombineFeed ServantCombineControl::feed(int32_t) const { return {.materials = materialCards()}; }
void ServantCombineControl::openResult(int32_t, const CombineGrown& grown, Shown tell) {
    // The reply is text that begins with a number; atoi gives 0 if it does not.
    CommonUI::Instance()->OpenServantCombineResult(CombineResultEffectComponent::Kind::SVT_COMBINE,
                                                   std::atoi(grown.reply.c_str()), grown.before, grown.collectionLv,
                                                   std::move(tell));
}
}
